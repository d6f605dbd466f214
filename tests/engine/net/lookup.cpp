#include <dlfcn.h>
#include <netdb.h>

#include <condition_variable>
#include <mutex>

#include "engine/net/http.h"
#include "tests/support/engine_test.h"

namespace {

// A name server that says nothing for as long as the test likes.
std::mutex mutex;
std::condition_variable changed;
bool isAsked = false, answers = false;

}   // namespace

// In place of the system's, for everybody in this program.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints, addrinfo** found) {
    if (name && std::string_view(name) == "silent.test") {
        std::unique_lock lock(mutex);
        isAsked = true;
        changed.notify_all();
        changed.wait(lock, [] { return answers; });
        return EAI_AGAIN;
    }
    static const auto system = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    return system(name, service, hints, found);
}

namespace engine {

using Lookup = EngineTest;

TEST_F(Lookup, ARequestCanBeGivenUpWhileItsServerIsLookedUp) {
    const auto request = HttpRequest::Get("http://silent.test/", [](const HttpRequest&) { ADD_FAILURE() << "nobody waits any more"; });
    for (bool asked = false; !asked;) {
        Http::Update();
        const std::lock_guard lock(mutex);
        asked = isAsked;
    }
    request->Cancel();   // would wait here for the answer
    EXPECT_TRUE(request->IsDone());
    EXPECT_FALSE(Http::IsBusy());
    {
        const std::lock_guard lock(mutex);
        answers = true;
        changed.notify_all();
    }
    for (int i = 0; i < 100; ++i) Http::Update();
}

}   // namespace engine
