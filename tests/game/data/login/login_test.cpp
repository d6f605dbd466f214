/*
 * Plays whole sessions of login and save against a simulated server. Use picks a device and an
 * account, Login loads the profile, Save changes the purse and uploads it, and PlayElsewhere moves
 * the server's copy ahead. The purse of skullies and gems tells the games apart: Here reads it on
 * the device, OnServer on the server. Uploads started with manager.Save take time, so Pass has to
 * run before the server is looked at. Further tests damage stored data, replies, the disk or the
 * process and check which game goes on.
 */
#include "tests/game/data/login/login_test.h"

#include <signal.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <thread>

#include "engine/net/http_server.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/data/save/stored_profile.h"
#include "game/progress/missions/mission_master_lists.h"

using namespace korvanta;

TEST_F(LoginTest, TheGameFollowsItsPlayerToAnotherDevice) {
    ASSERT_EQ(Login(), Result::UserLoaded);
    EXPECT_TRUE(manager.isANewUser);
    EXPECT_EQ(manager.UserDataInfo()->teamName, "Ana FC");
    EXPECT_EQ(manager.UserDataTeamPlayers()->players.size(), 10u);
    EXPECT_GE(manager.GetBaseRevision(), 2);
    const std::int64_t player = manager.UserDataInfo()->userId;
    // Server replies are wrapped in [res] and [/res], so a club name that contains the closing
    // mark must not cut the reply short. The accented letter checks that the text comes back byte
    // for byte.
    manager.UserDataInfo()->teamName = "Fútbol [/res] Club";
    Save({500, 0});

    Use("tablet");
    ASSERT_EQ(Login(), Result::UserLoaded);
    EXPECT_FALSE(manager.isANewUser);
    EXPECT_EQ(manager.UserDataInfo()->userId, player);
    EXPECT_EQ(manager.UserDataInfo()->teamName, "Fútbol [/res] Club");
    EXPECT_EQ(Here(), Purse(500, 0));
    Save({600, 0});

    Use("phone", "");   // which knows its account without a new sign-in
    ASSERT_EQ(Login(), Result::UserLoaded);
    EXPECT_EQ(Here(), Purse(600, 0));
}

TEST_F(SlowLoginTest, TheSameOverTheNetwork) {
    // Port 0 lets the system pick a free port, which Port() then reports. The handler is the same
    // simulated server as in the other tests, so what differs is the transport.
    const HttpServer network("127.0.0.1", 0, [this](const HttpCall& call) { return servers.Answer(call); });
    ASSERT_NE(network.Port(), 0);
    GameServer::Instance()->SetURL(Format("http://127.0.0.1:{0}", network.Port()));
    Clock::Reset();
    choice = UserProgressSelect::Local;

    ASSERT_EQ(Login(), Result::UserLoaded);
    Save({500, 0});
    Use("tablet");
    ASSERT_EQ(Login(), Result::UserLoaded);
    EXPECT_EQ(Here(), Purse(500, 0));
    PlayElsewhere({400, 5});
    // Neither purse covers the other, 600 against 400 skullies but 0 against 5 gems, so the player
    // is asked. Having chosen Local, he must be able to save 700 on top of it.
    Save({600, 0});
    EXPECT_EQ(choices, 1);
    EXPECT_EQ(Here(), Purse(600, 0));
    Save({700, 0});
    EXPECT_EQ(OnServer(), Purse(700, 0));
}

TEST_F(LoginTest, WithoutAnAccountTheGameStaysOnItsDevice) {
    // A request would throw here. The empty account has to keep the game off the network, and the
    // second login must find player and purse on the device alone.
    answer = [](const HttpCall&) -> HttpReply { throw std::logic_error("nobody should ask"); };
    Use("phone", "");
    ASSERT_EQ(Login(), Result::UserLoaded);
    Save({500, 0});
    const std::int64_t player = manager.UserDataInfo()->userId;
    Use("phone", "");
    ASSERT_EQ(Login(), Result::UserLoaded);
    EXPECT_EQ(manager.UserDataInfo()->userId, player);
    EXPECT_EQ(Here(), Purse(500, 0));
}

