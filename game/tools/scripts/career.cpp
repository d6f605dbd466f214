/*
 * Carries out script commands that move the career along: they set the progress on the map, end
 * matches, start mini-games and play events. AddCareerCommands ties command names to functions
 * which take the words of a line and return an empty text when done, or a message telling why
 * nothing was done. The functions share the player's profile and the managers of the map and of
 * the events. The order of commands matters: "won" and "lost" need a chosen map node or a
 * knockout, "points" a running mini-game, and "played" an event that has been opened.
 */
#include "game/app/scene_loader.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/career/events/events_master_list.h"
#include "game/career/fixture_screen.h"
#include "game/career/map/map_view.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/career/tournament_master_lists.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/profile_records.h"
#include "game/data/save/user_data_info.h"
#include "game/match/flow/match_statistics.h"
#include "game/match/flow/start_match_info.h"
#include "game/modes/mini_game_scoreboard.h"
#include "game/modes/mini_games_master_list.h"
#include "game/progress/progress_manager.h"
#include "game/tools/scripts/subjects.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

// The amount goes down only when a mission is really added, so those already done are passed over
// without being counted. With missions a, b and c, of which a is done, an amount of 2 adds b and
// c. Zero or less adds nothing.
static void DoMissions(const NodeMapBase& node, int amount) {
    auto& done = Profile().matchMissionsCompleted;
    for (const auto& id : node.GetMissions())
        if (amount > 0 && std::ranges::count(done, id) == 0) done.push_back(id), --amount;
}

// For example, "career 5 2" makes 5 the last completed match and completes up to two missions in
// each match up to that index. Without a second number up to nine are completed in each. Missions
// completed earlier are forgotten first, so the same line gives the same progress again.
static std::string SetCareer(NodesMapManager& map, const Words& words) {
    if (words.empty() || words.size() > 2) return "career takes a number of matches, and of missions in each";
    auto& profile = Profile();
    profile.lastNodeMapCompleted = NumberAt(words, 0).value_or(0);
    profile.matchMissionsCompleted.clear();
    map.Load();
    const int missions = NumberAt(words, 1).value_or(9);
    // The walk ends at the first match with an index above the last completed one, so it relies on
    // indices that rise along the chain.
    for (auto match = map.GetMapModel().GetMainNode(); match && match->Index() <= profile.lastNodeMapCompleted;
         match = match->GetNextNodeByType(NodeMapType::Match))
        DoMissions(*match, missions);
    map.Load();   // with the stars that these have brought
    return "";
}

// One body serves both outcomes. A knockout match that has no node on the map is reported to the
// tournament's progress, while a match with a node is ended on the map.
template <bool IsWon> static std::string EndMatch(NodesMapManager& map, const Words& words) {
    if (StartMatchInfo::isKnockout && !map.currentNode) {
        auto& progress = ProgressManager::Instance();
        // The index is set to the last unlocked match before the result is reported, so that
        // whatever reads it from then on finds the match that the tournament has reached.
        StartMatchInfo::tournamentMatchIndex = progress.GetTournamentProgress(StartMatchInfo::tournamentSelected->Id)->lastMatchUnlocked;
        progress.OnKnockoutOver(IsWon ? ClassicMatchResult::WON : ClassicMatchResult::LOSE, IsWon, !IsWon);
        UserDataManager::Instance().Save();
        MapViewManager::GoBack();
        return "";
    }
    if (!map.currentNode) return "no match was chosen on the map";
    // The missions enter the profile before CompleteMatch runs, so they already count by then. A
    // lost match gets them too, if a number is given.
    DoMissions(*map.currentNode, NumberAt(words, 0).value_or(0));
    if (IsWon) map.CompleteMatch();
    // If the fixture screen is open, it is left in its own way; otherwise the map's scene is
    // loaded.
    if (auto* fixture = NorlUIManager::Instance()->GetActiveGUIComponent<FixtureScreen>(FixtureScreen::GUIName)) fixture->OnLeave();
    else SceneLoader::Instance().LoadNodesMap();
    return "";
}

