/*
 * Lets scripts start matches and lessons and step into a match that is running. Starting fills in
 * StartMatchInfo or the tutorial flags and then loads a scene. The other commands look for an
 * object of the scene, such as the match, the weather or the camera, and return kLater until it is
 * there, so they can directly follow the line that starts a match.
 */
#include "engine/graph/graph_owner.h"
#include "engine/render/camera.h"
#include "game/app/scene_loader.h"
#include "game/app/tutorials/menu_lessons.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/world/decoration_manager.h"
#include "game/match/world/weather_manager.h"
#include "game/progress/progress_manager.h"
#include "game/squad/cards/team_master_list.h"
#include "game/tools/scripts/subjects.h"

namespace korvanta {

static std::string PlayMatch(const Words& words) {
    // Sets up a career match first, because the lines below replace parts of it: who controls the
    // first team and, if two words are given, the teams themselves. With fewer words the teams
    // stay as they are set.
    StartMatchInfo::SetCareerMatch();
    StartMatchInfo::team1CtrlBy = words.size() == 3 && words[2] == "cpu" ? TeamControlledBy::CPU : TeamControlledBy::Human;
    if (words.size() >= 2) {
        const auto first = TeamMasterList::Instance().GetTeamData(words[0]), second = TeamMasterList::Instance().GetTeamData(words[1]);
        // Names the first of the two that was not found: if the first team is missing it is
        // words[0], otherwise words[1].
        if (!first || !second) return "there is no team " + words[first ? 1 : 0];
        StartMatchInfo::SetMatchTeams(first, second);
    }
    if (!StartMatchInfo::team1Def || !StartMatchInfo::team2Def) return "there are no teams yet";
    SceneLoader::Instance().StartMatch();
    return "";
}

static std::string TakeLessons(const Words& words) {
    if (words.empty()) return SceneLoader::Instance().LoadMatchScene(MatchModeType::TutorialAction), "";
    if (words == Words{"sign"}) {
        // The flag is set before the menu is loaded, so that the menu finds it when it starts.
        ProgressManager::Instance().showIntroSign = true;
        return SceneLoader::Instance().LoadMenu({}), "";
    }
    if (words != Words{"menu"}) return "lessons take nothing, \"sign\" or \"menu\"";
    // The lessons of the menu count as not done again before they are started.
    Profile().uiTutorialDone = false;
    return StartMenuLessons(), "";
}

static std::string ScoreFor(const Words& words) {
    if (words.size() != 1 || (words[0] != "1" && words[0] != "2")) return "goal takes the number of a side";
    auto* match = MatchManager::IfAny();
    // A goal is given only while the match is in play; during other states the command waits.
    if (!match || !match->IsCurrentStatePlaying()) return kLater;
    match->SetGoalForTeam(words[0] == "1" ? TeamSide::Team1 : TeamSide::Team2, nullptr);
    return "";
}

static std::string GoToState(const Words& words) {
    if (words.empty()) return "state takes the name of a state of the match";
    const auto* match = MatchManager::IfAny();
    if (!match || !match->GetCurrentState()) return kLater;
    // A name of several words reaches the command in pieces and is joined again with single
    // spaces.
    const std::string state = Join(words, " ");
    // Once a match has a state, an unknown name is an error and not a reason to wait.
    return match->Owner().Get<StateMachineOwner>()->GoTo(state) ? "" : "no match has a state " + state;
}

static std::string LetItRain(const Words& words) {
    const auto type = NameAt<WeatherType>(words, 0);
    if (!type) return "weather takes Sunny, Clouds, Rain, Snow or FireEmber";
    auto* weather = WeatherManager::IfAny();
    if (!weather) return kLater;
    weather->SetWeather(*type);
    return "";
}

static std::string ShowGround(const Words& words) {
    if (words.size() != 1) return "ground takes the name of a location";
    auto* manager = DecorationManager::IfAny();
    if (!manager) return kLater;
    const auto& all = manager->decorationPrefabs;
    // The word is the middle part of a path: X is looked up as "Stadiums/X/Decoration". The place
    // where it is found in the list is the number that ChangeDecoration takes.
    const auto found = std::ranges::find(all, "Stadiums/" + words[0] + "/Decoration");
    if (found == all.end()) return "there is no ground " + words[0];
    manager->ChangeDecoration(static_cast<int>(found - all.begin()));
    return "";
}

static std::string LookFrom(const Words& words) {
    std::vector<float> numbers;
    for (const auto& word : words)
        if (const auto number = ParseNumber(word)) numbers.push_back(static_cast<float>(*number));
    // Words that are no numbers have been dropped, so five must remain: "look 0 5 -10 30 90" puts
    // the camera at 0, 5, -10 and turns it by 30 and 90, with the third angle at 0.
    if (numbers.size() != 5) return "look takes a place and two angles";
    const Camera* camera = Camera::Main();
    if (!camera) return kLater;
    camera->Owner().SetPosition({numbers[0], numbers[1], numbers[2]});
    camera->Owner().SetEuler({numbers[3], numbers[4], 0});
    return "";
}

void AddMatchCommands() {
    // The first two start something and are done, while the others may have to wait for the scene
    // and are asked again.
    AddScriptCommand("match", Once, PlayMatch);
    AddScriptCommand("lessons", Once, TakeLessons);
    AddScriptCommand("goal", Waits, ScoreFor);
    AddScriptCommand("state", Waits, GoToState);
    AddScriptCommand("weather", Waits, LetItRain);
    AddScriptCommand("ground", Waits, ShowGround);
    AddScriptCommand("look", Waits, LookFrom);
}

}   // namespace korvanta
