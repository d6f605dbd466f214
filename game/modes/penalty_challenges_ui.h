#pragma once
#include <memory>
#include <vector>

#include "engine/canvas/image.h"
#include "game/core/singleton.h"

namespace korvanta {

// The shots of a series of penalties, one after another: a ball for each goal, a cross for each miss.
class PenaltyChallengesUI final : public SceneSingleton<PenaltyChallengesUI> {
public:
    static void Describe(Fields<PenaltyChallengesUI>& f);
    void OnEnable() override { Reset(); }

    void Reset();   // as many places as the open event has shots; what comes after them is not counted
    void SetGoalOrMiss(bool wasGoal);
    int GetGoalsNum() const { return goalsNum; }
    int GetMissesNum() const { return missesNum; }

    std::vector<Ref<Image>> shoots;
    std::shared_ptr<Sprite> ballHolder, ball, crossRed;
    Color free, scored{1, 1, 1, 1}, missed{1, 1, 1, 1};

private:
    int goalsNum = 0, missesNum = 0;
};

}   // namespace korvanta
