/*
 * Runs the two meters of a shot: a marker that swings from side to side for the direction, and a
 * bar that fills for the force. The direction meter goes from Show to Stop, which freezes the
 * marker so that GetMarkerPos can be read at rest, and then through Hide to HideNow. The force
 * meter needs only a flag for its delayed hiding. Both stay visible for kLinger after Hide,
 * counted in their OnFrame.
 */
#include "game/match/hud/shot_meters.h"

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/canvas/look.h"
#include "engine/scene/value_types.h"
#include "game/match/flow/match_manager.h"
#include "game/match/hud/controls.h"

namespace korvanta {

static constexpr float kLinger = 1;   // seconds that a meter stays after its shot

// Where the shot goes

void ShootDirectionMeter::Describe(Fields<ShootDirectionMeter>& f) {
    using S = ShootDirectionMeter;
    // These three are used without a null test everywhere below, so the scene has to supply them.
    f("meterContainer", &S::meterContainer).Required(), f("goalArea", &S::goalArea).Required(),
        f("shootMarker", &S::shootMarker).Required();
    f("block", &S::block), f("all", &S::all);
}

void ShootDirectionMeter::OnStart() {
    meterContainerWidthDiv2 = meterContainer->Size().x / 2;
    goalAreaWidthDiv2 = goalArea->Size().x / 2;
    // If Show came before OnStart, the state is no longer Inactive and the meter stays visible.
    if (state == State::Inactive) HideNow();
}

void ShootDirectionMeter::Show(float penaltySkillNormalized, float ypos) {
    // Skill widens the goal area but also speeds up the marker: 0.5 gives a width of 225 and 450
    // units a second.
    goalArea->SetWidth(Lerp(GoalAreaMinWidth, GoalAreaMaxWidth, penaltySkillNormalized));
    // Has to follow SetWidth, because GetMarkerPos divides by this half width.
    goalAreaWidthDiv2 = goalArea->Size().x / 2;
    meterContainer->SetAnchoredPosition({goalArea->AnchoredPosition().x, ypos});
    markerSpeed = Lerp(MarkerMinSpeed, MarkerMaxSpeed, penaltySkillNormalized);
    meterContainer->Owner().SetActive(true);
    SetActive(block, !VirtualButtons::AreShown());
    state = State::ActiveRunning;
}

void ShootDirectionMeter::Stop() {
    SetActive(block, false);
    state = State::ActiveNotRunning;
}

// With a goal area 225 wide, a marker at 90 gives 90 / 112.5 = 0.8. Beyond the area the result
// passes -1 or 1; it is not clamped.
float ShootDirectionMeter::GetMarkerPos() const { return shootMarker->AnchoredPosition().x / goalAreaWidthDiv2; }

void ShootDirectionMeter::Hide() {
    accumTimeToHide = 0;
    state = State::Hiding;
}

void ShootDirectionMeter::HideNow() {
    SetActive(block, false);
    meterContainer->Owner().SetActive(false);
    state = State::Inactive;
}

void ShootDirectionMeter::OnFrame() {
    if (all) all->isVeiled = AutoPlayUI::IsOn();   // they are for who shoots or saves himself
    if (!MatchManager::IsReady() || MatchManager::Instance()->IsPaused()) return;
    if (state == State::ActiveRunning) Sweep(Clock::Delta() * markerSpeed);
    if (state == State::Hiding && (accumTimeToHide += Clock::Delta()) >= kLinger) HideNow();
}

void ShootDirectionMeter::Sweep(float way) {
    const Vec2 place = shootMarker->AnchoredPosition();
    float x = place.x + way * dir;
    // Multiplying by dir lets one test serve both ends. Going left with a half width of 200, an x
    // of -210 gives 210, so the marker is set to -200 and dir becomes 1.
    if (x * dir >= meterContainerWidthDiv2) {
        x = meterContainerWidthDiv2 * dir;
        dir = -dir;
    }
    shootMarker->SetAnchoredPosition({x, place.y});
}

// How hard it is

void ShootForceMeter::Describe(Fields<ShootForceMeter>& f) {
    using S = ShootForceMeter;
    f("meterContainer", &S::meterContainer).Required(), f("barMeter", &S::barMeter).Required();
    f("block", &S::block), f("blockFace", &S::blockFace), f("raised", &S::raised), f("pressed", &S::pressed);
}

void ShootForceMeter::Show(float ypos) {
    // Cancels a hiding still pending from the last shot, which would otherwise take the new meter
    // away.
    hiding = false;
    barMeter->SetColor(LookColor("paper"));
    barMeter->SetFillAmount(0);
    meterContainer->SetAnchoredPosition({meterContainer->AnchoredPosition().x, ypos});
    meterContainer->Owner().SetActive(true);
    SetActive(block, !VirtualButtons::AreShown());
    if (blockFace) blockFace->SetSprite(raised);
}

void ShootForceMeter::UpdateKickPower(float pow) {
    const float power = Clamp01(pow);
    barMeter->SetFillAmount(power);
    if (blockFace) blockFace->SetSprite(pressed);
    // The colour is not set back here: once past MaxSafePower the bar keeps it until the next
    // Show, even if the power falls.
    if (power > MaxSafePower) barMeter->SetColor(LookColor("bad"));
}

void ShootForceMeter::Hide() {
    accumTimeToHide = 0;
    hiding = true;
}

void ShootForceMeter::HideNow() { meterContainer->Owner().SetActive(false); }

void ShootForceMeter::OnFrame() {
    if (hiding && (accumTimeToHide += Clock::Delta()) >= kLinger) HideNow();
}

}   // namespace korvanta
