#pragma once
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

namespace engine {

struct LoopSettings {
    bool offscreen = false;                 // no window; as fast as the machine allows, on a simulated clock
    bool draws = true;                      // off: nothing is drawn, pictures cannot be taken
    std::filesystem::path script;           // lines a player would understand
    std::filesystem::path pictures = ".";   // where a script's pictures go
    int width = 750, height = 1334;
    std::string title;
    float frameRate = 60;
};

// The window, its events and the pace of frames. `start` runs once everything is open.
// Answers the process's exit code: 0, or 1 when a script's line did not hold or nothing could be opened.
int RunLoop(const LoopSettings& settings, const std::function<void()>& start);

void LookAway(bool comesBack = true);   // as to another window, and back: what pauses then stays so
void Quit();                            // at the end of this frame, after the quit hooks
void SetFrameRate(float framesPerSecond);
float FrameRate();
bool IsOffscreen();

// A game may add commands for scripts: the words after the name; a text answered is why it did not hold, ""
// that it did. Waiting commands are asked again each frame until they hold or 60 simulated seconds have passed.
enum class ScriptCommandKind { Once, Waits };
void AddScriptCommand(std::string name, ScriptCommandKind kind, std::function<std::string(const std::vector<std::string>&)> run);

}   // namespace engine
