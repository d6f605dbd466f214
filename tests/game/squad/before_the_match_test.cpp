/*
 * Plays the way from the menu to the kick-off and checks that the screens agree with the match
 * they lead to. Squad and profile are changed first, then StartMatchInfo::SetCareerMatch prepares
 * the match in static state, and after that a screen is opened which reads it. The tests press
 * buttons and answer popups by name and let time run in between. For the formations, the places of
 * the cards and of the players are brought to the same scale, shares of the pitch, and compared
 * pair by pair.
 */
#include <map>

#include "game/app/scene_loader.h"
#include "game/career/match_info_screen.h"
#include "game/career/tournament_master_lists.h"
#include "game/data/save/user_data_team_players.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/field.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_portrait.h"
#include "game/squad/cards/team_data.h"
#include "game/squad/lineup/team_screen.h"
#include "game/ui/flow/norl_ui_transition_manager.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/widgets/norl_ui_layout.h"
#include "tests/game/career/in_the_menu.h"

namespace korvanta {

class BeforeTheMatch : public InTheMenu {
protected:
    static Object& Open(const char* screen) { return NorlUIManager::Instance()->ActivateGUI({.name = screen})->Owner(); }
    static void Press(const char* button) { FindObject(button)->Get<Button>()->Click(); }
    // Closes the popup that is open now, so one must be open. The two frames let its answer take
    // effect before the test goes on.
    void Answer(MsgBoxResult result) {
        NorlUIMsgBoxManager::Instance()->CurrentPopup()->Close(result, true);
        Frames(2);
    }
};

// Where everybody stands on the pitch, in shares of its size, as the player sees it from behind his own goal.
using Places = std::map<std::string, Vec2>;

// A card counts by its middle, as a share of the pitch: one in the very centre gives 0.5, 0.5.
// Cards whose middle lies outside are left out, which keeps the bench from being counted. The
// places are kept by player id, so of two cards for one player on the same pitch the later one
// would win.
static Places DrawnOn(const Object& grass, const Object& cards) {
    Places places;
    const Area pitch = NorlUIRectUtils::GetWorldCornersRect(*grass.Get<Rect>());
    for (const auto* portrait : cards.GetAllBelow<PlayerPortraitElement>()) {
        const Vec2 middle = NorlUIRectUtils::GetWorldCornersRect(*portrait->Owner().Get<Rect>()).Center();
        if (pitch.Contains(middle)) places[portrait->PlayerId()] = (middle - Vec2(pitch.x, pitch.y)) / pitch.Size();
    }
    return places;
}

// Really moves the team to its starting places and measures those from the field's own position,
// its middle. Both axes are turned round to match the drawing: a player a quarter of the width
// along positive x comes out at 0.25, one in the middle at 0.5.
static Places PlayedBy(Team& team) {
    Places places;
    const Field& field = *Field::Instance();
    team.MoveToPositions(FormationStartingPositionType::Default, false, true);
    team.ForAll([&](const PlayerLogic& player) {
        const Vec3 place = player.Owner().Position() - field.Owner().Position();
        places[player.GetPlayerData()->playerId] = Vec2(0.5f - place.x / field.GetWidth(), 0.5f - place.z / field.GetLength());
    });
    return places;
}

// Cards need room, so they do not lie to the metre. But nobody stands on the wrong side of another, or behind him.
static void ExpectDrawnAsPlayed(const Places& drawn, const Places& played, const std::string& where) {
    EXPECT_EQ(played.size(), 7u);
    // Each pair is met in both orders, so one comparison in one direction is enough. Players
    // closer than 0.07 in the match are not compared. For places 0.60 and 0.50 the first may be
    // drawn at 0.49 when the other is at 0.50, but not at 0.47. Way 0 runs across the pitch, way 1
    // along it.
    for (const auto& [id, place] : played) {
        // A failed ASSERT leaves this helper, not the test that called it, so the other
        // comparisons still run.
        ASSERT_TRUE(drawn.contains(id)) << id << " plays, but is not " << where;
        for (const auto& [other, otherPlace] : played)
            for (const int way : {0, 1})
                if (place[way] > otherPlace[way] + 0.07f) {
                    EXPECT_GT(drawn.at(id)[way], drawn.at(other)[way] - 0.02f)
                        << id << (way == 0 ? " plays right of " : " plays in front of ") << other << ", but not " << where;
                }
    }
}

class Formations : public BeforeTheMatch, public testing::WithParamInterface<AlignmentType> {};
// The prefix lets a filter pick these tests out or leave them out. The names come from the enum,
// as googletest wants each of them different and without special characters.
INSTANTIATE_TEST_SUITE_P(Slow, Formations, testing::Values(AlignmentType::Balanced, AlignmentType::Offensive, AlignmentType::Defensive),
                         [](const auto& formation) { return std::string(EnumName(formation.param)); });

TEST_P(Formations, EverybodyPlaysWhereTheScreensHaveShownHim) {
    // Set before the screen opens, for the screen lays out its cards by it.
    Squad().defFormation = GetParam();
    const Object& team = Open("TeamScreen").Get<TeamScreen>()->lineUpManager->Owner();
    Seconds(1);
    const Places onTeamScreen = DrawnOn(*team.FindDeep("Pitch"), team);
    StartMatchInfo::SetCareerMatch();
    // The rivals get the same formation, after SetCareerMatch and before the line-ups are drawn.
    StartMatchInfo::team2Def->defAlignment = GetParam();
    // The parent of the home formation is taken because cards of both teams lie below it: this one
    // drawing is later compared with ours and with theirs.
    const Object& pitch = *Open("MatchInfoScreen").Get<MatchInfoScreen>()->home.formation->Owner().Parent();
    Seconds(1);
    const Places onLineUps = DrawnOn(pitch, pitch);
    Press("KickOff");
    // Loading takes a varying number of frames, so the wait ends as soon as the second team exists
    // and gives up after 900 rounds. IfAny comes first because Instance is of use only once there
    // is a manager.
    for (int i = 0; i < 900 && !(TeamManager::IfAny() && TeamManager::Instance()->GetTeam2()); ++i) Frames();
    ASSERT_TRUE(TeamManager::IfAny());
    const Places ours = PlayedBy(*TeamManager::Instance()->GetTeam1()), theirs = PlayedBy(*TeamManager::Instance()->GetTeam2());
    EXPECT_EQ(onTeamScreen.size(), 7u);
    ExpectDrawnAsPlayed(onTeamScreen, ours, "on the team screen");
    ExpectDrawnAsPlayed(onLineUps, ours, "in the line-ups");
    ExpectDrawnAsPlayed(onLineUps, theirs, "in the rivals' line-up");
}

// Difficulties are counted from 0 where they are chosen and from 1 in the table, so 0 and 3 must
// lead to entries with 1 and 4.
TEST_F(BeforeTheMatch, EachDifficultyHasRivalsAndPrizesOfItsOwn) {
    for (const int difficulty : {0, 3}) {
        StartMatchInfo::SetCareerMatch();
        // Chosen before the screen opens, since the entry is read from StartMatchInfo only
        // afterwards.
        StartMatchInfo::selectedDifficulty = difficulty;
        Open("MatchInfoScreen");
        Seconds(1);
        const auto& match = *StartMatchInfo::tournamentTeamsEntry;
        EXPECT_EQ(match.Difficulty, difficulty + 1);
        RewardsDataManager::Instance().AddMatchRewards();
        // Rewards are added at the end of the list, so the last one belongs to this round of the
        // loop.
        EXPECT_EQ(RewardsDataManager::Instance().recentMatchRewards.back().amountOrId, match.OneTimeRewardAmountOrId);
        // Closed so that the next round opens the screen afresh with the other difficulty.
        NorlUIManager::Instance()->DeactivateGUI("MatchInfoScreen");
        Seconds(1);
    }
}

TEST_F(BeforeTheMatch, ATeamThatWasHealedIsNotSoldItsHealthAgain) {
    Profile().hardCurrency = 200;
    // Slot 0 is the keeper, so this bars the first player of the field, for a whole day.
    Squad().GetPlayerData(Squad().teamPlayerIds[1])->SetSuspension(86'400);
    StartMatchInfo::SetCareerMatch();
    auto& lineUps = *Open("MatchInfoScreen").Get<MatchInfoScreen>();
    Seconds(1);
    EXPECT_TRUE(lineUps.restoreButton->Owner().IsActive());
    Press("KickOff");
    Seconds(1);
    // The kick-off has asked what to do about the barred player. Healing asks once more, and the
    // Yes below pays. The test wants fewer gems than before, not a certain price.
    Press("HealAll");
    Answer(MsgBoxResult::Yes);
    Seconds(1);
    EXPECT_LT(Profile().hardCurrency, 200);
    EXPECT_FALSE(lineUps.restoreButton->Owner().IsActive());
}

TEST_F(BeforeTheMatch, WhereTheBenchIsTooSmallTheReserveMayStepIn) {
    // Four starters are missing, one more than a bench of three can replace.
    for (const int slot : {1, 2, 3, 4}) Squad().GetPlayerData(Squad().teamPlayerIds[slot])->SetSuspension(3600);
    StartMatchInfo::SetCareerMatch();
    Open("MatchInfoScreen");
    // Asks by kicking off, notes whether the way to the reserve is offered, and cancels, so the
    // same screen can be asked again. The button has to be looked for before the answer, which
    // closes the popup.
    const auto offersReserve = [this] {
        Seconds(1);
        Press("KickOff");
        Seconds(1);
        const bool offers = FindObject("ToReserve") != nullptr;
        Answer(MsgBoxResult::Cancel);
        return offers;
    };
    EXPECT_FALSE(offersReserve()) << "there is nobody";
    // He joins the squad but not the line-up, and the open screen must take notice of him without
    // being opened again.
    Squad().AddPlayer("wekko");
    EXPECT_TRUE(offersReserve());
}

TEST_F(BeforeTheMatch, WhoHasRecoveredWhileThePlayerThoughtAboutItCostsNothing) {
    Profile().hardCurrency = 200;
    Squad().GetPlayerData(Squad().teamPlayerIds[1])->SetSuspension(3600);
    StartMatchInfo::SetCareerMatch();
    auto& lineUps = *Open("MatchInfoScreen").Get<MatchInfoScreen>();
    Seconds(1);
    lineUps.OnRestorePlayers();
    // The suspension ends while the question is still open. If the price from the moment of asking
    // were taken, fewer than 200 gems would be left.
    Clock::Skip(3600);
    Answer(MsgBoxResult::Yes);
    EXPECT_EQ(Profile().hardCurrency, 200);
}

// The question whether an unfit team shall play leads to the team screen, also after a match.
TEST_F(BeforeTheMatch, ATeamThatIsChangedAfterAMatchPlaysTheNextOne) {
    StartMatchInfo::SetCareerMatch();
    Open("ResultScreen");
    // Open shows the screen without a transition, so the transition manager must be told where it
    // stands before it can go to the team screen and back.
    NorlUIManager::Instance()->TransitionManager()->SetCurrentState("ResultScreen");
    NorlUIManager::Instance()->ExecuteTransition({.name = "teamscreen"});
    Seconds(1);
    ASSERT_TRUE(NorlUIManager::Instance()->IsActive("TeamScreen"));
    std::swap(Squad().teamPlayerIds[1], Squad().teamPlayerIds[7]);
    NorlUIManager::Instance()->ExecuteTransition({.name = "back"});
    Seconds(1);
    EXPECT_TRUE(NorlUIManager::Instance()->IsActive("ResultScreen"));
    // The ids of the squad begin with the keeper, while the players of the team do not contain
    // him. So slot 1, where the substitute from slot 7 now stands, is players[0].
    EXPECT_EQ(StartMatchInfo::team1Def->players[0], Squad().teamPlayerIds[1]);
}

}   // namespace korvanta
