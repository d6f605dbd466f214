#pragma once
#include <functional>
#include <string_view>
#include <vector>

#include "engine/base/maths.h"
#include "engine/canvas/selectable.h"
#include "game/core/engine.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

bool IsShown(std::string_view screen);

// All of a kind that stand on a screen or popup, or else below the thing of that name.
template <class Part> std::vector<Part*> PartsOf(std::string_view screen) {
    std::vector<Part*> parts;
    const auto add = [&parts](const Object& root) {
        const auto more = root.GetAllBelow<Part>();
        parts.insert(parts.end(), more.begin(), more.end());
    };
    const NorlUI* gui = Ask(&NorlUIManager::GetActiveGUI, screen);
    if (gui && gui->Active())
        for (const auto& panel : gui->Panels()) add(panel->Owner());
    else if (const Object* thing = gui ? nullptr : FindObject(screen)) add(*thing);
    return parts;
}

// One finger on the screen. What is covered, off or out of sight it cannot press.
class Finger {
public:
    static constexpr int kIndex = 0;

    bool IsBusy() const { return frame >= 0; }
    void Frame();   // goes on with what it does
    void Lift();

    // By the names of a screen or popup and of what can be pressed there; the first of that name that can be reached.
    bool Tap(std::string_view screen, std::string_view button);
    bool Tap(const Selectable* one);
    void TapAt(Vec2 pixels, int frames = 3);
    void Drag(Vec2 from, Vec2 to, int frames = 15);

    // Pulls the list that something lies in until it is seen and rests. False when it does, or lies in none.
    bool Reveal(const Object& thing);

    static Selectable* Find(std::string_view screen, std::string_view button);   // null when it cannot be pressed
    static Selectable* Find(std::string_view screen, const std::function<bool(const Selectable&)>& test);
    static Vec2 PlaceOf(const Object& object);

    int presses = 0;   // so far

private:
    void Touch(bool down, Vec2 at);
    Vec2 from{0}, to{0}, at{0};
    int frame = -1, frames = 0;
    bool isDown = false;
};

}   // namespace korvanta
