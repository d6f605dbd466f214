/*
 * Turns catalog rows into cups and the matches of those cups, and answers questions about them.
 * Each entry fills itself from one row in OnInitFromJson; the OnInit of a list deals with what
 * depends on the table as a whole. Rivals are gathered when a cup is first asked for and kept
 * until the next OnInit.
 */
#include "game/career/tournament_master_lists.h"

#include <algorithm>

#include "engine/base/enums.h"
#include "engine/base/text.h"
#include "game/core/string_util.h"

namespace korvanta {

std::string LocationTypeHelper::GetLocationTypeName(LocationType location) {
    return location == LocationType::Highway ? "Riverside" : std::string(EnumName(location));
}

void TournamentEntry::OnInitFromJson(const CatalogRow& row) {
    TournamentType = row.GetEnum<korvanta::TournamentType>("TournamentType");
    CupIcon = row.GetString("CupIcon");
    LocationId = row.GetEnum<LocationType>("LocationId");
    Visible = row.GetBool("Visible", true);
    MatchType = row.GetEnum<MatchModeType>("MatchType");
    UnlockLevel = row.GetInt32("UnlockLevel");
    Stars = row.GetInt32("Stars");
    // The fallback is the field's own value, so a row without CupName keeps the default model.
    CupName = row.GetString("CupName", CupName);
}

// A career needs a cup, also where a host has closed them all.
void TournamentMasterList::OnInit() {
    if (!Entries().empty() && std::ranges::none_of(Entries(), &TournamentEntry::Visible)) Entries().front()->Visible = true;
}

std::vector<std::shared_ptr<TournamentEntry>> TournamentMasterList::GetTournamentsByUnlockLevel(std::int32_t unlockLevel) const {
    std::vector<std::shared_ptr<TournamentEntry>> found;
    std::ranges::copy_if(Entries(), std::back_inserter(found), [&](const auto& cup) { return cup->UnlockLevel == unlockLevel; });
    return found;
}

void TournamentsTeamsEntry::OnInitFromJson(const CatalogRow& row) {
    MatchId = row.GetString("MatchId");
    Index = MatchId.empty() ? -1 : GetNumbers(MatchId);
    TournamentId = row.GetString("TournamentId");
    TeamId = row.GetString("TeamId");
    Difficulty = row.GetInt32("Difficulty");
    // Built from the three fields above, which must be read first: cup 2, team 7 and difficulty 1
    // give "2-7-1".
    Id = Format("{0}-{1}-{2}", TournamentId, TeamId, Difficulty);
    TeamLevel = row.GetInt32("TeamLevel");
    LoseXP = row.GetInt32("LoseXP");
    TieXP = row.GetInt32("TieXp");
    WinXP = row.GetInt32("WinXP");
    EnergyDrinkRequired = row.GetInt32("EnergyDrinkRequired");
    OneTimeReward = row.GetEnum("OneTimeReward", PrizeItemType::NONE);
    OneTimeRewardAmountOrId = row.GetString("OneTimeRewardAmountOrId");
    // Columns count from 1, the array from 0: matchRewards[0] comes from Reward1Type,
    // Reward1Chance and Reward1AmountOrId.
    for (std::size_t i = 0; i < matchRewards.size(); ++i) {
        auto& reward = matchRewards[i];
        reward.prizeType = row.GetEnum(Format("Reward{0}Type", i + 1), PrizeItemType::NONE);
        reward.chance = row.GetThousandths(Format("Reward{0}Chance", i + 1));
        reward.amountOrId = row.GetString(Format("Reward{0}AmountOrId", i + 1));
        // "5,10" is a range from 5 to 10; "5" alone is none, and minRange and maxRange keep their
        // values.
        const auto range = StringUtil::SplitIntArray(reward.amountOrId, ',');
        reward.hasRangeAmount = range.size() > 1;
        if (reward.hasRangeAmount) reward.minRange = range[0], reward.maxRange = range[1];
    }
}

bool TournamentsTeamsEntry::HasPackReward() const {
    return std::ranges::any_of(matchRewards, [](const MatchReward& reward) { return reward.prizeType == PrizeItemType::DROP_BAG; });
}

const std::vector<std::string>& TournamentsTeamsMasterList::GetRivals(const std::string& tournamentId) {
    // try_emplace adds a list only for a new id, so the table is walked once per cup, and a cup
    // without matches keeps its empty list. A map does not move its values: the reference holds
    // until OnInit clears them.
    const auto [rivals, isNew] = tournamentTeamsDic.try_emplace(tournamentId);
    if (isNew)
        for (const auto& match : Entries())
            if (match->TournamentId == tournamentId && !match->TeamId.empty() &&
                std::ranges::find(rivals->second, match->TeamId) == rivals->second.end())
                rivals->second.push_back(match->TeamId);
    return rivals->second;
}

// Where two rows share an Index the first one wins; nullptr when none has it.
std::shared_ptr<TournamentsTeamsEntry> TournamentsTeamsMasterList::GetEntryByIndex(std::int32_t index) const {
    const auto found = std::ranges::find(Entries(), index, &TournamentsTeamsEntry::Index);
    return found == Entries().end() ? nullptr : *found;
}

}   // namespace korvanta
