#pragma once
#include <span>

#include "engine/base/ref.h"
#include "game/core/engine.h"

namespace korvanta {

class PlayerLogic;
class Team;

// Questions about who stands where. Null when nobody fits.
class PlayerLogicHelper {
public:
    // Without himself and those sent off.
    static PlayerLogic* GetClosestPlayer(const PlayerLogic& playerRef, const Team& team, std::span<const Ref<PlayerLogic>> excludeList,
                                         bool includeGoalKeeper);
};

}   // namespace korvanta
