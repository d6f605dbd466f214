/*
 * Puts a remote and a local user record side by side on the progress screen and plays through the
 * choice between them. The prefabs are written first, then the manager starts and the screen
 * receives both records with a callback. A choice travels from a button through ConfirmLossPopup
 * to that callback, which collects it in `chosen`.
 */
#include "game/data/catalog/user_level_progress.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/squad/cards/player_data_props.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/user_select_progress_screen.h"
#include "tests/game/ui/screens_stage.h"

using namespace korvanta;

TEST_F(ScreensTest, TheProgressScreenShowsBothGamesAndReportsWhatIsConfirmed) {
    UserLevelProgressMasterList::Instance().Init(1, 1, R"([{"Id":"1","RequiredXP":100,"MaxEnergy":5}])");
    std::string links, texts;
    // A name yields a pair: gems becomes the attribute gemsText='@gems' on the UserDataPanel and
    // an Object whose mesh text has the id gems, so the panel's references find their targets
    // inside the same template.
    for (const char* text :
         {"userLevel", "gems", "skullies", "trophies", "oneStar", "twoStars", "threeStars", "fourStars", "fiveStars", "medals"}) {
        links += Format(" {0}Text='@{0}'", text);
        texts += Format("<Object name='{0}'><NorlUIMeshText id='{0}'/></Object>", text);
    }
    Content("Side.xml", "<Object name='Side'><UserDataPanel id='panel'" + links + "/>" + texts + "</Object>");
    // Has to be set before Start, which writes this list into prefabs.txt.
    screens = UserSelectProgressScreen::GUIName;
    Content("NorlUI/Prefabs/GUIs/UserSelectProgressScreen.xml",
            "<Object name='UserSelectProgressScreen'><NorlUI/><UserSelectProgressScreen remoteUserData='@remote' localUserData='@local'/>"
            "<Object name='Panel' anchor='stretch'><NorlUIPanel/><Use template='Side' name='Remote' id='remote'/><Use template='Side' "
            "name='Local' id='local'/></Object></Object>");
    Popup("ConfirmLossPopup");
    NorlUIManager& manager = Start();
    manager.ActivateGUI({.name = UserSelectProgressScreen::GUIName});
    auto* screen = manager.GetActiveGUIComponent<UserSelectProgressScreen>(UserSelectProgressScreen::GUIName);

    UserDataInfo remote(1), local(1);
    UserDataTeamPlayers squad(1), none(1);
    remote.softCurrency = 1234567, remote.stars = 3;
    squad.players = {std::make_shared<PlayerDataProps>("a", ""), std::make_shared<PlayerDataProps>("b", "")};
    std::vector<UserProgressSelect> chosen;
    screen->SetUserDataRefs(remote, squad, local, none, [&chosen](UserProgressSelect choice) { chosen.push_back(choice); });
    EXPECT_EQ(screen->remoteUserData->skulliesText->text, "1,234,567");
    EXPECT_EQ(screen->remoteUserData->medalsText->text, "3");
    // The squad holds two players and the other none, hence 2 here and 0 for the local side.
    EXPECT_EQ(screen->remoteUserData->oneStarText->text, "2");
    EXPECT_EQ(screen->localUserData->oneStarText->text, "0");

    // The button alone reports nothing: after No, `chosen` is still empty.
    screen->SelectRemoteButtonDown();
    Popups().CurrentPopup()->Close(MsgBoxResult::No);
    EXPECT_TRUE(chosen.empty());
    screen->SelectLocalButtonDown();
    Popups().CurrentPopup()->Close(MsgBoxResult::Yes);
    // Comparing the whole vector also proves that Local came once and Remote not at all.
    EXPECT_EQ(chosen, std::vector{UserProgressSelect::Local});
}
