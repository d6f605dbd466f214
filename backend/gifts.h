#pragma once
#include <filesystem>
#include <string>

#include "engine/base/json.h"
#include "engine/store/database.h"

namespace korvanta::backend {

// Gift codes, and gifts that wait for every player at the start. Which there are stands in the content file
// "Server/gifts"; one with a mistake is named in the log and not given. Who has had a code is remembered.
class Gifts {
public:
    Gifts(engine::Database& database, const std::filesystem::path& content);

    engine::Json ForStart() const;
    // What a code gives, or why it gives nothing. `player` may be empty: then only the code's own limit counts.
    engine::Json Redeem(const std::string& code, const std::string& player);

private:
    engine::Database& database;
    engine::JsonList codes, forStart;
};

}   // namespace korvanta::backend
