/*
 * Sends the backend the form fields a device would send and compares the text of its answers. The
 * fixture writes a small catalog and a gift list into a scratch folder, sets the clock and starts
 * a Backend on them; Restart() opens a new one on the same files. The profile tests log in for a
 * salt, make a token from user id and salt, and save with Send(). Some tests also look into the
 * database file or the log.
 */
#include "backend/backend.h"

#include <gtest/gtest.h>

#include "backend/envelope.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/store/database.h"
#include "game/data/net/token_helper.h"
#include "tests/support/scratch_folder.h"

using namespace engine;
using korvanta::TokenHelper;

namespace korvanta::backend {

// A device that speaks to the backend without the game's clients in between.
class BackendTest : public testing::Test {
protected:
    // The clock and the files must be in place before Restart() starts the backend on them. Tests
    // rely on this content and on the time being noon of 1 June 2018.
    BackendTest() {
        Clock::UseSimulated(DateTime(2018, 6, 1, 12));
        std::filesystem::create_directories(folder / "Catalog");
        std::filesystem::create_directories(folder / "Server");
        WriteFile(folder / "Catalog/balls.json", R"([{"Id":"ball1","Name":"Füße"}])");
        WriteFile(folder / "Catalog/PlayerCatalog.json", R"([{"Id":"1","playerData":{"pid":"p1","hairColor":"#000102"}}])");
        WriteFile(folder / "Catalog/emblems.json", R"([{"Id":"e1","EmblemJsonB64":{"eid":"","labels":[{"labelColor1":"#0000FF"}]}}])");
        WriteFile(folder / "Server/gifts.json", R"({"codes":[{"code":"1904","times":1,"prize":{"type":1,"id":"","amount":50}},
                                                            {"code":"2018","prize":{"type":2,"id":"","amount":5}}],
                                                   "start":[{"id":7,"msg":"Hello","prizes":[{"type":2,"id":"","amount":5}]}]})");
        Restart();
    }
    void Restart(bool developer = false, std::uint64_t reserve = 0) {
        // The old backend must be gone before the new one opens the same database file; the
        // assignment below alone would build the new one first.
        backend = nullptr;
        backend = std::make_unique<Backend>(
            Settings{.data = folder / "backend.db", .content = folder, .developer = developer, .shared = true, .reserve = reserve});
    }
    std::string Ask(std::string path, HttpForm fields) {
        return backend->Answer({.post = true, .path = std::move(path), .fields = std::move(fields)}).body;
    }
    std::string User(std::string op, std::string dt) { return Ask("/userdatacatalog", {{"op", std::move(op)}, {"dt", std::move(dt)}}); }
    std::string Catalog(std::string op, std::string dt = "") {
        return Ask("/playercatalog", {{"op", std::move(op)}, {"dt", std::move(dt)}});
    }
    // Strips the wrapper and decodes the Base64 inside: [res] has 5 characters and [/res] has 6,
    // hence the 11. Of the 15 characters in [res]QQ==[/res], the 4 from position 5 are decoded,
    // giving A.
    static std::string Decoded(std::string_view reply) {
        EXPECT_TRUE(reply.starts_with("[res]")) << reply;
        return std::string(AsText(FromBase64(reply.substr(5, reply.size() - 11)).value_or(Bytes())));
    }

    std::int64_t Login(const std::string& socialId = "ana") {
        const std::string reply = User("lgin", "1.120." + Encoded(socialId));
        // The salt directly follows [res]; in a reply of another form it follows the first dot. It
        // ends at the next dot or bracket: in [res]42[/res] positions 5 and 6 give 42.
        const auto from = reply.starts_with("[res]") ? 5 : reply.find('.') + 1;
        return *ParseInteger(std::string_view(reply).substr(from, reply.find_first_of(".[", from) - from));
    }

