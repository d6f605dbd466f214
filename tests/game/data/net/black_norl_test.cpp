/*
 * Drives the BlackNorl client against a local server that records each request and returns
 * whatever body the test has set. Commands queue up and go out one at a time; a reply is unwrapped
 * from its [res] or [err] marks and handed to the command's callback as success or failure. On top
 * of that the tests check how arguments are written into a request and how replies become upload
 * results, dates and records.
 */
#include "game/data/net/black_norl.h"

#include "engine/base/clock.h"
#include "engine/device/platform.h"
#include "engine/loop/frame.h"
#include "engine/net/local_server.h"
#include "game/core/string_util.h"
#include "game/data/net/game_server.h"
#include "game/data/net/register.h"
#include "game/data/save/user_data_container.h"
#include "game/identity/crests/emblem_data_definition.h"
#include "game/identity/players/player_appearance.h"
#include "game/progress/rewards/gift_records.h"
#include "tests/support/engine_test.h"

namespace korvanta {

class BlackNorlTest : public EngineTest {
protected:
    BlackNorlTest() {
        // The component types must be registered before Make can build them from the markup.
        RegisterNet();
        Make(R"(<Object name="Servers"><GameServer backendAddressProd="http://test"/><BlackNorl/></Object>)");
        client = BlackNorl::Instance();
    }
    BlackNorlRes Note(std::string name) {
        // Copies the name, since the callback runs frames later. The answer is recorded before
        // onAnswer runs, so it counts even when onAnswer throws.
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
                          // Each request carries op and dt and nothing else.
                          EXPECT_EQ(call.fields.size(), 2u);
                          asked.push_back(call.path + " " + call.Field("op") + " " + call.Field("dt"));
                          // The body "500" is a switch for the test: it also turns the HTTP status
                          // into 500.
                          return HttpReply{.status = body == "500" ? 500 : 200, .body = body};
                      }};
    BlackNorl* client = nullptr;
};

using Texts = std::vector<std::string>;

TEST_F(BlackNorlTest, OneCommandAtATimeInTheOrderOfTheirAsking) {
    // The command for d is asked from inside a's answer and must line up behind b and c, which
    // were already waiting. The exception in b's callback must be logged without stopping the
    // queue.
    onAnswer = [this](const std::string& name) {
        if (name == "a") client->CmdExistSocialId("d", Note("d"));
        if (name == "b") throw std::runtime_error("out of order");
    };
    for (const char* name : {"a", "b", "c"}) client->CmdExistSocialId(name, Note(name));
    Frames(1);
    EXPECT_EQ(asked.size(), 0u);
    Frames(4);
    // Five frames in, only a has been sent; b waits for a's answer.
    EXPECT_EQ(asked.size(), 1u);
    Frames(30);
    EXPECT_EQ(heard, (Texts{"a+", "b+", "c+", "d+"}));
    ExpectLogged("out of order");
}

TEST_F(BlackNorlTest, NothingWaitsForItsTurnWhileTheGameRests) {
    for (const char* name : {"a", "b", "c"}) client->CmdExistSocialId(name, Note(name));
    // Two passes at rest for three commands: a waiting command cannot need a pass of its own, or c
    // would still be missing.
    for (int i = 0; i < 2; ++i) {
        RunEngineAtRest();
        Clock::Skip(1);
    }
    EXPECT_EQ(heard, (Texts{"a+", "b+", "c+"}));
}

TEST_F(BlackNorlTest, TheEnvelopeDecides) {
    // A complete [res] wins over an [err], and text around the marks is ignored. A missing or
    // reversed mark makes the reply unknown, and it is then quoted in full. The body "{0}" shows
    // that the quoted text is not taken for a format pattern, and each byte outside ASCII becomes
    // a question mark.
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
    // Only the first request is delayed. It is given up between 29.5 and 34.5 seconds, and b is
    // sent after that. The answer to a, due at 31 seconds, falls into the same stretch and must
    // reach neither callback.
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
    body = "[err]no[/err]";
    // The token depends on the salt, so the salt is set before the expected token is computed.
    client->SetTokenSalt(1000);
    const auto token = ToText(client->GetToken(77));
    // The callbacks are left empty from here on; a refused command without a receiver must do no
    // harm.
    client->CmdLoginUser("soc", {});
    client->CmdUpdateUserData(77, "{}", {});
    client->CmdRemoveUser(77, "soc", {});
    client->GetUserDataBySocId("soc\u00FC", {});
    client->RemovePlayer("pl.1", {});
    client->OpenPack(77, 4, {});
    client->GetDateTimeNow({});
    Seconds(2);
    // User catalog arguments are Base64 joined by points: "soc" becomes c29j, 77 becomes Nzc= and
    // {} becomes e30=. The ü is sent as a single question mark. Player catalog arguments go out as
    // plain text.
    EXPECT_EQ(asked, (Texts{"/userdatacatalog lgin 1.2.3.c29j",
                            "/userdatacatalog uptudc " + token + ".Nzc=.e30=", "/userdatacatalog rmsocid " + token + ".Nzc=.c29j",
                            "/userdatacatalog gudsocid c29jPw==", "/playercatalog remplayer 100.pl.1", "/playercatalog openpack 100.77.4.1",
                            "/playercatalog getserverdate "}));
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
        client->CmdUpdateUserData(1, "{}", [&](bool ok, bool matched, std::int64_t revision, std::int64_t hash) {
            heard.push_back(Format("{0} {1} {2} {3}", ok, matched, revision, hash));
        });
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

TEST_F(BlackNorlTest, RecordsComeWholeOrNotAtAll) {
    const auto note = [&](const std::string& what, bool ok, bool there, const std::string& text = "") {
        // Success and a present record must go together; neither may come without the other.
        EXPECT_EQ(ok, there);
        heard.push_back(what + (ok ? "+" : "-") + text);
    };
    // One body serves six different requests, and each picks out the fields it knows. The
    // callbacks refer to locals of this test, so the wait for all six happens in here, before the
    // results are joined.
    const auto ask = [&](std::string_view json) {
        heard.clear();
        body = "[res]" + ToBase64(AsBytes(json)) + "[/res]";
        client->CheckStartupGifts("noId", [&](bool ok, std::shared_ptr<StartupGiftsResponse> gifts) {
            note("gifts", ok, gifts != nullptr,
                 gifts ? Format("{0} {1}", gifts->startupGiftsInfo[0].msg, gifts->startupGiftsInfo[0].gifts[0].amount) : "");
        });
        client->RedeemGiftCode("1904", [&](bool ok, std::shared_ptr<PrizePacketDefinition> gift) {
            note("code", ok, gift != nullptr, gift ? ToText(std::int64_t{gift->prize.amount}) : "");
        });
        client->GetPlayerData(
            "p", [&](bool ok, std::shared_ptr<PlayerAppearance> look) { note("look", ok, look != nullptr, look ? look->pid : ""); });
        client->GetAllPlayers(100, [&](bool ok, const std::vector<PlayerAppearance>& looks) {
            note("looks", ok, !looks.empty(), looks.empty() ? "" : looks[0].pid);
        });
        client->GetEmblemData("e", [&](bool ok, std::shared_ptr<EmblemDataDefinition> crest) {
            note("crest", ok, crest != nullptr, crest && !crest->labels.empty() ? crest->labels[0].labelText : "");
        });
        client->GetUserDataBySocId("ana", [&](bool ok, const std::string& why, std::shared_ptr<UserDataContainer> copy) {
            // A reason is given exactly when the copy fails.
            EXPECT_EQ(ok, why.empty());
            note("copy", ok, copy != nullptr);
        });
        Seconds(2);
        return Join(heard, " ");
    };
    EXPECT_EQ(
        ask(R"({"startupGiftsInfo":[{"id":1,"msg":"Hello","giftStrings":"{\"content\":[{\"type\":2,\"amount\":5}]}"}],"prize":{"amount":7},
                      "pid":"p1","plist":[{"pid":"p2"}],"eid":"e","labels":[{"labelText":"FC"}]})"),
        "gifts+Hello 5 code+7 look+p1 looks+p2 crest+FC copy-");
    // Valid JSON, but a list and not an object, so each of the six requests fails.
    EXPECT_EQ(ask("[1]"), "gifts- code- look- looks- crest- copy-");
    log.lines.clear();
}

}   // namespace korvanta
