/*
 * Runs one plan for one owner, treating a tree as a machine with a single state. Each Pass goes
 * down from the root of the current state's body to the nodes that are active, then looks for a
 * transition, leaves the old state and enters the new one. Places and tasks lie parallel to the
 * plan's nodes and tasks, and hold all that is remembered between frames. A hook may pause, stop
 * or redirect the graph at any time, so the code asks IsHalted and `next` again after calling one
 * and answers Running to get out.
 */
#include "engine/graph/graph_runner.h"

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/graph/graph_owner.h"
#include "engine/scene/world.h"

namespace engine {

// States entered in one frame before the rest waits for the next: more than any graph has, few enough to bear.
static constexpr int kMostMoves = 1000;

// In the body `plan` would be the parameter, which has been moved from, hence this->plan.
GraphRunner::GraphRunner(GraphOwner& owner, std::shared_ptr<const GraphPlan> plan) : owner(owner), plan(std::move(plan)) {
    places.resize(this->plan->nodes.size());
    for (const auto& task : this->plan->tasks) {
        tasks.push_back(task.Make());
        tasks.back()->graph = &owner;
    }
}

void GraphRunner::LogFailure(const GraphTask& task, const char* hook, const char* what) {
    Log::Error("{0} of {1} in the graph {2} of {3} failed: {4}", hook, PlainName(typeid(task)), plan->file, owner.Owner().Name(), what);
}

// A hook that fails is logged and answered with false, so the caller can go on with the other
// tasks.
template <class F> bool GraphRunner::Guard(const GraphTask& task, const char* hook, F&& code) {
    return engine::Guard([&](const char* what) { LogFailure(task, hook, what); }, code);
}

// --- life ---

void GraphRunner::Init() {
    // Before the tasks, so that an OnInit finds the variables on the blackboard.
    for (const auto& [name, value] : plan->variables) owner.Board().Declare(name, value);
    for (const auto& task : tasks) {
        if (owner.runner.get() != this) return;   // a hook has replaced the graph
        std::string problem;
        const bool isWell = Guard(*task, "OnInit", [&] { problem = task->OnInit(); });
        if (!problem.empty()) LogFailure(*task, "OnInit", problem.c_str());
        // An unusable action fails whenever its turn comes, and an unusable condition answers
        // false.
        task->unusable = !isWell || !problem.empty();
    }
}

void GraphRunner::Start() {
    running = true;
    // A state already asked for is kept; otherwise the first one begins.
    if (next < 0) next = 0;
    loopReported = false;
}

void GraphRunner::Stop() {
    // Set before Leave, so that the graph counts as halted for the OnStop hooks. Clearing `next`
    // afterwards also drops a GoTo made by one of them.
    running = false;
    Leave();
    current = next = -1;
}

void GraphRunner::Retire() {
    Stop();
    for (const auto& task : tasks) Expire(*task);
}

void GraphRunner::Pause() {
    for (const auto& node : plan->nodes)
        if (IsAction(node) && Action(node).running) Guard(Action(node), "OnPause", [&] { Action(node).OnPause(); });
}

bool GraphRunner::IsHalted() const { return !running || owner.paused || !owner.IsReady(); }

// Below a Parallel several actions may run; the first in the plan's order is given.
ActionTask* GraphRunner::CurrentAction() const {
    for (const auto& node : plan->nodes)
        if (IsAction(node) && Action(node).running) return &Action(node);
    return nullptr;
}

// --- states ---

void GraphRunner::Pass() {
    // Each round makes at most one move, so a state entered here runs its body in the same frame.
    // A negative `next` means that no move is pending.
    for (int moves = 0; !IsHalted(); ++moves) {
        if (next < 0) {
            // A body that has ended is not run again; its outcome stays while the state waits for
            // a transition.
            if (body == Outcome::Running) body = Run(plan->states[current].body);
            if (IsHalted()) return;
            if (!plan->isMachine) return body == Outcome::Running ? void() : Finish();
            if (next < 0) ChooseTransition();
            if (next < 0) return;
        }
        // A thousand states have been entered by now. The pending move stays in `next` and is the
        // first thing the next pass does.
        if (moves == kMostMoves) return ReportLoop();
        Leave();
        // An OnStop in Leave may have halted the graph, and then the move waits, or chosen another
        // state, which then replaces the first. `next` is cleared before Enter so that a GoTo from
        // OnClear is not lost.
        if (!IsHalted()) Enter(std::exchange(next, -1));
    }
}

void GraphRunner::Enter(int state) {
    current = state;
    body = Outcome::Running;
    const auto& entered = plan->states[state];
    for (std::size_t i = 0; i < tasks.size(); ++i) {
        const bool isNamed = std::find(entered.clears.begin(), entered.clears.end(), static_cast<int>(i)) != entered.clears.end();
        if (!plan->tasks[i].type->isCondition || !(entered.clearsAll || isNamed)) continue;
        auto& condition = static_cast<ConditionTask&>(*tasks[i]);
        Guard(condition, "OnClear", [&] { condition.OnClear(); });
    }
}

void GraphRunner::Leave() {
    for (std::size_t i = 0; i < places.size(); ++i) {
        // The mark is cleared before the hook is called, so an OnStop that stops the graph does
        // not lead to the same node twice.
        if (!std::exchange(places[i].active, false)) continue;
        if (IsAction(plan->nodes[i])) LeaveAction(Action(plan->nodes[i]));
    }
}

// The first transition that holds is taken. Those for the end of the body are passed over while it
// still runs, without asking their conditions.
void GraphRunner::ChooseTransition() {
    for (const auto& transition : plan->states[current].transitions) {
        if (transition.onFinish && body == Outcome::Running) continue;
        const bool holds = Holds(transition.when);
        if (!running || next >= 0) return;   // a condition has ended the graph or sent it elsewhere
        if (holds) next = transition.target;
        if (holds || IsHalted()) return;
    }
}

void GraphRunner::Finish() {
    // Cleared before OnFinish, so that a handler can start the graph again without having it
    // undone here.
    running = false;
    current = -1;
    World::Guard(owner, "The end of the tree", [&] { owner.OnFinish(body == Outcome::Success); });
}

// Only marks the move, which Pass carries out; a later call replaces an earlier one. An unknown
// name leaves a pending move as it is.
bool GraphRunner::GoTo(std::string_view state) {
    for (std::size_t i = 0; i < plan->states.size(); ++i) {
        if (plan->states[i].name != state) continue;
        next = static_cast<int>(i);
        return true;
    }
    return false;
}

std::string_view GraphRunner::CurrentState() const { return current < 0 ? std::string_view() : plan->states[current].name; }

void GraphRunner::ReportLoop() {
    if (std::exchange(loopReported, true)) return;
    Log::Error("{0} runs in a circle through \"{1}\" without ever waiting; it goes on in the next frame", plan->file, CurrentState());
}

// --- why ---

GraphReason GraphRunner::LastReason() const {
    GraphReason reason;
    if (lastDone < 0) return reason;
    reason.action = plan->tasks[plan->nodes[lastDone].action].type->name;
    for (int node = lastDone; node >= 0; node = plan->ParentOf(node)) {
        if (plan->nodes[node].kind == GraphPlan::Kind::Not) return {};   // it was only asked
        if (plan->nodes[node].kind == GraphPlan::Kind::Random) reason.conditions.emplace_back("by chance");
        for (const auto& term : plan->nodes[node].when) reason.conditions.push_back(plan->TextOf(term));
    }
    return reason;
}

// --- nodes ---

GraphRunner::Outcome GraphRunner::Run(int index) {
    // A halt or a pending move makes all nodes answer Running, so the parents keep their positions
    // and start nothing further.
    if (IsHalted() || next >= 0) return Outcome::Running;
    const auto& node = plan->nodes[index];
    auto& place = places[index];
    const bool entering = !place.active;
    if (entering) {
        place = {};
        const bool isOpen = Holds(node.when);
        // The node is not active yet, so if the graph goes on in this state, its test is asked
        // afresh.
        if (IsHalted() || next >= 0) return Outcome::Running;
        if (!isOpen) return place.ended = Outcome::Failure;
        // Set before the node runs, so that Leave finds it even when called from one of its own
        // hooks.
        place.active = true;
    }
    const Outcome outcome = RunKind(node, place, entering);
    if (outcome != Outcome::Running) place.active = false;
    if (outcome == Outcome::Success && IsAction(node)) lastDone = index;
    return place.ended = outcome;
}

static float Number(const GraphPlan::Operand& operand, const Blackboard& board) {
    return static_cast<float>(NumberOf(operand.In(board)).value_or(0));
}

GraphRunner::Outcome GraphRunner::RunKind(const GraphPlan::Node& node, Place& place, bool entering) {
    using Kind = GraphPlan::Kind;
    switch (node.kind) {
        case Kind::Sequence: return RunInTurn(node, place, Outcome::Failure);
        case Kind::Selector: return RunInTurn(node, place, Outcome::Success);
        // As Running is returned in any case, no outcome of a child ends this early: all run in
        // turn and the result is Success.
        case Kind::Steps: return RunInTurn(node, place, Outcome::Running);
        case Kind::Not:
        case Kind::Succeed:
        case Kind::Fail:
        case Kind::Repeat: return RunWrapped(node, place);
        case Kind::Random:
            // Drawn once on entry; later passes go on with the same child.
            if (entering) place.child = Draw(node);
            return place.child < 0 ? Outcome::Failure : Run(node.children[place.child]);
        case Kind::Parallel: return RunTogether(node, entering);
        case Kind::Wait:
            // The duration is read on entry, and time is first taken off in the next pass. A wait
            // of 0 thus succeeds at once, and a variable changed later has no effect.
            if (entering) place.seconds = Number(node.operand, owner.Board());
            else place.seconds -= node.unscaled ? Clock::UnscaledDelta() : Clock::Delta();
            // A hair of tolerance, so that half a second is always 30 frames of 1/60.
            return place.seconds > 0.0001f ? Outcome::Running : Outcome::Success;
        case Kind::Set:
        case Kind::Copy: owner.Board().Set(node.variable, node.operand.In(owner.Board())); return Outcome::Success;
        case Kind::Reset: owner.Board().Reset(); return Outcome::Success;
        case Kind::Action: return RunAction(Action(node));
    }
    return Outcome::Failure;
}

// Until the last has ended, or one ends with `decisive`.
GraphRunner::Outcome GraphRunner::RunInTurn(const GraphPlan::Node& node, Place& place, Outcome decisive) {
    // The position is kept in the place, so a later pass resumes at the running child. When a
    // child ends, the next begins in the same pass.
    for (; place.child < std::ssize(node.children); ++place.child) {
        const Outcome outcome = Run(node.children[place.child]);
        if (outcome == Outcome::Running || outcome == decisive) return outcome;
    }
    return decisive == Outcome::Success ? Outcome::Failure : Outcome::Success;
}

GraphRunner::Outcome GraphRunner::RunWrapped(const GraphPlan::Node& node, Place& place) {
    // The children run as a Sequence, and its outcome is then changed or, for Repeat, counted.
    const Outcome inner = RunInTurn(node, place, Outcome::Failure);
    if (inner == Outcome::Running) return inner;
    if (node.kind == GraphPlan::Kind::Succeed) return Outcome::Success;
    if (node.kind == GraphPlan::Kind::Fail) return Outcome::Failure;
    if (node.kind == GraphPlan::Kind::Not) return inner == Outcome::Success ? Outcome::Failure : Outcome::Success;
    // With times 3, the first two rounds lead to another, and the third gives its own outcome. A
    // failed round counts like any other.
    if (node.times > 0 && ++place.rounds >= node.times) return inner;
    place.child = 0;   // the next round is the next frame's
    return Outcome::Running;
}

GraphRunner::Outcome GraphRunner::RunTogether(const GraphPlan::Node& node, bool entering) {
    Outcome all = Outcome::Success;
    for (const int child : node.children) {
        // A reference, so it shows what Run writes. A child that has ended is not run again, since
        // that would enter it anew; on entry, outcomes from an earlier time are wiped.
        Outcome& ended = places[child].ended;
        if (entering) ended = Outcome::Running;
        if (ended == Outcome::Running) Run(child);
        // Running outweighs Failure, and Failure outweighs Success: a failed child does not stop
        // the others, but decides the result once all have ended.
        if (ended == Outcome::Running) all = ended;
        else if (all != Outcome::Running && ended == Outcome::Failure) all = ended;
    }
    return all;
}

// With weights 1, 0 and 3 and a random value of 0.5, the mark is 2: the first takes off 1, the
// second is skipped, and 1 < 3 draws the third. Negative weights count as 0, and if all are 0 the
// answer is -1, which fails.
int GraphRunner::Draw(const GraphPlan::Node& node) {
    const auto weight = [&](int child) { return std::max(0.0f, Number(plan->nodes[child].weight, owner.Board())); };
    float sum = 0;
    for (const int child : node.children) sum += weight(child);
    float mark = Random::Value() * sum;
    int drawn = -1;
    for (std::size_t i = 0; i < node.children.size(); ++i) {
        const float own = weight(node.children[i]);
        if (own == 0) continue;
        // Noted before the comparison, so that if rounding leaves the mark too high, the last
        // child with a weight is drawn.
        drawn = static_cast<int>(i);
        if (mark < own) break;
        mark -= own;
    }
    return drawn;
}

// --- tasks ---

GraphRunner::Outcome GraphRunner::RunAction(ActionTask& task) {
    if (task.unusable) return Outcome::Failure;
    bool isWell = true;
    // `entered` lasts until OnStop has been called, `running` until the action ends. OnUpdate
    // begins with the pass after OnExecute.
    if (!task.entered) {
        task.entered = task.running = true;
        task.enteredAt = Clock::Now();
        isWell = Guard(task, "OnExecute", [&] { task.OnExecute(); });
    } else if (task.running) {
        isWell = Guard(task, "OnUpdate", [&] { task.OnUpdate(); });
    }
    if (!isWell) task.EndAction(false);
    // Halted: if it has ended, its last hook is for the next pass or for whoever ends the graph.
    if (task.running || IsHalted()) return Outcome::Running;
    LeaveAction(task);
    return task.succeeded ? Outcome::Success : Outcome::Failure;
}

void GraphRunner::LeaveAction(ActionTask& task) {
    task.running = false;
    // The exchange gives each OnExecute one OnStop, whether the action ended by itself or was
    // left.
    if (std::exchange(task.entered, false)) Guard(task, "OnStop", [&] { task.OnStop(); });
}

bool GraphRunner::Holds(const GraphPlan::Test& test) {
    // An empty test holds. As an unusable condition answers false, "not" before it holds.
    return std::all_of(test.begin(), test.end(), [this](const auto& term) { return Answer(term) != term.inverted; });
}

bool GraphRunner::Answer(const GraphPlan::Term& term) {
    if (term.condition >= 0) {
        auto& condition = static_cast<ConditionTask&>(*tasks[term.condition]);
        bool answer = false;
        if (!condition.unusable) Guard(condition, "OnCheck", [&] { answer = condition.OnCheck(); });
        return answer;
    }
    const auto order = Compare(term.left.In(owner.Board()), term.right.In(owner.Board()));
    switch (term.relation) {
        case GraphPlan::Relation::Equal: return order == 0;
        case GraphPlan::Relation::NotEqual: return order != 0;
        case GraphPlan::Relation::Less: return order < 0;
        case GraphPlan::Relation::Greater: return order > 0;
        case GraphPlan::Relation::AtMost: return order <= 0;
        case GraphPlan::Relation::AtLeast: return order >= 0;
    }
    return false;
}

}   // namespace engine
