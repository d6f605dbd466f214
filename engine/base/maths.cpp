/*
 * Reads colours and measures from text and does the engine's scalar, vector, rotation, matrix and
 * curve arithmetic. Two tables that last for the whole run hold the named colours and measures,
 * and a name must be entered before text that uses it is parsed. Nothing else is kept between
 * calls: smoothing hands its velocity back to the caller. The scalar and angle forms of smoothing
 * lead into the Vec3 one, and LookRotation falls back on FromTo, which itself uses AngleAxis.
 */
#include "engine/base/maths.h"

#include <algorithm>
#include <charconv>
#include <glm/ext/matrix_clip_space.hpp>
#include <limits>
#include <map>

#include "engine/base/text.h"

namespace engine {

// Built on first use, so a static initialiser in another file can already enter names. std::less<>
// lets a string_view be looked up without making a string of it.
static std::map<std::string, Color, std::less<>>& NamedColors() {
    static std::map<std::string, Color, std::less<>> colors;
    return colors;
}

Color Color::FromHex(std::uint32_t rgb) {
    // The shift binds before the mask: 0xFF8000 gives 255, 128 and 0, so 1, about 0.502 and 0.
    const auto channel = [rgb](int shift) { return static_cast<float>(rgb >> shift & 0xFF) / 255.0f; };
    return {channel(16), channel(8), channel(0), 1};
}

std::uint32_t Color::ToHex() const {
    // The clamp keeps a channel above 1 from spilling into its neighbour: 1.2 is 306 and becomes
    // 255.
    const auto channel = [](float value) { return static_cast<std::uint32_t>(Clamp(RoundToInt(value * 255), 0, 255)); };
    return channel(r) << 16 | channel(g) << 8 | channel(b);
}

Color operator*(const Color& a, const Color& b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }

std::optional<Color> ParseColor(std::string_view text) {
    text = Trim(text);
    if (text.starts_with('#')) {
        if (text.size() != 7 && text.size() != 9) return std::nullopt;
        std::uint32_t value = 0;
        const auto last = text.data() + text.size();
        // from_chars stops at the first character that is no hex digit, so anything short of the
        // end means bad text. Eight digits just fit the 32 bits.
        if (std::from_chars(text.data() + 1, last, value, 16).ptr != last) return std::nullopt;
        if (text.size() == 7) return Color::FromHex(value);
        // The opacity is the lowest byte: "#11223380" gives the colour 0x112233 and 128 / 255.
        return Color::FromHex(value >> 8).WithAlpha(static_cast<float>(value & 0xFF) / 255.0f);
    }
    const auto space = text.find(' ');
    // Without a space the position is npos, and substr then takes the whole text as the name.
    const auto named = NamedColors().find(text.substr(0, space));
    if (named == NamedColors().end()) return std::nullopt;
    if (space == text.npos) return named->second;
    const auto opacity = ParseNumber(text.substr(space));
    if (!opacity || *opacity < 0 || *opacity > 1) return std::nullopt;
    // The opacity written in the text replaces the one the named colour had; the two are not
    // multiplied.
    return named->second.WithAlpha(static_cast<float>(*opacity));
}

void NameColor(std::string name, Color color) { NamedColors()[std::move(name)] = color; }

static std::map<std::string, float, std::less<>>& NamedMeasures() {
    static std::map<std::string, float, std::less<>> measures;
    return measures;
}

std::optional<float> ParseMeasure(std::string_view text) {
    text = Trim(text);
    // Numbers come first, so "-24" ends here, and a measure whose name reads as a number is not
    // reached from text.
    if (const auto number = ParseNumber(text)) return static_cast<float>(*number);
    const bool isNegative = text.starts_with('-');
    // The bool counts as 0 or 1 and so skips the minus: "-gutter" looks up "gutter".
    const auto named = NamedMeasures().find(text.substr(isNegative));
    if (named == NamedMeasures().end()) return std::nullopt;
    return isNegative ? -named->second : named->second;
}

void NameMeasure(std::string name, float value) { NamedMeasures()[std::move(name)] = value; }

float FindMeasure(std::string_view name, float otherwise) {
    const auto named = NamedMeasures().find(name);
    return named == NamedMeasures().end() ? otherwise : named->second;
}

bool Area::Contains(Vec2 point) const { return point.x >= x && point.x < Right() && point.y >= y && point.y < Top(); }
// Strict comparisons: areas that merely share an edge do not overlap.
bool Area::Overlaps(const Area& other) const { return x < other.Right() && other.x < Right() && y < other.Top() && other.y < Top(); }

// Not a number fails both comparisons and is passed through.
float Clamp(float value, float low, float high) { return value < low ? low : value > high ? high : value; }
float Clamp01(float value) { return Clamp(value, 0, 1); }
// Follows the current rounding mode, which is to even by default: 0.5 gives 0, 1.5 and 2.5 both
// give 2.
float RoundHalfEven(float value) { return std::nearbyint(value); }
int RoundToInt(float value) { return ToInt(RoundHalfEven(value)); }

int ToInt(double value) {
    // A double holds both ends of a 32-bit int exactly. Clamping has to come before the cast,
    // which is undefined for values outside the range.
    constexpr double low = std::numeric_limits<int>::min(), high = std::numeric_limits<int>::max();
    return std::isnan(value) ? 0 : static_cast<int>(std::clamp(value, low, high));
}

float Lerp(float from, float to, float t) { return LerpUnclamped(from, to, Clamp01(t)); }
float LerpUnclamped(float from, float to, float t) { return from + (to - from) * t; }
// The ends may be in falling order: from 10 to 0, the value 2.5 gives -7.5 / -10 = 0.75.
float InverseLerp(float from, float to, float value) { return from == to ? 0 : Clamp01((value - from) / (to - from)); }
// The result is not wrapped: halfway from 350 to 10 is 360.
float LerpAngle(float from, float to, float t) { return from + DeltaAngle(from, to) * Clamp01(t); }
Vec2 Lerp(Vec2 from, Vec2 to, float t) { return from + (to - from) * Clamp01(t); }
Vec3 Lerp(Vec3 from, Vec3 to, float t) { return from + (to - from) * Clamp01(t); }

Color Lerp(const Color& from, const Color& to, float t) {
    return {Lerp(from.r, to.r, t), Lerp(from.g, to.g, t), Lerp(from.b, to.b, t), Lerp(from.a, to.a, t)};
}

Quat Lerp(Quat from, Quat to, float t) {
    // A straight blend brought back to length 1 is cheaper than Slerp, but its turning speed is
    // not even along the way.
    t = Clamp01(t);
    // Both signs are the same rotation: take the nearer one.
    return glm::normalize(from * (1 - t) + to * (glm::dot(from, to) < 0 ? -t : t));
}

Quat Slerp(Quat from, Quat to, float t) { return glm::normalize(glm::slerp(from, to, Clamp01(t))); }

// Answers the target itself once it is within a step, so repeated calls arrive exactly. A negative
// step moves away from it.
float MoveTowards(float from, float to, float step) { return std::abs(to - from) <= step ? to : from + (to < from ? -step : step); }

Vec3 MoveTowards(Vec3 from, Vec3 to, float step) {
    const float distance = glm::distance(from, to);
    // The test for zero guards the division when the step is negative and both points are the
    // same.
    return distance <= step || distance == 0 ? to : from + (to - from) * (step / distance);
}

float Repeat(float value, float length) {
    // fmod keeps the sign of the value: -30 over 360 leaves -30, which becomes 330.
    float rest = std::fmod(value, length);
    if (rest < 0) rest += length;
    return rest < length ? rest : 0;   // a tiny negative value rounds up to the length itself
}

float DeltaAngle(float from, float to) {
    // From 10 to 350 the way up is 340, which is more than half a turn and so becomes -20.
    const float delta = Repeat(to - from, 360);
    return delta > 180 ? delta - 360 : delta;
}

float SmoothDamp(float from, float to, float& velocity, float smoothTime, float delta, float maxSpeed) {
    // Runs as the x axis of the vector form, so that both share one formula.
    Vec3 speed{velocity, 0, 0};
    const float value = SmoothDamp(Vec3{from, 0, 0}, Vec3{to, 0, 0}, speed, smoothTime, delta, maxSpeed).x;
    velocity = speed.x;
    return value;
}

Vec3 SmoothDamp(Vec3 from, Vec3 to, Vec3& velocity, float smoothTime, float delta, float maxSpeed) {
    // Written with "not" so that a delta that is not a number also ends here; the velocity stays
    // as it was.
    if (!(delta > 0)) return from;
    // Keeps omega finite: a smoothTime of 0 gives 2 / 0.0001 = 20000.
    smoothTime = std::max(smoothTime, 0.0001f);
    // The spring's exact decay e^-x, as a fraction that is close for the usual steps and stable for all.
    const float omega = 2 / smoothTime, x = omega * delta;
    // For x = 1 this is 1 / 2.715 = 0.3683, where e^-1 is 0.3679.
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);

