#include "backend/table_rules.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "engine/base/bytes.h"
#include "engine/base/date_time.h"
#include "engine/base/enums.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "game/progress/missions/mission_kinds.h"
#include "game/progress/vocabulary.h"

namespace korvanta::backend {

using namespace engine;

namespace {

constexpr std::int64_t kAny = INT32_MAX;

// What may stand in a column
struct Allowed {
    enum Kind { Number, Stated, UpToOther, Shares, Id, IdOrNothing, Moment, Sale, Prize, PrizeOrNothing, MatchPrize } kind;
    std::int64_t least = 0, most = kAny;
    std::string_view other;    // the table that has the id, or another column: the highest number, other shares, the time, the prize's id
    std::string_view amount;   // the column of a prize's amount; may be that of its id
};
constexpr Allowed From(std::int64_t least, std::int64_t most = kAny) { return {Allowed::Number, least, most}; }
constexpr Allowed StatedFrom(std::int64_t least, std::int64_t most = kAny) {
    return {Allowed::Stated, least, most};
}   // not 0 when missing
constexpr Allowed UpTo(std::string_view column) { return {Allowed::UpToOther, 0, kAny, column}; }
constexpr Allowed SharedWith(std::string_view columns) { return {Allowed::Shares, 0, kAny, columns}; }   // 1000 in all
constexpr Allowed IdOf(std::string_view table) { return {Allowed::Id, 0, kAny, table}; }                 // or several, between semicolons
constexpr Allowed IdOrNothing(std::string_view table) { return {Allowed::IdOrNothing, 0, kAny, table}; }
constexpr Allowed DayAt(std::string_view time) { return {Allowed::Moment, 0, kAny, time}; }
constexpr Allowed SaleOf(std::string_view id, std::string_view amount) { return {Allowed::Sale, 0, kAny, id, amount}; }
constexpr Allowed PrizeIn(std::string_view id, std::string_view amount) { return {Allowed::Prize, 0, kAny, id, amount}; }
constexpr Allowed PrizeOrNothing(std::string_view amountOrId) { return {Allowed::PrizeOrNothing, 0, kAny, amountOrId, amountOrId}; }
constexpr Allowed MatchPrize(std::string_view amountOrId) { return {Allowed::MatchPrize, 0, kAny, amountOrId, amountOrId}; }

constexpr std::int64_t kLastMission = [] {
    std::int64_t last = kEnumRange<MissionActionTypes>.second;
    while (EnumName(static_cast<MissionActionTypes>(last)).empty()) --last;
    return last;
}();

struct Rule {
    std::string_view table, column;   // "EventData.steps.complete" stands within a record, in each member of a list
    Allowed allowed;
    // Only in rows where this column has such a number
    std::string_view where = {};
    std::int64_t least = 0, most = least;
};

constexpr Rule kRules[] = {
    {"versions", "Action", From(0, 3)},

    {"shop", "Price", From(1)},
    {"shop", "CurrencyType", From(1, 1)},
    {"shop", "ShopCategory", From(0, 3)},
    {"shop", "Reward", From(1), "ShopCategory", 0, 2},
    {"shop", "Reward", IdOf("boosterPacks"), "ShopCategory", 3},

    {"timeLimitedOffers", "StartDate", DayAt("Time")},
    {"timeLimitedOffers", "RewardType", From(0, 3)},
    {"timeLimitedOffers", "RewardId", IdOf("playerProperties"), "RewardType", 1},
    {"timeLimitedOffers", "RewardId", IdOf("balls"), "RewardType", 2},
    {"timeLimitedOffers", "RewardId", IdOf("boosterPacks"), "RewardType", 3},
    {"timeLimitedOffers", "Price", From(1), "RewardType", 1, 3},

    {"weeklyOffers", "WeekId", From(1)},
    {"weeklyOffers", "OfferId", From(0)},
    {"weeklyOffers", "StartDate", DayAt("StartTime"), "OfferId", 0},
    {"weeklyOffers", "EndDate", DayAt("EndTime"), "OfferId", 0},
    {"weeklyOffers", "RewardType", SaleOf("RewardId", "Amount"), "OfferId", 1, kAny},
    {"weeklyOffers", "Amount", From(1), "OfferId", 1, kAny},
    {"weeklyOffers", "Price", From(1), "OfferId", 1, kAny},
    {"weeklyOffers", "CurrencyType", StatedFrom(0, 1), "OfferId", 1, kAny},

    {"packsOffers", "PackOfferType", From(1, 1)},
    {"packsOffers", "BoosterPack", From(1, 7)},
    {"packsOffers", "Gems", From(0)},
    {"packsOffers", "Skullies", From(0)},
    {"packsOffers", "Player", IdOf("playerProperties")},
    {"packsOffers", "Ball", IdOf("balls")},
    {"packsOffers", "DailyGiftGems", From(0)},
    {"packsOffers", "DailyGiftDuration", From(0)},
    {"packsOffers", "OfferDuration", From(1)},

    {"boosterPacks", "PackType", From(1, 7)},
    {"boosterPacks", "CardCount", From(1)},
    {"boosterPacks", "UnlockTime", From(0)},
    {"boosterPacks", "InstantOpenCost", From(0)},
    {"boosterPacks", "MaxPlayerCards", UpTo("CardCount")},
    {"boosterPacks", "MinPlayerCards", UpTo("MaxPlayerCards")},
    {"boosterPacks", "Common", From(0, 1000)},
    {"boosterPacks", "Common", SharedWith("Rare Epic Legendary")},
    {"boosterPacks", "Rare", From(0, 1000)},
    {"boosterPacks", "Epic", From(0, 1000)},
    {"boosterPacks", "Legendary", From(0, 1000)},
    {"boosterPacks", "MinCommon", UpTo("MaxCommon")},
    {"boosterPacks", "MinRare", UpTo("MaxRare")},
    {"boosterPacks", "MinEpic", UpTo("MaxEpic")},
    {"boosterPacks", "MinLegendary", UpTo("MaxLegendary")},
    {"boosterPacks", "Soft", From(0, 100)},
    {"boosterPacks", "Hard", From(0, 100)},
    {"boosterPacks", "Energy", From(0, 100)},
    {"boosterPacks", "XpCan1", From(0, 100)},
    {"boosterPacks", "XpCan2", From(0, 100)},
    {"boosterPacks", "XpCan3", From(0, 100)},
    {"boosterPacks", "CustomItems", From(0, 100)},
    {"boosterPacks", "MinSoft", UpTo("MaxSoft")},
    {"boosterPacks", "MinHard", UpTo("MaxHard")},
    {"boosterPacks", "MinEnergy", UpTo("MaxEnergy")},
    {"boosterPacks", "CommonMinAbsXP", UpTo("CommonMaxAbsXP")},
    {"boosterPacks", "RareMinAbsXP", UpTo("RareMaxAbsXP")},
    {"boosterPacks", "EpicMinAbsXP", UpTo("EpicMaxAbsXP")},
    {"boosterPacks", "LegendaryMinAbsXP", UpTo("LegendaryMaxAbsXP")},

    {"packsBags", "FreeBoosterChance", From(0, 1000)},
    {"packsBags", "CommonBoosterChance", From(0, 1000)},
    {"packsBags", "BronzeBoosterChance", From(0, 1000)},
    {"packsBags", "SilverBoosterChance", From(0, 1000)},
    {"packsBags", "GoldBoosterChance", From(0, 1000)},
    {"packsBags", "PlatinumBoosterChance", From(0, 1000)},
    {"packsBags", "FreeBoosterChance",
     SharedWith("CommonBoosterChance BronzeBoosterChance SilverBoosterChance GoldBoosterChance PlatinumBoosterChance")},

    {"dailyRewards", "CalendarId", From(0)},
    {"dailyRewards", "RewardIndex", From(0)},
    {"dailyRewards", "RewardType", PrizeIn("PrizeId", "Amount")},
    {"dialogs", "RewardType", PrizeOrNothing("Count")},

    {"dailymissions", "UserLevelRequired", From(1)},
    {"dailymissions", "Action", From(1, kLastMission)},
    {"dailymissions", "Restriction1Type", From(0)},
    {"dailymissions", "Param1", From(1), "Restriction1Type", 1},
    {"dailymissions", "XP", From(1)},
    {"dailymissions", "MissionPoints", From(1)},
    {"newchallenges", "UserLevelRequired", From(1)},
    {"newchallenges", "Action", From(1, kLastMission)},
    {"newchallenges", "Restriction1Type", From(0)},
    {"newchallenges", "Param1", From(1), "Restriction1Type", 1},
    {"newchallenges", "XP", From(1)},
    {"newchallenges", "MissionPoints", From(1)},
    {"newmatchmissions", "CupId", IdOf("tournaments")},
    {"newmatchmissions", "MatchId", IdOf("teams")},
    {"newmatchmissions", "Action", From(1, kLastMission)},
    {"newmatchmissions", "Restriction1Type", From(0)},
    {"newmatchmissions", "Param1", From(1), "Restriction1Type", 1},

    {"events", "StartDate", DayAt("StartTime")},
    {"events", "DurationInSecs", From(1)},
    {"events", "EventType", From(0)},
    {"events", "MinUserLevel", From(0)},
    {"events", "EntryFee1", StatedFrom(0)},
    {"events", "EntryFeeN", StatedFrom(0)},
    {"events", "CurrencyType1", StatedFrom(0, 1)},
    {"events", "CurrencyTypeN", StatedFrom(0, 1)},
    {"events", "RewardType1", PrizeOrNothing("RewardAmountOrId1")},
    {"events", "RewardType2", PrizeOrNothing("RewardAmountOrId2")},
    {"events", "EventData.requirement", IdOrNothing("events")},
    {"events", "EventData.playerId", IdOrNothing("playerProperties")},
    {"events", "EventData.complete", From(1), "EventType", 0},
    {"events", "EventData.goalkeeperId", IdOf("playerProperties"), "EventType", 0},
    {"events", "EventData.teamRival", IdOf("teams"), "EventType", 3},
    {"events", "EventData.teamUser", IdOrNothing("teams"), "EventType", 3},
    {"events", "EventData.complete", From(1), "EventType", 5, 7},
    {"events", "EventData.energies", From(1), "EventType", 5, 7},
    {"events", "EventData.energyRecoverTime", From(1), "EventType", 5, 7},
    {"events", "EventData.oportunitiesPerEnergy", From(1), "EventType", 5, 7},
    {"events", "EventData.minScore", UpTo("maxScore"), "EventType", 6},
    {"events", "EventData.maxScore", From(1), "EventType", 6},
    {"events", "EventData.score", From(1), "EventType", 7},
    {"events", "EventData.steps.complete", From(1), "EventType", 5, 7},
    {"events", "EventData.steps.rewardType", PrizeIn("rewardAmount", "rewardAmount"), "EventType", 5, 7},
    {"events", "EventData.steps.playerId", IdOrNothing("playerProperties"), "EventType", 5, 6},
    {"events", "EventData.steps.goalkeeperId", IdOf("playerProperties"), "EventType", 5},
    {"events", "EventData.steps.teamA", IdOrNothing("teams"), "EventType", 7},
    {"events", "EventData.steps.teamB", IdOf("teams"), "EventType", 7},

    {"tournaments", "LocationId", From(0, 9)},
    {"tournaments", "UnlockLevel", From(0)},
    {"tournaments", "Stars", From(0)},
    {"tournamentsTeams", "TournamentId", IdOf("tournaments")},
    {"tournamentsTeams", "TeamId", IdOf("teams")},
    {"tournamentsTeams", "Difficulty", From(1, 4)},
    {"tournamentsTeams", "WinXP", From(1)},
    {"tournamentsTeams", "TieXp", From(1)},
    {"tournamentsTeams", "LoseXP", From(1)},
    {"tournamentsTeams", "EnergyDrinkRequired", From(1)},
    {"tournamentsTeams", "OneTimeReward", MatchPrize("OneTimeRewardAmountOrId")},
    {"tournamentsTeams", "Reward1Type", MatchPrize("Reward1AmountOrId")},
    {"tournamentsTeams", "Reward1Chance", From(0, 1000)},
    {"tournamentsTeams", "Reward2Type", MatchPrize("Reward2AmountOrId")},
    {"tournamentsTeams", "Reward2Chance", From(0, 1000)},
    {"tournamentsTeams", "Reward3Type", MatchPrize("Reward3AmountOrId")},
    {"tournamentsTeams", "Reward3Chance", From(0, 1000)},

    {"miniGames", "LocationId", From(0, 9)},
    {"miniGames", "Difficulty", From(1, 6)},
    {"miniGames", "UnlockLevel", From(0)},
    {"miniGames", "TotalTimeInSecs", From(1)},
    {"miniGames", "EnergyDrinkRequired", From(1)},
    {"miniGames", "MinXP", UpTo("MaxXP")},
    {"miniGames", "SkulliesProb", From(0, 1000)},
    {"miniGames", "GemsProb", From(0, 1000)},
    {"miniGames", "MinScorePerHit", UpTo("MaxScorePerHit")},
    {"miniGames", "MaxScorePerHit", From(1)},
    {"miniGames", "MinSkullies", UpTo("MaxSkullies")},
    {"miniGames", "MinGems", UpTo("MaxGems")},
    {"miniGames", "TotalMaxGems", From(0)},
    {"miniGames", "CommonPackProb", From(0, 1000)},
    {"miniGames", "BronzePackProb", From(0, 1000)},
    {"miniGames", "SilverPackProb", From(0, 1000)},
    {"miniGames", "StarScore", From(1)},

    {"playerProperties", "PlayerQuality", From(0, 4)},
    {"playerProperties", "PlayerType", From(0, 3)},
    {"playerProperties", "CollectablePack", From(0, 2)},
    {"playerProperties", "AlbumCategory", IdOrNothing("albumCategories")},
    {"teams", "GoalKeeper", IdOf("playerProperties")},
    {"teams", "Players", IdOf("playerProperties")},
    {"teams", "AlternatePlayers", IdOrNothing("playerProperties")},

    {"playerLevelProgress", "PlayerQuality", From(0, 4)},
    {"playerLevelProgress", "QualityLevel", From(1)},
    {"playerLevelProgress", "AbsLevel", From(1)},
    {"playerLevelProgress", "RequiredXP", From(1)},
    {"userLevelProgress", "RequiredXP", From(1)},
    {"userLevelProgress", "MaxEnergy", From(1)},
    {"scouting", "FreeQuality", From(0, 4)},
    {"scouting", "FreeMinXP", UpTo("FreeMaxXP")},
    {"scouting", "PremiumQuality", From(0, 4)},
    {"scouting", "PremiumMinXP", UpTo("PremiumMaxXP")},
    {"scouting", "FeatureQuality", From(0, 4)},
    {"injuries", "Chance", From(0, 1000)},
    {"injuries", "DurationCommon", From(1)},
    {"injuries", "DurationRare", From(1)},
    {"injuries", "DurationEpic", From(1)},
    {"injuries", "DurationLegendary", From(1)},
};

// The rows of gameConstants that must be above 0: prices, what players are paid, and what they wait for.
constexpr std::string_view kConstants[] = {
    "xpBoostChargeTime",
    "xpBoostRechargePrice",
    "maxUserLevel",
    "MoreMissionsCost",
    "maxRewardsNumber",
    "RecoverFullStaminaInSeconds",
    "TrainingSlotTime_1",
    "TrainingSlotTime_2",
    "TrainingSlotTime_3",
    "TrainingSlotBaseXP_1",
    "TrainingSlotBaseXP_2",
    "TrainingSlotBaseXP_3",
    "TrainingCost",
    "InstantTrainingCost",
    "XPCan_1",
    "XPCan_2",
    "XPCan_3",
    "SacrificeCost",
    "SacrificeXpPercentage",
    "OneStarEvolve",
    "TwoStarsEvolve",
    "ThreeStarsEvolve",
    "FourStarsEvolve",
    "RecoverStaminaCostInGems",
    "RecoverInjuryCostInGems",
    "RecoverSuspensionCostInGems",
    "RecoverWorkingOutCostInGems",
    "ScoutingRollCostInGems",
    "ScoutingRefreshPlayersCostInGems",
    "OpenBoosterPackCostInGems",
    "GemsToSkullies",
    "SellValueCommonInitial",
    "SellValueCommon",
    "SellValueRareInitial",
    "SellValueRare",
    "SellValueEpicInitial",
    "SellValueEpic",
    "SellValueLegendaryInitial",
    "SellValueLegendary",
    "DoubleBallWorth",
    "repeatedXPBonus_Common",
    "repeatedXPBonus_Rare",
    "repeatedXPBonus_Epic",
    "repeatedXPBonus_Legendary",
    "repeatedXPBonus_Mythical",
};

// See LeftOut.
constexpr std::string_view kWholeTables[] = {"playerLevelProgress", "userLevelProgress", "scouting", "injuries", "dailyRewards"};
constexpr std::string_view kLastingRows[] = {"playerProperties", "teams", "tournaments", "tournamentsTeams", "packsBags"};

constexpr std::pair<PrizeItemType, const char*> kPacks[] = {
    {PrizeItemType::BOOSTER_PACK_COMMON, "Common"},  {PrizeItemType::BOOSTER_PACK_FREE, "Free"},
    {PrizeItemType::BOOSTER_PACK_BRONZE, "Bronze"},  {PrizeItemType::BOOSTER_PACK_SILVER, "Silver"},
    {PrizeItemType::BOOSTER_PACK_GOLD, "Gold"},      {PrizeItemType::BOOSTER_PACK_PLATINUM, "Platinum"},
    {PrizeItemType::BOOSTER_PACK_INITIAL, "Initial"}};

// As the game reads it: what is missing is 0.
std::optional<std::int64_t> Whole(const Json& value) {
    switch (value.GetKind()) {
        case Json::Kind::Null: return 0;
        case Json::Kind::Bool: return value.AsBool();
        case Json::Kind::Integer: return value.AsInteger();
        case Json::Kind::Number: return std::fabs(value.AsNumber()) < 1e15 ? std::optional(std::llrint(value.AsNumber())) : std::nullopt;
        case Json::Kind::Text: return ParseInteger(value.AsText());
        default: return std::nullopt;
    }
}

bool IsIn(const Json& value, std::int64_t least, std::int64_t most) {
    const auto number = Whole(value);
    return number && *number >= least && *number <= most;
}

std::string Says(std::string_view column, const Json& value, std::string_view problem) {
    const std::string shown = value.ToText();
    return value.IsNull() ? Format("{0} is missing", column) : Format("{0} is {1}, {2}", column, shown.substr(0, 60), problem);
}

std::string NumberSlip(std::string_view column, const Json& value, std::int64_t least, std::int64_t most = kAny) {
    if (IsIn(value, least, most)) return {};
    return Says(column, value,
                most == kAny ? Format("no whole number from {0}", least) : Format("no whole number from {0} to {1}", least, most));
}

std::string IdSlip(std::string_view column, const Json& value, std::string_view table, const KnowsId& knows, bool mayBeEmpty = false) {
    const auto ids = Split(value.AsText(), ";", false);
    if (ids.empty() && mayBeEmpty && (value.IsNull() || value.IsText())) return {};
    const auto stranger = std::ranges::find_if_not(ids, [&](const std::string& id) { return knows(table, id); });
    if (!ids.empty() && stranger == ids.end()) return {};
    return Says(column, ids.size() > 1 ? Json(*stranger) : value, Format("no row of {0}.json", table));
}

// "110,132" is any amount between the two.
std::string AmountSlip(std::string_view column, const Json& value) {
    const auto ends = Split(value.AsText(), ",", true);
    const bool isRange = ends.size() == 2 && IsIn(ends[0], 1, kAny) && IsIn(ends[1], *Whole(ends[0]), kAny);
    return isRange ? "" : NumberSlip(column, value, 1);
}

std::string PrizeSlip(const Json& record, std::string_view column, const Allowed& allowed, const KnowsId& knows) {
    const Json& type = record[column];
    const bool mayBeNothing = allowed.kind == Allowed::PrizeOrNothing || allowed.kind == Allowed::MatchPrize;
    if (mayBeNothing && type.IsNull()) return {};
    const auto idOf = [&](std::string_view table) { return IdSlip(allowed.other, record[allowed.other], table, knows); };
    const auto prize = static_cast<PrizeItemType>(IsIn(type, 0, kAny) ? *Whole(type) : -1);
    if (prize == PrizeItemType::PLAYER) return idOf("playerProperties");
    if (prize == PrizeItemType::BALL) return idOf("balls");
    if (prize == PrizeItemType::DROP_BAG && allowed.kind == Allowed::MatchPrize) return idOf("packsBags");
    if (prize == PrizeItemType::NONE && mayBeNothing) return {};
    if (prize < PrizeItemType::PLAYER || prize > PrizeItemType::XP_CAN_3 || prize == PrizeItemType::NONE)
        return Says(column, type, "no type of prize that can be given here");
    for (const auto& [pack, id] : kPacks)
        if (allowed.kind == Allowed::Sale && pack == prize && !knows("boosterPacks", id))
            return Says(column, type, Format("and boosterPacks.json has no {0}", id));
    return AmountSlip(allowed.amount, record[allowed.amount]);
}

std::string SlipIn(const Json& record, std::string_view column, const Allowed& allowed, const KnowsId& knows) {
    if (const auto dot = column.find('.'); dot != column.npos) {
        const Json& inner = record[column.substr(0, dot)];
        const auto slipIn = [&](const Json& member, const std::string& place) {
            const std::string slip = SlipIn(member, column.substr(dot + 1), allowed, knows);
            return slip.empty() ? slip : Format("{0}{1}.{2}", column.substr(0, dot), place, slip);
        };
        if (inner.Items().empty()) return slipIn(inner, "");
        for (std::size_t i = 0; i < inner.Size(); ++i)
            if (std::string slip = slipIn(inner[i], Format(" {0}", i + 1)); !slip.empty()) return slip;
        return {};
    }
    const Json& value = record[column];
    switch (allowed.kind) {
        case Allowed::Stated:
            if (value.IsNull()) return Says(column, value, "");
            [[fallthrough]];
        case Allowed::Number: return NumberSlip(column, value, allowed.least, allowed.most);
        case Allowed::UpToOther: return NumberSlip(column, value, 0, Whole(record[allowed.other]).value_or(-1));
        case Allowed::Shares: {
            const auto share = [](const Json& cell) { return IsIn(cell, 0, 1000) ? *Whole(cell) : 0; };
            std::int64_t all = share(value);
            for (const std::string& other : Split(allowed.other, " ")) all += share(record[other]);
            return all == 1000 ? "" : Says(column, value, Format("with all others {0} instead of 1000", all));
        }
        case Allowed::Id: return IdSlip(column, value, allowed.other, knows);
        case Allowed::IdOrNothing: return IdSlip(column, value, allowed.other, knows, true);
        case Allowed::Moment:
            if (DateTime::Parse(value.AsText() + " " + record[allowed.other].AsText())) return {};
            return Says(column, value,
                        Format("with the {0} {1} no time as 2026-03-10 18:00:00", allowed.other, record[allowed.other].ToText()));
        default: return PrizeSlip(record, column, allowed, knows);
    }
}

// Servers send records as Base64 of their text.
void OpenRecord(Json& row, std::string_view column) {
    if (!row[column].IsText()) return;
    const auto text = FromBase64(row[column].AsText());
    row.Set(column, Json::Parse(text ? AsText(*text) : "").value_or(Json::Object()));
}

}   // namespace

KnowsId IdsIn(const std::filesystem::path& content) {
    using Ids = std::optional<std::set<std::string, std::less<>>>;
    return [content, read = std::make_shared<std::map<std::string, Ids, std::less<>>>()](std::string_view table, std::string_view id) {
        const auto [ids, isNew] = read->try_emplace(std::string(table));
        if (isNew) {
            const auto rows = Json::Parse(ReadFile(content / "Catalog" / (ids->first + ".json")).value_or(""));
            if (rows) {
                ids->second.emplace();
                for (const Json& row : rows->Items()) ids->second->insert(row["Id"].AsText());
            }
        }
        return !ids->second || ids->second->contains(id);
    };
}

LeftOut LeftOutFor(std::string_view table) {
    if (std::ranges::count(kLastingRows, table) > 0) return LeftOut::Nothing;
    return std::ranges::count(kWholeTables, table) > 0 ? LeftOut::Table : LeftOut::Row;
}

std::string SlipInPrize(const Json& prize, const KnowsId& knows) { return PrizeSlip(prize, "type", PrizeIn("id", "amount"), knows); }

std::set<std::size_t> FindSlips(std::string_view table, const JsonList& rows, const KnowsId& knows) {
    std::set<std::string, std::less<>> own;   // an event may be locked by another one
    const KnowsId knowsAlsoOwn = [&](std::string_view other, std::string_view id) {
        if (other != table) return knows(other, id);
        if (own.empty())
            for (const Json& row : rows) own.insert(row["Id"].AsText());
        return own.contains(id);
    };
    std::vector<const Rule*> rules;
    for (const Rule& rule : kRules)
        if (rule.table == table) rules.push_back(&rule);

    std::set<std::size_t> places;
    for (std::size_t i = 0; i < rows.size(); ++i) {
        Json row = rows[i];
        const auto tell = [&](const std::string& slip) {
            if (slip.empty()) return;
            const Json& name = row["Id"].IsNull() && row.Size() > 0 ? row.Members().front().second : row["Id"];
            Log::Error("{0}.json, row {1} ({2}): {3}", table, i + 1, name.ToText(), slip);
            places.insert(i);
        };
        for (const Rule* rule : rules) {
            if (!rule->where.empty() && !IsIn(row[rule->where], rule->least, rule->most)) continue;
            if (const auto dot = rule->column.find('.'); dot != rule->column.npos) OpenRecord(row, rule->column.substr(0, dot));
            tell(SlipIn(row, rule->column, rule->allowed, knowsAlsoOwn));
        }
        if (table != "gameConstants" || std::ranges::count(kConstants, row["Id"].AsText()) == 0) continue;
        const Json& value = row["Value"];
        const auto number = value.IsNumber() ? value.AsNumber() : ParseNumber(value.AsText()).value_or(0);
        if (!(number > 0)) tell(Says("Value", value, "no number above 0"));
    }
    return places;
}

}   // namespace korvanta::backend
