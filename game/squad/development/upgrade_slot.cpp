/*
 * Fills a stack of cans with its picture and count, and keeps one card or can in a slot, scaled to
 * the slot's width. Put hangs the element into the room, while Take just forgets and returns it,
 * so the caller has to give it a new parent. The kind is told by the component found on the
 * element, so Card and Can are null for the other kind and for an empty slot.
 */
#include "game/squad/development/upgrade_slot.h"

#include <utility>

#include "engine/base/text.h"
#include "engine/canvas/look.h"
#include "engine/canvas/size_watch.h"
#include "engine/scene/resources.h"
#include "engine/scene/value_types.h"
#include "game/data/catalog/game_constants.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_portrait.h"
#include "game/ui/texts/shown_number.h"

namespace korvanta {

// --- cans ---

void CannedXpItem::Describe(Fields<CannedXpItem>& f) {
    f("button", &CannedXpItem::button).Required();
    f("look", &CannedXpItem::look).Required();
    f("xpText", &CannedXpItem::xpText).Required();
    f("cansAmountText", &CannedXpItem::cansAmountText).Required();
}

void CannedXpItem::Init(int newCanIndex, int newAmount) {
    canIndex = newCanIndex;
    // Zero first, because ChangeStackAmount adds to what is there.
    cansAmount = 0;
    look->SetSprite(Resources::Load<Sprite>(Format("Sprites/Squad/XpCan{0}", canIndex + 1)));
    xpText->SetText(ShownNumber(GameConstants::xpCanContent.at(static_cast<std::size_t>(canIndex))));
    Owner().SetName("Can" + std::to_string(canIndex + 1));   // by which scripts know it
    Owner().SetLocalScale(Vec3(1));
    ChangeStackAmount(newAmount);
}

void CannedXpItem::ChangeStackAmount(int change) {
    cansAmount += change;
    cansAmountText->SetText(std::to_string(cansAmount));
    // From 2, a change of -1 leaves 1: the count disappears, the can stays. Another -1 hides the
    // whole item.
    cansAmountText->Owner().Parent()->SetActive(cansAmount > 1);
    Owner().SetActive(cansAmount > 0);
}

// --- slots ---

void UpgradeSlot::Describe(Fields<UpgradeSlot>& f) {
    f("room", &UpgradeSlot::room).Required();
    f("wanted", &UpgradeSlot::wanted).Required(), f("locked", &UpgradeSlot::locked).Required();
    f("needed", &UpgradeSlot::needed).Required(), f("neededQuality", &UpgradeSlot::neededQuality).Required();
    f("removeButton", &UpgradeSlot::removeButton).Required();
}

void UpgradeSlot::Put(Object& newElement) {
    element = newElement;
    newElement.SetParent(room.Get());
    Rect& rect = *newElement.Get<Rect>();
    rect.SetAnchor({});
    rect.SetAnchoredPosition(Vec2(0));
    SizeWatch::Follow(*room->Get<Rect>(), {this, &UpgradeSlot::FitElement});
    newElement.SetLocalEuler(Vec3(0));
    removeButton->Owner().SetActive(true);
}

void UpgradeSlot::FitElement() {
    // In a room 90 wide, a card 120 wide gets the scale 0.75, its height along with it.
    if (element) element->SetLocalScale(Vec3(Width() / element->Get<Rect>()->Size().x));
}

float UpgradeSlot::Width() const { return room->Get<Rect>()->Size().x; }

Object* UpgradeSlot::Take() {
    removeButton->Owner().SetActive(false);
    Object* taken = std::exchange(element, nullptr).Get();
    // Undoes the scale from FitElement.
    if (taken) taken->SetLocalScale(Vec3(1));
    return taken;
}

std::shared_ptr<PlayerDataProps> UpgradeSlot::Card() const {
    const auto* portrait = element ? element->Get<PlayerPortraitElement>() : nullptr;
    return portrait ? portrait->PlayerData() : nullptr;
}

const CannedXpItem* UpgradeSlot::Can() const { return element ? element->Get<CannedXpItem>() : nullptr; }

// Worked out at the call; Put and Take leave the hint alone, so call this again once the slot's
// content has changed.
void UpgradeSlot::ShowNeeded(PlayerQuality quality, bool on) {
    needed->SetActive(on && IsFree());
    neededQuality->SetColor(LookColor(NameOf(quality)));
}

}   // namespace korvanta
