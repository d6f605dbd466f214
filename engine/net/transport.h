#pragma once
#include <cstddef>
#include <cstdint>
#include <string>

#include "engine/net/form.h"

namespace engine {

// What a request asks, and what came of it.
struct HttpExchange {
    bool post = false;
    std::string url;
    HttpForm form;
    std::size_t sizeLimit = 0;   // of the body that comes back

    bool done = false;
    int status = 0;
    std::string body;
    std::string error;        // why there is no whole answer
    std::int64_t moved = 0;   // grows while bytes flow either way
};

// Carries exchanges to a server and back, without ever making a frame wait.
class HttpTransport {
public:
    virtual ~HttpTransport() = default;

    virtual void Start(HttpExchange& exchange) = 0;   // `exchange` stays in place until it is done or dropped
    virtual void Poll() = 0;                          // the only place where exchanges change
    virtual void Drop(HttpExchange& exchange) = 0;    // nobody waits for it any more
    virtual bool LeavesProcess() const = 0;
};

}   // namespace engine
