/*
 * Drives dialogs, toasts and popups from start to end and checks their order, timing and text. The
 * fixture fills the dialog list by hand, adds listeners that write start, next and end events into
 * one string, and then announces that the lists are read. Tests start dialogs through the manager,
 * act on whatever popup is current and compare that string, so the order of events matters as much
 * as their number. Time moves only when a test runs frames or seconds. The last test needs no
 * stage, since it calls plain text functions.
 */
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/device/platform.h"
#include "engine/input/input.h"
#include "engine/loop/frame.h"
#include "engine/render/graphics.h"
#include "engine/store/settings.h"
#include "game/app/start.h"
#include "game/core/events/club_events.h"
#include "game/core/events/tutorial_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/progress/rewards/prize_screen.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/norl_ui_panel.h"
#include "game/ui/popups/dialog_manager.h"
#include "game/ui/popups/dialog_msg_box.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/popups/toast.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "tests/support/engine_test.h"

namespace korvanta {

class DialogsTest : public EngineTest {
protected:
    DialogsTest() {
        SetDataFolder(folder / "data");
        UseShippedContent();
        RegisterRooms();
        UserDataManager::Instance().SetUserDataInfo(profile);
        Make(
            R"(<Object name="UI"><GameEventDispatcher/><NorlUIManager/><NorlUITransitionManager/><NorlUIMsgBoxManager/><DialogManager/><AudioManager/><SoundListGame/></Object>)");
        // Three lines, one with a prize, then a hint in the other popup.
        DialogsMasterList::Instance().Init(1, 1, R"([
            {"Id": "dialog1_1", "Character": "ZobboCoach", "RewardType": 18},
            {"Id": "dialog1_2", "Character": "ClubOwner_Angry", "RewardType": 2, "Count": 50},
            {"Id": "dialog1_3", "Character": "ZobboCoach", "Size": 1, "Alignment": 3, "EndDialog": true},
            {"Id": "tutorialTeam1", "Character": "ZobboCoach", "EndDialog": true},
            {"Id": "tutorialTeam2", "Character": "ZobboCoach", "EndDialog": true}])");
        // The three listeners share one string, so a single comparison shows both which events
        // came and in what order.
        auto& events = *GameEventDispatcher::Instance();
        events.AddListener(EvnDialogStarted::NAME, OnGameEvent([this](Tracked*, const GameEvent& e) {
                               heard += "start " + static_cast<const EvnDialogStarted&>(e).dialogId + ", ";
                           }));
        events.AddListener(EvnNewDialogText::NAME, OnGameEvent([this](Tracked*, const GameEvent& e) {
                               heard += "next " + static_cast<const EvnNewDialogText&>(e).dialogId + ", ";
                           }));
        events.AddListener(EvnDialogEnded::NAME, OnGameEvent([this](Tracked*, const GameEvent& e) {
                               heard += "end " + static_cast<const EvnDialogEnded&>(e).dialogId + ", ";
                           }));
        // The list has to be filled before this goes out, as it tells the listeners that reading
        // is over.
        events.Dispatch(nullptr, EvnMasterListReadFinished{});
        Frames(2);
    }
    ~DialogsTest() override { Settings::Close(); }
    DialogManager& Dialogs() { return *DialogManager::Instance(); }
    // Fetched afresh on each call, because a dialog can change popups between lines. There must be
    // a current popup, and the cast throws if it is not a dialog box.
    DialogMsgBoxBase& Box() { return dynamic_cast<DialogMsgBoxBase&>(*NorlUIMsgBoxManager::Instance()->CurrentPopup()); }
    const std::shared_ptr<UserDataInfo> profile = std::make_shared<UserDataInfo>(1);
    std::string heard;
};

