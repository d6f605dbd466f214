#include "bench/games/game_runner.h"

#include "bench/games/game_thumb.h"
#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/graph/blackboard.h"
#include "engine/input/input.h"
#include "engine/loop/frame.h"
#include "engine/scene/scenes.h"
#include "game/core/random_table.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_kit.h"
#include "game/data/save/user_data_team_players.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/modes/mini_games_master_list.h"
#include "game/squad/cards/player_data_props.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

GameRunner::GameRunner() {
    MiniGamesMasterList::Instance().ReadMasterList(nullptr, true, {});
    auto& users = UserDataManager::Instance();
    users.SetUserDataInfo(std::make_shared<UserDataInfo>(1));
    users.SetUserDataTeamKit(std::make_shared<UserDataTeamKit>(1));
    users.SetUserDataTeamPlayers(UserDataTeamPlayers::CreateForNewUser(users.UserDataInfo(), users.UserDataTeamKit()));
}

MiniGameResultData GameRunner::Play(std::shared_ptr<MiniGamesEntry> row, int seed) {
    Random::Seed(static_cast<std::uint64_t>(seed));
    RandomTable::SetSeed(seed * 37);
    Input::Reset();
    StartMatchInfo::miniGameSelected = row;
    StartMatchInfo::tournamentSelected = nullptr;
    StartMatchInfo::gameModeType = row->miniGameType == MiniGameType::KickBalls ? MatchModeType::KickBalls : MatchModeType::KickToTargets;
    StartMatchInfo::SetMiniGameTeams(Squad().players.front()->playerId);
    Scenes::Load("MatchScene");
    Scenes::RunChanges();
    for (const char* group : {"HUD_MiniGame", "HUD_ShootBars"}) NorlUIManager::Instance()->ActivateGUI({.name = group});
    GameThumb thumb;
    const auto isOver = [] { return MatchManager::Instance()->Board().GetBool(SMBlackBoardIds::miniGameIsOver); };
    for (int frame = 0; frame < 60 * 200 && !isOver(); ++frame) {
        thumb.Frame();
        RunEngineFrame(1.0 / 60);
    }
    for (const char* group : {"HUD_MiniGame", "HUD_ShootBars"}) NorlUIManager::Instance()->DeactivateGUI(group);
    return StartMatchInfo::miniGameResult;
}

}   // namespace korvanta
