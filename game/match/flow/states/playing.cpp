#include <cmath>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/graph/blackboard.h"
#include "engine/render/graphics.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/math_utils.h"
#include "game/core/random_table.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/states/states.h"
#include "game/match/hud/scoreboard.h"
#include "game/match/hud/shot_meters.h"
#include "game/match/players/actions/run_action.h"
#include "game/match/players/player_logic_helper.h"
#include "game/match/players/player_mover.h"
#include "game/match/players/player_props.h"
#include "game/match/players/special_actions_master_list.h"
#include "game/match/players/teams/special_kick_manager.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_action_manager.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/field.h"
#include "game/match/world/game_camera.h"

namespace korvanta {

namespace {

constexpr float kFullChargeSeconds = 0.5f, kLessonPower = 0.35f;
constexpr float kLongestHold = 6;                                      // seconds that a keeper keeps the ball in his area
constexpr float kShortSwipe = 10, kLongSwipe = 25, kTackleSwipe = 5;   // metres of the pitch

Team& Ours() { return *TeamManager::Instance()->GetTeam1(); }

bool IsHuman() { return Ours().GetControlledBy() == TeamControlledBy::Human; }

bool HasFilm() { return Ask(&SpecialKickManager::IsInActionMode); }

// Of a direction on the screen: 0 up, positive to the left
float Tilt(Vec2 swipe) { return glm::degrees(std::atan2(-swipe.x, swipe.y)); }

float AngleBetween(Vec3 a, Vec3 b) { return Vector3Ex::Angle(Normalized(Vec3(a.x, 0, a.z)), Normalized(Vec3(b.x, 0, b.z))); }

// Open play: makes what the human's hands do into what his player does.
class MS_Playing final : public KrvActionTask {
public:
    static constexpr float MaxAnglePassTolerance = 30;   // degrees that a team-mate may stand aside of the way shown

    static void Describe(Fields<MS_Playing>&) {}
    MatchStateType GetStateType() const override { return MatchStateType::Playing; }
    // The hand that tackled or switched may come down once more: it must not give the ball away.
    float DeafSeconds() const override { return controlledPlayer && controlledPlayer->HasBall() ? wonAt + 0.3f : 0; }
    void OnExecute() override;
    void OnUpdate() override;
    void OnStop() override;

    void OnMove(Vec2 deltaPos) override;
    void OnSwipe(Vec2 swipeDir, Vec3 wp1, Vec3 wp2) override;
    void OnTapDown(Vec2 screenPos) override;
    void OnSprintKeyDown() override { Sprint(true); }
    void OnSprintKeyUp() override { Sprint(false); }
    void OnActionPassDown() override;
    void OnActionShootDown() override;
    void OnActionShootUp() override;
    void OnDribbleDown() override;
    void OnTackleDown() override;
    void OnCancel() override { Tell(&GameCamera::SwitchToNormal, false); }

private:
    bool HearsActions() const { return IsHuman() && !HasFilm() && controlledPlayer; }
    bool IsReadyWithBall() const { return controlledPlayer->HasBall() && controlledPlayer->IsIdleOrPerformingBasicActions(); }
    void Sprint(bool on);
    void TurnToWay();
    void HurryKeeper();
    void EndCharge();
    void KickToGoal(float power);
    void Shoot(float power, std::shared_ptr<const SpecialActionsEntry> superKick);
    void SwipeShot(float tilt, float length);
    void PassTowards(PlayerLogic* mate, Vec3 direction);
    void OnBallChangeOwner(const EvnBallChangeOwner& event);
    void OnOutOfBounds(const EvnOutOfBounds& event);

