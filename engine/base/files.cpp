#include "engine/base/files.h"

#include <fcntl.h>
#include <unistd.h>

#include <cstdlib>
#include <fstream>
#include <sstream>

#include "engine/base/log.h"

namespace engine {

namespace fs = std::filesystem;

std::optional<std::string> ReadFile(const fs::path& path) {
    std::error_code error;
    if (!fs::is_regular_file(path, error)) return std::nullopt;
    std::ifstream file(path, std::ios::binary);
    if (!file) return std::nullopt;
    std::ostringstream content;
    content << file.rdbuf();
    return std::move(content).str();
}

// What lies in the system's buffers reaches the disk; without this a rename can outlive the content.
static bool Flush(const fs::path& path, int flags) {
    const int file = open(path.c_str(), flags | O_CLOEXEC);
    if (file < 0) return false;
    const bool done = fsync(file) == 0;
    close(file);
    return done;
}

bool WriteFile(const fs::path& path, std::string_view content) {
    const fs::path beside = path.string() + ".new";
    const fs::path folder = path.has_parent_path() ? path.parent_path() : fs::path(".");
    std::error_code error;
    fs::create_directories(folder, error);
    std::ofstream file(beside, std::ios::binary | std::ios::trunc);
    file.write(content.data(), static_cast<std::streamsize>(content.size()));
    file.close();
    if (!file || !Flush(beside, O_WRONLY)) {
        fs::remove(beside, error);
        return false;
    }
    fs::rename(beside, path, error);
    if (error) return false;
    Flush(folder, O_RDONLY | O_DIRECTORY);
    return true;
}

static fs::path& Folder() {
    static fs::path folder;
    return folder;
}

const fs::path& DataFolder() {
    if (!Folder().empty()) return Folder();
    const char* data = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    if (data && fs::path(data).is_absolute()) SetDataFolder(fs::path(data) / "korvanta");
    else SetDataFolder((home ? fs::path(home) : fs::temp_directory_path()) / ".local/share/korvanta");
    return Folder();
}

void SetDataFolder(fs::path folder) {
    std::error_code error;
    fs::create_directories(folder, error);
    if (error) Log::Error("Cannot make the data folder {0}: {1}", folder.string(), error.message());
    Folder() = std::move(folder);
}

}   // namespace engine
