/*
 * Checks how the line-up answers when cards are dropped on each other. The fixture builds a squad,
 * a team of ten and the markup of the screen, and Init lays out the cards. Each drop goes through
 * the manager's own Dropped, and the tests then read its two views of the team: who plays now, and
 * who will play once the substitutions are made. Changes within the field count at once, while
 * those with the bench wait in a list.
 */
#include "game/app/start.h"
#include "game/core/pool.h"
#include "game/match/flow/start_match_info.h"
#include "game/squad/cards/team_data.h"
#include "game/squad/lineup/line_up_manager.h"
#include "game/ui/popups/dialog_manager.h"
#include "game/ui/texts/register_texts.h"
#include "tests/game/data/save/profile_test.h"

namespace korvanta {

// Drops cards on each other without a finger.
class HandledLineUp final : public LineUpManager {
public:
    // Takes over the fields of the base, so that the markup can fill them under this class's name.
    static void Describe(Fields<HandledLineUp>& f) { f.Base<LineUpManager>(); }
    // Both arguments are points of the line-up, not players: after a drop another card lies on the
    // same point. Dropped finds its two cards in the fields set here, and clearing the dragged one
    // leaves no drag behind.
    void Drop(int from, int onto) {
        dragged = On(from), portraitOverlapped = On(onto);
        Dropped();
        dragged = nullptr;
    }
    PlayerPortraitElement* On(int point) const {
        for (const auto& portrait : playerPortraits)
            if (portrait->positionPointIndex == point) return portrait.Get();
        return nullptr;
    }
};

class LineUpTest : public CurrentProfileTest {
protected:
    // The order counts: types, pools and dialogs must be there before the markup is built, and
    // squad and team must be in place before Init lays out their cards.
    LineUpTest() {
        UseShippedContent();
        RegisterRooms();   // whose cards lie in pools, too
        ComponentType::Register<HandledLineUp>();
        Object::Create("Pools").Add<PoolManager>();
        Object::Create("Dialogs").Add<DialogManager>();
        const auto squad = std::make_shared<UserDataTeamPlayers>(profile, std::make_shared<UserDataTeamKit>(kUser));
        const auto team = std::make_shared<TeamData>();
        // The keeper is kept apart, then come six for the field and three for the bench. The bench
        // lies on points 7 to 9 in this order, but on the field the point depends on the
        // formation.
        team->goalKeeper = "k", team->players = {"a", "b", "c", "d", "x", "y"}, team->alternatePlayers = {"l", "z", "r"};
        team->captain = "x";
        for (const char* id : {"k", "a", "b", "c", "d", "x", "y", "l", "z", "r"}) squad->AddPlayer(id);
        manager.SetUserDataTeamPlayers(squad);
        StartMatchInfo::RefreshUserTeam(team);
        lineUp = Make(R"(<Object name="LineUp" size="750 1334">
            <HandledLineUp aligmentLayout="@pitch.layout" defensiveToggle="@t1" balancedToggle="@t2" offensiveToggle="@t3" cards="@cards"
                positionPoints="@pitch.p0, @pitch.p1, @pitch.p2, @pitch.p3, @pitch.p4, @pitch.p5, @pitch.p6, @p7, @p8, @p9"/>
            <Use template="Squad/Pitch" name="Pitch" id="pitch" size="702 632"/>
            <Object id="p7" name="7"/><Object id="p8" name="8"/><Object id="p9" name="9"/><Object id="cards" name="Cards" anchor="stretch"/>
            <Object name="1"><Toggle id="t1"/></Object><Object name="2"><Toggle id="t2"/></Object><Object name="3"><Toggle id="t3"/></Object></Object>)")
                     .Get<HandledLineUp>();
        lineUp->Init();
    }
    using Ids = std::vector<std::string>;
    Ref<HandledLineUp> lineUp;
};

TEST_F(LineUpTest, PlacesOnTheFieldChangeAtOnceAndSubstitutionsAreListed) {
    lineUp->Drop(1, 2);   // the third and the first of the field, in this formation
    // Keeper and bench are missing from this list, so it has six names. The two have changed
    // places without a substitution.
    EXPECT_EQ(lineUp->GetPlayersWithImmediateChanges(), Ids({"c", "b", "a", "d", "x", "y"}));
    EXPECT_FALSE(lineUp->AreSubstitutions());
    lineUp->Drop(8, 5);   // from the bench, for the captain
    ASSERT_EQ(lineUp->GetSubstitutions().size(), 1u);
    EXPECT_EQ(lineUp->GetSubstitutions()[0].playerIn, "z");
    EXPECT_EQ(lineUp->GetSubstitutions()[0].playerOut, "x");
    // All ten as they will be: the keeper, the field, then the bench, where x has taken the place
    // of z.
    EXPECT_EQ(lineUp->GetPlayersWithSubstitutions(), Ids({"k", "c", "b", "a", "d", "z", "y", "l", "x", "r"}));
    EXPECT_EQ(lineUp->GetPlayersWithImmediateChanges()[4], "x") << "he plays on until the match lets him go";
    // The captain x is to go off, so the keeper becomes captain.
    EXPECT_TRUE(StartMatchInfo::team1Def->IsCaptain("k"));
    lineUp->Drop(7, 9);   // on the bench nothing changes
    EXPECT_EQ(lineUp->GetSubstitutions().size(), 1u);
    lineUp->ClearSubstitutions();
    // Both are on the field, yet a change of keeper has to wait like a substitution from the
    // bench.
    lineUp->Drop(0, 3);
    EXPECT_TRUE(lineUp->AreSubstitutions()) << "another keeper";
}

TEST_F(LineUpTest, CardsFollowTheirPointsWhenTheScreenGetsNarrower) {
    // Less than one unit apart, without regard to depth.
    const auto isOnPoint = [&](int point) {
        return glm::distance(Vec2(lineUp->On(point)->Owner().Position()), Vec2(lineUp->positionPoints[point]->Position())) < 1;
    };
    lineUp->Drop(1, 2);   // these two are on their way
    Frames(5);
    // Screen and pitch both lose 178, so the margin of 48 between them stays. The change comes
    // while two cards are still moving, and one frame later all ten must lie on their points.
    lineUp->Owner().Get<Rect>()->SetWidth(572);
    lineUp->Owner().FindDeep("Pitch")->Get<Rect>()->SetWidth(524);
    Frames();
    for (int point = 0; point < LineUpManager::POINTS; ++point) EXPECT_TRUE(isOnPoint(point)) << point;
    Seconds(1);
    // A movement still under way would by now have carried the card to the old place of its point.
    EXPECT_TRUE(isOnPoint(1)) << "and nobody goes on to where he was sent before";
}

TEST_F(LineUpTest, AfterAChangeOfFormationEverybodyPlaysWhereHeIsDrawn) {
    // This is x, fifth of the field in the old formation. His card stays on point 5, but in the
    // offensive one that point belongs to the sixth place, so his place in the team must change
    // with it: index 5 without the keeper, 6 with him.
    const std::string inFront = lineUp->On(5)->PlayerId();
    lineUp->offensiveToggle->SetIsOn(true);
    EXPECT_EQ(lineUp->GetAligmentType(), AlignmentType::Offensive);
    EXPECT_EQ(lineUp->On(5)->PlayerId(), inFront);
    EXPECT_EQ(lineUp->GetPlayersWithSubstitutions()[6], inFront);
    EXPECT_EQ(lineUp->GetPlayersWithImmediateChanges()[5], inFront);
}

TEST_F(LineUpTest, WhoCannotPlayDoesNotComeOnButMayGoOff) {
    const auto card = [this](const char* id) { return manager.UserDataTeamPlayers()->GetPlayerData(id); };
    card("z")->SetWorkingOut(1000);
    // Player z would come on from the bench, which his workout forbids. In the second drop d is
    // the busy one, but he goes off and the fit l comes on.
    lineUp->Drop(8, 4);
    EXPECT_FALSE(lineUp->AreSubstitutions());
    card("d")->SetWorkingOut(1000);
    lineUp->Drop(4, 7);
    EXPECT_EQ(lineUp->GetSubstitutions().size(), 1u);
}

}   // namespace korvanta
