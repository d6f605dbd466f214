/*
 * Runs the timing game in which the human's keeper guesses a penalty. Show sets the marker's speed
 * and lays out the balls, one of them where the shot will go; OnFrame sweeps the marker to and
 * fro; Stop freezes it and tells whether it was close enough. Stop leaves the meter on the screen
 * with the wrong balls coloured, so HideNow has to follow to take it away. Ball places are shares
 * of half the goal's width, from -1 to 1.
 */
#include "game/match/hud/penalty_meters.h"

#include "engine/base/clock.h"
#include "engine/scene/value_types.h"
#include "game/core/random_table.h"
#include "game/match/hud/controls.h"
#include "game/match/players/player_props.h"

namespace korvanta {

void PenaltyGoalKeeperMeter::Describe(Fields<PenaltyGoalKeeperMeter>& f) {
    using P = PenaltyGoalKeeperMeter;
    f("meterContainer", &P::meterContainer).Required(), f("goalArea", &P::goalArea).Required();
    f("shootMarker", &P::shootMarker).Required(), f("predictionImage", &P::predictionImage).Required();
    f("mayCome", &P::mayCome), f("wrong", &P::wrong), f("block", &P::block);
}

void PenaltyGoalKeeperMeter::OnStart() {
    // Show may have come before OnStart, and a meter that is already running must not be hidden.
    if (!isRunning) HideNow();
}

void PenaltyGoalKeeperMeter::HideNow() {
    SetActive(block, false);
    isRunning = false;
    meterContainer->Owner().SetActive(false);
}

void PenaltyGoalKeeperMeter::Show(const PlayerProps& shooter, const PlayerProps& goalKeeper, GoalCol shootCol) {
    // A shooter with a skill of 0.5 gets 450 units a second.
    markerSpeed = Lerp(MarkerMinSpeed, MarkerMaxSpeed, shooter.GetPenaltyShootSkillLevelNorm());
    // Relies on the order of GoalCol: values below Middle are left, those above it right.
    const int side = shootCol < GoalCol::Middle ? -1 : shootCol > GoalCol::Middle ? 1 : 0;
    const auto toss = [] { return RandomTable::GetRandom() < 0.5f; };
    const std::size_t sideIndex = static_cast<std::size_t>(side + 1);
    switch (goalKeeper.GetGoalKeeperPenaltyIntuitionLevel()) {
        // A shot to the right makes the ball at index 3 or 4 the right one, so 0.4 or 0.8 by
        // chance.
        case 0: Place({-0.8f, -0.4f, 0, 0.4f, 0.8f}, side == 0 ? 2 : (side < 0 ? 0u : 3u) + (toss() ? 0u : 1u)); break;
        case 1: {
            const bool isLeft = toss();   // the fourth ball, beside the middle one
            // The inner ball can only be right if it lies on the side of the shot, and then in
            // half the cases. Otherwise the outer ball of that side is the right one.
            const bool isFourth = side != 0 && (side < 0) == isLeft && toss();
            Place({-0.8f, 0, isLeft ? -0.4f : 0.4f, 0.8f}, side == 0 ? 1 : isFourth ? 2 : side < 0 ? 0 : 3);
            break;
        }
        case 2: Place({-0.7f, 0, 0.7f}, sideIndex); break;
        case 3: {
            const float right = 0.7f * static_cast<float>(side), other = side == 0 ? 0.7f : -right;
            // The right ball comes first, hence index 0. For a shot to the right it lies at 0.7
            // and the false one at 0 or -0.7; for a shot to the middle, at 0 with the false one on
            // either side.
            Place({right, toss() ? (side == 0 ? -0.7f : 0) : other}, 0);
            break;
        }
        // Any other level shows the right ball alone.
        default: Place({0.7f * static_cast<float>(side)}, 0); break;
    }
    meterContainer->Owner().SetActive(true);
    SetActive(block, !VirtualButtons::AreShown());
    isRunning = true;
}

// The index must lie within places, and there must be an image for each place. Images left over
// are switched off. All colours are set anew, because Stop has coloured the wrong balls of the
// round before.
void PenaltyGoalKeeperMeter::Place(std::vector<float> places, std::size_t right) {
    const float half = goalArea->Size().x / 2;
    for (std::size_t i = 0; i < predictionImage.size(); ++i) {
        Object& ball = predictionImage[i]->Owner();
        ball.SetActive(i < places.size());
        predictionImage[i]->SetColor(mayCome);
        if (i < places.size()) ball.Get<Rect>()->SetAnchoredPosition({places[i] * half, 0});
    }
    correctPredictionImageIdx = right;
    targetPosX = places[right];
}

float PenaltyGoalKeeperMeter::GetMarkerPos() const { return shootMarker->AnchoredPosition().x / (goalArea->Size().x / 2); }

bool PenaltyGoalKeeperMeter::Stop() {
    SetActive(block, false);
    isRunning = false;
    for (std::size_t i = 0; i < predictionImage.size(); ++i)
        if (i != correctPredictionImageIdx) predictionImage[i]->SetColor(wrong);
    // With a goal 400 units wide and the right ball at 0.8, the target is 160, and the marker has
    // to stand between 135 and 185, both excluded.
    return std::abs(shootMarker->AnchoredPosition().x - targetPosX * goalArea->Size().x / 2) < CatchReach;
}

void PenaltyGoalKeeperMeter::OnFrame() {
    if (!isRunning) return;
    const float half = meterContainer->Size().x / 2;
    float x = shootMarker->AnchoredPosition().x + dir * markerSpeed * Clock::Delta();
    // Multiplying by dir lets one test serve both ends. With a half of 200 and dir -1, x = -205
    // gives 205, so the marker is set to -200 and turns to the right.
    if (x * dir >= half) {
        x = half * dir;
        dir = -dir;
    }
    shootMarker->SetAnchoredPosition({x, shootMarker->AnchoredPosition().y});
}

}   // namespace korvanta
