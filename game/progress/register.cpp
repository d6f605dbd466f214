#include "game/progress/register.h"

#include "engine/scene/component.h"
#include "game/progress/match_mission_item.h"
#include "game/progress/mission_notification_screen.h"
#include "game/progress/prize_screen.h"
#include "game/progress/reward_element.h"
#include "game/progress/start_up_gifts_manager.h"

namespace korvanta {

void RegisterProgress() {
    ComponentType::Register<MatchMissionItem>();
    ComponentType::Register<MissionNotificationScreen>();
    ComponentType::Register<RewardElement>();
    ComponentType::Register<RewardsMatchPanel>();
    ComponentType::Register<PrizeScreen>();
    ComponentType::Register<StartUpGiftsManager>();
}

}   // namespace korvanta
