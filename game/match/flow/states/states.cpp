/*
 * Helpers shared by the match states: one writes a whole notice to the blackboard, the other turns
 * fractions of a goal mouth into a point.
 */
#include "game/match/flow/states/states.h"

#include "engine/graph/blackboard.h"
#include "game/match/flow/match_manager.h"
#include "game/match/world/field.h"

namespace korvanta {

void SetNotice(Blackboard& board, const std::string& title) {
    using Ids = SMBlackBoardIds;
    board.Set(Ids::notificationTitle, title);
    board.Set(Ids::notificationTitleColor, Color{1, 1, 1, 1});
    board.Set(Ids::notificationSubTitle, std::string());
}

Vec3 InGoalOfRivals(TeamSide shooters, float aside, float height) {
    const Field& field = *Field::Instance();
    const float line = field.GetLength() / 2;
    // Team1 shoots towards negative z: on a length of 100 its target line is -50.
    return {-aside * field.GetGoalWidth() / 2, height * field.GetGoalHeight(), shooters == TeamSide::Team1 ? -line : line};
}

}   // namespace korvanta
