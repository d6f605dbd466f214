/*
 * Turns elapsed time into an eased value. Evaluate either samples the given curve or picks an
 * easing function from a table by the number of the tween type; both ways take the start value and
 * the change, not the end value.
 */
#include "game/ui/flow/norl_ui_tween_evaluator.h"

#include "engine/scene/value_types.h"
#include "game/core/math_utils.h"

namespace korvanta {

void NorlUITweenEvaluator::Describe(Fields<NorlUITweenEvaluator>& f) {
    f("Tween", &NorlUITweenEvaluator::Tween);
    f("Curve", &NorlUITweenEvaluator::Curve);
}

float NorlUITweenEvaluator::Evaluate(TweenType tweenType, float time, float change, float startValue, float duration,
                                     const engine::Curve& curve) {
    constexpr float kOvershoot = 1.70158f;
    using Function = float (*)(float time, float totalDelta, float startValue, float duration);
    // The position in this table is the number of the enum value, so both lists must keep the same
    // order. Slot 0 is null because Curve returns before the lookup.
    static constexpr Function kFunctions[] = {
        // clang-format off
        nullptr, MathUtils::LinearTween, MathUtils::QuadEaseIn, MathUtils::QuadEaseOut, MathUtils::QuadEaseInOut, MathUtils::CubicEaseIn,
        MathUtils::CubicEaseOut, MathUtils::CubicEaseInOut, MathUtils::QuartEaseIn, MathUtils::QuartEaseOut, MathUtils::QuartEaseInOut,
        MathUtils::QuinticEaseIn, MathUtils::QuinticEaseOut, MathUtils::QuinticEaseInOut, MathUtils::SinEaseIn, MathUtils::SinEaseOut,
        MathUtils::SinEaseInOut, MathUtils::ExpEaseIn, MathUtils::ExpEaseOut, MathUtils::ExpEaseInOut, MathUtils::CircularEaseIn,
        MathUtils::CircularEaseOut, MathUtils::CircularEaseInOut, MathUtils::EaseOutBounce,
        // clang-format on
        [](float t, float delta, float start, float length) { return MathUtils::EaseOutBack(t, delta, start, length, kOvershoot); },
        MathUtils::EaseOutElastic};

    // With time 0.5, duration 2, change 10 and start 5, the curve is read at 0.25; a straight line
    // gives 7.5.
    if (tweenType == TweenType::Curve) return curve.At(time / duration) * change + startValue;
    const auto index = static_cast<std::size_t>(tweenType);
    // A number beyond the table, or a negative one, which turns huge as size_t, eases linearly.
    return (index < std::size(kFunctions) ? kFunctions[index] : MathUtils::LinearTween)(time, change, startValue, duration);
}

}   // namespace korvanta
