#pragma once
#include <string>
#include <vector>

#include "game/core/singleton.h"

namespace korvanta {

enum class UnlockTypes { GAME_SECTION = 0, SETTING = 1, MINI_GAME = 2 };

// One thing that a level brings: a line to show, or the key of one in the table "Cups".
struct UnlockFeature {
    std::string id;
    UnlockTypes unlockType = UnlockTypes::GAME_SECTION;
    bool isBuilt = true;   // players hear of nothing that they would look for in vain
};

// What each level of the user opens.
class UserUnlocksData final : public Singleton<UserUnlocksData> {
public:
    static constexpr int TRAINING_CENTER_LEVEL = 2, SCOUTING_LEVEL = 3;
    static constexpr int MULTIPLAYER_LEVEL = 9, MARKET_LEVEL = 9, EDIT_PLAYERS_VISUALS_LEVEL = 9;

    std::vector<UnlockFeature> GetLevelUnlocks(int level) const;   // in words of the current language; none past the last level
    void UnlockFeaturesByLevel(int level);                         // the cups that begin with it

    bool IsTrainingRoomUnlocked() const { return HasReached(TRAINING_CENTER_LEVEL); }
    bool IsScoutingRoomUnlocked() const { return HasReached(SCOUTING_LEVEL); }
    bool MultiplayerEnabled() const { return HasReached(MULTIPLAYER_LEVEL); }
    bool MarketEnabled() const { return HasReached(MARKET_LEVEL); }
    bool EditVisualsEnabled() const { return HasReached(EDIT_PLAYERS_VISUALS_LEVEL); }

private:
    static bool HasReached(int level);
};

}   // namespace korvanta
