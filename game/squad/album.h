#pragma once
#include <string_view>

namespace korvanta {

class UserDataInfo;

// The album: every collectable card that the player has ever had.
bool HasCard(const UserDataInfo& profile, std::string_view playerId);
void AddAllCards(UserDataInfo& profile);      // for developers
void RemoveAllCards(UserDataInfo& profile);   // for developers

}   // namespace korvanta
