#include "game/store/register.h"

#include "engine/scene/component.h"
#include "game/store/ads_manager.h"
#include "game/store/booster_pack_manager.h"
#include "game/store/club_counters.h"
#include "game/store/packs/booster_pack_screen.h"
#include "game/store/rewarded_video.h"

namespace korvanta {

void RegisterStore() {
    ComponentType::Register<AdsManager>();
    ComponentType::Register<BoosterPackManager>();
    ComponentType::Register<BoosterPackScreen>();
    ComponentType::Register<ClubCounters>();
    ComponentType::Register<RewardedVideo>();
}

}   // namespace korvanta