TEST_F(DialogsTest, ThreeLinesWithAPrizePlayInOrder) {
    ASSERT_TRUE(Dialogs().FinishLoading());
    Dialogs().StartDialog("dialog1_1");
    EXPECT_EQ(Box().Owner().Name(), "DialogPopup");
    Frames(5);
    const std::string typed = Box().TextField->GetText();
    EXPECT_GE(typed.size(), 4u);
    // A line takes two skips: the first shows the rest of the text at once, the second leads on.
    // The typed part must be a true beginning of the whole.
    Box().OnSkipText();
    const std::string whole = Box().TextField->GetText();
    EXPECT_TRUE(whole.starts_with(typed) && whole.size() > typed.size());

    Box().OnSkipText();
    EXPECT_TRUE(Box().GetCharacterObject("ClubOwner")->IsActiveSelf());
    EXPECT_FALSE(Box().GetCharacterObject("ZobboCoach")->IsActiveSelf());
    Seconds(3);   // it types itself to the end
    // The line is already complete after three seconds, so this one skip leads on. It brings the
    // prize of the second line, and the third line is held back until the prize screen closes.
    Box().OnSkipText();
    EXPECT_EQ(heard, "start dialog1_1, next dialog1_2, ") << "the prize comes first";
    // The 50 is already in the profile while the prize screen is still open.
    EXPECT_EQ(profile->hardCurrency, 50);
    Seconds(1.1);
    FindComponent<PrizeScreen>()->Close();
    // The third line has Size 1 and so appears in the other popup.
    EXPECT_EQ(Box().Owner().Name(), "DialogPopupSimple");
    Box().OnSkipText();
    Box().OnSkipText();
    // Start and next events carry the id of a line, but the end event carries dialog1, the name
    // the three lines share.
    EXPECT_EQ(heard, "start dialog1_1, next dialog1_2, next dialog1_3, end dialog1, ");
    EXPECT_FALSE(Dialogs().HasActiveDialog());
    Seconds(0.3);   // it slides away
    EXPECT_EQ(NorlUIMsgBoxManager::Instance()->CurrentPopup(), nullptr);
}

TEST_F(DialogsTest, LettersComeAtTheSameSpeedAtAnyFrameRate) {
    for (const int rate : {15, 24, 60, 144}) {
        RunEngineFrame(1.0 / rate);
        Dialogs().StartDialog("dialog1_1");
        // A third of a second is 5 frames at a rate of 15 and 48 at 144, yet about 20 letters must
        // stand each time, or 60 a second. One letter per frame would give 5 and 48.
        for (int i = 0; i < rate / 3; ++i) RunEngineFrame(1.0 / rate);
        EXPECT_NEAR(static_cast<double>(Box().TextField->GetText().size()), 20, 2) << rate;
        Dialogs().EndDialog();
    }
}

TEST_F(DialogsTest, AToastStaysUntilItHasBeenRead) {
    const struct {
        const char* text;
        double readAfter;
    } cases[] = {{"Not saved.", 1.9}, {"Not for injured players or those in the gym.", 4.5}};
    for (const auto& [text, readAfter] : cases) {
        Toast::Show(text);
        // The short text must still stand after 2.2 seconds and be gone by 2.7; the long one must
        // last to 4.8 and be gone by 5.3. Time on screen therefore grows with the length of the
        // text.
        Seconds(0.3 + readAfter);   // it slides in first
        const auto* toast = NorlUIManager::Instance()->GetActiveGUIComponent<Toast>(Toast::GUIName);
        ASSERT_TRUE(toast) << text;
        EXPECT_EQ(toast->slide->CurrentState, NorlUITransition::States::Show) << text;
        Seconds(0.5);
        EXPECT_FALSE(NorlUIManager::Instance()->IsActive(Toast::GUIName)) << text;
    }
}

TEST_F(DialogsTest, OneThatEndsBelowAPopupLeavesTheWayFreeForTheNext) {
    auto& popups = *NorlUIMsgBoxManager::Instance();
    Dialogs().StartDialog("dialog1_1");
    popups.ShowPopup({.name = "MessagePopup"});
    // The dialog ends while another popup lies on top of it. Its own popup must leave from below,
    // and the one on top must stay current.
    Dialogs().EndDialog();
    EXPECT_FALSE(popups.IsShowing("DialogPopup"));
    EXPECT_EQ(popups.CurrentPopupName(), "MessagePopup");
    popups.CurrentPopup()->Close(MsgBoxResult::No, true);
    Dialogs().StartDialog("dialog1_1");
    Dialogs().StartDialog("tutorialTeam1");   // while the first still goes
    // Starting over a running dialog is logged but not refused: the new one takes over, and a
    // single EndDialog then clears everything.
    ExpectLogged("Tried to start dialog tutorialTeam1 but dialog dialog1_1 is still active");
    EXPECT_EQ(popups.CurrentPopupName(), "DialogPopup");
    Dialogs().EndDialog();
    Seconds(0.5);
    EXPECT_EQ(popups.CurrentPopup(), nullptr);
}

