#pragma once
#include <cstdint>
#include <string>
#include <unordered_map>

#include "engine/base/json.h"
#include "game/core/engine.h"

namespace korvanta {

// The server's word on which copy of a table is current.
struct MasterListVersionData {
    std::string id;
    std::int32_t version = 0, revision = 0;

    static MasterListVersionData FromJson(const Json& item);
};

}   // namespace korvanta
