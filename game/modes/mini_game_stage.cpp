/*
 * Poses a player before a camera of its own after a mini-game, and takes the picture down again.
 * Show remembers the player, so that Leave can reset the animator without being told whom it
 * posed.
 */
#include "game/modes/mini_game_stage.h"

#include "engine/motion/animator.h"
#include "engine/scene/value_types.h"
#include "game/match/players/player_logic.h"
#include "game/match/world/game_camera.h"

namespace korvanta {

void MiniGameStage::Describe(Fields<MiniGameStage>& f) {
    f("view", &MiniGameStage::view).Required();
    f("things", &MiniGameStage::things).Required();
}

void MiniGameStage::Show(PlayerLogic& player, bool isGlad) {
    // One above the game camera's highest priority, so that this view wins until Leave sets it
    // back to 0.
    constexpr int kAboveAll = GameCamera::MostActivePriority + 1;
    shown = player;
    things->SetActive(true);
    view->priority = kAboveAll;
    view->Snap();
    player.CancelAllActions(true);
    player.ResetAnimator();
    player.Owner().SetLocalScale(Vec3(1));
    player.MoveToPos(Owner().Position(), false, false);
    player.Owner().SetEuler(Owner().Euler());
    player.GetAnimator().Play(isGlad ? "Celebrate" : "DefeatStand");
}

void MiniGameStage::Leave() {
    things->SetActive(false);
    view->priority = 0;
    if (shown) shown->ResetAnimator();
}

}   // namespace korvanta
