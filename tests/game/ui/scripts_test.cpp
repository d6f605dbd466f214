#include "engine/base/files.h"
#include "engine/loop/loop.h"
#include "engine/scene/resources.h"
#include "game/app/start.h"
#include "game/core/engine.h"
#include "game/ui/script_commands.h"
#include "tests/support/engine_test.h"

namespace korvanta {

// Scripts play the shipped game from end to end, each in a process of its own.
class SlowScripts : public testing::TestWithParam<const char*> {};

TEST_P(SlowScripts, EveryLineHolds) {
    const ScratchFolder scratch;
    SetDataFolder(scratch.path / "data");
    Resources::SetRoot(kShippedContent);
    AddUIScriptCommands();
    LoopSettings settings;
    settings.offscreen = true;
    settings.pictures = scratch.path;
    settings.script = kShippedContent.parent_path() / "tests/game/ui/scripts" / GetParam();
    EXPECT_EQ(RunLoop(settings, [] { StartGame({}); }), 0);
}

INSTANTIATE_TEST_SUITE_P(Screens, SlowScripts, testing::Values("dialogs.script", "screens.script"));

}   // namespace korvanta
