#include "engine/device/ads.h"

#include "game/store/ads_manager.h"
#include "tests/game/data/save/profile_test.h"

using namespace korvanta;

class Ads : public ProfileTest {
protected:
    Ads() { UnitAds::answering = PlacementAds::answering = {}; }

    // A new start of the game, with the weights of the two networks and whatever else the constants say.
    AdsManager& Start(std::string_view constants) {
        AdsManager::Dispose();
        Frames();
        Fill<GameConstantsMasterList>(Format("[{0}]", constants));
        auto& ads = Object::Create("Ads").Add<AdsManager>();
        ads.Start();
        Seconds(0.5);
        log.lines.clear();   // each constant that is missing
        return ads;
    }
    Callback<AdResult> Hear(const std::string& name = "") {
        return [this, name](AdResult result) {
            heard.push_back(name + (result == AdResult::Finished ? "finished" : result == AdResult::Skipped ? "skipped" : "failed"));
        };
    }

    static constexpr const char* kPlacements = R"({"Id":"UnitNetworkProb","Value":"0"},{"Id":"PlacementNetworkProb","Value":"1000"})";
    using Heard = std::vector<std::string>;
    Heard heard;
};

TEST_F(Ads, BothNetworksTellOnceHowAVideoEnded) {
    EXPECT_FALSE(Start(R"({"Id":"UnitNetworkProb","Value":"0"})").IsRewardedVideoReady()) << "it is nobody's turn";
    for (const char* weights : {"", kPlacements}) {
        AdsManager& ads = Start(weights);
        for (const bool watched : {false, true}) {
            ASSERT_TRUE(ads.IsRewardedVideoReady()) << weights;
            ads.ShowRewardedVideoAd(Hear());
            EXPECT_TRUE(ads.IsShowingAd());
            EXPECT_FALSE(ads.IsRewardedVideoReady());
            if (watched) Seconds(AdVideo::length + 0.1);
            else AdVideo::Skip();
            Seconds(1);
            EXPECT_FALSE(ads.IsShowingAd());
        }
        EXPECT_EQ(heard, (Heard{"skipped", "finished"})) << weights;
        heard.clear();
    }
}

TEST_F(Ads, WithoutANetworkTriesBecomeRareAndAWatchedVideoStillCounts) {
    AdsManager& ads = Start("");
    int tries = 0;
    UnitAds::onLoadFailed.Add([&tries] { ++tries; });
    ads.ShowRewardedVideoAd(Hear());
    UnitAds::answering = {.delay = 0, .fails = true};
    AdVideo::Finish();   // the next one is asked for as this one ends, and fails at once
    Seconds(1);
    ASSERT_FALSE(heard.empty());
    EXPECT_EQ(heard[0], "finished");
    Seconds(600);
    EXPECT_GT(tries, 5);
    EXPECT_LT(tries, 12) << "in ten minutes";
    UnitAds::answering = {};
    Seconds(301);
    EXPECT_TRUE(ads.IsRewardedVideoReady()) << "the network is back";
}

TEST_F(Ads, TheLastOneWhoAskedIsAnswered) {
    AdsManager& ads = Start("");
    ads.ShowRewardedVideoAd(Hear("first "));
    ads.ShowRewardedVideoAd(Hear("second "));
    AdVideo::Finish();
    Seconds(0.5);
    EXPECT_EQ(heard, Heard{"second finished"});
}

TEST_F(Ads, ConstantsThatAreMissingOrUnreadableHaveTheirDefaults) {
    const AdsManager& ads = Start(R"({"Id":"AdValueInGems","Value":"many"},{"Id":"AdRerollMaxConsecutiveCount","Value":"2"})");
    EXPECT_EQ(ads.AdValueInGems(), 3);
    EXPECT_EQ(ads.AdRerollMaxConsecutiveCount(), 2);
    EXPECT_EQ(ads.AdMaxTimeInSecsForOpenTimedBoosterPack(), 3600);
}
