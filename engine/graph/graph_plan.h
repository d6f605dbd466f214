#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/xml.h"
#include "engine/graph/blackboard.h"
#include "engine/graph/task.h"

namespace engine {

// A graph as its file describes it, read and checked once. Its owners share it and keep their own tasks and
// places. Parts name each other by their index.
struct GraphPlan {
    // What a file may name by a variable or write out.
    struct Operand {
        std::string variable;   // empty: the value stands here
        BoardValue value;

        const BoardValue& In(const Blackboard& board) const { return variable.empty() ? value : board.Get(variable); }
    };

    // A condition, or a comparison of two values.
    enum class Relation { Equal, NotEqual, Less, Greater, AtMost, AtLeast };
    struct Term {
        int condition = -1;
        Operand left, right;
        Relation relation = Relation::Equal;
        bool inverted = false;
    };
    using Test = std::vector<Term>;   // holds when all do; asked in order, up to the first that does not

    enum class Kind { Sequence, Selector, Steps, Not, Succeed, Fail, Repeat, Random, Parallel, Wait, Set, Copy, Reset, Action };
    struct Node {
        Kind kind = Kind::Fail;
        Test when;   // asked on entry
        std::vector<int> children;
        int action = -1;
        std::string variable;       // Set, Copy: the one written
        Operand operand;            // Set, Copy: its new value; Wait: seconds
        Operand weight{{}, 1.0f};   // of its chance below Random
        int times = 0;              // Repeat; 0: without end
        bool unscaled = false;      // Wait
    };

    struct Transition {
        int target = -1;
        bool onFinish = false;
        Test when;
    };
    struct State {
        std::string name;
        int body = -1;
        std::vector<Transition> transitions;   // those from any state stand in front
        std::vector<int> clears;               // conditions that forget their signals on entry
        bool clearsAll = false;
    };

    struct Task {
        const GraphTasks::Type* type = nullptr;
        std::shared_ptr<GraphTask> model;   // holds the fields
        std::unique_ptr<GraphTask> Make() const;
    };

    // Null when the element is no graph. Parts that cannot be used are reported and count as failed.
    static std::shared_ptr<const GraphPlan> Read(const XmlNode& xml, std::string_view file);

    // For tools that explain what a graph has done
    int ParentOf(int node) const;                 // -1 for a root
    std::string TextOf(const Term& term) const;   // as a file writes it

    std::string file;
    bool isMachine = false;   // a tree has one state, and has ended with its body
    std::vector<std::pair<std::string, BoardValue>> variables;
    std::vector<Task> tasks;   // in the file's order
    std::vector<Node> nodes;
    std::vector<State> states;
};

}   // namespace engine
