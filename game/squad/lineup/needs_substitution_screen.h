#pragma once
#include "game/ui/popups/norl_ui_msg_box.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

// Somebody of the first seven cannot play the match that is about to begin: others take his place, the player changes the
// team himself, or all ten recover for gems.
class NeedsSubstitutionScreen final : public NorlUIMsgBox {
public:
    static constexpr const char* POPUP_NAME = "NeedSubstitutionPopup";
    static void Describe(Fields<NeedsSubstitutionScreen>& f);

    // Whether the match's team can play as it is; else it asks. Afterwards `onFit` hears when the team has become fit.
    static bool IsTeamFit(Callback<> onFit);

    void MakeAutomaticSubstitutions();
    void ToEditTeam();
    void OnRestoreAllPlayersClicked();

    Ref<NorlUIButton> automaticSubsButton, editTeamButton, restorePlayersButton;
    Ref<NorlUIButton> reserveButton;   // also to the team, where others can step in
    Ref<NorlUIMeshText> restoreCost;

private:
    void Ask(Callback<> onFit);
    void OnRestored();

    Callback<> onSubstitutionsDone;
};

}   // namespace korvanta
