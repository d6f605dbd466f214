/*
 * Reads and replaces whole files through POSIX calls, and chooses, makes and checks the folder for
 * the user's data. Descriptor closes what it opens; the lock file bypasses it, since the lock must
 * outlive the function that takes it. DataFolder settles the path and makes the folder at first
 * use, and the lock and the trial write both go through it. A call to SetDataFolder belongs before
 * TakeDataFolder, because the lock covers only the folder named at that moment.
 */
#include "engine/base/files.h"

#include <fcntl.h>
#include <pwd.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <utility>

#include "engine/base/log.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

class Descriptor {
public:
    Descriptor(const fs::path& path, int flags) : id(open(path.c_str(), flags | O_CLOEXEC, 0666)) {}
    ~Descriptor() { Close(); }
    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;

    explicit operator bool() const { return id >= 0; }
    int Id() const { return id; }
    // The id is given up before the call, so the destructor cannot close the same number again
    // after the system has handed it to another file. False also when nothing was open.
    bool Close() {   // some disks report a failed write only here
        const int closing = std::exchange(id, -1);
        return closing >= 0 && close(closing) == 0;
    }

private:
    int id;
};

bool WriteAll(int file, std::string_view content) {
    while (!content.empty()) {
        const ssize_t written = write(file, content.data(), content.size());
        if (written < 0 && errno != EINTR) return false;
        // An interrupted write counts as zero bytes and is tried again. After a short one only the
        // rest remains: if 4 of 10 bytes went out, the next round offers 6.
        content.remove_prefix(static_cast<std::size_t>(std::max<ssize_t>(written, 0)));
    }
    return true;
}

fs::path HomeFolder() {
    const char* home = std::getenv("HOME");
    if (home && *home) return home;
    const passwd* user = getpwuid(getuid());
    return user ? user->pw_dir : "/";
}

fs::path UsersDataFolder() {
    const char* shared = std::getenv("XDG_DATA_HOME");
    // A relative XDG_DATA_HOME is passed over, as the folder would then depend on where the
    // program was started.
    return (shared && *shared == '/' ? fs::path(shared) : HomeFolder() / ".local/share") / "korvanta";
}

// Not destroyed at exit: what saves last may still ask for it.
fs::path& dataFolder = *new fs::path;
bool dataFolderMade = false;

}   // namespace

std::optional<std::string> ReadFile(const fs::path& path) {
    const Descriptor file(path, O_RDONLY);
    if (!file) return std::nullopt;
    std::string content;
    std::size_t size = 0;
    while (true) {
        // Grows only when full: a file of 100 KiB fills the first 64 KiB, gets room for 128, and
        // is cut to 100 after a read returns 0. An empty file gives an empty string, not nullopt.
        if (size == content.size()) content.resize(std::max<std::size_t>(2 * size, 64 << 10));
        const ssize_t count = read(file.Id(), content.data() + size, content.size() - size);
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) return std::nullopt;
        if (count == 0) break;
        size += static_cast<std::size_t>(count);
    }
    content.resize(size);
    content.shrink_to_fit();
    return content;
}

bool IsFileName(std::string_view name) {
    // Without the cast, the bytes of non-ASCII UTF-8 letters would be negative where char is
    // signed, and would be refused as control characters.
    const auto isSafe = [](char c) { return static_cast<unsigned char>(c) >= ' ' && c != '/' && c != '\\' && c != ':'; };
    return !name.empty() && std::ranges::all_of(name, isSafe) && name.find("..") == std::string_view::npos;
}

bool WriteFile(const fs::path& path, std::string_view content) {
    // A name of its own for each call, so that two writers never mix their halves.
    static std::atomic<int> calls = 0;
    // Process 4711 writes "a.json" first as "a.json.4711-1.new". It lies in the same folder
    // because rename cannot cross file systems, and TakeDataFolder knows leftovers by the ending.
    fs::path fresh = path;
    fresh += "." + std::to_string(getpid()) + "-" + std::to_string(++calls) + ".new";

    Descriptor file(fresh, O_WRONLY | O_CREAT | O_TRUNC);
    // The content must be on the disk before the rename, or a crash could leave the new name on an
    // incomplete file. The chain stops at its first failure, and errno is read before unlink can
    // change it.
    const bool replaced =
        file && WriteAll(file.Id(), content) && fsync(file.Id()) == 0 && file.Close() && rename(fresh.c_str(), path.c_str()) == 0;
    if (!replaced) {
        Log::Error("Cannot write {0}: {1}", path.string(), std::strerror(errno));
        unlink(fresh.c_str());
        return false;
    }
    // The new name itself must reach the disk too.
    const Descriptor folder(path.has_parent_path() ? path.parent_path() : ".", O_RDONLY | O_DIRECTORY);
    return folder && fsync(folder.Id()) == 0;
}

fs::path ContentFolder(const char* program, fs::path inSources) {
    std::error_code error;
    const auto beside = fs::canonical(program, error).parent_path() / "content";
    return fs::is_directory(beside, error) ? beside : inSources;
}

const fs::path& DataFolder() {
    if (dataFolder.empty()) dataFolder = UsersDataFolder();
    if (!dataFolderMade) {
        std::error_code error;
        fs::create_directories(dataFolder, error);
        if (error) Log::Error("Cannot make the data folder {0}: {1}", dataFolder.string(), error.message());
        // Set after a failure too, so that the error is logged once and not at each call.
        dataFolderMade = true;
    }
    return dataFolder;
}

bool TakeDataFolder() {
    const int file = open((DataFolder() / ".lock").c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0666);
    // Only a lock held elsewhere gives false. If the file cannot be opened or the disk has no
    // locks, the program may go on, but without the cleaning below, which relies on being alone.
    if (file < 0 || flock(file, LOCK_EX | LOCK_NB) != 0) {
        const bool taken = file >= 0 && errno == EWOULDBLOCK;   // some disks know no locks
        if (file >= 0) close(file);
        return !taken;
    }
    // Nobody else writes here: these are halves that a killed program has left.
    std::error_code error;
    for (const auto& entry : fs::directory_iterator(DataFolder(), error))
        if (entry.path().extension() == ".new") fs::remove(entry.path(), error);
    return true;   // the system opens it again when the program ends, however that comes
}

std::string DataFolderProblem() {
    const fs::path& folder = DataFolder();
    const fs::path trial = folder / (".trial-" + std::to_string(getpid()));
    Descriptor file(trial, O_WRONLY | O_CREAT | O_TRUNC);
    // An empty file could still be made on a full disk, so 256 KiB are really written and synced.
    const bool takes = file && WriteAll(file.Id(), std::string(256 << 10, '\0')) && fsync(file.Id()) == 0 && file.Close();
    const std::string reason = takes ? "" : folder.string() + ": " + std::strerror(errno);
    unlink(trial.c_str());
    if (!takes) return reason;
    std::error_code error;
    for (const auto& entry : fs::directory_iterator(folder, error))
        if (entry.is_regular_file(error) && access(entry.path().c_str(), R_OK | W_OK) != 0)
            return entry.path().string() + ": " + std::strerror(errno);
    return "";
}

void SetDataFolder(fs::path folder) {
    // Whole, since the working folder may change later. None stands for the user's own.
    dataFolder = folder.empty() ? fs::path() : fs::absolute(folder);
    dataFolderMade = false;
}

}   // namespace engine
