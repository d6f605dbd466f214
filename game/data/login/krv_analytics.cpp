/*
 * Turns moments in the game into named analytics events whose parameters are all text. Each method
 * writes a log line first and then sends, so the log also shows what was held back. Purchases made
 * with the game's currencies share one event and differ in their transaction context. The methods
 * keep no state between calls.
 */
#include "game/data/login/krv_analytics.h"

#include "engine/base/enums.h"
#include "engine/base/log.h"
#include "engine/device/analytics.h"
#include "engine/device/platform.h"
#include "game/app/vocabulary.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/match/vocabulary.h"
#include "game/store/vocabulary.h"

namespace korvanta {

// Asked by StartGameMode and StoreTransactionSoftCash, which then only log. The other methods send
// from the Editor too.
static bool InEditor() { return Platform::Current().kind == PlatformKind::Editor; }

// The common form of four kinds of purchase, told apart by the context. Each call stands for one
// item, hence the fixed amount. Any currency other than SOFT_CASH is reported as premium. The
// views are copied into strings, so they need to last only for the call.
static void SendItemAcquired(std::string_view context, std::string_view itemId, CurrencyType currencyType, float balance,
                             std::string_view itemType) {
    Analytics::Send("item_acquired", {{"acquisition_type", currencyType == CurrencyType::SOFT_CASH ? "soft" : "premium"},
                                      {"transaction_context", std::string(context)},
                                      {"amount", "1"},
                                      {"item_id", std::string(itemId)},
                                      {"balance", ToText(balance)},
                                      {"item_type", std::string(itemType)}});
}

// The mode is reported by its enumerator's name, so renaming one also changes what the service
// receives.
void KrvAnalytics::StartGameMode(MatchModeType gmt) {
    Log::Info("[Analytics] LevelStart: {0}", EnumName(gmt));
    if (!InEditor()) Analytics::Send("level_start", {{"level_name", std::string(EnumName(gmt))}});
}

void KrvAnalytics::StoreOpened() {
    Log::Info("[Analytics] StoreOpened");
    Analytics::Send("store_opened", {{"store_type", "premium"}});
}

// Uses an event of its own with a price in place of a balance, and the item type is always gems.
void KrvAnalytics::StoreTransactionHardCash(float price, std::string_view itemId) {
    Log::Info("[Analytics] StoreTransactionHardCash. price: {0} itemId: {1}", price, itemId);
    Analytics::Send(
        "transaction",
        {{"transaction_context", "Store-HardCash"}, {"price", ToText(price)}, {"item_id", std::string(itemId)}, {"item_type", "gems"}});
}

// The category goes out as item_type, the field in which the two offer methods send their item
// type. The logged amount 1 matches the one in SendItemAcquired.
void KrvAnalytics::StoreTransactionSoftCash(std::string_view itemId, CurrencyType currencyType, float balance,
                                            std::string_view shopCategory) {
    Log::Info("[Analytics] StoreTransactionSoftCash. amount: {0} itemId: {1} balance: {2}", 1, itemId, balance);
    if (!InEditor()) SendItemAcquired("Store-SoftCash", itemId, currencyType, balance, shopCategory);
}

void KrvAnalytics::StoreTransactionInApp(std::string_view itemId, CurrencyType currencyType, float balance, std::string_view shopCategory) {
    Log::Info("[Analytics] StoreTransactionInApp. itemId: {0} balance: {1}", itemId, balance);
    SendItemAcquired("Store-InApp", itemId, currencyType, balance, shopCategory);
}

void KrvAnalytics::StoreTransactionLimitedOffer(std::string_view itemId, CurrencyType currencyType, float balance,
                                                std::string_view itemType) {
    Log::Info("[Analytics] StoreTransactionLimitedOffer. itemId: {0} balance: {1}", itemId, balance);
    SendItemAcquired("Store-LimitedOffer", itemId, currencyType, balance, itemType);
}

void KrvAnalytics::StoreTransactionWeeklyOffer(std::string_view itemId, CurrencyType currencyType, float balance,
                                               std::string_view itemType) {
    Log::Info("[Analytics] StoreTransactionWeeklyOffer. itemId: {0} balance: {1}", itemId, balance);
    SendItemAcquired("Store-WeeklyOffer", itemId, currencyType, balance, itemType);
}

// Sends at each call: that this is the first purchase is for the caller to know.
void KrvAnalytics::FirstBuyWithHardHurrencyBought(ShopCategory shopCategory, std::string_view reward) {
    Log::Info("[Analytics] FirstBuyWithHardHurrencyBought");
    // The only value here that comes from the profile and not from the caller, so the profile with
    // its session data must be loaded.
    const double seconds = Profile().userSessionData->sessionsTimeAccum;
    Analytics::Send(
        "first_item_buy",
        {{"shop_category", std::string(EnumName(shopCategory))}, {"reward", std::string(reward)}, {"seconds", ToText(seconds)}});
}

void KrvAnalytics::TutorialStart() {
    Log::Info("[Analytics] TutorialStart");
    Analytics::Send("tutorial_start");
}

// Each step has an event name of its own, made from its enumerator: one called FIRST_PASS would go
// out as "tutorial_first_pass". A step named START would share its event with TutorialStart.
void KrvAnalytics::TutorialStep(TutorialType tutorialType) {
    const std::string name(EnumName(tutorialType));
    Log::Info("[Analytics] TutorialStep {0}", name);
    // NONE and TOTAL_AMOUNT only mark the ends of the range. They are logged but not sent.
    if (tutorialType > TutorialType::NONE && tutorialType < TutorialType::TOTAL_AMOUNT) Analytics::Send("tutorial_" + ToLower(name));
}

void KrvAnalytics::TutorialCompleted() {
    Log::Info("[Analytics] TutorialCompleted");
    Analytics::Send("tutorial_complete");
}

// The id is sent as a parameter, so all events that a user enters are counted under one name.
void KrvAnalytics::GetIntoEvent(std::string_view evnId) {
    Log::Info("[Analytics] GetIntoEvent: {0}", evnId);
    Analytics::Send("get_into_event", {{"evn_id", std::string(evnId)}});
}

}   // namespace korvanta
