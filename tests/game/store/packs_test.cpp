#include <array>
#include <cmath>
#include <set>

#include "engine/device/ads.h"
#include "game/store/booster_pack_probability.h"
#include "game/store/booster_pack_slots.h"
#include "game/store/packs/booster_pack_details_screen.h"
#include "game/store/packs/booster_pack_screen.h"
#include "game/store/packs/drop_rates.h"
#include "game/ui/norl_ui_manager.h"
#include "tests/game/career/in_the_menu.h"
#include "tests/game/progress/club_test.h"

using namespace korvanta;

using PlayerIds = std::vector<std::string>;

class Packs : public ClubTest {
protected:
    // Players by quality, then all else that is in it.
    static std::string Describe(const BoosterPackContent& pack) {
        std::string text = Format("{0}{1}{2}{3}", pack.totalCommon, pack.totalRare, pack.totalEpic, pack.totalLegendary);
        const std::pair<const char*, int> others[] = {{"coins", pack.totalSoftCurrency},
                                                      {"gems", pack.totalHardCurrency},
                                                      {"drinks", pack.totalEnergy},
                                                      {"can", pack.xpCan1 + pack.xpCan2 + pack.xpCan3},
                                                      {"parts", pack.totalCustomItems}};
        for (const auto& [name, amount] : others)
            if (amount > 0) text += Format(" {0}{1}", amount, name);
        return text;
    }
    static std::set<std::string> RollMany(int partsLeft) {
        std::set<std::string> results;
        for (int i = 0; i < 200; ++i) results.insert(Describe(*BoosterPackProbability::GetDroppables(BoosterPackType::Gold, partsLeft)));
        return results;
    }
};

TEST_F(Packs, HoldWhatTheirRowAllows) {
    const std::string coins = R"("Soft":100,"MinSoft":7,"MaxSoft":7,)", drinks = R"("Energy":1,"MinEnergy":2,"MaxEnergy":2,)";
    const auto players = [](int from, int to) { return Format(R"("MinPlayerCards":{0},"MaxPlayerCards":{1},)", from, to); };
    const struct {
        const char* why;
        std::string columns;
        int partsLeft;
        std::set<std::string> results;
    } cases[] = {
        {"one card each", coins + drinks + players(3, 3) + R"("CardCount":5,"Common":1000,"MaxCommon":3)", 0, {"3000 7coins 2drinks"}},
        {"of the best quality one more than promised",
         coins + players(4, 4) + R"("CardCount":5,"Epic":1000,"MinEpic":1,"MaxEpic":5,"MaxCommon":5)",
         0,
         {"2020 7coins"}},
        {"below the best quality all stay",
         coins + players(4, 4) + R"("CardCount":5,"Rare":1000,"MinEpic":1,"MaxEpic":5,"MaxRare":5)",
         0,
         {"0310 7coins"}},
        {"without a promise the first one sets it",
         coins + players(4, 4) + R"("CardCount":5,"Rare":1000,"MaxRare":5,"MaxCommon":5)",
         0,
         {"3100 7coins"}},
        {"commons fill up whatever their maximum", coins + players(4, 4) + R"("CardCount":5,"Rare":1000,"MaxRare":5)", 0, {"3100 7coins"}},
        {"players only", coins + drinks + R"("CardCount":3,"OnlyPlayers":true,"Common":1000,"MaxCommon":3)", 5, {"3000 7coins"}},
        {"the currency's place stays free", players(1, 1) + R"("CardCount":4,"Common":1000,"MaxCommon":1)", 0, {"3000"}},
        {"parts as far as the club lacks some",
         players(1, 1) + R"("CardCount":5,"Common":1000,"MaxCommon":1,"CustomItems":1)",
         2,
         {"2000 2parts"}},
        {"drinks once, then parts", drinks + players(1, 1) + R"("CardCount":5,"Common":1000,"MaxCommon":1)", 9, {"1000 2drinks 2parts"}},
        {"drinks once, then commons", drinks + players(1, 1) + R"("CardCount":5,"Common":1000,"MaxCommon":1)", 0, {"3000 2drinks"}},
        {"either currency, never both",
         players(1, 1) + R"("CardCount":2,"Common":1000,"MaxCommon":1,"Soft":1,"Hard":1,"MinSoft":3,"MaxSoft":4,"MinHard":1,"MaxHard":1)",
         0,
         {"1000 3coins", "1000 4coins", "1000 1gems"}},
    };
    for (const auto& [why, columns, partsLeft, results] : cases) {
        FillPacks(columns);
        EXPECT_EQ(RollMany(partsLeft), results) << why;
    }
}

