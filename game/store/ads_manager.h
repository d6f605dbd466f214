#pragma once
#include "game/core/singleton.h"

namespace korvanta {

// Shows rewarded videos.
class AdsManager final : public SceneSingleton<AdsManager> {
public:
    bool IsShowingAd() const;   // from its start until its result
};

}   // namespace korvanta
