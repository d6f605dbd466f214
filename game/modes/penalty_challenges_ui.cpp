#include "game/modes/penalty_challenges_ui.h"

#include "engine/scene/value_types.h"

namespace korvanta {

void PenaltyChallengesUI::Describe(Fields<PenaltyChallengesUI>& f) {
    using P = PenaltyChallengesUI;
    f("shoots", &P::shoots).Required();
    f("ballHolder", &P::ballHolder), f("ball", &P::ball), f("crossRed", &P::crossRed);
    f("free", &P::free), f("scored", &P::scored), f("missed", &P::missed);
}

void PenaltyChallengesUI::Reset() {
    goalsNum = missesNum = 0;
    for (const auto& shot : shoots) {
        shot->SetSprite(ballHolder);
        shot->SetColor(free);
    }
}

void PenaltyChallengesUI::SetShots(int amount) {
    for (std::size_t i = 0; i < shoots.size(); ++i) shoots[i]->Owner().SetActive(static_cast<int>(i) < amount);
}

void PenaltyChallengesUI::SetGoalOrMiss(bool wasGoal) {
    const auto next = static_cast<std::size_t>(goalsNum + missesNum);
    if (next >= shoots.size()) return;
    shoots[next]->SetSprite(wasGoal ? ball : crossRed);
    shoots[next]->SetColor(wasGoal ? scored : missed);
    ++(wasGoal ? goalsNum : missesNum);
}

}   // namespace korvanta
