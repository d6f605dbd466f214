#pragma once
#include <string>
#include <vector>

#include "engine/canvas/dropdown.h"
#include "engine/canvas/input_field.h"
#include "game/core/singleton.h"

namespace korvanta {

// The way into the makers' catalog of looks, and which of its versions they work on. The game itself has one.
class PlayerEditorMenu final : public SceneSingleton<PlayerEditorMenu> {
public:
    static inline int CurrentPlayersVersion = 100;

    static void Describe(Fields<PlayerEditorMenu>& f);
    void OnCreate() override;

    void Show() { Owner().SetActive(true); }
    void Hide() { Owner().SetActive(false); }

    void GetPlayerCatalogVersions();
    void OnAddNewVersion();
    void UpdatePlayerCatalogVersions(bool res, const std::string& data);   // numbers between semicolons
    void OnDropdownValueChanged(int value);

    void OnAddNewPlayerClick();
    void EditPlayer();   // the one whose id is typed; without one the list opens
    void OnPlayerListClick();
    void AddPlayerJSON();

    const std::vector<int>& PlayerCatalogVersions() const { return playerCatalogVersions; }

private:
    std::vector<int> playerCatalogVersions{100};   // ascending
    Ref<InputField> txtPlayerId, txtPlayerJSON;
    Ref<Dropdown> versionsDropdown;
};

}   // namespace korvanta
