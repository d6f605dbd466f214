/*
 * Feeds graph texts and files to the parser, most of them with something wrong. A faulty part must
 * be logged with its place while the rest of the graph still runs, and a text without a usable
 * graph gives no asset at all. What ran is read from the course that the stage's Act tasks write.
 * Since the course is shared, a graph left over from one case could write into the next.
 */
#include <filesystem>
#include <fstream>

#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "stage.h"

using namespace stage;

TEST(GraphFiles, WhatCannotBeUsedIsNamedWithItsLineAndTheRestRuns) {
    struct Case {
        std::string line;   // the third of the file
        std::string problem;
    };
    // Each row breaks one thing: a tag, a field, a value, a name, a condition or a repeated state.
    // The variable side is declared without a type, and the complaint about "left" shows that it
    // then holds a whole number.
    const Case cases[] = {
        {"<State name='B'><Akt/></State>", "there is no task <Akt>"},
        {"<State name='B'><Act nme='x'/></State>", "there is no field \"nme\""},
        {"<State name='B'><Act frames='soon'/></State>", "frames: expected a whole number, not \"soon\""},
        {"<State name='B'><Wait secs='2' seconds='2'/></State>", "<Wait> has no attribute \"secs\""},
        {"<State name='B'><SetVariable name='side' value='left'/></State>", "side: expected a whole number, not \"left\""},
        {"<State name='B'><SetVariable name='sides' value='1'/></State>", "there is no variable \"sides\""},
        {"<State name='B'><To state='C'/></State>", "there is no state \"C\""},
        {"<State name='B'><To state='A' when='NextPresed'/></State>", "there is no condition \"NextPresed\""},
        {"<State name='B'><To state='A' when='sid == 1'/></State>", "there is no variable \"sid\""},
        {"<State name='B'><To state='A' when='Act'/></State>", "<Act> is no condition"},
        {"<State name='B'><To state='A' when='side == 1 or side == 2'/></State>", "expected \"and\", not \"or\""},
        {"<State name='B'><To state='A' when='not'/></State>", "there is no condition \"\""},
        {"<State name='B'><To state='A' on='end'/></State>", "on: expected \"finish\", not \"end\""},
        {"<State name='A'/>", "the state \"A\" stands twice"},
        {"<Variable name='team' type='Team'/>", "expected the type bool, int"},
        {"<Sate name='B'/>", "expected <State>"},
    };
    for (const Case& one : cases) {
        LogCapture log;
        const std::string start = "<Machine><Variable name='side'/>\n<State name='A'><Act name='a'/></State>\n";
        auto& owner = Play<StateMachineOwner>(start + one.line + "\n</Machine>");
        // The log is captured before Play parses the text, and one fault must give exactly one
        // entry, without follow-up complaints.
        ASSERT_EQ(log.lines.size(), 1u) << one.line;
        EXPECT_TRUE(log.Has(one.problem)) << log.lines[0].text;
        EXPECT_TRUE(log.Has("Test:3:")) << log.lines[0].text;
        Frames();
        EXPECT_EQ(TakeCourse(), "a") << one.line;
        // An owner left alive would run on and could note its tasks in the next case.
        DestroyNow(owner.Owner());
    }
}

// A gate that is broken must not stand open.
TEST(GraphFiles, BrokenPartsOfATreeFail) {
    LogCapture log;
    for (const std::string broken : {"<IsPlayin/>", "<Sequence when='IsPlayin'/>", "<Act name='a' when='sid == 1'/>"}) {
        // The broken part stands before b in a Sequence. If it were merely left out, b would run;
        // as it fails, the Selector moves on to c.
        Play<BehaviourTreeOwner>("<Tree><Selector><Sequence>" + broken + "<Act name='b'/></Sequence><Act name='c'/></Selector></Tree>");
        Frames();
        EXPECT_EQ(TakeCourse(), "c") << broken;
    }
}

TEST(GraphFiles, AFileThatHoldsNoGraphIsRefused) {
    Open();
    LogCapture log;
    // An unclosed tag, a foreign root, a machine without states and an empty text are each refused
    // with one error, which makes the 4 below.
    for (const std::string text : {"<Tree>", "<Scene/>", "<Machine/>", ""}) EXPECT_FALSE(GraphAsset::Parse(text, "Test")) << text;
    EXPECT_EQ(log.Count(LogLevel::Error), 4);
}

TEST(GraphFiles, AGraphIsLoadedByItsPathAndStartedByItsOwner) {
    Open();
    const auto root = std::filesystem::path(testing::TempDir()) / "graph-files";
    std::filesystem::create_directories(root / "Match");
    // The ending .graph.xml marks a graph and a plain .xml a template. Both endings are missing
    // from the paths, and the type asked for decides which of the two files in the folder is
    // listed.
    std::ofstream(root / "Match/Classic.graph.xml") << "<Machine><State><Act name='a'/></State></Machine>";
    std::ofstream(root / "Match/Ball.xml") << "<Object/>";
    Resources::SetRoot(root);
    EXPECT_EQ(Resources::PathsIn(typeid(GraphAsset), "Match"), std::vector<std::string>{"Match/Classic"});
    EXPECT_EQ(Resources::PathsIn(typeid(Template), "Match"), std::vector<std::string>{"Match/Ball"});

    // Nobody calls StartGraph here; startsItself does it once the scene is read.
    Scenes::Read("<Scene><Object><StateMachineOwner graph='Match/Classic' startsItself='true'/></Object></Scene>", "Test", "Test");
    Frames();
    EXPECT_EQ(TakeCourse(), "a");
}
