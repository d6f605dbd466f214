/*
 * Checks how players are chosen and how a team's special actions run: who is nearest to the ball,
 * whom a pass goes to, who chases an opponent, when the action meter is full and how long a super
 * kick is filmed. The cases place players at known distances, run frames so that the teams take
 * notice, and then ask the team or the helper. Team 1 plays towards negative z, so a mate with a
 * smaller z is ahead.
 */
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/players/player_logic_helper.h"
#include "game/match/players/special_actions_master_list.h"
#include "game/match/players/teams/special_kick_manager.h"
#include "game/match/players/teams/team_action_manager.h"
#include "tests/game/match/match_test.h"

using namespace korvanta;
using Helper = PlayerLogicHelper;

namespace {

class PlayersTest : public MatchTest {
protected:
    Team& One() { return *teams->GetTeam1(); }
};

// Keeps the meter's updates in the order they arrive, so both their number and their values can be
// checked.
struct MeterEar final : Component {
    void Hear(const EvnActionMeterUpdate& event) { values.push_back(event.value); }
    std::vector<float> values;
};

}   // namespace

TEST_F(PlayersTest, TheNearestToTheBallAndWhoWasNearestBefore) {
    MakeBall();
    PlayerLogic &five = MakePlayer(TeamSide::Team1, {0, 0, 5}), &three = MakePlayer(TeamSide::Team1, {0, 0, 3});
    MakePlayer(TeamSide::Team1, {4, 0, 0});
    PlayerLogic& keeper = MakePlayer(TeamSide::Team1, {0, 0, 10}, true);
    Seconds(0.2f);
    EXPECT_EQ(One().GetClosestPlayerToBall(), &three);
    // Second means who was nearest before, not the second distance: the player at (4, 0, 0) is
    // nearer than the one at 5, yet is not the answer.
    EXPECT_EQ(One().GetSecondClosestPlayerToBall(), &five);
    keeper.SetPosition({0, 0, 2});
    Seconds(0.2f);
    EXPECT_EQ(One().GetClosestPlayerToBall(), &keeper);
    EXPECT_EQ(One().GetSecondClosestPlayerToBall(), &three);
    // The last argument says whether the keeper counts.
    EXPECT_EQ(Helper::GetClosestPlayerToBall(One(), nullptr, false), &three);
    EXPECT_EQ(Helper::GetClosestPlayerToBall(One(), nullptr, true), &keeper);
    Ball::Instance()->SetPlayerOwner(&five, true);
    EXPECT_EQ(Helper::GetClosestPlayerToBall(One()), &five) << "whoever has it";
    EXPECT_EQ(One().GetBallTeamOwner(), 1);
    // The answer depends on which team is asked: with the ball at a player of team 1, one team
    // says 1 and the other 2.
    EXPECT_EQ(teams->GetTeam2()->GetBallTeamOwner(), 2);
}

TEST_F(PlayersTest, PassesGoToWhoIsFreeAhead) {
    PlayerLogic& passer = MakePlayer(TeamSide::Team1, {0, 0, 0});
    MakeBall({0, 0.216f, -0.5f});
    // The blocked mate is 8 away with the opponent halfway on the line to him; the free one is 10
    // away, since 6 and 8 make 10. Distance alone therefore prefers the blocked one.
    PlayerLogic &blocked = MakePlayer(TeamSide::Team1, {0, 0, -8}), &free = MakePlayer(TeamSide::Team1, {6, 0, -8});
    PlayerLogic& behind = MakePlayer(TeamSide::Team1, {0, 0, 4});
    PlayerLogic& opponent = MakePlayer(TeamSide::Team2, {0, 0, -4});
    Frames();
    const Helper::Wanted near{.maxDistance = 20};
    EXPECT_EQ(Helper::GetClosestTeamPlayer(passer, near), &behind);
    EXPECT_EQ(Helper::GetClosestTeamPlayerInFrontOfMe(passer, near), &blocked);
    EXPECT_EQ(Helper::GetClosestTeamPlayerInFrontOfMe(passer, {.maxDistance = 20, .checkClearLineOfPass = true}), &free);
    EXPECT_EQ(Helper::GetClosestTeamPlayer(passer, {.maxDistance = 3}), nullptr);
    EXPECT_EQ(Helper::GetClosestTeamPlayerInDirection(passer, {0, 1}, near), &blocked) << "up on the screen is ahead";
    EXPECT_FALSE(Helper::HasPlayerClearVis(passer, blocked));
    EXPECT_TRUE(Helper::HasPlayerClearVis(passer, free));
    EXPECT_EQ(Helper::GetClosestPlayerInFrontOfPlayerOtherTeam(passer), &opponent);
    free.SetRedCard();
    // A player sent off is no longer a choice, and the nearer mate is still covered, so nobody
    // remains.
    EXPECT_EQ(Helper::GetClosestTeamPlayerInFrontOfMe(passer, {.maxDistance = 20, .checkClearLineOfPass = true}), nullptr);
}