TEST_F(Packs, NobodyComesTwiceAndNobodyWhoIsNotInPacks) {
    FillPlayers(Players("abc", PlayerQuality::COMMON) + Players("d", PlayerQuality::COMMON, 0) + Players("e", PlayerQuality::COMMON, 1, 2) +
                Players("r", PlayerQuality::RARE) + Players("m", PlayerQuality::MYTHICAL));
    FillPacks(R"("CardCount":6,"MinPlayerCards":5,"MaxPlayerCards":5,"MinCommon":4,"MinRare":1,"MaxCommon":4,"MaxRare":1,
                 "CommonMinAbsXP":12,"CommonMaxAbsXP":13,"RareMinAbsXP":900,"RareMaxAbsXP":901)");
    const auto pack = packs.OpenPack(BoosterPackType::Gold);
    ExpectLogged("tries 1000 to get a card");
    EXPECT_EQ(pack->totalCommon, 4);
    EXPECT_EQ(std::set(pack->playerIdList.begin(), pack->playerIdList.end()), (std::set<std::string>{"a", "b", "c", "r"}));
    ASSERT_EQ(pack->playerDatas.size(), 4u);
    EXPECT_EQ(pack->playerDatas[0]->absXP, 12);
    EXPECT_EQ(pack->playerDatas[0]->absLevel, 2);
    EXPECT_EQ(pack->playerDatas[3]->absLevel, 4) << "no card is above its quality's last level";
    EXPECT_TRUE(squad->players.empty()) << "opening gives nothing yet";

    const auto lesson = packs.OpenFixedBoosterPack({"a", "nobody"}, BoosterPackType::Initial);
    EXPECT_EQ(lesson->playerDatas, (decltype(lesson->playerDatas){nullptr, nullptr}));
    EXPECT_EQ(packs.LastOpenedPackContent(), lesson);
}

TEST_F(Packs, HoldPartsThatTheClubLacks) {
    Fill<BallMasterList>(R"([{"Id":"ball1","Default":true},{"Id":"ball7","Default":false}])");
    balls.UpdateDefaultsToUserData();
    FillPlayers(Players("abcdefg", PlayerQuality::COMMON));
    FillPacks(R"("CardCount":5,"MinPlayerCards":1,"MaxPlayerCards":1,"Common":1000,"MaxCommon":1,"CustomItems":1)");
    for (const int ball : {7, 0}) {
        const auto pack = packs.OpenPack(BoosterPackType::Gold);
        EXPECT_EQ(pack->ball, ball);
        EXPECT_EQ(pack->totalCustomItems, ball ? 1 : 0);
        packs.GrantOpenedPack(*pack);
    }
    EXPECT_TRUE(profile->balls.Has(7));
}

// Of the balls that are left only one has room in a pack, and the one of a pack that waits to be seen is taken.
TEST_F(Packs, HoldAsManyCardsAsTheyPromise) {
    Fill<BallMasterList>(R"([{"Id":"ball7","Default":false},{"Id":"ball8","Default":false}])");
    balls.UpdateDefaultsToUserData();
    FillPlayers(Players("abcdefg", PlayerQuality::COMMON));
    FillPacks(
        R"("CardCount":4,"MinPlayerCards":1,"MaxPlayerCards":1,"Common":1000,"MaxCommon":1,"CustomItems":1,"Soft":1,"MinSoft":5,"MaxSoft":5)");
    for (const int parts : {1, 0}) {
        const auto pack = packs.OpenPack(BoosterPackType::Gold);
        EXPECT_EQ(pack->GetTotalParts(), parts);
        EXPECT_EQ(pack->playerDatas.size(), 3u - static_cast<std::size_t>(parts));
        EXPECT_EQ(pack->GetTotalPlayers(), 3 - parts);
    }
}

