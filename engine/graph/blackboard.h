#pragma once
#include <compare>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <variant>

#include "engine/base/maths.h"
#include "engine/scene/component.h"

namespace engine {

using SharedRecord = std::shared_ptr<void>;
using BoardValue = std::variant<std::monostate, bool, int, float, std::string, Vec3, Color, Ref<Tracked>, SharedRecord>;

// From data: bool, int, float, text, vec3, color; link and record begin as none. Reports what does not fit.
BoardValue ReadBoardValue(std::string_view name, std::string_view type, std::string_view text, const ReadContext& context);
// Truth values count as 0 and 1. None for what is no number.
std::optional<double> NumberOf(const BoardValue& value);
// Numbers of any kind compare with each other, and so do texts. All else is equal or unordered; dead and empty
// links, absent records and missing values are equal.
std::partial_ordering Compare(const BoardValue& a, const BoardValue& b);

// Named values that the tasks of a graph hand to each other. A name exists from its first writing.
class Blackboard final : public Component {
public:
    static void Describe(Fields<Blackboard>& f);

    bool Has(std::string_view name) const { return Values().contains(name); }
    const BoardValue& Get(std::string_view name) const;   // empty when there is none
    void Set(std::string_view name, BoardValue value);
    void Clear(std::string_view name);
    void Reset();   // back to the initial values
    // An initial value from a graph. What stands there already stays.
    void Declare(const std::string& name, const BoardValue& value);

    // The value as the type asked for, else the default. Numbers convert into each other.
    bool GetBool(std::string_view name, bool otherwise = false) const;
    int GetInt(std::string_view name, int otherwise = 0) const;
    float GetFloat(std::string_view name, float otherwise = 0) const;
    std::string GetText(std::string_view name, std::string_view otherwise = {}) const;
    Vec3 GetVec3(std::string_view name) const;
    Color GetColor(std::string_view name) const;
    template <class T> T* GetRef(std::string_view name) const {
        const auto* link = std::get_if<Ref<Tracked>>(&Get(name));
        return link ? dynamic_cast<T*>(link->Get()) : nullptr;
    }
    template <class T> void SetRef(std::string_view name, T* target) { Set(name, Ref<Tracked>(dynamic_cast<Tracked*>(target))); }
    // The asker must know the type, as with any name shared between tasks.
    template <class T> std::shared_ptr<T> GetRecord(std::string_view name) const {
        const auto* record = std::get_if<SharedRecord>(&Get(name));
        return record ? std::static_pointer_cast<T>(*record) : nullptr;
    }

    struct Variable {
        static void Describe(Fields<Variable>& f);
        std::string name, type = "int", value;
    };
    std::vector<Variable> initial;

private:
    using ValueMap = std::map<std::string, BoardValue, std::less<>>;
    // Filled at first use, which may be before this component's own creation.
    ValueMap& Values() const;

    ValueMap declared;
    mutable ValueMap values;
    mutable bool filled = false;
};

}   // namespace engine
