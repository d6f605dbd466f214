#include "engine/net/local_server.h"

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/net/http.h"

namespace engine {

const std::string& HttpCall::Field(std::string_view name) const {
    static const std::string none;
    for (const auto& [key, value] : fields)
        if (key == name) return value;
    return none;
}

LocalServer::LocalServer(std::string address, HttpHandler handler, float simulatedDelay)
    : address(std::move(address)), handler(std::move(handler)), simulatedDelay(simulatedDelay) {
    Http::Join(*this, this->address);
}

LocalServer::~LocalServer() {
    Http::Leave(*this);
    for (const auto& call : simulated) Answer(call.asked);
}

void LocalServer::Start(HttpExchange& exchange) {
    awaited[++lastNumber] = &exchange;
    Call call{.number = lastNumber, .asked = Read(exchange)};
    if (Clock::IsSimulated()) {
        call.dueAt = Clock::RealNow() + simulatedDelay;
        simulated.push_back(std::move(call));
        return;
    }
    const std::lock_guard lock(mutex);
    asked.push_back(std::move(call));
    if (!thread.joinable()) thread = std::jthread([this](const std::stop_token& stop) { Work(stop); });
    wake.notify_one();
}

void LocalServer::Poll() {
    std::vector<Call> ready;
    {
        const std::lock_guard lock(mutex);
        ready.swap(answered);
    }
    while (!simulated.empty() && simulated.front().dueAt <= Clock::RealNow()) {
        ready.push_back(std::move(simulated.front()));
        simulated.pop_front();
        ready.back().reply = Answer(ready.back().asked);
    }
    for (auto& call : ready) {
        const auto found = awaited.find(call.number);
        if (found == awaited.end()) continue;
        HttpExchange& exchange = *found->second;
        awaited.erase(found);
        exchange.status = call.reply.status;
        if (call.reply.body.size() > exchange.sizeLimit) exchange.error = "the answer is too large";
        else exchange.body = std::move(call.reply.body);
        exchange.done = true;
    }
}

void LocalServer::Drop(HttpExchange& exchange) {
    std::erase_if(awaited, [&](const auto& entry) { return entry.second == &exchange; });
}

HttpCall LocalServer::Read(const HttpExchange& exchange) const {
    const std::string_view below = std::string_view(exchange.url).substr(address.size());
    const auto question = below.find('?');
    HttpCall call{.post = exchange.post, .path = DecodeUrl(below.substr(0, question)), .fields = exchange.form};
    if (question != below.npos)
        for (auto& field : DecodeForm(below.substr(question + 1))) call.fields.push_back(std::move(field));
    return call;
}

HttpReply LocalServer::Answer(const HttpCall& call) const {
    try {
        return handler(call);
    } catch (const std::exception& error) {
        Log::Error("The server in this process failed at {0}: {1}", call.path, error.what());
        return {.status = 500};
    }
}

void LocalServer::Work(const std::stop_token& stop) {
    std::unique_lock lock(mutex);
    // Told to stop, it first does what is left.
    while (wake.wait(lock, stop, [this] { return !asked.empty(); })) {
        Call call = std::move(asked.front());
        asked.pop_front();
        lock.unlock();
        call.reply = Answer(call.asked);
        lock.lock();
        answered.push_back(std::move(call));
    }
}

}   // namespace engine
