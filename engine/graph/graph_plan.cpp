/*
 * Turns the XML of a tree or a machine into a GraphPlan, flat lists whose entries refer to each
 * other by index. Read hands the element to a GraphReader, which collects variables, named
 * conditions and state names before it reads nodes and transitions, because these look names up in
 * what has been collected. Problems are reported and reading goes on: a node that cannot be used
 * becomes one that fails, a transition is dropped, and so the remaining indices stay valid.
 * ParentOf and TextOf go the other way, from a finished plan back to words.
 */
#include "engine/graph/graph_plan.h"

#include "engine/base/log.h"
#include "engine/scene/value_types.h"

namespace engine {

// Copies the described fields from the model into a fresh task, so that owners who share the plan
// do not share what their tasks change while running.
std::unique_ptr<GraphTask> GraphPlan::Task::Make() const {
    auto task = type->create();
    CopyFields(type->data(*task), type->data(*model), *type->fields);
    return task;
}

namespace {

using Kind = GraphPlan::Kind;
using Relation = GraphPlan::Relation;

template <class T> using Name = std::pair<std::string_view, T>;

// ReadNode asks this table before it looks for a task, so a task of the same name could not be
// used as a node. Action has no row: it stands for whatever is not found here.
constexpr Name<Kind> kKinds[] = {{"Sequence", Kind::Sequence}, {"Selector", Kind::Selector}, {"Steps", Kind::Steps},
                                 {"Not", Kind::Not},           {"Succeed", Kind::Succeed},   {"Fail", Kind::Fail},
                                 {"Repeat", Kind::Repeat},     {"Random", Kind::Random},     {"Parallel", Kind::Parallel},
                                 {"Wait", Kind::Wait},         {"SetVariable", Kind::Set},   {"CopyVariable", Kind::Copy},
                                 {"Reset", Kind::Reset}};
// Read in both directions, by ReadTest from sign to relation and by TextOf from relation to sign.
// Each relation needs a row, since TextOf uses the one it finds without a check.
constexpr Name<Relation> kRelations[] = {{"==", Relation::Equal},  {"!=", Relation::NotEqual}, {"<", Relation::Less},
                                         {">", Relation::Greater}, {"<=", Relation::AtMost},   {">=", Relation::AtLeast}};

// The pointer leads into the table itself, which is static, so it stays good after the return.
template <class T, std::size_t N> const T* FindNamed(const Name<T> (&names)[N], std::string_view name) {
    for (const auto& [known, value] : names)
        if (known == name) return &value;
    return nullptr;
}

// Splits "not late and score >= 'two words'"; a quoted text keeps its first quote.
std::vector<std::string> Words(std::string_view text) {
    // A word also ends where signs and other letters meet, so "score>=3" gives "score", ">=" and
    // "3" without any spaces.
    const auto isSign = [](char letter) { return std::string_view("=!<>").find(letter) != std::string_view::npos; };
    std::vector<std::string> words;
    while (!(text = Trim(text)).empty()) {
        const bool isQuoted = text[0] == '\'';
        std::size_t end = 1;
        // For 'two words' the closing quote is at 10, so the word is the first ten letters with
        // the opening quote. A quote that is never closed takes the rest of the text.
        if (isQuoted) end = std::min(text.find('\'', 1), text.size());
        else
            while (end < text.size() && text[end] != ' ' && text[end] != '\'' && isSign(text[end]) == isSign(text[0])) ++end;
        words.emplace_back(text.substr(0, end));
        // Adding isQuoted skips the closing quote as well; the min covers the text that has none.
        text.remove_prefix(std::min(end + isQuoted, text.size()));
    }
    return words;
}

// Takes an attribute out, so that those left at the end are the unknown ones.
std::optional<std::string> Take(XmlNode& xml, std::string_view key) {
    for (auto at = xml.attributes.begin(); at != xml.attributes.end(); ++at) {
        if (at->first != key) continue;
        std::string value = std::move(at->second);
        xml.attributes.erase(at);
        return value;
    }
    return std::nullopt;
}

// The key under which equal conditions are found again. Values are escaped and each element is
// closed, so different nesting cannot give the same text. The line number is left out, or no two
// places would ever match.
std::string Spelling(const XmlNode& xml) {
    std::string text = "<" + xml.name;
    for (const auto& [key, value] : xml.attributes) text += " " + key + "=\"" + EscapeXml(value) + "\"";
    text += ">" + EscapeXml(xml.text);
    for (const XmlNode& child : xml.children) text += Spelling(child);
    return text + "</>";
}

// Its functions report what they cannot use; those that answer a bool answer false then.
class GraphReader {
public:
    // Keeps the plan by reference and the file name as a view, so both must outlive the reader.
    GraphReader(GraphPlan& plan, std::string_view file) : plan(plan), file(file) {}

