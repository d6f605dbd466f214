/*
 * Leads through lessons kept in one table, filled with either the pitch set or the menu set.
 * PrepareTutorial selects a lesson, StartTutorial begins it, and game events and ended dialogs are
 * passed to the current step; moving on is only posted as an event. On the pitch a dialog pauses
 * the match and its end resumes it, and only in between do the timer and the step's Update run. In
 * the menus the state stays RUNNING_ON_UI, and each frame checks that the player can still get on.
 * Both modes share the one timer.
 */
#include "game/app/tutorials/tutorial_manager.h"

#include "engine/base/clock.h"
#include "engine/base/enums.h"
#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/canvas/selectable.h"
#include "engine/input/input.h"
#include "game/app/game_app_manager.h"
#include "game/app/tutorials/gestures_screen.h"
#include "game/app/tutorials/menu_lessons.h"
#include "game/app/tutorials/pitch_lessons.h"
#include "game/app/tutorials/tutorial_blocker_screen.h"
#include "game/core/cheats.h"
#include "game/core/events/match_events.h"
#include "game/core/events/tutorial_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/krv_analytics.h"
#include "game/match/flow/match_manager.h"
#include "game/match/hud/input_manager.h"
#include "game/match/players/player_logic.h"
#include "game/match/world/ball.h"
#include "game/ui/flow/camera_fader.h"
#include "game/ui/loading_screens.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/dialog_manager.h"

