/*
 * Ties the keys language, fromFont and toFont to the fields of a font replacement; data that uses
 * them must spell them alike.
 */
#include "game/ui/texts/language_font.h"

#include "engine/canvas/font.h"
#include "engine/scene/value_types.h"

namespace korvanta {

void NorlUILanguageFontConfiguration::Describe(Fields<NorlUILanguageFontConfiguration>& f) {
    f("language", &NorlUILanguageFontConfiguration::language);
    f("fromFont", &NorlUILanguageFontConfiguration::fromFont);
    f("toFont", &NorlUILanguageFontConfiguration::toFont);
}

}   // namespace korvanta