    struct Upload {
        // The base is the revision the device believes it is changing. It starts at 1, so a first
        // save is answered with revision 2.
        std::int64_t salt = 0, base = 1, hash = 0;
        std::string section = "kit";
        bool force = false;
        std::string socialId = "ana";
        std::int64_t userId = 636'000'000'000'000'001;
    };
    static Json Container(const Upload& upload) {
        // Sections travel as Base64 of deflated bytes. The kit is the one that varies, so a test
        // can send another profile under the same hash.
        const auto packed = [](std::string_view text) { return ToBase64(Deflate(AsBytes(text))); };
        return Json::Object({{"userId", upload.userId},
                             {"socId", upload.socialId},
                             {"socType", 0},
                             {"teamName", "Fútbol [a]"},
                             {"trophies", 3},
                             {"userDataInfoZipB64", packed("info")},
                             {"userDataEmblemZipB64", packed("emblem")},
                             {"userDataTeamKitZipB64", packed(upload.section)},
                             {"userDataTeamPlayersZipB64", packed("players")},
                             {"baseRevision", upload.base},
                             {"commitHash", upload.hash},
                             {"forceUpdate", upload.force}});
    }
    // The request is token.user.container, the last two encoded. Taking the container separately
    // lets a test spoil it while token and user id stay valid.
    std::string Send(const Upload& upload, Json container) {
        return User("uptudc", Format("{0}.{1}.{2}", TokenHelper::GetToken(upload.userId, upload.salt), Encoded(ToText(upload.userId)),
                                     EncodedJson(container)));
    }
    std::string Send(const Upload& upload) { return Send(upload, Container(upload)); }

