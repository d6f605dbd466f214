/*
 * The shipped tables are loaded as the game loads them and checked against each other, against the
 * pictures and models they name, and against the rules of balance that the code takes for granted.
 * The fixture runs the loading sequence once for each test; after that the tests read the lists
 * through their shared instances. Many checks depend on the order of the rows, because the career,
 * the weekly offers and the coach's dialogs are walked from top to bottom with running totals. A
 * failure mostly means that a table or a picture has to be changed, and the traces and messages
 * name the row.
 */
#include <cmath>
#include <map>
#include <optional>
#include <set>

#include "engine/base/enums.h"
#include "engine/render/texture.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "engine/store/settings.h"
#include "game/app/master_list_sequence.h"
#include "game/career/events/event_challenge.h"
#include "game/career/events/event_terms.h"
#include "game/career/events/events_master_list.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/math_utils.h"
#include "game/core/register.h"
#include "game/core/string_util.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/catalog/project_config_constants.h"
#include "game/data/catalog/user_level_progress.h"
#include "game/identity/crests/emblem_catalogs.h"
#include "game/identity/icon_factory.h"
#include "game/identity/kits/shirt_pattern_master_list.h"
#include "game/identity/players/player_appearance.h"
#include "game/identity/players/player_assets_loader.h"
#include "game/identity/register.h"
#include "game/identity/texture_util.h"
#include "game/match/flow/injuries_master_list.h"
#include "game/match/flow/start_match_info.h"
#include "game/modes/mini_games_master_list.h"
#include "game/progress/missions/mission_master_lists.h"
#include "game/progress/rewards/daily_rewards_master_list.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/squad/ball_master_list.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_level_progress.h"
#include "game/squad/cards/player_properties.h"
#include "game/squad/cards/sell_player.h"
#include "game/squad/cards/team_data.h"
#include "game/squad/cards/team_master_list.h"
#include "game/squad/scouting_master_list.h"
#include "game/store/booster_pack_content.h"
#include "game/store/booster_pack_probability.h"
#include "game/store/booster_packs_master_list.h"
#include "game/store/shop_master_lists.h"
#include "game/ui/popups/dialogs_master_list.h"
#include "game/ui/popups/tips.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "tests/support/engine_test.h"

using namespace korvanta;

namespace {

// The tables as they come with the game, and the rules between them.
class CatalogContentTest : public EngineTest {
protected:
    // The steps build on each other: the data folder and the content are set before anything is
    // read, the core parts are registered before the markup names one of them, and the maximum
    // levels are worked out once the tables have been loaded.
    CatalogContentTest() {
        SetDataFolder(folder / "data");
        UseShippedContent();
        RegisterCore();
        Make("<Object name='Events'><GameEventDispatcher/></Object>");
        sequence.Start(nullptr, true, [this] { ++finished; });
        PlayerLevelProgressMasterList::Instance().SetMaximumLevels();
    }
    // A derived destructor runs before that of its base, so the settings are closed while the
    // base's part of the fixture still stands.
    ~CatalogContentTest() override { Settings::Close(); }

    // The number is written with at least two digits: hair 7 is looked for as
    // PlayerParts/Hairs/Textures/Hair07.png.
    static bool HasPart(std::string_view path, std::string_view name, int number) {
        return Resources::Exists(Format("PlayerParts/{0}{1}{2:00}", path, name, number), ".png");
    }
    static bool HasPortrait(const std::string& name) { return Resources::Exists("PlayerPortraits/portrait_" + name, ".png"); }
    // Keepers' shirts have a folder of their own and the ending -gk; the numbers of both sorts
    // start at 00.
    static bool HasShirt(int pattern, bool keeper) {
        return Resources::Exists(
            Format(keeper ? "PlayerParts/ShirtsGK/Textures/Shirt{0:00}-gk" : "PlayerParts/Shirts/Textures/Shirt{0:00}", pattern), ".png");
    }

    MasterListSequence sequence;
    int finished = 0;
    // These references are bound before the constructor's body loads the tables, so they rely on
    // the lists being filled in place and not replaced.
    PlayerPropertiesMasterList& players = PlayerPropertiesMasterList::Instance();
    PlayerLevelProgressMasterList& levels = PlayerLevelProgressMasterList::Instance();
};

// Listed from lowest to highest without the closing TOTAL_AMOUNT. The level test uses the numeric
// value of a quality as an index, so the enum has to keep this order.
constexpr PlayerQuality kQualities[] = {PlayerQuality::COMMON, PlayerQuality::RARE, PlayerQuality::EPIC, PlayerQuality::LEGENDARY,
                                        PlayerQuality::MYTHICAL};

// A player who has one of these fails the test of the players, so a perk may leave this set once a
// match makes use of it.
const std::set kIdlePerks{PlayerPerks::FinesseTackler,      PlayerPerks::MagnusMaster, PlayerPerks::FastMetabolism,
                          PlayerPerks::SteadyUnderPressure, PlayerPerks::gkSpringFeet, PlayerPerks::gkSideStepper,
                          PlayerPerks::gkTornadoCatcher};

}   // namespace

TEST_F(CatalogContentTest, AllTablesAreReadInOneGoAndEveryColumnHasAReader) {
    EXPECT_EQ(finished, 1);
    // The count is fixed on purpose: a list that is added or dropped has to be matched here, so
    // none can go missing silently.
    EXPECT_EQ(ProjectConfigConstants::MasterLists().size(), 34u);
    for (MasterListBase* list : ProjectConfigConstants::MasterLists()) {
        std::set<std::string, std::less<>> asked;
        // While a set is given, the columns that readers ask for are noted in it. The table is
        // then read a second time just to fill the set.
        CatalogRow::CollectColumns(&asked);
        EXPECT_TRUE(list->InitWithLocalData());
        // The set lives for one turn of the loop, so recording has to stop before it is destroyed.
        CatalogRow::CollectColumns(nullptr);
        const std::string file = "Catalog/" + list->MasterListId();
        const auto rows = Json::Parse(Resources::ReadText(file, ".json"));
        ASSERT_TRUE(rows && rows->IsList()) << file;
        std::set<std::string> unread;
        for (const Json& row : rows->Items())
            for (const auto& [column, value] : row.Members())
                if (!asked.contains(column)) unread.insert(column);
        // The message is built on failure alone, when the set holds at least one name, so reading
        // its first element is valid.
        EXPECT_TRUE(unread.empty()) << file << ": nobody reads " << *unread.begin();
        // As many keys as rows means that no row was lost on the way from the file to the list.
        EXPECT_EQ(list->GetEntriesKeys().size(), rows->Size()) << file;
    }
}

