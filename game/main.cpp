/*
 * Reads the command line, claims the data folder and runs the game's loop until it ends. Arguments
 * fill two sets of settings, one for the engine's loop and one for the start of the game, while
 * some take effect at once, such as the data folder and the cheats. The folder has to be chosen
 * before it is checked and claimed, and the content root is set before the loop starts the game.
 * The exit code is 2 for bad arguments, 1 for a data folder that cannot be used, and otherwise
 * what the loop returns.
 */
#include <cstdio>
#include <filesystem>
#include <string>
#include <vector>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/loop/loop.h"
#include "engine/loop/window.h"
#include "engine/scene/resources.h"
#include "game/app/start.h"
#include "game/core/cheats.h"
#include "game/tools/makers/makers_scenes.h"
#include "game/tools/scripts/script_commands.h"

namespace {

const char* const kUsage =
    "Korvanta, a soccer game.\n"
    "\n"
    "  --data FOLDER        keeps the game there, so that a second player starts anew\n"
    "  --server ADDRESS     of shared servers, as http://127.0.0.1:8888; without one the game brings its own\n"
    "  --size WIDTHxHEIGHT  of the picture; 750x1334\n"
    "  --offscreen          without a window, as fast as the machine allows\n"
    "  --undrawn            with --offscreen: nothing is drawn\n"
    "  --script FILE        plays the lines of a script\n"
    "  --pictures FOLDER    where a script's pictures go\n"
    "  --skip-tutorials     as a player who has done them\n"
    "  --cheats             with the developers' menus and keys\n"
    "  --make TOOL          the makers' editor of players, teams, crests, events, profiles, poses or copies\n";

}   // namespace

int main(int count, char** words) {
    engine::LoopSettings settings;
    settings.title = "Korvanta";
    korvanta::StartSettings start;
    const std::vector<std::string> arguments(words + 1, words + count);
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string& name = arguments[i];
        // An option that lacks its value matches no branch below and ends in the usage text, as an
        // unknown word does.
        const bool hasValue = i + 1 < arguments.size();
        if (name == "--offscreen") settings.offscreen = true;
        else if (name == "--undrawn") settings.draws = false;
        else if (name == "--skip-tutorials") start.skipTutorials = true;
        else if (name == "--cheats") korvanta::Cheats::EnableCheats();
        else if (name == "--make" && hasValue && korvanta::SceneOfTool(arguments[i + 1]))
            start.scene = korvanta::SceneOfTool(arguments[++i]);
        else if (name == "--data" && hasValue) engine::SetDataFolder(arguments[++i]);
        else if (name == "--server" && hasValue) start.server = arguments[++i];
        else if (name == "--script" && hasValue) settings.script = arguments[++i];
        else if (name == "--pictures" && hasValue) settings.pictures = arguments[++i];
        else if (name == "--size" && hasValue && std::sscanf(arguments[i + 1].c_str(), "%dx%d", &settings.width, &settings.height) == 2)
            ++i;
        else {
            // Help that was asked for goes to the standard output with code 0, so it can be piped;
            // a mistake goes to the error output with code 2.
            std::fputs(kUsage, name == "--help" ? stdout : stderr);
            return name == "--help" ? 0 : 2;
        }
    }
    // The folder is claimed only if it has no problem of its own. Either failure leaves a text
    // here, and an empty text means go on.
    std::string problem = engine::DataFolderProblem();
    if (!problem.empty()) problem = "Korvanta cannot keep your game in " + problem;
    else if (!engine::TakeDataFolder()) problem = "Korvanta is already running with this game. Go on in its window.";
    if (!problem.empty()) {
        std::fprintf(stderr, "%s\n", problem.c_str());
        // Offscreen runs get the text on the error output alone, since a dialog would wait for
        // somebody to close it.
        if (!settings.offscreen) engine::Window::ShowProblem(settings.title, problem);
        return 1;
    }
    engine::Resources::SetRoot(engine::ContentFolder(words[0], KORVANTA_CONTENT));
    korvanta::AddScriptCommands();
    // Whoever plays from a terminal reads there what went wrong, and nothing else.
    const bool isPlayed = !settings.offscreen && settings.script.empty() && !korvanta::Cheats::IsCheatsOn();
    if (isPlayed) engine::Log::SetThreshold(engine::LogLevel::Warning);
    // The start settings are captured by reference; they live in main, which outlasts the loop.
    return engine::RunLoop(settings, [&start] { korvanta::StartGame(start); });
}
