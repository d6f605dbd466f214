#pragma once
#include <memory>

#include "game/core/singleton.h"
#include "game/progress/vocabulary.h"

namespace korvanta {

class PlayerDataProps;

// Told of all that the player does between matches; missions and challenges count some of it.
class ManagerActionsTracker final : public Singleton<ManagerActionsTracker> {
public:
    void TrackPlayerMission(MissionActionTypes missionActionType, const PlayerDataProps& playerData);
    void TrackSoftCurrency(int amount);   // gained, or spent when below 1
    void TrackFillMissionBar();
};

}   // namespace korvanta
