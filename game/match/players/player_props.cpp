#include "game/match/players/player_props.h"

#include <algorithm>

#include "engine/base/seam.h"
#include "game/squad/cards/player_data_props.h"

namespace korvanta {

PlayerProps::PlayerProps(std::shared_ptr<PlayerDataProps> card) : progressData(std::move(card)) { SEAM("takes base skills and perks"); }

bool PlayerProps::HasPerk(PlayerPerks perk) const { return std::ranges::find(perks, perk) != perks.end(); }

float PlayerProps::GetSpeed() const { return 6; }
float PlayerProps::GetSpeedWithBall() const { return 4.5f; }
float PlayerProps::GetSprintSpeedMultiplier() const { return 1.8f; }
void PlayerProps::InitStamina() {}
void PlayerProps::UpdateStaminaDuringMatch(bool, bool) {}
bool PlayerProps::HasEnoughStaminaToDribble() const { return progressData->matchStamina > 0.1f; }
void PlayerProps::UpdateStaminaByDribbling() {}
int PlayerProps::Level() const { return progressData->absLevel; }

}   // namespace korvanta
