/*
 * Supplies three graph steps shared by the mini-games: one prepares the scene, one lets the coach
 * explain, and one hands over what was won. They pass data through the blackboard, where the start
 * step leaves the player whom the results step later puts on the stage. A step holds up its graph
 * until it calls EndAction, so the dialog and the results wait for an event to finish them. When
 * an event is being played, the results step loads the menu instead of ending.
 */
#include "game/modes/mini_game_states.h"

#include "engine/base/text.h"
#include "engine/graph/blackboard.h"
#include "game/app/scene_loader.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/core/audio_manager.h"
#include "game/core/events/match_events.h"
#include "game/core/events/tutorial_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/controls.h"
#include "game/match/hud/input_manager.h"
#include "game/match/hud/notifications.h"
#include "game/match/hud/penalty_meters.h"
#include "game/match/hud/shot_meters.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/decoration_manager.h"
#include "game/match/world/weather_manager.h"
#include "game/modes/mini_game_scoreboard.h"
#include "game/modes/mini_game_stage.h"
#include "game/modes/mini_games_master_list.h"
#include "game/store/vocabulary.h"
#include "game/ui/flow/camera_fader.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/dialog_manager.h"

// How both mini-games begin and end.
namespace korvanta {

namespace {

using Ids = SMBlackBoardIds;

class SM_KtT_StateStart final : public KrvActionTask {
public:
    static void Describe(Fields<SM_KtT_StateStart>&) {}
    MatchStateType GetStateType() const override { return MatchStateType::KickToTargets; }
    void OnExecute() override {
        Register();
        Tell(&CameraFader::SetAlpha, 1.0f);
        Tell(&DecorationManager::ChangeDecoration, static_cast<int>(StartMatchInfo::miniGameSelected->locId));
        Tell(&GamepadUI::Hide);
        Tell(&GoalUIEffect::Hide);
        Tell(&ShootDirectionMeter::HideNow);
        Tell(&PenaltyGoalKeeperMeter::HideNow);
        // Everything is silenced before the weather is told to sound. The other way round, the
        // weather would be stopped as well.
        AudioManager::Instance()->StopAllSounds();
        Tell(&WeatherManager::LetItSound);
        TeamManager::Instance()->HideAllPlayerUI();
        // The first player of team 1 is the one who plays. SM_KtT_ShowResults reads this entry
        // back and dereferences it, so it has to be set by then.
        Board().SetRef(Ids::sourcePlayer, TeamManager::Instance()->GetTeam1()->GetPlayerByIdx(0));
        EndAction();
    }
};

// The coach explains the game to those who have not yet got far in it.
class SM_ShowMiniGameDialog final : public KrvActionTask {
public:
    static constexpr int MinScoreToShowDialog = 10;

