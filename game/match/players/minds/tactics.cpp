/*
 * Sets a side's strategy and decides who presses the opponent with the ball. The strategy steps
 * store a value in the team, and ShouldApplyPressing reads it back when somebody else is already
 * the chaser. That chaser is kept in the team too, so the players of a side, asked one after
 * another, see each other's choice. The question is thus more than a look: a yes may name the
 * asker as the new chaser.
 */
#include <cmath>

#include "game/match/hud/scoreboard.h"
#include "game/match/players/minds/mind_task.h"
#include "game/match/players/player_logic_helper.h"
#include "game/match/world/field.h"
#include "game/squad/cards/team_data.h"
#include "game/squad/cards/team_master_list.h"

// How a side plays: what it makes of the score, and who goes after an opponent with the ball.
namespace korvanta {

namespace {

// The strategy is fixed by the type, so each task below needs no parameter; both Winning ones set
// Normal.
template <TeamStrategy strategy> class SetStrategy : public MindStep {
    bool Decide() final {
        Side().SetStrategy(strategy);
        return true;
    }
};
class TT_SetStrategyDefensiveLosing final : public SetStrategy<TeamStrategy::Pressing> {};
class TT_SetStrategyDefensiveWinning final : public SetStrategy<TeamStrategy::Normal> {};
class TT_SetStrategyOffensiveLosing final : public SetStrategy<TeamStrategy::KickToGoal> {};
class TT_SetStrategyOffensiveWinning final : public SetStrategy<TeamStrategy::Normal> {};

// A draw is enough for all but those who came to attack.
class WinningMatch final : public MindQuestion {
    bool OnCheck() override {
        // Without a scoreboard the side counts as winning.
        if (!Scoreboard::IsReady()) return true;
        const auto& line = Side().GetTeamData();
        const auto row = line ? TeamMasterList::Instance().GetEntryById(line->teamId) : nullptr;
        const int ahead = Scoreboard::Instance()->GetTeam1Score() - Scoreboard::Instance()->GetTeam2Score();
        const int lead = Side().GetTeamSide() == TeamSide::Team1 ? ahead : -ahead;
        // At 1:2, `ahead` is -1 and Team2 leads by 1. At 1:1 an offensive side gets a no; the
        // others, and a side without an entry in the list, get a yes.
        return row && row->AlignmentType == AlignmentType::Offensive ? lead > 0 : lead >= 0;
    }
};

// One man goes after the holder, others only when the side presses or he comes near.
class ShouldApplyPressing final : public MindQuestion {
    static constexpr float Threshold = 0.75f;   // of a half: the rest lies too deep in theirs

    bool OnCheck() override {
        PlayerLogic* holder = Ball::Instance()->GetBallPlayerOwner();
        if (!holder || IsFarFromHisPlace() || holder->MayUseHands()) return false;
        PlayerLogic* chaser = Side().GetChaserToOpponent();
        if (PlayerLogicHelper::GetClosestPlayerInFrontOfPlayerOtherTeam(*holder) == &Me()) {
            if (chaser == &Me()) return true;
            // He takes over only when he is strictly quicker; on a tie the present chaser stays.
            if (chaser && Me().IABehaviour().GetTimeToReachBall() >= chaser->IABehaviour().GetTimeToReachBall()) return false;
            return GoAfter(*holder);
        }
        // Past this line the chaser is nobody or himself.
        if (chaser && chaser != &Me()) return Side().GetTeamStrategy() == TeamStrategy::Pressing;
        if (DistanceToBall() < 10 || Side().GetClosestPlayerToBall() == &Me()) return GoAfter(*holder);
        const float border = Field::Instance()->GetLength() * 0.5f * Threshold;
        // On 100 m the border is 37.5: Team2 presses while the ball's z is below 37.5, the other
        // side while it is above -37.5. This yes names no new chaser.
        return Me().GetTeamSide() == TeamSide::Team2 ? Ball::Instance()->Position().z < border : Ball::Instance()->Position().z > -border;
    }

    bool GoAfter(PlayerLogic& holder) const {
        Side().SetChaserToOpponent(&Me(), &holder);
        return true;
    }
    bool IsFarFromHisPlace() const {
        const Field& field = *Field::Instance();
        const Vec3 way =
            Me().Position() - KickOffLayout(Side()).GetPlayerPosition(Me().GetPlayerIndex(), true).GetWorldPosition(Me().GetTeamSide());
        // Both ways at once: on 60 m by 100 m, more than 12 m across and more than 70 m along.
        return std::abs(way.x) > 0.2f * field.GetWidth() && std::abs(way.z) > 0.7f * field.GetLength();
    }
};

}   // namespace

void RegisterTactics() {
    RegisterTasks<TT_SetStrategyDefensiveLosing, TT_SetStrategyDefensiveWinning, TT_SetStrategyOffensiveLosing,
                  TT_SetStrategyOffensiveWinning, WinningMatch, ShouldApplyPressing>();
}

}   // namespace korvanta
