#include "engine/canvas/input_field.h"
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
#include "game/squad/cards/player_portrait.h"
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

TEST_F(SlowPupil, Explore) {
    const char* only = std::getenv("WAY");
    const std::vector<std::pair<std::string, std::function<void()>>> ways{
        {"nothing", [] {}},
        {"another device has gone on",
         [] {
             TakeOtherGame([](UserDataInfo& club) {
                 club.uiTutorialDone = true;
                 club.softCurrency = 777;
                 club.boosterPackSlots = {BoosterPackType::Silver};
             });
         }},
        {"another device is in its lessons",
         [this] {
             TakeOtherGame([](UserDataInfo& club) {
                 club.uiTutorialDone = false;
                 club.boosterPackSlots = {BoosterPackType::Silver};
             });
             Seconds(2);
         }},
        {"a long frame", [] { RunEngineFrame(6.5); }},
        {"a long frame soon", [this] { Frames(6), RunEngineFrame(6.5); }},
        {"a popup comes",
         [this] {
             const auto match = PartsOf<Selectable>("Match1");
             const Vec2 place = match.empty() ? Vec2(1) : Finger::PlaceOf(match.front()->Owner());
             const Ref<NorlUIMsgBox> popup = NorlUIMsgBoxManager::Instance()->ShowPopup({.name = "ConfirmPopup"});
             finger.TapAt(place);
             Hold();
             Seconds(1);
             if (popup) popup->Close(MsgBoxResult::No);
             Seconds(1);
         }},
        {"the menu comes", [this] { NorlUIManager::Instance()->ExecuteTransition({.name = "mainmenu"}); Seconds(1); }},
        {"the editors come", [this] { NorlUIManager::Instance()->ExecuteTransition({.name = "editorsmenu"}); Seconds(1); }},
        {"narrow", [] { Graphics::SetScreenSize(572, 1334); }},
        {"from wide", [] { Graphics::SetScreenSize(750, 1334); }},
        {"on its side", [] { Graphics::SetScreenSize(750, 1334); }},
    };
    for (const auto& [way, interrupt] : ways) {
        if (only && way != only) continue;
        bool isOver = false;
        for (int after = 0; after < 60 && !isOver; ++after) {
            Graphics::SetScreenSize(way == "from wide" ? 1000 : way == "on its side" ? 1334 : 750, way == "on its side" ? 750 : 1334);
            Begin();
            if (IsFree()) { ADD_FAILURE() << "did not begin: " << Where(); break; }
            std::string where;
            int deeds = 0;
            for (; deeds < 150 && !IsFree(); ++deeds) {
                if (deeds == after) where = Where(), interrupt();
                const std::string before = Where();
                if (!Act() && !IsFree()) {
                    ADD_FAILURE() << way << " after " << after << " at " << where << ": stuck after " << deeds << " at " << Where();
                    break;
                }
                if (way == "nothing") std::printf("%d %s\n", deeds, before.c_str());
            }
            Seconds(2);
            isOver = deeds <= after || way == "nothing";
            const bool plays = MatchManager::IsAvailable();
            std::printf("%s after %d: %d deeds, %s, %d coins, %s; was %s\n", way.c_str(), after, deeds, plays ? "match" : IsHome() ? "home" : "ELSEWHERE",
                        static_cast<int>(Profile().softCurrency), std::string(Profile().teamName).c_str(), where.c_str());
            std::fflush(stdout);
        }
    }
}

}   // namespace korvanta
