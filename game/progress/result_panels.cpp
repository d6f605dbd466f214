/*
 * Fills and animates two panels shown after a match: the missions with their stars, and the
 * rewards with the prizes that follow. The missions panel compares what was done before play with
 * the profile as it is now; Initialize draws the older part, and Show reveals the rest. The
 * rewards panel takes its elements from a pool in Init, lets money fly to the top bar after Show,
 * then steps through prizesToShow until none is left and GoOn calls onAllShown. In both, the
 * filling step must come before Show.
 */
#include "game/progress/result_panels.h"

#include <algorithm>
#include <optional>

#include "engine/base/enums.h"
#include "engine/base/text.h"
#include "engine/scene/routine.h"
#include "engine/scene/value_types.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/core/audio_manager.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/pool.h"
#include "game/core/string_util.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/profile_records.h"
#include "game/data/save/user_data_info.h"
#include "game/match/flow/start_match_info.h"
#include "game/progress/missions/mission_master_lists.h"
#include "game/progress/missions/missions_localization_manager.h"
#include "game/progress/rewards/reward_element.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/progress/rewards/rewards_view_manager.h"
#include "game/store/topbar/top_bar_screen.h"
#include "game/store/topbar/ui_flying_objects.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

// --- a mission ---

void ResultMissionItem::Describe(Fields<ResultMissionItem>& f) {
    using R = ResultMissionItem;
    f("missionsText", &R::missionsText).Required(), f("missionsAccumText", &R::missionsAccumText).Required();
    f("marks", &R::marks).Required();
}

void ResultMissionItem::Show(const std::string& description) {
    missionsText->SetTags({description});
    marks->LoadFromLayout("OPEN");
}

void ResultMissionItem::ShowDone() { marks->LoadFromLayout("DONE"); }

void ResultMissionItem::ShowFailed(const std::string& progress) {
    // Progress such as "3/10" picks the layout for missions that add up over matches; an empty
    // text means a plain failure.
    marks->LoadFromLayout(progress.empty() ? "FAILED" : "ACCUMULATIVE");
    if (!progress.empty()) missionsAccumText->SetTags({progress});
}

// --- all missions ---

void ResultMissionsPanel::Describe(Fields<ResultMissionsPanel>& f) {
    using R = ResultMissionsPanel;
    f("missionsItems", &R::missionsItems), f("missionStarTransition", &R::missionStarTransition);
    f("starPlaces", &R::starPlaces);
}

void ResultMissionsPanel::Initialize() {
    const bool isCareer = StartMatchInfo::tournamentSelected && NodesMapManager::IsAvailable();   // else there is but one star
    const auto before = isCareer ? NodesMapManager::Instance()->GetNodeDataBeforePlay() : NodesMapManager::NodeDataBeforePlay();
    amountStarsShown = 0;
    // DONE also serves the rows that stay hidden: SetState is not called for them, so they add no
    // star, and ShowMissionsRecentlyCompleted passes over them.
    missionStates.assign(missionsItems.size(), MissionState::DONE);
    progress.assign(missionsItems.size(), "");
    for (const auto& row : missionsItems) row->Owner().SetActive(false);

    missionsItems[0]->Owner().SetActive(true);
    missionsItems[0]->Show(Text("Missions", "WIN_MATCH_DESC"));
    const bool isWon = StartMatchInfo::goalsTeam1 > StartMatchInfo::goalsTeam2;
    // A win from an earlier match shows at once; a new one waits as ACCOMPLISHED for its star.
    SetState(0, before.wasWon ? MissionState::DONE : isWon ? MissionState::ACCOMPLISHED : MissionState::FAILURE);
    const auto missions = before.node ? before.node->GetMissions() : std::vector<std::string>();
    // Row 0 belongs to the win, so with three rows at most two missions are added, in rows 1 and
    // 2. The panel needs at least one row, as size() - 1 would wrap around for none.
    for (std::size_t i = 0; i < std::min(missions.size(), missionsItems.size() - 1); ++i) AddMission(i + 1, missions[i]);

    for (std::size_t i = 0; i < missionStarTransition.size(); ++i) {
        const auto& star = missionStarTransition[i];
        // Stars light by count and not by row: if rows 0 and 2 were done before, stars 0 and 1 are
        // lit. starPlaces and missionsItems need an entry for each star.
        star->Owner().SetActive(i < amountStarsShown);
        if (i < amountStarsShown) star->SetIntroFinalFrame();
        starPlaces[i]->SetActive(missionsItems[i]->Owner().IsActiveSelf());
    }
}

