#pragma once

// Words of cups, stadiums and events that other rooms need to speak of them.
namespace korvanta {

enum class TournamentType { CUP = 0, LEAGUE = 1 };
enum class LocationType {
    Backyard = 0,
    Suburbs = 1,
    Highway = 2,
    Prison = 3,
    MetroStadium = 4,
    Olympic = 5,
    CityClub = 6,
    GalacticOval = 7,
    Volcano = 8,
    Inferno = 9
};
enum class KrvEventType {
    EvnShooterPenaltyChallenge = 0,
    EvnGoalKeeperPenaltyChallenge = 1,
    EvnShootOnTargetChallenge = 2,
    EvnClassicMatch7vs7 = 3,
    EvnClassicMatch3vs3 = 4,
    EvnShooterPenaltyMilestonesChallenge = 5,
    EvnShootOnTargetMilestonesChallenge = 6,
    EvnMatchMilestonesChallenge = 7
};

}   // namespace korvanta
