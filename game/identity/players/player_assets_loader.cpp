/*
 * Loads the textures from which a player's look is painted. Initialize fetches those that all
 * players share and keeps them in members, while shirts and other numbered parts are loaded on
 * request, under a path put together from folder, name and number.
 */
#include "game/identity/players/player_assets_loader.h"

#include "engine/base/text.h"
#include "game/data/catalog/project_config_constants.h"

namespace korvanta {

using Config = ProjectConfigConstants;

static std::shared_ptr<Texture> LoadBodyTexture(const char* name) {
    return Resources::Load<Texture>(std::string(Config::CHARACTER_TEXTURES_PATH) + name);
}

void PlayerAssetsLoader::Initialize() {
    HeadTexture = LoadBodyTexture("Head");
    ArmsTexture = LoadBodyTexture("ArmsLegs");
    EyeTexture = LoadBodyTexture("Eye");
    EyebrowsTexture = LoadBodyTexture("Eyebrows");
    ShortsTexture = LoadBodyTexture("Shorts");
    ShoesTexture = LoadBodyTexture("Shoes");
    SocksTexture = LoadBodyTexture("Socks");
    // Gloves lie in a numbered folder of their own, but only the first pair, "Gloves01", is used.
    GlovesTexture = LoadNumberedAsset<Texture>(Config::GLOVE_TEXTURES_PATH, "Gloves", 1);
    ShirtNumbersTex = LoadBodyTexture("ShirtNumbers");
}

std::string PlayerAssetsLoader::NumberedPath(std::string_view path, std::string_view assetName, int assetNumber) {
    return Format("{0}{1}{2:00}", path, assetName, assetNumber);
}

std::shared_ptr<Texture> PlayerAssetsLoader::LoadPlayerTexture() const { return LoadBodyTexture("Player"); }

std::shared_ptr<Texture> PlayerAssetsLoader::LoadShirtTexture(int number, bool isGoalKeeper) {
    // Pattern 3 is "Shirt03" for a player and "Shirt03-gk" for a keeper, each in its own folder.
    return Resources::Load<Texture>(isGoalKeeper ? NumberedPath(Config::SHIRTS_GK_TEXTURES_PATH, "Shirt", number) + "-gk"
                                                 : NumberedPath(Config::SHIRTS_TEXTURES_PATH, "Shirt", number));
}

}   // namespace korvanta
