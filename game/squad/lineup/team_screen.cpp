/*
 * Fills the team screen when it opens and passes the edited team to a waiting match when it goes.
 * The line-up manager does the work on the cards; this code decides whether the reserve and the
 * notice about barred substitutions are visible.
 */
#include "game/squad/lineup/team_screen.h"

#include "engine/scene/value_types.h"
#include "game/app/tutorials/menu_lessons.h"
#include "game/career/cup_run.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_team_players.h"
#include "game/identity/icon_factory.h"
#include "game/match/flow/start_match_info.h"
#include "game/squad/ball_manager.h"

namespace korvanta {

void TeamScreen::Describe(Fields<TeamScreen>& f) {
    f("lineUpManager", &TeamScreen::lineUpManager).Required();
    f("ballIcon", &TeamScreen::ballIcon).Required();
    f("reserveAreaGO", &TeamScreen::reserveAreaGO).Required();
    f("cannotSubstituteGO", &TeamScreen::cannotSubstituteGO).Required();
}

void TeamScreen::InitCommon() {
    lineUpManager->Init();
    ballIcon->SetSprite(IconFactory::Instance()->GetIcon(BallManager::GetBallIconName(BallManager::Instance()->GetSelectedBallId())));
    TellLesson<TutorialTeamManagement>(TutorialTeamManagement::Step::WAITING_TEAM_SCREEN);
    const auto parameters = Parameters<TeamScreenParams>();
    // Opened without parameters, the screen shows the reserve, like the default of
    // TeamScreenParams.
    const bool showsReserve = !parameters || parameters->showReserveArea;
    const bool isClosed = !GameConstants::SubstitutionsOnCup && IsPlayingATournament(Profile());
    reserveAreaGO->SetActive(showsReserve);
    // The notice belongs to the reserve: with the reserve hidden it stays away, even during a
    // tournament that bars changes.
    cannotSubstituteGO->SetActive(showsReserve && isClosed);
}

void TeamScreen::OnShowTransitionsEnd(bool) { lineUpManager->RefreshPlayersCondition(); }

void TeamScreen::OnAboutToBeHidden() {
    // The line-up closes before the squad's team is read below, so the match gets the state after
    // closing.
    lineUpManager->OnClose();
    // A match that is being prepared, or may be played again, takes the team as it is now.
    if (StartMatchInfo::team1Def) StartMatchInfo::RefreshUserTeam(Squad().GetTeamData());
}

}   // namespace korvanta
