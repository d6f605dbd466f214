#pragma once

// Words of packs, shop and top bar that other rooms need to speak of them.
namespace korvanta {

inline constexpr const char* kTopBarGuiName = "TopBarScreen";

enum class CurrencyType { SOFT_CASH = 0, HARD_CASH = 1, IN_APP = 2, NONE = 3 };
enum class ShopCategory { COINS = 0, GEMS = 1, TIMED = 2, BOOSTER_PACK = 3 };
enum class FlyingObjectTypes { SKULLIES, GEMS, ENERGY_DRINK, XP_LEVEL, BRONZE_METER, MISSION_POINT, UNSPECIFIED };
// clang-format off
enum class BoosterPackType { None = 0, Free = 1, Common = 2, Bronze = 3, Silver = 4, Gold = 5, Platinum = 6, Initial = 7 };   // the last is the tutorial's
// clang-format on
enum class PackOfferType { NONE = 0, STARTER_PACK = 1 };

struct BoosterPackContent;

// Puts something into a pack that the club does not have yet; false when there is nothing left.
class ICustomizableItemGetter {
public:
    virtual ~ICustomizableItemGetter() = default;
    virtual bool GetRandomNotAvailableItem(BoosterPackContent& packContent) = 0;
};

}   // namespace korvanta
