#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/canvas/dropdown.h"
#include "engine/canvas/input_field.h"
#include "engine/canvas/toggle.h"
#include "engine/scene/template.h"
#include "game/career/events/event_challenge.h"
#include "game/tools/makers/event_generator.h"
#include "game/tools/makers/milestone_rows.h"

namespace korvanta {

// A line to type the id of a player or a team, and where it goes.
template <class Record> struct IdInput {
    Ref<InputField> input;
    std::string Record::*field;
    bool isRequired;
    bool (*isKnown)(std::string_view id);
    const char* problem;
};

// A line to type a whole number, and where it goes.
struct NumberInput {
    Ref<InputField> input;
    std::int32_t EventDataDefinition::*field;
    std::int32_t whenEmpty;
    std::int32_t least = INT32_MIN;
};

// A page that makes the definition of one kind of event. Its text goes to `inpData`, its row for art/catalog/events.tsv to
// the clipboard.
class EventDataPanel : public Component {
public:
    static void Describe(Fields<EventDataPanel>& f);
    void OnStart() override { txtError->Owner().SetActive(false); }
    void GoBack() { eventChallengesPanelsSwap->ShowPanel("PnlHome"); }

    Ref<Label> txtError;   // how it went: green or red
    Ref<InputField> inpData;
    Ref<EventChallengesPanelsSwap> eventChallengesPanelsSwap;

protected:
    virtual KrvEventType Kind() const { return {}; }
    bool Say(const char* problem);   // none: it went well. Answers whether it did.
    void Give(const EventDataDefinition& definition);
    bool TakeNumber(const NumberInput& from, EventDataDefinition& definition) {
        return TakeNumber(*from.input, definition.*from.field, from.whenEmpty, from.least);
    }
    bool TakeNumber(const InputField& input, std::int32_t& number, std::int32_t whenEmpty, std::int32_t least);
    template <class Record> bool TakeIds(const std::vector<IdInput<Record>>& from, Record& record);
};

class PanelPenaltyEventData final : public EventDataPanel {
public:
    static void Describe(Fields<PanelPenaltyEventData>& f);
    void Generate();

    Ref<InputField> inpGoalkeeper, inpPlayer, inpGoals;

protected:
    KrvEventType Kind() const override { return KrvEventType::EvnShooterPenaltyChallenge; }
};

class PanelMatchEventData final : public EventDataPanel {
public:
    static void Describe(Fields<PanelMatchEventData>& f);
    void Generate();

    Ref<InputField> inpRivalTeam, inpUserTeam;

protected:
    KrvEventType Kind() const override { return KrvEventType::EvnClassicMatch7vs7; }
};

// A season: what it costs to play, and its milestones in their order. Milestones are added and changed, never taken out;
// loading a definition replaces them all.
class PanelByStepsEventData : public EventDataPanel {
public:
    static void Describe(Fields<PanelByStepsEventData>& f);
    void OnStart() override;

    void Generate();
    void LoadData();
    void AddMilestone() { UpdateMilestone(nullptr); }
    void SaveData();   // the chosen milestone
    void EditMilestone(MilestoneRow& row);
    const std::vector<EventMilestone>& Milestones() const { return milestones; }

    Ref<InputField> inpEnergies, inpRecoverTime, inpOpportunities, inpEventIdLock;
    Ref<Toggle> tglMainTier;
    Ref<Dropdown> drpLocations, drpRewards;
    Ref<InputField> inpRewardAmount, inpGoals;
    Ref<Object> contents;                    // holds the milestones' rows
    std::shared_ptr<Template> rowTemplate;   // with a MilestoneRow

protected:
    virtual std::vector<NumberInput> Numbers() const;
    virtual std::vector<IdInput<EventMilestone>> Ids() const { return {}; }
    virtual bool TakeOwn(EventDataDefinition&) { return true; }
    virtual void ShowOwn(const EventDataDefinition&) {}

private:
    void UpdateMilestone(MilestoneRow* row);
    void AddRow(const EventMilestone& milestone);

    std::vector<EventMilestone> milestones;
    std::vector<Ref<MilestoneRow>> milestoneObjs;   // in the same order
    Ref<MilestoneRow> editingMilestone;
};

class PanelPenaltyByStepsEventData final : public PanelByStepsEventData {
public:
    static void Describe(Fields<PanelPenaltyByStepsEventData>& f);
    Ref<InputField> inpStartLevel, inpEndLevel, inpGoalkeeperId, inpPlayerId;

protected:
    KrvEventType Kind() const override { return KrvEventType::EvnShooterPenaltyMilestonesChallenge; }
    std::vector<NumberInput> Numbers() const override;
    std::vector<IdInput<EventMilestone>> Ids() const override;
};

class PanelMatchByStepsEventData final : public PanelByStepsEventData {
public:
    static void Describe(Fields<PanelMatchByStepsEventData>& f);
    Ref<InputField> inpStartLevel, inpEndLevel, inpScore, inpTeamA, inpTeamB;

protected:
    KrvEventType Kind() const override { return KrvEventType::EvnMatchMilestonesChallenge; }
    std::vector<NumberInput> Numbers() const override;
    std::vector<IdInput<EventMilestone>> Ids() const override;
};

class PanelShootOnTargetsByStepsEventData final : public PanelByStepsEventData {
public:
    static void Describe(Fields<PanelShootOnTargetsByStepsEventData>& f);
    Ref<InputField> inpDifficulty;   // 1, the easiest, to 6
    Ref<InputField> inpMinScore, inpMaxScore, inpPlayerId;

protected:
    KrvEventType Kind() const override { return KrvEventType::EvnShootOnTargetMilestonesChallenge; }
    std::vector<NumberInput> Numbers() const override;
    std::vector<IdInput<EventMilestone>> Ids() const override;
    bool TakeOwn(EventDataDefinition& definition) override;
    void ShowOwn(const EventDataDefinition& definition) override;
};

}   // namespace korvanta
