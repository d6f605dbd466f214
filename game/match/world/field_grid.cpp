/*
 * Notes which player stands in which square of the pitch, and gives the centres of the sectors.
 * OnCreate reads the size from Field, which must exist by then; UpdatePosition then moves a player
 * in both grid and playerPos.
 */
#include "game/match/world/field_grid.h"

#include <array>

#include "engine/scene/value_types.h"
#include "game/match/players/player_logic.h"
#include "game/match/world/field.h"

namespace korvanta {

void FieldGrid::Describe(Fields<FieldGrid>& f) { f("gridSize", &FieldGrid::gridSize).Range(0.1, 20); }

void FieldGrid::OnCreate() {
    SceneSingleton::OnCreate();
    const Field& field = *Field::Instance();
    cols = static_cast<int>(std::floor(field.GetWidth() / gridSize));
    rows = static_cast<int>(std::floor(field.GetLength() / gridSize));
    originPoint = {-field.GetWidth() / 2, 1, -field.GetLength() / 2};
    Clear();
}

void FieldGrid::UpdatePosition(PlayerLogic& player) {
    if (grid.empty()) return;
    const Vec3 place = player.Position() - originPoint;
    // With squares of 3 a width of 20 has 6 columns; the clamp puts the last 2 metres, and places
    // off the pitch, into the border ones.
    const int col = Clamp(static_cast<int>(std::floor(place.x / gridSize)), 0, cols - 1);
    const int row = Clamp(static_cast<int>(std::floor(place.z / gridSize)), 0, rows - 1);
    // Freed before the new cell is taken, or a player that stays in its cell would wipe itself
    // out.
    if (const auto before = playerPos.find(&player); before != playerPos.end()) grid[before->second] = nullptr;
    playerPos[&player] = Index(col, row);
    grid[Index(col, row)] = player;
}

PlayerLogic* FieldGrid::At(int col, int row) const { return grid[Index(col, row)].Get(); }

void FieldGrid::Clear() {
    playerPos.clear();
    grid.assign(static_cast<std::size_t>(cols * rows), {});
}

Vec3 FieldSectors::GetSectorPos(TeamSide ts, int col, int row) {
    // Worked out on the first call and kept, even if the field's size changes later.
    static const auto sectorPos = [] {
        std::array<std::array<Vec3, Rows>, Cols> centres;
        const Field& field = *Field::Instance();
        for (int c = 0; c < Cols; ++c)
            for (int r = 0; r < Rows; ++r)
                centres[c][r] = {(static_cast<float>(c) - (Cols - 1) / 2.0f) * field.GetWidth() / Cols, 0,
                                 (static_cast<float>(r) - (Rows - 1) / 2.0f) * field.GetLength() / Rows};
        return centres;
    }();
    // Turned round for Team1, so row 0 is at each team's own end.
    if (ts == TeamSide::Team1) {
        col = Cols - 1 - col;
        row = Rows - 1 - row;
    }
    return sectorPos.at(static_cast<std::size_t>(col)).at(static_cast<std::size_t>(row));
}

}   // namespace korvanta
