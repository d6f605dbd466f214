#pragma once
#include <memory>
#include <string>

#include "engine/base/event.h"
#include "engine/net/transport.h"

namespace engine {

// Trouble that a request meets, made for tests.
struct HttpFault {
    enum class Kind {
        None,
        Refuse,      // the server is never reached
        LoseReply,   // the server does its work, and nothing comes back
        CutReply,    // the connection breaks in the middle of the answer
    };
    Kind kind = Kind::None;
    float delay = 0;   // seconds before anything is heard
};

// A request to a server. Its answer comes in a later frame: ask IsDone, or give a callback. A request goes on
// when nobody holds it any more; only Cancel ends it early.
class HttpRequest {
public:
    using Done = Callback<const HttpRequest&>;
    static std::shared_ptr<HttpRequest> Get(std::string url, Done done = {});
    static std::shared_ptr<HttpRequest> Post(std::string url, HttpForm form, Done done = {});

    bool IsDone() const { return isDone; }
    bool Failed() const { return isDone && !exchange.error.empty(); }
    const std::string& Error() const { return exchange.error; }   // an error status of the server counts
    int Status() const { return exchange.status; }                // 0 without an answer
    const std::string& Body() const { return exchange.body; }
    void Cancel();   // done and failed at once; no callback follows

private:
    friend class Http;
    static std::shared_ptr<HttpRequest> Start(HttpExchange exchange, Done done);
    void Settle();
    void Fail(std::string error);

    HttpExchange exchange;
    Done done;
    HttpTransport* transport = nullptr;
    HttpFault fault;
    double startedAt = 0, movedAt = 0;
    std::int64_t moved = 0;
    bool isDone = false;
};

// What all requests share.
class Http {
public:
    static void Update();   // once a frame: answers arrive here and nowhere else
    static bool IsBusy();   // a server outside this process works for us, so a simulated clock must keep to real time
    // The last frame is over: lets what is under way arrive, and what its answers bring about, for that long at most.
    static void Finish(float seconds, void (*update)() = Update);

    static void SetStallLimit(float seconds);      // a request that stands still for longer has failed; 60
    static void SetSizeLimit(std::size_t bytes);   // of an answer; 8 MiB

    // The next `times` requests whose address contains `address` meet with the fault.
    static void Disturb(HttpFault fault, std::string address = {}, int times = 1);
    static void Calm();   // no further ones do

    // Transports within this process carry all requests to `address` and below while they live.
    static void Join(HttpTransport& transport, std::string address);
    static void Leave(HttpTransport& transport);
    static bool HasLocalServer();
};

}   // namespace engine
