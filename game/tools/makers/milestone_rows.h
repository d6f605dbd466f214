/*
 * Declares the rows that stand for milestones: a base with the shared labels and the press, and
 * one subclass for each set of further labels. The owner calls Initialize once after cloning and
 * Refresh whenever the milestone changes.
 */
#pragma once
#include "engine/canvas/button.h"
#include "engine/canvas/label.h"
#include "game/career/events/event_challenge.h"

namespace korvanta {

// One milestone in the list of the makers' event editor; pressed, it is the one to change.
class MilestoneRow : public Component {
public:
    using OnChosen = Callback<MilestoneRow&>;
    static void Describe(Fields<MilestoneRow>& f);

    // Has to run before a press can arrive, since Edit calls the callback that is stored here.
    void Initialize(int id, OnChosen onChosen, const EventMilestone& shown);
    virtual void Refresh(const EventMilestone& shown);
    void Edit() { callback(*this); }

    Ref<Label> txtLocation, txtReward, txtRewardAmount, txtComplete;
    Ref<Button> btnMilestone;
    Ref<Graphic> bg;
    // PanelByStepsEventData uses this as an index into its milestones, so it must stay equal to
    // the row's position there.
    int milestoneId = 0;   // its place in the list

private:
    OnChosen callback;
};

class MilestoneEditorData final : public MilestoneRow {   // penalties
public:
    static void Describe(Fields<MilestoneEditorData>& f);
    void Refresh(const EventMilestone& shown) override;
    Ref<Label> txtPlayer, txtGoalkeeper;
};

class MatchMilestoneEditorData final : public MilestoneRow {
public:
    static void Describe(Fields<MatchMilestoneEditorData>& f);
    void Refresh(const EventMilestone& shown) override;
    Ref<Label> txtTeamA, txtTeamB;
};

class ShootOnTargetsMilestoneEditorData final : public MilestoneRow {
public:
    static void Describe(Fields<ShootOnTargetsMilestoneEditorData>& f);
    void Refresh(const EventMilestone& shown) override;
    Ref<Label> txtPlayer;
};

}   // namespace korvanta
