/*
 * Decides whether a mission's condition is met, without keeping any state of its own. The checks
 * weigh the operator and the text value of a MissionRestriction against a match action, the
 * statistics and score of the match, or the kind of pack or mini-game. CheckRestriccionWitActions
 * takes the types judged on a single action and hands them on to the amount, quality and player
 * checks. Names of a quality, pack or mini-game that cannot be read fall back to a fixed default
 * instead of failing.
 */
#include "game/progress/missions/restriction_checker.h"

#include <algorithm>

#include "engine/base/enums.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "game/core/string_util.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_team_players.h"
#include "game/match/flow/match_statistics.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/scoreboard.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_properties.h"
#include "game/squad/cards/team_data.h"

namespace korvanta {

using Type = MissionRestrictionTypes;
using Operator = MissionRestrictionOperators;

// --- amounts ---

int RestrictionChecker::Parameter(const MissionRestriction& restriction) {
    // A value of "3" gives 3. With text that is no number, MORE asks for an amount above 0 and
    // EQUAL for exactly 0.
    return static_cast<int>(ParseInteger(restriction.value).value_or(0));
}

bool RestrictionChecker::CheckAmountRestriccion(const MissionRestriction& restriction, int amount) {
    const int parameter = Parameter(restriction);
    // MORE and LESS leave the bound out: with a parameter of 3, an amount of 3 fails MORE and
    // passes MORE_OR_EQUAL.
    switch (restriction.operators) {
        case Operator::EQUAL: return amount == parameter;
        case Operator::LESS: return amount < parameter;
        case Operator::LESS_OR_EQUAL: return amount <= parameter;
        case Operator::MORE: return amount > parameter;
        case Operator::MORE_OR_EQUAL: return amount >= parameter;
        default: return true;
    }
}

// --- players ---

static PlayerQuality NamedQuality(const MissionRestriction& restriction) {
    return EnumFromName<PlayerQuality>(restriction.value).value_or(PlayerQuality::COMMON);
}

// Rivals bring ids alone.
static std::vector<PlayerQuality> LineUp(TeamSide side) {
    const auto& team = side == TeamSide::Team1 ? StartMatchInfo::team1Def : StartMatchInfo::team2Def;
    std::vector<PlayerQuality> qualities;
    if (!team) return qualities;
    for (const auto& card : team->playerDatas) qualities.push_back(card->GetQuality());
    // Ids are used only when the cards gave nothing. Goalkeeper and alternatePlayers are then
    // added too, and an id unknown to the master list is left out, so the result can be shorter
    // than the team.
    if (!qualities.empty()) return qualities;
    std::vector<std::string> ids = team->players;
    ids.push_back(team->goalKeeper);
    ids.insert(ids.end(), team->alternatePlayers.begin(), team->alternatePlayers.end());
    for (const auto& id : ids)
        if (const auto player = PlayerPropertiesMasterList::Instance().GetEntryById(id)) qualities.push_back(player->playerQuality);
    return qualities;
}

// With 6 of 7 players of the wanted quality, ALL_PLAYERS fails since 6 is not 7, while ANY passes.
bool RestrictionChecker::CheckAllPlayersQuality(const MissionRestriction& restriction, TeamSide teamSide) {
    const auto qualities = LineUp(teamSide);
    const auto wanted = NamedQuality(restriction);
    const auto count = std::ranges::count(qualities, wanted);
    if (restriction.operators == Operator::ALL_PLAYERS) return count == std::ssize(qualities);
    return restriction.operators == Operator::ANY && count > 0;
}

static bool CheckPlayerQuality(const MissionRestriction& restriction, const MatchActionData& action) {
    // This only logs; the check goes on with the value as it is.
    if (StringUtil::SplitStringArray(restriction.value, ',').size() > 2)
        Log::Error("Wrong parameters for PLAYER_QUALITY restriction with {0}", restriction.value);
    if (restriction.operators == Operator::ALL_PLAYERS) return RestrictionChecker::CheckAllPlayersQuality(restriction, action.teamSide);
    if (restriction.operators != Operator::ANY) return true;
    // ANY looks at the one player who acted, unlike ANY in CheckAllPlayersQuality, which looks
    // through the whole line-up. A player for whom the squad has no card passes.
    const auto card = Squad().GetPlayerData(action.currentPlayerId);
    return !card || card->GetQuality() == NamedQuality(restriction);
}

static bool CheckPlayers(const MissionRestriction& restriction, const MatchActionData& action) {
    if (restriction.operators != Operator::SPECIFIC) return true;
    const auto ids = StringUtil::SplitStringArray(restriction.value, ',');
    return std::ranges::find(ids, action.currentPlayerId) != ids.end();
}

// --- of a whole match ---

bool RestrictionChecker::IsFixed(const MissionRestriction& restriction) {
    // None of these three has a case in CheckRestriccionWitActions, which would answer false for
    // them.
    return restriction.type == Type::WIN || restriction.type == Type::NO_OPPONENT_STEAL || restriction.type == Type::BENCH_PLAYERS;
}

bool RestrictionChecker::CheckRestriccionWithoutActions(const MissionRestriction& restriction) {
    if (restriction.type == Type::WIN) return CheckWin(restriction);
    if (restriction.type != Type::NO_OPPONENT_STEAL) return false;
    const auto& steals = MatchStatistics::Instance().GetMatchActions(MatchActionTypes::STEAL_BALL);
    // One steal by Team2 is enough to fail; a match without steals passes.
    return std::ranges::find(steals, TeamSide::Team2, &MatchActionData::teamSide) == steals.end();
}

bool RestrictionChecker::CheckWin(const MissionRestriction& restriction) {
    const bool won = MatchStatistics::Instance().currentMatchResult == ClassicMatchResult::WON;
    if (restriction.operators == Operator::NONE) return won;
    if (restriction.operators != Operator::EQUAL || !Scoreboard::IsAvailable()) return true;
    // Own goals come first: "3,1" is met by a win at 3:1 and not by one at 4:1. The size is tested
    // before the indexes are used, so a value with fewer than two numbers fails.
    const auto goals = StringUtil::SplitIntArray(restriction.value, ',');
    const auto& score = *Scoreboard::Instance();
    return won && goals.size() >= 2 && score.GetTeam1Score() == goals[0] && score.GetTeam2Score() == goals[1];
}

// --- of each action ---

bool RestrictionChecker::CheckRestriccionWitActions(const MissionRestriction& restriction, const MatchActionData& matchAction) {
    switch (restriction.type) {
        case Type::NONE: return true;
        // The cast drops any fraction: at 59.9 the amount is 59, so MORE with 59 is met only from
        // 60 on.
        case Type::MATCH_TIME: return CheckAmountRestriccion(restriction, static_cast<int>(matchAction.matchTime));
        case Type::PASSES: return CheckAmountRestriccion(restriction, matchAction.consecutivePases);
        case Type::PLAYER_QUALITY: return CheckPlayerQuality(restriction, matchAction);
        case Type::PLAYERS: return CheckPlayers(restriction, matchAction);
        default: return false;
    }
}

// --- between matches ---

bool RestrictionChecker::CheckBoosterPack(const MissionRestriction& restriction, BoosterPackType boosterPackType) {
    return boosterPackType == EnumFromName<BoosterPackType>(restriction.value).value_or(BoosterPackType::Common);
}

bool RestrictionChecker::CheckMiniGameType(const MissionRestriction& restriction, MiniGameType miniGameType) {
    return miniGameType == EnumFromName<MiniGameType>(restriction.value).value_or(MiniGameType::KickToTargets);
}

}   // namespace korvanta
