/*
 * Runs a free kick as graph states that share the taker, the fouler and the sentence through the
 * blackboard. The booking comes first, then the line-up, where the ball's distance to the goal
 * decides whether there is a wall. A human taker then aims and charges a shot, passes or leaves,
 * while a computer taker waits briefly and shoots or passes by itself. States finish with
 * EndAction and leave the next step to the graph. The booking must precede the line-up, which
 * reads the yellow card count to send a player off.
 */
#include <limits>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/graph/blackboard.h"
#include "game/core/audio_manager.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/math_utils.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/states/aimed_shot.h"
#include "game/match/flow/states/states.h"
#include "game/match/hud/shot_meters.h"
#include "game/match/players/player_logic_helper.h"
#include "game/match/players/player_props.h"
#include "game/match/players/player_ui.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/field.h"
#include "game/match/world/game_camera.h"
#include "game/ui/texts/norl_ui_localization.h"

// Free kicks: cards, the wall, and then a shot or a pass.
namespace korvanta {

namespace {

using Ids = SMBlackBoardIds;

class FreeKickState : public KrvActionTask {
public:
    MatchStateType GetStateType() const override { return MatchStateType::FreeKick; }

protected:
    PlayerLogic* Taker() const { return Board().GetRef<PlayerLogic>(Ids::targetPlayer); }
    PlayerLogic* Fouler() const { return Board().GetRef<PlayerLogic>(Ids::sourcePlayer); }
    FoulSentence Sentence() const { return static_cast<FoulSentence>(Board().GetInt(Ids::foulTypeInt)); }

    // From the half that his side attacks, but for the penalty area.
    static bool IsInShootingRange(const PlayerLogic& taker, Vec3 place) {
        return Field::Instance()->GetPlayerFieldLocation(place) ==
               (taker.GetTeamSide() == TeamSide::Team1 ? FieldLocation::Side2 : FieldLocation::Side1);
    }
    // To whom he looks, if there is anybody. Then the free kick is over.
    void Pass() {
        PlayerLogic* receiver = PlayerLogicHelper::GetCloserLookingAtPlayer(*Taker(), false);
        // With nobody to pass to, the aim stays up and the free kick goes on.
        if (!receiver) return;
        Taker()->StartAction_PassBall(receiver, PassType::Ground, true);
        Taker()->StopMove();
        EndAiming();
        EndAction();
    }
    // The aim goes, and everybody sees the pitch again.
    static void EndAiming() {
        Tell(&ShootDirectionMeter::Hide);
        Tell(&ShootForceMeter::Hide);
        Tell(&GameCamera::SwitchToNormal, false);
        if (auto* player = TeamManager::Instance()->GetControlledPlayer()) player->SetControlledPlayer(true, false);
    }
};

class SM_Fki_SetState final : public FreeKickState {
public:
    static void Describe(Fields<SM_Fki_SetState>&) {}
    void OnExecute() override {
        Register();
        // Both teams drop what they were doing before anybody is booked or moved.
        TeamManager::Instance()->GetTeam1()->ForceCancelAllActions();
        TeamManager::Instance()->GetTeam2()->ForceCancelAllActions();
        PlayerLogic* fouler = Fouler();
        if (fouler && Sentence() == FoulSentence::FoulYellowCard) {
            fouler->SetYellowCard();
            // The count is read after the booking. From 2 on the subtitle speaks of a second
            // yellow card, but the red card itself waits for SendOff in the next state.
            if (fouler->GetProps().yellowCardCount > 1) Board().Set(Ids::notificationSubTitle, Text("MatchEvents", "SecondYellowCard"));
        }
        EndAction();
    }
};

class SM_Fki_SetupTeams final : public FreeKickState {
public:
    static constexpr float BarrierDistance = 5;   // of the wall, and the least to the goal for a real one

