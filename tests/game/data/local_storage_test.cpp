/*
 * Checks that values written through LocalStorage read back unchanged, within a run and after the
 * settings have been closed and opened again. Secrets depend on a mode kept under "encmod" in the
 * same store. A default stands in for a missing key only; a value that is there but cannot be read
 * gives nullopt or an exception.
 */
#include "game/data/storage/local_storage.h"

#include "engine/base/files.h"
#include "engine/store/settings.h"
#include "tests/support/engine_test.h"

using namespace korvanta;

class LocalStorageTest : public EngineTest {
protected:
    LocalStorageTest() { SetDataFolder(folder / "data"); }
    ~LocalStorageTest() override { Settings::Close(); }
    LocalStorage& store = LocalStorage::Instance();
};

TEST_F(LocalStorageTest, SecretsFollowTheStoredMode) {
    store.SetStringSecure("a", "Fútbol");
    EXPECT_EQ(store.GetInt("encmod", 0), 44);
    EXPECT_EQ(store.GetString("a", "").find("tbol"), std::string::npos);
    EXPECT_EQ(store.GetStringSecure("a", ""), "Fútbol");
    store.SetStringSecure("a", "");
    // An empty secret is a stored value and must not be mistaken for a missing one.
    EXPECT_EQ(store.GetStringSecure("a", "default"), "");
    EXPECT_EQ(store.GetStringSecure("missing", "default"), "default");
    store.SetInt("encmod", 33);
    EXPECT_EQ(store.GetStringSecure("a", "default"), std::nullopt);
    store.SetInt("encmod", 44);
    store.SetString("a", "!!!");
    EXPECT_ANY_THROW(store.GetStringSecure("a", ""));
}

TEST_F(LocalStorageTest, TheFirstNewSecretKeepsWhoWeAre) {
    for (const int mode : {22, 66}) {
        store.DeleteAll();
        store.SetInt("encmod", mode);
        store.SetString("uduid", mode == 22 ? "640000000000000001" : RijndaelEncryptUtil::EncryptString("640000000000000001"));
        EXPECT_EQ(store.GetStringSecure("uduid", ""), "640000000000000001");
        // If this write moves the store to another mode, the id saved under the old one has to be
        // carried over, or the player would be lost.
        store.SetStringSecure("udbaserev", "7");
        EXPECT_EQ(store.GetStringSecure("uduid", ""), "640000000000000001") << mode;
    }
}

TEST_F(LocalStorageTest, NumbersAndDatesSurviveARestart) {
    const DateTime date(2026, 12, 22, 23, 54, 35, DateTime::Kind::Local);
    store.SetLong("long", -1), store.SetDate("date", date), store.SetString("word", "12a"), store.SetByteArray("bytes", Bytes{1, 2, 255});
    ASSERT_TRUE(store.Save());
    // Closing makes the following reads come from the file. The ticks of the date survive, its
    // kind does not.
    Settings::Close();
    EXPECT_EQ(store.GetLong("long", 7), -1);
    EXPECT_EQ(store.GetDate("date", DateTime::Min()).Ticks(), date.Ticks());
    EXPECT_EQ(store.GetDate("date", DateTime::Min()).GetKind(), DateTime::Kind::Unspecified);
    EXPECT_EQ(store.GetByteArray("bytes", {}), (Bytes{1, 2, 255}));
    EXPECT_EQ(store.GetLong("none", 7), 7);
    EXPECT_ANY_THROW(store.GetLong("word", 7));
}
