/*
 * Makes the component types of this part of the game known to the engine by registering them with
 * ComponentType. The calls take no arguments and return nothing that is used, so no data passes
 * from one to the next. Register is a template on the type itself, which is why the headers that
 * define the types are included here. Plain singletons such as PlayersResourcesManager are no
 * scene components and do not appear. A new component needs a line here, and its header unless one
 * above already brings it in.
 */
#include "game/identity/register.h"

#include "game/identity/club_squad.h"
#include "game/identity/color_palette_manager.h"
#include "game/identity/crests/emblem_cache.h"
#include "game/identity/crests/emblem_generator.h"
#include "game/identity/crests/emblem_label.h"
#include "game/identity/crests/emblem_manager.h"
#include "game/identity/crests/show_current_emblem.h"
#include "game/identity/editors/editor_screen.h"
#include "game/identity/editors/emblem_editor.h"
#include "game/identity/editors/emblem_items_editor.h"
#include "game/identity/editors/emblem_shape_editor.h"
#include "game/identity/editors/kit_editor_screen.h"
#include "game/identity/icon_factory.h"
#include "game/identity/kits/shirt_pattern_manager.h"
#include "game/identity/players/cheering_players.h"
#include "game/identity/players/player_assets_loader.h"
#include "game/identity/players/player_at_home.h"
#include "game/identity/players/player_factory.h"
#include "game/identity/players/player_parts_factory.h"
#include "game/identity/players/player_turning.h"
#include "game/identity/players/player_ui_attitude.h"
#include "game/identity/players/player_ui_camera.h"
#include "game/identity/players/portrait_generator.h"
#include "game/identity/players/ui_training_cameras.h"
#include "game/identity/team_catalog.h"

namespace korvanta {

void RegisterIdentity() {
    ComponentType::Register<ColorPaletteManager>();
    ComponentType::Register<CheeringPlayers>();
    ComponentType::Register<ClubSquad>();
    // No header above bears the name of this type or of ColorSelectorScreen: they come in through
    // one of the others, as EmblemField and EmblemItem do.
    ComponentType::Register<ColorButton>();
    ComponentType::Register<ColorSelectorScreen>();
    ComponentType::Register<EditorScreen>();
    ComponentType::Register<EmblemCache>();
    ComponentType::Register<EmblemCameraRender>();
    ComponentType::Register<EmblemDecorationsEditor>();
    ComponentType::Register<EmblemEditor>();
    ComponentType::Register<EmblemField>();
    ComponentType::Register<EmblemGenerator>();
    ComponentType::Register<EmblemItem>();
    ComponentType::Register<EmblemLabel>();
    ComponentType::Register<EmblemLabelCurveConfig>();
    ComponentType::Register<EmblemLabelEditor>();
    ComponentType::Register<EmblemLocSelector>();
    ComponentType::Register<EmblemManager>();
    ComponentType::Register<EmblemPartButton>();
    ComponentType::Register<EmblemPatternEditor>();
    ComponentType::Register<EmblemShapeEditor>();
    ComponentType::Register<EmblemToolbox>();
    ComponentType::Register<IconFactory>();
    ComponentType::Register<IconResLoader>();
    ComponentType::Register<KitEditorScreen>();
    ComponentType::Register<KitShirtPatternButton>();
    ComponentType::Register<PlayerAssetsLoader>();
    ComponentType::Register<PlayerAtHome>();
    ComponentType::Register<PlayerFactory>();
    ComponentType::Register<PlayerFigure>();
    ComponentType::Register<PlayerInfoRotator>();
    ComponentType::Register<PlayerPartsFactory>();
    ComponentType::Register<PlayerRaiseRotation>();
    ComponentType::Register<PlayerUIAttitude>();
    ComponentType::Register<PlayerUICamera>();
    ComponentType::Register<PlayerUIPointerHandler>();
    // Uses PlayerUICamera's Instance() without a check as soon as a run starts, so that component
    // has to be present wherever pictures are taken.
    ComponentType::Register<PortraitGenerator>();
    ComponentType::Register<ShirtPatternManager>();
    ComponentType::Register<ShowCurrentEmblem>();
    ComponentType::Register<ShowTeamName>();
    ComponentType::Register<TeamCatalog>();
    // Gets its models from PlayerFactory's Instance(), so the gym cannot be filled without that
    // component.
    ComponentType::Register<UITrainingCameras>();
}

}   // namespace korvanta
