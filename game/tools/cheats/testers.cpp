/*
 * Small developer components, each trying one thing by hand. Three draw a panel of buttons or
 * readings in OnGui: sign-in, gamepad and sound. StreamTester does its work once in OnStart and
 * reports to the log. DialogTest spans two steps: a listener on the state changes of the UI raises
 * a flag, and OnFrame counts the time from then on and starts the dialog once.
 */
#include "game/tools/cheats/testers.h"

#include <imgui.h>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/device/sign_in.h"
#include "engine/input/input.h"
#include "game/app/main_menu_screen.h"
#include "game/core/audio_manager.h"
#include "game/data/save/section_codecs.h"
#include "game/data/save/user_data_emblem.h"
#include "game/data/save/user_data_info.h"
#include "game/tools/tool_window.h"
#include "game/ui/flow/norl_ui_transition_manager.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/dialog_manager.h"

namespace korvanta {

// --- the games service ---

void GPGSTester::OnStart() { result = Format("localUser: {0} frm: {1}", SignIn::IsSignedIn() ? SignIn::Name() : "nobody", Clock::Frame()); }

void GPGSTester::OnGui() {
    const ToolWindow window(*this, "Games service", {20, 1100});
    if (ImGui::Button("Authenticate", {400, 100})) {
        SignIn::Activate();
        result = Format("Logging in. frm: {0}", Clock::Frame());
        // The text above is set before this call, so an answer that comes at once is not
        // overwritten by "Logging in". The frame numbers in both texts show how long the answer
        // took.
        SignIn::Authenticate({this, &GPGSTester::OnAuthenticated});
    }
    window.Say("{0}", result);
}

// By his name: whoever reads an id could load his game.
void GPGSTester::OnAuthenticated(bool success) {
    result = success ? Format("Ok. user: {0} frm: {1}", SignIn::Name(), Clock::Frame()) : "Error";
}

// --- gamepad and sound ---

void GamePadTest::OnGui() {
    const ToolWindow window(*this, "Gamepad", {420, 300});
    // Buttons count from 0 (Button0 to Button19), but axes from 1 (Axis1 to Axis8).
    for (int i = 0; i < 20; ++i) window.Say("Button {0}: {1}", i, Input::ButtonHeld(Format("Button{0}", i)) ? "True" : "False");
    for (int i = 1; i <= 8; ++i) window.Say("Axis{0}: {1}", i, Input::Axis(Format("Axis{0}", i)));
}

void SoundManagerTester::OnStart() {
    auto& sounds = *AudioManager::Instance();
    sounds.SetMasterVolume(1, false), sounds.SetSoundVolume(1, false), sounds.SetMusicVolume(1, false);
}

void SoundManagerTester::OnGui() {
    const ToolWindow window(*this, "Sound", {20, 900});
    if (ImGui::Button("Start Music")) AudioManager::Instance()->PlayMusic("musicMainMenu", false);
    if (ImGui::Button("Start Sound")) PlaySound(SndId::AddCurrency);
}

// --- sizes ---

void StreamTester::OnStart() {
    UserDataEmblem crest(123);
    crest.emblemId = "lalala";
    crest.emblemDataJson = "qqqq";
    Log::Info("buffer.Len: {0}", UserDataEmblemWriter::WriteToStream(crest).size());
    UserDataInfo profile(123, "tester", "Tester");
    profile.trophies = 10;
    profile.playedEvents = std::vector<std::string>{"hola", "chau", "chau1"};
    profile.enableAllEmblemParts = true;
    Log::Info("buffer3.Len: {0}", UserDataInfoWriter::WriteToStream(profile).size());
}

// --- the coach ---

void DialogTest::OnStart() { NorlUIManager::Instance()->TransitionManager()->OnChangeState.Add(this, &DialogTest::OnChangeState); }

// The |= keeps a request once made, so leaving the main menu during the wait does not cancel it.
void DialogTest::OnChangeState(const std::string& state) { shouldShowDialog |= !dialogAlreadyShown && state == MainMenuScreen::GUIName; }

void DialogTest::OnFrame() {
    // The flag is tested first, so time adds up only after the menu has come. With frames of 0.25
    // s the first three return and the fourth, at 1.0, goes on.
    if (!shouldShowDialog || (accumTime += Clock::UnscaledDelta()) < 1) return;
    // Nothing here takes the listener off again, so dialogAlreadyShown keeps later visits to the
    // menu from raising the flag.
    dialogAlreadyShown = true, shouldShowDialog = false;
    DialogManager::Instance()->StartDialog("dialog1_1");
    SetEnabled(false);
}

}   // namespace korvanta
