#pragma once
#include <memory>
#include <string>

#include "engine/render/texture.h"
#include "game/core/singleton.h"

namespace korvanta {

// Every small picture by its name: icons, portraits, crests.
class IconFactory final : public SceneSingleton<IconFactory> {
public:
    std::shared_ptr<Sprite> GetIcon(const std::string& name);   // null when there is none
};

}   // namespace korvanta
