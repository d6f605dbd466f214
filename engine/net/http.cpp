/*
 * Keeps the list of running requests and brings their answers back once a frame. Start hands an
 * exchange to a transport: a local one whose address fits, or else the one CurlTransport, made
 * when first needed. Update lets the transports fill in their exchanges, has Settle decide which
 * requests have ended, calls back, and takes those off the list. The list shares ownership, which
 * keeps an exchange in place while a transport points at it.
 */
#include "engine/net/http.h"

#include <chrono>
#include <thread>

#include "engine/base/clock.h"
#include "engine/base/guard.h"
#include "engine/net/curl_transport.h"

namespace engine {

namespace {

struct LocalAddress {
    std::string address;
    HttpTransport* transport;
};

struct Disturbance {
    HttpFault fault;
    std::string address;
    int times;
};

struct Shared {
    std::vector<std::shared_ptr<HttpRequest>> open;   // in the order of their start
    std::vector<LocalAddress> local;
    std::unique_ptr<CurlTransport> curl;
    std::vector<Disturbance> disturbances;
    float stallLimit = 60;
    std::size_t sizeLimit = 8u << 20;
};

// Not destroyed at exit: servers of this process may end later.
Shared& All() {
    static auto* shared = new Shared;
    return *shared;
}

// The match must end at a border of the path: an address that ends in "/api" covers "/api/x" and
// "/api?x=1", but not "/apis".
bool IsBelow(std::string_view url, std::string_view address) {
    if (!url.starts_with(address)) return false;
    url.remove_prefix(address.size());
    return url.empty() || url.front() == '/' || url.front() == '?';
}

// Of several local transports that fit, the one that joined first gets the request.
HttpTransport& TransportFor(std::string_view url) {
    for (const auto& local : All().local)
        if (IsBelow(url, local.address)) return *local.transport;
    if (!All().curl) All().curl = std::make_unique<CurlTransport>();
    return *All().curl;
}

// Only the first entry that fits is used and counted down, so faults for the same address are met
// in the order they were set. An empty address fits every url.
HttpFault TakeFault(std::string_view url) {
    auto& disturbances = All().disturbances;
    for (auto it = disturbances.begin(); it != disturbances.end(); ++it) {
        if (url.find(it->address) == url.npos) continue;
        const HttpFault fault = it->fault;
        if (--it->times == 0) disturbances.erase(it);
        return fault;
    }
    return {};
}

}   // namespace

std::shared_ptr<HttpRequest> HttpRequest::Get(std::string url, Done done) { return Start({.url = std::move(url)}, std::move(done)); }

std::shared_ptr<HttpRequest> HttpRequest::Post(std::string url, HttpForm form, Done done) {
    return Start({.post = true, .url = std::move(url), .form = std::move(form)}, std::move(done));
}

std::shared_ptr<HttpRequest> HttpRequest::Start(HttpExchange exchange, Done done) {
    auto request = std::make_shared<HttpRequest>();
    request->exchange = std::move(exchange);
    request->exchange.sizeLimit = All().sizeLimit;
    request->done = std::move(done);
    request->startedAt = request->movedAt = Clock::RealNow();
    request->fault = TakeFault(request->exchange.url);
    // A refused request gets no transport, and Settle reports the failure later. With the other
    // kinds the request does go out, so the server still does its work.
    if (request->fault.kind != HttpFault::Kind::Refuse) {
        request->transport = &TransportFor(request->exchange.url);
        request->transport->Start(request->exchange);
    }
    All().open.push_back(request);
    return request;
}

void HttpRequest::Cancel() {
    if (isDone) return;
    done = {};
    Fail("cancelled");
}

// A transport that has not finished still points at the exchange and must let go of it first. One
// that has finished, or has left, is not called.
void HttpRequest::Fail(std::string error) {
    if (transport && !exchange.done) transport->Drop(exchange);
    exchange.error = std::move(error);
    exchange.status = 0;
    exchange.body.clear();   // half an answer is none
    isDone = true;
}

// The stall clock starts anew whenever bytes have moved, so a long answer that keeps flowing does
// not time out. A delay does not stop that clock: with a delay of 90 seconds and a limit of 60,
// even an answer that came at once ends as timed out.
void HttpRequest::Settle() {
    const double now = Clock::RealNow();
    if (exchange.moved != moved) {
        moved = exchange.moved;
        movedAt = now;
    }
    const bool silent = now < startedAt + fault.delay;
    if (fault.kind == HttpFault::Kind::Refuse) {
        if (!silent) Fail("connection refused");
    } else if (exchange.done && !silent && fault.kind != HttpFault::Kind::LoseReply) {
        if (fault.kind == HttpFault::Kind::CutReply) return Fail("the connection broke in the middle of the answer");
        if (!exchange.error.empty()) return Fail(exchange.error);
        // Unlike Fail, this keeps status and body, so that the caller can read what the server
        // said.
        if (exchange.status >= 400) exchange.error = Format("the server answered with status {0}", exchange.status);
        isDone = true;
    } else if (now - movedAt > All().stallLimit) {
        // A lost reply ends here too, as its finished exchange is passed over above.
        Fail("timed out");
    }
}

void Http::Update() {
    auto& all = All();
    for (const auto& local : all.local) local.transport->Poll();
    if (all.curl) all.curl->Poll();

    // Callbacks may start requests, whose answers wait for the next frame, and cancel others.
    const auto current = all.open;
    for (const auto& request : current) {
        if (request->isDone) continue;
        request->Settle();
        if (request->isDone) Guard("The receiver of an answer", [&] { request->done(*request); });
    }
    std::erase_if(all.open, [](const auto& request) { return request->isDone; });
}

bool Http::IsBusy() {
    return std::any_of(All().open.begin(), All().open.end(), [](const auto& request) {
        return request->transport && request->transport->LeavesProcess() && !request->exchange.done && !request->isDone;
    });
}

void Http::Finish(float seconds, void (*update)()) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<float>(seconds);
    for (update(); IsBusy() && std::chrono::steady_clock::now() < end; update()) std::this_thread::sleep_for(std::chrono::milliseconds(2));
}

void Http::SetStallLimit(float seconds) { All().stallLimit = seconds; }
void Http::SetSizeLimit(std::size_t bytes) { All().sizeLimit = bytes; }

void Http::Disturb(HttpFault fault, std::string address, int times) { All().disturbances.push_back({fault, std::move(address), times}); }
void Http::Calm() { All().disturbances.clear(); }

void Http::Join(HttpTransport& transport, std::string address) { All().local.push_back({std::move(address), &transport}); }

// Requests that still wait are marked done here, so that the next Settle fails them without
// calling Drop on a transport that has left.
void Http::Leave(HttpTransport& transport) {
    std::erase_if(All().local, [&](const LocalAddress& local) { return local.transport == &transport; });
    for (const auto& request : All().open) {
        if (request->transport != &transport || request->exchange.done) continue;
        request->exchange.done = true;
        request->exchange.error = "the server has gone";
    }
}

bool Http::HasLocalServer() { return !All().local.empty(); }

}   // namespace engine
