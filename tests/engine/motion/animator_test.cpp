#include "engine/motion/animator.h"

#include "engine/base/clock.h"
#include "engine/motion/controller.h"
#include "engine/scene/template.h"
#include "engine/scene/value_types.h"
#include "tests/support/engine_test.h"

namespace engine {
namespace {

std::string heard;   // by the behaviours below

class Notes : public StateBehaviour {
public:
    static void Describe(Fields<Notes>& f) {
        f("as", &Notes::as);
        f("plays", &Notes::plays);
        f("rebinds", &Notes::rebinds);
    }
    void OnStateEnter(Animator& animator) override {
        heard += "+" + as + " ";
        if (!plays.empty()) animator.Play(plays);
    }
    void OnStateExit(Animator& animator) override {
        heard += "-" + as + " ";
        if (rebinds) animator.Rebind();
    }
    std::string as, plays;
    bool rebinds = false;
};

class AnimatorTest : public EngineTest {
protected:
    AnimatorTest() {
        StateBehaviour::Register<Notes>();
        Content("Long.clip.xml", "<Clip length='1' loops='true'><Event time='0.5' name='half'/></Clip>");
        Content("Short.clip.xml", "<Clip length='0.25'/>");
    }
    Animator& Animate(std::string_view controller) {
        Content("Test.controller.xml", controller);
        return *Make("<Object><Animator controller='Test'/></Object>").Get<Animator>();
    }
};

TEST_F(AnimatorTest, FollowsItsTransitions) {
    auto& animator = Animate(R"(<Controller>
        <Parameter name="speed" type="Float"/><Parameter name="kind" type="Int"/><Parameter name="tired" type="Bool"/><Parameter name="jump" type="Trigger"/>
        <Any except="Rest"><To state="Jump" when="jump and not tired" blend="0"/></Any>
        <State name="Stand" fields="Long"><To state="Walk" when="speed &gt; 0.5"/><To state="Rest" when="kind == 3"/></State>
        <State name="Walk" fields="Long"><To state="Stand" when="speed &lt;= 0.5"/></State>
        <State name="Jump" fields="Short"><To state="Stand" blend="0"/></State>
        <State name="Rest" fields="Long"><To state="Stand" when="kind != 3" after="1"/></State>
    </Controller>)");
    const auto after = [&](int frames) {
        Frames(frames);
        return std::string(animator.CurrentState());
    };
    EXPECT_EQ(after(3), "Stand");
    animator.SetFloat("speed", 0.6f);
    EXPECT_EQ(after(1), "Walk");
    EXPECT_TRUE(animator.IsInTransition());
    animator.SetTrigger("jump");
    EXPECT_EQ(after(1), "Jump");
    EXPECT_EQ(after(13), "Jump");
    EXPECT_EQ(after(1), "Walk") << "a quarter second has ended, and standing is passed in the same frame";
    animator.SetFloat("speed", 0);
    animator.SetBool("tired", true);
    animator.SetTrigger("jump");
    EXPECT_EQ(after(5), "Stand");
    animator.SetBool("tired", false);
    EXPECT_EQ(after(1), "Jump") << "a trigger waits until it is taken";
    animator.SetInt("kind", 3);
    EXPECT_EQ(after(16), "Rest");
    animator.SetInt("kind", 0);
    animator.SetTrigger("jump");
    EXPECT_EQ(after(30), "Rest") << "out of reach of <Any>, and not over yet";
    EXPECT_EQ(after(32), "Jump");
}

TEST_F(AnimatorTest, TellsEventsOnceARoundUntilTheStateIsLeft) {
    Content("Step.clip.xml", "<Clip length='0.1' loops='true'><Event name='left'/><Event time='0.099' name='right'/></Clip>");
    auto& animator = Animate(
        "<Controller><Parameter name='stop' type='Trigger'/><State name='Walk' fields='Step'><To state='Stand' when='stop'/></State>"
        "<State name='Stand' fields='Long'/></Controller>");
    std::string steps;
    animator.reached.Add([&](const std::string& name) { steps += name == "half" ? 'h' : name[0]; });
    Seconds(1);
    EXPECT_EQ(steps, "lrlrlrlrlrlrlrlrlrlr");
    animator.SetTrigger("stop");
    Seconds(0.55);
    EXPECT_EQ(steps, "lrlrlrlrlrlrlrlrlrlrh");
}

TEST_F(AnimatorTest, TellsBehavioursOfEachStateLeftAndEntered) {
    heard.clear();
    auto& animator = Animate(R"(<Controller>
        <State name="A" fields="Short"><Notes as="a"/><To state="B"/></State>
        <State name="B" fields="Long"><Notes as="b" plays="C"/></State>
        <State name="C" fields="Long"><Notes as="c"/><Notes as="c2"/></State>
    </Controller>)");
    Seconds(0.5);
    EXPECT_EQ(heard, "+a -a +b -b +c +c2 ");
    heard.clear();
    animator.Rebind();
    EXPECT_EQ(heard, "+a ") << "starting over is no leaving";
    animator.Play("C", 0.5f);
    EXPECT_FLOAT_EQ(animator.NormalizedTime(), 0.5f);
    heard.clear();
    animator.Owner().SetActive(false);
    animator.Owner().SetActive(true);
    EXPECT_EQ(animator.CurrentState(), "A") << "what was put away begins anew";
    Animator& other = Clone(animator);
    other.Play("B");
    EXPECT_EQ(animator.CurrentState(), "A");
}

TEST_F(AnimatorTest, WhoeverHearsOfAStateMayStartAllOver) {
    heard.clear();
    auto& animator = Animate(R"(<Controller>
        <Parameter name="kick" type="Trigger"/><Parameter name="power" type="Float"/>
        <State name="Idle" fields="Long"><Notes as="idle"/><To state="Kick" when="kick"/></State>
        <State name="Kick" fields="Short"><Notes as="kick" rebinds="true"/><To state="Follow"/></State>
        <State name="Follow" fields="Short"><Notes as="follow"/><To state="Idle"/></State>
    </Controller>)");
    animator.SetTrigger("kick");
    animator.SetFloat("power", 1);
    Seconds(0.4);
    EXPECT_EQ(heard, "+idle -idle +kick -kick +follow +idle ");
    EXPECT_EQ(animator.CurrentState(), "Idle");
    EXPECT_EQ(animator.GetFloat("power"), 0);
}

TEST_F(AnimatorTest, WhatIsPreparedBeforeItIsActiveHolds) {
    Content("Test.controller.xml", "<Controller><Parameter name='on' type='Bool'/><State name='A'/><State name='B'/></Controller>");
    Object& object = Make("<Object active='false'><Animator controller='Test'/></Object>");
    auto& animator = *object.Get<Animator>();
    EXPECT_FALSE(animator.IsInitialized());
    animator.SetBool("on", true);
    animator.Play("B");
    object.SetActive(true);
    object.SetActive(false);   // as stages do that make their players in advance
    object.SetActive(true);
    Frames();
    EXPECT_TRUE(animator.GetBool("on"));
    EXPECT_EQ(animator.CurrentState(), "B");

    object.SetActive(false);
    animator.Play("B");
    EXPECT_FALSE(animator.GetBool("on")) << "it has begun anew";
    object.SetActive(true);
    Frames();
    EXPECT_EQ(animator.CurrentState(), "B");
}

TEST_F(AnimatorTest, UnknownNamesAreSaidOnce) {
    auto& animator = Animate(R"(<Controller>
        <Parameter name="on" type="Bool"/>
        <State name="A" clip="Wave"><To state="Z"/><To state="A" when="on and"/><Lamp/></State>
        <State name="A" sped="2"><To state="A" when="off"/></State>
    </Controller>)");
    for (const char* line :
         {"controller.xml:3: there is no state \"Z\"", "controller.xml:3: there is no parameter \"\"", "controller.xml:3: expected <Clip>",
          "controller.xml:4: the State \"A\" stands twice", "controller.xml:4: there is no field \"sped\"",
          "controller.xml:4: there is no parameter \"off\"", "the clip Wave"})
        ExpectLogged(line);
    for (int i = 0; i < 2; ++i) animator.SetBool("of", true), animator.SetTrigger("on"), animator.Play("B");
    ExpectLogged("no bool \"of\"");
    ExpectLogged("no trigger \"on\"");
    ExpectLogged("no state \"B\"");
    EXPECT_TRUE(log.lines.empty());
}

TEST_F(AnimatorTest, ACircleOfStatesDoesNotHoldUpTheFrame) {
    auto& animator = Animate(
        "<Controller><Parameter name='on' type='Bool' value='true'/>"
        "<State name='A'><To state='B' when='on'/></State><State name='B'><To state='A' when='on'/></State></Controller>");
    Frames(2);
    ExpectLogged("without end");
    EXPECT_TRUE(animator.IsInitialized());
}

}   // namespace
}   // namespace engine
