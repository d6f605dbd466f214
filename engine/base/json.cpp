/*
 * Turns JSON text into values and back, and gives access to those values. Parse lets the nlohmann
 * parser call Builder, which keeps a stack of the open lists and objects and puts each finished
 * value into the one around it. ToText walks a value recursively with Writer. Copies of a Json
 * share their list or object; the writing methods reach it through OwnItems or OwnMembers, which
 * separate it from other copies first. Reading methods answer a wrong kind or a missing key with a
 * default, an empty container or a shared null.
 */
#include "engine/base/json.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>
#include <numeric>

#include "engine/base/text.h"

namespace engine {

namespace {

// Writing and destroying a value recurse once per level, so this also bounds the stack that parsed
// input can use. Level 512 still opens, the next one ends the parse.
constexpr std::size_t kDeepest = 512;

// A key that stands several times keeps its first place and its last value.
void MergeRepeatedKeys(JsonMembers& members) {
    // Sorting indices brings equal keys together without moving the members, and being stable it
    // keeps them in source order. For a:1, b:2, a:3 the order is 0, 2, 1: the 3 moves into member
    // 0, member 2 is marked as repeated, and a:3, b:2 remain. Sorting also spares large objects a
    // comparison of every key with every other.
    std::vector<std::size_t> order(members.size());
    std::iota(order.begin(), order.end(), 0);
    std::stable_sort(order.begin(), order.end(), [&](std::size_t a, std::size_t b) { return members[a].first < members[b].first; });
    std::vector<bool> repeated(members.size());
    bool any = false;
    for (std::size_t i = 1, first = 0; i < order.size(); ++i) {
        if (members[order[i]].first != members[order[first]].first) {
            first = i;
            continue;
        }
        members[order[first]].second = std::move(members[order[i]].second);
        repeated[order[i]] = any = true;
    }
    if (!any) return;
    std::size_t kept = 0;
    // `kept` counts those that stay, so kept - 1 is the target; the comparison with i avoids
    // moving a member onto itself.
    for (std::size_t i = 0; i < members.size(); ++i)
        if (!repeated[i] && kept++ != i) members[kept - 1] = std::move(members[i]);
    members.resize(kept);
}

// Builds values from what the parser meets, without a tree of the parser's own in between.
class Builder {
public:
    explicit Builder(std::string_view source) : source(source) {}

    bool null() { return Take(nullptr); }
    bool boolean(bool value) { return Take(value); }
    bool number_integer(std::int64_t value) { return Take(value); }
    bool number_unsigned(std::uint64_t value) {
        // Beyond the signed range precision gives way to size: 9223372036854775808 becomes the
        // double 2^63 instead of wrapping to a negative number.
        if (value <= INT64_MAX) return Take(static_cast<std::int64_t>(value));
        return Take(static_cast<double>(value));
    }
    bool number_float(double value, const std::string&) { return Take(value); }
    bool string(std::string& value) { return Take(std::move(value)); }
    bool binary(std::vector<std::uint8_t>&) { return false; }
    bool start_object(std::size_t) { return Open(false); }
    bool start_array(std::size_t) { return Open(true); }
    bool key(std::string& name) {
        // The null holds the place until the value arrives; Take then fills the last member.
        open.back().members.emplace_back(std::move(name), nullptr);
        return true;
    }
    bool end_object() {
        // The level is emptied and popped before Take, so that the finished object lands in its
        // parent, or in `result` when none is left open.
        auto members = std::move(open.back().members);
        open.pop_back();
        MergeRepeatedKeys(members);
        return Take(Json::Object(std::move(members)));
    }
    bool end_array() {
        auto items = std::move(open.back().items);
        open.pop_back();
        return Take(Json::List(std::move(items)));
    }
    bool parse_error(std::size_t position, const std::string&, const nlohmann::detail::exception& error) {
        // Counts the characters read, the one at fault among them.
        const auto before = source.substr(0, position ? position - 1 : 0);
        problem.line = 1 + static_cast<int>(std::count(before.begin(), before.end(), '\n'));
        // "[json.exception.parse_error.101] parse error at line 1, column 2: what is wrong"
        const std::string_view text = error.what();
        const auto place = text.find("column ");
        // Messages without a column, such as that for a number out of range, lose only the
        // bracketed part in front.
        problem.text = place == text.npos ? text.substr(text.find("] ") + 2) : text.substr(text.find(": ", place) + 2);
        return false;
    }

