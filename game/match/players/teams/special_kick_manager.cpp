/*
 * Runs the short scene around a super kick. Enter picks the camera, stops the opponents, fades
 * those who stand close and tells the others by event; OnFrame then counts real time through the
 * wait and the freeze and gives the normal camera back. The fading ends separately: Exit restores
 * the opponents' look when the ball changes owner, leaves the pitch or goes in.
 */
#include "game/match/players/teams/special_kick_manager.h"

#include "engine/base/clock.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/flow/match_manager.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/special_actions_master_list.h"
#include "game/match/players/teams/team.h"
#include "game/match/world/game_camera.h"

namespace korvanta {

namespace {
constexpr float kFreeze = 2, kInTheWay = 3;   // seconds, metres
}

void SpecialKickManager::OnStart() {
    Listen<EvnBallChangeOwner, &SpecialKickManager::OnPlayGoesOn>(*this);
    Listen<EvnOutOfBounds, &SpecialKickManager::OnPlayGoesOn>(*this);
    Listen<EvnGoal, &SpecialKickManager::OnPlayGoesOn>(*this);
}

// Counted from Enter, and used when the action freezes at all. Types without a time of their own
// wait two seconds.
float SpecialKickManager::GetTimeToReachFreezePoint(SpecialActionType type) {
    switch (type) {
        case SpecialActionType::SuperShoot: return 0.2f;
        case SpecialActionType::FireShoot: return 1.4f;
        case SpecialActionType::CurveShoot: return 0.3f;
        case SpecialActionType::Tornado: return 1.3f;
        case SpecialActionType::Thunder: return 1.45f;
        case SpecialActionType::IceShoot: return 1.2f;
        case SpecialActionType::PoisonShoot:
        case SpecialActionType::KillerShoot: return 1.5f;
        default: return 2;
    }
}

void SpecialKickManager::Enter(PlayerLogic& player, const SpecialActionsEntry& specialAction) {
    timeToReachFreezePoint = GetTimeToReachFreezePoint(specialAction.actionType);
    // An action that does not freeze skips the wait and has just the two seconds of the last
    // state. FireShoot with a freeze takes 1.4 and then 2, about 3.4 seconds in all.
    state = specialAction.freezeAction ? State::WaitForFreeze : State::Freeze;
    accumTime = 0;
    if (specialAction.changeCam && GameCamera::IsAvailable()) GameCamera::Instance()->SwitchToSpecialActionCam(player.Owner(), false);
    blendedPlayers.clear();
    for (const auto& opponent : player.GetOpposingTeam()->GetPlayers()) {
        if (!opponent) continue;
        // Everyone in the field is stopped, however far away; fading is for those nearer than
        // three metres. The keeper is not in this list and is left alone by both.
        opponent->CancelAllActions(true);
        if (glm::distance(opponent->Position(), player.Position()) >= kInTheWay) continue;
        blendedPlayers.push_back(opponent);
        opponent->SwitchMaterialToTransparent();
    }
    Post(EvnSpecialKick{.player = player}, this);
}

void SpecialKickManager::Exit(bool timeout) {
    for (const auto& player : blendedPlayers)
        if (player) player->SwitchMaterialToRegular();
    Post(EvnExitActionMode{.timeout = timeout}, this);
}

void SpecialKickManager::OnFrame() {
    // Paused time does not count, so the scene goes on where it stood.
    if (state == State::NotInActionMode || Ask(&MatchManager::IsPaused)) return;
    // Unscaled, because scaled time would stretch or stop the count whenever the game is slowed or
    // halted.
    accumTime += Clock::UnscaledDelta();
    if (state == State::WaitForFreeze && accumTime >= timeToReachFreezePoint) {
        // Starts again from zero, so that the freeze gets its full length whatever the wait took.
        accumTime = 0;
        state = State::Freeze;
    } else if (state == State::Freeze && accumTime >= kFreeze) {
        state = State::NotInActionMode;
        Tell(&GameCamera::SwitchToNormal, false);
    }
}

}   // namespace korvanta
