#pragma once
#include <memory>

#include "game/modes/vocabulary.h"
#include "game/store/vocabulary.h"

namespace korvanta {

class MissionEntry;
class MissionProgressData;
class PlayerDataProps;

// What came with something that the player did between matches.
struct ManagerActionData {
    int amount = 0;
    BoosterPackType boosterPackType = BoosterPackType::None;
    MiniGameType miniGameType{};
    const PlayerDataProps* playerData = nullptr;
};

// Judges how far a mission has come. What a match or an action counts is added to what was banked before it, so that it
// can be judged again and again; a mission that is completed stays so.
class MissionChecker {
public:
    static std::shared_ptr<const MissionEntry> FindEntry(const MissionProgressData& mission);   // none when it has left the catalog
    static void CheckMissionOnMatch(MissionProgressData& mission);                              // by the match's statistics so far
    static bool IsTargetMet(const MissionEntry& entry, int progress);
    static void CheckMissionOnManager(MissionProgressData& mission, const MissionEntry& entry, const ManagerActionData& action);
};

}   // namespace korvanta
