#pragma once
#include "engine/base/ref.h"
#include "game/core/engine.h"

namespace korvanta {

// A side's meter of special actions.
class TeamActionManager final : public Tracked {
public:
    void AddPoints(float points);
};

}   // namespace korvanta
