/*
 * Turns reported mission progress into banners, one after another. Reported ids gather in
 * missionsToShow until ShowNotifications picks a single mission from them, puts it at the end of
 * notificationsQueue and clears the ids. ShowNext takes from the front of that queue only while no
 * banner is up, and the banner's close event calls it again, so the queue drains by itself once
 * Initialize has bound that event.
 */
#include "game/progress/missions/missions_notifications_manager.h"

#include <limits>

#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/progress/missions/held_missions.h"
#include "game/progress/missions/match_missions_manager.h"
#include "game/progress/missions/mission_notification_screen.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

void MissionsNotificationsManager::Initialize() {
    MissionNotificationScreen::onCloseEvent = {this, &MissionsNotificationsManager::ShowNext};
}

// Held missions come before those of the match. With ignoreMatchMissions set, a held MATCH_MISSION
// gives null as well, and the match's own list is not asked.
static std::shared_ptr<MissionProgressData> Find(std::string_view id, bool ignoreMatchMissions) {
    const auto held = GetMissionProgressData(Profile(), id);
    if (held) return ignoreMatchMissions && held->missionType == MissionType::MATCH_MISSION ? nullptr : held;
    return ignoreMatchMissions ? nullptr : MatchMissionsManager::Instance().GetMissionProgressData(id);
}

void MissionsNotificationsManager::ShowNotifications(bool ignoreMatchMissions) {
    if (const auto mission = CalculateMissionToShow(ignoreMatchMissions)) notificationsQueue.push_back(mission);
    missionsToShow.clear();
    ShowNext();   // which may still wait since a change of scene took the banner before it away
}

// Entries can grow old while they wait. The comparison is by pointer: one whose id now leads to
// another object, or to none, is dropped.
void MissionsNotificationsManager::ShowNext() {
    if (Ask(&NorlUIManager::IsActive, MissionNotificationScreen::GUIName)) return;
    // Another match or day has others, and what was claimed is no news.
    std::erase_if(notificationsQueue, [](const auto& waiting) { return waiting->claimed || Find(waiting->entryId, false) != waiting; });
    if (notificationsQueue.empty()) return;
    const auto next = notificationsQueue.front();
    notificationsQueue.pop_front();
    MissionNotificationScreen::Show(next);
}

// --- the choice ---

std::shared_ptr<MissionProgressData> MissionsNotificationsManager::CalculateMissionToShow(bool ignoreMatchMissions) {
    std::shared_ptr<MissionProgressData> chosen;
    int currentTotalSteps = std::numeric_limits<int>::max();
    for (const auto& id : missionsToShow) {
        const auto mission = Find(id, ignoreMatchMissions);
        if (!mission) continue;
        // A finished mission skips the step tests. An unfinished one must reach a step above
        // lastMilestone, which is then stored so that the same step is not chosen twice.
        if (!mission->completed && mission->progress != mission->progressRequired) {
            const int step = GetStepToShow(mission->progressRequired, mission->progress);
            if (step == -1 || mission->lastMilestone >= step || mission->progressRequired >= currentTotalSteps) continue;
            mission->lastMilestone = step;
        }
        currentTotalSteps = mission->progressRequired;
        chosen = mission;
    }
    return chosen;
}

// Example: 3 of 10 is a share of 0.3; 10 falls in the row up to 20, whose first band runs from
// above 0.25 to 0.45, so the step is 1. 5 of 10 lies between the bands and gives -1, 6 of 10 gives
// 2.
int MissionsNotificationsManager::GetStepToShow(int totalSteps, int currentProgress) {
    struct Band {
        float above, upTo;
    };
    static const struct {
        int upTo;
        std::vector<Band> bands;
    } steps[] = {{8, {{0.45f, 0.6f}}},
                 {20, {{0.25f, 0.45f}, {0.55f, 0.75f}}},
                 {40, {{0.2f, 0.3f}, {0.4f, 0.6f}, {0.7f, 0.85f}}},
                 {60, {{0.15f, 0.25f}, {0.35f, 0.45f}, {0.55f, 0.65f}, {0.75f, 0.85f}}},
                 {std::numeric_limits<int>::max(), {{0.1f, 0.2f}, {0.25f, 0.35f}, {0.5f, 0.6f}, {0.65f, 0.75f}, {0.8f, 0.9f}}}};
    if (currentProgress == 1) return 0;
    const float share = static_cast<float>(currentProgress) / static_cast<float>(totalSteps);
    for (const auto& [upTo, bands] : steps) {
        if (totalSteps > upTo) continue;
        for (std::size_t i = 0; i < bands.size(); ++i)
            if (share > bands[i].above && share <= bands[i].upTo) return static_cast<int>(i) + 1;
        break;
    }
    return -1;
}

}   // namespace korvanta