    static void Describe(Fields<SM_Fki_SetupTeams>&) {}
    MatchStateType GetStateType() const override { return MatchStateType::KickOff; }
    void OnExecute() override {
        Register();
        // Without a taker nobody is moved, yet the state still ends, so that the graph is not held
        // up.
        if (PlayerLogic* taker = Taker()) LineUp(*taker);
        EndAction();
    }

private:
    void LineUp(PlayerLogic& taker) {
        taker.CancelAllActions(true);
        taker.ResetAnimator();
        Ball& ball = *Ball::Instance();
        // The ball must lie at the taker's feet before the way to the goal is measured, since
        // everything below starts from the ball's position.
        ball.SetPosition(taker.Position(), false);
        ball.SetPlayerOwner(nullptr, true);
        ball.ResetFieldLocation();
        SendOff();

        const Vec3 goal = Field::Instance()->GetGoalPos(taker.GetOpposingTeamSide());
        const Vec3 way = ball.Position() - goal;
        distanceToGoal = glm::length(way);
        // The lower bound keeps the division finite when the ball lies on the goal point itself.
        lineToGoalNorm = way / std::max(distanceToGoal, 0.001f);
        const bool isInRange = IsInShootingRange(taker, taker.Position());
        // A ball 20 from the goal and in range gets a real wall; at exactly 5, or out of range,
        // the defenders only spread out.
        setBarrier = isInRange && distanceToGoal > BarrierDistance;
        PlaceDefenders(*taker.GetOpposingTeam());
        PlaceAttackers(taker);
        // The free kick camera and the aim are for Team1 in shooting range; any other kick keeps
        // the view it had.
        if (!isInRange || taker.GetTeamSide() != TeamSide::Team1) return;
        Tell(&GameCamera::SwitchToFreeKick, taker.Owner(), true);
        if (taker.UI()) taker.UI()->HideSelection();   // his name would stand before the wall
        Tell(&ShootDirectionMeter::Show, taker.GetProps().GetPenaltyShootSkillLevelNorm(), 0.0f);
    }

    void SendOff() const {
        PlayerLogic* fouler = Fouler();
        if (!fouler) return;
        // A yellow sentence sends him off only when the count has passed 1, so a first booking
        // leaves him on the pitch.
        const bool isSecondYellow = Sentence() == FoulSentence::FoulYellowCard && fouler->GetProps().yellowCardCount > 1;
        if (Sentence() == FoulSentence::FoulRedCard || isSecondYellow) fouler->SetRedCard();
    }

    // Forwards form the wall, defenders stand half way between it and the goal.
    void PlaceDefenders(const Team& team) const {
        const Vec3 ball = Ball::Instance()->Position();
        // A quarter turn of the line to the goal gives the direction along the wall.
        const Vec3 aside = glm::normalize(Vector2Ex::RotateXZ(lineToGoalNorm, 90));
        std::vector<Ref<PlayerLogic>> placed;
        const auto place = [&](PlayerLogic* player, Vec3 at) {
            if (!player) return;
            // The list grows with each player who is placed and goes to the next pick, so that the
            // pickers know who already has a spot.
            placed.emplace_back(*player);
            // The spots are worked out from the ball alone and can fall outside the pitch near its
            // edges; the clamp brings them back in.
            player->SetPosition(Field::Instance()->ClampPositionToBeInsideField(at, 0.1f));
            player->FaceAtBall();
        };
        const Vec3 wall = ball - lineToGoalNorm * BarrierDistance;
        // With the goal 25 away this is (25 - 5) / 2 + 5 = 15 from the ball, which leaves 10 to
        // the wall and 10 to the goal.
        const Vec3 deep = ball - lineToGoalNorm * ((distanceToGoal - BarrierDistance) / 2 + BarrierDistance);
        // The middle is filled first, so a single forward still covers the straight line. The men
        // stand 1 apart in a real wall and 6 apart without one.
        for (const float step : {0, 1, -1})
            place(PlayerLogicHelper::GetRandomForwardPlayer(team, placed), wall + aside * step * (setBarrier ? 1.0f : 6.0f));
        for (const float step : {0, 1, -1}) place(PlayerLogicHelper::GetRandomDefenderPlayer(team, placed), deep + aside * step * 10.0f);
    }

    // Behind a wall he runs up to a ball that nobody holds; else he has it.
    void PlaceAttackers(PlayerLogic& taker) const {
        const Vec3 ball = Ball::Instance()->Position();
        const float back = taker.GetTeamSide() == TeamSide::Team1 ? 1.0f : -1.0f;
        // The offset is mirrored for the two sides. With lineToGoalNorm at (0, 0, 1), a Team1
        // taker stands at the ball plus (1, 0, 4) behind a wall, and at the ball plus (0, 0, 1.5)
        // without one.
        const Vec3 runUp = setBarrier ? Vec3(back, 0, 3 * back) : Vec3(0, 0, 0.5f * back);
        taker.SetPosition(ball + Vec3(lineToGoalNorm.x, 0, lineToGoalNorm.z) + runUp);
        if (!setBarrier) Ball::Instance()->SetPlayerOwner(&taker, true);
        for (const auto& mate : taker.GetTeam()->GetPlayers()) {
            if (!mate || mate.Get() == &taker) continue;
            // The formation comes first, because the check below measures from the place it gives
            // him.
            mate->MoveToPosition(FormationStartingPositionType::Default, true);
            // Nobody stands in the way of the run-up or of the shot.
            const float aside = mate->Position().x - ball.x;
            // A mate closer than 4 to the taker, or with a wall less than 3 to the side of the
            // ball, moves 4 further out on his own side. From 2 right of the ball he goes to 6,
            // from 1 left to 5 left.
            if (glm::distance(mate->Position(), taker.Position()) < 4 || (setBarrier && std::abs(aside) < 3))
                mate->MoveToPos(mate->Position() + Vec3(aside < 0 ? -4 : 4, 0, 0), false, true);
        }
        TeamManager::Instance()->SetControlledPlayer(&taker, true);
        taker.FaceAt(Field::Instance()->GetGoalPos(taker.GetOpposingTeamSide()));
    }

