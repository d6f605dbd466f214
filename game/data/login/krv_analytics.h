/*
 * Offers static calls that report game starts, purchases, tutorial progress and entered events.
 * Callers need no instance and get no result back, so nothing here tells them whether an event was
 * sent.
 */
#pragma once
#include <string_view>

#include "game/core/engine.h"

namespace korvanta {

// Declaring the enums keeps their headers out of this one. Without a stated type a scoped enum is
// an int, so it can be passed by value here; a definition with another underlying type would no
// longer match.
enum class CurrencyType;
enum class MatchModeType;
enum class ShopCategory;
enum class TutorialType;

// What the game tells the analytics service, one event a call.
class KrvAnalytics {
public:
    static void StartGameMode(MatchModeType gmt);

    static void StoreOpened();
    static void StoreTransactionHardCash(float price, std::string_view itemId);
    static void StoreTransactionSoftCash(std::string_view itemId, CurrencyType currencyType, float balance, std::string_view shopCategory);
    static void StoreTransactionInApp(std::string_view itemId, CurrencyType currencyType, float balance, std::string_view shopCategory);
    static void StoreTransactionLimitedOffer(std::string_view itemId, CurrencyType currencyType, float balance, std::string_view itemType);
    static void StoreTransactionWeeklyOffer(std::string_view itemId, CurrencyType currencyType, float balance, std::string_view itemType);
    // Unlike the transactions above, it takes the shop category as an enum and turns it into text
    // itself.
    static void FirstBuyWithHardHurrencyBought(ShopCategory shopCategory, std::string_view reward);

    static void TutorialStart();
    static void TutorialStep(TutorialType tutorialType);
    static void TutorialCompleted();

    static void GetIntoEvent(std::string_view evnId);
};

}   // namespace korvanta
