#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/graph/blackboard.h"
#include "engine/scene/component.h"
#include "engine/scene/resources.h"

namespace engine {

class ActionTask;
class GraphRunner;

// A behaviour tree or state machine as its file describes it; each owner builds tasks of its own from it.
class GraphAsset final : public Asset {
public:
    XmlNode source;
};

// Runs one graph on this object, in the frame's graph pass. Uses the object's blackboard and adds one if
// there is none. Time scale 0 does not stop it.
class GraphOwner : public Component {
public:
    static void Describe(Fields<GraphOwner>& f);

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

    // Marks the graph to begin in the next graph pass; building it, with every task's OnInit, happens then
    // or in an earlier Build().
    void StartGraph();
    void StopGraph();           // leaves what runs
    void PauseGraph(bool paused);
    bool IsRunning() const;
    void Build();
    void SetGraph(std::shared_ptr<GraphAsset> newGraph);   // ends the old one

    Blackboard& Board();
    ActionTask* CurrentAction() const;   // of a state machine's state

    std::shared_ptr<GraphAsset> graph;
    bool startsItself = false;

protected:
    friend class GraphRunner;
    GraphOwner();
    ~GraphOwner() override;
    std::unique_ptr<GraphRunner> runner;
};

// <Tree> of Sequence, Selector, Not, Succeed, Fail, Repeat, Wait, Random (weighted), Parallel, tasks by class
// name, and comparisons of variables. One start is one pass from the root, which may last many frames.
class BehaviourTreeOwner final : public GraphOwner {
public:
    static void Describe(Fields<BehaviourTreeOwner>& f);

    bool repeats = false;
    Event<bool> finished;   // with the root's success
};

// <Machine> of states with one action each, and transitions that are tried in their written order.
class StateMachineOwner final : public GraphOwner {
public:
    static void Describe(Fields<StateMachineOwner>& f);

    bool GoTo(std::string_view state);   // from any state, by name; false when there is none
    std::string CurrentState() const;
};

}   // namespace engine
