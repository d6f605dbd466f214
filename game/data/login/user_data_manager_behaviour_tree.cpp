#include "game/data/login/user_data_manager_behaviour_tree.h"

#include "engine/graph/graph_owner.h"

namespace korvanta {

void UserDataManagerBehaviourTree::StartBehaviour() {
    if (auto* tree = Owner().Get<BehaviourTreeOwner>()) tree->StartGraph();
}

}   // namespace korvanta
