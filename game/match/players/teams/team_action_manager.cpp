/*
 * Fills a team's action meter from points and carries out what the full meter has selected.
 * AddPoints picks the action and posts the new value; when the event for the end of the meter's
 * animation arrives, ActivateSpecialAction leaves a super kick waiting, starts a timed effect or
 * awards a penalty. UpdateActionMeter has to run each frame, since it alone counts the time of an
 * effect and drops its action afterwards.
 */
#include "game/match/players/teams/team_action_manager.h"

#include "engine/base/clock.h"
#include "engine/base/maths.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/flow/match_manager.h"
#include "game/match/players/player_logic_helper.h"
#include "game/match/players/special_actions_master_list.h"
#include "game/match/players/teams/team.h"

namespace korvanta {

TeamActionManager::TeamActionManager(Team& team) : team(team) { Listen<&TeamActionManager::ActivateSpecialAction>(*this); }

void TeamActionManager::AddPoints(float points) {
    // A full meter takes no more points and posts nothing until Reset empties it.
    if (isFilled) return;
    actionMeterValue = Clamp01(actionMeterValue + points);
    // Anything above 0.99 counts as full: 0.7 plus 0.295 gives 0.995, which fills the meter
    // although the value posted stays 0.995.
    if (actionMeterValue > 0.99f) {
        currentSpecialAction = SpecialActionsMasterList::Find(SpecialActionType::SuperShoot);
        isFilled = true;
    }
    Post(EvnActionMeterUpdate{
        .meterEffect = MeterEffect::UPDATE_VALUE, .teamSide = team->GetTeamSide(), .value = actionMeterValue, .actionIndex = 0});
}

void TeamActionManager::Reset() {
    actionMeterValue = 0;
    isFilled = false;
    Post(EvnActionMeterUpdate{.meterEffect = MeterEffect::RESET, .teamSide = team->GetTeamSide(), .value = 0, .actionIndex = 0});
}

// isFilled has to be tested as well, because Reset leaves currentSpecialAction in place.
bool TeamActionManager::IsCompleteAndSuperKick() const { return isFilled && currentSpecialAction && currentSpecialAction->isSuperKick; }

bool TeamActionManager::IsActionActive(SpecialActionType actionType) const {
    return currentSpecialAction && currentSpecialAction->actionType == actionType;
}

// The shown meter is full, of either side. A super kick stays until it is shot; all else begins now.
void TeamActionManager::ActivateSpecialAction(const EvnActionMeterEndAnimation&) {
    effectActive = false;
    if (!currentSpecialAction || currentSpecialAction->isSuperKick) return;
    actionMeterValue = 0;
    const TeamSide side = team->GetTeamSide();
    const auto type = currentSpecialAction->actionType;
    if (type == SpecialActionType::StunOpponents || type == SpecialActionType::SuperSpeed || type == SpecialActionType::GoalX2) {
        effectDuration = currentSpecialAction->timeValue;
        accumTimeEffect = 0;
        effectActive = true;
        if (type == SpecialActionType::StunOpponents) team->GetOpposingTeam()->StunAll(effectDuration);
        // With EMPTYING, value carries the length of the effect, not a filling between 0 and 1.
        return Post(
            EvnActionMeterUpdate{.meterEffect = MeterEffect::EMPTYING, .teamSide = side, .value = effectDuration, .actionIndex = 0});
    }
    // The entry is let go here, so the test below relies on the copy in type.
    currentSpecialAction = nullptr;
    if (type != SpecialActionType::Penalty) return;
    MatchManager::Instance()->SetPenaltyForTeam(FoulSentence::FoulNoCard, PlayerLogicHelper::GetBestPenaltyShooterInField(*team), nullptr);
    Post(EvnActionMeterUpdate{.meterEffect = MeterEffect::RESET, .teamSide = side, .value = 0, .actionIndex = 0});
}

void TeamActionManager::UpdateActionMeter() {
    if (!effectActive) return;
    accumTimeEffect += Clock::UnscaledDelta();
    if (accumTimeEffect > effectDuration) currentSpecialAction = nullptr;
}

}   // namespace korvanta
