#pragma once
#include "game/ui/norl_ui_button.h"
#include "game/ui/norl_ui_mesh_text.h"
#include "game/ui/norl_ui_msg_box.h"
#include "game/ui/norl_ui_screen.h"

namespace korvanta {

// The match stands still: the player goes on, reads the help, looks at missions and line-up, or leaves. Which of these
// there are is up to the screen's buttons. Lessons have this one, other matches one that shows more.
class PauseScreenBase : public NorlUIScreen {
public:
    static void Describe(Fields<PauseScreenBase>& f);

    bool TryToClosePanels();   // the one that was opened from here; false when there is none

protected:
    void InitCommon() override;

private:
    void OnCloseButton();
    void OnHowToPlayClick();
    void OnMissionsClick();
    void OnSwitchPlayerClick();
    void OnAbandonMatch();
    void OnConfirmPopupClose(NorlUIMsgBox*, MsgBoxResult result);
};

// Whole matches
class PauseScreenClassicMatch final : public PauseScreenBase {
public:
    static void Describe(Fields<PauseScreenClassicMatch>& f);

protected:
    void InitCommon() override;

private:
    Ref<NorlUIButton> inputTypeButton;
};

class PauseScreenMiniGame final : public PauseScreenBase {
public:
    static void Describe(Fields<PauseScreenMiniGame>& f);

protected:
    void InitCommon() override;

private:
    Ref<NorlUIMeshText> scorePoints;   // now, and what wins the star
};

}   // namespace korvanta
