/*
 * Puts the career or an opened event into a chosen state from a script, without a match being
 * played. AddCareerScriptCommands registers the handlers; one gets the words after its command and
 * answers an empty string when done, or a sentence that tells why nothing was changed. Handlers
 * write into the user's profile first and then let managers and screens catch up with it.
 */
#include "game/career/script_commands.h"

#include <string>
#include <vector>

#include "engine/base/text.h"
#include "engine/loop/script.h"
#include "game/app/scene_loader.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/career/fixture_screen.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

using engine::AddScriptCommand, engine::ScriptCommandKind;
using Words = std::vector<std::string>;

// A word that is no number counts as 0, as atoi has it; otherwise stands in only for a missing
// word.
static int NumberAt(const Words& words, std::size_t i, int otherwise) { return i < words.size() ? std::atoi(words[i].c_str()) : otherwise; }

// Takes the first missions of the node that are not done yet: of A, B, C with A done, an amount of
// 1 adds B. Amounts of 0 or less add none.
static void DoMissions(const NodeMapBase& node, int amount) {
    auto& done = UserDataManager::Instance().UserDataInfo()->matchMissionsCompleted;
    for (const auto& id : node.GetMissions())
        if (amount > 0 && std::ranges::count(done, id) == 0) done.push_back(id), --amount;
}

static std::string SetCareer(const Words& words) {
    if (words.empty() || words.size() > 2) return "career takes a number of matches, and of missions in each";
    if (!NodesMapManager::IsAvailable() || !NodesMapManager::Instance()->IsLoaded()) return "the career has not been loaded yet";
    auto& manager = *NodesMapManager::Instance();
    auto& profile = *UserDataManager::Instance().UserDataInfo();
    profile.lastNodeMapCompleted = NumberAt(words, 0, 0);
    profile.matchMissionsCompleted.clear();
    manager.Load();
    // DoMissions ends with the node's list, so the 9 does a shorter list in full.
    const int missions = NumberAt(words, 1, 9);
    for (auto match = manager.GetMapModel().GetMainNode(); match && match->Index() <= profile.lastNodeMapCompleted;
         match = match->GetNextNodeByType(NodeMapType::Match))
        DoMissions(*match, missions);
    manager.Load();   // with the stars that these have brought
    return "";
}

static std::string EndMatch(const Words& words, bool isWon) {
    if (!NodesMapManager::IsAvailable()) return "the career has not been loaded yet";
    auto& manager = *NodesMapManager::Instance();
    if (!manager.currentNode) return "no match was chosen on the map";
    // Comes before CompleteMatch, so that these missions are in the profile when it runs. Without
    // a number none are added.
    DoMissions(*manager.currentNode, NumberAt(words, 0, 0));
    if (isWon) manager.CompleteMatch();
    if (auto* fixture = NorlUIManager::Instance()->GetActiveGUIComponent<FixtureScreen>(FixtureScreen::GUIName)) fixture->OnLeave();
    else SceneLoader::Instance().LoadNodesMap();
    return "";
}

static std::string EndPlay(const Words& words) {
    auto& events = *EventChallengeManager::Instance();
    if (words.size() != 1 || !events.currentOpenedEvent) return "it is: played won, lost, or 12 points, of the event that was entered";
    auto& event = *events.currentOpenedEvent;
    auto& profile = *UserDataManager::Instance().UserDataInfo();
    event.result.updatedInThisSession = true;
    // With milestones the word is a number of points: 12 adds 12 to what was there.
    if (event.HasMilestones()) {
        profile.currentOpenedEventPoints += NumberAt(words, 0, 0);
        events.CheckMilestonesCompletion();
    } else if (words[0] == "won") events.SetOpenedEventWon();
    else events.SetOpenedEventLost();
    // With complete at 5, a lost series reads goal, goal, miss, goal, goal; a won one has goals
    // alone.
    if (!event.HasMilestones())
        for (int i = 0; i < event.definition.complete; ++i)
            event.result.penaltiesShootResult.push_back(i == 2 && words[0] != "won" ? PenaltyShootResult::Miss : PenaltyShootResult::Goal);
    UserDataManager::Instance().Save(false);
    NorlUIManager::Instance()->ActivateGUI({.name = "EventsScreen", .init = GUIRequest::Init::Always});
    return "";
}

void AddCareerScriptCommands() {
    AddScriptCommand("played", ScriptCommandKind::Once, EndPlay);
    AddScriptCommand("career", ScriptCommandKind::Once, SetCareer);
    AddScriptCommand("won", ScriptCommandKind::Once, [](const Words& words) { return EndMatch(words, true); });
    AddScriptCommand("lost", ScriptCommandKind::Once, [](const Words& words) { return EndMatch(words, false); });
}

}   // namespace korvanta
