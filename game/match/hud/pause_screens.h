#pragma once
#include <vector>

#include "game/ui/norl_ui_screen.h"
#include "game/ui/popups/norl_ui_msg_box.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_button.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

class MatchMissionItem;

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

// Whole matches, with the missions of their place on the career map
class PauseScreenClassicMatch final : public PauseScreenBase {
public:
    static void Describe(Fields<PauseScreenClassicMatch>& f);

protected:
    void InitCommon() override;

private:
    void ListMissions();

    Ref<NorlUIButton> inputTypeButton;
    std::vector<Ref<MatchMissionItem>> matchItemsList;   // rows for as many as a match can have
};

// Any play of an event; a whole match has a line-up to change.
class PauseScreenEvent final : public PauseScreenBase {
public:
    static void Describe(Fields<PauseScreenEvent>& f);

protected:
    void InitCommon() override;

private:
    Ref<NorlUILayout> layout;   // "EventMatch" or "Event"
};

class PauseScreenMiniGame final : public PauseScreenBase {
public:
    static void Describe(Fields<PauseScreenMiniGame>& f);

protected:
    void InitCommon() override;

private:
    Ref<NorlUIMeshText> scorePoints;   // now, and what wins the star
    Ref<Image> corner;                 // in the colour of stars once it is won
};

}   // namespace korvanta
