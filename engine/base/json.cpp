#include "engine/base/json.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/base/text.h"

namespace engine {

namespace {

const Json kNull;
constexpr std::size_t kDepthLimit = 512;

// Builds our values from the reader's events, without a second tree in between.
class Builder final : public nlohmann::json_sax<nlohmann::json> {
public:
    bool null() override { return Put(nullptr); }
    bool boolean(bool value) override { return Put(value); }
    bool number_integer(number_integer_t value) override { return Put(static_cast<std::int64_t>(value)); }
    bool number_unsigned(number_unsigned_t value) override {
        if (value <= static_cast<std::uint64_t>(std::numeric_limits<std::int64_t>::max())) return Put(static_cast<std::int64_t>(value));
        return Put(static_cast<double>(value));
    }
    bool number_float(number_float_t value, const string_t&) override { return Put(static_cast<double>(value)); }
    bool string(string_t& value) override { return Put(std::move(value)); }
    bool binary(binary_t&) override { return false; }
    bool start_object(std::size_t) override { return Open(Json::Object()); }
    bool key(string_t& value) override {
        open.back().key = std::move(value);
        return true;
    }
    bool end_object() override { return Close(); }
    bool start_array(std::size_t) override { return Open(Json::List()); }
    bool end_array() override { return Close(); }
    bool parse_error(std::size_t position, const std::string&, const nlohmann::detail::exception& error) override {
        failedAt = position;
        failure = error.what();
        return false;
    }

    Json result;
    std::size_t failedAt = 0;
    std::string failure;

private:
    struct Level {
        Json value;
        std::string key;
    };

    bool Open(Json value) {
        if (open.size() == kDepthLimit) {
            failure = "more than 512 levels deep";
            return false;
        }
        open.push_back({std::move(value), {}});
        return true;
    }
    bool Close() {
        Json done = std::move(open.back().value);
        open.pop_back();
        return Put(std::move(done));
    }
    bool Put(Json value) {
        if (open.empty()) result = std::move(value);
        else if (open.back().value.IsList()) open.back().value.Add(std::move(value));
        else open.back().value.Set(open.back().key, std::move(value));
        return true;
    }

