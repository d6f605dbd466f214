/*
 * Starts a program found on the PATH with its output thrown away, and does not wait for it to end.
 */
#include "engine/device/launch.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstring>

#include "engine/base/log.h"

namespace engine {

bool Launch(std::string program, std::vector<std::string> arguments) {
    static std::vector<pid_t> launched;
    // Collects children that have ended, which would otherwise stay as zombies while the game
    // runs. waitpid gives 0 for one that still runs, and that one is kept.
    std::erase_if(launched, [](pid_t process) { return waitpid(process, nullptr, WNOHANG) != 0; });

    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    for (const int output : {STDOUT_FILENO, STDERR_FILENO}) posix_spawn_file_actions_addopen(&actions, output, "/dev/null", O_WRONLY, 0);
    std::vector<char*> words{program.data()};
    for (auto& argument : arguments) words.push_back(argument.data());
    words.push_back(nullptr);
    pid_t process = 0;
    // The error is the returned number itself, not errno.
    const int error = posix_spawnp(&process, program.c_str(), &actions, nullptr, words.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    if (error == 0) launched.push_back(process);
    else Log::Warning("{0} cannot be started: {1}", program, std::strerror(error));
    return error == 0;
}

}   // namespace engine
