#pragma once
#include <memory>

#include "engine/canvas/image.h"
#include "game/core/singleton.h"

namespace korvanta {

// A marker that sweeps across a bar until the shooter stops it: where it stands the shot goes.
class ShootDirectionMeter final : public SceneSingleton<ShootDirectionMeter> {
public:
    static constexpr float GoalAreaMinWidth = 150, GoalAreaMaxWidth = 300;   // canvas units, by the shooter's skill
    static constexpr float MarkerMinSpeed = 300, MarkerMaxSpeed = 600;       // a second

    static void Describe(Fields<ShootDirectionMeter>& f);
    static constexpr auto frameOrder = FrameOrder::Hud;
    void OnStart() override;
    void OnFrame() override;

    void Show(float penaltySkillNormalized, float ypos);
    void Stop();
    float GetMarkerPos() const;   // -1 and 1 are the posts
    void Hide();                  // after a while
    void HideNow();

    Ref<Rect> meterContainer, goalArea, shootMarker;
    Ref<Object> block;   // says what to press, when there is no button
    Ref<Object> all;     // meters of shots and saves

private:
    enum class State { Inactive = 0, ActiveRunning = 1, ActiveNotRunning = 2, Hiding = 3 };
    void Sweep(float way);

    State state = State::Inactive;
    float accumTimeToHide = 0, markerSpeed = 0, dir = 1;
    float meterContainerWidthDiv2 = 0, goalAreaWidthDiv2 = 1;   // the marker turns at the first
};

// How hard a shot will be: a ring that fills around the button.
class ShootForceMeter final : public SceneSingleton<ShootForceMeter> {
public:
    static constexpr float MaxSafePower = 0.7f;   // more flies over the bar

    static void Describe(Fields<ShootForceMeter>& f);
    static constexpr auto frameOrder = FrameOrder::Hud;
    void OnStart() override { HideNow(); }
    void OnFrame() override;

    void Show(float ypos);   // ready to be pressed
    void UpdateKickPower(float pow);
    void Hide();   // after a while
    void HideNow();

    Ref<Rect> meterContainer;
    Ref<Image> barMeter;
    Ref<Object> block;   // in the ring, when there is no button
    Ref<Image> blockFace;
    std::shared_ptr<Sprite> raised, pressed;   // of the block, before and while the shot is charged

private:
    float accumTimeToHide = 0;
    bool hiding = false;
};

}   // namespace korvanta
