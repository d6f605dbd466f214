#include "backend/http_front.h"

#include <httplib.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>

#include "backend/backend.h"
#include "engine/net/form.h"

namespace korvanta::backend {

using namespace engine;

constexpr int kThreads = 64;                                    // a slow sender keeps one for as long as it may send
constexpr std::chrono::milliseconds kSilence{5000};             // between two pieces of a request or an answer
constexpr std::chrono::milliseconds kRequestTime{30'000};       // for both, whole
constexpr std::size_t kEncodedSize = 3 * Backend::kSizeLimit;   // every byte may travel as three
constexpr std::size_t kHeadSize = 64u << 10;                    // what stands before the form

// One request and its answer. The library would read a head of any length, for as long as it keeps coming.
class Connection final : public httplib::Stream {
public:
    explicit Connection(int handle) : handle(handle) {}
    ~Connection() override {
        shutdown(handle, SHUT_RDWR);
        close(handle);
    }

    bool is_readable() const override { return next < filled || Await(POLLIN); }
    bool is_writable() const override { return Await(POLLOUT); }
    ssize_t read(char* to, std::size_t size) override {
        if (next == filled) {
            if (left == 0 || !Await(POLLIN)) return -1;
            const ssize_t received = recv(handle, buffer.data(), std::min(buffer.size(), left), 0);
            if (received <= 0) return received;
            next = 0;
            filled = static_cast<std::size_t>(received);
            left -= filled;
        }
        const std::size_t taken = std::min(size, filled - next);
        std::copy_n(buffer.data() + next, taken, to);
        next += taken;
        return static_cast<ssize_t>(taken);
    }
    ssize_t write(const char* from, std::size_t size) override { return Await(POLLOUT) ? send(handle, from, size, MSG_NOSIGNAL) : -1; }
    void get_remote_ip_and_port(std::string&, int&) const override {}
    void get_local_ip_and_port(std::string&, int&) const override {}
    int socket() const override { return handle; }

private:
    bool Await(short what) const {
        const auto rest = std::chrono::duration_cast<std::chrono::milliseconds>(end - std::chrono::steady_clock::now());
        pollfd asked{.fd = handle, .events = what, .revents = 0};
        return rest.count() > 0 && poll(&asked, 1, static_cast<int>(std::min(rest, kSilence).count())) > 0;
    }

    const int handle;
    const std::chrono::steady_clock::time_point end = std::chrono::steady_clock::now() + kRequestTime;
    std::array<char, 16384> buffer;
    std::size_t next = 0, filled = 0;   // in the buffer
    std::size_t left = kHeadSize + kEncodedSize;
};

class BoundedServer final : public httplib::Server {
    bool process_and_close_socket(int handle) override {
        Connection connection(handle);
        bool closed = false;
        return process_request(connection, true, closed, nullptr);   // one each: an idle connection would keep a thread
    }
};

HttpFront::HttpFront(Backend& backend) : backend(backend), server(std::make_unique<BoundedServer>()) {
    // The library would share a port with any other server that has it.
    server->set_socket_options([](int socket) {
        const int yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
    server->new_task_queue = [] { return new httplib::ThreadPool(kThreads); };
    server->set_payload_max_length(kEncodedSize);
    server->Post(".*", [this](const httplib::Request& request, httplib::Response& response, const httplib::ContentReader& read) {
        // Read piece by piece: the library takes no long forms otherwise.
        std::string body;
        const bool whole = read([&](const char* data, std::size_t length) {
            if (body.size() + length > kEncodedSize) return false;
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
