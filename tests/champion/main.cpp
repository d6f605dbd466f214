// Plays the game from a new player's first start up the career, killed now and then and started again:
//   korvanta-champion FOLDER [LAST MATCH] [SEED]
// Ends with 1 as soon as something is lost, doubled or blocked, or an error is logged. The folder keeps the game, a diary and
// the log of the last visit.
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <string>

#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/loop/loop.h"
#include "engine/scene/resources.h"
#include "engine/scene/scenes.h"
#include "game/app/start.h"
#include "tests/champion/champion.h"

namespace korvanta {

namespace fs = std::filesystem;

// In a process of its own, which may be killed.
static int Play(const Visit& visit) {
    std::freopen((visit.folder / "log").c_str(), "w", stderr);
    std::setvbuf(stderr, nullptr, _IOLBF, 4096);   // so that a killed one has told all
    SetDataFolder(visit.folder / "data");
    if (!TakeDataFolder()) return 2;
    Diary diary = Diary::Read(visit.folder / "diary.json");
    Champion::diary = &diary;
    Champion::visit = visit;
    int errors = 0;
    Log::Listen([&errors](const LogLine& line) { errors += line.level == LogLevel::Error; });
    Resources::SetRoot(KORVANTA_SOURCE "/content");
    const int result = RunLoop({.offscreen = true, .draws = std::getenv("KORVANTA_DRAWN") != nullptr}, [&] {
        Clock::SetWallClock(diary.seconds);
        Random::Seed(visit.seed);
        StartGame({});
        Object& player = Object::Create("Champion");
        player.Add<Champion>();
        Scenes::Keep(player);
    });
    return errors > 0 ? 1 : result;
}

}   // namespace korvanta

int main(int count, char** words) {
    using namespace korvanta;
    if (count < 2) return std::puts("korvanta-champion FOLDER [LAST MATCH] [SEED]"), 2;
    const fs::path folder = fs::absolute(words[1]);
    fs::create_directories(folder / "data");
    const int lastMatch = count > 2 ? std::atoi(words[2]) : 52;
    const unsigned seed = count > 3 ? static_cast<unsigned>(std::atoi(words[3])) : 1;
    std::size_t told = 0;
    for (;;) {
        const Diary diary = Diary::Read(folder / "diary.json");
        for (; told < diary.curve.size(); ++told) std::printf("%s\n", diary.curve[told].c_str());
        std::fflush(stdout);
        if (diary.isOver) return 0;
        std::mt19937 chance(seed * 1000 + static_cast<unsigned>(diary.visits));
        Visit visit{.folder = folder, .number = diary.visits + 1, .lastMatch = lastMatch, .seed = static_cast<unsigned>(chance())};
        if (chance() % 3 == 0) visit.kill = 1 + static_cast<int>(chance() % 80);
        visit.pause = visit.kill > 0 ? 20 : diary.visits % 2 == 0 ? 16 * 3600.0 : 8 * 3600.0;   // noon and evening
        fs::remove_all(folder / "before");
        fs::copy(folder / "data", folder / "before", fs::copy_options::recursive);
        const pid_t player = fork();
        if (player == 0) std::_Exit(Play(visit));
        int status = 0;
        waitpid(player, &status, 0);
        const bool isKilled = WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL;
        if (isKilled || (WIFEXITED(status) && WEXITSTATUS(status) == 0)) continue;
        std::printf("Visit %d ended with %d. Its log is in %s; with what \"before\" holds in \"data\" it can be played again\n", visit.number,
                    status, (folder / "log").c_str());
        return 1;
    }
}
