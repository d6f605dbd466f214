/*
 * Holds stateless math for the game: easing curves, damping, bounds, rotations in the ground
 * plane, vector parsing and object placement. The easing functions share one convention: t is the
 * time gone, c the whole change, b the start value and d the duration, with c before b. Most
 * polynomial curves are thin wrappers around a few templates. Only the damping functions carry
 * state from call to call, in a velocity that the caller keeps.
 */
#include "game/core/math_utils.h"

#include <cmath>
#include <limits>
#include <stdexcept>

#include "engine/base/random.h"
#include "engine/base/text.h"

namespace korvanta {

namespace {

constexpr float kHalfPi = 1.5707964f;

// An in-out curve from the in-curve `f`: half the way in, the rest mirrored.
template <class F> float InOut(float time, float c, float b, float duration, F f) {
    // u runs from 0 to 2, and both halves meet at c / 2 + b because f(1) is 1. Cubic with time
    // 1.5, duration 2, c 8, b 0: u is 1.5, f(0.5) is 0.125, and 4 * (2 - 0.125) gives 7.5.
    const float u = time / (duration / 2);
    return u < 1 ? c / 2 * f(u) + b : c / 2 * (2 - f(2 - u)) + b;
}
template <int N> float Power(float x) {
    float product = x;
    for (int i = 1; i < N; ++i) product *= x;
    return product;
}
template <int N> float In(float time, float c, float b, float duration) { return c * Power<N>(time / duration) + b; }
template <int N> float Out(float time, float c, float b, float duration) { return c * (1 - Power<N>(1 - time / duration)) + b; }
template <int N> float Both(float time, float c, float b, float duration) { return InOut(time, c, b, duration, Power<N>); }

}   // namespace

float MathUtils::LinearTween(float t, float c, float b, float d) { return c * (t / d) + b; }
float MathUtils::QuadEaseIn(float t, float c, float b, float d) { return In<2>(t, c, b, d); }
float MathUtils::QuadEaseOut(float t, float c, float b, float d) { return Out<2>(t, c, b, d); }
float MathUtils::QuadEaseInOut(float t, float c, float b, float d) { return Both<2>(t, c, b, d); }
float MathUtils::CubicEaseIn(float t, float c, float b, float d) { return In<3>(t, c, b, d); }
float MathUtils::CubicEaseOut(float t, float c, float b, float d) { return Out<3>(t, c, b, d); }
float MathUtils::CubicEaseInOut(float t, float c, float b, float d) { return Both<3>(t, c, b, d); }
float MathUtils::QuartEaseIn(float t, float c, float b, float d) { return In<4>(t, c, b, d); }
float MathUtils::QuartEaseOut(float t, float c, float b, float d) { return Out<4>(t, c, b, d); }
float MathUtils::QuartEaseInOut(float t, float c, float b, float d) { return Both<4>(t, c, b, d); }
float MathUtils::QuinticEaseIn(float t, float c, float b, float d) { return In<5>(t, c, b, d); }
float MathUtils::QuinticEaseOut(float t, float c, float b, float d) { return Out<5>(t, c, b, d); }
float MathUtils::QuinticEaseInOut(float t, float c, float b, float d) { return Both<5>(t, c, b, d); }

float MathUtils::SinEaseIn(float t, float c, float b, float d) { return c - c * std::cos(t / d * kHalfPi) + b; }
float MathUtils::SinEaseOut(float t, float c, float b, float d) { return c * std::sin(t / d * kHalfPi) + b; }
float MathUtils::SinEaseInOut(float t, float c, float b, float d) { return -c / 2 * (std::cos(kPi * t / d) - 1) + b; }

// The power of two never reaches 0, so this starts c / 1024 away from b and ends exactly on b + c.
// ExpEaseOut is the reverse: exact at the start, c / 1024 short at the end.
float MathUtils::ExpEaseIn(float t, float c, float b, float d) { return c * std::exp2(10 * (t / d - 1)) + b; }
float MathUtils::ExpEaseOut(float t, float c, float b, float d) { return c * (1 - std::exp2(-10 * t / d)) + b; }
float MathUtils::ExpEaseInOut(float t, float c, float b, float d) {
    const float u = t / (d / 2);
    return u < 1 ? c / 2 * std::exp2(10 * (u - 1)) + b : c / 2 * (2 - std::exp2(-10 * (u - 1))) + b;
}

// A quarter circle from 0 at x = 0 to 1 at x = 1 or -1. Beyond that the root is NaN, so t must
// stay within 0 and d.
static float Circle(float x) { return 1 - std::sqrt(1 - x * x); }
float MathUtils::CircularEaseIn(float t, float c, float b, float d) { return c * Circle(t / d) + b; }
float MathUtils::CircularEaseOut(float t, float c, float b, float d) { return c * (1 - Circle(t / d - 1)) + b; }
float MathUtils::CircularEaseInOut(float t, float c, float b, float d) { return InOut(t, c, b, d, Circle); }

float MathUtils::EaseOutBounce(float t, float c, float b, float d) {
    const float p = t / d;
    // One parabola serves all four hops. 7.5625 is 2.75 squared, so the first reaches 1 at p = 1 /
    // 2.75; the others dip to their height at their middle and return to 1. For p = 0.5 the second
    // gives about 0.0156 + 0.75 = 0.7656.
    const auto hop = [p](float middle, float height) { return 7.5625f * (p - middle) * (p - middle) + height; };
    const float f = p < 1 / 2.75f      ? hop(0, 0)
                    : p < 2 / 2.75f    ? hop(1.5f / 2.75f, 0.75f)
                    : p < 2.5f / 2.75f ? hop(2.25f / 2.75f, 0.9375f)
                                       : hop(2.625f / 2.75f, 0.984375f);
    return c * f + b;
}

float MathUtils::EaseOutBack(float t, float c, float b, float d, float bounceFactor) {
    // q runs from -1 to 0. A positive bounceFactor overshoots the target: with 1, three quarters
    // through, the factor is 1.03125. With 0 this is the cubic ease-out.
    const float q = t / d - 1;
    return c * (q * q * ((bounceFactor + 1) * q + bounceFactor) + 1) + b;
}

float MathUtils::EaseOutElastic(float t, float c, float b, float d) {
    if (t == 0) return b;
    const float p = t / d;
    // Without this exit the swing would end about c / 2048 off the target, since the decay is not
    // yet 0 there.
    if (p == 1) return b + c;
    const float period = 0.3f * d;
    // The shift by a quarter period starts the sine at -1, which cancels c and lets the curve
    // begin at b.
    return c * std::exp2(-10 * p) * std::sin((t - period / 4) * 2 * kPi / period) + c + b;
}

Quat MathUtils::SmoothDamp(Quat fromQuat, Quat toQuat, Vec3& velocity, float smoothTime, float deltaTime) {
    // Steps this short leave both rotation and velocity as they were.
    if (deltaTime <= 0.001f) return fromQuat;
    const Vec3 from = ToEuler(fromQuat), to = ToEuler(toQuat);
    Vec3 angles;
    // Each Euler angle is damped by itself, so velocity holds one rate per angle and must be
    // handed back unchanged in the next call.
    for (int i = 0; i < 3; ++i) angles[i] = SmoothDampAngle(from[i], to[i], velocity[i], smoothTime, deltaTime);
    return FromEuler(angles);
}

Vec2 MathUtils::SmoothDamp(Vec2 fromVector, Vec2 toVector, Vec2& velocity, float smoothTime, float deltaTime) {
    if (deltaTime <= 0.001f) return fromVector;
    Vec3 velocity3(velocity, 0);
    const Vec3 now = engine::SmoothDamp(Vec3(fromVector, 0), Vec3(toVector, 0), velocity3, smoothTime, deltaTime);
    // Written back so the next call goes on with this speed.
    velocity = Vec2(velocity3);
    return Vec2(now);
}

float MathUtils::Smoothstep(float x, float edge0, float edge1) {
    const float t = Clamp01((x - edge0) / (edge1 - edge0));
    // Flat at both edges: a quarter of the way gives 0.0625 * 2.5 = 0.15625.
    return t * t * (3 - 2 * t);
}

float MathUtils::Smootherstep(float x, float edge0, float edge1) {
    const float t = Clamp01((x - edge0) / (edge1 - edge0));
    return t * t * t * (t * (6 * t - 15) + 10);
}

Vec3 MathUtils::SampleHemisphere(float focus) {
    const float phi = Random::Value() * 2 * kPi;
    // y is the axis: focus 1 always gives (0, 1, 0), lower values open the cone. The clamp keeps
    // the root's argument from going below 0.
    const float cosine = Clamp01((1 - focus) * Random::Value() + focus), sine = std::sqrt(1 - cosine * cosine);
    return {sine * std::cos(phi), cosine, sine * std::sin(phi)};
}

bool MathUtils::Contains(const Bounds& container, const Bounds& target) {
    // Faces that touch count as contained.
    return glm::all(glm::lessThanEqual(container.Min(), target.Min())) && glm::all(glm::greaterThanEqual(container.Max(), target.Max()));
}

bool MathUtils::ContainsWithoutTranslation(const Bounds& container, const Bounds& target) {
    // The container is moved onto the target's center, so only the sizes decide.
    return Contains({target.center, container.extents}, target);
}

Bounds MathUtils::TransformBounds(const Mat4& t, const Bounds& bounds) {
    // Starts inverted so that the first corner replaces both. lowest() is needed, as min() is the
    // smallest positive float.
    Vec3 low(std::numeric_limits<float>::max()), high(std::numeric_limits<float>::lowest());
    for (int corner = 0; corner < 8; ++corner) {
        // The three bits of corner pick the signs: 5 is binary 101 and gives (1, -1, 1). All eight
        // corners are needed, because after a rotation any of them may be the outermost.
        const Vec3 sign(corner & 1 ? 1 : -1, corner & 2 ? 1 : -1, corner & 4 ? 1 : -1);
        const Vec3 point(t * Vec4(bounds.center + bounds.extents * sign, 1));
        low = glm::min(low, point), high = glm::max(high, point);
    }
    return {(low + high) * 0.5f, (high - low) * 0.5f};
}

float AngleUtil::Normalize(float angle) { return std::fmod(angle + 180, 360.0f) - 180; }

Vec2 Vector2Ex::Rotate(Vec2 vec, float angleDeg) {
    const float a = angleDeg * 0.017453292f, c = std::cos(a), s = std::sin(a);
    // Turns x towards y: (1, 0) by 90 degrees becomes (0, 1).
    return {vec.x * c - vec.y * s, vec.y * c + vec.x * s};
}

Vec3 Vector2Ex::RotateXZ(Vec3 vec, float angleDeg) {
    const Vec2 turned = Rotate({vec.x, vec.z}, angleDeg);
    return {turned.x, vec.y, turned.y};
}

// Height is dropped: the result has y = 0, unlike RotateXZ, which keeps it.
Vec3 Vector3Ex::RotateVector(Vec3 vec, float angle) { return Vector2Ex::RotateXZ({vec.x, 0, vec.z}, angle); }
float Vector3Ex::DistanceXZ(Vec3 v1, Vec3 v2) { return std::hypot(v2.x - v1.x, v2.z - v1.z); }

float Vector3Ex::Angle(float u1, float u2, float v1, float v2) {
    return std::acos((u1 * v1 + u2 * v2) / (std::hypot(u1, u2) * std::hypot(v1, v2))) * 57.29578f;
}

// Both vectors must have length 1, as only then is the dot product the cosine. The clamp catches
// rounding just past 1, where acos would give NaN.
float Vector3Ex::Angle(Vec3 a, Vec3 b) { return glm::degrees(std::acos(Clamp(glm::dot(a, b), -1.0f, 1.0f))); }

// Leads from p to the nearest point of the line through a along d, which must have length 1. With
// a at the origin, d (1, 0, 0) and p (3, 4, 0) it is (0, -4, 0).
Vec3 Vector3Ex::PerpendicularVectorPoint(Vec3 a, Vec3 d, Vec3 p) { return a + d * glm::dot(p - a, d) - p; }

Vec3 Vector3Ex::Parse(std::string_view strVector3) {
    // The first and last characters are cut off unread, as in "(1,2,3)". Shorter texts become
    // empty, so they fail below with the same exception instead of in substr.
    const auto pieces = Split(strVector3.size() < 2 ? std::string_view() : strVector3.substr(1, strVector3.size() - 2), ",");
    Vec3 vector;
    for (std::size_t i = 0; i < 3; ++i) {
        // Pieces after the third are ignored.
        const auto number = i < pieces.size() ? ParseNumber(pieces[i]) : std::nullopt;
        if (!number) throw std::invalid_argument("not three numbers: " + std::string(strVector3));
        vector[static_cast<int>(i)] = static_cast<float>(*number);
    }
    return vector;
}

void TransformUtils::Bind(Object& trans, Object& newParent) {
    trans.SetParent(&newParent);
    trans.SetLocalPlace(Vec3(0), kNoRotation, Vec3(1));
}

void TransformUtils::Copy(const Object& from, Object& to) {
    // Remembered first, because the next line replaces it. Hanging under from with no offset puts
    // the object exactly where from is, before it goes back.
    Object* parent = to.Parent();
    to.SetParent(const_cast<Object*>(&from));
    to.SetLocalPlace(Vec3(0), kNoRotation, Vec3(1));
    to.SetParent(parent, true);
}

bool TransformUtils::HasParent(const Object& src, const std::vector<Object*>& parents) {
    // One match is enough; an empty list gives false.
    return std::any_of(parents.begin(), parents.end(), [&src](const Object* parent) { return src.IsBelow(*parent); });
}

}   // namespace korvanta
