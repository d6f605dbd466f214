/*
 * Plays the match overlay through simulated time and posted events, and checks the scoreboard, the
 * timed bands and the action meter by their texts, fill amounts and states. Each test builds its
 * objects from markup, where "@time" binds a field to the element with id "time". It then lets
 * frames or seconds pass before it looks. The steps within a test build on each other: time
 * played, goals scored and fill reached carry over to the next check.
 */
#include "engine/base/clock.h"
#include "engine/canvas/image.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/hud/action_button_ui.h"
#include "game/match/hud/notifications.h"
#include "game/match/hud/scoreboard.h"
#include "game/ui/register.h"
#include "game/ui/texts/register_texts.h"
#include "tests/game/match/match_test.h"

namespace korvanta {

// What lies over a match, with a match below it that never begins by itself.
class HudTest : public MatchTest {
protected:
    // Runs anew before each test body, as the test framework makes a fresh fixture for every test.
    HudTest() {
        RegisterUI();
        RegisterTexts();
        Make(R"(<Object name="Sounds"><SoundListGame/><AudioManager/></Object>)");
    }
    static std::string TextOf(const Ref<NorlUIMeshText>& label) { return label->GetText(); }
};

// Sets the pause again during the frame, so a pause lifted just before Frames() is back when the
// frame has ended.
struct PausesEachFrame final : Component {
    static void Describe(Fields<PausesEachFrame>&) {}
    void OnFrame() override { MatchManager::Instance()->SetPause(true); }
};

TEST_F(HudTest, NinetySecondsAreShownAsNinetyMinutes) {
    ComponentType::Register<PausesEachFrame>();
    auto& score = *Make(R"(<Object name="Score"><Scoreboard timeText="@time" teamAScore="@a" teamBScore="@b"/>
        <Object size="9 9"><NorlUIMeshText id="time" text="{0}"/></Object><Object size="9 9"><NorlUIMeshText id="a" text="{0}"/></Object>
        <Object size="9 9"><NorlUIMeshText id="b" text="{0}"/></Object></Object>)")
                       .Get<Scoreboard>();
    Frames();
    EXPECT_EQ(TextOf(score.timeText), "00:00");
    score.ShowScoreboard();
    Seconds(1);
    EXPECT_EQ(TextOf(score.timeText), "00:00") << "before the whistle";
    Post(EvnStartMatch{}, nullptr);
    // One second played is one minute shown, so the extra 0.05 s is about three shown seconds,
    // near "45:03". Comparing four characters leaves the last digit open.
    Seconds(45.05);
    EXPECT_EQ(TextOf(score.timeText).substr(0, 4), "45:0");
    score.PauseTimer();
    // Were the timer still counting, these 60 seconds would carry it from 45 past 90.
    Seconds(60);
    EXPECT_EQ(score.MatchMinutes(), 45);

    // The side alone decides who scores: the owner is null, and a penalty goal counts like
    // another.
    Post(EvnGoal{.teamSide = TeamSide::Team1, .playerGoalOwner = nullptr}, nullptr);
    Post(EvnGoal{.teamSide = TeamSide::Team2, .playerGoalOwner = nullptr}, nullptr);
    Post(EvnPenaltyGoal{.teamSide = TeamSide::Team2, .playerGoalOwner = nullptr}, nullptr);
    EXPECT_EQ(TextOf(score.teamAScore) + ":" + TextOf(score.teamBScore), "1:2");

    int whistles = 0;
    GameEventDispatcher::Instance()->AddListener(EvnTimeOver::NAME, OnGameEvent([&](Tracked*, const GameEvent&) { ++whistles; }));
    score.UnPauseTimer();
    // 45.05 + 44 = 89.05, so a little less than one second is left to play.
    Seconds(44);
    EXPECT_FALSE(score.IsTimeOver());
    Object& finger = Object::Create("Finger");
    finger.Add<PausesEachFrame>();
    for (int frame = 0; frame < 120; ++frame) {
        MatchManager::Instance()->SetPause(false);
        Frames();
    }
    EXPECT_FALSE(score.IsTimeOver()) << "it would end behind the pause screen";
    // It has to go before the pause is lifted, or the next frame would pause the match again.
    DestroyNow(finger);
    MatchManager::Instance()->SetPause(false);
    Frames(2);
    EXPECT_EQ(TextOf(score.timeText), "90:00");
    // Five more seconds with the timer released must not post the end a second time.
    score.UnPauseTimer();
    Seconds(5);
    EXPECT_EQ(whistles, 1) << "a match ends once";
}

TEST_F(HudTest, NewsStayAsLongAsTheyWereGiven) {
    // The flag picks the clock of the band: "false" follows the clock's scale, "true" runs on at
    // scale 0.
    const auto make = [this](const char* unscaled) -> HudBand& {
        return *Make(std::string(R"(<Object name="Band" size="9 9"><HudBand slide="@slide" unscaledTime=")") + unscaled +
                     R"("/><NorlUITransitionPro id="slide" StartOnEnable="false" introTime="0.2" outroTime="0.1"/></Object>)")
                    .Get<HudBand>();
    };
    HudBand &notice = make("false"), &score = make("true");
    Frames();
    const auto show = [&](float seconds) { notice.Show(seconds), score.Show(seconds); };
    show(2);
    Seconds(1.5);
    show(2);   // once more: from the beginning
    Seconds(1.5);
    EXPECT_TRUE(notice.IsShown() && score.IsShown());
    // Both bands have about 2 - 1.5 = 0.5 s left. The second that follows uses that up only for
    // the unscaled one.
    Clock::SetScale(0);
    Seconds(1);
    EXPECT_TRUE(notice.IsShown()) << "the match stands still";
    EXPECT_FALSE(score.IsShown());
    Clock::SetScale(1);
    Seconds(1);
    EXPECT_FALSE(notice.IsShown());
    EXPECT_EQ(notice.slide->CurrentState, NorlUITransition::States::Hide);
}

TEST_F(HudTest, AFullRingDrawsTheChosenActionAndRunsOut) {
    // Filling and running out are drawn on the same image, since both fields name "@ring".
    auto& meter = *Make(R"(<Object name="Meter"><ActionButtonUI fillMeter="@ring" timeLeftBar="@ring" iconImage="@icon" actionGO="@holder"
            icons="Sprites/Icons/bolt, Sprites/Icons/flame, Sprites/Icons/star"/>
        <Object size="9 9"><Image id="ring" mode="Filled"/></Object>
        <Object name="Holder" id="holder" size="9 9"><Object size="9 9"><Image id="icon"/></Object></Object></Object>)")
                       .Get<ActionButtonUI>();
    using State = ActionButtonUI::State;
    int drawn = 0;
    GameEventDispatcher::Instance()->AddListener(EvnActionMeterEndAnimation::NAME,
                                                 OnGameEvent([&](Tracked*, const GameEvent&) { ++drawn; }));
    const auto tell = [](TeamSide side, MeterEffect effect, float value, int action = 0) {
        Post(EvnActionMeterUpdate{.meterEffect = effect, .teamSide = side, .value = value, .actionIndex = action}, nullptr);
    };
    Clock::SetScale(3);   // real time counts, however fast the match is played
    struct Step {
        const char* name;
        TeamSide side;
        float value;
        float fill;   // 0.15 s later
    };
    // The order matters: 0.5 is reached first, then neither a lower 0.2 nor the other side's 0.9
    // may move it.
    for (const auto& [name, side, value, fill] :
         {Step{"rises", TeamSide::Team1, 0.5f, 0.5f}, Step{"never shrinks", TeamSide::Team1, 0.2f, 0.5f},
          Step{"is not the rival's", TeamSide::Team2, 0.9f, 0.5f}}) {
        tell(side, MeterEffect::UPDATE_VALUE, value);
        Seconds(0.15);
        EXPECT_NEAR(meter.fillMeter->FillAmount(), fill, 0.001f) << name;
    }
    tell(TeamSide::Team1, MeterEffect::UPDATE_VALUE, 1, 1);
    Seconds(1);
    EXPECT_EQ(meter.state, State::SHOW_ACTION_ICONS);
    Seconds(0.5);
    EXPECT_EQ(meter.state, State::READY_TO_USE);
    EXPECT_EQ(drawn, 1);
    EXPECT_EQ(meter.iconImage->GetSprite(), meter.icons[1]);
    // For EMPTYING the value is a duration in seconds: after 2.5 of 5 the ring is half full, and
    // after 5.1 the meter is filling again.
    tell(TeamSide::Team1, MeterEffect::EMPTYING, 5);
    Seconds(2.5);
    EXPECT_NEAR(meter.timeLeftBar->FillAmount(), 0.5f, 0.02f);
    Seconds(2.6);
    EXPECT_EQ(meter.state, State::FILLING);

    // Three icons give the indices 0 to 2, so 7 lies beyond the list, and the meter must still
    // become ready.
    tell(TeamSide::Team1, MeterEffect::UPDATE_VALUE, 1, 7);
    Seconds(1.6);
    EXPECT_EQ(meter.state, State::READY_TO_USE) << "an action without an icon is drawn, too";
}

}   // namespace korvanta
