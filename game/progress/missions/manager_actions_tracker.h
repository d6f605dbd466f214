#pragma once
#include "game/core/singleton.h"
#include "game/match/vocabulary.h"
#include "game/modes/vocabulary.h"
#include "game/progress/missions/mission_kinds.h"
#include "game/store/vocabulary.h"

namespace korvanta {

class PlayerDataProps;
struct ManagerActionData;

// Told of all that the player does between matches; missions and challenges count some of it, at once. Lessons do not count.
class ManagerActionsTracker final : public Singleton<ManagerActionsTracker> {
public:
    void TrackTeamSubstitution();
    void TrackOpenBoosterPack(BoosterPackType boosterPackType);
    void TrackMiniGameScore(MiniGameType miniGameType, int score);
    void TrackSacrificePlayerMission(int amount);
    void TrackPlayerMission(MissionActionTypes missionActionType, const PlayerDataProps& playerData);
    void TrackSoftCurrency(int amount);   // gained, or spent when below 1
    void TrackFillMissionBar();

    void OnManagerAction(MissionActionTypes missionActionType, const ManagerActionData& managerActionData);
};

}   // namespace korvanta
