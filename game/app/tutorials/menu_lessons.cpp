/*
 * Runs the four menu lessons as chains of dialogs: the end of one dialog, told to OnDialogEnd by
 * its id, lights a button, sets the step and starts the next. A dialog started with WaitFor stays
 * until a screen reports the awaited step and OnUIAction ends it. One thing is lit at a time, held
 * in lit, and PutBack undoes it together with its arrow. The lessons follow one another through
 * Begin, from the booster pack over team and club to the cup, where the last dialog closes the
 * whole set.
 */
#include "game/app/tutorials/menu_lessons.h"

#include "engine/base/clock.h"
#include "engine/canvas/rect.h"
#include "engine/input/input.h"
#include "engine/scene/value_types.h"
#include "game/app/main_menu_screen.h"
#include "game/app/tutorials/tutorial_blocker_screen.h"
#include "game/career/cup_run.h"
#include "game/career/fixture_screen.h"
#include "game/career/map/map_view.h"
#include "game/career/match_info_screen.h"
#include "game/core/cheats.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/identity/editors/editor_screen.h"
#include "game/squad/lineup/team_screen.h"
#include "game/store/booster_pack_slots.h"
#include "game/store/packs/booster_pack_slot.h"
#include "game/store/topbar/top_bar_screen.h"
#include "game/store/wallet.h"
#include "game/ui/flow/norl_ui_transition_pro.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/dialog_manager.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

namespace {

constexpr float kMapTop = 216;   // above it the career map has its title and the top bar

template <class Screen> Screen& Shown() {
    auto* screen = NorlUIManager::Instance()->GetActiveGUIComponent<Screen>(Screen::GUIName);
    if (!screen) throw std::logic_error(std::string(Screen::GUIName) + " is not there for its lesson");   // which is then over
    return *screen;
}

void Say(const std::string& dialogId) { DialogManager::Instance()->StartDialog(dialogId); }
// Such a dialog is ended by OnUIAction, after which OnDialogEnd gets this same id and leads on.
void WaitFor(const std::string& dialogId) { DialogManager::Instance()->StartUIActionDialog(dialogId); }

}   // namespace

// --- what all do ---

void MenuLesson::Destroy() { PutBack(); }
void MenuLesson::OnUIAction() { DialogManager::Instance()->EndDialog(); }

void MenuLesson::PutBack() {
    Tell(&TutorialBlockerScreen::HideArrow);
    // The component stays on the object after Restore, so its callback is cleared: otherwise a
    // later highlight without an arrow would bring this one up again on a resize. Clearing lit as
    // well lets PutBack be called again at no cost.
    if (lit) lit->onFollow = {}, lit->Restore();
    lit = nullptr;
}

void MenuLesson::PointFrom(From side) {
    constexpr float kDistance = 72;
    // Something with a Rect must be lit, as neither is tested. Corners 1 and 2 serve as the upper
    // edge, 0 and 3 as the lower. From::Above puts the arrow 72 over the middle of the upper edge,
    // turned by -90; From::Below puts it 72 under the lower one, turned by 90.
    const auto corners = lit->Owner().Get<Rect>()->WorldCorners();
    const float up = side == From::Above ? 1.0f : -1.0f;
    const Vec3 edge = side == From::Above ? (corners[1] + corners[2]) / 2.0f : (corners[0] + corners[3]) / 2.0f;
    TutorialBlockerScreen::Instance()->ShowArrow(edge, {0, up * kDistance, 0}, -up * 90);
    // After a resize the corners are new, so the whole calculation runs again for the same side.
    lit->onFollow = {this, [this, side] { PointFrom(side); }};
}

void MenuLesson::Begin(TutorialType next) {
    TutorialManager::Instance()->PrepareTutorial(next);
    TutorialManager::Instance()->StartTutorial();
}

void MenuLesson::GoBackAndBegin(TutorialType next) {
    // The next lesson looks up its screen with Shown, which throws if that is not active; hence it
    // begins when the way back has ended and not at once.
    NorlUIManager::Instance()->ExecuteTransition({.name = "back", .enqueue = true, .onEnd = {this, [next](bool) { Begin(next); }}});
}

// --- the first pack ---

void TutorialBoosterPack::Start() {
    auto& profile = Profile();
    // The lesson starts from a known state, with the slots and the cash reset. The menu is
    // refreshed afterwards, since it would otherwise still show the old slots.
    ResetAllBoosterPackSlots(profile);
    ResetCash(profile);
    Shown<MainMenuScreen>().RefreshSlots();
    Say("tutorialBoosterPack1");
}

void TutorialBoosterPack::LightSlot() { Light(Shown<MainMenuScreen>().GetBoosterSlot(0)); }

