#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/career/vocabulary.h"
#include "game/core/engine.h"
#include "game/modes/vocabulary.h"
#include "game/progress/vocabulary.h"

namespace korvanta {

class EventsEntry;

enum class EventResult { NotPlayed = 0, Won = 1, Lost = 2 };
enum class PenaltyShootResult { NotShooted = 0, Goal = 1, Miss = 2 };

// One step of a season: what it gives, and against whom it is played. Empty ids mean the player's own.
struct EventMilestone {
    static void Describe(Fields<EventMilestone>& f);
    PrizeItemType rewardType{};
    std::string rewardAmount;    // or the thing's id
    std::int32_t complete = 0;   // points of this step alone
    LocationType locationId{};
    std::string playerId, goalkeeperId;   // who shoots at whom
    std::string teamA, teamB;
};

// What an event is, as its row of the catalog carries it. Each kind reads only its own part.
struct EventDataDefinition {
    static void Describe(Fields<EventDataDefinition>& f);
    bool isMainTier = false;     // is announced, and has the banner
    std::string requirement;     // an event to be won before
    std::int32_t complete = 0;   // goals in a row, or all points of a season

    // One series of penalties, one match
    std::string playerId, goalkeeperId;
    std::string teamUser, teamRival;

    // Seasons
    std::int32_t energies = 0;                                       // plays at most in stock
    std::int32_t energyRecoverTime = 0;                              // seconds for one
    std::int32_t oportunitiesPerEnergy = 0;                          // shots, or seconds of target practice
    std::int32_t goalkeeperLevelStart = 0, goalkeeperLevelEnd = 0;   // penalties
    MiniGameDifficulty difficulty{};                                 // targets
    std::int32_t minScore = 0, maxScore = 0;                         // of a hit
    std::int32_t startDifficultyLevel = 0, endDifficultyLevel = 0;   // matches
    std::int32_t score = 0;                                          // points of each, won or lost
    std::vector<EventMilestone> steps;

    // As rows of the catalog carry it: Base64 of JSON. None for what is no such text.
    std::string ToText() const;
    static std::optional<EventDataDefinition> FromText(std::string_view text);
};

// What the plays of this run of the game have reported.
struct EventChallengeResult {
    void UpdateResult(PenaltyShootResult shot) { updatedInThisSession = true, penaltiesShootResult.push_back(shot); }
    void SetScore(int team1, int team2) { team1Score = team1, team2Score = team2; }
    void Reset();   // for the next play; the points stay

    EventResult currentEventResult = EventResult::NotPlayed;
    bool updatedInThisSession = false;
    int points = 0;   // of a play
    int team1Score = 0, team2Score = 0;
    std::vector<PenaltyShootResult> penaltiesShootResult;
};

// One event: a single match or series of penalties, or a season with milestones and energies. What lasts of it lies in the
// profile.
class EventChallenge {
public:
    // None for a kind that the game does not play, or a definition that cannot be played; the latter is logged.
    static std::shared_ptr<EventChallenge> Make(std::shared_ptr<EventsEntry> entry);

    std::string GetTitle() const;
    std::string GetDescription() const;

    bool IsClubsMatch(int milestoneId) const;   // played by the club's own line-up
    bool HasMilestones() const { return !definition.steps.empty(); }
    int GetNumMilestones() const { return static_cast<int>(definition.steps.size()); }
    int GetMiletonePoints(int milestoneId) const { return Milestone(milestoneId).complete; }
    int GetMilestoneAccumPoints(int milestoneId) const;   // with those before it; all points past the last one
    const EventMilestone& Milestone(int milestoneId) const { return definition.steps.at(static_cast<std::size_t>(milestoneId)); }
    std::string GetMilestonePlayer(int milestoneId) const;   // the captain, else the best, where none is named

    bool HasEnergies() const { return HasMilestones(); }
    bool HasAvailableEnergy() const;
    bool CanRecoverEnergy() const;
    void ConsumeEnergy();
    void StartRecoverEnergy();

    const std::shared_ptr<EventsEntry> entry;
    const EventDataDefinition definition;
    EventChallengeResult result;

private:
    EventChallenge(std::shared_ptr<EventsEntry> entry, EventDataDefinition definition);
};

}   // namespace korvanta
