/*
 * Buys from the catalogue, the weekly offers, the offered players and the starter bundle, and
 * checks that price and goods change hands together or not at all. The tests fill master lists
 * with a few rows, set the currencies of the shared profile, buy, and read profile and squad
 * again. One of them runs its purchases in forked processes that are killed step by step, and
 * judges them by what local storage holds. Others move a simulated clock to see which offer is
 * current, and the last two go through the screens.
 */
#include "game/store/shop_manager.h"

#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <functional>
#include <map>
#include <numeric>

#include "engine/canvas/button.h"
#include "engine/device/analytics.h"
#include "game/data/storage/local_storage.h"
#include "game/store/shop/offer_sales.h"
#include "game/store/shop/shop_confirm_popup.h"
#include "game/store/shop/shop_screen.h"
#include "game/store/shop/starter_pack.h"
#include "game/store/shop_master_lists.h"
#include "game/store/topbar/amount_increase_effect.h"
#include "game/store/wallet.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "tests/game/career/in_the_menu.h"
#include "tests/game/progress/club_test.h"

using namespace korvanta;

class Shop : public ClubTest {
protected:
    Shop() {
        FillPlayers(Players("abcdefgh", PlayerQuality::COMMON));
        // Three cards with exactly two players leave one card for coins, worth exactly 100. So a
        // pack can be expected to bring 2 players and 100 coins.
        FillPacks(
            R"("CardCount":3,"MinPlayerCards":2,"MaxPlayerCards":2,"Common":1000,"MaxCommon":2,"Soft":1,"MinSoft":100,"MaxSoft":100)");
        // CurrencyType 1 takes gems and 0 takes coins. The last four rows must be refused: "gems"
        // and "timed" for their category, "manyCoins" because its amount is no number,
        // "noSuchPack" because there is no pack called Wood.
        Fill<ShopMasterList>(R"([{"Id":"coins","CurrencyType":1,"Price":10,"ShopCategory":0,"Reward":"500"},
            {"Id":"pack","CurrencyType":1,"Price":10,"ShopCategory":3,"Reward":"Gold"},
            {"Id":"forCoins","CurrencyType":0,"Price":1,"ShopCategory":0,"Reward":"500"},
            {"Id":"gems","CurrencyType":1,"Price":10,"ShopCategory":1,"Reward":"20"},
            {"Id":"timed","CurrencyType":1,"Price":10,"ShopCategory":2,"Reward":"20"},
            {"Id":"manyCoins","CurrencyType":1,"Price":10,"ShopCategory":0,"Reward":"many"},
            {"Id":"noSuchPack","CurrencyType":1,"Price":10,"ShopCategory":3,"Reward":"Wood"}])");
    }
    // Turns the manager's callback into a return value. The lambda writes to a local by reference,
    // so the answer has to come before the manager's Buy returns; without an answer the purchase
    // counts as refused.
    bool Buy(std::string_view id) {
        bool bought = false;
        ShopManager::Instance().Buy(ShopMasterList::Instance().GetEntryById(id),
                                    [&](bool done, std::shared_ptr<ShopEntry>) { bought = done; });
        return bought;
    }
};

// Coins above zero double as the sign that a sale must succeed. With 10 gems "coins" costs all of
// them and brings 500; with 9 gems nothing changes. The squad is not reset between cases, so its
// size is checked once, after the loop.
TEST_F(Shop, TakesThePriceOnlyForWhatItGives) {
    const struct {
        const char* id;
        int gems, gemsLeft, coins;
    } cases[] = {{"coins", 10, 0, 500}, {"coins", 9, 9, 0},   {"pack", 25, 15, 100},    {"forCoins", 10, 10, 0},
                 {"gems", 10, 10, 0},   {"timed", 10, 10, 0}, {"manyCoins", 10, 10, 0}, {"noSuchPack", 10, 10, 0}};
    for (const auto& [id, gems, gemsLeft, coins] : cases) {
        profile->hardCurrency = gems, profile->softCurrency = 0;
        EXPECT_EQ(Buy(id), coins > 0) << id;
        packs.GrantOpenedPacks();   // as the screen that shows them does
        EXPECT_EQ(profile->hardCurrency, gemsLeft) << id;
        EXPECT_EQ(profile->softCurrency, coins) << id;
    }
    EXPECT_EQ(squad->players.size(), 2u);
    // Four cases could be paid for and are refused all the same, one message each. The case with 9
    // gems and "forCoins" fail for want of money instead.
    for (int i = 0; i < 4; ++i) ExpectLogged("sells nothing that exists");
}

