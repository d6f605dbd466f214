#include "game/data/login/user_data_manager.h"

#include "engine/base/seam.h"

namespace korvanta {

void UserDataManager::Save(bool) { SEAM("stores the profile, and sends a copy to the server"); }
void UserDataManager::SaveUserLocal() { SEAM("stores the profile"); }

}   // namespace korvanta
