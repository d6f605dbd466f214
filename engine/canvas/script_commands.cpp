#include <map>

#include "engine/base/text.h"
#include "engine/canvas/label.h"
#include "engine/canvas/on_screen.h"
#include "engine/canvas/pointer.h"
#include "engine/input/input.h"
#include "engine/loop/script.h"

// What scripts say of things on the screen: tap, press, release, drag, scroll, expect.
namespace engine {

namespace {

using Words = std::vector<std::string>;

// Takes one place off the front of the words: a thing by its name, or two numbers in canvas units from the top left.
std::string TakePlace(Words& words, Vec2& pixels) {
    if (words.empty()) return "a name or two numbers are missing";
    const auto x = ParseNumber(words[0]), y = words.size() > 1 ? ParseNumber(words[1]) : std::nullopt;
    if (x && y) {
        const auto& canvases = Canvas::All();
        const auto first = std::find_if(canvases.begin(), canvases.end(), [](const Canvas* one) { return one->FillsView(); });
        if (first == canvases.end()) return kLater;
        const Vec2 size = (*first)->Size();
        pixels = Vec2(static_cast<float>(*x), size.y - static_cast<float>(*y)) * (*first)->Scale();
        words.erase(words.begin(), words.begin() + 2);
        return "";
    }
    const Object* object = FindObject(words[0]);
    const Rect* rect = object ? object->Get<Rect>() : nullptr;
    const Canvas* canvas = rect && rect->IsReady() ? Canvas::Above(*object) : nullptr;   // what has not started yet feels nothing
    if (!canvas) return kLater;
    pixels = canvas->LocalToScreen(rect->Local().Center(), *rect);
    words.erase(words.begin());
    return "";
}

void Feed(Input::Signal::Kind kind, Vec2 pixels, bool down = false) { Input::Feed({.kind = kind, .down = down, .position = pixels}); }

template <bool Down, bool Up> std::string PressOrRelease(const Words& given) {
    Words words = given;
    Vec2 pixels(0);
    if (const std::string problem = TakePlace(words, pixels); !problem.empty()) return problem;
    if (!words.empty()) return "there is more than one place";
    Feed(Input::Signal::Kind::PointerMove, pixels);
    if (Down) Feed(Input::Signal::Kind::PointerButton, pixels, true);
    if (Up) Feed(Input::Signal::Kind::PointerButton, pixels, false);
    return "";
}

std::string TouchWithFinger(const Words& given) {
    Words words = given;
    const auto finger = words.empty() ? std::nullopt : ParseNumber(words[0]);
    if (!finger) return "touch takes the number of a finger and a place";
    words.erase(words.begin());
    Vec2 pixels(0);
    if (const std::string problem = TakePlace(words, pixels); !problem.empty()) return problem;
    const bool leaves = words == Words{"up"};
    if (!words.empty() && !leaves) return "after its place a finger can only go up";
    Input::Feed({.kind = Input::Signal::Kind::Touch, .code = static_cast<int>(*finger), .down = !leaves, .position = pixels, .value = 1});
    return "";
}

// Takes as long as a hand does: called each frame until it has ended.
std::string Drag(const Words& given) {
    constexpr int kFrames = 15;
    static int frame = 0;
    static Vec2 from(0), to(0);
    if (frame == 0) {
        Words words = given;
        for (Vec2* place : {&from, &to})
            if (const std::string problem = TakePlace(words, *place); !problem.empty()) return problem;
        Feed(Input::Signal::Kind::PointerButton, from, true);
    }
    if (frame < kFrames) {
        ++frame;
        Feed(Input::Signal::Kind::PointerMove, Lerp(from, to, static_cast<float>(frame) / kFrames));
        return kLater;
    }
    frame = 0;
    Feed(Input::Signal::Kind::PointerButton, to, false);
    return "";
}

std::string Scroll(const Words& words) {
    const auto steps = words.size() == 1 ? ParseNumber(words[0]) : std::nullopt;
    if (!steps) return "scroll takes a number";
    Input::Feed({.kind = Input::Signal::Kind::Wheel, .value = static_cast<float>(*steps)});
    return "";
}

// Whether somebody who looks at the screen could read it.
bool ShowsText(std::string_view text) {
    const auto labels = LabelsOnScreen();
    return std::any_of(labels.begin(), labels.end(),
                       [text](const Label* label) { return label->GetText().find(text) != std::string::npos; });
}

std::string Expect(const Words& given) {
    Words words = given;
    const bool wants = words.empty() || words[0] != "no";
    if (!wants) words.erase(words.begin());
    const bool isText = words.size() == 2 && words[0] == "text";
    if (words.size() != (isText ? 2u : 1u)) return "expect takes a name, or text and what it says";
    const bool has = isText ? ShowsText(words[1]) : FindObject(words[0]) != nullptr;
    return has == wants ? "" : kLater;
}

}   // namespace

void AddCanvasCommands() {
    AddScriptCommand("tap", ScriptCommandKind::Waits, PressOrRelease<true, true>);
    AddScriptCommand("press", ScriptCommandKind::Waits, PressOrRelease<true, false>);
    AddScriptCommand("release", ScriptCommandKind::Waits, PressOrRelease<false, true>);
    AddScriptCommand("touch", ScriptCommandKind::Waits, TouchWithFinger);
    AddScriptCommand("drag", ScriptCommandKind::Waits, Drag);
    AddScriptCommand("scroll", ScriptCommandKind::Once, Scroll);
    AddScriptCommand("expect", ScriptCommandKind::Waits, Expect);
}

}   // namespace engine
