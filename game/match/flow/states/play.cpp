#include "engine/base/seam.h"
#include "engine/graph/blackboard.h"
#include "game/core/audio_manager.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/states/states.h"
#include "game/match/hud/scoreboard.h"
#include "game/match/world/ball.h"

// What follows a goal.
namespace korvanta {

namespace {

class MS_Goal final : public KrvActionTask {
public:
    static void Describe(Fields<MS_Goal>&) {}
    MatchStateType GetStateType() const override { return MatchStateType::Goal; }
    void OnExecute() override {
        Register();
        Blackboard& board = Board();
        board.Set(SMBlackBoardIds::SubstitutionGoToKickOff, true);
        if (!board.GetBool(SMBlackBoardIds::wasPenaltyGoalOrMiss)) AudioManager::Instance()->PlaySound(SndId::Goal);
        SEAM("shows the goal's banner");
        Tell(&Scoreboard::PauseTimer);
        Ball::Instance()->SetPlayerOwner(nullptr, true);
        Ball::Instance()->DeactivateFX();
        const auto scored = static_cast<TeamSide>(board.GetInt(SMBlackBoardIds::teamSideInt));
        board.Set(SMBlackBoardIds::kickOffTeamSideInt, static_cast<int>(OtherSide(scored)));
        EndAction();
    }
};

}   // namespace

void RegisterPlayStates() { GraphTasks::Register<MS_Goal>(); }

}   // namespace korvanta
