#pragma once
#include "engine/base/maths.h"
#include "engine/scene/component.h"
#include "game/core/engine.h"

namespace korvanta {

// Turns the seen body after its player, who may change his way at once, and leans it to where he speeds up: into curves,
// ahead as he starts, back as he stops.
class PlayerPosture final : public Component {
public:
    static void Describe(Fields<PlayerPosture>& f);
    void OnFrame() override;

    float turnSpeed = 800;   // degrees a second
    float lean = 1.2f;       // degrees for each m/s²
    float mostLean = 14;     // degrees

private:
    Vec3 place{0}, velocity{0}, speedUp{0};   // in the world, of the frame before
    float heading = 0;
    bool isNew = true;
};

}   // namespace korvanta
