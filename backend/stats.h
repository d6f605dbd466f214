#pragma once
#include <string>

#include "engine/store/database.h"

namespace korvanta::backend {

// Counts how the game is used. Each installation has a number of its own.
class Stats {
public:
    explicit Stats(engine::Database& database);
    std::string NewUser();   // the answer's JSON
    std::string Update(const std::string& request);

private:
    enum Status { Error = 0, Ok = 1, ErrorInvalidStatUserId = 2 };
    Status Keep(const std::string& request);

    engine::Database& database;
};

}   // namespace korvanta::backend