    // The order matters: folder refers into scratch, and since members are destroyed in reverse,
    // the backend closes its file before the scratch folder goes.
    ScratchFolder scratch;
    const std::filesystem::path& folder = scratch.path;
    std::unique_ptr<Backend> backend;
};

TEST_F(BackendTest, RevisionsSettleWhoMaySave) {
    const auto here = Login(), there = Login();   // two devices of one player
    EXPECT_EQ(Send({.salt = here, .hash = 11}), "[res]2.11[/res]");
    EXPECT_EQ(Send({.salt = there, .hash = 12}), "[err]Base Revision did not match[/err]");
    // The same hash and content again count as a repeat and get the old answer, without a new
    // revision.
    EXPECT_EQ(Send({.salt = here, .hash = 11}), "[res]2.11[/res]") << "its answer was lost";
    EXPECT_EQ(Send({.salt = here, .hash = 11, .section = "other"}), "[err]Base Revision did not match[/err]")
        << "the same mark, but not the same profile";
    EXPECT_EQ(Send({.salt = there, .base = 2, .hash = 13}), "[res]3.13[/res]");
    // The profile is at 3, so base 2 is stale; force lets it through and makes revision 4.
    EXPECT_EQ(Send({.salt = here, .base = 2, .hash = 14, .force = true}), "[res]4.14[/res]");
    EXPECT_EQ(Send({.salt = here, .base = 9, .hash = 15}), "[err]Base Revision did not match[/err]");

    // Whoever fetches the copy learns its current revision.
    const std::string copy = User("gudsocid", Encoded("ana"));
    EXPECT_NE(copy.find("\"baseRevision\":4,\"commitHash\":14,\"forceUpdate\":false"), copy.npos) << copy;
    // The search starts at 1 to skip the bracket of [res]. The next one must be that of [/res], 6
    // characters before the end, so the bracket in the team name has to arrive escaped.
    EXPECT_EQ(copy.find('[', 1), copy.size() - 6) << "a bracket would end the answer too early";
    EXPECT_EQ((*Json::Parse(copy.substr(5, copy.size() - 11)))["teamName"].AsText(), "Fútbol [a]");
}

TEST_F(BackendTest, ALoginElsewhereEndsNoGameThatIsBeingPlayed) {
    const auto phone = Login();
    EXPECT_EQ(Send({.salt = phone, .hash = 1}), "[res]2.1[/res]");
    // Twenty hours pass and another login follows, yet the first salt still signs a save.
    Clock::Skip(20 * 3600);
    Login();
    EXPECT_EQ(Send({.salt = phone, .base = 2, .hash = 2}), "[res]3.2[/res]") << "its player had left it on the table";
}

TEST_F(BackendTest, ARestartForgetsNothingAndARemovalNoRevision) {
    const auto salt = Login();
    EXPECT_EQ(Send({.salt = salt, .hash = 1}), "[res]2.1[/res]");
    Restart();
    EXPECT_EQ(Send({.salt = salt, .base = 2, .hash = 2}), "[res]3.2[/res]");
    EXPECT_EQ(User("rmsocid", Format("{0}.{1}.{2}", TokenHelper::GetToken(5, salt), Encoded("5"), Encoded("ana"))), "[res]Removed[/res]");
    EXPECT_EQ(User("gudsocid", Encoded("ana")), "[err]Item not found[/err]");
    // The upload has base 1 and there is no profile, but the answer is 4, since the removed one
    // had reached 3.
    EXPECT_EQ(Send({.salt = salt, .hash = 3}), "[res]4.3[/res]");

    // Even a server that has lost its file gives no revision twice.
    backend = nullptr;
    std::filesystem::remove(folder / "backend.db");
    Restart();
    // With a new database the backend goes on from the base the device names: 4 becomes 5. The old
    // salt went with the file, so a new login is needed.
    EXPECT_EQ(Send({.salt = Login(), .base = 4, .hash = 4}), "[res]5.4[/res]");
}

TEST_F(BackendTest, WhatCannotBeTrustedIsRefused) {
    const auto salt = Login(), bens = Login("ben");
    const Upload good{.salt = salt, .hash = 1};
    Send({.salt = bens, .hash = 1, .socialId = "ben"});   // there is somebody to rob
    // Copies the good container and replaces one member, so a refusal can be traced to that member
    // alone.
    const auto changed = [&](std::string_view member, Json value) {
        Json container = Container(good);
        container.Set(member, std::move(value));
        return container;
    };
    // A run of one letter deflates to very little, so as a section it arrives small and is 70,000
    // bytes once unpacked.
    const std::string large(70'000, 'x');
    Bytes noise(50'000);   // which cannot be packed
    FillRandom(noise);
    // The requests run while this table is filled, before the loop below checks the replies, so
    // the later lookup of ana covers all of them.
    struct {
        std::string what, reply;
    } cases[] = {
        {"no salt", Send({.hash = 1})},
        {"another player's salt", Send({.salt = bens, .hash = 1})},
        {"another user's token",
         User("uptudc", Format("{0}.{1}.{2}", TokenHelper::GetToken(6, salt), Encoded(ToText(good.userId)), EncodedJson(Container(good))))},
        {"a removal with another player's salt",
         User("rmsocid", Format("{0}.{1}.{2}", TokenHelper::GetToken(5, bens), Encoded("5"), Encoded("ana")))},
        {"a gift in another player's name",
         Ask("/giftconsole",
             {{"op", "redgc"}, {"dt", Format("{0}.{1}.{2}", TokenHelper::GetToken(good.userId, salt), Encoded("ben"), Encoded("2018"))}})},
        {"no social id", Send({.salt = salt, .hash = 1, .socialId = ""})},
        {"login without a social id", User("lgin", "1.120.")},
        {"login with a social id that fills the disk", User("lgin", "1.120." + Encoded(large))},
        {"a team's name that fills it", Send(good, changed("teamName", large))},
        {"a section that is missing", Send(good, changed("userDataEmblemZipB64", nullptr))},
        {"a section that is not packed", Send(good, changed("userDataInfoZipB64", Encoded("info")))},
        {"a section beyond its format", Send(good, changed("userDataInfoZipB64", ToBase64(Deflate(AsBytes(large)))))},
        {"a club that no game can have", Send(good, changed("userDataInfoZipB64", ToBase64(Deflate(noise))))},
        {"a revision that is none", Send(good, changed("baseRevision", "1"))},
        {"a revision that leaves no room", Send(good, changed("baseRevision", INT64_MAX))},
        {"half a request", User("uptudc", "12.34")},
        {"no request", User("", "")},
        {"statements instead of values", User("gudsocid", Encoded("' OR 1=1 --"))},
        {"any player's profile by his number", User("guduid", Encoded("636000000000000001"))},
        {"any player's profile by his name", User("gudun", Encoded("Fútbol [a]"))},
        {"a changed catalog", Catalog("addplayer", "100." + Encoded("p1") + "." + Encoded("{}"))},
        {"an address that is none", Ask("/", {})},
    };
    for (const auto& [what, reply] : cases) EXPECT_TRUE(reply.starts_with("[err]")) << what << ": " << reply;
    EXPECT_EQ(User("gudsocid", Encoded("ana")), "[err]Item not found[/err]") << "something was stored";
    EXPECT_EQ(backend->Answer({.path = "/userdatacatalog", .fields = {{"dt", std::string(Backend::kSizeLimit, 'x')}}}).status, 413);
}

TEST_F(BackendTest, MasterListsComeInBatches) {
    const auto ask = [&](std::string_view commands) {
        return Json::Parse(Ask("/game", {{"op", "batch"}, {"cmds", Format("{{\"commands\":{0}}}", commands)}}))
            .value_or(Json())["responses"];
    };
    // Two commands that succeed and two that must fail: an id that climbs out of the folder, and a
    // command the batch does not offer. The answers come in the order of the commands.
    Json answers = ask(
        R"([{"id":4,"name":"master_list_versions_read","parameters":{}},{"id":5,"name":"master_list_read","parameters":{"masterListId":"balls","version":1}},
                           {"id":6,"name":"master_list_read","parameters":{"masterListId":"../x"}},{"id":7,"name":"user_login"}])");
    ASSERT_EQ(answers.Size(), 4u);
    const Json versions = *Json::Parse(answers[0]["parameters"]["masterListVersions"].AsText());
    EXPECT_EQ(versions[1]["id"].AsText(), "balls");
    EXPECT_EQ(versions[1]["revision"], answers[1]["parameters"]["revision"]);
    EXPECT_EQ(answers[1]["parameters"]["data"].AsText(), R"([{"Id":"ball1","Name":"Füße"}])");
    EXPECT_EQ(answers[2]["status"].AsInteger(), 1);
    EXPECT_EQ(answers[3]["status"].AsInteger(), 1);
    const Json sent = ask(R"([{"name":"master_list_read","parameters":{"masterListId":"PlayerCatalog"}}])");
    // The colour #000102 in the file is sent as the number 258, which is 1 * 256 + 2, and
    // playerData is sent as text.
    EXPECT_EQ((*Json::Parse(sent[0]["parameters"]["data"].AsText())).Items()[0]["playerData"].AsText(), R"({"pid":"p1","hairColor":258})");
    // The leading 0 and 300 more make 301 commands; the batch is refused as a whole.
    std::string many = "[0";
    for (int i = 0; i < 300; ++i) many += ",0";
    EXPECT_TRUE(ask(many + "]").IsNull());
}

TEST_F(BackendTest, OneRequestCannotAskForMoreThanAllLists) {
    WriteFile(folder / "Catalog/balls.json", Format(R"(["{0}"])", std::string(1u << 20, 'x')));
    Restart();
    std::string commands = R"({"name":"master_list_read","parameters":{"masterListId":"balls"}})";
    // Each pass doubles the list: after 7 passes there are 128 commands, which together ask for
    // 128 MiB of this 1 MiB table.
    for (int i = 0; i < 7; ++i) commands += "," + commands;
    const std::string answer = Ask("/game", {{"op", "batch"}, {"cmds", Format("{{\"commands\":[{0}]}}", commands)}});
    EXPECT_GT(answer.size(), 2u << 20);
    EXPECT_LT(answer.size(), 4u << 20);
    EXPECT_EQ((*Json::Parse(answer))["responses"].Size(), 128u);
}

TEST_F(BackendTest, ATableWithAMistakeIsNotOffered) {
    WriteFile(folder / "Catalog/balls.json", "[{\"Id\":\"ball1\"},\n]");
    WriteFile(folder / "Catalog/shop.json", R"([{"Id":"packGold","Price":"150 gems","Reward":"5"}])");
    Restart();
    LogCapture log;
    const std::string answer = Ask("/game", {{"op", "batch"}, {"cmds", R"({"commands":[{"name":"master_list_versions_read"}]})"}});
    EXPECT_EQ(answer.find("balls"), answer.npos) << "players would lose the one they have";
    EXPECT_NE(answer.find("emblems"), answer.npos);
    EXPECT_TRUE(log.Has("balls.json:2: "));
    EXPECT_EQ(answer.find("shop"), answer.npos) << "players would buy for nothing";
    EXPECT_TRUE(log.Has("packGold"));
}

TEST_F(BackendTest, DateGiftsAndLooks) {
    EXPECT_EQ(Catalog("getserverdate"), "[res]20180601120000[/res]");
    EXPECT_EQ(Decoded(Catalog("checkForStartupGifts", "100." + Encoded("noId"))),
              R"({"startupGiftsInfo":[{"id":7,"msg":"Hello","giftStrings":"{\"content\":[{\"type\":2,\"id\":\"\",\"amount\":5}]}"}]})");
    const auto redeem = [&](std::string_view code) { return Decoded(Catalog("redeemGiftCode", "100." + Encoded(code))); };
    // Code 1904 is good for one use in all: result 0 brings the prize, 3 says it is used up and 1
    // that there is no such code.
    EXPECT_EQ(redeem("1904"), R"({"result":0,"prize":{"type":1,"id":"","amount":50}})");
    EXPECT_EQ(redeem("1904"), R"({"result":3})");
    EXPECT_EQ(redeem("0000"), R"({"result":1})");
    // Who tells his name has a code once, however often others may.
    const Upload ana{.salt = Login(), .hash = 1};
    Send(ana);
    const auto redeemForAna = [&] {
        const auto token = TokenHelper::GetToken(ana.userId, ana.salt);
        return Decoded(Ask("/giftconsole", {{"op", "redgc"}, {"dt", Format("{0}.{1}.{2}", token, Encoded("ana"), Encoded("2018"))}}));
    };
    EXPECT_EQ(redeemForAna(), R"({"result":0,"prize":{"type":2,"id":"","amount":5}})");
    // Result 2, unlike 3, speaks of this player: code 2018 itself sets no limit on its uses.
    EXPECT_EQ(redeemForAna(), R"({"result":2})");
    EXPECT_EQ(Decoded(Catalog("getplayerdata", "100." + Encoded("p1"))), R"({"pid":"p1","hairColor":258})");
    EXPECT_EQ(Decoded(Catalog("getemblem", "100." + Encoded("e1"))), R"({"eid":"e1","labels":[{"labelColor1":255}]})");
    EXPECT_EQ(Catalog("getplayerdata", "100." + Encoded("p9")), "[err]Item not found[/err]");
}

