/*
 * Moves the game from screen to screen along named transitions. ExecuteTransition finds the way
 * out of the current state, starts the outros of what has to leave, and DoTransition brings the
 * next screen once the last of them has gone, told by an event or noticed in OnFrame. A crossfade
 * brings the next screen while the outros still run, and DoTransition then only finishes the
 * switch. Saved screens lie on a stack of two parallel lists, which must grow and shrink together.
 * Only one transition runs at a time; others are queued or ignored.
 */
#include "game/ui/flow/norl_ui_transition_manager.h"

#include <stdexcept>

#include "engine/base/clock.h"
#include "engine/canvas/pointer.h"
#include "engine/scene/value_types.h"
#include "game/ui/flow/norl_ui_transition.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"

namespace korvanta {

void NorlUITransitionManager::Describe(Fields<NorlUITransitionManager>& f) {
    f("InitialState", &NorlUITransitionManager::InitialState);
    f("LoadTransitions", &NorlUITransitionManager::LoadTransitions);
}

// The state is entered last: the file may name another InitialState, and the extra GUIs of a state
// have to be registered before UpdateExtraGuis looks for them. The file also comes before the
// list, and of two transitions with the same start and name the first one stays.
void NorlUITransitionManager::Init() {
    if (!LoadTransitions.empty()) LoadStateMachine(LoadTransitions);
    if (auto* list = Owner().Get<NorlUITransitionList>()) list->LoadList(*this);
    SetCurrentState(InitialState);
}

// --- questions ---

bool NorlUITransitionManager::IsWaitingTransition() const {
    if (!awaited.empty()) return true;
    // A state usually bears the name of its screen, but it need not: without an active GUI of that
    // name nothing is waited for.
    const NorlUI* gui = currentState.empty() ? nullptr : NorlUIManager::Instance()->GetActiveGUI(currentState);
    return gui && gui->IsWaitingTransition();
}

bool NorlUITransitionManager::HasTransition(const std::string& fromGUI, std::string_view transitionName) const {
    // AddTransition stores the names in lower case, so they are looked up that way. The name of
    // the GUI has to match exactly.
    return FindTransition(fromGUI, ToLower(transitionName)) != nullptr;
}

const NorlUITransitionManager::Transition* NorlUITransitionManager::FindTransition(const std::string& fromGUI,
                                                                                   const std::string& name) const {
    const auto from = fsm.find(fromGUI);
    if (from == fsm.end()) return nullptr;
    const auto found = from->second.find(name);
    return found == from->second.end() ? nullptr : &found->second;
}

bool NorlUITransitionManager::IsExtraGui(const std::string& state, const std::string& gui) const {
    const auto extras = activeGuisOnState.find(state);
    return extras != activeGuisOnState.end() && std::ranges::find(extras->second, gui) != extras->second.end();
}

bool NorlUITransitionManager::Keeps(const NorlUI& gui) const {
    // An empty list means that nobody has noted what was there, so nothing counts as new. With
    // Menu and Shop noted, a Dialog opened during the switch is new and stays.
    const bool isNew = !present.empty() && std::ranges::find(present, Ref<const NorlUI>(gui)) == present.end();
    return executingTransition && (isNew || IsExtraGui(currentState, gui.Owner().Name()));
}

// --- leaving ---

bool NorlUITransitionManager::LeadsSomewhere(const Transition& t) const {
    // This is asked before anything changes, so a refused transition leaves the state, the stack
    // and the screens as they were.
    if (!t.SwitchToGUI.empty() && !NorlUIManager::Instance()->HasPrefab(t.SwitchToGUI)) {
        Log::Error("{0} leads from {1} to {2}, which there is not", t.Name, currentState, t.SwitchToGUI);
        return false;
    }
    if (t.RestoreLastGUIState && lastStates.empty()) {   // this screen would go, and none would come
        Log::Warning("{0} leads from {1} to nothing: no screen was saved", t.Name, currentState);
        return false;
    }
    return true;
}

void NorlUITransitionManager::ExecuteTransition(const TransitionRequest& request) {
    const std::string name = ToLower(request.name);
    if (executingTransition) {
        // A name waits in the queue only once, whatever its case.
        const bool isQueued = std::ranges::any_of(queuedTransitions, [&](const auto& one) { return ToLower(one.name) == name; });
        if (request.enqueue && !isQueued) queuedTransitions.push_back(request);
        if (!request.enqueue) Log::Info("Transition {0} is ignored: another one runs", name);
        return;
    }
    if (!HasTransition(currentState, name)) {
        Log::Warning("Transition {0} from {1} doesn't exist.", name, currentState);
        request.onEnd(false);
        return;
    }
    // HasTransition has just found the entry, so the brackets add none. Entries of a map do not
    // move either, which keeps currentTransition valid while more transitions are registered.
    Transition& t = fsm[currentState][name];
    if (!LeadsSomewhere(t)) return request.onEnd(false);
    callback = request.onEnd;
    // Set before any screen or listener is called, so that a request coming from one of them is
    // queued or ignored and does not start a second switch inside this one.
    executingTransition = true;
    currentTransition = &t;
    // Saving comes before clearing, so a transition with both flags ends with an empty stack.
    // RegisterTransition never sets both.
    if (t.SaveCurrentState) SaveCurrentState();
    if (t.ClearCallStack) ClearCallStack();

    // The state whose extra GUIs may stay: the saved one on the way back, the new one on the way
    // forward, otherwise the current one. Without a value CollectOutros leaves the extras alone.
    std::optional<std::string> targetState = currentState;
    if (t.RestoreLastGUIState) {
        if (lastStatesNames.empty()) targetState.reset();
        else targetState = lastStatesNames.back();
        // The way back takes no parameters from the request; RestoreLastState reopens screens with
        // their last ones.
        t.Parameters = nullptr;
    } else if (!t.State.empty()) {
        targetState = t.State;
        t.Parameters = request.parameters;
    }
    CollectOutros(t, targetState);
    // Nothing has to leave, so the switch happens at once. No crossfade has begun, hence the true.
    if (transitions.empty()) {
        DoTransition(t, true);
        return;
    }
    StartOutros(t);
    OnStartTransition(!t.LoadScene.empty()     ? t.LoadScene
                      : !t.SwitchToGUI.empty() ? t.SwitchToGUI
                      : t.RestoreLastGUIState  ? GetLastStateName()
                                               : std::string());
    // There were candidates, but none is on its way out: they were passed over or ended at once.
    // Otherwise the switch is left to OnTransitionEnd or OnFrame, and a crossfade begins its first
    // half here.
    if (awaited.empty()) DoTransition(t, true);
    else if (t.Crossfade) StartCrossfade(t);
}

// The transitions of all that has to go before the next screen comes.
void NorlUITransitionManager::CollectOutros(const Transition& t, const std::optional<std::string>& targetState) {
    NorlUIManager& manager = *NorlUIManager::Instance();
    transitions.clear();
    if (targetState)
        for (const std::string& name : std::vector(activeExtraGuis)) {
            const NorlUI* gui = manager.GetActiveGUI(name);
            // Extras that the next state shows too keep standing without an outro.
            if (!gui || IsExtraGui(*targetState, name)) continue;
            // An extra without transitions has nothing to play and goes now; the others wait until
            // UpdateExtraGuis takes them down with the change of state.
            if (gui->ChildTransitions().empty()) manager.DeactivateGUI(name);
            else transitions.insert(transitions.end(), gui->ChildTransitions().begin(), gui->ChildTransitions().end());
        }
    // Without HideOthers the current screen stays where it is, so it plays no outro and keeps its
    // input here.
    NorlUI* leaving = t.HideOthers ? manager.GetActiveGUI(currentState) : nullptr;
    if (!leaving) return;
    // A GUI that is always visible gives only the transitions marked to play an outro, the same
    // ones that ShowAlwaysVisible brings in again.
    for (const auto& transition : leaving->ChildTransitions())
        if (transition && (!leaving->AlwaysVisible || transition->ExecOutro)) transitions.push_back(transition);
    if (!leaving->AlwaysCheckEvents && t.DisableOthers) leaving->SetCheckEvents(false);
    leaving->DispatchAboutToBeHidden();
}

void NorlUITransitionManager::StartOutros(const Transition& t) {
    awaited.clear();
    for (const auto& transition : transitions) {
        // One that does not lead to this state, is disabled, plays no outro or is switched off
        // would never report an end, so it is not waited for.
        if (!transition || !transition->GoesTo(t.State) || !transition->Enabled || !transition->ExecOutro ||
            !transition->Owner().IsActiveSelf())
            continue;
        // Listening begins before any outro starts, or an end reported at once would be missed.
        transition->TransitionEndEvent.Add(this, &NorlUITransitionManager::OnTransitionEnd);
        awaited.push_back(transition);
    }
    // Those that have gone already say so at once; then the switch must wait for the last of this round.
    startingOutros = true;
    // The copy is needed because OnTransitionEnd erases from awaited while this loop runs.
    for (const auto& transition : std::vector(awaited))
        if (transition) transition->StartOutroTransition();
    startingOutros = false;
    // When all have ended within the loop, OnTransitionEnd has returned early each time, so the
    // handlers are removed here. ExecuteTransition then sees the empty list and makes the switch.
    if (awaited.empty()) StopListening();
}

// Goes through transitions and not awaited, because those that have ended are out of awaited but
// still hold the handler.
void NorlUITransitionManager::StopListening() {
    for (const auto& transition : transitions)
        if (transition) transition->TransitionEndEvent.Remove(this, &NorlUITransitionManager::OnTransitionEnd);
}

void NorlUITransitionManager::OnTransitionEnd(const NorlUIOnTransitionEndEvent& evt) {
    // An end that nobody waits for is ignored, so a second report from the same transition cannot
    // set off the switch.
    const auto ended = std::ranges::find_if(awaited, [&evt](const auto& one) { return one == evt.Target; });
    if (ended == awaited.end()) return;
    awaited.erase(ended);
    // With three on their way out, the first two ends only shorten the list and the third goes on
    // to the switch.
    if (!awaited.empty() || startingOutros) return;
    StopListening();
    if (currentTransition) DoTransition(*currentTransition, false);
}

void NorlUITransitionManager::OnFrame() {
    // Keys wait until a screen stands: meanwhile they would find only what stands around it.
    if (executingTransition || IsWaitingTransition()) Pointers::restsKeys = true;
    if (awaited.empty()) return;
    // What was hidden, destroyed or put back on its way out will never say that it has gone.
    std::erase_if(awaited, [](const auto& one) { return !one || !one->IsTransitioning(); });
    if (!awaited.empty()) return;
    StopListening();
    // The same ending as in OnTransitionEnd. Either one gets here only by emptying a list that had
    // something in it, so a switch is not made twice.
    if (currentTransition) DoTransition(*currentTransition, false);
}

// --- the switch ---

// A GUI that is always there comes forward when its own state begins.
void NorlUITransitionManager::ShowAlwaysVisible(NorlUI& gui, const std::string& state) {
    if (!gui.AlwaysVisible || gui.Owner().Name() != state) return;
    for (const auto& transition : gui.ChildTransitions())
        if (transition && transition->ExecOutro) transition->StartIntroTransition();
}

void NorlUITransitionManager::StartCrossfade(const Transition& t) {
    // Has to come first: whatever opens from here on is missing from the list, and so Keeps spares
    // it when the old screens go.
    NotePresent();
    if (!t.State.empty()) SetCurrentState(t.State);
    if (!t.SwitchToGUI.empty()) {
        NorlUI* gui = NorlUIManager::Instance()->ActivateGUI(
            {.name = t.SwitchToGUI, .parameters = t.Parameters, .disableOthers = t.DisableOthers, .init = GUIRequest::Init::Always});
        if (!gui) return;
        // The new screen takes no input while the old one is still leaving; DoTransition gives it
        // back at the end.
        gui->SetCheckEvents(false);
        ShowAlwaysVisible(*gui, t.State);
    } else if (t.RestoreLastGUIState) {
        // The first half only looks at the saved entry and leaves it on the stack for the second.
        RestoreLastState(true, false);
    }
}

void NorlUITransitionManager::DoTransition(const Transition& t, bool ignoreCrossfade) {
    NorlUIManager& manager = *NorlUIManager::Instance();
    // True only when StartCrossfade has already brought the next screen, so that it is not
    // activated a second time.
    const bool crossfades = t.Crossfade && !ignoreCrossfade;
    // The state changes before the screen opens, so the extras stand and code run by the opening
    // finds the new state.
    if (!t.State.empty()) SetCurrentState(t.State);
    if (!t.LoadScene.empty()) {
        SetCurrentState("Loading_" + t.LoadScene);
        if (t.Fade) Log::Error("Fade not implemented!");
        Load();
    } else if (!t.SwitchToGUI.empty()) {
        if (crossfades) {
            // The screen may have gone again during the crossfade; then there is nothing to
            // finish.
            if (NorlUI* gui = manager.GetActiveGUI(t.SwitchToGUI)) {
                manager.DisableOrHideOtherGUIs(gui, t.DisableOthers, t.HideOthers);
                GiveInput(*gui, true);
            }
        } else if (NorlUI* gui = manager.ActivateGUI({.name = t.SwitchToGUI,
                                                      .parameters = t.Parameters,
                                                      .disableOthers = t.DisableOthers,
                                                      .hideOthers = t.HideOthers,
                                                      .init = GUIRequest::Init::Always})) {
            ShowAlwaysVisible(*gui, t.State);
        }
    } else if (t.RestoreLastGUIState) {
        RestoreLastState(false, crossfades);
    } else if (t.HideOthers) {
        // The case of HideCurrent: a new state, but no screen to bring.
        manager.HideOthers(nullptr);
    }
    // The list must be empty before the next switch, since NotePresent appends and
    // RestoreLastState takes a filled list as already noted.
    present.clear();
    currentTransition = nullptr;
    // Cleared before the callback, which may then start the next transition itself.
    executingTransition = false;
    // What ran in between may have moved the state. If it still holds, SetCurrentState returns at
    // once.
    if (!t.State.empty()) SetCurrentState(t.State);
    // The member is emptied before the call, so a callback stored by a transition that starts
    // inside it is not lost.
    std::exchange(callback, {})(true);

    if (queuedTransitions.empty()) return;
    // Copied and removed before it runs, because running it can finish at once and come back here
    // for the next one.
    TransitionRequest next = queuedTransitions.front();
    queuedTransitions.pop_front();
    // If the callback has already started another transition, this request is ignored with a note
    // in the log and not queued again.
    next.enqueue = false;
    ExecuteTransition(next);
}

void NorlUITransitionManager::Load() {
    currentTransition = nullptr;
    Clock::SetScale(1);
    Log::Error("Scenes are not loaded by screen transitions any more; the loader screen is off");
}

void NorlUITransitionManager::SetCurrentState(std::string state) {
    // Entering the same state again tells nobody and leaves lastState as it is.
    if (state == currentState) return;
    // The text is copied, not moved, since the calls below still need it. CurrentState already
    // answers with the new state when the first of them runs, and the extras have been brought up
    // to date before OnChangeState.
    lastState = std::exchange(currentState, state);
    OnChangeStateCallback(lastState, state);
    UpdateExtraGuis(state);
    OnChangeState(state);
}

void NorlUITransitionManager::UpdateExtraGuis(const std::string& newState) {
    NorlUIManager& manager = *NorlUIManager::Instance();
    // Works on a copy because names are erased from the list on the way. From a state with TopBar
    // and Chat to one with only TopBar, Chat is deactivated and TopBar is not touched.
    for (const std::string& name : std::vector(activeExtraGuis)) {
        if (IsExtraGui(newState, name)) continue;
        // An extra that bears the name of the new state has become its screen: it leaves the list
        // but stays up.
        if (name != newState) manager.DeactivateGUI(name);
        std::erase(activeExtraGuis, name);
    }
    const auto extras = activeGuisOnState.find(newState);
    if (extras == activeGuisOnState.end()) return;
    for (const std::string& name : std::vector(extras->second)) {
        manager.ActivateGUI({.name = name, .init = GUIRequest::Init::IfNew});
        // An extra shared by both states is still on the list, and a second entry would have it
        // handled twice at the next change.
        if (std::ranges::find(activeExtraGuis, name) == activeExtraGuis.end()) activeExtraGuis.push_back(name);
    }
}

// --- the way back ---

void NorlUITransitionManager::SaveCurrentState() {
    const auto* popups = NorlUIMsgBoxManager::Instance();
    std::vector<GUIStates> states;
    for (const auto& [name, gui] : NorlUIManager::Instance()->GetActiveGUIs()) {
        if (!gui || gui->IsPopup() || !gui->SaveStateOnTransition) continue;
        // Input that only a popup has taken comes back with the screen.
        states.push_back({name, gui->CheckEvents() || (popups && popups->IsSwitchedOff(*gui)), gui->Active()});
        // Only a visible GUI stores these; RestoreLastState reads them back under the same
        // condition.
        if (gui->Active()) gui->SaveTransitionStates();
    }
    // An empty set is pushed too, so that the screens and the state name at the top always belong
    // together.
    lastStates.push_back(std::move(states));
    lastStatesNames.push_back(currentState);
}

void NorlUITransitionManager::ClearCallStack() {
    lastStates.clear();
    lastStatesNames.clear();
    for (const auto& [name, gui] : NorlUIManager::Instance()->GetActiveGUIs())
        if (gui) gui->ClearTransitionStates();
}

void NorlUITransitionManager::NotePresent() {
    for (const auto& [name, gui] : NorlUIManager::Instance()->GetActiveGUIs()) present.push_back(gui);
}

// What a popup has switched off comes back with its end.
void NorlUITransitionManager::GiveInput(NorlUI& gui, bool on) {
    const auto* popups = NorlUIMsgBoxManager::Instance();
    if (!popups || !popups->IsSwitchedOff(gui)) gui.SetCheckEvents(on);
}

// At once, or in two halves around a crossfade: first what was saved comes, in the end all else goes.
void NorlUITransitionManager::RestoreLastState(bool crossfadeStart, bool crossfadeEnd) {
    // With both flags false the way back is done in one go. The first half brings the saved
    // screens and pops nothing; the second half pops the entry and removes the rest.
    if (lastStates.empty()) return;
    NorlUIManager& manager = *NorlUIManager::Instance();
    // The name and the set are copied because the entry is popped below and both are needed to the
    // end.
    const std::string state = lastStatesNames.back();
    const std::vector<GUIStates> saved = lastStates.back();
    if (!crossfadeStart) {
        lastStates.pop_back();
        lastStatesNames.pop_back();
    }
    // Without a crossfade nothing has been noted yet. After one, the older note has to stand, or
    // the screens it brought would count as old.
    if (present.empty()) NotePresent();
    std::vector<std::string> kept;
    std::vector<Ref<NorlUI>> toRefresh;
    if (!crossfadeStart)
        for (const GUIStates& one : saved) {
            const NorlUI* gui = manager.GetActiveGUI(one.Gui);
            if (!gui) continue;
            // A GUI that was open but hidden when it was saved goes now, unless it is always
            // visible. The rest is kept from the clearing below.
            if (!gui->AlwaysVisible && !one.Visible) manager.DeactivateGUI(one.Gui);
            else kept.push_back(one.Gui);
        }
    for (const GUIStates& one : saved) {
        // The first half has already done this loop, so its end adds nothing here.
        if (crossfadeEnd) break;
        Ref<NorlUI> gui = manager.GetActiveGUI(one.Gui);
        const bool isNew = !gui;
        // A screen closed since then is opened again with the parameters it had last.
        if (isNew) gui = manager.ActivateGUIWithLastParameters(one.Gui);
        if (!gui) continue;
        if (one.Visible && gui->AlwaysVisible) {
            ShowAlwaysVisible(*gui, state);
        } else if (one.Visible) {
            gui->SetActive(true);
            gui->RestoreTransitionStates();
        }
        // A GUI that always checks events may be given its input back, but it never loses it here.
        if (!gui->AlwaysCheckEvents || one.Active) GiveInput(*gui, one.Active);
        kept.push_back(one.Gui);
        // A reopened screen has just been set up, so only those that stood all along are told to
        // refresh, and only after the state has changed.
        if (!isNew && gui->Active() && (!crossfadeStart || gui->AlwaysVisible || one.Visible)) toRefresh.push_back(gui);
    }
    if (!crossfadeStart)
        for (const auto& [name, gui] : manager.GetActiveGUIs())
            if (gui && std::ranges::find(kept, name) == kept.end() && !gui->AlwaysVisible && !Keeps(*gui)) manager.DeactivateGUI(name);
    // Comes after the clearing, because Keeps asks for the extras of the state being left;
    // UpdateExtraGuis then takes down those that the restored state does not share.
    SetCurrentState(state);
    for (const auto& gui : toRefresh)
        if (gui) gui->DispatchRefreshNorlUI();
}

// --- registering ---

void NorlUITransitionManager::AddTransition(Transition transition) {
    transition.Name = ToLower(transition.Name);
    // Without a state of its own a transition leads to the state named after its screen.
    // "ShopScreen" to ShopScreen is stored as "shopscreen" with the state ShopScreen; a way back
    // has neither and keeps an empty one.
    if (transition.State.empty()) transition.State = transition.SwitchToGUI;
    // The first transition registered under a name stays, and a later one is only reported.
    const auto [place, isNew] = fsm[transition.FromGUI].try_emplace(transition.Name, transition);
    if (!isNew) Log::Error("Transition {0} from {1} to {2} already exists.", transition.Name, transition.FromGUI, transition.SwitchToGUI);
}

void NorlUITransitionManager::AddActiveGUIOnState(const std::string& state, const std::vector<std::string>& guis) {
    // Repeated calls add to the list. It is read when a state is entered, so extras added to the
    // running state show up the next time.
    auto& extras = activeGuisOnState[state];
    extras.insert(extras.end(), guis.begin(), guis.end());
}

// --- transition files ---

template <class V> static const V* Find(const BraceTable& table, std::string_view key) {
    // A missing key gives null and lets the caller use its default, but a value of the wrong kind
    // throws, so that it is not mistaken for a missing one.
    const BraceTable::Value* value = table.Find(key);
    if (!value) return nullptr;
    if (const V* fitting = std::get_if<V>(value)) return fitting;
    throw std::runtime_error(std::string(key) + " has a value of the wrong kind");
}

// For keys without a sensible default: a missing one throws and ends the reading in
// LoadStateMachine.
template <class V> static const V& Need(const BraceTable& table, std::string_view key) {
    if (const V* value = Find<V>(table, key)) return *value;
    throw std::runtime_error(std::string(key) + " is missing");
}

void NorlUITransitionManager::LoadStateMachine(const std::string& file) {
    std::string where;
    try {
        for (const auto& [groupName, entry] : parser.LoadTransitions(file).entries) {
            where = groupName;
            const auto* group = std::get_if<std::shared_ptr<BraceTable>>(&entry);
            if (!group) throw std::runtime_error("a group was expected");
            // A group marked as initial without a name leaves InitialState alone; of several, the
            // last one read counts.
            if (const bool* isFirst = Find<bool>(**group, "initstate"); isFirst && *isFirst)
                if (const auto* name = Find<std::string>(**group, "name")) InitialState = *name;
            for (const auto& [name, value] : (*group)->entries) {
                where = groupName + "." + name;
                // Only nested tables are transitions. Plain values beside them, such as the name
                // of the group, are passed over.
                if (const auto* transition = std::get_if<std::shared_ptr<BraceTable>>(&value)) RegisterTransition(name, **transition);
            }
        }
    } catch (const std::runtime_error& problem) {
        // What was read so far stays.
        Log::Error("Transition file {0}, {1}: {2}", file, where, problem.what());
    }
}

void NorlUITransitionManager::RegisterTransition(const std::string& name, const BraceTable& table) {
    const auto is = [&table](std::string_view key, bool otherwise = false) {
        const bool* value = Find<bool>(table, key);
        return value ? *value : otherwise;
    };
    const auto text = [&table](std::string_view key) {
        const std::string* value = Find<std::string>(table, key);
        return value ? *value : std::string();
    };
    // Numbers arrive as floats: 2 becomes LoadScene, no number means Normal, and anything outside
    // the enum registers nothing.
    const float* number = Find<float>(table, "type");
    const auto type = static_cast<TransitionType>(number ? static_cast<int>(*number) : 0);
    Transition t{.Name = name, .FromGUI = Need<std::string>(table, "fromgui")};
    t.DisableOthers = is("disable", true), t.HideOthers = is("hide", true), t.Crossfade = is("crossfade");
    switch (type) {
        case TransitionType::Normal:
            t.SwitchToGUI = Need<std::string>(table, "togui");
            t.ClearCallStack = is("clearstack");
            // Clearing wins over saving, or the state would be saved just to be thrown away.
            t.SaveCurrentState = is("savestate") && !t.ClearCallStack;
            break;
        case TransitionType::Restore: t.RestoreLastGUIState = true; break;
        case TransitionType::LoadScene:
            t.SwitchToGUI = t.FromGUI;
            t.DisableOthers = t.Crossfade = false;
            t.ClearCallStack = true;
            t.LoadScene = text("loadscene");
            t.LoaderScreen = is("loaderscreen"), t.Fade = is("fadetoblack"), t.FadeOutMusic = is("fadeoutmusic");
            break;
        case TransitionType::HideCurrent:
            // The target goes into State and not into SwitchToGUI, so DoTransition changes the
            // state without opening a screen.
            t.State = Need<std::string>(table, "togui");
            t.DisableOthers = t.HideOthers = true;
            t.Crossfade = false;
            break;
        default: return;
    }
    AddTransition(std::move(t));
}

}   // namespace korvanta
