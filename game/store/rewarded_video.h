#pragma once
#include "engine/canvas/slider.h"
#include "game/ui/norl_ui_screen.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

// The film that plays for a rewarded video, over everything. Who leaves it early earns nothing.
class RewardedVideo final : public NorlUIScreen {
public:
    static constexpr const char* GUIName = "RewardedVideo";
    static void Describe(Fields<RewardedVideo>& f);
    void OnFrame() override;
    void Skip();

    Ref<ProgressBar> bar;
    Ref<NorlUIMeshText> timeText;
};

}   // namespace korvanta