void TutorialBoosterPack::OnDialogEnd(const std::string& dialogId) {
    if (dialogId == "tutorialBoosterPack1") {
        Say("tutorialBoosterPack2");
        LightSlot();
    } else if (dialogId == "tutorialBoosterPack3") {
        // The slot lit at the end of the first dialog must still be lit here, because PointFrom
        // uses lit. The step is set before the wait, so that TellLesson finds it.
        currentStep = Step::WAITING_PACK_DETAILS;
        WaitFor("tutorialBoosterPack4");
        PointFrom(From::Below);
    } else if (dialogId == "tutorialBoosterPack4") {
        // OnUIAction has put the slot back before this dialog ended, so it is lit anew.
        LightSlot();
        Say("tutorialBoosterPack5");
    } else if (dialogId == "tutorialBoosterPack7") {
        currentStep = Step::WAITING_OPENING;
        WaitFor("tutorialBoosterPack8");
        PointFrom(From::Below);
    } else if (dialogId == "tutorialBoosterPack8") {
        // Set and saved once the pack is open, with three lessons still to come: from now on
        // StartMenuLessons does nothing, and so the reset in Start cannot take slots and cash from
        // the player again.
        Profile().uiTutorialDone = true;
        UserDataManager::Instance().Save();
        PutBack();
        Say("tutorialBoosterPack9");
    } else if (dialogId == "tutorialBoosterPack9") {
        Begin(TutorialType::UI_TEAM_MANAGEMENT);
    }
}

void TutorialBoosterPack::PointAtStart(Object& button) {
    Light(button);
    PointFrom(From::Above);
}

void TutorialBoosterPack::OnPackOpens() {
    // Who taps the pack while the coach still speaks of it is ahead of him.
    if (currentStep != Step::WAITING_OPENING) DialogManager::Instance()->EndDialog();
    // The step is read a second time because EndDialog may have led to OnDialogEnd itself. If the
    // seventh dialog was the one running, the step is already WAITING_OPENING; from an earlier one
    // the lesson jumps ahead here.
    if (currentStep != Step::WAITING_OPENING) OnDialogEnd("tutorialBoosterPack7");
    PutBack();
    DialogManager::Instance()->HideDialog();
}

void TutorialBoosterPack::OnUIAction() {
    PutBack();   // before its screen goes
    MenuLesson::OnUIAction();
}

// --- a player from the bench ---

void TutorialTeamManagement::Prepare() {
    Listen<&TutorialTeamManagement::OnDragBegin>(*this);
    Listen<&TutorialTeamManagement::OnDragEnd>(*this);
}

void TutorialTeamManagement::Destroy() {
    // Matches the two Listen calls in Prepare; without it drags would still be reported to a
    // lesson that is over.
    StopListening<&TutorialTeamManagement::OnDragBegin>(*this);
    StopListening<&TutorialTeamManagement::OnDragEnd>(*this);
    MenuLesson::Destroy();
}

void TutorialTeamManagement::Start() { Say("tutorialTeam1"); }

void TutorialTeamManagement::OnDialogEnd(const std::string& dialogId) {
    if (dialogId == "tutorialTeam1") {
        currentStep = Step::WAITING_TEAM_SCREEN;
        WaitFor("tutorialTeam2");
        Light(Shown<MainMenuScreen>().teamButton->Owner());
        PointFrom(From::Above);
    } else if (dialogId == "tutorialTeam2") {
        PutBack();
        Say("tutorialTeam3");
    } else if (dialogId == "tutorialTeam6") {
        currentStep = Step::WAITING_SUBSTITUTION;
        // Until now just the rare player could be dragged. A swap needs both ends free, so the
        // field slot joins it, and the gesture runs from slot 9 to slot 6.
        teamPanel->HighlightPortraits({FIELD_PLAYER_PORTRAIT, RARE_PLAYER_PORTRAIT});
        teamPanel->ShowDragGesture(RARE_PLAYER_PORTRAIT, FIELD_PLAYER_PORTRAIT);
        WaitFor("tutorialTeam7");
    } else if (dialogId == "tutorialTeam7") {
        currentStep = Step::NONE;
        // The panel stays lit through the next dialog; the gesture alone ends here.
        teamPanel->HideDragGesture();
        Say("tutorialTeam8");
    } else if (dialogId == "tutorialTeam8") {
        PutBack();
        GoBackAndBegin(TutorialType::UI_EDIT_TEAM);
    }
}

