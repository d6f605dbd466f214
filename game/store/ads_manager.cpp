#include "game/store/ads_manager.h"

#include "engine/base/seam.h"

namespace korvanta {

bool AdsManager::IsShowingAd() const { return SEAM("tell whether a video is on screen"), false; }

}   // namespace korvanta
