/*
 * Makes the component classes of the UI known to ComponentType, those for texts first by way of
 * RegisterTexts. It only names types and creates no popup, screen or manager itself.
 */
#include "game/ui/register.h"

#include "game/ui/flow/camera_fader.h"
#include "game/ui/flow/norl_ui_transition_manager.h"
#include "game/ui/loading_screens.h"
#include "game/ui/norl_ui_camera.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/popups/toast.h"
#include "game/ui/screen_helpers.h"
#include "game/ui/texts/register_texts.h"
#include "game/ui/user_select_progress_screen.h"
#include "game/ui/widgets/audio_ui_controller.h"
#include "game/ui/widgets/confetti.h"
#include "game/ui/widgets/fade_group.h"
#include "game/ui/widgets/floodlights.h"
#include "game/ui/widgets/rests_at_first.h"
#include "game/ui/world_cover.h"

namespace korvanta {

void RegisterUI() {
    RegisterTexts();
    ComponentType::Register<NorlUI>();
    ComponentType::Register<NorlUIPanel>();
    ComponentType::Register<NorlUICamera>();
    ComponentType::Register<NorlUIManager>();
    ComponentType::Register<NorlUITransition>();
    ComponentType::Register<NorlUITransitionButton>();
    ComponentType::Register<FadeGroup>();
    ComponentType::Register<NorlUITransitionManager>();
    ComponentType::Register<NorlUIScreen>();
    // The plain popup is listed as a type of its own: it has no pure virtual methods, so a popup
    // that needs nothing beyond texts and buttons can use it directly.
    ComponentType::Register<NorlUIMsgBox>();
    ComponentType::Register<NorlUIMsgBoxManager>();

    ComponentType::Register<GenericLoadingScreen>();
    ComponentType::Register<ProcessingScreen>();
    ComponentType::Register<WaitPopup>();
    ComponentType::Register<Toast>();
    ComponentType::Register<Floodlights>();
    ComponentType::Register<WorldCover>();
    ComponentType::Register<Confetti>();
    ComponentType::Register<RestsAtFirst>();
    ComponentType::Register<LoadingPanel>();
    ComponentType::Register<AudioUIController>();
    ComponentType::Register<UserDataPanel>();
    ComponentType::Register<UserSelectProgressScreen>();
    ComponentType::Register<SaveConflictScreen>();

    ComponentType::Register<CameraFader>();
    ComponentType::Register<TransitionManager>();
    ComponentType::Register<CircleTransition>();
    // These are registered whatever the device is. The enabler, the mover and the resizer ask
    // IsIPhoneX when they start, the rescaler goes by the screen's shape, and the fake notch
    // removes itself outside the editor.
    ComponentType::Register<iPhoneXEnabler>();
    ComponentType::Register<iPhoneXPanelMover>();
    ComponentType::Register<iPhoneXPanelResizer>();
    ComponentType::Register<iPhoneXRescaler>();
    ComponentType::Register<iPhoneXFakeNotch>();
    ComponentType::Register<CameraSizeModifier>();
    ComponentType::Register<NoInputArea>();
    // Also registered everywhere; it checks the platform itself in each frame.
    ComponentType::Register<ButtonBack>();
    // The class is empty, but even a mark needs a type of its own to be told from other
    // components.
    ComponentType::Register<HideOnAndroid>();
}

}   // namespace korvanta
