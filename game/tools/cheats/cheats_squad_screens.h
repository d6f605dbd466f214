#pragma once
#include <memory>
#include <vector>

#include "engine/canvas/image.h"
#include "game/core/pool.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

class NorlUIButton;
class PlayerDataProps;

// A card by its player's name, to be chosen.
class PlayerListElement final : public Component {
public:
    using Card = std::shared_ptr<PlayerDataProps>;
    static void Describe(Fields<PlayerListElement>& f);

    void Init(Card card, Callback<Card> onClick);

    Ref<NorlUIMeshText> idText;
    Ref<NorlUIButton> replaceButton;

private:
    void OnClickButton() { OnClickCallback(playerData); }

    Card playerData;
    Callback<Card> OnClickCallback;
};

// Everybody whom the squad lacks, or whom it has.
class CheatsPlayerList final : public Component {
public:
    using Card = PlayerListElement::Card;
    static void Describe(Fields<CheatsPlayerList>& f);
    void OnDisable() override { Clean(); }

    void ListPlayersToAdd();
    void ListPlayersToRemove();

    Ref<Object> content;

private:
    void AddPlayer(Card card);
    void RemovePlayer(Card card);
    void AddItem(const Card& card, void (CheatsPlayerList::*onClick)(Card));
    void SaveAndClose();
    void Close() { Owner().SetActive(false); }
    void Clean() { ReturnToPool(items); }

    std::vector<Ref<PooledObject>> items;
};

// One condition of a card. A touch changes it.
class CheatChangeStatusElement final : public Component {
public:
    static void Describe(Fields<CheatChangeStatusElement>& f);
    void UpdateData(bool isGood, const std::string& data);

    Ref<NorlUIMeshText> dataText;
    Ref<Image> background;
    Ref<NorlUIButton> toggleButton;
    Color enabledColor, disabledColor;
};

// A card of the squad with all that may keep its player from playing.
class CheatPlayerStatus final : public Component {
public:
    static void Describe(Fields<CheatPlayerStatus>& f);
    void Init(std::shared_ptr<PlayerDataProps> card);

    // On the card shown
    void ToggleStamina();
    void ToggleInjury();   // the next kind; after the last one he is well
    void ToggleSuspension();
    void ToggleWorkingOut();

    Ref<NorlUIMeshText> playerNameText;
    Ref<Image> portraitImage;
    Ref<CheatChangeStatusElement> staminaElement, injuryElement, suspensionElement, workingOuElement;

private:
    void Refresh();
    std::shared_ptr<PlayerDataProps> playerDataProps;
};

class CheatUserPlayerList final : public Component {
public:
    static void Describe(Fields<CheatUserPlayerList>& f);
    void OnEnable() override;
    void OnDisable() override { ReturnToPool(elementsList); }

    Ref<Object> content;

private:
    void OnCloseClicked();
    std::vector<Ref<PooledObject>> elementsList;
};

// The developers' way to change the squad, over the team screen.
class CheatsTeamScreen final : public Component {
public:
    static constexpr const char* GUIName = "CHEATS_TeamScreen";
    static void Describe(Fields<CheatsTeamScreen>& f);
    static void RefreshPortraits();   // of the team screen

    Ref<CheatsPlayerList> playerList;
    Ref<Object> userPlayerList;

private:
    void ShowPlayersToAdd();
    void ShowPlayersToRemove();
    void ShowUserPlayers() { userPlayerList->SetActive(true); }
    void Close();
};

}   // namespace korvanta