    Ref<PlayerLogic> controlledPlayer;
    bool isShooting = false;   // the button is held
    float shootingPowerNorm = 0;
    float heldFor = 0;   // by the keeper, in his area
    float wonAt = -1;    // second of this state in which the ball last came from the rivals
    Vec3 targetPos{0};
};

// The state

void MS_Playing::OnExecute() {
    Register();
    Tell(&Scoreboard::UnPauseTimer);
    Listen<&MS_Playing::OnOutOfBounds>(*this);
    Listen<&MS_Playing::OnBallChangeOwner>(*this);
    isShooting = false;
    heldFor = 0;
    wonAt = -1;
    controlledPlayer = TeamManager::Instance()->GetControlledPlayer();
}

// A pause, too, ends a charge: nobody could say afterwards when the button was let go.
void MS_Playing::OnUpdate() {
    controlledPlayer = TeamManager::Instance()->GetControlledPlayer();
    HurryKeeper();
    if (!isShooting) return;
    if (!controlledPlayer || MatchManager::Instance()->IsPaused()) return EndCharge();
    shootingPowerNorm += Clock::UnscaledDelta() / kFullChargeSeconds;
    Tell(&ShootForceMeter::UpdateKickPower, shootingPowerNorm);
    if (shootingPowerNorm < 1) return;
    KickToGoal(shootingPowerNorm);
    EndCharge();
}

// In his area hardly anybody takes it from him, and whoever leads could wait for the end, standing or in small steps, also
// out of it and back.
void MS_Playing::HurryKeeper() {
    if (!controlledPlayer || !controlledPlayer->IsGoalKeeper() || !controlledPlayer->HasBall()) heldFor = 0;
    else if (controlledPlayer->MayUseHands()) heldFor += Clock::Delta();
    if (heldFor < kLongestHold) return;
    heldFor = 0;
    controlledPlayer->StartAction_ThrowBall(PlayerLogicHelper::GetRandomPlayer(Ours()), true);
}

void MS_Playing::OnStop() {
    StopListening<&MS_Playing::OnOutOfBounds>(*this);
    StopListening<&MS_Playing::OnBallChangeOwner>(*this);
    if (isShooting) EndCharge();
}

void MS_Playing::EndCharge() {
    isShooting = false;
    Tell(&ShootForceMeter::Hide);
}

// Running

void MS_Playing::OnMove(Vec2 deltaPos) {
    if (!HearsActions() || isShooting || controlledPlayer->IsLocked()) return;
    const Vec3 dir(deltaPos.x, 0, deltaPos.y);
    if (auto* running = controlledPlayer->CurrentActionAs<PA_RunToDir>(); running && !running->IsActionFinished())
        running->ChangeDir(dir, false, nullptr);
    else if (controlledPlayer->IsIdleOrPerformingBasicActions()) controlledPlayer->StartAction_RunToDir(dir, {}, true);
}

void MS_Playing::Sprint(bool on) {
    if (!IsHuman() || !controlledPlayer) return;
    if (auto* running = controlledPlayer->CurrentActionAs<PA_RunToDir>()) running->SprintKey(on);
}

// Where he was sent counts, not how far his body has turned: so the pass goes to whom the hand shows.
void MS_Playing::TurnToWay() {
    const PlayerMover& mover = controlledPlayer->GetMover();
    if (controlledPlayer->Does(PlayerActionType::RunToDir) && !mover.IsFinished())
        controlledPlayer->FaceAt(controlledPlayer->Position() + mover.GetDirection());
}

// Shots

void MS_Playing::OnActionShootDown() {
    if (!HearsActions()) return;
    if (!controlledPlayer->HasBall()) return controlledPlayer->StartAction_AttemptSteal(true);
    if (!IsReadyWithBall()) return;
    TurnToWay();
    isShooting = true;
    shootingPowerNorm = 0;
    Tell(&ShootForceMeter::Show, 0.0f);
}

void MS_Playing::OnActionShootUp() {
    if (!IsHuman() || !isShooting || HasFilm()) return;
    EndCharge();
    KickToGoal(shootingPowerNorm);
}

// To where the shooter looks.
void MS_Playing::KickToGoal(float power) {
    if (!controlledPlayer || !controlledPlayer->HasBall()) return;
    const Vec3 forward = controlledPlayer->Owner().Forward();
    const float aside = glm::degrees(std::atan2(forward.x, -forward.z));   // from straight at the goal
    const GoalCol col = aside > 20 ? GoalCol::Right : aside < -20 ? GoalCol::Left : GoalCol::Middle;
    targetPos = Field::Instance()->GetGoal(TeamSide::Team2)->GetGoalSection(col, GoalRow::Top);
    const float kicked = TutorialManager::IsAnyActive() ? kLessonPower : power;
    if (kicked != power) Log::Info("KickToGoal power modified");
    Shoot(kicked, SpecialActionsMasterList::Find(controlledPlayer->GetSuperKickAction()));
}

void MS_Playing::SwipeShot(float tilt, float length) {
    const GoalCol col = tilt > 22 ? GoalCol::Right : tilt < -22 ? GoalCol::Left : GoalCol::Middle;
    const float r = RandomTable::GetRandom();
    const GoalRow row = r < 0.33f ? GoalRow::Bottom : r < 0.66f ? GoalRow::Middle : GoalRow::Top;
    targetPos = GoalInfo::GetGoalSection(TeamSide::Team2, col, row);
    shootingPowerNorm = Clamp((length - kShortSwipe) / (kLongSwipe - kShortSwipe), 0.3f, 0.7f);
    if (TutorialManager::IsAnyActive()) {
        shootingPowerNorm = kLessonPower;
        Log::Info("Tutorial active, direction and force corrected");
    }
    const auto* meter = Ours().GetTeamActionManager();
    const auto* chosen = meter ? meter->GetSelectedAction() : nullptr;
    Shoot(shootingPowerNorm, chosen ? SpecialActionsMasterList::Find(chosen->actionType) : nullptr);
}

// A full meter makes it a super kick.
void MS_Playing::Shoot(float power, std::shared_ptr<const SpecialActionsEntry> superKick) {
    auto* meter = Ours().GetTeamActionManager();
    if (!superKick || !meter || !meter->IsCompleteAndSuperKick()) return controlledPlayer->StartAction_KickToGoal({targetPos, power});
    meter->Reset();
    Tell(&SpecialKickManager::Enter, *controlledPlayer, *superKick);
    controlledPlayer->StartAction_SpecialAction_KickToGoal(*superKick, targetPos, shootingPowerNorm, true);
}

// Passes, and whom the human steers

void MS_Playing::OnActionPassDown() {
    if (!IsHuman() || HasFilm()) return;
    if (!controlledPlayer || !controlledPlayer->HasBall()) {
        PlayerLogic* next = PlayerLogicHelper::GetNextToSteer(Ours(), controlledPlayer.Get());
        if (next) TeamManager::Instance()->SetControlledPlayer(next, false);
        controlledPlayer = TeamManager::Instance()->GetControlledPlayer();
        return;
    }
    if (!IsReadyWithBall()) return;
    TurnToWay();
    if (PlayerLogic* mate = PlayerLogicHelper::GetCloserLookingAtPlayer(*controlledPlayer, true))
        PassTowards(mate, controlledPlayer->Owner().Forward());
}

// On the ground to whoever stands that way and near enough, else through the air.
void MS_Playing::PassTowards(PlayerLogic* mate, Vec3 direction) {
    const Vec3 way = mate ? mate->Position() - controlledPlayer->Position() : Vec3(0);
    if (mate && AngleBetween(way, direction) > MaxAnglePassTolerance) mate = nullptr;
    if (!mate) controlledPlayer->FaceAt(controlledPlayer->Position() + direction);   // a ball for nobody flies to where he looks
    const float reach = Lerp(15.0f, 100.0f, controlledPlayer->GetProps().GetShootPrecisionN());
    if (mate && (mate->IsGoalKeeper() || glm::length(way) < reach)) controlledPlayer->StartAction_PassBall(mate, PassType::Ground, true);
    else controlledPlayer->StartAction_PassBallGlobe(mate, true);
    controlledPlayer->StopMove();
}

void MS_Playing::OnSwipe(Vec2 swipeDir, Vec3 wp1, Vec3 wp2) {
    if (!HearsActions()) return;
    const float length = Vector3Ex::DistanceXZ(wp1, wp2);
    if (!IsReadyWithBall()) {
        if (length > kTackleSwipe) controlledPlayer->StartAction_Tackle();
        return;
    }
    const FieldLocation place = Ball::Instance()->GetFieldPosition();
    const float tilt = Tilt(swipeDir);
    if (std::abs(tilt) < 60 && (place == FieldLocation::Side2 || place == FieldLocation::Area2)) return SwipeShot(tilt, length);
    PassTowards(PlayerLogicHelper::GetClosestTeamPlayerInDirection(*controlledPlayer, swipeDir, {.maxDistance = 1000}), wp2 - wp1);
}

void MS_Playing::OnTapDown(Vec2 screenPos) {
    if (!IsHuman()) return;
    const float corner = 0.15f * Graphics::ScreenSize().y;
    if (screenPos.x < corner && screenPos.y < corner) return Log::Info("OnTapDown ignored because the tap was on the action button area");
    if (HasFilm()) return;
    if (Ours().HasBall()) OnDribbleDown();
    else OnActionPassDown();
}

// Duels

void MS_Playing::OnBallChangeOwner(const EvnBallChangeOwner& event) {
    const PlayerLogic *owner = event.playerBallOwner.Get(), *before = Ball::Instance()->GetLastPlayerOwner();
    if (owner && before && owner->GetTeamSide() == TeamSide::Team1 && before->GetTeamSide() == TeamSide::Team2) wonAt = Seconds();
}

void MS_Playing::OnDribbleDown() {
    if (!IsHuman() || !controlledPlayer || !IsReadyWithBall()) return;
    controlledPlayer->StartAction_Dribble(DribbleType::Random, true);
}

void MS_Playing::OnTackleDown() {
    if (IsHuman() && controlledPlayer && controlledPlayer->IsIdleOrPerformingBasicActions()) controlledPlayer->StartAction_Tackle();
}

// The ball has left the pitch

void MS_Playing::OnOutOfBounds(const EvnOutOfBounds& event) {
    const Ball& ball = *Ball::Instance();
    const bool isLeft = ball.Position().x > 0;
    switch (event.ballFieldPosition) {
        case FieldLocation::OOBRight:
        case FieldLocation::OOBLeft: {
            const PlayerLogic* last = ball.GetBallPlayerOwner() ? ball.GetBallPlayerOwner() : ball.GetLastPlayerOwner();
            if (!last) return;
            const TeamSide side = last->GetOpposingTeamSide();
            Log::Info("ThrowIn for TeamSide.{0} ball.x: {1}", side == TeamSide::Team1 ? "Team1" : "Team2", ball.Position().x);
            return Post(EvnThrowIn{.teamSide = side, .leftSide = isLeft, .zPos = ball.Position().z}, this);
        }
        case FieldLocation::OOBDown: return Post(EvnGoalKick{.teamSide = TeamSide::Team1, .leftSide = isLeft}, this);
        case FieldLocation::OOBUp: return Post(EvnGoalKick{.teamSide = TeamSide::Team2, .leftSide = isLeft}, this);
        default: return;
    }
}

}   // namespace

void RegisterOpenPlay() { GraphTasks::Register<MS_Playing>(); }

}   // namespace korvanta