TEST_F(SlowLoginTest, TwoGamesOfOnePlayerAreSettledByTheRuleOrByHim) {
    using enum UserProgressSelect;
    // A purse that is at least as large in both currencies wins without a question. In the third
    // case 300 beats 200 although the player would have said Remote, because he is not asked. With
    // 300 and 0 against 200 and 5 neither side covers the other, and his answer decides.
    const struct {
        Purse here, elsewhere;
        UserProgressSelect says;
        int asked;
        Purse goesOn;
    } cases[] = {
        {{100, 0}, {200, 0}, Remote, 0, {200, 0}}, {{200, 0}, {200, 0}, Local, 0, {200, 0}}, {{300, 0}, {200, 0}, Remote, 0, {300, 0}},
        {{300, 0}, {200, 5}, Remote, 1, {200, 5}}, {{300, 0}, {200, 5}, Local, 1, {300, 0}},
    };
    ASSERT_EQ(Login(), Result::UserLoaded);
    for (const bool atLogin : {false, true})
        for (const auto& one : cases) {
            const std::string where =
                Format("{0} skullies here, {1} elsewhere, {2}", one.here.skullies, one.elsewhere.skullies, atLogin ? "login" : "save");
            // Device and server start each case from one common game, and the next steps make them
            // differ.
            Save({1, 0});
            PlayElsewhere(one.elsewhere);
            choices = 0;
            choice = one.says;
            if (atLogin) {
                // Kept on the device only, so that it is the login that discovers the two games.
                Set(one.here);
                manager.SaveUserLocal();
                ASSERT_EQ(Login(), Result::UserLoaded);
            } else Save(one.here);
            EXPECT_EQ(choices, one.asked) << where;
            EXPECT_EQ(Here(), one.goesOn) << where;
            ASSERT_EQ(Login(), Result::UserLoaded);   // the game ended before it was saved again
            EXPECT_EQ(Here(), one.goesOn) << where << ", after the next start";
            // Once settled, the game that goes on must be accepted by the server, whichever side
            // it came from.
            manager.Save(true);
            Pass(1);
            EXPECT_EQ(OnServer(), one.goesOn) << where;
            choice = Local;   // what follows is another story
        }
}

TEST_F(LoginTest, AnUndecidedPlayerKeepsBothGamesAndIsAskedAgain) {
    ASSERT_EQ(Login(), Result::UserLoaded);
    Save({1, 0});
    PlayElsewhere({200, 5});
    // Without a decision the login still succeeds with the device's game, and nothing is uploaded
    // over the server's. The question comes back at each attempt until it is answered.
    choice = UserProgressSelect::RequiresManualSelection;
    Save({300, 0});
    EXPECT_EQ(choices, 1);
    ASSERT_EQ(Login(), Result::UserLoaded);
    EXPECT_EQ(choices, 2);
    EXPECT_EQ(Here(), Purse(300, 0));
    EXPECT_EQ(OnServer(), Purse(200, 5));
    choice = UserProgressSelect::Remote;
    ASSERT_EQ(Login(), Result::UserLoaded);
    EXPECT_EQ(Here(), Purse(200, 5));
}

