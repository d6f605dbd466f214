#pragma once
#include "engine/scene/object.h"
#include "game/core/engine.h"

namespace korvanta {

// Turns a player's head to the ball, or to something else, unless it lies at his feet.
class PlayerLookAt final : public Component {
public:
    static void Describe(Fields<PlayerLookAt>& f);
    void OnLookAt() override;

    void LookAtBall(bool val);
    void LookAtThis(Object& thing) { target = thing; }

    bool lookAtBall = true;
    float minDistance = 1;   // on the ground

private:
    Ref<Object> target;   // none: the ball
};

}   // namespace korvanta
