#include "game/data/net/black_norl.h"

#include "engine/base/clock.h"
#include "engine/device/platform.h"
#include "engine/net/local_server.h"
#include "game/core/string_util.h"
#include "game/data/net/game_server.h"
#include "game/data/net/register.h"
#include "tests/support/engine_test.h"

namespace korvanta {

class BlackNorlTest : public EngineTest {
protected:
    BlackNorlTest() {
        RegisterNet();
        Make(R"(<Object name="Servers"><GameServer backendAddressProd="http://test"/><BlackNorl/></Object>)");
        client = BlackNorl::Instance();
    }
    BlackNorlRes Note(std::string name) {
        return [this, name](bool ok, const std::string& text) {
            heard.push_back(name + (ok ? "+" : "-") + text);
            if (onAnswer) onAnswer(name);
        };
    }

    std::vector<std::string> asked;   // "path op dt"
    std::vector<std::string> heard;
    std::function<void(const std::string&)> onAnswer;
    std::string body = "[res][/res]";
    LocalServer local{"http://test", [this](const HttpCall& call) {
        EXPECT_EQ(call.fields.size(), 2u);
        asked.push_back(call.path + " " + call.Field("op") + " " + call.Field("dt"));
        return HttpReply{.status = body == "500" ? 500 : 200, .body = body};
    }};
    BlackNorl* client = nullptr;
};

using Texts = std::vector<std::string>;

TEST_F(BlackNorlTest, OneCommandAtATimeInTheOrderOfTheirAsking) {
    onAnswer = [this](const std::string& name) {
        if (name == "a") client->CmdExistSocialId("d", Note("d"));
        if (name == "b") throw std::runtime_error("out of order");
    };
    for (const char* name : {"a", "b", "c"}) client->CmdExistSocialId(name, Note(name));
    Frames(1);
    EXPECT_EQ(asked.size(), 0u);
    Frames(4);
    EXPECT_EQ(asked.size(), 1u);
    Frames(30);
    EXPECT_EQ(heard, (Texts{"a+", "b+", "c+", "d+"}));
    ExpectLogged("out of order");
}

TEST_F(BlackNorlTest, TheEnvelopeDecides) {
    struct {
        std::string body, heard;
    } cases[] = {
        {"[res][/res]", "a+"},
        {"noise [err]no[/err][res]yes[/res] noise", "a+yes"},
        {"[err]no[/err]", "a-no"},
        {"[res]half", "a-Unknown server response. Response: [res]half Error: "},
        {"{0}", "a-Unknown server response. Response: {0} Error: "},
        {"[/res][err]x", "a-Unknown server response. Response: [/res][err]x Error: "},
        {"[res]\xC3\xBC[/res]", "a+??"},
        {"500", "a-the server answered with status 500"},
    };
    for (const auto& one : cases) {
        heard.clear();
        body = one.body;
        client->CmdExistSocialId("a", Note("a"));
        Frames(10);
        EXPECT_EQ(heard, Texts{one.heard});
    }
}

TEST_F(BlackNorlTest, ASilentServerLosesOneCommandOnly) {
    Http::Disturb({.delay = 31});
    client->CmdExistSocialId("a", Note("a"));
    client->CmdExistSocialId("b", Note("b"));
    Seconds(29.5);
    EXPECT_EQ(heard, Texts{});
    Seconds(5);
    EXPECT_EQ(heard, (Texts{"a-Timeout", "b+"})) << "a late answer is nobody's";
}

TEST_F(BlackNorlTest, WhatTheServerIsAsked) {
    Platform::Current().appVersion = "1.2.3";
    client->SetTokenSalt(1000);
    const auto token = ToText(client->GetToken(77));
    client->CmdLoginUser("soc", {});
    client->CmdUpdateUserData(77, "{}", {});
    client->CmdRemoveUser(77, "soc", {});
    client->GetUserDataBySocId("soc\u00FC", {});
    client->RemovePlayer("pl.1", {});
    client->OpenPack(77, 4, {});
    client->GetDateTimeNow({});
    Seconds(2);
    EXPECT_EQ(asked, (Texts{"/userdatacatalog lgin 1.2.3.c29j", "/userdatacatalog uptudc " + token + ".Nzc=.e30=", "/userdatacatalog rmsocid " + token + ".Nzc=.c29j",
                            "/userdatacatalog gudsocid c29jPw==", "/playercatalog remplayer 100.pl.1", "/playercatalog openpack 100.77.4.1", "/playercatalog getserverdate "}));
}

TEST_F(BlackNorlTest, AnUploadIsAcceptedRefusedOrInConflict) {
    struct {
        std::string body, heard;
    } cases[] = {
        {"[res]7.636000000000000001[/res]", "True False 7 636000000000000001"},
        {"[err]Base Revision did not match[/err]", "False False 0 0"},
        {"[err]Timeout[/err]", "False True 0 0"},
        {"[res]rubbish[/res]", "False True 0 0"},
    };
    for (const auto& one : cases) {
        body = one.body;
        client->CmdUpdateUserData(1, "{}", [&](bool ok, bool matched, std::int64_t revision, std::int64_t hash) { heard.push_back(Format("{0} {1} {2} {3}", ok, matched, revision, hash)); });
        Frames(10);
        EXPECT_EQ(heard.back(), one.heard) << one.body;
    }
}

TEST_F(BlackNorlTest, TheServersDateIsADateOrAFailure) {
    struct {
        std::string body;
        bool good;
        DateTime date;
    } cases[] = {
        {"[res]20240229235959[/res]", true, DateTime(2024, 2, 29, 23, 59, 59)},
        {"[res]20230229235959[/res]", false, {}},
        {"[res]2024022923595[/res]", false, {}},
        {"[res]2024-02-29 12 [/res]", false, {}},
        {"[err]20240229235959[/err]", false, {}},
    };
    for (const auto& one : cases) {
        body = one.body;
        int calls = 0;
        client->GetDateTimeNow([&](bool good, DateTime date) {
            ++calls;
            EXPECT_EQ(good, one.good) << one.body;
            EXPECT_EQ(date, one.date) << one.body;
        });
        Frames(10);
        EXPECT_EQ(calls, 1);
    }
}

}   // namespace korvanta
