#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/texts/norl_ui_localized_text.h"
#include "tests/support/engine_test.h"

namespace korvanta {

// What ships: all languages complete and alike, and a text for each row that asks for one.
class TextsContentTest : public EngineTest {
protected:
    TextsContentTest() { UseShippedContent(); }
    static std::map<std::string, NorlUITranslation> Read(const std::string& language, const std::string& table) {
        const std::string file = Resources::ReadText("Localization/" + language + "/" + table, ".xml");
        for (std::size_t at = 0; at < file.size();)
            if (NextCodePoint(file, at) == 0xFFFD) {
                const auto line = 1 + std::ranges::count(std::string_view(file).substr(0, at), '\n');
                ADD_FAILURE() << language << "/" << table << ".xml, line " << line << ": save it as UTF-8";
                break;
            }
        const auto root = ParseXml(file);
        std::map<std::string, NorlUITranslation> texts;
        if (!root) return texts;
        const auto read = NorlUITranslations::Parse(*root);
        EXPECT_EQ(read.Xml, table);
        for (const auto& text : read.Translations)
            EXPECT_TRUE(texts.emplace(text.Id, text).second) << table << "." << text.Id << " stands there twice";
        return texts;
    }
    static std::vector<std::string> Tables(const std::string& language) {
        std::vector<std::string> tables;
        for (const auto& path : Resources::PathsIn(typeid(TextAsset), "Localization/" + language))
            tables.push_back(path.substr(path.rfind('/') + 1));
        return tables;
    }
    // Names and numbers in braces, in any order.
    static std::vector<std::string> Placeholders(const std::string& text) {
        std::vector<std::string> tags;
        NorlUILocalizedText::GetTags(text, tags);
        std::ranges::sort(tags);
        return tags;
    }
    // The values of a column in a table of the catalog.
    static std::vector<std::string> Column(const std::string& list, std::string_view column) {
        std::vector<std::string> values;
        const auto rows = Json::Parse(Resources::ReadText("Catalog/" + list, ".json"));
        EXPECT_TRUE(rows) << list;
        for (const auto& row : rows->Items())
            if (const Json* value = row.Find(column); value && value->IsText() && !value->AsText().empty())
                values.emplace_back(value->AsText());
        return values;
    }
};

TEST_F(TextsContentTest, AllLanguagesHaveTheSameTextsAndCanBeChosen) {
    const auto tables = Tables("en-US");
    ASSERT_FALSE(tables.empty());
    const std::string choices = Resources::ReadText("Managers/Languages", ".xml");
    for (const std::string& language : NorlUILocalization::Instance().Languages()) {
        SCOPED_TRACE(language);
        EXPECT_NE(choices.find("code=\"" + language + "\""), choices.npos) << "settings do not offer it";
        const auto translated = Tables(language);
        for (const auto& table : translated)
            EXPECT_TRUE(std::ranges::count(tables, table)) << "content/Localization/en-US/" << table << ".xml is missing";
        for (const auto& table : tables) {
            if (!std::ranges::count(translated, table)) {
                ADD_FAILURE() << "content/Localization/" << language << "/" << table << ".xml is missing";
                continue;
            }
            const auto english = Read("en-US", table), other = Read(language, table);
            for (const auto& [id, text] : english) {
                EXPECT_FALSE(text.Text.empty()) << table << "." << id;
                const auto own = other.find(id);
                if (own == other.end()) ADD_FAILURE() << table << "." << id << " has no text";
                else EXPECT_EQ(Placeholders(text.Text), Placeholders(own->second.Text)) << table << "." << id;
            }
            EXPECT_EQ(english.size(), other.size()) << table;
        }
    }
}

TEST_F(TextsContentTest, WhateverTheCatalogNamesHasAText) {
    const struct {
        const char *list, *column, *table;
    } cases[] = {{"dialogs", "Id", "Dialogs"},
                 {"tips", "TextId", "Tips"},
                 {"teams", "Id", "Teams"},
                 {"tournaments", "Id", "Cups"},
                 {"balls", "Id", "Balls"},
                 {"albumCategories", "Id", "AlbumScreen"},
                 {"events", "Title", "Events"},
                 {"events", "SubTitle", "Events"},
                 {"dailymissions", "TitleId", "MissionsTitles"},
                 {"newchallenges", "TitleId", "MissionsTitles"}};
    for (const auto& [list, column, table] : cases) {
        const auto texts = Read("en-US", table);
        for (const auto& id : Column(list, column)) EXPECT_TRUE(texts.contains(id)) << list << ": " << table << "." << id;
    }
    // What is announced is told by its own texts, a single match by one.
    const auto events = Json::Parse(Resources::ReadText("Catalog/events", ".json"));
    const auto texts = Read("en-US", "Events");
    for (const auto& row : events->Items()) {
        const std::string id(row["Id"].AsText());
        if (row["EventData"]["isMainTier"].AsBool()) {
            EXPECT_TRUE(texts.contains(id + "MainTierTitle") && texts.contains(id + "MainTierDesc")) << id;
        } else if (row["EventData"].Find("teamRival")) {
            EXPECT_TRUE(texts.contains(id)) << id;
        }
    }
}

}   // namespace korvanta
