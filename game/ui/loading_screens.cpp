/*
 * Screens and popups around loading and waiting. The loading screen fills itself with a random
 * tip, the processing screen is switched on and off through the GUI manager, and the wait popup
 * swaps between two layouts. The screen after loading raises the top bar and counts unscaled time
 * until it may start the menu music; one flag shared by its hooks keeps that to a single attempt
 * per showing.
 */
#include "game/ui/loading_screens.h"

#include "engine/base/clock.h"
#include "engine/scene/value_types.h"
#include "game/app/game_app_manager.h"
#include "game/app/intro_sign_manager.h"
#include "game/core/audio_manager.h"
#include "game/identity/icon_factory.h"
#include "game/store/vocabulary.h"
#include "game/ui/flow/camera_fader.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/tips.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

void GenericLoadingScreen::Describe(Fields<GenericLoadingScreen>& f) {
    f("tip", &GenericLoadingScreen::tip);
    f("tipIcon", &GenericLoadingScreen::tipIcon).Required();
    f("tipText", &GenericLoadingScreen::tipText).Required();
}

// Icon and text are judged apart: a tip lacking one still shows the other, and the whole block
// goes only when both are missing.
void GenericLoadingScreen::InitCommon() {
    Tell(&CameraFader::SetAlpha, 0);
    const auto entry = TipsMasterList::Instance().GetRandomEntry();
    IconFactory* icons = IconFactory::IfAny();
    const auto icon = entry && icons ? icons->GetIcon(entry->icon) : nullptr;
    if (icon) {
        tipIcon->SetSprite(icon);
        // Follows SetSprite because the native size is that of the sprite now set.
        tipIcon->SetNativeSize();
    }
    tipIcon->Owner().SetActive(icon != nullptr);
    const std::string text = entry ? Text("Tips", entry->textId, "") : "";
    tipText->Owner().SetActive(!text.empty());
    if (!text.empty()) tipText->SetTags({text});
    SetActive(tip, icon || !text.empty());
}

void ProcessingScreen::Show() {
    if (auto* guis = NorlUIManager::Instance()) guis->ActivateGUI({.name = GUI_NAME});
}

void ProcessingScreen::Hide() {
    if (auto* guis = NorlUIManager::Instance()) guis->DeactivateGUI(GUI_NAME);
}

void WaitPopup::Describe(Fields<WaitPopup>& f) {
    f.Base<NorlUIMsgBox>();
    f("errorDesc", &WaitPopup::errorDesc).Required();
}

void WaitPopup::ShowWaitingLayout() { Owner().Get<NorlUILayout>()->LoadFromLayout("Wait"); }

void WaitPopup::ShowErrorLayout(const std::string& error) {
    errorDesc->SetTags({error});
    Owner().Get<NorlUILayout>()->LoadFromLayout("Error");
}

void ScreenAfterLoading::InitCommon() {
    accumTime = 0;
    // Music that already plays counts as started, so neither OnFrame nor OnDisable tries again.
    musicStarted = AudioManager::Instance()->IsMusicPlaying();
    NorlUIManager& manager = *NorlUIManager::Instance();
    if (!manager.IsActive(kTopBarGuiName)) manager.ActivateGUI({.name = kTopBarGuiName});
}

void ScreenAfterLoading::OnFrame() {
    if (musicStarted) return;
    accumTime += Clock::UnscaledDelta();
    // Unscaled time keeps this second real even when the game clock is slowed or paused.
    if (accumTime > 1) StartMusic();
}

// Whoever goes on to another menu before the second is over hears it there.
void ScreenAfterLoading::OnDisable() {
    // Leaving for anything but the menus must not start menu music. IsReady comes before
    // StartMusic, which uses the instance unchecked.
    const bool isInMenus = Ask(&GameAppManager::CurrentState) == GameAppStates::MANAGING;
    if (!musicStarted && isInMenus && AudioManager::IsReady()) StartMusic();
}

void ScreenAfterLoading::StartMusic() {
    // Set before the checks below, so an attempt that ends without music is not repeated on the
    // next frame.
    musicStarted = true;
    if (AudioManager::Instance()->IsMusicPlaying()) return;            // the screen before has begun it
    const bool signFalls = Ask(&IntroSignManager::GetShowIntroSign);   // with a sound of its own
    if (!signFalls) AudioManager::Instance()->PlayMusicFadeIn(static_cast<int>(SndId::MusicMainMenu), 1);
}

void LoadingPanel::Describe(Fields<LoadingPanel>& f) { f("panel", &LoadingPanel::panel).Required(); }

}   // namespace korvanta
