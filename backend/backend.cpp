/*
 * Answers requests by their path and owns the parts that do the work. Answer measures a request,
 * takes the lock, opens what is not open yet and lets Route pick the part; a Refusal becomes an
 * [err] body, a database failure status 500. Open and Close take no lock themselves, so their
 * callers must hold the mutex.
 */
#include "backend/backend.h"

#include "backend/catalog_server.h"
#include "backend/envelope.h"
#include "backend/game_batches.h"
#include "backend/gifts.h"
#include "backend/stats.h"
#include "backend/user_data.h"
#include "engine/base/log.h"
#include "engine/store/database.h"

namespace korvanta::backend {

using namespace engine;

Backend::Backend(Settings settings) : settings(std::move(settings)) {}
Backend::~Backend() = default;

// `database` is assigned only when the whole callback has run: if one of the parts throws, the
// next request starts over. The gifts are made first because the catalog keeps a reference to
// them.
void Backend::Open() {
    if (database) return;
    database = Database::OpenOrReplace(settings.data, [this](Database& opened) {
        gifts = std::make_unique<Gifts>(opened, settings.content);
        catalog = std::make_unique<CatalogServer>(opened, settings.content, *gifts, settings.developer);
        userData = std::make_unique<UserData>(opened, settings);
        stats = std::make_unique<Stats>(opened);
    });
    batches = std::make_unique<GameBatches>(settings.content, settings.shared);
}

// What refers to others goes first: the catalog holds references to the gifts and the database,
// the gifts one to the database.
void Backend::Close() {
    stats = nullptr;
    userData = nullptr;
    batches = nullptr;
    catalog = nullptr;
    gifts = nullptr;
    database = nullptr;
}

HttpReply Backend::Answer(const HttpCall& call) {
    // Measured before the lock, so that an oversized request waits for nobody. Names and values of
    // 1048576 bytes together still pass; one more gives 413.
    std::size_t size = 0;
    for (const auto& [name, value] : call.fields) size += name.size() + value.size();
    if (size > kSizeLimit) return {.status = 413};

    const std::lock_guard lock(mutex);
    try {
        Open();
        return {.body = Route(call)};
    } catch (const Refusal& refusal) {
        return {.body = Failure(refusal.what())};
    } catch (const DatabaseError& error) {
        Log::Error("The backend's file failed at {0}: {1}", call.path, error.what());
        if (error.damaged) Close();   // opened anew at the next request, which sets a broken file aside
        return {.status = 500};
    }
}

void Backend::TidyUp() {
    const std::lock_guard lock(mutex);
    // Nothing is open before the first request or after damage; opening is left to Answer.
    if (!database) return;
    try {
        if (!userData->HasRoom()) Log::Warning("The disk has no room for more clubs: no new players are taken");
        userData->ForgetVisitors();
        database->EmptyJournal();
    } catch (const DatabaseError& error) {
        Log::Error("The backend's file cannot be tidied up: {0}", error.what());
    }
}

std::string Backend::Route(const HttpCall& call) {
    const std::string& operation = call.Field("op");
    const std::string& data = call.Field("dt");
    if (call.path == "/game") return batches->Answer(operation, call.Field("cmds"));
    if (call.path == "/playercatalog") return Result(catalog->Answer(operation, data));
    if (call.path == "/userdatacatalog") return Result(userData->Answer(operation, data));
    if (call.path == "/giftconsole") {
        if (operation != "redgc") throw Refusal("Unknown operation");
        const Arguments arguments(data, 3);
        const std::string socialId = arguments.Text(1);
        // Checked before Redeem, which writes the claim down: a throw here leaves no claim in this
        // player's name.
        userData->CheckToken(arguments.Number(0), socialId);
        return Result(EncodedJson(gifts->Redeem(arguments.Text(2), socialId)));
    }
    if (call.path == "/get_stat_user_id") return stats->NewUser();
    if (call.path == "/update_stats") return stats->Update(call.Field("data"));
    throw Refusal("Unknown address");
}

}   // namespace korvanta::backend
