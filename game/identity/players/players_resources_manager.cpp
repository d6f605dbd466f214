/*
 * Loads player pictures from the game's resources on first demand and keeps them by id until they
 * are unloaded.
 */
#include "game/identity/players/players_resources_manager.h"

#include "engine/base/text.h"

namespace korvanta {

std::shared_ptr<Sprite> PlayersResourcesManager::Load(Sprites& loaded, std::string_view folder, std::string_view prefix,
                                                      const std::string& id) {
    if (const auto found = loaded.find(id); found != loaded.end()) return found->second;
    auto sprite = Resources::Load<Sprite>(Format("{0}{1}{2}", folder, prefix, id));
    // A miss is not remembered: the next call for that id asks Resources again.
    if (sprite) loaded[id] = sprite;
    return sprite;
}

void PlayersResourcesManager::Unload(Sprites& loaded) {
    for (const auto& [id, sprite] : loaded) {
        if (sprite->texture) Resources::Forget(*sprite->texture);
        Resources::Forget(*sprite);
    }
    // Last, since the loop reaches the textures through these pointers.
    loaded.clear();
}

}   // namespace korvanta
