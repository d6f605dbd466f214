/*
 * Makes the store's component types known to the engine, from the managers and pack screens to the
 * shop and the top bar. RegisterStore is one unconditional run of calls that keeps no state of its
 * own. A type is named as a template argument, so a component added to the store needs both its
 * header above and a line below.
 */
#include "game/store/register.h"

#include "engine/scene/component.h"
#include "game/store/ads_manager.h"
#include "game/store/booster_pack_manager.h"
#include "game/store/not_enough_currency.h"
#include "game/store/packs/album_card.h"
#include "game/store/packs/album_category_toggle.h"
#include "game/store/packs/album_screen.h"
#include "game/store/packs/booster_pack_card.h"
#include "game/store/packs/booster_pack_details_screen.h"
#include "game/store/packs/booster_pack_screen.h"
#include "game/store/packs/booster_pack_slot.h"
#include "game/store/packs/card_stage.h"
#include "game/store/packs/drop_rates.h"
#include "game/store/packs/player_reward_popup.h"
#include "game/store/rewarded_video.h"
#include "game/store/shop/price_tag.h"
#include "game/store/shop/quality_pips.h"
#include "game/store/shop/shop_confirm_popup.h"
#include "game/store/shop/shop_items.h"
#include "game/store/shop/shop_screen.h"
#include "game/store/shop/starter_pack.h"
#include "game/store/shop/time_limited_section.h"
#include "game/store/shop/weekly_offers.h"
#include "game/store/topbar/top_bar_screen.h"
#include "game/store/topbar/ui_flying_objects.h"
#include "game/store/topbar/xp_boost_screen.h"

namespace korvanta {

void RegisterStore() {
    ComponentType::Register<AdsManager>();
    ComponentType::Register<BoosterPackManager>();
    ComponentType::Register<AlbumCard>();
    ComponentType::Register<AlbumCategoryToggle>();
    ComponentType::Register<AlbumScreen>();
    ComponentType::Register<BoosterPackCard>();
    ComponentType::Register<BoosterPackDetailsScreen>();
    ComponentType::Register<BoosterPackScreen>();
    ComponentType::Register<NotEnoughCurrencyScreen>();
    ComponentType::Register<BoosterPackSlot>();
    ComponentType::Register<CardStage>();
    ComponentType::Register<DropRates>();
    // Its card on the stage is a BoosterPackCard, a component with its own line above.
    ComponentType::Register<PlayerRewardPopup>();
    ComponentType::Register<RewardedVideo>();
    ComponentType::Register<PriceTag>();
    ComponentType::Register<QualityPips>();
    ComponentType::Register<ShopConfirmPopup>();
    // The shop's rows are registered by their final classes. Their base ShopRow is abstract, with
    // OnButtonClick and ShowEntry left pure, so no object of it can be made and it has no line
    // here.
    ComponentType::Register<ShopItem>();
    ComponentType::Register<ShopBoosterPack>();
    ComponentType::Register<ShopDoor>();
    ComponentType::Register<ShopScreen>();
    ComponentType::Register<PackOfferItem>();
    ComponentType::Register<PackOfferRewardPopup>();
    ComponentType::Register<StarterPackSection>();
    ComponentType::Register<PlayerLimitedOfferUI>();
    ComponentType::Register<TimeLimitedSection>();
    ComponentType::Register<WeeklyOfferItem>();
    ComponentType::Register<WeeklyOfferSection>();
    ComponentType::Register<AmountIncreaseEffect>();
    ComponentType::Register<XPBoostAmountIncreaseEffect>();
    ComponentType::Register<GemsCounter>();
    ComponentType::Register<SkulliesCounter>();
    ComponentType::Register<XPBoostCounter>();
    ComponentType::Register<TopBarPlace>();
    ComponentType::Register<TopBarScreen>();
    ComponentType::Register<UIFlyingObject>();
    ComponentType::Register<UIFlyingObjectsManager>();
    ComponentType::Register<UserLevelUI>();
    ComponentType::Register<XpBoostScreen>();
}

}   // namespace korvanta
