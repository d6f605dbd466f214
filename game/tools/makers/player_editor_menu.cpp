#include "game/tools/makers/player_editor_menu.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/scene/value_types.h"
#include "game/data/net/black_norl.h"
#include "game/identity/players/player_appearance.h"
#include "game/identity/players/player_catalog_records.h"
#include "game/tools/makers/player_editor.h"
#include "game/tools/makers/player_editor_popup_manager.h"
#include "game/tools/makers/popup_loading.h"
#include "game/tools/makers/popup_player_list.h"

namespace korvanta {

void PlayerEditorMenu::Describe(Fields<PlayerEditorMenu>& f) {
    using M = PlayerEditorMenu;
    f("txtPlayerId", &M::txtPlayerId).Required(), f("txtPlayerJSON", &M::txtPlayerJSON).Required();
    f("versionsDropdown", &M::versionsDropdown).Required();
    f.Operation("OnAddNewVersion", &M::OnAddNewVersion), f.Operation("OnAddNewPlayerClick", &M::OnAddNewPlayerClick);
    f.Operation("EditPlayer", &M::EditPlayer), f.Operation("OnPlayerListClick", &M::OnPlayerListClick);
    f.Operation("AddPlayerJSON", &M::AddPlayerJSON);
}

void PlayerEditorMenu::OnCreate() {
    SceneSingleton::OnCreate();
    GetPlayerCatalogVersions();
    versionsDropdown->SetOptions({});
    versionsDropdown->onValueChanged.Add(this, &PlayerEditorMenu::OnDropdownValueChanged);
}

// --- versions ---

void PlayerEditorMenu::GetPlayerCatalogVersions() {
    PopupLoading::Instance()->Show();
    BlackNorl::Instance()->GetPlayerCatalogVersions({this, &PlayerEditorMenu::UpdatePlayerCatalogVersions});
}

void PlayerEditorMenu::OnAddNewVersion() {
    PopupLoading::Instance()->Show();
    BlackNorl::Instance()->AddPlayerCatalogVersion({this, &PlayerEditorMenu::UpdatePlayerCatalogVersions});
}

void PlayerEditorMenu::UpdatePlayerCatalogVersions(bool res, const std::string& data) {
    PopupLoading::Instance()->Hide();
    if (!res) {
        Log::Error("Error updating player catalog versions");
        return PlayerEditorPopupManager::Instance()->Say("The server has refused");
    }
    Log::Info("Existing versions:{0}", data);
    playerCatalogVersions.clear();
    for (const std::string& piece : Split(data, ";", false))
        playerCatalogVersions.push_back(static_cast<int>(ParseInteger(piece).value_or(0)));
    std::ranges::sort(playerCatalogVersions);
    std::vector<std::string> names;
    for (const int version : playerCatalogVersions) names.push_back(std::to_string(version));
    versionsDropdown->SetOptions(std::move(names));
    const int last = static_cast<int>(playerCatalogVersions.size()) - 1;
    versionsDropdown->SetQuietly(std::max(last, 0));
    OnDropdownValueChanged(last);
}

void PlayerEditorMenu::OnDropdownValueChanged(int value) {
    const auto index = static_cast<std::size_t>(value);
    if (index < playerCatalogVersions.size()) CurrentPlayersVersion = playerCatalogVersions[index];
}

// --- players ---

void PlayerEditorMenu::OnAddNewPlayerClick() {
    Hide();
    PlayerEditor::Instance()->Show();
    PlayerEditor::Instance()->ClearUI();
}

void PlayerEditorMenu::EditPlayer() {
    if (txtPlayerId->GetText().empty()) return OnPlayerListClick();
    PopupLoading::Instance()->Show();
    BlackNorl::Instance()->GetPlayerData(txtPlayerId->GetText(),
                                         {this, [this](bool res, std::shared_ptr<PlayerAppearance> look) {
                                              PopupLoading::Instance()->Hide();
                                              if (!res) return PlayerEditorPopupManager::Instance()->Say("No such player");
                                              Hide();
                                              PlayerEditor::Instance()->Show();
                                              PlayerEditor::Instance()->SetPlayerData(std::move(look));
                                          }});
}

void PlayerEditorMenu::OnPlayerListClick() {
    PopupLoading::Instance()->Show();
    BlackNorl::Instance()->GetPlayerList({this, [this](bool res, const std::vector<PlayerDefShort>& list) {
                                              PopupLoading::Instance()->Hide();
                                              if (!res) {
                                                  Show();   // the editor may have hidden it
                                                  return PlayerEditorPopupManager::Instance()->Say("The list did not come");
                                              }
                                              Hide();
                                              PlayerEditor::Instance()->SetPlayerList(list);
                                              PopupPlayerList::Instance()->Show({});
                                              PopupPlayerList::Instance()->LoadPlayerList(list);
                                          }});
}

void PlayerEditorMenu::AddPlayerJSON() {
    PopupLoading::Instance()->Show();
    BlackNorl::Instance()->AddPlayerJSON(
        txtPlayerJSON->GetText(), {this, [](bool res, const std::string&) {
                                       Log::Info("AddPlayerJSON res: {0}", res ? "True" : "False");
                                       PopupLoading::Instance()->Hide();
                                       PlayerEditorPopupManager::Instance()->Say(res ? "Saved" : "Not saved: this is no player's record");
                                   }});
}

}   // namespace korvanta
