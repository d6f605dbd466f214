/*
 * Registers three script commands that put missions, mission points and daily rewards into a
 * wanted state. Each handler changes the profile directly; an empty answer means success, while a
 * text says what is wrong or shows the expected form. Without a profile they all answer with that
 * form.
 */
#include "game/progress/script_commands.h"

#include <algorithm>
#include <string>
#include <vector>

#include "engine/base/text.h"
#include "engine/loop/loop.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/profile_records.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_session_data.h"
#include "game/progress/missions/mission_notification_screen.h"
#include "game/progress/rewards/daily_reward_screen.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

using Words = std::vector<std::string>;

// mission 1 done, mission challenge 3, and mission 2 told: its banner comes.
static std::string SetMission(const Words& words) {
    const auto profile = UserDataManager::Instance().UserDataInfo();
    if (words.size() != 2 || !profile) return "it is: mission 1 done";
    const bool isChallenge = words[0] == "challenge";
    // Counts down over missions of the wanted type: 2 falls to 1 at the first and to 0 at the
    // second, which is taken. A word that is no number counts as 1.
    auto left = isChallenge ? 1 : ParseInteger(words[0]).value_or(1);
    for (const auto& mission : profile->missionsData) {
        if (mission->missionType != (isChallenge ? MissionType::CHALLENGE : MissionType::DAILY_MISSION) || --left > 0) continue;
        if (words[1] == "told") return MissionNotificationScreen::Show(mission), "";
        mission->claimed = words[1] == "claimed";
        mission->completed = mission->claimed || words[1] == "done";
        // "mission 1 3" sets a progress of 3 and takes back both done and claimed; those two words
        // fill it up to what is required.
        const int amount = mission->completed ? mission->progressRequired : static_cast<int>(ParseInteger(words[1]).value_or(0));
        mission->progress = mission->previusProgress = amount;
        UserDataManager::Instance().Save(false);
        return "";
    }
    return "there is no such mission";
}

static std::string SetMeter(const Words& words) {
    const auto points = words.size() == 1 ? ParseInteger(words[0]) : std::nullopt;
    if (!points || !UserDataManager::Instance().UserDataInfo()) return "it is: meter 85";
    UserDataManager::Instance().UserDataInfo()->missionGlobalProgress = static_cast<std::int32_t>(*points);
    return "";
}

// As if the calendar had come to its sixth day; "day 6 large" shows that day alone.
static std::string ShowDay(const Words& words) {
    const bool isLarge = words.size() == 2 && words[1] == "large";
    // 0 stands for every wrong form, since days count from 1; the test below then answers with the
    // usage.
    const std::int64_t day = words.size() == 1 || isLarge ? ParseInteger(words[0]).value_or(0) : 0;
    const auto profile = UserDataManager::Instance().UserDataInfo();
    if (day < 1 || !profile) return "it is: day 6, or day 6 large";
    auto& session = *profile->userSessionData;
    // The index counts from 0: day 6 sets 5, and it must be set before the reward is given.
    session.currentRewardIndex = static_cast<std::int32_t>(day) - 1;
    session.GiveDailyReward();
    // A day past the end of the list has no details to show and opens the whole DailyRewards
    // screen instead.
    if (isLarge && static_cast<std::size_t>(day) <= session.rewards.size()) {
        DailyRewardDetails::Show(session.rewards[static_cast<std::size_t>(day) - 1], static_cast<int>(day));
        return "";
    }
    NorlUIManager::Instance()->ActivateGUI({.name = "DailyRewards"});
    return "";
}

void AddProgressScriptCommands() {
    engine::AddScriptCommand("mission", engine::ScriptCommandKind::Once, SetMission);
    engine::AddScriptCommand("day", engine::ScriptCommandKind::Once, ShowDay);
    engine::AddScriptCommand("meter", engine::ScriptCommandKind::Once, SetMeter);
}

}   // namespace korvanta
