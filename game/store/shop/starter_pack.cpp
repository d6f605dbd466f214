/*
 * Offers a bundle for a limited time, sells it and shows what was in it. The section takes the
 * running offer from the profile, fits it to what the club already has and lays out its things as
 * pooled items; the popup after the sale lays out the same bundle through the same Place. The buy
 * button works on the bundle found at the start, and without one the section switches itself off.
 */
#include "game/store/shop/starter_pack.h"

#include "engine/base/enums.h"
#include "engine/scene/value_types.h"
#include "game/core/date_util.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/krv_analytics.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/net/date_time_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/identity/icon_factory.h"
#include "game/identity/players/cheering_players.h"
#include "game/identity/players/players_resources_manager.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/progress/rewards/rewards_view_manager.h"
#include "game/squad/ball_manager.h"
#include "game/squad/cards/player_properties.h"
#include "game/store/booster_packs_master_list.h"
#include "game/store/shop/offer_sales.h"
#include "game/store/shop_master_lists.h"
#include "game/store/topbar/amount_increase_effect.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

static std::string NameOf(const PacksOffersEntry& bundle) {
    const std::string kind(EnumName(bundle.packOfferType));
    return Text("PackOfferNames", kind);
}

// Without a ball that the club has already, but with the coins for it.
static std::shared_ptr<PacksOffersEntry> ForThisClub(const std::shared_ptr<PacksOffersEntry>& bundle) {
    // Gives the same pointer back when there is nothing to change, null included. A bundle changed
    // once has no ballId any more, so OnBuyButtonClick can pass it through again without adding
    // the coins twice.
    if (!bundle || bundle->ballId.empty() || RewardsDataManager::IsOfUse(PrizeItemType::BALL, bundle->ballId)) return bundle;
    // Works on a copy, since others may hold the same entry. With 500 skullies in the bundle and a
    // double worth 200, the copy has 700 and no ball.
    auto changed = std::make_shared<PacksOffersEntry>(*bundle);
    changed->skullies += BallManager::GetDoublesWorth();
    changed->ballId.clear();
    return changed;
}

// --- one thing ---

void PackOfferItem::Describe(Fields<PackOfferItem>& f) {
    f("icon", &PackOfferItem::icon).Required(), f("playerGround", &PackOfferItem::playerGround).Required();
    f("descriptionText", &PackOfferItem::descriptionText).Required(), f("cardCount", &PackOfferItem::cardCount).Required();
    f("layout", &PackOfferItem::layout).Required();
}

void PackOfferItem::Init(const char* kind, const std::string& iconName, const std::string& text) {
    layout->LoadFromLayout(kind);
    icon->SetSprite(IconFactory::Instance()->GetIcon(iconName));
    descriptionText->SetText(text);
}

void PackOfferItem::InitWithPack(BoosterPackType type) {
    // The enum's name makes both keys: a type called Gold would take the icon Gold_Small and the
    // text GoldFullName.
    const std::string name(EnumName(type)), id = name + "FullName";
    Init("BoosterPack", name + "_Small", Text("BoosterPackNames", id));
    cardCount->SetText(BoosterPacksMasterList::Instance().ShownCardCount(type));
}

void PackOfferItem::InitWithPlayer(const std::string& playerId) {
    const auto player = PlayerPropertiesMasterList::Instance().GetEntryById(playerId);
    if (!player) return;
    layout->LoadFromLayout("Player");
    icon->SetSprite(PlayersResourcesManager::Instance().GetPortrait(player->appearanceId));
    playerGround->SetSprite(Resources::Load<Sprite>(Format("Sprites/Cards/portrait_{0}", EnumName(player->playerQuality))));
    descriptionText->SetText(player->playerName);
}

void PackOfferItem::InitWithBall(const std::string& ballId) { Init("Ball", ballId, Text("Balls", ballId)); }

std::vector<Ref<PooledObject>> PackOfferItem::Place(const PacksOffersEntry& bundle, Object& parent) {
    std::vector<Ref<PooledObject>> items;
    // Each item taken is noted in the list at once, so that the caller can return it later. When
    // the pool gives none, the result is null and that thing is left out.
    const auto next = [&]() -> PackOfferItem* {
        PooledObject* taken = TakeFromPool("PackOfferItem", parent);
        if (taken) items.push_back(*taken);
        return taken ? taken->Owner().Get<PackOfferItem>() : nullptr;
    };
    // What the bundle has is tested before next(), because next() already puts an item into the
    // parent. Gems and skullies are not tested and get their item even at 0. A bundle with a pack
    // but neither player nor ball makes three.
    if (auto* item = bundle.boosterPack != BoosterPackType::None ? next() : nullptr) item->InitWithPack(bundle.boosterPack);
    if (auto* item = next()) item->InitWithGems(ShownAmount(bundle.gems));
    if (auto* item = next()) item->InitWithSkullies(ShownAmount(bundle.skullies));
    if (auto* item = bundle.playerId.empty() ? nullptr : next()) item->InitWithPlayer(bundle.playerId);
    if (auto* item = bundle.ballId.empty() ? nullptr : next()) item->InitWithBall(bundle.ballId);
    return items;
}

