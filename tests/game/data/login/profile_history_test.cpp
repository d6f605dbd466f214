#include <set>

#include "engine/base/random.h"
#include "game/data/login/profile_history.h"
#include "game/data/save/user_data_emblem.h"
#include "game/data/save/user_data_team_kit.h"
#include "game/data/save/user_data_team_players.h"
#include "game/data/storage/local_storage.h"
#include "game/store/booster_pack_slots.h"
#include "tests/game/data/login/login_test.h"

using namespace korvanta;

namespace {

// A state of the game, known by its club's name, and all that was played to get there.
struct Played {
    std::string name;
    std::set<int> rounds;
    bool Holds(const Played& other) const { return std::ranges::includes(rounds, other.rounds); }
};

}   // namespace

class SlowProfileHistory : public LoginTest {
protected:
    backend::Backend shared{{.data = folder / "shared.db", .content = shipped}};

    void Visit(const std::string& account, int device, int server) {
        answer = [this, server](const HttpCall& call) { return (server == 0 ? servers : shared).Answer(call); };
        Clock::Skip(3600);
        Use(Format("{0}-{1}", account, device), account);
        choices = 0;
        ASSERT_EQ(Login(), Result::UserLoaded);
        // What a start does by itself, and a present of the day
        manager.OnNewSession();
        manager.UserDataInfo()->hardCurrency += 1;
        manager.OnStarted();
    }
};

TEST_F(SlowProfileHistory, OnTwoDevicesAndTwoServersTheNewestGameGoesOnAndNobodyIsAskedWithoutNeed) {
    int round = 0, asked = 0, followed = 0;
    for (int player = 0; player < 25; ++player) {
        Random::Seed(static_cast<std::uint64_t>(player) + 1);
        const std::string account = Format("player{0}", player);
        Played onDevice[2], onServer[2];
        std::string story;
        for (int visit = 0; visit < 14; ++visit) {
            const int device = Random::Range(0, 2), server = Random::Range(0, 2);
            choice = Random::Range(0, 2) == 0 ? UserProgressSelect::Remote : UserProgressSelect::Local;
            Played &here = onDevice[device], &there = onServer[server];
            story += Format("\n  device {0} ({1}) at server {2} ({3})", device, here.name, server, there.name);

            ASSERT_NO_FATAL_FAILURE(Visit(account, device, server));
            const std::string now = manager.UserDataInfo()->teamName;
            const bool isOlder = here.Holds(there), isNewer = there.Holds(here);
            if (isOlder || isNewer) {
                ASSERT_EQ(choices, 0) << account << story;
                const Played& newest = isOlder ? here : there;
                if (!newest.rounds.empty()) {
                    ASSERT_EQ(now, newest.name) << account << story;
                }
                followed += !isOlder;
                here = newest;
            } else {
                ASSERT_TRUE(now == here.name || now == there.name) << now << story;
                asked += choices;
                std::set<int> all = here.rounds;
                all.insert(there.rounds.begin(), there.rounds.end());
                all.insert(++round);   // a decision, which another device may not know
                here = {now, all};
            }
            here.name = now;
            // What was played without a word to this server may still wait for the next save.
            if (ServersCopy(account)->teamName == now) there = here;

            for (int rounds = Random::Range(0, 3); rounds > 0; --rounds) {
                here.rounds.insert(++round);
                here.name = manager.UserDataInfo()->teamName = Format("Round {0}", round);
                manager.UserDataInfo()->softCurrency += Random::Range(-50, 50);   // won or spent
                manager.SaveUserLocal();
            }
            story += Format(", left as {0}", here.name);
            if (Random::Range(0, 4) == 0) {
                story += " without a word to the server";
                continue;
            }
            manager.Save(true);
            Pass(1);
            there = here;
        }
    }
    EXPECT_GT(asked, 0);
    EXPECT_GT(followed, 20);
}

// A profile has room for the marks of so many.
TEST_F(SlowProfileHistory, WhoPlaysOnAnotherDeviceEachTimeIsNeverAsked) {
    const auto play = [this](int device, int gems) {
        ASSERT_NO_FATAL_FAILURE(Visit("ana", device, 0));
        ASSERT_EQ(choices, 0) << device;
        manager.UserDataInfo()->softCurrency -= 10;   // so that neither of two games has more of everything
        manager.UserDataInfo()->hardCurrency = gems;
        manager.Save(true);
        Pass(1);
    };
    for (int device = 0; device < 80; ++device) ASSERT_NO_FATAL_FAILURE(play(device, 1000 + 10 * device));
    EXPECT_LT(manager.UserDataInfo()->deviceMarks.size(), 80u);
    ASSERT_NO_FATAL_FAILURE(Visit("ana", 0, 0));
    EXPECT_EQ(choices, 0);
    EXPECT_GE(manager.UserDataInfo()->hardCurrency, 1790);
}

TEST_F(LoginTest, APresentOfAStartOutlivesADeviceThatLayOpen) {
    ASSERT_TRUE(Login());
    Save({100, 10});
    Clock::Skip(3600);
    ASSERT_NO_FATAL_FAILURE(PlayElsewhere({100, 110}, false));
    Clock::Skip(3600);
    manager.Save(true);   // later, and in vain
    Pass(1);
    EXPECT_EQ(Here(), (Purse{100, 110}));
    EXPECT_EQ(OnServer(), (Purse{100, 110}));

    // Here it is started twice, and killed before it is sent; then the other device sends what lay open there.
    Set({100, 210});
    manager.UserDataInfo()->userSessionData->sessionNumber += 2;
    manager.OnStarted();
    Clock::Skip(3600);
    ASSERT_NO_FATAL_FAILURE(PlayElsewhere({100, 110}, false));
    ASSERT_TRUE(Login());
    EXPECT_EQ(Here(), (Purse{100, 210}));
    EXPECT_EQ(OnServer(), (Purse{100, 210}));
}

// Else the club that was left here would pass for a newer one, and replace what was won on another device.
TEST_F(LoginTest, TimeIsNoPlay) {
    const auto info = std::make_shared<UserDataInfo>(1);
    const auto kit = std::make_shared<UserDataTeamKit>(1);
    const ProfileSections club{info, std::make_shared<UserDataEmblem>(1), kit, std::make_shared<UserDataTeamPlayers>(info, kit)};
    info->currentOpenedEventEnergies = 3;
    SetBoosterPackSlotActive(*info, 1, 0);
    LocalStorage::Instance().SetString(ProfileHistory::UNPLAYED_KEY, "2657831357,3758297503,380192230,946825198,");
    EXPECT_TRUE(ProfileHistory::IsUnplayed(club)) << "an earlier version of the game has left it so";

    ProfileHistory::SetUnplayed(club);
    info->currentOpenedEventEnergies = 5;
    AddSlotReadyToOpen(*info, 1), ResetBoosterPackSlotActive(*info);
    EXPECT_TRUE(ProfileHistory::IsUnplayed(club));
    SetBoosterPackSlotActive(*info, 0, 0);
    EXPECT_FALSE(ProfileHistory::IsUnplayed(club)) << "another pack was chosen to wait for";
}
