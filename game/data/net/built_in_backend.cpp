/*
 * Runs the game's backend inside this process: a local server takes the calls to one fixed address
 * and hands each to the backend, whose answer goes back to the caller.
 */
#include "game/data/net/built_in_backend.h"

#include "backend/backend.h"
#include "engine/base/files.h"
#include "engine/net/local_server.h"
#include "engine/scene/resources.h"

namespace korvanta {

// The server's handler uses the backend through this object, so the backend is made first and, as
// members die in reverse order, destroyed last.
BuiltInBackend::BuiltInBackend(bool letsMakersChange)
    : backend(std::make_unique<backend::Backend>(
          backend::Settings{.data = DataFolder() / "backend.db", .content = Resources::Root(), .developer = letsMakersChange})),
      server(std::make_unique<LocalServer>(Address(), [this](const HttpCall& call) { return backend->Answer(call); })) {}

// Defined here, where both owned types are complete; the header only declares them, and unique_ptr
// cannot delete an incomplete type.
BuiltInBackend::~BuiltInBackend() = default;

}   // namespace korvanta
