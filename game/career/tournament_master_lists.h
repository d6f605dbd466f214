#pragma once
#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "game/career/vocabulary.h"
#include "game/data/catalog/master_list.h"
#include "game/match/vocabulary.h"
#include "game/progress/vocabulary.h"

namespace korvanta {

struct LocationTypeHelper {
    static std::string GetLocationTypeName(LocationType location);   // also a text's id; empty for none of ours
};

// One cup. Match set-ups make some of their own.
class TournamentEntry final : public MasterListEntry {
public:
    korvanta::TournamentType TournamentType{};
    std::string CupIcon;
    LocationType LocationId{};
    bool Visible = true;   // on the career map
    MatchModeType MatchType{};
    std::int32_t UnlockLevel = 0;            // of the user
    std::int32_t Stars = 0;                  // that open its part of the map
    std::string CupName = "Cup1-BackYard";   // its model in "Cups3D"

protected:
    void OnInitFromJson(const CatalogRow& row) override;
};

class TournamentMasterList final : public MasterList<TournamentMasterList, TournamentEntry> {
public:
    TournamentMasterList() : MasterList("tournaments") {}
    std::vector<std::shared_ptr<TournamentEntry>> GetTournamentsByUnlockLevel(std::int32_t unlockLevel) const;

protected:
    void OnInit() override;
};

struct MatchReward {
    PrizeItemType prizeType = PrizeItemType::NONE;
    float chance = 0;
    std::string amountOrId;
    bool hasRangeAmount = false;
    std::int32_t minRange = 0, maxRange = 0;   // both ends possible
};

// One match of a cup at one difficulty. Its id is "cup-team-difficulty".
class TournamentsTeamsEntry final : public MasterListEntry {
public:
    static constexpr int BASIC_REWARDS_AMOUNT = 3;
    bool HasPackReward() const;   // a bag of packs

    std::string MatchId;
    std::int32_t Index = -1;   // its number on the career map
    std::string TournamentId, TeamId;
    std::int32_t Difficulty = 0;   // from 1
    std::int32_t TeamLevel = 0;
    std::int32_t LoseXP = 0, TieXP = 0, WinXP = 0;
    std::int32_t EnergyDrinkRequired = 0;
    PrizeItemType OneTimeReward = PrizeItemType::NONE;
    std::string OneTimeRewardAmountOrId;
    std::array<MatchReward, BASIC_REWARDS_AMOUNT> matchRewards;

protected:
    void OnInitFromJson(const CatalogRow& row) override;
};

class TournamentsTeamsMasterList final : public MasterList<TournamentsTeamsMasterList, TournamentsTeamsEntry> {
public:
    TournamentsTeamsMasterList() : MasterList("tournamentsTeams") {}
    const std::vector<std::string>& GetRivals(const std::string& tournamentId);   // each once, in the table's order
    std::int32_t GetRivalsCount(const std::string& tournamentId) { return static_cast<std::int32_t>(GetRivals(tournamentId).size()); }
    std::shared_ptr<TournamentsTeamsEntry> GetEntryByIndex(std::int32_t index) const;

protected:
    void OnInit() override { tournamentTeamsDic.clear(); }

private:
    std::map<std::string, std::vector<std::string>> tournamentTeamsDic;   // what was asked for so far
};

}   // namespace korvanta
