/*
 * Turns catalog rows into mini-game entries, and finds the best score that belongs to an entry in
 * the user's profile. Reading and writing that score both go through BestOf, so they agree on the
 * place and on when there is none.
 */
#include "game/modes/mini_games_master_list.h"

#include <algorithm>

#include "game/data/save/user_data_info.h"

namespace korvanta {

void MiniGamesEntry::OnInitFromJson(const CatalogRow& row) {
    icon = row.GetString("Icon");
    image = row.GetString("Image");
    locId = row.GetEnum<LocationType>("LocationId");
    visible = row.GetBool("Visible", true);
    miniGameType = row.GetEnum<MiniGameType>("MiniGameType");
    const auto level = row.GetInt32("Difficulty");   // from 1
    // Levels 2 to 6 are stored as 1 to 5. Anything else, such as 1, 0 or 9, becomes Easy.
    difficulty = level >= 2 && level <= 6 ? static_cast<MiniGameDifficulty>(level - 1) : MiniGameDifficulty::Easy;
    param1 = row.GetInt32("Param1");
    param2 = row.GetInt32("Param2");
    unlockLevel = row.GetInt32("UnlockLevel");
    totalTimeInSecs = row.GetInt32("TotalTimeInSecs");
    minXP = row.GetInt32("MinXP");
    maxXP = row.GetInt32("MaxXP");
    energyDrinkRequired = row.GetInt32("EnergyDrinkRequired");
    skulliesProb = row.GetThousandths("SkulliesProb");
    gemsProb = row.GetThousandths("GemsProb");
    minScorePerHit = row.GetInt32("MinScorePerHit");
    maxScorePerHit = row.GetInt32("MaxScorePerHit");
    minSkullies = row.GetInt32("MinSkullies");
    maxSkullies = row.GetInt32("MaxSkullies");
    minGems = row.GetInt32("MinGems");
    maxGems = row.GetInt32("MaxGems");
    totalMaxGems = row.GetInt32("TotalMaxGems");
    commonProb = row.GetThousandths("CommonPackProb");
    bronzeProb = row.GetThousandths("BronzePackProb");
    silverProb = row.GetThousandths("SilverPackProb");
    // Running sums, which need their parts read first. Common 0.5, bronze 0.3 and silver 0.1 give
    // 0.8 for bronze and 0.9 for silver; skullies and gems are summed apart from the packs.
    gemsProbAccum = skulliesProb + gemsProb;
    bronzeProbAccum = commonProb + bronzeProb;
    silverProbAccum = bronzeProbAccum + silverProb;
    starScore = row.GetInt32("StarScore");
}

// Null without a place.
template <class Profile> static auto* BestOf(Profile& profile, const MiniGamesEntry& row) {
    // Profile is deduced as const for reading and as non-const for writing, so one search serves
    // both.
    auto* scores = row.miniGameType == MiniGameType::KickToTargets ? &profile.kickToTargetsHighScore
                   : row.miniGameType == MiniGameType::KickBalls   ? &profile.kickBallsHighScore
                                                                   : nullptr;
    const auto place = static_cast<std::size_t>(row.difficulty);
    return scores && place < scores->size() ? &(*scores)[place] : nullptr;
}

std::int32_t MiniGamesEntry::GetHighScore(const UserDataInfo& profile) const {
    const auto* best = BestOf(profile, *this);
    return best ? *best : 0;
}

void MiniGamesEntry::SetHighScore(UserDataInfo& profile, std::int32_t score) const {
    // The score is written without comparing, so a lower one would replace a higher. The caller
    // has to decide whether it is a new best.
    if (auto* best = BestOf(profile, *this)) *best = score;
}

std::vector<std::shared_ptr<MiniGamesEntry>> MiniGamesMasterList::GetMiniGamesByCupId(LocationType location) const {
    std::vector<std::shared_ptr<MiniGamesEntry>> found;
    // Entries are matched by location and keep the order of the list. Those marked as not visible
    // are included, and a location without games gives an empty vector.
    std::ranges::copy_if(Entries(), std::back_inserter(found), [location](const auto& row) { return row->locId == location; });
    return found;
}

}   // namespace korvanta
