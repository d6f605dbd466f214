#include "game/progress/missions/match_mission_item.h"

#include "engine/scene/value_types.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/profile_records.h"
#include "game/data/save/user_data_info.h"
#include "game/match/flow/match_manager.h"
#include "game/progress/missions/match_missions_manager.h"
#include "game/progress/missions/mission_master_lists.h"
#include "game/progress/missions/missions_localization_manager.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

void MatchMissionItem::Describe(Fields<MatchMissionItem>& f) {
    using M = MatchMissionItem;
    f("descriptionText", &M::descriptionText).Required(), f("progressText", &M::progressText).Required();
    f("levelRequiredText", &M::levelRequiredText).Required();
    f("medalGO", &M::medalGO).Required(), f("progressGO", &M::progressGO).Required(), f("blockerGO", &M::blockerGO).Required();
    f("bar", &M::bar).Required();
}

void MatchMissionItem::Show(const std::string& description, bool completed) {
    descriptionText->SetTags({description});
    medalGO->SetActive(completed);
    progressGO->SetActive(false);
    blockerGO->SetActive(false);
}

void MatchMissionItem::InitWithWinMatch(bool completed) { Show(Text("MatchMissions", "WinTheMatch"), completed); }

void MatchMissionItem::InitWithEntry(const MatchMissionsEntry& missionEntry) {
    const UserDataInfo& profile = Profile();
    if (profile.userLevel < missionEntry.userLevelRequired) {
        Show("", false);
        blockerGO->SetActive(true);
        levelRequiredText->SetTags({missionEntry.userLevelRequired});
        return;
    }
    const bool isDone = std::ranges::count(profile.matchMissionsCompleted, missionEntry.Id) > 0;
    Show(MissionsLocalizationManager::GetMissionDescription(missionEntry), isDone);
    if (!isDone && missionEntry.isAccumulative) ShowProgress(missionEntry);
}

// Within a match it counts on; before and after it what is saved holds.
void MatchMissionItem::ShowProgress(const MatchMissionsEntry& missionEntry) {
    const bool isInMatch = MatchManager::IsReady() && MatchManager::Instance()->GetMatchStateType() != MatchStateType::TimeOver;
    std::shared_ptr<MissionProgressData> record;
    if (isInMatch) {
        record = MatchMissionsManager::Instance().GetMissionProgressData(missionEntry.Id);
    } else {
        const auto& saved = Profile().missionsData;
        const auto found = std::ranges::find_if(saved, [&](const auto& one) { return one->entryId == missionEntry.Id; });
        if (found != saved.end()) record = *found;
    }
    if (!record) record = std::make_shared<MissionProgressData>(missionEntry);
    const int progress = isInMatch ? record->progress : record->previusProgress;
    progressGO->SetActive(true);
    progressText->SetTags({progress, record->progressRequired});
    bar->SetValue(static_cast<float>(progress) / static_cast<float>(std::max(record->progressRequired, 1)));
}

}   // namespace korvanta