static std::string ShowMiniGame(NodesMapManager& map, const Words& words) {
    if (words.size() != 1) return "minigame takes the id of a mini-game, as backyard_target";
    // Mini-games are reached through the matches: each match is asked for the next mini-game after
    // it, and the first with the wanted id is played. A match with none gives a null pointer,
    // which stays null through the cast and is skipped. The word "backyard_target" is compared as
    // "minigame_backyard_target".
    for (auto match = map.GetMapModel().GetMainNode(); match; match = match->GetNextNodeByType(NodeMapType::Match)) {
        const auto game = std::dynamic_pointer_cast<MapMinigameNode>(match->GetNextNodeByType(NodeMapType::Minigame));
        if (!game || game->entry->Id != "minigame_" + words[0]) continue;
        map.PlayMinigame(game);
        return "";
    }
    return "there is no mini-game " + words[0];
}

static std::string GivePoints(const Words& words) {
    const auto points = NumberAt(words, 0), coins = NumberAt(words, 1), gems = NumberAt(words, 2), experience = NumberAt(words, 3);
    // All four numbers are required before anything is added, so a short line leaves the board as
    // it was.
    if (!points || !coins || !gems || !experience) return "points takes points, coins, gems and experience, as 95 40 3 25";
    auto* board = MiniGameScoreboard::IfAny();
    if (!board) return "no mini-game is played";
    board->AddScore(*points), board->AddSkulliesAmount(*coins), board->AddGemsAmount(*gems), board->AddXPAmount(*experience);
    return "";
}

static std::string PlayEvent(const Words& words) {
    if (words.size() != 1) return "event takes the id of an event";
    const auto row = EventsMasterList::Instance().GetEntryById(words[0]);
    if (!row) return "there is no event " + words[0];
    auto& events = *EventChallengeManager::Instance();
    events.OpenEvent(row);
    // Whether the event could be opened is seen from the event that OpenEvent leaves behind;
    // PlayEvent needs one.
    if (!events.currentOpenedEvent) return "the event " + words[0] + " cannot be played";
    events.PlayEvent();
    return "";
}

static std::string EndPlay(const Words& words) {
    auto& events = *EventChallengeManager::Instance();
    if (words.size() != 1 || !events.currentOpenedEvent) return "it is: played won, lost, or 12 points, of the event that was entered";
    auto& event = *events.currentOpenedEvent;
    event.result.updatedInThisSession = true;
    // Events with milestones take a number, which is added to the points so far before the
    // milestones are checked. Other events take the outcome, and there a word other than "won"
    // counts as lost.
    if (event.HasMilestones()) {
        Profile().currentOpenedEventPoints += NumberAt(words, 0).value_or(0);
        events.CheckMilestonesCompletion();
    } else {
        if (words[0] == "won") events.SetOpenedEventWon();
        else events.SetOpenedEventLost();
        // As many shots are entered as the event asks for, and a lost one has its third shot
        // missed. With five shots that is goal, goal, miss, goal, goal.
        for (int i = 0; i < event.definition.complete; ++i)
            event.result.penaltiesShootResult.push_back(i == 2 && words[0] != "won" ? PenaltyShootResult::Miss : PenaltyShootResult::Goal);
    }
    UserDataManager::Instance().Save();
    NorlUIManager::Instance()->ActivateGUI({.name = "EventsScreen", .init = GUIRequest::Init::Always});
    return "";
}

void AddCareerCommands() {
    const auto addForMap = [](const char* name, auto run) {
        // The map is looked up each time the command runs, not when it is added, since commands
        // may be added before the career is loaded.
        AddScriptCommand(name, Once, [run](const Words& words) {
            auto* map = NodesMapManager::IfAny();
            return map && map->IsLoaded() ? run(*map, words) : "the career has not been loaded yet";
        });
    };
    addForMap("career", SetCareer);
    addForMap("won", EndMatch<true>);
    addForMap("lost", EndMatch<false>);
    addForMap("minigame", ShowMiniGame);
    AddScriptCommand("points", Once, GivePoints);
    AddScriptCommand("event", Once, PlayEvent);
    AddScriptCommand("played", Once, EndPlay);
}

}   // namespace korvanta
