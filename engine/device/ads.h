#pragma once
#include <string>

#include "engine/base/event.h"
#include "engine/device/device.h"

namespace engine {

enum class VideoResult { Failed, Skipped, Finished };

// The simulated video that both networks show. The game draws it above everything and lets no input through.
class AdVideo {
public:
    static bool IsShowing();
    static float SecondsLeft();   // at 0 it has been watched and ends by itself
    static void Skip();           // closed before the end
    static void Finish();         // as if watched to the end

    static inline float length = 10;   // seconds, of the next video
};

// A network that loads one video at a time for an ad unit and reports by events.
class UnitAds {
public:
    static void Start(std::string_view appId);
    static void Request(std::string_view adUnit);
    static bool IsLoaded();
    static void Show();   // the loaded video, once; nothing without one

    static inline Event<> onLoadFailed;
    static inline Event<> onRewarded;   // before onClosed, when the video was watched
    static inline Event<> onClosed;
    static inline Answering answering;   // of requests
};

// A network that shows a video for a placement and answers how it went.
class PlacementAds {
public:
    static bool IsSupported();
    static void Start(std::string_view appId, bool testMode);
    static bool IsReady(std::string_view placement);
    static void Show(std::string_view placement, Callback<VideoResult> done);

    static inline Answering answering;   // of start and show
};

}   // namespace engine
