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
inline constexpr TeamSide OtherSide(TeamSide side) { return side == TeamSide::Team1 ? TeamSide::Team2 : TeamSide::Team1; }
enum class TeamControlledBy { Human = 0, CPU = 1 };
enum class FoulSentence { NoFoul, FoulNoCard, FoulYellowCard, FoulRedCard };
enum class MeterEffect { UPDATE_VALUE, EMPTYING, RESET };

// Where a point of the ground lies. Team1 defends the goal at +z, Team2 the one at -z.
enum class FieldLocation {
    Center = 0,
    Side1 = 1,   // Team1's half without its area
    Side2 = 2,
    Area1 = 3,   // the penalty area that Team1 defends
    Area2 = 4,
    OOBRight = 5,
    OOBLeft = 6,
    OOBDown = 7,   // behind the goal line at +z
    OOBUp = 8,
    GoalForTeam1 = 9,   // behind the line at -z: Team1 has scored
    GoalForTeam2 = 10
};

enum class MatchStateType {
    Unknown = 0,
    PreKickOff = 1,
    KickOff = 2,
    Playing = 3,
    ThrowIn = 4,
    GoalKick = 5,
    CornerKick = 6,
    FreeKick = 7,
    PrePenalty = 8,
    Penalty = 9,
    Goal = 10,
    TimeOver = 11,
    PenaltyGoal = 12,
    Pause = 13,
    Foul = 14,
    IntroScene = 15,
    Tutorial = 16,
    Replay = 17,
    Substitution = 18,
    Celebration = 19,
    KickToTargets = 20,
    KickBalls = 21
};

}   // namespace korvanta
