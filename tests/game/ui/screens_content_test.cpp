/*
 * Checks the shipped screens, popups and flow files against each other. One part opens the listed
 * prefabs in each language and looks for cut or badly broken text. The other reads the flow files
 * into a map of ways and compares it with the buttons in the prefabs, without opening them.
 * StartGame has to run before the manager is asked for its lists, and Read before `ways` is
 * searched.
 */
#include <map>
#include <set>

#include "engine/canvas/label.h"
#include "engine/render/graphics.h"
#include "game/app/start.h"
#include "game/store/topbar/top_bar_screen.h"
#include "game/ui/flow/norl_ui_state_machine_io.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/widgets/norl_ui_button.h"
#include "tests/game/ui/screens_stage.h"

using namespace korvanta;

// The screens, popups and flow that ship with the game.
class ScreensContentTest : public ScreensTest {
protected:
    ScreensContentTest() { UseShippedContent(); }

    // Cuts a path down to the part after its last slash. A path without one stays whole, as rfind
    // then gives npos and adding 1 wraps to 0.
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
                // Starts with the second line, since the first has no break before it. A break is
                // fine if the character on either side of it is invisible, such as a space: "big
                // cup" may break before the c, but not before the u, where both neighbours can be
                // seen. A line that begins past the last character is passed over.
                for (std::size_t i = 1; i < layout.lines.size(); ++i) {
                    const auto first = static_cast<std::size_t>(layout.lines[i].firstCharacter);
                    EXPECT_FALSE(first < characters.size() && characters[first].isVisible && characters[first - 1].isVisible)
                        << gui.Owner().Name() << ": " << label->GetText();
                }
            }
    }
    // Lists become sets for quick lookup by name.
    static std::set<std::string> Set(const std::vector<std::string>& names) { return {names.begin(), names.end()}; }
};

TEST_F(ScreensContentTest, EveryOneOpensInEveryLanguage) {
    Graphics::SetScreenSize(572, 1334);   // the narrowest
    StartGame({});
    Seconds(0.5);
    NorlUIManager& manager = *NorlUIManager::Instance();
    // Looks in one direction: a file that its list lacks. The opposite case, a listed name that
    // cannot be opened, is caught by the ASSERT in the loop below.
    const auto expectListed = [](const std::set<std::string>& listed, std::string_view folder, std::string_view list) {
        for (const std::string& name : FilesIn(folder))
            EXPECT_TRUE(listed.contains(name)) << "content/" << list << " has no line " << name << ";";
    };
    expectListed(Set(manager.GetNorlUIPrefabs()), NorlUIManager::GUIPrefabsDir, "NorlUI/Prefabs/prefabs.txt");
    expectListed(Set(manager.GetNorlUIPopupPrefabs()), NorlUIManager::PopupsPrefabsDir, "NorlUI/Prefabs/popups.txt");
    // The languages are copied first, so the loop walks its own list while the current language
    // changes.
    for (const auto& language : std::vector(NorlUILocalization::Instance().Languages())) {
        NorlUILocalization::Instance().SetCurrentLanguage(language);
        for (const auto& names : {manager.GetNorlUIPrefabs(), manager.GetNorlUIPopupPrefabs()})
            for (const std::string& name : names) {
                const NorlUI* gui = manager.ActivateGUI({.name = name});
                // An ASSERT rather than an EXPECT, because the next line uses the pointer.
                ASSERT_TRUE(gui) << name;
                EXPECT_EQ(gui->Owner().Name(), name);
                Seconds(0.5);
                // Asked for again by name instead of using `gui`, which may be gone after half a
                // second. A screen that has given way to another is not measured.
                if (const NorlUI* shown = manager.GetActiveGUI(name)) ExpectReadable(*shown);   // the start may lead on
                manager.DeactivateGUI(name);
            }
    }
    // The longest question of the game.
    auto& texts = NorlUILocalization::Instance();
    for (const auto& language : std::vector(texts.Languages())) {
        // Must come before the two GetText calls below, which are meant to return this language's
        // title and question.
        texts.SetCurrentLanguage(language);
        NorlUIMsgBox* popup = Popups().ShowPopup({.name = "ConfirmPopup",
                                                  .title = texts.GetText("MergeUserData", "ConfirmPopupTitle", ""),
                                                  .text = texts.GetText("MergeUserData", "ConfirmPopupLocalSelect", "")});
        Seconds(0.5);
        ExpectReadable(*popup->NorlUI());
        popup->Close(MsgBoxResult::No, true);
    }
}

// All ways of the flow's files: by where they begin and their name, with where they lead.
class FlowContentTest : public ScreensContentTest {
protected:
    // An empty `to` stands for a way that names no target screen.
    struct Way {
        std::string to;
        bool remembers = false;
    };
    // A way is found by the screen it starts from and its own name. Read adds to the map without
    // clearing it; when the same pair turns up again, the later file wins.
    std::map<std::pair<std::string, std::string>, Way> ways;

