/*
 * Feeds small JSON tables to the game's catalog singletons through Init and checks what the parsed
 * entries hold: derived keys, defaults, converted units and values outside the known ranges. The
 * catalogs are shared instances, so a test loads its own rows before it reads them. Unreadable
 * input is met in different ways: a bound of a range becomes 0, a date hides its event with a log
 * line, and a missing look makes Init fail.
 */
#include "engine/scene/value_types.h"
#include "game/career/events/events_master_list.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/string_util.h"
#include "game/identity/crests/emblem_catalogs.h"
#include "game/identity/players/player_appearance.h"
#include "game/squad/cards/player_level_progress.h"
#include "game/squad/cards/player_properties.h"
#include "game/store/booster_packs_master_list.h"
#include "tests/support/engine_test.h"

using namespace korvanta;

class CatalogRowsTest : public EngineTest {};

TEST_F(CatalogRowsTest, CardsOfAllQualitiesShareOneScaleOfExperience) {
    constexpr auto COMMON = PlayerQuality::COMMON, RARE = PlayerQuality::RARE, EPIC = PlayerQuality::EPIC;
    auto& levels = PlayerLevelProgressMasterList::Instance();
    // The thresholds form one running sum over both qualities: the common levels end at 10, 30 and
    // 60, and the rare ones go on from there to 100 and 150. Rows a to c name no quality and so
    // count as common.
    levels.Init(
        1, 1,
        R"([{"Id":"a","AbsLevel":1,"QualityLevel":1,"RequiredXP":10},{"Id":"b","AbsLevel":2,"QualityLevel":2,"RequiredXP":20},{"Id":"c","AbsLevel":3,"QualityLevel":3,"RequiredXP":30},
                          {"Id":"d","PlayerQuality":1,"AbsLevel":2,"QualityLevel":1,"RequiredXP":40},{"Id":"e","PlayerQuality":1,"AbsLevel":3,"QualityLevel":2,"RequiredXP":50}])");
    levels.SetMaximumLevels();
    EXPECT_EQ(levels.qualityLevelDiff, (std::array{0, 1, 0, 0, 0}));
    EXPECT_EQ(levels.maxAbsLevelPerQuality, (std::array{3, 3, 0, 0, 0}));
    EXPECT_EQ(levels.GetBaseAbsXPForLevel(COMMON, 1), 0);
    EXPECT_EQ(levels.GetBaseAbsXPForLevel(RARE, 2), 60);
    EXPECT_EQ(levels.GetBaseAbsXPForLevel(EPIC, 2), -1);
    EXPECT_EQ(levels.GetBaseAbsLevelForQuality(EPIC), -1);
    // A threshold belongs to the next level: 9 is still level 1, 10 is level 2. At 150 the rare
    // rows are used up and the level stays at 3.
    const std::tuple<PlayerQuality, int, int> reached[] = {{COMMON, 9, 1}, {COMMON, 10, 2}, {RARE, 100, 3}, {RARE, 150, 3}};
    for (const auto& [quality, xp, level] : reached) EXPECT_EQ(levels.GetAbsLevelFromAbsXP(quality, xp), level) << xp;
    // Experience is lifted to the base of the quality, 60, and cut to the base of its top level,
    // 100, not to the 150 at which that level would be full.
    EXPECT_EQ(levels.CapAbsXPByQuality(RARE, 10), 60);
    EXPECT_EQ(levels.CapAbsXPByQuality(RARE, 500), 100);
    // Level 2 spans 10 to 29, so 35 is cut to 29 and 5 is lifted to 10.
    const std::tuple<int, int, int> capped[] = {
        {2, 35, 29}, {2, 5, 10}, {2, 15, 15}, {3, 60, 60}, {3, 99, 60}};   // the top level keeps what it has earned
    for (const auto& [level, xp, kept] : capped) EXPECT_EQ(levels.CapAbsXPByAbsLevel(COMMON, level, xp), kept) << level << " " << xp;
}

TEST_F(CatalogRowsTest, AQualityThatLaterTablesBringCountsAsOurBest) {
    auto& players = PlayerPropertiesMasterList::Instance();
    ASSERT_TRUE(players.Init(1, 1, R"([{"Id":"star","PlayerQuality":7}])"));
    EXPECT_EQ(players.GetEntryById("star")->playerQuality, PlayerQuality::MYTHICAL);
}

TEST_F(CatalogRowsTest, MatchesAreKnownByCupRivalAndDifficulty) {
    auto& matches = TournamentsTeamsMasterList::Instance();
    matches.Init(1, 1, R"([
        {"Id":"x","MatchId":"match12","TournamentId":"A","TeamId":"B","Difficulty":2,"Reward1Type":1,"Reward1Chance":250,"Reward1AmountOrId":"2,,5","Reward2Type":24,"Reward2AmountOrId":"bag1"},
        {"Id":"x","MatchId":"match12","TournamentId":"A","TeamId":"B","Difficulty":3,"Reward1AmountOrId":"many,5"}, {"TournamentId":"A","TeamId":"C"}, {"MatchId":"final","TournamentId":"A","TeamId":""}])");
    // Keys are made of tournament, team and difficulty, so two rows with the same Id stay apart. A
    // missing difficulty counts as 0.
    const auto match = matches.GetEntryById("A-B-2");
    ASSERT_TRUE(match);
    // The index comes from the digits of the MatchId. Two rows carry 12, and the first one loaded
    // answers for it.
    EXPECT_EQ(matches.GetEntryByIndex(12), match);
    EXPECT_TRUE(match->HasPackReward());
    const auto& [skullies, bag, none] = match->matchRewards;
    // Chances are given in thousandths, 250 being 0.25, and the doubled comma in "2,,5" leaves no
    // empty bound.
    EXPECT_TRUE(skullies.chance == 0.25f && skullies.hasRangeAmount && skullies.minRange == 2 && skullies.maxRange == 5);
    EXPECT_FALSE(bag.hasRangeAmount);
    EXPECT_EQ(none.prizeType, PrizeItemType::NONE);
    EXPECT_EQ(matches.GetEntryById("A-B-3")->matchRewards[0].minRange, 0);
    EXPECT_EQ(matches.GetEntryById("A-C-0")->Index, -1);
    EXPECT_EQ(matches.GetRivals("A"), (std::vector<std::string>{"B", "C"}));
    EXPECT_EQ(matches.GetRivalsCount("Z"), 0);
}

