/*
 * Composes a player's texture in memory from the bare body up, without reading what a displayed
 * player wears. It works in two stages: the CreateTeamPlayerShirt methods lay a tinted shirt and a
 * crest on the body, and BuildPlayerTexture takes a copy of that and has Dress add hair, skin,
 * clothes and the number. The copy lets one shirt texture serve several players. A part that
 * cannot be loaded is logged and skipped, so a texture still comes out.
 */
#include <string>

#include "engine/base/log.h"
#include "game/core/math_utils.h"
#include "game/data/catalog/project_config_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_kit.h"
#include "game/identity/crests/emblem_cache.h"
#include "game/identity/icon_factory.h"
#include "game/identity/kits/shirt_number_info.h"
#include "game/identity/players/player_appearance.h"
#include "game/identity/players/player_assets_loader.h"
#include "game/identity/players/player_factory.h"
#include "game/identity/texture_util.h"
#include "game/squad/cards/team_data.h"

// One texture for all that a player wears and is: parts in white and grey, tinted and pasted into their places.
namespace korvanta {

namespace {

using Config = ProjectConfigConstants;
using TexturePtr = PlayerFactory::TexturePtr;
// Side in pixels of the blank picture that is painted on when the body's own texture cannot be
// loaded.
constexpr int kBodySize = 512;

// as_const picks the read-only overload of Pixels, so loaded assets, which other players use too,
// cannot be changed through it. The texture must not be null.
const Picture& PixelsOf(const TexturePtr& texture) { return std::as_const(*texture).Pixels(); }

// A missing part leaves what the texture shows there already.
bool IsThere(const TexturePtr& part, std::string_view name) {
    if (!part) Log::Warning("A player goes without the texture {0}, which is missing", name);
    return part != nullptr;
}

Picture BareBody() {
    const auto body = PlayerAssetsLoader::Instance()->LoadPlayerTexture();
    // Both branches give a Picture by value, so callers paint on a copy and the loaded body stays
    // bare for the next player.
    return IsThere(body, "Player") ? PixelsOf(body) : Picture(kBodySize, kBodySize, {});
}

Picture InShirt(int pattern, int color1, int color2, bool isGoalKeeper) {
    Picture body = BareBody();
    const auto shirt = PlayerAssetsLoader::Instance()->LoadShirtTexture(pattern, isGoalKeeper);
    // The name is made for the warning alone: pattern 7 of a keeper reads Shirt07-gk. Without the
    // shirt the bare body is returned.
    if (IsThere(shirt, Format("Shirt{0:00}{1}", pattern, isGoalKeeper ? "-gk" : "")))
        TextureUtil::Paste(TextureUtil::Tinted(PixelsOf(shirt), ColorEx::ConvertFromInt(color1), ColorEx::ConvertFromInt(color2)), body,
                           Config::SHIRT_SECTION_X, Config::SHIRT_SECTION_Y);
    return body;
}

// Asks the emblem cache first and then the icons, where the id 12 is looked up as 12_small. Null
// means that neither has it, and SetEmblem then leaves the shirt without a crest.
TexturePtr SmallCrest(const std::string& emblemId) {
    if (EmblemCache::IsAvailable())
        if (auto crest = EmblemCache::Instance()->GetSmallEmblemTexture(emblemId)) return crest;
    const auto icon = Ask(&IconFactory::GetIcon, emblemId + "_small");
    return icon ? icon->texture : nullptr;
}

}   // namespace

// Indexed by the digit itself. In the texture 0 comes first and then 9 down to 1, strip after
// strip: 9 starts at 34 and is 30 high, so 8 starts at 64. The digits lie on their sides, which is
// why they share the width 53 while the heights differ, from 18 for 1 to 33 for 0.
const Area ShirtNumberInfo::rectValues[10] = {{0, 1, 53, 33},   {0, 282, 53, 18}, {0, 251, 53, 31}, {0, 220, 53, 31}, {0, 189, 53, 31},
                                              {0, 157, 53, 32}, {0, 127, 53, 30}, {0, 96, 53, 31},  {0, 64, 53, 32},  {0, 34, 53, 30}};

void ShirtNumberInfo::Draw(std::string_view number, const Picture& digits, Picture& body) {
    std::vector<Area> rects;
    float height = 0;
    // Two characters at most are looked at, so a longer text is cut: 123 would be drawn as 12.
    for (const char digit : number.substr(0, 2)) {
        if (digit < '0' || digit > '9') break;
        rects.push_back(rectValues[digit - '0']);
        height += rects.back().height;
    }
    // Fewer areas than characters means that the loop met something other than a digit. 7a gives
    // one area for two characters and is refused, while 7 gives one for one and is drawn. An empty
    // text is refused as well.
    if (rects.empty() || rects.size() < std::min<std::size_t>(number.size(), 2)) {
        Log::Warning("\"{0}\" is no shirt number", number);
        return;
    }
    const Area& place = Config::SHIRT_AREA;
    // Centres the digits along y. The number 10 is 18 + 33 = 51 high, so in a place 101 high it
    // would start 25 pixels in.
    TextureUtil::BlendStacked(digits, body, ToInt(place.x), ToInt(place.y + (place.height - height) * 0.5f), rects);
}

// --- the team's shirt ---

TexturePtr PlayerFactory::CreateTeamPlayerShirt(const TeamData& teamData, bool isGoalKeeper) const {
    auto shirt =
        std::make_shared<Texture>(isGoalKeeper ? InShirt(teamData.gkShirtPattern, teamData.gkShirtColor1, teamData.gkShirtColor2, true)
                                               : InShirt(teamData.shirtPattern, teamData.shirtColor1, teamData.shirtColor2, false));
    // The team's id stands in for a missing emblem id, so the shirt stays plain only when both are
    // empty.
    if (teamData.emblemId.empty() && teamData.teamId.empty()) {
        Log::Info("teamData.emblem is null or empty. Will not paste emblem on shirt");
        return shirt;
    }
    return SetEmblem(SmallCrest(teamData.emblemId.empty() ? teamData.teamId : teamData.emblemId), shirt, teamData.emblemAlignment);
}

TexturePtr PlayerFactory::CreateTeamPlayerShirtFromPlayerData(const PlayerAppearance& playerDef) const {
    auto shirt =
        std::make_shared<Texture>(InShirt(playerDef.shirtPattern, playerDef.shirtColor1, playerDef.shirtColor2, playerDef.isGoalKeeper));
    const auto& user = UserDataManager::Instance();
    // The colours come from the player, but the crest and its alignment from the user who is
    // logged in. If one of these is lacking, the shirt is returned without a crest.
    if (!EmblemCache::IsAvailable() || !user.UserDataInfo() || !user.UserDataTeamKit()) return shirt;
    return SetEmblem(EmblemCache::Instance()->GetSmallEmblemTexture(std::to_string(user.UserDataInfo()->userId)), shirt,
                     user.UserDataTeamKit()->emblemAlignment);
}

TexturePtr PlayerFactory::SetEmblem(const TexturePtr& emblemTex, const TexturePtr& playerTex, EmblemAlignment alignment) {
    // Gives back the same texture, not a copy, when there is no crest to add.
    if (!emblemTex || alignment == EmblemAlignment::None) return playerTex;
    const auto at = [&](int x, int y) { return TextureUtil::BlitAlphaBlend(emblemTex, playerTex, x, y, true); };
    // The shirt lies on its side in the texture, like the digits: left and right differ in y, 224
    // against 178, and share x. None has returned above, so the default is for the alignments that
    // remain.
    switch (alignment) {
        case EmblemAlignment::Left: return at(108, 224);
        case EmblemAlignment::Right: return at(108, 178);
        default: return at(88, 204);
    }
}

// --- the rest of the body ---

static void Dress(Picture& body, const PlayerAppearance& look) {
    const auto& assets = *PlayerAssetsLoader::Instance();
    const auto wear = [&body](const TexturePtr& part, std::string_view name, int color, int x, int y) {
        if (IsThere(part, name)) TextureUtil::Paste(TextureUtil::Tinted(PixelsOf(part), ColorEx::ConvertFromInt(color)), body, x, y);
    };
    // A number below 1 means that nothing is worn. It is skipped before the load, so it causes no
    // warning about a missing texture.
    const auto wearNumbered = [&wear](const char* folder, const char* name, int number, int color, int x, int y) {
        if (number >= 1)
            wear(PlayerAssetsLoader::LoadNumberedAsset<Texture>(folder, name, number), Format("{0}{1:00}", name, number), color, x, y);
    };
    wearNumbered(Config::HAIR_TEXTURES_PATH, "Hair", look.hairNum, look.hairColor, Config::HAIR_SECTION_X, Config::HAIR_SECTION_Y);
    // A beard number may be set for a woman too; it is ignored here.
    if (!look.isFemale)
        wearNumbered(Config::BEARD_TEXTURES_PATH, "Beard", look.beardNum, look.beardColor, Config::BEARD_SECTION_X,
                     Config::BEARD_SECTION_Y);
    wear(assets.HeadTexture, "Head", look.skinColor, Config::HEAD_SECTION_X, Config::HEAD_SECTION_Y);
    wear(assets.ArmsTexture, "ArmsLegs", look.skinColor, Config::ARMS_SECTION_X, Config::ARMS_SECTION_Y);
    wear(assets.ShortsTexture, "Shorts", look.shortsColor, Config::SHORTS_SECTION_X, Config::SHORTS_SECTION_Y);
    wear(assets.SocksTexture, "Socks", look.socksColor, Config::SOCKS_SECTION_X, Config::SOCKS_SECTION_Y);
    wear(assets.ShoesTexture, "Shoes", look.shoesColor, Config::SHOES_SECTION_X, Config::SHOES_SECTION_Y);
    wear(assets.EyebrowsTexture, "Eyebrows", look.eyebrowsColor, Config::EYEBROWS_SECTION_X, Config::EYEBROWS_SECTION_Y);
    // Blended, where wear would paste, so clear pixels of the eye texture leave what was painted
    // before.
    if (IsThere(assets.EyeTexture, "Eye"))
        TextureUtil::Blend(TextureUtil::Tinted(PixelsOf(assets.EyeTexture), ColorEx::ConvertFromInt(look.eyeColor)), body,
                           Config::EYES_SECTION_X, Config::EYES_SECTION_Y);
    // Who only stands in for a keeper has bare hands.
    wear(assets.GlovesTexture, "Gloves01", look.isGoalKeeper ? look.glovesColor : look.skinColor, Config::GLOVES_SECTION_X,
         Config::GLOVES_SECTION_Y);
    wearNumbered(Config::ATTACH_TEXTURES_PATH, "Attach", look.attachNum, look.attachColor, Config::ATTACH_SECTION_X,
                 Config::ATTACH_SECTION_Y);

    // Tested before the number becomes text, because Draw reads two characters at most and would
    // turn 123 into 12 without a warning.
    if (look.playerNum < 0 || look.playerNum > 99) Log::Warning("{0} has no number: {1} does not fit on a shirt", look.pid, look.playerNum);
    else if (IsThere(assets.ShirtNumbersTex, "ShirtNumbers"))
        ShirtNumberInfo::Draw(std::to_string(look.playerNum), PixelsOf(assets.ShirtNumbersTex), body);
}

TexturePtr PlayerFactory::BuildPlayerTexture(const PlayerAppearance& playerDef, const TexturePtr& playerShirt) const {
    // Copied, so the shirt texture passed in stays free of this player's skin, hair and number.
    // Without a shirt he is built on the bare body.
    Picture body = playerShirt ? PixelsOf(playerShirt) : BareBody();
    // Has to come before the loop that sets every fourth byte, the alpha, to 255, so that what is
    // pasted and blended here ends up solid too.
    Dress(body, playerDef);
    // Opacity has said which tint a pixel takes. A body is solid.
    for (std::size_t i = 3; i < body.pixels.size(); i += 4) body.pixels[i] = 255;
    return std::make_shared<Texture>(std::move(body));
}

}   // namespace korvanta
