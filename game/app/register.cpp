/*
 * Registers the component classes of game/app and its tutorials with ComponentType, so that scene
 * and template data can name them. RegisterRooms calls this along with the registrations of the
 * other folders, before StartGame loads the first scene.
 */
#include "game/app/register.h"

#include "game/app/game_app_manager.h"
#include "game/app/how_to_play_screen.h"
#include "game/app/intro_sign_manager.h"
#include "game/app/local_notification_manager.h"
#include "game/app/main_menu_screen.h"
#include "game/app/managers_instantiator.h"
#include "game/app/master_list_loader.h"
#include "game/app/settings_screen.h"
#include "game/app/shell_parts.h"
#include "game/app/starter_scene_downloading_bar.h"
#include "game/app/tutorials/gestures_screen.h"
#include "game/app/tutorials/highlighted_areas.h"
#include "game/app/tutorials/tutorial_blocker_screen.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/app/tutorials/tutorial_movement.h"
#include "game/app/tutorials/tutorial_ui.h"
#include "game/app/version_notification_popup.h"

namespace korvanta {

// A new component class of this folder needs its line here and its header above. The lines run
// alphabetically by class name, which makes a gap easy to spot. SceneLoader and QualityManager are
// singletons that code reaches through Instance(), and have no line.
void RegisterApp() {
    ComponentType::Register<GameAppManager>();
    ComponentType::Register<GesturesScreen>();
    ComponentType::Register<HighlightedArea>();
    ComponentType::Register<HighlightedObject>();
    ComponentType::Register<HowToPlayScreen>();
    ComponentType::Register<IntroSignCamera>();
    ComponentType::Register<IntroSignManager>();
    ComponentType::Register<LocalNotificationManager>();
    ComponentType::Register<MainMenuScreen>();
    ComponentType::Register<ManagersInstantiator>();
    ComponentType::Register<MasterListLoader>();
    // One header may bring several classes: this one, SetGlobalTransitions and ShowBackendURL all
    // come from shell_parts.h.
    ComponentType::Register<PrivacyOptOutHandler>();
    ComponentType::Register<SetGlobalTransitions>();
    ComponentType::Register<SettingsScreen>();
    ComponentType::Register<ShowBackendURL>();
    ComponentType::Register<StarterSceneDownloadingBar>();
    ComponentType::Register<TapGestureAnim>();
    ComponentType::Register<TeamHighlightedObject>();
    ComponentType::Register<TutorialBlockerScreen>();
    ComponentType::Register<TutorialManager>();
    ComponentType::Register<TutorialMovementArea>();
    ComponentType::Register<TutorialOptionUI>();
    ComponentType::Register<TutorialUI>();
    ComponentType::Register<VersionNotificationPopup>();
}

}   // namespace korvanta
