/*
 * Checks ray, sphere sweep and overlap queries, and the trigger events that come from moving
 * objects. Scenes are built from markup or in code, and the queries then run directly on them,
 * with no frame in between. Their results are held against distances worked out by hand, or
 * against DistanceTo, which measures the same colliders another way. The trigger tests do need
 * frames: they set a position, run a frame and read the names that a Feeler has noted since its
 * text was last cleared.
 */
#include "engine/physics/physics.h"

#include <optional>

#include "engine/base/random.h"
#include "tests/support/engine_test.h"

namespace engine {
namespace {

class PhysicsTest : public EngineTest {};

constexpr std::uint32_t kAll = 0xFFFFFFFF;

// A radius of 0 makes the sweep a ray, and an empty distance expects a miss. Point and normal are
// compared only after a hit, and a normal left at zero is not compared at all, as for a hit right
// on an edge, where no single normal is right.
struct Case {
    const char* name;
    const char* body;
    Vec3 from, direction;
    float radius;
    std::optional<float> distance;
    Vec3 point{0}, normal{0};
};

TEST_F(PhysicsTest, RaysAndSweepsMeetEachShapeWhereItIs) {
    const char* box = "<Object><BoxCollider size='2 4 6'/></Object>";
    const char* slope = "<Object rotation='0 0 45'><BoxCollider size='2 2 20'/></Object>";
    // The scale moves the centre too: 1 * 3 puts it at x = 3, and half the width is 1.5, so the
    // right face lies at 4.5.
    const char* wide = "<Object position='0 1 0' scale='3 1 1'><BoxCollider center='1 0 0'/></Object>";
    const char* sphere = "<Object position='0 1 0' scale='1 2 1'><SphereCollider/></Object>";
    // The radius grows by the larger of the x and z scales, to 1, and the height by the y scale,
    // to 6. The straight side thus ends at y = 2, and a ray at 1.9 still meets it there.
    const char* capsule = "<Object scale='2 2 1'><CapsuleCollider radius='0.5' height='3'/></Object>";
    // Its middle line runs from x = -2 to 2. A ray at 2.5 is half a unit past the end and meets
    // the round cap at a height of sqrt(1 - 0.25).
    const char* leaning = "<Object rotation='0 0 90'><CapsuleCollider radius='1' height='6'/></Object>";
    // Half the side of the turned box is 1, so its upper edge lies at sqrt(2), which is twice this
    // value.
    const float diagonal = std::sqrt(0.5f);
    // Distances are in units of the world, not in lengths of the direction: {2, 0, 0} still gives
    // 4. The ball on an edge flies 0.3 above it with a radius of 0.5, so it touches when its
    // centre is sqrt(0.25 - 0.09) = 0.4 before the edge, at x = -1.4 and after 3.6. Past the
    // corner it is 0.4 off in both y and z, together 0.57 and more than the radius, though either
    // alone would hit.
    for (const Case& c : std::initializer_list<Case>{
             {"ray on a face", box, {-5, 1, 2}, {2, 0, 0}, 0, 4, {-1, 1, 2}, {-1, 0, 0}},
             {"ray past the box", box, {-5, 2.01f, 0}, {1, 0, 0}, 0, {}},
             {"ray too short", box, {-20, 0, 0}, {1, 0, 0}, 0, {}},
             {"ray away from it", box, {-5, 0, 0}, {-1, 0, 0}, 0, {}},
             {"ray from inside", box, {0, 0, 0}, {1, 0, 0}, 0, {}},
             {"ball on a face", box, {0, 9, 0}, {0, -1, 0}, 0.5f, 6.5f, {0, 2, 0}, {0, 1, 0}},
             {"ball on an edge", box, {-5, 2.3f, 0}, {1, 0, 0}, 0.5f, 3.6f, {-1, 2, 0}, {-0.8f, 0.6f, 0}},
             {"ball on a corner", box, {-5, 2.3f, 3}, {1, 0, 0}, 0.5f, 3.6f, {-1, 2, 3}, {-0.8f, 0.6f, 0}},
             {"ball past a corner it would hit were its edges straight", box, {-5, 2.4f, 3.4f}, {1, 0, 0}, 0.5f, {}},
             {"ball grazing a face", box, {-5, 2.501f, 0}, {1, 0, 0}, 0.5f, {}},
             {"ball that touches and moves along", box, {0, 2.5f, 0}, {1, 0, 0}, 0.5f, {}},
             {"ball that touches and moves in", box, {0, 2.5f, 0}, {0, -1, 0}, 0.5f, 0, {0, 2, 0}, {0, 1, 0}},
             {"turned box: its edge is up", slope, {0, 5, 0}, {0, -1, 0}, 0, 5 - 2 * diagonal, {0, 2 * diagonal, 0}, {}},
             {"turned box: its side",
              slope,
              {-5, -0.5f, 1},
              {1, 0, 0},
              0,
              5.5f - 2 * diagonal,
              {0.5f - 2 * diagonal, -0.5f, 1},
              {-diagonal, -diagonal, 0}},
             {"stretched box with its centre aside", wide, {9, 1, 0}, {-1, 0, 0}, 0, 4.5f, {4.5f, 1, 0}, {1, 0, 0}},
             {"the largest scale makes a sphere", sphere, {0, 1, -4}, {0, 0, 1}, 0.5f, 2.5f, {0, 1, -1}, {0, 0, -1}},
             {"side of a stretched capsule", capsule, {-4, 1.9f, 0}, {1, 0, 0}, 0, 3, {-1, 1.9f, 0}, {-1, 0, 0}},
             {"end of a stretched capsule", capsule, {0, 5, 0}, {0, -1, 0}, 0.25f, 1.75f, {0, 3, 0}, {0, 1, 0}},
             {"lying capsule",
              leaning,
              {2.5f, 4, 0},
              {0, -1, 0},
              0,
              4 - std::sqrt(0.75f),
              {2.5f, std::sqrt(0.75f), 0},
              {0.5f, std::sqrt(0.75f), 0}}}) {
        SCOPED_TRACE(c.name);
        Object& object = Make(c.body);
        Hit hit;
        // All cases share a reach of 10, so the short ray, which would need 19, has to miss.
        ASSERT_EQ(Physics::SweepSphere(c.from, c.radius, c.direction, 10, kAll, hit), c.distance.has_value());
        if (c.distance) {
            EXPECT_NEAR(hit.distance, *c.distance, 1e-4f);
            EXPECT_LT(glm::distance(hit.point, c.point), 1e-3f);
            EXPECT_TRUE(c.normal == Vec3(0) || glm::distance(hit.normal, c.normal) < 1e-3f);
            EXPECT_EQ(&hit.collider->Owner(), &object);
        }
        // The next case may meet its own shape only, so this one has to be gone before it is made.
        DestroyNow(object);
    }
}

// From the surface of a collider, found by other means than the queries'.
float DistanceTo(const Collider& collider, Vec3 point) {
    const Object& object = collider.Owner();
    // The centre goes through the whole place of the object, scale included, while sizes are
    // scaled by hand below.
    const Vec3 center = object.ToWorld(collider.center), scale = object.WorldScale();
    if (auto* capsule = dynamic_cast<const CapsuleCollider*>(&collider)) {
        // Here line is half the length between the centres of the two caps. A capsule lower than
        // its two radii would make it negative, so it stops at 0 and the shape becomes a sphere.
        const float radius = capsule->radius * std::max(scale.x, scale.z), line = std::max(capsule->height * scale.y / 2 - radius, 0.0f);
        const float along = Clamp(glm::dot(point - center, object.Up()), -line, line);
        // Inside a capsule or a sphere the result is negative, inside a box it is 0.
        return glm::distance(point, center + object.Up() * along) - radius;
    }
    if (auto* sphere = dynamic_cast<const SphereCollider*>(&collider))
        return glm::distance(point, center) - sphere->radius * std::max({scale.x, scale.y, scale.z});
    // Starts in the middle and goes along the three axes of the box, each time no farther than its
    // half size. For a point outside this ends on the surface, for one inside at the point itself.
    Vec3 nearest = center;
    // The cast to a reference throws for a collider of any other kind, rather than measuring it
    // wrongly.
    const Vec3 size = dynamic_cast<const BoxCollider&>(collider).size;
    for (const auto& [axis, half] : {std::pair(object.Right(), size.x * scale.x), std::pair(object.Up(), size.y * scale.y),
                                     std::pair(object.Forward(), size.z * scale.z)})
        nearest += axis * Clamp(glm::dot(point - center, axis), -half / 2, half / 2);
    return glm::distance(point, nearest);
}

// Follows random sweeps in small steps. Before the reported hit the centre of the ball has to stay
// a radius away from the collider, and at the hit it has to be just that far. A hit that comes too
// late fails the first check, one that comes too early the second.
TEST_F(PhysicsTest, SweepsAgreeWithSmallSteps) {
    const auto between = [](float low, float high) { return Random::Range(low, high); };
    const auto anywhere = [&](float reach) { return Vec3(between(-reach, reach), between(-reach, reach), between(-reach, reach)); };
    int hits = 0;
    for (int round = 0; round < 1500; ++round) {
        Object& object = Object::Create("Body");
        // The three scales differ, so that the rules for round shapes under uneven scales are
        // tried as well.
        object.SetLocalPlace(anywhere(3), Random::Rotation(), Vec3(between(0.3f, 2), between(0.3f, 2), between(0.3f, 2)));
        Collider* collider = nullptr;
        if (round % 3 == 0) {
            auto& box = object.Add<BoxCollider>();
            // Width and height may come close to 0, which makes needles and plates of the box.
            box.size = {between(0, 3), between(0, 3), between(0.01f, 3)};
            collider = &box;
        } else if (round % 3 == 1) {
            auto& capsule = object.Add<CapsuleCollider>();
            capsule.radius = between(0.1f, 1), capsule.height = between(0, 4);
            collider = &capsule;
        } else {
            collider = &object.Add<SphereCollider>();
        }
        collider->center = anywhere(1);

        // Aims up to 2 off the object on each axis, so that some sweeps hit and others pass. The
        // start may also lie within the collider.
        const Vec3 from = anywhere(8), direction = Normalized(object.Position() + anywhere(2) - from);
        const float radius = between(0.05f, 1);
        Hit hit;
        // Overlaps have to be reported here: were they left out, a ball that starts inside would
        // count as a miss, and the first step below would fail.
        const bool isHit = Physics::SweepSphere(from, radius, direction, 20, kAll, hit, StartOverlap::Reported);
        hits += isHit;
        SCOPED_TRACE(round);
        if (isHit && hit.distance > 0) {
            ASSERT_NEAR(DistanceTo(*collider, from + direction * hit.distance), radius, 1e-3f);
            // From the touched point, one radius along the normal leads back to the centre of the
            // ball, which ties point, normal and distance together.
            ASSERT_NEAR(glm::distance(hit.point + hit.normal * radius, from + direction * hit.distance), 0, 2e-3f);
        }
        // After a miss the whole reach of 20 is walked, and after an overlap at the start nothing
        // is.
        for (float way = 0; way < (isHit ? hit.distance : 20); way += 0.02f)
            ASSERT_GT(DistanceTo(*collider, from + direction * way), radius - 1e-3f) << way;
        DestroyNow(object);
    }
    // Both bounds keep the test from passing when nearly all sweeps miss or nearly all hit.
    EXPECT_GT(hits, 300);
    EXPECT_LT(hits, 1400);
}

TEST_F(PhysicsTest, AsksOnlyTheLayersAndTriggersThatAreWanted) {
    Make("<Object position='0 0 1' layer='5'><SphereCollider isTrigger='true'/></Object>");
    Make("<Object position='0 0 3' layer='7'><SphereCollider/></Object>");
    Make("<Object position='0 0 2' active='false'><SphereCollider/></Object>");
    Object& last = Make("<Object position='0 0 9'><SphereCollider/></Object>");
    // Gives the z of the nearest surface, or -1 for no hit, which no sphere here can yield. The
    // spheres have a radius of 0.5, so the one at 3 answers 2.5. The inactive one would answer
    // 1.5, which is expected nowhere.
    const auto firstAt = [](std::uint32_t layers, Triggers triggers) {
        Hit hit;
        return Physics::Ray({0, 0, -1}, kForward, Physics::kUnlimited, layers, hit, triggers) ? hit.point.z : -1;
    };
    EXPECT_FLOAT_EQ(firstAt(kAll, Triggers::Included), 0.5f);
    EXPECT_FLOAT_EQ(firstAt(kAll, Triggers::Ignored), 2.5f);
    EXPECT_FLOAT_EQ(firstAt(Physics::Mask(7) | Physics::Mask(0), Triggers::Included), 2.5f);
    EXPECT_FLOAT_EQ(firstAt(Physics::Mask(0), Triggers::Included), 8.5f);
    EXPECT_FLOAT_EQ(firstAt(kAll & ~Physics::Mask(5), Triggers::Only), -1);
    last.SetPosition({0, 0, 20});   // seen at once
    EXPECT_FLOAT_EQ(firstAt(Physics::Mask(0), Triggers::Included), 19.5f);
}

TEST_F(PhysicsTest, AnOverlapAtTheStartIsReportedOnlyWhenAskedFor) {
    Make("<Object><CapsuleCollider/></Object>");
    Object& other = Make("<Object position='0 0 5'><CapsuleCollider/></Object>");
    Hit hit;
    // The ball starts beside the middle of the first capsule and overlaps it. Such a hit has the
    // distance 0 and a point of zero.
    ASSERT_TRUE(Physics::SweepSphere({0.6f, 0, 0}, 0.3f, kForward, 10, kAll, hit, StartOverlap::Reported));
    EXPECT_EQ(hit.distance, 0);
    EXPECT_EQ(hit.point, Vec3(0));
    // The same sweep now leaves the first capsule behind and goes on to the second, so an ignored
    // overlap does not end the search.
    ASSERT_TRUE(Physics::SweepSphere({0.6f, 0, 0}, 0.3f, kForward, 10, kAll, hit, StartOverlap::Ignored));
    EXPECT_EQ(&hit.collider->Owner(), &other);
}

TEST_F(PhysicsTest, ManyHitsComeNearestFirstAndTheFarthestAreLeftOut) {
    // Made out of order, so that the sorting cannot come from their age.
    for (const char* z : {"7", "1", "5", "3"})
        Make(std::string("<Object name='") + z + "' position='0 0 " + z + "'><SphereCollider/></Object>");
    const auto names = [](std::span<const Hit> hits) {
        std::string all;
        for (const Hit& hit : hits) all += hit.collider->Owner().Name();
        return all;
    };
    std::array<Hit, 3> few;
    // Four spheres lie on the way but there is room for three, so the one at 7 gives way although
    // it was made first.
    EXPECT_EQ(Physics::SweepSphereAll({0, 0, -2}, 0.1f, kForward, 100, kAll, few), 3);
    EXPECT_EQ(names(few), "135");
    std::array<Hit, 9> many;
    // With a reach of 6 the centre gets to z = 4. The sphere at 5 would be touched at 5 - 0.5 -
    // 0.1 = 4.4 and is out of reach. The count cuts the span, as the places after it were not
    // filled.
    EXPECT_EQ(names(std::span(many).first(static_cast<std::size_t>(Physics::SweepSphereAll({0, 0, -2}, 0.1f, kForward, 6, kAll, many)))),
              "13");
    std::array<Collider*, 3> near{};
    // Both spheres end 0.5 from the middle of the query, at 5.5 and 6.5, so distance could not
    // tell which comes first.
    ASSERT_EQ(Physics::OverlapSphere({0, 0, 6}, 0.6f, kAll, near), 2);
    EXPECT_EQ(near[0]->Owner().Name() + near[1]->Owner().Name(), "75");   // the older first
}

// Notes whom it met.
class Feeler : public Component {
public:
    // Adds to what is there, so entering twice shows as the same name twice.
    void OnTriggerEnter(Collider& other) override { met += other.Owner().Name() + " "; }
    std::string met;
};

TEST_F(PhysicsTest, AMovingBallEntersEachTriggerOnItsWayOnce) {
    Object& ball = Make("<Object name='ball' position='0 0 -5'><SphereCollider radius='0.2'/><TriggerSweep/></Object>");
    auto& feels = ball.Add<Feeler>();
    Object& target = Make("<Object name='target'><BoxCollider isTrigger='true' size='3 3 0.01'/></Object>");
    auto& targetFeels = target.Add<Feeler>();
    // Solid and on the way, but not a trigger: its name must not turn up in any of the answers.
    Make("<Object name='wall' position='0 0 1'><BoxCollider size='3 3 0.01'/></Object>");
    Make("<Object name='area' position='0 0 6'><BoxCollider isTrigger='true' size='9 9 4'/></Object>");
    Frames(2);
    // Clears the ball's notes only. Those of the target go on growing, and are therefore read
    // right after the first pass.
    const auto moveTo = [&](float z) {
        feels.met.clear();
        ball.SetPosition({0, 0, z});
        Frames();
        return feels.met;
    };
    EXPECT_EQ(moveTo(-0.5f), "");
    // The step leads from -0.5 to 0.5 past a plate 0.01 thick. With a radius of 0.2 the ball
    // touches it at neither end, so only the way between can tell.
    EXPECT_EQ(moveTo(0.5f), "target ");   // 60 m/s
    EXPECT_EQ(targetFeels.met, "ball ");
    // The area begins at z = 4, and the front of the ball is at 4.1. The next step stays inside
    // and the one after leaves, and neither counts as entering.
    EXPECT_EQ(moveTo(3.9f), "area ");
    EXPECT_EQ(moveTo(5), "");
    EXPECT_EQ(moveTo(9), "");
    EXPECT_EQ(moveTo(-9), "area target ") << "on the way back";
    // After a jump the way from -9 is not swept, so the target at 0 stays out of the answer. The
    // place where the ball arrives still counts.
    ball.Get<TriggerSweep>()->Jump();
    EXPECT_EQ(moveTo(3.9f), "area ") << "it stands in there, and has passed nothing";
    target.SetPosition({0, 0, 3.9f});
    EXPECT_EQ(moveTo(3.9f), "target ") << "what moves over a resting ball is entered too";
}

TEST_F(PhysicsTest, APlayerEntersAreasThatReachUpToHisFeetOnly) {
    Object& player =
        Make("<Object name='player' position='0 0 -3'><CapsuleCollider radius='0.4' height='2' center='0 1 0'/><TriggerSweep/></Object>");
    // Its top is at 0.1 and the feet are at 0, so it is entered. The other one begins at 2.1,
    // above the head at 2.
    Object& area = Make("<Object name='area'><BoxCollider isTrigger='true' size='2 0.2 2'/></Object>");
    Make("<Object name='above' position='0 2.2 0'><BoxCollider isTrigger='true' size='2 0.2 2'/></Object>");
    auto& feels = area.Add<Feeler>();
    auto& all = player.Add<Feeler>();
    const auto moveTo = [&](float x, float z) {
        feels.met.clear();
        player.SetPosition({x, 0, z});
        Frames();
        return feels.met;
    };
    Frames(2);
    EXPECT_EQ(moveTo(0, -1.5f), "");
    // At -1.5 the front of the capsule is at -1.1, short of the edge at -1. Half a unit on, the
    // lower cap is over the area and dips into it.
    EXPECT_EQ(moveTo(0, -1.0f), "player ");
    EXPECT_EQ(moveTo(0, 0), "");
    EXPECT_EQ(moveTo(1.5f, 0), "");
    EXPECT_EQ(moveTo(0, 0), "player ") << "he had left it";
    // These notes are not cleared in between: two entries in all, and none from the area above.
    EXPECT_EQ(all.met, "area area ");
}

TEST_F(PhysicsTest, QueriesAllocateNothing) {
    // More boxes than the eight places of either array, so that the case where some are left out
    // is measured too.
    for (int i = 0; i < 20; ++i) Make("<Object position='0 0 3'><BoxCollider/></Object>");
    std::array<Hit, 8> hits;
    std::array<Collider*, 8> found;
    const int allocations = CountAllocations([&] {
        Physics::SweepSphereAll(Vec3(0), 0.3f, kForward, 10, kAll, hits);
        Physics::OverlapSphere({0, 0, 3}, 1, kAll, found);
    });
    EXPECT_LE(allocations, 0);
}

}   // namespace
}   // namespace engine