    Vec3 away = from - to;
    const float distance = glm::length(away), farthest = maxSpeed * smoothTime;
    // The speed limit works by pretending the target is nearer: with maxSpeed 10 and smoothTime
    // 0.5 the pull is that of a target at most 5 away. An infinite maxSpeed never shortens it.
    if (distance > farthest) away *= farthest / distance;
    const Vec3 pull = (velocity + omega * away) * delta;
    // "from - away" is the target the spring sees, which is the real one unless the limit
    // shortened the distance.
    const Vec3 result = from - away + (away + pull) * decay;
    if (glm::dot(to - from, result - to) > 0) {   // never beyond the target
        velocity = Vec3(0);
        return to;
    }
    velocity = (velocity - omega * pull) * decay;
    return result;
}

float SmoothDampAngle(float from, float to, float& velocity, float smoothTime, float delta, float maxSpeed) {
    // Puts the target on the nearer side of the start: from 350 to 10 it aims at 370, so results
    // may leave 0..360.
    return SmoothDamp(from, from + DeltaAngle(from, to), velocity, smoothTime, delta, maxSpeed);
}

// Shorter than this its square is no longer exact, and the result would not have length 1.
static constexpr float kShortest = 1e-15f;

Vec2 Normalized(Vec2 v) {
    const float length = glm::length(v);
    // Too short a vector gives an exact zero, and so does one whose length is not a number.
    // LookRotation and FromTo compare with that zero.
    return length > kShortest ? v / length : Vec2(0);
}

