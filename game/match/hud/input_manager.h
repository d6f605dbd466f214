#pragma once
#include <deque>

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
// of the match's state. Screen points are pixels from the bottom left.
class InputManager final : public SceneSingleton<InputManager> {
public:
    static constexpr float SampleFreq = 0.02f;          // seconds between two samples of a held pointer
    static constexpr float TapThresholdDistance = 20;   // pixels: less is a tap, more is a drag
    static constexpr double DoubleTapTime = 0.25;       // seconds that a swipe may last
    static constexpr std::size_t QueueSize = 10;

    // What steers: the first finger that came down beside the buttons, or the mouse.
    struct Pointer {
        Vec2 position{0};
        bool down = false, held = false, up = false;
    };

    static void Describe(Fields<InputManager>& f);
    static constexpr auto frameOrder = FrameOrder::Input;
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

    void SetInputEnabled(bool enabled) { inputEnabled = enabled; }
    void SpendTouch() { steers = pointer.held = false; }   // it has done its work: neither it nor its end does more
    const Pointer& GetPointer() const { return pointer; }
    Vec2 GetTapDownPos() const { return firstMouseDownPos; }
    float GetMoveDeltaPos() const { return glm::distance(firstMouseDownPos, lastMouseDownPos); }   // how far the thumb pulls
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
    void FollowPointer();
    void ReadPointer();
    void TouchDown();
    void Release(bool isMeant);
    void Drag();
    void SwipeAction();
    void DrawGestureLine();
    void ReadAxes();
    void ReadButtons();
    void Move(Vec2 away);   // against the way that the player should run, as the screen shows it

    Pointer pointer;
    int finger = -1;       // that steers; none: -1
    bool steers = false;   // the press was not meant for a button
    std::deque<Vec2> dirQueue;
    Vec2 firstMouseDownPos{0}, lastMouseDownPos{0};
    float accumTime = 0;       // since the last sample
    double startTimeTap = 0;   // of the real clock
    Ref<PlayerLogic> controlledPlayer;
    float gamepadLeftRightValue = 0, gamepadUpDownValue = 0;
    bool sprintKeyDown = false;
    bool inputEnabled = true;
};

void ReadDebugKeys();   // shortcuts of the developers' mode

}   // namespace korvanta