TEST_F(SlowLoginTest, EveryLoginEndsWhateverTheServerSays) {
    ASSERT_EQ(Login(), Result::UserLoaded);
    const std::int64_t player = manager.UserDataInfo()->userId;
    std::string good;
    // Records a genuine login reply, from which damaged ones are cut below.
    answer = [&](const HttpCall& call) {
        const HttpReply reply = servers.Answer(call);
        if (call.Field("op") == "lgin") good = reply.body;
        return reply;
    };
    ASSERT_EQ(Login(), Result::UserLoaded);

    // clang-format off
    const std::string answers[] = {"down", "", "<html>", "[res][/res]", "[res]", "[res]nonsense[/res]", "[res]5.{}[/res]", "[res]5.[][/res]", "[res]x.{}[/res]",
                                   "[res]99999999999999999999.{}[/res]", "[err]Item not found[/err]", "[err]Item not found.x.y[/err]", "[err][/err]",
                                   good.substr(0, good.size() / 2), good.substr(0, good.size() / 2) + "[/res]", good + good};
    // clang-format on
    int skullies = 10;
    // Each bad answer is given once to the login and once to the upload. A proper one consists of
    // [res], a number, a dot, an object and [/res]. The list breaks these parts, for instance with
    // a twenty-digit number that fits no 64-bit integer, and repeats or halves the recorded reply.
    for (const char* operation : {"lgin", "uptudc"})
        for (const std::string& bad : answers) {
            // A new amount in each round, 11, 12 and so on, so that a value left from an earlier
            // one cannot pass.
            Set({++skullies, 0});
            manager.SaveUserLocal();   // so that there is something to send
            answer = [&](const HttpCall& call) {
                if (call.Field("op") != operation) return servers.Answer(call);
                return bad == "down" ? HttpReply{500, ""} : HttpReply{200, bad};
            };
            // Any outcome will do here, as long as the login reports one. The next login, with the
            // server answering properly again, has to show the same player and purse.
            EXPECT_TRUE(Login()) << operation << ": " << bad.substr(0, 80);
            answer = [&](const HttpCall& call) { return servers.Answer(call); };
            EXPECT_EQ(Login(), Result::UserLoaded);
            EXPECT_EQ(manager.UserDataInfo()->userId, player);
            EXPECT_EQ(Here(), Purse(skullies, 0)) << operation << ": " << bad.substr(0, 80);
        }
    for (const HttpFault fault : {HttpFault{HttpFault::Kind::Refuse},
                                  {HttpFault::Kind::LoseReply},
                                  {HttpFault::Kind::CutReply},
                                  {HttpFault::Kind::None, 29},
                                  {HttpFault::Kind::None, 40}}) {
        Set({++skullies, 0});
        manager.SaveUserLocal();
        Http::Disturb(fault);
        EXPECT_TRUE(Login()) << static_cast<int>(fault.kind) << " " << fault.delay;
        // Outlasts the longest delay in the list, 40, so that a late reply does not reach into the
        // next login.
        Pass(70);
        EXPECT_EQ(Login(), Result::UserLoaded);
        EXPECT_EQ(Here(), Purse(skullies, 0)) << static_cast<int>(fault.kind) << " " << fault.delay;
    }
    // These messages are expected from the broken replies. Taking them out leaves only lines that
    // nobody foresaw.
    std::erase_if(log.lines, [](const LogLine& line) {
        return line.text.find("Error parsing string coming from server") != line.text.npos ||
               line.text.find("Decoding the server's copy") != line.text.npos;
    });
}

TEST_F(LoginTest, AnUploadWhoseAnswerGotLostIsNoConflict) {
    ASSERT_EQ(Login(), Result::UserLoaded);
    for (const bool restarts : {false, true}) {
        // The server stores this upload, but the device does not learn of it. It must recognise
        // the server's newer copy as its own, or the name given afterwards would count as one side
        // of a conflict.
        Http::Disturb({HttpFault::Kind::LoseReply});
        Save({100, 0});
        Pass(70);
        // Nothing by which the rule could tell which game is the newer one.
        const std::string name = restarts ? "Restarted" : "Renamed";
        manager.UserDataInfo()->teamName = name;
        // In the second round the new name is saved unforced and has to hold its own at the login
        // after a restart.
        manager.Save(!restarts);
        Pass(1);
        if (restarts) {
            Use("phone");
            ASSERT_EQ(Login(), Result::UserLoaded);
        }
        EXPECT_EQ(manager.UserDataInfo()->teamName, name);
        manager.Save(true);
        Pass(1);
        EXPECT_EQ(ServersCopy()->teamName, name);
    }
}

