#pragma once
#include "game/core/singleton.h"

namespace korvanta {

// A marker that sweeps across a bar until the shooter stops it: where it stands the shot goes.
class ShootDirectionMeter final : public SceneSingleton<ShootDirectionMeter> {
public:
    static void Describe(Fields<ShootDirectionMeter>& f);

    void Show(float penaltySkillNormalized, float ypos);
    void Stop();
    float GetMarkerPos() const;   // -1 and 1 are the posts
    void Hide();                  // after a while
    void HideNow();
};

// How hard a shot will be: a ring that fills around the button.
class ShootForceMeter final : public SceneSingleton<ShootForceMeter> {
public:
    static void Describe(Fields<ShootForceMeter>& f);

    void Show(float ypos);
    void UpdateKickPower(float pow);
    void Hide();   // after a while
    void HideNow();
};

}   // namespace korvanta
