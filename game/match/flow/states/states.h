#pragma once
#include "game/match/flow/match_state.h"

namespace engine {
class Blackboard;
}

namespace korvanta {

// The steps and conditions of match graphs, one function for each file of them.
void RegisterPresentationStates();
void RegisterKickOffStates();
void RegisterOpenPlay();
void RegisterGoalStates();
void RegisterReplayStates();
void RegisterRestartStates();
void RegisterFreeKickStates();
void RegisterPenaltyStates();
void RegisterSubstitutionStates();
void RegisterMatchConditions();

// The first step of a state that has nothing else to prepare.
template <class State> class OnlySetState : public State {
public:
    void OnExecute() override {
        this->Register();
        this->EndAction();
    }
};

// The people around the pitch are heard from now on, and the rain; nothing else is.
void FillWithCheers();

// What the next notice says: one line in white, by the name of its text.
void SetNotice(Blackboard& board, const std::string& title);

// A point in the mouth of the goal that a side shoots at: -1 and 1 are the posts, 1 is the bar.
Vec3 InGoalOfRivals(TeamSide shooters, float aside, float height);

}   // namespace korvanta
