#pragma once
#include "game/ui/flow/norl_ui_transition.h"

namespace korvanta {

// Springs up to its full size and bounces to rest; shrinks away at full speed.
class NorlUIPopFrontTransition final : public NorlUITransition {
public:
    static void Describe(Fields<NorlUIPopFrontTransition>& f);

    Vec3 StartScale{0, 0, 1}, EndScale{1};
    float MaxScaleSpeed = 15;   // a second
    float MaxAcceleration = 50;
    float BounceFactor = 0.2f;   // the share of its speed that it keeps when it turns back

protected:
    void OnResetTransition() override;
    void OnStartTransition() override;
    void OnStopTransition() override;
    void OnUpdate(float dt) override;

private:
    void Begin(States state, Vec3 from, Vec3 to);
    void Move(Vec3 target);
    void PopIn();
    void PopOut();
    void Apply();

    Vec3 speed{0}, scale{1}, difference{0}, lastDifference{0}, direction{0};
    int samePositionFrames = 0;
};

}   // namespace korvanta
