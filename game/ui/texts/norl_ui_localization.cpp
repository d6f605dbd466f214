/*
 * Finds texts by table and id, loads tables when they are first asked for, and writes numbers the
 * way the language does. GetText goes through Load to LoadTranslations and Parse, and then tries
 * the default language. The tables in locale belong to currentLanguage, so a change must empty
 * them before any text is refreshed. Texts on the screen register here and are told of the change.
 */
#include "game/ui/texts/norl_ui_localization.h"

#include <algorithm>

#include "engine/scene/resources.h"
#include "game/data/storage/local_storage.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/texts/norl_ui_text.h"

namespace korvanta {

// Without an extension, which the callers hand over separately: "Localization/es-ES/Missions".
static std::string TablePath(std::string_view language, std::string_view xml) { return Format("Localization/{0}/{1}", language, xml); }

NorlUITranslations NorlUITranslations::Parse(const XmlNode& localization) {
    NorlUITranslations table{std::string(localization.AttributeOr("xml", "")), {}};
    const XmlNode* locales = localization.Child("locales");
    // A table without <locales> is valid and empty, not a failure.
    if (!locales) return table;
    for (const XmlNode& node : locales->children) {
        if (node.name != "locale") continue;
        // A missing or unreadable scale becomes 1, while a written 0 is kept, since GetTextScale
        // takes it to mean that nothing is set.
        const auto scale = ParseNumber(node.AttributeOr("scale", "1"));
        table.Translations.push_back(
            {std::string(node.AttributeOr("id", "")), std::string(node.AttributeOr("text", "")), static_cast<float>(scale.value_or(1))});
    }
    return table;
}

std::optional<NorlUILanguage> NorlUILanguage::Parse(std::string_view document) {
    const auto root = ParseXml(document);
    if (!root || root->name != "xmls") return std::nullopt;
    NorlUILanguage language{std::string(root->AttributeOr("language", "")), {}};
    if (const XmlNode* localizations = root->Child("localizations"))
        for (const XmlNode& node : localizations->children)
            if (node.name == "localization") language.Xmls.push_back(NorlUITranslations::Parse(node));
    return language;
}

void NorlUILocalization::Initialize() {
    const std::string stored = LocalStorage::Instance().GetString("CurrentLanguage", DEFAULT_LANGUAGE);
    // A stored language that is no longer in the list is passed over, and the default stays.
    if (std::ranges::count(Languages(), stored)) currentLanguage = stored;
}

const std::vector<std::string>& NorlUILocalization::Languages() {
    if (languages.empty()) {
        languages = Split(Resources::ReadText("Localization/Languages", ".txt"), ";\r\n", false);
        // The list is never left empty, so the default language can be chosen even when the file
        // names none.
        if (languages.empty()) languages = {DEFAULT_LANGUAGE};
    }
    return languages;
}

// The order matters: old tables go first, then the name changes, and only then are texts
// refreshed, as they may read the new tables at once. An unknown language or the current one
// changes and stores nothing.
void NorlUILocalization::SetCurrentLanguage(std::string_view language) {
    if (!std::ranges::count(Languages(), language)) {
        Log::Error("NorlUILocalization.SetCurrentLanguage(): Unknown language: {0}", language);
        return;
    }
    if (language == currentLanguage) return;
    const std::string chosen(language);   // it may stand in the list that goes now
    Reset();
    currentLanguage = chosen;
    // The separators come from the language's own tables; the next GetNumberFormatInfo builds them
    // anew.
    numberFormatInfo.reset();
    // Copies: a text that follows may bring or end others.
    for (const auto& text : std::vector(activeTexts))
        if (text) text->OnRefreshLanguage(chosen);
    for (const auto& text : std::vector(activeMeshTexts))
        if (text) text->OnRefreshLanguage(chosen);
    LocalStorage::Instance().SetString("CurrentLanguage", chosen);
    LocalStorage::Instance().Save();
}

std::optional<std::vector<NorlUITranslation>> NorlUILocalization::LoadTranslations(std::string_view xml, std::string_view language) const {
    // The debug document counts only for the language it names. A table that it lacks is still
    // read from the files.
    if (debugLanguage && debugLanguage->Language == language)
        for (const auto& table : debugLanguage->Xmls)
            if (table.Xml == xml) return table.Translations;

    const std::string path = TablePath(language, xml);
    if (!Resources::Exists(path, ".xml")) {
        Log::Warning("Couldn't load: {0}/{1}", language, xml);
        return std::nullopt;
    }
    XmlProblem problem;
    const auto root = ParseXml(Resources::ReadText(path, ".xml"), &problem);
    if (root && root->name == "localization") return NorlUITranslations::Parse(*root).Translations;
    // Either the XML could not be parsed, and problem tells where, or it has another root element.
    ReportContent(path + ".xml", problem.line, root ? "expected <localization>" : problem.text);
    return std::nullopt;
}

// Each language set keeps its own map, so the current and the default table of one name can be
// loaded side by side. A table that fails to load is not kept, and the next call tries again.
const NorlUILocalization::Table* NorlUILocalization::Load(Map<Table>& tables, std::string_view xml, std::string_view language) {
    if (xml.empty()) return nullptr;
    if (const auto known = tables.find(xml); known != tables.end()) return &known->second;
    auto translations = LoadTranslations(xml, language);
    if (!translations) return nullptr;
    // Entries of an unordered_map stay in place when others are added, so the returned pointer
    // holds until the map is cleared.
    Table& table = tables[std::string(xml)];
    for (auto& translation : *translations) {
        // Copied first, because the translation it belongs to is moved away in the next line. When
        // an id occurs twice, the last one wins.
        const std::string id = translation.Id;
        table.insert_or_assign(id, std::move(translation));
    }
    return &table;
}

const NorlUITranslation* NorlUILocalization::Find(const Table* table, std::string_view id) {
    if (!table) return nullptr;
    const auto found = table->find(id);
    return found == table->end() ? nullptr : &found->second;
}

std::string NorlUILocalization::GetText(std::string_view xml, std::string_view id, std::string_view defaultText) {
    if (const auto* translation = Find(Load(xml), id)) return translation->Text;
    // In the default language a second search is skipped, as it would ask for the same language
    // again.
    const auto* translation = currentLanguage == DEFAULT_LANGUAGE ? nullptr : Find(LoadDefaultLocale(xml), id);
    if (!translation) {
        // Only this default text asks for a warning; callers with another one get it back
        // silently.
        if (defaultText == "BAD TEXT") Log::Warning("There is no text {0}.{1}", xml, id);
        return std::string(defaultText);
    }
    Log::Warning("Missing {0} localization for {1}.{2} , using en-US localization", currentLanguage, xml, id);
    return translation->Text;
}

float NorlUILocalization::GetTextScale(std::string_view xml, std::string_view id, float defaultScale) {
    // A scale of 0 counts as not given and the search goes on: 0 in the current language and 0.9
    // in en-US give 0.9. If both are 0, defaultScale is returned.
    if (const auto* translation = Find(Load(xml), id); translation && translation->Scale != 0) return translation->Scale;
    if (currentLanguage == DEFAULT_LANGUAGE) return defaultScale;
    const auto* translation = Find(LoadDefaultLocale(xml), id);
    if (!translation) return defaultScale;
    Log::Warning("Missing {0} localization scale for {1}.{2} , using en-US localization scale", currentLanguage, xml, id);
    return translation->Scale != 0 ? translation->Scale : defaultScale;
}

std::unordered_map<std::string, std::string> NorlUILocalization::GetAllTexts(std::string_view xml) {
    std::unordered_map<std::string, std::string> texts;
    if (const Table* table = Load(xml))
        for (const auto& [id, translation] : *table) texts[id] = translation.Text;
    return texts;
}

std::vector<std::string> NorlUILocalization::GetAllTextsIds(std::string_view xml) {
    std::vector<std::string> ids;
    if (const Table* table = Load(xml))
        for (const auto& [id, translation] : *table) ids.push_back(id);
    return ids;
}

bool NorlUILocalization::ExistsXml(std::string_view xml) {
    // Loads nothing. Tables already in memory count without a look at the files.
    return !xml.empty() && (locale.contains(xml) || Resources::Exists(TablePath(currentLanguage, xml), ".xml"));
}

void NorlUILocalization::FindAwaitedTables() {
    // The search runs only when the object tree has changed since the last one, and the exchange
    // notes the new count in the same step.
    if (awaiting.empty() || std::exchange(treeSeen, Object::TreeChanges()) == Object::TreeChanges()) return;
    // A text leaves the list once FindTable succeeds. FindTable runs inside erase_if, so it must
    // not add to or remove from awaiting itself.
    std::erase_if(awaiting, [](NorlUILocalizedText* text) { return text->FindTable(); });
}

// Ends every pointer into locale and every reference to an entry of languages, so callers must
// copy what they still need.
void NorlUILocalization::Reset() {
    locale.clear();
    languages.clear();
}

void NorlUILocalization::SetDebugLanguage(NorlUILanguage language) {
    // Tables already loaded would hide the document, since Load looks in its map before it calls
    // LoadTranslations.
    Reset();
    debugLanguage = std::move(language);
    for (const auto& text : std::vector(activeTexts))
        if (text) text->OnRefreshLanguage(currentLanguage);
}

template <class T> static void Remove(std::vector<Ref<T>>& texts, const T& text) {
    // The const_cast only serves to build a Ref to compare with; the text is not changed. One that
    // is not in the list is ignored.
    const auto place = std::find(texts.begin(), texts.end(), Ref<T>(const_cast<T&>(text)));
    if (place == texts.end()) return;
    *place = texts.back();   // screens hold many: no shifting
    texts.pop_back();
}

void NorlUILocalization::AddActiveNorlUIText(NorlUIText& text) {
    activeTexts.push_back(text);
    // A text that appears while debug fields are switched on has to show them too, as
    // SetShowDebugFields reaches only those registered at that time.
    text.ShowDebugFields(debugFieldsVisible);
}
void NorlUILocalization::AddActiveNorlUIText(NorlUIMeshText& text) {
    activeMeshTexts.push_back(text);
    text.ShowDebugFields(debugFieldsVisible);
}
void NorlUILocalization::RemoveActiveNorlUIText(NorlUIText& text) { Remove(activeTexts, text); }
void NorlUILocalization::RemoveActiveNorlUIText(NorlUIMeshText& text) { Remove(activeMeshTexts, text); }

void NorlUILocalization::SetShowDebugFields(bool show) {
    if (debugFieldsVisible == show) return;
    debugFieldsVisible = show;
    for (const auto& text : activeTexts) text->ShowDebugFields(show);
    for (const auto& text : activeMeshTexts) text->ShowDebugFields(show);
}

int NorlUILocalization::GetNumber(std::string_view id, int otherwise) {
    // The fallback is passed as text, so a missing entry takes the same way through the parser.
    // "3" gives 3, while "12", a negative number or a word gives otherwise.
    const auto number = ParseInteger(GetNumberText(id, ToText(std::int64_t{otherwise})));
    return number && *number >= 0 && *number <= 9 ? static_cast<int>(*number) : otherwise;
}

const NorlUINumberFormatInfo& NorlUILocalization::GetNumberFormatInfo() {
    if (!numberFormatInfo) {
        // Some of these names end in a blank: so they stand in the tables.
        numberFormatInfo = NorlUINumberFormatInfo{.numberDecimalDigits = GetNumber("NumberDecimalDigits", 2),
                                                  .numberGroupSize = GetNumber("NumberGroupSizes", 3),
                                                  .numberDecimalSeparator = GetNumberText("NumberDecimalSeparator", "."),
                                                  .numberGroupSeparator = GetNumberText("NumberGroupSeparator", ","),
                                                  .currencyDecimalDigits = GetNumber("CurrencyDecimalDigits", 2),
                                                  .currencyGroupSize = GetNumber("CurrencyGroupSizes", 3),
                                                  .currencyDecimalSeparator = GetNumberText("CurrencyDecimalSeparator ", "."),
                                                  .currencyGroupSeparator = GetNumberText("CurrencyGroupSeparator ", ","),
                                                  .currencySymbol = GetNumberText("CurrencySymbol ", "$")};
    }
    return *numberFormatInfo;
}

// Works from the right, so an inserted separator never shifts a place still to come: "1234567" in
// threes becomes "1234,567" and then "1,234,567". "123" gets none, because the place would be 0.
static std::string Grouped(std::string digits, int groupSize, std::string_view separator) {
    if (groupSize > 0)
        for (int at = static_cast<int>(digits.size()) - groupSize; at > 0; at -= groupSize)
            digits.insert(static_cast<std::size_t>(at), separator);
    return digits;
}

// The numbers are whole, so the decimals are always zeros: "1,234" with two gives "1,234.00". With
// none the separator is left out as well.
static std::string WithZeros(std::string digits, std::string_view separator, int zeros) {
    return zeros > 0 ? digits + std::string(separator) + std::string(static_cast<std::size_t>(zeros), '0') : digits;
}

// Expects digits without a sign, at least one. 12345678 has exponent 7; its first seven digits are
// rounded up by the 8 to 1234568, which gives 1.234568E+007.
static std::string Scientific(std::string digits, std::string_view separator) {
    constexpr std::size_t kShown = 7;
    std::size_t exponent = digits.size() - 1;
    if (digits.size() > kShown) {
        auto rounded = *ParseInteger(digits.substr(0, kShown)) + (digits[kShown] >= '5' ? 1 : 0);
        digits = ToText(rounded);
        // 99999999 rounds to 10000000, one digit more than is shown, so the exponent rises from 7
        // to 8.
        if (digits.size() > kShown) ++exponent;   // all nines
    }
    // Fills short numbers with zeros and cuts the extra digit that rounding may have added.
    digits.resize(kShown, '0');
    return Format("{0}{1}{2}E+{3:000}", digits[0], separator, digits.substr(1), exponent);
}

std::string NorlUINumberFormatInfo::Format(std::int64_t number, NorlUILocalizationNumberFormat format) const {
    const bool isNegative = number < 0;
    const std::string sign = isNegative ? "-" : "";
    // The sign is taken off the text, not the number: the lowest 64-bit value has no positive
    // counterpart.
    std::string digits = engine::ToText(number);
    if (isNegative) digits.erase(0, 1);

    using Kind = NorlUILocalizationNumberFormat;
    switch (format) {
        case Kind::Currency: {
            const std::string amount = currencySymbol + WithZeros(Grouped(digits, currencyGroupSize, currencyGroupSeparator),
                                                                  currencyDecimalSeparator, currencyDecimalDigits);
            // Negative amounts stand in brackets instead of taking a minus: with the default
            // fields, -1234 becomes ($1,234.00).
            return isNegative ? "(" + amount + ")" : amount;
        }
        case Kind::Scientific: return sign + Scientific(digits, numberDecimalSeparator);
        case Kind::FixedPoint: return sign + WithZeros(digits, numberDecimalSeparator, numberDecimalDigits);
        case Kind::Number:
            return sign + WithZeros(Grouped(digits, numberGroupSize, numberGroupSeparator), numberDecimalSeparator, numberDecimalDigits);
        case Kind::NumberNoDecimals: return sign + Grouped(digits, numberGroupSize, numberGroupSeparator);
        // Multiplies by 100 by appending zeros to the text, which cannot overflow: 12 gives
        // 1,200.00 %. Zero is left alone, or it would read 000. The separators here are fixed and
        // do not follow the language.
        case Kind::Percent: return sign + Grouped(number == 0 ? digits : digits + "00", 3, ",") + ".00 %";
        // General and Decimal end here, as plain digits without groups.
        default: return sign + digits;
    }
}

std::string NorlUITextValue::ToTagText() const {
    // Only numbers are grouped for the language; ToText would write them plainly. A proxy is not
    // marked as a number, so it is asked for its own text.
    return isNumber ? NorlUILocalization::Instance().FormatNumber(number, NorlUILocalizationNumberFormat::NumberNoDecimals) : ToText();
}

}   // namespace korvanta
