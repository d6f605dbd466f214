#pragma once
#include <filesystem>
#include <memory>
#include <mutex>

#include "engine/net/local_server.h"

namespace engine {
class Database;
}

namespace korvanta::backend {

class CatalogServer;
class GameBatches;
class Gifts;
class Stats;
class UserData;

struct Settings {
    std::filesystem::path data;      // the file that keeps everything; its folder must exist
    std::filesystem::path content;   // the game's content folder: tables, looks and gifts come from there
    // Lets the makers' tools change the shared catalogs and read any player's profile.
    bool developer = false;
    bool shared = false;         // by several players: whoever runs it is told at the start what is wrong with the tables
    std::uint64_t reserve = 0;   // bytes of the disk that new players leave free, beside what the known ones may still need
};

// The game's servers: tables and user queries in batches, looks, gifts, the profiles' copies, usage statistics.
// The same answers inside the game's process and over HTTP; any thread may ask.
class Backend {
public:
    static constexpr std::size_t kSizeLimit = 1u << 20;   // of a request

    explicit Backend(Settings settings);   // opens its file at the first request
    ~Backend();

    engine::HttpReply Answer(const engine::HttpCall& call);
    void TidyUp();   // now and then, where strangers may ask

private:
    void Open();
    void Close();
    std::string Route(const engine::HttpCall& call);

    const Settings settings;
    std::mutex mutex;   // for all that follows
    std::unique_ptr<engine::Database> database;
    std::unique_ptr<Gifts> gifts;
    std::unique_ptr<CatalogServer> catalog;
    std::unique_ptr<GameBatches> batches;
    std::unique_ptr<UserData> userData;
    std::unique_ptr<Stats> stats;
};

}   // namespace korvanta::backend
