/*
 * Turns the places of a formation, written as a side sees them, into points on the pitch. The
 * manager finds a formation by its alignment, the formation a layout by the kind of restart, and
 * the layout a place by the player's number and whether his side has the ball. All of it is data
 * filled in through Describe and checked once when the manager initializes. World positions need
 * the Field to exist.
 */
#include "game/match/players/teams/formation.h"

#include <algorithm>

#include "engine/scene/value_types.h"
#include "game/match/world/field.h"

namespace korvanta {

void FieldPlayerPosition::Describe(Fields<FieldPlayerPosition>& f) {
    f("fieldPosition", &FieldPlayerPosition::fieldPosition);
    f("rotation", &FieldPlayerPosition::rotation);
}

Vec3 FieldPlayerPosition::GetWorldPosition(TeamSide side) const {
    const Field& field = *Field::Instance();
    // Half the pitch is 1, hence the 0.5, and the sign turns the whole picture round for Team1. On
    // a pitch 60 wide and 100 long, centred on the origin, the place (0.5, -1) is (-15, 0, 50) for
    // Team1 and (15, 0, -50) for the other side.
    const float towards = side == TeamSide::Team1 ? -0.5f : 0.5f;
    return field.Owner().Position() + Vec3(field.GetWidth() * fieldPosition.x, 0, field.GetLength() * fieldPosition.y) * towards;
}

void FormationPlayerStartingPositions::Describe(Fields<FormationPlayerStartingPositions>& f) {
    f("startingType", &FormationPlayerStartingPositions::startingType);
    f("keeperPosition", &FormationPlayerStartingPositions::keeperPosition);
    f("keeperPositionWithBall", &FormationPlayerStartingPositions::keeperPositionWithBall);
    f("playerPositions", &FormationPlayerStartingPositions::playerPositions);
    f("playerPositionsWithBall", &FormationPlayerStartingPositions::playerPositionsWithBall);
}

// Reports and changes nothing: GetPlayerPosition counts on six places in both lists.
void FormationPlayerStartingPositions::Init() const {
    if (playerPositions.size() != NUMBER_OF_PLAYERS_WO_GK)
        Log::Error("Missing player positions. playerPositions.Length: {0} NUMBER_OF_PLAYERS-1: {1}", playerPositions.size(),
                   NUMBER_OF_PLAYERS_WO_GK);
    if (playerPositionsWithBall.size() != NUMBER_OF_PLAYERS_WO_GK)
        Log::Error("Missing player with ball positions. playerPositionsWithBall.Length: {0} NUMBER_OF_PLAYERS-1: {1}",
                   playerPositionsWithBall.size(), NUMBER_OF_PLAYERS_WO_GK);
}

const FieldPlayerPosition& FormationPlayerStartingPositions::GetPlayerPosition(int playerNumber, bool isAttacking) const {
    const auto& positions = isAttacking ? playerPositionsWithBall : playerPositions;
    // Numbers outside are drawn to the nearest place: -1 gives the first, 9 gives the sixth.
    return positions.at(static_cast<std::size_t>(Clamp(playerNumber, 0, NUMBER_OF_PLAYERS_WO_GK - 1)));
}

Vec3 FormationPlayerStartingPositions::GetDeltaDistance(TeamSide ts, int idx1, int idx2, bool isAttacking) const {
    // Both places come from the same list and side, so the field's own position cancels out and
    // the way holds wherever the pitch lies.
    const Vec3 way = GetPlayerPosition(idx1, isAttacking).GetWorldPosition(ts) - GetPlayerPosition(idx2, isAttacking).GetWorldPosition(ts);
    return {way.x, 0, way.z};
}

void Formation::Describe(Fields<Formation>& f) {
    f("alignType", &Formation::alignType);
    f("startingPositions", &Formation::startingPositions);
}

void Formation::Init() const {
    for (const auto& layout : startingPositions) layout.Init();
}

const FormationPlayerStartingPositions* Formation::GetStartingFormation(FormationStartingPositionType startingType) const {
    const auto found = std::ranges::find(startingPositions, startingType, &FormationPlayerStartingPositions::startingType);
    // Points into the vector: it holds until startingPositions is changed. Null when the formation
    // has no such layout.
    return found == startingPositions.end() ? nullptr : &*found;
}

void FormationManager::Describe(Fields<FormationManager>& f) { f("formations", &FormationManager::formations); }

void FormationManager::Initialize() {
    for (const auto& formation : formations) formation.Init();
}

const Formation* FormationManager::GetFormation(AlignmentType at) const {
    const auto found = std::ranges::find(formations, at, &Formation::alignType);
    // Team keeps this pointer, so formations must not grow or shrink while a side still uses it.
    return found == formations.end() ? nullptr : &*found;
}

}   // namespace korvanta
