#include "engine/device/open_address.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstring>

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/device/platform.h"

namespace engine {

static std::vector<std::string> remembered;

static bool IsSafe(const std::string& address) {
    const std::string scheme = ToLower(address.substr(0, address.find(':') + 1));
    if (scheme != "https:" && scheme != "http:" && scheme != "mailto:") return false;
    // What no address may contain could mean something to the programs that pass it on.
    return std::all_of(address.begin(), address.end(), [](char c) { return c > ' ' && c < 127 && !std::strchr("\"'<>\\^`{|}", c); });
}

static bool Launch(const std::string& address) {
    static std::vector<pid_t> launched;
    std::erase_if(launched, [](pid_t process) { return waitpid(process, nullptr, WNOHANG) != 0; });

    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    for (const int output : {STDOUT_FILENO, STDERR_FILENO}) posix_spawn_file_actions_addopen(&actions, output, "/dev/null", O_WRONLY, 0);
    std::string program = "xdg-open", argument = address;
    char* const arguments[] = {program.data(), argument.data(), nullptr};
    pid_t process = 0;
    const int error = posix_spawnp(&process, program.c_str(), &actions, nullptr, arguments, environ);
    posix_spawn_file_actions_destroy(&actions);
    if (error == 0) launched.push_back(process);
    else Log::Warning("{0} cannot be started: {1}", program, std::strerror(error));
    return error == 0;
}

bool OpenAddress(const std::string& address) {
    if (!IsSafe(address)) {
        Log::Warning("This address is not opened: {0}", address);
        return false;
    }
    if (Platform::Current().hasWindow) return Launch(address);
    remembered.push_back(address);
    return true;
}

const std::vector<std::string>& RememberedAddresses() { return remembered; }

}   // namespace engine
