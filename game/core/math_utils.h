#pragma once
#include <string_view>
#include <vector>

#include "engine/base/maths.h"
#include "engine/scene/object.h"
#include "game/core/engine.h"

namespace korvanta {

// A box by its middle and half its size.
struct Bounds {
    Vec3 center{0}, extents{0};
    Vec3 Min() const { return center - extents; }
    Vec3 Max() const { return center + extents; }
};

// Easing curves take (time, total change, start value, duration). The rest is what several rooms compute.
class MathUtils {
public:
    static float LinearTween(float time, float totalDelta, float startValue, float duration);
    static float QuadEaseIn(float time, float totalDelta, float startValue, float duration);
    static float QuadEaseOut(float time, float totalDelta, float startValue, float duration);
    static float QuadEaseInOut(float time, float totalDelta, float startValue, float duration);
    static float CubicEaseIn(float time, float totalDelta, float startValue, float duration);
    static float CubicEaseOut(float time, float totalDelta, float startValue, float duration);
    static float CubicEaseInOut(float time, float totalDelta, float startValue, float duration);
    static float QuartEaseIn(float time, float totalDelta, float startValue, float duration);
    static float QuartEaseOut(float time, float totalDelta, float startValue, float duration);
    static float QuartEaseInOut(float time, float totalDelta, float startValue, float duration);
    static float QuinticEaseIn(float time, float totalDelta, float startValue, float duration);
    static float QuinticEaseOut(float time, float totalDelta, float startValue, float duration);
    static float QuinticEaseInOut(float time, float totalDelta, float startValue, float duration);
    static float SinEaseIn(float time, float totalDelta, float startValue, float duration);
    static float SinEaseOut(float time, float totalDelta, float startValue, float duration);
    static float SinEaseInOut(float time, float totalDelta, float startValue, float duration);
    static float ExpEaseIn(float time, float totalDelta, float startValue, float duration);
    static float ExpEaseOut(float time, float totalDelta, float startValue, float duration);
    static float ExpEaseInOut(float time, float totalDelta, float startValue, float duration);
    static float CircularEaseIn(float time, float totalDelta, float startValue, float duration);
    static float CircularEaseOut(float time, float totalDelta, float startValue, float duration);
    static float CircularEaseInOut(float time, float totalDelta, float startValue, float duration);
    static float EaseOutBounce(float time, float totalDelta, float startValue, float duration);
    static float EaseOutBack(float time, float totalDelta, float startValue, float duration, float bounceFactor);
    static float EaseOutElastic(float time, float totalDelta, float startValue, float duration);

    // Spring-like; the velocity is the caller's to keep. Steps of a millisecond or less change nothing.
    static Quat SmoothDamp(Quat fromQuat, Quat toQuat, Vec3& velocity, float smoothTime, float deltaTime);
    static Vec2 SmoothDamp(Vec2 fromVector, Vec2 toVector, Vec2& velocity, float smoothTime, float deltaTime);
    static float Smoothstep(float x, float edge0, float edge1);
    static float Smootherstep(float x, float edge0, float edge1);
    static Vec3 SampleHemisphere(float focus);   // 0 over all of it, 1 straight up

    static bool Contains(const Bounds& container, const Bounds& target);
    static bool ContainsWithoutTranslation(const Bounds& container, const Bounds& target);   // would it fit inside?
    static Bounds TransformBounds(const Mat4& t, const Bounds& bounds);
};

class AngleUtil {
public:
    static float Normalize(float angle);   // into -180 <= a < 180, for angles from -180 up
};

class Vector2Ex {
public:
    static Vec2 Rotate(Vec2 vec, float angleDeg);
    static Vec3 RotateXZ(Vec3 vec, float angleDeg);
};

class Vector3Ex {
public:
    static Vec3 RotateVector(Vec3 vec, float angle);   // on the ground: the height is dropped
    static float DistanceXZ(Vec3 v1, Vec3 v2);
    static float Angle(float u1, float u2, float v1, float v2);
    static float Angle(Vec3 a, Vec3 b);                             // between directions of length 1, in degrees
    static Vec3 PerpendicularVectorPoint(Vec3 a, Vec3 d, Vec3 p);   // from p to the line through a along d
    static Vec3 Parse(std::string_view strVector3);                 // "(1, 2.5, 3)"; throws for less
};

// Colours packed as 0xRRGGBB, as kits, crests and looks keep them.
class ColorEx {
public:
    static int ConvertFromColor(const Color& c) { return static_cast<int>(c.ToHex()); }
    static Color ConvertFromInt(int c) { return Color::FromHex(static_cast<std::uint32_t>(c) & 0xFFFFFF); }
};

class TransformUtils {
public:
    static void Bind(Object& trans, Object& newParent);   // at its origin, unscaled
    static void Copy(const Object& from, Object& to);     // the place in the world
    static bool HasParent(const Object& src, const Object& parent) { return src.IsBelow(parent); }
    static bool HasParent(const Object& src, const std::vector<Object*>& parents);
    template <class T> static T* FindComponentInParent(const Object& src) { return src.GetAbove<T>(); }
};

}   // namespace korvanta
