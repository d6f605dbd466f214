#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/render/texture.h"
#include "game/core/singleton.h"

namespace korvanta {

// The pictures of players that came with the game, by the id of their look. Kept until a match needs the room.
class PlayersResourcesManager final : public Singleton<PlayersResourcesManager> {
public:
    static constexpr std::string_view PORTRAITS_DIR = "PlayerPortraits/", PORTRAITS_PREFIX = "portrait_";
    static constexpr std::string_view CARDS_DIR = "PlayerCards/", CARDS_PREFIX = "card_";

    // Null when there is none
    std::shared_ptr<Sprite> GetPortrait(const std::string& playerId) {
        return Load(playerPortraits, PORTRAITS_DIR, PORTRAITS_PREFIX, playerId);
    }
    std::shared_ptr<Sprite> GetCard(const std::string& playerId) { return Load(playerCards, CARDS_DIR, CARDS_PREFIX, playerId); }
    void UnloadAllPortraits() { Unload(playerPortraits); }
    void UnloadAllCards() { Unload(playerCards); }

private:
    using Sprites = std::unordered_map<std::string, std::shared_ptr<Sprite>>;
    static std::shared_ptr<Sprite> Load(Sprites& loaded, std::string_view folder, std::string_view prefix, const std::string& id);
    static void Unload(Sprites& loaded);
    Sprites playerPortraits, playerCards;
};

}   // namespace korvanta
