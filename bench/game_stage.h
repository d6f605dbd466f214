#pragma once
#include <functional>
#include <string>

namespace korvanta {

// The game as players see it, 750 x 1334, started once for all measures: with its main menu open.
struct StageSettings {
    bool isNewPlayer = false;   // else the one of the last time
};
bool OpenGame(const StageSettings& settings = {});                                 // false when nothing can be drawn here
void RunUntilShown(const char* screen);                                            // at 30 frames a second
void PlayLines(const std::string& lines, const std::function<void()>& runFrame);   // of a script; ends the program if one fails

}   // namespace korvanta
