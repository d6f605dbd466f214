#include "engine/base/random.h"
#include "stage.h"

using namespace stage;

namespace {

// What the start-up does to find the player's profile: reads it or makes one, then settles it with the server's.
const char* const kLogin = R"(
<Tree>
  <Variable name="serverResponse" value="2"/>
  <Variable name="compareAction"/>
  <Ask id="hasLocalUser" name="hasLocalUser"/>
  <Ask id="isSignedIn" name="isSignedIn"/>
  <Ask id="isSameAccount" name="isSameAccount"/>
  <Ask id="hasAccount" name="hasAccount"/>
  <Ask id="isServersAccount" name="isServersAccount"/>
  <Reset/>
  <Steps>
    <Act name="Convert"/>
    <Selector>
      <Steps when="hasLocalUser"><Act name="Read"/></Steps>
      <Steps><Act name="Create"/><Act name="Save"/></Steps>
    </Selector>
    <Selector>
      <Steps when="not isSignedIn"><Act name="FinishOK"/></Steps>
      <Steps>
        <Steps when="not isSameAccount and not hasAccount"><Act name="SetAccount"/><Act name="Save"/></Steps>
        <Act name="Login" frames="3"/>
        <Selector>
          <Steps when="serverResponse == 2"><Act name="FinishOffline"/></Steps>
          <Steps when="serverResponse == 1"><Act name="Upload" frames="2"/><Act name="Save"/><Act name="FinishOK"/></Steps>
          <Steps when="not isServersAccount"><Act name="Overwrite"/><Act name="Save"/><Act name="FinishOK"/></Steps>
          <Steps>
            <Act name="Compare"/>
            <Act name="Upload" frames="2" when="compareAction == 1"/>
            <Act name="Overwrite" when="compareAction == 2"/>
            <Act name="Choose" frames="9" when="compareAction == 3"/>
            <Act name="Save"/>
            <Act name="FinishOK"/>
          </Steps>
        </Selector>
      </Steps>
    </Selector>
  </Steps>
</Tree>)";

}   // namespace

TEST(Trees, EveryWayThroughTheLoginFinishesOnce) {
    auto& owner = Play<BehaviourTreeOwner>(kLogin);
    LogCapture quiet;
    struct Case {
        std::set<std::string> truths;
        int server, compare;
        std::string breaks;
        std::string course;
    };
    const std::set<std::string> all{"hasLocalUser", "isSignedIn", "isSameAccount", "isServersAccount"};
    const Case cases[] = {
        {{}, 0, 0, "", "Convert Create Save FinishOK"},
        {{"hasLocalUser"}, 0, 0, "", "Convert Read FinishOK"},
        {all, 2, 0, "", "Convert Read Login FinishOffline"},
        {{"isSignedIn"}, 1, 0, "", "Convert Create Save SetAccount Save Login Upload Save FinishOK"},
        {{"hasLocalUser", "isSignedIn", "hasAccount"}, 0, 0, "", "Convert Read Login Overwrite Save FinishOK"},
        {all, 0, 0, "", "Convert Read Login Compare Save FinishOK"},
        {all, 0, 1, "", "Convert Read Login Compare Upload Save FinishOK"},
        {all, 0, 2, "", "Convert Read Login Compare Overwrite Save FinishOK"},
        {all, 0, 3, "", "Convert Read Login Compare Choose Save FinishOK"},
        // What breaks never stops the start-up, and never makes a new profile over the old one.
        {all, 0, 3, "Compare", "Convert Read Login Compare Save FinishOK"},
        {all, 0, 0, "Login", "Convert Read Login FinishOffline"},
        {all, 0, 0, "Read", "Convert Read Login Compare Save FinishOK"},
        {all, 0, 0, "isSignedIn", "Convert Read FinishOK"},
    };
    int ends = 0;
    owner.finished.Add([&](bool) { ++ends; });
    for (const Case& one : cases) {
        truths = one.truths;
        deeds.clear();
        deeds["Login"] = [&] { owner.Board().Set("serverResponse", one.server); };
        deeds["Compare"] = [&] { owner.Board().Set("compareAction", one.compare); };
        if (!one.breaks.empty()) deeds[one.breaks] = [] { throw std::runtime_error("broken"); };
        ends = 0;
        owner.StartGraph();
        Frames(20);
        EXPECT_EQ(TakeCourse(), one.course);
        EXPECT_EQ(ends, 1) << one.course;
        EXPECT_FALSE(owner.IsRunning());
    }
}

