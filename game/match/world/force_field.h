#pragma once
#include <memory>
#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/template.h"
#include "game/core/engine.h"

namespace engine {
class ParticleSystem;
}

namespace korvanta {

// Flashes where the ball strikes the pitch's boundary.
class ForceField final : public Component {
public:
    static void Describe(Fields<ForceField>& f);
    void OnStart() override;
    void OnFrame() override;
    void OnHit(Vec3 hitPos, Vec3 hitNormal, float hitScale);

    std::shared_ptr<Template> fxTemplate;
    Vec3 normal = kForward;   // where the flash faces
    float destroyAfterSecs = 3;

private:
    Ref<Object> fx;   // the one flash, shown anew each time
    std::vector<Ref<ParticleSystem>> ps;
    float accumTime = 0;
    bool isActive = false;
};

}   // namespace korvanta
