#pragma once

namespace korvanta {

class UserDataInfo;

// The player's own level, and the experience that leads to the next.
void AddXP(UserDataInfo& profile, int xpAmount);   // one level at most
float GetRelativeXP(const UserDataInfo& profile);
float GetReqRelativeXPForLevelUp(const UserDataInfo& profile);
float GetReqRelativeXPForPreviousLevelUp(const UserDataInfo& profile);   // from level 2 on
float GetXpPercentage(const UserDataInfo& profile);                      // 0 to 1
void CheckLevelCap(UserDataInfo& profile);
void ResetLevel(UserDataInfo& profile);
void AddXpToLevelUp(UserDataInfo& profile);   // for developers

}   // namespace korvanta
