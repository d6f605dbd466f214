/*
 * Lets the user page through the balls that the club has. InitCommon lists the owned numbers and
 * starts at the selected ball; the two arrows move currentIndex, and UpdateBall brings the filmed
 * ball, the texts and the buttons in line with it. The choice reaches the profile in OnConfirm, so
 * closing without it leaves the old ball selected.
 */
#include "game/squad/balls/ball_selector_popup.h"

#include <algorithm>

#include "engine/scene/value_types.h"
#include "game/data/login/user_data_manager.h"
#include "game/squad/ball_manager.h"
#include "game/squad/balls/ball_ui_camera.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

void BallSelectorPopup::Describe(Fields<BallSelectorPopup>& f) {
    using B = BallSelectorPopup;
    f("ballNameText", &B::ballNameText).Required(), f("ballCountText", &B::ballCountText).Required();
    f("previousButton", &B::previousButton).Required(), f("nextButton", &B::nextButton).Required();
    f("view", &B::view).Required();
    f.Operation("OnPrevious", &B::OnPrevious), f.Operation("OnNext", &B::OnNext);
    f.Operation("OnConfirm", &B::OnConfirm), f.Operation("Close", &B::Close);
}

void BallSelectorPopup::InitCommon() {
    const BallManager& balls = *BallManager::Instance();
    userBalls.clear();
    for (int ball = 1; ball <= balls.GetMaxBallsCount(); ++ball)
        if (balls.HasBall(ball)) userBalls.push_back(ball);
    const auto selected = std::ranges::find(userBalls, balls.GetSelectedBallId());
    // With balls 1, 4 and 7 owned and 4 selected the index is 1; a selected ball that is not owned
    // leads to the first.
    currentIndex = selected == userBalls.end() ? 0 : static_cast<int>(selected - userBalls.begin());
    view->SetTexture(BallUICamera::Instance()->GetUIRenderTexture());
    UpdateBall();
}

// ShowBall switches the shared stage on, so it has to go off with the popup, confirmed or not.
void BallSelectorPopup::OnDisable() { Tell(&BallUICamera::Hide); }

void BallSelectorPopup::UpdateBall() {
    // Without balls there is no valid index, so the stage and the labels stay untouched.
    if (userBalls.empty()) return;
    const int ball = userBalls[currentIndex];
    BallUICamera::Instance()->ShowBall(ball);
    ballNameText->SetText(BallManager::GetBallName(ball));
    ballCountText->SetTags({static_cast<int>(userBalls.size()), BallManager::Instance()->GetMaxBallsCount()});
    // At either end the button that leads nowhere is hidden; with a single ball both are.
    previousButton->Owner().SetActive(currentIndex > 0);
    nextButton->Owner().SetActive(currentIndex + 1 < static_cast<int>(userBalls.size()));
}

void BallSelectorPopup::Turn(int step) {
    // Stops at the ends instead of wrapping: with 3 balls, a step on from index 2 stays at 2.
    currentIndex = Clamp(currentIndex + step, 0, static_cast<int>(userBalls.size()) - 1);
    UpdateBall();
}

void BallSelectorPopup::OnConfirm() {
    if (!userBalls.empty()) BallManager::Instance()->SelectBall(userBalls[currentIndex]);
    UserDataManager::Instance().Save();
    Close();
}

void BallSelectorPopup::Close() { NorlUIManager::Instance()->DeactivateGUI(GUIName); }

}   // namespace korvanta
