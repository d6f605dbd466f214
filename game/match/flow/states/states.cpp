#include "game/match/flow/states/states.h"

#include <algorithm>
#include <utility>

#include "engine/graph/blackboard.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/states/aimed_shot.h"
#include "game/match/hud/controls.h"
#include "game/match/hud/input_manager.h"
#include "game/match/hud/shot_meters.h"
#include "game/match/world/field.h"

namespace korvanta {

void SetNotice(Blackboard& board, const std::string& title) {
    using Ids = SMBlackBoardIds;
    board.Set(Ids::notificationTitle, title);
    board.Set(Ids::notificationTitleColor, Color{1, 1, 1, 1});
    board.Set(Ids::notificationSubTitle, std::string());
}

void ShowShotStopped() {
    Tell(&ShootDirectionMeter::Stop);
    Tell(&ShootForceMeter::Show, 0.0f);
}
static constexpr const char* kShootingFinger = "shootingFinger";

void NotePress(Blackboard& board) {
    const auto finger = Ask(&InputManager::GetPressingFinger);
    board.Set(SMBlackBoardIds::usingTouchScreen, finger.has_value());
    board.Set(kShootingFinger, finger.value_or(InputManager::kMouse));
}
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
        power = 0.5f;
        return isHeld = AutoPlayUI::IsOn();
    }
    power = std::min(1.0f, power + by);
    Tell(&ShootForceMeter::UpdateKickPower, power);
    return power >= 1 || IsPressOver(board);
}

Vec3 InGoalOfRivals(TeamSide shooters, float aside, float height) {
    const Field& field = *Field::Instance();
    const float line = field.GetLength() / 2;
    return {-aside * field.GetGoalWidth() / 2, height * field.GetGoalHeight(), shooters == TeamSide::Team1 ? -line : line};
}

}   // namespace korvanta
