#pragma once
#include <optional>

#include "engine/base/event.h"
#include "game/core/singleton.h"

namespace engine {
enum class VideoResult;
}

namespace korvanta {

enum class AdResult { Failed = 0, Skipped = 1, Finished = 2 };   // only the last one earns something
enum class AdsPlatform { UnitNetwork = 0, PlacementNetwork = 1 };

// Shows rewarded videos, each from one of two networks that take turns by chance.
class AdsManager final : public SceneSingleton<AdsManager> {
public:
    void OnFrame() override;

    void Start();   // once the game's constants are read
    bool IsRewardedVideoReady() const;
    void ShowRewardedVideoAd(const Callback<AdResult>& callback);   // ask first whether one is ready
    bool IsShowingAd() const { return showingAd; }                  // from its start until its result

    int AdValueInGems() const { return adValueInGems; }
    int AdRerollMaxConsecutiveCount() const { return adRerollMaxConsecutiveCount; }
    int AdMaxTimeInSecsForOpenTimedBoosterPack() const { return adMaxTimeInSecsForOpenTimedBoosterPack; }

private:
    void ReadConstants();
    void ChooseNextNetwork();
    void Request();
    void OnLoadFailed();
    void OnRewarded() { rewardUser = true; }
    void OnClosed();
    void OnPlacementResult(VideoResult result);
    void SetShowing(bool value);   // with the film that stands for both networks
    void Deliver(AdResult result);

    bool started = false, showingAd = false, rewardUser = false;
    int adValueInGems = 3, adRerollMaxConsecutiveCount = 6, adMaxTimeInSecsForOpenTimedBoosterPack = 3600;   // seconds
    bool placementNetworkTestMode = false;
    float placementNetworkProb = 0, unitNetworkProb = 1;   // weights
    AdsPlatform nextAdFrom = AdsPlatform::UnitNetwork;
    Callback<AdResult> resultCb;
    std::optional<AdResult> latestResult;   // told in the next frame
    int failedLoads = 0;                    // in a row
    double retryAt = 0;                     // 0 when nothing waits for another try
};

}   // namespace korvanta
