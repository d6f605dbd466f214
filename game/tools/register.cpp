/*
 * Registers the component types of the developers' tools with ComponentType: cheat menus and
 * testers, the makers' editors with their popups and lists, the overlays, and the helpers for
 * scripts. It is one straight run of calls without conditions, results or state of its own. Each
 * type is named as a template argument, which is why the headers of all these tools are included
 * here.
 */
#include "game/tools/register.h"

#include "game/tools/cheats/booster_pack_probability_test.h"
#include "game/tools/cheats/cards_prob_calculus.h"
#include "game/tools/cheats/cheats_main_menu_screen.h"
#include "game/tools/cheats/cheats_progress_screens.h"
#include "game/tools/cheats/cheats_squad_screens.h"
#include "game/tools/cheats/cheats_time_screens.h"
#include "game/tools/cheats/match_cheats.h"
#include "game/tools/cheats/test_loaders.h"
#include "game/tools/cheats/testers.h"
#include "game/tools/makers/color_pickers.h"
#include "game/tools/makers/editor_social_id.h"
#include "game/tools/makers/emblem_popups.h"
#include "game/tools/makers/emblem_tools.h"
#include "game/tools/makers/event_generator.h"
#include "game/tools/makers/event_panels.h"
#include "game/tools/makers/makers_rows.h"
#include "game/tools/makers/player_catalog_sync_ui.h"
#include "game/tools/makers/player_editor.h"
#include "game/tools/makers/player_editor_menu.h"
#include "game/tools/makers/player_editor_popup_manager.h"
#include "game/tools/makers/player_loader_for_poses.h"
#include "game/tools/makers/popup_loading.h"
#include "game/tools/makers/popup_player_list.h"
#include "game/tools/makers/profile_inspector.h"
#include "game/tools/makers/team_editor.h"
#include "game/tools/makers/team_editor_kit.h"
#include "game/tools/makers/team_editor_lists.h"
#include "game/tools/overlays/debug_ui.h"
#include "game/tools/overlays/fps_meter.h"
#include "game/tools/overlays/text_debug.h"
#include "game/tools/scripts/random_hands.h"
#include "game/tools/scripts/roamer.h"
#include "game/tools/scripts/saved_game.h"

