/*
 * Turns what a maker types into an event definition, shown as text and copied to the clipboard as
 * a tab-separated row. Generate gathers the lines into a fresh definition and reaches Give once
 * none is refused, while Say reports the outcome. Season pages also keep milestones, with one row
 * object at the same index for each. What differs between seasons comes from Numbers, Ids, TakeOwn
 * and ShowOwn, which serve both reading the lines and filling them.
 */
#include "game/tools/makers/event_panels.h"

#include <algorithm>
#include <limits>

#include "engine/base/enums.h"
#include "engine/base/text.h"
#include "engine/device/clipboard.h"
#include "engine/scene/value_types.h"
#include "game/squad/ball_master_list.h"
#include "game/squad/cards/player_properties.h"
#include "game/squad/cards/team_master_list.h"

namespace korvanta {

namespace {

bool IsPlayer(std::string_view id) { return PlayerPropertiesMasterList::Instance().GetEntryById(id) != nullptr; }
bool IsTeam(std::string_view id) { return TeamMasterList::Instance().GetEntryById(id) != nullptr; }
// While the table stays empty, each call tries the read again.
bool IsBall(std::string_view id) {
    auto& balls = BallMasterList::Instance();
    if (balls.Entries().empty()) balls.ReadMasterList(nullptr, true, {});   // the scene begins with players and teams alone
    return balls.GetEntryById(id) != nullptr;
}

// Players and balls are won by their ids, all else by its amount.
bool IsThere(const EventMilestone& prize) {
    if (prize.rewardType == PrizeItemType::PLAYER) return IsPlayer(prize.rewardAmount);
    return prize.rewardType != PrizeItemType::BALL || IsBall(prize.rewardAmount);
}

// A dropdown's value is cast straight to the enum, so name i has to belong to value i. Counting
// stops at the first number without a name: with names for 0, 1 and 2 but none for 3, the list has
// three entries.
template <class E> std::vector<std::string> NamesFromZero() {
    std::vector<std::string> names;
    for (int i = 0; !EnumName(static_cast<E>(i)).empty(); ++i) names.emplace_back(EnumName(static_cast<E>(i)));
    return names;
}

}   // namespace

// --- what all pages share ---

void EventDataPanel::Describe(Fields<EventDataPanel>& f) {
    f("txtError", &EventDataPanel::txtError).Required(), f("inpData", &EventDataPanel::inpData).Required();
    f("eventChallengesPanelsSwap", &EventDataPanel::eventChallengesPanelsSwap).Required();
    f.Operation("GoBack", &EventDataPanel::GoBack);
}

// Returns true when there is no problem, so callers can show the outcome and test it in one
// expression. OnStart hides the label, hence the activation.
bool EventDataPanel::Say(const char* problem) {
    txtError->SetText(problem ? problem : "Success!");
    txtError->SetColor(problem ? Color(1, 0, 0, 1) : Color(0, 1, 0, 1));
    txtError->Owner().SetActive(true);
    return !problem;
}

// Until somebody names it, an event is called after the rival whom it begins with.
void EventDataPanel::Give(const EventDataDefinition& definition) {
    const std::string text = definition.ToText();
    inpData->SetText(text);
    // A default milestone is used when there are no steps, as front() must not be called on an
    // empty vector.
    const EventMilestone first = definition.steps.empty() ? EventMilestone() : definition.steps.front();
    std::string id = "event";
    // The last name that is not empty wins. If goalkeeperId is gk7 and the other three are empty,
    // the row begins with gk7; with none set it begins with event.
    for (const std::string& rival : {definition.teamRival, definition.goalkeeperId, first.teamB, first.goalkeeperId})
        if (!rival.empty()) id = rival;
    Clipboard::SetText(Format("{0}\t{1}\t{2}", id, static_cast<int>(Kind()), text));
    Say(nullptr);
}

// An empty line counts as whenEmpty, and a refusal leaves number untouched. With 5 for empty and 1
// as the least, an empty line gives 5, 0 is refused and 12 is taken.
bool EventDataPanel::TakeNumber(const InputField& input, std::int32_t& number, std::int32_t whenEmpty, std::int32_t least) {
    const auto typed = input.GetText().empty() ? whenEmpty : ParseInteger(input.GetText());
    // Casting to 32 bits and comparing finds values that do not fit: 4294967297 would become 1 and
    // is refused.
    if (!typed || *typed != static_cast<std::int32_t>(*typed) || *typed < least) return Say("Número no válido");
    number = static_cast<std::int32_t>(*typed);
    return true;
}

// Of several that are wrong the last is named.
template <class Record> bool EventDataPanel::TakeIds(const std::vector<IdInput<Record>>& from, Record& record) {
    // The ids are written into the record even when one is refused, so callers drop the record on
    // false. An empty id is not looked up and passes unless it is required. Success is shown too,
    // in place of an earlier message.
    const char* problem = nullptr;
    for (const auto& one : from) {
        const std::string& id = record.*one.field = one.input->GetText();
        if (id.empty() ? one.isRequired : !one.isKnown(id)) problem = one.problem;
    }
    return Say(problem);
}

// --- a single series of penalties, a single match ---

void PanelPenaltyEventData::Describe(Fields<PanelPenaltyEventData>& f) {
    using T = PanelPenaltyEventData;
    f.Base<EventDataPanel>();
    f("inpGoalkeeper", &T::inpGoalkeeper).Required(), f("inpPlayer", &T::inpPlayer).Required(), f("inpGoals", &T::inpGoals).Required();
    f.Operation("Generate", &T::Generate);
}

void PanelPenaltyEventData::Generate() {
    using D = EventDataDefinition;
    D made;
    // The number comes first: if it is refused, TakeIds does not run and cannot put its own
    // message over the one about the number.
    if (TakeNumber(*inpGoals, made.complete, 5, 1) &&
        TakeIds<D>({{inpGoalkeeper, &D::goalkeeperId, true, IsPlayer, "Goalkeeper id no válido"},
                    {inpPlayer, &D::playerId, false, IsPlayer, "Player id no válido"}},
                   made))
        Give(made);
}

void PanelMatchEventData::Describe(Fields<PanelMatchEventData>& f) {
    using T = PanelMatchEventData;
    f.Base<EventDataPanel>();
    f("inpRivalTeam", &T::inpRivalTeam).Required(), f("inpUserTeam", &T::inpUserTeam).Required();
    f.Operation("Generate", &T::Generate);
}

void PanelMatchEventData::Generate() {
    using D = EventDataDefinition;
    D made;
    if (TakeIds<D>({{inpRivalTeam, &D::teamRival, true, IsTeam, "Rival team id no válido"},
                    {inpUserTeam, &D::teamUser, false, IsTeam, "User team id no válido"}},
                   made))
        Give(made);
}

// --- seasons ---

void PanelByStepsEventData::Describe(Fields<PanelByStepsEventData>& f) {
    using T = PanelByStepsEventData;
    f.Base<EventDataPanel>();
    f("inpEnergies", &T::inpEnergies).Required(), f("inpRecoverTime", &T::inpRecoverTime).Required();
    f("inpOpportunities", &T::inpOpportunities).Required(), f("inpEventIdLock", &T::inpEventIdLock).Required();
    f("tglMainTier", &T::tglMainTier).Required();
    f("drpLocations", &T::drpLocations).Required(), f("drpRewards", &T::drpRewards).Required();
    f("inpRewardAmount", &T::inpRewardAmount).Required(), f("inpGoals", &T::inpGoals).Required();
    f("contents", &T::contents).Required(), f("rowTemplate", &T::rowTemplate);
    f.Operation("Generate", &T::Generate);
    f.Operation("LoadData", &T::LoadData);
    f.Operation("AddMilestone", &T::AddMilestone);
    f.Operation("SaveData", &T::SaveData);
}

void PanelByStepsEventData::OnStart() {
    EventDataPanel::OnStart();
    // The options must be in enum order, since EditMilestone sets the dropdowns by enum number and
    // UpdateMilestone casts their values back.
    drpLocations->SetOptions(NamesFromZero<LocationType>());
    drpRewards->SetOptions(NamesFromZero<PrizeItemType>());
}

// One table serves both ways: Generate reads the lines into these fields and LoadData writes the
// fields back, so a number added here is handled by both.
std::vector<NumberInput> PanelByStepsEventData::Numbers() const {
    using D = EventDataDefinition;
    return {{inpEnergies, &D::energies, 4, 1},
            {inpRecoverTime, &D::energyRecoverTime, 3600, 1},
            {inpOpportunities, &D::oportunitiesPerEnergy, 5, 1}};
}

void PanelByStepsEventData::Generate() {
    EventDataDefinition made;
    for (const NumberInput& one : Numbers())
        if (!TakeNumber(one, made)) return;
    if (!TakeOwn(made)) return;
    if (milestones.empty()) return void(Say("Steps are missing!"));
    made.requirement = inpEventIdLock->GetText();
    made.isMainTier = tglMainTier->IsOn();
    made.steps = milestones;
    // Summed in 64 bits, because steps with large goals could overflow 32. Steps of 5, 3 and 2
    // give 10; a sum above 2147483647 is held at that limit.
    std::int64_t all = 0;
    for (const EventMilestone& step : milestones) all += step.complete;
    made.complete = static_cast<std::int32_t>(std::clamp<std::int64_t>(all, 0, std::numeric_limits<std::int32_t>::max()));
    Give(made);
}

// A text that is no definition leaves all as it was.
void PanelByStepsEventData::LoadData() {
    if (inpData->GetText().empty()) return;
    const auto loaded = EventDataDefinition::FromText(inpData->GetText());
    if (!Say(loaded ? nullptr : "Data no válido")) return;
    // Rows, milestones and the chosen row go together: AddRow numbers rows by the size of
    // milestones, which must start from 0 again, and SaveData must not reach a destroyed row.
    for (const auto& row : milestoneObjs) DestroyNow(row->Owner());
    milestoneObjs.clear(), milestones.clear(), editingMilestone = {};
    for (const NumberInput& one : Numbers()) one.input->SetText(Format("{0}", *loaded.*one.field));
    ShowOwn(*loaded);
    inpEventIdLock->SetText(loaded->requirement);
    tglMainTier->SetIsOn(loaded->isMainTier);
    for (const EventMilestone& step : loaded->steps) AddRow(step);
}

void PanelByStepsEventData::AddRow(const EventMilestone& milestone) {
    auto& row = *Clone(*rowTemplate, contents.Get()).Get<MilestoneRow>();
    // The row is numbered before the milestone is appended, so its number is the milestone's
    // index: with two there already, the new row gets 2.
    row.Initialize(static_cast<int>(milestones.size()), {this, &PanelByStepsEventData::EditMilestone}, milestone);
    milestones.push_back(milestone);
    milestoneObjs.emplace_back(row);
}

// Without a chosen row nothing happens. The choice stays after saving, so a second save goes to
// the same milestone.
void PanelByStepsEventData::SaveData() {
    if (editingMilestone) UpdateMilestone(editingMilestone.Get());
}

// Adds when row is null and otherwise changes that row's milestone. The new values are built
// aside, so a refusal leaves the list and its rows as they were.
void PanelByStepsEventData::UpdateMilestone(MilestoneRow* row) {
    EventMilestone made;
    if (!TakeNumber(*inpGoals, made.complete, 5, 1) || !TakeIds(Ids(), made)) return;
    made.locationId = static_cast<LocationType>(drpLocations->Value());
    made.rewardType = static_cast<PrizeItemType>(drpRewards->Value());
    made.rewardAmount = inpRewardAmount->GetText().empty() ? "1" : inpRewardAmount->GetText();
    // TakeIds has already shown success by now, so a missing reward has to replace that message.
    if (!IsThere(made)) return void(Say("Reward no válido"));
    if (!row) return AddRow(made);
    row->Refresh(made);
    // Generate reads milestones and not the rows, so both have to change together.
    milestones[row->milestoneId] = made;
}

// The reverse of UpdateMilestone: it copies the milestone into the lines, and the list keeps its
// old values until SaveData.
void PanelByStepsEventData::EditMilestone(MilestoneRow& row) {
    const EventMilestone& chosen = milestones[row.milestoneId];
    for (const auto& one : Ids()) one.input->SetText(chosen.*one.field);
    drpLocations->SetValue(static_cast<int>(chosen.locationId));
    drpRewards->SetValue(static_cast<int>(chosen.rewardType));
    inpRewardAmount->SetText(chosen.rewardAmount);
    inpGoals->SetText(Format("{0}", chosen.complete));
    editingMilestone = row;
}

static std::vector<NumberInput> With(std::vector<NumberInput> own, const std::vector<NumberInput>& shared) {
    own.insert(own.end(), shared.begin(), shared.end());
    return own;
}

void PanelPenaltyByStepsEventData::Describe(Fields<PanelPenaltyByStepsEventData>& f) {
    using T = PanelPenaltyByStepsEventData;
    f.Base<PanelByStepsEventData>();
    f("inpStartLevel", &T::inpStartLevel).Required(), f("inpEndLevel", &T::inpEndLevel).Required();
    f("inpGoalkeeperId", &T::inpGoalkeeperId).Required(), f("inpPlayerId", &T::inpPlayerId).Required();
}

// Puts the levels before the shared numbers, so the base's Generate and LoadData handle them as
// well. Empty lines give levels 1 and 30.
std::vector<NumberInput> PanelPenaltyByStepsEventData::Numbers() const {
    using D = EventDataDefinition;
    return With({{inpStartLevel, &D::goalkeeperLevelStart, 1}, {inpEndLevel, &D::goalkeeperLevelEnd, 30}},
                PanelByStepsEventData::Numbers());
}

std::vector<IdInput<EventMilestone>> PanelPenaltyByStepsEventData::Ids() const {
    using M = EventMilestone;
    return {{inpGoalkeeperId, &M::goalkeeperId, true, IsPlayer, "Goalkeeper id no válido"},
            {inpPlayerId, &M::playerId, false, IsPlayer, "Player id no válido"}};
}

void PanelMatchByStepsEventData::Describe(Fields<PanelMatchByStepsEventData>& f) {
    using T = PanelMatchByStepsEventData;
    f.Base<PanelByStepsEventData>();
    f("inpStartLevel", &T::inpStartLevel).Required(), f("inpEndLevel", &T::inpEndLevel).Required();
    f("inpScore", &T::inpScore).Required(), f("inpTeamA", &T::inpTeamA).Required(), f("inpTeamB", &T::inpTeamB).Required();
}

std::vector<NumberInput> PanelMatchByStepsEventData::Numbers() const {
    using D = EventDataDefinition;
    return With({{inpStartLevel, &D::startDifficultyLevel, 1}, {inpEndLevel, &D::endDifficultyLevel, 30}, {inpScore, &D::score, 10, 1}},
                PanelByStepsEventData::Numbers());
}

// The rival goes to teamB, which Give can name the event after; the player's own team may be left
// empty.
std::vector<IdInput<EventMilestone>> PanelMatchByStepsEventData::Ids() const {
    using M = EventMilestone;
    return {{inpTeamB, &M::teamB, true, IsTeam, "Team Rival id no válido"}, {inpTeamA, &M::teamA, false, IsTeam, "Team Player no válido"}};
}

void PanelShootOnTargetsByStepsEventData::Describe(Fields<PanelShootOnTargetsByStepsEventData>& f) {
    using T = PanelShootOnTargetsByStepsEventData;
    f.Base<PanelByStepsEventData>();
    f("inpDifficulty", &T::inpDifficulty).Required(), f("inpPlayerId", &T::inpPlayerId).Required();
    f("inpMinScore", &T::inpMinScore).Required(), f("inpMaxScore", &T::inpMaxScore).Required();
}

std::vector<NumberInput> PanelShootOnTargetsByStepsEventData::Numbers() const {
    using D = EventDataDefinition;
    return With({{inpMinScore, &D::minScore, 1}, {inpMaxScore, &D::maxScore, 1, 1}}, PanelByStepsEventData::Numbers());
}

// Steps made here name neither a rival team nor a goalkeeper, so Give calls their event just
// event.
std::vector<IdInput<EventMilestone>> PanelShootOnTargetsByStepsEventData::Ids() const {
    return {{inpPlayerId, &EventMilestone::playerId, false, IsPlayer, "Player id no válido"}};
}

// Makers count from 1 and the enum from 0: a typed 3 is stored as 2, and an empty line counts as 1
// and is stored as 0.
bool PanelShootOnTargetsByStepsEventData::TakeOwn(EventDataDefinition& definition) {
    std::int32_t number = 0;
    if (!TakeNumber(*inpDifficulty, number, 1, INT32_MIN)) return false;
    if (number >= 1 && number <= 6) definition.difficulty = static_cast<MiniGameDifficulty>(number - 1);
    return true;
}

// Adds back the 1 that TakeOwn takes off, so a stored 2 is shown as 3.
void PanelShootOnTargetsByStepsEventData::ShowOwn(const EventDataDefinition& definition) {
    inpDifficulty->SetText(Format("{0}", static_cast<int>(definition.difficulty) + 1));
}

}   // namespace korvanta
