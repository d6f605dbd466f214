/*
 * Follows the level bar through its animation and looks at number and filling at chosen moments.
 * The card has 5 points at first, a test adds more and hands it to the bar, which then runs from
 * the old state to the new one as time passes.
 */
#include "game/core/register.h"
#include "game/squad/cards/player_level_ui.h"
#include "game/squad/register.h"
#include "game/ui/register.h"
#include "game/ui/texts/register_texts.h"
#include "tests/game/data/save/profile_test.h"

using namespace korvanta;

// Levels of ten, the third is the last.
class LevelBar : public CurrentProfileTest {
protected:
    LevelBar() {
        UseShippedContent();   // for its colours
        // Make can only build what is registered, so this comes before the markup.
        RegisterCore(), RegisterUI(), RegisterSquad();
        bar = Make(R"(<Object name="Bar"><PlayerLevelUI levelText="@text" XPBar="@bar" maxText="@max"/>
            <Object name="Text"><NorlUIMeshText id="text" text="{0}"/></Object>
            <Object name="Room" size="100 10"><ProgressBar id="bar" fill="@fill"/><Object name="Fill"><Image id="fill"/></Object></Object>
            <Object name="Max" id="max"/></Object>)")
                  .Get<PlayerLevelUI>();
        card->absXP = 5;
    }
    std::string Level() const { return bar->levelText->GetText(); }
    float Share() const { return bar->XPBar->Value(); }

    const std::shared_ptr<PlayerDataProps> card = std::make_shared<PlayerDataProps>("a", "");
    Ref<PlayerLevelUI> bar;
};

TEST_F(LevelBar, FillsUpChangesItsNumberAndBeginsAgain) {
    card->AddXP(7);
    // 5 + 7 are 12 points: the bar fills up from 0.5, changes to level 2 and ends at 0.2. The last
    // argument makes it wait for ResumeAnimation.
    bar->SetData(card, true, true);
    Seconds(1);
    EXPECT_EQ(Share(), 0.5f) << "it waits";
    bar->ResumeAnimation();
    Seconds(0.9);
    EXPECT_EQ(Level(), "1");
    EXPECT_GT(Share(), 0.5f);
    Seconds(0.3);
    EXPECT_EQ(Level(), "2");
    EXPECT_LT(Share(), 0.2f);
    Seconds(1);
    EXPECT_NEAR(Share(), 0.2f, 1e-4);
    EXPECT_FALSE(bar->IsAnimating());

    bar->SetData(card, true, false);
    // Skipping must end in the same state as watching to the end.
    bar->SkipAnimation();
    EXPECT_NEAR(Share(), 0.2f, 1e-4);
    EXPECT_EQ(Level(), "2");
}

TEST_F(LevelBar, StaysFullAtTheHighestLevel) {
    // Set together, since level 2 holds the points from 10 to 19. Nine more reach the third level,
    // which counts as full at once.
    card->absLevel = 2, card->absXP = 18;
    card->AddXP(9);
    bar->SetData(card, true, false);
    EXPECT_FALSE(bar->maxText->IsActiveSelf());
    Seconds(2.5);
    EXPECT_EQ(Level(), "3");
    EXPECT_EQ(Share(), 1);
    EXPECT_TRUE(bar->maxText->IsActiveSelf());
}
