#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/bytes.h"

namespace engine {

std::optional<std::string> ReadFile(const std::filesystem::path& path);
// Writes beside the target and renames, so that either the old or the new content stands there, whole. Its
// folder must exist. Logs why it could not.
bool WriteFile(const std::filesystem::path& path, std::string_view content);
bool IsFileName(std::string_view name);   // and leads to no other folder

// What a program brings along: beside itself, or in the source tree it was built from.
std::filesystem::path ContentFolder(const char* program, std::filesystem::path inSources);

// Where this player's data lives: the user's data folder, unless another was named at start.
const std::filesystem::path& DataFolder();
void SetDataFolder(std::filesystem::path folder);
// For this program alone, until it ends. False when another one keeps its data there: the two would overwrite each other.
bool TakeDataFolder();
std::string DataFolderProblem();   // why nothing can be kept there: a full disk, rights that are missing. Else ""

}   // namespace engine
