/*
 * Makes the component types and graph steps of the game modes known to the engine, all through
 * RegisterModes. Components register one by one here, while the graph steps are grouped in one
 * function for each kind of game. A new component needs a line here, and a new step belongs in the
 * function of its group.
 */
#include "game/modes/register.h"

#include "engine/scene/component.h"
#include "game/modes/kick_balls_manager.h"
#include "game/modes/kick_to_targets_manager.h"
#include "game/modes/mini_game_result_screen.h"
#include "game/modes/mini_game_scoreboard.h"
#include "game/modes/mini_game_screen.h"
#include "game/modes/mini_game_stage.h"
#include "game/modes/mini_game_states.h"
#include "game/modes/penalty_challenges_ui.h"

namespace korvanta {

void RegisterModes() {
    ComponentType::Register<BallCanon>();
    ComponentType::Register<BallCanonTrigger>();
    ComponentType::Register<KickBallsManager>();
    ComponentType::Register<KickToTargetsManager>();
    ComponentType::Register<MiniGameBall>();
    ComponentType::Register<MiniGameResultScreen>();
    ComponentType::Register<MiniGameScoreboard>();
    ComponentType::Register<MiniGameScreen>();
    ComponentType::Register<MiniGameStage>();
    ComponentType::Register<PenaltyChallengesUI>();
    ComponentType::Register<TargetTrigger>();
    RegisterMiniGameStates();
    RegisterKickBallsStates();
    RegisterKickToTargetsStates();
    RegisterShootOutStates();
}

}   // namespace korvanta
