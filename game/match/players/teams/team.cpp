/*
 * Holds what a side knows about itself and the ball, and shares out its thinking over the frames.
 * Think is the heartbeat: about ten times a second it refreshes who is closest to the ball and,
 * for a side the computer plays, starts the behaviour tree, and in each frame it lets one player
 * decide. Who has the ball and which goal is defended are asked anew on each call, while the
 * closest players, the chaser and the formation are kept between calls.
 */
#include "game/match/players/teams/team.h"

#include <algorithm>
#include <limits>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/graph/graph_owner.h"
#include "engine/scene/value_types.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team_action_manager.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/field.h"
#include "game/squad/cards/team_data.h"

namespace korvanta {

void Team::Describe(Fields<Team>& f) {
    f("teamSide", &Team::teamSide);
    f("controlledBy", &Team::controlledBy);
    f("players", &Team::players);
    f("goalKeeper", &Team::goalKeeper);
}

// Its line-up's, or a balanced one as long as there is none.
const Formation* Team::GetFormation() {
    // Looked up until one is found, then kept. Before the manager exists the result is null and
    // the next call tries again.
    if (!formation && FormationManager::IsAvailable()) formation = FormationManager::Instance()->GetFormation(GetAlignmentType());
    return formation;
}

AlignmentType Team::GetAlignmentType() const { return teamDef ? teamDef->defAlignment : AlignmentType::Balanced; }

// Who plays

std::string Team::GetTeamName() const { return teamDef ? teamDef->teamName : std::string(); }

void Team::SetControlledBy(TeamControlledBy ctrlBy) {
    auto* teams = TeamManager::IfAny();
    if (teamSide == TeamSide::Team1 && ctrlBy == TeamControlledBy::CPU && teams)
        if (PlayerLogic* steered = teams->GetControlledPlayer()) steered->SetControlledPlayer(false, false);
    controlledBy = ctrlBy;
}

Team* Team::GetOpposingTeam() const { return Ask(&TeamManager::GetTeam, OtherSide(teamSide)); }

PlayerLogic* Team::GetGoalKeeper() const { return goalKeeper.Get(); }

PlayerLogic* Team::GetPlayerByIdx(int idx) const {
    return idx >= 0 && idx < static_cast<int>(players.size()) ? players[idx].Get() : nullptr;
}

// Looks through the field, then the bench, then the keeper, without regard to case. A miss is
// logged as an error and gives null, so callers must check.
PlayerLogic* Team::GetPlayerById(std::string_view playerId) const {
    const auto isHim = [&](const Ref<PlayerLogic>& player) { return player && EqualIgnoringCase(player->GetPlayerId(), playerId); };
    for (const auto* list : {&players, &alternatePlayers})
        if (const auto found = std::ranges::find_if(*list, isHim); found != list->end()) return found->Get();
    if (isHim(goalKeeper)) return goalKeeper.Get();
    Log::Error("Team.GetPlayerId. Cannot find player id {0} in the team", playerId);
    return nullptr;
}

// Facts of the game

// Asked of the ball itself: nobody can then hear of a change too late.
PlayerLogic* Team::GetPlayerWithBall() const {
    PlayerLogic* holder = Ask(&Ball::GetBallPlayerOwner);
    return holder && holder->GetTeam() == this ? holder : nullptr;
}

int Team::GetBallTeamOwner() const {
    // Nobody's ball is ruled out first, so that below a ball which is not this side's must be the
    // other's.
    if (!Ball::IsReady() || Ball::Instance()->IsLoose()) return 0;
    return HasBall() ? 1 : 2;
}

// Asked each time: another pitch brings other goals.
Goal* Team::GetGoal() const { return Ask(&Field::GetGoal, teamSide); }

PlayerLogic* Team::GetClosestPlayerToBall() const { return closestPlayerToBall.Get(); }

PlayerLogic* Team::GetSecondClosestPlayerToBall() const { return secondPlayerClosestToBall.Get(); }

// The second is whoever was the closest before the closest was found.
void Team::UpdateClosestPlayerToBallRef() {
    // Cleared before anything else: without a ball both are null rather than left over from an
    // earlier one.
    closestPlayerToBall = secondPlayerClosestToBall = nullptr;
    if (!Ball::IsReady()) return;
    const Vec3 ball = Ball::Instance()->Position();
    float least = std::numeric_limits<float>::max();
    ForAll([&](PlayerLogic& player) {
        const float distance = glm::distance(player.Position(), ball);
        if (distance >= least) return;
        least = distance;
        secondPlayerClosestToBall = closestPlayerToBall;
        closestPlayerToBall = player;
    });
}

// Players who are not active are passed over, and on equal times the earlier one stays. With
// nobody left the result is null and the time the largest float, so a comparison with the other
// side's time still works.
PlayerLogic* Team::GetPlayerWithMinTimeToReachBall(float* minTimeToReachBall) const {
    PlayerLogic* quickest = nullptr;
    float least = std::numeric_limits<float>::max();
    ForAll([&](PlayerLogic& player) {
        const float time = player.IABehaviour().GetTimeToReachBall();
        if (!player.Owner().IsActive() || time >= least) return;
        least = time;
        quickest = &player;
    });
    if (minTimeToReachBall) *minTimeToReachBall = least;
    return quickest;
}

// Tactics

void Team::SetChaserToOpponent(PlayerLogic* chaser, PlayerLogic* target) {
    // A second call in the same frame is ignored, so the first to ask keeps the chase. The number
    // starts at -1, which lets even frame 0 through.
    if (!chaser || !target || chaserFrameNum >= Clock::Frame()) return;
    playerChaser = chaser;
    targetPlayer = target;
    chaserFrameNum = Clock::Frame();
}

// Whoever has gone to the bench chases nobody.
PlayerLogic* Team::GetChaserToOpponent() const { return playerChaser && playerChaser->Owner().IsActive() ? playerChaser.Get() : nullptr; }

PlayerLogic* Team::GetChasedPlayer() const { return targetPlayer.Get(); }

void Team::UpdatePassTimeStamp() { lastPassTimeStamp = Clock::RealNow(); }

// Before the first pass the stamp is the lowest double, so the answer is enormous and any test for
// long enough ago succeeds.
double Team::SecondsSinceLastPass() const { return Clock::RealNow() - lastPassTimeStamp; }

// The side's turn: everybody decides once in seven frames, so that no frame has to carry them all.
void Team::Think() {
    thinkAccumTime += Clock::UnscaledDelta();
    // Real time, so slow motion does not make the side slower to notice. At 25 frames a second
    // this comes every third frame, at 0.12 seconds.
    if (thinkAccumTime > 0.1f) {
        thinkAccumTime = 0;
        // Refreshed before the tree starts, so that it decides on the present distances.
        UpdateClosestPlayerToBallRef();
        auto* tree = Owner().Get<BehaviourTreeOwner>();
        if (tree && controlledBy == TeamControlledBy::CPU) tree->StartGraph();
    }
    const int count = static_cast<int>(players.size());
    // The index one past the field players stands for the keeper: with six of them, 0 to 5 are
    // theirs, 6 is his, and then it begins again at 0. An empty place uses up its frame. Should
    // the line-up shrink, an index now too high falls to the keeper and then returns to 0.
    if (PlayerLogic* next = currentThinkPlayerIdx < count ? GetPlayerByIdx(currentThinkPlayerIdx) : GetGoalKeeper()) next->Think();
    currentThinkPlayerIdx = currentThinkPlayerIdx < count ? currentThinkPlayerIdx + 1 : 0;
    if (teamActionManager) teamActionManager->UpdateActionMeter();
}

// All of them

void Team::ForceCancelAllActions() {
    for (const auto& player : players)
        if (player) player->CancelAllActions(true);
}

void Team::StopAll() {
    for (const auto& player : players)
        if (player) player->StopMove();
}

void Team::StunAll(float time) {
    for (const auto& player : players)
        if (player) player->StartAction_Stunned(time, true);
}

void Team::ClearPassLockToAll() {
    // Goes through ForAll, so the keeper is unlocked as well.
    ForAll([](PlayerLogic& player) { player.ClearPassLock(); });
}

}   // namespace korvanta
