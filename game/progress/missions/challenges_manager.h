#pragma once
#include <memory>

#include "game/core/singleton.h"

namespace korvanta {

class MissionProgressData;

// The player's one challenge: the first of his level that he has not done.
class ChallengesManager final : public Singleton<ChallengesManager> {
public:
    void LoadChallenges();                                    // after each login: one, when there is none
    std::shared_ptr<MissionProgressData> SetNewChallenge();   // none when the level has no more
    void CheckChallenge();                                    // after each action of a match, and when it is over
    void CompleteChallenge();
    int GetChallengeToClaim() const;
};

}   // namespace korvanta
