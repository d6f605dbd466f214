/*
 * Checks the two ways a team gets its clothes: the user's own uniform is refreshed from the saved
 * kit and emblem whenever it is asked for, and a rival's is built from the look of one player and
 * handed to a callback. The rival tests fill a small player catalog, start the server objects and
 * let time pass, because those answers come later.
 */
#include "game/identity/team_catalog.h"

#include "game/data/net/register.h"
#include "game/squad/cards/team_data.h"
#include "tests/game/data/save/profile_test.h"

namespace korvanta {

using TeamCatalogTest = ProfileTest;

TEST_F(TeamCatalogTest, TheUniformIsTheKitAsItIsNow) {
    auto& catalog = Object::Create("Teams").Add<TeamCatalog>();
    manager.SetUserDataEmblem(UserDataEmblem::CreateForNewUser(kUser));
    manager.SetUserDataTeamKit(UserDataTeamKit::CreateForNewUser(kUser));
    const auto uniform = catalog.GetUserTeamDataUniform();
    // This is set on the uniform itself and not in the profile; it has to survive the refresh
    // below.
    uniform->goalKeeper = "chosen";
    manager.UserDataTeamKit()->shirtColor2 = 0x123456, manager.UserDataTeamKit()->gkSocksColor = 9;
    manager.UserDataTeamKit()->emblemAlignment = EmblemAlignment::Left;
    // Asking again updates the same object, so whoever holds the uniform sees the new colours
    // without fetching it anew.
    EXPECT_EQ(catalog.GetUserTeamDataUniform(), uniform);
    EXPECT_EQ(uniform->shirtPattern, 4);
    EXPECT_EQ(uniform->shirtColor2, 0x123456);
    EXPECT_EQ(uniform->gkSocksColor, 9);
    EXPECT_EQ(uniform->emblemAlignment, EmblemAlignment::Left);
    EXPECT_EQ(uniform->emblemId, "emblem1");
    EXPECT_EQ(uniform->goalKeeper, "chosen");
}

TEST_F(TeamCatalogTest, ARivalWearsOnePlayersColours) {
    Content("Catalog/PlayerCatalog.json", R"([{"Id":"a","playerData":{"pid":"a"}},
        {"Id":"b","playerData":{"pid":"b","shirtPattern":6,"shirtColor1":11,"shirtColor2":12,"shortsColor":13}}])");
    RegisterNet();
    Make("<Object><GameServer/><BlackNorl/></Object>");
    auto& catalog = Object::Create("Teams").Add<TeamCatalog>();
    std::string heard;
    const auto note = [&heard](std::string who) {
        // The name is captured by value because the callback runs after note has returned; heard
        // is shared by reference and collects the answers in order.
        return TeamCatalog::GetTeamDataDlg([&heard, who](bool res, std::shared_ptr<TeamData> team) {
            heard += who + (res ? Format("{0} {1} {2} {3} {4}; ", team->goalKeeper, team->shirtPattern, team->gkShirtPattern,
                                         team->gkShirtColor2, team->gkShortColor)
                                : "none; ");
        });
    };
    catalog.GetRivalTeamUniform("a", note("first "));
    catalog.GetRivalTeamUniform("b", note("second "));   // takes over both answers
    Seconds(3);
    // Player b's pattern 6, colour 12 and shorts 13 land in the goalkeeper's fields, while the
    // field players' pattern stays 4.
    EXPECT_EQ(heard, "second a 4 0 0 0; second b 4 6 12 13; ");
    heard.clear();
    catalog.GetRivalTeamUniform("nobody", note(""));
    catalog.RetrieveTeamDataFromSocialId("fake_user", 0, note("at once "));
    // This answer is there before any time has passed; the one for the unknown player still has to
    // come.
    EXPECT_EQ(heard, "at once gubbin 4 1 65280 65280; ");
    Seconds(3);
    EXPECT_EQ(heard, "at once gubbin 4 1 65280 65280; none; ");
    log.lines.clear();
}

}   // namespace korvanta