    Json result;
    Json::Problem problem;

private:
    struct Level {
        bool isList;
        JsonList items;
        JsonMembers members;
    };

    bool Take(Json value) {
        if (open.empty()) result = std::move(value);
        else if (open.back().isList) open.back().items.push_back(std::move(value));
        else open.back().members.back().second = std::move(value);
        return true;
    }
    bool Open(bool isList) {
        if (open.size() == kDeepest) {
            problem.text = "values lie in one another more than 512 deep";
            return false;
        }
        open.push_back({isList, {}, {}});
        return true;
    }

    std::string_view source;
    std::vector<Level> open;
};

class Writer {
public:
    explicit Writer(Json::Style style) : style(style) {}

    void Write(const Json& value) {
        switch (value.GetKind()) {
            case Json::Kind::Null: text += "null"; break;
            case Json::Kind::Bool: text += value.AsBool() ? "true" : "false"; break;
            case Json::Kind::Integer: text += engine::ToText(value.AsInteger()); break;
            case Json::Kind::Number: WriteNumber(value.AsNumber()); break;
            case Json::Kind::Text: WriteText(value.AsText()); break;
            case Json::Kind::List: WriteAll('[', ']', value.Items(), [this](const Json& item) { Write(item); }); break;
            case Json::Kind::Object:
                WriteAll('{', '}', value.Members(), [this](const auto& member) {
                    WriteText(member.first);
                    text += style == Json::Style::Indented ? ": " : ":";
                    Write(member.second);
                });
                break;
        }
    }

    std::string text;

private:
    void WriteNumber(double value) {
        if (!std::isfinite(value)) {
            text += "null";
            return;
        }
        const std::string number = engine::ToText(value);
        text += number;
        // Keeps the kind through a round trip: a Number written as "2" would be read back as an
        // Integer, so it becomes "2.0".
        if (number.find_first_of(".e") == number.npos) text += ".0";
    }

    void WriteText(std::string_view value) {
        text += '"';
        for (std::size_t i = 0; i < value.size();) {
            // NextCodePoint moves i on; the loop has no step of its own.
            const char32_t code = NextCodePoint(value, i);
            if (code == '"' || code == '\\') text += '\\', text += static_cast<char>(code);
            else if (code == '\n') text += "\\n";
            else if (code == '\r') text += "\\r";
            else if (code == '\t') text += "\\t";
            else if (code < 0x20 || (code >= 0x7F && style == Json::Style::Ascii)) WriteEscaped(code);
            else text += CodePoint(code);
        }
        text += '"';
    }

    void WriteEscaped(char32_t code) {
        // An escape holds one UTF-16 unit, so a code point above U+FFFF takes two: U+1F600 is
        // written as the pair d83d, de00.
        for (const char16_t unit : ToUtf16(CodePoint(code))) text += "\\u" + FormatValue(unit).ToText("x4");
    }

    template <class List, class F> void WriteAll(char begin, char end, const List& list, F write) {
        text += begin;
        ++depth;
        for (const auto& item : list) {
            // Compares addresses, not values, so that an item equal to the first still gets its
            // comma.
            if (&item != &list.front()) text += ',';
            NewLine();
            write(item);
        }
        // Lowered before the line break, so that the closing bracket stands as deep as the line
        // that opened it. An empty container stays on one line, as [] or {}.
        --depth;
        if (!list.empty()) NewLine();
        text += end;
    }

    void NewLine() {
        if (style != Json::Style::Indented) return;
        text += '\n';
        text.append(2 * depth, ' ');
    }

