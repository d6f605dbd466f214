#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "game/data/catalog/master_list.h"
#include "game/progress/missions/mission_kinds.h"

namespace korvanta {

// What all missions have: one counted action, under up to three conditions.
class MissionEntry : public MasterListEntry {
public:
    static constexpr int RESTRICCIONS_AMOUNT = 3;

    std::int32_t userLevelRequired = 0;
    MissionActionTypes actionType{};
    std::array<MissionRestriction, RESTRICCIONS_AMOUNT> restrictions;

protected:
    void OnInitFromJson(const CatalogRow& row) override;
};

// Goes with one match of the career map.
class MatchMissionsEntry final : public MissionEntry {
public:
    std::string cupId, matchId;    // the match by its rival's id
    bool isAccumulative = false;   // over several matches

protected:
    void OnInitFromJson(const CatalogRow& row) override;
};

class MatchMissionsMasterList final : public MasterList<MatchMissionsMasterList, MatchMissionsEntry> {
public:
    MatchMissionsMasterList() : MasterList("newmatchmissions") {}
    std::string GetByMatch(std::string_view cupId, std::string_view rival) const;   // ids, with commas between them
    bool Contains(std::string_view id) const { return GetEntryById(id) != nullptr; }
};

// Belongs to one level of the user, exactly.
class LevelMissionEntry : public MissionEntry {
public:
    std::string titleId;
    std::int32_t xp = 1, missionPoints = 1;

protected:
    void OnInitFromJson(const CatalogRow& row) override;
};
class DailyMissionsEntry final : public LevelMissionEntry {};
class ChallengesEntry final : public LevelMissionEntry {};

class DailyMissionsMasterList final : public MasterList<DailyMissionsMasterList, DailyMissionsEntry> {
public:
    DailyMissionsMasterList() : MasterList("dailymissions") {}
    std::vector<std::shared_ptr<DailyMissionsEntry>> GetThreeRandomMissionsForLevel(
        std::int32_t usrAbsLevel, const std::vector<std::string>& held = {}) const;   // empty where the level has fewer; never a held one
};

class ChallengesMasterList final : public MasterList<ChallengesMasterList, ChallengesEntry> {
public:
    ChallengesMasterList() : MasterList("newchallenges") {}
    std::vector<std::shared_ptr<ChallengesEntry>> GetChallengesForLevel(std::int32_t usrAbsLevel) const;
};

}   // namespace korvanta