namespace korvanta {

void TutorialManager::Initialize() {
    tutorialManagerState = TutorialManagerStates::STOPPED;
    currentTutorialType = TutorialType::NONE;
}

// --- setting up and clearing away ---

template <void (ITutorialStep::*what)()> void TutorialManager::Forward() {
    // Holding the shared pointer keeps the step alive through the call, even if it leads to
    // ClearAway emptying the table. Events that come while stopped or between lessons are dropped.
    if (const auto step = IsActive() ? GetCurrentStep() : nullptr) (step.get()->*what)();
}

template <class E, auto method> void TutorialManager::Hear(bool on) {
    if (on) Listen<E, method>(*this);
    else StopListening<E, method>(*this);
}

void TutorialManager::HearMatch(bool on) {
    using T = TutorialManager;
    using Step = ITutorialStep;
    Hear<EvnGoal, &T::Forward<&Step::OnGoal>>(on);
    Hear<EvnBallChangeOwner, &T::Forward<&Step::OnBallChangeOwner>>(on);
    Hear<EvnEnterActionMode, &T::Forward<&Step::OnSpecialActionStart>>(on);
    Hear<EvnExitActionMode, &T::Forward<&Step::OnSpecialActionEnd>>(on);
    Hear<EvnDialogStarted, &T::OnDialogStarted>(on);
    Hear<EvnDialogEnded, &T::OnDialogEnded>(on);
    Hear<EvnOutOfBounds, &T::Forward<&Step::OnOutOfBounds>>(on);
    Hear<EvnShootToGoal, &T::Forward<&Step::ShootToGoal>>(on);
}

void TutorialManager::HearMenus(bool on) {
    Hear<EvnDialogStarted, &TutorialManager::OnDialogStarted>(on);
    Hear<EvnDialogEnded, &TutorialManager::OnDialogEnded>(on);
    Hear<EvnNewDialogText, &TutorialManager::OnNewDialogText>(on);
}

void TutorialManager::MakeSteps(std::shared_ptr<ITutorialStep> (*make)(TutorialType)) {
    // A slot may be null: PrepareTutorial refuses such a type and ClearAway passes over it.
    for (std::size_t i = 0; i < tutorialSteps.size(); ++i) tutorialSteps[i] = make(static_cast<TutorialType>(i));
}

// Leaves the state alone. While that is STOPPED, forwarded events are dropped and OnFrame does
// nothing, so SetState has to be called before a lesson can run.
void TutorialManager::InitTutorial() {
    currentTutorialType = TutorialType::NONE;
    loadTutorialFinalMatch = false;
    MakeSteps(MakePitchLesson);
    HearMatch(true);
}

void TutorialManager::InitUITutorials() {
    MakeSteps(MakeMenuLesson);
    HearMenus(true);
    TutorialBlockerScreen::Show();
    // Also resets the timer, so WatchMenus grants the full silence before it gives up.
    SetState(TutorialManagerStates::RUNNING_ON_UI);
}

void TutorialManager::ClearAway() {
    // Type and state are reset before the steps are destroyed, so a step that asks the manager
    // from its Destroy finds no lesson running.
    currentTutorialType = TutorialType::NONE;
    tutorialManagerState = TutorialManagerStates::STOPPED;
    const auto steps = std::exchange(tutorialSteps, {});   // whatever still waits to tell one of them finds nobody
    // Every step is told, also one never prepared or already ended by UnInitCurrentTutorial, so
    // Destroy has to bear being called without Prepare and more than once.
    for (const auto& step : steps)
        if (step) step->Destroy();
}

void TutorialManager::UninitTutorial() {
    ClearAway();
    HearMatch(false);
    NorlUIManager::Instance()->DeactivateGUI(GesturesScreen::NAME);
}

void TutorialManager::UninitUITutorial() {
    ClearAway();
    HearMenus(false);
    TutorialBlockerScreen::Hide();
}

// The step stays selected and keeps its slot, so it can be prepared again.
void TutorialManager::UnInitCurrentTutorial() {
    if (const auto step = GetCurrentStep()) step->Destroy();
}

// --- leading through ---

// In the menus one that does not find what it speaks of has lost its way.
template <class... Wanted, class... Given> void TutorialManager::Teach(void (ITutorialStep::*what)(Wanted...), const Given&... given) {
    // The local pointer keeps the step alive if the call fails and LoseWay clears the table around
    // it.
    const auto step = GetCurrentStep();
    if (!step) return;
    const auto teach = [&] { (step.get()->*what)(given...); };
    // On the pitch a failure goes on to the caller; only in the menus is it turned into LoseWay.
    if (tutorialManagerState != TutorialManagerStates::RUNNING_ON_UI) teach();
    else Guard([this](const char* why) { LoseWay(why); }, teach);
}

// The main menu begins the first lesson anew; who has had that one is free.
void TutorialManager::LoseWay(std::string_view why) {
    // Logged first, because UninitUITutorial sets the type back to NONE and the name of the lesson
    // would be lost.
    Log::Error("The lesson {0} has come to nothing: {1}", EnumName(currentTutorialType), why);
    UninitUITutorial();
    Tell(&GameAppManager::GoToMenu);
}

void TutorialManager::PrepareTutorial(TutorialType newType) {
    const auto slot = static_cast<std::size_t>(newType);
    // A negative value becomes a huge slot number and is refused as well. In each refused case the
    // lesson selected before stays current.
    if (slot >= tutorialSteps.size() || !tutorialSteps[slot]) return;
    // Has to precede GetCurrentStep, which would otherwise return the lesson before, or null.
    currentTutorialType = newType;
    ResetTimer();
    GetCurrentStep()->Prepare();
    KrvAnalytics::TutorialStep(newType);
    Log::Info("######### Tutorial--> Step index: {0}; Step name: {1}", static_cast<int>(newType), EnumName(newType));
}

void TutorialManager::StartTutorial() { Teach(&ITutorialStep::Start); }

void TutorialManager::StartDialog(const std::string& dialogId, float delay) {
    ResetTimer();
    DialogManager::Instance()->StartDialog(dialogId, delay);
}

void TutorialManager::NextTutorial() {
    StopAllActions();
    Post(EvnNextTutorial{}, this);
}

void TutorialManager::StartTutorialFinalMatch() {
    // Set before the event goes out, so a listener called at once already finds it.
    loadTutorialFinalMatch = true;
    Post(EvnNextTutorial{}, this);
}

void TutorialManager::SkipStep() {
    DialogManager::Instance()->EndDialog();
    NextTutorial();
}

void TutorialManager::SkipToMatch() {
    DialogManager::Instance()->EndDialog();
    StartTutorialFinalMatch();
}

void TutorialManager::StopAllActions() {
    if (tutorialManagerState == TutorialManagerStates::RUNNING_ON_UI || !Ball::IsReady()) return;
    Ball::Instance()->ResetFieldLocation();
    if (PlayerLogic* holder = Ball::Instance()->GetBallPlayerOwner()) holder->CancelAllActions(true);
}

void TutorialManager::OnUIAction() { Teach(&ITutorialStep::OnUIAction); }

void TutorialManager::SetState(TutorialManagerStates newState) {
    tutorialManagerState = newState;
    ResetTimer();
}

void TutorialManager::ResetTimer() {
    // The same counter serves two waits: TimeOutLength of game time on the pitch and kSilence of
    // unscaled time in the menus.
    accumTime = 0;
    timeOut = false;
}

// --- questions ---

std::shared_ptr<ITutorialStep> TutorialManager::GetCurrentStep() const {
    return currentTutorialType == TutorialType::NONE ? nullptr : tutorialSteps[currentTutorialType];
}

// Without a current lesson the answer is no, here and in the two below, so who asks must first
// know that a tutorial is running.
bool TutorialManager::AllowMove() const {
    const auto step = GetCurrentStep();
    return step && step->AllowMove();
}

bool TutorialManager::AllowPass() const {
    const auto step = GetCurrentStep();
    return step && step->AllowPass();
}

bool TutorialManager::AllowShoot() const {
    const auto step = GetCurrentStep();
    return step && step->AllowShoot();
}

// --- what happens ---

// By keys or gamepad; fingers tap the dialog itself, and some of the keys press it.
static bool WantsNextLine() {
    // A press the dialog has already taken would otherwise count a second time here and skip a
    // line.
    if (DialogManager::Instance()->WasPressed()) return false;
    return Input::ButtonDown("Pass") || GamePad::GetButtonDownPass() || Input::KeyDown(Key::Enter) || Input::KeyDown(Key::Space);
}

static bool TakesTouches() {
    return std::ranges::any_of(FindComponents<Selectable>(),
                               [](const Selectable* one) { return one->IsRunning() && one->IsInteractable() && one->IsReachable(); });
}

// Nobody may be left behind the blocker, where no one speaks and nothing is awaited, or where nothing can be touched.
void TutorialManager::WatchMenus() {
    constexpr float kSilence = 5, kLongestFrame = 0.1f;                      // while the computer stood still nobody was kept waiting
    if (Ask(&NorlUIManager::IsActive, ProcessingScreen::GUI_NAME)) return;   // everybody waits for the server
    const auto step = GetCurrentStep();
    const bool isAwaited = DialogManager::Instance()->HasActiveDialog() || (step && step->IsAwaitingMore());
    // Both are needed: something to wait for and something to touch. The search through all
    // Selectables is made only if the first holds.
    if (isAwaited && TakesTouches()) return ResetTimer();
    // A frame of 3 seconds adds just 0.1, so giving up takes about 50 frames at the least. LoseWay
    // leaves the state STOPPED, which ends this watch.
    if ((accumTime += std::min(Clock::UnscaledDelta(), kLongestFrame)) > kSilence) LoseWay("nothing leads on");
}

void TutorialManager::OnFrame() {
    if (tutorialManagerState == TutorialManagerStates::RUNNING_ON_UI) return WatchMenus();
    if (!IsActive()) return;
    if (Cheats::KeyDown(Key::N)) SkipStep();
    else if (Cheats::KeyDown(Key::F)) SkipToMatch();
    else if (WantsNextLine()) DialogManager::Instance()->ShowNextText();

    // During a dialog the keys above still work, but the timer and the step's Update rest.
    if (tutorialManagerState != TutorialManagerStates::RUNNING_ON_MATCH) return;
    if (!timeOut && (accumTime += Clock::Delta()) > TimeOutLength) {
        // Set before the step hears of it: one that speaks there resets the timer through
        // StartDialog, which clears this flag so that the wait can run out again. Set afterwards,
        // it would undo that.
        timeOut = true;
        if (const auto step = GetCurrentStep()) step->OnTimeOut();
    }
    // Asked for anew, since OnTimeOut may have changed the lesson.
    if (const auto step = GetCurrentStep()) step->Update();
}

// The match waits while the coach speaks.
void TutorialManager::OnDialogStarted() {
    if (!IsActive() || tutorialManagerState == TutorialManagerStates::RUNNING_ON_UI) return;
    SetState(TutorialManagerStates::ON_DIALOG);
    Tell(&CameraFader::SetAlpha, 0.0f);
    Tell(&MatchManager::SetPause, true);   // also in the frame in which the last one ended
}

void TutorialManager::OnDialogEnded(const EvnDialogEnded& event) {
    if (!IsActive()) return;
    if (tutorialManagerState != TutorialManagerStates::RUNNING_ON_UI) {
        // State and pause are settled before the step is told, so if it starts another dialog at
        // once, its pause is not lifted by the end of this one.
        SetState(TutorialManagerStates::RUNNING_ON_MATCH);
        Tell(&MatchManager::SetPause, false);
    }
    Teach(&ITutorialStep::OnDialogEnd, event.dialogId);
}

void TutorialManager::OnNewDialogText(const EvnNewDialogText& event) {
    if (tutorialManagerState != TutorialManagerStates::RUNNING_ON_UI) return;
    Teach(&ITutorialStep::OnNewDialogText, event.dialogId);
}

}   // namespace korvanta
