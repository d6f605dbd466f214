#pragma once
#include <vector>

#include "engine/canvas/image.h"
#include "game/core/singleton.h"
#include "game/match/world/goal.h"

namespace korvanta {

class PlayerProps;

// A glove sweeps over the balls that may come at the human's keeper. Stopped on the right one, he saves the penalty.
class PenaltyGoalKeeperMeter final : public SceneSingleton<PenaltyGoalKeeperMeter> {
public:
    static constexpr float MarkerMinSpeed = 300, MarkerMaxSpeed = 600;   // canvas units a second, by the shooter's skill
    static constexpr float CatchReach = 25;                              // canvas units around the right ball

    static void Describe(Fields<PenaltyGoalKeeperMeter>& f);
    static constexpr auto frameOrder = FrameOrder::Hud;
    void OnStart() override;
    void OnFrame() override;

    void Show(const PlayerProps& shooter, const PlayerProps& goalKeeper, GoalCol shootCol);   // the better the keeper, the fewer balls
    bool Stop();                                                                              // whether on the right one
    float GetMarkerPos() const;                                                               // -1 and 1 are the posts
    void HideNow();

    Ref<Rect> meterContainer, goalArea, shootMarker;
    std::vector<Ref<Image>> predictionImage;        // five
    Color mayCome{1, 1, 1, 1}, wrong{1, 0, 0, 1};   // of the balls, before and after
    Ref<Object> block;                              // says what to press, when there is no button

private:
    void Place(std::vector<float> places, std::size_t right);

    bool isRunning = false;
    float markerSpeed = 0, dir = 1;
    float targetPosX = 0;   // of the right ball, as a share of half the goal
    std::size_t correctPredictionImageIdx = 0;
};

}   // namespace korvanta
