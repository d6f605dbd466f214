#include "engine/loop/frame.h"

#include "engine/base/clock.h"
#include "engine/device/device.h"
#include "engine/input/bindings.h"
#include "engine/loop/passes.h"
#include "engine/net/http.h"
#include "engine/scene/scenes.h"
#include "engine/scene/world.h"
#include "engine/sound/sound.h"

namespace engine {

void RegisterScene();
void RegisterGraph();
void RegisterRender();
void RegisterPhysics();
void RegisterMotion();
void RegisterFonts();
void RegisterCanvas();

void RegisterEngine() {
    static bool done = false;
    if (done) return;
    done = true;
    RegisterScene();
    RegisterGraph();
    RegisterRender();
    RegisterPhysics();
    RegisterMotion();
    RegisterFonts();
    RegisterInput();
    RegisterCanvas();
    RegisterSound();
    AddPass(Pass::Services, Http::Update);
    AddPass(Pass::Services, Device::Update);
}

void RunEngineFrame(double unscaledSeconds) {
    static double untilStep = 0;   // scaled time that no step has covered yet
    Clock::BeginFrame(unscaledSeconds);
    RunPass(Pass::Input);
    RunPass(Pass::Services);
    World::RunStarts();
    untilStep += Clock::Delta();
    // A hair of tolerance, so that frames of exactly one step never skip or double one.
    while (untilStep >= Clock::kStep * 0.999) {
        untilStep = std::max(0.0, untilStep - Clock::kStep);
        Clock::BeginFixedStep();
        World::RunFixedStep();
        Clock::EndFixedStep();
    }
    World::RunStarts();
    World::RunFrame();
    RunPass(Pass::Graphs);
    RunPass(Pass::Motion);
    World::RunLateFrame();
    RunPass(Pass::Cameras);
    RunPass(Pass::Layout);
    RunPass(Pass::Gui);
    RunPass(Pass::Render);
    World::RunDeletions();
    Scenes::RunChanges();
}

}   // namespace engine
