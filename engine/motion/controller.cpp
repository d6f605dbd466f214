/*
 * Turns the XML of an animation controller into parameters, states and transitions that refer to
 * each other by index, and keeps the registry of behaviours that states can carry. ReadController
 * parses the file and hands its root to ControllerReader, which goes over the children three
 * times: parameters and state names, then transitions from any state, then the states' contents.
 * That order lets a transition name a state further down and puts the shared transitions before a
 * state's own. Mistakes in elements are reported with their line and reading goes on; a file that
 * cannot be parsed or has no state gives null.
 */
#include "engine/motion/controller.h"

#include "engine/base/log.h"
#include "engine/scene/value_types.h"

namespace engine {

// A static inside the function is made at the first call, so types can be added while other
// statics are still being set up.
static std::map<std::string, StateBehaviour::Type, std::less<>>& Behaviours() {
    static std::map<std::string, StateBehaviour::Type, std::less<>> types;
    return types;
}

// The first type of a name stays; emplace ignores a second one.
void StateBehaviour::Add(Type type) { Behaviours().emplace(type.name, type); }

// The pointer stays good when more types are added, since a std::map does not move its entries.
// Behaviour::type relies on this.
const StateBehaviour::Type* StateBehaviour::Find(std::string_view name) {
    const auto found = Behaviours().find(name);
    return found == Behaviours().end() ? nullptr : &found->second;
}

// A new object gets the field values that the file gave the model, and the model stays as read for
// the next call.
std::unique_ptr<StateBehaviour> AnimationController::Behaviour::Make() const {
    auto behaviour = type->create();
    CopyFields(type->data(*behaviour), type->data(*model), *type->fields);
    return behaviour;
}

// The same -1 marks an unset blendBy, mirror or speed parameter in a state, so the result of a
// failed search can be stored there as it is.
static int FindIn(const std::map<std::string, int, std::less<>>& names, std::string_view name) {
    const auto found = names.find(name);
    return found == names.end() ? -1 : found->second;
}
int AnimationController::FindState(std::string_view name) const { return FindIn(statesByName, name); }
int AnimationController::FindParameter(std::string_view name) const { return FindIn(parametersByName, name); }

void AnimationController::ReportMissing(std::string_view kind, std::string_view name) const {
    ReportOnce(Format("has no {0} \"{1}\"", ToLower(kind), name));
}

// The text itself is the key, so the same problem with another name is logged too. The set is
// mutable because const lookups report as well.
void AnimationController::ReportOnce(const std::string& problem) const {
    if (reported.insert(problem).second) Log::Warning("The controller {0} {1}", path, problem);
}

// These are the attributes of the root element; parameters and states come from its children.
void AnimationController::Describe(Fields<AnimationController>& f) {
    f("moves", &AnimationController::moves);
    f("head", &AnimationController::head);
    f("headTurn", &AnimationController::headTurn).Range(0, 180);
    f("headNod", &AnimationController::headNod).Range(0, 90);
}

void AnimationController::Part::Describe(Fields<Part>& f) {
    f("name", &Part::name);
    f("at", &Part::at);
}

namespace {

using Relation = AnimationController::Relation;

// The attributes of the elements that are not kept as they stand.
struct ParameterText {
    static void Describe(Fields<ParameterText>& f) {
        f("name", &ParameterText::name);
        f("type", &ParameterText::type);
        f("value", &ParameterText::value);
    }
    std::string name, value;
    ParameterKind type = ParameterKind::Float;
};
struct StateText {
    static void Describe(Fields<StateText>& f) {
        f("name", &StateText::name);
        f("clip", &StateText::clip);
        f("blendBy", &StateText::blendBy);
        f("fields", &StateText::fields);
        f("speed", &StateText::speed);
        f("loops", &StateText::loops);
        f("mirror", &StateText::mirror);
        f("clear", &StateText::clear);
    }
    // Speed, loops and mirror stay text here: an empty one must differ from a given value, and
    // speed can be a number or the name of a parameter.
    std::string name, clip, blendBy, speed, loops, mirror;
    std::vector<std::string> clear;
    std::shared_ptr<FieldClip> fields;
};
struct TransitionText {
    static void Describe(Fields<TransitionText>& f) {
        f("state", &TransitionText::state);
        f("when", &TransitionText::when);
        f("after", &TransitionText::after);
        f("blend", &TransitionText::blend).Range(0, 60);
    }
    std::string state, when, after;
    float blend = 0.15f;
};
struct AnyText {
    static void Describe(Fields<AnyText>& f) { f("except", &AnyText::except); }
    std::vector<std::string> except;
};

// Holds a reference to the controller and a view of the file name, so both must outlive it.
class ControllerReader {
public:
    ControllerReader(AnimationController& controller, std::string_view file) : controller(controller), file(file) {}

