#include "engine/base/enums.h"
#include "engine/input/input.h"
#include "engine/loop/frame.h"
#include "engine/render/graphics.h"
#include "game/app/scene_loader.h"
#include "game/app/tutorials/highlighted_object.h"
#include "game/app/tutorials/menu_lessons.h"
#include "game/app/tutorials/tutorial_blocker_screen.h"
#include "game/data/login/profile_sections.h"
#include "game/data/save/user_data_container.h"
#include "game/data/save/user_data_emblem.h"
#include "game/data/save/user_data_team_kit.h"
#include "game/data/save/user_data_team_players.h"
#include "game/match/flow/match_manager.h"
#include "game/progress/progress_manager.h"
#include "game/squad/cards/player_portrait.h"
#include "game/ui/loading_screens.h"
#include "game/ui/popups/dialog_manager.h"
#include "game/ui/popups/dialog_msg_box.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "tests/champion/finger.h"
#include "tests/game/career/in_the_menu.h"

namespace korvanta {
namespace {

// Does what the coach asks for, from the first pack to the first match.
class SlowPupil : public InTheMenu {
protected:
    static constexpr int kPatience = 60 * 15;

    void Hold() {
        do finger.Frame(), Frames();
        while (finger.IsBusy());
    }
    static bool IsFree() { return !TutorialManager::IsAnyActive(); }
    static bool IsHome() { return IsFree() && Finger::Find("MainMenu", "Play") && Finger::Find("MainMenu", "Team"); }

    static const PlayerPortraitElement* Portrait(int slot) {
        for (const auto* one : FindComponents<PlayerPortraitElement>())
            if (one->IsRunning() && one->teamIndex == slot) return one;
        return nullptr;
    }

    bool TapFirst(std::initializer_list<std::pair<const char*, const char*>> buttons) {
        return std::ranges::any_of(buttons, [this](const auto& one) { return finger.Tap(one.first, one.second); });
    }
    bool TapLine() {
        for (const auto* box : FindComponents<DialogMsgBoxBase>())
            if (box->IsRunning() && box->SkipTextButton->IsInteractable() && box->SkipTextButton->IsReachable())
                return finger.TapAt({286, 634}), true;
        return false;
    }
    bool TapWhatIsLit() {
        if (!TutorialBlockerScreen::IsAvailable()) return false;
        for (const Object* one : TutorialBlockerScreen::Instance()->blockerTransform->Children()) {
            if (!one->Get<HighlightedObject>()) continue;
            const auto buttons = one->GetAllBelow<Selectable>(true);
            if (std::ranges::any_of(buttons, [](const Selectable* button) { return button->IsReachable(); }))
                return finger.TapAt(Finger::PlaceOf(*one)), true;
        }
        return false;
    }
    bool TapMap() {
        for (const Selectable* one : PartsOf<Selectable>("Match1"))
            if (one->IsReachable()) return finger.Tap(one);
        return false;
    }
    bool GiveName() {
        const auto lesson = RunningLesson<TutorialEditTeam>();
        if (!lesson || lesson->CurrentStep() != TutorialEditTeam::Step::WAITING_NAME_CHANGE || !Input::IsTextExpected()) return false;
        Seconds(0.8);
        Input::Feed({.kind = Input::Signal::Kind::Text, .text = "Lantern Town"});
        Frames();
        for (const bool down : {true, false})
            Input::Feed({.kind = Input::Signal::Kind::Key, .code = static_cast<int>(Key::Enter), .down = down});
        return true;
    }
    bool DragPlayer() {
        using Lesson = TutorialTeamManagement;
        const auto lesson = RunningLesson<Lesson>();
        if (!lesson || lesson->CurrentStep() != Lesson::Step::WAITING_SUBSTITUTION) return false;
        const auto *from = Portrait(Lesson::RARE_PLAYER_PORTRAIT), *to = Portrait(Lesson::FIELD_PLAYER_PORTRAIT);
        if (!from || !to || !from->Owner().GetBelow<Selectable>()->IsReachable()) return false;
        return finger.Drag(Finger::PlaceOf(from->Owner()), Finger::PlaceOf(to->Owner())), true;
    }

    // The next deed, as soon as it can be done.
    bool Act() {
        for (int i = 0; i < kPatience && !IsFree(); ++i, Frames()) {
            if (i < 30) continue;   // it has just come
            if (!TapFirst({{"PrizeScreen", "Close"}, {"BoosterPackScreen", "Keep"}, {"BoosterPackScreen", "NextCard"}}) && !GiveName() &&
                !TapLine() && !DragPlayer() && !TapWhatIsLit() && !TapMap())
                continue;
            Hold();
            return true;
        }
        return false;
    }
    void GoHome() {
        SceneLoader::Instance().LoadMenu("");
        for (int i = 0; i < kPatience && !IsHome(); ++i) Frames();
        Seconds(1);
    }
    void Begin() {
        GoHome();
        Profile().uiTutorialDone = false;
        Profile().energyDrinks = 10;
        Seconds(0.5);
    }
    void TouchMapBelowAPopup() {
        const auto match = PartsOf<Selectable>("Match1");
        const Ref<NorlUIMsgBox> popup = NorlUIMsgBoxManager::Instance()->ShowPopup({.name = "ConfirmPopup"});
        finger.TapAt(match.empty() ? Vec2(1) : Finger::PlaceOf(match.front()->Owner()));
        Hold();
        Seconds(1);
        if (popup) popup->Close(MsgBoxResult::No);
        Seconds(1);
    }
    static std::string Where() {
        std::string names = std::string(EnumName(TutorialManager::Instance()->GetTutorialType()));
        for (const auto& [name, gui] : NorlUIManager::Instance()->GetActiveGUIs())
            if (gui && gui->Active()) names += " " + name;
        return names;
    }

