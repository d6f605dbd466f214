/*
 * Checks the localization tables, the number formats and the text components that draw on them.
 * The fixture writes small English and Spanish tables; the tests then ask the shared
 * NorlUILocalization directly, or build a text object that finds its row by uniqueId. A change of
 * language reaches shown texts at once and hidden ones when they are activated again. Messages
 * that a test provokes are claimed with ExpectLogged after the call that causes them.
 */
#include "engine/base/files.h"
#include "engine/device/platform.h"
#include "engine/store/settings.h"
#include "game/ui/texts/norl_ui_language_manager.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/texts/norl_ui_text.h"
#include "game/ui/texts/norl_ui_text_root.h"
#include "game/ui/texts/register_texts.h"
#include "tests/support/engine_test.h"

namespace korvanta {

// Two languages; the second lacks some of what the first has.
class TextsTest : public EngineTest {
protected:
    // RegisterTexts has to run before a test makes objects, since their XML names the text
    // components by type.
    TextsTest() {
        SetDataFolder(folder / "data");
        RegisterTexts();
        // The list starts with a UTF-8 byte order mark, has an empty entry and ends in a Windows
        // line break. None of these may show up in Languages(), which has to give exactly three
        // names.
        Content("Localization/Languages.txt",
                "\xEF\xBB\xBF"
                "en-US;es-ES;;fr-FR\r\n");
        // Rows differ by the case they serve: Play stands twice, Wide and Small carry scales,
        // Braces has braces that hold no placeholder, and Twice repeats one name.
        Content("Localization/en-US/Menu.xml", R"(<localization xml="Menu"><locales>
            <locale id="Play" text="Old"/><locale id="Play" text="Play"/><locale id="Count" text="{a} of {b}"/><locale id="Wide" text="Wide" scale="1.5"/>
            <locale id="Small" text="Small" scale="0.5"/><locale id="Braces" text="{{a}} {} {"/><locale id="Twice" text="{a} and {a}"/><locale id="Left" text="{a} left"/></locales></localization>)");
        // Count turns the order of its placeholders round, Wide is left out, and the scale of 0
        // for Small has to count as none given.
        Content("Localization/es-ES/Menu.xml", R"(<localization xml="Menu"><locales>
            <locale id="Play" text="Jugar"/><locale id="Count" text="{b}: {a}"/><locale id="Small" text="Pequeño" scale="0"/></locales></localization>)");
        Content("Localization/es-ES/NumberFormatInfo.xml", R"(<localization xml="NumberFormatInfo"><locales>
            <locale id="NumberGroupSeparator" text="."/><locale id="NumberGroupSizes" text="3"/></locales></localization>)");
        // The elements are never closed, so the file exists but can't be parsed.
        Content("Localization/en-US/Broken.xml", "<localization><locales>");
    }
    ~TextsTest() override { Settings::Close(); }
    NorlUILocalization& Texts() { return NorlUILocalization::Instance(); }
    // Builds a text inside an object called Menu with a NorlUITextRoot. The text names no table
    // itself, so its rows come from the table called after that object, as the message for
    // Menu.Nothing shows.
    NorlUIMeshText& MakeText(std::string_view attributes) {
        Object& screen = Make(R"(<Object name="Menu"><NorlUITextRoot/><Object name="Text" size="400 100"><NorlUIMeshText size="25" )" +
                              std::string(attributes) + "/></Object></Object>");
        return *screen.GetBelow<NorlUIMeshText>(true);
    }
};

TEST_F(TextsTest, LookUpsFallBackToEnglishAndThenToTheCaller) {
    EXPECT_EQ(Texts().Languages(), (std::vector<std::string>{"en-US", "es-ES", "fr-FR"}));
    EXPECT_EQ(Texts().GetText("Menu", "Play", "?"), "Play") << "the later one of two";
    EXPECT_EQ(Texts().GetText("Menu", "Missing", "?"), "?");
    // The row is just as missing as in the call before, but with this fallback the miss is also
    // expected in the log.
    EXPECT_EQ(Texts().GetText("Menu", "Missing", "BAD TEXT"), "BAD TEXT");
    ExpectLogged("There is no text Menu.Missing");
    EXPECT_EQ(Texts().GetText("", "Play", "?"), "?");
    // Taken as a path this would lead back to a table that exists. It still has to yield the
    // fallback, because a table name must not climb out of its language folder.
    EXPECT_EQ(Texts().GetText("../en-US/Menu", "Play", "?"), "?");
    ExpectLogged("Couldn't load: en-US/../en-US/Menu");

    Texts().SetCurrentLanguage("es-ES");
    EXPECT_EQ(Texts().GetText("Menu", "Play", "?"), "Jugar");
    EXPECT_EQ(Texts().GetText("Menu", "Wide", "?"), "Wide");
    ExpectLogged("Missing es-ES localization for Menu.Wide , using en-US localization");
    EXPECT_EQ(Texts().GetTextScale("Menu", "Small", 7), 0.5f) << "0 is no scale";
    ExpectLogged("Missing es-ES localization scale for Menu.Small , using en-US localization scale");
    // The row exists but gives no scale in either language. That counts as 1, and the caller's 7
    // is not used.
    EXPECT_EQ(Texts().GetTextScale("Menu", "Play", 7), 1);

    // A language that isn't in the list is reported and changes nothing: both the current language
    // and the saved one stay Spanish.
    Texts().SetCurrentLanguage("de-DE");
    ExpectLogged("NorlUILocalization.SetCurrentLanguage(): Unknown language: de-DE");
    EXPECT_EQ(Texts().GetCurrentLanguage(), "es-ES");
    EXPECT_EQ(Settings::GetText("CurrentLanguage", ""), "es-ES");
}

TEST_F(TextsTest, ABrokenTableIsReportedAndCountsAsMissing) {
    EXPECT_EQ(Texts().GetText("Broken", "Play", "?"), "?");
    ExpectLogged("Localization/en-US/Broken.xml");
    // Asking for the whole table meets the same broken file and has to report it as well, with an
    // empty result instead of a failure.
    EXPECT_TRUE(Texts().GetAllTexts("Broken").empty());
    ExpectLogged("Localization/en-US/Broken.xml");
}

TEST_F(TextsTest, NumbersAreWrittenInEveryFormat) {
    using Format = NorlUILocalizationNumberFormat;
    const NorlUINumberFormatInfo plain;
    // In Scientific, 99999996 is 9.9999996E+007; rounded to six decimals that becomes 10.000000,
    // so it must carry over to 1.000000E+008. Percent multiplies by 100, which turns 12 into
    // 1,200.00 %. The smallest 64-bit number has no positive counterpart in its type, so a
    // formatter can't just negate it to drop the sign. The format cast from 9 has to come out as
    // plain digits.
    const struct {
        std::int64_t number;
        Format format;
        const char* expected;
    } cases[] = {{1234567, Format::General, "1234567"},
                 {1234, Format::Currency, "$1,234.00"},
                 {-1234, Format::Currency, "($1,234.00)"},
                 {1234, Format::Scientific, "1.234000E+003"},
                 {99999996, Format::Scientific, "1.000000E+008"},
                 {12, Format::FixedPoint, "12.00"},
                 {1234567, Format::Number, "1,234,567.00"},
                 {-1234567, Format::NumberNoDecimals, "-1,234,567"},
                 {123, Format::NumberNoDecimals, "123"},
                 {12, Format::Percent, "1,200.00 %"},
                 {0, Format::Percent, "0.00 %"},
                 {std::numeric_limits<std::int64_t>::min(), Format::NumberNoDecimals, "-9,223,372,036,854,775,808"},
                 {12, static_cast<Format>(9), "12"}};
    for (const auto& [number, format, expected] : cases) EXPECT_EQ(plain.Format(number, format), expected);

    NorlUINumberFormatInfo inARow;
    // A group size of 0 means no separators at all, and must not send the grouping into an endless
    // loop or a division by zero.
    inARow.numberGroupSize = 0;
    EXPECT_EQ(inARow.Format(1234567, Format::NumberNoDecimals), "1234567");
}

TEST_F(TextsTest, TextsShownAndHiddenFollowTheLanguage) {
    NorlUIMeshText& shown = MakeText(R"(uniqueId="Count")");
    NorlUIMeshText& hidden = MakeText(R"(uniqueId="Play")");
    // A tag can be a number or a proxy for another row. The proxy keeps the table and the id, not
    // the words, so that it can be looked up again in a new language.
    shown.SetTags({1234567, NorlUILocalizationTextProxy("Menu", "Play")});
    EXPECT_EQ(shown.GetText(), "1,234,567 of Play");

    hidden.Owner().SetActive(false);
    Texts().SetCurrentLanguage("es-ES");
    // Spanish puts {b} first, yet the values stay with their names: {b} is the proxy, now Jugar,
    // and {a} is the number, grouped with the dots from the Spanish number table.
    EXPECT_EQ(shown.GetText(), "Jugar: 1.234.567");
    // A hidden text is not rewritten when the language changes; it catches up as it is activated.
    EXPECT_EQ(hidden.GetText(), "Play");
    hidden.Owner().SetActive(true);
    EXPECT_EQ(hidden.GetText(), "Jugar");
}

TEST_F(TextsTest, PlaceholdersAreFilledWhenAllTheirValuesAreThere) {
    NorlUIMeshText& text = MakeText(R"(uniqueId="Count")");
    EXPECT_EQ(text.GetText(), "{a} of {b}");
    // One value for two placeholders is refused as a whole, so {a} is not filled on its own.
    text.SetTags({1});
    ExpectLogged("Missing tags values, 1 where given but 2 where required");
    // Values can also be given by name, one at a time. A null pointer counts as a value and is
    // written as null, so both placeholders are served.
    text.SetTag("a", 3).SetTag("b", nullptr);
    EXPECT_EQ(text.GetText(), "3 of null");

    NorlUIMeshText& braces = MakeText(R"(uniqueId="Braces")");
    EXPECT_EQ(braces.GetText(), "{{a}} {} {");
    // Neither doubled, empty nor unclosed braces make a placeholder, so even a single value is one
    // too many.
    braces.SetTags({1});
    ExpectLogged("Text doesn't have tags!");
    NorlUIMeshText& twice = MakeText(R"(uniqueId="Twice")");
    // Two values for a name that occurs twice don't fill the text by position; it stays as
    // written.
    twice.SetTags({1, 2});
    EXPECT_EQ(twice.GetText(), "{a} and {a}");
    EXPECT_EQ(MakeText(R"(uniqueId="Nothing")").GetText(), "!MISSING Menu.Nothing!");
    ExpectLogged("There is no text Menu.Nothing");

    // A text that asks for fewer values than the last one forgets the others.
    text.SetMeshText("Left");
    text.SetTags({7});
    EXPECT_EQ(text.GetText(), "7 left");

    // Values that come too early wait.
    Object& sleeping =
        Make(R"(<Object name="Text" active="false" size="400 100"><NorlUIMeshText customXML="Menu" uniqueId="Count"/></Object>)");
    auto& early = *sleeping.Get<NorlUIMeshText>();
    // The object has not been active yet, so both sets are given before its text is built. The
    // later one replaces the earlier. There is no text root above it, which is why it names its
    // table in customXML.
    early.SetTags({"x", "y"});
    early.SetTags({"few", "many"});
    sleeping.SetActive(true);
    EXPECT_EQ(early.GetText(), "few of many");
}

TEST_F(TextsTest, ATablesScaleAppliesToTheDesignedSize) {
    NorlUIMeshText& text = MakeText(R"(uniqueId="Wide")");
    EXPECT_EQ(text.Settings().size, 37.5f);
    // The scale applies to the 25 of the prefab and not to the size reached before: 25 * 0.5 =
    // 12.5, where scaling the current 37.5 would give 18.75. A row without a scale brings back 25.
    text.SetMeshText("Small");
    EXPECT_EQ(text.Settings().size, 12.5f);
    text.SetMeshText("Play");
    EXPECT_EQ(text.Settings().size, 25);
    // The plain text component drops the fraction: 25 * 1.5 = 37.5 becomes 37.
    EXPECT_EQ(Make(R"(<Object name="T" size="9 9"><NorlUIText customXML="Menu" uniqueId="Wide" size="25"/></Object>)")
                  .Get<NorlUIText>()
                  ->Settings()
                  .size,
              37);
}

TEST_F(TextsTest, WhatCodeHasWrittenStaysWhenTheLanguageChanges) {
    NorlUIMeshText& score = MakeText(R"(text="0")");
    // This text has no uniqueId, so no row can replace what it shows. The change of language must
    // not bring back the 0 of the prefab either.
    score.SetText("7");
    Texts().SetCurrentLanguage("es-ES");
    EXPECT_EQ(score.GetText(), "7");
}

TEST_F(TextsTest, AnOverlongLineEndsInDots) {
    UseShippedContent();
    auto& text = *Make(R"(<Object name="T" size="200 40"><NorlUIText size="28" showEllipsisOnOverflow="true" text="Short"/></Object>)")
                      .Get<NorlUIText>();
    // Building the mesh does the layout and the cutting, so GetText is asked only after it, here
    // and below.
    text.GetMesh();
    EXPECT_EQ(text.GetText(), "Short");
    text.SetText("The longest name that any club has ever had");
    text.GetMesh();
    const std::string cut = text.GetText();
    EXPECT_TRUE(cut.starts_with("The long") && cut.ends_with("...")) << cut;
    EXPECT_EQ(text.Layout().lines.size(), 1u);
    // The full text has to be kept beside the cut one, or it couldn't come back when the rectangle
    // grows.
    text.GetRect().SetWidth(2000);
    text.GetMesh();
    EXPECT_EQ(text.GetText(), "The longest name that any club has ever had") << "with room again it is whole";
}

TEST_F(TextsTest, TheGameStartsInTheLanguageOfThePlayerOrOfHisDevice) {
    const char* manager = R"(<Object name="L"><NorlUILanguageManager><languageConfigurationArray>
        <item code="en-US"/><item code="es-ES"/><item code="pt-PT"/><item code="pt-BR"/></languageConfigurationArray></NorlUILanguageManager></Object>)";
    // This device language is not among the configured ones, so the first entry with the same
    // language part is taken: es-ES, at index 1. The index is saved as well as applied.
    Platform::Current().language = "es-AR";
    auto& languages = *Make(manager).Get<NorlUILanguageManager>();
    EXPECT_EQ(Texts().GetCurrentLanguage(), "es-ES");
    EXPECT_EQ(Settings::GetInt("Language", -1), 1);
    languages.ChangeLanguage("en-US");
    EXPECT_EQ(Texts().GetCurrentLanguage(), "en-US");
    EXPECT_EQ(Settings::GetInt("Language", -1), 0);
    // A code that isn't configured is reported and leaves the index at 0.
    languages.ChangeLanguage("de-DE");
    ExpectLogged("de-DENot registered on Localization Manager");
    EXPECT_EQ(languages.GetCurrentLanguageIndex(), 0);
    // An exact match goes first: by language part alone pt-BR would end at pt-PT, index 2, instead
    // of 3. pt-AO has no exact match and does end there, es finds es-ES, and pl-PL finds nothing
    // and gets the first entry.
    for (const auto& [device, index] : {std::pair{"pt-BR", 3}, {"pt-AO", 2}, {"es", 1}, {"pl-PL", 0}}) {
        Platform::Current().language = device;
        EXPECT_EQ(languages.GetDefaultLanguageIndex(), index) << device;
    }

    DestroyNow(languages.Owner());
    // With four entries the valid indices are 0 to 3. A saved 9 has to be ignored, so the new
    // manager chooses by the device as on a first start; the language was en-US until then, so
    // es-ES shows that it did.
    Settings::SetInt("Language", 9);   // the list was longer once
    Platform::Current().language = "es-AR";
    Make(manager);
    EXPECT_EQ(Texts().GetCurrentLanguage(), "es-ES");
}

}   // namespace korvanta