    void Read(const XmlNode& root) {
        ReadAttributes(controller, root);
        // Names first: what stands above may lead to what stands below.
        for (const XmlNode& child : root.children) {
            if (child.name == "Parameter") ReadParameter(child);
            else if (child.name == "State")
                Name(controller.statesByName, controller.states.size(), child), controller.states.emplace_back();
            else if (child.name != "Any") At(child).Problem(Format("expected <Parameter>, <State> or <Any>, not <{0}>", child.name));
        }
        for (const XmlNode& child : root.children)
            if (child.name == "Any") ReadAny(child);
        // Counts the State elements in file order. The first pass made a slot for each of them,
        // even under a repeated name, so elements and slots stay in step.
        std::size_t next = 0;
        for (const XmlNode& child : root.children)
            if (child.name == "State") ReadState(child, controller.states[next++]);
    }

private:
    ReadContext At(const XmlNode& node) const { return {file, node.line, nullptr}; }
    template <class T> void ReadAttributes(T& record, const XmlNode& node) const {
        for (const auto& [key, value] : node.attributes) SetField(&record, FieldsOf<T>(), key, value, At(node));
    }

    // The index is the place that the element is about to take, so this must run before the
    // element is appended. For a repeated name the first keeps its index, and the second is
    // reported and cannot be found by name.
    void Name(std::map<std::string, int, std::less<>>& names, std::size_t index, const XmlNode& node) const {
        const std::string name(node.AttributeOr("name", ""));
        if (!names.emplace(name, static_cast<int>(index)).second)
            At(node).Problem(Format("the {0} \"{1}\" stands twice in this file", node.name, name));
    }

    void ReadParameter(const XmlNode& node) {
        ParameterText text;
        ReadAttributes(text, node);
        Name(controller.parametersByName, controller.parameters.size(), node);
        // The start value is a float for every kind: a switch is read as true or false and becomes
        // 1 or 0. Without a value it is 0.
        const bool isSwitch = text.type == ParameterKind::Bool || text.type == ParameterKind::Trigger;
        const float initial = text.value.empty() ? 0
                              : isSwitch         ? ReadValue("value", text.value, false, At(node))
                                                 : ReadValue("value", text.value, 0.0f, At(node));
        controller.parameters.push_back({text.name, text.type, initial});
    }

    int FindParameter(std::string_view name, const XmlNode& node) const {
        const int found = controller.FindParameter(name);
        if (found < 0) At(node).Problem(Format("there is no parameter \"{0}\"", name));
        return found;
    }

    // Copies a transition into the states that are not excepted, its own target included: one to
    // "Hit" also leads from "Hit" to itself unless "Hit" is listed. This has to run before
    // ReadState, which appends the state's own transitions.
    void ReadAny(const XmlNode& node) {
        AnyText text;
        ReadAttributes(text, node);
        // An unknown name is reported and excludes nothing; the transitions are still read.
        for (const std::string& name : text.except)
            if (controller.FindState(name) < 0) At(node).Problem(Format("there is no state \"{0}\"", name));
        for (const XmlNode& child : node.children) {
            // Read once per child and not once per state, so a mistake in it is reported a single
            // time.
            const auto transition = ReadTransition(child);
            for (auto& [name, index] : controller.statesByName)
                if (transition && std::find(text.except.begin(), text.except.end(), name) == text.except.end())
                    controller.states[index].transitions.push_back(*transition);
        }
    }

    void ReadState(const XmlNode& node, AnimationController::State& state) {
        StateText text;
        ReadAttributes(text, node);
        state.name = text.name;
        state.fields = text.fields;
        // The attribute stands for a single clip at 0; Clip children are added to it.
        if (!text.clip.empty()) state.clips.push_back({text.clip, 0});
        // Set just when the attribute is there, so that a written false differs from none.
        if (!text.loops.empty()) state.loops = ReadValue("loops", text.loops, false, At(node));
        // Text that is no number is taken as a parameter's name. If that is unknown, parameter
        // stays -1 and number stays 1.
        if (const auto number = ParseNumber(text.speed)) state.speed.number = static_cast<float>(*number);
        else if (!text.speed.empty()) state.speed.parameter = FindParameter(text.speed, node);
        if (!text.blendBy.empty()) state.blendBy = FindParameter(text.blendBy, node);
        if (!text.mirror.empty()) state.mirror = FindParameter(text.mirror, node);
        // Unknown names are left out, so the list holds valid indices.
        for (const std::string& name : text.clear)
            if (const int parameter = FindParameter(name, node); parameter >= 0) state.clear.push_back(parameter);
        for (const XmlNode& child : node.children) {
            if (child.name == "Clip") ReadAttributes(state.clips.emplace_back(), child);
            else if (child.name != "To") ReadBehaviour(child, state);
            else if (auto transition = ReadTransition(child)) state.transitions.push_back(std::move(*transition));
        }
        // Sorted by place, so the file may list clips in another order; those at the same place
        // keep the order they were read in.
        std::stable_sort(state.clips.begin(), state.clips.end(), [](const auto& a, const auto& b) { return a.at < b.at; });
        // Also reported when blendBy was given but names no parameter, since the failed search
        // left -1.
        if (state.clips.size() > 1 && state.blendBy < 0) At(node).Problem("several clips need blendBy, the parameter that mixes them");
    }