// A daily reward and a gift may both be packs, opened before the first of them is seen.
TEST_F(Packs, EachOpenedOneIsGivenOnceWheneverTheGameEnds) {
    FillPlayers(Players("abcdefgh", PlayerQuality::COMMON));
    FillPacks(R"("CardCount":3,"MinPlayerCards":1,"MaxPlayerCards":1,"Common":1000,"MaxCommon":1,"Soft":1,"MinSoft":100,"MaxSoft":999)");
    const auto first = packs.OpenPack(BoosterPackType::Gold), second = packs.OpenPack(BoosterPackType::Gold);
    const auto third = packs.OpenPack(BoosterPackType::Gold);
    ASSERT_EQ(packs.GetNextOpenedPack()->playerIdList, first->playerIdList);
    EXPECT_TRUE(packs.GrantOpenedPack(*packs.GetNextOpenedPack()));
    EXPECT_FALSE(packs.GrantOpenedPack(*first));
    EXPECT_EQ(profile->softCurrency, first->totalSoftCurrency);

    // A video gives another one in its place.
    const auto other = packs.Reroll(*second);
    EXPECT_FALSE(packs.GrantOpenedPack(*second));
    EXPECT_FALSE(packs.Reroll(*second));
    EXPECT_EQ(packs.GetNextOpenedPack()->totalSoftCurrency, other->totalSoftCurrency);

    manager.SaveUserLocal();
    manager.SetUserDataInfo(UserDataInfo::ReadFromLocal());   // the game was ended and starts again
    squad->userDataInfo = manager.UserDataInfo();
    const char* const ofANewerGame =
        R"({"totalHardCurrency":7,"ofANewerGame":1,"playerDatas":[1,{"playerId":"nobody"}],"totalEnergy":"many"})";
    for (const char* text : {"damaged", ofANewerGame}) manager.UserDataInfo()->openedPacks.push_back(text);
    packs.GrantOpenedPacks();
    ExpectLogged("An opened pack of the profile cannot be read: damaged");
    EXPECT_EQ(manager.UserDataInfo()->softCurrency, first->totalSoftCurrency + other->totalSoftCurrency + third->totalSoftCurrency);
    EXPECT_EQ(manager.UserDataInfo()->hardCurrency, 7);
    EXPECT_FALSE(squad->HasPlayer("nobody"));
    for (const auto& pack : {first, other, third})
        for (const auto& id : pack->playerIdList) EXPECT_TRUE(squad->HasPlayer(id));
    manager.UserDataInfo()->openedPacks.push_back(ofANewerGame);
    EXPECT_TRUE(packs.GrantOpenedPack(*packs.GetNextOpenedPack())) << "or its screen would show it for ever";
    EXPECT_EQ(packs.GetNextOpenedPack(), nullptr);
}

TEST_F(Packs, ThatNobodyLooksAtAreGivenAllTheSame) {
    FillPlayers(Players("abcdefgh", PlayerQuality::COMMON));
    FillPacks(R"("CardCount":3,"MinPlayerCards":1,"MaxPlayerCards":1,"Common":1000,"MaxCommon":1,"Soft":1,"MinSoft":100,"MaxSoft":999)");
    int coins = 0;
    for (int i = 0; i < 25; ++i) coins += packs.OpenPack(BoosterPackType::Gold)->totalSoftCurrency;
    EXPECT_EQ(profile->openedPacks.size(), 10u) << "the profile has no room for all";
    packs.GrantOpenedPacks();
    EXPECT_EQ(profile->softCurrency, coins);
}

TEST_F(Packs, MoveUpInTheirSlotsWithTheirTimes) {
    using enum BoosterPackType;
    const struct {
        int opened, active, ready;   // before it
        bool opens;
        int activeAfter, readyAfter;
    } cases[] = {
        {1, 3, 0b0110, true, 2, 0b0010}, {0, -1, 0b1011, true, -1, 0b0101}, {3, 1, 0b1001, true, 1, 0b0001},
        {2, 0, 0b0100, true, 0, 0},      {1, 1, 0b0100, false, 1, 0b0100},  {4, 0, 0b0100, false, 0, 0b0100},
    };
    for (const auto& c : cases) {
        profile->boosterPackSlots = std::vector{Free, Gold, Silver, Bronze};
        profile->slotActive = c.active, profile->slotsReadyToOpen = c.ready;
        const auto pack = TakeReadyPack(*profile, c.opened);
        EXPECT_EQ(pack.has_value(), c.opens) << c.opened;
        EXPECT_EQ(profile->boosterPackSlots.size(), c.opens ? 3u : 4u);
        EXPECT_EQ(profile->slotActive, c.activeAfter) << c.opened;
        EXPECT_EQ(profile->slotsReadyToOpen, c.readyAfter) << c.opened;
    }
}

