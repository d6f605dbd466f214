/*
 * Plays the falling sign in front of the menu as a chain of steps. OnStart takes the flag from
 * ProgressManager and switches to the sign's camera; OnFrame then waits for the menus, hides them
 * and starts the first dialogue. The end of that dialogue fades the picture in and sets the camera
 * moving, which triggers the sign on the way. Once the sign lies, the second dialogue starts, and
 * its end brings the menus back and begins the lessons. The main camera takes over only when the
 * menus are shown and the glide is over.
 */
#include "game/app/intro_sign_manager.h"

#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/motion/animator.h"
#include "engine/scene/template.h"
#include "engine/scene/value_types.h"
#include "game/app/main_menu_screen.h"
#include "game/app/tutorials/menu_lessons.h"
#include "game/career/map/map_view.h"
#include "game/core/audio_manager.h"
#include "game/core/cheats.h"
#include "game/core/events/tutorial_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/string_util.h"
#include "game/progress/progress_manager.h"
#include "game/store/topbar/top_bar_screen.h"
#include "game/ui/flow/camera_fader.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/dialog_manager.h"

namespace korvanta {

// --- the camera ---

void IntroSignCamera::Describe(Fields<IntroSignCamera>& f) {
    using C = IntroSignCamera;
    f("circleTransition", &C::circleTransition).Required();
    // Both lower bounds lie above zero for a reason: OnFrame divides by cameraMovementTime, and
    // with a speed of 0 the camera would never arrive.
    f("cameraMovementTime", &C::cameraMovementTime).Range(0.1f, 60), f("cameraMovementSpeed", &C::cameraMovementSpeed).Range(0.01f, 60);
    f("animationPlayMoment", &C::animationPlayMoment).Range(0, 1), f("finishTime", &C::finishTime).Range(0, 60);
}

// Keeps the present position and rotation as the start of the glide, to which Reset returns. It
// has to come before StartMovement, because OnFrame uses mainCamera and the animator without a
// check.
void IntroSignCamera::Stand(Object& goal, Animator& sign) {
    mainCamera = goal;
    signCameraAnimator = sign;
    initialPosition = Owner().Position();
    initialRotation = Owner().Rotation();
    Reset();
}

void IntroSignCamera::Reset() {
    Owner().SetPosition(initialPosition);
    Owner().SetRotation(initialRotation);
    movingCamera = signAnimationStarted = finished = false;
    accumTime = 0;
    finishTimer.Reset(finishTime);
    if (signCameraAnimator) signCameraAnimator->Rebind();
    circleTransition->Owner().SetActive(true);
    circleTransition->Reset();
}

void IntroSignCamera::StartMovement(const std::string& triggerName) {
    animationTrigger = triggerName;
    movingCamera = true;
    circleTransition->StartTransition();
}

void IntroSignCamera::OnFrame() {
    // Stands before the return below because the timer may have to run on after the camera has
    // arrived. It also stands before the trigger, so counting begins in the frame after the sign
    // starts to fall.
    if (signAnimationStarted && !finished) {
        finishTimer.Update(Clock::UnscaledDelta());
        finished = finishTimer.Finished();
    }
    if (!movingCamera) return;
    // With the defaults, 0.3 is added each second, so the 3 of cameraMovementTime take 10 seconds.
    // The sign is triggered at half the way, after 5 seconds, and counts as finished about 0.5
    // seconds later, while the camera is still moving.
    accumTime += Clock::UnscaledDelta() * cameraMovementSpeed;
    const float share = Clamp01(accumTime / cameraMovementTime);
    Owner().SetPosition(Lerp(initialPosition, mainCamera->Position(), share));
    // A lerp between two rotations does not keep unit length, hence the normalize. glm::lerp also
    // wants a share from 0 to 1, which Clamp01 provides.
    Owner().SetRotation(glm::normalize(glm::lerp(initialRotation, mainCamera->Rotation(), share)));
    if (!signAnimationStarted && share >= animationPlayMoment) {
        signAnimationStarted = true;
        signCameraAnimator->SetTrigger(animationTrigger);
    }
    // Cleared last, so that an animationPlayMoment of 1 still triggers the sign in the frame of
    // arrival.
    movingCamera = share < 1;
}

// --- the sequence ---

void IntroSignManager::Describe(Fields<IntroSignManager>& f) {
    using M = IntroSignManager;
    f("mainCameraGO", &M::mainCameraGO).Required(), f("introSignParent", &M::introSignParent).Required();
    f("introSignCamera", &M::introSignCamera).Required();
    f("dialogAfterFallDelay", &M::dialogAfterFallDelay).Range(0, 60);
    f("animationTrigger", &M::animationTrigger), f("forceSign", &M::forceSign);
}

void IntroSignManager::OnStart() {
    // The flag is cleared as it is read, even when forceSign is set, so the next visit does not
    // show the sign again by itself.
    showIntroSign = std::exchange(ProgressManager::Instance().showIntroSign, false) || forceSign;
    Tell(&CameraFader::SetAlpha, 0.0f);
    if (!showIntroSign) return;
    UseSignCamera(true);
    const auto sign = Resources::Load<Template>("Stadiums/IntroSign/Intro_Sign");
    introSignCamera->Stand(*mainCameraGO, *Clone(*sign, introSignParent.Get()).Get<Animator>());
    Listen<&IntroSignManager::OnDialogEnd>(*this);
}

void IntroSignManager::UseSignCamera(bool on) {
    introSignCamera->Owner().SetActive(on);
    mainCameraGO->SetActive(!on);
    isActive = on;
}

void IntroSignManager::OnFrame() {
    if (!showIntroSign) return;
    if (!menusHidden && HideMenus()) {
        menusHidden = true;
        DialogManager::Instance()->StartDialog("tutorialFired1_1", 0, true);
    }
    if (!finished && introSignCamera->Finished()) {
        finished = true;
        PlaySound(SndId::TutorialSignFall);
        DialogManager::Instance()->StartDialog("tutorialFired2_1", dialogAfterFallDelay);
    }
    // Waits for whichever comes later, the end of the second dialogue or the arrival of the
    // camera.
    if (isActive && menusShown && introSignCamera->HasArrived()) UseSignCamera(false);   // both see the same now
    if (Cheats::KeyDown(Key::B)) Reset();
    else if (Cheats::KeyDown(Key::N)) StartTransition();
}

bool IntroSignManager::HideMenus() {
    auto* ui = NorlUIManager::IfAny();
    auto* menu = ui ? ui->GetActiveGUIComponent<MainMenuScreen>(MainMenuScreen::GUIName) : nullptr;
    auto* bar = ui ? ui->GetActiveGUIComponent<TopBarScreen>(TopBarScreen::GUIName) : nullptr;
    // Checked before anything is hidden: a false leaves all as it was, and OnFrame tries again in
    // the next frame.
    if (!menu || !bar || !DialogManager::Instance()->FinishLoading()) return false;
    menu->Hide();
    bar->Hide();
    MapViewManager::HideMissionScreen();
    return true;
}

void IntroSignManager::ShowMenus() {
    auto* ui = NorlUIManager::Instance();
    if (auto* menu = ui->GetActiveGUIComponent<MainMenuScreen>(MainMenuScreen::GUIName)) menu->ShowWithTransition();
    if (auto* bar = ui->GetActiveGUIComponent<TopBarScreen>(TopBarScreen::GUIName)) bar->ShowWithTransition();
    MapViewManager::ShowMissionScreen();
    menusShown = true;
}

void IntroSignManager::OnDialogEnd(const EvnDialogEnded& ended) {
    // The ids compared here lack the "_1" with which OnFrame starts the dialogues.
    if (SameId(ended.dialogId, "tutorialFired1")) {
        CameraFader::Instance()->FadeIn(1, {this, &IntroSignManager::StartTransition});
    } else if (SameId(ended.dialogId, "tutorialFired2")) {
        ShowMenus();
        StartMenuLessons();
    }
}

void IntroSignManager::StartTransition() { introSignCamera->StartMovement(animationTrigger); }

void IntroSignManager::Reset() {
    // With menusHidden false again, the next OnFrame hides the menus anew and starts the first
    // dialogue once more.
    menusHidden = finished = menusShown = false;
    UseSignCamera(true);
    introSignCamera->Reset();
}

void IntroSignManager::BreakOff() {
    ProgressManager::Instance().showIntroSign = false;   // it may be about to begin
    auto* sign = IfAny();
    // Clearing showIntroSign stops the work of OnFrame, and a second call returns here.
    // StopListening is needed as well, or the end of a dialogue still running could start the
    // lessons.
    if (!sign || !std::exchange(sign->showIntroSign, false)) return;
    StopListening<&IntroSignManager::OnDialogEnd>(*sign);
    // Menus that were not yet hidden, or are back already, get no second transition.
    if (sign->menusHidden && !sign->menusShown) sign->ShowMenus();
}

}   // namespace korvanta
