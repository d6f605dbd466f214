/*
 * Writes numbers as the current language does, with the format taken from NorlUILocalization.
 */
#include "game/ui/texts/shown_number.h"

#include "engine/base/text.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

std::string ShownNumber(std::int64_t number) {
    return NorlUILocalization::Instance().FormatNumber(number, NorlUILocalizationNumberFormat::NumberNoDecimals);
}

std::string ShownNumber(const std::string& number) {
    const auto whole = engine::ParseInteger(number);
    // "12450" is parsed and formatted; a string that does not parse is returned unchanged.
    return whole ? ShownNumber(*whole) : number;
}

std::string ShownDecimals(std::string number) {
    const std::size_t point = number.find('.');
    // Swaps the first point only and groups no digits: "1234.5" becomes "1234,5".
    if (point != std::string::npos) number.replace(point, 1, NorlUILocalization::Instance().GetNumberFormatInfo().numberDecimalSeparator);
    return number;
}

}   // namespace korvanta
