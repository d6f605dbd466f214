#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/texture.h"
#include "game/core/engine.h"
#include "game/core/singleton.h"

namespace korvanta {

// What a player's look is made of. Numbers of parts have two digits in their names at least: "Hair07".
class PlayerAssetsLoader final : public SceneSingleton<PlayerAssetsLoader> {
public:
    // The body's textures, loaded once. Null when one is missing.
    std::shared_ptr<Texture> HeadTexture, ArmsTexture, EyeTexture, EyebrowsTexture, ShortsTexture, ShoesTexture, SocksTexture,
        GlovesTexture, ShirtNumbersTex;

    std::shared_ptr<Texture> LoadPlayerTexture() const;   // the whole body without a look; nobody writes into it
    static std::shared_ptr<Texture> LoadShirtTexture(int number, bool isGoalKeeper);   // patterns count from 0

    // T is a Texture, or a Template for models.
    template <class T> static std::shared_ptr<T> LoadNumberedAsset(std::string_view path, std::string_view assetName, int assetNumber) {
        return Resources::Load<T>(NumberedPath(path, assetName, assetNumber));
    }
    // Everything in a folder by name. With nullFirst, number n stands at n and none at 0.
    template <class T> static std::vector<std::shared_ptr<T>> LoadAssetsArray(std::string_view path, bool nullFirst) {
        auto assets = Resources::LoadFolder<T>(path);
        if (nullFirst) assets.insert(assets.begin(), nullptr);
        return assets;
    }

protected:
    void Initialize() override;

private:
    static std::string NumberedPath(std::string_view path, std::string_view assetName, int assetNumber);
};

}   // namespace korvanta
