#include "game/progress/user_unlocks_data.h"

#include "engine/base/seam.h"

namespace korvanta {

void UserUnlocksData::LoadData() { SEAM("lists what each user level opens"); }
void UserUnlocksData::UnlockFeaturesByLevel(int) { SEAM("opens cups and places at a new user level"); }

}   // namespace korvanta
