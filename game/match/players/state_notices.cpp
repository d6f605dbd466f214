/*
 * Answers the player's animator as its states begin and end. The end of a kick or a tackle is
 * posted as an event, provided the match is in a state where it counts; the other two pick a
 * variation for waiting and bring the player to where his body has ended up.
 */
#include "game/match/players/state_notices.h"

#include "engine/base/random.h"
#include "engine/render/renderers.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/flow/match_manager.h"

namespace korvanta {

// A movement that ends in another state of the match, in a replay or while a set piece is staged, is no contact.
static void TellIn(std::initializer_list<MatchStateType> states, Tracked& sender, const GameEvent& evt) {
    // Without a match there is nobody to tell, and the state must not be asked for.
    if (!MatchManager::IsAvailable()) return;
    const MatchStateType now = MatchManager::Instance()->GetMatchStateType();
    if (std::find(states.begin(), states.end(), now) != states.end()) Post(evt, &sender);
}

void PlayerKickNow::OnStateExit(Animator&) {
    TellIn({MatchStateType::Playing, MatchStateType::FreeKick, MatchStateType::Penalty, MatchStateType::KickToTargets}, *this,
           EvnKickNow::notifier);
}

void PlayerTackleNow::OnStateExit(Animator&) { TellIn({MatchStateType::Playing}, *this, EvnTackleNow::notifier); }

void IdleAnimRandomSelector::OnStateEnter(Animator& animator) { animator.SetInt("variationIdle", Random::Range(1, 4)); }

// Counts on the animator sitting on a child of the player and the skinned body on or below it.
void RelocateAtExit::OnStateExit(Animator& animator) {
    Object* player = animator.Owner().Parent();
    const auto* body = animator.Owner().GetBelow<SkinnedMeshRenderer>();
    if (!player || !body) return;
    const Vec3 place = body->Owner().Position();
    // Height stays the player's own, so that a body which ends lying down does not pull him into
    // the ground.
    player->SetPosition({place.x, player->Position().y, place.z});
}

void RegisterStateNotices() {
    StateBehaviour::Register<PlayerKickNow>();
    StateBehaviour::Register<PlayerTackleNow>();
    StateBehaviour::Register<IdleAnimRandomSelector>();
    StateBehaviour::Register<RelocateAtExit>();
}

}   // namespace korvanta
