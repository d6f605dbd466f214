#pragma once
#include "game/match/vocabulary.h"
#include "game/modes/vocabulary.h"
#include "game/progress/missions/mission_kinds.h"
#include "game/store/vocabulary.h"

namespace korvanta {

struct MatchActionData;

// The conditions of missions, one by one.
class RestrictionChecker {
public:
    static int Parameter(const MissionRestriction& restriction);                             // 0 for what is no number
    static bool CheckAmountRestriccion(const MissionRestriction& restriction, int amount);   // met where nothing is compared

    // Of a whole match
    static bool IsFixed(const MissionRestriction& restriction);
    static bool CheckRestriccionWithoutActions(const MissionRestriction& restriction);
    static bool CheckWin(const MissionRestriction& restriction);
    static bool CheckAllPlayersQuality(const MissionRestriction& restriction, TeamSide teamSide);
    // Of each action
    static bool CheckRestriccionWitActions(const MissionRestriction& restriction, const MatchActionData& matchAction);
    // Between matches
    static bool CheckBoosterPack(const MissionRestriction& restriction, BoosterPackType boosterPackType);
    static bool CheckMiniGameType(const MissionRestriction& restriction, MiniGameType miniGameType);
};

}   // namespace korvanta
