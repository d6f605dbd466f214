/*
 * Tests the command queue of GameServer against a local server: commands are gathered into
 * batches, posted together, and matched with their answers by id. Enqueue adds a named command
 * whose outcome lands in heard, while batches shows what was posted and reply can replace the
 * usual answers. The later tests use two real commands, one for the versions of the master lists
 * and one for another user's team, and check how their parameters are read.
 */
#include "game/data/net/game_server.h"

#include "engine/net/local_server.h"
#include "engine/net/reachability.h"
#include "game/data/net/game_server_commands.h"
#include "game/data/net/master_list_version_data.h"
#include "game/data/net/register.h"
#include "game/data/net/remote_user_data.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/team_data.h"
#include "tests/support/engine_test.h"

namespace korvanta {

// A client and a server that answers as the test says.
class GameServerTest : public EngineTest {
protected:
    GameServerTest() {
        RegisterNet();
        Make(R"(<Object name="Servers"><GameServer backendAddressProd="http://test"/></Object>)");
        server = GameServer::Instance();
    }
    void TearDown() override {
        PretendReachability({});
        EngineTest::TearDown();
    }

    // A command that notes in `heard` what comes of it: "a:ok", "b:failed".
    std::shared_ptr<GameServerCommand> Enqueue(const std::string& name, bool flush = false) {
        auto command = std::make_shared<GameServerCommand>(name);
        // The outcome is noted before onAnswer runs, so a receiver that throws still leaves its
        // entry in heard.
        server->EnqueueCommand(command, Callback<bool>([this, name](bool ok) {
                                   heard.push_back(name + (ok ? ":ok" : ":failed"));
                                   if (onAnswer) onAnswer();
                               }),
                               flush);
        return command;
    }
    // The smallest complete answer: id, status and an empty parameters object.
    static Json Answer(const Json& id, int status = 0) {
        return Json::Object({{"id", id}, {"status", status}, {"parameters", Json::Object()}});
    }

    std::vector<std::string> batches;   // the names in each: "a b"
    std::vector<std::string> heard;
    std::function<void()> onAnswer;
    // What the server says to a batch's commands; without it each is done.
    std::function<std::string(const Json& commands)> reply;
    LocalServer local{
        "http://test", [this](const HttpCall& call) {
            // A batch that cannot be parsed becomes an empty value, so it would show up as a batch
            // without names.
            const Json batch = Json::Parse(call.Field("cmds")).value_or(Json());
            std::string names;
            Json answers = Json::List();
            for (const Json& command : batch["commands"].Items()) {
                names += (names.empty() ? "" : " ") + command["name"].AsText();
                // The id is echoed because it is all that ties an answer to its command.
                answers.Add(Answer(command["id"]));
            }
            batches.push_back(call.path + " " + call.Field("op") + ": " + names);
            // A set reply takes the place of the whole body, so it can also stand for a broken
            // one.
            return HttpReply{.body = reply ? reply(batch["commands"]) : Json::Object({{"status", 0}, {"responses", answers}}).ToText()};
        }};
    GameServer* server = nullptr;
};

using Texts = std::vector<std::string>;

TEST_F(GameServerTest, CommandsWaitForEachOtherUnlessSomebodyIsInAHurry) {
    Seconds(1);
    Enqueue("a");
    Frames(1);
    Enqueue("b");
    // The first command goes out alone, and b must wait because a batch has just left. About 4
    // seconds after a it is still waiting; before 6 are over it goes out together with c, which
    // came later.
    Seconds(2);
    Enqueue("c");
    Seconds(2);
    EXPECT_EQ(batches, (Texts{"/game batch: a"}));
    Seconds(2);
    EXPECT_EQ(batches, (Texts{"/game batch: a", "/game batch: b c"}));
    Enqueue("d");
    // The flush takes d along, so the two share the third batch.
    Enqueue("e", true);
    Frames(1);
    Enqueue("f");
    server->FlushQueue(true);   // one is under way: it goes right after
    Frames(10);
    EXPECT_EQ(batches.size(), 4u);
    EXPECT_EQ(batches.back(), "/game batch: f");
    EXPECT_EQ(heard, (Texts{"a:ok", "b:ok", "c:ok", "d:ok", "e:ok", "f:ok"}));
    EXPECT_TRUE(server->IsIdle());
}

TEST_F(GameServerTest, AnswersFindTheirCommandsInTheServersOrder) {
    reply = [](const Json& commands) {
        // Answers in the order c, unknown, a, a. The callback runs once for each answer whose id
        // is known, 999 is passed over, and b hears nothing, yet the queue counts as idle
        // afterwards.
        Json answers = Json::List({Answer(commands[2]["id"]), Answer(999), Answer(commands[0]["id"]), Answer(commands[0]["id"])});
        return Json::Object({{"status", 0}, {"responses", answers}}).ToText();
    };
    for (const char* name : {"a", "b", "c"}) Enqueue(name);
    Frames(10);
    EXPECT_EQ(heard, (Texts{"c:ok", "a:ok", "a:ok"}));
    EXPECT_TRUE(server->IsIdle());
}

TEST_F(GameServerTest, EveryFailureReachesItsSenders) {
    struct {
        std::string what, body, logged;
        GameServerErrorType type = GameServerErrorType::Error;
    } cases[] = {
        {"no JSON", "<html>", "Error while parsing received server response"},
        {"another JSON", "[]", "Error while parsing received server response"},
        {"no answers", R"({"status":0})", "Error while parsing received server response"},
        {"half an answer", R"({"status":0,"responses":[{"id":0,"status":0}]})", "Error while parsing received server response"},
        {"a lost connection", "lost", "www.error -> connection refused", GameServerErrorType::ConnectivityError},
        {"no network", "offline", "Command error: "},
    };
    for (const auto& [what, body, logged, type] : cases) {
        SCOPED_TRACE(what);
        heard.clear();
        // The error type stays set after a failure, so it is cleared before the next case checks
        // its own.
        server->ResetError();
        reply = [&body](const Json&) { return body; };
        // "lost" and "offline" are switches and not bodies: the first refuses the connection, the
        // second takes the network away. The network stays away until TearDown, so that case has
        // to be the last.
        if (body == "lost") Http::Disturb({.kind = HttpFault::Kind::Refuse});
        if (body == "offline") PretendReachability(Reachability::None);
        Enqueue("a");
        Enqueue("b", true);
        Frames(10);
        EXPECT_EQ(heard, (Texts{"a:failed", "b:failed"}));
        // Being offline is reported as a plain Error; only the refused connection counts as a
        // ConnectivityError.
        EXPECT_EQ(server->ErrorType(), type);
        ExpectLogged(logged);
        log.lines.clear();
    }
}

TEST_F(GameServerTest, OneFailingReceiverHoldsUpNobody) {
    onAnswer = [this] {
        // Throws for the first answer only. The command b shares its batch and c comes in a later
        // one, so both the rest of a batch and the queue after it are checked.
        if (heard.size() == 1) throw std::runtime_error("out of order");
    };
    Enqueue("a");
    Enqueue("b", true);
    Frames(10);
    Enqueue("c", true);
    Frames(10);
    EXPECT_EQ(heard, (Texts{"a:ok", "b:ok", "c:ok"}));
    ExpectLogged("out of order");
}

TEST_F(GameServerTest, StartUpAlwaysHearsOfTheVersions) {
    struct {
        std::string parameters, heard;
    } cases[] = {
        {R"({"masterListVersions":"[{\"id\":\"balls\",\"version\":3,\"revision\":5}]"})", "balls 3 5"},
        {R"({"masterListVersions":""})", "none"},
        {R"({"masterListVersions":"{}"})", "failed"},
        {R"({"masterListVersions":"[{\"id\":\"a\"},{\"id\":\"a\"}]"})", "failed"},
        {"{}", "failed"},
        {"unanswered", "failed"},
    };
    for (const auto& [parameters, expected] : cases) {
        SCOPED_TRACE(parameters);
        reply = [&](const Json& commands) {
            EXPECT_EQ(commands[0]["parameters"].ToText(), R"({"clientVersion":1,"platform":"android"})");
            // The batch succeeds but holds no answer to this command; the caller must still be
            // told, or start-up would wait for ever.
            if (parameters == "unanswered") return std::string(R"({"status":0,"responses":[]})");
            return Format(R"({{"status":0,"responses":[{{"id":{0},"status":0,"parameters":{1}}}]}})", commands[0]["id"].AsInteger(),
                          parameters);
        };
        std::vector<std::string> told;
        server->ReadMasterListVersions([&](bool ok, std::shared_ptr<MasterListVersions> versions) {
            // A list with versions begins as empty text and is filled below. Each call adds an
            // entry, so a second call would fail the comparison.
            told.push_back(!ok ? "failed" : versions->empty() ? "none" : "");
            if (ok)
                for (const auto& [id, version] : *versions) told.back() += Format("{0} {1} {2}", id, version.version, version.revision);
        });
        Frames(10);
        EXPECT_EQ(told, Texts{expected});
        log.lines.clear();
    }
}

TEST_F(GameServerTest, AnotherUsersTeam) {
    std::string answer;
    reply = [&](const Json& commands) {
        EXPECT_EQ(commands[0]["parameters"].ToText(), R"({"socialId":"ben","socialPlatformType":3})");
        return Format(R"({{"status":0,"responses":[{{"id":{0},"status":0,"parameters":{1}}}]}})", commands[0]["id"].AsInteger(), answer);
    };
    std::shared_ptr<RemoteUserDataResponse> response;
    const auto ask = [&](std::string parameters) {
        answer = std::move(parameters);
        // Stays empty if the callback does not run within the ten frames, which is what the case
        // without valid Base64 expects.
        std::string told;
        server->GetRemoteUserData(
            [&](bool ok, std::shared_ptr<RemoteUserDataResponse> received) {
                response = received;
                // Tells apart a failed command, a success without a response, and a response with
                // or without a user.
                told = !ok ? "failed" : !received ? "none" : received->userData ? "team" : "nobody";
            },
            "ben", 3);
        Frames(10);
        return told;
    };
    // An error field gives no response at all, whereas status 1 gives a response without a user.
    EXPECT_EQ(ask(R"({"error":"unknown"})"), "none");
    EXPECT_EQ(ask(R"({"status":1})"), "nobody");
    EXPECT_EQ(ask(R"({"status":0,"json":"e"})"), "") << "no Base64";
    ExpectLogged("get_user_team_by_social_id");

    // Ten ids from p0 to p9, so that each expected name also tells its position in the list.
    Json ids = Json::List();
    for (int i = 0; i < 10; ++i) ids.Add(Format("p{0}", i));
    const Json record =
        Json::Object({{"userId", "77"},
                      {"teamName", ""},
                      {"shirtColor1", 5},
                      {"team1PlayerIds", ids},
                      {"defFormations", Json::List({2, 0, 0})},
                      {"players", Json::List({Json::Object({{"playerId", "p3"}, {"absLevel", 4}}), Json::Object({{"playerId", "x"}})})}});
    // The record travels as Base64 of its JSON text, inside the json field.
    EXPECT_EQ(ask(Format(R"({{"status":0,"json":"{0}"}})", ToBase64(AsBytes(record.ToText())))), "team");
    RemoteUserData& user = *response->userData;
    const auto team = user.GetTeamData(0);
    // An empty team name becomes "Your Team". The first id is the goalkeeper, p1 is players[0] and
    // so p6 is players[5], and p7 is the first alternate.
    EXPECT_EQ(team->teamId + team->teamName + team->goalKeeper + team->players[5] + team->alternatePlayers[0], "77Your Teamp0p6p7");
    // The first of the three formation numbers belongs to team 0, and its 2 reads as Defensive.
    EXPECT_EQ(team->defAlignment, AlignmentType::Defensive);
    // The record has two players, but "x" is not among the team's ids and is left out.
    ASSERT_EQ(team->playerDatas.size(), 1u);
    EXPECT_EQ(team->playerDatas[0]->absLevel, 4);
    EXPECT_EQ(user.GetTeamData(3), nullptr);
    // The position is counted in the whole id list with the goalkeeper at 0, so p3 is 3 here,
    // though it is players[2] in the team data.
    EXPECT_EQ(user.GetPlayerIndexOnTeam("p3", 0), 3);
    // A team number out of range gives -1 here and null from GetTeamData.
    EXPECT_EQ(user.GetPlayerIndexOnTeam("p3", 5), -1);
    // Ids are compared without regard to case, and the result is the user's own object, not a
    // copy.
    EXPECT_EQ(user.GetPlayerData("P3"), user.players[0]);
    // Writing, reading and writing again must give the same JSON, so no field that is written may
    // get lost on the way back.
    EXPECT_EQ(RemoteUserData::FromJson(user.ToJson())->ToJson(), user.ToJson());
}

}   // namespace korvanta