    std::vector<Level> open;
};

void WriteText(std::string& out, std::string_view text, bool ascii) {
    out += '"';
    for (std::size_t at = 0; at < text.size();) {
        const unsigned char c = static_cast<unsigned char>(text[at]);
        if (c == '"' || c == '\\') (out += '\\') += text[at++];
        else if (c == '\n') out += "\\n", ++at;
        else if (c == '\r') out += "\\r", ++at;
        else if (c == '\t') out += "\\t", ++at;
        else if (c < 0x20) out += Format("\\u{0:x4}", static_cast<int>(c)), ++at;
        else if (c < 0x80) out += text[at++];
        else {
            const char32_t code = NextCodePoint(text, at);
            if (!ascii) out += CodePoint(code);
            else
                for (const char16_t unit : ToUtf16(CodePoint(code))) out += Format("\\u{0:x4}", static_cast<int>(unit));
        }
    }
    out += '"';
}

void Write(std::string& out, const Json& json, Json::Style style, int depth) {
    const auto breakLine = [&](int indent) {
        if (style == Json::Style::Indented) (out += '\n').append(static_cast<std::size_t>(indent) * 2, ' ');
    };
    switch (json.GetKind()) {
        case Json::Kind::Null: out += "null"; return;
        case Json::Kind::Bool: out += json.AsBool() ? "true" : "false"; return;
        case Json::Kind::Integer: out += ToText(json.AsInteger()); return;
        case Json::Kind::Number: {
            const double number = json.AsNumber();
            if (!std::isfinite(number)) out += "null";
            else {
                const std::string text = ToText(number);
                out += text;
                if (text.find_first_of(".eE") == text.npos) out += ".0";
            }
            return;
        }
        case Json::Kind::Text: WriteText(out, json.AsText(), style == Json::Style::Ascii); return;
        case Json::Kind::List: {
            out += '[';
            for (std::size_t i = 0; i < json.Size(); ++i) {
                if (i) out += ',';
                breakLine(depth + 1);
                Write(out, json[i], style, depth + 1);
            }
            if (json.Size()) breakLine(depth);
            out += ']';
            return;
        }
        case Json::Kind::Object: {
            out += '{';
            bool isFirst = true;
            for (const auto& [key, value] : json.Members()) {
                if (!std::exchange(isFirst, false)) out += ',';
                breakLine(depth + 1);
                WriteText(out, key, style == Json::Style::Ascii);
                out += style == Json::Style::Indented ? ": " : ":";
                Write(out, value, style, depth + 1);
            }
            if (!isFirst) breakLine(depth);
            out += '}';
            return;
        }
    }
}

}   // namespace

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

bool Json::ListBox::operator==(const ListBox& other) const { return items == other.items || *items == *other.items; }
bool Json::ObjectBox::operator==(const ObjectBox& other) const { return members == other.members || *members == *other.members; }

bool Json::AsBool(bool otherwise) const {
    const bool* held = std::get_if<bool>(&value);
    return held ? *held : otherwise;
}

std::int64_t Json::AsInteger(std::int64_t otherwise) const {
    if (const auto* whole = std::get_if<std::int64_t>(&value)) return *whole;
    const double* number = std::get_if<double>(&value);
    if (!number || !(std::fabs(*number) < 9.2e18)) return otherwise;
    return static_cast<std::int64_t>(*number);
}

double Json::AsNumber(double otherwise) const {
    if (const auto* whole = std::get_if<std::int64_t>(&value)) return static_cast<double>(*whole);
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
    const auto* list = std::get_if<ListBox>(&value);
    return list ? *list->items : none;
}

const JsonMembers& Json::Members() const {
    static const JsonMembers none;
    const auto* object = std::get_if<ObjectBox>(&value);
    return object ? *object->members : none;
}

std::size_t Json::Size() const { return IsList() ? Items().size() : Members().size(); }

const Json* Json::Find(std::string_view key) const {
    for (const auto& member : Members())
        if (member.first == key) return &member.second;
    return nullptr;
}

const Json& Json::operator[](std::string_view key) const {
    const Json* found = Find(key);
    return found ? *found : kNull;
}

const Json& Json::operator[](std::size_t index) const { return index < Items().size() ? Items()[index] : kNull; }

// Copies of a value share what it holds until one of them changes.
JsonList& Json::OwnItems() {
    if (!IsList()) *this = List();
    auto& items = std::get<ListBox>(value).items;
    if (items.use_count() > 1) items = std::make_shared<JsonList>(*items);
    return *items;
}

JsonMembers& Json::OwnMembers() {
    if (!IsObject()) *this = Object();
    auto& members = std::get<ObjectBox>(value).members;
    if (members.use_count() > 1) members = std::make_shared<JsonMembers>(*members);
    return *members;
}

void Json::Set(std::string_view key, Json item) {
    auto& members = OwnMembers();
    for (auto& member : members)
        if (member.first == key) {
            member.second = std::move(item);
            return;
        }
    members.emplace_back(std::string(key), std::move(item));
}

bool Json::Remove(std::string_view key) {
    return IsObject() && std::erase_if(OwnMembers(), [key](const auto& member) { return member.first == key; }) > 0;
}

void Json::Add(Json item) { OwnItems().push_back(std::move(item)); }

std::optional<Json> Json::Parse(std::string_view text, Problem* problem) {
    Builder builder;
    if (nlohmann::json::sax_parse(text.begin(), text.end(), &builder)) return std::move(builder.result);
    if (problem) {
        const auto end = text.begin() + static_cast<std::ptrdiff_t>(std::min(builder.failedAt, text.size()));
        *problem = {static_cast<int>(std::count(text.begin(), end, '\n')) + 1, builder.failure};
    }
    return std::nullopt;
}

std::string Json::ToText(Style style) const {
    std::string text;
    Write(text, *this, style, 0);
    return text;
}

}   // namespace engine
