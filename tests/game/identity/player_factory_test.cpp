/*
 * Makes players out of the shipped catalogs and checks how they are built, dressed and released.
 * The fixture registers the components, reads the lists of looks, properties and teams and sets up
 * the objects around the factory; MakeSide then turns a team id into a row of players. On this
 * stand a picture of two teams, checks of tags, layers and texture lifetime, and looks with one
 * bad part. The tests of shirt numbers and crests call static functions and compare single pixels
 * of plain pictures.
 */
#include "game/identity/players/player_factory.h"

#include "engine/physics/collider.h"
#include "game/core/layer.h"
#include "game/core/register.h"
#include "game/identity/kits/shirt_number_info.h"
#include "game/identity/players/player_appearance.h"
#include "game/identity/register.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"
#include "game/match/register.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_properties.h"
#include "game/squad/cards/team_data.h"
#include "game/squad/cards/team_master_list.h"
#include "game/ui/register.h"
#include "tests/engine/render/drawn_test.h"
#include "tests/support/golden.h"

namespace korvanta {
namespace {

// The shipped players and teams, and who makes bodies of them.
class PlayerFactoryTest : public DrawnTest {
protected:
    explicit PlayerFactoryTest(int width = 64, int height = 64) : DrawnTest(width, height) {
        UseShippedContent();
        RegisterCore();
        RegisterUI();
        RegisterMatch();
        RegisterIdentity();
        // The named element type is needed because the three lists are of different classes, and
        // their addresses would not deduce to one common pointer type.
        for (MasterListBase* table : std::initializer_list<MasterListBase*>{
                 &PlayerAppearanceMasterList::Instance(), &PlayerPropertiesMasterList::Instance(), &TeamMasterList::Instance()})
            table->ReadMasterList(nullptr, true, {});
        // The types are registered by now, which has to come first because this markup names
        // components by their type.
        Make(R"(<Object name="Bus"><GameEventDispatcher/></Object>)");
        Make(R"(<Object name="Pictures"><IconFactory/><IconResLoader iconFolder="Icons" iconNamesWithPath="Emblems/Teams/*"/></Object>)");
        factory = Make(R"(<Object name="Players"><PlayerAssetsLoader/><PlayerFactory/></Object>)").Get<PlayerFactory>();
    }

    Team& MakeTeam(TeamSide side) {
        auto& team = Object::Create("Team").Add<Team>();
        team.teamSide = side;
        return team;
    }
    // All who may play for a team of the catalog, the keeper first, as a match makes them.
    std::vector<PlayerLogic*> MakeSide(const std::string& id, TeamSide side, bool withBench) {
        const auto data = TeamMasterList::Instance().GetTeamData(id);
        Team& team = MakeTeam(side);
        // Both shirts are made once, before the loop, and handed to one player after another.
        const auto shirt = factory->CreateTeamPlayerShirt(*data, false), keeperShirt = factory->CreateTeamPlayerShirt(*data, true);
        std::vector<std::string> ids{data->goalKeeper};
        ids.insert(ids.end(), data->players.begin(), data->players.end());
        if (withBench) ids.insert(ids.end(), data->alternatePlayers.begin(), data->alternatePlayers.end());
        std::vector<PlayerLogic*> made;
        for (const auto& one : ids) {
            // Nobody has been made only in the first round, and ids begins with the goalkeeper, so
            // this is true for him alone.
            const bool keeps = made.empty();
            const auto card = std::make_shared<PlayerDataProps>(one, one);
            // Shorts and socks reach the factory through the look on the card, while the shirt
            // goes in as an argument; both have to be chosen by the same flag, or a player would
            // wear a mixture of two kits.
            card->AppearanceDefinition()->shortsColor = keeps ? data->gkShortColor : data->shortColor;
            card->AppearanceDefinition()->socksColor = keeps ? data->gkSocksColor : data->socksColor;
            made.push_back(&factory->CreatePlayerFromPlayerDataForGame(card, keeps, keeps ? keeperShirt : shirt, team));
        }
        return made;
    }

    Ref<PlayerFactory> factory;
};

// The picture needs a larger screen than the 64 by 64 of the other tests, and the size has to be
// given to the fixture's constructor.
class TwoSidesTest : public PlayerFactoryTest {
protected:
    TwoSidesTest() : PlayerFactoryTest(375, 667) {}
};

TEST_F(TwoSidesTest, TheyAreToldApartFromTheMatchCamera) {
    auto& camera = Object::Create("Camera").Add<Camera>();
    camera.clear = Camera::Clear::Sky;
    camera.fieldOfView = 35;
    camera.Owner().SetPosition({0, 14, 16});
    camera.Owner().LookAt({0, 0, -4});
    Make(R"(<Object name="Sun" rotation="40 238 0"><SunLight/></Object>)");
    Make(
        R"(<Object name="Grass"><MeshRenderer mesh="Stadiums/Backyard/Turf/Grass" material="Stadiums/Goals/Grass" castsShadow="false"/></Object>)");
    for (const auto& [id, side] : {std::pair("default", TeamSide::Team1), std::pair("washingline", TeamSide::Team2)}) {
        const auto players = MakeSide(id, side, false);
        for (std::size_t i = 0; i < players.size(); ++i) {   // four before three, every other one seen from behind
            // The front four get x from -1.5 to 1.5 and the three behind -1, 0 and 1, each times
            // 1.5 m, so those behind show in the gaps. Team1 stands at z 0.5 and -2.3, Team2 at -6
            // and -8.8.
            const float x = i < 4 ? static_cast<float>(i) - 1.5f : static_cast<float>(i) - 5;
            players[i]->Owner().SetPosition({x * 1.5f, 0, (side == TeamSide::Team1 ? 0.5f : -6) - (i < 4 ? 0.0f : 2.8f)});
            players[i]->Owner().SetEuler({0, i % 2 ? 180.0f : 0.0f, 0});
        }
    }
    Frames(30);
    ExpectGolden(Graphics::ReadScreen(), "sides");
}

TEST_F(PlayerFactoryTest, AMatchPlayerStandsWhereRunsAndShotsMeetHim) {
    for (const auto& [side, tag, layer] :
         {std::tuple(TeamSide::Team1, "Team1", Layer::PlayerTeam1Num), std::tuple(TeamSide::Team2, "Team2", Layer::PlayerTeam2Num)}) {
        const auto players = MakeSide("washingline", side, false);
        for (const PlayerLogic* player : players) {
            const Object& body = player->Owner();
            EXPECT_EQ(body.tag, tag);
            EXPECT_EQ(body.layer, layer);
            EXPECT_EQ(body.Name(), player->GetName());
            // The keeper's body keeps the layer of his side, but the collider below it is expected
            // on GoalKeeperTeam1Num for Team2 as well as for Team1.
            EXPECT_EQ(body.GetBelow<Collider>()->Owner().layer, player == players[0] ? Layer::GoalKeeperTeam1Num : layer);
            EXPECT_TRUE(player->BallProxyT() && player->GetAttachProxyBone());
        }
    }
}

TEST_F(PlayerFactoryTest, WhatAMatchHasMadeGoesWithItsPlayers) {
    // Weak pointers watch the textures without keeping them alive, so the test itself cannot delay
    // their release.
    std::vector<std::weak_ptr<Texture>> textures;
    std::vector<PlayerLogic*> players = MakeSide("washingline", TeamSide::Team1, true);
    for (PlayerLogic* player : players) {
        textures.push_back(player->Owner().GetBelow<SkinnedMeshRenderer>()->material->texture);
        Destroy(player->Owner());
    }
    EXPECT_EQ(players.size(), 10u);
    // Destroy does not let go at once: the texture is still there now and gone after two more
    // frames.
    EXPECT_FALSE(textures[0].expired());
    Frames(2);
    for (const auto& texture : textures) EXPECT_TRUE(texture.expired());
}

TEST_F(PlayerFactoryTest, WhoCannotBeDressedFullyStillPlays) {
    // A pointer to a member names the field to spoil, so one loop can put a bad number, pattern or
    // hair into an otherwise good look.
    const struct {
        std::int32_t PlayerAppearance::*part;
        int value;
        const char* reported;
    } cases[] = {{&PlayerAppearance::playerNum, 150, "150 does not fit on a shirt"},
                 {&PlayerAppearance::playerNum, -1, "-1 does not fit on a shirt"},
                 {&PlayerAppearance::shirtPattern, 77, "Shirt77"},
                 {&PlayerAppearance::hairNum, 99, "Hair99"}};
    for (const auto& [part, value, reported] : cases) {
        // The look is cloned because the entry belongs to the shared list, and a bad value written
        // there would stay for the next case.
        const auto look = PlayerAppearanceMasterList::Instance().Entries()[200]->playerAppearanceDefinition->GetClone();
        (*look).*part = value;
        Object& player = factory->CreatePlayerFromPlayerDataForEditor(*look, false, nullptr, CreationMode::FOR_UI);
        ExpectLogged(reported);
        // Without this a report from one case could still be found when the next one looks for its
        // own.
        log.lines.clear();
        const auto& texture = player.GetBelow<SkinnedMeshRenderer>()->material->texture;
        // A pixel with the plain skin colour shows that the body was painted in spite of the part
        // that failed.
        EXPECT_EQ(texture->GetPixel(300, 512 - 100).ToHex(), static_cast<std::uint32_t>(look->skinColor)) << reported;
    }
}

TEST_F(PlayerFactoryTest, NumbersStandInTheMiddleOfTheBack) {
    const struct {
        const char* number;
        int from, to;   // rows of the body's texture
    } cases[] = {{"7", 200, 230}, {"0", 199, 231}, {"10", 190, 240}, {"99", 186, 245}, {"1b", -1, -1}};
    // The rows lie evenly around 215: 200 and 230 for 7, 190 and 240 for 10. What is no number
    // paints nothing, so first and last stay at -1.
    for (const auto& [number, from, to] : cases) {
        Picture body(512, 512, {0, 0, 0, 1});
        ShirtNumberInfo::Draw(number, Picture(53, 299, {}), body);
        int first = -1, last = -1;
        for (int y = 0; y < 512; ++y)
            if (body.At(178, y).r > 0) first = first < 0 ? y : first, last = y;
        EXPECT_EQ(first, from) << number;
        EXPECT_EQ(last, to) << number;
        // The number's strip starts at column 178 and is as wide as the 53 pixels of the picture
        // passed in, so 177 and 178 + 53 = 231 are the columns just outside it.
        EXPECT_EQ(body.At(177, 210).r + body.At(231, 210).r, 0);
    }
    ExpectLogged("\"1b\" is no shirt number");
}

TEST_F(PlayerFactoryTest, TheCrestHasItsPlaceOnTheChest) {
    const auto crest = std::make_shared<Texture>(Picture(28, 28, {1, 0, 0, 1})),
               shirt = std::make_shared<Texture>(Picture(512, 512, {0, 0, 0, 1}));
    // With no place or no crest the very same shirt comes back, not a copy of it.
    EXPECT_EQ(PlayerFactory::SetEmblem(crest, shirt, EmblemAlignment::None), shirt);
    EXPECT_EQ(PlayerFactory::SetEmblem(nullptr, shirt, EmblemAlignment::Left), shirt);
    // The corners are where pixel (0, 0) of the crest lands. An alignment outside the enum is
    // treated like Center.
    const std::pair<EmblemAlignment, Vec2> cases[] = {{EmblemAlignment::Left, {108, 223}},
                                                      {EmblemAlignment::Right, {108, 177}},
                                                      {EmblemAlignment::Center, {88, 203}},
                                                      {static_cast<EmblemAlignment>(9), {88, 203}}};
    for (const auto& [alignment, corner] : cases) {
        const Picture worn = std::as_const(*PlayerFactory::SetEmblem(crest, shirt, alignment)).Pixels();
        // The crest is 28 pixels wide and high, so 0 and 27 are its outermost pixels and -1 and 28
        // lie beside it. For Center the point (28, 27) is (116, 230), which lies inside the crest
        // of the Left case; it stays black only because SetEmblem leaves the shirt it was given
        // unpainted.
        const auto red = [&](float x, float y) { return worn.At(ToInt(corner.x + x), ToInt(corner.y + y)).r; };
        EXPECT_EQ(red(0, 0) + red(27, 27), 2);
        EXPECT_EQ(red(-1, 0) + red(0, -1) + red(28, 27) + red(27, 28), 0);
    }
}

}   // namespace
}   // namespace korvanta
