/*
 * Builds the shop's list from the master list, passes a clicked row on to the purchase and to
 * analytics, and scrolls the list to a wanted section. The wish travels through a singleton: Open
 * writes it, then either starts the transition or rearms the scroll of the screen that is already
 * up. The frame step measures the way once, moves the list along it and clears the wish on
 * arrival. The offer sections fill themselves.
 */
#include "game/store/shop/shop_screen.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/canvas/button.h"
#include "engine/scene/value_types.h"
#include "game/data/login/krv_analytics.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/store/shop/shop_confirm_popup.h"
#include "game/store/shop/shop_items.h"
#include "game/store/shop/starter_pack.h"
#include "game/store/shop/time_limited_section.h"
#include "game/store/shop/weekly_offers.h"
#include "game/store/shop_manager.h"
#include "game/store/shop_master_lists.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

void ShopScreen::Describe(Fields<ShopScreen>& f) {
    using S = ShopScreen;
    f("boosterPacksCategoryContainer", &S::boosterPacksCategoryContainer).Required();
    f("gemsCategoryContainer", &S::gemsCategoryContainer).Required();
    f("coinsCategoryContainer", &S::coinsCategoryContainer).Required();
    f("scrollRect", &S::scrollRect).Required();
    f("starterPackSection", &S::starterPackSection).Required();
    f("timeLimitedSection", &S::timeLimitedSection).Required();
    f("weeklyOfferSection", &S::weeklyOfferSection).Required();
}

void ShopScreen::Open(ShopScreenSection section) {
    ShopScreenMoveToSection::Instance().openOnSection = section;
    auto* ui = NorlUIManager::Instance();
    auto* shop = ui->IsActive(GUIName) ? ui->GetActiveGUIComponent<ShopScreen>(GUIName) : nullptr;
    // A screen that is not up needs no ForceScroll, since InitCommon sets firstUpdate when it
    // comes.
    if (!shop) return ui->ExecuteTransition({.name = "shopscreen"});
    ShopConfirmPopup::CloseShown();
    shop->ForceScroll();
}

// --- rows ---

void ShopScreen::InitCommon() {
    PlaceRows();
    firstUpdate = true;
}

void ShopScreen::OnShowTransitionsEnd(bool) { KrvAnalytics::StoreOpened(); }

void ShopScreen::PlaceRows() {
    // Rows from an earlier call go back first, so filling again puts no second set beside them.
    ReturnToPool(items);
    for (const auto& entry : ShopMasterList::Instance().Entries()) {
        const bool isPack = entry->ShopCategory == ShopCategory::BOOSTER_PACK;
        const auto& section = isPack                                       ? boosterPacksCategoryContainer
                              : entry->ShopCategory == ShopCategory::COINS ? coinsCategoryContainer
                              : entry->ShopCategory == ShopCategory::GEMS  ? gemsCategoryContainer
                                                                           : nullptr;
        PooledObject* taken = section ? TakeFromPool(isPack ? "ShopBoosterPack" : "ShopItem", *section) : nullptr;
        if (!taken) continue;
        items.push_back(*taken);
        taken->Owner().Get<ShopRow>()->Init(entry, {this, &ShopScreen::OnShopItemClick});
    }
}

// What the first bought gems go for
static void TellOfFirstBuy(const ShopEntry& bought) {
    UserDataInfo& profile = Profile();
    // The flag stays untouched until gems have been bought. Then the first call gets the old false
    // from exchange and reports; later ones get true and leave.
    if (!profile.boughtHardCurrency || std::exchange(profile.firstItemBoughtWithHardCurrency, true)) return;
    KrvAnalytics::FirstBuyWithHardHurrencyBought(bought.ShopCategory, bought.Reward);
    UserDataManager::Instance().Save();
}

