/*
 * Plays the shipped toy's animations frame by frame and measures what its bones do. Triggers and
 * variables go into the animator, frames are run, and then bone places, joint speeds, state names
 * or posted events are compared with what the match relies on. Bone places are taken in the
 * player's own space, while speeds are taken in the world, so that a jump of the toy itself counts
 * too. Later cases cover looking at a target, recording and playing back poses, and allocations
 * while running.
 */
#include "engine/base/clock.h"
#include "engine/motion/controller.h"
#include "engine/scene/template.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/flow/match_manager.h"
#include "game/match/players/state_notices.h"
#include "tests/support/engine_test.h"

namespace korvanta {
namespace {

class PlayerMotionTest : public EngineTest {
protected:
    PlayerMotionTest() {
        RegisterStateNotices();
        UseShippedContent();
        toy = Clone(*Resources::Load<Template>("PlayerParts/Characters/Prefabs/ToyShowcase"));
        animator = toy->GetBelow<Animator>();
        skeleton = toy->GetBelow<Skeleton>();
    }
    // Of a bone, in the player's space.
    Vec3 Place(const char* bone) const { return Vec3(skeleton->BoneMatrix(skeleton->model->FindBone(bone))[3]); }
    // The fastest joint's metres a second from one frame to the next, in the world.
    float Speed() {
        // Call it once a frame: the distance since the last call is multiplied by 60, so 0.6 m
        // between two calls reads as 36 m/s. The first call has nothing to compare with, so it
        // returns 0 and only stores the places.
        float fastest = 0;
        for (std::size_t i = 0; i < std::size(kJoints); ++i) {
            const Vec3 place = skeleton->Owner().ToWorld(Place(kJoints[i]));
            if (watched) fastest = std::max(fastest, glm::distance(place, last[i]) * 60);
            last[i] = place;
        }
        watched = true;
        return fastest;
    }
    static constexpr const char* kJoints[] = {"Character1_LeftHand", "Character1_RightHand", "LeftFoot", "RightFoot", "Character1_Neck"};
    // Holds the world places from the previous call, in the order of kJoints.
    std::array<Vec3, std::size(kJoints)> last{};
    bool watched = false;

