/*
 * Checks the arithmetic behind the wallet: paying a price, exchanging gems for missing coins,
 * keeping cans and pack slots, recharging energy drinks, and daily gifts with their offers. Most
 * tests write a state straight into the profile, set or skip the simulated clock, call one
 * function and compare the fields. Times are kept as ticks, and a charge timer of -1 means that no
 * drink is on its way. Several cases turn the clock back, which must neither pay twice nor make
 * the player wait longer than a period.
 */
#include "game/store/wallet.h"

#include "game/core/events/club_events.h"
#include "game/store/booster_pack_slots.h"
#include "game/store/energy_drinks.h"
#include "game/store/not_enough_currency.h"
#include "game/store/pack_offers.h"
#include "game/store/shop_master_lists.h"
#include "tests/game/progress/club_screens_test.h"

using namespace korvanta;

using Wallet = CurrentProfileTest;

TEST_F(Wallet, APriceIsPaidWholeOrNotAtAll) {
    // The profile holds 50 skullies, 3 gems and 2 drinks. Having exactly enough is enough, 51 is
    // not. In the mixed prices one part could be paid and the other not, and then neither may be
    // taken.
    const struct {
        Price price;
        bool paid;
    } cases[] = {{{.skullies = 50}, true},
                 {{.skullies = 51}, false},
                 {{.gems = 3, .energyDrinks = 2}, true},
                 {{.gems = 3, .energyDrinks = 3}, false},
                 {{.skullies = 1, .gems = 4}, false}};
    for (const auto& [price, paid] : cases) {
        profile->softCurrency = 50, profile->hardCurrency = 3, profile->energyDrinks = 2;
        EXPECT_EQ(Pay(*profile, price), paid);
        EXPECT_EQ(profile->softCurrency, paid ? 50 - price.skullies : 50);
        EXPECT_EQ(profile->hardCurrency, paid ? 3 - price.gems : 3);
        EXPECT_EQ(profile->energyDrinks, paid ? 2 - price.energyDrinks : 2);
    }
    // Comparing the balance with the price alone would refuse here, since -10 is less than 0.
    profile->softCurrency = -10;
    EXPECT_TRUE(Pay(*profile, {})) << "what is free, somebody in debt gets too";
}

using Exchange = ClubScreensTest;

TEST_F(Exchange, GemsBringAllCoinsThatAreMissing) {
    Fill<GameConstantsMasterList>(R"([{"Id":"GemsToSkullies","Value":"100"}])");
    // A gem brings 100 coins, and the missing amount is rounded up to whole gems. From 3150 to
    // 3250 one gem is enough; from 3149 the missing 101 take two, which leaves 99 coins over.
    for (const auto& [coins, coinsAfter, gemsAfter] : {std::tuple{3150, 3250, 8}, {3149, 3349, 7}}) {
        profile->softCurrency = coins, profile->hardCurrency = 9;
        NotEnoughCurrency::ShowForSkullies(3250);
        NorlUIMsgBoxManager::Instance()->CurrentPopup()->Close(MsgBoxResult::Yes, true);
        Frames(2);
        EXPECT_EQ(profile->softCurrency, coinsAfter);
        EXPECT_EQ(profile->hardCurrency, gemsAfter);
    }
}

TEST_F(Wallet, PacksAndCansKeepTheirSlots) {
    // Taking more cans than there are stops at 0. Valid indexes are 0 to 2; index 3 is logged and
    // reads as 0 without making the list longer.
    ChangeXPCan(*profile, 1, -5);
    EXPECT_EQ(profile->xpCans, (std::vector<std::int32_t>{0, 0, 0}));
    ChangeXPCan(*profile, 3, 1);
    ExpectLogged("No XP CAN for index 3");
    EXPECT_EQ(GetXpCanAmount(*profile, 3), 0);

    profile->boosterPackSlots = std::vector{BoosterPackType::Gold, BoosterPackType::Silver};
    AddSlotReadyToOpen(*profile, 0), AddSlotReadyToOpen(*profile, 1);
    // Opening the first slot takes Gold out of the list, and Silver moves up to index 0.
    OnOpenSlot(*profile, 0);
    EXPECT_EQ(profile->boosterPackSlots, std::vector{BoosterPackType::Silver});
    EXPECT_EQ(profile->slotsReadyToOpen, 2);
    RemoveSlotReadyToOpen(*profile, 2);
    EXPECT_TRUE(IsSlotReadyToOpen(*profile, 2));
}

