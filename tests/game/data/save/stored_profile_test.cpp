/*
 * Checks how the four sections of a profile are written, and how they are mended when the stored
 * text is damaged. The fixture saves a healthy profile, the tests spoil one part of it, call
 * StoredProfile::Mend and compare a short summary of what can be read afterwards. Saving a section
 * changes the store in memory, and store.Save() then brings that to the disk. Mend returns whether
 * a section had to be mended, and keeps the damaged text under a backup key.
 */
#include "game/data/save/stored_profile.h"

#include <sys/resource.h>

#include <csignal>

#include "game/data/save/section_codecs.h"
#include "game/data/storage/local_storage.h"
#include "tests/game/data/save/profile_test.h"

using namespace korvanta;

class StoredProfileTest : public ProfileTest {
protected:
    static constexpr const char* kKeys[] = {"uduinfobin", "uduemblembin", "uduteamkitbin", "uduteamplayersbin"};
    LocalStorage& store = LocalStorage::Instance();
    std::shared_ptr<UserDataInfo> info = std::make_shared<UserDataInfo>(kUser, "", "Old Boys");
    std::shared_ptr<UserDataEmblem> emblem = std::make_shared<UserDataEmblem>(kUser);
    std::shared_ptr<UserDataTeamKit> kit = std::make_shared<UserDataTeamKit>(kUser);
    // Takes info and kit, so it has to be declared after them. Adding a collectable player also
    // changes info, which is why the fixture does so before it saves.
    std::shared_ptr<UserDataTeamPlayers> squad = std::make_shared<UserDataTeamPlayers>(info, kit);

    StoredProfileTest() {
        info->hardCurrency = 77, emblem->emblemDataJson = "{}", kit->shirtColor1 = 5;
        squad->AddPlayer("s");
        store.SetStringSecure("uduid", ToText(kUser));
        SaveAll();
        store.SetStringSecure("udbaserev", "9"), store.SetStringSecure("udcommith", "8");
    }
    std::string SaveAll() {
        std::string wrote;
        // The list runs all four saves in the order of kKeys, so "0010" means that the kit alone
        // was written.
        for (const bool saved : {info->SaveToLocal(), emblem->SaveToLocal(), kit->SaveToLocal(), squad->SaveToLocal()})
            wrote += saved ? '1' : '0';
        return wrote;
    }
    std::string Stored(const std::string& key) const { return store.GetString(key, ""); }

    // What a player notices: gems, crest, colours, players.
    static std::string Read() {
        const auto i = UserDataInfo::ReadFromLocal();
        const auto e = UserDataEmblem::ReadFromLocal();
        const auto k = UserDataTeamKit::ReadFromLocal();
        const auto s = UserDataTeamPlayers::ReadFromLocal();
        return Format("{0} {1} {2} {3}", i->hardCurrency, e->emblemDataJson, k->shirtColor1, s->players.size());
    }
};

TEST_F(StoredProfileTest, OnlyChangedSectionsAreWritten) {
    const std::string before = Stored("uduteamkitbin");
    EXPECT_EQ(SaveAll(), "0000");
    kit->shirtColor1 = 6;
    EXPECT_EQ(SaveAll(), "0010");
    EXPECT_NE(Stored("uduteamkitbin"), before);
    kit = UserDataTeamKit::ReadFromLocal();
    EXPECT_EQ(kit->shirtColor1, 6);
    // A section just read is written once even if nothing changed, unlike one that has been saved
    // before.
    EXPECT_TRUE(kit->SaveToLocal());
    store.DeleteKey("uduteamkitbin");
    EXPECT_EQ(UserDataTeamKit::ReadFromLocal(), nullptr);
    EXPECT_TRUE(log.Has("[UserData] The UserDataTeamKit section was NOT found on local"));
}

TEST_F(StoredProfileTest, WhatTheFormatCannotHoldLeavesTheLastStateStored) {
    const std::string before = Stored("uduinfobin");
    // The names alone come to 68,890 characters, more than a section can hold.
    for (int i = 0; i < 7000; ++i) info->playersCards.push_back("player" + std::to_string(i));
    EXPECT_FALSE(info->SaveToLocal());
    ExpectLogged("The UserDataInfo section cannot be saved");
    EXPECT_EQ(Stored("uduinfobin"), before);
    info->playersCards.clear();
    info->softCurrency = 1;
    EXPECT_TRUE(info->SaveToLocal());
}

TEST_F(StoredProfileTest, AllPlayersOfTheGameFitIntoASquad) {
    squad->players.clear();
    for (int i = 0; i < 380; ++i) squad->players.push_back(std::make_shared<PlayerDataProps>(Format("player{0:00000}", i), "appearance1"));
    squad->SaveTeam(std::vector<std::string>(10, "player00000"), AlignmentType::Balanced);
    squad->SetMaxPlayerAbsXPQuality();
    EXPECT_TRUE(squad->SaveToLocal());
    EXPECT_EQ(UserDataTeamPlayers::ReadFromLocal()->players.size(), 380u);
}

