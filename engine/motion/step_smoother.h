#pragma once
#include "engine/base/maths.h"
#include "engine/scene/component.h"

namespace engine {

// For an object that moves in fixed steps: where these do not go with the frames, it is shown between its last two
// places. Late hooks, cameras and drawing find it there; steps and frame hooks find it where the last step has put it.
class StepSmoother final : public Component {
public:
    static constexpr auto frameOrder = FrameOrder::Hud;   // after whoever moves it

    static void Describe(Fields<StepSmoother>& f);
    void OnEnable() override;
    void OnFixedStep() override;
    void OnMotion() override;

    float jump = 3;   // metres: who goes farther in one step has been put there

    static void PutBack();   // all of them, once the frame is drawn

private:
    struct Place {
        Vec3 position{0};
        Quat rotation = kNoRotation;
    };
    Place before, after;   // the last step
};

}   // namespace engine
