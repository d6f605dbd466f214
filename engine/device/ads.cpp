/*
 * Plays one simulated video at a time for two kinds of ad service, which share the state of that
 * video. Load results and the end of a video go through Device::Later, so receivers run from
 * Device::Update and not inside the call that caused them. UnitAds moves from Idle to Asked to
 * Loaded, and back to Idle when its video begins.
 */
#include "engine/device/ads.h"

#include <functional>

#include "engine/base/clock.h"
#include "engine/base/maths.h"

namespace engine {

namespace {

struct Video {
    std::function<void(VideoResult)> ended;   // set while it shows
    double endsAt = 0;
    int number = 0;   // of those shown so far
} video;

void End(VideoResult result) {
    if (!video.ended) return;
    // The exchange empties video.ended at once, so a second End does nothing and the receiver may
    // already begin another video.
    Device::Later(0, [ended = std::exchange(video.ended, nullptr), result] { ended(result); });
}

bool Play(std::function<void(VideoResult)> ended) {
    if (video.ended) return false;
    video.ended = std::move(ended);
    video.endsAt = Clock::RealNow() + AdVideo::length;
    Device::Later(AdVideo::length, [number = ++video.number] {
        // A skipped video leaves its timer waiting. If video 1 is skipped at second 3 and video 2
        // begins at second 4, the first timer fires at second 10, finds 1 against 2 and does
        // nothing.
        if (number == video.number) End(VideoResult::Finished);
    });
    return true;
}

enum class Loading { Idle, Asked, Loaded };
bool unitStarted = false;
Loading unitVideo = Loading::Idle;
bool placementReady = false;

}   // namespace

bool AdVideo::IsShowing() { return static_cast<bool>(video.ended); }
float AdVideo::SecondsLeft() { return IsShowing() ? std::max(0.0f, static_cast<float>(video.endsAt - Clock::RealNow())) : 0; }
void AdVideo::Skip() { End(VideoResult::Skipped); }
void AdVideo::Finish() { End(VideoResult::Finished); }

void UnitAds::Start(std::string_view) { unitStarted = true; }

void UnitAds::Request(std::string_view) {
    if (!unitStarted || unitVideo != Loading::Idle) return;
    unitVideo = Loading::Asked;
    Device::Later(answering.delay, [fails = answering.fails] {
        // Set before the event, so a receiver of onLoadFailed can request again at once.
        unitVideo = fails ? Loading::Idle : Loading::Loaded;
        if (fails) onLoadFailed();
    });
}

bool UnitAds::IsLoaded() { return unitVideo == Loading::Loaded; }

void UnitAds::Show() {
    if (!IsLoaded()) return;
    const bool plays = Play([](VideoResult result) {
        if (result == VideoResult::Finished) onRewarded();
        onClosed();
    });
    // Used up only if it plays; while another video shows, it stays loaded for a later Show.
    if (plays) unitVideo = Loading::Idle;
}

bool PlacementAds::IsSupported() { return true; }

void PlacementAds::Start(std::string_view, bool) {
    Device::Later(answering.delay, [fails = answering.fails] { placementReady = !fails; });
}

bool PlacementAds::IsReady(std::string_view) { return placementReady && !AdVideo::IsShowing(); }

void PlacementAds::Show(std::string_view placement, Callback<VideoResult> done) {
    const bool plays = IsReady(placement) && !answering.fails && Play(done);
    if (!plays) Device::Later(answering.delay, [done] { done(VideoResult::Failed); });
}

}   // namespace engine
