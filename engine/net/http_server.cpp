/*
 * Serves a handler over HTTP with libmicrohttpd, whose one thread runs the callbacks of Desk.
 * ComeOrGo makes a Caller for each new connection, Begin notes the url, Serve gathers the form
 * piece by piece, and Answer runs the handler and queues its reply. MakeRoom follows each step
 * that adds a connection or changes the bytes held, and cuts off the oldest ones beyond the
 * limits. The list of callers stays on that thread and needs no lock; the count of answers is
 * atomic because the destructor reads it from outside.
 */
#include "engine/net/http_server.h"

#include <microhttpd.h>
#include <netdb.h>
#include <sys/socket.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <thread>

namespace engine {

namespace {

constexpr std::size_t kHeadSize = 32u << 10;      // what stands before the form; the library asks the system for each larger one
constexpr int kOnTheWay = 256 << 10;              // bytes of an answer that the system takes for somebody who does not read
constexpr std::chrono::seconds kLastAnswers{1};   // may take that long

using Where = int (*)(int, sockaddr*, socklen_t*);

std::string HostOf(int socket, Where side) {
    sockaddr_storage address{};
    socklen_t size = sizeof address;
    char host[NI_MAXHOST] = "";
    side(socket, reinterpret_cast<sockaddr*>(&address), &size);
    getnameinfo(reinterpret_cast<sockaddr*>(&address), size, host, sizeof host, nullptr, 0, NI_NUMERICHOST);
    return host;
}

// One request and its answer
struct Caller {
    // A caller whose address equals that of our own end sits on this machine. The order of the
    // members matters: host has to be set before isFromHere compares it.
    explicit Caller(int socket) : socket(socket), host(HostOf(socket, getpeername)), isFromHere(host == HostOf(socket, getsockname)) {}

    const int socket;
    const std::string host;
    const bool isFromHere;
    std::string url;
    bool hasBegun = false, isAnswered = false;
    std::string content;   // the form so far, then the answer
};

}   // namespace

// What the library calls, all on its own thread
class HttpServer::Desk {
public:
    Desk(HttpHandler handler, Limits limits) : handler(std::move(handler)), limits(limits) {}
    // An answer counts from before its handler runs until its connection has ended. The daemon is
    // stopped here in the body, since that ends the remaining connections, and ComeOrGo then still
    // needs the list of callers.
    ~Desk() {
        const auto end = std::chrono::steady_clock::now() + kLastAnswers;
        while (answers > 0 && std::chrono::steady_clock::now() < end) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        if (daemon) MHD_stop_daemon(daemon);
    }

    // Leaves daemon null when the place cannot be had. The options travel as variable arguments,
    // which are not converted, so each value must already have the type that the library reads,
    // such as size_t for the memory limit.
    void Open(const addrinfo& place) {
        const unsigned flags = MHD_USE_EPOLL_INTERNAL_THREAD | (place.ai_family == AF_INET6 ? MHD_USE_DUAL_STACK : 0);
        // Somewhat more than may stay: who has to go needs a moment.
        const auto most = static_cast<unsigned>(limits.callers + 64);
        daemon = MHD_start_daemon(flags, 0, nullptr, nullptr, Serve, this, MHD_OPTION_SOCK_ADDR, place.ai_addr, MHD_OPTION_CONNECTION_LIMIT,
                                  most, MHD_OPTION_CONNECTION_TIMEOUT, limits.silence, MHD_OPTION_CONNECTION_MEMORY_LIMIT, kHeadSize,
                                  MHD_OPTION_NOTIFY_CONNECTION, ComeOrGo, this, MHD_OPTION_URI_LOG_CALLBACK, Begin, this, MHD_OPTION_END);
    }

    MHD_Daemon* daemon = nullptr;

private:
    static void ComeOrGo(void* self, MHD_Connection* connection, void** caller, MHD_ConnectionNotificationCode what) {
        auto& desk = *static_cast<Desk*>(self);
        if (what == MHD_CONNECTION_NOTIFY_STARTED) {
            const int socket = MHD_get_connection_info(connection, MHD_CONNECTION_INFO_CONNECTION_FD)->connect_fd;
            setsockopt(socket, SOL_SOCKET, SO_SNDBUF, &kOnTheWay, sizeof kOnTheWay);
            *caller = desk.callers.emplace_back(new Caller(socket));
            desk.MakeRoom();
        } else {
            // Frees the Caller at the end of this branch. If he was dismissed before, the list no
            // longer holds him and the erase finds nothing.
            const std::unique_ptr<Caller> gone(static_cast<Caller*>(*caller));
            std::erase(desk.callers, gone.get());
            desk.answers -= gone->isAnswered;
        }
    }