TEST_F(Packs, NotWaitingCostsWhatIsLeftOfTheTime) {
    FillPacks(R"("UnlockTime":3)");
    Fill<GameConstantsMasterList>(R"([{"Id":"OpenBoosterPackCostInGems","Value":"24"}])");
    SetTime(DateTime(2026, 6, 1, 12));
    const std::int64_t now = GameNow().Ticks();
    EXPECT_EQ(GetPriceToOpenNow(BoosterPackType::Gold), 3);
    profile->boosterPackSlots = std::vector{BoosterPackType::Gold};
    // Somebody who has put his clock back waits from now on, not until it has caught up.
    const struct {
        int secondsAgo, price, secondsLeft;
    } cases[] = {{3600, 2, 7200}, {10'790, 1, 10}, {10'801, 1, -1}, {-86'400, 3, 10'800}};
    for (const auto& [secondsAgo, price, secondsLeft] : cases) {
        SetBoosterPackSlotActive(*profile, 0, now - secondsAgo * TimeSpan::kPerSecond);
        EXPECT_EQ(GetPriceToOpenNow(*profile), price) << secondsAgo;
        EXPECT_EQ(GetSecondsToUnlock(*profile), secondsLeft) << secondsAgo;
    }
    EXPECT_EQ(profile->slotActiveStartTime, now);
}

// --- in the game, with its own tables ---

using SlowPackContent = InTheMenu;

TEST_F(SlowPackContent, IsWhatTheScreenSaysOfItsOdds) {
    using enum BoosterPackType;
    for (const auto type : {Free, Common, Bronze, Silver, Gold, Platinum}) {
        std::array<double, 4> drawn{};
        for (int i = 0; i < 100'000; ++i) {
            const auto pack = BoosterPackProbability::GetDroppables(type, 40);
            const std::array players{pack->totalCommon, pack->totalRare, pack->totalEpic, pack->totalLegendary};
            for (std::size_t q = 0; q < 4; ++q) drawn[q] += players[q];
        }
        const double all = drawn[0] + drawn[1] + drawn[2] + drawn[3];
        BoosterPackDetailsScreen::ShowWithBuyLayout(type, {}, CurrencyType::HARD_CASH, 1);
        Frames(2);
        const auto* screen = NorlUIManager::Instance()->GetActiveGUIComponent<BoosterPackDetailsScreen>(BoosterPackDetailsScreen::GUIName);
        for (std::size_t q = 0; q < 4; ++q) {
            const std::string shown = screen->dropRates->rates[q]->GetText();
            const double share = drawn[q] / all, chance = 5 * std::sqrt(share * (1 - share) / all);
            EXPECT_NEAR(*ParseNumber(shown.substr(0, shown.find(' '))), 100 * share, 0.051 + 100 * chance)
                << EnumName(type) << ' ' << shown;
        }
        NorlUIManager::Instance()->DeactivateGUI(BoosterPackDetailsScreen::GUIName);
        Frames(2);
    }
}

// A pack may be rolled again so many times; the next one as often.
TEST_F(InTheMenu, EachPackHasVideosOfItsOwn) {
    for (int i = 0; i < 2; ++i) BoosterPackManager::Instance()->OpenPack(BoosterPackType::Gold);
    auto& screen = *NorlUIManager::Instance()->ActivateGUI({.name = BoosterPackScreen::GUIName})->Owner().Get<BoosterPackScreen>();
    for (const int pack : {1, 2}) {
        int videos = 0;
        for (;; ++videos) {
            Seconds(2);
            screen.SkipReveal();
            Frames(2);
            EXPECT_FALSE(screen.showVideoButton->IsInteractable()) << "for a thumb that still taps, each time";
            Seconds(2);
            if (!screen.showVideoButton->IsInteractable()) break;
            screen.showVideoButton->Click();
            AdVideo::Finish();
        }
        EXPECT_EQ(videos, 6) << pack;
        screen.closeButton->Click();
    }
    EXPECT_TRUE(Profile().openedPacks.empty());
    EXPECT_TRUE(UserDataInfo::ReadFromLocal()->openedPacks.empty()) << "what was given is saved";
}
