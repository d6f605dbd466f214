/*
 * Adds script commands that open a mini-game of the career map, play an event, or add to the
 * scores of a running mini-game. Each handler first checks how many words it was given, then
 * returns an empty string on success or a message saying what went wrong.
 */
#include "game/modes/script_commands.h"

#include <cstdlib>
#include <string>
#include <vector>

#include "engine/loop/script.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/career/events/events_master_list.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/modes/mini_game_scoreboard.h"
#include "game/modes/mini_games_master_list.h"

namespace korvanta {

using engine::AddScriptCommand, engine::ScriptCommandKind;
using Words = std::vector<std::string>;

static std::string ShowMiniGame(const Words& words) {
    if (words.size() != 1) return "minigame takes the id of a mini-game, as backyard_target";
    auto& map = *NodesMapManager::Instance();
    // Follows the main line from match to match and looks at the mini-game that hangs from each. A
    // match without one is passed over.
    for (auto match = map.GetMapModel().GetMainNode(); match; match = match->GetNextNodeByType(NodeMapType::Match)) {
        const auto game = std::dynamic_pointer_cast<MapMinigameNode>(match->GetNextNodeByType(NodeMapType::Minigame));
        // The script leaves out the prefix: "backyard_target" finds the entry
        // "minigame_backyard_target".
        if (!game || game->entry->Id != "minigame_" + words[0]) continue;
        map.PlayMinigame(game);
        return "";
    }
    return "there is no mini-game " + words[0];
}

static std::string PlayEvent(const Words& words) {
    if (words.size() != 1) return "event takes the id of an event";
    const auto row = EventsMasterList::Instance().GetEntryById(words[0]);
    if (!row) return "there is no event " + words[0];
    auto& events = *EventChallengeManager::Instance();
    events.OpenEvent(row);
    // Whether the event could be opened shows only in currentOpenedEvent, so it is checked before
    // playing.
    if (!events.currentOpenedEvent) return "the event " + words[0] + " cannot be played";
    events.PlayEvent();
    return "";
}

static std::string GivePoints(const Words& words) {
    if (words.size() != 4) return "points takes points, coins, gems and experience, as 95 40 3 25";
    if (!MiniGameScoreboard::IsAvailable()) return "no mini-game is played";
    auto& board = *MiniGameScoreboard::Instance();
    // These amounts are added to what the board already holds; they do not replace it. A word that
    // is not a number is read by atoi as 0 and adds nothing.
    board.AddScore(std::atoi(words[0].c_str())), board.AddSkulliesAmount(std::atoi(words[1].c_str()));
    board.AddGemsAmount(std::atoi(words[2].c_str())), board.AddXPAmount(std::atoi(words[3].c_str()));
    return "";
}

void AddModesScriptCommands() {
    AddScriptCommand("minigame", ScriptCommandKind::Once, ShowMiniGame);
    AddScriptCommand("event", ScriptCommandKind::Once, PlayEvent);
    AddScriptCommand("points", ScriptCommandKind::Once, GivePoints);
}

}   // namespace korvanta
