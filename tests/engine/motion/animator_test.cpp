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
    }
    void OnStateEnter(Animator& animator) override {
        heard += "+" + as + " ";
        if (!plays.empty()) animator.Play(plays);
    }
    void OnStateExit(Animator&) override { heard += "-" + as + " "; }
    std::string as, plays;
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

TEST_F(AnimatorTest, WhatIsPreparedBeforeItIsActiveHolds) {
    Content("Test.controller.xml", "<Controller><Parameter name='on' type='Bool'/><State name='A'/><State name='B'/></Controller>");
    Object& object = Make("<Object active='false'><Animator controller='Test'/></Object>");
    auto& animator = *object.Get<Animator>();
    EXPECT_FALSE(animator.IsInitialized());
    animator.SetBool("on", true);
    animator.Play("B");
    object.SetActive(true);
    Frames();
    EXPECT_TRUE(animator.GetBool("on"));
    EXPECT_EQ(animator.CurrentState(), "B");
}

TEST_F(AnimatorTest, UnknownNamesAreSaidOnce) {
    auto& animator = Animate(R"(<Controller>
        <Parameter name="on" type="Bool"/>
        <State name="A" clip="Wave"><To state="Z"/><To state="A" when="on and"/><Lamp/></State>
        <State name="A" sped="2"><To state="A" when="off"/></State>
    </Controller>)");
    for (const char* line : {"controller.xml:3: there is no state \"Z\"", "controller.xml:3: there is no parameter \"\"", "controller.xml:3: expected <Clip>",
                             "controller.xml:4: the State \"A\" stands twice", "controller.xml:4: there is no field \"sped\"", "controller.xml:4: there is no parameter \"off\"",
                             "the clip Wave"})
        ExpectLogged(line);
    for (int i = 0; i < 2; ++i) animator.SetBool("of", true), animator.SetTrigger("on"), animator.Play("B");
    ExpectLogged("no bool \"of\"");
    ExpectLogged("no trigger \"on\"");
    ExpectLogged("no state \"B\"");
    EXPECT_TRUE(log.lines.empty());
}

TEST_F(AnimatorTest, ACircleOfStatesDoesNotHoldUpTheFrame) {
    auto& animator = Animate("<Controller><Parameter name='on' type='Bool' value='true'/>"
                              "<State name='A'><To state='B' when='on'/></State><State name='B'><To state='A' when='on'/></State></Controller>");
    Frames(2);
    ExpectLogged("without end");
    EXPECT_TRUE(animator.IsInitialized());
}

// --- the shipped player ---

class PlayerTest : public EngineTest {
protected:
    PlayerTest() {
        UseShippedContent();
        toy = Clone(*Resources::Load<Template>("PlayerParts/Characters/Prefabs/ToyShowcase"));
        animator = toy->GetBelow<Animator>();
        skeleton = toy->GetBelow<Skeleton>();
    }
    Vec3 Place(const char* bone) const { return Vec3(skeleton->BoneMatrix(skeleton->model->FindBone(bone))[3]); }

    Ref<Object> toy;
    Ref<Animator> animator;
    Ref<Skeleton> skeleton;
};

TEST_F(PlayerTest, TheFootIsAtTheBallWhenTheSwingIsLeft) {
    Frames(10);
    animator->SetTrigger("kick");
    int frames = 0;
    while (animator->CurrentState() != "KickFollow" && ++frames < 60) Frames();
    EXPECT_EQ(frames, 17);   // 0.27 s
    EXPECT_LT(glm::distance(Place("RightFoot"), Place("ExtraBone_Ball")), 0.45f);
    Seconds(1);
    EXPECT_EQ(animator->CurrentState(), "Idle");
}