TEST_F(CatalogContentTest, EveryPlayerCanBeShownAndOwned) {
    // Counts by quality and position, for cards that can be collected and for those of the first
    // squad. A missing pair reads as 0.
    std::map<std::pair<PlayerQuality, PlayerType>, int> kinds, beginners;
    std::set<std::string> firstSquad;
    int owned = 0;
    for (const auto& player : players.Entries()) {
        SCOPED_TRACE(player->Id);
        EXPECT_EQ(player->Id.find_first_not_of("abcdefghijklmnopqrstuvwxyz"), std::string::npos);
        EXPECT_LE(player->Id.size(), 11u);
        EXPECT_FALSE(player->playerName.empty());
        // The default of 0 makes a missing value fail just like a bad one.
        EXPECT_GE(MiniJSONUtils::GetInt32(player->playerPropsDic, "AmAttack", 0), 1);
        // An album category marks a player the user can own; the players of rival teams must have
        // none, as the test of the teams demands.
        if (!player->albumCategory.empty()) {
            ++owned;
            EXPECT_TRUE(AlbumCategoriesMasterList::Instance().GetEntryById(player->albumCategory));
            if (player->collectableType == CollectableTypes::NOT_COLLECTABLE) {
                ++beginners[{player->playerQuality, player->playerType}];
                // insert() reports false when the first two letters were already taken, so two
                // beginners called, say, marco and mats would fail.
                EXPECT_TRUE(firstSquad.insert(player->Id.substr(0, 2)).second) << "sounds like another one of the first squad";
            } else ++kinds[{player->playerQuality, player->playerType}];
        }
        for (const float skill : {player->baseSpeed, player->baseShoot, player->baseShootPrecision, player->baseDefense,
                                  player->baseDribbleSkill, player->basePhysic})
            EXPECT_TRUE(skill > 0 && skill <= 1) << skill;
        for (const auto perk : {player->perk1, player->perk2, player->perk3, player->perk4})
            EXPECT_FALSE(kIdlePerks.contains(perk)) << "no match reads the perk " << EnumName(perk);

        const auto look = PlayerAppearanceMasterList::Instance().GetPlayerAppearanceDefinitionFromId(player->appearanceId);
        // Without a look the checks below would read through a null pointer, so the whole test
        // ends here.
        ASSERT_TRUE(look);
        EXPECT_EQ(look->pid, player->Id);   // the menu's poses go by the look's id
        EXPECT_EQ(look->isGoalKeeper, player->playerType == PlayerType::Gk);
        // Number 0 means that the player has no such part, and no file is looked for. The shirt
        // pattern further down has no such exception, because 0 is a real pattern there.
        EXPECT_TRUE(!look->hairNum || HasPart("Hairs/Textures/", "Hair", look->hairNum)) << look->hairNum;
        EXPECT_TRUE(!look->beardNum || HasPart("Beards/Textures/", "Beard", look->beardNum)) << look->beardNum;
        EXPECT_TRUE(!look->attachNum || HasPart("Attachs/Textures/", "Attach", look->attachNum)) << look->attachNum;
        EXPECT_TRUE(!look->eyebrowsNum ||
                    Resources::Exists(Format("PlayerParts/Eyebrows/Meshes/Eyebrows{0:00}", look->eyebrowsNum), ".glb"))
            << look->eyebrowsNum;
        EXPECT_TRUE(HasShirt(look->shirtPattern, look->isGoalKeeper)) << look->shirtPattern;
        EXPECT_TRUE(look->playerNum >= 0 && look->playerNum <= 99);
        EXPECT_TRUE(HasPortrait(player->Id)) << "no portrait: art/portraits/README.md says how to take it";
    }
    EXPECT_GE(owned, 200);
    EXPECT_LE(owned, 380) << "more cards than a stored squad can hold";
    // Five qualities times four positions make 20 pairs, and each needs a collectable player, or a
    // draw for that pair would have nobody to give.
    for (const auto quality : kQualities)
        for (const auto type : {PlayerType::Gk, PlayerType::Def, PlayerType::Mid, PlayerType::Fwd})
            EXPECT_GE((kinds[{quality, type}]), 1) << int(quality) << int(type);
    const std::tuple<PlayerQuality, PlayerType, int> squad[] = {{PlayerQuality::COMMON, PlayerType::Gk, 2},
                                                                {PlayerQuality::COMMON, PlayerType::Def, 4},
                                                                {PlayerQuality::COMMON, PlayerType::Fwd, 3},
                                                                {PlayerQuality::RARE, PlayerType::Fwd, 1}};
    for (const auto& [quality, type, least] : squad) EXPECT_GE((beginners[{quality, type}]), least);
    // Together with the matching ids above, equal counts mean that no look is left over without a
    // player.
    EXPECT_EQ(PlayerAppearanceMasterList::Instance().Entries().size(), players.Entries().size());
}

TEST_F(CatalogContentTest, EveryTeamHasItsPlayersKitAndCrest) {
    EXPECT_TRUE(TeamMasterList::Instance().GetEntryById("default"));
    std::set<std::string> rivals;
    for (const auto& team : TeamMasterList::Instance().Entries()) {
        SCOPED_TRACE(team->Id);
        // Players, alternates and keeper are checked as one list. The set of them is smaller than
        // the list if somebody is named twice, also when he is both a player and an alternate.
        std::vector<std::string> all = team->Players;
        all.insert(all.end(), team->AlternatePlayers.begin(), team->AlternatePlayers.end());
        all.push_back(team->GoalKeeper);
        EXPECT_EQ(std::set(all.begin(), all.end()).size(), all.size());
        const bool isTutorial = team->Id.starts_with("tutorial"), isRival = !isTutorial && team->Id != "default";
        // The teams of the tutorial may be of another size; the others need ten names including
        // the keeper.
        if (!isTutorial) {
            EXPECT_EQ(all.size(), 10u);
        }
        for (const auto& id : all) {
            const auto player = players.GetEntryById(id);
            ASSERT_TRUE(player) << id;
            if (id == team->GoalKeeper) {
                EXPECT_EQ(player->playerType, PlayerType::Gk);
            }
            if (isRival) {
                // The set spans all teams, so a player who already belongs to another rival is
                // refused by insert(). He must not be a card the user can own, either.
                EXPECT_TRUE(player->albumCategory.empty() && rivals.insert(id).second) << id << " plays elsewhere, too";
            }
        }
        EXPECT_TRUE(HasShirt(team->ShirtPattern, false) && HasShirt(team->GKShirtPattern, true));
        // The portrait of the user's own team is stored as team_default, those of the others under
        // the plain id.
        const std::string shirt = team->Id == "default" ? "team_default" : team->Id;
        EXPECT_TRUE(HasPortrait(shirt) && HasPortrait("gk_" + shirt)) << "no picture of its shirts: see art/portraits/README.md";
        EXPECT_NE(team->ShirtColor1, team->GKShirtColor1);
        EXPECT_TRUE(EmblemsMasterList::Instance().GetEntryById(team->Emblem)) << team->Emblem;
    }
    for (const auto& crest : EmblemsMasterList::Instance().Entries()) {
        for (const char* size : {"", "_small"}) EXPECT_TRUE(Resources::Exists("Emblems/Teams/" + crest->Id + size, ".png")) << crest->Id;
        SCOPED_TRACE(crest->Id);
        // A crest is stored as Base64 around a JSON text. Its shape, pattern and decorations are
        // ids in other tables, so deleting a row there can break a crest here.
        const auto definition = Json::Parse(StringUtil::DecodeFrom64(crest->emblemJsonB64));
        ASSERT_TRUE(definition);
        EXPECT_TRUE(EmblemShapesMasterList::Instance().GetEntryById((*definition)["shapeEntryId"].AsText()));
        EXPECT_TRUE(EmblemPatternsMasterList::Instance().GetEntryById((*definition)["patternEntryId"].AsText()));
        EXPECT_TRUE((*definition)["shapeColor"].IsNumber());
        for (const Json& decoration : (*definition)["decos"].Items())
            EXPECT_TRUE(EmblemDecorationsMasterList::Instance().GetEntryById(decoration["decoEntryId"].AsText()));
    }
}

