/*
 * Checks the object tree: how things are found in it, how siblings are ordered, and how places
 * pass from parent to child. The look-ups return pointers that are compared with the objects made
 * at the start of a test. Positions, turns and scales are compared with numbers worked out by
 * hand.
 */
#include "engine/scene/object.h"

#include "engine/scene/scenes.h"
#include "tests/support/engine_test.h"

namespace engine {
namespace {

class Lamp : public Component {};
class BigLamp : public Lamp {};

class ObjectTest : public EngineTest {
protected:
    static std::string Names(const std::vector<Object*>& objects) {
        std::string names;
        for (const Object* object : objects) names += object->Name() + " ";
        return names;
    }
    // Turning leaves rounding errors, so a small distance is allowed. NaN fails as well, because
    // it is not less than anything.
    static void ExpectNear(Vec3 actual, Vec3 expected) {
        EXPECT_LT(glm::distance(actual, expected), 1e-4f) << actual.x << " " << actual.y << " " << actual.z;
    }
};

TEST_F(ObjectTest, LookUpsFindWhatIsActiveInTreeOrder) {
    Object& house = Object::Create("House");
    Object& cellar = Object::Create("Cellar", &house, false);
    Object& room = Object::Create("Room", &house);
    Object& table = Object::Create("Table", &room);
    BigLamp& inCellar = cellar.Add<BigLamp>();
    BigLamp& onTable = table.Add<BigLamp>();
    // Added last but found first: tree order puts Room before its child Table, whatever the age of
    // their lamps.
    Lamp& inRoom = room.Add<Lamp>();
    cellar.tag = table.tag = "Lit";

    EXPECT_EQ(FindObject("Table"), &table);
    EXPECT_EQ(FindObject("table"), nullptr);
    EXPECT_EQ(FindObject("Cellar"), nullptr);
    // Cellar has the tag too and stands earlier in the tree, but it is inactive.
    EXPECT_EQ(FindWithTag("Lit"), &table);
    EXPECT_EQ(FindComponent<Lamp>(), &inRoom);
    EXPECT_EQ(FindComponent<BigLamp>(), &onTable);
    EXPECT_EQ(FindComponents<Lamp>(true), (std::vector<Lamp*>{&inCellar, &inRoom, &onTable}));

    EXPECT_EQ(house.GetBelow<Lamp>(), &inRoom);
    EXPECT_EQ(house.GetBelow<Lamp>(true), &inCellar);
    EXPECT_EQ(house.GetAllBelow<BigLamp>(), (std::vector<BigLamp*>{&onTable}));
    // The search upwards begins with the object itself, so the lamp in Room is not reached.
    EXPECT_EQ(table.GetAbove<Lamp>(), &onTable);
    EXPECT_EQ(room.Parent()->GetAbove<Lamp>(), nullptr);
    EXPECT_EQ(house.Child("Table"), nullptr);
    EXPECT_EQ(house.FindDeep("Table"), &table);

    DestroyNow(table);
    EXPECT_EQ(FindWithTag("Lit"), nullptr);
}

TEST_F(ObjectTest, SiblingsMoveWithinTheirNumber) {
    Object& row = Object::Create("Row");
    for (const char* name : {"A", "B", "C", "D"}) Object::Create(name, &row);
    const struct {
        const char* name;
        int index;
        const char* order;
    } moves[] = {{"A", 2, "B C A D "}, {"D", -5, "D B C A "}, {"B", 99, "D C A B "}, {"C", 1, "D C A B "}};
    // Each move starts from the order the last one left. The index is the place after the move,
    // held within the row: -5 becomes 0 and 99 becomes 3.
    for (const auto& move : moves) {
        row.Child(move.name)->SetSiblingIndex(move.index);
        EXPECT_EQ(Names(row.Children()), move.order) << move.name << " to " << move.index;
    }
    row.Child("D")->ToLast();
    row.Child("B")->ToFirst();
    EXPECT_EQ(Names(row.Children()), "B C A D ");

    Object::Create("Other").ToFirst();
    EXPECT_EQ(Names(Scenes::Active().Roots()), "Other Row ");
}

TEST_F(ObjectTest, ANewParentKeepsTheLocalOrTheWorldPlace) {
    Object& hand = Object::Create("Hand");
    hand.SetLocalPlace({10, 0, 0}, FromEuler({0, 90, 0}), Vec3(2));
    Object& ball = Object::Create("Ball");
    ball.SetLocalPlace({1, 2, 3}, FromEuler({0, 30, 0}), Vec3(1.2f));

    // The local numbers stay by default. Hand doubles (1, 2, 3) to (2, 4, 6) and turns it by 90
    // degrees, so the 6 ahead run along x and the 2 to the right along -z.
    ball.SetParent(&hand);
    ExpectNear(ball.LocalPosition(), {1, 2, 3});
    // The hand's forward is the world's right, its right the world's back.
    ExpectNear(ball.Position(), {10 + 6, 4, -2});
    ball.SetParent(nullptr);
    ExpectNear(ball.Position(), {1, 2, 3});

    ball.SetParent(&hand, true);
    ExpectNear(ball.Position(), {1, 2, 3});
    ExpectNear(ball.Euler(), {0, 30, 0});
    ExpectNear(ball.WorldScale(), Vec3(1.2f));
    ExpectNear(ball.LocalScale(), Vec3(0.6f));

    // A screen that is still scaled to nothing swallows no numbers.
    hand.SetLocalScale(Vec3(0));
    // Keeping the world place below a scale of 0 would mean dividing by 0. The local numbers must
    // stay finite, or the ball could not be at the hand once that has a size again.
    ball.SetParent(nullptr, true);
    ball.SetParent(&hand, true);
    hand.SetLocalScale(Vec3(1));
    ExpectNear(ball.Position(), hand.Position());

    EXPECT_THROW(hand.SetParent(&ball), std::logic_error);
}

TEST_F(ObjectTest, PlacesFollowThoseAbove) {
    Object& body = Object::Create("Body");
    Object& head = Object::Create("Head", &body);
    head.SetLocalPosition({0, 1.8f, 0});
    ExpectNear(head.Position(), {0, 1.8f, 0});
    const auto before = head.PlaceVersion();
    // Turned before it is moved: from the origin, (5, 0, 0) lies straight along x. Head sits on
    // the turning axis, so only the move shifts it.
    body.LookAt({5, 0, 0});
    body.SetPosition({0, 0, 2});
    EXPECT_NE(head.PlaceVersion(), before);
    ExpectNear(head.Position(), {0, 1.8f, 2});
    ExpectNear(head.Forward(), {1, 0, 0});
    ExpectNear(head.ToWorld({0, 0, 1}), head.Position() + head.Forward());
    ExpectNear(head.ToLocal(head.ToWorld({1, 2, 3})), {1, 2, 3});
    // The angles count in the world. Added to the body's 90 degrees, 270 would make a full turn
    // and face along z.
    head.SetEuler({0, 270, 0});
    ExpectNear(head.Forward(), {-1, 0, 0});
}

}   // namespace
}   // namespace engine
