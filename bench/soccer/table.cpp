#include "bench/soccer/table.h"

#include <algorithm>
#include <cstdio>
#include <span>

namespace korvanta {

namespace {

struct Row {
    const char* what;
    double is, least, most;
    bool IsGood() const { return is >= least && is <= most; }
};

constexpr double kAny = 1e9;

// Those that the computer can start in open play.
constexpr std::pair<PlayerActionType, const char*> kActions[] = {
    {PlayerActionType::Exhausted, "exhausted"},
    {PlayerActionType::KickToGoal, "shots"},
    {PlayerActionType::PassBall, "passes"},
    {PlayerActionType::Tackle, "tackles"},
    {PlayerActionType::Dribble, "dribbles"},
    {PlayerActionType::AttemptSteal, "steals"},
    {PlayerActionType::RunToDir, "runs"},
    {PlayerActionType::ShortSprint, "short sprints"},
    {PlayerActionType::FallDown, "falls"},
    {PlayerActionType::SpecialKick, "super kicks"},
    {PlayerActionType::GoalKeeperReaction, "dives"},
    {PlayerActionType::GoalKeeperThrowBall, "throws"},
    {PlayerActionType::GoalKeeperCatchBall, "catches"},
    {PlayerActionType::GoalKeeperWalkLateralToPoint, "keepers' steps"},
};

bool Show(std::span<const Row> rows) {
    for (const Row& row : rows) {
        std::printf("%c %-48s %8.2f", row.IsGood() ? ' ' : '!', row.what, row.is);
        if (row.most < kAny) std::printf("   %g to %g", row.least, row.most);
        else if (row.least > 0) std::printf("   over %g", row.least);
        std::printf("\n");
    }
    return std::ranges::all_of(rows, &Row::IsGood);
}

}   // namespace

bool Table::PrintShots() const {
    MatchRecord all;
    for (const auto& match : matches)
        for (const auto kind : {&MatchRecord::plainShots, &MatchRecord::superKicks})
            (all.*kind).shots += (match.*kind).shots, (all.*kind).goals += (match.*kind).goals;
    const auto scored = [](const MatchRecord::Tries& tries) { return 100.0 * tries.goals / std::max(1, tries.shots); };
    const double plain = scored(all.plainShots);
    const Row rows[] = {
        {"plain shots", static_cast<double>(all.plainShots.shots), 0, kAny},
        {"that score, %", plain, 0, kAny},
        {"super kicks of a full meter", static_cast<double>(all.superKicks.shots), 0, kAny},
        {"that score, %", scored(all.superKicks), plain + 10, 100},
    };
    return Show(rows);
}

bool Table::PrintFaults() const {
    const auto longest = [&](float MatchRecord::*of) {
        double most = 0;
        for (const auto& match : matches) most = std::max(most, static_cast<double>(match.*of));
        return most;
    };
    const Row rows[] = {
        {"fastest the ball moves, m/s", longest(&MatchRecord::fastestBall), 0, 100},
        {"longest stand beside a ball that is not taken, s", longest(&MatchRecord::besideBall), 0, 0.5},
        {"longest a ball lies uncounted in a net, s", longest(&MatchRecord::ballInNet), 0, 0.5},
    };
    return Show(rows);
}

bool Table::Print() const {
    const double n = static_cast<double>(matches.size());
    const auto sum = [&](auto of) {
        double total = 0;
        for (const auto& match : matches) total += static_cast<double>(of(match));
        return total;
    };
    const auto share = [&](auto is) { return 100 * sum([&](const MatchRecord& m) { return is(m) ? 1 : 0; }) / n; };
    const auto goals = [](const MatchRecord& m) { return m.goals[0] + m.goals[1]; };
    const double samples = sum([](const auto&m) { return m.samples; }), attacks = sum([](const auto&m) { return m.attacks; });
    const double passes = sum([](const auto& m) { return m.passes[0] + m.passes[1]; });
    const double frames = 60 * sum([](const auto& m) { return m.seconds; });
    double forgotten = 0;
    for (const auto& match : matches) forgotten = std::max(forgotten, static_cast<double>(match.longestForgotten));
    double jolt = 0;
    for (const auto& match : matches) jolt = std::max(jolt, static_cast<double>(match.view.jolt));
    const auto seen = [&](int ViewRecord::*what, int ViewRecord::*of) {
        return 100 * sum([&](const auto& m) { return m.view.*what; }) / std::max(1.0, sum([&](const auto& m) { return m.view.*of; }));
    };
    const auto times = [&](PlayerActionType action) {
        return sum([action](const auto& m) {
            const auto found = m.actions.find(action);
            return found == m.actions.end() ? 0 : found->second;
        });
    };
    const double wins1 = share([](const auto&m) { return m.goals[0] > m.goals[1]; }),
                 wins2 = share([](const auto&m) { return m.goals[1] > m.goals[0]; });

    const Row rows[] = {
        {"goals a match", sum(goals) / n, 0, kAny},
        {"matches with 2 to 6 goals, %", share([&](const auto& m) { return goals(m) >= 2 && goals(m) <= 6; }), 66, 100},
        {"matches without a goal, %", share([&](const auto& m) { return goals(m) == 0; }), 0, 10},
        {"shots a match", sum([](const auto& m) { return m.shots; }) / n, 5, 14},
        {"shots that need stopping, %",
         100 * sum([](const auto& m) { return m.onTarget; }) / std::max(1.0, sum([](const auto& m) { return m.shots; })), 50, 100},
        {"passes a match", passes / n, 0, kAny},
        {"passes that arrive, %", 100 * sum([](const auto& m) { return m.passesArrived[0] + m.passesArrived[1]; }) / std::max(1.0, passes),
         60, 85},
        {"passes before a goal", sum([](const auto& m) { return m.passesBeforeGoals; }) / std::max(1.0, sum(goals)), 1.3, kAny},
        {"seconds between changes of side",
         sum([](const auto& m) { return m.seconds; }) / std::max(1.0, sum([](const auto& m) { return m.changes; })), 3, 8},
        {"longest loose ball that nobody runs to, s", forgotten, 0, 2},
        {"players within 3 m of the ball", sum([](const auto& m) { return m.crowd; }) / samples, 1, 2.5},
        {"time with over 3 of them, %", 100 * sum([](const auto& m) { return m.swarm; }) / samples, 0, 10},
        {"depth of a side, m", sum([](const auto& m) { return m.depth; }) / (2 * samples), 13, kAny},
        {"width of a side that attacks, m", sum([](const auto& m) { return m.width; }) / std::max(1.0, attacks), 9, kAny},
        {"metres to the nearest team-mate", sum([](const auto& m) { return m.toMate; }) / (2 * samples), 4, kAny},
        {"time with all within 15 m of their own line, %", 100 * sum([](const auto& m) { return m.atHome; }) / (2 * samples), 0, 5},
        {"time with a player in another, %", 100 * sum([](const auto& m) { return m.overlaps; }) / frames, 0, 2},
        {"tackles that go through a man who stands, %",
         100 * sum([](const auto& m) { return m.tacklesThrough; }) / std::max(1.0, times(PlayerActionType::Tackle)), 0, 15},
        {"sharp turns of a player a minute", sum([](const auto& m) { return m.turns; }) / (14 * frames / 3600), 0, 4},
        {"seconds a match of keepers in their nets", sum([](const auto& m) { return m.inNet; }) / n, 0, 0.5},
        {"time with the ball and a team-mate in view, %", seen(&ViewRecord::withMate, &ViewRecord::withBall), 75, 100},
        {"rivals' shots with our goal in view, %", seen(&ViewRecord::goalsSeen, &ViewRecord::shots), 50, 100},
        {"rivals' shots with our keeper in view, %", seen(&ViewRecord::keepersSeen, &ViewRecord::shots), 67, 100},
        {"sharpest jolt of the view, % of its height", 100 * jolt, 0, 2},
        {"wins of side 1, %", wins1, 0, 100},
        {"wins of side 2, %", wins2, 0, 100},
        {"wins apart, %", std::abs(wins1 - wins2), 0, 15},
        {"allocations a second of play", 60 * sum([](const auto& m) { return m.allocations; }) / frames, 0, 40},
        {"milliseconds a frame", sum([](const auto& m) { return m.millisecondsPerFrame; }) / n, 0, 1000.0 / 60 / 300},
    };
    bool isGood = Show(rows) & PrintFaults();
    for (const auto& [action, name] : kActions) {
        const double all = times(action);
        isGood &= all > 0;
        std::printf("%c %-48s %8.2f\n", all > 0 ? ' ' : '!', name, all / n);
    }
    return isGood;
}

}   // namespace korvanta
