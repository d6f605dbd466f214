#pragma once
#include <memory>
#include <string>

#include "game/core/engine.h"

namespace engine {
class LocalServer;
}

namespace korvanta {

namespace backend {
class Backend;
}

// The game's servers inside its own process, for players without another address. Their data lies beside the profile.
class BuiltInBackend {
public:
    explicit BuiltInBackend(bool letsMakersChange);   // the catalogs, and see profiles
    ~BuiltInBackend();
    std::string Address() const { return "http://built-in.korvanta"; }

private:
    std::unique_ptr<backend::Backend> backend;
    std::unique_ptr<LocalServer> server;
};

}   // namespace korvanta
