#pragma once
#include <string>
#include <string_view>

#include "engine/scene/component.h"
#include "game/core/engine.h"

namespace korvanta {

// How a player stands in menus: as his row of the catalog says, and quietly while his club's kit is being chosen.
class PlayerUIAttitude final : public Component {
public:
    static void Describe(Fields<PlayerUIAttitude>& f);
    void OnEnable() override;
    void OnFrame() override;

    void LoadAttitudeAnimation(std::string_view playerId);

private:
    void ChangeAnim();   // for developers: to the pose that they leaf to with the arrow keys

    std::string player, attitudeAnimation;
    int currentAttitude = 0;   // of kPoses
};

}   // namespace korvanta
