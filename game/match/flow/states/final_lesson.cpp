/*
 * Steers the last tutorial match by its score and by the coach's dialogs. Judge turns a score into
 * a dialog, WhatFollows turns a finished dialog into the name of an action, and Follow carries
 * that action out. The functions keep no state of their own; they work on the scoreboard, the
 * managers and the selected tournament.
 */
#include "game/match/flow/states/final_lesson.h"

#include "game/app/scene_loader.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/events/tutorial_events.h"
#include "game/data/login/user_data_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/scoreboard.h"
#include "game/progress/progress_manager.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/dialog_manager.h"

namespace korvanta {

bool FinalLesson::IsRunning() {
    const auto& cup = StartMatchInfo::tournamentSelected;
    return cup && cup->MatchType == MatchModeType::TutorialFinalMatch;
}

bool FinalLesson::Judge(bool isOver) {
    const auto& score = *Scoreboard::Instance();
    const int lead = score.GetTeam1Score() - score.GetTeam2Score();
    // A 1:1 draw during play starts nothing, but the same draw at the end starts the third dialog.
    // At 2:1 the lead is 1, which also marks the tutorial as done.
    if (lead == 0 && !isOver) return false;
    if (lead > 0) UserDataManager::Instance().SetGameplayTutorialDone();
    DialogManager::Instance()->StartDialog(lead > 0   ? "tutorialFinalMatch0_1"
                                           : lead < 0 ? "tutorialFinalMatch1_1"
                                                      : "tutorialFinalMatch2_1");
    return true;
}

std::string FinalLesson::WhatFollows(const EvnDialogEnded& ended) {
    // The score is cleared whichever dialog has ended, even when the answer is empty.
    Tell(&Scoreboard::Reset);
    if (ended.dialogId == "tutorialFinalMatch0") return "manager";
    return ended.dialogId == "tutorialFinalMatch1" || ended.dialogId == "tutorialFinalMatch2" ? "reload" : "";
}

void FinalLesson::Follow(std::string_view action) {
    if (action == "victoryscreen") Tell(&NorlUIManager::ExecuteTransition, TransitionRequest{.name = "victoryscreen", .enqueue = true});
    if (action == "manager") {
        ProgressManager::Instance().showIntroSign = true;
        SceneLoader::Instance().LoadMenu("");
    }
    if (action == "reload") SceneLoader::Instance().LoadMatchScene(MatchModeType::TutorialFinalMatch);
}

}   // namespace korvanta
