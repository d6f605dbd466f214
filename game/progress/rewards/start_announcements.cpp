/*
 * Decides what to show when the main menu asks, at most one thing per call. ShowStartAnnouncements
 * lets StartRewardsChecker grant and name the next reward; once none is left, ShowLastAnnouncement
 * ends the round with a new event, the rating popup or a message from IncentiveManager. The rating
 * popup and the messages keep their counters and times in LocalStorage, so their limits hold
 * across starts.
 */
#include "game/progress/rewards/start_announcements.h"

#include "engine/base/clock.h"
#include "engine/device/open_address.h"
#include "engine/device/platform.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "engine/scene/value_types.h"
#include "game/app/scene_loader.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/core/audio_manager.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/storage/local_storage.h"
#include "game/progress/rewards/rewards_view_manager.h"
#include "game/progress/rewards/start_up_gifts_manager.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/dialog_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"

namespace korvanta {

using enum StartAnouncementsTypes;

// --- one after another ---

static bool MenuIsBusy() {
    // A profile whose uiTutorialDone is unset also counts as busy, so nothing is granted or
    // announced during the first steps.
    const auto& users = UserDataManager::Instance();
    const auto* dialogs = DialogManager::IfAny();
    return TutorialManager::IsAnyActive() || (dialogs && dialogs->HasActiveDialog()) || users.isANewUser ||
           !users.UserDataInfo()->uiTutorialDone || SceneLoader::Instance().IsLoadingNodesmap();
}

void StartAnnouncementsManager::ShowStartAnnouncements() {
    if (MenuIsBusy()) return;
    auto& rewards = StartRewardsChecker::Instance();
    // This call grants rewards and saves, which is why a busy menu has to be turned away before
    // it. Being turned away leaves isDue as it was.
    switch (rewards.GetNextRewardScreen()) {
        case DAILY_REWARD: NorlUIManager::Instance()->ActivateGUI({.name = "DailyRewards"}); break;
        case STARTER_PACK_REWARD:
            // The amount is set by the GetNextRewardScreen call above; read before it, it would be
            // that of an earlier call.
            RewardsViewManager::Instance().ShowPrizeScreen(RewardType::STARTER_PACK_REWARD, PrizeItemType::GEMS, "",
                                                           rewards.StarterPackGems(), 0);
            break;
        case START_UP_GIFT: StartUpGiftsManager::Instance()->ShowNextPrize(); break;
        case UNSEEN_PACKS: RewardsViewManager::Instance().ShowBoosterPackPrizeScreen(); break;
        default: ShowLastAnnouncement(); break;
    }
}

void StartAnnouncementsManager::ShowLastAnnouncement() {
    isDue = false;
    // The order matters, because the rating check counts its own calls: a round that tells of an
    // event does not add to that count. IncentiveManager gets its turn when no rating popup was
    // due.
    if (!hasToldOfEvent && EventChallengeManager::Instance()->HasEventToAnnounce()) {
        hasToldOfEvent = true;
        NorlUIMsgBoxManager::Instance()->ShowPopup({.name = "NewEventPopup"});
    } else if (!ShowRateUsPopupIfNecessary(true) && IncentiveManager::IsAvailable()) IncentiveManager::Instance()->ActivateIncentive();
}

// --- a rating ---

bool StartAnnouncementsManager::ShowRateUsPopupIfNecessary(bool checkSessionNumber) {
    constexpr int kSessionsBefore = 15, kHoursBetween = 96;
    auto& store = LocalStorage::Instance();
    if (store.GetInt("RateUsDoNotRemindMe", 0) != 0) return Log::Info("[RateUs] Do not show. User set do not remind me"), false;
    const int considered = store.GetInt("RateUsCheckNum", 0);
    // Raised before the test, so refused calls count too. With checkSessionNumber set, the first
    // fifteen calls see 0 to 14 and stop; the sixteenth sees 15 and goes on.
    store.SetInt("RateUsCheckNum", considered + 1);
    if (considered < kSessionsBefore && checkSessionNumber) return Log::Info("[RateUs] Do not show. Session is minor than 15"), false;
    const DateTime firstDay(2017, 1, 1), now = Clock::LocalNow();
    // Nothing stored gives 0 seconds, thus 1 January 2017, and the 96 hours are long over. A
    // stored 86400 means 2 January 2017, so the next popup could come from 6 January on.
    const DateTime last = firstDay.AddSeconds(store.GetInt("RateUsLastCheckDate", 0));
    if ((now - last).TotalHours() < kHoursBetween) return Log::Info("[RateUs] Do not show. Last show less than 4 days ago"), false;
    const auto popup = Resources::Load<Template>(Format("{0}/{1}", NorlUIManager::PopupsPrefabsDir, RateUsPopup::POPUP_NAME));
    // Checked on the template, before time and show count are written, so a popup without a store
    // address does not use up the four days.
    if (!popup || popup->Get<RateUsPopup>()->StorePage().empty())
        return Log::Info("[RateUs] Do not show. There is no page to rate it"), false;
    const auto seconds = static_cast<std::int32_t>((now - firstDay).TotalSeconds());
    store.SetInt("RateUsLastCheckDate", seconds);
    Log::Info("[RateUs] LastCheckDate: {0}", seconds);
    // The count before this showing: 0 the first time, which hides the tick box, and 1 or more
    // later, which offers it.
    const int shown = store.GetInt("RateUsShowCount", 0);
    store.SetInt("RateUsShowCount", shown + 1);
    if (auto* asked = dynamic_cast<RateUsPopup*>(NorlUIMsgBoxManager::Instance()->ShowPopup({.name = RateUsPopup::POPUP_NAME})))
        asked->SetDoNotRemindMeVisibility(shown > 0);
    return true;
}

void RateUsPopup::Describe(Fields<RateUsPopup>& f) {
    f.Base<NorlUIMsgBox>();
    f("iOSURL", &RateUsPopup::iOSURL), f("AndroidURL", &RateUsPopup::AndroidURL);
    f("DoNotRemindMeLayout", &RateUsPopup::DoNotRemindMeLayout).Required();
    f.Operation("OpenStorePage", &RateUsPopup::OpenStorePage);
    f.Operation("OnClose", &RateUsPopup::OnClose);
    f.Operation("ChangeRemindCheck", &RateUsPopup::ChangeRemindCheck);
}

void RateUsPopup::SetDoNotRemindMeVisibility(bool visible) { DoNotRemindMeLayout->Owner().SetActive(visible); }

// Every platform but the iPhone gets AndroidURL.
const std::string& RateUsPopup::StorePage() const { return Platform::Current().kind == PlatformKind::IPhone ? iOSURL : AndroidURL; }

void RateUsPopup::OpenStorePage() {
    // Going to the store sets the same mark as the tick box, so the player is not asked again.
    LocalStorage::Instance().SetInt("RateUsDoNotRemindMe", 1);
    OpenAddress(StorePage());
    Close(MsgBoxResult::Yes);
}

void RateUsPopup::OnClose() {
    LocalStorage::Instance().SetInt("RateUsDoNotRemindMe", doNotRemindMe);
    Close(MsgBoxResult::Yes);
}

void RateUsPopup::ChangeRemindCheck() {
    // Changes just the member and the picture; OnClose is what stores the choice.
    doNotRemindMe = !doNotRemindMe;
    DoNotRemindMeLayout->LoadFromLayout(doNotRemindMe ? "Remind" : "DoNotRemind");
}

// --- jokes and reminders ---

void IncentiveManager::Remember(int message) {
    auto& store = LocalStorage::Instance();
    store.SetInt("lastMessageShow", lastMessageShow = message);
    store.SetString("lastMessageShowTimeStamp", std::to_string(Clock::LocalNow().Ticks()));
}

bool IncentiveManager::ActivateIncentive() {
    constexpr int kAllSaid = 6, kHoursBetween = 24;
    struct Message {
        int after, then;
        const char* dialog;   // none: the popup
    };
    // Each row is a step in a chain: with 2 stored, the third row starts WelcomeJoke_2_1 and
    // stores 3. A stored 6 matches no row, which ends the chain.
    constexpr Message kMessages[] = {{-1, 1, "WelcomeJoke_1_1"},
                                     {1, 2, "WelcomeReminder_1_1"},
                                     {2, 3, "WelcomeJoke_2_1"},
                                     {3, 4, "WelcomeReminder_2_1"},
                                     {4, 5, nullptr},
                                     {5, 6, "WelcomeReminder_3_1"}};
    const auto& store = LocalStorage::Instance();
    if (store.GetString("lastMessageShowTimeStamp", "").empty()) Remember(kAllSaid);
    const auto last = ParseInteger(store.GetString("lastMessageShowTimeStamp", "")).value_or(0);
    if ((Clock::LocalNow() - DateTime(last)).TotalHours() < kHoursBetween) return false;
    lastMessageShow = store.GetInt("lastMessageShow", -1);
    for (const auto& message : kMessages) {
        if (message.after != lastMessageShow) continue;
        if (message.dialog) DialogManager::Instance()->StartDialog(message.dialog);
        else NorlUIMsgBoxManager::Instance()->ShowPopup({.name = FacebookHintPopup::POPUP_NAME});
        Remember(message.then);
        return true;
    }
    return false;
}

void FacebookHintPopup::Describe(Fields<FacebookHintPopup>& f) {
    f.Base<NorlUIMsgBox>();
    f("facebookRL", &FacebookHintPopup::facebookRL);
    f.Operation("OpenFacebookPage", &FacebookHintPopup::OpenFacebookPage);
    f.Operation("OnClose", &FacebookHintPopup::OnClose);
}

void FacebookHintPopup::OpenFacebookPage() {
    OpenAddress(facebookRL);
    Close(MsgBoxResult::Yes);
}

// Both ways out of this popup report Yes, so the result does not tell whether the page was opened.
void FacebookHintPopup::OnClose() { Close(MsgBoxResult::Yes); }

}   // namespace korvanta
