#include "backend/backend.h"
#include "engine/loop/frame.h"
#include "engine/net/http_server.h"
#include "game/core/string_util.h"
#include "game/data/net/black_norl.h"
#include "game/data/net/game_server.h"
#include "game/data/net/register.h"
#include "tests/support/engine_test.h"

namespace korvanta {

// The game's clients and its own servers together.
class ServersTest : public EngineTest {
protected:
    ServersTest() {
        RegisterNet();
        Content("Catalog/balls.json", R"([{"Id":"ball1"}])");
    }
    void Start(const std::string& address) {
        Make(Format(R"(<Object name="Servers"><GameServer backendAddressProd="{0}"/><BlackNorl/></Object>)", address));
    }
    // Frames until `done`; on the network the simulated clock waits for what is under way.
    void Await(const bool& done) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(30);
        while (!done && std::chrono::steady_clock::now() < end) RunEngineFrame(Http::IsBusy() ? 0 : 1.0 / 60);
        ASSERT_TRUE(done) << "no answer";
    }
    // What a login tells: the profile's copy, empty without one. The salt is taken over.
    std::string Login() {
        std::string copy;
        bool done = false;
        BlackNorl::Instance()->CmdLoginUser("ana", [&](bool found, const std::string& text) {
            const auto point = text.find('.');
            BlackNorl::Instance()->SetTokenSalt(*ParseInteger(found ? text.substr(0, point) : text.substr(point + 1)));
            if (found) copy = text.substr(point + 1);
            done = true;
        });
        Await(done);
        return copy;
    }
    // Accepted as which revision; 0 in conflict, -1 refused.
    std::int64_t Save(std::int64_t base, std::int64_t hash, std::size_t size = 100) {
        Bytes section(size);
        FillRandom(section);
        const std::string packed = ToBase64(Deflate(section));
        const Json copy = Json::Object({{"userId", 5},
                                        {"socId", "ana"},
                                        {"userDataInfoZipB64", packed},
                                        {"userDataEmblemZipB64", packed},
                                        {"userDataTeamKitZipB64", packed},
                                        {"userDataTeamPlayersZipB64", packed},
                                        {"baseRevision", base},
                                        {"commitHash", hash}});
        std::int64_t revision = -2;
        bool done = false;
        BlackNorl::Instance()->CmdUpdateUserData(5, copy.ToText(),
                                                 [&](bool accepted, bool matched, std::int64_t newRevision, std::int64_t) {
                                                     revision = accepted ? newRevision : matched ? -1 : 0;
                                                     done = true;
                                                 });
        Await(done);
        return revision;
    }
    // All that a start and a save need.
    void Play() {
        bool read = false, dated = false;
        GameServer::Instance()->ReadMasterListVersions([&](bool ok, std::shared_ptr<MasterListVersions>) { read = ok; });
        Await(read);
        BlackNorl::Instance()->GetDateTimeNow([&](bool ok, DateTime) { dated = ok; });
        Await(dated);
        EXPECT_EQ(Login(), "");
        EXPECT_EQ(Save(1, 11), 2);
        EXPECT_EQ(Save(1, 12), 0);
        EXPECT_EQ(Save(2, 13, 11'000), 3) << "as large as a server keeps";
        BlackNorl::Instance()->SetTokenSalt(0);
        EXPECT_EQ(Save(3, 14), -1);
        EXPECT_NE(Login().find("\"baseRevision\":3,\"commitHash\":13"), std::string::npos);
        EXPECT_EQ(Save(3, 15), 4);
    }
};

TEST_F(ServersTest, InsideTheGame) {
    Start("");
    Play();
    EXPECT_TRUE(std::filesystem::exists(folder / "backend.db")) << "beside the profile";

    // Answers that are lost or late: the work is done all the same.
    Http::Disturb({.kind = HttpFault::Kind::LoseReply}, "/userdatacatalog");
    EXPECT_EQ(Save(4, 16), -1);
    EXPECT_NE(Login().find("\"baseRevision\":5,\"commitHash\":16"), std::string::npos);
}

TEST_F(ServersTest, OverTheNetwork) {
    backend::Backend backend({.data = folder / "shared.db", .content = folder / "content"});
    const HttpServer network("127.0.0.1", 0, [&](const HttpCall& call) { return backend.Answer(call); });
    ASSERT_NE(network.Port(), 0);
    Start(Format("http://127.0.0.1:{0}/", network.Port()));   // as some type it
    Play();
}

}   // namespace korvanta
