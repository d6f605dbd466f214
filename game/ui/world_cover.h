#pragma once
#include "engine/render/camera.h"
#include "game/core/engine.h"

namespace korvanta {

// On what hides the whole picture: meanwhile the main camera draws nothing of the world behind it.
class WorldCover final : public Component {
public:
    static void Describe(Fields<WorldCover>&) {}
    void OnEnable() override;
    void OnDisable() override;
};

}   // namespace korvanta
