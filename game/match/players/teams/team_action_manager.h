#pragma once
#include <memory>

#include "engine/base/ref.h"
#include "game/core/engine.h"
#include "game/match/vocabulary.h"

namespace korvanta {

class SpecialActionsEntry;
class Team;
struct EvnActionMeterEndAnimation;

// A side's meter of special actions: passes, tackles and catches fill it, a super kick spends it.
class TeamActionManager final : public Tracked {
public:
    explicit TeamActionManager(Team& team);

    void AddPoints(float points);
    void Reset();   // spent
    bool IsComplete() const { return isFilled; }
    bool IsCompleteAndSuperKick() const;
    const SpecialActionsEntry* GetSelectedAction() const { return currentSpecialAction.get(); }
    bool IsActionActive(SpecialActionType actionType) const;
    void UpdateActionMeter();   // each frame

private:
    void ActivateSpecialAction(const EvnActionMeterEndAnimation& event);

    Ref<Team> team;
    std::shared_ptr<const SpecialActionsEntry> currentSpecialAction;
    float actionMeterValue = 0;
    bool isFilled = false, effectActive = false;
    float accumTimeEffect = 0, effectDuration = 0;   // of real time
};

}   // namespace korvanta
