/*
 * Turns a displayed player, either by hand or along with his movement. For dragging,
 * PlayerUIPointerHandler only switches PlayerInfoRotator on and off through PlayerUICamera; the
 * rotator reads the pointer itself in each frame. PlayerRaiseRotation passes its object's own
 * rotation up to the parent late in the frame.
 */
#include "game/identity/players/player_turning.h"

#include "engine/input/input.h"
#include "engine/scene/object.h"
#include "game/identity/players/player_ui_camera.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

// --- by dragging ---

void PlayerInfoRotator::Describe(Fields<PlayerInfoRotator>&) {}

void PlayerInfoRotator::OnFrame() {
    if (!rotationEnabled) return;
    if (Ask(&NorlUIManager::IsActive, "EditorsMenu")) return;
    const float x = Input::PointerPosition().x;
    if (Input::PointerDown()) {
        mouseStartX = x;
        startRotYAngle = Owner().LocalEuler().y;
    }
    // Measured from where the press began, not from the last frame, so errors do not add up.
    // Pressed at x 300 with the player at 180 degrees, a drag to 340 gives 180 + 300 - 340 = 140.
    if (Input::PointerHeld()) Owner().SetLocalEuler({0, startRotYAngle + mouseStartX - x, 0});
}

void PlayerInfoRotator::ResetRotation() { Owner().SetLocalEuler({0, 180, 0}); }

void PlayerUIPointerHandler::Describe(Fields<PlayerUIPointerHandler>&) {}

static void LetTurn(bool on) {
    if (!PlayerUICamera::IsAvailable()) return;
    if (on) PlayerUICamera::Instance()->EnableRotation();
    else PlayerUICamera::Instance()->DisableRotation();
}

void PlayerUIPointerHandler::OnPointerDown(PointerEvent&) { LetTurn(true); }
void PlayerUIPointerHandler::OnPointerEnter(PointerEvent&) { LetTurn(true); }
void PlayerUIPointerHandler::OnPointerUp(PointerEvent&) { LetTurn(false); }
void PlayerUIPointerHandler::OnPointerExit(PointerEvent&) { LetTurn(false); }

// --- by movements ---

void PlayerRaiseRotation::Describe(Fields<PlayerRaiseRotation>&) {}

void PlayerRaiseRotation::OnLateFrame() {
    Object* parent = Owner().Parent();
    if (!parent) return;
    const Quat turn = Owner().LocalRotation();
    // Cleared before the parent takes the turn, or it would count twice. The owner's world angle
    // read below is then the parent's.
    Owner().SetLocalRotation(kNoRotation);
    parent->SetLocalRotation(parent->LocalRotation() * turn);
    parent->SetEuler({0, Owner().Euler().y, 0});
}

}   // namespace korvanta
