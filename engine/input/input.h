#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/maths.h"

namespace engine {

enum class Key {
    // clang-format off
    None, Escape, Enter, Space, Tab, Backspace, Delete, Left, Right, Up, Down, Home, End, LeftShift, RightShift, LeftControl, RightControl, LeftAlt,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9, F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12, Count
    // clang-format on
};

struct Touch {
    enum class Phase { Began, Moved, Still, Ended };
    int finger = 0;
    Phase phase = Phase::Began;
    Vec2 position{0}, delta{0};   // pixels from the bottom left
    float pressure = 1;
};

// What the player did until this frame. The window or a script feeds it; the game reads it, all frame long the same.
class Input {
public:
    // The primary pointer: the first finger, else the mouse. Buttons 0 left, 1 right, 2 middle.
    static Vec2 PointerPosition();
    static bool PointerDown(int button = 0);   // went down since the last frame
    static bool PointerHeld(int button = 0);
    static bool PointerUp(int button = 0);
    static float Wheel();
    static const std::vector<Touch>& Touches();
    static bool HasTouchPressure();

    static bool KeyDown(Key key);
    static bool KeyHeld(Key key);
    static bool KeyUp(Key key);
    static void Swallow(Key key);        // it was meant for the caller alone: KeyDown is false for the rest of the frame
    static const std::string& Typed();   // text entered since the last frame
    static void ExpectText();            // in each frame in which typing means text; else keys are keys
    static bool IsTextExpected();        // in this frame or the last: whoever asks may come before whoever is typed into

    // By the names of "Input/Bindings": keys and gamepad parts together.
    static float Axis(std::string_view name);   // −1..1, as smooth as the device
    static bool ButtonDown(std::string_view name);
    static bool ButtonHeld(std::string_view name);
    static bool ButtonUp(std::string_view name);
    static bool HasLostAll();     // the player has left the window: what was held is let go, and nobody meant it
    static bool HasLostPad();     // the gamepad that he played with is gone
    static bool IsWithoutPad();   // and since then he has taken neither it nor anything else

    // What he used last.
    enum class Device { Pointer, Keys, Pad };
    static Device LastDevice();

    // For the window, scripts and tests: taken over at the start of the next frame, in order. A press and its release
    // within one frame are still seen one after the other, in two frames.
    struct Signal {
        enum class Kind { PointerMove, PointerButton, Wheel, Touch, Key, Text, PadButton, PadAxis, PadGone, LoseAll };
        Kind kind;
        int code = 0;   // button, key, finger, or the gamepad's part by SDL's numbers
        bool down = false;
        Vec2 position{0};
        float value = 0;
        std::string text;
        int pad = 0;
    };
    static void Feed(Signal signal);
    static void BeginFrame();
    static void Reset();
};

}   // namespace engine
