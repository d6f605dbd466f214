#include "game/match/players/player_mover.h"

#include "engine/base/seam.h"

namespace korvanta {

void PlayerMover::Describe(Fields<PlayerMover>&) {}

void PlayerMover::OnFrame() {}

void PlayerMover::StopMove() { movSpeed = 0, state = State::Stopped; }

}   // namespace korvanta
