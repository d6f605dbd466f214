/*
 * Checks what a KeyStore promises about its file: what a successful Save covered is there for the
 * next store, what was not saved is gone, and a file that cannot be used is set aside or left
 * alone, but not lost. Opening a second store on the same path plays the part of a restart. The
 * trouble comes from outside: overwritten bytes, a foreign journal, missing folders, a limit on
 * file size, several processes at once and a kill at a random moment. Expected complaints are
 * looked up in the log that the fixture collects.
 */
#include "engine/store/key_store.h"

#include <gtest/gtest.h>
#include <poll.h>
#include <signal.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>

#include "engine/base/files.h"
#include "engine/base/random.h"
#include "engine/store/database.h"
#include "engine/store/settings.h"
#include "tests/support/engine_test.h"

using namespace engine;

namespace {

struct Store : EngineTest {
    // Settings saves to this same path, which the last test relies on when it writes through
    // Settings and reads back through a KeyStore.
    const std::filesystem::path file = DataFolder() / "settings.db";
};

TEST_F(Store, SavedValuesSurviveARestartWithTheirKind) {
    // The length is given because the text would otherwise end at the zero byte: 4 + 1 + 8 + 7 + 4
    // = 24, with two bytes each for ñ and ú.
    const std::string text("zero\0inside, ñandú {0}", 24);
    {
        KeyStore store(file);
        store.SetInt("int", -2147483648);
        store.SetFloat("float", 0.1f);
        store.SetText("text", text);
        store.SetText("empty", "");
        store.SetInt("becomes a float", 1);
        store.SetInt("deleted later", 1);
        EXPECT_TRUE(store.Save());
        // The key has already been saved as a whole number, so this save has to change the kind of
        // an existing entry, not just its value.
        store.SetFloat("becomes a float", 1);
        store.Delete("deleted later");
        EXPECT_TRUE(store.Save());
        // Visible in this store at once, but closing the store does not save it.
        store.SetInt("never saved", 1);
        EXPECT_EQ(store.GetInt("never saved"), 1);
    }
    KeyStore store(file);
    EXPECT_EQ(store.GetInt("int"), -2147483648);
    EXPECT_EQ(store.GetFloat("float"), 0.1f);
    EXPECT_EQ(store.GetText("text"), text);
    EXPECT_TRUE(store.Has("empty"));
    EXPECT_EQ(store.GetText("empty", "other"), "");
    EXPECT_EQ(store.GetFloat("becomes a float"), 1);
    EXPECT_FALSE(store.Has("deleted later"));
    EXPECT_FALSE(store.Has("never saved"));

    // A value of another kind counts as absent: the fallback comes back and nothing is converted,
    // not even a whole number to a float.
    EXPECT_EQ(store.GetInt("text", 7), 7);
    EXPECT_EQ(store.GetFloat("int", 7), 7);
    EXPECT_EQ(store.GetText("float", "7"), "7");

    store.DeleteAll();
    // Set after the wipe and before the save, so the save has to carry out both in this order or
    // lose the new key.
    store.SetInt("after", 1);
    EXPECT_FALSE(store.Has("int"));
    EXPECT_TRUE(store.Save());
    KeyStore again(file);
    EXPECT_FALSE(again.Has("int"));
    EXPECT_TRUE(again.Has("after"));
}

TEST_F(Store, DamagedFilesAreSetAsideWholeAndAnEmptyStoreOpens) {
    {
        KeyStore store(file);
        // About 100 KB of text, enough for the file to have inner pages that can be damaged while
        // its beginning stays intact.
        for (int i = 0; i < 200; ++i) store.SetText(Format("key {0}", i), std::string(500, 'x'));
        ASSERT_TRUE(store.Save());
    }
    const std::string healthy = *ReadFile(file);
    const auto overwritten = [&](std::size_t at, std::size_t size) {
        std::string content = healthy;
        return content.replace(at, size, std::string(size, '\x5a'));
    };
    // The first 100 bytes of an SQLite file are its header. Byte 18 in it is the write version,
    // and a value that is too high makes the file readable but closed to changes, which is of no
    // use to a store that has to save.
    const std::pair<const char*, std::string> cases[] = {
        {"no database", "this is a letter to a friend, somewhat longer than a header"},
        {"bad header", overwritten(0, 100)},
        {"header that forbids changes", overwritten(18, 1)},
        {"bad schema", overwritten(4000, 96)},
        {"bad inner pages", overwritten(healthy.size() / 2, 8192)},
        {"cut off", healthy.substr(0, healthy.size() / 2)},
    };
    int number = 0;
    for (const auto& [name, content] : cases) {
        SCOPED_TRACE(name);
        ASSERT_TRUE(WriteFile(file, content));
        {
            KeyStore store(file);
            // Nothing is rescued from a damaged file, even where part of it could still be read;
            // the store begins empty.
            EXPECT_FALSE(store.Has("key 0"));
            store.SetInt("new", 1);
            EXPECT_TRUE(store.Save());
        }
        // The number rises with each case, from 1 to 6, so a file set aside earlier is not
        // overwritten by the next.
        const std::string aside = Format("settings.damaged-{0}.db", ++number);
        ExpectLogged(aside);
        EXPECT_EQ(KeyStore(file).GetInt("new"), 1);
        EXPECT_EQ(ReadFile(file.parent_path() / aside), content);
    }
}

TEST_F(Store, ABackupIsNotSpoiledByTheJournalOfWhatStoodThere) {
    const auto journal = file.string() + "-wal";
    const auto fill = [&](int from, int to) {
        Database store(file);
        store.Run("CREATE TABLE IF NOT EXISTS clubs (name TEXT PRIMARY KEY, json TEXT)");
        // 7919 has no factor in common with 1000, so the 400 names all differ, yet come in mixed
        // order: club 0, club 919, club 838. The first call therefore leaves exactly 200 rows.
        for (int i = from; i < to; ++i)
            store.Run("INSERT OR REPLACE INTO clubs VALUES (?, ?)", {Format("club {0}", i * 7919 % 1000), std::string(300, 'a')});
    };
    fill(0, 200);
    const std::string backup = *ReadFile(file);
    fill(200, 400);
    std::string left;   // by somebody who is killed
    {
        Database killed(file);
        killed.Run("DELETE FROM clubs WHERE rowid % 3 = 0");
        killed.Run("INSERT INTO clubs VALUES ('late', '')");
        // Read while the database is still open, because closing the last connection would work
        // the journal into the file and remove it.
        left = *ReadFile(journal);
    }
    // The file is now older than the journal beside it. Replaying that journal would put pages of
    // a later state into the backup.
    ASSERT_TRUE(WriteFile(file, backup));
    ASSERT_TRUE(WriteFile(journal, left));
    const auto opened = Database::OpenOrReplace(file, [](Database&) {});
    // Exactly the rows of the backup, with nothing from the journal mixed in. Both files are kept
    // aside as they were found.
    EXPECT_EQ(opened->Run("SELECT COUNT(*) FROM clubs")[0][0], DatabaseValue(std::int64_t{200}));
    ExpectLogged("do not go together");
    EXPECT_EQ(ReadFile(file.parent_path() / "settings.damaged-1.db"), backup);
    EXPECT_EQ(ReadFile(file.parent_path() / "settings.damaged-1.db-wal"), left);
}

TEST_F(Store, ATableOfAnotherMakeIsSetAside) {
    // The temporary is closed at the end of this statement, so the store meets a finished and
    // healthy file whose table merely has other columns.
    Database(file).Run("CREATE TABLE settings (name, worth)");
    KeyStore store(file);
    store.SetInt("new", 1);
    EXPECT_TRUE(store.Save());
    ExpectLogged("set aside as settings.damaged-1.db");
}

TEST_F(Store, AFailedSaveSaysSoAndIsMadeUpForByTheNext) {
    const auto player = folder / "player";
    // A plain file in the place of the folder makes it impossible to create anything below it,
    // until it is removed further down.
    ASSERT_TRUE(WriteFile(player, "a file where the folder should be"));
    KeyStore store(player / "settings.db");
    store.SetInt("a", 1);
    ExpectLogged("could not be opened");
    EXPECT_FALSE(store.Save());
    ExpectLogged("could not be saved");
    EXPECT_EQ(store.GetInt("a"), 1);
    std::filesystem::remove(player);
    EXPECT_TRUE(store.Save());
    EXPECT_EQ(KeyStore(player / "settings.db").GetInt("a"), 1);

    // The folder disappears while the game runs.
    std::filesystem::remove_all(player);
    store.SetInt("b", 2);
    // The store holds more than its last change: with the file gone, this save has to write "a"
    // again as well as "b".
    EXPECT_TRUE(store.Save());
    EXPECT_EQ(KeyStore(player / "settings.db").GetInt("a"), 1);
}

TEST_F(Store, WhatIsThereCanBeReadWhenTheDiskIsFull) {
    rlimit before;
    getrlimit(RLIMIT_FSIZE, &before);
    // Writing past the limit raises this signal, which would end the process. Ignored, it leaves a
    // failed write that the store can report.
    signal(SIGXFSZ, SIG_IGN);
    const auto fillDisk = [&](bool full) {
        const rlimit limit{full ? 0 : before.rlim_cur, before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &limit);
    };
    int saved = 0;
    for (const char* problem : {"could not be opened", "could not be saved"}) {   // the first start, and a later one
        SCOPED_TRACE(problem);
        // The limit holds for whatever file the process writes, so it is lifted again right after
        // the store's attempt to save.
        fillDisk(true);
        KeyStore store(file);
        const int found = store.GetInt("saved");
        store.SetInt("saved", saved + 1);
        const bool savedWhenFull = store.Save();
        fillDisk(false);
        ExpectLogged(problem);
        log.lines.clear();
        // In the first round there is no file and both are 0. In the second the file exists and
        // its 1 has to be readable, although nothing can be written.
        EXPECT_EQ(found, saved);
        EXPECT_FALSE(savedWhenFull);
        EXPECT_TRUE(store.Save());
        ++saved;
    }
    EXPECT_EQ(KeyStore(file).GetInt("saved"), 2);
}

TEST_F(Store, WhatCouldNotBeReadIsNotOverwritten) {
    // A folder with something in it stands where the file should be. It is no damaged database, so
    // it must be neither replaced nor moved away.
    std::filesystem::create_directories(file / "something");
    KeyStore store(file);
    store.SetInt("a", 1);
    ExpectLogged("could not be opened");
    EXPECT_FALSE(store.Save());
    ExpectLogged("not overwritten");
    EXPECT_TRUE(std::filesystem::exists(file / "something"));
}

// Returns in the parent alone. The child ends with _exit, so it neither runs the remaining tests
// nor cleans up what belongs to the parent, and its exit status is 1 if a check in it failed.
pid_t Fork(const std::function<void()>& work) {
    const pid_t child = fork();
    if (child != 0) return child;
    work();
    _exit(testing::Test::HasFailure());
}

TEST_F(Store, ProcessesThatSaveAtOnceLoseNothing) {
    std::vector<pid_t> children;
    for (int number = 0; number < 4; ++number)
        children.push_back(Fork([&] {
            // Opened after the fork, so each process has a connection of its own; an SQLite
            // connection must not be carried across one.
            KeyStore store(file);
            for (int i = 1; i <= 50; ++i) {
                // No two processes share a key. A save that put its own view in place of the whole
                // table would wipe out what the others had written.
                store.SetInt(Format("{0}.{1}", number, i), i);
                EXPECT_TRUE(store.Save());
            }
        }));
    for (const pid_t child : children) {
        // Starts as a failure, so a waitpid that does not fill it in is noticed.
        int status = 1;
        waitpid(child, &status, 0);
        EXPECT_EQ(status, 0);
    }
    KeyStore store(file);
    for (int number = 0; number < 4; ++number)
        for (int i = 1; i <= 50; ++i) ASSERT_EQ(store.GetInt(Format("{0}.{1}", number, i)), i);
}

using SlowStore = Store;

TEST_F(SlowStore, AKilledProcessLeavesItsLastSaveOrTheOneUnderWay) {
    constexpr int kKeys = 20;
    // Length and letter follow from the save and the key, so a mixture of two saves shows: key 0
    // is 7 times b in save 1 and 14 times c in save 2.
    const auto text = [](int save, int key) {
        return std::string(static_cast<std::size_t>(save * 7 + key) % 5000, static_cast<char>('a' + save % 26));
    };
    int before = 0;
    for (int round = 0; round < 200; ++round) {
        int progress[2];
        ASSERT_EQ(pipe(progress), 0);
        const pid_t child = Fork([&] {
            for (int save = before + 1;; ++save) {
                Settings::SetInt("save", save);
                for (int key = 0; key < kKeys; ++key) Settings::SetText(Format("text {0}", key), text(save, key));
                // The number goes into the pipe only after Save has succeeded, so the parent never
                // hears of a save that was not finished.
                if (!Settings::Save() || write(progress[1], &save, sizeof save) != sizeof save) _exit(1);
            }
        });
        // The parent has to give up its own writing end, or the reading loop below would never see
        // the end of the pipe after the child's death.
        close(progress[1]);
        int returned = before;
        // Waits for the first finished save, so the kill strikes a child that is already at work.
        ASSERT_EQ(read(progress[0], &returned, sizeof returned), static_cast<ssize_t>(sizeof returned));
        // At a random moment of one of the next saves.
        const auto end = std::chrono::steady_clock::now() + std::chrono::microseconds(Random::Range(0, 3000));
        while (std::chrono::steady_clock::now() < end) {
        }
        kill(child, SIGKILL);
        int status = 0;
        waitpid(child, &status, 0);
        ASSERT_TRUE(WIFSIGNALED(status)) << "the child ended by itself";
        // Empties the pipe; the last number read is the last save the child knew to be done.
        while (read(progress[0], &returned, sizeof returned) > 0) {
        }
        close(progress[0]);

        KeyStore store(file);
        const int found = store.GetInt("save");
        // One more is allowed, as the kill may fall between the end of a save and its report:
        // after 41, both 41 and 42 are right, but then with all texts of that same save.
        ASSERT_TRUE(found == returned || found == returned + 1) << found << " after " << returned;
        for (int key = 0; key < kKeys; ++key) ASSERT_EQ(store.GetText(Format("text {0}", key)), text(found, key));
        // Opening after a kill is ordinary recovery and must not be logged as damage.
        ASSERT_TRUE(log.lines.empty());
        // The next child goes on from what was really found, so its numbers and texts are new
        // ones.
        before = found;
    }
}

}   // namespace
