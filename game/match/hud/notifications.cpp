#include "game/match/hud/notifications.h"

#include "engine/base/seam.h"

namespace korvanta {

void MatchUINotification::Describe(Fields<MatchUINotification>&) {}
void MatchUINotification::Activate(std::string_view, Color, std::string_view, Color, float) { SEAM("MatchUINotification.Activate"); }
void MatchUINotification::Hide() { SEAM("MatchUINotification.Hide"); }

void GoalUIEffect::Describe(Fields<GoalUIEffect>&) {}
void GoalUIEffect::ActivateGoalNotification(float) { SEAM("GoalUIEffect.ActivateGoalNotification"); }
void GoalUIEffect::ActivateChampionNotification(float) { SEAM("GoalUIEffect.ActivateChampionNotification"); }
void GoalUIEffect::ActivateCustomNotification(std::string_view, float) { SEAM("GoalUIEffect.ActivateCustomNotification"); }
void GoalUIEffect::Hide() { SEAM("GoalUIEffect.Hide"); }

void ScoreUIEffect::Describe(Fields<ScoreUIEffect>&) {}
void ScoreUIEffect::Show() { SEAM("ScoreUIEffect.Show"); }
void ScoreUIEffect::Hide() { SEAM("ScoreUIEffect.Hide"); }

void PlayerReferenceUI::Describe(Fields<PlayerReferenceUI>&) {}
void PlayerReferenceUI::Show() { SEAM("PlayerReferenceUI.Show"); }
void PlayerReferenceUI::Hide() { SEAM("PlayerReferenceUI.Hide"); }

}   // namespace korvanta
