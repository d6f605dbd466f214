/*
 * Shows a badge if at least one event is visible, started and within the user's level. The count
 * is taken in OnStart, so a level gained afterwards does not change the badge by itself.
 */
#include "game/career/events/event_badge_manager.h"

#include <algorithm>

#include "engine/scene/value_types.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/career/events/events_master_list.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"

namespace korvanta {

void EventBadgeManager::Describe(Fields<EventBadgeManager>& f) {
    f("notificationGO", &EventBadgeManager::notificationGO).Required();
    f("notificationLabel", &EventBadgeManager::notificationLabel).Required();
}

void EventBadgeManager::OnStart() {
    notificationGO->SetActive(GetNewEventCount() > 0);
    notificationLabel->SetText(BADGE_SYMBOL);
}

int EventBadgeManager::GetNewEventCount() {
    const auto profile = UserDataManager::Instance().UserDataInfo();
    // No profile counts as no events, which keeps the badge hidden.
    if (!profile) return 0;
    return static_cast<int>(std::ranges::count_if(EventsMasterList::Instance().Entries(), [&](const auto& row) {
        // The level limit is inclusive: level 5 passes a minimum of 5.
        return row->visible && row->minUserLevel <= profile->userLevel && EventChallengeManager::IsEventStarted(*row);
    }));
}

}   // namespace korvanta
