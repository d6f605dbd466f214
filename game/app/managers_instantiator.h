#pragma once
#include <memory>
#include <vector>

#include "engine/scene/template.h"
#include "game/core/engine.h"

namespace korvanta {

// Makes the game's managers, in their order, where they do not exist yet.
class ManagersInstantiator final : public Component {
public:
    static void Describe(Fields<ManagersInstantiator>& f);
    void OnCreate() override;

    bool DontDestroy = false;   // they survive scene loads
    std::vector<std::shared_ptr<Template>> templatesToInstantiate;
    std::vector<std::shared_ptr<Template>> templatesToNotNest;   // those that stand at the scene's root
};

}   // namespace korvanta
