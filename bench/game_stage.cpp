#include "bench/game_stage.h"

#include <cstdio>
#include <cstdlib>
#include <fstream>

#include "engine/base/files.h"
#include "engine/canvas/look.h"
#include "engine/loop/frame.h"
#include "engine/loop/script.h"
#include "engine/render/graphics.h"
#include "game/app/start.h"
#include "game/tools/scripts/script_commands.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

bool OpenGame(const StageSettings& settings) {
    static const bool isOpen = [&settings] {
        Log::SetThreshold(LogLevel::Error);
        std::string problem;
        if (!Graphics::OpenOffscreen(750, 1334, problem)) return false;
        Resources::SetRoot(KORVANTA_SOURCE "/content");
        RegisterEngine();
        ReadLook();
        const auto folder = std::filesystem::temp_directory_path() / "korvanta-bench";
        if (settings.isNewPlayer) std::filesystem::remove_all(folder);
        SetDataFolder(folder);
        AddScriptCommands();
        StartGame({.skipTutorials = true});
        RunUntilShown("MainMenu");
        return true;
    }();
    return isOpen;
}

void RunUntilShown(const char* screen) {
    for (int i = 0; i < 2000 && !Ask(&NorlUIManager::IsActive, screen); ++i) RunEngineFrame(1.0 / 30);
}

void PlayLines(const std::string& lines, const std::function<void()>& runFrame) {
    const auto file = DataFolder() / "lines.txt";
    std::ofstream(file) << lines << "\nquit\n";
    std::string problem;
    const auto script = Script::Read(file, DataFolder(), problem);
    while (script && script->Step()) runFrame();
    if (script && !script->HasFailed()) return;
    std::puts(script ? script->Failure().c_str() : problem.c_str());
    std::exit(2);
}

}   // namespace korvanta
