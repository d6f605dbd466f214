#include "game/match/players/player_ui.h"

#include "engine/base/seam.h"

namespace korvanta {

void PlayerUI::Describe(Fields<PlayerUI>&) {}

void PlayerUI::OnStart() { SEAM("shows ring, name, stars, stamina and ball cursor"); }

void PlayerUI::OnFrame() {}

}   // namespace korvanta
