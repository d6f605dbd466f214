#include "game/match/hud/replay_ui.h"

#include "engine/base/seam.h"

namespace korvanta {

void ReplayUI::Describe(Fields<ReplayUI>&) {}
void ReplayUI::HideAll() { SEAM("ReplayUI.HideAll"); }
void ReplayUI::ShowBasic() { SEAM("ReplayUI.ShowBasic"); }
void ReplayUI::ShowControls() { SEAM("ReplayUI.ShowControls"); }

}   // namespace korvanta
