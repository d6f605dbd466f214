#pragma once
#include <map>
#include <vector>

#include "engine/base/maths.h"
#include "game/core/singleton.h"
#include "game/match/vocabulary.h"

namespace korvanta {

class PlayerLogic;

// A grid over the pitch that shows makers who stands where.
class FieldGrid final : public SceneSingleton<FieldGrid> {
public:
    static void Describe(Fields<FieldGrid>& f);
    void OnCreate() override;

    void UpdatePosition(PlayerLogic& player);
    void Clear();
    PlayerLogic* At(int col, int row) const;
    int Cols() const { return cols; }
    int Rows() const { return rows; }

    float gridSize = 1;   // metres

private:
    std::size_t Index(int col, int row) const { return static_cast<std::size_t>(row * cols + col); }
    std::vector<Ref<PlayerLogic>> grid;
    std::map<const PlayerLogic*, std::size_t> playerPos;
    int cols = 0, rows = 0;
    Vec3 originPoint{0};
};

// Centres of a coarse division of the pitch. For each side row 0 lies at its own goal and column 0 at its left.
class FieldSectors {
public:
    static constexpr int Cols = 7, Rows = 8;
    static Vec3 GetSectorPos(TeamSide ts, int col, int row);
};

}   // namespace korvanta
