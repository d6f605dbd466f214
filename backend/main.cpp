#include <malloc.h>
#include <pthread.h>
#include <signal.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <string>
#include <vector>

#include "backend/backend.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/net/http_server.h"

namespace {

using namespace engine;
using namespace korvanta::backend;

const char* const kUsage =
    "The game's servers for several players, over HTTP.\n"
    "\n"
    "  --address ADDRESS  to listen on; 127.0.0.1, which other machines cannot reach.\n"
    "                     On a network that others use, put an HTTPS proxy in front.\n"
    "  --port PORT        8888\n"
    "  --data FILE        keeps everything; backend.db in the player's data folder\n"
    "  --content FOLDER   the game's content\n"
    "  --developer        lets the makers' tools change the catalogs and read any player's profile\n"
    "\n"
    "backend/README.md tells how to give gifts, and how to back up the players' clubs.\n";

struct Options {
    Settings settings;
    std::string address = "127.0.0.1";
    int port = 8888;
};

// Answers what it does not understand.
std::string Read(const std::vector<std::string>& arguments, Options& options) {
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string& name = arguments[i];
        if (name == "--developer") {
            options.settings.developer = true;
            continue;
        }
        if (++i == arguments.size()) return name;
        const std::string& value = arguments[i];
        const auto port = ParseInteger(value);
        if (name == "--address") options.address = value;
        else if (name == "--port" && port && *port >= 0 && *port <= 65535) options.port = static_cast<int>(*port);
        else if (name == "--data") options.settings.data = value;
        else if (name == "--content") options.settings.content = value;
        else return name == "--port" ? name + " " + value : name;
    }
    return "";
}

// Who reads the log the next day wants to know when it was.
void LogWithTime() {
    Log::SetQuiet(true);
    Log::Listen([](const LogLine& line) {
        const char* mark = line.level == LogLevel::Error ? "error: " : line.level == LogLevel::Warning ? "warning: " : "";
        std::fprintf(stderr, "%s %s%s\n", Clock::LocalNow().ToText("yyyy-MM-dd HH:mm:ss").c_str(), mark, line.text.c_str());
    });
}

// What ends the server in good order, so also a closed terminal; but whoever used nohup wants it to go on.
sigset_t EndingSignals() {
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    struct sigaction hangUp;
    sigaction(SIGHUP, nullptr, &hangUp);
    if (hangUp.sa_handler != SIG_IGN) sigaddset(&ends, SIGHUP);
    return ends;
}

}   // namespace

int main(int count, char** words) {
    Options options{.settings = {.data = DataFolder() / "backend.db",
                                 .content = ContentFolder(words[0], KORVANTA_CONTENT),
                                 .shared = true,
                                 .reserve = 1u << 30}};
    const std::vector<std::string> arguments(words + 1, words + count);
    if (std::find(arguments.begin(), arguments.end(), "--help") != arguments.end()) return std::fputs(kUsage, stdout) < 0;
    if (const std::string unknown = Read(arguments, options); !unknown.empty()) {
        std::fprintf(stderr, "%s: not understood\n\n%s", unknown.c_str(), kUsage);
        return 2;
    }

    // Large answers come and go. To ask the system for the memory of each costs twenty times as much as they do.
    mallopt(M_MMAP_THRESHOLD, 16 << 20);
    mallopt(M_TRIM_THRESHOLD, 64 << 20);

    const sigset_t ends = EndingSignals();
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);
    LogWithTime();

    Backend backend(options.settings);
    if (backend.Answer({.path = "/"}).status == 500) {   // the first request opens the file
        std::fprintf(stderr, "Nothing can be kept in %s\n", options.settings.data.c_str());
        return 1;
    }
    const char* const address = options.address.c_str();
    const HttpServer server(address, options.port,
                            [&](const HttpCall& call) { return call.post ? backend.Answer(call) : HttpReply{.status = 404}; });
    if (server.Port() == 0) {
        std::fprintf(stderr, "Port %d of %s cannot be had: another program has it, or it is not this machine's address.\n", options.port,
                     address);
        return 1;
    }
    std::printf("The game's servers answer at http://%s:%d\n", address, server.Port());
    std::fflush(stdout);
    constexpr timespec kMinute{.tv_sec = 60, .tv_nsec = 0};
    while (sigtimedwait(&ends, nullptr, &kMinute) < 0) backend.TidyUp();
}
