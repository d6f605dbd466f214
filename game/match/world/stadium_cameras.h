#pragma once
#include "engine/base/maths.h"
#include "engine/scene/component.h"
#include "game/core/engine.h"

namespace korvanta {

// Sways gently before the stadium, or before something else.
class StadiumCamera final : public Component {
public:
    static void Describe(Fields<StadiumCamera>& f);
    void OnStart() override;
    void OnFrame() override;

    Ref<Object> lookAtObject;
    float movX = 0.1f, movY = 0.1f, offsetY = 2, speed = 0.2f;

private:
    float accumTime = 0, originalPosX = 0, originalPosY = 0;
    Vec3 lookAtPos{0};
};

// Flies past the stadium again and again, for those who build one.
class StadiumSequenceCamera final : public Component {
public:
    static void Describe(Fields<StadiumSequenceCamera>& f);
    void OnStart() override;
    void OnFrame() override;
    void StartSequence() { active = true; }

    Ref<Object> startPointGO, endPointGO, lookAtObject;
    float offsetY = 2, speed = 0.2f;
    bool active = false;

private:
    float accumTime = 0;
    Vec3 startPosition{0}, endPosition{0}, lookAtPos{0};
};

}   // namespace korvanta
