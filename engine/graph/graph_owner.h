#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/graph/blackboard.h"
#include "engine/scene/component.h"
#include "engine/scene/resources.h"

namespace engine {

class ActionTask;
class GraphRunner;
struct GraphPlan;

// A behaviour tree or state machine from a file; each owner builds tasks of its own from it.
class GraphAsset final : public Asset {
public:
    // Reads XML as described in content/README.md. Null when the file holds no graph.
    static std::shared_ptr<GraphAsset> Parse(std::string_view text, std::string_view file);

    std::shared_ptr<const GraphPlan> plan;
};

// Why something was done: all that held on the way to it, the last decision first.
struct GraphReason {
    std::string action;                    // the task's class; empty when nothing was done
    std::vector<std::string> conditions;   // as files write them
};

// Runs one graph on this object, in the frame's graph pass. Uses the object's blackboard and adds one if
// there is none. Time scale 0 does not stop it; while its component does not run, it stands still.
class GraphOwner : public Component {
public:
    static void Describe(Fields<GraphOwner>& f);

    void OnCreate() override;
    void OnEnable() override;
    void OnDestroy() override;

    // Marks the graph to begin in the next graph pass; building it, with every task's OnInit, happens then
    // or in an earlier Build(). No effect while it runs.
    void StartGraph();
    void StopGraph();   // leaves what runs
    void PauseGraph(bool paused);
    bool IsRunning() const;   // from StartGraph on
    void Build();
    void SetGraph(std::shared_ptr<GraphAsset> newGraph);   // ends the old one

    Blackboard& Board();
    ActionTask* CurrentAction() const;   // the one that runs; null between them
    GraphReason LastReason() const;      // of the last action that succeeded; for tools

    std::shared_ptr<GraphAsset> graph;
    bool startsItself = false;   // whenever it is enabled

    static void RunAll();   // the frame's graph pass

protected:
    friend class GraphRunner;
    GraphOwner();
    ~GraphOwner() override;
    virtual bool RunsMachines() const = 0;
    virtual void OnFinish(bool) {}   // of a tree, with its success

    std::unique_ptr<GraphRunner> runner;

private:
    void Pass();

    std::vector<std::unique_ptr<GraphRunner>> retired;   // replaced, maybe by a task of theirs that has yet to return
    Ref<Blackboard> board;
    bool starts = false;
    bool paused = false;
};

// Runs a <Tree>. One start is one pass from the root, which may last many frames.
class BehaviourTreeOwner final : public GraphOwner {
public:
    static void Describe(Fields<BehaviourTreeOwner>& f);

    bool repeats = false;   // begins anew in the frame after its end
    Event<bool> finished;   // with the root's success

private:
    bool RunsMachines() const override { return false; }
    void OnFinish(bool success) override;
};

// Runs a <Machine>.
class StateMachineOwner final : public GraphOwner {
public:
    static void Describe(Fields<StateMachineOwner>& f);

    // From any state, by name, in this frame's graph pass or the next. False when there is none or nothing runs.
    bool GoTo(std::string_view state);
    std::string CurrentState() const;

private:
    bool RunsMachines() const override { return true; }
};

}   // namespace engine