    Finger finger;
};

void TakeOtherGame(const std::function<void(UserDataInfo&)>& change) {
    auto& users = UserDataManager::Instance();
    ProfileSections other = ProfileSections::Decode(UserDataContainer(*users.UserDataInfo(), *users.UserDataEmblem(),
                                                                      *users.UserDataTeamKit(), *users.UserDataTeamPlayers(), 1, 1, false));
    change(*other.info);
    users.SelectServerUserProgress(other, 2, 2);
}

}   // namespace

TEST_F(SlowPupil, WhateverHappensAfterEachDeedTheFirstMatchIsReached) {
    const auto pull = [](int width, int height) { return [=] { Graphics::SetScreenSize(width, height); }; };
    const std::vector<std::pair<const char*, std::vector<std::function<void()>>>> ways{
        {"the computer stands still", {[] { RunEngineFrame(6.5); }}},
        {"or a moment later", {[this] { Frames(6), RunEngineFrame(6.5); }}},
        {"the window is pulled narrower, and wider again", {pull(572, 1334), pull(1000, 1334), pull(750, 1334)}},
        {"a screen is turned", {pull(1334, 750), pull(750, 1334)}},
        {"a popup comes while a finger is on the map", {[this] { TouchMapBelowAPopup(); }}},
        {"the server takes its time", {[this] { ProcessingScreen::Show(), Seconds(6), ProcessingScreen::Hide(), Seconds(1); }}},
    };
    for (const auto& [way, interruptions] : ways) {
        SCOPED_TRACE(way);
        Graphics::SetScreenSize(750, 1334);
        Begin();
        for (std::size_t deed = 0; !IsFree(); ++deed) {
            interruptions[deed % interruptions.size()]();
            ASSERT_TRUE((Act() || IsFree()) && deed < 100) << "nothing to do after " << deed << " at" << Where();
        }
        Seconds(2);
        EXPECT_TRUE(MatchManager::IsAvailable());
        EXPECT_EQ(std::string(Profile().teamName), "Lantern Town");
    }
}

TEST_F(SlowPupil, WhoHasHadThemOnAnotherDeviceIsFree) {
    for (int deeds = 1; deeds < 46; deeds += 4) {
        Begin();
        for (int i = 0; i < deeds; ++i) Act();
        SCOPED_TRACE(Where());
        TakeOtherGame([](UserDataInfo& club) {
            club.uiTutorialDone = true;
            club.softCurrency = 777;
            club.boosterPackSlots = {BoosterPackType::Silver};
        });
        Seconds(2);
        EXPECT_TRUE(IsHome());
        EXPECT_EQ(Profile().softCurrency, 777);
        EXPECT_EQ(Profile().boosterPackSlots.size(), 1u);
    }
}

TEST_F(SlowPupil, WhoseOldCoachIsSackedJustThenIsFreeToo) {
    const struct {
        const char* when;
        int speeches;   // that are over
        double seconds;
    } moments[] = {{"the menu comes", 0, 0}, {"the owner speaks", 0, 2}, {"the sign falls", 1, 4}, {"the new coach speaks", 1, 12}};
    for (const auto& [when, speeches, seconds] : moments)
        for (const bool owesLessons : {false, true}) {
            SCOPED_TRACE(when);
            Profile().uiTutorialDone = false;
            ProgressManager::Instance().showIntroSign = true;
            SceneLoader::Instance().LoadMenu("");
            for (int said = 0; said < speeches; ++said) Seconds(2), DialogManager::Instance()->EndDialog();
            Seconds(seconds);
            TakeOtherGame([owesLessons](UserDataInfo& club) { ++club.softCurrency, club.uiTutorialDone = !owesLessons; });
            Seconds(3);
            if (owesLessons) EXPECT_TRUE(RunningLesson<TutorialBoosterPack>());
            else EXPECT_TRUE(IsHome()) << Where();
            if (owesLessons) TutorialManager::Instance()->UninitUITutorial(), DialogManager::Instance()->EndDialog();
        }
}

TEST_F(SlowPupil, TheFirstLessonBeginsAnewWhereItsScreenHasGone) {
    Begin();
    NorlUIManager::Instance()->ExecuteTransition({.name = "editorsmenu"});
    Seconds(1);
    while (!IsFree() && Act()) {
    }
    ExpectLogged("UI_BOOSTER_PACK has come to nothing");
    Seconds(2);
    EXPECT_FALSE(IsFree());
    while (!IsFree() && Act()) {
    }
    Seconds(2);
    EXPECT_TRUE(MatchManager::IsAvailable());
}

}   // namespace korvanta
