#pragma once

namespace korvanta {

class TeamData;

// A plain kit that rivals wear against a club in their own colours. It has the look's colours.
struct ChangeKit {
    const char *id, *shirt, *keeperShirt;
};
inline constexpr ChangeKit kDarkKit{"change_dark", "night", "sun"}, kLightKit{"change_light", "paper", "sky"};

void Wear(TeamData& team, const ChangeKit& kit);
// The club keeps its kit; rivals who look like it change theirs.
void DressApart(const TeamData& club, TeamData& rivals);

}   // namespace korvanta
