#pragma once
#include <cstdint>

namespace korvanta {

class TeamData;

// A plain kit that rivals wear against a club that looks like them. Its shirts have one picture for each colour.
inline constexpr const char* kPlainKit = "plain";

void WearPlain(TeamData& team, std::int32_t shirt, std::int32_t keeperShirt);
// The club keeps its kit; rivals who look like it change theirs, and keep a colour of their own where they can.
void DressApart(const TeamData& club, TeamData& rivals);

}   // namespace korvanta
