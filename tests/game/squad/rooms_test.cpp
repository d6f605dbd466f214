/*
 * Checks the gym, the scouts and the door that leads to them. The fixture puts one player on the
 * first treadmill, and the tests open the screens, press their buttons and answer their popups.
 * Clock::Skip moves the time of the game on, and the Seconds or Frames after it let the screens
 * catch up. Card and profile both know about a workout, the one its time and the other its
 * treadmill, so they are set together.
 */
#include "engine/device/ads.h"
#include "game/squad/cards/recovery.h"
#include "game/squad/cards/workout.h"
#include "game/squad/development/player_selector_popup.h"
#include "game/squad/development/room_button.h"
#include "game/squad/development/scouting.h"
#include "game/squad/development/scouting_screen.h"
#include "game/squad/development/training_screen.h"
#include "game/squad/scouting_master_list.h"
#include "tests/game/career/in_the_menu.h"
#include "tests/game/progress/club_screens_test.h"

namespace korvanta {

// The gym, where somebody runs for four points of experience, and the scouts.
class Rooms : public ClubScreensTest {
protected:
    Rooms() {
        // Marks both rooms as visited, so that nothing meant for a first visit gets in the way.
        for (const char* visited : {"TrainingFirstVisit", "ScoutingFirstVisit"}) Settings::SetInt(visited, 1);
        GameConstants::TrainingSlotTime = {900, 900, 900};
        GameConstants::TrainingSlotBaseXP = {4, 4, 4};
        GameConstants::InstantTrainingCost = 1;
        manager.UserDataTeamPlayers()->AddPlayer("a");
        card = manager.UserDataTeamPlayers()->GetPlayerData("a");
        card->SetWorkingOut(900);
        // The treadmill holds the player's id, and an empty one means that it is free.
        profile->workingOutSlots[0] = "a";
        profile->hardCurrency = 10;
    }
    std::shared_ptr<PlayerDataProps> card;
};

TEST_F(Rooms, OnHisCardAWorkoutCostsLessTheSoonerItEndsAndBringsTheSameAsInTheGym) {
    Fill<GameConstantsMasterList>(R"([{"Id":"RecoverWorkingOutCostInGems","Value":"960"}])");   // for a day
    // At 960 a day, 900 seconds cost 10. After 445 of them 455 are left, worth 5.06 and so 5;
    // after 890 it is 10 seconds, worth 0.11, but it still costs 1.
    for (const int price : {10, 5, 1}) {
        EXPECT_EQ(GetRecoveryPrice(*card, PlayerConditionState::WorkingOut), price);
        Clock::Skip(445);
    }
    // The loop has skipped 1335 seconds, more than the workout lasts, so it is begun anew. Ending
    // it from the card must bring the 4 points and free the treadmill, as in the gym.
    card->SetWorkingOut(900);
    Recover(*card, PlayerConditionState::WorkingOut);
    EXPECT_EQ(card->absXP, 4);
    EXPECT_TRUE(card->IsReadyToUse());
    EXPECT_EQ(profile->workingOutSlots[0], "");
}

TEST_F(Rooms, NobodyPaysToEndAWorkoutThatIsOver) {
    auto& gym = Screen<TrainingScreen>("TrainingScreen");
    // In the first round the workout ends while the question is open: the Yes takes no gems and he
    // still gets his 4 points. In the second it is ended early for 4 of the 10 gems, and the
    // points add up to 8.
    for (const auto& [wait, gemsLeft, xp] : {std::tuple{900, 10, 4}, {0, 6, 8}}) {
        card->SetWorkingOut(900);
        profile->workingOutSlots[0] = "a";
        // Shows the treadmill again after card and profile were changed behind the screen's back.
        gym.slots[0]->Init(0);
        Frames(2);
        gym.slots[1]->freePart->GetBelow<Button>()->Click();
        auto* others = dynamic_cast<PlayerSelectorPopup*>(NorlUIMsgBoxManager::Instance()->CurrentPopup());
        EXPECT_TRUE(others->playerPortraitParent->Children().empty()) << "he runs already";
        others->Close(MsgBoxResult::Cancel, true);
        Frames(2);
        gym.slots[0]->runningPart->FindDeep("Now")->Get<Button>()->Click();
        // Only now, with the question already on the screen, does the time pass.
        Clock::Skip(wait);
        Seconds(1);
        NorlUIMsgBoxManager::Instance()->CurrentPopup()->Close(MsgBoxResult::Yes, true);
        Frames(2);
        EXPECT_EQ(profile->hardCurrency, gemsLeft) << "after " << wait << " seconds";
        EXPECT_EQ(card->absXP, xp);
        EXPECT_FALSE(card->IsWorkingOut());
    }
}

TEST_F(Rooms, TheGymOffersNoMoreExperienceThanHeCanLearn) {
    // He must be out of the gym, or the popup would not offer him for another treadmill.
    LeaveGym(*card);
    // From 18 to 30 there is room for 12 points, so a workout worth 4 is offered in full and one
    // worth 40 as 12.
    card->SetUpgradeData(2, 18);   // of 30 at the end of the last level
    auto& gym = Screen<TrainingScreen>("TrainingScreen");
    for (const auto& [xp, offer] : {std::pair{4, "+4 XP"}, {40, "+12 XP"}}) {
        GameConstants::TrainingSlotBaseXP[1] = xp;
        // Read in again, for the experience was changed after the screen had opened.
        gym.slots[1]->Init(1);
        gym.slots[1]->freePart->GetBelow<Button>()->Click();
        Seconds(1);
        dynamic_cast<PlayerSelectorPopup*>(NorlUIMsgBoxManager::Instance()->CurrentPopup())
            ->playerPortraitParent->GetBelow<Button>()
            ->Click();
        Seconds(1);
        EXPECT_NE(gym.slots[1]->offerText->GetText().find(offer), std::string::npos) << gym.slots[1]->offerText->GetText();
    }
}

TEST_F(Rooms, AWorkoutLastsAsLongAsItsTreadmillSays) {
    GameConstants::TrainingSlotTime = {900, 900, 7200};
    // The first player is still running, so the popup needs somebody else to offer.
    manager.UserDataTeamPlayers()->AddPlayer("b");
    profile->softCurrency = 1000;
    auto& gym = Screen<TrainingScreen>("TrainingScreen");
    gym.slots[2]->freePart->GetBelow<Button>()->Click();
    Seconds(1);
    dynamic_cast<PlayerSelectorPopup*>(NorlUIMsgBoxManager::Instance()->CurrentPopup())->playerPortraitParent->GetBelow<Button>()->Click();
    Seconds(1);
    // Choosing a player does not yet start the workout. Its time, 7200 seconds, comes from the
    // third treadmill.
    gym.slots[2]->readyPart->FindDeep("Start")->Get<Button>()->Click();
    for (const int left : {7200, 60, 0}) {
        EXPECT_EQ(manager.UserDataTeamPlayers()->GetPlayerData("b")->IsTrainingTimeFinished(), left == 0) << left;
        // Skips to one minute before the end and then to the end itself, so the workout must be
        // neither shorter nor longer than two hours.
        Clock::Skip(left == 7200 ? 7140 : 60);
    }
}

TEST_F(Rooms, ScoutsOfferOnlyWhomTheCatalogKnowsAndAreHeardToTheEnd) {
    Fill<ScoutingMasterList>(R"([{"Id":"1","PremiumQuality":1,"FeatureQuality":2}])");
    std::string players = R"([{"Id":"star","PlayerQuality":2,"CollectablePack":1})";
    // One star, sixteen players of quality 0 and eight of quality 1 make up the catalogue. Doubled
    // braces come out of Format as single ones.
    for (int i = 0; i < 24; ++i) players += Format(R"(,{{"Id":"p{0}","PlayerQuality":{1},"CollectablePack":1}})", i, i < 16 ? 0 : 1);
    Fill<PlayerPropertiesMasterList>(players + "]");
    profile->scoutingPrizes.assign(25, ScoutingItem("gone", 1, 2));
    // The offers were renewed just now, so it is not their age that makes the screen replace them,
    // but that nobody in the catalogue is called gone.
    profile->scoutingLastRefreshTicks = GameNow().Ticks();
    auto& scouts = Screen<ScoutingScreen>("ScoutingScreen");
    for (const ScoutingItem& offer : profile->scoutingPrizes) EXPECT_NE(offer.playerId, "gone");

    Frames(2);
    scouts.rollFreeButton->Click();
    // True means that the screen has kept the key for itself and stays open.
    EXPECT_TRUE(scouts.OnBackKey()) << "a roll is seen to its end";
    Seconds(20);
    EXPECT_FALSE(scouts.OnBackKey());
    EXPECT_FALSE(scouts.rollFreeButton->IsInteractable()) << "until the next free one";

    NorlUIManager::Instance()->DeactivateGUI("ScoutingScreen");
    // Every offer is marked as already found. The screen is closed before this, because it puts up
    // new offers when it opens.
    profile->scoutingOutItems.clear();
    for (int place = 0; place < kScoutingOffers; ++place) profile->scoutingOutItems.push_back(place);
    Screen<ScoutingScreen>("ScoutingScreen");
    EXPECT_TRUE(profile->scoutingOutItems.empty()) << "nobody pays for a roll that finds nobody";
}

TEST_F(Rooms, TheWayToTheGymCountsWhoHasDoneHisWorkout) {
    profile->userLevel = 4;
    const auto& door = *Make(R"(<Use template="Squad/RoomTile"/>)").Get<RoomButton>();
    // The workout is still running, so there is nothing to report until its 900 seconds are over.
    EXPECT_FALSE(door.marksNew->IsActive());
    Clock::Skip(900);
    Seconds(1);
    EXPECT_TRUE(door.marksNew->IsActive());
    EXPECT_EQ(door.news->GetText(), "1");
}

TEST_F(InTheMenu, AVideoSeenToItsEndBringsTheDaysSecondRoll) {
    Settings::SetInt("ScoutingFirstVisit", 1);
    // The free roll counts as used just now, which leaves the one for a video.
    Profile().scoutingLastRollFreeTicks = GameNow().Ticks();
    auto& scouts = *NorlUIManager::Instance()->ActivateGUI({.name = "ScoutingScreen"})->Owner().Get<ScoutingScreen>();
    // The skipped video comes first: it brings nobody and must leave the button usable for the
    // second round. The one seen to its end brings one player and uses up the roll.
    for (const auto& [end, found] : {std::pair{&AdVideo::Skip, 0u}, {&AdVideo::Finish, 1u}}) {
        Seconds(1);
        scouts.rollForAdsButton->Click();
        end();
        Seconds(20);
        EXPECT_EQ(Profile().scoutingOutItems.size(), found);
    }
    EXPECT_FALSE(scouts.rollForAdsButton->Owner().IsActive()) << "until tomorrow";
}

}   // namespace korvanta
