#pragma once
#include <algorithm>
#include <deque>
#include <optional>
#include <vector>

#include "engine/base/maths.h"
#include "game/core/singleton.h"

namespace engine {
class LineRenderer;
}

namespace korvanta {

class PlayerLogic;

// The gamepad's part in a match.
class GamePad {
public:
    static bool GetButtonDownPass();
    static bool GetButtonUpPass();
    static bool GetButtonDownShoot();
    static bool GetButtonUpShoot();
    static bool GetButtonSprint();
    static bool GetButtonDownTackle();
    static bool GetButtonDownDribble();
};

// Makes taps, swipes, drags, keys and sticks out of what hands do, and tells the match. What they mean is the business
// of the match's state. Screen points are pixels from the bottom left; how far a hand moves counts in units of the
// picture, which is 1334 of them high in any window.
class InputManager final : public SceneSingleton<InputManager> {
public:
    static constexpr float SampleFreq = 0.02f;          // seconds between two samples of a held pointer
    static constexpr float TapThresholdDistance = 20;   // units: less is a tap, more is a drag
    static constexpr double DoubleTapTime = 0.25;       // seconds that a swipe may last
    static constexpr std::size_t QueueSize = 10;
    static constexpr int kMouse = -1;

    // What a finger on the pitch is still good for. It gets less with time, never more.
    enum class Use { Any, QuickActs, Steering, Nothing };

    // A finger that came down beside the buttons, or the mouse.
    struct Pointer {
        Vec2 Pull() const;   // units
        void Limit(Use left) { use = std::max(use, left); }

        int finger = kMouse;
        Vec2 position{0}, pressedAt{0};
        bool down = false, held = false, up = false;
        bool hasPulled = false;
        double since = 0;   // of the real clock
        Use use = Use::Any;
    };

    static void Describe(Fields<InputManager>& f);
    static constexpr auto frameOrder = FrameOrder::Input;
    void OnStart() override;
    void OnFrame() override;

    void SetInputEnabled(bool enabled) { inputEnabled = enabled; }
    void SpendTouch(Use left = Use::Nothing);   // whatever is down now has done its work, and so has its end
    const Pointer& GetPointer() const { return pointer; }
    std::optional<int> GetPressingFinger() const;   // that came down in this frame
    bool IsHeld(int finger) const;
    Vec2 GetTapDownPos() const { return pointer.pressedAt; }
    float GetMoveDeltaPos() const { return glm::length(pointer.Pull()); }   // how far the thumb pulls
    bool GetSprintKeyDown() const { return sprintKeyDown; }
    bool IsLeftDown() const { return gamepadLeftRightValue < -0.1f; }
    bool IsRightDown() const { return gamepadLeftRightValue > 0.1f; }
    bool IsUpDown() const { return gamepadUpDownValue < -0.1f; }
    bool IsDownDown() const { return gamepadUpDownValue > 0.1f; }
    bool IsMouseOverUI() const { return IsOverUI(pointer.position); }
    static Vec2 GetScreenPositionFromWorldPosition(Vec3 point);
    static Vec3 GetFieldPositionBelowMouse();   // the largest floats when there is no pitch

    bool drawGestureLine = true;
    Ref<LineRenderer> gestureLine;
    bool showVirtualGamePad = false;   // the last move was a thumb's

private:
    static bool IsOverUI(Vec2 pixels);
    void FollowPointers();
    void Follow(int finger, Vec2 place, bool begins, bool held);
    void ChooseSteering();
    void ReadPointers();
    void TouchDown();
    void Release(const Pointer& one);
    void Drag();
    void SwipeAction(const Pointer& one);
    void DrawGestureLine();
    void ReadAxes();
    void ReadButtons();
    void Move(Vec2 away);   // against the way that the player should run, as the screen shows it

    std::vector<Pointer> pointers;   // by when they came down
    Pointer pointer;                 // the one that steers
    std::deque<Vec2> dirQueue;
    float accumTime = 0;   // since the last sample
    Ref<PlayerLogic> controlledPlayer;
    float gamepadLeftRightValue = 0, gamepadUpDownValue = 0;
    bool sprintKeyDown = false;
    bool steersOn = false;   // since before the replay
    bool inputEnabled = true;
};

void ReadDebugKeys();   // shortcuts of the developers' mode

}   // namespace korvanta