// Whatever the game has just done when its process ends: price, goods and the record of the purchase belong together.
TEST_F(Shop, KilledAtAnyMomentAPurchaseIsWholeOrNone) {
    Fill<WeeklyOffersMasterList>(R"([{"Id":"w","WeekId":1},
        {"Id":"o","WeekId":1,"OfferId":1,"RewardType":2,"RewardId":"25","Amount":25,"Price":40,"CurrencyType":0,"Unlimited":false}])");
    Fill<TimeLimitedOffersMasterList>(R"([{"Id":"t","RewardType":1,"RewardId":"a","Price":10}])");
    Fill<PacksOffersMasterList>(R"([{"Id":"s","PackOfferType":1,"BoosterPack":5,"Gems":60,"Skullies":70,"Player":"b","Ball":"ball7",
        "DailyGiftGems":5,"DailyGiftDuration":7}])");
    // Both refer to rows of the list, so it must not be filled again while the lambdas below use
    // them.
    const auto &week = *WeeklyOffersMasterList::Instance().Entries()[0], &offer = *WeeklyOffersMasterList::Instance().Entries()[1];
    // All start from 10 gems and 40 coins. The weekly offer turns 40 coins into 25 gems, hence 35.
    // The bundle makes 10 + 60 = 70 gems and 40 + 70 + 100 = 210 coins, the last 100 from its
    // pack; its own player and the pack's two make 3. It is taken twice, and the second time must
    // add nothing.
    const struct {
        const char* what;
        std::function<void()> buy;
        std::string after;
    } purchases[] = {
        {"a pack", [this] { Buy("pack"); }, "0 gems, 140 coins, 2 players"},
        {"a weekly offer", [&] { BuyWeeklyOffer(week, offer); }, "35 gems, 0 coins, 0 players, sold"},
        {"a player", [] { BuyOfferedPlayer(*TimeLimitedOffersMasterList::Instance().Entries()[0]); }, "0 gems, 40 coins, 1 players"},
        {"the bundle, which is there once",
         [] {
             TakePackOffer(*PacksOffersMasterList::Instance().Entries()[0]);
             TakePackOffer(*PacksOffersMasterList::Instance().Entries()[0]);
         },
         "70 gems, 210 coins, 3 players, taken with 7 gifts"},
    };
    profile->hardCurrency = 10, profile->softCurrency = 40;
    // A purchase that is only half stored shows up as a third text. A bundle recorded without its
    // gifts, for example, would read "taken with 0 gifts".
    const auto state = [&](const UserDataInfo& info, const UserDataTeamPlayers& players) {
        std::string text = Format("{0} gems, {1} coins, {2} players", info.hardCurrency, info.softCurrency, players.players.size());
        if (IsWeeklyOfferSold(week, offer)) text += ", sold";
        if (info.packsAcquired)
            text += Format(", taken with {0} gifts", info.packsDailyGifts.empty() ? 0 : info.packsDailyGifts[0].daysLeft);
        return text;
    };
    for (const auto& [what, buy, after] : purchases) {
        std::map<std::string, int> seen;
        for (bool finished = false; !finished;) {
            // Each run adds one to a count in seen, so the sum is the number of runs so far: the
            // first child dies at its first step, the second at its second.
            const int moment = std::accumulate(seen.begin(), seen.end(), 0, [](int sum, const auto& one) { return sum + one.second; });
            LocalStorage::Instance().DeleteAll();
            // The storage has just been emptied, so the checksums remembered from the last save no
            // longer describe it. They are cleared before the starting state is saved again.
            profile->lastSavedDataCRC = squad->lastSavedDataCRC = 0;
            manager.SaveUserLocal();
            Settings::Close();
            // The child buys with its own copy of the memory, so profile and squad keep their
            // starting values here. Only what it stores reaches the parent.
            const pid_t game = fork();
            if (game == 0) {
                // Every step of a purchase leaves a line in the log, and most tell others of it.
                int left = moment;
                // Both listeners refer to the same counter, so log lines and currency events are
                // counted together. With left at 2, the third step kills.
                const auto step = [&left] {
                    // SIGKILL cannot be caught, so no destructor or exit handler gets a chance to
                    // finish the work.
                    if (left-- == 0) raise(SIGKILL);
                };
                Log::Listen([step](const LogLine&) { step(); });
                GameEventDispatcher::Instance()->AddListener(EvnCurrencyValueUpdate::NAME, [step](Tracked*, const GameEvent&) { step(); });
                buy();
                if (const auto opened = packs.GetNextOpenedPack()) {   // the player has seen it
                    packs.GrantOpenedPack(*opened);
                    manager.Save();
                }
                // Returning instead would let the child carry on with the rest of the test and the
                // tests after it.
                _exit(0);
            }
            int status = 0;
            waitpid(game, &status, 0);
            // False for a child that was killed, so the loop goes on until the purchase has fewer
            // steps than the run allows.
            finished = WIFEXITED(status);

            const auto stored = UserDataInfo::ReadFromLocal();
            const auto storedSquad = UserDataTeamPlayers::ReadFromLocal();
            ASSERT_TRUE(stored && storedSquad);
            // Profile and squad are read separately and have to be tied together before packs are
            // granted to them.
            storedSquad->userDataInfo = stored;
            manager.SetUserDataInfo(stored), manager.SetUserDataTeamPlayers(storedSquad);
            packs.GrantOpenedPacks();   // as the next start does
            ++seen[state(*stored, *storedSquad)];
            // The next round saves what the manager holds, so the starting data must be back in
            // place by then.
            manager.SetUserDataInfo(profile), manager.SetUserDataTeamPlayers(squad);
        }
        // Comes before the lookups below, because seen[...] adds a missing key and would change
        // the size.
        EXPECT_EQ(seen.size(), 2u) << what;
        EXPECT_GT(seen["10 gems, 40 coins, 0 players"], 1) << what;
        // The run that gets through counts once, so more than one means that a child was also
        // killed after everything was stored.
        EXPECT_GT(seen[after], 1) << what;
        for (const auto& [text, times] : seen) EXPECT_TRUE(text == after || text == "10 gems, 40 coins, 0 players") << what << ": " << text;
    }
}