    // LineUp sets these three before it calls PlaceDefenders and PlaceAttackers, which rely on
    // them.
    Vec3 lineToGoalNorm{0};   // from the goal to the ball
    float distanceToGoal = 0;
    bool setBarrier = false;
};

// A press of shoot stops the aim and charges the shot; a pass or a move ends the free kick.
class SM_Fki_WaitForShooting final : public FreeKickState {
public:
    static void Describe(Fields<SM_Fki_WaitForShooting>&) {}
    void OnExecute() override {
        Register();
        PlaySound(SndId::WhistleShort);
        if (!Taker()) EndAction();
    }
    void OnUpdate() override {
        // A missing taker also counts as not human, so the state cannot hang without one.
        if (!IsHumans()) EndAction();   // the computer plays on, and kicks by itself
    }
    void OnMove(Vec2) override { Leave(); }
    void OnSwipe(Vec2, Vec3, Vec3) override { Leave(); }
    void OnActionShootDown() override {
        if (!IsHumans()) return;
        ShowShotStopped();
        // Only a press of shoot sets this flag. A pass or a move ends the state without it, which
        // lets the graph tell the two apart.
        Board().Set(kShoots, true);
        // The button goes down here, but the charge belongs to SM_Fki_Shooting, so the press is
        // left on the blackboard.
        NotePress(Board());
        EndAction();
    }
    void OnActionPassDown() override {
        if (IsHumans()) Pass();
    }

private:
    static constexpr const char* kShoots = "freeKickIsShot";   // of the graph

    bool IsHumans() const { return Taker() && Taker()->GetTeam()->GetControlledBy() == TeamControlledBy::Human; }
    // Unlike Pass, this kicks nothing: the aim goes and the taker is free to play on.
    void Leave() {
        if (!IsHumans()) return;
        EndAiming();
        EndAction();
    }
};

// The ball is in play when it is struck, not while its taker runs up. A second later the free kick is over.
class FreeKickShot : public FreeKickState {
public:
    MatchStateType GetStateType() const override { return isStruck ? MatchStateType::Playing : MatchStateType::FreeKick; }
    std::string OnInit() override {
        Listen<EvnKickNow, &FreeKickShot::OnKickNow>(*this);
        return {};
    }
    // The flags are cleared for each run, or an earlier kick would end the new one at once.
    // Derived states call this before their own work.
    void OnExecute() override {
        isStruck = hasKicked = false;
        Register();
    }
    void OnUpdate() override {
        if (!hasKicked) return Prepare();
        // Struck at 2.6 seconds, the ball ends the state after 3.6. If no strike is reported, a
        // kick begun at 2.0 ends it after 5.0, so a run-up that is broken off cannot block the
        // match.
        if (Seconds() <= lastStepAt + (isStruck ? WaitTimeToEndAction : kLongestRunUp)) return;
        EndAiming();
        EndAction();
    }

protected:
    static constexpr float WaitTimeToEndAction = 1, kLongestRunUp = 3;

    virtual void Prepare() = 0;   // each frame until the kick
    void Kicked(bool withoutRunUp) {
        hasKicked = true;
        // A ball already at his feet is in play at once; otherwise OnKickNow reports the strike.
        isStruck = withoutRunUp;
        lastStepAt = Seconds();
    }

    bool hasKicked = false;

private:
    void OnKickNow() {
        // The event counts only for the kick begun here, and once. A second one would push the end
        // further back.
        if (!IsRunning() || !hasKicked || isStruck) return;
        isStruck = true;
        lastStepAt = Seconds();
    }

