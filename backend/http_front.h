#pragma once
#include <memory>
#include <string>

namespace httplib {
class Server;
}

namespace korvanta::backend {

class Backend;

// The backend on the network. Slow or endless senders are cut off, and do not keep the others waiting.
class HttpFront {
public:
    explicit HttpFront(Backend& backend);
    ~HttpFront();

    // The port it listens on, for 0 a free one; 0 when the address cannot be had.
    int Bind(const std::string& address, int port);
    void Run();    // until Stop
    void Stop();   // from any thread

private:
    Backend& backend;
    std::unique_ptr<httplib::Server> server;
};

}   // namespace korvanta::backend
