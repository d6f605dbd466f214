#include "game/data/login/session_manager.h"

#include "engine/base/clock.h"
#include "engine/store/settings.h"
#include "game/data/storage/local_storage.h"
#include "tests/support/engine_test.h"

using namespace korvanta;

class SessionManagerTest : public EngineTest {
protected:
    SessionManagerTest() { ComponentType::Register<SessionManager>(); }
    ~SessionManagerTest() override { Settings::Close(); }

    struct Counts {
        int starts, daysPlayed;
        PlayerRetentionAge stage;
        bool operator==(const Counts&) const = default;
    };
    Counts StartGame() {
        Object& object = Make("<Object><SessionManager/></Object>");
        SessionManager* manager = SessionManager::Instance();
        manager->OnNewSession();
        const Counts counts{manager->SessionNumber(), manager->TotalDaysPlayed(), manager->RetentionAge()};
        DestroyNow(object);
        return counts;
    }
};

TEST_F(SessionManagerTest, EachStageFollowsTheOneBeforeOnItsVeryDay) {
    using enum PlayerRetentionAge;
    const struct {
        std::vector<int> days;   // of the starts, since the install
        Counts counts;
    } cases[] = {{{0}, {1, 0, D0}}, {{0, 0, 0, 1, 1}, {5, 2, D1}}, {{0, 2, 7}, {3, 2, D0}}, {{0, 1, 7, 15, 30, 31}, {6, 5, D30}}};
    for (const auto& one : cases) {
        LocalStorage::Instance().DeleteAll();
        Counts counts{};
        int today = 0;
        for (const int day : one.days) {
            Clock::Skip(86400.0 * (day - std::exchange(today, day)));
            counts = StartGame();
        }
        EXPECT_EQ(counts, one.counts) << one.days.size() << " starts";
    }
}

TEST_F(SessionManagerTest, DamagedFiguresBeginAnew) {
    const struct {
        const char* stored;
        Counts counts;
    } cases[] = {
        {"no figures", {1, 0, PlayerRetentionAge::D0}},
        {R"({"sessionNumber":-7,"zeroDay":"06/01/2018 00:00:00","daysPlayed":-1,"retentionAge":0})", {1, 0, PlayerRetentionAge::D0}},
        {R"({"sessionNumber":7,"zeroDay":"yesterday","daysPlayed":3,"retentionAge":99})", {8, 4, PlayerRetentionAge::D30}},
    };
    for (const auto& one : cases) {
        LocalStorage::Instance().SetString("SessionData", one.stored);
        EXPECT_EQ(StartGame(), one.counts) << one.stored;
    }
}
