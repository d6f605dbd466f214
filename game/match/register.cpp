/*
 * Makes the types used in a match known to the engine by their registries. RegisterMatch first
 * hands over the components of the world, the players and the HUD, then a graph task, and finally
 * calls the functions that register the match states, conditions, minds, modes and tutorial
 * states. It keeps no data of its own and returns nothing, so its whole effect lies in those
 * registries.
 */
#include "game/match/register.h"

#include "engine/scene/component.h"
#include "game/app/tutorials/tutorial_states.h"
#include "game/match/flow/celebration_points.h"
#include "game/match/flow/match_intro_scene.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/states/states.h"
#include "game/match/hud/action_button_ui.h"
#include "game/match/hud/controls.h"
#include "game/match/hud/hud_screen.h"
#include "game/match/hud/input_manager.h"
#include "game/match/hud/match_screens.h"
#include "game/match/hud/notifications.h"
#include "game/match/hud/pause_button.h"
#include "game/match/hud/pause_screens.h"
#include "game/match/hud/penalty_meters.h"
#include "game/match/hud/replay_ui.h"
#include "game/match/hud/scoreboard.h"
#include "game/match/hud/shot_meters.h"
#include "game/match/hud/substitution_area.h"
#include "game/match/hud/swipe_ui.h"
#include "game/match/players/elbow_room.h"
#include "game/match/players/minds/mind_task.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/player_look_at.h"
#include "game/match/players/player_mover.h"
#include "game/match/players/player_posture.h"
#include "game/match/players/player_ui.h"
#include "game/match/players/recorder.h"
#include "game/match/players/state_notices.h"
#include "game/match/players/teams/formation.h"
#include "game/match/players/teams/special_kick_manager.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/ball_trail.h"
#include "game/match/world/crowd.h"
#include "game/match/world/decoration_manager.h"
#include "game/match/world/field.h"
#include "game/match/world/field_grid.h"
#include "game/match/world/force_field.h"
#include "game/match/world/game_camera.h"
#include "game/match/world/goal.h"
#include "game/match/world/interpolators.h"
#include "game/match/world/path_movers.h"
#include "game/match/world/stadium.h"
#include "game/match/world/stadium_cameras.h"
#include "game/match/world/weather_manager.h"
#include "game/modes/register.h"

namespace korvanta {

// Types cannot be listed at run time, so each component needs its own line here and its header
// among the includes. A new component of the match means adding both.
void RegisterMatch() {
    // From here down to WeatherManager the names are in alphabetical order, which makes a missing
    // or doubled entry easy to spot.
    ComponentType::Register<Ball>();
    ComponentType::Register<BallTrail>();
    ComponentType::Register<CelebrationPointManager>();
    ComponentType::Register<Crowd>();
    ComponentType::Register<DecorationManager>();
    ComponentType::Register<DefeatPointManager>();
    ComponentType::Register<ElbowRoom>();
    ComponentType::Register<ExpulsionPoint>();
    ComponentType::Register<ExpulsionPointManager>();
    ComponentType::Register<Field>();
    ComponentType::Register<FieldGrid>();
    ComponentType::Register<ForceField>();
    // Team takes its formation from this manager's instance when the alignment changes, without
    // checking that there is one.
    ComponentType::Register<FormationManager>();
    ComponentType::Register<GameCamera>();
    ComponentType::Register<Goal>();
    ComponentType::Register<InputManager>();
    // Without an instance of this in the scene, the line-up for the intro pictures returns before
    // moving anybody.
    ComponentType::Register<MatchIntroScene>();
    ComponentType::Register<MatchManager>();
    ComponentType::Register<PathGroup>();
    ComponentType::Register<PathGroupManager>();
    ComponentType::Register<PathLineMover>();
    ComponentType::Register<PathNode>();
    ComponentType::Register<PathSplineMover>();
    ComponentType::Register<PhysicsTriggerInfo>();
    ComponentType::Register<PlayerLogic>();
    // The line-up searches for this below a player's object and carries on without it if none is
    // found.
    ComponentType::Register<PlayerLookAt>();
    ComponentType::Register<PlayerMover>();
    ComponentType::Register<PlayerPosture>();
    // Can be absent from a player: Team checks for it before showing or hiding anything.
    ComponentType::Register<PlayerUI>();
    ComponentType::Register<PosAndRotInterpolator>();
    ComponentType::Register<Scoreboard>();
    ComponentType::Register<SpecialKickManager>();
    ComponentType::Register<Stadium>();
    ComponentType::Register<StadiumCamera>();
    ComponentType::Register<StadiumSequenceCamera>();
    // TeamManager gets this component from a cloned template and never constructs it itself.
    // TeamActionManager is not in the list because Team creates it directly as a plain shared
    // object.
    ComponentType::Register<Team>();
    ComponentType::Register<TeamManager>();
    ComponentType::Register<TimeInterpolator>();
    ComponentType::Register<WeatherManager>();
    // The state notices have a function of their own, as do the groups of states further down, so
    // their types are not named here.
    RegisterStateNotices();
    // The screens and controls from here on are grouped by use and not by alphabet, so look
    // through the whole block before adding one.
    ComponentType::Register<MatchLoadingScreen>();
    ComponentType::Register<IntroSequenceScreen>();
    ComponentType::Register<VictoryScreen>();
    ComponentType::Register<ActionButtonUI>();
    ComponentType::Register<HudScreen>();
    ComponentType::Register<HudMatch>();
    ComponentType::Register<HudBand>();
    ComponentType::Register<MatchUINotification>();
    ComponentType::Register<GoalUIEffect>();
    ComponentType::Register<ScoreUIEffect>();
    ComponentType::Register<PlayerReferenceUI>();
    ComponentType::Register<SubstitutionArea>();
    ComponentType::Register<SubstitutionNotification>();
    ComponentType::Register<VirtualButtons>();
    ComponentType::Register<AutoPlayUI>();
    ComponentType::Register<GamepadUI>();
    ComponentType::Register<HoldButton>();
    ComponentType::Register<SwipeUI>();
    ComponentType::Register<SwitchInputTypeButton>();
    ComponentType::Register<ShootDirectionMeter>();
    ComponentType::Register<ShootForceMeter>();
    ComponentType::Register<PauseButton>();
    // The base screen is registered in its own right, next to the three for particular kinds of
    // match.
    ComponentType::Register<PauseScreenBase>();
    ComponentType::Register<PauseScreenClassicMatch>();
    ComponentType::Register<PauseScreenEvent>();
    ComponentType::Register<PauseScreenMiniGame>();
    ComponentType::Register<ReplayUI>();
    ComponentType::Register<Recorder>();
    ComponentType::Register<PenaltyGoalKeeperMeter>();
    // A task for graphs goes into a different registry from the components above.
    GraphTasks::Register<DoNothing>();
    // The states are registered by group, following the course of a match from presentation and
    // kick-off through goals and restarts to substitutions. A new state belongs in the function of
    // its group.
    RegisterPresentationStates();
    RegisterKickOffStates();
    RegisterOpenPlay();
    RegisterGoalStates();
    RegisterReplayStates();
    RegisterRestartStates();
    RegisterFreeKickStates();
    RegisterPenaltyStates();
    RegisterSubstitutionStates();
    RegisterMatchConditions();
    // The minds come in addition to the Team and PlayerLogic components, which are registered
    // above.
    RegisterMinds();
    RegisterModes();   // they are played in the same scene
    RegisterTutorialStates();
}

}   // namespace korvanta
