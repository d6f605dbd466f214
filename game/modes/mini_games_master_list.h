#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "game/career/vocabulary.h"
#include "game/data/catalog/master_list.h"
#include "game/modes/vocabulary.h"

namespace korvanta {

class UserDataInfo;

// One mini-game at one difficulty. Events make some of their own.
class MiniGamesEntry final : public MasterListEntry {
public:
    std::string icon, image;
    LocationType locId{};
    bool visible = true;
    MiniGameType miniGameType{};
    MiniGameDifficulty difficulty{};
    std::int32_t param1 = 0, param2 = 0;
    std::int32_t unlockLevel = 0;   // of the user
    std::int32_t totalTimeInSecs = 0;
    std::int32_t energyDrinkRequired = 0;
    std::int32_t starScore = 0;   // more than this wins

    // A hit: its points and, by chance, its rewards
    std::int32_t minScorePerHit = 0, maxScorePerHit = 0;
    std::int32_t minXP = 0, maxXP = 0;
    float skulliesProb = 0, gemsProb = 0, gemsProbAccum = 0;
    std::int32_t minSkullies = 0, maxSkullies = 0, minGems = 0, maxGems = 0;
    std::int32_t totalMaxGems = 0;   // in one game
    float commonProb = 0, bronzeProb = 0, silverProb = 0, bronzeProbAccum = 0, silverProbAccum = 0;

    // The best score of its kind at its difficulty. Profiles may have no place for it: then it reads as 0, and is not kept.
    std::int32_t GetHighScore(const UserDataInfo& profile) const;
    void SetHighScore(UserDataInfo& profile, std::int32_t score) const;

protected:
    void OnInitFromJson(const CatalogRow& row) override;
};

class MiniGamesMasterList final : public MasterList<MiniGamesMasterList, MiniGamesEntry> {
public:
    MiniGamesMasterList() : MasterList("miniGames") {}
    std::vector<std::shared_ptr<MiniGamesEntry>> GetMiniGamesByCupId(LocationType location) const;
};

}   // namespace korvanta