// --- what is on offer when ---

TEST_F(Shop, TheWeekThatRunsIsOnOffer) {
    // Rows with dates are weeks, rows with an OfferId their offers, joined by WeekId. Week b
    // begins on the 15th, but a keeps its place until its last second. Without an EndTime b ends
    // at 00:00:00 on the 22nd, and one second later nothing is on offer.
    Fill<WeeklyOffersMasterList>(R"([
        {"Id":"past","WeekId":1,"StartDate":"2026-03-02","EndDate":"2026-03-08","EndTime":"23:59:59"},{"Id":"past1","WeekId":1,"OfferId":1},
        {"Id":"a","WeekId":2,"StartDate":"2026-03-09","EndDate":"2026-03-15","EndTime":"23:59:59"},{"Id":"a1","WeekId":2,"OfferId":1},{"Id":"a2","WeekId":2,"OfferId":2},
        {"Id":"b","WeekId":3,"StartDate":"2026-03-15","EndDate":"2026-03-22"},{"Id":"other","WeekId":9,"OfferId":1}])");
    const std::pair<DateTime, std::string> cases[] = {
        {DateTime(2026, 3, 1), ""},    {DateTime(2026, 3, 9), "a a1 a2 "}, {DateTime(2026, 3, 15, 23, 59, 59), "a a1 a2 "},
        {DateTime(2026, 3, 16), "b "}, {DateTime(2026, 3, 22), "b "},      {DateTime(2026, 3, 22, 0, 0, 1), ""}};
    for (const auto& [now, expected] : cases) {
        Clock::UseSimulated(now.WithKind(DateTime::Kind::Utc));
        std::string offers;
        for (const auto& row : WeeklyOffersMasterList::Instance().GetCurrentOffers()) offers += row->Id + " ";
        EXPECT_EQ(offers, expected) << now.ToText();
    }
}

