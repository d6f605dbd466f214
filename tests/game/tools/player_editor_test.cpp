/*
 * Calls the player editor, its version menu and the popup list directly and looks at what they
 * show and store. SetPlayerData puts a PlayerAppearance on the screen and CopyFromUIToPlayerData
 * writes the screen back into it, so the tests change one record and read it again. The removal
 * test goes through BlackNorl, where the stored players are kept. The chosen catalog version is
 * static and outlives a test, which is why the fixture sets it back.
 */
#include "game/tools/makers/player_editor.h"
#include "game/app/start.h"
#include "game/data/net/black_norl.h"
#include "game/identity/players/player_parts_factory.h"
#include "game/tools/makers/player_editor_menu.h"
#include "game/tools/makers/popup_player_list.h"
#include "tests/support/engine_test.h"

namespace korvanta {
namespace {

// tests/scripts/make_players.txt makes a player with fingers; here stands what is easily got wrong.
class PlayerEditors : public EngineTest {
protected:
    PlayerEditors() {
        UseShippedContent();
        SetDataFolder(folder / "data");
        StartGame({.scene = "PlayerEditor"});
        Seconds(1);
    }
    // The version test leaves 101 behind; without this line the next test in the same process
    // would begin with it.
    ~PlayerEditors() override { PlayerEditorMenu::CurrentPlayersVersion = 100; }
};

TEST_F(PlayerEditors, WorkOnTheHighestVersionOfTheCatalog) {
    auto& menu = *PlayerEditorMenu::Instance();
    // The empty piece and abc are dropped, the rest is sorted, and 0 stands in front. The highest
    // number, 103, becomes the current one.
    menu.UpdatePlayerCatalogVersions(true, "103;101;;abc;102");
    EXPECT_EQ(menu.PlayerCatalogVersions(), (std::vector{0, 101, 102, 103}));
    EXPECT_EQ(PlayerEditorMenu::CurrentPlayersVersion, 103);
    // The argument is a place in the list above, not a version: place 1 holds 101.
    menu.OnDropdownValueChanged(1);
    EXPECT_EQ(PlayerEditorMenu::CurrentPlayersVersion, 101);
    // An empty catalog leaves the choice alone.
    menu.UpdatePlayerCatalogVersions(true, "");
    EXPECT_EQ(PlayerEditorMenu::CurrentPlayersVersion, 101);
}

TEST_F(PlayerEditors, ListPlayersPageByPage) {
    auto& list = *PopupPlayerList::Instance();
    list.Show({});
    // True when both named rows are there and the third is not. The two frames let the list build
    // its new rows and drop the old ones before the children are looked up.
    const auto shown = [&list, this](const char* first, const char* last, const char* beyond) {
        Frames(2);
        return list.Owner().Child(first) && list.Owner().Child(last) && !list.Owner().Child(beyond);
    };
    // A page holds 14 rows, so 30 players make the pages 0 to 13, 14 to 27 and 28 to 29.
    std::vector<PlayerDefShort> players(30);
    list.LoadPlayerList(players);
    // There is no page before the first, so this must change nothing.
    list.PrevPage();
    EXPECT_TRUE(shown("Player-0", "Player-13", "Player-14"));
    list.NextPage();
    // With the call above that makes three steps where two reach the last page; the third has to
    // stay there.
    for (int time = 0; time < 2; ++time) list.NextPage();
    EXPECT_TRUE(shown("Player-28", "Player-29", "Player-27"));
    players.resize(3);
    list.LoadPlayerList(players);
    EXPECT_FALSE(shown("Player-0", "Player-2", "Player-3")) << "the page lies beyond the list";
    // The page number survived the shorter list, so two steps back lead from the third page to the
    // first.
    for (int time = 0; time < 2; ++time) list.PrevPage();
    EXPECT_TRUE(shown("Player-0", "Player-2", "Player-3"));
}

TEST_F(PlayerEditors, ShowOneSetOfTeethAndNoPartThatIsNotThere) {
    auto& editor = *PlayerEditor::Instance();
    editor.Show();
    const auto parts = [] { return PlayerPartsFactory::Instance()->GetAttachProxyBone()->Children().size(); };
    editor.ClearUI();
    EXPECT_EQ(parts(), 0u);
    const auto look = std::make_shared<PlayerAppearance>();
    // There is no hair 77, so none is shown and 0 is copied back later. The teeth are the one part
    // left to count.
    look->hasTeeth = true, look->hairNum = 77, look->fieldPos = FieldPosition::MF;
    // The second call must replace the teeth of the first, or two parts would hang on the bone.
    for (int time = 0; time < 2; ++time) editor.SetPlayerData(look);
    EXPECT_EQ(parts(), 1u);
    editor.CopyFromUIToPlayerData();
    EXPECT_EQ(look->hairNum, 0) << "nobody has seen the hair that is stored";
    editor.PrevHair();
    EXPECT_EQ(parts(), 2u) << "back from none comes the last";
    // One step on from the last hair leads back to none, which leaves the teeth as the single part
    // before they go too.
    editor.NextHair();
    editor.DisableTeeth();
    EXPECT_EQ(parts(), 0u);
    editor.CopyFromUIToPlayerData();
    EXPECT_EQ(look->fieldPos, FieldPosition::MF) << "what is not shown stays";
    EXPECT_FALSE(look->hasTeeth);
    editor.ChangePlayerGoalKeeper();
    editor.RandomAppearance();
    EXPECT_TRUE(look->isGoalKeeper) << "chance decides on looks alone";

    // Without a beard the record stays female; the first beard makes the copy clear isFemale.
    look->isFemale = true, look->beardNum = 0;
    editor.SetPlayerData(look);
    editor.CopyFromUIToPlayerData();
    EXPECT_TRUE(look->isFemale);
    editor.NextBeard();
    editor.CopyFromUIToPlayerData();
    EXPECT_FALSE(look->isFemale) << "a match would leave the beard unpainted";
    look->pid = "gubbin";
    // ClearUI lets go of the record shown so far, so the copy that follows must not write into
    // look.
    editor.ClearUI();
    editor.CopyFromUIToPlayerData();
    EXPECT_EQ(look->pid, "gubbin") << "somebody new has a record of his own";
}

TEST_F(PlayerEditors, RemoveNobodyButTheOneWhoIsMeant) {
    const auto ids = [this] {
        std::vector<std::string> found;
        BlackNorl::Instance()->GetPlayerList([&found](bool, const std::vector<PlayerDefShort>& list) {
            // The answer comes through a callback that writes into a local variable, so the second
            // below has to pass before the function returns.
            for (const auto& player : list) found.push_back(player.pid);
        });
        Seconds(1);
        return found;
    };
    const auto before = ids();
    ASSERT_FALSE(before.empty());
    // Each id begins with that of a stored player and goes on with characters that have a meaning
    // in a path or a query. Cut short or sent unescaped, it could hit the stored player instead.
    for (const char* tail : {".x", "/../x", "?id=x&y=%41 '--"}) {
        PlayerAppearance look;
        look.pid = before.front() + tail;
        BlackNorl::Instance()->AddPlayer(look, {});
        EXPECT_EQ(ids().size(), before.size() + 1) << look.pid;
        PopupPlayerList::Instance()->OnRemovePlayer(look.pid);
        // The whole list is compared and not just its size, so removing the wrong player would be
        // noticed.
        EXPECT_EQ(ids(), before) << look.pid;
    }
}

}   // namespace
}   // namespace korvanta
