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

enum class MatchActionTypes {
    PASS = 0,
    PASS_INTERCEPTED = 1,
    GOAL = 2,
    GOAL_SHOT = 3,
    SKILL_SHOT = 4,
    SUBSTITUTION = 5,
    TACKLE = 6,
    SWEEP = 7,
    INJURY = 8,
    PLAYER_KNOCK_DOWN = 9,
    DRIBBLE_STEAL = 10,
    DRIBBLE_FUN = 11,
    STEAL_BALL = 12,
    INTERRUPT_SKILL_SHOT = 13,
    TOTAL_AMOUNT = 14,
    NONE = 15
};

// What a player can do, and the place of each action in his list.
enum class PlayerActionType {
    Idle = 0,
    Exhausted = 1,
    Stunned = 2,
    KickToGoal = 3,
    PassBall = 4,
    PassBallGlobe = 5,
    Tackle = 6,
    Dribble = 7,
    Celebrate = 8,
    AttemptSteal = 9,
    RunToDir = 10,
    ShortSprint = 11,
    WaitPassBall = 12,
    WaitTime = 13,
    Defeat = 14,
    ThrowIn = 15,
    FallDown = 16,
    PenaltyKick = 17,
    Injured = 18,
    CupCelebration = 19,
    SpecialKick = 20,
    GoalKeeperReaction = 21,
    GoalKeeperManualReaction = 22,
    GoalKeeperMoveToCenter = 23,
    GoalKeeperThrowBall = 24,
    GoalKeeperTaunt = 25,
    GoalKeeperCatchBall = 26,
    GoalKeeperWalkLateralToPoint = 27
};
enum class PassType { Ground = 0, Air = 1, PassToKick = 2 };
enum class SuperKickType {
    IceShootChilena = 0,
    FireShootScorpion = 1,
    Tornado = 2,
    KillerShootKarateKid = 3,
    PoisonShootScissor = 4,
    ThunderSuperHead = 5
};
enum class DribbleType { Random = 0, Roulette = 1, JumpDribble = 2, Bicycle = 3, ManySteps = 4, RollJump = 5, BallHead = 6, Vertical = 7 };
enum class FallDownType { Stumble = 0, FallDown = 1, FallDownHard = 2 };
enum class CatchRes { Miss = 0, Catch = 1, Bounce = 2, Goal = 3 };   // what came of a keeper's save

// Effects on a player
enum class PlayerFX {
    None = -1,
    CircularLight = 0,
    Tornado = 1,
    Poison = 2,
    IceAreaEffect = 3,
    FireAreaEffect = 4,
    CircularAura = 5,
    SmokeTrail = 6,
    TotalNum = 7
};

}   // namespace korvanta