Vec3 Normalized(Vec3 v) {
    const float length = glm::length(v);
    return length > kShortest ? v / length : Vec3(0);
}

// Sine and cosine carry the same factor of both lengths, so neither vector needs length 1. Unlike
// an arc cosine this stays precise near 0 and 180.
float Angle(Vec3 from, Vec3 to) { return glm::degrees(std::atan2(glm::length(glm::cross(from, to)), glm::dot(from, to))); }

float SignedAngle(Vec2 from, Vec2 to) {
    // Adding zero makes a half turn +180, never -180.
    return glm::degrees(std::atan2(from.x * to.y - from.y * to.x + 0.0f, glm::dot(from, to)));
}

bool NearlyEqual(Vec3 a, Vec3 b) { return glm::dot(a - b, a - b) < 1e-10f; }

// A quaternion product applies its rightmost factor first. ToEuler relies on this order.
Quat FromEuler(Vec3 degrees) { return AngleAxis(degrees.y, kUp) * AngleAxis(degrees.x, kRight) * AngleAxis(degrees.z, kForward); }

Vec3 ToEuler(Quat rotation) {
    // The columns of the matrix are the turned right, up and forward axes. Doubles keep the small
    // differences near the poles.
    const glm::dmat3 axes(glm::normalize(glm::dquat(rotation)));
    const glm::dvec3 right = axes[0], up = axes[1], forward = axes[2];
    // The length of the forward axis seen from above, which is the cosine of the pitch.
    const double level = std::hypot(forward.x, forward.z);
    // Looking straight up or down, yaw and roll are the same turn: it is read as yaw.
    const bool steep = level < 1e-5;
    const double yaw = steep ? std::atan2(-right.z, right.x) : std::atan2(forward.x, forward.z);
    // Level is never negative, so pitch lies in -90..90 before wrapping. A larger one comes back
    // as another triple for the same rotation: (120, 0, 0) reads as (60, 180, 180).
    const double pitch = std::atan2(-forward.y, level);
    // Roll is what remains once yaw is taken back, so that it makes up for a yaw that is vague near the poles.
    const auto withoutYaw = [c = std::cos(yaw), s = std::sin(yaw)](const glm::dvec3& axis) { return axis.x * c - axis.z * s; };
    const double roll = steep ? 0 : std::atan2(-withoutYaw(up), withoutYaw(right));
    const auto degrees = [](double angle) { return Repeat(static_cast<float>(glm::degrees(angle)), 360); };
    return {degrees(pitch), degrees(yaw), degrees(roll)};
}

