#include "game/data/save/user_session_data.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/clock.h"
#include "game/core/cheats.h"
#include "game/data/catalog/daily_rewards_entry.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/net/date_time_manager.h"
#include "game/progress/rewards/daily_rewards_master_list.h"
#include "game/progress/rewards/rewards_data_manager.h"

namespace korvanta {

// As they were given, and from today on as the catalog has them now. In place of a ball that the club has already stand the
// coins that it brings.
static void LoadRewards(UserSessionData& session) {
    const auto& calendars = DailyRewardsMasterList::Instance();
    auto days = calendars.GetRewardsForCalendar(session.currentCalendar);
    if (days.empty()) {   // a newer table numbers them otherwise: another one goes on from the same day
        session.lastCalendar = session.currentCalendar = calendars.GetRandomCalendar(session.currentCalendar);
        days = calendars.GetRewardsForCalendar(session.currentCalendar);
    }
    for (std::size_t i = 0; i < days.size(); ++i) {
        auto& day = days[i];
        if (std::cmp_less(i, session.currentRewardIndex)) {
            if (i < session.rewards.size() && session.rewards[i]) day = session.rewards[i];
        } else {
            const Prize prize = RewardsDataManager::ForThisClub({day->rewardType, day->prizeId, day->amount});
            day = std::make_shared<DailyRewardsEntry>(*day);
            day->rewardType = prize.type, day->prizeId = prize.id, day->amount = prize.amount;
        }
    }
    session.rewards = std::move(days);
}

// The player's calendar waits for whole tables.
static bool HasCalendars() { return GameConstants::maxRewardsNumber > 0 && !DailyRewardsMasterList::Instance().Entries().empty(); }

void UserSessionData::OnNewSession() {
    ++sessionNumber;
    sessionTimeStart = GameNow().Ticks();
    if (!HasCalendars()) return LeaveRewardForLater();   // it waits for them, too
    if (currentCalendar == -1 || currentRewardIndex >= GameConstants::maxRewardsNumber) ResetCalendar();
    else LoadRewards(*this);
    if (sessionNumber >= 1 && IsTimeForAReward()) GiveDailyReward();
    lastSessionTicks = std::max(lastSessionTicks, GameNow().Ticks());
}

void UserSessionData::LeaveRewardForLater() {
    const DateTime now = GameNow(), yesterday(now.Date().Ticks() - 1);
    lastVisitTicks = now.Ticks();
    lastSessionTicks = std::max(lastSessionTicks, std::min(yesterday, now.AddHours(-GameConstants::minTimeBetweenRewards)).Ticks());
}

void UserSessionData::ResetCalendar() {
    lastCalendar = currentCalendar = DailyRewardsMasterList::Instance().GetRandomCalendar(lastCalendar);
    currentRewardIndex = 0;
    LoadRewards(*this);
}

// The pause counts from the last start of the game, not from the last reward.
bool UserSessionData::IsTimeForAReward() {
    if (!HasCalendars()) return false;
    const DateTime now = GameNow();
    // After a flight westwards it is yesterday again, and the same day shall not bring its reward twice. No flight is longer.
    constexpr int kMostHoursBetweenZones = 26;
    if (DateTime(lastSessionTicks) > now.AddHours(kMostHoursBetweenZones)) lastSessionTicks = now.Ticks();
    const DateTime last(lastSessionTicks);
    if (last >= now || now.Date() <= last.Date()) return false;
    const double hours = (now - last).TotalHours();
    if (hours < GameConstants::minTimeBetweenRewards) return false;
    const double away = (now - std::max(last, DateTime(lastVisitTicks))).TotalHours();
    if (away > GameConstants::maxTimeBetweenRewards && currentRewardIndex > 0) ResetCalendar();   // one that has just begun stays
    return true;
}

void UserSessionData::GiveDailyReward() {
    // A calendar with fewer days than the constants say is used up at its end.
    if (static_cast<std::size_t>(currentRewardIndex) >= rewards.size()) ResetCalendar();
    if (rewards.empty()) return;
    lastDailyRewardGiven = rewards[currentRewardIndex];
    RewardsDataManager::Instance().AddReward(lastDailyRewardGiven->rewardType, lastDailyRewardGiven->prizeId, lastDailyRewardGiven->amount);
    mustShowDailyRewards = true;
    ++currentRewardIndex;
}

void UserSessionData::ForceDailyReward() {
    if (!Cheats::IsCheatsOn()) return;
    if (currentCalendar == -1 || currentRewardIndex >= GameConstants::maxRewardsNumber) ResetCalendar();
    GiveDailyReward();
}

void UserSessionData::AddSessionTime() {
    const std::int64_t now = Clock::LocalNow().Ticks();
    if (sessionTimeStart > 0) sessionsTimeAccum += std::nearbyint(TimeSpan{now - sessionTimeStart}.TotalSeconds() * 100) / 100;
    sessionTimeStart = now;
}

}   // namespace korvanta
