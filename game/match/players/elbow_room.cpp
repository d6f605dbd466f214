#include "game/match/players/elbow_room.h"

#include <array>

#include "engine/base/clock.h"
#include "engine/scene/object.h"
#include "game/match/flow/match_manager.h"
#include "game/match/players/actions/fall_down.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/player_mover.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/field.h"

namespace korvanta {

void ElbowRoom::Describe(Fields<ElbowRoom>& f) {
    f("room", &ElbowRoom::room).Range(0, 5);
    f("haste", &ElbowRoom::haste).Range(0, 60);
}

// Who lies or flies takes no place. Who lunges, stumbles or falls slides past the others.
static bool TakesPlace(const PlayerLogic& player) {
    const auto* fall = player.CurrentActionAs<PA_FallDown>();
    return player.Owner().IsActive() && !player.IsReacting() && (!fall || !fall->LiesStill());
}

// Nobody runs through a goalpost either: he slides past it on the pitch's side.
static Vec3 AwayFromPost(Vec3 place) {
    constexpr float kRoom = 0.4f;
    const Field& field = *Field::Instance();
    const Vec3 post(std::copysign(field.GetGoalWidth() / 2, place.x), 0, std::copysign(field.GetLength() / 2, place.z));
    const Vec3 gap(place.x - post.x, 0, place.z - post.z);
    const float distance = glm::length(gap);
    if (distance >= kRoom) return Vec3(0);
    return Normalized(Normalized(gap) + Vec3(0, 0, std::copysign(1.0f, -post.z))) * (kRoom - distance);
}

void ElbowRoom::OnFrame() {
    if (Clock::Delta() <= 0 || !MatchManager::IsReady() || !MatchManager::Instance()->IsControlledByPlayer()) return;
    struct Body {
        PlayerLogic* player = nullptr;
        Vec3 place{0}, push{0};
    };
    std::array<Body, 16> bodies;
    std::size_t count = 0;
    for (const Team* team : {TeamManager::Instance()->GetTeam1(), TeamManager::Instance()->GetTeam2()})
        if (team)
            team->ForAll([&](PlayerLogic& player) {
                if (count < bodies.size() && TakesPlace(player)) bodies[count++] = {&player, player.Position()};
            });
    // All see the others where they stand now, so that nobody yields more than his half.
    for (std::size_t i = 0; i < count; ++i)
        for (std::size_t k = 0; k < i; ++k) {
            const Vec3 gap = bodies[i].place - bodies[k].place;
            const float distance = glm::length(gap);
            if (distance >= room) continue;
            const Vec3 apart = distance > 0.01f ? gap / distance : Vec3(1, 0, 0);
            const Vec3 past(apart.z, 0, -apart.x);   // both to their right
            const Vec3 push = Normalized(apart + past * 0.5f) * ((room - distance) / 2);
            bodies[i].push += push;
            bodies[k].push -= push;
        }
    for (Body& body : std::span(bodies).first(count)) body.push += AwayFromPost(body.place);
    const float farthest = haste * Clock::Delta();
    for (const Body& body : std::span(bodies).first(count))
        if (body.push != Vec3(0)) body.player->GetMover().GiveWay(body.push * std::min(1.0f, farthest / glm::length(body.push)));
}

}   // namespace korvanta
