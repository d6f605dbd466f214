/*
 * Plays out the three duels around the ball: a lunge that fells an opponent, a short poke that
 * takes the ball, and the trick with which a holder gets past. Each one sums the frame time in
 * OnUpdate and moves on when its seconds are over. A lunge has its outcome settled at the start
 * and only looks for contact later, while a poke is decided once, shortly after it begins. A
 * winner makes the other fall, gets the ball and is paid in action points; a loser may set off the
 * opponent's trick. The close-up opened on the way is closed again when the action finishes or is
 * cancelled.
 */
#include "game/match/players/actions/duel_actions.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/motion/animator.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/core/audio_manager.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/math_utils.h"
#include "game/data/catalog/game_constants.h"
#include "game/match/flow/injuries_master_list.h"
#include "game/match/flow/match_statistics.h"
#include "game/match/hud/notifications.h"
#include "game/match/players/match_action_solver.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/player_logic_helper.h"
#include "game/match/players/player_mover.h"
#include "game/match/players/player_props.h"
#include "game/match/players/player_ui.h"
#include "game/match/players/teams/special_kick_manager.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_action_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/game_camera.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/team_data.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

namespace {

constexpr float kTackleReach = 5, kNearTackle = 3, kContact = 1.5f, kStealReach = 2;   // metres
constexpr float kPoke = 0.1f, kStealAnim = 0.2f;                                       // seconds

// A team may have no action manager, and then the points are dropped.
void Reward(const PlayerLogic& player, float points) {
    if (auto* meter = player.GetTeam()->GetTeamActionManager()) meter->AddPoints(points);
}

// Without a second player the statistics get an empty id in his place.
void Note(MatchActionTypes type, const PlayerLogic& player, const PlayerLogic* other = nullptr) {
    MatchStatistics::RegisterMatchAction(type, player.GetTeamSide(), player.GetPlayerId(), other ? other->GetPlayerId() : std::string());
}

// A super kick is filmed to its end: it also breaks off the duels around it.
bool IsViewFree() { return GameCamera::IsAvailable() && !Ask(&SpecialKickManager::IsInActionMode); }

void CloseUp(const PlayerLogic& player) {
    if (IsViewFree()) GameCamera::Instance()->SwitchToCloseUp(player.Owner(), false);
}

// The counterpart of CloseUp. Both test the view anew, so a special kick that begins during a duel
// keeps its camera when the duel ends.
void NormalView() {
    if (IsViewFree()) GameCamera::Instance()->SwitchToNormal(false);
}

// Null is a normal answer here, so test it before use.
PlayerLogic* Holder() { return Ball::Instance()->GetBallPlayerOwner(); }

// Whoever learns to defend must not fail by bad luck.
bool WinsLesson(const PlayerLogic& player) { return player.IsTheControlledPlayer() && TutorialManager::Teaches(TutorialType::DEFENSE); }

}   // namespace

// A lunge

struct PA_Tackle::Type {
    // The lunge itself lasts seconds, its tail endSeconds. The speed is a floor, as a player who
    // comes faster keeps his pace, and stops tells whether he is halted at the end.
    float seconds, endSeconds, speed;
    SndId sound;
    PlayerFX effect;
    bool stops;
};
// The index of a row is also the "variation" given to the animator, so the order must fit the
// animations. Row 0 is picked by hand for a slide at the ball, and the draw in OnStart has the
// number of rows written out: change them together.
const PA_Tackle::Type PA_Tackle::kTypes[] = {{1.2f, 0.2f, 8, SndId::Tackle, PlayerFX::SmokeTrail, true},   // along the ground
                                             {0.6f, 0.2f, 8, SndId::ShoutFrontKick, PlayerFX::None, false},
                                             {0.4f, 0.05f, 5, SndId::ShoutPunch, PlayerFX::None, false},
                                             {0.9f, 0.1f, 5, SndId::ShoutTurnKick, PlayerFX::None, false},
                                             {0.75f, 0.1f, 5, SndId::ShoutTwoLegsKick, PlayerFX::None, false}};

// If both are set, the fake wins, since RollsSuccess tests it first.
void PA_Tackle::SetStartParams(bool fake, bool always) {
    fakeTackle = fake;
    alwaysSuccesful = always;
}

