/*
 * Drives the overlay of a lesson on the pitch: title, pass counter, arrow, and the retry and skip
 * buttons. OnStart finds the texts, connects the buttons and hides these parts, while OnFrame
 * governs the arrow. Lessons call the setters from outside; presses go out as a retry event or as
 * a skip request to the manager. Both buttons share one flag, which a counted press lowers and
 * EnableButtons raises again. A second, small type loads the tutorial match from a screen.
 */
#include "game/app/tutorials/tutorial_ui.h"

#include "engine/scene/value_types.h"
#include "game/app/scene_loader.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/core/events/tutorial_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/match/hud/notifications.h"
#include "game/match/vocabulary.h"
#include "game/ui/popups/dialog_manager.h"

namespace korvanta {

void TutorialUI::Describe(Fields<TutorialUI>& f) {
    f("passCounter", &TutorialUI::passCounter).Required(), f("tutorialTitle", &TutorialUI::tutorialTitle).Required();
    f("arrow", &TutorialUI::arrow).Required();
    f("retryButton", &TutorialUI::retryButton).Required(), f("skipButton", &TutorialUI::skipButton).Required();
}

void TutorialUI::OnStart() {
    meshTextPassCounter = passCounter->GetBelow<NorlUIMeshText>(true);
    meshTextTutorialTitle = tutorialTitle->GetBelow<NorlUIMeshText>(true);
    retryButton->onClick.Add({this, &TutorialUI::OnRetryClicked});
    skipButton->onClick.Add({this, &TutorialUI::OnSkipButtonClicked});
    HideTutorialTitle();
    HidePassCounter();
    ToggleRetryButton(false);
    ToggleSkipButton(false);
}

void TutorialUI::OnFrame() {
    // The arrow goes out as soon as the target is missing or inactive, so nobody has to call it
    // off.
    if (target && target->IsActive()) PointFromEdge(*arrow, target->Position());
    else arrow->SetEnabled(false);
}

void TutorialUI::ShowTutorialTitle(const std::string& txt) {
    SetTutorialTitle(txt);
    tutorialTitle->SetActive(true);
}

void TutorialUI::HideTutorialTitle() { tutorialTitle->SetActive(false); }

void TutorialUI::SetTutorialTitle(const std::string& txt) {
    if (meshTextTutorialTitle) meshTextTutorialTitle->SetTags({txt});
}

void TutorialUI::ShowPassCounter(bool resetPassCounter) {
    // Set before the counter appears, so that the old number does not flash up.
    if (resetPassCounter) SetNumOfPasses(0);
    passCounter->SetActive(true);
}

void TutorialUI::HidePassCounter() { passCounter->SetActive(false); }

void TutorialUI::SetNumOfPasses(int numOfPasses) {
    if (meshTextPassCounter) meshTextPassCounter->SetTags({numOfPasses});
}

void TutorialUI::ToggleRetryButton(bool value) { retryButton->Owner().SetActive(value); }

void TutorialUI::ToggleSkipButton(bool value) {
    const auto profile = UserDataManager::Instance().UserDataInfo();
    // A missing profile counts as one that has not finished the lessons, so the button stays
    // hidden.
    skipButton->Owner().SetActive(value && profile && profile->gameplayTutorialDone);
}

void TutorialUI::OnRetryClicked() {
    // A press while a delayed dialog is about to open is dropped without lowering the flag, so a
    // later one still counts.
    if (!buttonsEnabled || DialogManager::Instance()->OpeningDialogWithDelay()) return;
    DialogManager::Instance()->EndDialog();
    Post(EvnRetryTutorial::notifier, this);
    buttonsEnabled = false;
}

void TutorialUI::OnSkipButtonClicked() {
    if (!buttonsEnabled) return;
    // Lowered before the call, because SkipStep may lead to EnableButtons, which must then have
    // the last word.
    buttonsEnabled = false;
    TutorialManager::Instance()->SkipStep();
}

void TutorialOptionUI::Describe(Fields<TutorialOptionUI>& f) {
    f.Operation("StartWithTutorial", &TutorialOptionUI::StartWithTutorial), f.Operation("StartClassic", &TutorialOptionUI::StartClassic);
}

void TutorialOptionUI::StartWithTutorial() { SceneLoader::Instance().LoadMatchScene(MatchModeType::TutorialAction); }

}   // namespace korvanta
