#include "game/match/players/player_logic_helper.h"

#include <algorithm>
#include <limits>

#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"

namespace korvanta {

PlayerLogic* PlayerLogicHelper::GetClosestPlayer(const PlayerLogic& playerRef, const Team& team,
                                                 std::span<const Ref<PlayerLogic>> excludeList, bool includeGoalKeeper) {
    PlayerLogic* closest = nullptr;
    float least = std::numeric_limits<float>::max();
    const auto consider = [&](PlayerLogic* player) {
        if (!player || player == &playerRef || !player->IsPlayingInField()) return;
        if (std::ranges::any_of(excludeList, [player](const Ref<PlayerLogic>& excluded) { return excluded == player; })) return;
        const float distance = glm::distance(player->Position(), playerRef.Position());
        if (distance >= least) return;
        least = distance;
        closest = player;
    };
    for (const auto& player : team.GetPlayers()) consider(player.Get());
    if (includeGoalKeeper) consider(team.GetGoalKeeper());
    return closest;
}

}   // namespace korvanta