    Json::Style style;
    std::size_t depth = 0;
};

// Contents are shared between copies until one of them is written to.
template <class T> T& Own(std::shared_ptr<T>& shared) {
    // After b = a, the first write to b finds two owners and copies the container, leaving a as it
    // was. The copy is one level deep: nested lists and objects stay shared until they are written
    // to themselves.
    if (!shared) shared = std::make_shared<T>();
    else if (shared.use_count() > 1) shared = std::make_shared<T>(*shared);
    return *shared;
}

// Returned by reference for whatever is missing, so that lookups can be chained: json["a"]["b"] is
// null even when "a" does not exist.
const Json kNull;

}   // namespace

bool Json::ListBox::operator==(const ListBox& other) const {
    // Copies that still share their items are equal without a walk through them.
    return items == other.items || (items && other.items && *items == *other.items);
}
bool Json::ObjectBox::operator==(const ObjectBox& other) const {
    return members == other.members || (members && other.members && *members == *other.members);
}

Json Json::List(JsonList items) {
    Json json;
    json.value = ListBox{std::make_shared<JsonList>(std::move(items))};
    return json;
}

Json Json::Object(JsonMembers members) {
    Json json;
    json.value = ObjectBox{std::make_shared<JsonMembers>(std::move(members))};
    return json;
}

bool Json::AsBool(bool otherwise) const {
    const bool* flag = std::get_if<bool>(&value);
    return flag ? *flag : otherwise;
}

std::int64_t Json::AsInteger(std::int64_t otherwise) const {
    if (const auto* integer = std::get_if<std::int64_t>(&value)) return *integer;
    const double* number = std::get_if<double>(&value);
    if (!number || std::isnan(*number)) return otherwise;
    // 2^63 is a double, the largest integer is not.
    if (*number >= 0x1p63) return INT64_MAX;
    // Clamped first, because casting a double outside the range is undefined in C++. So 1e300
    // gives the largest integer, -2.7 gives -2, and NaN has already returned the default.
    return *number <= -0x1p63 ? INT64_MIN : static_cast<std::int64_t>(*number);
}

double Json::AsNumber(double otherwise) const {
    if (const auto* integer = std::get_if<std::int64_t>(&value)) return static_cast<double>(*integer);
    const double* number = std::get_if<double>(&value);
    return number ? *number : otherwise;
}

const std::string& Json::AsText() const {
    static const std::string none;
    const auto* text = std::get_if<std::string>(&value);
    return text ? *text : none;
}

const JsonList& Json::Items() const {
    static const JsonList none;
    const auto* box = std::get_if<ListBox>(&value);
    return box && box->items ? *box->items : none;
}

const JsonMembers& Json::Members() const {
    static const JsonMembers none;
    const auto* box = std::get_if<ObjectBox>(&value);
    return box && box->members ? *box->members : none;
}

std::size_t Json::Size() const { return IsObject() ? Members().size() : Items().size(); }

const Json* Json::Find(std::string_view key) const {
    // A linear search, since members keep their order and have no index. The pointer leads into
    // the shared vector and does not outlast a change to it.
    for (const auto& [name, item] : Members())
        if (name == key) return &item;
    return nullptr;
}

const Json& Json::operator[](std::string_view key) const {
    const Json* item = Find(key);
    return item ? *item : kNull;
}

const Json& Json::operator[](std::size_t index) const { return index < Items().size() ? Items()[index] : kNull; }

void Json::Set(std::string_view key, Json item) {
    // An existing key keeps its place, a new one goes to the end. Since `item` is a copy, an
    // object may be set into itself: the two share members, so OwnMembers makes a new vector and
    // no cycle arises.
    auto& members = OwnMembers();
    const auto place = std::find_if(members.begin(), members.end(), [key](const auto& member) { return member.first == key; });
    if (place == members.end()) members.emplace_back(key, std::move(item));
    else place->second = std::move(item);
}

bool Json::Remove(std::string_view key) {
    // Looking first means that a missing key costs no copy of shared members, and that a value
    // which is no object gives false instead of reaching std::get in OwnMembers.
    if (!Find(key)) return false;
    std::erase_if(OwnMembers(), [key](const auto& member) { return member.first == key; });
    return true;
}

void Json::Add(Json item) { OwnItems().push_back(std::move(item)); }

JsonList& Json::OwnItems() {
    if (IsNull()) value = ListBox{};
    // Only a null value changes its kind. For a text, a number or an object std::get throws
    // std::bad_variant_access, so callers must know that they hold a list or null.
    return Own(std::get<ListBox>(value).items);
}

JsonMembers& Json::OwnMembers() {
    if (IsNull()) value = ObjectBox{};
    return Own(std::get<ObjectBox>(value).members);
}

std::optional<Json> Json::Parse(std::string_view text, Problem* problem) {
    Builder builder(text);
    // The parse ends as soon as a Builder method returns false; what was built up to then is
    // dropped. On success `problem` is left untouched.
    if (nlohmann::json::sax_parse(text.begin(), text.end(), &builder)) return std::move(builder.result);
    if (problem) *problem = std::move(builder.problem);
    return std::nullopt;
}

std::string Json::ToText(Style style) const {
    Writer writer(style);
    writer.Write(*this);
    return std::move(writer.text);
}

}   // namespace engine