// On a phone one passes to whoever wears one's own colours.
TEST_F(CatalogContentTest, NoRivalLooksLikeANewClub) {
    const auto own = TeamMasterList::Instance().GetEntryById("default");
    ASSERT_TRUE(own);
    const Color ours[] = {ColorEx::ConvertFromInt(own->ShirtColor1), ColorEx::ConvertFromInt(own->ShirtColor2)};
    // Gives the part of the shirt's pixels, from 0 to 1, that come close to one of the club's two
    // colours.
    const auto shareOfOurs = [&](std::string_view pattern, int color1, int color2) {
        const auto shirt = Resources::Load<Texture>(pattern);
        const auto drawn =
            TextureUtil::Tinted(std::as_const(*shirt).Pixels(), ColorEx::ConvertFromInt(color1), ColorEx::ConvertFromInt(color2));
        std::size_t alike = 0;
        // Each pixel takes four bytes, of which the fourth, alpha, is not compared.
        for (std::size_t i = 0; i < drawn.pixels.size(); i += 4) {
            const Vec3 seen = Vec3(drawn.pixels[i], drawn.pixels[i + 1], drawn.pixels[i + 2]) / 255.0f;
            // Distance is measured with channels from 0 to 1. A difference of 0.17 in all three
            // gives 0.294 and counts as alike, one of 0.18 gives 0.312 and does not.
            alike += std::ranges::any_of(ours, [&](const Color& c) { return glm::distance(seen, Vec3(c.r, c.g, c.b)) < 0.3f; });
        }
        // The size counts bytes, hence the factor of 4: 32,768 alike pixels in a picture of 256 by
        // 256 give 4 * 32,768 / 262,144 = 0.5, which is already too much below.
        return 4.0f * static_cast<float>(alike) / static_cast<float>(drawn.pixels.size());
    };
    for (const auto& team : TeamMasterList::Instance().Entries()) {
        if (team->Id == "default" || team->Id.starts_with("tutorialTeam1")) continue;   // that is us
        const auto shirt = Format("PlayerParts/Shirts/Textures/Shirt{0:00}", team->ShirtPattern);
        const auto keeper = Format("PlayerParts/ShirtsGK/Textures/Shirt{0:00}-gk", team->GKShirtPattern);
        EXPECT_LT(shareOfOurs(shirt, team->ShirtColor1, team->ShirtColor2), 0.5f) << team->Id;
        EXPECT_LT(shareOfOurs(keeper, team->GKShirtColor1, team->GKShirtColor2), 0.5f) << team->Id << "'s keeper";
        const auto rival = TeamMasterList::Instance().GetTeamData(team->Id);
        StartMatchInfo::SetMatchTeams(TeamMasterList::Instance().GetTeamData("default"), rival);
        // An empty change kit means that the rival plays in its own shirt. Against the colours a
        // new club starts with, no rival should have to change.
        EXPECT_EQ(rival->changeKit, "") << team->Id << " need not change";
    }
}

