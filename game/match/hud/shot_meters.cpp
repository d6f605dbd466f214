#include "game/match/hud/shot_meters.h"

#include "engine/base/seam.h"

namespace korvanta {

void ShootDirectionMeter::Describe(Fields<ShootDirectionMeter>&) {}
void ShootDirectionMeter::Show(float, float) { SEAM("ShootDirectionMeter.Show"); }
void ShootDirectionMeter::Stop() { SEAM("ShootDirectionMeter.Stop"); }
float ShootDirectionMeter::GetMarkerPos() const { return SEAM("ShootDirectionMeter.GetMarkerPos"), 0.0f; }
void ShootDirectionMeter::Hide() { SEAM("ShootDirectionMeter.Hide"); }
void ShootDirectionMeter::HideNow() { SEAM("ShootDirectionMeter.HideNow"); }

void ShootForceMeter::Describe(Fields<ShootForceMeter>&) {}
void ShootForceMeter::Show(float) { SEAM("ShootForceMeter.Show"); }
void ShootForceMeter::UpdateKickPower(float) { SEAM("ShootForceMeter.UpdateKickPower"); }
void ShootForceMeter::Hide() { SEAM("ShootForceMeter.Hide"); }
void ShootForceMeter::HideNow() { SEAM("ShootForceMeter.HideNow"); }

}   // namespace korvanta
