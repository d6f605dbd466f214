/*
 * Runs graphs for components, one pass at a time. StartGraph only sets a flag; the next Pass that
 * is ready and not paused builds the runner if there is none and starts it. Stopping acts at once,
 * but a replaced runner waits in retired until the owner's next pass, since its tasks may still be
 * in a call.
 */
#include "engine/graph/graph_owner.h"

#include "engine/base/log.h"
#include "engine/graph/graph_runner.h"
#include "engine/scene/object.h"
#include "engine/scene/value_types.h"

namespace engine {

std::shared_ptr<GraphAsset> GraphAsset::Parse(std::string_view text, std::string_view file) {
    XmlProblem problem;
    const auto xml = ParseXml(text, &problem);
    if (!xml) {
        ReportContent(file, problem.line, problem.text);
        return nullptr;
    }
    auto asset = std::make_shared<GraphAsset>();
    asset->plan = GraphPlan::Read(*xml, file);
    // An asset from here always has a plan, which Build relies on.
    return asset->plan ? asset : nullptr;
}

// --- any graph ---

void GraphOwner::Describe(Fields<GraphOwner>& f) {
    f("graph", &GraphOwner::graph);
    f("startsItself", &GraphOwner::startsItself);
}

GraphOwner::GraphOwner() = default;
GraphOwner::~GraphOwner() = default;

// In the order of their creation; null: gone since the last pass.
static std::vector<GraphOwner*>& Owners() {
    static auto* owners = new std::vector<GraphOwner*>;
    return *owners;
}

void GraphOwner::RunAll() {
    auto& owners = Owners();
    // By index, because a pass may create owners and push_back can move the list. New ones get
    // their first pass in this same round.
    for (std::size_t i = 0; i < owners.size(); ++i)
        if (owners[i]) owners[i]->Pass();
    std::erase(owners, nullptr);
}

void GraphOwner::OnCreate() { Owners().push_back(this); }

void GraphOwner::OnEnable() {
    if (startsItself) StartGraph();
}

void GraphOwner::OnDestroy() {
    SetGraph(nullptr);
    // Its place is emptied and not erased, since this may happen inside the loop of RunAll, where
    // erasing would shift the owners behind it.
    std::replace(Owners().begin(), Owners().end(), this, static_cast<GraphOwner*>(nullptr));
}

void GraphOwner::Pass() {
    retired.clear();   // no task of theirs is in a call now
    if (paused || !IsReady()) return;
    if (starts) {
        // A task may stop the graph while it is built; starts is then false and the runner does
        // not begin.
        Build();
        // Without a runner a task's OnInit has replaced the graph: the new one begins in the next pass.
        if (runner && std::exchange(starts, false)) runner->Start();
    }
    if (runner) runner->Pass();
}

void GraphOwner::StartGraph() {
    if (!IsRunning()) starts = true;
}

void GraphOwner::StopGraph() {
    // Clears a waiting start too, so a graph stopped before its first pass does not begin.
    starts = paused = false;
    if (runner) runner->Stop();
}

void GraphOwner::PauseGraph(bool on) {
    // The runner is told only when the pause begins; afterwards Pass simply goes on with it.
    if (std::exchange(paused, on) != on && on && runner) runner->Pause();
}

bool GraphOwner::IsRunning() const { return starts || (runner && runner->IsRunning()); }

void GraphOwner::Build() {
    // The runner is kept until SetGraph, so stopping and starting again uses the same one.
    if (runner) return;
    if (!graph || graph->plan->isMachine != RunsMachines()) {
        // Otherwise the error would be logged again in each pass.
        starts = false;
        Log::Error("{0} has no {1} to run", Owner().Name(), RunsMachines() ? "state machine" : "behaviour tree");
        return;
    }
    runner = std::make_unique<GraphRunner>(*this, graph->plan);
    // If a task calls SetGraph in here, the runner moves to retired and lives on, so that this
    // call can finish.
    runner->Init();
}

void GraphOwner::SetGraph(std::shared_ptr<GraphAsset> newGraph) {
    // Also takes back a start, so the new graph waits for StartGraph.
    StopGraph();
    if (runner) {
        retired.push_back(std::move(runner));
        retired.back()->Retire();
    }
    graph = std::move(newGraph);
}

Blackboard& GraphOwner::Board() {
    if (!board) board = Owner().GetOrAdd<Blackboard>();
    return *board;
}

ActionTask* GraphOwner::CurrentAction() const { return runner ? runner->CurrentAction() : nullptr; }
GraphReason GraphOwner::LastReason() const { return runner ? runner->LastReason() : GraphReason(); }

// --- trees ---

void BehaviourTreeOwner::Describe(Fields<BehaviourTreeOwner>& f) {
    f.Base<GraphOwner>();
    f("repeats", &BehaviourTreeOwner::repeats);
    f("finished", &BehaviourTreeOwner::finished);
}

void BehaviourTreeOwner::OnFinish(bool success) {
    // Comes before the event, so a receiver that calls StopGraph has the last word.
    if (repeats) StartGraph();
    finished(success);
}

// --- machines ---

void StateMachineOwner::Describe(Fields<StateMachineOwner>& f) { f.Base<GraphOwner>(); }

bool StateMachineOwner::GoTo(std::string_view state) {
    if (!IsRunning()) return false;
    // After a StartGraph in the same frame there may be no runner yet.
    Build();
    return runner && runner->GoTo(state);
}

std::string StateMachineOwner::CurrentState() const { return runner ? std::string(runner->CurrentState()) : ""; }

}   // namespace engine
