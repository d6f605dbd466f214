/*
 * Finds what holds a card back, how long that lasts and what ending it at once costs in gems. For
 * a single card the caller passes the same condition to GetRecoveryPrice and Recover. For a
 * line-up, AskToRecover adds up the price, asks, takes the gems and restores the cards. GetWorth
 * is the formula under both prices and may come to 0.
 */
#include "game/squad/cards/recovery.h"

#include <algorithm>

#include "game/core/audio_manager.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/progress/missions/manager_actions_tracker.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/team_data.h"
#include "game/squad/cards/workout.h"
#include "game/store/confirm_buy.h"
#include "game/store/wallet.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

using enum PlayerConditionState;

// The order of the checks is the ranking: who is both injured and suspended counts as Injured, and
// stamina matters only when nothing else holds him back.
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

// In whole gems: for all of his stamina, or for a day of waiting.
static int GetWorth(const PlayerDataProps& card, PlayerConditionState condition) {
    const auto cost = [](const char* id) { return static_cast<float>(GameConstantsMasterList::Instance().GetInt32(id, 40)); };
    // Pays for the missing part only: at a cost of 40, a stamina of 0.75 makes 0.25 * 40 = 10
    // gems. Fractions are cut off, so 0.99 makes 0.
    if (condition == LowStamina) return static_cast<int>((1 - card.GetStamina()) * cost("RecoverStaminaCostInGems"));
    const float aDay = cost(condition == Injured     ? "RecoverInjuryCostInGems"
                            : condition == Suspended ? "RecoverSuspensionCostInGems"
                                                     : "RecoverWorkingOutCostInGems");
    // 86,400 seconds are a day. At 40 gems a day, six hours or 21,600 seconds cost 10.
    return static_cast<int>(GetRecoveryTimeInSecs(card, condition) * aDay / 86'400);
}

int GetRecoveryPrice(const PlayerDataProps& card, PlayerConditionState condition) {
    // Ten minutes at 40 gems a day are worth 0.28, cut to 0; the lower bound turns that into 1, so
    // ending a real wait is not free. Only who is ready or has finished his training costs
    // nothing.
    return condition == ReadyToPlay || HasTrained(card, condition) ? 0 : std::max(1, GetWorth(card, condition));
}

bool HasTrained(const PlayerDataProps& card, PlayerConditionState condition) {
    return condition == WorkingOut && (card.IsTrainingTimeFinished() || card.HasReachedMaxLevel());
}

void Recover(PlayerDataProps& card, PlayerConditionState condition) {
    switch (condition) {
        case LowStamina: card.UpdateStaminaValue(1); break;
        case Injured:
            card.ClearInjury();
            ManagerActionsTracker::Instance().TrackPlayerMission(MissionActionTypes::HEAL_PLAYER, card);
            break;
        case Suspended: card.ClearSuspension(); break;
        case WorkingOut: EndWorkout(card); break;
        default: break;
    }
}

// --- a line-up ---

int GetRecoveryPrice(const TeamData& team) {
    int gems = 0;
    for (const auto& card : team.playerDatas) {
        if (!card) continue;
        const auto condition = GetCondition(*card);
        // Somebody in the gym pays here only for missing stamina, as his workout goes on. An
        // injured or suspended card pays for that condition alone, even when he is tired as well.
        const bool isTired = condition == LowStamina || (condition == WorkingOut && !card->IsFullOnStamina());
        if (isTired) gems += GetWorth(*card, LowStamina);   // a little, not even one
        else if (condition != WorkingOut) gems += GetRecoveryPrice(*card, condition);
    }
    return gems;
}

// Works without asking for the condition of each card. Workouts are not ended here, which matches
// the price, and one save after the loop covers the whole line-up.
static void RecoverAll(const TeamData& team) {
    PlaySound(SndId::UpgradePlayer);
    for (const auto& card : team.playerDatas) {
        if (!card) continue;
        card->ClearInjury(), card->ClearSuspension();
        card->UpdateStaminaValue(1);
    }
    UserDataManager::Instance().Save();
}

void AskToRecover(std::shared_ptr<TeamData> team, Callback<> onFit) {
    const int price = GetRecoveryPrice(*team);
    if (price == 0) return onFit();   // they have recovered by themselves since it was offered
    AskToBuy({.title = Text("MatchInfo", "ConfirmRestoreTitle"), .text = Text("MatchInfo", "ConfirmRestoreDesc"), .gems = price},
             [team = std::move(team), onFit = std::move(onFit)] {
                 // The price is counted again because time has passed while the popup was open.
                 // When the payment fails, nobody is restored and onFit is not called.
                 if (!Pay(Profile(), {.gems = GetRecoveryPrice(*team)})) return;   // less, if he has thought about it for long
                 RecoverAll(*team);
                 onFit();
             });
}

}   // namespace korvanta