    void ReadTree(const XmlNode& xml);
    void ReadMachine(const XmlNode& xml);

private:
    void Problem(const XmlNode& at, const std::string& text) const { ReportContent(file, at.line, text); }
    void ReportLeft(const XmlNode& xml) const;
    ReadContext At(const XmlNode& xml) const { return {file, xml.line, nullptr}; }
    // The type to read follows from `otherwise`, which is also the answer when the attribute is
    // absent.
    template <class T> T TakeValue(XmlNode& xml, std::string_view key, T otherwise) const {
        const auto text = Take(xml, key);
        return text ? ReadValue(key, *text, otherwise, At(xml)) : otherwise;
    }

    bool IsDeclaration(const XmlNode& xml);   // then it has been read
    void ReadVariable(XmlNode xml);
    int ReadTask(const XmlNode& xml);   // -1 when there is none of that name
    int ReadCondition(const XmlNode& xml);
    int FindCondition(const std::string& name, const XmlNode& at);

    bool ReadOperand(const std::string& text, const XmlNode& at, GraphPlan::Operand& operand) const;
    bool ReadTest(std::string_view text, const XmlNode& at, GraphPlan::Test& test);
    bool ReadNamedTerm(const std::string& name, const XmlNode& at, GraphPlan::Term& term);
    bool ReadConditionTerm(XmlNode xml, GraphPlan::Test& test);

    int ReadNode(XmlNode xml, bool isDrawn = false);
    bool FillTask(GraphPlan::Node& node, const XmlNode& xml);
    bool FillBuiltIn(GraphPlan::Node& node, XmlNode& xml);
    bool TakeVariable(XmlNode& xml, std::string_view key, std::string& name) const;
    int Add(GraphPlan::Node node);

    void ReadAny(XmlNode xml);
    void ReadState(XmlNode xml, std::size_t index);
    void ReadClears(const std::string& names, const XmlNode& at, GraphPlan::State& state);
    void ReadTransition(XmlNode xml, std::vector<GraphPlan::Transition>& transitions);
    int FindState(std::string_view name, const XmlNode& at) const;