TEST_F(DialogsTest, ADelayGoesOnWhileTheMatchIsPaused) {
    Clock::SetScale(0);
    Dialogs().StartDialog("dialog1_1", 2);
    // A dialog that waits for its delay already counts as active, although no start event has gone
    // out.
    EXPECT_TRUE(Dialogs().HasActiveDialog());
    EXPECT_TRUE(Dialogs().OpeningDialogWithDelay());
    Seconds(1.9);
    EXPECT_EQ(heard, "");
    // This brings the wait to 2.1 seconds, past the delay of 2, although the game clock stands
    // still at scale 0.
    Seconds(0.2);
    EXPECT_EQ(heard, "start dialog1_1, ");
    EXPECT_FALSE(Dialogs().OpeningDialogWithDelay());

    Dialogs().EndDialog();
    Dialogs().StartDialog("dialog1_1", 2);
    Dialogs().StartDialog("tutorialTeam1");
    // Longer than the delay of 2, so a forgotten timer would have started dialog1_1 by now and
    // changed the end of the string.
    Seconds(3);
    EXPECT_TRUE(heard.ends_with("start tutorialTeam1, ")) << "the one that waited is forgotten: " << heard;
}

TEST_F(DialogsTest, ADialogForAnActionWaitsForItsCaller) {
    Dialogs().StartUIActionDialog("tutorialTeam1");
    EXPECT_FALSE(Box().SkipTextButton->Owner().IsActiveSelf());
    // This line is marked as the last one, so asking for the next text would normally end the
    // dialog. Here it must stay until EndDialog is called.
    Dialogs().ShowNextText();
    EXPECT_TRUE(Dialogs().HasActiveDialog());
    // What follows may use the same popup at once.
    GameEventDispatcher::Instance()->AddListener(EvnDialogEnded::NAME, OnGameEvent([this](Tracked*, const GameEvent& e) {
                                                     // The id is checked because this listener stays in
                                                     // place and also hears other dialogs end; without
                                                     // the check each end would start dialog1_1 anew.
                                                     if (static_cast<const EvnDialogEnded&>(e).dialogId == "tutorialTeam1")
                                                         Dialogs().StartDialog("dialog1_1");
                                                 }));
    Dialogs().EndDialog();
    // The end event comes before the new start, even though the new dialog is started from inside
    // that event.
    EXPECT_EQ(heard, "start tutorialTeam1, end tutorialTeam1, start dialog1_1, ");
    // The popup is used again, so the skip button hidden for the action has to be back.
    EXPECT_TRUE(Box().SkipTextButton->Owner().IsActiveSelf());

    Dialogs().StartDialog("nobody");
    ExpectLogged("DialogManager. Tried to start dialog nobody but dialog dialog1_1 is still active");
    ExpectLogged("There is no dialog nobody");
    // The running dialog is given up before the unknown id is found to be missing, so nothing is
    // active in the end.
    EXPECT_FALSE(Dialogs().HasActiveDialog());
}

TEST_F(DialogsTest, ALineFollowsTheLanguage) {
    Dialogs().StartDialog("dialog1_1");
    const std::string english = NorlUILocalization::Instance().GetText("Dialogs", "dialog1_1", "");
    NorlUILocalization::Instance().SetCurrentLanguage("es-ES");
    Frames();
    // The open line is replaced as a whole after one frame and is not typed out again.
    EXPECT_EQ(Box().TextField->GetText(), NorlUILocalization::Instance().GetText("Dialogs", "dialog1_1", ""));
    EXPECT_NE(Box().TextField->GetText(), english);
}