TEST_F(BackendTest, AGiftWithAMistakeIsNotGivenButNamed) {
    WriteFile(folder / "Server/gifts.json",
              R"({"codes":[{"code":"0001","prize":{"type":"GEMS","id":"","amount":5}},
                           {"code":4711,"prize":{"type":2,"id":"","amount":5}},
                           {"code":"0002","prize":{"type":2,"id":"","amount":-5}},
                           {"code":"0003","prize":{"type":0,"id":"","amount":1}},
                           {"code":"0004","times":"1","prize":{"type":2,"amount":5}},
                           {"code":"0005","prize":{"type":0,"id":"player1"}},
                           {"code":"0006","prize":{"type":9,"id":"ball99"}},
                           {"code":"0007","tims":1,"prize":{"type":2,"amount":5}}],
                  "start":[{"id":1,"msg":"a","prizes":[{"type":99,"amount":1}]},{"msg":"b","prizes":[{"type":2,"amount":1}]},
                           {"id":2,"msg":"c","prizes":[{"type":2,"amount":1}]},{"id":2,"msg":"d","prizes":[{"type":2,"amount":1}]}]})");
    Restart();
    LogCapture log;
    const std::string start = Decoded(Catalog("checkForStartupGifts", "100." + Encoded("noId")));
    // Of the four gifts one has an unknown type, one lacks an id and two share id 2, which leaves
    // one.
    EXPECT_EQ((*Json::Parse(start))["startupGiftsInfo"].Size(), 1u) << start;
    // These entries are faulty, for example by a prize type given as text, a negative amount or
    // the misspelt tims. To the player each looks like a code that does not exist.
    for (const char* code : {"0001", "4711", "0002", "0003", "0004", "0006", "0007"})
        EXPECT_EQ(Decoded(Catalog("redeemGiftCode", "100." + Encoded(code))), R"({"result":1})") << code;
    EXPECT_EQ(Decoded(Catalog("redeemGiftCode", "100." + Encoded("0005"))), R"({"result":0,"prize":{"type":0,"id":"player1"}})");
    // Seven codes and three start gifts make 10. The nine requests above do not repeat the errors.
    EXPECT_EQ(log.Count(LogLevel::Error), 10);
}

