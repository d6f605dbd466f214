#include "backend/http_front.h"

#include <httplib.h>
#include <sys/socket.h>

#include <chrono>

#include "backend/backend.h"
#include "engine/net/form.h"

namespace korvanta::backend {

using namespace engine;

constexpr int kThreads = 64;                                    // a slow sender keeps one for as long as it may send
constexpr int kSilenceSeconds = 5;                              // between two pieces of a request
constexpr std::chrono::seconds kBodyTime{30};                   // for a whole one
constexpr std::size_t kEncodedSize = 3 * Backend::kSizeLimit;   // every byte may travel as three

HttpFront::HttpFront(Backend& backend) : backend(backend), server(std::make_unique<httplib::Server>()) {
    // The library would share a port with any other server that has it.
    server->set_socket_options([](int socket) {
        const int yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
    server->new_task_queue = [] { return new httplib::ThreadPool(kThreads); };
    server->set_read_timeout(kSilenceSeconds);
    server->set_write_timeout(kSilenceSeconds);
    server->set_keep_alive_max_count(1);   // an idle connection would keep a thread
    server->set_payload_max_length(kEncodedSize);
    server->Post(".*", [this](const httplib::Request& request, httplib::Response& response, const httplib::ContentReader& read) {
        // Read piece by piece: the library takes no long forms otherwise.
        std::string body;
        const auto started = std::chrono::steady_clock::now();
        const bool whole = read([&](const char* data, std::size_t length) {
            if (body.size() + length > kEncodedSize || std::chrono::steady_clock::now() - started > kBodyTime) return false;
            body.append(data, length);
            return true;
        });
        if (!whole) {
            response.status = 413;
            return;
        }
        HttpCall call{.post = true, .path = request.path, .fields = DecodeForm(body)};
        for (const auto& [name, value] : request.params) call.fields.emplace_back(name, value);
        const HttpReply reply = this->backend.Answer(call);
        response.status = reply.status;
        response.set_content(reply.body, "text/plain; charset=utf-8");
    });
}

HttpFront::~HttpFront() = default;

int HttpFront::Bind(const std::string& address, int port) {
    if (port == 0) return std::max(0, server->bind_to_any_port(address.c_str()));
    return server->bind_to_port(address.c_str(), port) ? port : 0;
}

void HttpFront::Run() { server->listen_after_bind(); }
void HttpFront::Stop() { server->stop(); }

}   // namespace korvanta::backend