TEST_F(DialogsTest, APressThatBringsWordsForAnotherHandDoesNotLeadOn) {
    using Kind = Input::Signal::Kind;
    Dialogs().StartDialog("tutorialTeam2");
    // The line must be typed out first, or a press would only complete the text. It is the only
    // line, so leading on would end the dialog.
    Seconds(3);
    const struct {
        const char* words;
        Input::Signal signal;
        // How long the press is held before it is let go. The last entry uses 2 seconds, so a long
        // hold must not lead on either.
        double seconds = 0.1;
    } presses[] = {
        {"tutorialTeam2Keys", {.kind = Kind::Key, .code = static_cast<int>(Key::Enter)}},
        {"tutorialTeam2", {.kind = Kind::Touch, .position = {375, 667}}},
        {"tutorialTeam2Pad", {.kind = Kind::PadButton}},
        {"tutorialTeam2", {.kind = Kind::PointerButton, .position = {375, 667}}, 2},
    };
    const auto press = [this](Input::Signal signal, double seconds) {
        for (const bool down : {true, false}) {
            signal.down = down;
            Input::Feed(signal);
            Seconds(down ? seconds : 0.1);
        }
    };
    // Each press comes from another kind of device than the one before, so it swaps the words and
    // is used up by that.
    for (const auto& [words, signal, seconds] : presses) {
        press(signal, seconds);
        ASSERT_TRUE(Dialogs().HasActiveDialog()) << words;
        EXPECT_EQ(Box().TextField->GetText(), Text("Dialogs", words));
    }
    // The same device as in the last round: the words already fit, so this press is free to end
    // the dialog.
    press(presses[3].signal, 0.1);
    EXPECT_FALSE(Dialogs().HasActiveDialog()) << "the next tap does";
}

TEST_F(DialogsTest, ALineShrinksOnlyWhenItsRowsAreTooMany) {
    // The same line keeps size 28 at widths of 750 and 572 and drops to 22 only at 480, where it
    // needs more rows.
    for (const auto& [width, size] : {std::pair{750, 28.0f}, {572, 28.0f}, {480, 22.0f}}) {
        Graphics::SetScreenSize(width, 768);   // of the canvas
        Frames();
        Dialogs().StartDialog("dialog1_2");
        EXPECT_EQ(Box().TextField->Settings().size, size) << width;
        // Ended in each round so that the next start does not meet a running dialog.
        Dialogs().EndDialog();
    }
}

TEST_F(DialogsTest, NothingBehindShowsBesideTheNotch) {
    Graphics::SetScreenSize(828, 1792);
    Platform::Current().screenWidth = 828;
    Platform::Current().screenHeight = 1792;
    Frames();
    Dialogs().StartDialog("dialog1_1");
    Frames(2);
    const auto* panel = Box().NorlUI()->Panels().front()->Owner().Get<Rect>();
    // The panel may be shorter than the canvas height of 768 to keep clear of the notch, but the
    // blocker must reach over the full height.
    const float canvas = 768, covered = Box().blocker->GetRect().Size().y;
    EXPECT_LT(panel->Size().y, canvas);
    EXPECT_GE(covered, canvas);
}

TEST(DialogTextTest, AWordThatWillNotFitBeginsOnTheNextLine) {
    EXPECT_EQ(DialogMsgBoxBase::GetCompleteWordUpTo("Hello big world", 10), "Hello big world");
    // Position 6 is the b of big, so the cut moves on to the end of that word. Position 5 is the
    // space itself, and the cut stays in front of it.
    EXPECT_EQ(DialogMsgBoxBase::GetCompleteWordUpTo("Hello big world", 6), "Hello big");
    EXPECT_EQ(DialogMsgBoxBase::GetCompleteWordUpTo("Hello big world", 5), "Hello");
    EXPECT_EQ(DialogMsgBoxBase::InsertCROnPrevSpace("Hello big world", 11), "Hello big\nworld");
    // The search backwards from 12 meets the line break at 9 first and stops there; it must not go
    // on to break at the space at 5.
    EXPECT_EQ(DialogMsgBoxBase::InsertCROnPrevSpace("Hello big\nworld", 12), "Hello big\nworld");
    // The position lies past the end and there is no space to replace, so the text comes back as
    // it was.
    EXPECT_EQ(DialogMsgBoxBase::InsertCROnPrevSpace("Hello", 9), "Hello");
}

}   // namespace korvanta
