/*
 * Turns the text, XML and JSON of data into C++ values and back, working on untyped pointers.
 * Pairs of small read and write functions become template arguments of PlainType or JsonPlainType,
 * and TypeOfValue hands out one lasting instance for each type. Lists and records pass an item or
 * field on to that one's own type, so nested values go down through the same interface. Links and
 * events ask the scope in ReadContext for their ids, so the ids must be known before such fields
 * are filled. A bad item or listener in text is reported and the rest is still read.
 */
#include "engine/scene/value_types.h"

#include "engine/base/log.h"
#include "engine/scene/object.h"

namespace engine {

namespace {

std::optional<bool> ReadBool(std::string_view text) {
    if (text == "true" || text == "1") return true;
    if (text == "false" || text == "0") return false;
    return std::nullopt;
}

template <class I> std::optional<I> ReadInteger(std::string_view text) {
    // The range is checked on the parsed number, before the cast. "-1" for an unsigned type is
    // refused this way; a bare cast would turn it into 4294967295 for 32 bits.
    const auto number = ParseInteger(text);
    if (!number || !std::in_range<I>(*number)) return std::nullopt;
    return static_cast<I>(*number);
}

template <class F> std::optional<F> ReadNumber(std::string_view text) {
    if (const auto number = ParseNumber(text)) return static_cast<F>(*number);
    return ParseMeasure(text);
}

// "1 2 3"; one number alone counts for all where `spread` allows it.
template <std::size_t N> std::optional<std::array<float, N>> ReadNumbers(std::string_view text, bool spread) {
    const auto parts = Split(text, " ,", false);
    // Other counts are refused, not filled up or cut off: for N = 3 both "1 2" and "1 2 3 4" give
    // none.
    if (parts.size() != N && !(spread && parts.size() == 1)) return std::nullopt;
    std::array<float, N> numbers{};
    for (std::size_t i = 0; i < N; ++i) {
        // With a single part the index stays at 0, so "2" for three numbers is read three times
        // and gives 2 2 2. One unreadable part makes the whole text fail.
        const auto number = ParseMeasure(parts[parts.size() == 1 ? 0 : i]);
        if (!number) return std::nullopt;
        numbers[i] = *number;
    }
    return numbers;
}

template <class V, int N> std::optional<V> ReadVector(std::string_view text) {
    const auto numbers = ReadNumbers<N>(text, true);
    if (!numbers) return std::nullopt;
    V vector;
    for (int i = 0; i < N; ++i) vector[i] = (*numbers)[i];
    return vector;
}

template <class V, int N> std::string WriteVector(const V& vector) {
    std::string text;
    for (int i = 0; i < N; ++i) text += (i ? " " : "") + ToText(vector[i]);
    return text;
}

std::optional<Quat> ReadRotation(std::string_view text) {
    // Spreading is off: "90" alone is refused rather than taken as a turn about all three axes.
    const auto numbers = ReadNumbers<3>(text, false);
    return numbers ? std::optional(FromEuler({(*numbers)[0], (*numbers)[1], (*numbers)[2]})) : std::nullopt;
}

// A quaternion does not keep the angles it was made from, so the angles written may differ from
// those read and still mean the same rotation.
std::string WriteRotation(const Quat& rotation) { return WriteVector<Vec3, 3>(ToEuler(rotation)); }

std::optional<Area> ReadArea(std::string_view text) {
    const auto n = ReadNumbers<4>(text, false);
    return n ? std::optional(Area{(*n)[0], (*n)[1], (*n)[2], (*n)[3]}) : std::nullopt;
}

std::string WriteArea(const Area& area) { return WriteVector<Vec4, 4>({area.x, area.y, area.width, area.height}); }

std::string WriteColor(const Color& color) {
    // Clamping comes first, so each channel fits two hex digits: 1.2 gives 255 and FF, where the
    // bare product 306 would need three digits. Values below 0 give 00.
    const auto channel = [](float v) { return RoundToInt(Clamp01(v) * 255); };
    return Format("#{0:X2}{1:X2}{2:X2}{3:X2}", channel(color.r), channel(color.g), channel(color.b), channel(color.a));
}

// Keys between semicolons, each "time value" or "time value inTangent outTangent".
std::optional<Curve> ReadCurve(std::string_view text) {
    std::vector<CurveKey> keys;
    for (const auto& part : Split(text, ";", false)) {
        // The long form is tried first. Three numbers fit neither form, and then the whole curve
        // is refused. "0 0; 1 5" gives two keys with both tangents 0.
        const auto full = ReadNumbers<4>(part, false);
        const auto plain = full ? std::nullopt : ReadNumbers<2>(part, false);
        if (full) keys.push_back({(*full)[0], (*full)[1], (*full)[2], (*full)[3]});
        else if (plain) keys.push_back({(*plain)[0], (*plain)[1], 0, 0});
        else return std::nullopt;
    }
    return Curve(std::move(keys));
}

std::string WriteCurve(const Curve& curve) {
    std::string text;
    for (const auto& key : curve.Keys())
        text += Format("{0}{1} {2} {3} {4}", text.empty() ? "" : "; ", key.time, key.value, key.inTangent, key.outTangent);
    return text;
}

// Names or numbers of layers between spaces.
std::optional<std::uint32_t> ReadLayers(std::string_view text) {
    if (Trim(text) == "All") return ~0u;
    std::uint32_t mask = 0;
    for (const auto& part : Split(text, " ", false)) {
        // A name wins over a number. An unknown name comes back below zero, and text that is no
        // number either becomes -1, so both failures meet in the range check.
        const int named = LayerByName(part);
        const auto layer = named >= 0 ? named : ParseInteger(part).value_or(-1);
        // Beyond 31 the shift would be undefined for 32 bits. One bad entry refuses the whole
        // mask; "0 5" gives 1 | 32 = 33.
        if (layer < 0 || layer > 31) return std::nullopt;
        mask |= 1u << layer;
    }
    return mask;
}

std::string WriteLayers(std::uint32_t mask) {
    if (mask == ~0u) return "All";
    std::string text;
    for (int layer = 0; layer < 32; ++layer)
        if (mask >> layer & 1) text += (text.empty() ? "" : " ") + ToText(static_cast<std::int64_t>(layer));
    return text;
}

std::string WriteDate(const DateTime& date) { return date.ToText("yyyy-MM-dd HH:mm:ss"); }

// Numbers and truth values stay what they are in JSON.
template <class V, auto Read, auto Write> class JsonPlainType final : public PlainType<V, Read, Write> {
public:
    using PlainType<V, Read, Write>::PlainType;
    Json ToJson(const void* value) const override {
        const V v = *static_cast<const V*>(value);
        if constexpr (std::is_floating_point_v<V>) return static_cast<double>(v);
        else if constexpr (std::is_same_v<V, bool>) return v;
        else return static_cast<std::int64_t>(v);
    }
    bool FromJson(void* value, const Json& json) const override {
        auto& v = *static_cast<V*>(value);
        // The comma makes the result true once the value is stored; without it a stored false
        // would count as a failed read. A number is not taken for a truth value.
        if constexpr (std::is_same_v<V, bool>) return json.GetKind() == Json::Kind::Bool && (v = json.AsBool(), true);
        else if (!json.IsNumber()) return false;
        else if constexpr (std::is_floating_point_v<V>) v = static_cast<V>(json.AsNumber());
        else if (!std::in_range<V>(json.AsInteger())) return false;
        else v = static_cast<V>(json.AsInteger());
        return true;
    }
};

std::string WriteBool(bool value) { return value ? "true" : "false"; }
template <class N> std::string WriteNumber(N value) {
    if constexpr (std::is_integral_v<N>) return ToText(static_cast<std::int64_t>(value));
    else return ToText(value);
}
std::optional<std::string> ReadString(std::string_view text) { return std::string(text); }
std::string WriteString(const std::string& text) { return text; }

// Reads and writes text like the plain types, but JSON holds the tick count, so a date given there
// as text is refused.
class DateType final : public PlainType<DateTime, &DateTime::Parse, WriteDate> {
public:
    using PlainType::PlainType;
    Json ToJson(const void* value) const override { return static_cast<const DateTime*>(value)->Ticks(); }
    bool FromJson(void* value, const Json& json) const override {
        if (!json.IsNumber()) return false;
        *static_cast<DateTime*>(value) = DateTime(json.AsInteger());
        return true;
    }
};

}   // namespace

// The static is made on the first call and lasts to the end of the program, one for each set of
// template arguments. References to it can therefore be kept.
template <class V, auto Read, auto Write> static const ValueType& Number(const char* expected) {
    static const JsonPlainType<V, Read, Write> type(expected);
    return type;
}
template <class V, auto Read, auto Write> static const ValueType& Plain(const char* expected) {
    static const PlainType<V, Read, Write> type(expected);
    return type;
}

template <> const ValueType& TypeOfValue<bool>() { return Number<bool, ReadBool, WriteBool>("true or false"); }
// clang-format off
template <> const ValueType& TypeOfValue<std::int32_t>() { return Number<std::int32_t, ReadInteger<std::int32_t>, WriteNumber<std::int32_t>>("a whole number"); }
template <> const ValueType& TypeOfValue<std::uint32_t>() { return Number<std::uint32_t, ReadInteger<std::uint32_t>, WriteNumber<std::uint32_t>>("a whole number from 0"); }
template <> const ValueType& TypeOfValue<std::int64_t>() { return Number<std::int64_t, ReadInteger<std::int64_t>, WriteNumber<std::int64_t>>("a whole number"); }
template <> const ValueType& TypeOfValue<std::uint64_t>() { return Number<std::uint64_t, ReadInteger<std::uint64_t>, WriteNumber<std::uint64_t>>("a whole number from 0"); }
// clang-format on
template <> const ValueType& TypeOfValue<float>() { return Number<float, ReadNumber<float>, WriteNumber<float>>("a number"); }
template <> const ValueType& TypeOfValue<double>() { return Number<double, ReadNumber<double>, WriteNumber<double>>("a number"); }
template <> const ValueType& TypeOfValue<std::string>() { return Plain<std::string, ReadString, WriteString>("a text"); }
template <> const ValueType& TypeOfValue<Vec2>() { return Plain<Vec2, ReadVector<Vec2, 2>, WriteVector<Vec2, 2>>("two numbers"); }
template <> const ValueType& TypeOfValue<Vec3>() { return Plain<Vec3, ReadVector<Vec3, 3>, WriteVector<Vec3, 3>>("three numbers"); }
template <> const ValueType& TypeOfValue<Vec4>() { return Plain<Vec4, ReadVector<Vec4, 4>, WriteVector<Vec4, 4>>("four numbers"); }
template <> const ValueType& TypeOfValue<Quat>() { return Plain<Quat, ReadRotation, WriteRotation>("three angles"); }
template <> const ValueType& TypeOfValue<Color>() { return Plain<Color, ParseColor, WriteColor>("a colour of the look, or #RRGGBB"); }
template <> const ValueType& TypeOfValue<Area>() { return Plain<Area, ReadArea, WriteArea>("x, y, width and height"); }
template <> const ValueType& TypeOfValue<Curve>() { return Plain<Curve, ReadCurve, WriteCurve>("keys as \"time value; time value\""); }
// Not a specialisation, because std::uint32_t already has one for plain numbers. A field must be
// given this type explicitly, and its JSON is then a text such as "0 5" instead of the number 33.
const ValueType& LayerMaskType() { return Plain<std::uint32_t, ReadLayers, WriteLayers>("names or numbers of layers, or All"); }
template <> const ValueType& TypeOfValue<DateTime>() {
    static const DateType type("a date");
    return type;
}

namespace detail {

// --- lists ---

bool ListType::FromText(void* value, std::string_view text, const ReadContext& context) const {
    // Blank text is caught before splitting, so that it means no items and not one empty item.
    const auto parts = Trim(text).empty() ? std::vector<std::string>{} : Split(text, ",");
    if (!Renew(value, parts.size())) return false;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        const auto part = Trim(parts[i]);
        // The others keep their places.
        if (!item().FromText(At(value, i), part, context))
            context.Problem(Format("item {0}: expected {1}, not \"{2}\"", i + 1, item().Expected(), part));
    }
    // True even after bad items, as those have been reported one by one; false would make a caller
    // like ReadValue report the whole list again. For whole numbers "1, x, 3" gives 1, 0, 3 in a
    // vector and one problem for item 2.
    return true;
}

void ListType::FromXml(void* value, const XmlNode& node, const ReadContext& context) const {
    if (node.children.empty()) return ValueType::FromXml(value, node, context);
    if (!Renew(value, node.children.size())) {
        context.Problem(Format("<{0}> holds too many items", node.name));
        return;
    }
    for (std::size_t i = 0; i < node.children.size(); ++i) {
        const XmlNode& child = node.children[i];
        // A wrongly named child is reported but still read as an item. Its place was already made
        // by Renew, and the items after it keep their index.
        if (child.name != "item") context.At(child.line).Problem(Format("expected <item>, not <{0}>", child.name));
        item().FromXml(At(value, i), child, context.At(child.line));
    }
}

std::string ListType::ToText(const void* value) const {
    std::string text;
    for (std::size_t i = 0; i < Size(value); ++i) text += (i ? ", " : "") + item().ToText(At(const_cast<void*>(value), i));
    return text;
}

Json ListType::ToJson(const void* value) const {
    Json json = Json::List();
    for (std::size_t i = 0; i < Size(value); ++i) json.Add(item().ToJson(At(const_cast<void*>(value), i)));
    return json;
}

bool ListType::FromJson(void* value, const Json& json) const {
    // Null empties a vector. A fixed array keeps its items, since its Renew only checks the size.
    if (json.IsNull()) return Renew(value, 0);
    if (!json.IsList() || !Renew(value, json.Size())) return false;
    // The result is not looked at: an item that does not fit stays as Renew left it, and the list
    // still counts as read.
    for (std::size_t i = 0; i < json.Size(); ++i) item().FromJson(At(value, i), json[i]);
    return true;
}

void ListType::Relink(void* value, const CopyMap& copies) const {
    for (std::size_t i = 0; i < Size(value); ++i) item().Relink(At(value, i), copies);
}

// --- records ---

void RecordType::FromXml(void* value, const XmlNode& node, const ReadContext& context) const {
    for (const auto& [key, text] : node.attributes) SetField(value, fields(), key, text, context);
    for (const XmlNode& child : node.children) SetField(value, fields(), child, context.At(child.line));
}

std::string RecordType::ToText(const void* value) const { return FieldsToJson(value, fields()).ToText(); }

bool RecordType::FromJson(void* value, const Json& json) const {
    if (!json.IsObject()) return false;
    FieldsFromJson(value, fields(), json);
    return true;
}

// --- links and events ---

Tracked* FindLinkTarget(Tracked& target, bool (*fits)(Tracked&)) {
    // The search widens step by step: the target itself, then its object, then that object's
    // components in their order, where the first fit wins. So a link can end at a sibling of the
    // component that the id names.
    if (fits(target)) return &target;
    const auto* object = dynamic_cast<const Object*>(&target);
    if (const auto* component = dynamic_cast<const Component*>(&target)) object = &component->Owner();
    if (!object) return nullptr;
    if (fits(const_cast<Object&>(*object))) return const_cast<Object*>(object);
    for (Component* component : object->Components())
        if (fits(*component)) return component;
    return nullptr;
}

bool LinkType::FromText(void* value, std::string_view text, const ReadContext& context) const {
    text = Trim(text);
    // Set answers false for null, so the comma turns clearing the link into a success.
    if (text.empty()) return Set(value, nullptr), true;
    if (text.front() != '@' || !context.links) return false;
    Tracked* target = context.links->Find(text.substr(1));
    return target && Set(value, target);
}

std::string LinkType::ToText(const void* value) const {
    Tracked* target = Get(value);
    if (!target) return "none";
    if (const auto* object = dynamic_cast<const Object*>(target)) return object->ToText();
    if (const auto* component = dynamic_cast<const Component*>(target)) return component->ToText();
    return PlainName(typeid(*target));
}

void LinkType::Relink(void* value, const CopyMap& copies) const {
    const Tracked* target = Get(value);
    if (!target) return;
    // Only targets inside the copied tree are in the map. A link to something outside keeps its
    // target, which original and copy then share.
    if (const auto copy = copies.find(target); copy != copies.end()) Set(value, copy->second);
}

static std::string ParameterNames(const std::vector<std::type_index>& types) {
    std::string names;
    for (const auto& type : types) names += (names.empty() ? "" : ", ") + PlainName(type);
    return names.empty() ? "nothing" : names;
}

std::vector<BoundOperation> FindOperations(std::string_view text, const std::vector<std::type_index>& arguments,
                                           const ReadContext& context) {
    std::vector<BoundOperation> found;
    for (const auto& part : Split(text, ", ", false)) {
        // The last dot divides, so an id may hold dots itself: "@door.left.Open" is the id
        // "door.left" and the operation "Open".
        const auto dot = part.rfind('.');
        if (part.front() != '@' || dot == part.npos) {
            context.Problem(Format("expected \"@id.Operation\", not \"{0}\"", part));
            continue;
        }
        const std::string id = part.substr(1, dot - 1), name = part.substr(dot + 1);
        Tracked* target = context.links ? context.links->Find(id) : nullptr;
        if (!target) {
            context.Problem(Format("there is no part with the id \"{0}\"", id));
            continue;
        }
        // The id may name an object: then any of its components may offer the operation.
        std::vector<Tracked*> candidates{target};
        if (const auto* object = dynamic_cast<const Object*>(target))
            candidates.assign(object->Components().begin(), object->Components().end());
        std::shared_ptr<const Operation> operation;
        for (Tracked* candidate : candidates) {
            const FieldList* list = FieldsOfLive(*candidate);
            // `operation` is set inside the condition and stays null as long as no candidate has
            // the name; the check after the loop relies on that.
            if (!list || !(operation = list->FindOperation(name))) continue;
            // An operation without parameters fits every event. Otherwise the types must be equal
            // in number and order, with no conversion: a double parameter does not fit an event
            // that gives a float.
            if (operation->Parameters().empty() || operation->Parameters() == arguments) found.push_back({candidate, operation});
            else
                context.Problem(
                    Format("{0} takes {1}, the event gives {2}", part, ParameterNames(operation->Parameters()), ParameterNames(arguments)));
            // The first candidate with the name ends the search, even when its parameters do not
            // fit; later components are not tried.
            break;
        }
        if (!operation) context.Problem(Format("\"{0}\" offers no operation \"{1}\"", id, name));
    }
    return found;
}

}   // namespace detail
}   // namespace engine
