/*
 * Exercises master lists without a server: parsing rows, choosing between a stored copy and the
 * shipped file, and the special rules of the shop, the level table, the game constants and the
 * version check at start-up. Most cases feed JSON to Init or to a catalog file and then look at
 * the entries, the version and the log. The lists are singletons, so what one step loads stays
 * until another Init or read replaces it, and several tests empty a list on purpose before reading
 * again.
 */
#include "game/data/catalog/master_list.h"

#include "engine/base/files.h"
#include "engine/device/platform.h"
#include "engine/store/settings.h"
#include "game/app/master_list_loader.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/register.h"
#include "game/data/catalog/catalog_file.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/catalog/user_level_progress.h"
#include "game/data/storage/local_storage.h"
#include "game/store/shop_master_lists.h"
#include "tests/support/engine_test.h"

using namespace korvanta;

namespace {

class Fruit final : public MasterListEntry {
public:
    int weight = 0;

protected:
    void OnInitFromJson(const CatalogRow& row) override {
        weight = row.GetInt32("Weight");
        // Gives the tests a row that is well-formed JSON and still fails while its entry is being
        // built.
        if (weight < 0) throw std::runtime_error("too light");
    }
};
class Fruits final : public MasterList<Fruits, Fruit> {
public:
    Fruits() : MasterList("fruits") {}
};

class MasterListTest : public EngineTest {
protected:
    MasterListTest() { SetDataFolder(folder / "data"); }
    ~MasterListTest() override { Settings::Close(); }
    // Passing no versions means that no server's numbers are compared; the callback's results are
    // collected so that a missing or repeated call shows.
    void Read(const MasterListVersions* versions = nullptr) {
        answers.clear();
        fruits.ReadMasterList(versions, false, [this](bool ok) { answers.push_back(ok); });
    }
    Fruits& fruits = Fruits::Instance();
    std::vector<bool> answers;
};

}   // namespace

TEST_F(MasterListTest, TheFirstRowOfAnIdIsFoundAndAllAreWalked) {
    // The 7 and the "x" are no objects and are skipped, which leaves four entries: a, b, the
    // second a and the row without an Id. The keys are three, since a counts once and the missing
    // Id becomes an empty key.
    ASSERT_TRUE(fruits.Init(3, 2, R"([{"Id":"a","Weight":1}, 7, {"Id":"b"}, "x", {"Id":"a","Weight":2}, {"Weight":3}])"));
    ExpectLogged("Duplicated entry id a in Fruits");
    EXPECT_EQ(fruits.Entries().size(), 4u);
    EXPECT_EQ(fruits.GetEntriesKeys(), (std::vector<std::string>{"a", "b", ""}));
    EXPECT_EQ(fruits.GetEntryById("a")->weight, 1);
    EXPECT_FALSE(fruits.GetEntryById("c"));
    // The handle keeps its entry alive after Init has emptied the table, so callers may hold one
    // across a reload.
    const auto kept = fruits.GetEntryById("a");
    // Empty data is a valid call that clears the table, not a failure.
    EXPECT_TRUE(fruits.Init(3, 3, ""));
    EXPECT_TRUE(fruits.Entries().empty());
    EXPECT_EQ(kept->weight, 1);
}

TEST_F(MasterListTest, UnreadableRowsLeaveTheTableAsItWas) {
    ASSERT_TRUE(fruits.Init(3, 2, R"([{"Id":"a"}])"));
    const std::pair<const char*, const char*> cases[] = {
        {"[\n{\"Id\":\"b\"},\n]", "fruits.json, line 3"}, {"{}", "fruits"}, {R"([{"Id":"b","Weight":-1}])", "too light in {\"Id\":\"b\""}};
    for (const auto& [broken, said] : cases) {
        EXPECT_FALSE(fruits.Init(4, 0, broken)) << broken;
        ExpectLogged(said);
        // A failed Init must change neither the rows nor the version, so the new rows may only
        // replace the old once all of them are built.
        EXPECT_TRUE(fruits.GetEntryById("a"));
        EXPECT_EQ(fruits.MasterListVersion(), 3);
    }
}

TEST_F(MasterListTest, ACellThatIsNoNumberIsFoundByItsTableAndRow) {
    ASSERT_TRUE(fruits.Init(3, 2, R"([{"Id":"a","Weight":1}, {"Id":"b","Weight":"heavy"}])"));
    ExpectLogged("fruits, b: JSON value \"Weight\": not a whole number: \"heavy\"");
    // An unreadable cell costs only itself: it is logged and read as 0, while the row stays and
    // Init succeeds.
    EXPECT_EQ(fruits.GetEntryById("b")->weight, 0);
}