    GraphPlan& plan;
    std::string_view file;
    // Doubles as the list of known variables: a name that is not in here is no variable to
    // ReadOperand, TakeVariable or ReadNamedTerm.
    std::map<std::string, std::string, std::less<>> types;   // of the variables
    std::map<std::string, int, std::less<>> conditionsById;
    std::map<std::string, int, std::less<>> conditionsBySpelling;   // written alike they are one object
};

// Has to come after every Take for the element, since whatever is still there is reported.
void GraphReader::ReportLeft(const XmlNode& xml) const {
    for (const auto& [key, value] : xml.attributes) Problem(xml, Format("<{0}> has no attribute \"{1}\"", xml.name, key));
}

// --- variables and tasks ---

bool GraphReader::IsDeclaration(const XmlNode& xml) {
    if (xml.name == "Variable") {
        ReadVariable(xml);
        return true;
    }
    // The id is taken from a copy, so it is neither handed to the task as a field nor part of the
    // spelling. A condition with an id therefore shares its object with the same one written
    // elsewhere without it.
    XmlNode condition = xml;
    const auto id = Take(condition, "id");
    if (!id) return false;
    // The condition is read even if the id is taken already, but the first one keeps the name.
    const bool isNew = conditionsById.emplace(*id, ReadCondition(condition)).second;
    if (!isNew) Problem(xml, Format("the id \"{0}\" stands twice in this file", *id));
    return true;
}

// A second variable of the same name is still read, so its value is checked too, but the first
// declaration stays.
void GraphReader::ReadVariable(XmlNode xml) {
    const std::string name = Take(xml, "name").value_or(""), type = Take(xml, "type").value_or("int");
    const BoardValue value = ReadBoardValue(name, type, Take(xml, "value").value_or(""), At(xml));
    ReportLeft(xml);
    if (!types.emplace(name, type).second) Problem(xml, Format("the variable \"{0}\" stands twice in this file", name));
    else plan.variables.emplace_back(name, value);
}

// Fills a model task from attributes and child elements. The index returned is also the task's
// place in each runner, which makes its tasks in the same order.
int GraphReader::ReadTask(const XmlNode& xml) {
    const GraphTasks::Type* type = GraphTasks::Find(xml.name);
    if (!type) {
        Problem(xml, Format("there is no task <{0}>", xml.name));
        return -1;
    }
    GraphPlan::Task task{type, type->create()};
    void* data = type->data(*task.model);
    for (const auto& [key, value] : xml.attributes) SetField(data, *type->fields, key, value, At(xml));
    for (const XmlNode& child : xml.children) SetField(data, *type->fields, child, At(child));
    // Only now, since a required field may come from an attribute or from a child element.
    CheckRequired(data, *type->fields, xml.name, At(xml));
    plan.tasks.push_back(std::move(task));
    return static_cast<int>(plan.tasks.size()) - 1;
}

// --- conditions ---

int GraphReader::ReadCondition(const XmlNode& xml) {
    // The entry starts as -1 and stays so when reading fails. The same spelling met again then
    // answers -1 without a second report.
    const auto [known, isNew] = conditionsBySpelling.try_emplace(Spelling(xml), -1);
    if (!isNew) return known->second;
    const GraphTasks::Type* type = GraphTasks::Find(xml.name);
    // An unknown name passes this check and goes on to ReadTask, which reports it.
    if (type && !type->isCondition) Problem(xml, Format("<{0}> is no condition", xml.name));
    else known->second = ReadTask(xml);
    return known->second;
}

// An id goes before a task's class name. For the latter a bare element is made up, so that the
// name in a test and the same element without attributes lead to one object. The line is set for
// messages.
int GraphReader::FindCondition(const std::string& name, const XmlNode& at) {
    if (const auto known = conditionsById.find(name); known != conditionsById.end()) return known->second;
    XmlNode plain;
    plain.name = name;
    plain.line = at.line;
    if (GraphTasks::Find(name)) return ReadCondition(plain);
    Problem(at, Format("there is no condition \"{0}\"", name));
    return -1;
}

bool GraphReader::ReadConditionTerm(XmlNode xml, GraphPlan::Test& test) {
    GraphPlan::Term term;
    // Taken before ReadCondition, so that a condition and its negation have the same spelling and
    // share one object.
    term.inverted = TakeValue(xml, "not", false);
    term.condition = ReadCondition(xml);
    // Added even when the condition is unusable; the false returned makes the caller drop the
    // whole node or transition.
    test.push_back(term);
    return term.condition >= 0;
}

// The order of the cases decides: a declared variable goes before a number or a word such as
// "true". Quoted text still has its first quote, so 'true' remains text and does not become a
// bool.
bool GraphReader::ReadOperand(const std::string& text, const XmlNode& at, GraphPlan::Operand& operand) const {
    if (types.contains(text)) operand.variable = text;
    else if (const auto number = ParseNumber(text)) operand.value = static_cast<float>(*number);
    else if (text == "true" || text == "false") operand.value = text == "true";
    else if (text.starts_with('\'')) operand.value = text.substr(1);
    else if (text == "none") operand.value = {};
    else {
        Problem(at, Format("there is no variable \"{0}\"", text));
        return false;
    }
    return true;
}

bool GraphReader::ReadNamedTerm(const std::string& name, const XmlNode& at, GraphPlan::Term& term) {
    // A bare name means an id first, then a variable, then a condition's class. A variable is
    // turned into the comparison "name == true".
    if (!conditionsById.contains(name) && types.contains(name)) {
        term.left.variable = name;
        term.right.value = true;
        return true;
    }
    term.condition = FindCondition(name, at);
    return term.condition >= 0;
}

// Takes one term per round. In "not late and score >= 3" the first round uses "not" and "late";
// "and" leads to the second, where the word after "score" is a relation, so three words are used.
// The empty word that follows ends the test.
bool GraphReader::ReadTest(std::string_view text, const XmlNode& at, GraphPlan::Test& test) {
    auto words = Words(text);
    words.resize(words.size() + 3);   // so that looking ahead finds empty words
    std::size_t next = 0;
    do {
        GraphPlan::Term term;
        if (words[next] == "not") term.inverted = true, ++next;
        // Only the word after the next one tells a comparison from a name.
        if (const Relation* relation = FindNamed(kRelations, words[next + 1])) {
            term.relation = *relation;
            if (!ReadOperand(words[next], at, term.left) || !ReadOperand(words[next + 2], at, term.right)) return false;
            next += 3;
        } else if (!ReadNamedTerm(words[next++], at, term)) return false;
        test.push_back(std::move(term));
    } while (words[next] == "and" && ++next);
    if (words[next].empty()) return true;
    Problem(at, Format("expected \"and\", not \"{0}\", in \"{1}\"", words[next], text));
    return false;
}

// --- nodes ---

int GraphReader::Add(GraphPlan::Node node) {
    plan.nodes.push_back(std::move(node));
    return static_cast<int>(plan.nodes.size()) - 1;
}

// Takes the element by value, since its attributes are removed on the way. What "when" and
// "weight" leave is for the task or the built-in node.
int GraphReader::ReadNode(XmlNode xml, bool isDrawn) {
    GraphPlan::Node node;
    bool isUsable = true;
    // Collected with &= instead of returning at once, so that the rest of the node is still read
    // and its problems are reported too.
    if (const auto when = Take(xml, "when")) isUsable &= ReadTest(*when, xml, node.when);
    // Elsewhere "weight" is an attribute like any other, which a task may have as a field.
    if (isDrawn)
        if (const auto weight = Take(xml, "weight")) isUsable &= ReadOperand(*weight, xml, node.weight);
    const Kind* builtIn = FindNamed(kKinds, xml.name);
    node.kind = builtIn ? *builtIn : Kind::Action;
    isUsable &= builtIn ? FillBuiltIn(node, xml) : FillTask(node, xml);
    // The default node has the kind Fail, no test and no children. It keeps its place below the
    // parent, where it fails when its turn comes; below Random it has the default weight of 1.
    return Add(isUsable ? std::move(node) : GraphPlan::Node{});
}

// A condition used as a node becomes a Succeed without children, with the condition as the last
// term of its test. It thus succeeds when the condition holds and fails when it does not.
bool GraphReader::FillTask(GraphPlan::Node& node, const XmlNode& xml) {
    if (const GraphTasks::Type* type = GraphTasks::Find(xml.name); type && type->isCondition) {
        node.kind = Kind::Succeed;
        return ReadConditionTerm(xml, node.when);
    }
    node.action = ReadTask(xml);
    return node.action >= 0;
}

bool GraphReader::TakeVariable(XmlNode& xml, std::string_view key, std::string& name) const {
    name = Take(xml, key).value_or("");
    if (types.contains(name)) return true;
    Problem(xml, Format("{0}: there is no variable \"{1}\"", key, name));
    return false;
}

bool GraphReader::FillBuiltIn(GraphPlan::Node& node, XmlNode& xml) {
    bool isUsable = true;
    if (node.kind == Kind::Set) {
        isUsable = TakeVariable(xml, "name", node.variable);
        const std::string value = Take(xml, "value").value_or("");
        // The subscript finds an entry, because TakeVariable has just confirmed the name.
        if (isUsable) node.operand.value = ReadBoardValue(node.variable, types[node.variable], value, At(xml));
    } else if (node.kind == Kind::Copy) {
        isUsable = TakeVariable(xml, "from", node.operand.variable);
        isUsable &= TakeVariable(xml, "to", node.variable);
    } else if (node.kind == Kind::Wait) {
        isUsable = ReadOperand(Take(xml, "seconds").value_or(""), xml, node.operand);
        node.unscaled = TakeValue(xml, "unscaled", false);
    } else if (node.kind == Kind::Repeat) {
        node.times = TakeValue(xml, "times", 0);
    }
    ReportLeft(xml);
    // Relies on the order of Kind: those from Wait on have no children. A new kind that holds
    // nodes must stand before Wait.
    if (node.kind >= Kind::Wait && !xml.children.empty()) Problem(xml, Format("<{0}> holds nothing", xml.name));
    for (const XmlNode& child : xml.children) node.children.push_back(ReadNode(child, node.kind == Kind::Random));
    return isUsable;
}

// --- trees and machines ---

void GraphReader::ReadTree(const XmlNode& xml) {
    ReportLeft(xml);
    // Declarations first: the course may use them from its first line on.
    std::vector<const XmlNode*> course;
    for (const XmlNode& child : xml.children)
        if (!IsDeclaration(child)) course.push_back(&child);
    // The elements directly below <Tree> run as a Sequence, so the first failure ends the tree
    // with failure.
    GraphPlan::Node root;
    root.kind = Kind::Sequence;
    for (const XmlNode* child : course) root.children.push_back(ReadNode(*child));
    // A tree is stored as a single state without a name, so the runner needs just one way to run
    // both.
    plan.states.emplace_back().body = Add(std::move(root));
}

// All state names and declarations are gathered before any transition is read, so a <To> may name
// a state further down. The <Any> elements come before the states, which puts their transitions in
// front.
void GraphReader::ReadMachine(const XmlNode& xml) {
    plan.isMachine = true;
    ReportLeft(xml);
    std::vector<const XmlNode*> states, anys;
    for (const XmlNode& child : xml.children) {
        if (child.name == "State") {
            const std::string_view name = child.AttributeOr("name", "");
            for (const auto& other : plan.states)
                if (other.name == name) Problem(child, Format("the state \"{0}\" stands twice in this file", name));
            plan.states.emplace_back().name = name;
            states.push_back(&child);
        } else if (child.name == "Any") anys.push_back(&child);
        else if (!IsDeclaration(child))
            Problem(child, Format("expected <State>, <Any>, <Variable> or a condition with an id, not <{0}>", child.name));
    }
    for (const XmlNode* any : anys) ReadAny(*any);
    for (std::size_t i = 0; i < states.size(); ++i) ReadState(*states[i], i);
}

// With a name that stands twice, the first state is the one found.
int GraphReader::FindState(std::string_view name, const XmlNode& at) const {
    for (std::size_t i = 0; i < plan.states.size(); ++i)
        if (plan.states[i].name == name) return static_cast<int>(i);
    Problem(at, Format("there is no state \"{0}\"", name));
    return -1;
}

void GraphReader::ReadAny(XmlNode xml) {
    std::vector<int> exceptions;
    // An unknown name adds -1, which equals no state's index and so excludes nothing.
    for (const auto& name : Split(Take(xml, "except").value_or(""), ",", false)) exceptions.push_back(FindState(Trim(name), xml));
    ReportLeft(xml);
    std::vector<GraphPlan::Transition> transitions;
    for (const XmlNode& child : xml.children) ReadTransition(child, transitions);
    // The transitions are copied into each state not excepted, even into the one they lead to.
    // With <To state="A"/> under <Any>, A can be entered again from A unless "except" names it.
    for (std::size_t i = 0; i < plan.states.size(); ++i) {
        if (std::find(exceptions.begin(), exceptions.end(), static_cast<int>(i)) != exceptions.end()) continue;
        auto& own = plan.states[i].transitions;
        own.insert(own.end(), transitions.begin(), transitions.end());
    }
}

void GraphReader::ReadState(XmlNode xml, std::size_t index) {
    // The reference stays good while nodes are added, because ReadMachine has created all states
    // by now.
    GraphPlan::State& state = plan.states[index];
    // Already read by ReadMachine; taken out here only so that ReportLeft does not complain about
    // it.
    Take(xml, "name");
    if (const auto clear = Take(xml, "clear")) ReadClears(*clear, xml, state);
    ReportLeft(xml);
    GraphPlan::Node body;
    // Unlike a Sequence, Steps goes on after a failure, so the body finishes once every node has
    // ended.
    body.kind = Kind::Steps;
    for (const XmlNode& child : xml.children) {
        // A <To> may stand between the nodes. It has no part in their order, only in that of the
        // transitions.
        if (child.name == "To") ReadTransition(child, state.transitions);
        else body.children.push_back(ReadNode(child));
    }
    state.body = Add(std::move(body));
}

// Stores indices of tasks, which Enter compares with its own. A name that is not found adds -1,
// which matches none.
void GraphReader::ReadClears(const std::string& names, const XmlNode& at, GraphPlan::State& state) {
    state.clearsAll = names == "all";
    if (state.clearsAll) return;
    for (const auto& name : Split(names, ", ", false)) state.clears.push_back(FindCondition(name, at));
}

void GraphReader::ReadTransition(XmlNode xml, std::vector<GraphPlan::Transition>& transitions) {
    if (xml.name != "To") {
        Problem(xml, Format("expected <To>, not <{0}>", xml.name));
        return;
    }
    GraphPlan::Transition transition;
    transition.target = FindState(Take(xml, "state").value_or(""), xml);
    bool isUsable = transition.target >= 0;
    if (const auto when = Take(xml, "when")) isUsable &= ReadTest(*when, xml, transition.when);
    // Conditions written as child elements are added behind those of "when", and all of them must
    // hold.
    for (const XmlNode& condition : xml.children) isUsable &= ReadConditionTerm(condition, transition.when);
    const auto on = Take(xml, "on");
    if (on && *on != "finish") Problem(xml, Format("on: expected \"finish\", not \"{0}\"", *on));
    ReportLeft(xml);
    // Without a test the transition waits for the body to end; otherwise the state would be left
    // as soon as it was entered. With a test alone it can also be taken while the body runs.
    transition.onFinish = on || transition.when.empty();
    if (isUsable) transitions.push_back(std::move(transition));
}

}   // namespace

// A tree always has its one state, even with nothing in it, so null means a wrong root element or
// a machine without states.
std::shared_ptr<const GraphPlan> GraphPlan::Read(const XmlNode& xml, std::string_view file) {
    auto plan = std::make_shared<GraphPlan>();
    plan->file = file;
    GraphReader reader(*plan, file);
    if (xml.name == "Tree") reader.ReadTree(xml);
    else if (xml.name == "Machine") reader.ReadMachine(xml);
    else ReportContent(file, xml.line, Format("expected <Tree> or <Machine>, not <{0}>", xml.name));
    if (!plan->states.empty()) return plan;
    if (xml.name == "Machine") ReportContent(file, xml.line, "a machine needs a <State>");
    return nullptr;
}

// Searches the children of all nodes, as nodes do not store their parent. This is slow for large
// graphs and meant for tools, not for each frame.
int GraphPlan::ParentOf(int node) const {
    const auto holds = [node](const Node& one) { return std::ranges::find(one.children, node) != one.children.end(); };
    const auto parent = std::ranges::find_if(nodes, holds);
    return parent == nodes.end() ? -1 : static_cast<int>(parent - nodes.begin());
}

// A condition gives just its class name, without id or attributes. A comparison is put together
// again, as in "name == 'two words'", with the quotes that reading had removed.
std::string GraphPlan::TextOf(const Term& term) const {
    const auto text = [](const Operand& operand) {
        if (!operand.variable.empty()) return operand.variable;
        if (const auto* words = std::get_if<std::string>(&operand.value)) return "'" + *words + "'";
        const auto number = NumberOf(operand.value);
        return number ? ToText(static_cast<float>(*number)) : std::string("none");
    };
    const std::string no = term.inverted ? "not " : "";
    if (term.condition >= 0) return no + tasks[term.condition].type->name;
    // Searches by the second half of each row, the relation, to get at the sign in the first.
    const auto relation = std::ranges::find(kRelations, term.relation, &Name<Relation>::second);
    return Format("{0}{1} {2} {3}", no, text(term.left), relation->first, text(term.right));
}

}   // namespace engine
