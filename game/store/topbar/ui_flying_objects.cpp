/*
 * Sends icons across the screen on one GUI. The manager turns start and target into positions
 * there and takes the icons from a pool; from then on every icon steers itself in OnFrame. It
 * waits, pops up, flies, lands and goes back to the pool in state NONE. SetInitialPosition has to
 * come before the ShowFlyingObject it is meant for, which uses the mark up. Movement runs on
 * unscaled time, so it does not follow a slowed game clock.
 */
#include "game/store/topbar/ui_flying_objects.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/canvas/canvas.h"
#include "engine/render/graphics.h"
#include "engine/scene/value_types.h"
#include "game/core/math_utils.h"
#include "game/core/pool.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

static constexpr const char* kIconPool = "FlyingObject";

// --- one icon ---

void UIFlyingObject::Describe(Fields<UIFlyingObject>& f) {
    f("icon", &UIFlyingObject::icon).Required();
    f("rotateOverAxis", &UIFlyingObject::rotateOverAxis).Required();
}

void UIFlyingObject::Init(const UIFlyingObjectsManager& manager, Vec2 initialPosition, Vec2 finalPosition, float secondsToWait) {
    flyingObjectsManager = manager;
    const auto spread = [](float range) { return Random::Range(-range, range); };
    initialPos = initialPosition + Vec2(spread(manager.initPosVariation.x), spread(manager.initPosVariation.y));
    endPos = finalPosition;
    middlePoint = (initialPos + endPos) * 0.5f;
    const auto [low, high] = std::minmax(initialPos.x, endPos.x);
    // The middle is scattered sideways only, and the clamp keeps it between both ends, so no curve
    // swings out past them. With x from 0 to 100 and a variation of 5 it lies between 45 and 55.
    middlePoint.x = Clamp(middlePoint.x + spread(manager.middleVariation), low, high);
    waitTime = secondsToWait;
    currentSpeed = manager.minSpeed;
    rotateOverAxis->SetFinishRotation(false);
    rotateOverAxis->SetEnabled(false);
    Owner().SetLocalEuler(Vec3(0));
    Owner().SetLocalScale(Vec3(0));
    Owner().Get<Rect>()->SetAnchoredPosition(initialPos);
    Enter(States::WAITING);
}

void UIFlyingObject::Enter(States state) {
    currentState = state;
    currentTime = 0;
    if (state == States::SCALING) rotateOverAxis->SetEnabled(true);
    if (state == States::FLYING) rotateOverAxis->SetFinishRotation(true);
}

void UIFlyingObject::OnFrame() {
    if (currentState == States::NONE || !flyingObjectsManager) return;
    if (currentState == States::FLYING) return Fly();
    currentTime += Clock::UnscaledDelta();
    if (currentState == States::WAITING) {
        if (currentTime >= waitTime) Enter(States::SCALING);
        return;
    }
    const float popUp = flyingObjectsManager->scalingTime;
    Owner().SetLocalScale(Vec3(currentTime < popUp ? MathUtils::EaseOutElastic(currentTime, 1, 0, popUp) : 1));
    if (currentTime >= popUp) Enter(States::FLYING);
}

void UIFlyingObject::Fly() {
    const auto& manager = *flyingObjectsManager;
    // While flying, currentTime is progress weighted by speed, not seconds. With the defaults
    // (speed from 0, accel 3, flyingTime 1) it grows as 1.5 times the seconds squared, so an icon
    // lands after about 0.82 seconds.
    currentTime += Clock::UnscaledDelta() * currentSpeed;
    currentSpeed = Clamp(currentSpeed + manager.accel * Clock::UnscaledDelta(), manager.minSpeed, manager.maxSpeed);
    const float t = currentTime / manager.flyingTime;
    if (t >= 1) return Land();
    // A quadratic Bezier curve: halfway it takes a quarter of each end and half of the middle, so
    // a middle that lies 4 to the side bends the path by 2.
    Owner().Get<Rect>()->SetAnchoredPosition(initialPos * (1 - t) * (1 - t) + middlePoint * 2.0f * t * (1 - t) + endPos * t * t);
}

void UIFlyingObject::Land() {
    // NONE comes first, so OnFrame leaves the icon alone. The callback is moved out so that the
    // pooled icon keeps none, and the return comes last, so a callback that starts new icons is
    // not given this one.
    Enter(States::NONE);
    std::exchange(OnFinishCallback, {})();
    Owner().Get<PooledObject>()->Return();
}

// --- all of them ---

void UIFlyingObjectsManager::Describe(Fields<UIFlyingObjectsManager>& f) {
    using M = UIFlyingObjectsManager;
    f("icons", &M::icons), f("colors", &M::colors), f("sizes", &M::sizes);
    f("scalingTime", &M::scalingTime).Range(0, 10), f("flyingTime", &M::flyingTime).Range(0.01, 10);
    f("middleVariation", &M::middleVariation), f("initPosVariation", &M::initPosVariation);
    f("minSpeed", &M::minSpeed).Range(0, 100), f("maxSpeed", &M::maxSpeed).Range(0.01, 100), f("accel", &M::accel).Range(0, 100);
    f("waitTimeModifier", &M::waitTimeModifier).Range(0, 10);
}

static Vec2 PixelsOf(const Rect& rect) {
    const Canvas* canvas = Canvas::Above(rect.Owner());
    return canvas ? canvas->LocalToScreen(rect.Local().Center(), rect) : Graphics::ScreenSize() * 0.5f;
}

void UIFlyingObjectsManager::SetInitialPosition(const Rect& from) {
    initialPosition = PixelsOf(from);
    initialPositionSetted = true;
}

void UIFlyingObjectsManager::ShowFlyingObject(const FlyingObjects& what) {
    // The exchange stands on the left so that the mark is cleared even when usePreviousStart is
    // set; the other way round it would stay for a later gain.
    const bool hasStart = std::exchange(initialPositionSetted, false) || what.usePreviousStart;
    if (!hasStart) initialPosition = Graphics::ScreenSize() * 0.5f;
    const auto kind = static_cast<std::size_t>(what.type);
    // Nothing flies in these cases and onLanded is not called, which matters to whoever counts
    // landings.
    if (kind >= icons.size() || what.amount < 1 || !what.to) return;
    const NorlUI* sky = NorlUIManager::Instance()->ActivateGUI({.name = GUIName});
    if (!sky) return;
    const Rect& room = *sky->Panels().front()->Owner().Get<Rect>();
    const Canvas& canvas = *Canvas::Above(room.Owner());
    const Vec2 middle = room.Local().Center();
    // Pixels are the common ground between the target's canvas and that of the icons; taking off
    // middle makes (0, 0) the centre of room.
    const Vec2 from = canvas.ScreenToLocal(initialPosition, room) - middle, to = canvas.ScreenToLocal(PixelsOf(*what.to), room) - middle;
    for (int i = 0; i < what.amount; ++i) {
        PooledObject* taken = TakeFromPool(kIconPool, room.Owner());
        if (!taken) return;
        auto& icon = *taken->Owner().Get<UIFlyingObject>();
        icon.icon->SetSprite(icons[kind]);
        icon.icon->SetColor(kind < colors.size() ? colors[kind] : Color(1, 1, 1, 1));
        if (kind < sizes.size()) icon.Owner().Get<Rect>()->SetSizeDelta(Vec2(sizes[kind]));
        icon.OnFinishCallback = what.onLanded;
        icon.Init(*this, from, to, static_cast<float>(i) * waitTimeModifier);
    }
}

}   // namespace korvanta
