#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "game/career/events/event_challenge.h"
#include "game/career/vocabulary.h"
#include "game/core/singleton.h"

namespace korvanta {

class EventsEntry;
class Team;

// The timed events: which ones run, and what the player has reached in the one he has opened. That lies in the profile:
//   OpenEvent - PlayEvent - a result - EventRewardClaimed - CloseEvent
class EventChallengeManager final : public SceneSingleton<EventChallengeManager> {
public:
    using EventPtr = std::shared_ptr<EventChallenge>;
    void OnFrame() override;   // energies come back

    void LoadEvents();   // after each login
    void SortByTime();   // meanwhile: what has begun, and what is over
    const std::vector<EventPtr>& GetEvents() const { return events; }
    const std::vector<EventPtr>& GetSoonEvents() const { return soonEvents; }
    EventPtr GetEvent(std::string_view eventId) const;   // of those that run
    static EventPtr GetMainEvent(const std::vector<EventPtr>& events);
    static bool IsEventStarted(const EventsEntry& entry);
    static bool IsEventOver(const EventsEntry& entry);
    bool HasEventToAnnounce();   // asked once a day

    void OpenEvent(const std::shared_ptr<EventsEntry>& entry);   // paid for, and begun anew
    void CloseEvent();
    void HasToCloseEvent();   // one that has run out
    void PlayEvent();         // takes an energy where the event has them
    // Before a match of the club takes a fee or a try: whether all who begin can play. Else it asks, as before a cup's match,
    // and `onFit` hears when they can.
    bool IsTeamFit(const EventChallenge& event, int milestoneId, Callback<> onFit);
    void ResetEvent();

    void SetOpenedEventWon();
    void SetOpenedEventLost();
    void SetOpenedEventNotPlayed();
    void SetOpenedEventStartPlayResult();   // who leaves a play has lost it
    void CheckMilestonesCompletion();       // after a play's points were added
    void EventRewardClaimed();
    bool IsCurrentEventUpdatedThisSession() const { return currentOpenedEvent && currentOpenedEvent->result.updatedInThisSession; }
    static bool EventWasAlreadyPlayed(std::string_view eventId);
    static bool EventWasAlreadyWon(std::string_view eventId);
    bool IsFirstShootOut() const;   // the player has just begun to play, and never kicked before

    // Rivals of a season grow with its points.
    int OverrideTeamOpponentLevel() const;
    void OverrideTeamOpponentPayerLevel(const Team& team) const;
    LocationType GetCurrentLocation() const { return currentOpenEventLocation; }

    EventPtr mainEvent;
    EventPtr currentOpenedEvent;
    bool isPlaying = false;
    static bool IsPlayingEvent() { return IsAvailable() && Instance()->isPlaying; }

private:
    void LoadOpenedEvent(std::string_view eventId);
    void FollowSeason();
    bool ReachMilestones();   // with the points that there are
    void RecoverEnergies();
    void PlayChallenge();
    void PlayTargets();
    float ShareOfPoints() const;

    std::vector<EventPtr> events, soonEvents;
    LocationType currentOpenEventLocation = LocationType::Backyard;
    bool benchStepsIn = false;    // for whoever cannot play the next match: the player has said so
    bool isOpenedAgain = false;   // after a loss
};

}   // namespace korvanta
