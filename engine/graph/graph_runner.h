#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "engine/graph/graph_plan.h"

namespace engine {

class GraphOwner;
struct GraphReason;

// An owner's own tasks for a graph, and where in its plan it stands. Any hook of a task may end, pause or replace
// the graph, or end its owner: after each one the course goes on only if it still may.
class GraphRunner {
public:
    GraphRunner(GraphOwner& owner, std::shared_ptr<const GraphPlan> plan);

    void Init();   // OnInit of every task
    void Start();
    void Pass();    // one frame of it
    void Pause();   // tells the tasks that run
    void Stop();
    void Retire();   // for good: nothing reaches its tasks any more

    bool IsRunning() const { return running; }
    bool GoTo(std::string_view state);   // in this pass or the next
    std::string_view CurrentState() const;
    ActionTask* CurrentAction() const;
    GraphReason LastReason() const;

private:
    enum class Outcome { Running, Success, Failure };
    struct Place {
        bool active = false;
        int child = 0;   // whose turn it is
        int rounds = 0;
        float seconds = 0;   // still to wait
        Outcome ended = Outcome::Running;
    };

    bool IsHalted() const;
    void Enter(int state);
    void Leave();
    void ChooseTransition();
    void Finish();
    void ReportLoop();

    Outcome Run(int node);
    Outcome RunKind(const GraphPlan::Node& node, Place& place, bool entering);
    Outcome RunInTurn(const GraphPlan::Node& node, Place& place, Outcome decisive);
    Outcome RunWrapped(const GraphPlan::Node& node, Place& place);
    Outcome RunTogether(const GraphPlan::Node& node, bool entering);
    int Draw(const GraphPlan::Node& node);
    Outcome RunAction(ActionTask& task);
    void LeaveAction(ActionTask& task);

    bool Holds(const GraphPlan::Test& test);
    bool Answer(const GraphPlan::Term& term);
    template <class F> bool Guard(const GraphTask& task, const char* hook, F&& code);   // false when it threw
    void LogFailure(const GraphTask& task, const char* hook, const char* what);

    static bool IsAction(const GraphPlan::Node& node) { return node.kind == GraphPlan::Kind::Action; }
    ActionTask& Action(const GraphPlan::Node& node) const { return static_cast<ActionTask&>(*tasks[node.action]); }

    GraphOwner& owner;
    std::shared_ptr<const GraphPlan> plan;
    std::vector<std::unique_ptr<GraphTask>> tasks;   // as in the plan
    std::vector<Place> places;                       // of the plan's nodes

    bool running = false;
    int current = -1;                  // state
    int next = -1;                     // state to enter as soon as possible
    Outcome body = Outcome::Running;   // of the current state
    int lastDone = -1;                 // the last node that has done something, and succeeded
    bool loopReported = false;
};

}   // namespace engine
