#pragma once
#include <vector>

#include "game/core/singleton.h"
#include "game/match/vocabulary.h"

namespace korvanta {

class PlayerLogic;
class SpecialActionsEntry;

// The short film of the human's super kick: a camera of its own, opponents who fade, a moment that stands still.
class SpecialKickManager final : public SceneSingleton<SpecialKickManager> {
public:
    static void Describe(Fields<SpecialKickManager>&) {}
    static constexpr auto frameOrder = FrameOrder::Match;
    void OnStart() override;
    void OnFrame() override;

    bool IsInActionMode() const { return state != State::NotInActionMode; }
    void Enter(PlayerLogic& player, const SpecialActionsEntry& specialAction);
    void Exit(bool timeout);

    static float GetTimeToReachFreezePoint(SpecialActionType type);   // seconds

private:
    enum class State { NotInActionMode, WaitForFreeze, Freeze };
    void OnPlayGoesOn() { Exit(false); }

    State state = State::NotInActionMode;
    float accumTime = 0, timeToReachFreezePoint = 0;   // of real time
    std::vector<Ref<PlayerLogic>> blendedPlayers;
};

}   // namespace korvanta
