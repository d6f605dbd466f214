/*
 * Adds and removes players through the inspector's team screen and checks that each id in the
 * line-up still belongs to a player of the squad. AddPlayers hands the screen the squad, and the
 * test reads the results from that same object. The order of the calls matters, since the size of
 * the reserve decides whether a removal is allowed.
 */
#include "game/tools/makers/profile_inspector.h"

#include "game/data/save/user_data_team_players.h"
#include "game/squad/cards/player_data_props.h"
#include "game/ui/norl_ui_manager.h"
#include "tests/game/career/in_the_menu.h"

namespace korvanta {
namespace {

// tests/scripts/make_profiles.txt fetches, changes and sends a profile.
TEST_F(InTheMenu, ASquadKeepsALineUpWhoeverAMakerSendsAway) {
    const auto squad = UserDataManager::Instance().UserDataTeamPlayers();
    auto& screen = *NorlUIManager::Instance()
                        ->ActivateGUI({.name = UserDataInspectorTeamPlayers::GUIName})
                        ->Owner()
                        .Get<UserDataInspectorTeamPlayers>();
    screen.AddPlayers(squad);
    // Copied as strings, because the players they come from may be gone after a removal.
    const std::string first = squad->players.front()->playerId, second = squad->players[1]->playerId;
    const std::size_t count = squad->players.size();
    // With nobody to step in, removing a player of the line-up has to be refused.
    ASSERT_EQ(count, squad->teamPlayerIds.size()) << "nobody is in reserve";
    screen.RemovePlayer(first);
    EXPECT_EQ(squad->players.size(), count);

    screen.newPlayerId->SetText("no such player");
    screen.AddPlayer();
    EXPECT_EQ(squad->players.size(), count);
    // The same id may be added twice: count + 2 now, and count + 1 after one removal.
    for (int time = 0; time < 2; ++time) {
        screen.newPlayerId->SetText("fiddin");
        screen.AddPlayer();
    }
    screen.RemovePlayer("fiddin");
    EXPECT_EQ(squad->players.size(), count + 1) << "the first of two goes";
    // The fiddin who is left can take the free place, so this removal succeeds. It uses up the
    // reserve, and the next one is refused again.
    screen.RemovePlayer(first);
    EXPECT_FALSE(squad->HasPlayer(first));
    for (const auto& id : squad->teamPlayerIds) EXPECT_TRUE(squad->HasPlayer(id)) << id;
    screen.RemovePlayer(second);
    EXPECT_TRUE(squad->HasPlayer(second));
}

}   // namespace
}   // namespace korvanta