    bool isStruck = false;
    float lastStepAt = 0;   // the kick, or when the ball was struck
};

class SM_Fki_Shooting final : public FreeKickShot {
public:
    static void Describe(Fields<SM_Fki_Shooting>&) {}
    void OnExecute() override {
        FreeKickShot::OnExecute();
        charge.Begin();
        const PlayerLogic* taker = Taker();
        // Without a taker or out of range there is nothing to shoot at, so the state ends in its
        // first step.
        if (taker && IsInShootingRange(*taker, Ball::Instance()->Position())) return;
        EndAiming();
        EndAction();
    }
    void OnActionShootDown() override { charge.BeginAgain(Board()); }
    // Runs on release of the button and also from Prepare. The checks for an earlier kick and a
    // held charge keep the shot from going off twice.
    void OnActionShootUp() override {
        PlayerLogic* taker = Taker();
        if (!taker || hasKicked || !charge.IsHeld()) return;
        const float aim = Ask(&ShootDirectionMeter::GetMarkerPos);
        // The target takes the power as it was charged, while the force is kept between 0.3 and 1,
        // so that a mere tap still moves the ball. The spin grows with the aim to either side: 0
        // in the middle, 0.5 at an aim of -0.25.
        taker->StartAction_KickToGoal({.targetPos = InGoalOfRivals(taker->GetTeamSide(), aim, charge.power / Ball::MaxForceNorm),
                                       .forceNorm = Clamp(charge.power, 0.3f, 1),
                                       .magnusSpeedNorm = std::abs(2 * aim)});
        // Without a wall PlaceAttackers has given him the ball, so there is no run-up to wait for.
        Kicked(taker->HasBall());
    }
    // Breaks the shot off; while a pause has dropped the charge it passes.
    void OnActionPassDown() override {
        if (Taker() && !hasKicked && !charge.IsHeld()) Pass();
    }
    // The release ends the free kick even when the press found nobody to pass to.
    void OnActionPassUp() override {
        EndAiming();
        EndAction();
    }

private:
    void Prepare() override {
        // Time is fed in at double rate. When Grow answers true, the shot goes off as if the
        // button had been released.
        if (charge.Grow(Board(), 2 * Clock::Delta())) OnActionShootUp();
    }

    ShotCharge charge;
};

class SM_Fki_ShootOrPassByCPU final : public FreeKickShot {
public:
    static void Describe(Fields<SM_Fki_ShootOrPassByCPU>&) {}
    void OnExecute() override {
        FreeKickShot::OnExecute();
        PlaySound(SndId::WhistleShort);
    }

private:
    void Prepare() override {
        // The computer's taker stands still for the first second and a half after the whistle.
        if (Seconds() <= 1.5f) return;
        PlayerLogic* taker = Taker();
        if (!taker) return EndAction();
        // Both are read before the action starts, because Kicked needs them as they were at that
        // moment.
        const bool shoots = IsInShootingRange(*taker, Ball::Instance()->Position()), hadBall = taker->HasBall();
        if (shoots)
            taker->StartAction_KickToGoal(
                {.targetPos = InGoalOfRivals(taker->GetTeamSide(), Random::Range(-1.0f, 1.0f), 0.71428573f), .forceNorm = 0.5f});
        else
            taker->StartAction_PassBall(
                PlayerLogicHelper::GetClosestTeamPlayer(*taker, {.maxDistance = std::numeric_limits<float>::max(), .mustBeIdle = true}),
                PassType::Ground, true);
        // A pass counts as struck straight away, and so does a shot with the ball at his feet.
        // Only a shot after a run-up waits for the event.
        Kicked(!shoots || hadBall);
        const Team& opponents = *taker->GetOpposingTeam();
        // A human opponent gets control of his player nearest to the ball, ready to defend.
        if (opponents.GetControlledBy() == TeamControlledBy::Human)
            TeamManager::Instance()->SetControlledPlayer(PlayerLogicHelper::GetClosestPlayerToBall(opponents), false);
    }
};

}   // namespace

// The states sit in an unnamed namespace, so this function is how the rest of the program reaches
// them; a new state must be added here.
void RegisterFreeKickStates() {
    GraphTasks::Register<SM_Fki_SetState>();
    GraphTasks::Register<SM_Fki_SetupTeams>();
    GraphTasks::Register<SM_Fki_WaitForShooting>();
    GraphTasks::Register<SM_Fki_Shooting>();
    GraphTasks::Register<SM_Fki_ShootOrPassByCPU>();
}

}   // namespace korvanta
