#pragma once
#include <memory>

#include "engine/canvas/canvas.h"
#include "engine/canvas/image.h"
#include "engine/canvas/slider.h"
#include "game/ui/countdown_pace.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_button.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

class LevelMissionEntry;
class MissionProgressData;

// One mission of the day, or the challenge: what to do, what it brings, how far it is, and the way to claim it.
class MissionItem final : public Component {
public:
    static constexpr const char* IN_PROGRESS_LAYOUT = "MissionProgress";
    static constexpr const char* TO_CLAIM_LAYOUT = "MissionToClaim";
    static constexpr const char* DONE_LAYOUT = "MissionDone";
    static constexpr const char* EMPTY_LAYOUT = "Empty";
    static void Describe(Fields<MissionItem>& f);
    void OnFrame() override;

    void InitWithDailyMission(std::shared_ptr<MissionProgressData> record, bool onPause);
    void InitWithChallenge(std::shared_ptr<MissionProgressData> record, bool onPause);   // none: all of this level are done
    void OnClaimButtonDown();
    Callback<> OnClaimCallback;

    Ref<NorlUIMeshText> missionTitleText, missionDescText, rewardMPAmountText, rewardXPAmountText, progressValueText;
    Ref<ProgressBar> progressBar;
    Ref<NorlUILayout> norlUILayout;
    Ref<NorlUIButton> claimButton;
    Ref<Image> icon;
    Ref<CanvasGroup> words;   // pale when it is done
    Ref<Object> nextLevel;    // of the club brings new ones

private:
    void Init(const std::shared_ptr<MissionProgressData>& record, bool onPause);
    void ShowState();

    std::shared_ptr<MissionProgressData> missionProgressData;
    bool updateEnabled = false, wasComplete = false, isOnPause = false;
    CountdownPace pace;
};

}   // namespace korvanta
