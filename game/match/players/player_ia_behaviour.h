#pragma once
#include <optional>

#include "engine/base/ref.h"
#include "game/core/engine.h"

namespace korvanta {

class PlayerLogic;

enum class IABehaviourType { None = 0, Idle = 1, Escort = 2, RunToBall = 3, KickToGoal = 4 };

// What the computer measures and remembers of a player: how near opponents are, how soon he has the ball, and whether
// it is time to decide anew.
class PlayerIABehaviour {
public:
    static constexpr double MoveDecisionTime = 2;   // seconds of the match between decisions
    static constexpr float MinDistanceToBeAlone = 5;

    void Init(PlayerLogic& player);
    void ResetMoveDecisionTime();   // the next decision is due at once
    void TakeDecision(IABehaviourType decisionType);
    bool IsTimeToMoveDecision() const;

    void CalculateMetrics();
    float GetTimeToReachBall() const { return timeToReachBall; }
    int NumOfOppPlayersThatAreClose() const { return numOfOppPlayersThatAreClose; }

private:
    Ref<PlayerLogic> player;
    std::optional<double> lastMoveDecision;   // of the real clock
    IABehaviourType currentDecision = IABehaviourType::None;
    int numOfOppPlayersThatAreClose = 0;
    float timeToReachBall = 0;
};

}   // namespace korvanta