    void Read(const std::string& file) {
        NorlUIStateMachineIO io;
        // The file is a table of groups, and a group is a table whose entries may be ways. An
        // entry of a group that is not itself a table is passed over, whereas a group must be one,
        // or std::get throws.
        for (const auto& [groupName, group] : io.LoadTransitions(file).entries)
            for (const auto& [name, value] : std::get<std::shared_ptr<BraceTable>>(group)->entries)
                if (const auto* way = std::get_if<std::shared_ptr<BraceTable>>(&value)) {
                    // A way has to name its fromgui, as that is half of its key. Without togui it
                    // leads nowhere, and without savestate it does not remember.
                    const auto* from = (*way)->Find("fromgui");
                    const auto *to = (*way)->Find("togui"), *remembers = (*way)->Find("savestate");
                    ways[{std::get<std::string>(*from), name}] = {to ? std::get<std::string>(*to) : "",
                                                                  remembers && std::get<bool>(*remembers)};
                }
    }
};

TEST_F(FlowContentTest, WhoeverCanGoBackCameByAWayThatRemembers) {
    Read("Korvanta");
    // Guards the loop below, which would pass without checking anything if the file came back
    // empty.
    EXPECT_GT(ways.size(), 100u);
    for (const char* home : {"MainMenu", "HUD"}) EXPECT_FALSE(ways.contains({home, "back"})) << "there the back key asks whether to leave";
    const std::set<std::string> findTheirWay{"NodesMapScreen", "CupsScreen"};   // home, and to the map
    // If a screen has a way called back, the ways leading to it must remember where the player
    // was. So a way to a screen with a back way passes with savestate on and fails without it,
    // unless its target is one of the two exceptions.
    for (const auto& [from, way] : ways)
        EXPECT_TRUE(way.remembers || findTheirWay.contains(way.to) || !ways.contains({way.to, "back"}))
            << from.second << " from " << from.first;
}

TEST_F(FlowContentTest, EveryButtonLeadsSomewhere) {
    // The three files share one map, so a button may use a way from whichever of them holds it.
    Read("Korvanta");
    Read("Showcase");
    Read("ProfileInspector");
    StartGame({});
    Seconds(0.1);
    const NorlUIManager& manager = *NorlUIManager::Instance();
    for (const auto& [from, way] : ways)
        EXPECT_TRUE(way.to.empty() || manager.HasPrefab(way.to)) << from.second << " from " << from.first << " to " << way.to;
    const auto popups = Set(manager.GetNorlUIPopupPrefabs());
    // The top bar stands on the screens that have room for it, and its crest on the home screen alone.
    const auto bar = Resources::Load<Template>(Format("{0}/{1}", NorlUIManager::GUIPrefabsDir, kTopBarGuiName));
    // Gathers the buttons a player finds on a screen: its own and, where a TopBarPlace stands on a
    // screen of the flow, those of the bar too. The crest is left out unless that place is marked
    // as home.
    const auto buttonsOn = [&bar, this](const Object& screen) {
        const bool isInFlow = std::ranges::any_of(ways, [&screen](const auto& way) { return way.first.first == screen.Name(); });
        auto buttons = screen.GetAllBelow<NorlUIButton>(true);
        const auto* place = isInFlow ? screen.GetBelow<TopBarPlace>(true) : nullptr;
        const Ref<NorlUIButton> crest = bar->Root().Get<TopBarScreen>()->emblemButton;
        // The bar has no ways of its own; its buttons are checked as part of the screens it stands
        // on. The comparison is by address, so it relies on loading the same template twice giving
        // the same object.
        if (&screen == &bar->Root()) return std::vector<NorlUIButton*>();
        for (auto* button : place ? bar->Root().GetAllBelow<NorlUIButton>(true) : std::vector<NorlUIButton*>())
            if (place->isHome || crest != button) buttons.push_back(button);
        return buttons;
    };
    // Popups pass isScreen as false: their buttons need no way in the flow, but the popups they
    // open must still exist.
    const auto check = [&](std::string_view folder, const std::vector<std::string>& names, bool isScreen) {
        for (const std::string& name : names) {
            // Held for the whole round, since the button pointers below point into this template.
            const auto gui = Resources::Load<Template>(Format("{0}/{1}", folder, name));
            // The transition's name is put in lower case before the search, because the keys of
            // `ways` are expected in that form.
            for (const NorlUIButton* button : buttonsOn(gui->Root()))
                EXPECT_TRUE(!isScreen || button->ScreenTransition.empty() || ways.contains({name, ToLower(button->ScreenTransition)}))
                    << "no way " << button->ScreenTransition << " from " << name << ": add it to content/NorlUI/Transitions/Korvanta.txt";
            for (const NorlUIPopupButton* button : gui->Root().GetAllBelow<NorlUIPopupButton>(true))
                EXPECT_TRUE(popups.contains(button->popupToOpen)) << name << " opens " << button->popupToOpen << ", which is no popup";
        }
    };
    check(NorlUIManager::GUIPrefabsDir, manager.GetNorlUIPrefabs(), true);
    check(NorlUIManager::PopupsPrefabsDir, manager.GetNorlUIPopupPrefabs(), false);
}
