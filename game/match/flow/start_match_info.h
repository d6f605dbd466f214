#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "game/match/vocabulary.h"

namespace korvanta {

class MiniGamesEntry;
class TeamData;
class TournamentEntry;
class TournamentsTeamsEntry;

// What the menus hand to the match scene, and the result that they read afterwards. All of it stays from one match to the
// next until somebody writes it anew.
class StartMatchInfo {
public:
    static inline std::string ballId = "Ball2";   // the ball's template
    static inline std::shared_ptr<TournamentEntry> tournamentSelected;
    static inline std::shared_ptr<TournamentsTeamsEntry> tournamentTeamsEntry;   // the rival in that cup
    static inline std::shared_ptr<MiniGamesEntry> miniGameSelected;
    static inline std::int32_t tournamentMatchIndex = 0;
    static inline std::int32_t selectedDifficulty = 0;   // from 0
    static inline MatchModeType gameModeType = MatchModeType::Classic7vs7;
    static inline bool isMultiplayerMatch = false;   // without rewards

    static inline std::shared_ptr<TeamData> team1Def, team2Def;   // the first is the player's
    static inline std::int32_t goalsTeam1 = 0, goalsTeam2 = 0;
};

}   // namespace korvanta
