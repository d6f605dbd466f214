#pragma once
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

namespace korvanta {

// A text or list of the profile. Saved bytes tell an absent one from an empty one; the game treats both alike.
template <class Value> class Saved : public Value {
public:
    using Value::Value;
    Saved() = default;
    Saved(Value value) : Value(std::move(value)) {}
    static Saved Absent() {
        Saved value;
        value.absent = true;
        return value;
    }
    bool IsAbsent() const { return absent && this->empty(); }

private:
    bool absent = false;
};

using SavedText = Saved<std::string>;
template <class Item> using SavedList = Saved<std::vector<Item>>;

}   // namespace korvanta
