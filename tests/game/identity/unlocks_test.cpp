/*
 * Checks which crest parts and shirt patterns a user owns from the start and which can still come
 * out of a booster pack. Small lists are filled in, the managers copy the defaults into the
 * profile as bits, and the number of locked items and the random draw then follow from lists and
 * profile together.
 */
#include "game/identity/crests/emblem_catalogs.h"
#include "game/identity/crests/emblem_manager.h"
#include "game/identity/kits/shirt_pattern_manager.h"
#include "game/identity/kits/shirt_pattern_master_list.h"
#include "game/store/booster_pack_content.h"
#include "tests/game/data/save/profile_test.h"

namespace korvanta {

class UnlocksTest : public ProfileTest {
protected:
    UnlocksTest() { manager.SetUserDataInfo(std::make_shared<UserDataInfo>(kUser)); }
    UserDataInfo& Profile() { return *manager.UserDataInfo(); }
};

TEST_F(UnlocksTest, CrestPartsAreEverybodysOrComeFromPacks) {
    // An entry counts as a default and as visible unless it says otherwise. The hidden shape2 and
    // pattern5 are neither given to the user nor counted as locked, which leaves shape3 as the one
    // locked part.
    Fill<EmblemShapesMasterList>(R"([{"Id":"shape1"},{"Id":"shape2","Visible":false},{"Id":"shape3","Default":0}])");
    Fill<EmblemPatternsMasterList>(R"([{"Id":"pattern4"},{"Id":"pattern5","Default":false,"Visible":false}])");
    Fill<EmblemLabelsMasterList>("[]");
    Fill<EmblemDecorationsMasterList>("[]");
    auto& parts = Object::Create("Parts").Add<EmblemManager>();
    BoosterPackContent pack;
    EXPECT_FALSE(parts.GetRandomNotAvailableItem(pack));   // nothing is listed yet

    parts.UpdateDefaultsToUserData();
    // The number in the id is the position of the bit: shape1 sets bit 1 and pattern4 sets bit 4.
    EXPECT_EQ(Profile().shapeEmblems.bits, 1u << 1);
    EXPECT_EQ(Profile().patternEmblems.bits, 1u << 4);
    EXPECT_EQ(parts.GetNumberLockedItems(), 1);
    EXPECT_TRUE(parts.GetRandomNotAvailableItem(pack));
    EXPECT_EQ(pack.shapeEmblem, 3);
    EXPECT_EQ(pack.patternEmblem, 0);

    Profile().shapeEmblems.Add(3);
    EXPECT_EQ(parts.GetNumberLockedItems(), 0);
    EXPECT_FALSE(parts.GetRandomNotAvailableItem(pack));
    // The reset takes away shape3, which was added by hand, and leaves the default.
    parts.ResetAll();
    EXPECT_EQ(Profile().shapeEmblems.bits, 1u << 1);
}

TEST_F(UnlocksTest, ShirtPatternsAreCountedForEachKind) {
    Fill<ShirtPatternMasterList>(R"([{"Id":"shirt3"},{"Id":"shirt4","Default":false},{"Id":"shirt5","Visible":false},
        {"Id":"gkShirt7","ShirtPatternType":1},{"Id":"gkShirt8","ShirtPatternType":1,"Default":false}])");
    auto& patterns = Object::Create("Patterns").Add<ShirtPatternManager>();
    patterns.UpdateDefaultsToUserData();
    EXPECT_EQ(Profile().playerShirtPatterns.bits, 1u << 3);
    EXPECT_EQ(Profile().gkShirtPatterns.bits, 1u << 7);
    // The count covers defaults and locked patterns but not the hidden one: shirt3 and shirt4
    // here, gkShirt7 and gkShirt8 below.
    EXPECT_EQ(patterns.GetMaxPlayerShirtPatternsCount(), 2);
    EXPECT_EQ(patterns.GetMaxGoalkeeperShirtPatternsCount(), 2);
    EXPECT_EQ(patterns.GetNumberLockedItems(), 2);

    BoosterPackContent pack;
    // One pattern of each kind is locked, so a draw can yield only 4 or 8; the repeats make sure
    // that both kinds turn up.
    for (int i = 0; i < 40; ++i) EXPECT_TRUE(patterns.GetRandomNotAvailableItem(pack));
    EXPECT_EQ(pack.playerShirtPattern, 4);
    EXPECT_EQ(pack.gkShirtPattern, 8);
    patterns.EnableAll();
    EXPECT_EQ(patterns.GetNumberLockedItems(), 0);
    EXPECT_FALSE(patterns.GetRandomNotAvailableItem(pack));
}

}   // namespace korvanta