void ShopScreen::OnShopItemClick(const std::shared_ptr<ShopEntry>& entry) {
    // Captures nothing of the screen, so it can run after the screen has gone.
    const auto tell = [](bool, const std::shared_ptr<ShopEntry>& bought) {
        const auto gems = static_cast<float>(Profile().hardCurrency);
        const auto category = EnumName(bought->ShopCategory);
        if (bought->ShopCategory == ShopCategory::BOOSTER_PACK)
            KrvAnalytics::StoreTransactionInApp(bought->Name, bought->CurrencyType, gems, category);
        else if (bought->ShopCategory == ShopCategory::COINS)
            KrvAnalytics::StoreTransactionSoftCash(bought->Name, bought->CurrencyType, gems, category);
        else KrvAnalytics::StoreTransactionHardCash(static_cast<float>(bought->Price), bought->Name);
        TellOfFirstBuy(*bought);
    };
    ShopManager::Instance().Buy(entry, tell);
}

// --- each frame ---

void ShopScreen::OnFrame() {
    MarkNextStep();
    ScrollToSection();
}

// One yellow button in the list: that of its first section.
void ShopScreen::MarkNextStep() {
    // The sections switch themselves off when they have nothing to sell, so this is worked out
    // anew each frame. With the starter pack gone, the timed price gets true; the weekly section
    // must wait until both are gone.
    const bool hasStarter = starterPackSection->Owner().IsActiveSelf(), hasTimed = timeLimitedSection->Owner().IsActiveSelf();
    timeLimitedSection->price->SetNextStep(!hasStarter);
    weeklyOfferSection->MarkNextStep(!hasStarter && !hasTimed);
}

void ShopScreen::ScrollToSection() {
    auto& section = ShopScreenMoveToSection::Instance().openOnSection;
    Rect& list = *scrollRect->content;
    if (std::exchange(firstUpdate, false)) {
        accumTime = 0;
        scrollFromPos = list.AnchoredPosition().y;
        scrollToPos = PlaceOf(section);
    }
    if (section == ShopScreenSection::None) return;
    accumTime += Clock::Delta();
    // One unit of time takes the list the whole way: from 100 to 500 it stands at 200 when
    // accumTime is 0.25. Clamp01 keeps a long last frame from overshooting.
    list.SetAnchoredPosition({list.AnchoredPosition().x, Lerp(scrollFromPos, scrollToPos, Clamp01(accumTime))});
    if (accumTime <= 1) return;
    // Left-over momentum of the scroll view would otherwise carry the list on.
    scrollRect->StopMovement();
    section = ShopScreenSection::None;
}

// How far the list is pushed up when the section's heading stands at the top, or as near to it as the end allows.
float ShopScreen::PlaceOf(ShopScreenSection section) const {
    // The order must match the values of ShopScreenSection, which serve as index. None finds null
    // and gives 0, the top.
    const Ref<Object> targets[] = {nullptr, boosterPacksCategoryContainer, gemsCategoryContainer, coinsCategoryContainer};
    const auto& target = targets[static_cast<std::size_t>(section)];
    if (!target) return 0;
    constexpr float kHeading = 88;
    const Rect &list = *scrollRect->content, &view = *scrollRect->viewport;
    const auto corners = list.WorldCorners();
    // World units to list units. A list 2000 high that measures 10 in the world gives 200, so a
    // container 3 below the top is at 600, and at 512 after the heading. The lower bound avoids a
    // division by zero.
    const float scale = list.Size().y / std::max(corners[1].y - corners[0].y, 1e-6f);
    const float below = (corners[1].y - Rect::Of(*target)->WorldCorners()[1].y) * scale;
    // With a view of 800 that list can move up by 1200 at most. A list shorter than the view gives
    // a limit of 0, not a negative one.
    return Clamp(below - kHeading, 0.0f, std::max(0.0f, list.Size().y - view.Size().y));
}

// --- the way here ---

void ShopDoor::Describe(Fields<ShopDoor>& f) { f("section", &ShopDoor::section); }

void ShopDoor::OnCreate() {
    Owner().Get<Button>()->onClick.Add(this, [this] { ShopScreen::Open(section); });
}

}   // namespace korvanta
