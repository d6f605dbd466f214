#pragma once
#include "engine/base/maths.h"
#include "engine/scene/fields.h"
#include "game/core/engine.h"

namespace korvanta {

// How a tween gathers and loses speed: by a fixed rule, or by a curve of its own.
struct NorlUITweenEvaluator {
    // Data may name them by number.
    enum class TweenType {
        // clang-format off
        Curve, Linear, QuadIn, QuadOut, QuadInOut, CubicIn, CubicOut, CubicInOut, QuartIn, QuartOut, QuartInOut, QuinticIn, QuinticOut, QuinticInOut,
        SinIn, SinOut, SinInOut, ExpIn, ExpOut, ExpInOut, CircularIn, CircularOut, CircularInOut, BounceOut, BackOut, ElasticOut
        // clang-format on
    };

    static void Describe(Fields<NorlUITweenEvaluator>& f);

    static float Evaluate(TweenType tweenType, float time, float change, float startValue, float duration, const engine::Curve& curve);
    float Evaluate(float time) const { return Evaluate(Tween, time, 1, 0, 1, Curve); }
    bool IsTweenCurve() const { return Tween == TweenType::Curve; }

    TweenType Tween = TweenType::Curve;
    engine::Curve Curve = engine::Curve::Line(0, 0, 1, 1);
};

}   // namespace korvanta
