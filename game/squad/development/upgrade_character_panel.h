#pragma once
#include <memory>
#include <vector>

#include "game/squad/cards/player_level_ui.h"
#include "game/squad/cards/player_portrait.h"
#include "game/squad/development/filters_screen.h"
#include "game/squad/development/sacrifice.h"
#include "game/squad/development/stat_text.h"
#include "game/squad/development/upgrade_slot.h"

namespace korvanta {

// Where a player is upgraded and evolves: cards of the reserve and cans go into the slots, by a drag upwards or a touch.
class UpgradeCharacterPanel final : public Component {
public:
    static void Describe(Fields<UpgradeCharacterPanel>& f);
    void OnDisable() override { ReturnPoolObjects(); }
    void OnFrame() override;

    void Init(std::shared_ptr<PlayerDataProps> newTarget);
    void OnUpgradeClick();

    bool TakesDrag(const PointerEvent& event) const;
    void OnDragBegin(PointerEvent& event);
    void OnDrag(PointerEvent& event);
    void OnDragEnd(PointerEvent& event);

    Ref<PlayerPortraitElement> playerToUpgradePortrait;
    Ref<PlayerLevelUI> levelBar;
    std::vector<Ref<StatText>> stats;   // as on the character screen
    std::vector<Ref<UpgradeSlot>> upgradeSlots;
    Ref<Object> evolved;   // beside the slots of one who evolves: what he becomes
    Ref<PlayerPortraitElement> evolvedPortrait;
    Ref<Object> evolvedNote;                         // below them: he gets worse first
    Ref<Object> portraitsParent, gap;                // what can be given up; where a lifted card has lain
    Ref<NorlUIMeshText> nothingText;                 // why there is nothing
    Ref<Object> upgradeZoneGO, maxPlayerBlockerGO;   // the second for a player who can grow no further
    Ref<NorlUIButton> upgradeButton;
    Ref<NorlUIMeshText> upgradeText, priceText;
    Ref<NorlUITransitionPro> grown;   // celebrates an upgrade
    Ref<FilterButtons> filters;
    Callback<> OnUpgrade;   // he has grown

private:
    void LoadList();
    void LoadCans();
    void RefreshFilters();
    void ReturnPoolObjects();
    bool Evolves() const;
    std::size_t Places() const;   // slots that count

    Object& Lift(Object& element);   // what is moved: of a stack of cans one
    void Place(Object& element, UpgradeSlot* slot);
    bool HelpsToEvolve(const Object& element) const;
    bool Accepts(const Object& element) const;   // else it says why
    void MoveElementToScroll(Object& element);
    void ClearSlot(UpgradeSlot& slot);
    UpgradeSlot* SlotUnder(const Object& element) const;
    UpgradeSlot* FreeSlot() const;

    Sacrifice GetSacrifice() const;
    void UpdateSacrificeResults();
    void RefreshSlots(bool isFull);
    void FitEvolved();
    void RefreshStatTexts(int newAbsLevel);
    void AskAboutHigherOnes();
    void TryUpgrade();
    void TryEvolve();
    void Grown();

    std::shared_ptr<PlayerDataProps> target;
    std::vector<Ref<Object>> elements;   // taken from pools
    std::vector<Ref<CannedXpItem>> stacks;
    Ref<Object> dragged;
    Vec3 dragOffset{0};
    Ref<Object> returning;   // flies back from where it was let go
    Vec3 returnFrom{0};
    float returnTime = 0;
};

// On the list's content, so that it hears of a drag before the list does.
class UpgradeDragAndDrop final : public Component, public DragHandler {
public:
    static void Describe(Fields<UpgradeDragAndDrop>& f);
    bool TakesDrag(const PointerEvent& event) const override { return panel->TakesDrag(event); }
    void OnDragBegin(PointerEvent& event) override { panel->OnDragBegin(event); }
    void OnDrag(PointerEvent& event) override { panel->OnDrag(event); }
    void OnDragEnd(PointerEvent& event) override { panel->OnDragEnd(event); }

    Ref<UpgradeCharacterPanel> panel;
};

}   // namespace korvanta
