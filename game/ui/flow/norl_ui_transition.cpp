/*
 * Decides when a UI object comes and goes, while a derived class animates it through the protected
 * hooks. CurrentState links the two: a start method turns the panel's input off, lets
 * OnStartTransition choose the new state and sends the start event. Update then feeds OnUpdate
 * frame by frame, until StopTransition settles on Show or Hide and sends the end event. The start
 * and stop methods call Initialize themselves, so they also work before OnCreate has run.
 */
#include "game/ui/flow/norl_ui_transition.h"

#include "engine/base/clock.h"
#include "engine/base/hitch.h"
#include "engine/canvas/button.h"
#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/ui/flow/norl_ui_transition_manager.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/norl_ui_panel.h"

namespace korvanta {

static bool Holds(const std::vector<std::string>& states, const std::string& state) {
    return std::ranges::find(states, state) != states.end();
}

// Whether lists of states let something happen.
static bool Allow(const std::vector<std::string>& only, const std::vector<std::string>& never, const std::string& state) {
    // A state named in both lists is refused.
    return (only.empty() || Holds(only, state)) && !Holds(never, state);
}

void NorlUITransition::Describe(Fields<NorlUITransition>& f) {
    f("CurrentState", &NorlUITransition::CurrentState);
    f("StartOnEnable", &NorlUITransition::StartOnEnable);
    f("Enabled", &NorlUITransition::Enabled);
    f("ExecOutro", &NorlUITransition::ExecOutro);
    f("DeactivateOnHide", &NorlUITransition::DeactivateOnHide);
    f("StartOnEnableOnlyFromStates", &NorlUITransition::StartOnEnableOnlyFromStates);
    f("StartOnEnableNeverFromStates", &NorlUITransition::StartOnEnableNeverFromStates);
    f("ExecOutroOnlyToStates", &NorlUITransition::ExecOutroOnlyToStates);
    f("ExecOutroNeverToStates", &NorlUITransition::ExecOutroNeverToStates);
    f("panel", &NorlUITransition::panel);
}

// --- hooks ---

void NorlUITransition::OnCreate() { Initialize(); }

void NorlUITransition::OnStart() {
    // Visibility belongs to the whole object, so it is not hidden while another transition on it
    // is on the shown side.
    if (!StartOnEnable && CurrentState == States::Hide && OthersAreHidden()) Hide();
}

void NorlUITransition::OnEnable() {
    FindPanel();
    if (!StartOnEnable) {
        // Switching the object on is not enough to show it here: it stays hidden until somebody
        // starts its intro.
        if (IsOnHiddenSide()) Hide();
    } else if (Enabled && IsOnHiddenSide()) {
        ComeOnEnable();
    }
    deltaTime = 0;
}

void NorlUITransition::ComeOnEnable() {
    if (panel && SkipsIntro()) {
        // The list holds this transition too, so more than one means that it shares its object.
        if (otherTransitions.size() > 1) return;
        Show();
        SetPanelInput(true);
        OnSkipIntro();
    } else if (firstTime) {
        // Invisible until its first frame, so that all of a new screen begins together.
        CurrentState = States::WaitingIntro;
        if (DeactivateOnHide) SetActive(true);
        EnableRenderers(false);
    } else {
        StartIntroTransition();
    }
}

void NorlUITransition::OnSkipIntro() {
    // OnStopTransition goes to the end that lies ahead, and from Intro that is Show.
    CurrentState = States::Intro;
    OnStopTransition();
}

// True if the lists rule out the state that the screen flow was in last; the object then appears
// without its animation.
bool NorlUITransition::SkipsIntro() const {
    const NorlUIManager* manager = NorlUIManager::Instance();
    const NorlUITransitionManager* flow = manager ? manager->TransitionManager() : nullptr;
    return !Allow(StartOnEnableOnlyFromStates, StartOnEnableNeverFromStates, flow ? flow->LastState() : std::string());
}

void NorlUITransition::OnDisable() {
    deltaTime = 0;
    if (panel && CurrentState == States::Hide && OthersAreHidden()) SetPanelInput(false);
}

void NorlUITransition::OnFrame() { Update(Clock::UnscaledDelta()); }

void NorlUITransition::Update(float dt) {
    // Carries out the intro that ComeOnEnable held back. The same call goes on to OnUpdate, so the
    // animation moves in this frame already.
    if (firstTime && StartOnEnable && CurrentState == States::WaitingIntro) StartIntroTransition();
    deltaTime = WithoutHitch(dt);
    if (deltaTime != 0) OnUpdate(deltaTime);
}

// --- coming and going ---

void NorlUITransition::Initialize() {
    if (initialized) return;
    // Set before the work, so that a hook which calls a start or stop method from here does not
    // run it all twice.
    initialized = true;
    // Taken before OnResetTransition, which may change CurrentState; Reset returns to this value.
    startState = CurrentState;
    onTransitionStartEvent.Target = onTransitionEndEvent.Target = this;
    for (NorlUITransition* one : Owner().GetAll<NorlUITransition>()) otherTransitions.push_back(one);
    FindPanel();
    if (panel) {
        panel->InitCanvasGroup();
        // Remembers whether the panel took input at this moment, so that StopTransition does not
        // give input to one that had none.
        checkEvents = panel->CheckEvents();
    }
    deltaTime = 0;
    OnResetTransition();
}

void NorlUITransition::Reset() {
    CurrentState = startState;
    OnResetTransition();
}

void NorlUITransition::StartIntroTransition(bool force) {
    Initialize();
    if (Enabled) SetEnabled(true);
    // Passing for hidden gets it through the check below, even from Show or a running Intro.
    if (force) CurrentState = States::Hide;
    if (CurrentState == States::WaitingOutro) CurrentState = States::Outro;   // it turns back
    // From Intro or Show, OnStartTransition would choose the way out, so those states must not get
    // past this line.
    if (!Enabled || (CurrentState != States::Outro && CurrentState != States::Hide && CurrentState != States::WaitingIntro)) return;
    SetPanelInput(false);
    OnStartTransition();
    TransitionStartEvent(onTransitionStartEvent);
    firstTime = false;
    // Showing may switch the object on and so lead to OnEnable. The new state is set by then,
    // which keeps OnEnable from starting the intro again.
    Show();
}

void NorlUITransition::StartOutroTransition() {
    Initialize();
    if (!Enabled) return;
    SetEnabled(true);
    if (IsOnHiddenSide()) {
        // It has gone already, so whoever waits for the end hears of it now. An outro still
        // running sends the event when it stops.
        if (CurrentState == States::Hide) TransitionEndEvent(onTransitionEndEvent);
        return;
    }
    // Asked to go before it came: it goes at once, through the intro that never played.
    if (CurrentState == States::WaitingIntro) CurrentState = States::Intro;
    SetPanelInput(false);
    // Only Intro and Show get this far, and from both the direction is out.
    OnStartTransition();
    TransitionStartEvent(onTransitionStartEvent);
    firstTime = false;
}

void NorlUITransition::StartTransition() {
    Initialize();
    if (!Enabled) return;
    SetEnabled(true);
    SetPanelInput(false);
    OnStartTransition();
    TransitionStartEvent(onTransitionStartEvent);
    firstTime = false;
    // Also for the way out, which has to be visible while it plays.
    Show();
}

void NorlUITransition::StopTransition() {
    Initialize();
    // Asked before OnStopTransition changes the state: a thing on its way out keeps its input off,
    // one on its way in gets back what Initialize found.
    if (!IsOnHiddenSide()) SetPanelInput(checkEvents);
    OnStopTransition();
    deltaTime = 0;
    if (CurrentState == States::Hide) {
        // An object that carries a NorlUI is switched off through the manager, by name; others are
        // hidden right here.
        if (DeactivateOnHide && Owner().Get<NorlUI>()) NorlUIManager::Instance()->DeactivateGUI(Owner().Name());
        else Hide();
    } else {
        EnableRenderers(true);   // it may have been hidden when somebody asked for its last picture
    }
    // Sent last, so that a listener finds state, visibility and input settled and can start the
    // next transition from within the event.
    TransitionEndEvent(onTransitionEndEvent);
}

bool NorlUITransition::IsTransitioning() const { return IsRunning() && CurrentState != States::Show && CurrentState != States::Hide; }

bool NorlUITransition::GoesTo(const std::string& state) const { return Allow(ExecOutroOnlyToStates, ExecOutroNeverToStates, state); }

// --- what is seen and touched ---

void NorlUITransition::Show() {
    if (DeactivateOnHide) SetActive(true);
    EnableRenderers(true);
}

void NorlUITransition::Hide() {
    if (DeactivateOnHide) SetActive(false);
    else EnableRenderers(false);
}

bool NorlUITransition::OthersAreHidden() const {
    // An empty reference counts as hidden. This transition is passed over, since the callers test
    // its state themselves.
    return std::ranges::all_of(otherTransitions, [this](const auto& other) { return !other || other == this || other->IsOnHiddenSide(); });
}

void NorlUITransition::FindPanel() {
    // A panel that was set beforehand is kept; otherwise the one on the same object is taken.
    if (!panel) panel = Owner().Get<NorlUIPanel>();
}

void NorlUITransition::SetPanelInput(bool on) {
    if (!panel) return;
    // A screen behind a popup takes no input, whatever moves on it.
    const NorlUI* gui = panel->NorlUI();
    panel->SetCheckEvents(on && (!gui || gui->CheckEvents()));
}

// --- the button ---

void NorlUITransitionButton::Describe(Fields<NorlUITransitionButton>& f) {
    f("screenTransition", &NorlUITransitionButton::screenTransition);
    f("soundClip", &NorlUITransitionButton::soundClip);
    f.Operation("OnClick", &NorlUITransitionButton::OnClick);
}

void NorlUITransitionButton::OnCreate() {
    if (auto* button = Owner().Get<Button>()) button->onClick.Add(this, &NorlUITransitionButton::OnClick);
}

void NorlUITransitionButton::OnClick() {
    // Runs before soundClip and screenTransition are read, so it can still change both.
    BeforeTransitionCallback();
    PlaySound(soundClip);
    if (auto* manager = NorlUIManager::Instance()) manager->ExecuteTransition({.name = screenTransition});
    AfterTransitionCallback();
}

}   // namespace korvanta