// Settles target, kind of lunge and outcome once; OnUpdate only plays them out. The holder is
// preferred if he is within 5 m, otherwise an opponent in front within the same reach is sought,
// and there may be none.
void PA_Tackle::OnStart() {
    accumTime = 0;
    state = State::StartTackle;
    targetPlayer = Holder();
    if (!targetPlayer || glm::distance(targetPlayer->Position(), player.Position()) > kTackleReach)
        targetPlayer = PlayerLogicHelper::GetClosestOpponentTeamPlayerInLineOfSight(player, {.maxDistance = kTackleReach}, 45);
    // Read before the lunge sets its own speed, because OnFinish gives this one back.
    startSpeed = Mover().GetCurrentSpeed();
    type = &kTypes[Random::Range(0, 5)];
    const Vec3 here = player.Position(), ball = Ball::Instance()->Position();
    Vec3 dir = player.Owner().Forward();
    // With neither an opponent nor the ball in reach he simply lunges the way he looks.
    if (targetPlayer) {
        dir = Normalized(targetPlayer->Position() - here);
    } else if (glm::distance(ball, here) <= kTackleReach) {
        type = &kTypes[0];
        dir = Normalized(ball - here);
    }
    // The point 40 m away serves as a direction. At speed 8 the longest lunge, 1.2 + 0.2 s, covers
    // 11.2 m at most, so he does not arrive before it is over. A run at 9 stays at 9 even for a
    // kind with speed 5.
    Mover().StartMoveNoEvade({.target = here + dir * 40.0f,
                              .speed = std::max(startSpeed, type->speed),
                              .applyFriction = true,
                              .looksAhead = false,
                              .accelerates = false});
    player.FaceAt(here + dir * 10.0f);
    // Rolled before any contact, because an opponent who is to escape has to start his trick now.
    willSucceed = RollsSuccess();
    if (!willSucceed) LetEscape();
    CloseUp(player);
    player.LookAtBall(false);
}

// Who has no ball goes down in any case.
bool PA_Tackle::RollsSuccess() const {
    if (fakeTackle) return false;
    // The test for a target must stay first, as the later terms dereference it. The last term
    // overrules a lost roll against somebody without the ball, so a real lunge can fail only
    // against a holder.
    return !targetPlayer || alwaysSuccesful || WinsLesson(player) || MatchActionSolver::CanTacklePlayer(player, *targetPlayer) ||
           !targetPlayer->HasBall();
}

// A target 3 m away or more need not dodge, and one with the ball in his hands does not dribble.
// The points come before the test for a free player, so a busy one is paid as well but starts no
// trick.
void PA_Tackle::LetEscape() {
    if (!targetPlayer || glm::distance(targetPlayer->Position(), player.Position()) >= kNearTackle) return;
    if (targetPlayer->HasBallInHands()) return;
    Reward(*targetPlayer, GameConstants::actionPointsPerTackle);
    if (!targetPlayer->IsIdleOrPerformingBasicActions()) return;
    targetPlayer->StartAction_Dribble(DribbleType::Random, true);
    Note(MatchActionTypes::DRIBBLE_STEAL, *targetPlayer);
}

// The first update only sets off sound, effect and animation and counts no time. Then the lunge
// runs for seconds and its tail for endSeconds: the first row ends after 1.2 + 0.2 = 1.4 s.
void PA_Tackle::OnUpdate() {
    if (state == State::StartTackle) {
        PlaySound(type->sound);
        if (type->effect != PlayerFX::None) player.ActivateFX(type->effect);
        Anim().SetInt("variation", static_cast<int>(type - kTypes));
        Anim().SetTrigger("tackle");
        // Without a target the lunge looks the same but never tests for contact.
        state = targetPlayer ? State::Tackling : State::TacklingNoStealCheck;
        return;
    }
    // Only a lunge already rolled as won steers after its target; a lost one passes him, however
    // near he is.
    if (state == State::Tackling && willSucceed && targetPlayer) {
        Home();
        if (glm::distance(targetPlayer->Position(), player.Position()) < kContact) {
            // Set before the hit, so that there is one contact at most per lunge, even when the
            // victim proves not tackleable.
            state = State::TacklingNoStealCheck;
            if (targetPlayer->IsTackleable()) Hit(*targetPlayer);
        }
    }
    accumTime += Clock::Delta();
    if (state == State::EndingTackle) {
        if (accumTime <= type->endSeconds) return;
        // A keeper waits for his orders with the ball, and the human may give none.
        if (type->stops || (player.IsGoalKeeper() && player.HasBall())) player.StopMove();
        SetActionFinished();
    } else if (accumTime > type->seconds) {
        // Still being in Tackling means that no contact came about, so the opponent is paid for
        // getting away.
        if (state == State::Tackling && targetPlayer) Reward(*targetPlayer, GameConstants::actionPointsPerTackle);
        Anim().SetTrigger("finishAnim");
        state = State::EndingTackle;
        accumTime = 0;
    }
}