namespace korvanta {

// A new component of the tools needs its include above and a line here. A class that is renamed or
// removed stops the build at its line, but one that was never added compiles without a word, so
// compare this list with the headers when a tool's component is not found.
void RegisterTools() {
    ComponentType::Register<BakedSceneLoader>();
    ComponentType::Register<BoosterPackProbabilityTest>();
    ComponentType::Register<CameraPenaltyCheats>();
    // The one name with a qualifier; it is sorted by its last part, among the Cs.
    ComponentType::Register<ProbCalculus::CardsProbCalculus>();
    ComponentType::Register<CheatChangeStatusElement>();
    ComponentType::Register<CheatMenu>();
    ComponentType::Register<CheatPlayerStatus>();
    ComponentType::Register<CheatsCupsScreen>();
    ComponentType::Register<CheatsEmblemEditor>();
    ComponentType::Register<CheatsFixtureScreen>();
    ComponentType::Register<CheatsLocalNotificationsSchedule>();
    ComponentType::Register<CheatsMainMenuScreen>();
    ComponentType::Register<CheatsNodesMap>();
    ComponentType::Register<CheatsPlayerList>();
    ComponentType::Register<CheatsSelectBallScreen>();
    ComponentType::Register<CheatsTeamScreen>();
    ComponentType::Register<CheatsTimePopup>();
    ComponentType::Register<CheatsTutorialScreen>();
    // The order ignores case: the s of CheatsTutorialScreen comes before the U here, though a
    // plain comparison of characters would put capitals first. Keep to that when adding a line.
    ComponentType::Register<CheatUserPlayerList>();
    ComponentType::Register<ColorPicker>();
    ComponentType::Register<ColorSelector>();
    // Its header line asks FpsMeter for the frame rate, so the two belong together although they
    // are registered apart.
    ComponentType::Register<DebugUI>();
    ComponentType::Register<DialogTest>();
    ComponentType::Register<EditorSocialId>();
    ComponentType::Register<EmblemEditorMasterListsLoader>();
    ComponentType::Register<EmblemEditorTools>();
    ComponentType::Register<EmblemPngGenerator>();
    ComponentType::Register<EventChallengesGeneration>();
    ComponentType::Register<EventChallengesHome>();
    ComponentType::Register<EventChallengesPanelsSwap>();
    ComponentType::Register<FpsMeter>();
    ComponentType::Register<GamePadTest>();
    ComponentType::Register<GPGSTester>();
    ComponentType::Register<InGameMenu>();
    ComponentType::Register<LocalNotificationScheduleElement>();
    // The list screens of the team editor hold references to lists of this type, so it is
    // registered beside the screens that use it.
    ComponentType::Register<MakersList>();
    ComponentType::Register<MakersRow>();
    ComponentType::Register<MatchMilestoneEditorData>();
    ComponentType::Register<MilestoneEditorData>();
    ComponentType::Register<MilestoneRow>();
    // SwitchTextOrigins asks for the instance of this type right after it has cloned the strip's
    // template, so the strip depends on this component.
    ComponentType::Register<NorlUILocalizationDebug>();
    ComponentType::Register<NorlUITextDebug>();
    ComponentType::Register<PanelByStepsEventData>();
    ComponentType::Register<PanelMatchByStepsEventData>();
    ComponentType::Register<PanelMatchEventData>();
    ComponentType::Register<PanelPenaltyByStepsEventData>();
    ComponentType::Register<PanelPenaltyEventData>();
    ComponentType::Register<PanelShootOnTargetsByStepsEventData>();
    ComponentType::Register<PlayerItemInspector>();
    // This name stands after PlayerItemInspector, so the alphabet is not kept strictly: look for a
    // type by search and not by its place.
    ComponentType::Register<PatternSelector>();
    ComponentType::Register<PlayerCatalogSyncUI>();
    ComponentType::Register<PlayerEditor>();
    ComponentType::Register<PlayerEditorMenu>();
    ComponentType::Register<PlayerEditorPopupManager>();
    ComponentType::Register<PlayerListElement>();
    ComponentType::Register<PlayerLoaderForPoses>();
    ComponentType::Register<PopupColorPicker>();
    ComponentType::Register<PopupEmblemJSONLoader>();
    ComponentType::Register<PopupEmblemList>();
    ComponentType::Register<PopupEmblemLoading>();
    ComponentType::Register<PopupEmblemLoadSaveDialog>();
    ComponentType::Register<PopupEmblemShowTextures>();
    ComponentType::Register<PopupEyeColorPicker>();
    ComponentType::Register<PopupHairColorPicker>();
    ComponentType::Register<PopupLoading>();
    ComponentType::Register<PopupPlayerList>();
    ComponentType::Register<PopupSkinColorPicker>();
    ComponentType::Register<RandomHands>();
    ComponentType::Register<Roamer>();
    ComponentType::Register<SavedGameWatch>();
    ComponentType::Register<ShootOnTargetsMilestoneEditorData>();
    ComponentType::Register<SoundManagerTester>();
    ComponentType::Register<StadiumSequenceLoader>();
    ComponentType::Register<StreamTester>();
    ComponentType::Register<TeamEditor>();
    // The four list screens of the team editor each derive from MakersScreen with themselves as
    // argument. That base is a template and has no line here, so each screen needs its own.
    // TeamEditorEmblemSection, between them, is a plain Component.
    ComponentType::Register<TeamEditorAllPlayersList>();
    ComponentType::Register<TeamEditorEmblemSection>();
    ComponentType::Register<TeamEditorEmblemsList>();
    ComponentType::Register<TeamEditorExportPopup>();
    ComponentType::Register<TeamEditorListScreen>();
    ComponentType::Register<TeamEditorManager>();
    ComponentType::Register<TeamEditorMenu>();
    ComponentType::Register<TeamEditorPlayerList>();
    ComponentType::Register<TrailerCheatsManager>();
    ComponentType::Register<UserDataFormManager>();
    ComponentType::Register<UserDataInspectorTeamPlayers>();
}

}   // namespace korvanta
