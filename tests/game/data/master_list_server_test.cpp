/*
 * Checks which rows a master list ends up with when the game ships a file, a copy may have been
 * kept and a server offers newer ones. Read is the path through it: it hands over the versions,
 * pushes the queued command out, runs frames until the reply is in, and leaves the requests in
 * asked and the outcomes in answers. The list is a singleton that keeps its rows from one Read to
 * the next.
 */
#include "engine/base/files.h"
#include "engine/net/local_server.h"
#include "engine/store/settings.h"
#include "game/data/catalog/catalog_file.h"
#include "game/data/catalog/master_list.h"
#include "game/data/net/game_server.h"
#include "tests/support/engine_test.h"

using namespace korvanta;

namespace {

class ServedFruit final : public MasterListEntry {
protected:
    void OnInitFromJson(const CatalogRow&) override {}
};
class ServedFruits final : public MasterList<ServedFruits, ServedFruit> {
public:
    ServedFruits() : MasterList("fruits") {}
};

class MasterListServerTest : public EngineTest {
protected:
    MasterListServerTest() {
        SetDataFolder(folder / "data");
        Content("Catalog/fruits.json", own);
        ComponentType::Register<GameServer>();
        Make(R"(<Object name="Server"><GameServer backendAddressProd="http://test"/></Object>)");
    }
    ~MasterListServerTest() override { Settings::Close(); }

    void Read(const MasterListVersions& versions) {
        // Cleared first, so that an empty asked afterwards means this very call sent no command.
        asked.clear(), answers.clear();
        fruits.ReadMasterList(&versions, false, [this](bool ok) { answers.push_back(ok); });
        GameServer::Instance()->FlushQueue(false);
        Frames(30);
    }

    const std::string own = R"([{"Id":"own"}])";
    std::string reply, status = "0";   // to each command
    std::vector<std::string> asked;
    std::vector<bool> answers;
    ServedFruits& fruits = ServedFruits::Instance();
    LocalServer server{
        "http://test", [this](const HttpCall& call) {
            const auto commands = Json::Parse(call.Field("cmds"));
            const Json& command = (*commands)["commands"][0];
            asked.push_back(command["parameters"].ToText());
            // The reply is pasted in as raw JSON, so a test can spoil the whole body: "rubbish" as
            // parameters leaves text that no longer parses.
            const std::string response = Format(R"({"id":{0},"status":{1},"parameters":{2}})", command["id"].AsInteger(), status, reply);
            return HttpReply{.body = Format(R"({"status":0,"responses":[{0},{0}]})", response)};   // said twice, it counts once
        }};
};

}   // namespace

TEST_F(MasterListServerTest, OnlyWhatHasChangedIsFetchedAndThenKept) {
    reply = R"({"status":0,"version":"1","revision":8,"data":"[{\"Id\":\"new\"}]"})";
    // Version and revision equal those of the shipped file, so there is nothing to fetch.
    Read({{"fruits", {"fruits", CatalogFile::version, CatalogFile::Revision(own)}}});
    EXPECT_TRUE(asked.empty());
    EXPECT_TRUE(fruits.GetEntryById("own"));
    Read({{"fruits", {"fruits", 1, 8}}});
    EXPECT_EQ(asked, std::vector<std::string>{R"({"masterListId":"fruits","version":1})"});
    EXPECT_TRUE(fruits.GetEntryById("new"));
    EXPECT_EQ(answers, std::vector{true});
    // The same version 1 and revision 8 again: the copy kept from the last answer satisfies them
    // without a request.
    Read({{"fruits", {"fruits", 1, 8}}});
    EXPECT_TRUE(asked.empty());
    // Without an entry for the list there is no version to name, so the command asks for the
    // newest one instead.
    Read({});
    EXPECT_EQ(asked, std::vector<std::string>{R"({"masterListId":"fruits","lastest":true})"});
    // Another server's copies are its own.
    GameServer::Instance()->SetURL("http://other");
    fruits.ReadLocalData();
    EXPECT_EQ(fruits.MasterListRevision(), CatalogFile::Revision(own));
}

TEST_F(MasterListServerTest, WhateverTheServerAnswersStartUpGoesOnWithWhatLiesHere) {
    // Command status and parameters: a refusal, missing data, rows cut short, null, and a body
    // that is no JSON.
    const std::pair<const char*, const char*> cases[] = {
        {"2", R"({"error_description":"tired"})"},
        {"0", "{}"},
        {"0", R"({"status":0,"version":1,"revision":8})"},
        {"0", R"({"status":0,"version":1,"revision":8,"data":"[{"})"},
        {"0", R"({"status":0,"version":1,"revision":8,"data":null})"},
        {"0", "rubbish"},
    };
    for (const auto& [status_, reply_] : cases) {
        status = status_, reply = reply_;
        Read({{"fruits", {"fruits", 1, 8}}});
        EXPECT_EQ(answers, std::vector{false}) << reply;
        EXPECT_TRUE(fruits.GetEntryById("own")) << reply;
        // Empties the singleton; otherwise "own" from this case would still be found in the next
        // one.
        fruits.Init(0, 0, "");
        log.lines.clear();
    }
    fruits.ReadLocalData();
    // Revision 8 here would mean that one of the bad answers had been stored.
    EXPECT_EQ(fruits.MasterListRevision(), CatalogFile::Revision(own)) << "something unusable was kept";
}
