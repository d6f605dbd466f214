#include "engine/canvas/canvas.h"
#include "engine/canvas/image.h"
#include "engine/loop/frame.h"
#include "game/ui/flow/norl_ui_pop_front_transition.h"
#include "game/ui/flow/norl_ui_transition_pro.h"
#include "game/ui/register.h"
#include "tests/support/engine_test.h"

namespace korvanta {

using States = NorlUITransition::States;
using TweenType = NorlUITweenEvaluator::TweenType;

TEST(TweenEvaluatorTest, EveryEaseGoesFromStartToEnd) {
    for (int type = 0; type <= 25; ++type) {
        const NorlUITweenEvaluator ease{.Tween = static_cast<TweenType>(type)};
        EXPECT_NEAR(ease.Evaluate(0), 0, 0.001f) << type;
        EXPECT_NEAR(ease.Evaluate(1), 1, 0.001f) << type;
    }
    const struct {
        TweenType type;
        float time, expected;
    } cases[] = {{TweenType::BackOut, 0.5f, 1.0877f},      {TweenType::ElasticOut, 0.5f, 1.0156f},  {TweenType::BounceOut, 0.5f, 0.765625f},
                 {TweenType::QuadIn, 0.5f, 0.25f},         {TweenType::Curve, 0.25f, 0.25f},        {TweenType::Linear, 2, 2},
                 {static_cast<TweenType>(26), 0.5f, 0.5f}, {static_cast<TweenType>(-1), 0.5f, 0.5f}};
    for (const auto& [type, time, expected] : cases)
        EXPECT_NEAR(NorlUITweenEvaluator{.Tween = type}.Evaluate(time), expected, 1e-4f) << static_cast<int>(type);
}

// Hears what a transition tells it.
class Dealer final : public NorlUITransitionCustomTween {
public:
    static void Describe(Fields<Dealer>& f) { f.Base<NorlUITransitionCustomTween>(); }
    void OnTransitionStart() override { heard += "("; }
    void OnTweenStart() override { heard += "["; }
    void OnUpdate(float time) override { last = time, most = std::max(most, time); }
    void OnTweenEnd() override { heard += "]"; }
    void OnTransitionEnd() override { heard += ")"; }
    std::string heard;
    float last = -1, most = -1;
};

class TransitionsTest : public EngineTest {
protected:
    TransitionsTest() {
        RegisterUI();
        ComponentType::Register<Dealer>();
    }
    // A card below the transition, with these tweens on its way in.
    NorlUITransitionPro& MakePro(std::string_view tweens, std::string_view attributes = {}) {
        Object& made = Make(R"(<Object name="Screen" size="100 100"><NorlUITransitionPro StartOnEnable="false" )" +
                            std::string(attributes) + R"(><transitions><item targetObject="@card"><introTransition>)" +
                            std::string(tweens) + R"(</introTransition></item></transitions></NorlUITransitionPro>
                            <Object name="Card" id="card" at="7 0" size="10 10"><Dealer/><Image color="#FFC933"/></Object></Object>)");
        card = made.Child("Card");
        return *made.Get<NorlUITransitionPro>();
    }
    float X() const { return card->Get<Rect>()->AnchoredPosition().x; }
    static void Play(NorlUITransition& transition, float seconds) {
        for (int i = 0; i < std::lround(seconds / 0.025f); ++i) transition.Update(0.025f);
    }
    Object* card = nullptr;
};

TEST_F(TransitionsTest, ATweenRunsInItsShareOfTheTime) {
    auto& pro = MakePro(R"(<item FromToTime="0.25 0.75" StartPos="100 0" EndPos="200 0"/>)", R"(introTime="2" DelayIntro="0.3")");
    int ends = 0;
    pro.TransitionEndEvent.Add(Callback<const NorlUIOnTransitionEndEvent&>([&ends](const auto&) { ++ends; }));
    pro.StartIntroTransition(true);
    EXPECT_EQ(pro.CurrentState, States::WaitingIntro);
    EXPECT_EQ(X(), 100) << "it stands at its start at once";
    Play(pro, 0.275f);
    EXPECT_EQ(pro.CurrentState, States::WaitingIntro);
    Play(pro, 0.025f);
    EXPECT_EQ(pro.CurrentState, States::Intro);
    Play(pro, 0.5f);
    EXPECT_NEAR(X(), 100, 0.1f);
    Play(pro, 0.5f);
    EXPECT_NEAR(X(), 150, 0.1f);
    Play(pro, 1);
    EXPECT_EQ(X(), 200);
    EXPECT_EQ(pro.CurrentState, States::Show);
    EXPECT_EQ(ends, 1);
}

TEST_F(TransitionsTest, EachKindOfTweenChangesItsProperty) {
    auto& pro = MakePro(
        R"(<item Type="Activate"/><item Type="Scale" FromToTime="0 1" EndScale="1 1"/><item Type="Size" FromToTime="0 1" StartSize="10 10" EndSize="30 40"/>
                           <item Type="Color" FromToTime="0 1" StartColor="#000000" EndColor="#FFFFFF"/><item Type="CustomTween" FromToTime="0 1"><Tween Tween="BackOut"/></item>)",
        R"(introTime="0.5")");
    pro.StartIntroTransition(true);
    Play(pro, 0.3f);
    EXPECT_NEAR(card->LocalScale().x, 0.55f, 0.06f);
    Play(pro, 0.5f);
    EXPECT_EQ(card->LocalScale(), Vec3(1, 1, 0));
    EXPECT_EQ(card->Get<Rect>()->Size(), Vec2(30, 40));
    EXPECT_EQ(card->Get<Image>()->GetColor(), Color());
    const auto& dealer = *card->Get<Dealer>();
    EXPECT_EQ(dealer.heard.front(), '(');
    EXPECT_EQ(dealer.heard.back(), ')');
    EXPECT_GT(dealer.most, 1.05f) << "code may overshoot";
}

