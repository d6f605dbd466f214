#pragma once
#include <memory>

#include "engine/canvas/slider.h"
#include "game/ui/flow/norl_ui_transition_pro.h"
#include "game/ui/norl_ui_screen.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

class MissionProgressData;

// The banner of a mission that has come a step further. It goes by itself.
class MissionNotificationScreen final : public NorlUIScreen {
public:
    static constexpr const char* GUIName = "MissionNotification";
    static void Describe(Fields<MissionNotificationScreen>& f);
    void OnCreate() override;

    static void Show(const std::shared_ptr<MissionProgressData>& missionData);
    static inline Callback<> onCloseEvent;   // the next one may come

    Ref<NorlUILayout> progressLayout, iconLayout;
    Ref<ProgressBar> bar;
    Ref<NorlUIMeshText> descriptionText, amountText;
    Ref<NorlUITransitionPro> transition;

protected:
    void InitCommon() override;

private:
    void ShowProgress(const MissionProgressData& mission);
    void OnTransitionEnd(const NorlUIOnTransitionEndEvent&);

    static inline std::shared_ptr<MissionProgressData> missionProgressData;
    bool doingIntro = true;
};

}   // namespace korvanta
