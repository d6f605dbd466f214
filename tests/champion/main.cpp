// Plays the game from a new player's first start up the career, and a knockout cup and a season behind its end, killed now and
// then and started again:
//   korvanta-champion FOLDER [LAST MATCH] [SEED]
// Ends with 1 as soon as something is lost, doubled or blocked, or an error is logged. The folder, which is emptied first, then
// holds the logs of all visits, and this plays the last one again, in one process for the debugger:
//   korvanta-champion FOLDER again
// This goes on with it, or with the club in FOLDER/data, which a script may have led up the map:
//   korvanta-champion FOLDER on
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <string>

#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "engine/loop/loop.h"
#include "engine/scene/resources.h"
#include "engine/scene/scenes.h"
#include "game/app/start.h"
#include "tests/champion/champion.h"

namespace korvanta {

namespace fs = std::filesystem;

static std::string LogOf(const Visit& visit) { return visit.folder / Format("log-{0}", visit.number); }

// In a process of its own, which may be killed.
static int Play(const Visit& visit) {
    std::freopen(LogOf(visit).c_str(), "w", stderr);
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

// Drawn anew for each, and always the same for the same seed. One in three ends in a kill, also before he has come far.
static Visit PlanVisit(const Diary& diary, const fs::path& folder) {
    std::mt19937 chance(diary.seed * 1000 + static_cast<unsigned>(diary.visits));
    Visit visit{.folder = folder, .number = diary.visits + 1, .seed = static_cast<unsigned>(chance())};
    if (chance() % 3 == 0) visit.kill = 1 + static_cast<int>(chance() % 80);
    visit.pause = visit.kill > 0 ? 20 : diary.visits % 2 == 0 ? 16 * 3600.0 : 8 * 3600.0;   // noon and evening
    return visit;
}

// The club and what he has written down of it
static void Copy(const fs::path& from, const fs::path& to) {
    fs::create_directories(to);
    for (const char* part : {"data", "diary.json"}) {
        fs::remove_all(to / part);
        if (fs::exists(from / part)) fs::copy(from / part, to / part, fs::copy_options::recursive);
    }
}

static int PlayAll(const fs::path& folder) {
    for (std::size_t told = 0;;) {
        const Diary diary = Diary::Read(folder / "diary.json");
        for (; told < diary.curve.size(); ++told) std::printf("%s\n", diary.curve[told].c_str());
        std::fflush(stdout);
        if (diary.isOver) return std::printf("%d visits, %d of them killed\n", diary.visits, diary.kills), 0;
        const Visit visit = PlanVisit(diary, folder);
        Copy(folder, folder / "before");
        const pid_t player = fork();
        if (player == 0) std::_Exit(Play(visit));
        int status = 0;
        waitpid(player, &status, 0);
        if ((WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) || (WIFEXITED(status) && WEXITSTATUS(status) == 0)) continue;
        std::printf("Visit %d went wrong: see %s\n", visit.number, LogOf(visit).c_str());
        return 1;
    }
}

}   // namespace korvanta

int main(int count, char** words) {
    using namespace korvanta;
    if (count < 2) return std::puts("korvanta-champion FOLDER [LAST MATCH] [SEED], or korvanta-champion FOLDER again, or on"), 2;
    const fs::path folder = fs::absolute(words[1]);
    const std::string how = count > 2 ? words[2] : "";
    if (how == "again" || how == "on") {
        if (fs::exists(folder / "before")) Copy(folder / "before", folder);
        return how == "on" ? PlayAll(folder) : Play(PlanVisit(Diary::Read(folder / "diary.json"), folder));
    }
    fs::remove_all(folder);
    fs::create_directories(folder / "data");
    Diary diary;
    if (count > 2) diary.lastMatch = std::atoi(words[2]);
    if (count > 3) diary.seed = static_cast<unsigned>(std::atoi(words[3]));
    diary.Write(folder / "diary.json");
    return PlayAll(folder);
}
