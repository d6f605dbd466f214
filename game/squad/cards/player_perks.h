/*
 * Gives the perks fixed numbers from 0 to 19, the gk ones from 15 on; as each value is written
 * out, moving a line changes none.
 */
#pragma once

namespace korvanta {

// What a player is especially good at.
enum class PlayerPerks {
    None = 0,
    Dribbler = 1,
    PenaltyShooter = 2,
    Tackler = 3,
    FinesseTackler = 4,
    Speeder = 5,
    PossessionSprinter = 6,
    Sprinter = 7,
    TackleRecovery = 8,
    SuperShooter = 9,
    SharpShooter = 10,
    MagnusMaster = 11,
    HighEndurance = 12,
    FastMetabolism = 13,
    SteadyUnderPressure = 14,
    gkCatcher = 15,
    gkSpringFeet = 16,
    gkSideStepper = 17,
    gkTornadoCatcher = 18,
    gkPenaltySpecialist = 19
};

}   // namespace korvanta