TEST_F(PlayersTest, TheFirstWhoIsSentAfterAnOpponentGoes) {
    PlayerLogic &first = MakePlayer(TeamSide::Team1, {0, 0, 0}), &second = MakePlayer(TeamSide::Team1, {3, 0, 0});
    PlayerLogic& target = MakePlayer(TeamSide::Team2, {0, 0, -3});
    MakeBall({9, 0.216f, 9});
    Frames();
    One().SetChaserToOpponent(&first, &target);
    One().SetChaserToOpponent(&second, &target);
    // Within the same frame neither another player nor null displaces the first; after a frame the
    // place can be given anew.
    One().SetChaserToOpponent(nullptr, &target);
    EXPECT_EQ(One().GetChaserToOpponent(), &first);
    Frames();
    One().SetChaserToOpponent(&second, &target);
    EXPECT_EQ(One().GetChaserToOpponent(), &second);
}

TEST_F(PlayersTest, AFullMeterWaitsToBeSpent) {
    SpecialActionsMasterList::Instance().ReadMasterList(nullptr, true, {});
    auto& ear = Object::Create("Ear").Add<MeterEar>();
    Listen<&MeterEar::Hear>(ear);
    TeamActionManager meter(One());
    // The negative points leave nothing below zero, so the sum is 0.95 + 0.04 = 0.99, just short.
    // Another 0.001 makes it count as full, before it reaches 1.
    for (const float points : {-0.5f, 0.95f, 0.04f}) meter.AddPoints(points);
    EXPECT_FALSE(meter.IsComplete()) << "not quite";
    meter.AddPoints(0.001f);
    EXPECT_TRUE(meter.IsCompleteAndSuperKick());
    meter.AddPoints(0.1f);
    Post(EvnActionMeterEndAnimation::notifier);
    // Neither more points nor the end of the animation empties a full meter; Reset does.
    EXPECT_TRUE(meter.IsCompleteAndSuperKick());
    meter.Reset();
    EXPECT_FALSE(meter.IsComplete());
    // Five additions and a reset make six calls but only five updates, so one of them is silent.
    ASSERT_EQ(ear.values.size(), 5u);
    EXPECT_FLOAT_EQ(ear.values[3], 0.991f);
}

TEST_F(PlayersTest, ASuperKickIsFilmedToItsEnd) {
    SpecialActionsMasterList::Instance().ReadMasterList(nullptr, true, {});
    auto& film = *Make("<Object><SpecialKickManager/></Object>").Get<SpecialKickManager>();
    MakeBall({0, 0.216f, 0.5f});
    PlayerLogic &kicker = MakePlayer(TeamSide::Team1, {0, 0, 0}), &opponent = MakePlayer(TeamSide::Team2, {0, 0, -2});
    Do(opponent, PlayerActionType::Tackle);
    Frames();
    const auto secondsOf = [&](SpecialActionType type, bool freezes) {
        // A copy, so that changing freezeAction leaves the master list as it was.
        SpecialActionsEntry kick = *SpecialActionsMasterList::Find(type);
        kick.freezeAction = freezes;
        film.Enter(kicker, kick);
        // The count stops at 600 frames, ten seconds, so a film that never ends fails instead of
        // hanging.
        int frames = 0;
        while (film.IsInActionMode() && frames < 600) Frames(), ++frames;
        return static_cast<float>(frames) / 60;
    };
    EXPECT_NEAR(secondsOf(SpecialActionType::Tornado, true), 3.3f, 0.05f);
    EXPECT_TRUE(opponent.IsActionFinished()) << "nobody disturbs it";
    EXPECT_NEAR(secondsOf(SpecialActionType::Tornado, false), 2, 0.05f);
}
