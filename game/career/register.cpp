#include "game/career/register.h"

#include "engine/scene/component.h"
#include "game/career/energy_required_button.h"
#include "game/career/event_badge_manager.h"
#include "game/career/event_challenge_manager.h"
#include "game/career/nodes_map_manager.h"
#include "game/career/recharge_or_video_ad_screen.h"

namespace korvanta {

void RegisterCareer() {
    ComponentType::Register<EnergyRequiredButton>();
    ComponentType::Register<EventBadgeManager>();
    ComponentType::Register<EventChallengeManager>();
    ComponentType::Register<NodesMapManager>();
    ComponentType::Register<RechargeOrVideoAdScreen>();
}

}   // namespace korvanta