    // Runs before the library takes the url apart, so the escapes and the part behind "?" are
    // still there for ReadCall. What it returns is the context that Serve gets.
    static void* Begin(void*, const char* url, MHD_Connection* connection) {
        auto* caller = static_cast<Caller*>(MHD_get_connection_info(connection, MHD_CONNECTION_INFO_SOCKET_CONTEXT)->socket_context);
        caller->url = url;
        return caller;
    }

    static MHD_Result Serve(void* self, MHD_Connection* connection, const char*, const char* method, const char*, const char* sent,
                            std::size_t* size, void** context) {
        auto& desk = *static_cast<Desk*>(self);
        auto& caller = *static_cast<Caller*>(*context);
        if (!std::exchange(caller.hasBegun, true)) return MHD_YES;   // the form follows
        // The library calls once more without bytes when the form is whole, or when there is none.
        if (*size == 0) return desk.Answer(caller, std::string_view(method) == "POST", connection);
        if (caller.content.size() + *size > desk.limits.request) return MHD_NO;
        // The size of 0 left behind tells the library that all bytes were taken.
        caller.content.append(sent, std::exchange(*size, 0));
        desk.MakeRoom();
        return MHD_YES;
    }

    MHD_Result Answer(Caller& caller, bool post, MHD_Connection* connection) {
        caller.isAnswered = true;
        ++answers;
        HttpReply reply = AnswerCall(handler, ReadCall(post, caller.url, DecodeForm(caller.content)));
        caller.content = std::move(reply.body);
        MakeRoom();
        // The library does not copy the body, which therefore has to stay unchanged in the Caller
        // until the connection has ended.
        MHD_Response* response = MHD_create_response_from_buffer(caller.content.size(), caller.content.data(), MHD_RESPMEM_PERSISTENT);
        MHD_add_response_header(response, "Content-Type", "text/plain; charset=utf-8");
        MHD_add_response_header(response, "Connection", "close");   // so that nobody stays longer than he needs
        const MHD_Result result = MHD_queue_response(connection, static_cast<unsigned>(reply.status), response);
        MHD_destroy_response(response);
        return result;
    }

    // Who has been here for longest goes. Whoever sends and reads at once has left long before.
    void MakeRoom() {
        // The latest arrival is the one compared with. With a limit of 64, the 65th connection
        // from one address pushes out the oldest of them. One dismissal is enough, since each
        // arrival adds one.
        const auto isNeighbour = [&](const Caller* caller) { return !caller->isFromHere && caller->host == callers.back()->host; };
        if (std::count_if(callers.begin(), callers.end(), isNeighbour) > static_cast<std::ptrdiff_t>(limits.neighbours))
            Dismiss(std::find_if(callers.begin(), callers.end(), isNeighbour));
        std::size_t unfinished = 0;
        for (const Caller* caller : callers) unfinished += caller->content.size();
        while (callers.size() > limits.callers || unfinished > limits.unfinished) {
            unfinished -= callers.front()->content.size();
            Dismiss(callers.begin());
        }
    }

    // The Caller is not deleted here, because the library holds on to him until ComeOrGo. Serve
    // and Answer can thus go on with a caller whom MakeRoom has just dismissed.
    void Dismiss(std::vector<Caller*>::iterator caller) {
        shutdown((*caller)->socket, SHUT_RDWR);   // the library notices, and lets him go
        callers.erase(caller);
    }

    const HttpHandler handler;
    const Limits limits;
    std::vector<Caller*> callers;   // in the order they came. Each lives as long as his connection.
    std::atomic<int> answers = 0;   // that are on their way
};

HttpServer::HttpServer(const std::string& address, int port, HttpHandler handler)
    : HttpServer(address, port, std::move(handler), Limits()) {}

HttpServer::HttpServer(const std::string& address, int port, HttpHandler handler, Limits limits)
    : desk(std::make_unique<Desk>(std::move(handler), limits)) {
    const addrinfo wanted{.ai_flags = AI_PASSIVE, .ai_socktype = SOCK_STREAM};
    addrinfo* places = nullptr;
    if (getaddrinfo(address.c_str(), std::to_string(port).c_str(), &wanted, &places) != 0) return;
    // The first place that opens is kept. The list is freed only afterwards, as Open hands the
    // library a pointer into it.
    for (const addrinfo* place = places; place && !desk->daemon; place = place->ai_next) desk->Open(*place);
    freeaddrinfo(places);
}

HttpServer::~HttpServer() = default;

// Asks the library, so that a server made with port 0 reports the port it really got.
int HttpServer::Port() const { return desk->daemon ? MHD_get_daemon_info(desk->daemon, MHD_DAEMON_INFO_BIND_PORT)->port : 0; }

}   // namespace engine
