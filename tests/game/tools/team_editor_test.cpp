/*
 * Loads a team into the team editor, changes it through the editor's own screens and reads the
 * result from the exported row or from TeamEditorManager::currentTeam. Edit types an id and gives
 * the editor time to load, and Row splits the export into cells. Most checks compare with a copy
 * taken before the change, so they also show that the rest stayed as it was. The last test needs
 * no scene and looks at file names alone.
 */
#include "game/tools/makers/team_editor.h"

#include "engine/base/files.h"
#include "game/app/start.h"
#include "game/identity/players/player_ui_camera.h"
#include "game/squad/cards/team_data.h"
#include "game/squad/cards/team_master_list.h"
#include "game/tools/makers/team_editor_kit.h"
#include "game/tools/makers/team_editor_lists.h"
#include "tests/support/engine_test.h"

namespace korvanta {
namespace {

// tests/scripts/make_teams.txt goes through the scene by fingers; here stands what leaves it.
class SlowTeamEditor : public EngineTest {
protected:
    SlowTeamEditor() {
        UseShippedContent();
        SetDataFolder(folder / "data");
        StartGame({.scene = "TeamEditor"});
        Frames(2);   // then all is hidden until the tables are there
        // An active menu is the sign that loading is over. Without the two frames before, the loop
        // could meet the menu before it is hidden and stop too early.
        for (int i = 0; i < 600 && !TeamEditorMenu::Instance()->Owner().IsActive(); ++i) Frames();
    }
    void Edit(const std::string& id) {
        TeamEditorMenu::Instance()->teamIdInput->SetQuietly(id);
        TeamEditorMenu::Instance()->OnEditTeamButton();
        Seconds(0.5);
    }
    static std::vector<std::string> Row() {
        std::vector<std::string> cells{""};
        // A tab opens a new cell and other characters join the last one, so empty columns keep
        // their place: "a", two tabs and "b" give three cells.
        for (const char c : Editor().ExportRow()) c == '\t' ? cells.emplace_back() : cells.back() += c;
        return cells;
    }
    static TeamEditor& Editor() { return *TeamEditor::Instance(); }
};

TEST_F(SlowTeamEditor, ALoadedTeamLeavesAsItCame) {
    const auto entry = TeamMasterList::Instance().GetEntryById("washingline");
    ASSERT_TRUE(entry);
    Edit("washingline");
    // The tab must vanish, as it would push the later columns one place on. The dashes stay in the
    // id and become underscores in the emblem name.
    Editor().teamIdInput->SetQuietly("a-b-\tc");
    std::vector<std::string> expected{"a-b-c", "emblem_a_b_c"};
    const auto row = Row();
    ASSERT_EQ(row.size(), 17u);
    EXPECT_EQ((std::vector(row.begin(), row.begin() + 2)), expected);
    EXPECT_EQ(row[4], entry->GoalKeeper);
    EXPECT_EQ(row[6], "Left");
    const std::int32_t kits[] = {entry->ShirtPattern,  entry->ShirtColor1, entry->ShirtColor2, entry->GKShirtPattern, entry->GKShirtColor1,
                                 entry->GKShirtColor2, entry->ShortColor,  entry->SocksColor,  entry->GKShortColor,   entry->GKSocksColor};
    // Ten kit values fill the cells 7 to 16, the last of 17. The message counts columns from 1,
    // hence 8 + i.
    for (std::size_t i = 0; i < std::size(kits); ++i) EXPECT_EQ(row[7 + i], std::to_string(kits[i])) << "column " << 8 + i;
}

TEST_F(SlowTeamEditor, OnlyTheKitThatIsShownChanges) {
    Edit("washingline");
    const auto before = Row();
    Editor().SetGKShirtMode();
    PatternSelector::Instance()->SelectPattern(2);
    // There is no pattern 99, so pattern 2 has to stay.
    PatternSelector::Instance()->SelectPattern(99);
    KitData kit = Editor().GetCurrentKitData();
    // Half red becomes 128 in the red byte, and 128 * 65536 = 8388608. The alpha of 1 does not
    // appear in the number.
    kit.color1 = {0.5f, 0, 0, 1};
    Editor().UpdateKitData(kit);
    auto expected = before;
    // The cells 10 and 11 hold the goalkeeper's shirt pattern and first shirt colour. The outfield
    // shirt in 7 to 9 must not move.
    expected[10] = "2", expected[11] = "8388608";
    EXPECT_EQ(Row(), expected);
}

TEST_F(SlowTeamEditor, AnUnknownTeamLeavesTheOneThatIsThere) {
    Edit("washingline");
    const auto team = TeamEditorManager::currentTeam;
    Edit("nobody");
    EXPECT_EQ(TeamEditorManager::currentTeam, team);
    // The message takes the place of the typed id in the same field.
    EXPECT_EQ(TeamEditorMenu::Instance()->teamIdInput->GetText(), "No team with id: nobody");
}

TEST_F(SlowTeamEditor, AnotherPlayerTakesOnePlace) {
    Edit("washingline");
    // A copy, so the replacement below does not change it. Comparing whole lists proves that the
    // other places kept their players.
    auto expected = TeamEditorManager::currentTeam->players;
    expected[3] = "plonkew";
    TeamEditorPlayerList::Instance()->Show();
    TeamEditorPlayerList::Instance()->SetReplacePlayer(3, TeamEditorReplacingMode::PLAYER);
    TeamEditorPlayerList::Instance()->ReplacePLayer("plonkew");
    EXPECT_EQ(TeamEditorManager::currentTeam->players, expected);
}

TEST_F(SlowTeamEditor, WhoeverComesIntoTheFirstPlaceIsSeenAtOnce) {
    Edit("washingline");
    TeamEditorPlayerList::Instance()->SetReplacePlayer(0, TeamEditorReplacingMode::PLAYER);
    TeamEditorPlayerList::Instance()->ReplacePLayer("plonkew");
    // No frame passes after the replacement, so the new figure must already stand under the camera
    // when ReplacePLayer returns.
    EXPECT_TRUE(PlayerUICamera::Instance()->playerUIParent->Child("plonkew (appearanceId)"));
}

TEST_F(SlowTeamEditor, AChosenCrestIsKnownByItsId) {
    Edit("washingline");
    TeamEditorManager::Instance()->OnEmblemSelected("sparring");
    Seconds(1);
    EXPECT_EQ(TeamEditorManager::currentTeam->emblemId, "sparring");
    // An unknown id must leave the crest chosen before, even after the time a known one is given
    // to load.
    TeamEditorManager::Instance()->OnEmblemSelected("nobody");
    Seconds(1);
    EXPECT_EQ(TeamEditorManager::currentTeam->emblemId, "sparring");
    EXPECT_TRUE(TeamEditorExportPopup::Instance()->Owner().IsActive());
}

TEST(FileNames, LeadToNoOtherFolder) {
    // Refused are the empty name, the parent folder, both kinds of slash, a colon as after a drive
    // letter and a line break. Dots and dashes inside a name are fine.
    for (const char* name : {"", "..", "../a", "a/b", "a\\b", "c:a", "a\nb"}) EXPECT_FALSE(IsFileName(name)) << name;
    EXPECT_TRUE(IsFileName("emblem_a.b-c"));
}

}   // namespace
}   // namespace korvanta