// Nor like one that has chosen another kit, also to who sees no red or no green.
TEST_F(CatalogContentTest, RivalsDifferFromTheClubWhateverItWears) {
    // The first matrix leaves colours as they are, the others imitate the two kinds of colour
    // blindness. glm fills them column by column, so a row is made of every third number. Each row
    // adds up to 1, which keeps greys grey: 0.1523 + 1.0526 - 0.2049 = 1.
    const glm::mat3 eyes[] = {glm::mat3(1),
                              {0.1523f, 0.1145f, -0.0039f, 1.0526f, 0.7863f, -0.0481f, -0.2049f, 0.0992f, 1.0520f},
                              {0.3673f, 0.2801f, -0.0118f, 0.8606f, 0.6725f, 0.0429f, -0.2280f, 0.0474f, 0.9690f}};
    // Turns linear light into coordinates in which distance is close to what the eye perceives.
    // The matrices can produce slightly negative values, and a root of those would be NaN, so they
    // are raised to 0.001 first. The constant usually subtracted from the lightness is missing,
    // since it cancels out in a distance.
    const auto lab = [](Vec3 light) {
        const Vec3 xyz(glm::dot(light, Vec3(0.4339f, 0.3763f, 0.1899f)), glm::dot(light, Vec3(0.2126f, 0.7152f, 0.0722f)),
                       glm::dot(light, Vec3(0.0177f, 0.1095f, 0.8728f)));
        const Vec3 felt = glm::pow(glm::max(xyz, 0.001f), Vec3(1 / 3.0f));
        return Vec3(116 * felt.y, 500 * (felt.x - felt.y), 200 * (felt.y - felt.z));
    };
    // The smallest distance among the three ways of seeing counts, so two colours have to differ
    // for everybody.
    const auto difference = [&](Vec3 one, Vec3 other) {
        float least = 1000;
        for (const auto& eye : eyes) least = std::min(least, glm::distance(lab(eye * one), lab(eye * other)));
        return least;
    };
    // Stored colours are not linear: 0.5 stands for 0.5^2.2, about 0.22 of the full light. Mixing
    // two colours and applying the matrices both need the linear value.
    const auto light = [](int color) {
        const Color c = ColorEx::ConvertFromInt(color);
        return glm::pow(Vec3(c.r, c.g, c.b), Vec3(2.2f));
    };
    std::vector<std::shared_ptr<Texture>> patterns;
    std::vector<float> shares;   // of the first colour
    // The patterns are counted by trying numbers until a file is missing, so a gap in the
    // numbering would hide those after it. The position in both vectors is the pattern's number.
    while (HasShirt(static_cast<int>(patterns.size()), false)) {
        patterns.push_back(PlayerAssetsLoader::LoadShirtTexture(static_cast<int>(patterns.size()), false));
        const Picture& drawn = std::as_const(*patterns.back()).Pixels();
        int solid = 0;
        for (int y = 0; y < drawn.height; ++y)
            for (int x = 0; x < drawn.width; ++x) solid += drawn.At(x, y).a >= 0.5f;
        shares.push_back(static_cast<float>(solid) / static_cast<float>(drawn.width * drawn.height));
    }
    // The average colour of the whole shirt as seen from afar: with a share of 0.25, a quarter of
    // the first colour and three quarters of the second. at() throws for a pattern that has no
    // texture instead of reading past the end.
    const auto shirt = [&](const TeamData& team) {
        return glm::mix(light(team.shirtColor2), light(team.shirtColor1), shares.at(static_cast<std::size_t>(team.shirtPattern)));
    };
    // A band of another colour hides nothing.
    const auto nearlyAll = [&](const TeamData& team) -> std::optional<Vec3> {
        const float share = shares.at(static_cast<std::size_t>(team.shirtPattern));
        // A shirt has a main colour when 70 percent of it or more are the same. A share of 0.8
        // gives the first colour, 0.2 the second, and 0.5 none at all.
        if (std::max(share, 1 - share) < 0.7f) return std::nullopt;
        return light(share > 0.5f ? team.shirtColor1 : team.shirtColor2);
    };

    std::vector<int> palette;
    const auto colors = Json::Parse(Resources::ReadText("Emblems/Config/colors", ".json"));
    // The file holds the colours without the leading # that ParseColor is given here.
    for (const auto& [name, color] : colors->Members()) palette.push_back(ColorEx::ConvertFromColor(*ParseColor("#" + color.AsText())));
    const auto club = std::make_shared<TeamData>();
    club->players = {"somebody"};
    std::set<std::string> worn;
    // Trying all pairs of pattern and colour would take long, so each colour is worn with pattern
    // 0 and with one other that moves along. With ten patterns, colour 0 takes pattern 1, colour 8
    // pattern 9 and colour 9 pattern 1 again.
    for (std::size_t i = 0; i < palette.size(); ++i)
        for (const std::size_t pattern : {std::size_t{0}, 1 + i % (patterns.size() - 1)}) {
            club->shirtPattern = static_cast<int>(pattern);
            // The second colour lies five places further on and wraps round: among 12 colours,
            // number 9 is paired with number 2.
            club->shirtColor1 = palette[i], club->shirtColor2 = palette[(i + 5) % palette.size()];
            for (const auto& row : TeamMasterList::Instance().Entries()) {
                if (row->Id == "default" || row->Id.starts_with("tutorialTeam1")) continue;   // that is us
                SCOPED_TRACE(Format("{0} against pattern {1} in colour {2}", row->Id, pattern, i));
                const auto rival = TeamMasterList::Instance().GetTeamData(row->Id);
                // This call settles which kit the rival wears, so the colours have to be compared
                // after it.
                StartMatchInfo::SetMatchTeams(club, rival);
                EXPECT_GT(difference(shirt(*club), shirt(*rival)), 15);
                // The averages above can differ while the main colours are alike, so these are
                // compared as well when both shirts have one.
                if (const auto ours = nearlyAll(*club), theirs = nearlyAll(*rival); ours && theirs) {
                    EXPECT_GT(difference(*ours, *theirs), 15);
                }
                worn.insert(rival->changeKit);
                // The checks of the keeper's colour below are for rivals in a change kit: there it
                // has to stand apart from the club and from his own team.
                if (rival->changeKit.empty()) continue;
                EXPECT_GT(difference(shirt(*club), light(rival->gkShirtColor1)), 15);
                EXPECT_GT(difference(shirt(*rival), light(rival->gkShirtColor1)), 15);
            }
        }
    // All three outcomes must occur. If one were missing, a change kit would have lost its use or
    // the colours tried would no longer lead to it.
    EXPECT_EQ(worn, (std::set<std::string>{"", "change_dark", "change_light"}));
    // The empty name stands for no change and needs no picture; the other two need one for the
    // players and one for the keeper.
    for (const auto& kit : worn)
        for (const char* keeper : {"", "gk_"})
            EXPECT_TRUE(kit.empty() || Resources::Exists(Format("PlayerPortraits/portrait_{0}{1}", keeper, kit), ".png")) << kit;
}