TEST_F(BackendTest, MakersChangeTheCatalog) {
    Restart(true);
    EXPECT_EQ(Catalog("addplayer", "100." + Encoded("p2") + "." + Encoded(R"({"pid":"p2"})")), "[res]OK[/res]");
    EXPECT_EQ(Catalog("remplayer", "100.p1"), "[res]OK[/res]");
    EXPECT_EQ(Decoded(Catalog("getplayerlist", "100")), R"({"plist":[{"pid":"p2"}]})");
    EXPECT_EQ(Decoded(Catalog("addplayerversion")), "100;101");
    EXPECT_EQ(Catalog("syncplayercatalog", "101." + Encoded(R"({"plist":[{"pid":"a"},{"pid":"b"}]})")), "[res]OK[/res]");
    // A sync replaces the whole version: a was in the first list and is gone after the second.
    EXPECT_EQ(Catalog("syncplayercatalog", "101." + Encoded(R"({"plist":[{"pid":"b"}]})")), "[res]OK[/res]");
    Restart(true);
    EXPECT_EQ(Decoded(Catalog("getallplayerdata", "101")), R"({"plist":[{"pid":"b"}]})");
    Send({.salt = Login(), .hash = 1});
    EXPECT_TRUE(User("guduid", Encoded("636000000000000001")).starts_with("[res]{"));
}