TEST_F(Wallet, EnergyDrinksComeBackOneByOne) {
    GameConstants::energyDrinksChargeTime = 600;
    SetTime(DateTime(2026, 6, 1, 12));
    const std::int64_t now = GameNow().Ticks();
    // Negative seconds give a moment in the future, as after the clock was set back.
    const auto ago = [&](int seconds) { return now - seconds * TimeSpan::kPerSecond; };

    // After 1450 seconds two periods of 600 are paid out and the remaining 250 stay on the timer.
    // 3000 seconds would bring five, but charging stops at 5 drinks. Six drinks are left alone,
    // and a timer of -1 brings nothing.
    const struct {
        int drinks;
        std::int64_t timer;
        int drinksAfter;
        std::int64_t timerAfter;
    } starts[] = {{1, ago(1450), 3, ago(250)}, {1, ago(3000), 5, -1}, {6, ago(700), 6, -1},
                  {1, ago(-50), 1, ago(-50)},  {2, 0, 5, -1},         {2, -1, 2, -1}};
    for (const auto& c : starts) {
        profile->energyDrinks = c.drinks, profile->lastEnergyDrinksCharge = c.timer;
        CheckEnergyDrinksAtStart(*profile, true);
        EXPECT_EQ(profile->energyDrinks, c.drinksAfter) << c.timer;
        EXPECT_EQ(profile->lastEnergyDrinksCharge, c.timerAfter) << c.timer;
    }
    // Without a period all are there at once.
    GameConstants::energyDrinksChargeTime = 0;
    profile->energyDrinks = 1, profile->lastEnergyDrinksCharge = ago(1);
    CheckEnergyDrinksAtStart(*profile, false);
    EXPECT_EQ(profile->energyDrinks, 5);
    GameConstants::energyDrinksChargeTime = 600;

    profile->energyDrinks = 2, profile->lastEnergyDrinksCharge = ago(5);
    ChangeEnergyDrinkAmount(*profile, 3, true);
    EXPECT_EQ(profile->lastEnergyDrinksCharge, -1);
    ChangeEnergyDrinkAmount(*profile, -1, true);
    EXPECT_EQ(profile->lastEnergyDrinksCharge, now);
    EXPECT_EQ(GetEnergyDrinkChargeRemainingTime(*profile), 600);
    EXPECT_FALSE(CheckEnergyDrinksCharge(*profile, true));
    // The timer now lies 100,000 seconds ahead. The wait shown is cut to one period, and after 600
    // seconds the drink must really come.
    profile->lastEnergyDrinksCharge = ago(-100'000);
    EXPECT_EQ(GetEnergyDrinkChargeRemainingTime(*profile), 600) << "the clock was set back";
    Clock::Skip(600);
    EXPECT_TRUE(CheckEnergyDrinksCharge(*profile, true));
    EXPECT_EQ(profile->energyDrinks, 5);

    ChangeEnergyDrinkAmount(*profile, -1, true);
    SetTime(DateTime(2026, 6, 1, 3));
    EXPECT_EQ(GetEnergyDrinkChargeRemainingTime(*profile), 600) << "after a flight westwards";
}

// Whatever ends the wait: a gift, or the first look at the fridge.
TEST_F(Wallet, ANightsDrinksAreThereBeforeAnyGift) {
    GameConstants::energyDrinksChargeTime = 600;
    for (const int gift : {2, 0}) {
        profile->energyDrinks = 2, profile->lastEnergyDrinksCharge = GameNow().Ticks();
        // Eight hours are 48 periods, far more than the three missing drinks need. They must be
        // credited before the gift: 2 become 5, and the gift makes 7. Adding the gift first would
        // give 4, and charging would then stop at 5.
        Clock::Skip(8 * 3600);
        if (gift > 0) ChangeEnergyDrinkAmount(*profile, gift, true);
        else EXPECT_TRUE(CheckEnergyDrinksCharge(*profile, true));
        EXPECT_EQ(profile->energyDrinks, 5 + gift);
        EXPECT_EQ(profile->lastEnergyDrinksCharge, -1);
    }
}

TEST_F(Wallet, GiftsGoOnWhenTheClockWasAhead) {
    SetTime(DateTime(2031, 6, 1));
    // The gift takes its day from the clock at this moment, so it has to be created while the year
    // is still 2031.
    profile->packsDailyGifts = std::vector{PackDailyGift(3, 5)};
    SetTime(DateTime(2026, 6, 2, 1));
    // Pays nothing, but the gift now counts from 2 June 2026. That is why the same date pays
    // nothing later on, and 3 June pays 5.
    EXPECT_EQ(CheckAcquiredDailyGifts(*profile), 0);
    SetTime(DateTime(2026, 6, 1, 22));
    EXPECT_EQ(CheckAcquiredDailyGifts(*profile), 0);
    SetTime(DateTime(2026, 6, 2, 3));
    EXPECT_EQ(CheckAcquiredDailyGifts(*profile), 0) << "a flight westwards pays no day twice";
    SetTime(DateTime(2026, 6, 3));
    EXPECT_EQ(CheckAcquiredDailyGifts(*profile), 5);
}

TEST_F(Wallet, OffersEndAndGiftsPayOnceADay) {
    Fill<PacksOffersMasterList>(R"([{"Id":"1","PackOfferType":1,"OfferDuration":3}])");
    SetTime(DateTime(2026, 6, 1, 23, 50));
    LoadCurrentPackOffer(*profile);
    EXPECT_EQ(profile->currentPackOffer, PackOfferType::STARTER_PACK);
    // The clock goes to 23:59 and then to 00:05. The new date pays 20 + 5 + 1 = 26, and the two
    // gifts of one day are used up.
    profile->packsDailyGifts = std::vector{PackDailyGift(1, 20), PackDailyGift(3, 5), PackDailyGift(1, 1)};
    Clock::Skip(9 * 60);
    EXPECT_EQ(CheckAcquiredDailyGifts(*profile), 0);
    Clock::Skip(6 * 60);
    EXPECT_EQ(CheckAcquiredDailyGifts(*profile), 26);
    ASSERT_EQ(profile->packsDailyGifts.size(), 1u);
    Clock::Skip(3 * 86400);
    // Three days have passed, but only one payment of 5 is made; missed days are not added up.
    EXPECT_EQ(CheckAcquiredDailyGifts(*profile), 5);
    EXPECT_EQ(profile->hardCurrency, 31);

    // The offer's three days are over, so this call ends it, and only the next one may start it
    // again.
    LoadCurrentPackOffer(*profile);
    EXPECT_EQ(profile->currentPackOffer, PackOfferType::NONE);
    LoadCurrentPackOffer(*profile);
    EXPECT_EQ(profile->currentPackOffer, PackOfferType::STARTER_PACK);
    AddPackAcquired(*profile, PackOfferType::STARTER_PACK);
    EXPECT_EQ(profile->packsAcquired, 2);
    // Once acquired, the pack is not offered again, unlike after merely running out.
    LoadCurrentPackOffer(*profile);
    EXPECT_EQ(profile->currentPackOffer, PackOfferType::NONE);
}