// Walks the matches in the order of the table, so the running values below describe what a user
// has met and could have earned up to that row.
TEST_F(CatalogContentTest, TheCareerRisesAndItsStarsOpenEveryCup) {
    auto& missions = MatchMissionsMasterList::Instance();
    std::set<std::string> rivals;
    std::map<std::string, float> strength;     // of each cup
    std::map<std::string, int> difficulties;   // of each rival
    std::size_t withMissions = 0;
    int stars = 0, before = 0;
    float rivalBefore = 0;
    std::string cup;
    for (const auto& match : TournamentsTeamsMasterList::Instance().Entries()) {
        SCOPED_TRACE(match->Id);
        const auto team = TeamMasterList::Instance().GetEntryById(match->TeamId);
        const auto place = TournamentMasterList::Instance().GetEntryById(match->TournamentId);
        ASSERT_TRUE(team && place);
        float power = 0;   // as a match weighs skills and levels
        for (const auto& id : team->Players) {
            const auto player = players.GetEntryById(id);
            // The base level of the quality is raised by what the match adds for the whole team
            // and by what the player brings himself.
            const int level = levels.GetBaseAbsLevelForQuality(player->playerQuality) + match->TeamLevel + player->npcAbsLevel;
            auto quality = player->playerQuality;   // above the first difficulty he outgrows it
            // With the level bands tested further down, a common player at level 30 passes 15 and
            // 24, the limits of common and rare, and stays epic, whose limit is 34. The highest
            // quality ends the climb.
            while (match->Difficulty > 1 && quality < PlayerQuality::MYTHICAL && level > levels.GetMaxAbsLevelForQuality(quality))
                quality = static_cast<PlayerQuality>(static_cast<int>(quality) + 1);
            EXPECT_GT(levels.GetRequiredAbsXPForLevel(quality, level), 0) << id << " has no level " << level;
            // The average of the six skills plus a part for the level, which is 0 at level 1 and 1
            // at level 54. A player with skills of 0.5 at level 54 therefore adds 1.5.
            power += (player->baseSpeed + player->baseShoot + player->baseShootPrecision + player->baseDefense + player->baseDribbleSkill +
                      player->basePhysic) /
                         6 +
                     std::log10(static_cast<float>(level)) / std::log10(54.0f);
            if (match->Difficulty == 1)
                strength[match->TournamentId] +=
                    static_cast<float>(level) /
                    static_cast<float>(TournamentsTeamsMasterList::Instance().GetRivalsCount(match->TournamentId));
        }
        for (const auto& reward : match->matchRewards)
            if (reward.prizeType == PrizeItemType::DROP_BAG) {
                EXPECT_TRUE(PackBagsMasterList::Instance().GetEntryById(reward.amountOrId)) << reward.amountOrId;
            }
        // The rows of one team have to come in the order of difficulty 1, 2, 3, 4: a counter that
        // starts at 0 is raised and compared.
        EXPECT_EQ(match->Difficulty, ++difficulties[match->TeamId]);
        // The rise in strength, the numbering and the stars are judged on the first difficulty;
        // the harder rounds stop here.
        if (match->Difficulty != 1) continue;
        // Strictly stronger than the previous rival, also across the border between two cups.
        EXPECT_GT(power, rivalBefore) << "weaker than the rival before";
        rivalBefore = power;
        // The numbers run on from 1 through all cups and do not restart with a new one.
        EXPECT_EQ(match->Index, ++before);
        if (match->TournamentId != cup) {
            // Just three quarters of the stars met so far may be asked for, rounded down: of 30
            // stars at most 22. Before the first cup there are none, so it has to be open from the
            // start.
            EXPECT_LE(place->Stars, stars * 3 / 4) << "too few stars lie before this cup";
        }
        cup = match->TournamentId;
        const auto ids = StringUtil::SplitStringArray(missions.GetByMatch(match->TournamentId, match->TeamId), ',');
        // A match offers one star of its own and one for each mission: with three missions it adds
        // four.
        stars += 1 + static_cast<int>(ids.size());
        withMissions += ids.size();
        rivals.insert(match->TeamId);
    }
    EXPECT_GE(rivals.size(), 40u);
    // A mission that belongs to no match would make the table longer than this sum.
    EXPECT_EQ(withMissions, missions.Entries().size());
    for (const auto& [rival, count] : difficulties) EXPECT_EQ(count, 4) << rival << ": whoever wins a cup goes on at the next difficulty";
    float weaker = 0;
    for (const auto& one : TournamentMasterList::Instance().Entries()) {
        // The cups must get harder in the order of their table, too, which is a separate list from
        // the matches walked above.
        EXPECT_GT(strength[one->Id], weaker) << one->Id;
        weaker = strength[one->Id];
        const auto place = LocationTypeHelper::GetLocationTypeName(one->LocationId);
        // The empty default makes a place without a text show up here instead of on the screen.
        EXPECT_FALSE(NorlUILocalization::Instance().GetText("CupLocations", place, "").empty()) << place;
    }
}

// A match raises a card by one level at most, and what is left over waits for the next one.
TEST_F(CatalogContentTest, InTheFirstTwoCupsAFullBarMeansALevel) {
    // Hides the fixture's member of the same name; both are the same list.
    const auto& levels = PlayerLevelProgressMasterList::Instance();
    const auto& cups = TournamentMasterList::Instance().Entries();
    for (int quality = 0; quality < static_cast<int>(PlayerQuality::TOTAL_AMOUNT); ++quality) {
        const auto own = static_cast<PlayerQuality>(quality);
        // Starts with the weakest card of its quality, at the beginning of its lowest level.
        int level = levels.GetBaseAbsLevelForQuality(own), xp = levels.GetBaseAbsXPForLevel(own, level);
        for (const auto& match : TournamentsTeamsMasterList::Instance().Entries()) {
            if (match->Difficulty != 1 || (match->TournamentId != cups[0]->Id && match->TournamentId != cups[1]->Id)) continue;
            // The experience is counted with the bonus of the energy drinks, which is the fastest
            // way up.
            xp += match->WinXP * GameConstants::energyDrinksModifier;
            // The comparison adds 1 or 0, so a card climbs one level per match at most. If level 1
            // ends at 100 and level 2 at 250, a total of 120 passes the check below, while 260
            // would leave a full bar without a level.
            level += xp >= levels.GetRequiredAbsXPForLevel(own, level);
            EXPECT_LT(xp, levels.GetRequiredAbsXPForLevel(own, level)) << quality << " after " << match->Id;
        }
    }
}

TEST_F(CatalogContentTest, LevelsAndTheirOffersFitTogether) {
    // The lowest and highest level of each quality, looked up by the number of the enum.
    // Neighbouring bands overlap, so a well-trained common card can stand above a new rare one.
    const std::array<std::pair<int, int>, 5> bands{{{1, 15}, {5, 24}, {10, 34}, {15, 44}, {20, 54}}};
    for (const auto quality : kQualities) {
        EXPECT_EQ(levels.GetBaseAbsLevelForQuality(quality), bands[static_cast<std::size_t>(quality)].first);
        EXPECT_EQ(levels.GetMaxAbsLevelForQuality(quality), bands[static_cast<std::size_t>(quality)].second);
    }
    const auto& userLevels = UserLevelProgressMasterList::Instance().Entries();
    ASSERT_EQ(GameConstants::maxUserLevel, std::ssize(userLevels))
        << "players above maxUserLevel, in gameConstants.json, lose levels for good";
    // The rows of both tables are taken by position below, level 1 at index 0, so they must be
    // equally long.
    ASSERT_EQ(ScoutingMasterList::Instance().Entries().size(), userLevels.size());
    // Counts by quality the players that a draw may give; those marked NO_BOOSTER are left out.
    std::map<PlayerQuality, int> pool;
    for (const auto& player : players.Entries())
        if (player->collectableType != CollectableTypes::NO_BOOSTER) ++pool[player->playerQuality];
    for (int level = 1; level <= GameConstants::maxUserLevel; ++level) {
        SCOPED_TRACE(level);
        const auto& row = *userLevels[level - 1];
        EXPECT_TRUE(row.RequiredRelativeXP > 0 && row.MaxEnergy > 0);
        const auto& offer = *ScoutingMasterList::Instance().Entries()[level - 1];
        // A scouting offer needs enough different players to choose from: 16 of the free quality,
        // 8 of the premium one and one to be featured.
        EXPECT_TRUE(pool[offer.freeQuality] >= 16 && pool[offer.premiumQuality] >= 8 && pool[offer.featureQuality] >= 1);
        EXPECT_TRUE(offer.freeMinXP < offer.freeMaxXP && offer.premiumMinXP < offer.premiumMaxXP);
        // A card below the start of its level would need hundreds of matches for the next one.
        for (const auto& [quality, lowest] : {std::pair{offer.freeQuality, offer.freeMinXP},
                                              {offer.premiumQuality, offer.premiumMinXP},
                                              {offer.featureQuality, offer.premiumMinXP}})
            EXPECT_GE(lowest, levels.GetBaseAbsXPForLevel(quality, levels.GetAbsLevelFromAbsXP(quality, lowest))) << int(quality);
        EXPECT_EQ(DailyMissionsMasterList::Instance().GetThreeRandomMissionsForLevel(level).size(), 3u);
        int earned = 0;
        // Adds up the experience of all challenges open at this level; together they must suffice
        // for the step to the next.
        for (const auto& challenge : ChallengesMasterList::Instance().GetChallengesForLevel(level)) earned += challenge->xp;
        EXPECT_GE(earned, row.RequiredRelativeXP) << "challenges do not carry the user to the next level";
    }
    EXPECT_GT(GameConstants::energyDrinksChargeTime, 0);
    EXPECT_GT(GameConstants::recoverFullStaminaInSeconds, 0);
    EXPECT_EQ(GameConstants::repeatedXPBonusDict.size(), 5u);
    EXPECT_TRUE(EmblemsMasterList::Instance().GetEntryById(GameConstants::defaultEmblem));
}

