#include "game/identity/icon_factory.h"

#include "engine/base/seam.h"
#include "engine/scene/resources.h"

namespace korvanta {

std::shared_ptr<Sprite> IconFactory::GetIcon(const std::string& name) {
    SEAM("portraits, the sprites of its own object and the list of icon folders");
    return Resources::Load<Sprite>("Sprites/Icons/" + name);
}

}   // namespace korvanta
