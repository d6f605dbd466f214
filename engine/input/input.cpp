#include "engine/input/input.h"

#include <algorithm>
#include <array>
#include <deque>
#include <set>

#include "engine/base/enum_array.h"
#include "engine/input/bindings.h"

namespace engine {

namespace {

struct Switch {
    bool held = false, down = false, up = false;
    void Set(bool on) {
        if (on == held) return;
        held = on;
        (on ? down : up) = true;
    }
    bool HasTurned() const { return down || up; }
    void Settle() { down = up = false; }
};

struct Pad {
    std::array<Switch, 32> buttons;
    std::array<float, 8> axes{};
};

struct State {
    std::deque<Input::Signal> queue;
    Vec2 pointer{0};
    std::array<Switch, 3> pointerButtons;
    float wheel = 0;
    std::vector<Touch> touches;
    bool hasPressure = false;
    EnumArray<Switch, Key::Count> keys;
    std::string typed;
    int framesOfText = 0;   // for which typing still means text
    std::array<Pad, 4> pads;
    int padInUse = 0;
    Input::Device lastDevice = Input::Device::Pointer;
    bool hasLostAll = false, hasLostPad = false, isWithoutPad = false;
};

State& TheState() {
    static auto* state = new State;
    return *state;
}

Switch* SwitchOf(State& state, const Input::Signal& signal) {
    const auto at = [&signal](auto& list) {
        return signal.code >= 0 && signal.code < static_cast<int>(list.size()) ? &list[signal.code] : nullptr;
    };
    switch (signal.kind) {
        case Input::Signal::Kind::PointerButton: return at(state.pointerButtons);
        case Input::Signal::Kind::Key: return at(state.keys);
        case Input::Signal::Kind::PadButton: return at(state.pads[Clamp(signal.pad, 0, 3)].buttons);
        default: return nullptr;
    }
}

Touch* FindTouch(State& state, int finger) {
    for (Touch& touch : state.touches)
        if (touch.finger == finger) return &touch;
    return nullptr;
}

// False when the finger's last change has to be seen first.
bool TakeTouch(State& state, const Input::Signal& signal) {
    Touch* touch = FindTouch(state, signal.code);
    if (touch && (touch->phase == Touch::Phase::Ended ||
                  (touch->phase == Touch::Phase::Began && (!signal.down || signal.position != touch->position))))
        return false;
    if (!touch) {
        if (signal.down) state.touches.push_back({signal.code, Touch::Phase::Began, signal.position, Vec2(0), signal.value});
        return true;
    }
    touch->delta += signal.position - touch->position;
    touch->position = signal.position;
    touch->pressure = signal.value;
    state.hasPressure |= signal.value > 1;   // a plain touch has 1
    if (!signal.down) touch->phase = Touch::Phase::Ended;
    else if (touch->phase == Touch::Phase::Still) touch->phase = Touch::Phase::Moved;
    return true;
}

void Release(Pad& pad) {
    for (auto& button : pad.buttons) button.Set(false);
    pad.axes.fill(0);
}

// One that is gone says no more that it was let go. Those behind it move up.
void RemovePad(State& state, int number) {
    const auto gone = state.pads.begin() + number;
    Release(*gone);
    std::rotate(gone, gone + 1, state.pads.end());
    if (number == state.padInUse) state.hasLostPad = state.isWithoutPad = state.lastDevice == Input::Device::Pad;
    else if (number < state.padInUse) --state.padInUse;
}

void ReleaseAll(State& state) {
    for (auto& button : state.pointerButtons) button.Set(false);
    for (auto& key : state.keys) key.Set(false);
    for (auto& pad : state.pads) Release(pad);
    for (auto& touch : state.touches) touch.phase = Touch::Phase::Ended;
    state.hasLostAll = true;
}

// Enter, the arrows and others that change a line: what is typed before and after them must not change places with them.
bool ChangesText(int key) { return key > 0 && key <= static_cast<int>(Key::End) && key != static_cast<int>(Key::Space); }

// Mice and sticks at rest tremble.
void RememberDevice(State& state, const Input::Signal& signal) {
    using Kind = Input::Signal::Kind;
    if (!signal.down && std::fabs(signal.value) < 0.5f) return;
    state.isWithoutPad = false;
    if (signal.kind == Kind::PadButton || signal.kind == Kind::PadAxis) {
        state.lastDevice = Input::Device::Pad;
        state.padInUse = Clamp(signal.pad, 0, 3);
    } else if (signal.kind == Kind::Key && signal.code != static_cast<int>(Key::Escape)) {   // which a gamepad's buttons give, too
        state.lastDevice = Input::Device::Keys;
    } else if (signal.kind == Kind::PointerButton || signal.kind == Kind::Touch) {
        state.lastDevice = Input::Device::Pointer;
    }
}

// False when a switch has turned in this frame already: the rest waits, so that a quick tap is not lost.
bool Take(State& state, const Input::Signal& signal) {
    using Kind = Input::Signal::Kind;
    if (Switch* one = SwitchOf(state, signal)) {
        if (one->HasTurned() && one->held != signal.down) return false;
        if (signal.kind == Kind::Key && signal.down && !state.typed.empty() && ChangesText(signal.code)) return false;
        one->Set(signal.down);
        if (signal.kind == Kind::PointerButton) state.pointer = signal.position;
        return true;
    }
    switch (signal.kind) {
        case Kind::PointerMove:
            // A press and a release count where they were made: what moves on at once is seen in the next frame.
            if (std::any_of(state.pointerButtons.begin(), state.pointerButtons.end(),
                            [](const Switch& button) { return button.HasTurned(); }))
                return false;
            state.pointer = signal.position;
            break;
        case Kind::Wheel: state.wheel += signal.value; break;
        case Kind::Touch: return TakeTouch(state, signal);
        case Kind::Text:
            for (int key = 0; key <= static_cast<int>(Key::End); ++key)
                if (ChangesText(key) && state.keys[key].down) return false;
            state.typed += signal.text;
            break;
        case Kind::PadAxis:
            if (signal.code >= 0 && signal.code < 8) state.pads[Clamp(signal.pad, 0, 3)].axes[signal.code] = signal.value;
            break;
        case Kind::PadGone: RemovePad(state, Clamp(signal.pad, 0, 3)); break;
        case Kind::LoseAll: ReleaseAll(state); break;
        default: break;
    }
    return true;
}

bool Any(const std::vector<Key>& keys, bool (*test)(Key)) { return std::any_of(keys.begin(), keys.end(), test); }

template <class F> bool AnyPad(const std::vector<int>& buttons, F test) {
    for (const Pad& pad : TheState().pads)
        for (const int button : buttons)
            if (button >= 0 && button < static_cast<int>(pad.buttons.size()) && test(pad.buttons[button])) return true;
    return false;
}

}   // namespace

void Input::Feed(Signal signal) { TheState().queue.push_back(std::move(signal)); }

void Input::BeginFrame() {
    State& state = TheState();
    for (auto& button : state.pointerButtons) button.Settle();
    for (auto& key : state.keys) key.Settle();
    for (auto& pad : state.pads)
        for (auto& button : pad.buttons) button.Settle();
    std::erase_if(state.touches, [](const Touch& touch) { return touch.phase == Touch::Phase::Ended; });
    for (Touch& touch : state.touches) touch.phase = Touch::Phase::Still, touch.delta = Vec2(0);
    state.wheel = 0;
    state.typed.clear();
    if (state.framesOfText > 0) --state.framesOfText;
    state.hasLostAll = state.hasLostPad = false;
    for (; !state.queue.empty() && Take(state, state.queue.front()); state.queue.pop_front()) RememberDevice(state, state.queue.front());
}

void Input::Reset() { TheState() = State{}; }

// The first finger stands for the left button.
Vec2 Input::PointerPosition() { return TheState().touches.empty() ? TheState().pointer : TheState().touches.front().position; }

static bool FirstTouchIs(Touch::Phase phase) { return !TheState().touches.empty() && TheState().touches.front().phase == phase; }
static const Switch* PointerSwitch(int button) { return button >= 0 && button < 3 ? &TheState().pointerButtons[button] : nullptr; }

bool Input::PointerDown(int button) {
    return (button == 0 && FirstTouchIs(Touch::Phase::Began)) || (PointerSwitch(button) && PointerSwitch(button)->down);
}
bool Input::PointerUp(int button) {
    return (button == 0 && FirstTouchIs(Touch::Phase::Ended)) || (PointerSwitch(button) && PointerSwitch(button)->up);
}
bool Input::PointerHeld(int button) {
    const bool touched = button == 0 && !TheState().touches.empty() && !FirstTouchIs(Touch::Phase::Ended);
    return touched || (PointerSwitch(button) && PointerSwitch(button)->held);
}

float Input::Wheel() { return TheState().wheel; }
const std::vector<Touch>& Input::Touches() { return TheState().touches; }
bool Input::HasTouchPressure() { return TheState().hasPressure; }

bool Input::KeyDown(Key key) { return TheState().keys[key].down; }
bool Input::KeyHeld(Key key) { return TheState().keys[key].held; }
bool Input::KeyUp(Key key) { return TheState().keys[key].up; }
void Input::Swallow(Key key) { TheState().keys[key].down = false; }
const std::string& Input::Typed() { return TheState().typed; }
void Input::ExpectText() { TheState().framesOfText = 2; }
bool Input::IsTextExpected() { return TheState().framesOfText > 0; }
bool Input::HasLostAll() { return TheState().hasLostAll; }
bool Input::HasLostPad() { return TheState().hasLostPad; }
bool Input::IsWithoutPad() { return TheState().isWithoutPad; }
Input::Device Input::LastDevice() { return TheState().lastDevice; }

float Input::Axis(std::string_view name) {
    const AxisBinding* axis = Bindings::FindAxis(name);
    if (!axis) return 0;
    float value = (Any(axis->positive, KeyHeld) ? 1.0f : 0.0f) - (Any(axis->negative, KeyHeld) ? 1.0f : 0.0f);
    for (const Pad& pad : TheState().pads) {
        if (axis->pad < 0 || axis->pad >= static_cast<int>(pad.axes.size())) break;
        const float tilt = pad.axes[axis->pad];
        // A stick at rest is never quite still.
        const float beyond = std::max(0.0f, std::fabs(tilt) - axis->deadZone) / (1 - axis->deadZone);
        if (beyond > std::fabs(value)) value = std::copysign(beyond, axis->inverted ? -tilt : tilt);
    }
    return Clamp(value, -1, 1);
}

bool Input::ButtonDown(std::string_view name) {
    const ButtonBinding* button = Bindings::FindButton(name);
    return button && (Any(button->keys, KeyDown) || AnyPad(button->pad, [](const Switch& one) { return one.down; }));
}
bool Input::ButtonHeld(std::string_view name) {
    const ButtonBinding* button = Bindings::FindButton(name);
    return button && (Any(button->keys, KeyHeld) || AnyPad(button->pad, [](const Switch& one) { return one.held; }));
}
bool Input::ButtonUp(std::string_view name) {
    const ButtonBinding* button = Bindings::FindButton(name);
    return button && (Any(button->keys, KeyUp) || AnyPad(button->pad, [](const Switch& one) { return one.up; }));
}

}   // namespace engine
