#include "game/progress/missions/mission_master_lists.h"

#include <algorithm>

#include "engine/base/random.h"
#include "game/core/frame_norl.h"

namespace korvanta {

namespace {

template <class E> std::vector<std::shared_ptr<E>> OfLevel(const std::vector<std::shared_ptr<E>>& rows, std::int32_t level) {
    std::vector<std::shared_ptr<E>> found;
    std::ranges::copy_if(rows, std::back_inserter(found), [&](const auto& row) { return row->userLevelRequired == level; });
    return found;
}

}   // namespace

void MissionEntry::OnInitFromJson(const CatalogRow& row) {
    userLevelRequired = row.GetInt32("UserLevelRequired");
    actionType = row.GetEnum<MissionActionTypes>("Action");
    for (std::size_t i = 0; i < restrictions.size(); ++i) {
        restrictions[i].type = row.GetEnum<MissionRestrictionTypes>(Format("Restriction{0}Type", i + 1));
        restrictions[i].operators = row.GetEnum<MissionRestrictionOperators>(Format("Op{0}", i + 1));
        restrictions[i].value = row.GetString(Format("Param{0}", i + 1));
    }
}

void MatchMissionsEntry::OnInitFromJson(const CatalogRow& row) {
    MissionEntry::OnInitFromJson(row);
    cupId = row.GetString("CupId");
    matchId = row.GetString("MatchId");
    isAccumulative = row.GetBool("Accum");
}

std::string MatchMissionsMasterList::GetByMatch(std::string_view cupId, std::string_view rival) const {
    std::vector<std::string> ids;
    for (const auto& mission : Entries())
        if (mission->cupId == cupId && mission->matchId == rival) ids.push_back(mission->Id);
    return Join(ids, ",");
}

void LevelMissionEntry::OnInitFromJson(const CatalogRow& row) {
    MissionEntry::OnInitFromJson(row);
    titleId = row.GetString("TitleId");
    xp = row.GetInt32("XP", 1);
    missionPoints = row.GetInt32("MissionPoints", 1);
}

std::vector<std::shared_ptr<DailyMissionsEntry>> DailyMissionsMasterList::GetThreeRandomMissionsForLevel(
    std::int32_t usrAbsLevel, const std::vector<std::string>& held) const {
    auto missions = OfLevel(Entries(), usrAbsLevel);
    if (missions.size() < 3) {
        FrameNorl::LogError(Format("There is no enough missions for level {0} to return 3 of them", usrAbsLevel));
        return {};
    }
    std::erase_if(missions, [&held](const auto& row) { return std::ranges::count(held, row->Id) > 0; });
    Random::Shuffle(std::span(missions));
    missions.resize(std::min<std::size_t>(missions.size(), 3));
    return missions;
}

std::vector<std::shared_ptr<ChallengesEntry>> ChallengesMasterList::GetChallengesForLevel(std::int32_t usrAbsLevel) const {
    return OfLevel(Entries(), usrAbsLevel);
}

}   // namespace korvanta