// No joint may jump from one frame to the next, whatever a player does next.
TEST_F(PlayerTest, MovementsFlowIntoEachOther) {
    const char* joints[] = {"Character1_LeftHand", "Character1_RightHand", "LeftFoot", "RightFoot", "Character1_Neck"};
    std::vector<Vec3> last;
    float fastest = 0;
    std::string where;
    const auto watch = [&](int frames, const char* doing) {
        for (int i = 0; i < frames; ++i) {
            Frames();
            std::vector<Vec3> places;
            for (const char* joint : joints) places.push_back(Place(joint));
            for (std::size_t k = 0; k < last.size(); ++k)
                if (const float speed = glm::distance(places[k], last[k]) * 60; speed > fastest) fastest = speed, where = std::string(joints[k]) + " " + doing;
            last = places;
        }
    };
    watch(20, "standing");
    animator->SetBool("move", true);
    animator->SetFloat("runBTParam", 1);
    watch(33, "running");
    animator->SetFloat("runBTParam", 1.7f);
    watch(20, "sprinting");
    animator->SetTrigger("kick");
    watch(50, "kicking");
    animator->SetTrigger("pass");
    watch(7, "passing");
    animator->SetTrigger("celebrate");
    watch(40, "celebrating");
    animator->SetTrigger("finishAnim");
    animator->SetBool("move", false);
    watch(40, "stopping");
    EXPECT_LT(fastest, 16) << where;   // metres a second; the swinging foot does 11
}

TEST_F(PlayerTest, TheHeadFollowsWhatItLooksAt) {
    class Looker : public Component {
    public:
        void OnLookAt() override {
            if (looks) Owner().GetBelow<Animator>()->SetLookAt(target);
        }
        Vec3 target{0};
        bool looks = true;
    };
    auto& looker = toy->Add<Looker>();
    const auto lookingAt = [&](Vec3 target) {
        looker.target = target;
        Seconds(1.5);
        const Vec3 face = toy->FindDeep("Character1_Neck")->Forward();
        return Vec2(glm::degrees(std::atan2(face.x, face.z)), glm::degrees(std::asin(face.y)));
    };
    Vec2 angles = lookingAt({-3, 1.14f, 3});
    EXPECT_NEAR(angles.x, -45, 1.5f);
    EXPECT_NEAR(angles.y, 0, 1.5f);
    EXPECT_NEAR(lookingAt({0, 0.2f, 4}).y, -13, 1.5f);
    EXPECT_NEAR(lookingAt({5, 1, -5}).x, 70, 2) << "no farther than a neck turns";
    looker.looks = false;
    EXPECT_NEAR(lookingAt({}).x, 0, 12) << "lets go";
}

TEST_F(PlayerTest, ARecordingIsPlayedBackAtAnyTime) {
    auto& recorder = animator->Owner().Add<PoseRecorder>();
    animator->SetBool("move", true);
    recorder.StartRecording(60);
    std::vector<Vec3> feet;
    for (int i = 0; i < 90; ++i) Frames(), feet.push_back(Place("LeftFoot"));
    recorder.StopRecording();
    EXPECT_NEAR(recorder.StopTime() - recorder.StartTime(), 59 / 60.0f, 1e-3f) << "the oldest made room";
    animator->SetBool("move", false);
    Seconds(1);

    recorder.StartPlayback();
    const auto footAt = [&](float time) {
        recorder.SetPlaybackTime(time);
        Frames();
        return Place("LeftFoot");
    };
    const float end = recorder.StopTime();
    EXPECT_LT(glm::distance(footAt(end), feet[89]), 1e-3f);
    EXPECT_LT(glm::distance(footAt(end - 10 / 60.0f), feet[79]), 1e-3f);
    EXPECT_LT(glm::distance(footAt(end - 10.5f / 60), (feet[79] + feet[78]) * 0.5f), 0.01f);
    EXPECT_LT(glm::distance(footAt(-5), feet[30]), 1e-3f);
    recorder.StopPlayback();
    Frames(2);
    EXPECT_EQ(animator->CurrentState(), "Idle");
    EXPECT_LT(Place("LeftFoot").y, 0.12f);
}

TEST_F(PlayerTest, MovingAllocatesNothing) {
    animator->SetBool("move", true);
    Frames(30);
    EXPECT_LE(CountAllocations([&] {
                  animator->SetFloat("runBTParam", 1.5f);
                  Frames(30);
              }),
              0);
}

}   // namespace
}   // namespace engine