TEST_F(Shop, ALimitedOfferIsSoldOnceAWeekInWhateverTimeZone) {
    Fill<WeeklyOffersMasterList>(R"([{"Id":"w1","WeekId":1,"StartDate":"2026-03-09"},{"Id":"w2","WeekId":2,"StartDate":"2026-03-16"},
        {"Id":"once","OfferId":1,"RewardType":1,"RewardId":"5","Price":1,"CurrencyType":1,"Unlimited":false},
        {"Id":"often","OfferId":2,"RewardType":1,"RewardId":"5","Price":1,"CurrencyType":1}])");
    const auto rows = WeeklyOffersMasterList::Instance().Entries();
    profile->hardCurrency = 9;
    // A braced list is evaluated from left to right, so the order of sales is certain. "once" is
    // refused the second time in week 1 and sold again in week 2, while "often" sells twice in one
    // week. Four sales at 1 gem leave 5 of 9 and bring 4 times 5 coins.
    const std::vector<bool> sales = {BuyWeeklyOffer(*rows[0], *rows[2]), BuyWeeklyOffer(*rows[0], *rows[2]),
                                     BuyWeeklyOffer(*rows[1], *rows[2]), BuyWeeklyOffer(*rows[0], *rows[3]),
                                     BuyWeeklyOffer(*rows[0], *rows[3])};
    EXPECT_EQ(sales, (std::vector<bool>{true, false, true, true, true}));
    EXPECT_EQ(profile->hardCurrency, 5);
    EXPECT_EQ(profile->softCurrency, 20);

    setenv("TZ", "Asia/Tokyo", 1), tzset();
    // The week is read anew under the other time zone, and the sale noted before must still be
    // found for it.
    Fill<WeeklyOffersMasterList>(R"([{"Id":"w1","WeekId":1,"StartDate":"2026-03-09"}])");
    EXPECT_TRUE(IsWeeklyOfferSold(*WeeklyOffersMasterList::Instance().Entries()[0], *rows[2]));
}

TEST_F(Shop, APlayerIsOfferedUntilTheNextOne) {
    Fill<TimeLimitedOffersMasterList>(R"([{"Id":"a","StartDate":"2026-03-09","Time":"00:00:00"},{"Id":"late","StartDate":"2026-03-01"},
        {"Id":"b","StartDate":"2026-03-12","Time":"18:00:00"},{"Id":"b2","StartDate":"2026-03-12","Time":"18:00:00"},{"Id":"end","StartDate":"2026-03-16"}])");
    // The expected numbers are row indexes. When b and b2 begin in the same second, the later row,
    // 3, is current. Before the start of "a" the answer is the last row, 4, even though "late",
    // which stands out of order, has an earlier date.
    const std::pair<DateTime, int> cases[] = {{DateTime(2026, 3, 8), 4},
                                              {DateTime(2026, 3, 9), 0},
                                              {DateTime(2026, 3, 12, 17, 59, 59), 0},
                                              {DateTime(2026, 3, 12, 18), 3},
                                              {DateTime(2026, 4, 1), 4}};
    for (const auto& [now, expected] : cases) {
        Clock::UseSimulated(now.WithKind(DateTime::Kind::Utc));
        EXPECT_EQ(TimeLimitedOffersMasterList::Instance().GetCurrentOfferIndex(), expected) << now.ToText();
    }
}

TEST_F(Shop, AnOfferedPlayerWhomTheClubHasGainsExperience) {
    Fill<TimeLimitedOffersMasterList>(
        R"([{"Id":"t","RewardType":1,"RewardId":"a","Price":10},{"Id":"x","RewardType":1,"RewardId":"nobody","Price":10}])");
    const auto rows = TimeLimitedOffersMasterList::Instance().Entries();
    profile->hardCurrency = 20;
    // This refusal must cost nothing: with 10 gems gone, the second purchase of "a" below could
    // not be paid.
    EXPECT_FALSE(BuyOfferedPlayer(*rows[1]));
    const auto first = BuyOfferedPlayer(*rows[0]), again = BuyOfferedPlayer(*rows[0]);
    // The second purchase hands back the player already in the squad, not another copy of him.
    EXPECT_EQ(first, again);
    EXPECT_EQ(squad->players.size(), 1u);
    EXPECT_FALSE(BuyOfferedPlayer(*rows[0])) << "nothing is left to pay with";
    EXPECT_EQ(profile->hardCurrency, 0);
}