TEST_F(LoginTest, TheSaveAfterALostAnswerReachesTheServerByItself) {
    ASSERT_EQ(Login(), Result::UserLoaded);
    Http::Disturb({HttpFault::Kind::LoseReply});
    Save({100, 0});
    Pass(70);
    // Compared with the 100 and 0 on the server, 40 and 5 would look like a second game. Since
    // those 100 were this device's own upload, the save must go through without another login.
    Save({40, 5});
    Pass(1);
    EXPECT_EQ(OnServer(), Purse(40, 5));
}

TEST_F(LoginTest, SavesInQuickSuccessionArriveAsOne) {
    ASSERT_EQ(Login(), Result::UserLoaded);
    int uploads = 0;
    answer = [&](const HttpCall& call) {
        uploads += call.Field("op") == "uptudc";
        return servers.Answer(call);
    };
    // The first save starts an upload, and the four that come while it is under way are merged
    // into one more. That one takes the profile as it is when it leaves, so it carries the 6 set
    // after the last call.
    for (int skullies = 1; skullies <= 5; ++skullies) {
        Set({skullies, 0});
        manager.Save(true);
    }
    Set({6, 0});   // which travels with the last
    Pass(2);
    EXPECT_EQ(uploads, 2);
    EXPECT_EQ(OnServer(), Purse(6, 0));
    ASSERT_EQ(Login(), Result::UserLoaded);
    EXPECT_EQ(Here(), Purse(6, 0)) << "what the server has is here too";
}

TEST_F(LoginTest, UnforcedSavesReachTheServerOnceInAWhile) {
    ASSERT_EQ(Login(), Result::UserLoaded);
    int uploads = 0;
    answer = [&](const HttpCall& call) {
        uploads += call.Field("op") == "uptudc";
        return servers.Answer(call);
    };
    const auto saveAfter = [&](double minutes) {
        manager.InitUserData({});
        Pass(1);
        // Counted only after the fresh start has settled, so that its own uploads stay out. The
        // second already passed is taken off the skip: 59 minutes are 3539 + 1 seconds.
        const int before = uploads;
        Clock::Skip(minutes * 60 - 1);
        manager.Save();
        Pass(1);
        return uploads - before;
    };
    EXPECT_EQ(saveAfter(59), 0);
    EXPECT_EQ(saveAfter(61), 1);
}

TEST_F(LoginTest, ADamagedProfileIsMadeWholeByTheServersCopy) {
    ASSERT_EQ(Login(), Result::UserLoaded);
    Save({500, 20});
    const std::int64_t player = manager.UserDataInfo()->userId;
    LocalStorage::Instance().SetString(UserDataManager::USERDATA_INFO_BIN, "damaged");
    ASSERT_EQ(Login(), Result::UserLoaded);
    EXPECT_EQ(manager.UserDataInfo()->userId, player);
    EXPECT_EQ(Here(), Purse(500, 20));
}

TEST_F(LoginTest, WhatIsMadeAnewComesFromTheServerThoughTheDeviceIsAhead) {
    ASSERT_EQ(Login(), Result::UserLoaded);
    manager.UserDataEmblem()->emblemDataJson = "{\"own\":1}";
    manager.UserDataTeamKit()->shirtColor1 = 77;
    Save({500, 20});
    for (const char* key : {UserDataManager::USERDATA_EMBLEM_BIN, UserDataManager::USERDATA_TEAMKIT_BIN}) {
        // The device is 10 skullies ahead of its last upload when one section breaks. That section
        // must come from the server while the purse stays the device's own, so the login may not
        // simply take one side whole.
        Set({Here().skullies + 10, 20});
        manager.SaveUserLocal();
        const int skullies = Here().skullies;
        Use("phone");
        // Drops the sections held in memory, so that the login has to read the damaged one from
        // storage.
        manager.SetSections({});
        LocalStorage::Instance().SetString(key, "damaged");
        ASSERT_EQ(Login(), Result::UserLoaded);
        EXPECT_EQ(manager.UserDataEmblem()->emblemDataJson, "{\"own\":1}") << key;
        EXPECT_EQ(manager.UserDataTeamKit()->shirtColor1, 77) << key;
        EXPECT_EQ(Here(), Purse(skullies, 20)) << key;
    }
}

