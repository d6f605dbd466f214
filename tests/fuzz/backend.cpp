#include "backend/backend.h"

#include <filesystem>

#include "backend/envelope.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/net/form.h"
#include "game/data/net/token_helper.h"

using namespace engine;
using korvanta::TokenHelper;

// What anybody may send to the servers. The first byte says how much of it is well formed.
//
// Watches backend/backend.cpp backend/envelope.cpp backend/user_data.cpp backend/game_batches.cpp
// backend/catalog_server.cpp backend/stats.cpp backend/gifts.cpp engine/base/json.cpp engine/net/form.cpp
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    static const auto folder = [] {
        Log::SetQuiet(true);
        Clock::UseSimulated(DateTime(2018, 6, 1, 12));
        const auto path = std::filesystem::path("/dev/shm") / Format("korvanta-fuzz-{0}", getpid());
        std::filesystem::create_directories(path / "Catalog");
        WriteFile(path / "Catalog/PlayerCatalog.json", R"([{"playerData":{"pid":"p"}}])");
        return path;
    }();
    static korvanta::backend::Backend backend({.data = folder / "backend.db", .content = folder, .developer = true});
    static const std::int64_t salt = [] {
        const auto reply =
            backend.Answer({.path = "/userdatacatalog", .fields = {{"op", "lgin"}, {"dt", "1.1." + ToBase64(AsBytes("ana"))}}}).body;
        return *ParseInteger(reply.substr(reply.find('.') + 1, reply.rfind('[') - reply.find('.') - 1));
    }();

    if (size == 0) return 0;
    const std::string text(AsText({data + 1, size - 1}));
    HttpCall call{.post = true};
    switch (data[0] % 4) {
        case 0:   // a form as it travels
            call.fields = DecodeForm(text);
            call.path = call.Field("path");
            break;
        case 1:   // a batch
            call.path = "/game";
            call.fields = {{"op", "batch"}, {"cmds", text}};
            break;
        case 2: {   // a profile's copy that is good but for one member
            Json copy = Json::Object({{"userId", 5}, {"socId", "ana"}, {"baseRevision", 1}, {"commitHash", 1}});
            for (const char* section : {"userDataInfoZipB64", "userDataEmblemZipB64", "userDataTeamKitZipB64", "userDataTeamPlayersZipB64"})
                copy.Set(section, ToBase64(Deflate(AsBytes("x"))));
            if (text.empty()) return 0;
            const auto& member = copy.Members()[static_cast<std::uint8_t>(text[0]) % copy.Size()].first;
            copy.Set(std::string(member),
                     text[0] & 0x40 ? Json(ToBase64(AsBytes(text.substr(1)))) : Json::Parse(text.substr(1)).value_or(Json(text.substr(1))));
            call.path = "/userdatacatalog";
            call.fields = {
                {"op", "uptudc"},
                {"dt", Format("{0}.{1}.{2}", TokenHelper::GetToken(5, salt), ToBase64(AsBytes("5")), ToBase64(AsBytes(copy.ToText())))}};
            break;
        }
        default: call.path = "/update_stats"; call.fields = {{"data", text}};
    }
    backend.Answer(call);
    return 0;
}
