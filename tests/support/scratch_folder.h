#pragma once
#include <stdlib.h>

#include <filesystem>
#include <string>

#include "engine/base/files.h"

// An empty folder, gone after the test. It is the player's data folder as long.
class ScratchFolder {
public:
    ScratchFolder() {
        std::string pattern = (std::filesystem::temp_directory_path() / "korvanta-test-XXXXXX").string();
        path = mkdtemp(pattern.data());
        engine::SetDataFolder(path);
    }
    ~ScratchFolder() { std::filesystem::remove_all(path); }
    ScratchFolder(const ScratchFolder&) = delete;
    ScratchFolder& operator=(const ScratchFolder&) = delete;

    std::filesystem::path path;
};