TEST_F(LoginTest, SomebodyElsesProfileMakesRoomForANewOne) {
    LocalStorage& store = LocalStorage::Instance();
    // A profile counts as somebody else's in two ways: a section carries a different user id, or
    // the stored id is missing. Either way the player starts anew with an empty purse, and the old
    // data is kept under the backup key.
    for (const bool isMarked : {true, false}) {
        Use("phone", "");
        ASSERT_EQ(Login(), Result::UserLoaded);
        Save({500, 0});
        const std::int64_t player = manager.UserDataInfo()->userId;
        if (isMarked) {
            manager.UserDataEmblem()->userId = 7;
            manager.SaveUserLocal();
        } else store.DeleteKey(UserDataManager::USERDATA_UID);
        // Read before the login, which overwrites this key with the new player's data.
        const std::string stored = store.GetString(UserDataManager::USERDATA_INFO_BIN, "");
        ASSERT_EQ(Login(), Result::UserLoaded);
        EXPECT_NE(manager.UserDataInfo()->userId, player);
        EXPECT_EQ(Here(), Purse(0, 0));
        EXPECT_EQ(store.GetString(UserDataManager::USERDATA_INFO_BIN + std::string(StoredProfile::BACKUP_SUFFIX), ""), stored);
    }
}

TEST_F(LoginTest, ARemovedProfileIsGoneEverywhere) {
    ASSERT_EQ(Login(), Result::UserLoaded);
    Save({500, 0});
    const std::int64_t player = manager.UserDataInfo()->userId;
    manager.Save(true);   // whose answer finds nobody
    // An upload is still under way when the profile goes. Its answer must neither revive the old
    // player nor block the uploads of the next one, which the last save checks.
    manager.ResetUser();
    EXPECT_FALSE(manager.UserDataInfo());
    Pass(1);
    EXPECT_FALSE(ServersCopy());
    ASSERT_EQ(Login(), Result::UserLoaded);
    EXPECT_NE(manager.UserDataInfo()->userId, player);
    EXPECT_EQ(OnServer(), Purse(0, 0));
    Save({5, 0});
    EXPECT_EQ(OnServer(), Purse(5, 0));
}

TEST_F(LoginTest, AfterAPauseTheServersCopyCountsAgain) {
    Object::Create("Events").Add<EventChallengeManager>();
    Fill<DailyMissionsMasterList>(
        R"([{"Id":"a","UserLevelRequired":1},{"Id":"b","UserLevelRequired":1},{"Id":"c","UserLevelRequired":1}])");
    ASSERT_EQ(Login(), Result::UserLoaded);
    PlayElsewhere({200, 0});
    const auto sync = [this] {
        // The callback may come after this lambda has returned, so the result is shared with it
        // rather than held on the stack. An empty optional means that no answer came, which is
        // different from false.
        const auto result = std::make_shared<std::optional<bool>>();
        manager.SyncServer([result](bool synced) { *result = synced; });
        Pass(40);
        return *result;
    };
    EXPECT_EQ(sync(), true);
    EXPECT_EQ(Here(), Purse(200, 0));
    answer = [](const HttpCall&) { return HttpReply{.status = 503}; };
    EXPECT_EQ(sync(), false);
    EXPECT_EQ(Here(), Purse(200, 0));
    ExpectLogged("Cannot connect to server");
}

TEST_F(LoginTest, WhatScreensHoldStaysTheProfilesOwnOverAPause) {
    for (const char* account : {"ana", ""}) {
        Use(Format("phone of {0}", account), account);
        ASSERT_EQ(Login(), Result::UserLoaded);
        const auto held = manager.UserDataInfo();
        const auto card = manager.UserDataTeamPlayers()->players.front();
        // The flag makes the next login refill the present objects instead of replacing them. It
        // serves one login: the one after it, with the flag not set again, yields a new object. As
        // held keeps the old one alive, the new one cannot get the same address.
        manager.profileIsLive = true;
        ASSERT_EQ(Login(), Result::UserLoaded);
        EXPECT_EQ(manager.UserDataInfo(), held) << account;
        EXPECT_EQ(manager.UserDataTeamPlayers()->players.front(), card) << account;
        ASSERT_EQ(Login(), Result::UserLoaded);
        EXPECT_NE(manager.UserDataInfo(), held) << "a start reads what is stored";
    }
}

