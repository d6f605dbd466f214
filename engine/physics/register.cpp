#include "engine/physics/collider.h"

namespace engine {

void RegisterPhysics() {
    ComponentType::Register<BoxCollider>();
    ComponentType::Register<SphereCollider>();
    ComponentType::Register<CapsuleCollider>();
    ComponentType::Register<TriggerSweep>();
}

}   // namespace engine
