#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/canvas/button.h"
#include "engine/canvas/input_field.h"
#include "engine/canvas/label.h"
#include "engine/canvas/toggle.h"
#include "engine/scene/template.h"
#include "game/data/login/profile_sections.h"
#include "game/ui/norl_ui_screen.h"

namespace korvanta {

class UserDataContainer;
class UserDataInfo;

// Fetches a player's profile from the server by his social id, to look at, to change and to send back.
class UserDataFormManager final : public Component {
public:
    static void Describe(Fields<UserDataFormManager>& f);
    void OnStart() override;

    void GetUserBySocialId();
    void UpdateUserDataContainer();
    void OpenTeamPlayers();
    void ShowResult(const std::string& text);
    void HideResult() { resultGO->SetActive(false); }
    void Clear();

    Ref<InputField> socialIdText;
    Ref<Label> userDataText;   // why the last fetch failed
    Ref<Object> resultGO;
    Ref<Label> resultText;
    Ref<Button> updateButton;
    Ref<InputField> userIdText, userNameText, playerLevelText, absXPText, gemsText, skulliesText;
    Ref<Label> revisionText;
    Ref<InputField> trophiesText, starsText, energyDrinksText;
    Ref<Label> lastChargeText, xpCansText;
    Ref<Toggle> isCheaterToggle;

private:
    struct Number;
    std::vector<Number> Numbers() const;
    void OnUserDataContainerRes(bool res, const std::string& error, std::shared_ptr<UserDataContainer> userDataContainer);
    void Show();
    void OnSignedIn(bool res, const std::string& answer);
    void OnUpdated(bool res, bool revisionMatches);
    void EndUpdate(const std::string& problem);

    std::shared_ptr<UserDataContainer> currentUserDataContainer;   // as fetched
    std::shared_ptr<UserDataContainer> sent;                       // on its way back
    std::int64_t sentFor = 0;                                      // the user
    bool isForAnother = false;                                     // social id than it came from
    ProfileSections profile;
};

// The squad of the profile that was fetched.
class UserDataInspectorTeamPlayers final : public NorlUIScreen {
public:
    static constexpr const char* GUIName = "UserDataInspectorTeamPlayers";
    static void Describe(Fields<UserDataInspectorTeamPlayers>& f);

    void AddPlayers(std::shared_ptr<UserDataTeamPlayers> udTeamPlayers);
    void AddPlayer();
    void RemovePlayer(const std::string& playerId);
    void ClearPlayerList();

    Ref<Object> playerContainer;
    std::shared_ptr<Template> rowTemplate;   // with a PlayerItemInspector
    Ref<InputField> newPlayerId;

private:
    std::shared_ptr<UserDataTeamPlayers> userDataTeamPlayers;   // the form's own
    std::vector<Ref<Object>> listOfPlayersGO;
};

class PlayerItemInspector final : public Component {
public:
    static void Describe(Fields<PlayerItemInspector>& f);
    void RemovePlayer();

    Ref<Label> playerId, playerAbsLevel, playerAbsXP;
};

}   // namespace korvanta
