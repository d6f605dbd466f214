#pragma once
#include <memory>

#include "engine/base/event.h"
#include "game/core/engine.h"
#include "game/squad/vocabulary.h"

// What keeps a player from being at his best, and what it costs to end it at once.
namespace korvanta {

class PlayerDataProps;
class TeamData;

enum class PlayerConditionState { ReadyToPlay = 0, LowStamina = 1, Injured = 2, Suspended = 3, WorkingOut = 4 };

PlayerConditionState GetCondition(PlayerDataProps& card);   // the gravest
float GetRecoveryTimeInSecs(const PlayerDataProps& card, PlayerConditionState condition);
int GetRecoveryPrice(const PlayerDataProps& card, PlayerConditionState condition);   // gems, at least one
void Recover(PlayerDataProps& card, PlayerConditionState condition);
bool HasTrained(const PlayerDataProps& card, PlayerConditionState condition);   // nothing more to learn: he only has to come back

// A whole line-up at once. Who is in the gym stays there, and costs no more than his stamina.
int GetRecoveryPrice(const TeamData& team);
void AskToRecover(std::shared_ptr<TeamData> team, Callback<> onFit);   // for gems

}   // namespace korvanta
