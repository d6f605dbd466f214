/*
 * Shows a series of penalties as a row of icons and counts its goals and misses. The two counts
 * together give the next icon to fill, so Reset has to clear both before a new series.
 */
#include "game/modes/penalty_challenges_ui.h"

#include "engine/scene/value_types.h"
#include "game/career/events/event_challenge_manager.h"

namespace korvanta {

void PenaltyChallengesUI::Describe(Fields<PenaltyChallengesUI>& f) {
    using P = PenaltyChallengesUI;
    f("shoots", &P::shoots).Required();
    f("ballHolder", &P::ballHolder), f("ball", &P::ball), f("crossRed", &P::crossRed);
    f("free", &P::free), f("scored", &P::scored), f("missed", &P::missed);
}

void PenaltyChallengesUI::Reset() {
    goalsNum = missesNum = 0;
    const auto event = Ask(&EventChallengeManager::currentOpenedEvent);
    // Without an event all icons are shown. An event with milestones shows the kicks that one
    // energy buys, any other the goals it takes to win.
    const int places = !event                   ? static_cast<int>(shoots.size())
                       : event->HasMilestones() ? event->definition.oportunitiesPerEnergy
                                                : event->definition.complete;
    for (std::size_t i = 0; i < shoots.size(); ++i) {
        shoots[i]->Owner().SetActive(static_cast<int>(i) < places);
        shoots[i]->SetSprite(ballHolder);
        shoots[i]->SetColor(free);
    }
}

void PenaltyChallengesUI::SetGoalOrMiss(bool wasGoal) {
    const auto next = static_cast<std::size_t>(goalsNum + missesNum);
    if (next >= shoots.size()) return;
    shoots[next]->SetSprite(wasGoal ? ball : crossRed);
    shoots[next]->SetColor(wasGoal ? scored : missed);
    // The conditional yields the counter itself, not a copy, so the increment lands on the right
    // one.
    ++(wasGoal ? goalsNum : missesNum);
}

}   // namespace korvanta
