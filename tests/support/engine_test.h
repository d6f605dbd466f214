#pragma once
#include <gtest/gtest.h>

#include <functional>
#include <string_view>

#include "engine/base/log.h"
#include "engine/scene/object.h"
#include "tests/support/scratch_folder.h"

namespace engine {

extern const std::filesystem::path kShippedContent;

// The whole engine but its window, on a simulated clock: time passes only through Frames() and Seconds().
// An error that is logged and not expected fails the test, since hooks that throw do nothing else.
class EngineTest : public testing::Test {
protected:
    EngineTest();
    void TearDown() override;

    // Writes a file into this test's own content folder: Content("Kit/Lamp.xml", "<Object>…</Object>").
    void Content(std::string_view path, std::string_view text);
    void UseShippedContent();

    // Adds what an <Object> describes to the scene.
    Object& Make(std::string_view xml, Object* parent = nullptr);

    void Frames(int count = 1);   // of 1/60 s
    void Seconds(double seconds);

    // Expects a line with this part in the log, and takes it out.
    void ExpectLogged(std::string_view part);
    LogCapture log;

    ScratchFolder scratch;
    const std::filesystem::path& folder = scratch.path;   // this test's own, gone after it
};

// How often memory was allocated meanwhile; -1 in a build without the address checks that count it.
int CountAllocations(const std::function<void()>& run);

}   // namespace engine