Quat AngleAxis(float degrees, Vec3 axis) { return glm::angleAxis(glm::radians(degrees), Normalized(axis)); }

Quat LookRotation(Vec3 forward, Vec3 up) {
    const Vec3 z = Normalized(forward), x = Normalized(glm::cross(up, z));
    // This test must come first: a zero z makes x zero as well.
    if (z == Vec3(0)) return kNoRotation;
    // Up is zero or parallel to the view, so it cannot settle the roll; the shortest turn from
    // forward is taken.
    if (x == Vec3(0)) return FromTo(kForward, z);
    return glm::quat_cast(glm::mat3(x, glm::cross(z, x), z));
}

Quat FromTo(Vec3 from, Vec3 to) {
    from = Normalized(from);
    to = Normalized(to);
    if (from == Vec3(0) || to == Vec3(0)) return kNoRotation;
    const float cosine = glm::dot(from, to);
    // The sum is a quaternion of the half angle before scaling: at 90 degrees its parts are 1 and
    // 1, normalised 0.707 each. Close to opposite both parts approach zero and the axis is lost.
    if (cosine > -0.999999f) return glm::normalize(Quat(1 + cosine, glm::cross(from, to)));
    // Opposite: any half turn does. About the upright, where that is possible.
    const Vec3 side = glm::cross(from, std::abs(from.y) < 0.9f ? kUp : kRight);
    // The double cross product is the part of the chosen axis at right angles to "from".
    return AngleAxis(180, glm::cross(side, from));
}

Mat4 Placement(Vec3 position, Quat rotation, Vec3 scale) {
    const glm::mat3 axes(rotation);
    // Scaling the columns scales along the object's own axes, before it is turned and moved.
    return {Vec4(axes[0] * scale.x, 0), Vec4(axes[1] * scale.y, 0), Vec4(axes[2] * scale.z, 0), Vec4(position, 1)};
}

Mat4 Perspective(float verticalDegrees, float aspect, float nearest, float farthest) {
    // LH_NO means left-handed with depth from -1 at nearest to 1 at farthest.
    return glm::perspectiveLH_NO(glm::radians(verticalDegrees), aspect, nearest, farthest);
}

Mat4 Orthographic(float halfHeight, float aspect, float nearest, float farthest) {
    const float halfWidth = halfHeight * aspect;
    return glm::orthoLH_NO(-halfWidth, halfWidth, -halfHeight, halfHeight, nearest, farthest);
}

Curve::Curve(std::vector<CurveKey> newKeys) : keys(std::move(newKeys)) {
    // Keys of equal time must keep their given order: at that time and after it the last one
    // counts, before it the first. This is how a curve can jump.
    std::stable_sort(keys.begin(), keys.end(), [](const CurveKey& a, const CurveKey& b) { return a.time < b.time; });
}

Curve Curve::Line(float fromTime, float fromValue, float toTime, float toValue) {
    const float slope = fromTime == toTime ? 0 : (toValue - fromValue) / (toTime - fromTime);
    return Curve({{fromTime, fromValue, slope, slope}, {toTime, toValue, slope, slope}});
}

float Curve::At(float time) const {
    if (keys.empty()) return 0;
    // Finds the first key strictly later than the time.
    const auto next = std::upper_bound(keys.begin(), keys.end(), time, [](float t, const CurveKey& key) { return t < key.time; });
    if (next == keys.begin()) return next->value;
    const CurveKey& from = next[-1];
    if (next == keys.end()) return from.value;
    // The span is above zero even with keys of equal time, since from.time <= time < next->time.
    const float span = next->time - from.time, t = (time - from.time) / span;
    const float t2 = t * t, t3 = t2 * t;
    // Tangents are slopes per unit of time, hence the factor span. With level tangents from 0 at
    // time 0 to 10 at time 2, time 0.5 gives t = 0.25 and 0.15625 * 10 = 1.5625.
    return (2 * t3 - 3 * t2 + 1) * from.value + (t3 - 2 * t2 + t) * span * from.outTangent + (3 * t2 - 2 * t3) * next->value +
           (t3 - t2) * span * next->inTangent;
}

}   // namespace engine
