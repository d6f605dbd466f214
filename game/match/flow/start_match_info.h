#pragma once
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "game/core/engine.h"
#include "game/match/vocabulary.h"
#include "game/squad/vocabulary.h"

namespace korvanta {

class MiniGamesEntry;
class TeamData;
class TournamentEntry;
class TournamentsTeamsEntry;

struct MiniGameResultData {
    int skulliesAmount = 0, gemsAmount = 0, xpAmount = 0, currentScore = 0, lastHighScore = 0;
    bool isPaid = false;
};

// What the menus say of the next match, and what it says of itself when it is over. It stays from match to match.
class StartMatchInfo {
public:
    static void SetTournamentInfo(std::shared_ptr<TournamentEntry> tournamentEntry, bool asKnockout = false);
    static void SetMatchTeams(std::shared_ptr<TeamData> team1, std::shared_ptr<TeamData> team2);
    static void SetCareerMatch();          // the user's side in the match that was chosen on the career map, else in the first
    static void SetTutorialInfo();         // the first lessons
    static void SetTutorialFinalMatch();   // the last one, also played as an exhibition
    // Of the open event; done when kits and crests are there
    static void SetMatchEventChallenge(Callback<> initDone);
    static void SetShooterPenaltyChallengeInfo(Callback<> initDone);
    static void SetGoalkeeperPenaltyInfo();
    static void SetMiniGameTeams(const std::string& playerId);             // him alone, in the club's kit
    static std::shared_ptr<TeamData> CatalogTeam(const std::string& id);   // under its name in the player's language
    static void RefreshUserTeam(std::shared_ptr<TeamData> team1);

    // Who shall play from the next restart on
    static void SetSubstitutionPlayers(const std::vector<std::string>& fieldPlayers, const std::vector<std::string>& alternatePlayers,
                                       const std::string& goalKeeper);
    static void ResetSubstitutions();

    static bool HasActionMeters();     // in whole matches alone
    static bool IsTutorialRunning();   // also between two lessons

    static inline std::string ballId = "Ball2";
    static inline std::shared_ptr<TournamentEntry> tournamentSelected;
    static inline std::shared_ptr<MiniGamesEntry> miniGameSelected;
    static inline int tournamentMatchIndex = 0, selectedDifficulty = 0;
    static inline MatchModeType gameModeType = MatchModeType::Classic7vs7;
    static inline bool isKnockout = false;   // the match counts for its cup alone, not on the map
    static inline bool isMultiplayerMatch = false;
    static inline TeamControlledBy team1CtrlBy = TeamControlledBy::Human;
    static inline int goalsTeam1 = 0, goalsTeam2 = 0;
    static inline MiniGameResultData miniGameResult;
    static inline std::shared_ptr<TeamData> team1Def, team2Def;                  // the human's first
    static inline std::shared_ptr<TournamentsTeamsEntry> tournamentTeamsEntry;   // the rival's
    static inline std::string goalKeeperSubstitution;
    static inline std::vector<std::string> playersSubstitution = std::vector<std::string>(6);
    static inline std::vector<std::string> alternatePlayersSubstitution = std::vector<std::string>(3);
    static inline AlignmentType alignmentTypeSubstitution = AlignmentType::Balanced, originalTeam1AlignmentType = AlignmentType::Balanced;
};

}   // namespace korvanta
