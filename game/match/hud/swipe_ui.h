#pragma once
#include "engine/canvas/image.h"
#include "game/core/singleton.h"

namespace korvanta {

// A hand that shows how to swipe or tap, five times. Any touch ends it.
class SwipeUI final : public SceneSingleton<SwipeUI> {
public:
    static constexpr int RepeatCount = 5;

    static void Describe(Fields<SwipeUI>& f);
    static constexpr auto frameOrder = FrameOrder::Hud;
    void OnStart() override { Hide(); }
    void OnFrame() override;

    void ShowForPasses1();   // to the left
    void ShowForPasses2();   // to the right
    void ShowForPasses3();   // to the left, higher up
    void ShowForShoots();
    void ShowForTaps();
    void Hide();

    Ref<Rect> refT;             // where the finger is
    Ref<Object> hand1, hand2;   // touching, and drawing
    Ref<Rect> line;
    Ref<Image> lineLook;
    Color passColor, shootColor;

private:
    enum class State { None = 0, Step1 = 1, Step2 = 2, Step3 = 3, Step4 = 4, Step5 = 5 };
    enum class SwipeType { Pass = 0, Shoot = 1, Tap = 2 };
    void Start(SwipeType type, Vec2 way, float height);
    void Show();
    void Enter(State next);
    void Draw(float share);

    Vec2 pos1{0}, deltaPos{0};   // pixels
    State state = State::None;
    SwipeType swipeType = SwipeType::Pass;
    float accumTime = 0;
    int repeatNum = 0;
};

}   // namespace korvanta
