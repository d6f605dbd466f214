#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/net/local_server.h"
#include "engine/store/settings.h"
#include "game/data/login/analytics_manager.h"
#include "game/data/login/register.h"
#include "game/data/login/stats_manager_io.h"
#include "tests/support/engine_test.h"

using namespace korvanta;

// Usage statistics and the service that takes them.
class UsageStatsTest : public EngineTest {
protected:
    UsageStatsTest() { RegisterLogin(); }
    ~UsageStatsTest() override { Settings::Close(); }

    void StartGame() {
        Make(R"(<Object><SessionManager/><BigQueryStatsManager statsServerUrl="http://stats.test"/><AnalyticsManager/></Object>)");
    }
    void Pass(int seconds) {
        for (int i = 0; i < seconds; ++i) Clock::Skip(1), Frames();
    }
    // The kinds of what waits, in order.
    static std::string Pending() {
        std::string kinds;
        const auto stats = Json::Parse(StatsManagerIO::GetStats().value_or("[]"));
        for (const Json& stat : stats->Items()) kinds += stat["type"].AsText() + " ";
        return kinds;
    }

    struct Request {
        double time;
        std::string path;
        Json data;
    };
    std::vector<Request> requests;
    std::function<std::string(const Request&)> answer = [](const Request& request) {
        return request.path == "/get_stat_user_id" ? R"({"stat_user_id":"me"})" : R"({"status":1})";
    };
    LocalServer service{"http://stats.test", [this](const HttpCall& call) {
                            requests.push_back({Clock::RealNow(), call.path, Json::Parse(call.Field("data")).value_or(Json())});
                            const std::string body = answer(requests.back());
                            return body == "down" ? HttpReply{500, ""} : HttpReply{200, body};
                        }};
};

TEST_F(UsageStatsTest, WhatTheServiceHasIsForgottenAndTheRestStays) {
    StartGame();
    EXPECT_EQ(StatsManagerIO::GetStatUserId(), "");
    EXPECT_EQ(Pending(), "stat_install stat_session ");
    answer = [this, usual = answer](const Request& request) {
        if (request.path == "/update_stats" && requests.size() == 2) AnalyticsManager::Instance()->RegisterEvent({});   // while they travel
        return usual(request);
    };
    Pass(3);
    ASSERT_GE(requests.size(), 2u);
    EXPECT_EQ(requests[0].path, "/get_stat_user_id");
    EXPECT_EQ(requests[1].data["stat_user_id"].AsText(), "me");
    const auto sent = Json::Parse(requests[1].data["stats_json"].AsText());
    ASSERT_TRUE(sent && sent->Size() == 2);
    EXPECT_EQ((*sent)[0].Members().front().first, "type");
    EXPECT_EQ((*sent)[1]["timestamp"].AsInteger(), DateTime(2018, 6, 1, 12).ToUnixMilliseconds() / 1000);
    EXPECT_EQ((*sent)[1]["retention_age"].AsText(), "D0");
    Pass(20);
    EXPECT_EQ(requests.size(), 3u);
    EXPECT_EQ((*Json::Parse(requests.back().data["stats_json"].AsText()))[0]["type"].AsText(), "stat_events");
    EXPECT_EQ(Pending(), "");
    EXPECT_EQ(StatsManagerIO::GetStatUserId(), "me");
}

TEST_F(UsageStatsTest, AServiceInTroubleIsAskedLessAndLess) {
    for (const char* trouble : {"down", "", "<html>", "[]", R"({"stat_user_id":""})"}) {
        requests.clear();
        answer = [trouble](const Request&) { return trouble; };
        Make(
            R"(<Object name="Stats"><SessionManager/><BigQueryStatsManager statsServerUrl="http://stats.test"/><AnalyticsManager/></Object>)");
        Pass(1000);
        ASSERT_EQ(requests.size(), 8u) << trouble;
        const int waits[] = {10, 20, 40, 80, 160, 300, 300};
        for (std::size_t i = 0; i < 7; ++i) EXPECT_NEAR(requests[i + 1].time - requests[i].time, waits[i], 3) << trouble;
        EXPECT_FALSE(Pending().empty());
        DestroyNow(*FindObject("Stats"));
    }
    std::erase_if(log.lines, [](const LogLine& line) { return line.text.find("StatsManager: Error requesting") != line.text.npos; });
}

TEST_F(UsageStatsTest, ARejectedInstallStartsOverWithoutHurry) {
    StartGame();
    answer = [](const Request& request) {
        return request.path == "/get_stat_user_id" ? R"({"stat_user_id":"nobody"})" : R"({"status":2})";
    };
    Pass(60);
    EXPECT_LE(requests.size(), 16u);
    EXPECT_GE(requests.size(), 6u);
    EXPECT_EQ(Pending(), "stat_install stat_session ");
}

TEST_F(UsageStatsTest, OnlySentStatsAreRemoved) {
    const struct {
        const char *now, *sent, *left;
    } cases[] = {
        {R"([{"a":1},{"b":2}])", R"([{"a":1}])", R"([{"b":2}])"},
        {R"([{"a":1}])", R"([{"a":1}])", "[]"},
        {R"([{"c":3}])", R"([{"a":1}])", "[]"},
        {R"([{"a":1}])", "[]", R"([{"a":1}])"},
        {R"([{"a":1}])", R"({"a":1})", R"([{"a":1}])"},
    };
    for (const auto& one : cases) {
        StatsManagerIO::SetStats(one.now);
        StatsManagerIO::RemoveStats(one.sent);
        EXPECT_EQ(StatsManagerIO::GetStats(), one.left) << one.now << " " << one.sent;
    }
}
