/*
 * Makes the component types for missions, rewards, results, leaderboard and level-up known to
 * ComponentType, with one Register call for each class. The calls take nothing from each other and
 * keep no result.
 */
#include "game/progress/register.h"

#include "engine/scene/component.h"
#include "game/progress/leaderboard_screen.h"
#include "game/progress/level_up_screen.h"
#include "game/progress/missions/daily_missions_screen.h"
#include "game/progress/missions/match_mission_item.h"
#include "game/progress/missions/mission_item.h"
#include "game/progress/missions/mission_notification_screen.h"
#include "game/progress/result_panels.h"
#include "game/progress/result_screen.h"
#include "game/progress/rewards/daily_reward_screen.h"
#include "game/progress/rewards/gift_console.h"
#include "game/progress/rewards/prize_screen.h"
#include "game/progress/rewards/reward_element.h"
#include "game/progress/rewards/start_announcements.h"
#include "game/progress/rewards/start_up_gifts_manager.h"
#include "game/progress/rewards/untold_rewards.h"

namespace korvanta {

// A new component of this part of the game needs a line here and the header that declares it; one
// header can serve several, as result_panels.h does. Managers derived from Singleton, such as
// ProgressManager and MissionsNotificationsManager, are not listed, whereas IncentiveManager and
// StartUpGiftsManager are registered like any screen.
void RegisterProgress() {
    ComponentType::Register<ChallengesAndMissionsButtons>();
    ComponentType::Register<DailyMissionsScreen>();
    ComponentType::Register<DailyRewardDetails>();
    ComponentType::Register<DailyRewardItem>();
    ComponentType::Register<DailyRewardScreen>();
    ComponentType::Register<FacebookHintPopup>();
    ComponentType::Register<GiftCodeSlot>();
    ComponentType::Register<GiftConsoleBox>();
    ComponentType::Register<IncentiveManager>();
    ComponentType::Register<MatchMissionItem>();
    ComponentType::Register<RateUsPopup>();
    ComponentType::Register<MissionItem>();
    ComponentType::Register<MissionMenuButton>();
    ComponentType::Register<MissionsPauseScreen>();
    ComponentType::Register<MissionNotificationScreen>();
    ComponentType::Register<RewardElement>();
    ComponentType::Register<RewardsMatchPanel>();
    ComponentType::Register<LeaderboardItem>();
    ComponentType::Register<LeaderboardScreen>();
    ComponentType::Register<LevelUpScreen>();
    ComponentType::Register<PageDot>();
    ComponentType::Register<MatchNewsPopup>();
    ComponentType::Register<PrizeScreen>();
    // This row item and the two panels after it name their layout fields in the Describe methods
    // of result_panels.cpp.
    ComponentType::Register<ResultMissionItem>();
    ComponentType::Register<ResultMissionsPanel>();
    ComponentType::Register<ResultRewardsPanel>();
    ComponentType::Register<ResultScreen>();
    ComponentType::Register<UnlockListItem>();
    ComponentType::Register<StartUpGiftsManager>();
}

}   // namespace korvanta
