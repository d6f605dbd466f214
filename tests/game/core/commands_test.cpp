/*
 * Runs commands that issue further commands and write their start and end into one shared string,
 * which shows nesting, queueing and failure.
 */
#include <gtest/gtest.h>

#include "game/core/commands_manager.h"

using namespace korvanta;

namespace {

std::string order;

class Step final : public Command {
public:
    Step(std::string name, CommandType type, std::function<void()> work = {}) : Command(std::move(name), type), work(std::move(work)) {}
    void OnExecute() override {
        order += Name() + "( ";
        if (work) work();
        order += ") ";
    }
    std::function<void()> work;
};

void Issue(const char* name, Command::CommandType type, std::function<void()> work = {}) {
    std::make_shared<Step>(name, type, std::move(work))->Execute();
}

}   // namespace

TEST(CommandsManager, RunsEachKindInOrderAndSurvivesFailures) {
    using enum Command::CommandType;
    LogCapture log;
    Issue("a", Model, [] {
        Issue("b", Model, [] { throw std::runtime_error("no"); });
        Issue("c", Model);
        Issue("v", View);
    });
    // The view command runs at once inside a, while b and c wait for a to end. b throws before its
    // bracket closes, yet c still runs.
    EXPECT_EQ(order, "a( v( ) ) b( c( ) ");
    EXPECT_TRUE(log.Has("[b] no"));
}
