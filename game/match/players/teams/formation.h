#pragma once
#include <vector>

#include "engine/base/maths.h"
#include "game/core/singleton.h"
#include "game/match/vocabulary.h"
#include "game/squad/vocabulary.h"

namespace korvanta {

enum class FormationStartingPositionType {
    KickOff = 0,
    Default = 1,
    GoalKick = 2,
    LeftCornerKick = 3,
    RightCornerKick = 4,
    FreeKick = 5,
    PenaltyKick = 6,
    DroppedBall = 7,
    LeftThrowIn = 8,
    RightThrowIn = 9
};

// A place as a side sees it: half the pitch is 1, y grows towards the goal it attacks, and rotation 0 faces that.
struct FieldPlayerPosition {
    static void Describe(Fields<FieldPlayerPosition>& f);
    Vec3 GetWorldPosition(TeamSide side) const;
    float GetWorldRotation(TeamSide side) const { return side == TeamSide::Team1 ? rotation + 180 : rotation; }

    Vec2 fieldPosition{0};
    float rotation = 0;   // degrees
};

// Where seven players stand at one kind of restart, with and without the ball.
struct FormationPlayerStartingPositions {
    static constexpr int NUMBER_OF_PLAYERS_PLUS_GK = 7, NUMBER_OF_PLAYERS_WO_GK = 6;

    static void Describe(Fields<FormationPlayerStartingPositions>& f);
    void Init() const;   // reports missing places
    const FieldPlayerPosition& GetPlayerPosition(int playerNumber, bool isAttacking) const;
    const FieldPlayerPosition& GetGoalkeeperPosition(bool isAttacking) const {
        return isAttacking ? keeperPositionWithBall : keeperPosition;
    }
    Vec3 GetDeltaDistance(TeamSide ts, int idx1, int idx2, bool isAttacking) const;   // from the second to the first

    FormationStartingPositionType startingType = FormationStartingPositionType::KickOff;
    FieldPlayerPosition keeperPosition, keeperPositionWithBall;
    std::vector<FieldPlayerPosition> playerPositions = std::vector<FieldPlayerPosition>(NUMBER_OF_PLAYERS_WO_GK);
    std::vector<FieldPlayerPosition> playerPositionsWithBall = std::vector<FieldPlayerPosition>(NUMBER_OF_PLAYERS_WO_GK);
};

struct Formation {
    static void Describe(Fields<Formation>& f);
    void Init() const;
    const FormationPlayerStartingPositions* GetStartingFormation(FormationStartingPositionType startingType) const;

    AlignmentType alignType = AlignmentType::Balanced;
    std::vector<FormationPlayerStartingPositions> startingPositions;
};

class FormationManager final : public SceneSingleton<FormationManager> {
public:
    static void Describe(Fields<FormationManager>& f);
    const Formation* GetFormation(AlignmentType at) const;

    std::vector<Formation> formations;   // one for each alignment

protected:
    void Initialize() override;
};

}   // namespace korvanta
