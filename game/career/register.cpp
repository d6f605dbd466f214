/*
 * Makes the component types of the career known to the engine through a single call,
 * RegisterCareer. Register is a template that takes the class itself, so the header of each type
 * is included above and a forward declaration would not do.
 */
#include "game/career/register.h"

#include "engine/scene/component.h"
#include "game/career/cups_screen.h"
#include "game/career/energy_required_button.h"
#include "game/career/events/event_badge_manager.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/career/events/event_popups.h"
#include "game/career/events/event_views.h"
#include "game/career/events/events_screen.h"
#include "game/career/fixture_screen.h"
#include "game/career/map/map_sector_view.h"
#include "game/career/map/map_view.h"
#include "game/career/map/node_map_view.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/career/map/nodes_map_screen.h"
#include "game/career/map/roadmap.h"
#include "game/career/map/scroll_map.h"
#include "game/career/match_info_screen.h"
#include "game/career/recharge_or_video_ad_screen.h"

namespace korvanta {

// A new component of the career needs its header above and a line here. Plain parts such as
// MatchInfoScreen::Side are not listed: they are held by value inside a component and described
// along with it.
void RegisterCareer() {
    ComponentType::Register<BasicEventItemPopup>();
    ComponentType::Register<CupElement>();
    ComponentType::Register<CupRulesPopup>();
    ComponentType::Register<CupsScreen>();
    ComponentType::Register<EnergyRequiredButton>();
    ComponentType::Register<EventBadgeManager>();
    ComponentType::Register<EventChallengeManager>();
    ComponentType::Register<EventBallUI>();
    ComponentType::Register<EventItemList>();
    ComponentType::Register<EventMilestonePointView>();
    ComponentType::Register<EventPenaltyView>();
    ComponentType::Register<EventReward>();
    ComponentType::Register<EventsScreen>();
    ComponentType::Register<EventTierView>();
    ComponentType::Register<FixtureScreen>();
    ComponentType::Register<NewEventPopup>();
    ComponentType::Register<MapSectorView>();
    ComponentType::Register<MapView>();
    ComponentType::Register<MapViewManager>();
    ComponentType::Register<MatchInfoScreen>();
    ComponentType::Register<NodeMGMapView>();
    ComponentType::Register<NodeMapCup>();
    ComponentType::Register<NodeMapView>();
    ComponentType::Register<NodesMapManager>();
    ComponentType::Register<NodesMapScreen>();
    // Popups are components too; this one is asked for by its GUIName.
    ComponentType::Register<RechargeOrVideoAdScreen>();
    ComponentType::Register<RegionLockCustomTween>();
    ComponentType::Register<Roadmap>();
    // ScrollMap gathers the SegmentMapBehavior components below it when it is created, so the two
    // types are used together and both belong in this list.
    ComponentType::Register<ScrollMap>();
    ComponentType::Register<SettingEventItem>();
    ComponentType::Register<SegmentMapBehavior>();
}

}   // namespace korvanta
