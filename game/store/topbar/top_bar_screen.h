#pragma once
#include "engine/canvas/rect.h"
#include "game/store/topbar/top_bar_counter.h"
#include "game/store/topbar/user_level_ui.h"
#include "game/store/vocabulary.h"
#include "game/ui/norl_ui_screen.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

class ProgressManager;

// Where a screen has room for the top bar: Kit/ClubBar. There is one bar; it goes from screen to screen, just above the one
// that was shown last, and is away while none has room for it.
class TopBarPlace final : public Component {
public:
    static void Describe(Fields<TopBarPlace>& f);
    void OnEnable() override;
    void OnDisable() override;

    static TopBarPlace* Current();
    float RightMargin() const;   // what the screen itself has at the right end

    Ref<Rect> room;
    bool isHome = false;   // crest and level are shown too
};

// What the club has: coins, gems, energy drinks, and the player's own level. It stays while screens come and go, and shows what
// is gained: icons fly in, numbers run up, and a new level opens its popup.
class TopBarScreen final : public NorlUIScreen {
public:
    static constexpr const char* GUIName = kTopBarGuiName;
    static void Describe(Fields<TopBarScreen>& f);
    void OnCreate() override;
    void OnFrame() override;
    void OnLateFrame() override;

    static bool IsShown();   // so that gains can be seen to fly in

    static void Block(bool value);   // while something runs that must not be left; until the next screen at the latest
    void ToggleBlocker(bool value);
    void ShowWithTransition();   // what Hide() has taken away
    void Hide();
    void EnableSettingsArrow() { teamSettingsArrow->SetActive(true); }
    void DisableSettingsArrow() { teamSettingsArrow->SetActive(false); }
    void ResetLevelInfo();
    void ShowAllAtOnce();      // what was gained elsewhere has been seen there
    void OpenCheatsScreen();   // for developers: that of the screen in front

    Ref<Rect> panel, counters, levelPlate;
    Ref<Rect> levelLanding;   // where the plate comes to on screens that have no place for it
    Ref<UserLevelUI> xpLevelBar;
    Ref<TopBarCounter> skulliesCounter, gemsCounter, xpBoostCounter;
    Ref<NorlUITransitionPro> transition;
    Ref<Object> levelNumbers;   // beside the bar, where it is at home
    Ref<Object> blocker, emblemArea, teamSettingsArrow;
    Ref<NorlUIButton> emblemButton;
    Ref<Object> cheats;   // the developers' button

protected:
    void InitCommon() override;
    void OnNorlUIRefresh() override { ResetLevelInfo(); }

private:
    void FollowPlace();
    void MoveLevelPlate(bool isHome);
    void ShowXpGain();
    void OnXpLanded();
    void OnLevelShown();

    Ref<TopBarPlace> place;
    int flyingItemsAmount = 0, flyingItemsDone = 0;
    float flyingItemFillValue = 0, previousXpValue = 0, newXPValue = 0, increaseXPValue = 0;
    float levelStays = 0;   // there, in seconds
    float homeless = 1;     // how long no screen has had a place for it
};

}   // namespace korvanta
