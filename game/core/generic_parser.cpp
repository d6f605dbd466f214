/*
 * Builds a tree of tables from the parser's callbacks and answers lookups in it. Opening a group
 * hangs a new table in the current one and pushes it on a stack, assignments go to the table on
 * top, and closing pops it. The getters start from the root table, whatever group is open.
 */
#include "game/core/generic_parser.h"

#include <stdexcept>

#include "engine/base/log.h"

namespace korvanta {

// The pointer leads into the vector, so a later Set that appends may leave it dangling.
const BraceTable::Value* BraceTable::Find(std::string_view key) const {
    for (const auto& entry : entries)
        if (entry.first == key) return &entry.second;
    return nullptr;
}

void BraceTable::Set(std::string_view key, Value value) {
    for (auto& entry : entries)
        if (entry.first == key) {
            entry.second = std::move(value);
            return;
        }
    entries.emplace_back(std::string(key), std::move(value));
}

const BraceTable& GenericParser::GetValueAsDictionary(std::string_view key) const {
    const BraceTable::Value* value = data->Find(key);
    const auto* table = value ? std::get_if<std::shared_ptr<BraceTable>>(value) : nullptr;
    if (!table) throw std::out_of_range("there is no group " + std::string(key));
    return **table;
}

const BraceTable::Value* GenericParser::GetValue(std::string_view key, std::string_view val) const {
    return GetValueAsDictionary(key).Find(val);
}

// Only a missing value gives the default; a value of another kind makes std::get throw
// std::bad_variant_access.
template <class V> static V ValueOr(const BraceTable::Value* value, V otherwise) { return value ? std::get<V>(*value) : otherwise; }

std::string GenericParser::GetValueAsString(std::string_view key, std::string_view val) const {
    return ValueOr(GetValue(key, val), std::string());
}
float GenericParser::GetValueAsFloat(std::string_view key, std::string_view val) const { return ValueOr(GetValue(key, val), 0.0f); }
bool GenericParser::GetValueAsBool(std::string_view key, std::string_view val) const { return ValueOr(GetValue(key, val), false); }

void GenericParser::OnOpenGroup(const std::string& group) {
    auto table = std::make_shared<BraceTable>();
    // Parent and stack share the table, so later assignments show up in the tree. A group name
    // that comes twice keeps only the second table.
    Current().Set(group, table);
    dataStack.push_back(std::move(table));
}

void GenericParser::OnCloseGroup(const std::string&) {
    // A close too many leaves the root table in place.
    if (!dataStack.empty()) dataStack.pop_back();
}

void GenericParser::Forget() {
    Reset();
    data = std::make_shared<BraceTable>();
    // Stale groups left here would draw new values into the old tree.
    dataStack.clear();
}

// Passed as an argument, not as the format, so braces in the error text are not taken for
// placeholders.
void GenericParser::OnError(const std::string& error) { engine::Log::Error("{0}", error); }

}   // namespace korvanta
