#pragma once
#include <cstddef>
#include <filesystem>
#include <functional>
#include <set>
#include <string>
#include <string_view>

#include "engine/base/json.h"

namespace korvanta::backend {

// What would cheat a player: a price that is none, an id that nothing has, a number out of bounds. The game asks it of each
// table that it loads, a shared server of those that it hands out and of its gifts. A new column is a new line in the source.

// Whether a table has a row with this id. One that nobody can read may have it.
using KnowsId = std::function<bool(std::string_view table, std::string_view id)>;
KnowsId IdsIn(const std::filesystem::path& content);   // each table is read when it is first asked for

// The places of the rows with a slip. Each slip is logged by table, row, column and what stands there.
std::set<std::size_t> FindSlips(std::string_view table, const engine::JsonList& rows, const KnowsId& knows);

// What the game leaves out of its own tables for such a row. Some count by their places or add up: the others are of no use
// without it. And a club would lose its cards, or its way through the cups, with the rows that these hang on: those stay.
enum class LeftOut { Row, Table, Nothing };
LeftOut LeftOutFor(std::string_view table);

// What is wrong with {"type", "id", "amount"}; empty for a prize that can be given.
std::string SlipInPrize(const engine::Json& prize, const KnowsId& knows);

}   // namespace korvanta::backend
