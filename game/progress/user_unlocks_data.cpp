/*
 * Tells what a user level opens, as a list of lines to show, and unlocks the cups that belong to
 * it. The list comes from fixed level constants and the level table; the checks in the header
 * compare the same constants with the profile's level.
 */
#include "game/progress/user_unlocks_data.h"

#include "engine/base/text.h"
#include "game/career/tournament_master_lists.h"
#include "game/data/catalog/user_level_progress.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/progress/progress_manager.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

std::vector<UnlockFeature> UserUnlocksData::GetLevelUnlocks(int level) const {
    const auto& levels = UserLevelProgressMasterList::Instance();
    if (level < 1 || level > std::ssize(levels.Entries())) return {};
    // The capacity line comes with each valid level, so level 2 gives two entries and level 9
    // four, three of them marked as not built.
    std::vector<UnlockFeature> unlocks{
        {Format(Text("Common", "XpBoostPopup", "Energy drink capacity {0}"), levels.GetLevel(level).MaxEnergy), UnlockTypes::SETTING}};
    const auto opens = [&](int at, std::string id, bool isBuilt = true) {
        if (level == at) unlocks.push_back({.id = std::move(id), .isBuilt = isBuilt});
    };
    opens(TRAINING_CENTER_LEVEL, Text("Common", "TrainingCenter", "TRAINING CENTER"));
    opens(MULTIPLAYER_LEVEL, "Multiplayer", false);
    opens(SCOUTING_LEVEL, Text("Common", "Scouting", "SCOUTING"));
    opens(MARKET_LEVEL, "Market", false);
    opens(EDIT_PLAYERS_VISUALS_LEVEL, "EditPlayersVisuals", false);
    return unlocks;
}

void UserUnlocksData::UnlockFeaturesByLevel(int level) {
    auto& progress = ProgressManager::Instance();
    // Cups that are open already are skipped, so a repeated call does not unlock them again.
    for (const auto& cup : TournamentMasterList::Instance().GetTournamentsByUnlockLevel(level))
        if (!progress.GetTournamentProgress(cup->Id)->tournamentUnlocked) progress.UnlockTournament(cup->Id);
}

bool UserUnlocksData::HasReached(int level) { return Profile().userLevel >= level; }

}   // namespace korvanta
