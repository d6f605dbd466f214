#pragma once
#include <string>

#include "game/core/singleton.h"
#include "game/progress/rewards/start_rewards_checker.h"
#include "game/ui/popups/norl_ui_msg_box.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

// What the main menu has to say when it opens, one thing after another: the day's reward, gems of bought packs, gifts, packs that
// nobody has seen yet, and at last a new event, a question or a joke.
class StartAnnouncementsManager final : public Singleton<StartAnnouncementsManager> {
public:
    void ShowStartAnnouncements();   // the next of them; the menu asks as soon as nothing lies above it
    static bool ShowRateUsPopupIfNecessary(bool checkSessionNumber);

    bool isDue = true;   // from the start, a match or a new day on, until the last has been said

private:
    void ShowLastAnnouncement();

    bool hasToldOfEvent = false;   // once a start, however many matches are played in it
};

// Asks players who keep coming back for a rating.
class RateUsPopup final : public NorlUIMsgBox {
public:
    static constexpr const char* POPUP_NAME = "RateUsPopup";
    static void Describe(Fields<RateUsPopup>& f);

    void SetDoNotRemindMeVisibility(bool visible);
    void OpenStorePage();
    void OnClose();
    void ChangeRemindCheck();

    const std::string& StorePage() const;   // of this platform; while it is empty nobody is asked

    std::string iOSURL, AndroidURL;
    Ref<NorlUILayout> DoNotRemindMeLayout;   // "Remind" when it is ticked, "DoNotRemind"

private:
    bool doNotRemindMe = false;
};

// Jokes and reminders of the coach, one a day at most.
class IncentiveManager final : public SceneSingleton<IncentiveManager> {
public:
    bool ActivateIncentive();

private:
    void Remember(int message);
    int lastMessageShow = -1;
};

// Points to the club's page among friends.
class FacebookHintPopup final : public NorlUIMsgBox {
public:
    static constexpr const char* POPUP_NAME = "FacebookHintPopup";
    static void Describe(Fields<FacebookHintPopup>& f);

    void OpenFacebookPage();
    void OnClose();

    std::string facebookRL;
};

}   // namespace korvanta
