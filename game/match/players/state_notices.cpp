#include "game/match/players/state_notices.h"

#include "engine/base/random.h"
#include "engine/base/seam.h"
#include "engine/render/renderers.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"

namespace korvanta {

static void Tell(Tracked& sender, const GameEvent& evt) {
    SEAM("tells it only while the match is played, and of kicks also in penalties and target games");
    if (GameEventDispatcher::IsAvailable()) GameEventDispatcher::Instance()->Dispatch(&sender, evt);
}

void PlayerKickNow::OnStateExit(Animator&) { Tell(*this, EvnKickNow::notifier); }
void PlayerTackleNow::OnStateExit(Animator&) { Tell(*this, EvnTackleNow::notifier); }

void IdleAnimRandomSelector::OnStateEnter(Animator& animator) { animator.SetInt("variationIdle", Random::Range(1, 4)); }

void RelocateAtExit::OnStateExit(Animator& animator) {
    Object* player = animator.Owner().Parent();
    const auto* body = animator.Owner().GetBelow<SkinnedMeshRenderer>();
    if (!player || !body) return;
    const Vec3 place = body->Owner().Position();
    player->SetPosition({place.x, player->Position().y, place.z});
}

void RegisterStateNotices() {
    StateBehaviour::Register<PlayerKickNow>();
    StateBehaviour::Register<PlayerTackleNow>();
    StateBehaviour::Register<IdleAnimRandomSelector>();
    StateBehaviour::Register<RelocateAtExit>();
}

}   // namespace korvanta
