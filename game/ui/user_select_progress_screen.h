#pragma once
#include "engine/canvas/button.h"
#include "game/data/login/user_data_manager.h"
#include "game/ui/norl_ui_screen.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/texts/text_id.h"

namespace korvanta {

// One state of the game in ten figures.
class UserDataPanel final : public Component {
public:
    static void Describe(Fields<UserDataPanel>& f);
    void SetUserData(const UserDataInfo& udInfo, const UserDataTeamPlayers& udTeamPlayers);

    Ref<NorlUIMeshText> userLevelText, gemsText, skulliesText, trophiesText;
    Ref<NorlUIMeshText> oneStarText, twoStarsText, threeStarsText, fourStarsText, fiveStarsText;   // cards of each quality
    Ref<NorlUIMeshText> medalsText;
};

// The server's and this device's state of the game side by side: the player says which one goes on. Whoever opens it
// closes it.
class UserSelectProgressScreen final : public NorlUIScreen {
public:
    static constexpr const char* GUIName = "UserSelectProgressScreen";
    static void Describe(Fields<UserSelectProgressScreen>& f);

    void SetUserDataRefs(const UserDataInfo& udInfoRemote, const UserDataTeamPlayers& udPlayersRemote, const UserDataInfo& udInfoLocal,
                         const UserDataTeamPlayers& udPlayersLocal, Callback<UserProgressSelect> cb);
    void SelectRemoteButtonDown();
    void SelectLocalButtonDown();
    void OnDisable() override { cbHidden(); }

    Ref<UserDataPanel> remoteUserData, localUserData;
    Callback<UserProgressSelect> cbSelect;   // for each confirmed choice
    Callback<> cbHidden;                     // with or without one

private:
    void Confirm(TextId question, UserProgressSelect choice);
};

// A simpler one for the same choice. The game opens the one above.
class SaveConflictScreen final : public NorlUIScreen {
public:
    static void Describe(Fields<SaveConflictScreen>& f);
    static void Show();
    static void Close();

    Ref<Button> remoteButton, localButton, latestButton;
};

}   // namespace korvanta
