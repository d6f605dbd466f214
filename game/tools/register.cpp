#include "game/tools/register.h"

#include "game/tools/booster_pack_probability_test.h"
#include "game/tools/cards_prob_calculus.h"
#include "game/tools/cheats_main_menu_screen.h"
#include "game/tools/cheats_progress_screens.h"
#include "game/tools/cheats_squad_screens.h"
#include "game/tools/cheats_time_screens.h"
#include "game/tools/color_pickers.h"
#include "game/tools/debug_ui.h"
#include "game/tools/editor_social_id.h"
#include "game/tools/fps_meter.h"
#include "game/tools/match_cheats.h"
#include "game/tools/player_catalog_sync_ui.h"
#include "game/tools/player_editor.h"
#include "game/tools/player_editor_menu.h"
#include "game/tools/player_editor_popup_manager.h"
#include "game/tools/player_loader_for_poses.h"
#include "game/tools/popup_loading.h"
#include "game/tools/popup_player_list.h"
#include "game/tools/random_hands.h"
#include "game/tools/test_loaders.h"
#include "game/tools/testers.h"
#include "game/tools/text_debug.h"

namespace korvanta {

void RegisterTools() {
    ComponentType::Register<BakedSceneLoader>();
    ComponentType::Register<BoosterPackProbabilityTest>();
    ComponentType::Register<CameraPenaltyCheats>();
    ComponentType::Register<ProbCalculus::CardsProbCalculus>();
    ComponentType::Register<CheatChangeStatusElement>();
    ComponentType::Register<CheatMenu>();
    ComponentType::Register<CheatPlayerStatus>();
    ComponentType::Register<CheatUserPlayerList>();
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
    ComponentType::Register<ColorPicker>();
    ComponentType::Register<DebugUI>();
    ComponentType::Register<DialogTest>();
    ComponentType::Register<EditorSocialId>();
    ComponentType::Register<FpsMeter>();
    ComponentType::Register<GamePadTest>();
    ComponentType::Register<GPGSTester>();
    ComponentType::Register<InGameMenu>();
    ComponentType::Register<LocalNotificationScheduleElement>();
    ComponentType::Register<NorlUILocalizationDebug>();
    ComponentType::Register<NorlUITextDebug>();
    ComponentType::Register<PlayerCatalogSyncUI>();
    ComponentType::Register<PlayerEditor>();
    ComponentType::Register<PlayerEditorMenu>();
    ComponentType::Register<PlayerEditorPopupManager>();
    ComponentType::Register<PlayerListElement>();
    ComponentType::Register<PlayerLoaderForPoses>();
    ComponentType::Register<PopupColorPicker>();
    ComponentType::Register<PopupEyeColorPicker>();
    ComponentType::Register<PopupHairColorPicker>();
    ComponentType::Register<PopupLoading>();
    ComponentType::Register<PopupPlayerList>();
    ComponentType::Register<PopupSkinColorPicker>();
    ComponentType::Register<RandomHands>();
    ComponentType::Register<SoundManagerTester>();
    ComponentType::Register<StadiumSequenceLoader>();
    ComponentType::Register<StreamTester>();
    ComponentType::Register<TrailerCheatsManager>();
}

}   // namespace korvanta
