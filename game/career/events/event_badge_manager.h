#pragma once
#include "game/core/singleton.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

// The badge that says on the way to the events that some are running.
class EventBadgeManager final : public SceneSingleton<EventBadgeManager> {
public:
    static constexpr const char* BADGE_SYMBOL = "+";
    static void Describe(Fields<EventBadgeManager>& f);
    void OnStart() override;

    static int GetNewEventCount();   // started, and open to the user's level

    Ref<Object> notificationGO;
    Ref<NorlUIMeshText> notificationLabel;
};

}   // namespace korvanta