TEST_F(CatalogContentTest, PartsThatAreWonHaveTheirOwnNumberAndPicture) {
    // Checks one table of parts: the pictures, the range of the numbers and that none is used
    // twice. With gapless set, the numbers must also run from 1 without a hole.
    const auto numbered = [](const auto& rows, bool gapless, auto hasPicture) {
        std::set<int> numbers;
        for (const auto& row : rows) {
            EXPECT_TRUE(hasPicture(*row)) << row->Id;
            EXPECT_LE(row->Index, 63) << row->Id;
            // Number 0 may be shared by several rows, but each of them has to be there from the
            // start; it is not entered in the set.
            if (row->Index == 0) {
                EXPECT_TRUE(row->Default) << row->Id;   // packs would stick at it for ever
            } else EXPECT_TRUE(numbers.insert(row->Index).second) << row->Id;
        }
        if (gapless) {
            // Distinct numbers from 1 upwards have no gap exactly when the largest equals their
            // count: 1, 2, 4 has a largest of 4 but a count of 3.
            EXPECT_EQ(*numbers.rbegin(), static_cast<int>(numbers.size()));
        }
    };
    const auto picture = [](std::string folder) {
        // The folder is captured by copy, because the returned function outlives the parameter.
        return [folder](const auto& row) { return Resources::Exists("Emblems/" + folder + "/" + row.AssetName, ".png"); };
    };
    numbered(EmblemShapesMasterList::Instance().Entries(), false, picture("Shapes"));
    numbered(EmblemPatternsMasterList::Instance().Entries(), false, picture("Patterns"));
    numbered(EmblemLabelsMasterList::Instance().Entries(), false, picture("Labels"));
    numbered(EmblemDecorationsMasterList::Instance().Entries(), false, picture("Decorations"));
    // A ball needs four things: a model found by its number, and a description and two prize
    // pictures found by its id. Ball 3 has the model Ball03.glb.
    numbered(BallMasterList::Instance().Entries(), true, [](const BallEntry& ball) {
        return Resources::Exists(Format("Models/Balls/Ball{0:00}", ball.Index), ".glb") && Resources::Exists("Balls/" + ball.Id, ".xml") &&
               Resources::Load<engine::Sprite>("Sprites/Prizes/" + ball.Id) &&
               Resources::Load<engine::Sprite>("Sprites/Prizes/" + ball.Id + "Big");
    });
    // Field shirts go to index 0 and keepers' shirts to 1. The loop below uses a bool as the
    // index, so the values of the enum have to agree with it.
    std::vector<std::shared_ptr<ShirtPatternEntry>> shirts[2];
    for (const auto& pattern : ShirtPatternMasterList::Instance().Entries())
        shirts[static_cast<int>(pattern->shirtPatternType)].push_back(pattern);
    for (const bool keeper : {false, true})
        numbered(shirts[keeper], true, [&](const ShirtPatternEntry& pattern) { return HasShirt(pattern.Index - 1, keeper); });
    for (const char* id : {"shape3", "shape8"}) EXPECT_TRUE(EmblemShapesMasterList::Instance().GetEntryById(id)) << id;
    for (const char* id : {"pattern3", "pattern11"}) EXPECT_TRUE(EmblemPatternsMasterList::Instance().GetEntryById(id)) << id;
    EXPECT_TRUE(EmblemLabelsMasterList::Instance().GetEntryById("labelHorizontalC") &&
                EmblemDecorationsMasterList::Instance().GetEntryById("decoration1"));
}

TEST_F(CatalogContentTest, WhateverATableShowsHasItsPicture) {
    // The identity parts have to be registered before the template that contains the icon factory
    // is cloned.
    RegisterIdentity();
    auto& icons = *Clone(*Resources::Load<Template>("Managers/Pictures")).Get<IconFactory>();
    // The second argument is a pointer to a member, so one check serves tables that keep the
    // icon's name in different columns. An empty name means that no picture is shown.
    const auto expectIcons = [&icons](const auto& table, auto name) {
        for (const auto& row : table.Entries()) {
            const std::string& icon = (*row).*name;
            EXPECT_TRUE(icon.empty() || icons.GetIcon(icon)) << table.MasterListId() << ".json, " << row->Id << ": no picture " << icon;
        }
    };
    expectIcons(ShopMasterList::Instance(), &ShopEntry::Icon);
    expectIcons(EventsMasterList::Instance(), &EventsEntry::iconName);
    expectIcons(MiniGamesMasterList::Instance(), &MiniGamesEntry::image);
    expectIcons(TournamentMasterList::Instance(), &TournamentEntry::CupIcon);
    expectIcons(TipsMasterList::Instance(), &TipsEntry::icon);
    // Banners are looked up by a function of their own and not by the factory, so they get a
    // separate check.
    for (const auto& event : EventsMasterList::Instance().Entries())
        EXPECT_TRUE(event->bannerName.empty() || EventBanner(event->bannerName))
            << "events.json, " << event->Id << ": no picture Icons/Events/" << event->bannerName;
}

TEST_F(CatalogContentTest, TenFairHitsWinAGameOfTargets) {   // there is hardly time for more
    for (const auto& game : MiniGamesMasterList::Instance().Entries())
        if (game->miniGameType == MiniGameType::KickToTargets) {
            // Ten hits at the average score have to beat the mark: with 50 to 100 points per hit
            // that is 10 * 150 / 2 = 750, and the star must cost less.
            EXPECT_LT(game->starScore, 10 * (game->minScorePerHit + game->maxScorePerHit) / 2) << game->Id;
        }
}

