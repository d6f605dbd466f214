#pragma once
#include <memory>

#include "game/store/packs/drop_rates.h"
#include "game/store/shop/price_tag.h"

namespace korvanta {

class ShopEntry;

// One thing that is always for sale. It asks, the screen buys.
class ShopRow : public Component {
public:
    using ButtonCallback = Callback<const std::shared_ptr<ShopEntry>&>;
    static void Describe(Fields<ShopRow>& f);

    void Init(const std::shared_ptr<ShopEntry>& entry, ButtonCallback callback);
    virtual void OnButtonClick() = 0;

    Ref<Image> icon;
    Ref<NorlUIMeshText> nameText;
    Ref<PriceTag> price;

protected:
    virtual void ShowEntry() = 0;

    std::shared_ptr<ShopEntry> shopEntry;
    Callback<> buy;
};

// Skullies (or gems, if the shop had any)
class ShopItem final : public ShopRow {
public:
    static void Describe(Fields<ShopItem>& f) { f.Base<ShopRow>(); }
    void OnButtonClick() override;

protected:
    void ShowEntry() override;
};

// A pack: its odds stand on it, all else that is in it is a tap away.
class ShopBoosterPack final : public ShopRow {
public:
    static void Describe(Fields<ShopBoosterPack>& f);
    void OnButtonClick() override;

    Ref<DropRates> odds;

protected:
    void ShowEntry() override;

private:
    BoosterPackType PackType() const;
};

}   // namespace korvanta
