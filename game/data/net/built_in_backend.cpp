#include "game/data/net/built_in_backend.h"

#include "engine/base/seam.h"
#include "engine/net/local_server.h"

namespace korvanta {

BuiltInBackend::BuiltInBackend() {
    server = std::make_unique<LocalServer>(Address(), [](const HttpCall&) {
        SEAM("answer from the game's own backend");
        return HttpReply{.status = 503};
    });
}

BuiltInBackend::~BuiltInBackend() = default;

}   // namespace korvanta
