#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace engine {

class Json;
using JsonList = std::vector<Json>;
// Members in the order they were added; a key stands once.
using JsonMembers = std::vector<std::pair<std::string, Json>>;

// One JSON value. Whole numbers keep all 64 bits.
class Json {
public:
    enum class Kind { Null, Bool, Integer, Number, Text, List, Object };

    Json() = default;
    Json(std::nullptr_t) {}
    Json(bool value) : value(value) {}
    Json(int value) : value(static_cast<std::int64_t>(value)) {}
    Json(unsigned value) : value(static_cast<std::int64_t>(value)) {}
    Json(std::int64_t value) : value(value) {}
    Json(double value) : value(value) {}
    Json(const char* value) : value(std::string(value)) {}
    Json(std::string_view value) : value(std::string(value)) {}
    Json(std::string value) : value(std::move(value)) {}
    static Json List(JsonList items = {});
    static Json Object(JsonMembers members = {});

    Kind GetKind() const { return static_cast<Kind>(value.index()); }
    bool IsNull() const { return GetKind() == Kind::Null; }
    bool IsObject() const { return GetKind() == Kind::Object; }
    bool IsList() const { return GetKind() == Kind::List; }
    bool IsText() const { return GetKind() == Kind::Text; }
    bool IsNumber() const { return GetKind() == Kind::Integer || GetKind() == Kind::Number; }

    // The value as asked for, or the default when it is of another kind.
    bool AsBool(bool otherwise = false) const;
    std::int64_t AsInteger(std::int64_t otherwise = 0) const;   // truncates numbers
    double AsNumber(double otherwise = 0) const;
    const std::string& AsText() const;   // empty when it is none

    // Lists and objects; empty for all other kinds.
    const JsonList& Items() const;
    const JsonMembers& Members() const;
    std::size_t Size() const;
    const Json* Find(std::string_view key) const;         // null when missing
    const Json& operator[](std::string_view key) const;   // a null value when missing
    const Json& operator[](std::size_t index) const;
    void Set(std::string_view key, Json item);   // turns a null value into an object
    bool Remove(std::string_view key);
    void Add(Json item);   // turns a null value into a list

    bool operator==(const Json&) const = default;

    struct Problem {
        int line = 0;
        std::string text;
    };
    // Nothing beyond 512 levels deep and nothing after the value is taken.
    static std::optional<Json> Parse(std::string_view text, Problem* problem = nullptr);
    enum class Style { Compact, Indented, Ascii };   // Ascii: all others as \uXXXX
    std::string ToText(Style style = Style::Compact) const;

private:
    // Behind pointers, so that a value stays small and the type may hold itself.
    struct ListBox {
        std::shared_ptr<JsonList> items;
        bool operator==(const ListBox& other) const;
    };
    struct ObjectBox {
        std::shared_ptr<JsonMembers> members;
        bool operator==(const ObjectBox& other) const;
    };
    JsonList& OwnItems();
    JsonMembers& OwnMembers();

    std::variant<std::monostate, bool, std::int64_t, double, std::string, ListBox, ObjectBox> value;
};

}   // namespace engine
