#include "engine/graph/graph_owner.h"
#include "engine/loop/passes.h"

namespace engine {

void RegisterGraph() {
    ComponentType::Register<Blackboard>();
    ComponentType::Register<BehaviourTreeOwner>();
    ComponentType::Register<StateMachineOwner>();
    Resources::AddLoader<GraphAsset>({".graph.xml"}, [](const ResourceFile& file) { return GraphAsset::Parse(file.Text(), file.path); });
    AddPass(Pass::Graphs, &GraphOwner::RunAll);
}

}   // namespace engine
