#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/loop/frame.h"
#include "engine/net/local_server.h"
#include "engine/scene/object.h"
#include "game/data/net/black_norl.h"
#include "game/data/net/game_server.h"
#include "game/data/net/register.h"

using namespace korvanta;

// What a server may answer, to every question that the game asks. The first byte chooses the question, the second how
// much of a batch's answer is random.
//
// Watches game/data/net/bz_command.cpp game/data/net/black_norl_commands.cpp game/data/net/game_server_client.cpp
// game/data/net/game_server_commands.cpp game/data/net/remote_user_data.cpp game/progress/rewards/gift_records.cpp
// game/data/save/user_data_container.cpp engine/base/json.cpp
static Json Answer(std::uint8_t choice, const std::string& text) {
    const Json record = ToBase64(AsBytes(text));
    switch (choice % 4) {
        case 0: return Json::Object({{"status", 0}, {"json", record}, {"userDataJson", record}, {"userId", 5}});
        case 1: return Json::Object({{"status", 0}, {"masterListVersions", text}});
        default: return Json::Parse(text).value_or(Json(text));
    }
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    static std::string body;
    static Json parameters;   // of each answer in a batch; null where `body` is the whole
    static auto* const local = [] {
        Log::SetQuiet(true);
        RegisterEngine();
        Clock::UseSimulated(DateTime(2018, 6, 1, 12));
        auto* server = new LocalServer(
            "http://test",
            [](const HttpCall& call) {
                if (parameters.IsNull()) return HttpReply{.body = body};
                Json answers = Json::List();
                const Json batch = Json::Parse(call.Field("cmds")).value_or(Json());
                for (const Json& command : batch["commands"].Items())
                    answers.Add(Json::Object({{"id", command["id"]}, {"status", 0}, {"parameters", parameters}}));
                return HttpReply{.body = Json::Object({{"status", 0}, {"responses", answers}}).ToText()};
            },
            0);
        Object& object = Object::Create("Servers");
        object.Add<GameServer>().SetURL("http://test");
        object.Add<BlackNorl>();
        return server;
    }();
    (void)local;
    if (size < 2) return 0;

    auto& norl = *BlackNorl::Instance();
    auto& games = *GameServer::Instance();
    int answers = 0;
    const auto heard = [&](auto&&...) { ++answers; };
    const std::string text(AsText({data + 2, size - 2}));
    const std::string encoded = "[res]" + ToBase64(AsBytes(text)) + "[/res]";
    const int question = data[0] % 14;
    parameters = question > 8 && data[1] & 7 ? Answer(data[1], text) : Json();
    switch (question) {
        case 0: body = text, norl.CmdLoginUser("ana", heard); break;
        case 1: body = "[res]" + text + "[/res]", norl.CmdUpdateUserData(5, "{}", heard); break;
        case 2: body = "[res]" + text + "[/res]", norl.GetUserDataBySocId("ana", heard); break;
        case 3: body = "[res]" + text + "[/res]", norl.GetDateTimeNow(heard); break;
        case 4: body = encoded, norl.CheckStartupGifts("noId", heard); break;
        case 5: body = encoded, norl.RedeemGiftCode("1", heard); break;
        case 6: body = encoded, norl.GetPlayerData("p", heard); break;
        case 7: body = encoded, norl.GetEmblemData("e", heard); break;
        case 8: body = encoded, norl.OpenPack(5, 1, heard); break;
        case 9: body = text, games.ReadMasterListVersions(heard); break;
        case 10: body = text, games.GetRemoteUserData(heard, "ana", 1); break;
        case 11: body = text, games.LoginUser(heard, 5, false); break;
        case 12: body = text, games.SyncSocialPlatform(heard, 5, "ana", 1); break;
        default: body = text, games.GetUserInfo(heard, "ana", 1);
    }
    for (int i = 0; i < 4 && answers == 0; ++i) {
        Http::Update();
        norl.OnFrame();
        games.Update();
    }
    return 0;
}