void ResultMissionsPanel::AddMission(std::size_t row, const std::string& id) {
    const auto mission = MatchMissionsMasterList::Instance().GetEntryById(id);
    // An unknown mission, or one above the user's level, leaves its row hidden.
    if (!mission || Profile().userLevel < mission->userLevelRequired) return;
    missionsItems[row]->Owner().SetActive(true);
    missionsItems[row]->Show(MissionsLocalizationManager::GetMissionDescription(*mission));
    const auto& before = NodesMapManager::Instance()->GetNodeDataBeforePlay().missionsDone;
    // An id in the list from before play is old news; one found only in the profile's completed
    // list was earned since and still gets its animation.
    if (std::ranges::count(before, id) > 0) return SetState(row, MissionState::DONE);
    const bool isDone = std::ranges::count(Profile().matchMissionsCompleted, id) > 0;
    SetState(row, isDone ? MissionState::ACCOMPLISHED : MissionState::FAILURE);
    if (isDone || !mission->isAccumulative) return;
    const auto record = std::ranges::find_if(Profile().missionsData, [&id](const auto& one) { return SameId(one->entryId, id); });
    // Without a record, a fresh one is made from the mission's definition. A previusProgress of 3
    // with 10 required gives "3/10".
    const MissionProgressData reached = record != Profile().missionsData.end() ? **record : MissionProgressData(*mission);
    progress[row] = Format("{0}/{1}", reached.previusProgress, reached.progressRequired);
}

void ResultMissionsPanel::SetState(std::size_t row, MissionState state) {
    missionStates[row] = state;
    // The other states wait for ShowMissionsRecentlyCompleted, which counts the star of an
    // ACCOMPLISHED row itself.
    if (state != MissionState::DONE) return;
    missionsItems[row]->ShowDone();
    ++amountStarsShown;
}

void ResultMissionsPanel::Show() {
    Owner().SetActive(true);
    ShowMissionsRecentlyCompleted();
}

// All at once; the stars pop close behind each other, so that each is heard.
void ResultMissionsPanel::ShowMissionsRecentlyCompleted() {
    constexpr float kFirst = 0.35f, kEach = 0.22f;   // seconds
    float wait = kFirst;
    for (std::size_t i = 0; i < missionStates.size(); ++i) {
        // The exchange leaves DONE behind, so a second Show does not play the same news again.
        const MissionState state = std::exchange(missionStates[i], MissionState::DONE);
        if (state == MissionState::DONE) continue;
        if (state == MissionState::FAILURE) {
            missionsItems[i]->ShowFailed(progress[i]);
            continue;
        }
        missionsItems[i]->ShowDone();
        // The counter moves on now and not in the delayed call, so each row gets a star of its
        // own. With one star lit and two rows newly done, star 1 comes after 0.35 seconds and star
        // 2 after 0.57.
        const auto& star = missionStarTransition[amountStarsShown++];
        Delay(wait, this, [star] {
            star->Owner().SetActive(true);
            star->Reset();
            star->StartIntroTransition(true);
            PlaySound(SndId::MiniPrizeDing);
        });
        wait += kEach;
    }
}

// --- rewards ---

void ResultRewardsPanel::Describe(Fields<ResultRewardsPanel>& f) { f("rewardsParent", &ResultRewardsPanel::rewardsParent).Required(); }

