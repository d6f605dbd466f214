/*
 * Move a camera object each frame while it looks at a fixed point. StadiumCamera swings around its
 * starting place on a sine; StadiumSequenceCamera closes in on an end point, jumps back and begins
 * again, once it is active. Both work out the point to look at in OnStart, so a target that moves
 * later is not followed.
 */
#include "game/match/world/stadium_cameras.h"

#include <cmath>

#include "engine/base/clock.h"
#include "engine/scene/object.h"
#include "engine/scene/value_types.h"

namespace korvanta {

namespace {

// Where to look: a little above it.
Vec3 FindSight(Ref<Object>& lookAtObject, float offsetY) {
    // Takes the reference so that the object found is stored in the caller's member, which OnFrame
    // tests before turning the camera.
    if (!lookAtObject) lookAtObject = FindWithTag("Stadium");
    return lookAtObject ? lookAtObject->Position() + kUp * offsetY : Vec3(0);
}

}   // namespace

void StadiumCamera::Describe(Fields<StadiumCamera>& f) {
    using C = StadiumCamera;
    f("lookAtObject", &C::lookAtObject);
    f("movX", &C::movX), f("movY", &C::movY), f("offsetY", &C::offsetY), f("speed", &C::speed);
}

void StadiumCamera::OnStart() {
    originalPosX = Owner().Position().x;
    originalPosY = Owner().Position().y;
    lookAtPos = FindSight(lookAtObject, offsetY);
}

void StadiumCamera::OnFrame() {
    accumTime += Clock::Delta() * speed;
    const float sway = std::sin(accumTime);
    // The sine stays between -1 and 1, so movX = 0.1 means at most 0.1 to either side. Both axes
    // share it, which makes the path a straight line.
    Owner().SetPosition({originalPosX + sway * movX, originalPosY + sway * movY, Owner().Position().z});
    if (lookAtObject) Owner().LookAt(lookAtPos);
}

void StadiumSequenceCamera::Describe(Fields<StadiumSequenceCamera>& f) {
    using C = StadiumSequenceCamera;
    f("startPointGO", &C::startPointGO).Required(), f("endPointGO", &C::endPointGO).Required(), f("lookAtObject", &C::lookAtObject);
    f("offsetY", &C::offsetY), f("speed", &C::speed), f("active", &C::active);
    f.Operation("StartSequence", &C::StartSequence);
}

void StadiumSequenceCamera::OnStart() {
    startPosition = startPointGO->Position();
    endPosition = endPointGO->Position();
    Owner().SetPosition(startPosition);
    lookAtPos = FindSight(lookAtObject, offsetY);
}

// It slows down as it comes near its end.
void StadiumSequenceCamera::OnFrame() {
    if (!active) return;
    accumTime += Clock::Delta() * speed;
    // The share applies to what is left of the way, not to the whole: at 0.1 the camera covers a
    // tenth of the remaining distance.
    Owner().SetPosition(Lerp(Owner().Position(), endPosition, accumTime));
    if (glm::distance(Owner().Position(), endPosition) < 1e-5f) {
        Owner().SetPosition(startPosition);
        // Without this the next pass would begin with the large share reached at the end of this
        // one.
        accumTime = 0;
    }
    if (lookAtObject) Owner().LookAt(lookAtPos);
}

}   // namespace korvanta
