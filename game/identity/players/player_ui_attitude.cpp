/*
 * Picks the pose of a player in menus and starts it as an animator trigger. The open screen
 * decides first; otherwise the trigger's name comes from the player's entry in the master list.
 * The id is remembered so that OnEnable can set the pose again.
 */
#include "game/identity/players/player_ui_attitude.h"

#include "engine/input/input.h"
#include "engine/motion/animator.h"
#include "engine/scene/object.h"
#include "game/core/cheats.h"
#include "game/core/mini_json_utils.h"
#include "game/squad/cards/player_properties.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

void PlayerUIAttitude::Describe(Fields<PlayerUIAttitude>&) {}

// Who was put away has forgotten his pose, and may be shown on another screen now.
void PlayerUIAttitude::OnEnable() {
    // A copy is passed because the callee assigns player from the view it is given, which would
    // otherwise point into player itself.
    if (!player.empty()) LoadAttitudeAnimation(std::string(player));
}

void PlayerUIAttitude::LoadAttitudeAnimation(std::string_view playerId) {
    player = playerId;
    const auto* ui = NorlUIManager::IfAny();
    if (ui && ui->IsActive("EditorsMenu")) attitudeAnimation = "attitude10";
    else if (ui && ui->IsActive("KitEditor")) attitudeAnimation = "attitudeKit";
    else if (const auto entry = PlayerPropertiesMasterList::Instance().GetEntryById(playerId))
        attitudeAnimation = MiniJSONUtils::GetString(entry->playerPropsDic, "AttitudeAnimation", "Idle");
    // An id without an entry leaves the name from the last call in place, and that is triggered
    // again.
    if (auto* animator = Owner().Get<Animator>(); animator && !attitudeAnimation.empty()) animator->SetTrigger(attitudeAnimation);
}

void PlayerUIAttitude::OnFrame() {
    constexpr int kPoses = 18;
    // Both keys in one frame cancel out to 0.
    const int step = Cheats::KeyDown(Key::Right) - Cheats::KeyDown(Key::Left);
    if (step == 0 || !NorlUIManager::IsAvailable()) return;
    currentAttitude = Clamp(currentAttitude + step, 0, kPoses - 1);
    ChangeAnim();
}

void PlayerUIAttitude::ChangeAnim() {
    auto* animator = Owner().Get<Animator>();
    if (!animator) return;
    animator->Rebind();
    // Counted from 0 here but from 1 in the trigger names: 0 to 17 become attitude1 to attitude18.
    animator->SetTrigger("attitude" + std::to_string(currentAttitude + 1));
}

}   // namespace korvanta
