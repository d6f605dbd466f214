/*
 * Registers the squad's component types with the engine, one call for each type. Registration goes
 * by the exact C++ type, so a new component needs both its header and a line here.
 */
#include "game/squad/register.h"

#include "engine/scene/component.h"
#include "game/squad/ball_manager.h"
#include "game/squad/balls/ball_selector_popup.h"
#include "game/squad/balls/ball_ui_camera.h"
#include "game/squad/balls/select_ball_screen.h"
#include "game/squad/cards/player_portrait.h"
#include "game/squad/cards/players_screen.h"
#include "game/squad/development/character_screen.h"
#include "game/squad/development/evolve_info_popup.h"
#include "game/squad/development/filters_screen.h"
#include "game/squad/development/player_selector_popup.h"
#include "game/squad/development/room_button.h"
#include "game/squad/development/scouting_screen.h"
#include "game/squad/development/training_screen.h"
#include "game/squad/lineup/line_up_and_reserve_manager.h"
#include "game/squad/lineup/needs_substitution_screen.h"
#include "game/squad/lineup/player_portrait_menu.h"
#include "game/squad/lineup/switch_player_pause_screen.h"
#include "game/squad/lineup/team_screen.h"

namespace korvanta {

void RegisterSquad() {
    // Plain data such as SubstitutionData and TeamScreenParams has no place in this list, as
    // neither is a component.
    ComponentType::Register<BallManager>();
    ComponentType::Register<BallSelectorPopup>();
    ComponentType::Register<BallUICamera>();
    ComponentType::Register<ItemBall>();
    ComponentType::Register<SelectBallScreen>();
    ComponentType::Register<PlayersScreen>();
    ComponentType::Register<PlayerPortraitElement>();
    ComponentType::Register<PlayerLevelUI>();
    ComponentType::Register<CannedXpItem>();
    ComponentType::Register<CharacterScreen>();
    ComponentType::Register<EvolveInfoPopup>();
    ComponentType::Register<FilterButtons>();
    ComponentType::Register<FiltersScreen>();
    ComponentType::Register<PerkInfo>();
    ComponentType::Register<PlayerSelectorPopup>();
    ComponentType::Register<PlayerStatusPanel>();
    ComponentType::Register<RecoverNowPopup>();
    ComponentType::Register<RoomButton>();
    ComponentType::Register<ScoutingScreen>();
    ComponentType::Register<StatText>();
    ComponentType::Register<TrainingScreen>();
    ComponentType::Register<TrainingSlot>();
    ComponentType::Register<UpgradeCharacterPanel>();
    ComponentType::Register<UpgradeDragAndDrop>();
    ComponentType::Register<UpgradeSlot>();
    // Both line-up managers need their own line: SwitchPlayerPauseScreen refers to this one,
    // TeamScreen to the next.
    ComponentType::Register<LineUpManager>();
    ComponentType::Register<LineUpAndReserveManager>();
    // The popup is opened by its POPUP_NAME, which differs from the class name registered here;
    // IsTeamFit() then casts it to this type.
    ComponentType::Register<NeedsSubstitutionScreen>();
    ComponentType::Register<PlayerPortraitMenu>();
    // Its GUIName says "SwitchPlayers", the class "SwitchPlayer", so one cannot stand in for the
    // other when searching or renaming.
    ComponentType::Register<SwitchPlayerPauseScreen>();
    ComponentType::Register<TeamScreen>();
}

}   // namespace korvanta