TEST_F(TransitionsTest, WhatNoTweenTouchesIsLeftAlone) {
    auto& pro = MakePro(R"(<item Type="Scale" FromToTime="0 1" StartScale="0.5 0.5" EndScale="1 1"/>)");
    card->Get<Rect>()->SetAnchoredPosition({55, 0});
    pro.StartIntroTransition(true);
    EXPECT_EQ(X(), 55);
    EXPECT_EQ(card->LocalScale().x, 0.5f);
    pro.SetIntroFinalFrame();
    EXPECT_EQ(pro.CurrentState, States::Show);
    EXPECT_EQ(card->LocalScale().x, 1);
}

// Menus draw 30 frames a second on any computer, old ones fewer.
TEST_F(TransitionsTest, AWayInTakesItsTimeAtAnyFrameRateAndDoesNotJumpInAHitch) {
    for (const int rate : {15, 30, 60, 144}) {
        auto& pro = MakePro(R"(<item FromToTime="0 1" StartPos="0 0" EndPos="100 0"/>)", R"(introTime="1")");
        pro.StartIntroTransition(true);
        const auto seconds = [rate](float span) {
            for (int i = 0; i < std::lround(span * static_cast<float>(rate)); ++i) RunEngineFrame(1.0 / rate);
        };
        seconds(0.6f);
        const float before = X();
        EXPECT_NEAR(before, 60, 10) << rate;
        RunEngineFrame(0.2);
        EXPECT_LE(X() - before, 100.0f / static_cast<float>(std::min(rate, 40)) + 0.1f) << rate;
        seconds(0.5f);
        EXPECT_EQ(pro.CurrentState, States::Show) << rate;
    }
}

TEST_F(TransitionsTest, TweensWithoutALengthEndAtOnce) {
    auto& pro = MakePro(R"(<item Type="Deactivate"/>)");
    pro.StartIntroTransition(true);
    Play(pro, 0.05f);
    EXPECT_EQ(pro.CurrentState, States::Show);
    EXPECT_FALSE(card->IsActiveSelf());
    pro.SetIntroTime(0);
    EXPECT_EQ(pro.IntroTime(), 1);
}

