#include "game/match/hud/controls.h"

#include "engine/base/seam.h"

namespace korvanta {

void VirtualButtons::Describe(Fields<VirtualButtons>&) {}
void VirtualButtons::Show() { SEAM("VirtualButtons.Show"); }
void VirtualButtons::Hide() { SEAM("VirtualButtons.Hide"); }
void VirtualButtons::EnableButtons() { SEAM("VirtualButtons.EnableButtons"); }
void VirtualButtons::DisableButtons() { SEAM("VirtualButtons.DisableButtons"); }
bool VirtualButtons::IsOverButtonArea() const { return SEAM("VirtualButtons.IsOverButtonArea"), false; }

void AutoPlayUI::Describe(Fields<AutoPlayUI>&) {}
void AutoPlayUI::Show() { SEAM("AutoPlayUI.Show"); }
void AutoPlayUI::Hide() { SEAM("AutoPlayUI.Hide"); }
void AutoPlayUI::ActivateAndShow() { SEAM("AutoPlayUI.ActivateAndShow"); }
void AutoPlayUI::DeactivateAndHide() { SEAM("AutoPlayUI.DeactivateAndHide"); }

void GamepadUI::Describe(Fields<GamepadUI>&) {}
void GamepadUI::ShowAtScreenPos(Vec2) { SEAM("GamepadUI.ShowAtScreenPos"); }
void GamepadUI::StartAnimAt(Vec2, Vec2) { SEAM("GamepadUI.StartAnimAt"); }
void GamepadUI::Hide() { SEAM("GamepadUI.Hide"); }
void GamepadUI::SetColorNormal() { SEAM("GamepadUI.SetColorNormal"); }
void GamepadUI::SetColorSprint() { SEAM("GamepadUI.SetColorSprint"); }

}   // namespace korvanta
