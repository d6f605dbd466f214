#pragma once

// Words of the match that other rooms need to speak of it.
namespace korvanta {

enum class InputType { Swipes = 0, VirtualButtons = 1, Gamepad = 2 };   // how the player steers; stored in profiles

enum class TeamSide { Team1 = 0, Team2 = 1 };
enum class FoulSentence { NoFoul, FoulNoCard, FoulYellowCard, FoulRedCard };
enum class FieldLocation { Center, Side1, Side2, Area1, Area2, OOBRight, OOBLeft, OOBDown, OOBUp, GoalForTeam1, GoalForTeam2 };
enum class MeterEffect { UPDATE_VALUE, EMPTYING, RESET };

}   // namespace korvanta