TEST_F(CatalogRowsTest, RecordsWithinRowsMayStandOpenOrPacked) {
    auto& looks = PlayerAppearanceMasterList::Instance();
    looks.Init(
        1, 1,
        R"([{"Id":"a","playerData":{"pid":"b","hairColor":"#0000FF","fieldPos":3}}, {"Id":"c","playerData":"{\"pid\":\"d\",\"hairColor\":255,\"fieldPos\":3}"}])");
    EXPECT_FALSE(looks.GetPlayerAppearanceDefinitionFromId("a"));
    const auto open = looks.GetPlayerAppearanceDefinitionFromId("b"), packed = looks.GetPlayerAppearanceDefinitionFromId("d");
    ASSERT_TRUE(open && packed);
    EXPECT_EQ(open->hairColor, 255);
    // Looks are keyed by their pid, so it has to differ in the table. Once it is levelled, the
    // comparison covers the remaining fields.
    packed->pid = "b";
    EXPECT_EQ(ToJson(*open), ToJson(*packed));
    EXPECT_FALSE(looks.Init(1, 2, R"([{"Id":"a"}])"));
    ExpectLogged("the look of \"a\" cannot be read");

    // An emblem written as an open object is packed on loading. Its colour becomes the number 16,
    // while the same text in labelText stays text.
    EmblemsMasterList::Instance().Init(
        1, 1,
        R"([{"Id":"a","EmblemJsonB64":{"shapeColor":"#000010","labels":[{"labelText":"#000010"}]}},{"Id":"b","EmblemJsonB64":"e30="}])");
    EXPECT_EQ(StringUtil::DecodeFrom64(EmblemsMasterList::Instance().GetEntryById("a")->emblemJsonB64),
              R"({"shapeColor":16,"labels":[{"labelText":"#000010"}]})");
    EXPECT_EQ(EmblemsMasterList::Instance().GetEntryById("b")->emblemJsonB64, "e30=");
}

TEST_F(CatalogRowsTest, EventsThatAreOverHiddenOrUnknownAreNotVisible) {
    // The clock stands at 1 June 2018, 12:00 UTC.
    const std::pair<const char*, bool> cases[] = {
        {R"("Visible":true,"StartDate":"2018-06-01","StartTime":"11:59:00","DurationInSecs":60)", true},
        {R"("Visible":true,"StartDate":"2018-06-01","StartTime":"11:59:00","DurationInSecs":59)", false},
        {R"("Visible":true,"StartDate":"soon","DurationInSecs":60)", false},
        {R"("StartDate":"2018-06-01","StartTime":"12:00:00","DurationInSecs":60)", false},
        {R"("Visible":true,"StartDate":"2018-06-01","StartTime":"12:00:00","DurationInSecs":60,"EventType":8)", false},
    };
    // Each Init replaces the previous row, so entry 0 belongs to the current case. An event is
    // still visible at the second it ends: 11:59:00 plus 60 seconds is the present moment, plus 59
    // is past.
    for (const auto& [columns, visible] : cases) {
        ASSERT_TRUE(EventsMasterList::Instance().Init(1, 1, Format(R"([{"Id":"a",{0}}])", columns)));
        EXPECT_EQ(EventsMasterList::Instance().Entries()[0]->visible, visible) << columns;
    }
    // Date and time are joined by a space before they are parsed, hence the one after "soon".
    ExpectLogged("events, a: \"soon \" is no time");
}

TEST_F(CatalogRowsTest, ABagGivesWhatItsChancesSay) {
    PackBagsMasterList::Instance().Init(1, 1, R"([{"Id":"a","FreeBoosterChance":500,"GoldBoosterChance":300}])");
    const auto& bag = *PackBagsMasterList::Instance().Entries()[0];
    EXPECT_EQ(bag.GetBoosterTotalProbs(), 80);
    std::map<BoosterPackType, int> drawn;
    for (int i = 0; i < 1000; ++i) ++drawn[bag.GetBoosterPackReward()];
    // Counted before the lookups below, since operator[] would add a missing key. The third kind
    // takes the 200 thousandths that neither chance claims.
    EXPECT_EQ(drawn.size(), 3u);
    // The standard deviation of 1000 draws at one half is about 16, so 60 leaves room for nearly
    // four of them.
    EXPECT_NEAR(drawn[BoosterPackType::Free], 500, 60);
    EXPECT_NEAR(drawn[BoosterPackType::Gold], 300, 60);
}
