#include "game/app/intro_sign_manager.h"

#include "engine/base/seam.h"

namespace korvanta {

bool IntroSignManager::GetShowIntroSign() {
    SEAM("the sequence of the sign over the main menu");
    return false;
}

}   // namespace korvanta