TEST_F(LoginTest, WhomAScreenShowsIsStillTheClubsOwnWhenAnotherDevicesGameHasCome) {
    ASSERT_EQ(Login(), Result::UserLoaded);
    const auto shown = manager.UserDataTeamPlayers()->players.front();
    PlayElsewhere({200, 0});
    // Changed in memory after the other device has played. The login must overwrite it inside the
    // same object, or the screen would go on showing a card that the club no longer owns.
    shown->injuryType = 1;
    manager.profileIsLive = true;
    ASSERT_EQ(Login(), Result::UserLoaded);
    ASSERT_EQ(Here(), Purse(200, 0));
    EXPECT_EQ(manager.UserDataTeamPlayers()->players.front(), shown);
    EXPECT_EQ(shown->injuryType, 0) << "as on the other device";
}

TEST_F(LoginTest, AGameThatANewerVersionTookFurtherGoesOnAtOurHighestLevel) {
    Fill<DailyMissionsMasterList>(
        R"([{"Id":"a","UserLevelRequired":4},{"Id":"b","UserLevelRequired":4},{"Id":"c","UserLevelRequired":4}])");
    ASSERT_EQ(Login(), Result::UserLoaded);
    // Level 9 lies beyond what the tables loaded here know. The sync has to bring level and
    // experience down together, to 4 and 700, and still draw up three missions.
    manager.UserDataInfo()->userLevel = 9, manager.UserDataInfo()->absUserXP = 9000;
    Save({});
    bool synchronised = false;
    manager.SyncServer([&synchronised](bool res) { synchronised = res; });
    Pass(5);
    ASSERT_TRUE(synchronised);
    EXPECT_EQ(manager.UserDataInfo()->userLevel, 4);
    EXPECT_EQ(manager.UserDataInfo()->absUserXP, 700);
    EXPECT_EQ(manager.UserDataInfo()->missionsData.size(), 3u);
}

TEST_F(LoginTest, AProfileOfTheFirstFormatIsTakenOver) {
    LocalStorage& store = LocalStorage::Instance();
    const std::string old =
        R"({"userId":640000000000000001,"teamName":"Old Boys","softCurrency":77,"players":[{"playerId":"k","appearanceId":""}],
        "captainId":"k","team1PlayerIds":["k"],"emblemId":"emblem9","shirtColor1":3})";
    // The old format is one base64 text under a single key. Its fields are spread over the present
    // sections, and the key is removed so that a later start does not take it over again.
    store.SetString("user", ToBase64(AsBytes(old)));
    Use("phone", "");
    ASSERT_EQ(Login(), Result::UserLoaded);
    EXPECT_FALSE(store.HasKey("user"));
    EXPECT_EQ(manager.UserDataInfo()->userId, kUser);
    EXPECT_EQ(Here().skullies, 77);
    EXPECT_EQ(manager.UserDataEmblem()->emblemId, "emblem9");
    EXPECT_TRUE(manager.UserDataTeamPlayers()->HasPlayer("k"));
}