    // The element's name selects the registered type, and its attributes set the fields of the
    // model that Make copies later.
    void ReadBehaviour(const XmlNode& node, AnimationController::State& state) const {
        const StateBehaviour::Type* type = StateBehaviour::Find(node.name);
        if (!type) return At(node).Problem(Format("expected <Clip>, <To> or a behaviour, not <{0}>", node.name));
        AnimationController::Behaviour behaviour{type, type->create()};
        for (const auto& [key, value] : node.attributes) SetField(type->data(*behaviour.model), *type->fields, key, value, At(node));
        state.behaviours.push_back(std::move(behaviour));
    }

    // Gives nothing when the element, its target or a test is wrong, so the callers add
    // transitions with valid indices. Without "after", it waits one round if there is no "when"
    // either, and none if there is.
    std::optional<AnimationController::Transition> ReadTransition(const XmlNode& node) const {
        TransitionText text;
        ReadAttributes(text, node);
        AnimationController::Transition transition;
        transition.target = controller.FindState(text.state);
        transition.blend = text.blend;
        // One that asks nothing waits for the end.
        transition.after = text.after.empty() ? (text.when.empty() ? 1 : 0) : ReadValue("after", text.after, 1.0f, At(node));
        if (node.name != "To") At(node).Problem(Format("expected <To>, not <{0}>", node.name));
        else if (transition.target < 0) At(node).Problem(Format("there is no state \"{0}\"", text.state));
        else if (ReadTests(text.when, node, transition.when)) return transition;
        return std::nullopt;
    }

    // "move and not injured and variation == 3"
    bool ReadTests(std::string_view text, const XmlNode& node, std::vector<AnimationController::Test>& tests) const {
        // In the example, "move" becomes NotEqual 0, "not injured" Equal 0 and "variation == 3"
        // Equal 3. The words are split at blanks, so a relation needs one on both sides:
        // "variation==3" would be looked up as a parameter's name.
        static constexpr std::pair<std::string_view, Relation> kRelations[] = {{"==", Relation::Equal},  {"!=", Relation::NotEqual},
                                                                               {"<", Relation::Less},    {">", Relation::Greater},
                                                                               {"<=", Relation::AtMost}, {">=", Relation::AtLeast}};
        auto words = Split(text, " ", false);
        if (words.empty()) return true;
        words.resize(words.size() + 3);   // so that looking ahead finds empty words
        for (std::size_t next = 0;; ++next) {
            const bool isInverted = words[next] == "not" && ++next;
            AnimationController::Test test{FindParameter(words[next], node), isInverted ? Relation::Equal : Relation::NotEqual, 0};
            if (test.parameter < 0) return false;
            const auto relation = std::find_if(std::begin(kRelations), std::end(kRelations),
                                               [&](const auto& known) { return known.first == words[next + 1]; });
            // A relation is not accepted after "not": "not a == 3" ends at "==" with the report
            // that "and" was expected.
            if (relation != std::end(kRelations) && !isInverted) {
                const auto number = ParseNumber(words[next + 2]);
                if (!number) return At(node).Problem(Format("expected a number, not \"{0}\", in \"{1}\"", words[next + 2], text)), false;
                test.relation = relation->second;
                test.value = static_cast<float>(*number);
                // Skips the relation and its number, so that the step below lands on "and" or on
                // the empty end.
                next += 2;
            }
            tests.push_back(test);
            if (words[++next].empty()) return true;
            if (words[next] != "and")
                return At(node).Problem(Format("expected \"and\", not \"{0}\", in \"{1}\"", words[next], text)), false;
        }
    }

    AnimationController& controller;
    std::string_view file;
};

std::shared_ptr<AnimationController> ReadController(const ResourceFile& resource) {
    const std::string name = resource.Name();
    XmlProblem problem;
    const auto root = ParseXml(resource.Text(), &problem);
    if (!root) return ReportContent(name, problem.line, problem.text), nullptr;
    auto controller = std::make_shared<AnimationController>();
    ControllerReader(*controller, name).Read(*root);
    // Without a state there is nothing to play, so a file that parsed well is refused too.
    if (!controller->states.empty()) return controller;
    ReportContent(name, root->line, "a controller needs a <State>");
    return nullptr;
}

}   // namespace

void RegisterControllers() { Resources::AddLoader<AnimationController>({".controller.xml"}, ReadController); }

}   // namespace engine
