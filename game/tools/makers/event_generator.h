#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/object.h"
#include "game/core/engine.h"
#include "game/data/net/game_server.h"

namespace korvanta {

// The pages of the makers' event editor, by the names of their objects. One is shown.
class EventChallengesPanelsSwap final : public Component {
public:
    static void Describe(Fields<EventChallengesPanelsSwap>& f);
    void ShowPanel(std::string_view panelName);   // any other name hides all

    std::vector<Ref<Object>> panels;
};

// Reads the tables that events are checked against, then opens the first page.
class EventChallengesGeneration final : public Component {
public:
    static void Describe(Fields<EventChallengesGeneration>& f);
    void OnStart() override;

    Ref<EventChallengesPanelsSwap> eventChallengesPanelsSwap;
    int maxMasterListToRead = 2;

private:
    void ReadMasterListVersionsDone(bool res, std::shared_ptr<MasterListVersions> masterListVersions);
    void ReadMasterList();
    void OnMasterListRead(bool res);

    std::shared_ptr<MasterListVersions> masterListVersions;   // none when the server did not answer
    int masterListIndex = 0;
};

// Which kind of event it shall be.
class EventChallengesHome final : public Component {
public:
    static void Describe(Fields<EventChallengesHome>& f);

    void GoToPenalties() { eventChallengesPanelsSwap->ShowPanel("PnlPenalties"); }
    void GoToMatch() { eventChallengesPanelsSwap->ShowPanel("PnlMatch"); }
    void GoToPenaltiesByStep() { eventChallengesPanelsSwap->ShowPanel("PnlPenaltiesBySteps"); }
    void GoToShootOnTargetsByStep() { eventChallengesPanelsSwap->ShowPanel("PnlShootOnTargetsBySteps"); }
    void GoToMatchByStep() { eventChallengesPanelsSwap->ShowPanel("PnlMatchBySteps"); }

    Ref<EventChallengesPanelsSwap> eventChallengesPanelsSwap;
};

}   // namespace korvanta
