#include "game/store/shop_manager.h"

#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include "game/store/shop_master_lists.h"
#include "tests/game/progress/club_test.h"

using namespace korvanta;

class Shop : public ClubTest {
protected:
    Shop() {
        FillPlayers(Players("abcdefgh", PlayerQuality::COMMON));
        FillPacks(
            R"("CardCount":3,"MinPlayerCards":2,"MaxPlayerCards":2,"Common":1000,"MaxCommon":2,"Soft":1,"MinSoft":100,"MaxSoft":100)");
        Fill<ShopMasterList>(R"([{"Id":"coins","CurrencyType":1,"Price":10,"ShopCategory":0,"Reward":"500"},
            {"Id":"pack","CurrencyType":1,"Price":10,"ShopCategory":3,"Reward":"Gold"},
            {"Id":"forCoins","CurrencyType":0,"Price":1,"ShopCategory":0,"Reward":"500"},
            {"Id":"gems","CurrencyType":1,"Price":10,"ShopCategory":1,"Reward":"20"},
            {"Id":"timed","CurrencyType":1,"Price":10,"ShopCategory":2,"Reward":"20"},
            {"Id":"manyCoins","CurrencyType":1,"Price":10,"ShopCategory":0,"Reward":"many"},
            {"Id":"noSuchPack","CurrencyType":1,"Price":10,"ShopCategory":3,"Reward":"Wood"}])");
    }
    bool Buy(std::string_view id) {
        bool bought = false;
        ShopManager::Instance().Buy(ShopMasterList::Instance().GetEntryById(id),
                                    [&](bool done, std::shared_ptr<ShopEntry>) { bought = done; });
        return bought;
    }
};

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
    for (int i = 0; i < 4; ++i) ExpectLogged("sells nothing that exists");
}

// Whatever the game has just done when its process ends: the price is paid and the pack is the player's, or neither.
TEST_F(Shop, KilledAtAnyMomentPriceAndPackBelongTogether) {
    profile->hardCurrency = 10;
    int moments = 0, unpaid = 0, paid = 0;
    for (bool finished = false; !finished; ++moments) {
        profile->lastSavedDataCRC = squad->lastSavedDataCRC = 0;
        manager.SaveUserLocal();
        Settings::Close();
        const pid_t game = fork();
        if (game == 0) {
            // Every step of a purchase leaves a line in the log, and most tell others of it.
            int left = moments;
            const auto step = [&left] {
                if (left-- == 0) raise(SIGKILL);
            };
            Log::Listen([step](const LogLine&) { step(); });
            GameEventDispatcher::Instance()->AddListener(EvnCurrencyValueUpdate::NAME, [step](Tracked*, const GameEvent&) { step(); });
            Buy("pack");
            if (const auto opened = packs.GetNextOpenedPack()) packs.GrantOpenedPack(*opened);   // when the player has seen it
            manager.Save(false);
            _exit(0);
        }
        int status = 0;
        waitpid(game, &status, 0);
        finished = WIFEXITED(status);

        const auto stored = UserDataInfo::ReadFromLocal();
        const auto storedSquad = UserDataTeamPlayers::ReadFromLocal();
        ASSERT_TRUE(stored && storedSquad);
        storedSquad->userDataInfo = stored;
        manager.SetUserDataInfo(stored), manager.SetUserDataTeamPlayers(storedSquad);
        packs.GrantOpenedPacks();   // as the next start does
        const bool isPaid = stored->hardCurrency == 0;
        EXPECT_EQ(stored->hardCurrency, isPaid ? 0 : 10);
        EXPECT_EQ(stored->softCurrency, isPaid ? 100 : 0) << "killed at step " << moments;
        EXPECT_EQ(storedSquad->players.size(), isPaid ? 2u : 0u) << "killed at step " << moments;
        ++(isPaid ? paid : unpaid);
        manager.SetUserDataInfo(profile), manager.SetUserDataTeamPlayers(squad);
    }
    EXPECT_GT(unpaid, 3);
    EXPECT_GT(paid, 3);
}