// --- the offer ---

void StarterPackSection::Describe(Fields<StarterPackSection>& f) {
    using S = StarterPackSection;
    f("itemsListParent", &S::itemsListParent).Required(), f("endingOfferTextGO", &S::endingOfferTextGO).Required();
    f("titleText", &S::titleText).Required(), f("timeLeftText", &S::timeLeftText).Required();
    f("dailyGiftText", &S::dailyGiftText).Required(), f("worthText", &S::worthText).Required();
    f("player", &S::player).Required(), f("confetti", &S::confetti).Required();
    f.Operation("OnBuyButtonClick", &S::OnBuyButtonClick);
}

void StarterPackSection::OnStart() {
    const UserDataInfo& profile = Profile();
    if (profile.currentPackOffer != PackOfferType::NONE)
        packEntry = ForThisClub(PacksOffersMasterList::Instance().GetEntryByPackType(profile.currentPackOffer));
    // Null when no offer runs or the list has no entry for it; ForThisClub lets null through.
    if (!packEntry) return Owner().SetActive(false);
    // An offer of 3 days that began on Monday at 10:00 ends on Thursday at 10:00.
    endTime = DateTime(profile.currentPackOfferStartTime).AddDays(packEntry->offerDuration);
    items = PackOfferItem::Place(*packEntry, *itemsListParent);
    player->Show(packEntry->playerId);
    titleText->SetText(NameOf(*packEntry));
    dailyGiftText->SetTags({packEntry->dailyGiftGems, packEntry->dailyGiftDuration});
    worthText->SetTags({packEntry->worth});
    confetti->Burst();
    UpdateTime();
}

void StarterPackSection::OnFrame() {
    if (updateTime && pace.IsDue()) UpdateTime();
}

// Whoever comes too late still gets it, until the game starts again.
void StarterPackSection::UpdateTime() {
    // Taken from the clock each time, not counted down, so skipped frames cause no drift. At
    // exactly 0 the offer counts as ended, and the two texts change places.
    const double left = (endTime - GameNow()).TotalSeconds();
    updateTime = left > 0;
    timeLeftText->Owner().SetActive(updateTime);
    endingOfferTextGO->SetActive(!updateTime);
    // The cast drops the fraction: 59.9 is shown as 59.
    if (updateTime) timeLeftText->SetTags({DateUtil::FormatTimeToSmallDHMS(static_cast<std::int32_t>(left))});
}

void StarterPackSection::OnBuyButtonClick() {
    packEntry = ForThisClub(packEntry);   // a pack may have brought the ball meanwhile
    // When the offer is not taken nothing is reported or shown, but the section goes either way.
    // Switching it off also returns its items through OnDisable.
    if (TakePackOffer(*packEntry)) {
        const auto gems = static_cast<float>(Profile().hardCurrency);
        KrvAnalytics::StoreTransactionInApp(EnumName(packEntry->packOfferType), CurrencyType::IN_APP, gems, EnumName(ShopCategory::TIMED));
        PackOfferRewardPopup::Show(*packEntry);
    }
    Owner().SetActive(false);
}

// --- what was in it ---

void PackOfferRewardPopup::Describe(Fields<PackOfferRewardPopup>& f) {
    f.Base<NorlUIMsgBox>();
    f("itemsParent", &PackOfferRewardPopup::itemsParent).Required();
    f("dailyGiftText", &PackOfferRewardPopup::dailyGiftText).Required();
}

void PackOfferRewardPopup::Show(const PacksOffersEntry& bundle) {
    // Ignores the result, so any way of closing the popup leads on to the prize screen. It
    // captures nothing, as the bundle may be gone by then.
    const auto openPack = [](NorlUIMsgBox*, MsgBoxResult) {
        Post(EvnShowFlyingObjects{.flyingObjectType = FlyingObjectTypes::UNSPECIFIED});
        RewardsViewManager::Instance().ShowBoosterPackPrizeScreen();
    };
    // The cast gives null both for no popup and for one of another type; then there is nothing to
    // fill.
    auto* popup = dynamic_cast<PackOfferRewardPopup*>(
        NorlUIMsgBoxManager::Instance()->ShowPopup({.name = GUIName, .title = NameOf(bundle), .onClose = openPack}));
    if (!popup) return;
    popup->items = PackOfferItem::Place(bundle, *popup->itemsParent);
    popup->dailyGiftText->Owner().SetActive(bundle.dailyGiftGems > 0);
    popup->dailyGiftText->SetTags({bundle.dailyGiftGems, bundle.dailyGiftDuration});
}

}   // namespace korvanta
