#include "game/progress/missions/daily_missions_screen.h"

#include <algorithm>

#include "engine/base/text.h"
#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/core/date_util.h"
#include "game/core/pool.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/net/date_time_manager.h"
#include "game/data/save/profile_records.h"
#include "game/data/save/user_data_info.h"
#include "game/progress/missions/challenges_manager.h"
#include "game/progress/missions/daily_missions_manager.h"
#include "game/progress/missions/mission_checker.h"
#include "game/progress/missions/mission_item.h"
#include "game/progress/missions/mission_master_lists.h"
#include "game/progress/progress_manager.h"
#include "game/progress/rewards/rewards_view_manager.h"
#include "game/store/booster_packs_master_list.h"
#include "game/store/confirm_buy.h"
#include "game/store/topbar/ui_flying_objects.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/toast.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

// --- the list ---

void MissionsScreenBase::Describe(Fields<MissionsScreenBase>& f) {
    f("missionItemsParent", &MissionsScreenBase::missionItemsParent).Required();
    f("challengeItemsParent", &MissionsScreenBase::challengeItemsParent).Required();
}

static int Rank(const MissionProgressData& mission) { return mission.claimed ? 2 : mission.completed ? 0 : 1; }

void MissionsScreenBase::LoadItems(bool onPause) {
    ReturnToPool(missionItemsList);
    std::vector<std::shared_ptr<MissionProgressData>> daily;
    std::shared_ptr<MissionProgressData> challenge;
    for (const auto& mission : Profile().missionsData) {
        if (mission->missionType == MissionType::DAILY_MISSION) daily.push_back(mission);
        else if (mission->missionType == MissionType::CHALLENGE) challenge = mission;
    }
    std::ranges::stable_sort(daily, {}, [](const auto& mission) { return Rank(*mission); });
    if (daily.size() > MAX_SLOTS) daily.resize(MAX_SLOTS);
    const auto add = [this](const char* pool, Object& parent) -> MissionItem* {
        PooledObject* taken = TakeFromPool(pool, parent);
        if (!taken) return nullptr;
        missionItemsList.emplace_back(taken);
        return taken->Owner().Get<MissionItem>();
    };
    const Callback<> onClaimed{this, [this, onPause] {
                                   LoadItems(onPause);
                                   OnClaimed();
                               }};
    for (const auto& mission : daily)
        if (auto* row = add("MissionItem", *missionItemsParent)) {
            row->InitWithDailyMission(mission, onPause);
            row->OnClaimCallback = onClaimed;
        }
    if (auto* row = add("ChallengeItem", *challengeItemsParent)) {
        row->InitWithChallenge(challenge, onPause);
        row->OnClaimCallback = onClaimed;
    }
}

void MissionsScreenBase::OnDisable() { ReturnToPool(missionItemsList); }

// --- in the menu ---

void DailyMissionsScreen::Describe(Fields<DailyMissionsScreen>& f) {
    using D = DailyMissionsScreen;
    f.Base<MissionsScreenBase>();
    f("remainingTimeText", &D::remainingTimeText).Required();
    f("refreshMissionsCostText", &D::refreshMissionsCostText).Required();
    f("globalProgressBarText", &D::globalProgressBarText).Required(), f("waitingText", &D::waitingText).Required();
    f("prizeCardsText", &D::prizeCardsText).Required();
    f("rewardLayout", &D::rewardLayout).Required();
    f("globalProgressBar", &D::globalProgressBar).Required(), f("waitingBar", &D::waitingBar).Required();
    f("meterIcon", &D::meterIcon).Required();
    f.Operation("RefreshMissions", &D::RefreshMissions);
    f.Operation("ClaimGlobalReward", &D::ClaimGlobalReward);
    f.Operation("OnClose", &D::OnClose);
}

void DailyMissionsScreen::InitCommon() {
    flyingItemsAmount = 0;
    refreshMissionsCostText->SetTags({GameConstants::refreshMissionsCost});
    if (const auto pack = BoosterPacksMasterList::Instance().GetEntryByType(BoosterPackType::Gold))
        prizeCardsText->SetTags({pack->cardCount});
    ShowMissions();
    if (ProgressManager::Instance().missionPointChange) ShowPoints(ProgressManager::Instance().PreviousMissionPoints());
}

