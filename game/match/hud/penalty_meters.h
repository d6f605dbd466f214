#pragma once
#include "game/core/singleton.h"

namespace korvanta {

// Where the human keeper expects the penalty.
class PenaltyGoalKeeperMeter final : public SceneSingleton<PenaltyGoalKeeperMeter> {
public:
    static void Describe(Fields<PenaltyGoalKeeperMeter>& f);

    void HideNow();
};

}   // namespace korvanta
