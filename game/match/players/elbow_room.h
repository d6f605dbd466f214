#pragma once
#include "engine/scene/component.h"
#include "game/core/engine.h"

namespace korvanta {

// Keeps players out of one another: who runs into somebody slides past him, and both give way.
class ElbowRoom final : public Component {
public:
    static void Describe(Fields<ElbowRoom>& f);
    void OnFrame() override;   // after all have moved

    float room = 0.62f;   // metres between two
    float haste = 6;      // metres a second that one gives way at the most
};

}   // namespace korvanta
