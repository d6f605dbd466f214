#pragma once

// Words of the match that other rooms need to speak of it.
namespace korvanta {

enum class InputType { Swipes = 0, VirtualButtons = 1, Gamepad = 2 };   // how the player steers; stored in profiles

// The kinds of match. The names go to the statistics.
enum class MatchModeType {
    Classic7vs7 = 0,
    ClassicPenaltiesShootout = 1,
    ShooterPenaltyChallenge = 2,
    GoalkeeperPenaltyChallenge = 3,
    PenaltyOneOnOneChallenge = 4,
    Classic7vs7Challenge = 5,
    FreeStyle = 6,
    TutorialAction = 7,
    TutorialFinalMatch = 8,
    KickToTargets = 9,
    KickBalls = 10
};

enum class SpecialActionType {
    None = 0,
    SuperShoot = 1,
    FireShoot = 2,
    CurveShoot = 3,
    Tornado = 4,
    Thunder = 5,
    IceShoot = 6,
    PoisonShoot = 7,
    KillerShoot = 8,
    StunOpponents = 9,
    SuperSpeed = 10,
    GoalX2 = 11,
    Penalty = 12
};
enum class BallTrailType { None = 0, Normal = 1, Fire = 2, Ice = 3 };

enum class TeamSide { Team1 = 0, Team2 = 1 };
enum class FoulSentence { NoFoul, FoulNoCard, FoulYellowCard, FoulRedCard };
enum class FieldLocation { Center, Side1, Side2, Area1, Area2, OOBRight, OOBLeft, OOBDown, OOBUp, GoalForTeam1, GoalForTeam2 };
enum class MeterEffect { UPDATE_VALUE, EMPTYING, RESET };

}   // namespace korvanta
