#pragma once
#include <string>

#include "game/squad/lineup/line_up_manager.h"
#include "game/ui/back_key.h"
#include "game/ui/norl_ui_screen.h"

namespace korvanta {

// The line-up while the match stands still. Places on the field change at once, substitutions at the next restart.
class SwitchPlayerPauseScreen final : public NorlUIScreen, public BackKeyTarget {
public:
    static constexpr const char* GUIName = "SwitchPlayersPauseScreen";
    static void Describe(Fields<SwitchPlayerPauseScreen>& f);

    void OnDisable() override { PutCaptainBack(); }
    bool OnBackKey() override;

    void ResetAndClose();
    void OnResetButton();
    void OnOkButton();

    Ref<LineUpManager> lineUpManager;

protected:
    void InitCommon() override;

private:
    void PutCaptainBack() const;

    std::string captain;   // unless the changes are confirmed
};

}   // namespace korvanta