void DailyMissionsScreen::ShowMissions() {
    drawnAt = Profile().missionAssignTimestamp;
    LoadItems(false);
    ShowTime();
    ShowMeter();
}

void DailyMissionsScreen::OnFrame() {
    FlyPoints();
    if (!pace.IsDue()) return;
    if (drawnAt == Profile().missionAssignTimestamp) ShowTime();
    else ShowMissions();   // the player was away, and a new day's have come
}

// Past its end the new ones come with the next start of the game. That is said: beside it they are for sale.
void DailyMissionsScreen::ShowTime() {
    const std::int64_t passed = (GameNow().Ticks() - Profile().missionAssignTimestamp) / TimeSpan::kPerSecond;
    const std::int64_t left = std::clamp<std::int64_t>(DailyMissionsManager::DAILY_MISSION_ACTIVE_TIME - passed, 0,
                                                       DailyMissionsManager::DAILY_MISSION_ACTIVE_TIME);
    if (left == 0) return remainingTimeText->SetText(Text("Missions", "NewAtStart"));   // which has no place for a time
    remainingTimeText->SetMeshText("Missions", "NewIn");
    remainingTimeText->SetTags({DateUtil::FormatTimeHMSCountdown(static_cast<std::int32_t>(left))});
}

// --- the meter ---

void DailyMissionsScreen::ShowMeter() {
    int waiting = 0;
    for (const auto& mission : Profile().missionsData)
        if (mission->missionType != MissionType::MATCH_MISSION && mission->completed && !mission->claimed)
            if (const auto row = std::dynamic_pointer_cast<const LevelMissionEntry>(MissionChecker::FindEntry(*mission)))
                waiting += row->missionPoints;
    const int reached = Profile().missionGlobalProgress;
    waitingText->Owner().SetActive(waiting > 0);
    waitingText->SetTags({waiting});
    waitingBar->SetValue(std::min(1.0f, static_cast<float>(reached + waiting) / DailyMissionsManager::GLOBAL_POINTS));
    if (FlyingObjectsFinished() && !ProgressManager::Instance().missionPointChange) ShowPoints(reached);
}

void DailyMissionsScreen::ShowPoints(int points) {
    globalProgressBarText->SetTags({points, DailyMissionsManager::GLOBAL_POINTS});
    globalProgressBar->SetValue(static_cast<float>(points) / DailyMissionsManager::GLOBAL_POINTS);
    rewardLayout->LoadFromLayout(points >= DailyMissionsManager::GLOBAL_POINTS ? "Collect" : "FillingBar");
}

void DailyMissionsScreen::FlyPoints() {
    auto& progress = ProgressManager::Instance();
    if (!FlyingObjectsFinished() || !std::exchange(progress.missionPointChange, false)) return;
    incrementMissionPointsFrom = progress.PreviousMissionPoints();
    newPoints = progress.NewMissionPoints();
    flyingItemsDone = 0;
    flyingItemsAmount = std::clamp(newPoints - incrementMissionPointsFrom, 1, UIFlyingObjectsManager::MAX_FLYING_ITEMS);
    UIFlyingObjectsManager::Instance()->ShowFlyingObject({.type = FlyingObjectTypes::MISSION_POINT,
                                                          .amount = flyingItemsAmount,
                                                          .to = meterIcon,
                                                          .onLanded = {this, &DailyMissionsScreen::OnPointLanded},
                                                          .usePreviousStart = true});
}

void DailyMissionsScreen::OnPointLanded() {
    PlaySound(SndId::AddCurrency);
    if (++flyingItemsDone < flyingItemsAmount) return ShowPoints(std::min(incrementMissionPointsFrom + flyingItemsDone, newPoints));
    flyingItemsAmount = 0;
    ShowMeter();
}

