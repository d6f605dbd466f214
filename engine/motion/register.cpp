#include "engine/loop/passes.h"
#include "engine/motion/animator.h"
#include "engine/motion/cloth_net.h"
#include "engine/motion/virtual_camera.h"
#include "engine/scene/world.h"

namespace engine {

void RegisterModels();
void RegisterFieldClips();
void RegisterControllers();
void RunTweens();
void RunCameraBrains();

// Clips pose the bodies, then heads turn to what they look at, then all that hangs on the bones follows.
static void RunMotion() {
    RunTweens();
    World::RunMotion();
    World::RunLookAt();
    Animator::FinishPoses();
}

void RegisterMotion() {
    RegisterModels();
    RegisterFieldClips();
    RegisterControllers();
    ComponentType::Register<Skeleton>();
    ComponentType::Register<Animator>();
    ComponentType::Register<PoseRecorder>();
    ComponentType::Register<ClipPlayer>();
    ComponentType::Register<VirtualCamera>();
    ComponentType::Register<CameraBrain>();
    ComponentType::Register<TargetGroup>();
    ComponentType::Register<ClothNet>();
    AddPass(Pass::Motion, RunMotion);
    AddPass(Pass::Cameras, RunCameraBrains);
}

}   // namespace engine
