#pragma once
#include "game/core/singleton.h"

namespace korvanta {

// Stands on the object whose behaviour tree is the login.
class UserDataManagerBehaviourTree final : public SceneSingleton<UserDataManagerBehaviourTree> {
public:
    void StartBehaviour();
};

}   // namespace korvanta
