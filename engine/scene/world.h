#pragma once
#include <span>

#include "engine/base/guard.h"
#include "engine/scene/object.h"

namespace engine {

// Runs the hooks of all components. The loop calls these in the order of a frame.
class World {
public:
    static void RunStarts();   // until nobody waits for a start
    static void RunFixedStep();
    static void RunFrame();   // frame hooks, routines, delayed calls
    static void RunMotion();
    static void RunLookAt();
    static void RunLateFrame();
    static void RunGui(void (*prepare)());   // before each component
    static void RunDeletions();
    static void RunAppPause(bool paused);
    static void RunAppFocus(bool focused);
    static void RunAppQuit();

    // Runs somebody's code: what it throws is logged with the component, and the frame goes on.
    template <class F> static void Guard(const Component& component, const char* doing, F&& code) {
        engine::Guard([&](const char* what) { LogFailure(component, doing, what); }, code);
    }
    static void LogFailure(const Component& component, const char* doing, const char* what);

    // For the scene room itself.
    static void Settle(std::span<Object* const> trees);   // wakes or rests what their places and flags ask for, with all hooks
    static void Settle(Object& tree);
    static void Settle(Component& component);
    static void End(Object& tree);   // disabled, destroyed, out of reach; memory goes at the end of the frame
    static void End(Component& component);

private:
    static void UpdateReady(Component& component);
    static void SayFarewell(Component& component);
    static bool EndParts(Object& tree);   // whether any had still to end
};

void CountTreeChange();

}   // namespace engine
