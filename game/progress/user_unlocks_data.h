#pragma once
#include "game/core/singleton.h"

namespace korvanta {

// What each level of the user opens.
class UserUnlocksData final : public Singleton<UserUnlocksData> {
public:
    void LoadData();   // from the table of user levels
    void UnlockFeaturesByLevel(int level);
};

}   // namespace korvanta