void TutorialTeamManagement::OnNewDialogText(const std::string& dialogId) {
    if (dialogId != "tutorialTeam5") return;
    auto& lineUp = *Shown<TeamScreen>().lineUpManager;
    teamPanel = Light<TeamHighlightedObject>(lineUp.Owner());
    // The list has to come first: HighlightPortraits takes the blocker's new parent from it, and
    // the gesture its positions. teamPanel is set here and used when dialog 6 ends, so dialog 5
    // must have been shown by then.
    teamPanel->SetPortraitList(lineUp.GetPlayerPortraitList());
    teamPanel->HighlightPortraits({RARE_PLAYER_PORTRAIT});
}

void TutorialTeamManagement::OnDragBegin(const EvnDragPlayerBegin&) {
    // The step also guards teamPanel, which is unset in the early part of the lesson.
    if (currentStep == Step::WAITING_SUBSTITUTION) teamPanel->HideDragGesture();
}

void TutorialTeamManagement::OnDragEnd(const EvnDragPlayerEnd& drag) {
    if (currentStep != Step::WAITING_SUBSTITUTION) return;
    // A successful drag goes through the manager like a touch and ends the waiting dialog. After a
    // failed one the gesture returns, now from slot 6 to slot 9.
    if (drag.successfull) TutorialManager::Instance()->OnUIAction();
    else teamPanel->ShowDragGesture(FIELD_PLAYER_PORTRAIT, RARE_PLAYER_PORTRAIT);   // the other way does as well
}

// --- the club's name ---

void TutorialEditTeam::Start() { Say("tutorialCustomizeTeam1"); }

void TutorialEditTeam::OnDialogEnd(const std::string& dialogId) {
    if (dialogId == "tutorialCustomizeTeam1") {
        currentStep = Step::WAITING_KIT_EDITOR;
        WaitFor("tutorialCustomizeTeam2");
        Light(*Shown<TopBarScreen>().emblemArea);
        PointFrom(From::Below);
    } else if (dialogId == "tutorialCustomizeTeam2") {
        PutBack();
        currentStep = Step::NONE;
        Say("tutorialCustomizeTeam3");
    } else if (dialogId == "tutorialCustomizeTeam7") {
        PutBack();
        Say("tutorialCustomizeTeam8");
    } else if (dialogId == "tutorialCustomizeTeam8") {
        // No dialog follows yet: IsAwaitingMore answers true from here, and OnUIAction decides
        // when the name is settled. The name and the time are kept for HasChosenName to compare
        // with.
        currentStep = Step::WAITING_NAME_CHANGE;
        auto& editors = Shown<EditorScreen>();
        editors.ToggleAllButtons(false);
        Light<HighlightedArea>(*editors.teamNameArea);   // a touch anywhere else ends the typing
        editors.SelectInputField();
        givenName = Profile().teamName;
        askedAt = Clock::UnscaledNow();
    } else if (dialogId == "tutorialCustomizeTeam9") {
        GoBackAndBegin(TutorialType::UI_PLAY_CUP);
    }
}

void TutorialEditTeam::OnNewDialogText(const std::string& dialogId) {
    const auto& editors = Shown<EditorScreen>();
    // Light puts back the area before, so the frame wanders from name to emblem, ball and kit as
    // the coach speaks.
    if (dialogId == "tutorialCustomizeTeam4") Light<HighlightedArea>(*editors.teamNameArea);
    else if (dialogId == "tutorialCustomizeTeam5") Light<HighlightedArea>(*editors.editEmblemArea);
    else if (dialogId == "tutorialCustomizeTeam6") Light<HighlightedArea>(*editors.editBallArea);
    else if (dialogId == "tutorialCustomizeTeam7") Light<HighlightedArea>(*editors.editKitArea);
}

// Who types none may still like the given one: then Enter says so, or a second touch beside it. The first may have been
// meant for the coach's words, and Escape only takes back what was typed.
bool TutorialEditTeam::HasChosenName() {
    constexpr double kTooSoon = 0.7;   // seconds: whoever hurries through those words
    // A changed name settles it at once, even within the first 0.7 seconds.
    if (std::string(Profile().teamName) != givenName) return true;
    // Asked at 10.0, a touch at 10.5 is too soon and is not counted either. One at 11.0 is noted
    // and refused, one at 12.0 accepted; Enter, with no pointer held, is accepted at 11.0 already.
    if (Input::KeyHeld(Key::Escape) || Clock::UnscaledNow() - askedAt < kTooSoon) return false;
    return !Input::PointerHeld() || std::exchange(hasTouchedBeside, true);
}

void TutorialEditTeam::OnUIAction() {
    if (currentStep != Step::WAITING_NAME_CHANGE) return MenuLesson::OnUIAction();
    // Not settled yet: the field is selected again, and the area stays lit for another try.
    if (!HasChosenName()) return Shown<EditorScreen>().SelectInputField();
    currentStep = Step::NONE;
    PutBack();
    Say("tutorialCustomizeTeam9");
}

