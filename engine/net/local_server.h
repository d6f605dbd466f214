#pragma once
#include <condition_variable>
#include <deque>
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>

#include "engine/net/transport.h"

namespace engine {

// A request as a server sees it.
struct HttpCall {
    bool post = false;
    std::string path;   // below the server's address: "/game"
    HttpForm fields;    // of the form, or of the address behind its "?"

    const std::string& Field(std::string_view name) const;   // the first of that name; empty without one
};

struct HttpReply {
    int status = 200;
    std::string body;
};

using HttpHandler = std::function<HttpReply(const HttpCall&)>;

// What all servers do. `url` is what stands below the server's address; a handler that throws answers with status 500.
HttpCall ReadCall(bool post, std::string_view url, HttpForm form);
HttpReply AnswerCall(const HttpHandler& handler, const HttpCall& call);

// A server inside this process: while it lives, requests to its address and below reach `handler` and not the
// network. The handler runs on a thread of its own, one call at a time. On a simulated clock it answers inside
// Http::Update instead, `simulatedDelay` seconds after the request.
class LocalServer final : public HttpTransport {
public:
    LocalServer(std::string address, HttpHandler handler, float simulatedDelay = 0.05f);
    ~LocalServer() override;   // answers what was asked first: a profile sent at the last moment is kept

    void Start(HttpExchange& exchange) override;
    void Poll() override;
    void Drop(HttpExchange& exchange) override;
    bool LeavesProcess() const override { return false; }

private:
    struct Call {
        std::uint64_t number;
        HttpCall asked;
        HttpReply reply;
        double dueAt = 0;
    };
    void Work(const std::stop_token& stop);

    const std::string address;
    const HttpHandler handler;
    const float simulatedDelay;

    std::uint64_t lastNumber = 0;
    std::map<std::uint64_t, HttpExchange*> awaited;   // by their call's number
    std::deque<Call> simulated;                       // in the order in which they are due

    std::mutex mutex;   // for the two lists below, which the thread shares
    std::condition_variable_any wake;
    std::deque<Call> asked;
    std::vector<Call> answered;
    std::jthread thread;   // last, so that it ends first
};

}   // namespace engine
