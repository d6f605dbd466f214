#pragma once
#include <string>
#include <string_view>

namespace korvanta {

struct EvnDialogEnded;

// The last lesson is a match that is played until it is won. After each goal, and at its end, the coach has his say.
class FinalLesson {
public:
    static bool IsRunning();
    static bool Judge(bool isOver);                                // starts what he says of the score; false when that is nothing yet
    static std::string WhatFollows(const EvnDialogEnded& ended);   // for the match graph's "matchOverAction"; empty: play goes on
    static void Follow(std::string_view action);
};

}   // namespace korvanta
