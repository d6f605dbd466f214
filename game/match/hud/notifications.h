#pragma once
#include <string_view>

#include "engine/base/maths.h"
#include "game/core/singleton.h"

namespace korvanta {

// Two lines in the middle of the screen, for so many seconds.
class MatchUINotification final : public SceneSingleton<MatchUINotification> {
public:
    static void Describe(Fields<MatchUINotification>& f);

    void Activate(std::string_view lbl1, Color lbl1Color, float at) { Activate(lbl1, lbl1Color, "", lbl1Color, at); }
    void Activate(std::string_view lbl1, Color lbl1Color, std::string_view lbl2, Color lbl2Color, float at);
    void Hide();
};

// The big banner of a goal, or of whoever has won the cup.
class GoalUIEffect final : public SceneSingleton<GoalUIEffect> {
public:
    static void Describe(Fields<GoalUIEffect>& f);

    void ActivateGoalNotification(float at);
    void ActivateChampionNotification(float at);
    void ActivateCustomNotification(std::string_view msg, float at);
    void Hide();
};

// The new score in large digits, for 3 s of real time.
class ScoreUIEffect final : public SceneSingleton<ScoreUIEffect> {
public:
    static void Describe(Fields<ScoreUIEffect>& f);

    void Show();
    void Hide();
};

// Points from the edge of the screen to the player whom the human steers.
class PlayerReferenceUI final : public SceneSingleton<PlayerReferenceUI> {
public:
    static void Describe(Fields<PlayerReferenceUI>& f);

    void Show();
    void Hide();
};

}   // namespace korvanta
