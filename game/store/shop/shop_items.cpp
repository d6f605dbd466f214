#include "game/store/shop/shop_items.h"

#include "engine/base/enums.h"
#include "engine/scene/value_types.h"
#include "game/identity/icon_factory.h"
#include "game/store/packs/booster_pack_details_screen.h"
#include "game/store/shop/shop_confirm_popup.h"
#include "game/store/shop_master_lists.h"
#include "game/store/topbar/ui_flying_objects.h"

namespace korvanta {

// --- skullies ---

void ShopItem::Describe(Fields<ShopItem>& f) {
    f("icon", &ShopItem::icon).Required();
    f("nameText", &ShopItem::nameText).Required();
    f("price", &ShopItem::price).Required();
    f.Operation("OnButtonClick", &ShopItem::OnButtonClick);
}

void ShopItem::Init(const std::shared_ptr<ShopEntry>& entry, ButtonCallback callback) {
    shopEntry = entry, buttonCallback = std::move(callback);
    Owner().SetName(entry->Id);   // by which scripts know it
    icon->SetSprite(IconFactory::Instance()->GetIcon(entry->Icon));
    nameText->SetText(entry->Description);
    price->Show(entry->CurrencyType, entry->Price);
}

void ShopItem::OnButtonClick() {
    if (auto* flying = UIFlyingObjectsManager::IsAvailable() ? UIFlyingObjectsManager::Instance() : nullptr)
        flying->SetInitialPosition(icon->GetRect());
    const Callback<> buy(this, [this] { buttonCallback(shopEntry); });
    if (shopEntry->CurrencyType == CurrencyType::HARD_CASH) ShopConfirmPopup::Show(buy, *shopEntry);
    else buy();
}

// --- packs ---

void ShopBoosterPack::Describe(Fields<ShopBoosterPack>& f) {
    f("packIcon", &ShopBoosterPack::packIcon).Required();
    f("nameText", &ShopBoosterPack::nameText).Required();
    f("odds", &ShopBoosterPack::odds).Required(), f("price", &ShopBoosterPack::price).Required();
    f.Operation("OnButtonClick", &ShopBoosterPack::OnButtonClick);
}

void ShopBoosterPack::Init(const std::shared_ptr<ShopEntry>& entry, ShopItem::ButtonCallback callback) {
    shopEntry = entry, buttonCallback = std::move(callback);
    Owner().SetName(entry->Id);
    packIcon->SetSprite(IconFactory::Instance()->GetIcon(entry->Reward + "_Small"));
    nameText->SetMeshText("BoosterPackNames", entry->Reward);
    odds->Show(PackType());
    price->Show(entry->CurrencyType, entry->Price);
}

BoosterPackType ShopBoosterPack::PackType() const {
    return EnumFromName<BoosterPackType>(shopEntry->Reward).value_or(BoosterPackType::Platinum);
}

void ShopBoosterPack::OnButtonClick() {
    BoosterPackDetailsScreen::ShowWithBuyLayout(PackType(), {this, [this] { buttonCallback(shopEntry); }}, shopEntry->CurrencyType,
                                                shopEntry->Price);
}

}   // namespace korvanta