TEST_F(BackendTest, StatisticsCountOnce) {
    const auto update = [&](std::string_view user, std::string_view stats) {
        return Ask("/update_stats", {{"data", Json::Object({{"stat_user_id", user}, {"stats_json", stats}}).ToText()}});
    };
    EXPECT_EQ(update("stranger", "[]"), R"({"status":2})");
    const std::string id = (*Json::Parse(Ask("/get_stat_user_id", {{"data", "{}"}})))["stat_user_id"].AsText();
    EXPECT_EQ(update(id, R"([{"type":"a"}])"), R"({"status":1})");
    EXPECT_EQ(update(id, R"([{"type":"a"},{"type":"b"}])"), R"({"status":1})");
    EXPECT_EQ(update(id, "[{"), R"({"status":1})");
    backend = nullptr;
    // Two rows, for a and b: the repeated a counts once, and the broken text was acknowledged but
    // left no row.
    EXPECT_EQ(Database(folder / "backend.db").Run("SELECT COUNT(*) FROM stats")[0][0], DatabaseValue(std::int64_t{2}));
}

TEST_F(BackendTest, StrangersFillNoDisk) {
    const Upload ana{.salt = Login(), .hash = 1};
    Send(ana);
    Login("stranger");
    // Opens the backend's file a second time while the backend runs. Statements without a result,
    // such as the inserts, give 0.
    const auto run = [&](std::string_view statement) {
        const auto rows = Database(folder / "backend.db").Run(statement);
        return rows.empty() ? 0 : std::get<std::int64_t>(rows[0][0]);
    };
    // Adds 100,500 salts of strangers, all used earlier than the real ones: row 1 lies 199,999
    // before the oldest of those, row 100,500 still 99,500 before it.
    run("WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n LIMIT 100500) "
        "INSERT INTO salts SELECT 'stranger' || i, i, (SELECT MIN(used) FROM salts) - 200000 + i FROM n");
    backend->TidyUp();
    // Of 100,502 salts 501 go: 100,000 of people without a profile stay, and Ana's on top.
    EXPECT_EQ(run("SELECT COUNT(*) FROM salts"), 100'001);
    EXPECT_EQ(run("SELECT COUNT(*) FROM salts WHERE salt = 1"), 0) << "the oldest go first";
    // This is 25 hours after the start. The login itself clears the salts of strangers, as
    // TidyUp() is not called again.
    Clock::UseSimulated(DateTime(2018, 6, 2, 13));
    const auto ben = Login("ben");
    EXPECT_EQ(run("SELECT COUNT(*) FROM salts"), 2) << "Ana's, who has a profile, and the new one";

    // The last of the disk is for those who are known.
    Restart(false, UINT64_MAX);
    // No disk has UINT64_MAX bytes free, so the reserve cannot be met. Ben's salt is valid, but he
    // has no profile yet and is turned away.
    EXPECT_EQ(Send({.salt = ben, .hash = 1, .socialId = "ben"}), "[err]No room for new players[/err]");
    EXPECT_EQ(Send({.salt = ana.salt, .base = 2, .hash = 2, .section = "a larger kit"}), "[res]3.2[/res]");

    // So is what they have not filled yet.
    run("WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n LIMIT 100000) "
        "INSERT INTO profiles SELECT 'tiny' || i, 2, i, '', '{}' FROM n");
    // Leaves 1 GiB above the reserve. Shared by 100,000 tiny profiles that is about 10,700 bytes
    // each, so they are counted by what they may grow to, not by what they hold.
    Restart(false, std::filesystem::space(folder).available - (1u << 30));
    EXPECT_EQ(Send({.salt = ben, .hash = 1, .socialId = "ben"}), "[err]No room for new players[/err]");
}

TEST_F(BackendTest, OnceTidiedUpItsFileCanBeCopied) {
    Send({.salt = Login(), .hash = 1});
    // This must bring all data into the one file, as the copy below is taken while the backend
    // still runs and brings no other file along.
    backend->TidyUp();
    std::filesystem::copy_file(folder / "backend.db", folder / "copy.db");
    EXPECT_EQ(Database(folder / "copy.db").Run("SELECT revision FROM profiles")[0][0], DatabaseValue(std::int64_t{2}));
}

TEST_F(BackendTest, ABrokenFileIsSetAside) {
    WriteFile(folder / "backend.db", std::string(5000, 'x'));
    LogCapture log;
    // The file was overwritten under a backend that had not been asked anything yet; the first
    // request meets the damage and goes on with a new database.
    EXPECT_EQ(Send({.salt = Login(), .hash = 1}), "[res]2.1[/res]");
    EXPECT_TRUE(log.Has("set aside"));
    EXPECT_TRUE(std::filesystem::exists(folder / "backend.damaged-1.db"));
}

}   // namespace korvanta::backend
