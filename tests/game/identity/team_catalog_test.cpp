#include "game/identity/team_catalog.h"

#include "game/data/net/black_norl.h"
#include "game/squad/cards/team_data.h"
#include "tests/game/data/save/profile_test.h"

namespace korvanta {

using TeamCatalogTest = ProfileTest;

TEST_F(TeamCatalogTest, TheUniformIsTheKitAsItIsNow) {
    auto& catalog = Object::Create("Teams").Add<TeamCatalog>();
    manager.SetUserDataEmblem(UserDataEmblem::CreateForNewUser(kUser));
    manager.SetUserDataTeamKit(UserDataTeamKit::CreateForNewUser(kUser));
    const auto uniform = catalog.GetUserTeamDataUniform();
    uniform->goalKeeper = "chosen";
    manager.UserDataTeamKit()->shirtColor2 = 0x123456;
    manager.UserDataTeamKit()->emblemAlignment = EmblemAlignment::Left;
    EXPECT_EQ(catalog.GetUserTeamDataUniform(), uniform);
    EXPECT_EQ(uniform->shirtPattern, 4);
    EXPECT_EQ(uniform->shirtColor2, 0x123456);
    EXPECT_EQ(uniform->gkSocksColor, 9);
    EXPECT_EQ(uniform->emblemAlignment, EmblemAlignment::Left);
    EXPECT_EQ(uniform->emblemId, "emblem1");
    EXPECT_EQ(uniform->goalKeeper, "chosen");
}

}   // namespace korvanta
