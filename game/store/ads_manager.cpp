/*
 * Plays rewarded videos from one of two networks and tells the outcome to the one callback that is
 * stored. The network is drawn at the start and again after each video that ends, and drawing the
 * unit network also asks it to load. The placement network reports its result in a single call,
 * which is passed on at once. The unit network reports through separate events, which leave a
 * result for OnFrame to deliver. Until Start has run, no video counts as ready.
 */
#include "game/store/ads_manager.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/device/ads.h"
#include "game/data/catalog/game_constants.h"
#include "game/store/rewarded_video.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

constexpr const char* kPlacementId = "rewardedVideo";
constexpr const char* kGameId = "korvanta";
constexpr const char* kAdUnit = "korvanta-rewarded";
constexpr double kLongestPause = 300;   // seconds between tries without a network

// --- start ---

void AdsManager::Start() {
    // A second run would add the listeners again, and each event would then be handled twice.
    if (started) return;
    started = true;
    ReadConstants();
    if (unitNetworkProb > 0) {
        UnitAds::Start(kGameId);
        UnitAds::onLoadFailed.Add({this, &AdsManager::OnLoadFailed});
        UnitAds::onRewarded.Add({this, &AdsManager::OnRewarded});
        UnitAds::onClosed.Add({this, &AdsManager::OnClosed});
    }
    // Has to come after the unit network is started, because the choice may ask it for a video
    // right away.
    ChooseNextNetwork();
    if (placementNetworkProb > 0 && PlacementAds::IsSupported()) PlacementAds::Start(kGameId, placementNetworkTestMode);
}

void AdsManager::ReadConstants() {
    const auto read = [](const char* key, int otherwise) {
        // A missing row and a value that is no number both end in the default, with an error in
        // the log.
        const auto row = GameConstantsMasterList::Instance().GetEntryById(key);
        if (const auto value = row ? ParseInteger(row->Value) : std::nullopt) return static_cast<int>(*value);
        Log::Error("Cannot ready constant {0} from catalog. Defaulting to hardcoded constant ({1})", key, otherwise);
        return otherwise;
    };
    adValueInGems = read("AdValueInGems", 3);
    // The catalog holds thousandths: 250 becomes 0.25.
    placementNetworkProb = static_cast<float>(read("PlacementNetworkProb", 0)) / 1000;
    unitNetworkProb = static_cast<float>(read("UnitNetworkProb", 1000)) / 1000;
    adRerollMaxConsecutiveCount = read("AdRerollMaxConsecutiveCount", 6);
    adMaxTimeInSecsForOpenTimedBoosterPack = read("AdMaxTimeInSecsForOpenTimedBoosterPack", 3600);
    placementNetworkTestMode = read("AdsManagerInTestMode", 0) != 0;
}

void AdsManager::ChooseNextNetwork() {
    // The weights need not add up to 1. With 0.5 for the unit network and 0.25 for the other, the
    // draw runs up to 0.75 and two of three videos come from the unit network.
    const bool unit = Random::Range(0.0f, unitNetworkProb + placementNetworkProb) < unitNetworkProb;
    nextAdFrom = unit ? AdsPlatform::UnitNetwork : AdsPlatform::PlacementNetwork;
    if (unit) Request();
}

void AdsManager::Request() {
    // Without this, OnFrame would ask again in every frame once the pause is over.
    retryAt = 0;
    UnitAds::Request(kAdUnit);
}

// --- showing ---

bool AdsManager::IsRewardedVideoReady() const {
    if (!started) return false;
    return nextAdFrom == AdsPlatform::UnitNetwork ? UnitAds::IsLoaded() : PlacementAds::IsReady(kPlacementId);
}

void AdsManager::ShowRewardedVideoAd(const Callback<AdResult>& callback) {
    resultCb = callback;
    if (nextAdFrom == AdsPlatform::PlacementNetwork) {
        PlacementAds::Show(kPlacementId, {this, &AdsManager::OnPlacementResult});
        SetShowing(true);
    } else if (UnitAds::IsLoaded()) {
        // A reward left from the video before must not count for this one.
        rewardUser = false;
        failedLoads = 0;
        UnitAds::Show();
        SetShowing(true);
    } else {
        // No video starts here; if the load fails, OnLoadFailed makes the callback hear Failed.
        Request();
    }
}

void AdsManager::OnPlacementResult(VideoResult result) {
    // The next network is chosen before the callback runs, so a callback that asks for another
    // video already meets the new choice.
    ChooseNextNetwork();
    SetShowing(false);
    // The cast relies on both enums numbering their results alike.
    Deliver(static_cast<AdResult>(result));
}

void AdsManager::OnClosed() {
    latestResult = rewardUser ? AdResult::Finished : AdResult::Skipped;
    ChooseNextNetwork();
    SetShowing(false);
}

// The first time it tries again at once, then after longer and longer pauses: there may be no network at all.
void AdsManager::OnLoadFailed() {
    if (!latestResult) latestResult = AdResult::Failed;   // a video that was watched still counts
    SetShowing(false);
    // The second failure in a row waits 4 seconds, the third 8, the eighth 256, and from the ninth
    // on the limit of 300 holds. Capping the exponent at 20 keeps the shift within an int.
    if (++failedLoads == 1) Request();
    else retryAt = Clock::RealNow() + std::min(double(1 << std::min(failedLoads, 20)), kLongestPause);
}

void AdsManager::SetShowing(bool value) {
    showingAd = value;
    auto* ui = NorlUIManager::IfAny();
    if (!ui) return;
    if (AdVideo::IsShowing()) ui->ActivateGUI({.name = RewardedVideo::GUIName});
    else ui->DeactivateGUI(RewardedVideo::GUIName);
}

void AdsManager::OnFrame() {
    if (retryAt > 0 && Clock::RealNow() >= retryAt) Request();
    // The result is emptied before the callback runs, so it is told once and a new one may be
    // stored meanwhile.
    if (latestResult) Deliver(*std::exchange(latestResult, std::nullopt));
}

void AdsManager::Deliver(AdResult result) {
    const auto told = resultCb;   // it may ask for the next one
    told(result);
}

}   // namespace korvanta