TEST_F(MasterListTest, ACopyInTheStoreGoesBeforeTheOneThatCameWithTheGameUnlessItIsDamaged) {
    const std::string own = R"([{"Id":"own"}])";
    Content("Catalog/fruits.json", own);
    Read();
    EXPECT_TRUE(fruits.GetEntryById("own"));
    EXPECT_EQ(fruits.MasterListRevision(), CatalogFile::Revision(own));
    fruits.Init(5, 6, R"([{"Id":"newer"}])");
    fruits.SaveToCache();
    // Clears the memory, so that "newer" can only come back from the store.
    fruits.Init(0, 0, "");
    Read();
    EXPECT_TRUE(fruits.GetEntryById("newer"));
    EXPECT_EQ(fruits.MasterListVersion(), 5);

    auto& store = LocalStorage::Instance();
    const std::string key = fruits.GetCacheKey();
    // The damage goes one layer deeper each time: text that was never encrypted, encrypted JSON
    // that is cut off, and a whole wrapper around cut-off rows.
    const std::vector<std::string> damaged{
        "!!!", SimpleEncryptUtil::EncryptString("{\"masterListVersion\":"),
        SimpleEncryptUtil::EncryptString(R"({"masterListVersion":5,"masterListRevision":6,"masterListData":"[{"})")};
    for (const auto& copy : damaged) {
        store.SetString(key, copy);
        Read();
        EXPECT_TRUE(fruits.GetEntryById("own")) << copy;
        // Falling back to the shipped file still counts as success, and the callback runs once.
        EXPECT_EQ(answers, std::vector{true});
        log.lines.clear();
    }
    EXPECT_FALSE(store.HasKey(key));   // rows that cannot be read would come back at every start
}

TEST_F(MasterListTest, ARowThatWouldCheatAPlayerIsLeftOutOfOurTableAndNothingIsTakenOfAServers) {
    auto& shop = ShopMasterList::Instance();
    // The price is text where a number is needed, so the row is refused by name instead of being
    // read as 0.
    const std::string slip = R"({"Id":"gift","Price":"150 gems","CurrencyType":1,"Reward":"5"})",
                      good = R"({"Id":"coins","Price":5,"CurrencyType":1,"Reward":"5"})";
    Content("Catalog/shop.json", Format("[{0},{1}]", slip, good));
    shop.ReadMasterList(nullptr, true, {});
    ExpectLogged(R"(shop.json, row 1 ("gift"): Price is "150 gems")");
    EXPECT_EQ(shop.GetEntriesKeys(), std::vector<std::string>{"coins"});

    // One bad row spoils a served list as a whole: "new" is sound, yet it is not taken either, and
    // the table keeps "coins".
    const std::string served = Format(R"([{0},{"Id":"new","Price":5,"CurrencyType":1,"Reward":"5"}])", slip);
    EXPECT_FALSE(shop.TakeAnswer(Json::Object({{"status", 0}, {"version", 1}, {"revision", 8}, {"data", served}})));
    ExpectLogged("gift");
    EXPECT_EQ(shop.GetEntriesKeys(), std::vector<std::string>{"coins"});
    // Nor of a copy that was kept before this was asked.
    ASSERT_TRUE(shop.Init(1, 8, served));
    shop.SaveToCache();
    shop.ReadMasterList(nullptr, true, {});
    log.lines.clear();
    EXPECT_EQ(shop.GetEntriesKeys(), std::vector<std::string>{"coins"});

    auto& levels = UserLevelProgressMasterList::Instance();   // who reaches the third must not find the fourth
    // Row 2 lacks MaxEnergy. Here the whole table is dropped, not just the row as in the shop.
    Content("Catalog/userLevelProgress.json", R"([{"Id":"1","RequiredXP":5,"MaxEnergy":1},{"Id":"2","RequiredXP":5}])");
    levels.ReadMasterList(nullptr, true, {});
    ExpectLogged("userLevelProgress.json, row 2");
    EXPECT_TRUE(levels.Entries().empty());
}

TEST_F(MasterListTest, WithoutAnyCopyTheTableIsEmptyAndLoadingGoesOn) {
    Read();
    ExpectLogged("Missing master list data when trying to init fruits");
    // The version -1 marks a list for which nothing was found; the callback still runs, so loading
    // cannot hang on it.
    EXPECT_EQ(fruits.MasterListVersion(), -1);
    EXPECT_EQ(answers.size(), 1u);
}

TEST_F(MasterListTest, ConstantsAreScaledAndOneBadValueCostsNoOther) {
    using C = GameConstants;
    // Each value meets its own rule: 150 is capped at 100, -4 is raised to 0, 250 becomes 0.25 and
    // 20 becomes 0.2. The number in a name counts from one, so TrainingSlotTime_2 fills index 1.
    GameConstantsMasterList::Instance().Init(1, 1, R"([
        {"Id":"PlayerIsInjuredProbability","Value":"150"}, {"Id":"MaximumPlayersInjuredInMatch","Value":"-4"}, {"Id":"maxUserLevel","Value":"ten"},
        {"Id":"MinStaminaRunDecPerSecond","Value":"250"}, {"Id":"ActionPointsPerPass","Value":"12.5"}, {"Id":"InstantTrainingCost","Value":20},
        {"Id":"TrainingSlotTime_2","Value":"90.5"}, {"Id":"XPCan_3","Value":"7"}, {"Id":"upgradeXPBase_Rare","Value":"60"}, {"Id":"MaxXPBoosts","Value":"9"},
        {"Id":"TrainingCost","Value":"1"}, {"Id":"TrainingCost","Value":"2"}, {"Id":"SellValue","Value":"33"}])");
    ExpectLogged("the value of \"maxUserLevel\"");
    ExpectLogged("Duplicated entry id TrainingCost");
    EXPECT_EQ(C::PlayerIsInjuredProbability, 100);
    EXPECT_EQ(C::MaximumPlayersInjuredInMatch, 0);
    // "ten" cannot be read, so the constant keeps the 10 it had.
    EXPECT_EQ(C::maxUserLevel, 10);
    EXPECT_FLOAT_EQ(C::MinStaminaRunDecPerSecond, 0.25f);
    EXPECT_FLOAT_EQ(C::actionPointsPerPass, 0.0125f);
    EXPECT_FLOAT_EQ(C::InstantTrainingCost, 0.2f);
    EXPECT_FLOAT_EQ(C::TrainingSlotTime[1], 90.5f);
    EXPECT_EQ(C::xpCanContent, (std::array{60, 250, 7}));   // what has no row keeps its worth
    EXPECT_EQ(C::qualityXpBaseDict, (std::map<PlayerQuality, std::int32_t>{{PlayerQuality::RARE, 60}}));
    // For constants the last duplicate wins, whereas GetEntryById returns the first.
    EXPECT_EQ(C::TrainingCost, 2);
    EXPECT_EQ(GameConstantsMasterList::Instance().GetInt32("SellValue", 5), 33);
    // The row exists but holds no number, so the caller's fallback of 5 is returned.
    EXPECT_EQ(GameConstantsMasterList::Instance().GetInt32("maxUserLevel", 5), 5);
}

TEST_F(MasterListTest, ExperienceWithinAUserLevelBeginsAtZero) {
    auto& levels = UserLevelProgressMasterList::Instance();
    levels.Init(1, 1, R"([{"Id":"1","RequiredXP":100},{"Id":"2","RequiredXP":150},{"Id":"3","RequiredXP":200}])");
    levels.CalculateRequiredAbsXP();
    // Level, total and expected rest. The levels begin at 0, 100, 250 and 450, the running sums of
    // RequiredXP: 130 at level 2 gives 30, and 200 at level 3 lies below 250 and is held at 0.
    // Level 9 is past the table and uses the last sum, so 460 gives 10.
    const std::tuple<int, int, int> cases[] = {{1, 500, 500}, {2, 130, 30}, {3, 200, 0}, {4, 460, 10}, {9, 460, 10}};
    for (const auto& [level, total, within] : cases) EXPECT_EQ(levels.GetRelativeXP(level, total), within) << level;
    EXPECT_EQ(levels.GetRelativeXP(0, 5), 0);
    ExpectLogged("userLvl cannot be 0");
}

TEST_F(MasterListTest, TheMakersCanEndAVersionBeforeAnythingElseIsRead) {
    RegisterCore();
    ComponentType::Register<MasterListLoader>();
    Platform::Current().appVersion = "1.7";
    Platform::Current().kind = PlatformKind::Android;
    Make("<Object><GameEventDispatcher/></Object>");
    int ends = 0;
    GameEventDispatcher::Instance()->AddListener("EvnMasterListReadFinished", [&](Tracked*, const GameEvent&) { ++ends; });
    // The app is version 1.7 on Android. Only a row with Id 7 that is meant for this platform, or
    // names none, can end it, and Action 0 lets it go on.
    const std::pair<const char*, bool> cases[] = {
        {R"({"Id":"7"})", false},   // no word on what to do counts as the end
        {R"({"Id":"7","Action":3,"Platform":"ANDROID"})", false},
        {R"({"Id":"7","Action":3,"Platform":"iOS"})", true},
        {R"({"Id":"6","Action":2})", true},
        {R"({"Id":"7","Action":0})", true},
    };
    for (const auto& [row, goesOn] : cases) {
        ends = 0;
        Content("Catalog/versions.json", Format("[{0}]", row));
        const auto& loader = *Make("<Object><MasterListLoader/></Object>").Get<MasterListLoader>();
        Frames(2);
        EXPECT_EQ(loader.Finished(), goesOn) << row;
        // The bool compares as 0 or 1, so the event must come exactly once when loading goes on
        // and not at all otherwise.
        EXPECT_EQ(ends, goesOn) << row;
        // No shop file exists here, so the complaint about it proves that the other lists were
        // reached.
        EXPECT_TRUE(log.Has("trying to init shop") == goesOn) << row;
        log.lines.clear();
        // The versions list is a singleton too; its row must not decide the next case.
        VersionsMasterList::Instance().Init(0, 0, "");
    }
}