// Corrects the course while the target is less than 45 degrees off his facing: at 30 he turns
// after him, at 60 he runs on straight. Within 1 m of the ball he holds his course too.
void PA_Tackle::Home() {
    const Vec3 here = player.Position(), dir = Normalized(targetPlayer->Position() - here);
    if (glm::distance(Ball::Instance()->Position(), here) <= 1 || Vector3Ex::Angle(player.Owner().Forward(), dir) >= 45) return;
    Mover().UpdateTargetPoint(here + dir * 10.0f, false);
    player.FaceAt(here + dir * 10.0f);
}

void PA_Tackle::Hit(PlayerLogic& victim) {
    // Kept from before the fall, so that nothing the fall does to the ball can change who gets it.
    const bool hadBall = victim.HasBall();
    victim.StartAction_FallDown(Vector3Ex::Angle(player.Owner().Forward(), victim.Owner().Forward()),
                                Random::Inclusive() < 0.5f ? FallDownType::FallDown : FallDownType::FallDownHard, true);
    Note(MatchActionTypes::PLAYER_KNOCK_DOWN, victim);
    Note(MatchActionTypes::TACKLE, player, &victim);
    // This event carries the side of the victim, the sweep steal below that of the tackler.
    Post(EvnTackle{.teamSide = victim.GetTeamSide()}, &player);
    if (hadBall) Ball::Instance()->SetPlayerOwner(&player, true);
    Reward(player, GameConstants::actionPointsPerTackle);
    MayInjure(victim);
    if (hadBall) Post(EvnSweepSteal{.teamSide = player.GetTeamSide(), .player = player.GetPlayerData()}, &player);
    // Whenever the contact comes, about 0.1 s of the lunge is left: a slide that hits after 0.4 s
    // jumps to 1.1 of its 1.2 s.
    accumTime = type->seconds - 0.1f;
}

// Only the user's own cards suffer, and not too many in a match.
void PA_Tackle::MayInjure(PlayerLogic& victim) {
    const auto& line = victim.GetTeam()->GetTeamData();
    // A draw above the probability spares him: were it 5, a 6 would end here and a 5 go on.
    // Without team data there is no limit per match.
    if (victim.GetTeamSide() != TeamSide::Team1 || player.GetTeamSide() == TeamSide::Team1 || victim.GetPlayerData()->IsInjured() ||
        (line && line->HasReachedMaximumInjuredInTheMatch()) || Random::Range(0, 100) > GameConstants::PlayerIsInjuredProbability)
        return;
    const auto injury = InjuriesMasterList::Instance().GetRandomInjury();
    if (!injury) return;
    victim.GetPlayerData()->SetInjury(injury->index);
    if (!victim.GetPlayerData()->IsInjured()) return;   // the best get over it at once
    Note(MatchActionTypes::INJURY, victim);
    // The injury is already stored and counted here, so a match without this display loses only
    // the message.
    if (!MatchUINotification::IsAvailable()) return;
    const auto text = Text("MatchEvents", "Injury");
    MatchUINotification::Instance()->Activate(text, Color{}, 2);
}

// The lunge may have raised his speed to 8; he runs on with what he had before it.
void PA_Tackle::OnFinish() {
    Mover().SetCurrentSpeed(startSpeed);
    End();
}

// Unlike a normal end this halts him, and it must trigger the end of the animation itself, which
// OnUpdate otherwise does when the lunge is over.
void PA_Tackle::OnCancel() {
    Mover().StopMove();
    Anim().SetTrigger("finishAnim");
    End();
}

// Undoes for both exits what the lunge set up. Facing straight ahead replaces the far point the
// lunge had him look at.
void PA_Tackle::End() {
    player.FaceAt(player.Position() + player.Owner().Forward());
    NormalView();
    player.LookAtBall(true);
    player.DeactivateFX();
}

// A poke at the ball

void PA_AttemptSteal::OnStart() {
    player.StopMove();
    if (Holder() && glm::distance(Ball::Instance()->Position(), player.Position()) < kStealReach) targetPlayer = Holder();
    Anim().SetTrigger("steal");
    state = State::Wait;
    accumTime = 0;
}

// Waits 0.1 s, checks once, then holds him for 0.2 s after a success or for his own recover time
// after a miss.
void PA_AttemptSteal::OnUpdate() {
    accumTime += Clock::Delta();
    if (state == State::Wait) {
        if (accumTime <= kPoke) return;
        accumTime = 0;
        player.StopMove();
        // The check is no mere question: when it returns true the ball has already changed hands.
        state = CheckCanGetBall() ? State::WithFinishAnim : State::StoppedForAWhile;
        if (state == State::WithFinishAnim) player.FaceAtBall();
        else Anim().SetTrigger("stealMissed");
    } else if (accumTime > (state == State::WithFinishAnim ? kStealAnim : Props().GetAttemptStealRecoverTime())) {
        SetActionFinished();
    }
}

