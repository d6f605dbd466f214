#pragma once
#include <deque>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/event.h"
#include "game/core/engine.h"
#include "game/ui/flow/norl_ui_state_machine_io.h"
#include "game/ui/norl_ui.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

class NorlUITransition;
struct NorlUIOnTransitionEndEvent;

// Which screen follows which: states joined by named transitions, such as "back" or "mainmenu".
class NorlUITransitionManager final : public Component {
public:
    static void Describe(Fields<NorlUITransitionManager>& f);
    void OnFrame() override;

    // One way out of a state: AddTransition({.Name = "shopscreen", .FromGUI = "MainMenu", .SwitchToGUI = "ShopScreen"})
    struct Transition {
        std::string Name, FromGUI, SwitchToGUI = {};
        bool DisableOthers = true, HideOthers = true;
        bool SaveCurrentState = false;      // "back" leads here
        bool RestoreLastGUIState = false;   // "back" itself: leads to what was saved last
        bool ClearCallStack = false, Crossfade = false;
        std::string LoadScene = {};
        bool LoaderScreen = false, Fade = false, FadeOutMusic = false;
        std::string State = {};   // the new one, when it is not the screen's
        NorlUIParameters Parameters = nullptr;
    };
    enum class TransitionType { Normal, Restore, LoadScene, HideCurrent };          // as transition files number them
    using ChangeStateCallback = Callback<const std::string&, const std::string&>;   // last and new state

    std::string InitialState;
    std::string LoadTransitions;   // the transition file's name

    void Init();
    const std::string& CurrentState() const { return currentState; }
    const std::string& LastState() const { return lastState; }
    bool IsExecutingTransition() const { return executingTransition; }
    bool IsWaitingTransition() const;
    bool HasTransition(const std::string& fromGUI, std::string_view transitionName) const;
    bool Keeps(const NorlUI& gui) const;                                                                     // whatever the switch hides
    std::string GetLastStateName() const { return lastStatesNames.empty() ? "" : lastStatesNames.back(); }   // where "back" would lead

    void ExecuteTransition(const TransitionRequest& request);
    void SetCurrentState(std::string state);

    void AddTransition(Transition transition);
    void AddActiveGUIOnState(const std::string& state, const std::vector<std::string>& guis);   // shown as long as it lasts

    ChangeStateCallback OnChangeStateCallback;
    Event<const std::string&> OnChangeState;       // with the new state
    Event<const std::string&> OnStartTransition;   // with where it leads, when somebody must go first

private:
    struct GUIStates {
        std::string Gui;
        bool Active, Visible;
    };

    void LoadStateMachine(const std::string& file);
    void RegisterTransition(const std::string& name, const BraceTable& transition);
    void SaveCurrentState();
    void ClearCallStack();
    void CollectOutros(const Transition& t, const std::optional<std::string>& targetState);
    void StartOutros(const Transition& t);
    void StopListening();
    void DoTransition(const Transition& t, bool ignoreCrossfade);
    void StartCrossfade(const Transition& t);
    void ShowAlwaysVisible(NorlUI& gui, const std::string& state);
    void RestoreLastState(bool crossfadeStart, bool crossfadeEnd);
    void OnTransitionEnd(const NorlUIOnTransitionEndEvent& evt);
    void UpdateExtraGuis(const std::string& newState);
    void Load();
    void NotePresent();
    void GiveInput(NorlUI& gui, bool on);
    const Transition* FindTransition(const std::string& fromGUI, const std::string& name) const;
    bool LeadsSomewhere(const Transition& t) const;
    bool IsExtraGui(const std::string& state, const std::string& gui) const;

    std::vector<std::vector<GUIStates>> lastStates;   // the newest last
    std::vector<std::string> lastStatesNames;
    NorlUIStateMachineIO parser;
    OnTransitionExecEnd callback;
    std::map<std::string, std::map<std::string, Transition>> fsm;   // by state, then by name
    std::map<std::string, std::vector<std::string>> activeGuisOnState;
    std::vector<std::string> activeExtraGuis;
    std::string currentState, lastState;
    std::vector<Ref<NorlUITransition>> transitions;   // that may have to go first
    std::vector<Ref<NorlUITransition>> awaited;       // that are on their way out
    const Transition* currentTransition = nullptr;    // none when idle
    // Those that were there before the next screen came. What it has opened itself stays with it.
    std::vector<Ref<NorlUI>> present;
    bool executingTransition = false, startingOutros = false;
    std::deque<TransitionRequest> queuedTransitions;
};

// Beside the transition manager: registers transitions from code when the game starts.
class NorlUITransitionList : public Component {
public:
    virtual void LoadList(NorlUITransitionManager& manager) = 0;
};

}   // namespace korvanta
