#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "game/core/parser_base.h"

namespace korvanta {

// Named values and nested tables, in the order in which they came.
struct BraceTable {
    using Value = std::variant<std::string, float, bool, std::shared_ptr<BraceTable>>;
    std::vector<std::pair<std::string, Value>> entries;

    const Value* Find(std::string_view key) const;
    void Set(std::string_view key, Value value);   // replaces an earlier one
};

// Reads any text of the brace syntax into tables. The getters look one level down: a group at the top, a value in it.
class GenericParser : public ParserBase {
public:
    const BraceTable& GetData() const { return *data; }
    const BraceTable& GetValueAsDictionary(std::string_view key) const;   // throws when there is no such group
    const BraceTable::Value* GetValue(std::string_view key, std::string_view val) const;
    std::string GetValueAsString(std::string_view key, std::string_view val) const;   // these throw for another kind
    float GetValueAsFloat(std::string_view key, std::string_view val) const;
    bool GetValueAsBool(std::string_view key, std::string_view val) const;

protected:
    void OnOpenGroup(const std::string& group) override;
    void OnCloseGroup(const std::string& group) override;
    void OnAssign(const std::string& varName, bool value) override { Current().Set(varName, value); }
    void OnAssign(const std::string& varName, const std::string& value) override { Current().Set(varName, value); }
    void OnAssign(const std::string& varName, float value) override { Current().Set(varName, value); }
    void OnError(const std::string& error) override;
    void Forget();   // all that was read

private:
    BraceTable& Current() { return dataStack.empty() ? *data : *dataStack.back(); }
    std::shared_ptr<BraceTable> data = std::make_shared<BraceTable>();
    std::vector<std::shared_ptr<BraceTable>> dataStack;   // the open groups
};

}   // namespace korvanta
