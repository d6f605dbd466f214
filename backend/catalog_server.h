#pragma once
#include <array>
#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/json.h"
#include "engine/store/database.h"

namespace korvanta::backend {

class Gifts;

// The server's date, gifts, and the shared catalogs of looks and crests. One version of these comes with the game;
// what the makers change in it, and all their other versions, is kept in the file.
class CatalogServer {
public:
    CatalogServer(engine::Database& database, const std::filesystem::path& content, Gifts& gifts, bool developer);
    std::string Answer(std::string_view operation, std::string_view data);   // the payload; throws a Refusal

private:
    enum Kind { Looks, Crests };
    using Records = std::vector<std::pair<std::string, engine::Json>>;   // by their ids, in order
    static constexpr std::int64_t kShipped = 100;

    Records All(Kind kind, std::int64_t version) const;
    engine::Json Ids(Kind kind, std::int64_t version) const;
    engine::Json Everything(Kind kind, std::int64_t version, const char* listName) const;
    engine::Json Find(Kind kind, std::int64_t version, const std::string& id) const;
    void Store(Kind kind, std::int64_t version, const std::string& id, const engine::DatabaseValue& json);   // null: it is gone
    void Replace(Kind kind, std::int64_t version, const engine::Json& list);
    std::string Versions() const;
    std::string AddVersion();
    std::string Change(std::string_view operation, std::int64_t version, std::string_view data);

    engine::Database& database;
    Gifts& gifts;
    const bool developer;
    std::array<Records, 2> shipped;
};

}   // namespace korvanta::backend