TEST(Trees, EachNodeRunsItsChildrenAndEndsAsDescribed) {
    struct Case {
        std::string xml;
        int frames;   // until the end
        bool success;
        std::string course;
    };
    const Case cases[] = {
        {"<Sequence><Act name='a'/><Act name='b' fails='true'/><Act name='c'/></Sequence>", 1, false, "a b"},
        {"<Selector><Act name='a' fails='true'/><Act name='b' frames='2'/><Act name='c'/></Selector>", 3, true, "a b"},
        {"<Steps><Act name='a' fails='true'/><Act name='b'/></Steps>", 1, true, "a b"},
        {"<Not><Act name='a'/></Not>", 1, false, "a"},
        {"<Ask name='no' not='true'/><Act name='a'/><Ask name='yes'/>", 1, true, "a"},
        {"<Succeed><Act name='a' fails='true'/><Act name='b'/></Succeed><Fail/>", 1, false, "a"},
        {"<Repeat times='3'><Act name='a' fails='true'/></Repeat>", 3, false, "a a a"},
        {"<Parallel><Act name='a' frames='2'/><Act name='b'/><Act name='c' frames='1' fails='true'/></Parallel>", 3, false, "a b c"},
        {"<Random><Act name='a' weight='0'/><Act name='b' weight='side'/></Random>", 1, true, "b"},
        {"<Random><Act name='a' weight='0'/></Random>", 1, false, ""},
        {"<Wait seconds='0.5'/>", 31, true, ""},
        {"<Wait seconds='side'/>", 61, true, ""},
        {"<SetVariable name='word' value='two words'/><Act name='a' when=\"word == 'two words'\"/>", 1, true, "a"},
        {"<CopyVariable from='side' to='other'/><Succeed when='other == side and other >= 1 and 2 > other'/>", 1, true, ""},
        {"<SetVariable name='side' value='7'/><Reset/><Succeed when='side != 7'/>", 1, true, ""},
    };
    truths = {"yes"};
    for (const Case& one : cases) {
        const std::string variables = "<Variable name='side' value='1'/><Variable name='other'/><Variable name='word' type='text'/>";
        auto& owner = Play<BehaviourTreeOwner>("<Tree>" + variables + one.xml + "</Tree>");
        int frames = 0;
        bool success = !one.success;
        owner.finished.Add([&](bool result) { success = result; });
        while (owner.IsRunning() && frames < 100) Frames(), ++frames;
        EXPECT_EQ(TakeCourse(), one.course) << one.xml;
        EXPECT_EQ(frames, one.frames) << one.xml;
        EXPECT_EQ(success, one.success) << one.xml;
    }
}

TEST(Trees, RandomDrawsByWeight) {
    Random::Seed(1);
    auto& owner = Play<BehaviourTreeOwner>(R"(<Tree><Variable name="often" type="float" value="0.75"/>
        <Random><Act name="a" weight="often"/><Act name="b" weight="0.25"/></Random></Tree>)");
    owner.repeats = true;
    Frames(4000);
    const std::string drawn = TakeCourse();
    EXPECT_NEAR(std::count(drawn.begin(), drawn.end(), 'a'), 3000, 100);
}

TEST(Trees, TellWhyTheyDidWhatTheyDid) {
    truths = {"hungry"};
    auto& owner = Play<BehaviourTreeOwner>(R"(<Tree><Variable name="apples" value="3"/><Ask id="hungry" name="hungry"/>
        <Act name="look"/>
        <Selector when="hungry and apples > 2">
          <Not><Act name="listen"/></Not>
          <Random when="not apples == 7"><Act name="eat"/></Random>
        </Selector></Tree>)");
    EXPECT_EQ(owner.LastReason().action, "");
    Frames(2);
    EXPECT_EQ(TakeCourse(), "look listen eat");
    EXPECT_EQ(owner.LastReason().action, "Act");
    EXPECT_EQ(Join(owner.LastReason().conditions, ", "), "by chance, not apples == 7, Ask, apples > 2");
}
