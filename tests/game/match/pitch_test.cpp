/*
 * Checks the pitch's geometry against worked numbers: which named place a point lies in, where the
 * two teams' set spots and goal sections are, how the line mesh is built and how formation slots
 * map to the world. The expectations rest on a pitch 20 wide and 60 long about the origin, with
 * team 1's own goal at z = 30 and team 2's at z = -30. Most positions are asked for from both
 * sides, and team 2's must be team 1's turned half round the middle.
 */
#include "engine/render/renderers.h"
#include "game/match/players/teams/formation.h"
#include "game/match/world/field_grid.h"
#include "tests/game/match/match_test.h"

namespace korvanta {

class PitchTest : public MatchTest {
protected:
    Field& field = *Field::Instance();
};

TEST_F(PitchTest, EveryPlaceHasItsName) {
    using enum FieldLocation;
    // The points sit on either side of each edge. The goal mouth still includes x = 4 but not
    // 4.01, while the area excludes x = 7.5 and takes 7.49. Area1 lies at positive z, yet a ball
    // past that line is in GoalForTeam2, as the goal is named after who scores there.
    const std::vector<std::pair<Vec3, FieldLocation>> cases{
        {{0, 0, 0}, Center},         {{0, 0, 0.001f}, Side1},       {{0, 0, -0.001f}, Side2}, {{4, 0, -30.5f}, GoalForTeam1},
        {{4.01f, 0, -30.5f}, OOBUp}, {{0, 0, 30.5f}, GoalForTeam2}, {{9, 0, 31}, OOBDown},    {{-10.5f, 0, 31}, OOBLeft},
        {{10.5f, 0, 0}, OOBRight},   {{10, 0, 5}, Side1},           {{7.5f, 0, 20}, Side1},   {{7.49f, 0, 20}, Area1},
        {{0, 0, 11.99f}, Side1},     {{0, 0, 12.01f}, Area1},       {{0, 0, -12.01f}, Area2}, {{0, 0, 30}, Area1}};
    for (const auto& [place, name] : cases) EXPECT_EQ(field.GetPlayerFieldLocation(place), name) << place.x << " " << place.z;
    EXPECT_FALSE(field.IsPositionInField({10, 0, 5}));   // the line itself
}

TEST_F(PitchTest, PlacesAreClampedIntoThePitch) {
    // The margin is a share of the half size, not a distance: beside the goal, z = 40 with 0.1
    // gives 30 * (1 - 0.1) = 27. In front of the goal mouth the limit is deeper, 31.5. Height
    // passes through unchanged.
    const std::vector<std::tuple<Vec3, float, Vec3>> cases{{{0, 0, 40}, 0.1f, {0, 0, 31.5f}},
                                                           {{5, 0, 40}, 0.1f, {5, 0, 27}},
                                                           {{12, 1, -40}, 0, {10, 1, -30}},
                                                           {{-3.9f, 2, -3}, 0.5f, {-3.9f, 2, -3}}};
    for (const auto& [place, margin, inside] : cases)
        EXPECT_NEAR(glm::distance(field.ClampPositionToBeInsideField(place, margin), inside), 0, 1e-4);
}

TEST_F(PitchTest, SidesSeeThePitchFromTheirOwnEnd) {
    const auto both = [](auto&& query) { return std::pair(query(TeamSide::Team1), query(TeamSide::Team2)); };
    const auto expect = [](std::pair<Vec3, Vec3> places, Vec3 first) {
        EXPECT_NEAR(glm::distance(places.first, first), 0, 1e-4);
        // Negating the first place also negates its height, so the second's is flipped to match:
        // for the penalty, (0, 0.025, 17) becomes (0, -0.025, 17), which is -(0, 0.025, -17).
        EXPECT_NEAR(glm::distance(places.second * Vec3(1, -1, 1), -first), 0, 1e-4);   // turned about the middle
    };
    expect(both([&](TeamSide ts) { return field.GetPenaltyPos(ts); }), {0, 0.025f, -17});
    expect(both([&](TeamSide ts) { return field.GetGoalPos(ts); }), {0, 0, 30});
    expect(both([&](TeamSide ts) { return field.GetGoalKickPos(ts); }), {-5, 0, 24});
    expect(both([&](TeamSide ts) { return field.GetLeftCornerPos(ts); }), {10, 0, -30});
    expect(both([&](TeamSide ts) { return field.GetRightCornerPos(ts); }), {-10, 0, -30});
    EXPECT_TRUE(field.IsLeftOrRightToArea(TeamSide::Team1, {7.5f, 0, 13}));
    EXPECT_FALSE(field.IsLeftOrRightToArea(TeamSide::Team1, {7.5f, 0, 11.9f}));
    EXPECT_FALSE(field.IsLeftOrRightToArea(TeamSide::Team1, {7, 0, 20}));
    EXPECT_TRUE(field.IsLeftOrRightToArea(TeamSide::Team2, {-8, 0, -13}));
    EXPECT_EQ(FieldSectors::GetSectorPos(TeamSide::Team1, 0, 0), -FieldSectors::GetSectorPos(TeamSide::Team2, 0, 0));
    EXPECT_NEAR(FieldSectors::GetSectorPos(TeamSide::Team1, 0, 0).x, 8.571f, 1e-3);
}

TEST_F(PitchTest, GoalSectionsAreMirroredBetweenTheGoals) {
    // Left belongs to the goal, not to the world, so x changes sign along with z.
    EXPECT_NEAR(glm::distance(GoalInfo::GetGoalSection(TeamSide::Team2, GoalCol::Left, GoalRow::Top), Vec3(-3.4f, 2.6f, -30)), 0, 1e-4);
    EXPECT_NEAR(glm::distance(GoalInfo::GetGoalSection(TeamSide::Team1, GoalCol::Left, GoalRow::Top), Vec3(3.4f, 2.6f, 30)), 0, 1e-4);
    // What is aimed at is also what is hit.
    for (const TeamSide side : {TeamSide::Team1, TeamSide::Team2})
        for (int col = 0; col <= 4; ++col)
            for (int row = 0; row <= 3; ++row) {
                GoalCol hitCol{};
                GoalRow hitRow{};
                // No side is passed in, so the point's own z has to tell which goal is meant.
                GoalInfo::ClassifyGoalPoint(GoalInfo::GetGoalSection(side, static_cast<GoalCol>(col), static_cast<GoalRow>(row)), hitCol,
                                            hitRow);
                EXPECT_EQ(static_cast<int>(hitCol), col);
                EXPECT_EQ(static_cast<int>(hitRow), row);
            }
    GoalCol col{};
    GoalRow row{};
    GoalInfo::ClassifyGoalPoint({4, 2.99f, -30}, col, row);
    EXPECT_EQ(std::pair(col, row), std::pair(GoalCol::FarRight, GoalRow::Top));
    GoalInfo::ClassifyGoalPoint({4, 3.2f, 30}, col, row);
    EXPECT_EQ(std::pair(col, row), std::pair(GoalCol::FarLeft, GoalRow::OverTop));
}

TEST_F(PitchTest, LinesAreOneFlatMeshFacingUp) {
    auto& renderer = field.Owner().Add<MeshRenderer>();
    field.CreateFieldMesh();
    const Mesh& lines = *renderer.mesh;
    ASSERT_EQ(lines.vertices.size(), 448u);
    ASSERT_EQ(lines.triangles.size(), 426u * 3);
    for (std::size_t i = 0; i < lines.triangles.size(); i += 3) {
        const auto corner = [&](std::size_t k) { return lines.vertices[lines.triangles[i + k]].position; };
        // Upward winding gives a positive y; the small allowance lets triangles without area pass.
        EXPECT_GE(glm::cross(corner(1) - corner(0), corner(2) - corner(0)).y, -1e-6f) << "triangle " << i / 3;
    }
    EXPECT_NEAR(lines.bounds.high.x, 10.05f, 1e-4);
    EXPECT_NEAR(lines.bounds.high.z, 30.05f, 1e-4);
    EXPECT_NEAR(lines.bounds.low.y, lines.bounds.high.y, 1e-6);
}

TEST_F(PitchTest, SlotsAreTurnedAboutTheMiddleForTheOtherSide) {
    // Slots read the field's size when asked: 0.5 * 40 / 2 = 10 and -0.8 * 70 / 2 = -28, both
    // negated for team 1, whose rotation gains 180.
    field.width = 40;
    field.length = 70;
    const FieldPlayerPosition slot{{0.5f, -0.8f}, 30};
    EXPECT_NEAR(glm::distance(slot.GetWorldPosition(TeamSide::Team1), Vec3(-10, 0, 28)), 0, 1e-4);
    EXPECT_NEAR(glm::distance(slot.GetWorldPosition(TeamSide::Team2), Vec3(10, 0, -28)), 0, 1e-4);
    EXPECT_EQ(slot.GetWorldRotation(TeamSide::Team1), 210);
    EXPECT_EQ(slot.GetWorldRotation(TeamSide::Team2), 30);
}

}   // namespace korvanta
