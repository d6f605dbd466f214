#include "game/data/login/user_data_manager_behaviour_tree.h"

namespace korvanta {

void UserDataManagerBehaviourTree::Initialize() {
    tree = Owner().GetOrAdd<BehaviourTreeOwner>();
    tree->finished.Add(this, &UserDataManagerBehaviourTree::OnFinished);
}

void UserDataManagerBehaviourTree::StartBehaviour() {
    startsAgain = tree->IsRunning();
    tree->StartGraph();
}

void UserDataManagerBehaviourTree::StopBehaviour() {
    startsAgain = false;
    tree->StopGraph();
}

void UserDataManagerBehaviourTree::OnFinished(bool) {
    if (std::exchange(startsAgain, false)) tree->StartGraph();
}

}   // namespace korvanta