TEST_F(Shop, WhatTheClubHasAlreadyIsNotSold) {
    Fill<TimeLimitedOffersMasterList>(R"([{"Id":"t","RewardType":1,"RewardId":"a","Price":10}])");
    Fill<WeeklyOffersMasterList>(R"([{"Id":"w","WeekId":1},
        {"Id":"player","OfferId":1,"RewardType":0,"RewardId":"a","Amount":1,"Price":10,"CurrencyType":1},
        {"Id":"ball","OfferId":2,"RewardType":9,"RewardId":"ball7","Amount":1,"Price":10,"CurrencyType":1},
        {"Id":"crest","OfferId":3,"RewardType":13,"RewardId":"shape3","Amount":1,"Price":10,"CurrencyType":1}])");
    const auto rows = WeeklyOffersMasterList::Instance().Entries();
    // In the first pass all four sales succeed at 10 gems each, leaving 60, although "a" is bought
    // twice. In the second pass the ball and the crest are owned and "a" is at his last level, so
    // all 100 gems stay.
    for (const int sold : {4, 0}) {
        profile->hardCurrency = 100;
        int sales = BuyOfferedPlayer(*TimeLimitedOffersMasterList::Instance().Entries()[0]) != nullptr;
        for (std::size_t i = 1; i < rows.size(); ++i) sales += BuyWeeklyOffer(*rows[0], *rows[i]);
        EXPECT_EQ(sales, sold);
        EXPECT_EQ(profile->hardCurrency, 100 - 10 * sold);
        squad->GetPlayerData("a")->SetUpgradeData(3, 30);   // his last level: until then he gains experience
    }
}

TEST_F(InTheMenu, ABundleShowsTheCoinsForABallThatTheClubHas) {
    // The ball has to be owned before the bundle is bought, or there would be no reason to show
    // coins in its place.
    Profile().balls.Add(7);
    NorlUIManager::Instance()->ActivateGUI({.name = "ShopScreen"});
    Seconds(1);
    FindComponent<StarterPackSection>()->OnBuyButtonClick();
    Seconds(1);
    std::string shown;
    for (const PackOfferItem* item : FindComponents<PackOfferItem>()) shown += item->descriptionText->GetText() + " ";
    EXPECT_NE(shown.find(ShownAmount(Profile().softCurrency)), std::string::npos) << shown;
    EXPECT_EQ(shown.find("Melon"), std::string::npos) << shown;
}

TEST_F(InTheMenu, WhatTheFirstBoughtGemsGoForIsTold) {
    const auto week = WeeklyOffersMasterList::Instance().GetCurrentOffers();
    // Buys the same coins each time and returns how many "first_item_buy" events have been sent in
    // total. The count runs on between calls, so 1 followed by 1 means that the last purchase sent
    // none.
    const auto buyCoins = [this] {
        FindObject("coins1")->Get<Button>()->Click();
        dynamic_cast<ShopConfirmPopup&>(*NorlUIMsgBoxManager::Instance()->GetShowingPopup(ShopConfirmPopup::GUIName)).OnBuyClick();
        Seconds(1);
        return std::ranges::count(Analytics::Sent(), "first_item_buy", &AnalyticsEvent::name);
    };
    ChangeSoftAndHardCurrency(Profile(), 10'000, 100);
    NorlUIManager::Instance()->ActivateGUI({.name = ShopScreen::GUIName});
    Seconds(1);
    EXPECT_EQ(buyCoins(), 0) << "these gems were won";
    const auto gems = std::ranges::find(week, PrizeItemType::GEMS, &WeeklyOffersEntry::RewardType);
    // The first row of the current week is the week itself, which the sale needs along with the
    // offer.
    ASSERT_TRUE(gems != week.end() && BuyWeeklyOffer(*week.front(), **gems));
    EXPECT_EQ(buyCoins(), 1);
    EXPECT_EQ(buyCoins(), 1);
}
