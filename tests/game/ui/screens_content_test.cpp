#include <set>

#include "engine/canvas/label.h"
#include "engine/render/graphics.h"
#include "game/app/start.h"
#include "game/ui/norl_ui_localization.h"
#include "tests/game/ui/screens_stage.h"

using namespace korvanta;

// The screens, popups and flow that ship with the game.
class ScreensContentTest : public ScreensTest {
protected:
    ScreensContentTest() { UseShippedContent(); }

    static std::set<std::string> FilesIn(std::string_view folder) {
        std::set<std::string> names;
        for (const auto& path : Resources::PathsIn(typeid(Template), folder)) names.insert(path.substr(path.rfind('/') + 1));
        return names;
    }
    // Whole, and with line breaks only between words.
    static void ExpectReadable(const NorlUI& gui) {
        for (const auto& panel : gui.Panels())
            for (Label* label : panel->Owner().GetAllBelow<Label>()) {
                const TextLayout& layout = label->Layout();
                const auto& characters = layout.characters;
                EXPECT_FALSE(layout.isCut) << gui.Owner().Name() << ": " << label->GetText();
                for (std::size_t i = 1; i < layout.lines.size(); ++i) {
                    const auto first = static_cast<std::size_t>(layout.lines[i].firstCharacter);
                    EXPECT_FALSE(first < characters.size() && characters[first].isVisible && characters[first - 1].isVisible)
                        << gui.Owner().Name() << ": " << label->GetText();
                }
            }
    }
    static std::set<std::string> Set(const std::vector<std::string>& names) { return {names.begin(), names.end()}; }
};

TEST_F(ScreensContentTest, EveryOneOpensInEveryLanguage) {
    Graphics::SetScreenSize(572, 1334);   // the narrowest
    StartGame({});
    Seconds(0.5);
    NorlUIManager& manager = *NorlUIManager::Instance();
    EXPECT_EQ(Set(manager.GetNorlUIPrefabs()), FilesIn(NorlUIManager::GUIPrefabsDir)) << "the list and the folder";
    EXPECT_EQ(Set(manager.GetNorlUIPopupPrefabs()), FilesIn(NorlUIManager::PopupsPrefabsDir));
    for (const auto& language : std::vector(NorlUILocalization::Instance().Languages())) {
        NorlUILocalization::Instance().SetCurrentLanguage(language);
        for (const auto& names : {manager.GetNorlUIPrefabs(), manager.GetNorlUIPopupPrefabs()})
            for (const std::string& name : names) {
                const NorlUI* gui = manager.ActivateGUI(name);
                ASSERT_TRUE(gui) << name;
                EXPECT_EQ(gui->Owner().Name(), name);
                Seconds(0.5);
                if (const NorlUI* shown = manager.GetActiveGUI(name)) ExpectReadable(*shown);   // the start may lead on
                manager.DeactivateGUI(name);
            }
    }
    // The longest question of the game.
    auto& texts = NorlUILocalization::Instance();
    for (const auto& language : std::vector(texts.Languages())) {
        texts.SetCurrentLanguage(language);
        NorlUIMsgBox* popup = Popups().ShowPopup("ConfirmPopup", texts.GetText("MergeUserData", "ConfirmPopupLocalSelect", ""),
                                                 texts.GetText("MergeUserData", "ConfirmPopupTitle", ""));
        Seconds(0.5);
        ExpectReadable(*popup->NorlUI());
        popup->Close(MsgBoxResult::No, true);
    }
    for (const auto& line : log.lines) EXPECT_EQ(line.text.find("MISSING"), line.text.npos) << line.text;
}

TEST_F(ScreensContentTest, WhoeverCanGoBackCameByAWayThatRemembers) {
    NorlUIStateMachineIO io;
    std::set<std::string> withBack;
    const auto each = [&io](const auto& visit) {
        for (const auto& [groupName, group] : io.GetData().entries)
            for (const auto& [name, value] : std::get<std::shared_ptr<BraceTable>>(group)->entries)
                if (const auto* transition = std::get_if<std::shared_ptr<BraceTable>>(&value)) {
                    const auto text = [&](const char* key) { return std::get<std::string>(*(*transition)->Find(key)); };
                    visit(name, text("fromgui"), text("togui"), std::get<bool>(*(*transition)->Find("savestate")));
                }
    };
    io.LoadTransitions("Korvanta");
    each([&](const std::string& name, const std::string& from, const std::string&, bool) {
        if (name == "back") withBack.insert(from);
    });
    EXPECT_GT(withBack.size(), 10u);
    EXPECT_FALSE(withBack.contains("MainMenu") || withBack.contains("HUD")) << "there the back key asks whether to leave";
    each([&](const std::string& name, const std::string& from, const std::string& to, bool remembers) {
        EXPECT_TRUE(remembers || !withBack.contains(to)) << name << " from " << from;
    });
}
