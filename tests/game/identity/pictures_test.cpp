/*
 * Checks how icons, portraits and player parts are found by name or number, and when they are read
 * again. The pictures are written by the tests themselves, each with its own width where it
 * matters which one came back.
 */
#include "game/core/register.h"
#include "game/identity/icon_factory.h"
#include "game/identity/players/player_assets_loader.h"
#include "game/identity/players/players_resources_manager.h"
#include "game/identity/register.h"
#include "tests/support/engine_test.h"

namespace korvanta {

class PicturesTest : public EngineTest {
protected:
    PicturesTest() { RegisterIdentity(); }
    // Its width tells pictures apart.
    void Png(const std::string& path, int width) { Content(path + ".png", AsText(Picture(width, 1).ToPng())); }
};

TEST_F(PicturesTest, AnIconIsFoundByItsNameAlone) {
    Png("Own/coin", 1), Png("Icons/Cups/coin", 2), Png("Icons/Cups/cup", 3), Png("Balls/ball1", 4), Png("Balls/ball2", 5), Png("bare", 6);
    Png("PlayerPortraits/portrait_zindra", 7), Png("Icons/Cups/portrait_gk", 8);
    auto& icons = *Make(R"(<Object><IconFactory icons="Own/coin"/>
        <IconResLoader iconFolder="Icons" iconNamesWithPath="Icons/Cups/coin, Icons/Cups/cup, Icons/Cups/portrait_gk, Balls/*, bare, Balls/cup"/></Object>)")
                       .Get<IconFactory>();
    ExpectLogged("Duplicated asset name in Icons folder. Asset: cup");
    const std::pair<const char*, float> cases[] = {{"coin", 1},       {"cup", 3}, {"ball2", 5}, {"bare", 6}, {"portrait_zindra", 7},
                                                   {"portrait_gk", 8}};
    for (const auto& [name, width] : cases) {
        const auto icon = icons.GetIcon(name);
        EXPECT_TRUE(icon && icon->rect.width == width) << name;
    }
    // Names are compared with their case.
    EXPECT_FALSE(icons.GetIcon("Coin"));
    ExpectLogged("Cannot find icon Coin");
}

TEST_F(PicturesTest, PortraitsAreReadAgainAfterAMatch) {
    auto& players = PlayersResourcesManager::Instance();
    // The failed lookup is not remembered, as the portrait is found once its file exists.
    EXPECT_FALSE(players.GetPortrait("zindra"));
    Png("PlayerPortraits/portrait_zindra", 3);
    EXPECT_EQ(players.GetPortrait("zindra"), players.GetPortrait("zindra"));
    Png("PlayerPortraits/portrait_zindra", 5);
    // The file is now 5 wide, but the loaded picture is kept until UnloadAllPortraits drops it.
    EXPECT_EQ(players.GetPortrait("zindra")->rect.width, 3);
    players.UnloadAllPortraits();
    EXPECT_EQ(players.GetPortrait("zindra")->rect.width, 5);
    EXPECT_FALSE(players.GetCard("../portrait_zindra"));
}

TEST_F(PicturesTest, PartsAreNumberedInTwoDigits) {
    Png("PlayerParts/Shirts/Textures/Shirt07", 1), Png("PlayerParts/ShirtsGK/Textures/Shirt12-gk", 2);
    // Written out of order, so the array has to be sorted by name and not by arrival.
    for (const char* name : {"Beard01", "Beard03", "Beard02"}) Png(std::string("Beards/") + name, 1);
    auto& assets = Object::Create("Assets").Add<PlayerAssetsLoader>();
    EXPECT_TRUE(assets.LoadShirtTexture(7, false) && assets.LoadShirtTexture(12, true));
    // Number 7 exists for field players alone, so asking for it as a goalkeeper's shirt finds
    // nothing.
    EXPECT_FALSE(assets.LoadShirtTexture(7, true) || assets.HeadTexture);
    const auto beards = PlayerAssetsLoader::LoadAssetsArray<Texture>("Beards/", true);
    // Three files give four entries: the first is left empty so that Beard03 stands at index 3.
    ASSERT_EQ(beards.size(), 4u);
    EXPECT_TRUE(!beards[0] && beards[3]->Name() == "Beard03");
}

}   // namespace korvanta
