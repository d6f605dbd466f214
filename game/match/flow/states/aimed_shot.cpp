/*
 * Charges a shot while the button is held and shows it on the meters. NotePress stores the
 * pressing finger on the blackboard, and IsPressOver later asks about that same finger. Grow runs
 * each frame in between and says when to kick.
 */
#include "game/match/flow/states/aimed_shot.h"

#include <algorithm>
#include <utility>

#include "game/match/hud/controls.h"
#include "game/match/hud/input_manager.h"
#include "game/match/hud/shot_meters.h"

namespace korvanta {

static constexpr const char* kShootingFinger = "shootingFinger";   // of the graph

void ShowShotStopped() {
    Tell(&ShootDirectionMeter::Stop);
    Tell(&ShootForceMeter::Show, 0.0f);
}

void NotePress(Blackboard& board) {
    const auto finger = Ask(&InputManager::GetPressingFinger);
    board.Set(SMBlackBoardIds::usingTouchScreen, finger.has_value());
    board.Set(kShootingFinger, finger.value_or(InputManager::kMouse));
}
// With the mouse this stays false, so the release has to arrive as an event of its own.
bool IsPressOver(const Blackboard& board) {
    return board.GetBool(SMBlackBoardIds::usingTouchScreen) && !Ask(&InputManager::IsHeld, board.GetInt(kShootingFinger));
}

void ShowShotReleased() { Tell(&ShootForceMeter::Hide); }

void ShotCharge::Begin() {
    power = 0;
    isHeld = true;
}

void ShotCharge::BeginAgain(Blackboard& board) {
    if (isHeld) return;
    NotePress(board);
    Begin();
}

bool ShotCharge::Grow(const Blackboard& board, float by) {
    if (MatchManager::Instance()->IsPaused()) {
        if (std::exchange(isHeld, false)) ShowShotStopped();
        return false;
    }
    if (!isHeld) {   // until he presses again, or lets the computer play
        // With auto play on, isHeld turns true along with the result, because OnActionShootUp
        // ignores a charge that isn't held. The kick then goes off at half power.
        power = 0.5f;
        return isHeld = AutoPlayUI::IsOn();
    }
    power = std::min(1.0f, power + by);
    Tell(&ShootForceMeter::UpdateKickPower, power);
    return power >= 1 || IsPressOver(board);
}

}   // namespace korvanta
