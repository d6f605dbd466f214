#include "game/modes/mini_games_master_list.h"

namespace korvanta {

void MiniGamesEntry::OnInitFromJson(const CatalogRow& row) {
    icon = row.GetString("Icon");
    image = row.GetString("Image");
    locId = row.GetEnum<LocationType>("LocationId");
    visible = row.GetBool("Visible", true);
    miniGameType = row.GetEnum<MiniGameType>("MiniGameType");
    const auto level = row.GetInt32("Difficulty");   // from 1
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
    gemsProbAccum = skulliesProb + gemsProb;
    bronzeProbAccum = commonProb + bronzeProb;
    silverProbAccum = bronzeProbAccum + silverProb;
    starScore = row.GetInt32("StarScore");
}

}   // namespace korvanta
