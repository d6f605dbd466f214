#pragma once
#include <cstddef>
#include <memory>
#include <string>

#include "engine/net/local_server.h"

namespace engine {

// A handler on the network, for as long as this object lives. It runs on a thread of its own, one call at a time.
// Who sends or reads slowly keeps nobody waiting, and has to go when there are too many like him.
class HttpServer {
public:
    struct Limits {
        std::size_t callers = 512;            // at once
        std::size_t neighbours = 64;          // from one address; but this machine's own, from which a proxy calls for everybody
        std::size_t request = 3u << 20;       // bytes of a form, as it travels
        std::size_t unfinished = 64u << 20;   // of all forms that are not whole and all answers that are not read
        unsigned silence = 5;                 // seconds without a byte
    };
    HttpServer(const std::string& address, int port, HttpHandler handler);   // port 0: any free one
    HttpServer(const std::string& address, int port, HttpHandler handler, Limits limits);
    ~HttpServer();   // lets what is being answered arrive

    int Port() const;   // 0 when the address cannot be had

private:
    class Desk;
    std::unique_ptr<Desk> desk;
};

}   // namespace engine
