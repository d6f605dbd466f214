#include <pthread.h>
#include <signal.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <string>
#include <thread>
#include <vector>

#include "backend/backend.h"
#include "backend/http_front.h"
#include "engine/base/files.h"
#include "engine/base/text.h"

namespace {

const char* const kUsage =
    "The game's servers for several players, over HTTP.\n"
    "\n"
    "  --address ADDRESS  to listen on; 127.0.0.1, which other machines cannot reach\n"
    "  --port PORT        8888\n"
    "  --data FILE        keeps everything; backend.db in the player's data folder\n"
    "  --content FOLDER   the game's content\n"
    "  --developer        lets the makers' tools change the catalogs and read any player's profile\n";

bool IsPort(const std::string& text) {
    const auto number = engine::ParseInteger(text);
    return number && *number >= 0 && *number <= 65535;
}

}   // namespace

int main(int count, char** words) {
    using namespace korvanta::backend;
    Settings settings{.data = engine::DataFolder() / "backend.db", .content = engine::ContentFolder(words[0], KORVANTA_CONTENT)};
    std::string address = "127.0.0.1";
    int port = 8888;
    const std::vector<std::string> arguments(words + 1, words + count);
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string& name = arguments[i];
        const bool hasValue = i + 1 < arguments.size();
        if (name == "--developer") settings.developer = true;
        else if (name == "--address" && hasValue) address = arguments[++i];
        else if (name == "--port" && hasValue && IsPort(arguments[i + 1])) port = std::atoi(arguments[++i].c_str());
        else if (name == "--data" && hasValue) settings.data = arguments[++i];
        else if (name == "--content" && hasValue) settings.content = arguments[++i];
        else {
            std::fputs(kUsage, name == "--help" ? stdout : stderr);
            return name == "--help" ? 0 : 2;
        }
    }

    // Whoever ends it waits until the requests under way are answered.
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);

    Backend backend(settings);
    if (backend.Answer({.path = "/"}).status == 500) {   // the first request opens the file
        std::fprintf(stderr, "Nothing can be kept in %s\n", settings.data.c_str());
        return 1;
    }
    HttpFront front(backend);
    port = front.Bind(address, port);
    if (port == 0) {
        std::fprintf(stderr, "%s cannot be listened on.\n", address.c_str());
        return 1;
    }
    std::printf("The game's servers answer at http://%s:%d\n", address.c_str(), port);
    std::fflush(stdout);
    std::thread listener([&front] { front.Run(); });
    int signal = 0;
    sigwait(&ends, &signal);
    front.Stop();
    listener.join();
}
