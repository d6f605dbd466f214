#include "engine/base/seam.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/states/states.h"
#include "game/match/hud/scoreboard.h"

// Open play.
namespace korvanta {

namespace {

class MS_Playing final : public KrvActionTask {
public:
    static void Describe(Fields<MS_Playing>&) {}
    MatchStateType GetStateType() const override { return MatchStateType::Playing; }
    void OnExecute() override {
        Register();
        Tell(&Scoreboard::UnPauseTimer);
        SEAM("lets the human play");
    }
};

}   // namespace

void RegisterPlayStates() { GraphTasks::Register<MS_Playing>(); }

}   // namespace korvanta