void DailyMissionsScreen::ClaimGlobalReward() {
    if (!FlyingObjectsFinished() || !DailyMissionsManager::Instance().ClaimMeter()) return;
    UserDataManager::Instance().Save();
    ShowMissions();   // which may be claimed again
    RewardsViewManager::Instance().ShowBoosterPackPrizeScreen();
}

// --- new ones, and out ---

void DailyMissionsScreen::RefreshMissions() {
    if (!DailyMissionsManager::Instance().HasRoomForNewMissions()) return Toast::Show(Text("Missions", "ClaimFirst"));
    AskToBuy({.title = Text("Missions", "GetMoreMissions"),
              .text = Text("Missions", "GetMoreMissionsPopupDesc"),
              .gems = GameConstants::refreshMissionsCost},
             {this, [this] {
                  if (!DailyMissionsManager::Instance().BuyNewMissions()) return Toast::Show(Text("Missions", "NoOthers"));
                  PlaySound(SndId::Purchase);
                  UserDataManager::Instance().Save();
                  ShowMissions();
              }});
}

void DailyMissionsScreen::OnClose() {
    if (FlyingObjectsFinished()) NorlUIManager::Instance()->ExecuteTransition({.name = "back"});
}

bool DailyMissionsScreen::OnBackKey() {
    OnClose();
    return true;
}

// --- over a match ---

void MissionsPauseScreen::Describe(Fields<MissionsPauseScreen>& f) {
    f.Base<MissionsScreenBase>();
    f.Operation("OnCloseClicked", &MissionsPauseScreen::OnCloseClicked);
}

void MissionsPauseScreen::OnCloseClicked() { NorlUIManager::Instance()->DeactivateGUI(GUIName); }

// --- the way there ---

void MissionMenuButton::Describe(Fields<MissionMenuButton>& f) {
    using M = MissionMenuButton;
    f("missionButtonLayout", &M::missionButtonLayout).Required();
    f("notificationValueText", &M::notificationValueText).Required();
    f("progressBarImage", &M::progressBarImage).Required();
    f.Operation("Open", &M::Open);
}

void MissionMenuButton::Open() { NorlUIManager::Instance()->ExecuteTransition({.name = "missionsscreen"}); }

void MissionMenuButton::Refresh() {
    if (!UserDataManager::Instance().UserDataInfo()) return;
    progressBarImage->SetValue(static_cast<float>(Profile().missionGlobalProgress) / DailyMissionsManager::GLOBAL_POINTS);
    const int ready = DailyMissionsManager::Instance().GetMissionsReadyToClaim() + ChallengesManager::Instance().GetChallengeToClaim();
    missionButtonLayout->LoadFromLayout(ready > 0 ? "Active" : "Normal");
    notificationValueText->SetText(Format("{0}", ready));
}

void ChallengesAndMissionsButtons::Describe(Fields<ChallengesAndMissionsButtons>& f) {
    f("missionMenuButton", &ChallengesAndMissionsButtons::missionMenuButton).Required();
    f("menuTransition", &ChallengesAndMissionsButtons::menuTransition).Required();
}

void ChallengesAndMissionsButtons::ShowFullBar() { NorlUIManager::Instance()->ActivateGUI({.name = GUIName}); }

void ChallengesAndMissionsButtons::Leave() {
    auto* ui = NorlUIManager::IfAny();
    auto* tiles = ui ? ui->GetActiveGUIComponent<ChallengesAndMissionsButtons>(GUIName) : nullptr;
    if (tiles) tiles->menuTransition->StartOutroTransition();
}

void ChallengesAndMissionsButtons::CloseScreen() {
    auto* ui = NorlUIManager::IfAny();
    NorlUI* gui = ui ? ui->GetActiveGUI(GUIName) : nullptr;
    if (!gui) return;
    gui->DestroyOnHide = true;
    ui->DeactivateGUI(GUIName);
}

void ChallengesAndMissionsButtons::ShowWithMenuTransition() {
    menuTransition->Reset();
    menuTransition->StartIntroTransition(true);
}

void ChallengesAndMissionsButtons::HideFromMenu() { menuTransition->SetIntroInitialFrame(); }

}   // namespace korvanta
