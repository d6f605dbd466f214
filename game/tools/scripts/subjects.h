#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/base/enums.h"
#include "engine/base/text.h"
#include "engine/loop/loop.h"
#include "engine/loop/script.h"
#include "game/core/engine.h"

// What the sources behind script_commands.h share.
namespace korvanta {

using enum engine::ScriptCommandKind;
using Words = std::vector<std::string>;   // of a line, behind its first

// None where the line is shorter or says something else
inline std::optional<int> NumberAt(const Words& words, std::size_t place) {
    return place < words.size() ? ParseInteger(words[place]) : std::nullopt;
}
template <class E> std::optional<E> NameAt(const Words& words, std::size_t place) {
    return place < words.size() ? EnumFromName<E>(words[place]) : std::nullopt;
}

void AddCareerCommands();
void AddChanceCommands();
void AddChangesCommand();
void AddClubCommands();
void AddCrestCommands();
void AddMatchCommands();
void AddSavedGameCommand();
void AddScreenCommands();
void AddSurroundingsCommands();

}   // namespace korvanta
