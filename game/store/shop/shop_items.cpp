/*
 * Fills the shop's rows and answers their buttons. Init keeps the entry, wraps the screen's
 * callback into buy, shows the price and leaves the rest to the ShowEntry of the subclass. A click
 * then leads to buy directly, or through a popup or details screen that is given it.
 */
#include "game/store/shop/shop_items.h"

#include "engine/base/enums.h"
#include "engine/scene/value_types.h"
#include "game/identity/icon_factory.h"
#include "game/store/packs/booster_pack_details_screen.h"
#include "game/store/shop/shop_confirm_popup.h"
#include "game/store/shop_master_lists.h"
#include "game/store/topbar/ui_flying_objects.h"

namespace korvanta {

void ShopRow::Describe(Fields<ShopRow>& f) {
    f("icon", &ShopRow::icon).Required(), f("nameText", &ShopRow::nameText).Required();
    f("price", &ShopRow::price).Required();
    f.Operation("OnButtonClick", &ShopRow::OnButtonClick);
}

void ShopRow::Init(const std::shared_ptr<ShopEntry>& entry, ButtonCallback callback) {
    shopEntry = entry;
    // Wrapped with the entry, the purchase needs no arguments, so it can be handed to the popups
    // as it is.
    buy = {this, [this, callback = std::move(callback)] { callback(shopEntry); }};
    Owner().SetName(entry->Id);   // by which scripts know it
    price->Show(entry->CurrencyType, entry->Price);
    // Comes after shopEntry is set, since the overrides read it.
    ShowEntry();
}

// --- skullies ---

void ShopItem::ShowEntry() {
    icon->SetSprite(IconFactory::Instance()->GetIcon(shopEntry->Icon));
    nameText->SetText(ShownName(*shopEntry));
}

void ShopItem::OnButtonClick() {
    if (auto* flying = UIFlyingObjectsManager::Instance()) flying->SetInitialPosition(icon->GetRect());
    // Hard cash is asked about first; anything else is bought at the tap.
    if (shopEntry->CurrencyType == CurrencyType::HARD_CASH) ShopConfirmPopup::Show(buy, *shopEntry);
    else buy();
}

// --- packs ---

void ShopBoosterPack::Describe(Fields<ShopBoosterPack>& f) {
    f.Base<ShopRow>();
    f("odds", &ShopBoosterPack::odds).Required();
}

void ShopBoosterPack::ShowEntry() {
    // One reward name serves three lookups: "Gold" gives the icon "Gold_Small", the text "Gold"
    // and the odds of that pack.
    icon->SetSprite(IconFactory::Instance()->GetIcon(shopEntry->Reward + "_Small"));
    nameText->SetMeshText("BoosterPackNames", shopEntry->Reward);
    odds->Show(PackType());
}

BoosterPackType ShopBoosterPack::PackType() const {
    // A reward that names no pack type counts as Platinum, for the odds and the details screen
    // alike.
    return EnumFromName<BoosterPackType>(shopEntry->Reward).value_or(BoosterPackType::Platinum);
}

void ShopBoosterPack::OnButtonClick() {
    // Nothing is bought yet: the details screen receives the purchase together with the price.
    BoosterPackDetailsScreen::ShowWithBuyLayout(PackType(), buy, shopEntry->CurrencyType, shopEntry->Price);
}

}   // namespace korvanta
