#include "tests/support/engine_test.h"

#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/random.h"
#include "engine/loop/frame.h"
#include "engine/scene/resources.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"

#ifdef __SANITIZE_ADDRESS__
// Offered by the address checks, in a header that the compiler's package leaves out.
extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*allocated)(const volatile void*, std::size_t),
                                                         void (*freed)(const volatile void*));
#endif

namespace engine {

const std::filesystem::path kShippedContent = KORVANTA_SOURCE "/content";

EngineTest::EngineTest() {
    std::filesystem::create_directory(folder / "content");
    Resources::SetRoot(folder / "content");
    RegisterEngine();
    Clock::Reset();
    Clock::UseSimulated(DateTime(2018, 6, 1, 12));
    Random::Seed(1);
}

void EngineTest::TearDown() {
    Scenes::Clear();   // with the last hooks of all that the test has left
    for (const auto& line : log.lines)
        if (line.level == LogLevel::Error) ADD_FAILURE() << "logged: " << line.text;
}

void EngineTest::Content(std::string_view path, std::string_view text) {
    const auto file = folder / "content" / path;
    std::filesystem::create_directories(file.parent_path());
    ASSERT_TRUE(WriteFile(file, text)) << file;
}

Object& EngineTest::Make(std::string_view xml, Object* parent) {
    const auto made = Template::Parse(xml, "test.xml");
    if (!made) throw std::logic_error("not an object: " + std::string(xml));
    return Clone(*made, parent);
}

void EngineTest::Frames(int count) {
    for (int i = 0; i < count; ++i) RunEngineFrame(1.0 / 60);
}

void EngineTest::Seconds(double seconds) { Frames(static_cast<int>(std::lround(seconds * 60))); }

void EngineTest::ExpectLogged(std::string_view part) {
    const auto line =
        std::find_if(log.lines.begin(), log.lines.end(), [part](const LogLine& one) { return one.text.find(part) != one.text.npos; });
    if (line != log.lines.end()) {
        log.lines.erase(line);
        return;
    }
    std::string all;
    for (const auto& one : log.lines) all += "\n  " + one.text;
    ADD_FAILURE() << "not logged: " << part << (all.empty() ? "\nnor anything else" : "\nbut:") << all;
}

#ifdef __SANITIZE_ADDRESS__
static int allocations = 0;

int CountAllocations(const std::function<void()>& run) {
    static const int installed =
        __sanitizer_install_malloc_and_free_hooks([](const volatile void*, std::size_t) { ++allocations; }, [](const volatile void*) {});
    if (!installed) return -1;
    const int before = allocations;
    run();
    return allocations - before;
}
#else
int CountAllocations(const std::function<void()>& run) {
    run();
    return -1;
}
#endif

}   // namespace engine
