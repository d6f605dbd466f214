#pragma once
#include <memory>

#include "game/store/packs/drop_rates.h"
#include "game/store/shop/price_tag.h"

namespace korvanta {

class ShopEntry;

// A row of the shop that sells skullies (or gems, if it had any).
class ShopItem final : public Component {
public:
    using ButtonCallback = Callback<const std::shared_ptr<ShopEntry>&>;
    static void Describe(Fields<ShopItem>& f);

    void Init(const std::shared_ptr<ShopEntry>& entry, ButtonCallback callback);
    void OnButtonClick();

    Ref<Image> icon;
    Ref<NorlUIMeshText> nameText;
    Ref<PriceTag> price;

private:
    std::shared_ptr<ShopEntry> shopEntry;
    ButtonCallback buttonCallback;
};

// A row that sells a pack: its odds stand on it, all else that is in it is a tap away.
class ShopBoosterPack final : public Component {
public:
    static void Describe(Fields<ShopBoosterPack>& f);

    void Init(const std::shared_ptr<ShopEntry>& entry, ShopItem::ButtonCallback callback);
    void OnButtonClick();

    Ref<Image> packIcon;
    Ref<NorlUIMeshText> nameText;
    Ref<DropRates> odds;
    Ref<PriceTag> price;

private:
    BoosterPackType PackType() const;

    std::shared_ptr<ShopEntry> shopEntry;
    ShopItem::ButtonCallback buttonCallback;
};

}   // namespace korvanta