TEST_F(StoredProfileTest, AFullDiskLosesNothing) {
    ASSERT_TRUE(store.Save());
    rlimit before;
    getrlimit(RLIMIT_FSIZE, &before);
    // Writing beyond the size limit raises this signal, which would end the process; ignored, it
    // lets the write fail with an error instead.
    signal(SIGXFSZ, SIG_IGN);
    // Lowers the soft limit alone. With the hard limit kept, the old value can be set again below.
    const rlimit full{0, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    info->hardCurrency = 78;
    EXPECT_EQ(SaveAll(), "1000");
    const bool saved = store.Save();
    setrlimit(RLIMIT_FSIZE, &before);
    EXPECT_FALSE(saved);
    ExpectLogged("could not be saved");

    // The next save brings it to the disk, though no section has changed since.
    EXPECT_EQ(SaveAll(), "0000");
    EXPECT_TRUE(store.Save());
    // Closing drops what is in memory, so Read has to fetch the 78 from the disk.
    Settings::Close();
    EXPECT_EQ(Read(), "78 {} 5 1");
}

TEST_F(StoredProfileTest, AHealthyProfileIsLeftAlone) {
    EXPECT_FALSE(StoredProfile::Mend());
    EXPECT_EQ(Read(), "77 {} 5 1");
    EXPECT_EQ(store.GetStringSecure("udbaserev", ""), "9");
    EXPECT_FALSE(store.HasKey("uduinfobin_backup"));
}

class SlowStoredProfileTest : public StoredProfileTest {};

TEST_F(SlowStoredProfileTest, EachDamagedSectionIsMadeAnewAndTheOthersStay) {
    // What Read gives once the section of that index is made anew: no gems, no crest, the default
    // colour, a squad of ten. The default team has colour 5 as well, so for the kit the backup and
    // the revision show that it was mended.
    const char* const mended[] = {"0 {} 5 1", "77  5 1", "77 {} 5 1", "77 {} 5 10"};
    for (std::size_t section = 0; section < 4; ++section) {
        const std::string key = kKeys[section], whole = Stored(key);
        const auto check = [&](const std::string& damaged, const std::string& how) {
            store.SetString(key, damaged);
            store.SetStringSecure("udbaserev", "9");
            // With no profile in memory, Mend has to work from the store alone.
            manager.SetUserDataInfo(nullptr);
            if (StoredProfile::Mend()) {
                ASSERT_EQ(Read(), mended[section]) << key << how;
                ASSERT_EQ(Stored(key + "_backup"), damaged) << key << how;
                ASSERT_EQ(store.GetStringSecure("udbaserev", ""), "1");
            } else {
                ASSERT_EQ(Read(), "77 {} 5 1") << key << how;   // only padding was hit
            }
            log.lines.clear();
        };
        for (std::size_t size = 0; size < whole.size(); ++size) check(whole.substr(0, size), " cut at " + std::to_string(size));
        for (std::size_t at = 0; at < whole.size(); ++at) {
            std::string flipped = whole;
            // Flips one of the lower seven bits, in turn: at position 9 it is bit 2. The highest
            // bit stays, so plain ASCII text remains ASCII.
            flipped[at] ^= 1 << at % 7;
            check(flipped, " flipped at " + std::to_string(at));
        }
        // The next section is tested against three healthy ones, so this one has to be whole again
        // first.
        store.SetString(key, whole);
        store.DeleteKey(key + "_backup");
    }
}

TEST_F(StoredProfileTest, ARunningGameStillHasWhatTheDiskHasLost) {
    manager.SetUserDataInfo(info);
    store.SetString("uduinfobin", "?");
    // The gems come from the running profile here; without it they would be 0, as in the test
    // above.
    EXPECT_TRUE(StoredProfile::Mend());
    EXPECT_EQ(Read(), "77 {} 5 1");
}

TEST_F(StoredProfileTest, WhoseProfileItIsDecidesWhatStays) {
    // An id that cannot be read is the one on which all sections agree.
    store.SetString("uduid", "?");
    // False although the id is written anew: the result speaks of the sections, and those were
    // whole.
    EXPECT_FALSE(StoredProfile::Mend());
    EXPECT_EQ(store.GetStringSecure("uduid", ""), ToText(kUser));
    // A section of another player: a new profile follows, and this one is kept aside.
    kit->userId = 5;
    kit->SaveToLocal();
    EXPECT_FALSE(StoredProfile::Mend());
    // The sections are copied aside but not changed, so the foreign kit can still be read under
    // its own id.
    for (const std::string key : kKeys) EXPECT_EQ(Stored(key + "_backup"), Stored(key));
    EXPECT_EQ(UserDataTeamKit::ReadFromLocal()->userId, 5);
}

TEST_F(StoredProfileTest, ARecordThatWasCutWhenWrittenKeepsWhatItHas) {
    Bytes record = UserDataInfoWriter::WriteToStream(*info);
    record.resize(record.size() - 40);
    // Packed again after the cut, so the wrapping is in order and just the record inside is short.
    // Fields before the cut, such as the gems, can therefore be kept.
    store.SetString("uduinfobin", PackSection(record));
    EXPECT_TRUE(StoredProfile::Mend());
    EXPECT_EQ(Read(), "77 {} 5 1");
    EXPECT_FALSE(UserDataInfo::ReadFromLocal()->cutOff);
    EXPECT_EQ(Stored("uduinfobin_backup"), PackSection(record));
    // Cut off before it says whose it is
    store.SetString("uduteamkitbin", PackSection(ByteView(UserDataTeamKitWriter::WriteToStream(*kit)).first(10)));
    // Ten bytes do not reach the owner's id, so the kit is made anew with the default colour,
    // which is 5 too.
    EXPECT_TRUE(StoredProfile::Mend());
    EXPECT_EQ(Read(), "77 {} 5 1");
}
