/*
 * Answers requests inside the process by running a handler, and hands the replies back in Poll.
 * Start copies what the handler needs into a numbered Call, so the worker thread touches no
 * exchange. On a real clock the Call goes through asked, Work and answered, with the mutex held
 * only around those lists. On a simulated clock it waits until Poll finds it due and runs the
 * handler itself.
 */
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

// The form's fields come first, so Field prefers them to fields of the same name behind the "?".
// From "/game?op=load" come the path "/game" and the field op with "load".
HttpCall ReadCall(bool post, std::string_view url, HttpForm form) {
    const auto question = url.find('?');
    HttpCall call{.post = post, .path = DecodeUrl(url.substr(0, question)), .fields = std::move(form)};
    if (question != url.npos)
        for (auto& field : DecodeForm(url.substr(question + 1))) call.fields.push_back(std::move(field));
    return call;
}

HttpReply AnswerCall(const HttpHandler& handler, const HttpCall& call) {
    try {
        return handler(call);
    } catch (const std::exception& error) {
        Log::Error("The server failed at {0}: {1}", call.path, error.what());
        return {.status = 500};
    }
}

LocalServer::LocalServer(std::string address, HttpHandler handler, float simulatedDelay)
    : address(std::move(address)), handler(std::move(handler)), simulatedDelay(simulatedDelay) {
    Http::Join(*this, this->address);
}

// Leave comes first, so that waiting requests end with an error and no new ones are sent here. The
// simulated calls are then run for their effects alone, and their replies go nowhere.
LocalServer::~LocalServer() {
    Http::Leave(*this);
    for (const auto& call : simulated) AnswerCall(handler, call.asked);
}

void LocalServer::Start(HttpExchange& exchange) {
    awaited[++lastNumber] = &exchange;
    Call call{.number = lastNumber, .asked = ReadCall(exchange.post, std::string_view(exchange.url).substr(address.size()), exchange.form)};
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
        ready.back().reply = AnswerCall(handler, ready.back().asked);
    }
    for (auto& call : ready) {
        const auto found = awaited.find(call.number);
        // Dropped in the meantime. The handler has run all the same, and since numbers are not
        // used twice, its reply cannot reach a later request.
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

void LocalServer::Work(const std::stop_token& stop) {
    std::unique_lock lock(mutex);
    // Told to stop, it first does what is left.
    while (wake.wait(lock, stop, [this] { return !asked.empty(); })) {
        Call call = std::move(asked.front());
        asked.pop_front();
        // The handler runs without the lock, so that Start and Poll do not make a frame wait for
        // it.
        lock.unlock();
        call.reply = AnswerCall(handler, call.asked);
        lock.lock();
        answered.push_back(std::move(call));
    }
}

}   // namespace engine
