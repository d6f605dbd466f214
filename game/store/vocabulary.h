#pragma once

// Words of packs, shop and top bar that other rooms need to speak of them.
namespace korvanta {

inline constexpr const char* kTopBarGuiName = "TopBarScreen";

enum class FlyingObjectTypes { SKULLIES, GEMS, ENERGY_DRINK, XP_LEVEL, BRONZE_METER, MISSION_POINT, UNSPECIFIED };

}   // namespace korvanta
