#include "game/progress/missions/mission_checker.h"

#include <algorithm>
#include <span>

#include "engine/base/log.h"
#include "game/data/save/profile_records.h"
#include "game/match/flow/match_statistics.h"
#include "game/match/hud/scoreboard.h"
#include "game/progress/missions/mission_master_lists.h"
#include "game/progress/missions/missions_notifications_manager.h"
#include "game/progress/missions/restriction_checker.h"
#include "game/squad/cards/player_data_props.h"

namespace korvanta {

using Check = RestrictionChecker;
using Action = MissionActionTypes;
using Type = MissionRestrictionTypes;

std::shared_ptr<const MissionEntry> MissionChecker::FindEntry(const MissionProgressData& mission) {
    switch (mission.missionType) {
        case MissionType::MATCH_MISSION: return MatchMissionsMasterList::Instance().GetEntryById(mission.entryId);
        case MissionType::DAILY_MISSION: return DailyMissionsMasterList::Instance().GetEntryById(mission.entryId);
        case MissionType::CHALLENGE: return ChallengesMasterList::Instance().GetEntryById(mission.entryId);
    }
    return nullptr;
}

namespace {

// What a mission counts of the match's log: the actions of one side, or that there were none.
struct CountedActions {
    Action mission;
    MatchActionTypes action;
    TeamSide side = TeamSide::Team1;
    bool none = false;
};
constexpr CountedActions kCounted[] = {
    {Action::DRIBBLE_STEAL, MatchActionTypes::DRIBBLE_STEAL},
    {Action::DRIBBLE_FUN, MatchActionTypes::DRIBBLE_FUN},
    {Action::GOAL, MatchActionTypes::GOAL},
    {Action::GOAL_SHOTS, MatchActionTypes::GOAL_SHOT},
    {Action::INTERRUPT_SKILL_SHOT, MatchActionTypes::INTERRUPT_SKILL_SHOT},
    {Action::MAKE_PASSES, MatchActionTypes::PASS},
    {Action::INTERCEPT_PASSES, MatchActionTypes::PASS_INTERCEPTED},
    {Action::NO_GOAL, MatchActionTypes::PASS_INTERCEPTED, TeamSide::Team1, true},
    {Action::NO_INJURIES, MatchActionTypes::INJURY, TeamSide::Team1, true},
    {Action::MATCH_SUBSTITUTION, MatchActionTypes::SUBSTITUTION},
    {Action::NO_MATCH_SUBSTITUTION, MatchActionTypes::SUBSTITUTION, TeamSide::Team1, true},
    {Action::SKILL_SHOTS, MatchActionTypes::SKILL_SHOT},
    {Action::STEAL_BALL, MatchActionTypes::STEAL_BALL},
    {Action::KNOCK_DOWN, MatchActionTypes::PLAYER_KNOCK_DOWN},
    {Action::AVOID_KNOCK_DOWN, MatchActionTypes::PLAYER_KNOCK_DOWN, TeamSide::Team2, true},
    {Action::TACKLE_SWEEP, MatchActionTypes::TACKLE},
    {Action::TACKLE_SWEEP, MatchActionTypes::SWEEP},
    {Action::DONT_LOSE_BALL, MatchActionTypes::STEAL_BALL, TeamSide::Team2, true},
};

bool HasTarget(const MissionEntry& entry) { return entry.restrictions[0].type == Type::AMOUNT; }

// A target stands first and takes no part.
std::span<const MissionRestriction> Conditions(const MissionEntry& entry) {
    return std::span(entry.restrictions).subspan(HasTarget(entry) ? 1 : 0);
}

bool CompliesWithFixedRestrictions(const MissionEntry& entry) {
    return std::ranges::all_of(Conditions(entry), [](const auto& condition) {
        return !Check::IsFixed(condition) || Check::CheckRestriccionWithoutActions(condition);
    });
}

int CountValidActions(const MissionEntry& entry, MatchActionTypes type, TeamSide side) {
    return static_cast<int>(std::ranges::count_if(MatchStatistics::Instance().GetMatchActions(type), [&](const auto& action) {
        return action.teamSide == side && std::ranges::all_of(Conditions(entry), [&](const auto& condition) {
                   return Check::IsFixed(condition) || Check::CheckRestriccionWitActions(condition, action);
               });
    }));
}

bool IsOver() { return MatchStatistics::Instance().currentMatchResult != ClassicMatchResult::IN_PROGRESS; }

bool IsClearWin(const MissionEntry& entry) {
    const auto margin = std::ranges::find(entry.restrictions, Type::GOALS, &MissionRestriction::type);
    const auto& score = *Scoreboard::Instance();
    return IsOver() && Check::CheckAmountRestriccion(margin == entry.restrictions.end() ? entry.restrictions[0] : *margin,
                                                     score.GetTeam1Score() - score.GetTeam2Score());
}

bool IsMatchPlayed(const MissionEntry& entry) {
    const auto& passes = MatchStatistics::Instance().GetMatchActions(MatchActionTypes::PASS);
    const auto own = static_cast<int>(std::ranges::count(passes, TeamSide::Team1, &MatchActionData::teamSide));
    return IsOver() && std::ranges::all_of(entry.restrictions, [own](const auto& condition) {
               if (condition.type == Type::PLAYER_QUALITY) return Check::CheckAllPlayersQuality(condition, TeamSide::Team1);
               return condition.type != Type::PASSES || Check::CheckAmountRestriccion(condition, own);
           });
}

int CountInMatch(const MissionEntry& entry, bool complies) {
    switch (entry.actionType) {
        case Action::GOAL_DIFFERENCE: return IsClearWin(entry);
        case Action::MAKE_PASSES_UNINTERRUPTED: return MatchStatistics::Instance().MaxUninterruptedPasses();
        case Action::NO_OPPONENT_GOAL: return complies && Scoreboard::Instance()->GetTeam2Score() == 0;
        case Action::PLAY_MATCH: return complies && IsMatchPlayed(entry);
        default: break;
    }
    int count = 0;
    for (const auto& counted : kCounted) {
        if (counted.mission != entry.actionType) continue;
        const int actions = CountValidActions(entry, counted.action, counted.side);
        count += counted.none ? complies && actions == 0 : actions;
    }
    return count;
}

int CountAction(const MissionEntry& entry, const ManagerActionData& action) {
    const auto last = [&](Type type) {
        const auto found =
            std::find_if(entry.restrictions.rbegin(), entry.restrictions.rend(), [type](const auto& r) { return r.type == type; });
        return found == entry.restrictions.rend() ? nullptr : &*found;
    };
    switch (entry.actionType) {
        case Action::OPEN_BOOSTER_PACK: {
            const auto* kind = last(Type::BOOSTER_PACK_TYPE);
            return kind && Check::CheckBoosterPack(*kind, action.boosterPackType);
        }
        case Action::MINI_GAME_SCORE: {
            const auto* kind = last(Type::MINI_GAME_TYPE);
            const bool counts = kind && Check::CheckMiniGameType(*kind, action.miniGameType) &&
                                Check::CheckAmountRestriccion(entry.restrictions[0], action.amount);
            return counts ? action.amount : 0;
        }
        case Action::REACH_PLAYER_LEVEL:
            return action.playerData && Check::CheckAmountRestriccion(entry.restrictions[1], action.playerData->absLevel);
        case Action::SACRIFICE_PLAYER:
        case Action::GAIN_COINS:
        case Action::SPEND_COINS: return action.amount;
        case Action::LEVEL_UP_PLAYER:
        case Action::MAXIMIZE_PLAYER:
        case Action::HEAL_PLAYER:
        case Action::COLLECT_PLAYERS:
        case Action::COMPLETE_DAILY_MISSSION:
        case Action::FILL_MISSIONS_METER: return 1;
        default: return 0;
    }
}

void SetProgress(MissionProgressData& mission, int counted) {
    const int before = std::exchange(mission.progress, mission.previusProgress + counted);
    if (mission.progress != before && mission.progress != 0 && !mission.completed)
        MissionsNotificationsManager::Instance().NewMissionProgress(mission.entryId);
}

}   // namespace

void MissionChecker::CheckMissionOnMatch(MissionProgressData& mission) {
    const auto entry = FindEntry(mission);
    if (!entry) return;
    if (!Scoreboard::IsAvailable()) return Log::Error("Scoreboard it's not available");
    const bool complies = CompliesWithFixedRestrictions(*entry);
    SetProgress(mission, CountInMatch(*entry, complies));
    if (complies && IsTargetMet(*entry, mission.progress)) mission.completed = true;
}

bool MissionChecker::IsTargetMet(const MissionEntry& entry, int progress) {
    return HasTarget(entry) ? Check::CheckAmountRestriccion(entry.restrictions[0], progress) : progress > 0;
}

void MissionChecker::CheckMissionOnManager(MissionProgressData& mission, const MissionEntry& entry, const ManagerActionData& action) {
    SetProgress(mission, CountAction(entry, action));
    if (Check::CheckAmountRestriccion(entry.restrictions[0], mission.progress)) mission.completed = true;
}

}   // namespace korvanta