TEST_F(CatalogContentTest, PacksGiftsAndOffersHoldWhatExists) {
    auto& packs = BoosterPacksMasterList::Instance();
    // The seven kinds of pack are asked for by number, so the enum values from 1 to 7 each need a
    // row.
    for (int type = 1; type <= 7; ++type) {
        const auto pack = packs.GetEntryByType(static_cast<BoosterPackType>(type));
        ASSERT_TRUE(pack) << type;
        EXPECT_NEAR(pack->commonChances + pack->rareChances + pack->epicChances + pack->legendaryChances, 1, 1e-5) << pack->Id;
        // The guaranteed cards of all qualities must fit even into the pack with the fewest
        // players.
        EXPECT_LE(pack->minCommon + pack->minRare + pack->minEpic + pack->minLegendary, pack->minPlayerCards) << pack->Id;
        // At least one card of a pack is left for something other than a player.
        EXPECT_LT(pack->maxPlayerCards, pack->cardCount) << pack->Id;
        // at() throws when a quality has a lower bound but no upper one, so both maps must name
        // the same qualities.
        for (const auto& [quality, lowest] : pack->minAbsXP) EXPECT_LT(lowest, pack->maxAbsXP.at(quality)) << pack->Id;
    }
    // The chances of a bag are whole percentages and are compared exactly, unlike the fractions of
    // the packs above.
    for (const auto& bag : PackBagsMasterList::Instance().Entries()) EXPECT_EQ(bag->GetBoosterTotalProbs(), 100) << bag->Id;
    for (const auto& article : ShopMasterList::Instance().Entries()) {
        EXPECT_GT(article->Price, 0) << article->Id;
        if (article->ShopCategory == ShopCategory::BOOSTER_PACK) {
            EXPECT_TRUE(packs.GetEntryById(article->Reward)) << article->Id;
        }
    }
    const auto starter = PacksOffersMasterList::Instance().GetEntryByPackType(PackOfferType::STARTER_PACK);
    ASSERT_TRUE(starter);
    EXPECT_TRUE(players.GetEntryById(starter->playerId) && BallMasterList::Instance().GetEntryById(starter->ballId));

    // Just players and balls refer to a row in another table. With the other types the text is no
    // id to look up, and they pass.
    const auto isThere = [this](PrizeItemType type, const std::string& id) {
        return type == PrizeItemType::PLAYER ? players.GetEntryById(id) != nullptr
                                             : type != PrizeItemType::BALL || BallMasterList::Instance().GetEntryById(id) != nullptr;
    };
    for (const auto& event : EventsMasterList::Instance().Entries()) {
        // An event without a title is a hidden one and may last no time.
        const bool isHidden = event->title.empty();
        EXPECT_TRUE(isHidden || event->durationInSecs > 0) << event->Id << " is over before it begins";
        EXPECT_TRUE(event->entryFee1 >= 0 && event->entryFeeN >= 0) << event->Id;
        EXPECT_TRUE(isThere(event->rewardType1, event->rewardAmountOrId1) && isThere(event->rewardType2, event->rewardAmountOrId2))
            << event->Id;
        // Event data that cannot be read falls back to a default definition. Binding the loop to a
        // member of that temporary keeps the whole of it alive until the loop ends.
        for (const EventMilestone& step : EventDataDefinition::FromText(event->eventData).value_or(EventDataDefinition()).steps)
            EXPECT_TRUE(isThere(step.rewardType, step.rewardAmount)) << event->Id << ": " << step.rewardAmount;
    }

    auto& days = DailyRewardsMasterList::Instance();
    std::set<int> calendars;
    for (const auto& day : days.Entries()) {
        calendars.insert(day->calendarId);
        // This compares positions in the enum: a type added after XP_BOOST is refused until the
        // limit here is moved.
        EXPECT_TRUE(day->rewardType <= PrizeItemType::XP_BOOST) << day->Id << ": its tile has no picture";
        if (day->rewardType == PrizeItemType::BALL) {
            EXPECT_TRUE(BallMasterList::Instance().GetEntryById(day->prizeId)) << day->Id;
        }
    }
    // With a single calendar there would be no other to change to, which is what the draw below
    // asks for.
    EXPECT_GE(calendars.size(), 2u);
    for (const int calendar : calendars) {
        const auto rewards = days.GetRewardsForCalendar(calendar);
        ASSERT_GE(rewards.size(), static_cast<std::size_t>(GameConstants::maxRewardsNumber));
        // Rewards are numbered from 0 within their calendar and must come in that order, without
        // gaps or repeats.
        for (std::size_t i = 0; i < rewards.size(); ++i) EXPECT_EQ(rewards[i]->rewardIndex, static_cast<int>(i));
        // The draw is random, so it is repeated to make a wrong result likely to show.
        for (int i = 0; i < 20; ++i) EXPECT_NE(days.GetRandomCalendar(calendar), calendar);
    }
    const auto& injuries = InjuriesMasterList::Instance().Entries();
    // Unlike the rewards above, injuries are numbered from 1.
    for (std::size_t i = 0; i < injuries.size(); ++i) EXPECT_EQ(injuries[i]->index, static_cast<int>(i + 1));
    // The chances are running sums, so the last row has to arrive at 1.
    EXPECT_NEAR(injuries.back()->chanceAccum, 1, 1e-5);
}

// Not even a club in which everybody has reached his highest level, or one that sells whom it finds.
TEST_F(CatalogContentTest, NoPackForCoinsPaysForItself) {
    std::array<int, 5> worth{};   // of players by quality
    // Each player overwrites the figure of his quality, so the last one in the table stands for
    // all of them.
    for (const auto& row : players.Entries())
        worth[static_cast<std::size_t>(row->playerQuality)] = GetDoublesWorth(PlayerDataProps(row->Id, row->appearanceId));
    // The same pack is on offer in many weeks; the set keeps each pair of type and price once, so
    // the long simulation is not repeated.
    std::set<std::pair<PrizeItemType, int>> sold;
    for (const auto& offer : WeeklyOffersMasterList::Instance().Entries())
        if (offer->CurrencyType == CurrencyType::SOFT_CASH && RewardsDataManager::IsBoosterPack(offer->RewardType))
            sold.emplace(offer->RewardType, offer->Price);
    // Without this the test would pass with nothing checked once no pack was sold for coins.
    ASSERT_FALSE(sold.empty());
    for (const auto& [type, price] : sold) {
        // What a pack holds is random, so its worth is judged by the average of many.
        constexpr int kPacks = 2000;
        std::int64_t coins = 0;
        for (int i = 0; i < kPacks; ++i) {
            const auto pack = BoosterPackProbability::GetDroppables(RewardsDataManager::ConvertPrizeItemTypeToBoosterPackType(type), 0);
            // Counts the coins in the pack and the price of every card as a double, which is the
            // most favourable case for the buyer.
            coins += pack->totalSoftCurrency + pack->totalCommon * worth[0] + pack->totalRare * worth[1] + pack->totalEpic * worth[2] +
                     pack->totalLegendary * worth[3];
        }
        // The division drops the fraction: at a price of 1,000, an average of 999.9 counts as 999
        // and passes, one of 1,000 fails.
        EXPECT_LT(coins / kPacks, price) << EnumName(type);
    }
}

