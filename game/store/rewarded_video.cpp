/*
 * Redraws the countdown and the bar of a playing video on each frame from the seconds AdVideo has
 * left, and passes a skip on to it.
 */
#include "game/store/rewarded_video.h"

#include <cmath>

#include "engine/device/ads.h"
#include "engine/scene/value_types.h"

namespace korvanta {

void RewardedVideo::Describe(Fields<RewardedVideo>& f) {
    f("bar", &RewardedVideo::bar).Required(), f("timeText", &RewardedVideo::timeText).Required();
    f.Operation("Skip", &RewardedVideo::Skip);
}

void RewardedVideo::OnFrame() {
    const float left = AdVideo::SecondsLeft();
    // Rounded up, so 7.5 seconds read as 8, and 0 appears only when none are left. Of 30 seconds,
    // 7.5 left fill the bar to 0.75.
    timeText->SetTags({static_cast<int>(std::ceil(left))});
    bar->SetValue(1 - left / AdVideo::length);
}

void RewardedVideo::Skip() { AdVideo::Skip(); }

}   // namespace korvanta
