#include "game/match/players/player_look_at.h"

#include "engine/base/seam.h"
#include "engine/scene/value_types.h"

namespace korvanta {

void PlayerLookAt::Describe(Fields<PlayerLookAt>& f) {
    f("lookAtBall", &PlayerLookAt::lookAtBall);
    f("minDistance", &PlayerLookAt::minDistance).Range(0, 2000);
}

void PlayerLookAt::OnLookAt() { SEAM("turns the head to the ball"); }

}   // namespace korvanta
