#pragma once
#include "game/core/engine.h"
#include "game/core/ui_effects.h"
#include "game/progress/vocabulary.h"
#include "game/store/topbar/amount_increase_effect.h"
#include "game/store/vocabulary.h"

namespace korvanta {

struct EvnCurrencyValueUpdate;
struct EvnPrizeScreenClose;
struct EvnShowFlyingObjects;
class TopBarPlace;
class UserDataInfo;

// One currency in the top bar. What the club gains flies in as icons, as soon as whoever gave it says so; all else is
// shown at once.
class TopBarCounter : public Component {
public:
    static void Describe(Fields<TopBarCounter>& f);
    void OnStart() override;
    void OnDestroy() override;

    void Refresh();                           // at once
    void ShowUntoldGain();                    // of a screen that has gone without asking for it
    void ForceFlyingObjects(int fromValue);   // what it has more than that
    int RealValue() const { return realValue; }
    bool IsSameType(PrizeItemType prizeItemType) const;

    Ref<AmountIncreaseEffect> amountIncreaseEffect;
    Ref<Rect> iconTransform;   // where icons land
    Ref<Pulse> iconPulse;
    FlyingObjectTypes objectType = FlyingObjectTypes::SKULLIES;

protected:
    virtual int GetRealValue(const UserDataInfo&) const { return 0; }

private:
    void OnCurrencyChanged(const EvnCurrencyValueUpdate&);
    void OnShowFlyingObjects(const EvnShowFlyingObjects& event);
    void OnPrizeScreenClosed(const EvnPrizeScreenClose&);
    void Launch();
    void OnLanded();

    int currentValueShow = 0, realValue = 0;
    int totalFlyingItems = 0;
    bool needUpdate = false;        // a gain waits to be shown
    Ref<TopBarPlace> gainedAt;      // the screen that it waits for
    bool prizesUndetected = true;   // what was given before there was a bar
};

class SkulliesCounter final : public TopBarCounter {
public:
    static void Describe(Fields<SkulliesCounter>& f) { f.Base<TopBarCounter>(); }

protected:
    int GetRealValue(const UserDataInfo& profile) const override;
};

class GemsCounter final : public TopBarCounter {
public:
    static void Describe(Fields<GemsCounter>& f) { f.Base<TopBarCounter>(); }

protected:
    int GetRealValue(const UserDataInfo& profile) const override;
};

// Energy drinks come back by themselves, one after another. This counter sees to it while the game runs.
class XPBoostCounter final : public TopBarCounter {
public:
    static constexpr float CHECK_TIME = 1;
    static void Describe(Fields<XPBoostCounter>& f);
    void OnFrame() override;

    Ref<NorlUIMeshText> timerCounterText;   // until the next one
    Ref<Object> timerText;                  // instead, when there is no room for more

protected:
    int GetRealValue(const UserDataInfo& profile) const override;

private:
    float currentTime = CHECK_TIME;
};

}   // namespace korvanta
