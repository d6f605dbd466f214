/*
 * Decides what shots, fouls and restarts lead to, and closes the match. A shot is settled at the
 * moment of the kick: where it goes, whether it will be a goal, and then a flight and a keeper's
 * reaction that agree with that result. Other rulings mostly write the player concerned to the
 * blackboard and post an event. The targetPlayer entry there is shared by goals, penalties,
 * injuries and expulsions, so the latest writer wins. The end of the match stores the score before
 * rewards and progress are worked out.
 */
#include <algorithm>
#include <cmath>

#include "engine/base/log.h"
#include "engine/graph/graph_owner.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/audio_manager.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/random_table.h"
#include "game/core/string_util.h"
#include "game/data/login/user_data_manager.h"
#include "game/match/flow/injuries_master_list.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/match_state.h"
#include "game/match/flow/match_statistics.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/input_manager.h"
#include "game/match/hud/scoreboard.h"
#include "game/match/players/match_action_solver.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/player_props.h"
#include "game/match/players/special_actions_master_list.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/ball_predict.h"
#include "game/match/world/field.h"
#include "game/match/world/game_camera.h"
#include "game/progress/progress_manager.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/progress/rewards/untold_rewards.h"

// Goals, fouls, restarts and the end of a match.
namespace korvanta {

namespace {

// Limit for the speed that WillBeGoal demands of a keeper; a shot that needs more is a goal
// without asking the solver.
constexpr float kKeeperReach = 11;   // metres a second, along his line

// Where the shot really goes: far and hard shots stray.
Vec3 RollPrecision(const PlayerProps& shooter, const Shot& shot, float bonus) {
    const float malus = MatchActionSolver::GetPrecisionMalusByDistanceToGoal(glm::distance(shot.goalPos, Ball::Instance()->Position()));
    // Soft shots gain and hard ones lose: a forceNorm of 0 gives +0.175, 0.7 gives nothing, and 1
    // gives -0.075.
    const float softShot = 0.175f - 0.25f * shot.aim.forceNorm, precision = shooter.GetShootPrecision();
    const float total = Clamp01(bonus + softShot + precision - malus);
    Log::Info("Player shoot prec: {0} malus per distance: {1} precBonusLowForce: {2} precBonusSpecialAct: {3} Total: {4}", precision, malus,
              softShot, bonus, total);
    if (total > RandomTable::GetRandom()) return shot.goalPos;
    // The less likely the shot was to succeed, the wider it strays. With a precision of 0.7, a
    // forceNorm of 0.5 (+0.05), a malus of 0.15 and no bonus, the total is 0.6; a miss then moves
    // the target 2 m to one side and 2 m up.
    const float off = (1 - total) * 5;
    return shot.goalPos + Vec3(RandomTable::GetRandom() < 0.5f ? off : -off, off, 0);
}

// Into the keeper's hands.
Vec3 AtKeeper(const PlayerLogic& keeper, GoalCol col, GoalRow row) {
    const Vec3 at = keeper.Position();
    // The two keepers face each other, so the same column lies on opposite sides in x: left is
    // +2.25 for the keeper of Team1 and -2.25 for that of Team2.
    const float side = keeper.GetTeamSide() == TeamSide::Team1 ? 1.0f : -1.0f;
    const float aside = col == GoalCol::Left ? 2.25f : col == GoalCol::Right ? -2.25f : 0;
    return {at.x + side * aside, row == GoalRow::Top ? 2.25f : row == GoalRow::Middle ? 0.67f : 0.25f, at.z};
}

// A keeper who stands in the ball's way is beaten beside his body, not through it: on the side where the goal's middle is.
Vec3 PastKeeper(const PlayerLogic& keeper, const Shot& shot, Vec3 target) {
    constexpr float kBeside = 0.7f;   // metres
    const Vec3 from = Ball::Instance()->Position(), at = keeper.Position();
    // Where the keeper stands along the shot, 0 at the ball and 1 at the target. Below 0.2 he is
    // too near the ball or behind it, and above 1 he is beyond the target, so the shot is left
    // alone.
    const float share = (at.z - from.z) / (target.z - from.z);   // of its way, as it reaches him
    if (share < 0.2f || share > 1) return target;
    // The sideways bow of a spinning ball: nothing at either end of the way and greatest at the
    // middle.
    const float bend = Ball::GetMagnusForce(shot.aim.magnusSpeedNorm) * shot.eta * share * (1 - share) / 2;
    const float passes = Lerp(from.x, target.x, share) + bend - at.x;
    if (std::abs(passes) >= kBeside) return target;
    const float corner = std::abs(GoalInfo::GetGoalSection(keeper.GetTeamSide(), GoalCol::Left, GoalRow::Top).x);
    // The shift is divided by share because a change at the target counts only in part at the
    // keeper. With no spin, a ball from x 0 to 1.1, a keeper at 1 and a share of 0.9, it passes at
    // 0.99. The target moves to about 0.33, so the ball crosses his line at 0.3, which is 0.7
    // beside him. The clamp keeps the new target between the corners.
    return {Clamp(target.x + ((at.x > 0 ? -kBeside : kBeside) - passes) / share, -corner, corner), target.y, target.z};
}

}   // namespace

bool MatchManager::WillBeGoal(const PlayerLogic& shooter, const PlayerLogic* keeper, const Shot& shot, Vec3 target, GoalCol col,
                              GoalRow row) const {
    if (!keeper) return true;
    // Sideways speed that the keeper would need. At 6 m from him, a flight of 0.5 s asks for 12
    // and is a goal outright, while 0.6 s asks for 10 and leaves it to the solver. The lower bound
    // on the time avoids a division by zero.
    const float needed = std::abs(target.x - keeper->Position().x) / std::max(shot.eta, 0.001f);
    if (needed > kKeeperReach) {
        Log::Info("ShootOnGoal. Ball too far from GK. WillBeGoal: {0} (maxSpd: {1} reqSpd: {2})", true, kKeeperReach, needed);
        return true;
    }
    // In states other than these the keeper makes no attempt, so a shot on target goes in.
    switch (currentStateType) {
        case MatchStateType::Playing:
        case MatchStateType::FreeKick:
            return !MatchActionSolver::GoalKeeperCanCatchOrBounce(keeper->GetProps(), shooter.GetProps(), shot.aim.forceNorm,
                                                                  shot.specialAction ? shot.specialAction->shootSkillBonus : 0);
        case MatchStateType::Penalty:
            return !MatchActionSolver::GoalKeeperCanCatchOrBouncePenalty(keeper->GetProps(), shooter.GetProps(), col, row,
                                                                         shot.aim.forceNorm);
        default: return true;
    }
}

void MatchManager::SetShootToGoal(PlayerLogic& shooter, const Shot& shot) {
    // In these states the human has picked the spot, so the ball neither strays nor is bent around
    // the keeper.
    const bool isExact = currentStateType == MatchStateType::Penalty || currentStateType == MatchStateType::KickToTargets;
    PlayerLogic* keeper = TeamManager::Instance()->GetGoalKeeperOfTeam(shooter.GetOpposingTeamSide());
    Vec3 target =
        isExact ? shot.goalPos : RollPrecision(shooter.GetProps(), shot, shot.specialAction ? shot.specialAction->precisionBonus : 0);
    GoalCol col{};
    GoalRow row{};
    // Classified after the stray, since that may have carried the shot wide or over the bar.
    GoalInfo::ClassifyGoalPoint(target, col, row);
    const bool isOnTarget = col != GoalCol::FarLeft && col != GoalCol::FarRight && row != GoalRow::OverTop;
    // Against the human's keeper nothing is drawn: he has guessed where it comes.
    const bool isHumansSave = currentState && currentState->IsHumanKeeping();
    // A shot off target is neither a goal nor a save: both flags are false, and the ball flies on
    // to where it strayed.
    const bool willBeGoal =
        isOnTarget && (isHumansSave ? !Board().GetBool(SMBlackBoardIds::willCatch) : WillBeGoal(shooter, keeper, shot, target, col, row));
    Ball& ball = *Ball::Instance();
    const bool isSaved = isOnTarget && !willBeGoal;
    // The flight is made to fit the result: a saved ball is aimed at the keeper, and a goal
    // through the middle is led past him.
    if (isSaved) target = AtKeeper(*keeper, col, row);
    else if (willBeGoal && keeper && !isExact && col == GoalCol::Middle) target = PastKeeper(*keeper, shot, target);
    // The shot's own velocity and time serve when no flight to the changed target can be found.
    BallPredictInfo way{.velocity = shot.velocity, .time = shot.eta}, better;
    const float force = shooter.GetProps().GetShootForce(shot.aim.forceNorm);
    if (BallPredict::PredictShootVelocity(ball.Position(), target, force, shot.aim.magnusSpeedNorm, 5, better)) way = better;
    ball.ShootToGoal(shooter, way.velocity, target, way.time, shot.aim.magnusSpeedNorm, true);
    if (isSaved) ball.MarkGoalAsNotified();   // it does not count on its way to his hands
    // The state moves the human's keeper itself, so the automatic reaction below must not start as
    // well. The time passed is that of the final flight, not the one the shot came with.
    if (isHumansSave) return currentState->GoalKeeperFlyToBall(willBeGoal, target, way.time);
    if (!keeper) return;
    const auto reacts = currentStateType;
    if (reacts == MatchStateType::Playing || reacts == MatchStateType::FreeKick || reacts == MatchStateType::Penalty)
        keeper->StartAction_Reaction({.willBeGoal = willBeGoal, .col = col, .row = row, .eta = way.time}, true);
}

namespace {

void CancelEverything() {
    // A side without a team is passed over.
    for (const TeamSide side : {TeamSide::Team1, TeamSide::Team2})
        if (Team* team = TeamManager::Instance()->GetTeam(side)) team->ForceCancelAllActions();
}

PlayerLogic* WhoHadTheBall() {
    const Ball& ball = *Ball::Instance();
    PlayerLogic* last = ball.GetLastPlayerOwner();
    // The previous owner comes first; the present one counts only when there was none before.
    return last ? last : ball.GetBallPlayerOwner();
}

}   // namespace

void MatchManager::SetGoalForTeam(TeamSide ts, PlayerLogic* scorer) {
    if (!scorer) scorer = WhoHadTheBall();
    // Nobody known counts as an own goal, too. If a Team2 defender sends the ball into his own
    // net, ts is Team1 and the goal is credited to Team1's player at index 0, so the event does
    // not name an opponent as scorer.
    const bool isOwnGoal = !scorer || scorer->GetTeamSide() != ts;
    const Team* team = TeamManager::Instance()->GetTeam(ts);
    playerScorer = !isOwnGoal ? scorer : team ? team->GetPlayerByIdx(0) : nullptr;
    CancelEverything();
    // Board takes the state machine for granted, so its presence is checked first. The blackboard
    // is written before EvnGoal, so that whoever reacts to the event finds the scorer there.
    if (Owner().Get<StateMachineOwner>()) Board().SetRef(SMBlackBoardIds::targetPlayer, playerScorer.Get());
    MatchStatistics::RegisterMatchAction(MatchActionTypes::GOAL, ts, playerScorer ? playerScorer->GetPlayerId() : std::string());
    Post(EvnGoal{.teamSide = ts, .playerGoalOwner = playerScorer}, this);
}

void MatchManager::SetPenaltyGoalForTeam(TeamSide ts, PlayerLogic* scorer) {
    Log::Info("SetPenaltyGoalForTeam");
    playerScorer = scorer ? scorer : WhoHadTheBall();
    if (Owner().Get<StateMachineOwner>()) Board().SetRef(SMBlackBoardIds::targetPlayer, playerScorer.Get());
    // The scorer's side goes before ts, which counts only when no player is known. Unlike
    // SetGoalForTeam, this neither cancels the players' actions nor registers a goal in the
    // statistics.
    Post(EvnPenaltyGoal{.teamSide = playerScorer ? playerScorer->GetTeamSide() : ts, .playerGoalOwner = playerScorer}, this);
}

void MatchManager::SetTimeOver() {
    if (isOver) return;   // a match ends once, whoever gives it up meanwhile
    isOver = true;
    // The actions are cancelled before the event goes out, so its listeners meet players who have
    // stopped. The results are stored only after that.
    PlaySound(SndId::WhistleLong);
    Tell(&Scoreboard::SetTimeOver);
    CancelEverything();
    Post(EvnTimeOver{}, this);
    OnMatchOver(false);
}

void MatchManager::OnMatchOver(bool quit) {
    Tell(&InputManager::SetInputEnabled, false);
    // Without a scoreboard there is no score to keep, so nothing below is done and only the input
    // is off.
    if (!Scoreboard::IsAvailable()) return;
    StartMatchInfo::goalsTeam1 = Scoreboard::Instance()->GetTeam1Score();
    StartMatchInfo::goalsTeam2 = Scoreboard::Instance()->GetTeam2Score();
    if (TutorialManager::IsAnyActive()) TutorialManager::Instance()->UninitTutorial();
    auto& rewards = RewardsDataManager::Instance();
    // Cleared before the return below, so that a match without rewards does not show those of an
    // earlier one.
    rewards.recentMatchRewards.clear();
    const auto& cup = StartMatchInfo::tournamentSelected;
    // Giving up, playing without a tournament and the final lesson bring no progress, no rewards
    // and no save.
    if (quit || !cup || cup->MatchType == MatchModeType::TutorialFinalMatch) return;
    ProgressManager::Instance().OnMatchOver();
    const bool hasRewards =
        !StartMatchInfo::isMultiplayerMatch && cup->MatchType != MatchModeType::Classic7vs7Challenge;   // events have their own
    // Only a win of the first team pays: 2-1 does, 1-1 does not.
    if (hasRewards && StartMatchInfo::goalsTeam1 > StartMatchInfo::goalsTeam2) rewards.AddMatchRewards();
    UntoldRewards::Remember();
    UserDataManager::Instance().Save();   // whatever happens on the way back to the menu
}

// --- set pieces ---

void MatchManager::SetPenaltyForTeam(FoulSentence foulSentence, PlayerLogic* shooter, PlayerLogic* sourcePlayer) {
    // The side is read from the shooter, so without one there is no penalty to give.
    if (!shooter) return;
    Log::Info("Penalty for team: {0}", shooter->GetTeamSide() == TeamSide::Team1 ? "Team1" : "Team2");
    Post(EvnPenalty{.teamSide = shooter->GetTeamSide(), .foulSentence = foulSentence, .sourcePlayer = sourcePlayer, .shooter = shooter},
         this);
}

// Reads the shared targetPlayer entry, so the answer holds only until a goal, an injury or an
// expulsion writes another player there.
PlayerLogic* MatchManager::GetPenaltyShooter() const { return Board().GetRef<PlayerLogic>(SMBlackBoardIds::targetPlayer); }

void MatchManager::SetGoalKick(TeamSide ts) { Post(EvnGoalKick{.teamSide = ts, .leftSide = Ball::Instance()->Position().x > 0}, this); }

void MatchManager::SetThrowIn(TeamSide ts, float zPos, bool isLeftSide) {
    Post(EvnThrowIn{.teamSide = ts, .leftSide = isLeftSide, .zPos = zPos}, this);
}

void MatchManager::SetPlayerInjury(PlayerLogic& player, const InjuriesEntry& entry) {
    // Written before the action and the event, so that both can already find the injured player on
    // the blackboard.
    Board().SetRef(SMBlackBoardIds::targetPlayer, &player);
    player.StartAction_Injured(entry.index, true);
    Post(EvnInjury{.playerInjured = player}, this);
}

void MatchManager::ExpulsePlayer(PlayerLogic& player) {
    Board().SetRef(SMBlackBoardIds::targetPlayer, &player);
    Post(EvnExpulsion{.playerExpulsed = player}, this);
}

// In the area of his own side nobody is fouled.
void MatchManager::SetFoul(FoulSentence foulSentence, PlayerLogic& playerTarget, PlayerLogic& playerSource) {
    // The place of the fouled player decides, not that of the offender. For a player of Team1,
    // Side1 and Side2 give a free kick, Area2 a penalty, and Area1 nothing.
    const FieldLocation place = Field::Instance()->GetHalfOrArea(playerTarget.Position());
    if (place == FieldLocation::Side1 || place == FieldLocation::Side2)
        Post(EvnFreeKick{.foulSentence = foulSentence, .playerTarget = playerTarget, .playerSource = playerSource}, this);
    else if (place == (playerTarget.GetTeamSide() == TeamSide::Team1 ? FieldLocation::Area2 : FieldLocation::Area1))
        SetPenaltyForTeam(foulSentence, &playerTarget, &playerSource);
}

void MatchManager::ResetToKickOff(TeamSide ts) {
    Tell(&GameCamera::SwitchToNormal, true);
    // The team below is set up from the fields of StartMatchInfo as this call leaves them, so it
    // has to come before SubstitutePlayers. Only the first team is changed.
    StartMatchInfo::ResetSubstitutions();
    Team& own = *TeamManager::Instance()->GetTeam1();
    own.SubstitutePlayers(StartMatchInfo::playersSubstitution, StartMatchInfo::alternatePlayersSubstitution,
                          StartMatchInfo::goalKeeperSubstitution);
    own.ChangeFormationAlignment(StartMatchInfo::alignmentTypeSubstitution);
    CancelEverything();
    // Set before the jump, so that the kick-off state finds its side when it begins.
    Board().Set(SMBlackBoardIds::teamSideInt, static_cast<int>(ts));
    Machine().GoTo("KickOff");
}

// Keepers hold a ball in their hands; a pass counts when it has come to a team-mate.
void MatchManager::OnBallChangeOwner(const EvnBallChangeOwner&) {
    const Ball& ball = *Ball::Instance();
    const PlayerLogic *owner = ball.GetBallPlayerOwner(), *before = ball.GetLastPlayerOwner();
    // Only a ball that comes from an opponent is caught; one played back by a team-mate stays at
    // the keeper's feet.
    const bool isCatch = owner && owner->IsGoalKeeper() && before && before->GetTeamSide() != owner->GetTeamSide();
    for (const TeamSide side : {TeamSide::Team1, TeamSide::Team2}) {
        PlayerLogic* keeper = TeamManager::Instance()->GetGoalKeeperOfTeam(side);
        if (!keeper) continue;
        // A keeper who does not have the ball lets go of it, which also clears his hands after a
        // throw or when the ball has no owner.
        if (keeper != owner) keeper->CatchBall(false);
        else if (isCatch) keeper->CatchBall(true);
    }
    // A player who takes up his own ball again has not passed, hence the comparison of ids. If A
    // gives it to B of the same side, one pass is registered with B first and A second; an
    // interception registers none.
    if (owner && before && owner->GetTeamSide() == before->GetTeamSide() && !SameId(owner->GetPlayerId(), before->GetPlayerId()))
        MatchStatistics::RegisterMatchAction(MatchActionTypes::PASS, owner->GetTeamSide(), owner->GetPlayerId(), before->GetPlayerId());
}

}   // namespace korvanta