// A loose ball within 2 m is taken without roll or cooldown; a held one needs both. The distance
// is measured again, as the ball may have moved since the start.
bool PA_AttemptSteal::CheckCanGetBall() {
    Ball& ball = *Ball::Instance();
    if (glm::distance(ball.Position(), player.Position()) >= kStealReach) return false;
    if (ball.IsLoose()) {
        ball.SetPlayerOwner(&player, true);
        Note(MatchActionTypes::STEAL_BALL, player);
        return true;
    }
    // Whoever held it as the attempt began, if he still does.
    if (!targetPlayer || !targetPlayer->HasBall() || targetPlayer->HasBallInHands()) return false;
    const double now = Clock::RealNow();
    // Real seconds times the time scale give game seconds: at half speed 1.5 real seconds count as
    // 0.75, which is still too soon.
    if (lastTimeSteal && (now - *lastTimeSteal) * static_cast<double>(Clock::Scale()) <= 1) {
        Log::Info("Cooldown: {0}", false);
        return false;
    }
    // Stored before the roll, so a lost try costs the cooldown too, while a refused one does not
    // prolong it.
    lastTimeSteal = now;
    if (WinsLesson(player) || MatchActionSolver::CanStealBall(player, *targetPlayer)) {
        CloseUp(player);   // first: with the ball the human's player runs on, which ends this action and the view
        StealBallToPlayer(player, *targetPlayer);
        return true;
    }
    // The holder is paid for any failed roll, but answers with a trick only if he is free to.
    Reward(*targetPlayer, GameConstants::actionPointsPerStealBall);
    if (targetPlayer->IsIdleOrPerformingBasicActions()) {
        targetPlayer->StartAction_Dribble(DribbleType::Random, true);
        if (targetPlayer->GetTeamSide() == TeamSide::Team1) Note(MatchActionTypes::DRIBBLE_STEAL, *targetPlayer);
    }
    return false;
}

// Makes no check and no roll of its own: the caller must have decided that the steal succeeds. The
// fall comes first, so that playerSrc is the owner in the end whatever the fall does to the ball.
void PA_AttemptSteal::StealBallToPlayer(PlayerLogic& playerSrc, PlayerLogic& playerTarget) {
    playerTarget.StartAction_FallDown(Vector3Ex::Angle(playerSrc.Owner().Forward(), playerTarget.Owner().Forward()), FallDownType::Stumble,
                                      true);
    Ball::Instance()->SetPlayerOwner(&playerSrc, true);
    Note(MatchActionTypes::STEAL_BALL, playerSrc);
    Reward(playerSrc, GameConstants::actionPointsPerStealBall);
}

void PA_AttemptSteal::OnFinish() {
    // Only a missed poke has an animation to be ended here; after a success or a cancel during the
    // wait none is triggered.
    if (state == State::StoppedForAWhile) Anim().SetTrigger("finishAnim");
    NormalView();
}

// A trick

float PA_Dribble::GetAnimLen(DribbleType dt) {
    // OnUpdate ends a trick by these numbers and does not ask the animator, so a clip of another
    // length needs its number changed here. The default serves the kinds not named, ManySteps
    // among them.
    switch (dt) {
        case DribbleType::Roulette: return 0.55f;
        case DribbleType::JumpDribble: return 0.9f;
        case DribbleType::Bicycle: return 0.8333333f;
        case DribbleType::RollJump: return 1;
        case DribbleType::BallHead: return 1.4666667f;
        case DribbleType::Vertical: return 1.6866666f;
        default: return 0.7333333f;
    }
}

// Has to come before OnStart, which hands the variation to the animator.
void PA_Dribble::SetStartParams(DribbleType variation) { dribbleVariation = variation; }

void PA_Dribble::OnStart() {
    accumTime = 0;
    Anim().SetBool("move", true);
    Anim().SetInt("variation", static_cast<int>(dribbleVariation));
    Anim().SetTrigger("dribble");
    Mover().StartMoveNoEvade({.target = player.Position() + player.Owner().Forward() * 10.0f, .speed = Props().GetSpeedWithBall()});
    CloseUp(player);
    // A player may have no UI of his own.
    if (player.UI()) player.UI()->ShowStaminaFor(1);
}

void PA_Dribble::OnUpdate() {
    accumTime += Clock::Delta();
    if (accumTime <= GetAnimLen(dribbleVariation)) return;
    SetActionFinished();
    // The trick is closed first; the run then takes over in the direction he faces, so he does not
    // stop after it.
    player.StartAction_RunToDir(player.Owner().Forward(), {}, true);
}

void PA_Dribble::OnFinish() { NormalView(); }

}   // namespace korvanta
