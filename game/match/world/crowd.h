#pragma once
#include "engine/scene/component.h"
#include "game/core/engine.h"

namespace korvanta {

struct EvnGoal;
struct EvnGoalKeeperBallCatched;
struct EvnGoalKeeperBallParried;

// Those around the pitch: a goal lets them jump up, whoever scored it, and a save lets them clap.
class Crowd final : public Component {
public:
    static constexpr float kJoySeconds = 7;

    static void Describe(Fields<Crowd>&) {}
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    void OnGoal(const EvnGoal& event);
    void OnSave(const EvnGoalKeeperBallCatched& event);
    void OnParry(const EvnGoalKeeperBallParried& event);
    float joy = 0;   // seconds that are left of it
};

}   // namespace korvanta