void ResultRewardsPanel::Init() {
    ReturnPoolObjects();
    prizesToShow.clear();
    const auto& rewards = RewardsDataManager::Instance().recentMatchRewards;
    // Both are indexes into recentMatchRewards, which must keep its order until ShowNextPrize has
    // used them. A pack that is also one-time counts as once, and once is shown before pack.
    std::optional<std::size_t> once, pack;
    for (std::size_t i = 0; i < rewards.size(); ++i) {
        if (rewards[i].oneTime) once = i;
        else if (RewardsDataManager::IsBoosterPack(rewards[i].prizeType)) pack = i;
        PooledObject* taken = TakeFromPool(RewardsMatchPanel::ELEMENT, rewardsParent->Owner());
        if (!taken) continue;
        taken->Owner().Get<RewardElement>()->InitWithInfo(rewards[i].prizeType, rewards[i].amountOrId, rewards[i].oneTime);
        poolObjects.emplace_back(taken);
    }
    for (const auto& one : {once, pack})
        if (one) prizesToShow.push_back(*one);
}

void ResultRewardsPanel::Show() {
    constexpr float kReading = 0.6f, kMoneyFlies = 2.2f;   // seconds
    Owner().SetActive(true);
    Delay(0, this, [this] { FlyMoney(); });   // where the rewards stand is known then
    Listen<&ResultRewardsPanel::OnPrizeScreenClosed>(*this);
    // Only SKULLIES and GEMS lengthen the pause, from 0.6 to 2.2 seconds.
    const bool hasMoney = std::ranges::any_of(RewardsDataManager::Instance().recentMatchRewards, [](const auto& reward) {
        return reward.prizeType == PrizeItemType::SKULLIES || reward.prizeType == PrizeItemType::GEMS;
    });
    Delay(hasMoney ? kMoneyFlies : kReading, this, [this] { GoOn(); });
}

// It is the club's since the whistle: the counters step back, and what this match gave flies in.
void ResultRewardsPanel::FlyMoney() {
    auto* bar = NorlUIManager::Instance()->GetActiveGUIComponent<TopBarScreen>(TopBarScreen::GUIName);
    const auto& rewards = RewardsDataManager::Instance().recentMatchRewards;
    if (!bar) return;
    for (const auto& counter : {bar->skulliesCounter, bar->gemsCounter, bar->xpBoostCounter}) {
        int gained = 0;
        for (std::size_t i = 0; i < std::min(rewards.size(), poolObjects.size()); ++i) {
            if (!counter->IsSameType(rewards[i].prizeType)) continue;
            // Rewards of 30 and 20 for one counter give 50, so with a real value of 500 it starts
            // from 450. An amount that is no number adds 0.
            gained += static_cast<int>(ParseInteger(rewards[i].amountOrId).value_or(0));
            if (poolObjects[i] && UIFlyingObjectsManager::IsAvailable())
                UIFlyingObjectsManager::Instance()->SetInitialPosition(*poolObjects[i]->Owner().Get<Rect>());
        }
        counter->Refresh();
        if (gained > 0) counter->ForceFlyingObjects(counter->RealValue() - gained);
    }
}

bool ResultRewardsPanel::ShowNextPrize() {
    // Drops a GoOn still waiting from Show, which would otherwise ask for a further prize.
    CancelDelays(*this);
    if (prizesToShow.empty()) {
        StopListening<&ResultRewardsPanel::OnPrizeScreenClosed>(*this);
        return false;
    }
    // A copy, so the prize stays valid even if the list changes while its screen opens. Its index
    // is removed before the screen is shown, so the next call finds the next prize.
    const RecentMatchRewards prize = RewardsDataManager::Instance().recentMatchRewards.at(prizesToShow.front());
    prizesToShow.erase(prizesToShow.begin());
    const bool isPack = RewardsDataManager::IsBoosterPack(prize.prizeType);
    // A pack that comes once has been opened at once; all others wait in a slot.
    const RewardType from = prize.oneTime && isPack ? RewardType::GENERIC : RewardType::DIALOG_REWARD;
    // A pack is passed on by the name of its prizeType, other prizes by their amountOrId.
    RewardsViewManager::Instance().ShowPrizeScreen(from, prize.prizeType,
                                                   isPack ? std::string(EnumName(prize.prizeType)) : prize.amountOrId, 0, 0);
    return true;
}

void ResultRewardsPanel::GoOn() {
    if (!ShowNextPrize()) onAllShown();
}

void ResultRewardsPanel::ReturnPoolObjects() { ReturnToPool(poolObjects); }

}   // namespace korvanta
