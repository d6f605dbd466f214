/*
 * Shows milestones as rows of labels and reports a press to whoever made the row. Initialize fills
 * the labels, stores the callback and the index, and wires the button to Edit, which passes the
 * row itself on. The kinds of row differ in the labels that their Refresh adds to the shared ones.
 * A row keeps no copy of its milestone, so Refresh must be called again after a change.
 */
#include "game/tools/makers/milestone_rows.h"

#include "engine/base/enums.h"
#include "engine/base/text.h"
#include "engine/scene/value_types.h"

namespace korvanta {

void MilestoneRow::Describe(Fields<MilestoneRow>& f) {
    using T = MilestoneRow;
    f("txtLocation", &T::txtLocation).Required(), f("txtReward", &T::txtReward).Required();
    f("txtRewardAmount", &T::txtRewardAmount).Required(), f("txtComplete", &T::txtComplete).Required();
    f("btnMilestone", &T::btnMilestone).Required(), f("bg", &T::bg).Required();
}

void MilestoneRow::Initialize(int id, OnChosen onChosen, const EventMilestone& shown) {
    // Refresh is virtual, so this one call fills the labels of the derived rows too.
    Refresh(shown);
    callback = std::move(onChosen), milestoneId = id;
    // Rows alternate by index: 0 and 2 are grey, 1 and 3 cyan.
    bg->SetColor(id % 2 == 1 ? Color(0, 1, 1, 1) : Color(0.5f, 0.5f, 0.5f, 1));
    btnMilestone->SetListener({this, &MilestoneRow::Edit});
}

void MilestoneRow::Refresh(const EventMilestone& shown) {
    txtLocation->SetText(Format("Location: {0}", EnumName(shown.locationId)));
    txtReward->SetText(Format("Reward: {0}", EnumName(shown.rewardType)));
    txtRewardAmount->SetText("Reward Amount: " + shown.rewardAmount);
    txtComplete->SetText(Format("Goals: {0}", shown.complete));
}

void MilestoneEditorData::Describe(Fields<MilestoneEditorData>& f) {
    f.Base<MilestoneRow>();
    f("txtPlayer", &MilestoneEditorData::txtPlayer).Required();
    f("txtGoalkeeper", &MilestoneEditorData::txtGoalkeeper).Required();
}

// The base call fills the four shared labels; without it they would keep their old text when a
// milestone is saved.
void MilestoneEditorData::Refresh(const EventMilestone& shown) {
    MilestoneRow::Refresh(shown);
    txtPlayer->SetText("Player: " + shown.playerId);
    txtGoalkeeper->SetText("Goalkeeper: " + shown.goalkeeperId);
}

void MatchMilestoneEditorData::Describe(Fields<MatchMilestoneEditorData>& f) {
    f.Base<MilestoneRow>();
    f("txtTeamA", &MatchMilestoneEditorData::txtTeamA).Required();
    f("txtTeamB", &MatchMilestoneEditorData::txtTeamB).Required();
}

void MatchMilestoneEditorData::Refresh(const EventMilestone& shown) {
    MilestoneRow::Refresh(shown);
    txtTeamA->SetText("Team Player: " + shown.teamA);
    txtTeamB->SetText("Team Rival: " + shown.teamB);
}

void ShootOnTargetsMilestoneEditorData::Describe(Fields<ShootOnTargetsMilestoneEditorData>& f) {
    f.Base<MilestoneRow>();
    f("txtPlayer", &ShootOnTargetsMilestoneEditorData::txtPlayer).Required();
}

void ShootOnTargetsMilestoneEditorData::Refresh(const EventMilestone& shown) {
    MilestoneRow::Refresh(shown);
    txtPlayer->SetText("Player: " + shown.playerId);
}

}   // namespace korvanta
