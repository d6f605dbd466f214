/*
 * Keeps the profile's balls in step with the ball list and sets which one is played.
 * UpdateDefaultsToUserData must run before packs can draw: it gives the default balls to the
 * profile and collects the other visible ones in entries. Whether a ball is locked is asked of the
 * profile each time, so an unlock needs no new list.
 */
#include "game/squad/ball_manager.h"

#include <algorithm>

#include "engine/base/random.h"
#include "engine/base/text.h"
#include "engine/scene/resources.h"
#include "game/core/string_util.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/match/flow/start_match_info.h"
#include "game/squad/ball_master_list.h"
#include "game/store/booster_pack_content.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

static bool IsLocked(const std::shared_ptr<BallEntry>& ball) { return !Profile().balls.Has(ball->Index); }

// --- unlocks ---

void BallManager::UpdateDefaultsToUserData() {
    entries.clear();
    for (const auto& ball : BallMasterList::Instance().Entries()) {
        if (!ball->Visible) continue;
        if (ball->Default) Profile().balls.Add(ball->Index);
        else entries.push_back(ball);
    }
    // The order is drawn once here; packs then take the first locked ball in it, and asking again
    // does not roll anew.
    Random::Shuffle(std::span(entries));
}

bool BallManager::GetRandomNotAvailableItem(BoosterPackContent& packContent) {
    const auto found = std::ranges::find_if(entries, IsLocked);
    // With all of them owned, or before the first update, the content stays untouched.
    if (found == entries.end()) return false;
    packContent.ball = (*found)->Index;
    return true;
}

int BallManager::GetNumberLockedItems() const { return static_cast<int>(std::ranges::count_if(entries, IsLocked)); }
bool BallManager::HasBall(int ball) const { return Profile().balls.Has(ball); }
// Hidden balls count too. The ball screens use this as the highest number, which fits as long as
// the numbers run from 1 without gaps.
int BallManager::GetMaxBallsCount() const { return static_cast<int>(BallMasterList::Instance().Entries().size()); }

void BallManager::ResetBalls() {
    // The reset comes first, since the update only adds the default balls to what the profile then
    // holds.
    Profile().balls.Reset();
    UpdateDefaultsToUserData();
}

// --- choice ---

void BallManager::SelectBallAtStart() {
    // One that a newer game has brought may not be here.
    if (Resources::Exists(GetBallTemplateName(GetSelectedBallId()), ".xml")) SelectBall(GetSelectedBallId());
    else SelectDefaultBall();
}

void BallManager::SelectDefaultBall() {
    const auto& balls = BallMasterList::Instance().Entries();
    const auto first = std::ranges::find_if(balls, [](const auto& ball) { return ball->Visible && ball->Default; });
    // Without a visible default ball the former choice stays.
    if (first != balls.end()) SelectBall((*first)->Index);
}

void BallManager::SelectBall(int ball) {
    // The number in the profile and the name for the match change together: 7 gives "Balls/ball7".
    // Saving is left to the caller.
    Profile().selectedBallId = ball;
    StartMatchInfo::ballId = GetBallTemplateName(ball);
}

int BallManager::GetSelectedBallId() const { return Profile().selectedBallId; }

// --- names ---

int BallManager::GetBallId(std::string_view text) { return GetNumbers(text); }
int BallManager::GetDoublesWorth() { return GameConstantsMasterList::Instance().GetInt32("DoubleBallWorth", 0); }
std::string BallManager::GetBallTemplateName(int ball) { return Format("Balls/ball{0}", ball); }
std::string BallManager::GetBallIconName(int ball) { return Format("ball{0}", ball); }
std::string BallManager::GetBallName(int ball) { return Text("Balls", GetBallIconName(ball), "BAD TEXT"); }

}   // namespace korvanta