    Ref<Object> toy;
    Ref<Animator> animator;
    Ref<Skeleton> skeleton;
};

TEST_F(PlayerMotionTest, TheFootIsAtTheBallWhenTheSwingIsLeft) {
    Frames(10);
    animator->SetTrigger("kick");
    // Counts the frames until the swing gives way to the follow-through. The limit of 60 ends the
    // loop if that state never comes, and the count then fails the check.
    int frames = 0;
    while (animator->CurrentState() != "KickFollow" && ++frames < 60) Frames();
    EXPECT_EQ(frames, 9);   // 0.15 s: the thumb wants it at once
    EXPECT_LT(glm::distance(Place("RightFoot"), Place("ExtraBone_Ball")), 0.45f);
    Seconds(1);
    EXPECT_EQ(animator->CurrentState(), "Idle");
}

// Whatever the match asks for, the toy does something about it at once, and no joint jumps on the way there or back.
TEST_F(PlayerMotionTest, EveryMovementBeginsAtOnceAndCanBeEnded) {
    const auto isAtRest = [this] { return animator->CurrentState() == "Idle" || animator->CurrentState().starts_with("GK Idle"); };
    // Variations run from the first to the last inclusive; seconds is how long the movement is
    // watched before it is told to finish.
    struct Case {
        const char* trigger;
        int from, to;   // variations
        float seconds;
    };
    // clang-format off
    for (const Case& c : std::initializer_list<Case>{{"kick", 3, 3, 0.3f}, {"penaltyKick", 1, 1, 1}, {"pass", 0, 0, 0.4f}, {"steal", 0, 0, 0.2f}, {"stealMissed", 0, 0, 0.5f}, {"superkick", 1, 6, 2},
                                                     {"dribble", 1, 7, 1}, {"tackle", 0, 4, 1}, {"fall", 0, 12, 2.5f}, {"injury", 0, 0, 2}, {"celebrate", 0, 4, 1},
                                                     {"celebrate", 10, 14, 1}, {"celebrate", 20, 25, 1.5f}, {"cupCelebrate", 0, 0, 1}, {"defeat", 0, 1, 1}, {"jump", 0, 0, 1},
                                                     {"leapforward", 0, 0, 1.25f}, {"throw", 0, 0, 0.5f}, {"taunt", 0, 2, 0.7f}})
        // clang-format on
        for (int variation = c.from; variation <= c.to; ++variation) {
            SCOPED_TRACE(std::string(c.trigger) + " " + std::to_string(variation));
            animator->SetInt("variation", variation);
            animator->SetTrigger("finishAnim");   // left over from before, it ends nothing new
            animator->SetTrigger(c.trigger);
            Frames();
            // One frame after the trigger the toy must have left its rest, in spite of the finish
            // trigger set just before.
            EXPECT_FALSE(isAtRest()) << animator->CurrentState();
            const auto watch = [&](float seconds) {
                float fastest = 0;
                // The speed is read before the frame is run, so the first reading after finishAnim
                // still compares with the movement as it was. The blend into and out of a movement
                // is thereby measured as well as its middle.
                for (int i = 0; i < static_cast<int>(seconds * 60); ++i) fastest = std::max(fastest, Speed()), Frames();
                EXPECT_LT(fastest, 36) << animator->CurrentState();
            };
            watch(c.seconds);
            animator->SetTrigger("finishAnim");
            watch(2.8f);
            EXPECT_TRUE(isAtRest()) << animator->CurrentState();
        }
    // Asked once at the end, so it covers the whole list of movements.
    EXPECT_FALSE(log.Has("The controller")) << "something is missing";
}

TEST_F(PlayerMotionTest, WhatIsAskedForLeadsToAMovementThatWasMade) {
    const auto controller = Resources::Load<AnimationController>("Controllers/Player");
    // Transitions refer to parameters by index, hence the lookup by name below. Only triggers have
    // to appear here; a parameter of another kind passes without being tested by any transition.
    std::set<int> asked;
    for (const auto& state : controller->states) {
        for (const auto& clip : state.clips) EXPECT_TRUE(controller->moves->FindClip(clip.name)) << state.name << " shows " << clip.name;
        for (const auto& way : state.transitions)
            for (const auto& test : way.when) asked.insert(test.parameter);
    }
    for (const auto& parameter : controller->parameters)
        EXPECT_TRUE(parameter.kind != ParameterKind::Trigger || asked.contains(controller->FindParameter(parameter.name)))
            << parameter.name << " leads nowhere";
}

// The match launches the shot from there at these times.
TEST_F(PlayerMotionTest, SuperKicksMeetTheBallHighAboveTheKicker) {
    // Seconds from the trigger to the contact, for variations 1 to 6 in order.
    const float contacts[] = {1.3f, 1.4f, 1.5f, 1.7f, 1.6f, 1.6f};
    for (int i = 0; i < 6; ++i) {
        // Starts each kick from a fresh animator, so the contact time is not shifted by what is
        // left of the kick before.
        animator->Rebind();
        animator->SetInt("variation", i + 1);
        animator->SetTrigger("superkick");
        Seconds(contacts[i]);
        EXPECT_LT(glm::distance(Place("ExtraBone_Ball"), Vec3(0, 4.37f, 0)), 0.1f) << i;
        float nearest = 9;
        // Which joint strikes differs between kicks, so the nearest of the five is taken; 9 is
        // merely a start well above the limit.
        for (const char* joint : kJoints) nearest = std::min(nearest, glm::distance(Place(joint), Vec3(0, 4.37f, 0)));
        EXPECT_LT(nearest, 0.65f) << i;
    }
}

TEST_F(PlayerMotionTest, DivesGoToHisRightAndInTheMirrorToHisLeft) {
    // The mirror flag counts at the moment of the trigger. It is flipped after 0.2 s, and the
    // places are read after 0.4 s to show that the flip changed nothing.
    const auto dive = [&](bool mirror) {
        animator->Rebind();
        animator->SetInt("leftright", 1);
        animator->SetInt("height", 1);
        animator->SetBool("mirror", mirror);
        animator->SetTrigger("jump");
        Seconds(0.2);
        animator->SetBool("mirror", !mirror);   // too late: he flies already
        Seconds(0.2);
        return std::array{Place("Character1_Neck"), Place("Character1_LeftHand"), Place("Character1_RightHand"), Place("ExtraBone_Ball")};
    };
    const auto right = dive(false), left = dive(true);
    EXPECT_GT(right[0].x, 0.4f);
    const auto expectMirrored = [](Vec3 one, Vec3 other) { EXPECT_LT(glm::distance(one, Vec3(-other.x, other.y, other.z)), 1e-3f); };
    expectMirrored(right[0], left[0]);
    // In a mirrored pose the hands change roles: the right hand of one dive is where the left hand
    // of the other is, with x negated.
    expectMirrored(right[1], left[2]);
    expectMirrored(right[2], left[1]);
    expectMirrored(right[3], left[3]);
}

TEST_F(PlayerMotionTest, WhoLeapsToTheBallStandsThereAfterwards) {
    toy->SetPosition({5, 0, 5});
    // Turned by 90 degrees, the toy faces along x, so a leap of 1.1 m takes it from x = 5 to 6.1
    // and leaves z alone.
    toy->SetEuler({0, 90, 0});
    animator->SetTrigger("leapforward");
    Frames(2);
    // Only stores the places, so that the next reading has a frame to compare with.
    Speed();
    // The loop overwrites this instead of keeping the maximum: the leap itself may be fast. What
    // remains is the reading of the frame in which the state was left, when the movement hands its
    // distance over to the toy's position. If the two did not cancel out, 1.1 m in one frame would
    // read as 66 m/s.
    float fastest = 0;
    while (animator->CurrentState() == "Leap") Frames(), fastest = Speed();
    EXPECT_LT(glm::distance(toy->Position(), Vec3(6.1f, 0, 5)), 0.02f);
    for (int i = 0; i < 20; ++i) Frames(), fastest = std::max(fastest, Speed());
    EXPECT_LT(fastest, 10) << "the body stays where it is seen";
}

TEST_F(PlayerMotionTest, TheMatchHearsOfContactsWhileItIsPlayed) {
    ComponentType::Register<GameEventDispatcher>();
    ComponentType::Register<MatchManager>();
    Object& match = Object::Create("Match");
    match.Add<GameEventDispatcher>();
    auto& manager = match.Add<MatchManager>();
    std::string heard;
    for (const std::string_view name : {EvnKickNow::NAME, EvnTackleNow::NAME})
        GameEventDispatcher::Instance()->AddListener(
            name, [&](Tracked*, const GameEvent& evt) { heard += evt.Name() == EvnKickNow::NAME ? 'k' : 't'; });
    // Plays the same four movements in a given match state and returns the contacts heard, one
    // letter for each. Finishing and waiting at the end keeps a late contact from counting towards
    // the next state.
    const auto contactsIn = [&](MatchStateType state) {
        heard.clear();
        manager.currentStateType = state;
        for (const char* trigger : {"kick", "penaltyKick", "pass", "tackle"}) {
            animator->SetTrigger(trigger);
            Seconds(1.5);
        }
        animator->SetTrigger("finishAnim");
        Seconds(0.5);
        return heard;
    };
    // Four movements give three letters, so one of the first three posts neither event. Outside of
    // play the tackle falls silent too, and in a replay everything does.
    EXPECT_EQ(contactsIn(MatchStateType::Playing), "kkt");
    EXPECT_EQ(contactsIn(MatchStateType::Penalty), "kk");
    EXPECT_EQ(contactsIn(MatchStateType::FreeKick), "kk") << "its taker runs up before the ball is in play";
    EXPECT_EQ(contactsIn(MatchStateType::Replay), "");
}

TEST_F(PlayerMotionTest, TheHeadFollowsWhatItLooksAt) {
    class Looker : public Component {
    public:
        void OnLookAt() override {
            // The target is handed over anew on each call; once looks is false, nothing is set and
            // the head has to return by itself.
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
        // The first angle is the turn, 0 along z and positive towards x; the second is the tilt,
        // positive upwards.
        return Vec2(glm::degrees(std::atan2(face.x, face.z)), glm::degrees(std::asin(face.y)));
    };
    Vec2 angles = lookingAt({-3, 1.14f, 3});
    EXPECT_NEAR(angles.x, -45, 1.5f);
    EXPECT_NEAR(angles.y, 0, 1.5f);
    // The level look above puts the head at 1.14, so this is atan((0.2 - 1.14) / 4), about -13
    // degrees.
    EXPECT_NEAR(lookingAt({0, 0.2f, 4}).y, -13, 1.5f);
    // The target is at 135 degrees, behind his shoulder; the neck stops at 70.
    EXPECT_NEAR(lookingAt({5, 1, -5}).x, 70, 2) << "no farther than a neck turns";
    looker.looks = false;
    EXPECT_NEAR(lookingAt({}).x, 0, 12) << "lets go";
}

TEST_F(PlayerMotionTest, ARecordingIsPlayedBackAtAnyTime) {
    auto& recorder = animator->Owner().Add<PoseRecorder>();
    animator->SetBool("move", true);
    recorder.StartRecording(60);
    std::vector<Vec3> feet;
    // Entry i is the foot after frame i + 1. With room for 60 of the 90 frames, entries 30 to 89
    // can be played back, and 60 poses span 59 steps of time.
    for (int i = 0; i < 90; ++i) Frames(), feet.push_back(Place("LeftFoot"));
    recorder.StopRecording();
    EXPECT_NEAR(recorder.StopTime() - recorder.StartTime(), 59 / 60.0f, 1e-3f) << "the oldest made room";
    // Brings the toy to another pose first, so that a match later on can only come from the
    // recording.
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
    // Halfway between entries 78 and 79. The tolerance is wider, as a pose between two others need
    // not put the foot exactly midway.
    EXPECT_LT(glm::distance(footAt(end - 10.5f / 60), (feet[79] + feet[78]) * 0.5f), 0.01f);
    // A time before the recording shows its oldest pose, entry 30.
    EXPECT_LT(glm::distance(footAt(-5), feet[30]), 1e-3f);
    recorder.StopPlayback();
    Frames(2);
    EXPECT_EQ(animator->CurrentState(), "Idle");
    EXPECT_LT(Place("LeftFoot").y, 0.2f);
}

// As those of the places are, and a replay begins with the oldest of both.
TEST_F(PlayerMotionTest, FramesOfAPauseAreRecordedToo) {
    auto& recorder = animator->Owner().Add<PoseRecorder>();
    recorder.StartRecording(60);
    Frames(30);
    Clock::SetScale(0);
    Frames(40);
    Clock::SetScale(1);
    Frames(10);
    // Of the 80 frames the last 60 are kept: 10 before the pause, 40 in it and 10 after. Time only
    // passed in 20 of them; had the pause been left out, the span would be about 39 / 60.
    EXPECT_NEAR(recorder.StopTime() - recorder.StartTime(), 20 / 60.0f, 0.02f);
}

TEST_F(PlayerMotionTest, MovingAllocatesNothing) {
    animator->SetBool("move", true);
    // Lets the movement get going first, so that buffers filled on the way there do not count.
    Frames(30);
    EXPECT_LE(CountAllocations([&] {
                  animator->SetFloat("runBTParam", 1.5f);
                  Frames(30);
              }),
              0);
}

}   // namespace
}   // namespace korvanta
