#pragma once
#include "engine/graph/graph_owner.h"
#include "game/core/singleton.h"

namespace korvanta {

// Stands on the object whose behaviour tree is the login.
class UserDataManagerBehaviourTree final : public SceneSingleton<UserDataManagerBehaviourTree> {
public:
    void StartBehaviour();   // also from the tree's own last step: it then begins anew
    void StopBehaviour();
    bool IsRunning() const { return tree && tree->IsRunning(); }

protected:
    void Initialize() override;

private:
    void OnFinished(bool success);

    Ref<BehaviourTreeOwner> tree;
    bool startsAgain = false;
};

}   // namespace korvanta
