/*
 * Stores named values of mixed types and reads them from the text of data. Access goes through
 * Values, which fills the map at first use, from the component's own list and then from what
 * graphs declared. Reset only empties the map, and the next access fills it again.
 */
#include "engine/graph/blackboard.h"

#include "engine/base/text.h"
#include "engine/scene/object.h"
#include "engine/scene/value_types.h"

namespace engine {

// --- values ---

template <class V> static BoardValue ReadAs(std::string_view name, std::string_view text, const ReadContext& context) {
    // Empty text means the type's default and is not reported as a problem.
    return text.empty() ? V{} : ReadValue(name, text, V{}, context);
}

BoardValue ReadBoardValue(std::string_view name, std::string_view type, std::string_view text, const ReadContext& context) {
    if (type == "bool") return ReadAs<bool>(name, text, context);
    if (type == "int") return ReadAs<int>(name, text, context);
    if (type == "float") return ReadAs<float>(name, text, context);
    if (type == "text") return std::string(text);
    if (type == "vec3") return text.empty() ? Vec3(0) : ReadValue(name, text, Vec3(0), context);
    if (type == "color") return ReadAs<Color>(name, text, context);
    // An unknown type is reported and still yields a value, an empty link, so the caller has
    // something to store.
    if (type != "link" && type != "record")
        context.Problem(Format("{0}: expected the type bool, int, float, text, vec3, color, link or record, not \"{1}\"", name, type));
    else if (!text.empty()) context.Problem(Format("{0}: a {1} begins as none", name, type));
    if (type == "record") return SharedRecord();
    return Ref<Tracked>();
}

std::optional<double> NumberOf(const BoardValue& value) {
    if (const auto* truth = std::get_if<bool>(&value)) return *truth;
    if (const auto* whole = std::get_if<int>(&value)) return *whole;
    if (const auto* number = std::get_if<float>(&value)) return *number;
    return std::nullopt;
}

// An empty link, an absent record and a missing value count as the same nothing, so Compare finds
// them equal although their types differ.
static bool IsNone(const BoardValue& value) {
    if (const auto* link = std::get_if<Ref<Tracked>>(&value)) return !*link;
    if (const auto* record = std::get_if<SharedRecord>(&value)) return !*record;
    return std::holds_alternative<std::monostate>(value);
}

std::partial_ordering Compare(const BoardValue& a, const BoardValue& b) {
    const auto numberA = NumberOf(a), numberB = NumberOf(b);
    // Compared as double: the int 2 is less than the float 2.5, and true equals 1. A NaN is
    // unordered, even with itself.
    if (numberA && numberB) return *numberA <=> *numberB;
    const auto *textA = std::get_if<std::string>(&a), *textB = std::get_if<std::string>(&b);
    if (textA && textB) return *textA <=> *textB;
    if (IsNone(a) && IsNone(b)) return std::partial_ordering::equivalent;
    // Values of different types are not equal here: the text "1" against the int 1 is unordered,
    // neither less nor greater.
    return a == b ? std::partial_ordering::equivalent : std::partial_ordering::unordered;
}

// --- the board ---

void Blackboard::Describe(Fields<Blackboard>& f) { f("initial", &Blackboard::initial); }

void Blackboard::Variable::Describe(Fields<Variable>& f) {
    f("name", &Variable::name);
    f("type", &Variable::type);
    f("value", &Variable::value);
}

Blackboard::ValueMap& Blackboard::Values() const {
    if (filled) return values;
    filled = true;
    // A name listed twice takes its last value.
    for (const Variable& variable : initial)
        values[variable.name] = ReadBoardValue(variable.name, variable.type, variable.value, {Owner().Name(), 0, nullptr});
    // emplace leaves a name that is there already, so the component's own value wins: with 3 in
    // initial and 5 declared, the board begins with 3.
    for (const auto& [name, value] : declared) values.emplace(name, value);
    return values;
}

void Blackboard::Reset() {
    // declared is kept, so the values from graphs return as well.
    values.clear();
    filled = false;
}

void Blackboard::Declare(const std::string& name, const BoardValue& value) {
    // Remembered for the filling after a Reset, where the latest declaration of a name counts. The
    // value on the board now is not replaced.
    declared[name] = value;
    Values().emplace(name, value);
}

const BoardValue& Blackboard::Get(std::string_view name) const {
    // Lets a missing name return a reference too. A reference to a found value holds until its
    // name is cleared or the board is reset, and a later Set changes what it shows.
    static const BoardValue none;
    const auto found = Values().find(name);
    return found == values.end() ? none : found->second;
}

void Blackboard::Set(std::string_view name, BoardValue value) {
    const auto found = Values().find(name);
    if (found == values.end()) values.emplace(name, std::move(value));
    else found->second = std::move(value);
}

void Blackboard::Clear(std::string_view name) {
    const auto found = Values().find(name);
    if (found != values.end()) values.erase(found);
}

// The default turns into 0 or 1, so one test serves both cases; 0.5 and 2 are true.
bool Blackboard::GetBool(std::string_view name, bool otherwise) const { return NumberOf(Get(name)).value_or(otherwise) != 0; }

int Blackboard::GetInt(std::string_view name, int otherwise) const {
    const auto number = NumberOf(Get(name));
    return number ? ToInt(*number) : otherwise;
}

float Blackboard::GetFloat(std::string_view name, float otherwise) const {
    return static_cast<float>(NumberOf(Get(name)).value_or(otherwise));
}

template <class V> static V GetAs(const BoardValue& value, V otherwise) {
    // Nothing is converted here: a number asked for as text gives the default.
    const auto* held = std::get_if<V>(&value);
    return held ? *held : otherwise;
}

std::string Blackboard::GetText(std::string_view name, std::string_view otherwise) const {
    return GetAs(Get(name), std::string(otherwise));
}
Vec3 Blackboard::GetVec3(std::string_view name) const { return GetAs(Get(name), Vec3(0)); }
Color Blackboard::GetColor(std::string_view name) const { return GetAs(Get(name), Color()); }

}   // namespace engine
