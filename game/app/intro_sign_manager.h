#pragma once
#include <string>

#include "game/core/singleton.h"
#include "game/core/timers.h"

namespace engine {
class Animator;
}

namespace korvanta {

class CircleTransition;
struct EvnDialogEnded;

// Glides to where the menu's own camera stands. On the way the sign falls.
class IntroSignCamera final : public Component {
public:
    static void Describe(Fields<IntroSignCamera>& f);
    void OnFrame() override;

    void Stand(Object& mainCamera, Animator& sign);   // at the beginning
    void StartMovement(const std::string& triggerName);
    void Reset();
    bool Finished() const { return finished; }   // the sign lies
    bool HasArrived() const { return !movingCamera && accumTime > 0; }

    Ref<CircleTransition> circleTransition;                     // the sign alone is seen in it, until the camera moves
    float cameraMovementTime = 3, cameraMovementSpeed = 0.3f;   // seconds, and how fast they pass
    float animationPlayMoment = 0.5f;                           // share of the way
    float finishTime = 0.5f;                                    // from then until it lies

private:
    Ref<Object> mainCamera;
    Ref<Animator> signCameraAnimator;
    Vec3 initialPosition{0};
    Quat initialRotation = kNoRotation;
    std::string animationTrigger;
    CounterTimer finishTimer;
    float accumTime = 0;
    bool movingCamera = false, signAnimationStarted = false, finished = false;
};

// A new club's first sight of its menu: the owner has sent the last coach away, his sign falls, and Zobbo begins the lessons.
class IntroSignManager final : public SceneSingleton<IntroSignManager> {
public:
    static void Describe(Fields<IntroSignManager>& f);
    void OnStart() override;
    void OnFrame() override;

    bool GetShowIntroSign() const { return showIntroSign; }   // on this visit
    bool IsActive() const { return isActive; }                // nobody may leave
    void Reset();                                             // from the beginning
    void StartTransition();                                   // the camera goes at once
    static void BreakOff();                                   // the menus come back, and no lesson follows

    Ref<Object> mainCameraGO, introSignParent;
    Ref<IntroSignCamera> introSignCamera;
    float dialogAfterFallDelay = 1;
    std::string animationTrigger = "fallFront";
    bool forceSign = false;   // on each visit

private:
    void UseSignCamera(bool on);
    bool HideMenus();   // false until all of them are there
    void ShowMenus();
    void OnDialogEnd(const EvnDialogEnded& ended);

    bool showIntroSign = false, isActive = false;
    bool menusHidden = false, finished = false, menusShown = false;
};

}   // namespace korvanta
