/*
 * Tells scripts what has changed in the game. Now gathers the profile, the match and a few
 * settings into a report, a map from short names to texts, so that values of different kinds can
 * be compared alike. "changed" waits until the named values differ from its last report, and
 * "unmoved" logs an error for what differs though it should not. Each of the two keeps its own
 * last report between calls, and both replace it when they finish.
 */
#include <algorithm>
#include <bit>
#include <map>

#include "engine/base/clock.h"
#include "engine/graph/graph_owner.h"
#include "engine/scene/scenes.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/net/date_time_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/match/flow/match_manager.h"
#include "game/match/hud/pause_button.h"
#include "game/match/hud/scoreboard.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_action_manager.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/squad/cards/player_data_props.h"
#include "game/tools/cheats/cheats_main_menu_screen.h"
#include "game/tools/scripts/subjects.h"
#include "game/ui/flow/norl_ui_transition_manager.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/dialog_msg_box.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"

namespace korvanta {

namespace {

using Report = std::map<std::string, std::string, std::less<>>;

template <class List, class Test> std::string Count(const List& list, Test test) {
    return Format("{0}", std::ranges::count_if(list, test));
}

void ReportProfile(Report& report) {
    const auto profile = UserDataManager::Instance().UserDataInfo();
    const auto squad = UserDataManager::Instance().UserDataTeamPlayers();
    // Before the player's data and the clock are there, none of these entries is written, and
    // ValueOf then gives "nothing" for them.
    if (!profile || !squad || !DateTimeManager::IfAny()) return;
    const auto say = [&report](const char* what, const auto& value) { report[what] = Format("{0}", value); };
    say("coins", profile->softCurrency), say("gems", profile->hardCurrency), say("drinks", profile->energyDrinks);
    say("level", profile->userLevel), say("xp", profile->absUserXP);
    // The names of the slots are strung together in order, so a pack that is swapped for another
    // shows up even if their number stays the same.
    std::string packs;
    for (const auto type : profile->boosterPackSlots) packs += std::string(EnumName(type)) + " ";
    say("packs", packs), say("offers", profile->packsAcquired), say("album", profile->playersCards.size());
    // The two flags are added up, so finishing either lesson changes the figure, as from 1 to 2.
    say("lessons", static_cast<int>(profile->gameplayTutorialDone) + static_cast<int>(profile->uiTutorialDone));
    say("reward", profile->userSessionData->currentRewardIndex);
    report["missions"] = Count(profile->missionsData, [](const auto& mission) { return mission->completed; });
    report["cups"] = Count(profile->tournamentsProgress, [](const auto& cup) { return cup->tournamentUnlocked; });
    // The last unlocked match of each cup is summed up: cups at 3 and 1 give 4.
    int matches = 0;
    for (const auto& cup : profile->tournamentsProgress) matches += cup->lastMatchUnlocked;
    say("matches", matches), say("map", profile->lastNodeMapCompleted), say("stars", profile->matchMissionsCompleted.size());
    // Each owned ball is a bit, so the number of set bits is the number of balls: 1011 gives 3.
    say("balls", std::popcount(profile->balls.bits)), say("ball", profile->selectedBallId);
    say("shirts", std::popcount(profile->playerShirtPatterns.bits)), say("crestParts", profile->enableAllEmblemParts);
    say("event", profile->currentOpenedEvent), say("eventPoints", profile->currentOpenedEventPoints);
    say("eventEnergy", profile->currentOpenedEventEnergies), say("eventsPlayed", profile->playedEvents.size());

    say("squad", squad->players.size());
    int experience = 0;
    for (const auto& card : squad->players) experience += card->absXP;
    say("cardsXp", experience);
    report["tired"] = Count(squad->players, [](const auto& card) { return card->IsLowOnStamina(); });
    report["injured"] = Count(squad->players, [](const auto& card) { return card->IsInjured(); });
    report["suspended"] = Count(squad->players, [](const auto& card) { return card->IsSuspended(); });
    report["training"] = Count(squad->players, [](const auto& card) { return card->IsWorkingOut(); });
}

void ReportMatch(Report& report) {
    const auto* match = MatchManager::IfAny();
    const auto* score = Scoreboard::IfAny();
    // Without a match, a scoreboard and a second team there is nothing to tell, and the names of
    // the match stay out of the report.
    if (!match || !score || !TeamManager::Instance()->GetTeam2()) return;
    report["score"] = Format("{0}:{1}", score->GetTeam1Score(), score->GetTeam2Score());
    report["state"] = match->Owner().Get<StateMachineOwner>()->CurrentState();
    if (const auto* ball = Ball::IfAny()) report["where"] = std::string(EnumName(ball->GetFieldPosition()));
    // The name is made from the number of the side plus one, so side 0 is told as "meter1". A team
    // without an action manager has no entry.
    for (const Team* team : {TeamManager::Instance()->GetTeam1(), TeamManager::Instance()->GetTeam2()})
        if (const auto* meter = team->GetTeamActionManager())
            report[Format("meter{0}", static_cast<int>(team->GetTeamSide()) + 1)] = meter->IsComplete() ? "full" : "filling";
}

Report Now() {
    Report report;
    ReportProfile(report);
    ReportMatch(report);
    report["scene"] = Scenes::Active().Name();
    if (const auto* lessons = TutorialManager::IfAny()) report["lesson"] = std::string(EnumName(lessons->GetTutorialType()));
    report["pace"] = Format("{0}", Clock::Scale());
    report["quickPacks"] = CheatsMainMenuScreen::cheatBoosterPackTime ? "yes" : "no";
    report["quickDrinks"] = CheatsMainMenuScreen::cheatXpBoostTime ? "yes" : "no";
    // The distance between the clock as the game sees it and the clock without cheats, in hours:
    // moved ahead by a day, it tells 24.
    if (const auto* clock = DateTimeManager::IfAny())
        report["hours"] = Format("{0:0}", (clock->GetLocalDateTime() - clock->GetLocalDateTimeNoCheats()).TotalHours());
    return report;
}

// A missing entry has a value too, so that one which appears or goes away counts as a change.
std::string ValueOf(const Report& report, const std::string& what) {
    const auto found = report.find(what);
    return found == report.end() ? std::string("nothing") : found->second;
}

std::string ExpectChanged(const Words& words) {
    // Stays as it is while the command waits, so that each new try compares with the report of the
    // last finished call and not with that of the frame before. It starts empty, so "changed"
    // without words is the way to set a starting point.
    static Report before;
    const Report now = Now();
    for (const std::string& what : words) {
        // A name found in neither report is refused at once, since it would otherwise be waited
        // for without end. One that was there before, or is there now, is accepted.
        if (!now.contains(what) && !before.contains(what)) return "nobody knows " + what;
        // One unchanged value is enough to go on waiting. With "changed coins gems", a change of
        // the coins alone does not finish the command.
        if (ValueOf(now, what) == ValueOf(before, what)) return kLater;
    }
    // The log tells what else has changed besides the words that were asked for, which shows side
    // effects. A call without words logs nothing.
    for (const auto& [what, value] : now)
        if (!words.empty() && ValueOf(before, what) != value) Log::Info("changed {0}: {1} -> {2}", what, ValueOf(before, what), value);
    before = now;
    return "";
}

// Where the player is. What comes and goes by itself does not count.
void ReportPlace(Report& report) {
    if (const auto* flow = Ask(&NorlUIManager::TransitionManager)) report["screen"] = flow->CurrentState();
    const auto* popups = NorlUIMsgBoxManager::Instance();
    // Boxes of the DialogMsgBoxBase kind are told as no popup. A null popup fails the cast as
    // well, and then CurrentPopupName decides what is written.
    const bool isQuestion = popups && !dynamic_cast<DialogMsgBoxBase*>(popups->CurrentPopup());
    report["popup"] = isQuestion ? popups->CurrentPopupName() : "";
    report["paused"] = PauseScreenManager::IsPauseActive() ? "yes" : "no";
}

// A match goes on whatever is pressed.
std::string ExpectUnmoved(const Words& words) {
    // Separate from the report that "changed" keeps, so the two commands can be mixed in a script
    // without moving each other's starting point.
    static Report before;
    Report now = Now();
    ReportPlace(now);
    // These move by themselves during a match, so they are taken out before comparing and are not
    // kept for the next call either.
    for (const char* what : {"score", "state", "where", "meter1", "meter2", "pace", "missions", "injured", "suspended", "tired"})
        now.erase(what);
    // The words are not names of values here: they tell what was just done and head the error.
    // Without words the report is only stored, which is how to begin before the first real check.
    for (const auto& [what, value] : now)
        if (!words.empty() && ValueOf(before, what) != value)
            Log::Error("{0} has changed {1}: {2} -> {3}", Join(words, " "), what, ValueOf(before, what), value);
    // The new report is stored even after errors, so a change is told once and not again by each
    // later call.
    before = std::move(now);
    return "";
}

}   // namespace

void AddChangesCommand() {
    // "changed" may return kLater and so has to be asked again, while "unmoved" judges the moment
    // it is called.
    AddScriptCommand("changed", Waits, ExpectChanged);
    AddScriptCommand("unmoved", Once, ExpectUnmoved);
}

}   // namespace korvanta