TEST_F(TransitionsTest, PopFrontSpringsUpAndShrinksAway) {
    Object& object = Make(R"(<Object name="Popup" size="10 10"><NorlUIPopFrontTransition StartOnEnable="false"/></Object>)");
    auto& pop = *object.Get<NorlUIPopFrontTransition>();
    EXPECT_EQ(object.LocalScale(), Vec3(0, 0, 1));
    pop.StartIntroTransition(true);
    int frames = 0, firstHit = 0;
    for (; pop.CurrentState != States::Show && frames < 100;) {
        pop.Update(0.2f);   // a hitch counts as 25 ms
        ++frames;
        if (!firstHit && object.LocalScale() == Vec3(1)) firstHit = frames;
    }
    EXPECT_EQ(firstHit, 5);
    EXPECT_EQ(frames, 14);
    pop.StartOutroTransition();
    EXPECT_EQ(object.LocalScale(), Vec3(1));
    Play(pop, 0.2f);
    EXPECT_EQ(pop.CurrentState, States::Hide);

    // Nothing to do in either direction.
    pop.StartScale = pop.EndScale;
    pop.StartIntroTransition(true);
    Play(pop, 0.125f);
    EXPECT_EQ(pop.CurrentState, States::Show);
    pop.StartOutroTransition();
    Play(pop, 0.025f);
    EXPECT_EQ(pop.CurrentState, States::Hide);
}

TEST_F(TransitionsTest, WhatIsHiddenWithinAScreenStaysHiddenWhenThatComes) {
    Object& screen = Make(R"(<Object name="Screen" size="100 100"><NorlUITransitionPro introTime="0.1"/>
        <Object name="Details" size="10"><Image/><NorlUITransitionPro StartOnEnable="false" introTime="0.1"/></Object>
        <Object name="Row" size="10"><Image/></Object></Object>)");
    EXPECT_TRUE(screen.Child("Row")->IsVeiled()) << "until its first frame";
    Seconds(0.3);
    Object &row = *screen.Child("Row"), &details = *screen.Child("Details");
    EXPECT_TRUE(!row.IsVeiled() && details.IsVeiled());
    details.Get<NorlUITransitionPro>()->SetIntroFinalFrame();
    EXPECT_FALSE(details.IsVeiled());

    // A row that others use next takes nothing of the screen's going along.
    screen.Get<NorlUITransitionPro>()->StartOutroTransition();
    Seconds(1.2);
    EXPECT_TRUE(row.IsVeiled());
    row.SetParent(nullptr);
    EXPECT_FALSE(row.IsVeiled());
}

TEST_F(TransitionsTest, StillPicturesOfAFadeShowTheirMoment) {
    Object& screen =
        Make(R"(<Object name="Screen" size="100 100"><NorlUITransitionPro id="fade" StartOnEnable="false" introTime="0.2" outroTime="0.2">
        <transitions><item targetObject="@content"><introTransition><item Type="CustomTween" FromToTime="0 1"/></introTransition>
          <outroTransition><item Type="CustomTween" FromToTime="0 1"/></outroTransition></item></transitions></NorlUITransitionPro>
        <Object name="Content" id="content" size="10"><FadeGroup transition="@fade"/></Object></Object>)");
    auto& fade = *screen.Get<NorlUITransitionPro>();
    const auto alpha = [&screen] { return screen.Child("Content")->Get<CanvasGroup>()->alpha; };
    fade.SetIntroFinalFrame();
    EXPECT_EQ(alpha(), 1);
    fade.SetIntroInitialFrame();
    fade.StopTransition();
    EXPECT_EQ(alpha(), 0) << "it waits for its entrance";
    fade.Reset();
    fade.StartIntroTransition();
    Play(fade, 0.5f);
    EXPECT_EQ(alpha(), 1);
    fade.StartOutroTransition();
    Play(fade, 0.5f);
    EXPECT_EQ(alpha(), 0);
}

TEST_F(TransitionsTest, ACustomTweenKeepsTypedProperties) {
    Dealer dealer;
    dealer.SetProperty("deck", 2.5f);
    EXPECT_EQ(dealer.GetPropertyAsFloat("deck"), 2.5f);
    EXPECT_EQ(dealer.GetPropertyAsInt("deck"), 0);
    dealer.SetProperty("deck", 3);
    EXPECT_EQ(dealer.GetPropertyByName("deck")->type, NorlUITransitionCustomTween::PropertyType::Int);
    EXPECT_EQ(dealer.GetPropertyAsFloat("deck"), 2.5f);
    dealer.SetProperty("Deck", std::string("b"));
    dealer.SetProperty("none", {});
    EXPECT_EQ(dealer.customProperties.size(), 3u);
    EXPECT_EQ(dealer.GetPropertyAsString("Deck"), "b");
    EXPECT_EQ(dealer.GetPropertyAsString("missing"), "");
}

}   // namespace korvanta