TEST_F(CatalogContentTest, EveryDayHasOffersThatNobodyCanTradeForAProfit) {
    // Players are looked up by id; for other rewards the type itself has to lie between NONE and
    // XP_CAN_3 in the order of the enum.
    const auto exists = [&](PrizeItemType type, const std::string& id) {
        return type == PrizeItemType::PLAYER ? players.GetEntryById(id) != nullptr
                                             : type != PrizeItemType::NONE && type <= PrizeItemType::XP_CAN_3;
    };
    // The best rate at which a gem can be turned into coins. It starts with the fixed exchange and
    // is raised by any better article: 1,000 coins for 10 gems would be 100 per gem.
    float coinsForAGem = static_cast<float>(GameConstantsMasterList::Instance().GetInt32("GemsToSkullies", 0));
    for (const auto& article : ShopMasterList::Instance().Entries())
        if (article->ShopCategory == ShopCategory::COINS)
            coinsForAGem = std::max(coinsForAGem, std::stof(article->Reward) / static_cast<float>(article->Price));

    DateTime last = DateTime::Min();
    // Both totals run through the whole table: a row with offer 0 opens a week, and the rows after
    // it belong to that week until the next such row.
    int week = 0, gemsAnyTime = 0;
    for (const auto& offer : WeeklyOffersMasterList::Instance().Entries()) {
        SCOPED_TRACE(offer->Id);
        if (offer->OfferId == 0) {
            EXPECT_EQ(offer->WeekId, ++week);
            // Checked when a new week opens: at the start of week 3, exactly two unlimited offers
            // of gems must have gone by, one for each week before.
            EXPECT_EQ(gemsAnyTime, week - 1) << "who lacks gems is sent to a week that sells them";
            EXPECT_TRUE(offer->StartDate < offer->EndDate);
            if (week > 1) {
                // A week may start one second after the last one ended at the latest, so no day is
                // left without offers.
                EXPECT_LE((offer->StartDate - last).TotalSeconds(), 1);
            }
            last = offer->EndDate;
            // The opening row carries the dates and has no price or reward to check.
            continue;
        }
        EXPECT_EQ(offer->WeekId, week);
        EXPECT_TRUE(offer->Price > 0 && offer->Amount > 0 && exists(offer->RewardType, offer->RewardId));
        if (offer->RewardType != PrizeItemType::GEMS) continue;
        gemsAnyTime += offer->Unlimited;
        EXPECT_EQ(offer->CurrencyType, CurrencyType::SOFT_CASH);
        // A gem has to cost more coins than it can bring in, or buying and exchanging in turn
        // would create coins without end. At a best rate of 100, ten gems must cost more than
        // 1,000 coins.
        EXPECT_GT(static_cast<float>(offer->Price) / static_cast<float>(offer->Amount), coinsForAGem);
        EXPECT_EQ(offer->RewardId, std::to_string(offer->Amount)) << "the shop shows the id";
    }
    EXPECT_GT(week, 4 * 52);

    const auto& moments = TimeLimitedOffersMasterList::Instance().Entries();
    ASSERT_GT(moments.size(), 4u * 52);
    // The last row is left out because it is compared as the successor of the one before and has a
    // type of its own. It closes the list without a reward.
    for (std::size_t i = 0; i + 1 < moments.size(); ++i) {
        EXPECT_EQ(moments[i]->RewardType, TimeLimitedRewardType::PLAYER);
        EXPECT_TRUE(exists(PrizeItemType::PLAYER, moments[i]->RewardId) && moments[i]->Price > 0) << moments[i]->Id;
        EXPECT_LT(moments[i]->StartDate, moments[i + 1]->StartDate) << moments[i]->Id;
    }
    EXPECT_EQ(moments.back()->RewardType, TimeLimitedRewardType::EMPTY);
}

// The lessons of the pitch go on when a dialog ends under the name it was started by.
TEST_F(CatalogContentTest, TheCoachEndsWhatHeBegins) {
    const auto& lines = DialogsMasterList::Instance().Entries();
    for (const char* name :
         {"tutorialMovement0",    "tutorialMovement1",   "tutorialMovement2",   "tutorialMovement3",     "tutorialMovementInsist1",
          "tutorialPasses0",      "tutorialPasses1",     "tutorialPasses2",     "tutorialPassesInsist0", "tutorialPassesInsist1",
          "tutorialShoot0",       "tutorialShoot1",      "tutorialShoot2",      "tutorialShootRetry",    "tutorialShootInsist0",
          "tutorialShootInsist1", "tutorialDefense0",    "tutorialDefense1",    "tutorialDefenseRetry",  "tutorialDefenseInsist",
          "tutorialFinalMatch0",  "tutorialFinalMatch1", "tutorialFinalMatch2", "tutorialFinalMatch3"}) {
        SCOPED_TRACE(name);
        // A dialog starts with the line whose id is its name followed by _1; the rest is found by
        // position, not by id.
        auto line = std::ranges::find(lines, std::string(name) + "_1", [](const auto& one) { return one->Id; });
        ASSERT_NE(line, lines.end());
        // Follows the rows of the table until one ends the dialog. Its lines must therefore stand
        // together and in order, and a missing end would run into the next dialog or past the last
        // row.
        for (bool ends = false; !ends; ++line) {
            ASSERT_NE(line, lines.end());
            // The name is what stands before the first underscore, so a stray line of another
            // dialog is noticed here.
            EXPECT_EQ((*line)->Id.substr(0, (*line)->Id.find('_')), name);
            EXPECT_FALSE((*line)->skippable || (*line)->rewardType != PrizeItemType::NONE);
            ends = (*line)->endDialog;
        }
    }
}

TEST_F(CatalogContentTest, CoachesKnowWhatTheyAreAskedToExplain) {
    for (const char* id : {"KickBalls_1_1", "KickToTargets_1_1", "MatchSubstitutions"}) {
        // The line and its text live in different places: the table holds the entry and the
        // localization the words, and both are needed.
        EXPECT_TRUE(DialogsMasterList::Instance().GetEntryById(id)) << id;
        EXPECT_FALSE(NorlUILocalization::Instance().GetText("Dialogs", id, "").empty()) << id;
    }
}
