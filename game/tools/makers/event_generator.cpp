/*
 * Runs the start of the makers' event editor: it shows the loading page, asks for the table
 * versions, reads the tables one after another and then opens the home page. Each answer starts
 * the next step, and masterListIndex holds how far the reading has come. Pages are chosen by
 * object name, so the names passed to ShowPanel must match those in the scene.
 */
#include "game/tools/makers/event_generator.h"

#include "engine/scene/value_types.h"
#include "game/squad/cards/player_properties.h"
#include "game/squad/cards/team_master_list.h"

namespace korvanta {

void EventChallengesPanelsSwap::Describe(Fields<EventChallengesPanelsSwap>& f) { f("panels", &EventChallengesPanelsSwap::panels); }

void EventChallengesPanelsSwap::ShowPanel(std::string_view panelName) {
    for (const auto& panel : panels) panel->SetActive(panel->Name() == panelName);
}

// --- the start ---

void EventChallengesGeneration::Describe(Fields<EventChallengesGeneration>& f) {
    f("eventChallengesPanelsSwap", &EventChallengesGeneration::eventChallengesPanelsSwap).Required();
    f("maxMasterListToRead", &EventChallengesGeneration::maxMasterListToRead).Range(1, 2);
}

void EventChallengesGeneration::OnStart() {
    eventChallengesPanelsSwap->ShowPanel("PnlLoading");
    GameServer::Instance()->ReadMasterListVersions({this, &EventChallengesGeneration::ReadMasterListVersionsDone});
}

// The result is ignored: versions may be null here, and ReadMasterList then hands on a null
// pointer.
void EventChallengesGeneration::ReadMasterListVersionsDone(bool, std::shared_ptr<MasterListVersions> versions) {
    masterListVersions = std::move(versions);
    ReadMasterList();
}

void EventChallengesGeneration::ReadMasterList() {
    // Players come first, then teams. maxMasterListToRead must not exceed the length of this
    // array, which its range of 1 to 2 keeps.
    MasterListBase* const lists[] = {&PlayerPropertiesMasterList::Instance(), &TeamMasterList::Instance()};
    lists[masterListIndex]->ReadMasterList(masterListVersions.get(), false, {this, &EventChallengesGeneration::OnMasterListRead});
}

// A table that could not be read keeps what it has: the pages then refuse the ids that are missing.
void EventChallengesGeneration::OnMasterListRead(bool) {
    // With a maximum of 2, the first answer makes the index 1 and starts the teams; the second
    // makes it 2 and opens the home page.
    if (++masterListIndex < maxMasterListToRead) ReadMasterList();
    else eventChallengesPanelsSwap->ShowPanel("PnlHome");
}

// --- the first page ---

void EventChallengesHome::Describe(Fields<EventChallengesHome>& f) {
    using T = EventChallengesHome;
    f("eventChallengesPanelsSwap", &T::eventChallengesPanelsSwap).Required();
    f.Operation("GoToPenalties", &T::GoToPenalties);
    f.Operation("GoToMatch", &T::GoToMatch);
    f.Operation("GoToPenaltiesByStep", &T::GoToPenaltiesByStep);
    f.Operation("GoToShootOnTargetsByStep", &T::GoToShootOnTargetsByStep);
    f.Operation("GoToMatchByStep", &T::GoToMatchByStep);
}

}   // namespace korvanta
