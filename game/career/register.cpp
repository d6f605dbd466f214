#include "game/career/register.h"

#include "engine/scene/component.h"
#include "game/career/event_badge_manager.h"
#include "game/career/event_challenge_manager.h"
#include "game/career/nodes_map_manager.h"

namespace korvanta {

void RegisterCareer() {
    ComponentType::Register<EventBadgeManager>();
    ComponentType::Register<EventChallengeManager>();
    ComponentType::Register<NodesMapManager>();
}

}   // namespace korvanta
