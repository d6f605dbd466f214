/*
 * Hooks the motion code into the engine: loaders, component types, a script command and the passes
 * of a frame. RegisterMotion does this once, while RunMotion, run by the motion pass, fixes the
 * order in which poses come about. Animate serves the script command and answers with an error
 * text, or an empty one on success.
 */
#include "engine/base/text.h"
#include "engine/loop/loop.h"
#include "engine/loop/passes.h"
#include "engine/motion/animator.h"
#include "engine/motion/cloth_net.h"
#include "engine/motion/step_smoother.h"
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

static std::string Animate(const std::vector<std::string>& words) {
    const Object* object = words.size() < 2 ? nullptr : FindObject(words[0]);
    auto* animator = object ? object->GetBelow<Animator>() : nullptr;
    if (!animator) return "names no animator, or not what it shall do";
    const auto& parameters = animator->Parameters();
    const auto parameter = std::find_if(parameters.begin(), parameters.end(), [&](const auto& one) { return one.name == words[1]; });
    // A word that is no parameter is taken as a state's name. Whether it exists shows only
    // afterwards, by the animator being in it.
    if (parameter == parameters.end()) return animator->Play(words[1]), animator->CurrentState() == words[1] ? "" : "no such state";
    // Without a third word the value is 1. "2.5" gives 2.5, "true" gives 1, and other words that
    // are no number give 0, so "false" switches a Bool off.
    const auto number = static_cast<float>(words.size() > 2 ? ParseNumber(words[2]).value_or(words[2] == "true") : 1);
    switch (parameter->kind) {
        case ParameterKind::Float: animator->SetFloat(words[1], number); break;
        case ParameterKind::Int: animator->SetInt(words[1], static_cast<int>(number)); break;
        case ParameterKind::Bool: animator->SetBool(words[1], number != 0); break;
        // A trigger is set whatever the value says.
        case ParameterKind::Trigger: animator->SetTrigger(words[1]);
    }
    return "";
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
    ComponentType::Register<StepSmoother>();
    AddScriptCommand("animate", ScriptCommandKind::Once, Animate);
    AddPass(Pass::Motion, RunMotion);
    AddPass(Pass::Cameras, RunCameraBrains);
    AddPass(Pass::Render, StepSmoother::PutBack);
}

}   // namespace engine
