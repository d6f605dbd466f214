#include "game/app/scene_loader.h"
#include "game/data/login/profile_sections.h"
#include "game/data/login/progress_choice.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/pause_button.h"
#include "game/progress/rewards/rewards_view_manager.h"
#include "game/store/booster_pack_manager.h"
#include "game/store/packs/booster_pack_screen.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/dialog_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/texts/shown_number.h"
#include "game/ui/user_select_progress_screen.h"
#include "tests/game/career/in_the_menu.h"

namespace korvanta {
namespace {

// The club has gone on here and on another device.
class SlowChoosing : public InTheMenu {
protected:
    void Meet() {
        ProgressChoice::Ask(ProfileSections::ReadFromLocal(), [this](UserProgressSelect choice) { chosen = choice; });
    }
    static UserSelectProgressScreen* Question() {
        return NorlUIManager::Instance()->GetActiveGUIComponent<UserSelectProgressScreen>(UserSelectProgressScreen::GUIName);
    }
    static void Close(const std::string& gui) { NorlUIManager::Instance()->DeactivateGUI(gui); }

    std::optional<UserProgressSelect> chosen;
};

}   // namespace

TEST_F(SlowChoosing, WaitsForWhateverLiesAboveTheMenuAndShowsTheClubAsItIsThen) {
    auto& ui = *NorlUIManager::Instance();
    Close("NewEventPopup");
    const struct {
        const char* what;
        std::function<void()> open, close;
    } places[] = {
        {"a pack",
         [] {
             BoosterPackManager::Instance()->OpenPack(BoosterPackType::Gold);
             BoosterPackScreen::Show();
         },
         [&ui] { ui.GetActiveGUIComponent<BoosterPackScreen>(BoosterPackScreen::GUIName)->CloseAndContinueToMainMenu(); }},
        {"a prize", [] { RewardsViewManager::Instance().ShowPrizeScreen(RewardType::GENERIC, PrizeItemType::SKULLIES, "", 500, 0); },
         [] { Close("PrizeScreen"); }},
        {"the coach, about to speak", [] { DialogManager::Instance()->StartDialog("Training_1_1", 0.5f); },
         [] { DialogManager::Instance()->EndDialog(); }},
        {"a popup", [] { NorlUIMsgBoxManager::Instance()->ShowPopup({.name = "ConfirmPopup"}); }, [] { Close("ConfirmPopup"); }},
        {"a payment", [&ui] { ui.ActivateGUI({.name = "ProcessingScreen"}); }, [] { Close("ProcessingScreen"); }},
        {"a video", [&ui] { ui.ActivateGUI({.name = "RewardedVideo"}); }, [] { Close("RewardedVideo"); }},
        {"the way to another screen", [&ui] { ui.ExecuteTransition({.name = "teamscreen"}); }, {}},
    };
    for (const auto& [what, open, close] : places) {
        SCOPED_TRACE(what);
        open();
        Meet();
        EXPECT_FALSE(Question());
        if (close) {
            Seconds(1);
            EXPECT_FALSE(Question());
            Profile().softCurrency += 500;
            close();
        }
        Seconds(1);
        ASSERT_TRUE(Question());
        EXPECT_EQ(Question()->localUserData->skulliesText->text, ShownNumber(Profile().softCurrency));
        Question()->cbSelect(UserProgressSelect::Local);
        EXPECT_FALSE(Question());
        EXPECT_EQ(std::exchange(chosen, {}), UserProgressSelect::Local);
    }
}

TEST_F(SlowChoosing, StopsAMatchButLetsItsResultBeRead) {
    const auto pass = [this](const std::function<bool()>& until) {
        for (int i = 0; i < 60 * 30 && !until(); ++i) Frames();
        return until();
    };
    StartMatchInfo::SetCareerMatch();
    SceneLoader::Instance().StartMatch();
    Meet();
    ASSERT_TRUE(pass(Question));
    ASSERT_TRUE(MatchManager::IsReady());
    EXPECT_TRUE(MatchManager::Instance()->IsPaused());
    ProgressChoice::Close();   // a login begins, which may ask again
    Frames(2);
    EXPECT_FALSE(MatchManager::Instance()->IsPaused());
    Meet();
    ASSERT_TRUE(pass(Question));
    Question()->cbSelect(UserProgressSelect::Local);
    Frames(2);
    EXPECT_FALSE(MatchManager::Instance()->IsPaused());

    ASSERT_TRUE(pass([] { return MatchManager::Instance()->GetMatchStateType() == MatchStateType::KickOff; }));
    Meet();
    ASSERT_TRUE(pass(Question));
    ProgressChoice::Close();
    Seconds(1);
    ASSERT_TRUE(PauseScreenManager::IsPauseActive()) << "a login may take long, and he has just come back";
    PauseScreenManager::OnBackKey();
    Seconds(1);

    MatchManager::Instance()->SetTimeOver();
    ASSERT_TRUE(pass([] { return NorlUIManager::Instance()->IsActive("VictoryScreen"); }));
    Meet();
    Seconds(2);
    EXPECT_FALSE(Question());
    SceneLoader::Instance().LoadMenu({});
    EXPECT_TRUE(pass(Question));
}

}   // namespace korvanta
