/*
 * Covers reading and writing whole files and choosing the data folder, each test working in a
 * scratch folder of its own. Counting the entries of that folder afterwards shows whether a write
 * left anything beside its target. Failures come back as false or an empty result, and failed
 * writes are also logged as errors.
 */
#include "engine/base/files.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <fstream>
#include <thread>

#include "engine/base/log.h"
#include "tests/support/scratch_folder.h"

using namespace engine;
namespace fs = std::filesystem;

class Files : public testing::Test {
protected:
    // Counts direct entries only, folders included, so a filled subfolder counts as one.
    std::size_t CountFiles() const { return static_cast<std::size_t>(std::distance(fs::directory_iterator(folder), {})); }

    ScratchFolder scratch;
    // Members are initialized in order of declaration, so this has to stay below scratch.
    const fs::path folder = scratch.path;
};

TEST_F(Files, AWriteReplacesTheWholeContent) {
    const fs::path path = folder / "save";
    const std::string large(300'000, 'x');
    // The contents shrink from 300000 bytes to 4 to none, so an old tail left behind would show.
    // The length 4 is given because the text holds a zero byte, which would otherwise end it.
    for (const std::string& content : {large, std::string("a\0b\n", 4), std::string()}) {
        EXPECT_TRUE(WriteFile(path, content));
        EXPECT_EQ(ReadFile(path), content);
    }
    EXPECT_EQ(CountFiles(), 1u);
}

TEST_F(Files, WhatCannotBeWrittenLeavesTheOldAlone) {
    LogCapture capture;
    fs::create_directories(folder / "taken/inner");
    // A folder with something in it cannot be replaced by a file; below, a missing parent folder
    // is not created either.
    EXPECT_FALSE(WriteFile(folder / "taken", "x"));
    EXPECT_FALSE(WriteFile(folder / "missing/save", "x"));
    EXPECT_EQ(capture.Count(LogLevel::Error), 2);
    EXPECT_TRUE(fs::exists(folder / "taken/inner"));
    EXPECT_EQ(CountFiles(), 1u);
    EXPECT_FALSE(ReadFile(folder));
    EXPECT_FALSE(ReadFile(folder / "missing"));
}

TEST_F(Files, ADataFolderThatTakesNothingIsNamedWithTheReason) {
    SetDataFolder(folder / "data");
    EXPECT_EQ(DataFolderProblem(), "");
    // Whatever was tried to find out if the folder takes files must be gone again.
    EXPECT_TRUE(fs::is_empty(folder / "data"));
    std::ofstream(folder / "file") << "x";
    LogCapture capture;
    SetDataFolder(folder / "file");
    EXPECT_EQ(DataFolderProblem(), (folder / "file").string() + ": Not a directory");
}

TEST_F(Files, WritersAtOnceNeverMix) {
    const fs::path path = folder / "save";
    std::vector<std::thread> writers;
    for (const char letter : {'a', 'b', 'c'})
        writers.emplace_back([&path, letter] {
            for (int i = 0; i < 10; ++i) WriteFile(path, std::string(100'000, letter));
        });
    for (auto& writer : writers) writer.join();
    const auto content = ReadFile(path);
    ASSERT_TRUE(content);
    // Any of the three letters may win, but the first one must fill the whole file; a mixture or a
    // short file fails.
    EXPECT_EQ(*content, std::string(100'000, content->front()));
    EXPECT_EQ(CountFiles(), 1u);
}

TEST_F(Files, TheDataFolderIsMadeWhereThePlayerKeepsData) {
    const std::string home = folder / "home", shared = folder / "shared";
    setenv("HOME", home.c_str(), 1);
    setenv("XDG_DATA_HOME", shared.c_str(), 1);
    SetDataFolder({});
    EXPECT_EQ(DataFolder(), folder / "shared/korvanta");
    // The XDG rules accept absolute paths only, so the choice falls back to .local/share under
    // HOME.
    setenv("XDG_DATA_HOME", "relative", 1);   // to be ignored
    SetDataFolder({});
    EXPECT_EQ(DataFolder(), folder / "home/.local/share/korvanta");
    EXPECT_TRUE(fs::is_directory(DataFolder()));
    SetDataFolder(folder / "second player");
    EXPECT_TRUE(fs::is_directory(DataFolder()));
    EXPECT_EQ(DataFolder(), folder / "second player");
}