// All of a save or nothing, whenever the process ends.
TEST_F(SlowLoginTest, KilledWhileSavingTheGameIsAsItWasAtOneSave) {
    Use("phone", "");
    ASSERT_EQ(Login(), Result::UserLoaded);
    for (int round = 0; round < 12; ++round) {
        // Closed before the fork, so that the two processes do not share an open store.
        Settings::Close();
        int ready[2];
        ASSERT_EQ(pipe(ready), 0);
        const pid_t game = fork();
        if (game == 0) {
            // The child saves without end until it is killed. It writes one number into three
            // places across two sections, so a save that was cut in half shows as a mismatch.
            // Rounds start 100,000 apart, which keeps an older round's value from passing as a new
            // one.
            for (int value = round * 100'000;; ++value) {
                Set({value, value});
                manager.UserDataTeamKit()->shirtColor1 = value;
                manager.SaveUserLocal();
                // Reports the first completed save of the round; the parent waits for this byte,
                // so there is something to find after the kill.
                if (value % 100'000 == 0 && write(ready[1], "!", 1) != 1) _exit(1);
            }
        }
        char saved = 0;
        ASSERT_EQ(read(ready[0], &saved, 1), 1);
        // The kill comes later in each round, from 0 to 16.5 milliseconds, and so meets the saving
        // at different points.
        std::this_thread::sleep_for(std::chrono::microseconds(1500 * round));
        kill(game, SIGKILL);
        // The child must be gone before the parent opens the store again.
        waitpid(game, nullptr, 0);
        close(ready[0]), close(ready[1]);

        ASSERT_EQ(Login(), Result::UserLoaded);
        EXPECT_GE(Here().skullies, round * 100'000);
        EXPECT_EQ(Here().skullies, Here().gems);
        EXPECT_EQ(manager.UserDataTeamKit()->shirtColor1, Here().gems);
        // The store has to be whole as it stands, not whole because the login repaired it.
        EXPECT_FALSE(log.Has("mended"));
    }
}

TEST_F(LoginTest, WhatAFullDiskRefusedIsSavedWhenThereIsRoom) {
    Use("phone", "");
    ASSERT_EQ(Login(), Result::UserLoaded);
    // Writing past the file size limit raises this signal, which would end the process. When it is
    // ignored, the write fails with an error that the game can handle.
    signal(SIGXFSZ, SIG_IGN);
    rlimit limit;
    getrlimit(RLIMIT_FSIZE, &limit);
    // One byte stands in for a full disk. Only the soft limit is lowered, so the process may raise
    // it again afterwards.
    const rlim_t before = std::exchange(limit.rlim_cur, 1);
    setrlimit(RLIMIT_FSIZE, &limit);
    Set({500, 0});
    manager.SaveUserLocal();
    ExpectLogged("The profile is not on the disk");
    limit.rlim_cur = before;
    setrlimit(RLIMIT_FSIZE, &limit);
    std::erase_if(log.lines, [](const LogLine& line) { return line.text.find("could not be saved") != line.text.npos; });
    // The failed attempt must not have marked the profile as stored, or this call would find
    // nothing to do and the 500 would be lost.
    manager.SaveUserLocal();   // nothing has changed since
    Use("phone", "");
    ASSERT_EQ(Login(), Result::UserLoaded);
    EXPECT_EQ(Here(), Purse(500, 0));
}

TEST_F(LoginTest, AClubTooLargeForItsFormatStaysAsItWasLastAndGoesOn) {
    ASSERT_EQ(Login(), Result::UserLoaded);
    Save({500, 0});
    manager.UserDataTeamKit()->shirtColor1 = 77;
    // With this many cards the profile no longer fits its format. The save is then refused as a
    // whole, on the device and towards the server, while the game in memory goes on with 600.
    for (int i = 0; i < 7000; ++i) manager.UserDataInfo()->playersCards.push_back(Format("player{0}", i));
    Save({600, 0});
    manager.profileIsLive = true;   // the game was minimised
    EXPECT_EQ(Login(), Result::UserLoaded);
    EXPECT_EQ(Here(), Purse(600, 0));
    EXPECT_EQ(OnServer(), Purse(500, 0));
    ExpectLogged("The profile cannot be saved, its last state stays");
    log.lines.clear();

    Use("phone");
    // Without the sections in memory the login falls back on the last good save. The shirt colour
    // is 5 again and not 77: a section that would have fitted was held back together with the one
    // that did not.
    manager.SetSections({});
    ASSERT_EQ(Login(), Result::UserLoaded);
    EXPECT_EQ(Here(), Purse(500, 0));
    EXPECT_EQ(manager.UserDataTeamKit()->shirtColor1, 5);
}
