/*
 * Sets up a small UI for tests of screens, popups and transitions. A test first describes its
 * prefabs with Screen, Popup or Content, then calls Start, which writes the name lists and builds
 * the manager objects. From then on the screens and transitions append words to one shared string,
 * and Heard() hands it over and empties it.
 */
#pragma once
#include "game/core/register.h"
#include "game/ui/flow/norl_ui_transition_manager.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/norl_ui_panel.h"
#include "game/ui/norl_ui_screen.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/register.h"
#include "game/ui/texts/register_texts.h"
#include "tests/support/engine_test.h"

namespace korvanta {

inline std::string heard;   // what screens, popups and transitions were told, in order

// Writes a word for each hook it is told about, so that a test can compare both the calls and
// their order. The words begin with a space, which is why expected strings do too.
class HearingScreen final : public NorlUIScreen {
public:
    static void Describe(Fields<HearingScreen>&) {}

protected:
    // The plus marks an activation for which parameters were present.
    void InitCommon() override { heard += norlUIScreenParameters ? " common+" : " common"; }
    void InitGameMode() override { heard += " game"; }
    void InitUIFlowMode() override { heard += " flow"; }
    void OnNorlUIRefresh() override { heard += " refresh"; }
    void OnAboutToBeHidden() override { heard += " leaving"; }
    void OnShowTransitionsEnd(bool refresh) override { heard += refresh ? " shownAgain" : " shown"; }
};

// Takes a tenth of a second each way.
class SlowTransition final : public NorlUITransition {
public:
    static void Describe(Fields<SlowTransition>& f) { f.Base<NorlUITransition>(); }
    float seconds = 0;

protected:
    void OnStartTransition() override {
        seconds = 0;
        // From hidden or waiting the way leads in, otherwise out. WaitingIntro is named separately
        // so that a new thing comes instead of leaving.
        CurrentState = IsOnHiddenSide() || CurrentState == States::WaitingIntro ? States::Intro : States::Outro;
    }
    // By the end of an outro the thing counts as being on the hidden side, by the end of an intro
    // it does not, so this one line settles both.
    void OnStopTransition() override { CurrentState = IsOnHiddenSide() ? States::Hide : States::Show; }
    void OnUpdate(float dt) override {
        // Time is added just while a transition runs, as the && skips the sum otherwise. Stopping
        // goes through StopTransition, the same call tests use to end it early.
        if (IsTransitioning() && (seconds += dt) > 0.1f) StopTransition();
    }
};

// A manager with these screens and popups, and whatever the flow's file says.
class ScreensTest : public EngineTest {
protected:
    ScreensTest() {
        // The string outlives a test, so words left over from the previous one are dropped here.
        heard.clear();
        RegisterCore();
        RegisterUI();
        RegisterTexts();
        ComponentType::Register<HearingScreen>();
        ComponentType::Register<SlowTransition>();
    }

    // "Home" or "Home, DestroyOnHide='false'"; `inside` stands in its panel.
    void Screen(const std::string& name, const std::string& flags = "", const std::string& inside = "", const std::string& onPanel = "") {
        // `flags` become attributes of NorlUI. `onPanel` takes components for the panel itself,
        // while `inside` takes objects below it.
        Content("NorlUI/Prefabs/GUIs/" + name + ".xml", "<Object name='" + name + "'><NorlUI " + flags +
                                                            "/><HearingScreen/><Object name='Panel' anchor='stretch'><NorlUIPanel/>" +
                                                            onPanel + inside + "</Object></Object>");
        screens += name + ";";
    }
    // Besides the prefab this notes the name for popups.txt, so it has to be called before Start.
    // `onRoot` adds components next to the message box.
    void Popup(const std::string& name, const std::string& onRoot = "", const std::string& flags = "") {
        Content("NorlUI/Prefabs/Popups/" + name + ".xml",
                "<Object name='" + name + "'><NorlUI " + flags + "/><NorlUIMsgBox OkButton='@ok' blocker='@blocker'/>" + onRoot +
                    "<Object name='Panel' anchor='stretch'><NorlUIPanel/><Image id='blocker'/><Object name='Ok' size='100 100'><Button "
                    "id='ok'/><Touchable/></Object></Object></Object>");
        popups += name + ";";
    }
    NorlUIManager& Start(const std::string& onManager = "<NorlUITransitionManager/>",
                         const std::string& settings = "ReferenceScreenWidth='750' ReferenceScreenHeight='1334'") {
        // Both lists are written before the managers are made; names added to `screens` or
        // `popups` later do not reach these files.
        Content("NorlUI/Prefabs/prefabs.txt", screens);
        Content("NorlUI/Prefabs/popups.txt", popups);
        Make("<Object name='GameEvents'><GameEventDispatcher/></Object>");
        Make("<Object name='UI'><NorlUIManager " + settings + "/>" + onManager + "</Object>");
        Make("<Object name='Popups'><NorlUIMsgBoxManager/></Object>");
        Frames();
        return *NorlUIManager::Instance();
    }
    // Returns the words and leaves the string empty, so asking twice in a row gives "" the second
    // time.
    static std::string Heard() { return std::exchange(heard, ""); }
    static NorlUITransitionManager& Flow() { return *NorlUIManager::Instance()->TransitionManager(); }
    static NorlUIMsgBoxManager& Popups() { return *NorlUIMsgBoxManager::Instance(); }
    // False for a gui that is not active; otherwise the gui and its first panel must both accept
    // events. A gui asked about here needs at least one panel.
    static bool TakesInput(std::string_view gui) {
        const NorlUI* found = NorlUIManager::Instance()->GetActiveGUI(gui);
        return found && found->Active() && found->CheckEvents() && found->Panels().front()->CheckEvents();
    }

    std::string screens, popups;
};

}   // namespace korvanta