    static void Describe(Fields<SM_ShowMiniGameDialog>&) {}
    MatchStateType GetStateType() const override { return MatchStateType::KickBalls; }
    std::string OnInit() override {
        // The step listens from its initialization on, not just while it runs. That is why
        // OnDialogEnded asks IsRunning before it ends anything.
        Listen<EvnDialogEnded, &SM_ShowMiniGameDialog::OnDialogEnded>(*this);
        return {};
    }
    void OnExecute() override {
        Register();
        // Nothing to explain, or nobody to explain it: the step ends at once and the graph goes
        // on.
        if (!IsNew() || !DialogManager::IsAvailable()) return EndAction();
        const bool isStorm = StartMatchInfo::miniGameSelected->miniGameType == MiniGameType::KickBalls;
        DialogManager::Instance()->StartDialog(isStorm ? "KickBalls_1_1" : "KickToTargets_1_1");
        // If no dialog has become active, no end of one will be reported, and the step would wait
        // forever.
        if (!DialogManager::Instance()->HasActiveDialog()) EndAction();
    }

private:
    static bool IsNew() {
        const auto& profile = Profile();
        // Outside events the best score decides: 9 still brings the dialog, 10 no longer does. A
        // profile with no place for the score reads as 0 and so counts as new.
        if (!EventChallengeManager::IsPlayingEvent()) return StartMatchInfo::miniGameSelected->GetHighScore(profile) < MinScoreToShowDialog;
        const auto& event = EventChallengeManager::Instance()->currentOpenedEvent;
        // In an event the best score plays no part. The dialog comes only while no points have
        // been gathered, and only in a main tier.
        return profile.currentOpenedEventPoints == 0 && event && event->definition.isMainTier;
    }
    void OnDialogEnded() {
        if (IsRunning()) EndAction();
    }
};

// What was won goes to the screen that pays it, or to the event.
class SM_KtT_ShowResults final : public KrvActionTask {
public:
    static void Describe(Fields<SM_KtT_ShowResults>&) {}
    MatchStateType GetStateType() const override { return MatchStateType::KickToTargets; }
    std::string OnInit() override {
        Listen<EvnMiniGamePlayAgain, &SM_KtT_ShowResults::OnPlayAgain>(*this);
        return {};
    }
    void OnExecute() override {
        Register();
        PlaySound(SndId::WhistleLong);
        Tell(&ShootDirectionMeter::HideNow);
        Board().Set(Ids::miniGameIsOver, true);
        // The board is hidden just below but read afterwards, so hiding it must leave its figures
        // as they are.
        const MiniGameScoreboard& board = *MiniGameScoreboard::Instance();
        Tell(&MiniGameScoreboard::Hide);
        // An event takes the points alone. The result for the screen, the stage and the top bar
        // are left untouched on this path.
        if (EventChallengeManager::IsPlayingEvent()) return EndEvent(board.GetScore());
        StartMatchInfo::miniGameResult = {.skulliesAmount = board.GetSkulliesAmountValue(),
                                          .gemsAmount = board.GetGemsAmountValue(),
                                          .xpAmount = board.GetXPAmountValue(),
                                          .currentScore = board.GetScore(),
                                          .lastHighScore = board.GetInitialHiScore()};
        // The score has to be higher than the star score: with a star score of 40, a score of 40
        // shows defeat and 41 a celebration.
        Tell(&MiniGameStage::Show, *Board().GetRef<PlayerLogic>(Ids::sourcePlayer),
             board.GetScore() > StartMatchInfo::miniGameSelected->starScore);
        // Input stays off while the result is shown, until OnPlayAgain turns it on.
        Tell(&InputManager::SetInputEnabled, false);
        NorlUIManager::Instance()->ActivateGUI({.name = kTopBarGuiName});
        NorlUIManager::Instance()->ExecuteTransition({.name = "minigameresult", .enqueue = true});
    }

private:
    static void EndEvent(int points) {
        auto& events = *EventChallengeManager::Instance();
        // The result keeps the points of this game alone, while the profile adds them up: 20 held
        // and 15 won make 35. The sum is made before the milestones are checked and the profile is
        // saved.
        events.currentOpenedEvent->result.points = points;
        events.currentOpenedEvent->result.updatedInThisSession = true;
        Profile().currentOpenedEventPoints += points;
        events.CheckMilestonesCompletion();
        UserDataManager::Instance().Save();   // whatever happens on the way back to the menu
        SceneLoader::Instance().LoadMenu("");
    }
    // Takes back what OnExecute set up for the result, namely the input lock, the top bar and the
    // stage, and only then lets the graph go on.
    void OnPlayAgain() {
        if (!IsRunning()) return;
        Tell(&InputManager::SetInputEnabled, true);
        NorlUIManager::Instance()->DeactivateGUI(kTopBarGuiName);
        Tell(&MiniGameStage::Leave);
        EndAction();
    }
};

}   // namespace

void RegisterMiniGameStates() {
    GraphTasks::Register<SM_KtT_StateStart>();
    GraphTasks::Register<SM_ShowMiniGameDialog>();
    GraphTasks::Register<SM_KtT_ShowResults>();
}

}   // namespace korvanta
