/*
 * Feeds FindSlips small JSON tables and checks both of its results: the set of bad rows it returns
 * and the lines it logs about them. The cases share one row, "row", whose columns vary; each gives
 * the text that the log must contain, or nothing if the row is good. A last table with several
 * rows shows which of them are named in the set. Rows count from 1 in the log but from 0 in the
 * set.
 */
#include "backend/table_rules.h"

#include <gtest/gtest.h>

#include "engine/base/bytes.h"
#include "engine/base/log.h"
#include "engine/base/text.h"

using namespace engine;

namespace korvanta::backend {

TEST(TableRulesTest, ASlipThatWouldCheatAPlayerIsNamedByTableRowAndColumn) {
    // Stands in for the lookup of ids in other tables. It accepts "known", "known1" and "Gold"
    // whatever table is asked for, so "teapot" and "Golden" are the strangers.
    const KnowsId knows = [](std::string_view, std::string_view id) { return id.starts_with("known") || id == "Gold"; };
    const std::string season =
        R"("StartDate":"2026-03-10","StartTime":"18:00:00","DurationInSecs":60,"EventType":7,"EntryFee1":0,"EntryFeeN":50,"CurrencyType1":0,"CurrencyTypeN":0,"EventData":{0})";
    // {0} is the requirement and {1} what the single step asks for. The result goes into the
    // season's EventData either as plain JSON or as a Base64 string, and the same slip has to be
    // found in both.
    const std::string data =
        R"({"energies":5,"energyRecoverTime":60,"oportunitiesPerEnergy":1,"complete":5,"score":1,"requirement":"{0}","steps":[{"complete":{1},"rewardType":2,"rewardAmount":"5","teamB":"known"}]})";
    const struct {
        std::string table, columns, said;   // nothing said: a good row
    } cases[] = {
        {"shop", R"("Price":12,"CurrencyType":1,"ShopCategory":3,"Reward":"Gold")", ""},
        {"shop", R"("Price":"150 gems","CurrencyType":1,"Reward":"5")", R"(Price is "150 gems", no whole number from 1)"},
        {"shop", R"("Price":-12,"CurrencyType":1,"Reward":"5")", "Price is -12"},
        {"shop", R"("Prise":12,"CurrencyType":1,"Reward":"5")", "Price is missing"},
        {"shop", R"("Price":12,"CurrencyType":1,"ShopCategory":3,"Reward":"Golden")", R"(Reward is "Golden", no row of boosterPacks.json)"},
        {"weeklyOffers", R"("WeekId":1,"StartDate":"soon","EndDate":"2026-03-10","EndTime":"18:00:00")", R"(StartDate is "soon")"},
        {"weeklyOffers", R"("WeekId":1,"OfferId":1,"RewardType":0,"RewardId":"teapot","Amount":1,"Price":5,"CurrencyType":1)",
         R"(RewardId is "teapot")"},
        {"weeklyOffers", R"("WeekId":1,"OfferId":1,"RewardType":18,"Amount":1,"Price":5,"CurrencyType":1)", "RewardType is 18"},
        {"weeklyOffers", R"("WeekId":1,"OfferId":1,"RewardType":1,"RewardId":"known","Amount":1,"Price":5)", "CurrencyType is missing"},
        {"teams", R"("GoalKeeper":"known","Players":"known1;teapot")", R"(Players is "teapot")"},
        {"packsBags", R"("FreeBoosterChance":500,"GoldBoosterChance":500)", ""},
        {"packsBags", R"("FreeBoosterChance":50,"GoldBoosterChance":500)", "550 instead of 1000"},
        {"injuries", R"("Chance":1001,"DurationCommon":1,"DurationRare":1,"DurationEpic":1,"DurationLegendary":1)", "Chance is 1001"},
        {"tournamentsTeams",
         R"("TournamentId":"known","TeamId":"known","Difficulty":1,"WinXP":3,"TieXp":2,"LoseXP":1,"EnergyDrinkRequired":1,"Reward1Type":1,"Reward1AmountOrId":"20,10")",
         R"(Reward1AmountOrId is "20,10")"},
        {"events", Format(season, Format(data, "", 5)), ""},
        {"events", Format(season, Format(data, "row", 5)), ""},   // its own id will do here
        {"events", Format(season, Format(data, "nothing", 5)), R"(EventData.requirement is "nothing")"},
        {"events", Format(season, Format(data, "", 0)), "EventData.steps 1.complete is 0"},
        {"events", Format(season, '"' + ToBase64(AsBytes(Format(data, "", 0))) + '"'), "EventData.steps 1.complete is 0"},   // as sent
        {"gameConstants", R"("Value":"0")", ""},
    };
    // Exactly one row and one log line are expected of a bad case, so a slip may not set off
    // further complaints. The misspelt "Prise", for example, is told only as a missing Price. A
    // fresh LogCapture for each case keeps the lines of the one before out of the count.
    for (const auto& [table, columns, said] : cases) {
        LogCapture log;
        const auto rows = Json::Parse(Format(R"([{"Id":"row",{0}}])", columns));
        ASSERT_TRUE(rows) << columns;
        EXPECT_EQ(FindSlips(table, rows->Items(), knows).size(), said.empty() ? 0u : 1u) << columns;
        EXPECT_EQ(log.lines.size(), said.empty() ? 0u : 1u) << columns;
        EXPECT_TRUE(said.empty() || (log.Has(table + R"(.json, row 1 ("row"): )") && log.Has(said))) << log.lines[0].text;
    }
    // For constants the rule depends on the row's Id: "0" will do for AnyNumber but not for
    // TrainingCost, and "2 000" is no number because of its space. That leaves the second and
    // third rows, 1 and 2 in the set.
    LogCapture log;
    const auto constants =
        Json::Parse(R"([{"Id":"AnyNumber","Value":"0"},{"Id":"TrainingCost","Value":"0"},{"Id":"SellValueCommon","Value":"2 000"}])");
    EXPECT_EQ(FindSlips("gameConstants", constants->Items(), knows), (std::set<std::size_t>{1, 2}));
}

}   // namespace korvanta::backend
