#include "game/squad/cards/recovery.h"

#include <algorithm>

#include "game/data/catalog/game_constants.h"
#include "game/progress/missions/manager_actions_tracker.h"
#include "game/squad/cards/player_data_props.h"

namespace korvanta {

using enum PlayerConditionState;

PlayerConditionState GetCondition(PlayerDataProps& card) {
    if (card.IsInjured()) return Injured;
    if (card.IsSuspended()) return Suspended;
    if (card.IsWorkingOut()) return WorkingOut;
    return card.IsFullOnStamina() ? ReadyToPlay : LowStamina;
}

float GetRecoveryTimeInSecs(const PlayerDataProps& card, PlayerConditionState condition) {
    switch (condition) {
        case LowStamina: return card.GetStaminaRecoveryTimeInSecs();
        case Injured: return card.GetInjuryRecoveryTimeInSecs();
        case Suspended: return card.GetSuspensionRecoveryTimeInSecs();
        case WorkingOut: return card.GetWorkingOutRecoveryTimeInSecs();
        default: return 0;
    }
}

int GetRecoveryPrice(const PlayerDataProps& card, PlayerConditionState condition) {
    const auto cost = [](const char* id) { return static_cast<float>(GameConstantsMasterList::Instance().GetInt32(id, 0)); };
    if (condition == ReadyToPlay) return 0;
    if (condition == LowStamina) return static_cast<int>((1 - card.GetStamina()) * cost("RecoverStaminaCostInGems"));
    const float aDay = cost(condition == Injured     ? "RecoverInjuryCostInGems"
                            : condition == Suspended ? "RecoverSuspensionCostInGems"
                                                     : "RecoverWorkingOutCostInGems");
    return static_cast<int>(std::max(1.0f, GetRecoveryTimeInSecs(card, condition) * aDay / 86'400));
}

void Recover(PlayerDataProps& card, PlayerConditionState condition) {
    switch (condition) {
        case LowStamina: card.UpdateStaminaValue(1); break;
        case Injured:
            card.ClearInjury();
            ManagerActionsTracker::Instance().TrackPlayerMission(MissionActionTypes::HEAL_PLAYER, card);
            break;
        case Suspended: card.ClearSuspension(); break;
        case WorkingOut: card.ClearWorkingOut(); break;
        default: break;
    }
}

}   // namespace korvanta
