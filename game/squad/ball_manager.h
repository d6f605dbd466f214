#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "game/core/singleton.h"
#include "game/store/vocabulary.h"

namespace korvanta {

class BallEntry;

// The balls of the club by their numbers, from 1: which it has, which packs still hold, and the one it plays with.
class BallManager final : public SceneSingleton<BallManager>, public ICustomizableItemGetter {
public:
    void UpdateDefaultsToUserData();   // gives the profile the balls that everybody has, and lists the others
    bool GetRandomNotAvailableItem(BoosterPackContent& packContent) override;   // the same one until it is unlocked
    int GetNumberLockedItems() const;

    void SelectBallAtStart();   // the profile's, else the first that everybody has
    void SelectDefaultBall();
    void SelectBall(int ball);
    int GetSelectedBallId() const;
    bool HasBall(int ball) const;
    int GetMaxBallsCount() const;
    void ResetBalls();   // back to those of a new club

    static int GetBallId(std::string_view text);   // 7 of "ball7"
    static int GetDoublesWorth();                  // in coins, what a ball brings that the club has already
    static std::string GetBallTemplateName(int ball);
    static std::string GetBallIconName(int ball);
    static std::string GetBallName(int ball);

private:
    std::vector<std::shared_ptr<BallEntry>> entries;   // in a random order; empty before the first update
};

}   // namespace korvanta
