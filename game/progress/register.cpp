#include "game/progress/register.h"

#include "engine/scene/component.h"
#include "game/progress/mission_notification_screen.h"

namespace korvanta {

void RegisterProgress() { ComponentType::Register<MissionNotificationScreen>(); }

}   // namespace korvanta
