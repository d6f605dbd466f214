#pragma once
#include "engine/motion/animator.h"
#include "game/core/engine.h"

namespace korvanta {

// The states of Controllers/Player that matter to the match bear these: it is told as they are entered and left.

// The foot meets the ball as the swing ends.
class PlayerKickNow final : public StateBehaviour {
public:
    static void Describe(Fields<PlayerKickNow>&) {}
    void OnStateExit(Animator& animator) override;
};

class PlayerTackleNow final : public StateBehaviour {
public:
    static void Describe(Fields<PlayerTackleNow>&) {}
    void OnStateExit(Animator& animator) override;
};

// Waits in another way each time.
class IdleAnimRandomSelector final : public StateBehaviour {
public:
    static void Describe(Fields<IdleAnimRandomSelector>&) {}
    void OnStateEnter(Animator& animator) override;
};

// The movement has taken the body away from its player: he follows it, so that the next one begins there.
class RelocateAtExit final : public StateBehaviour {
public:
    static void Describe(Fields<RelocateAtExit>&) {}
    void OnStateExit(Animator& animator) override;
};

void RegisterStateNotices();

}   // namespace korvanta