// --- the first match ---

void TutorialPlayCup::Prepare() {
    if (Cheats::IsCheatsOn()) LeaveCurrentTournament(Profile());
}

void TutorialPlayCup::Destroy() {
    MenuLesson::Destroy();
    // The map has a blocker and an arrow of its own, which PutBack does not reach. If the lesson
    // is broken off during this step they must be taken away here.
    if (currentStep == Step::WAITING_OPEN_FIXTURE) UncoverMap();
}

void TutorialPlayCup::UncoverMap() {
    // The map may be gone already when the lesson is destroyed.
    if (!MapViewManager::IsAvailable()) return;
    MapViewManager::Instance()->mapView->HideArrow();
    MapViewManager::Instance()->mapView->HideBlockerTutorial();
}

void TutorialPlayCup::Start() {
    currentStep = Step::WAITING_OPEN_CUP_SCREEN;
    WaitFor("tutorialPlayCup1");
    auto& menu = Shown<MainMenuScreen>();
    // Highlight notes the button's place for Restore. Caught halfway through the intro, it would
    // later be put back halfway.
    menu.transition->SetIntroFinalFrame();
    menu.transition->StopTransition();   // the button must not be lifted while it is still sliding in
    Light(menu.playButton->Owner());
    PointFrom(From::Below);
}

void TutorialPlayCup::OnDialogEnd(const std::string& dialogId) {
    const auto waitFor = [this](Step step, const char* dialog, Object& button) {
        currentStep = step;
        WaitFor(dialog);
        Light(button);
        PointFrom(From::Above);
    };
    if (dialogId == "tutorialPlayCup1") {
        PutBack();
        Say("tutorialPlayCup2");
    } else if (dialogId == "tutorialPlayCup3") {
        currentStep = Step::WAITING_OPEN_FIXTURE;
        auto& map = *MapViewManager::Instance()->mapView;
        map.ShowBlockerTutorial();
        map.ShowArrow(map.buttonTutorial->Position(), {0, -2, 0}, 90);
        // The fixture to be touched lies on the map, beneath this screen's blocker, so the map's
        // own blocker takes over and only the strip at the top is covered from here.
        TutorialBlockerScreen::Instance()->ToggleBlocker(false);
        TutorialBlockerScreen::Instance()->CoverTop(kMapTop);
        WaitFor("tutorialPlayCup4");
    } else if (dialogId == "tutorialPlayCup4") {
        UncoverMap();
        // Undoes CoverTop and brings the usual blocker back before the next dialog speaks.
        TutorialBlockerScreen::Instance()->extraBlocker->Owner().SetActive(false);
        TutorialBlockerScreen::Instance()->ToggleBlocker(true);
        Say("tutorialPlayCup5");
    } else if (dialogId == "tutorialPlayCup5") {
        waitFor(Step::WAITING_OPEN_MATCH_INFO, "tutorialPlayCup6", Shown<FixtureScreen>().playButton->Owner());
    } else if (dialogId == "tutorialPlayCup6") {
        PutBack();
        Say("tutorialPlayCup7");
    } else if (dialogId == "tutorialPlayCup7") {
        waitFor(Step::WAITING_PLAY, "tutorialPlayCup8", Shown<MatchInfoScreen>().playButton->Owner());
    } else if (dialogId == "tutorialPlayCup8") {
        TutorialManager::Instance()->UninitUITutorial();
    }
}

// --- all of them ---

std::shared_ptr<ITutorialStep> MakeMenuLesson(TutorialType type) {
    switch (type) {
        // A new object each time, so steps and flags start from their defaults.
        case TutorialType::UI_BOOSTER_PACK: return std::make_shared<TutorialBoosterPack>();
        case TutorialType::UI_TEAM_MANAGEMENT: return std::make_shared<TutorialTeamManagement>();
        case TutorialType::UI_EDIT_TEAM: return std::make_shared<TutorialEditTeam>();
        case TutorialType::UI_PLAY_CUP: return std::make_shared<TutorialPlayCup>();
        default: return nullptr;
    }
}

void StartMenuLessons() {
    if (Profile().uiTutorialDone || TutorialManager::IsAnyActive()) return;
    // Done once for the whole set; Begin later repeats just the two calls after it for each
    // further lesson.
    TutorialManager::Instance()->InitUITutorials();
    TutorialManager::Instance()->PrepareTutorial(TutorialType::UI_BOOSTER_PACK);
    TutorialManager::Instance()->StartTutorial();
}

}   // namespace korvanta
