#pragma once
#include <vector>

#include "game/core/timers.h"
#include "game/ui/flow/norl_ui_transition_pro.h"
#include "game/ui/norl_ui_screen.h"

namespace korvanta {

enum class GestureType { DragRightToLeft = 0, DragLeftToRight = 1, SwipePass = 2, SwipeShoot = 3, Tap = 4 };

// Two pictures in turn, as of a finger that taps.
class TapGestureAnim final : public Component {
public:
    static void Describe(Fields<TapGestureAnim>& f);
    void OnStart() override { Show(true); }
    void OnFrame() override;

    Ref<Object> image1, image2;
    float frequency = 1;   // seconds each is shown

private:
    void Show(bool first);
    float accumTime = 0;
};

// A hand that shows a move of the finger, over and over for five seconds.
class GesturesScreen final : public NorlUIScreen {
public:
    static constexpr const char* NAME = "GesturesScreen";
    static constexpr float DURATION = 5;
    static void Describe(Fields<GesturesScreen>& f);
    void OnFrame() override;

    void ShowGesture();   // that the present lesson is about
    void ShowGesture(GestureType type);
    void HideGesture();

    std::vector<Ref<Object>> gestures;   // by GestureType

protected:
    void InitCommon() override;
    void OnAboutToBeHidden() override { HideGesture(); }

private:
    void OnTransitionEnd(const NorlUIOnTransitionEndEvent&);

    Ref<Object> currentGesture;
    Ref<NorlUITransitionPro> currentTransition;
    CounterTimer timer{DURATION};
    bool showingGesture = false, hideWhenTransitionEnds = false;
};

}   // namespace korvanta
