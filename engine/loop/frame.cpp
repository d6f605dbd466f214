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
    Clock::BeginFrame(unscaledSeconds);
    RunPass(Pass::Input);
    RunPass(Pass::Services);
    World::RunStarts();
    for (int step = 0; step < Clock::Steps(); ++step) {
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

void RunEngineAtRest() {
    RunPass(Pass::Services);
    RunPass(Pass::Rest);
}

}   // namespace engine
