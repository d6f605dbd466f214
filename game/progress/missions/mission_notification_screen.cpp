#include "game/progress/missions/mission_notification_screen.h"

#include "engine/scene/value_types.h"
#include "game/data/save/profile_records.h"
#include "game/progress/missions/mission_checker.h"
#include "game/progress/missions/mission_master_lists.h"
#include "game/progress/missions/missions_localization_manager.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

void MissionNotificationScreen::Describe(Fields<MissionNotificationScreen>& f) {
    using M = MissionNotificationScreen;
    f("progressLayout", &M::progressLayout).Required(), f("iconLayout", &M::iconLayout).Required();
    f("bar", &M::bar).Required();
    f("descriptionText", &M::descriptionText).Required(), f("amountText", &M::amountText).Required();
    f("transition", &M::transition).Required();
}

void MissionNotificationScreen::Show(const std::shared_ptr<MissionProgressData>& missionData) {
    auto* ui = NorlUIManager::IfAny();
    if (!ui) return;
    missionProgressData = missionData;
    ui->ActivateGUI({.name = GUIName});
}

void MissionNotificationScreen::OnCreate() {
    NorlUIScreen::OnCreate();
    transition->TransitionEndEvent.Add(this, &MissionNotificationScreen::OnTransitionEnd);
}

void MissionNotificationScreen::InitCommon() {
    doingIntro = true;
    if (!missionProgressData) return;
    const auto entry = MissionChecker::FindEntry(*missionProgressData);
    descriptionText->SetTags({entry ? MissionsLocalizationManager::GetMissionDescription(*entry) : ""});
    iconLayout->LoadFromLayout(missionProgressData->missionType == MissionType::MATCH_MISSION ? "MatchMission" : "Other");
    ShowProgress(*missionProgressData);
}

void MissionNotificationScreen::ShowProgress(const MissionProgressData& mission) {
    const int steps = std::max(mission.progressRequired, 1), done = std::min(mission.progress, steps);
    progressLayout->LoadFromLayout(mission.completed ? "MissionCompleted" : done == steps ? "PartiallyCompleted" : "MissionProgress");
    amountText->SetTags({done, steps});
    bar->SetValue(static_cast<float>(done) / static_cast<float>(steps));
}

void MissionNotificationScreen::OnTransitionEnd(const NorlUIOnTransitionEndEvent&) {
    if (std::exchange(doingIntro, false)) return transition->StartOutroTransition();
    NorlUIManager::Instance()->DeactivateGUI(GUIName);
    onCloseEvent();
}

}   // namespace korvanta
