#pragma once
#include <memory>
#include <vector>

#include "game/squad/cards/player_level_ui.h"
#include "game/squad/cards/player_portrait.h"
#include "game/squad/development/filters_screen.h"
#include "game/squad/development/sacrifice.h"
#include "game/squad/development/stat_text.h"
#include "game/ui/norl_ui_button.h"
#include "game/ui/norl_ui_msg_box.h"

namespace korvanta {

// A size of the club's cans of experience: a touch puts one into a slot.
class CannedXpItem final : public Component {
public:
    static void Describe(Fields<CannedXpItem>& f);
    void Init(int newCanIndex, int amount);   // 0: another one says how many there are

    Ref<Button> button;
    Ref<NorlUIMeshText> xpText, cansAmountText;
    int canIndex = 0;
};

// Where a player is upgraded and evolves: cards of the reserve and cans go into the slots, by a drag upwards or a touch.
class UpgradeCharacterPanel final : public Component, public DragHandler {
public:
    static void Describe(Fields<UpgradeCharacterPanel>& f);
    void OnDisable() override { ReturnPoolObjects(); }

    void Init(std::shared_ptr<PlayerDataProps> newTarget);
    void OnUpgradeClick();

    bool TakesDrag(const PointerEvent& event) const override;
    void OnDragBegin(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnDragEnd(PointerEvent& event) override;

    Ref<PlayerPortraitElement> playerToUpgradePortrait;
    Ref<PlayerLevelUI> levelBar;
    std::vector<Ref<StatText>> stats;   // as on the character screen
    std::vector<Ref<Object>> upgradeSlots;
    std::vector<Ref<NorlUIButton>> removeButtons;    // one for each slot
    Ref<Object> portraitsParent;                     // what can be given up
    Ref<Object> upgradeZoneGO, maxPlayerBlockerGO;   // the second for a player who can grow no further
    Ref<NorlUIButton> upgradeButton;
    Ref<NorlUIMeshText> upgradeText;
    Ref<FilterButtons> filters;
    Callback<> OnUpgrade;   // he has grown

private:
    struct Slot {
        Ref<Object> element;   // a portrait or a can
        std::shared_ptr<PlayerDataProps> card;
        int can = -1;
    };
    void LoadList();
    void LoadCans();
    void RefreshFilters();
    void ReturnPoolObjects();
    void Place(Object& element);   // into the first free slot, if it fits
    void ClearSlot(std::size_t index);
    Sacrifice GetSacrifice() const;
    void UpdateSacrificeResults();
    void AskAboutHigherOnes();
    void TryUpgrade();
    void TryEvolve();
    void Grown();

    std::shared_ptr<PlayerDataProps> target;
    std::vector<Ref<Object>> elements;
    std::array<Slot, 4> slots;
    Ref<Object> dragged;
    Vec3 dragOffset{0};
};

}   // namespace korvanta
