#pragma once
#include <cstdint>
#include <vector>

#include "engine/canvas/slider.h"
#include "game/ui/back_key.h"
#include "game/ui/countdown_pace.h"
#include "game/ui/flow/norl_ui_transition_pro.h"
#include "game/ui/norl_ui_screen.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_button.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

class PooledObject;

// The missions of the day, those first that can be claimed, and the challenge below them.
class MissionsScreenBase : public NorlUIScreen {
public:
    static constexpr int MAX_SLOTS = 3;
    static void Describe(Fields<MissionsScreenBase>& f);
    void OnDisable() override;

    Ref<Object> missionItemsParent, challengeItemsParent;

protected:
    void LoadItems(bool onPause);
    virtual void OnClaimed() {}

private:
    std::vector<Ref<PooledObject>> missionItemsList;
};

// Where missions are claimed. Their points fly into the meter, and a full one is a gold pack.
class DailyMissionsScreen final : public MissionsScreenBase, public BackKeyTarget {
public:
    static constexpr const char* GUIName = "DailyMissionsScreen";
    static void Describe(Fields<DailyMissionsScreen>& f);
    void OnFrame() override;
    bool OnBackKey() override;

    void RefreshMissions();
    void ClaimGlobalReward();
    void OnClose();
    bool FlyingObjectsFinished() const { return flyingItemsAmount == 0; }

    Ref<NorlUIMeshText> remainingTimeText, refreshMissionsCostText, globalProgressBarText, waitingText;
    Ref<NorlUIMeshText> prizeCardsText;   // in the pack that a full meter is
    Ref<NorlUILayout> rewardLayout;
    Ref<ProgressBar> globalProgressBar, waitingBar;   // what it holds, and with what waits to be claimed
    Ref<Rect> meterIcon;

protected:
    void InitCommon() override;
    void OnClaimed() override { ShowMeter(); }

private:
    void ShowMissions();
    void ShowTime();
    void ShowMeter();
    void ShowPoints(int points);
    void FlyPoints();
    void OnPointLanded();

    CountdownPace pace;
    std::int64_t drawnAt = 0;   // those shown
    int flyingItemsAmount = 0, flyingItemsDone = 0, incrementMissionPointsFrom = 0, newPoints = 0;
};

// The same over a match that stands still. Nothing is claimed there.
class MissionsPauseScreen final : public MissionsScreenBase {
public:
    static constexpr const char* GUIName = "MissionsPauseScreen";
    static void Describe(Fields<MissionsPauseScreen>& f);
    void OnCloseClicked();

protected:
    void InitCommon() override { LoadItems(true); }
};

// The way to the missions: the meter, and how many can be claimed.
class MissionMenuButton final : public Component {
public:
    static void Describe(Fields<MissionMenuButton>& f);
    void OnEnable() override { Refresh(); }
    void Refresh();
    void Open();

    Ref<NorlUILayout> missionButtonLayout;
    Ref<NorlUIMeshText> notificationValueText;
    Ref<ProgressBar> progressBarImage;
};

// Over the main menu: the ways to the club's rooms and to its missions.
class ChallengesAndMissionsButtons final : public NorlUIScreen {
public:
    static constexpr const char* GUIName = "ChallengesAndMissionsButtons";
    static void Describe(Fields<ChallengesAndMissionsButtons>& f);

    static void ShowFullBar();
    static void Leave();   // with the menu under it
    static void CloseScreen();
    void ShowWithMenuTransition();
    void HideFromMenu();

    Ref<MissionMenuButton> missionMenuButton;
    Ref<NorlUITransitionPro> menuTransition;

protected:
    void InitCommon() override { missionMenuButton->Refresh(); }
    void OnNorlUIRefresh() override { missionMenuButton->Refresh(); }
};

}   // namespace korvanta
