/*
 * Checks which of several values a Blackboard answers with, and how Compare orders two BoardValues
 * of equal or different kinds.
 */
#include "stage.h"

using namespace stage;

TEST(Blackboard, InitialValuesStandUntilWrittenAndComeBackOnReset) {
    Open();
    // The object stays inactive while the values are listed, declared and written, to show that
    // waking the board does not overwrite the 2 set before.
    Object& object = Object::Create("Board", nullptr, false);
    auto& board = object.Add<Blackboard>();
    board.initial = {{"side", "int", "1"}, {"speed", "float", "2.5"}, {"title", "text", "Goal"}};
    board.Declare("side", 7);
    board.Declare("late", true);
    board.Set("side", 2);
    object.SetActive(true);
    EXPECT_EQ(board.GetInt("side"), 2);
    // A float read as a whole number loses its fraction: 2.5 gives 2.
    EXPECT_EQ(board.GetInt("speed"), 2);
    EXPECT_EQ(board.GetText("title"), "Goal");
    EXPECT_EQ(board.GetInt("missing", 9), 9);

    // Reset drops the written 2 and returns to the listed 1, not the declared 7; "late" is not
    // listed and falls back to its declared value.
    board.Reset();
    EXPECT_EQ(board.GetInt("side"), 1) << "the object's own value goes before the graph's";
    EXPECT_TRUE(board.GetBool("late"));
}

TEST(Blackboard, ValuesCompareWithTheirLike) {
    Open();
    Object& object = Object::Create("Player");
    const Ref<Tracked> player = object, nobody;
    const auto record = std::make_shared<int>(1);
    const std::partial_ordering same = std::partial_ordering::equivalent, none = std::partial_ordering::unordered;
    struct Case {
        BoardValue a, b;
        std::partial_ordering order;
    };
    // Numbers compare across kinds without rounding, so 2 is less than 2.5, but text never equals
    // a number. Unequal vectors have no order. Nobody, an empty value and an empty record are all
    // alike, while 0 is not empty.
    const Case cases[] = {
        {1, 1.0f, same},
        {true, 1, same},
        {2, 2.5f, std::partial_ordering::less},
        {std::string("b"), std::string("a"), std::partial_ordering::greater},
        {std::string("1"), 1, none},
        {Vec3(1), Vec3(1), same},
        {Vec3(1), Vec3(2), none},
        {player, player, same},
        {player, nobody, none},
        {nobody, BoardValue(), same},
        {SharedRecord(record), SharedRecord(record), same},
        {SharedRecord(), nobody, same},
        {0, BoardValue(), none},
    };
    // Two unordered results count as equal here, so the rows without an order are really checked;
    // the message gives the row's index.
    for (const Case& one : cases) EXPECT_TRUE(Compare(one.a, one.b) == one.order) << &one - cases;

    DestroyNow(object);
    EXPECT_TRUE(Compare(player, nobody) == same) << "whoever has died is nobody";
}
