/*
 * Runs two independent countdowns each frame, one for blinking and one for changing the stance.
 * OnStart gives both random lengths, so that several players don't move in step.
 */
#include "game/identity/players/player_at_home.h"

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/motion/animator.h"
#include "engine/scene/value_types.h"

namespace korvanta {

void PlayerAtHome::Describe(Fields<PlayerAtHome>& f) {
    f("animator", &PlayerAtHome::animator).Required();
    f("eyelids", &PlayerAtHome::eyelids).Required();
    f("attitudes", &PlayerAtHome::attitudes);
}

void PlayerAtHome::OnStart() {
    untilBlink = Random::Range(1.0f, 4.0f);
    untilShift = Random::Range(4.0f, 9.0f);
    if (!attitudes.empty()) animator->SetTrigger(attitudes[0]);
}

void PlayerAtHome::OnFrame() {
    constexpr float kShut = 0.13f;
    untilBlink -= Clock::Delta();
    // The eyes are shut while the countdown runs from 0 down to -0.13, and a new wait begins after
    // that.
    if (untilBlink < -kShut) untilBlink = Random::Range(2.0f, 5.0f);
    if (const bool isShut = untilBlink < 0; eyelids->IsActiveSelf() != isShut) eyelids->SetActive(isShut);

    untilShift -= Clock::Delta();
    if (untilShift > 0 || attitudes.size() < 2) return;
    untilShift = Random::Range(6.0f, 10.0f);
    // Every other change leads back to the first attitude: with three of them, for example 0, 2,
    // 0, 1, 0.
    current = current ? 0 : static_cast<std::size_t>(Random::Range(1, static_cast<int>(attitudes.size())));
    animator->SetTrigger(attitudes[current]);
}

}   // namespace korvanta
