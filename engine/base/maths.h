#pragma once
#include <cmath>
#include <concepts>
#include <cstdint>
#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// The engine's space: left-handed, y up, z forward, x right; metres and degrees. Yaw 0 looks along +z and
// grows towards +x. Factors of Lerp and its like are clamped to 0..1 unless the name says otherwise.
namespace engine {

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Quat = glm::quat;
using Mat4 = glm::mat4;

inline constexpr float kPi = 3.14159265358979f;
inline constexpr Vec3 kUp{0, 1, 0}, kForward{0, 0, 1}, kRight{1, 0, 0};
inline constexpr Quat kNoRotation{1, 0, 0, 0};

// Red, green, blue and opacity, each 0..1, as stored in pictures and tokens.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    bool operator==(const Color&) const = default;
    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    static Color FromHex(std::uint32_t rgb);   // 0xRRGGBB, opaque
    std::uint32_t ToHex() const;               // without opacity, halves to even
};
Color operator*(const Color& a, const Color& b);
// "#RRGGBB", "#RRGGBBAA", or a name of the look's colours with an opacity behind it, if any: "night 0.8".
std::optional<Color> ParseColor(std::string_view text);
void NameColor(std::string name, Color color);

// A number, or one of the look's measures by name, with "-" before it if need be: "24", "gap", "-gutter".
std::optional<float> ParseMeasure(std::string_view text);
void NameMeasure(std::string name, float value);
float FindMeasure(std::string_view name, float otherwise);

// A rectangle by its lower left corner and size.
struct Area {
    float x = 0, y = 0, width = 0, height = 0;
    bool operator==(const Area&) const = default;
    float Right() const { return x + width; }
    float Top() const { return y + height; }
    Vec2 Center() const { return {x + width / 2, y + height / 2}; }
    Vec2 Size() const { return {width, height}; }
    bool Contains(Vec2 point) const;   // lower and left edges belong to it
    bool Overlaps(const Area& other) const;
};

// low first: with low > high the result is low for values below it, else high.
float Clamp(float value, float low, float high);
template <std::integral I> constexpr I Clamp(I value, std::type_identity_t<I> low, std::type_identity_t<I> high) {
    return value < low ? low : value > high ? high : value;
}
float Clamp01(float value);
float RoundHalfEven(float value);
int RoundToInt(float value);   // halves to even
// Truncates towards zero; not a number gives 0, what an int cannot hold its nearest end.
int ToInt(double value);

float Lerp(float from, float to, float t);
float LerpUnclamped(float from, float to, float t);
float InverseLerp(float from, float to, float value);   // 0 when both ends are equal
float LerpAngle(float from, float to, float t);         // by the shorter way
Vec2 Lerp(Vec2 from, Vec2 to, float t);
Vec3 Lerp(Vec3 from, Vec3 to, float t);
Color Lerp(const Color& from, const Color& to, float t);
Quat Lerp(Quat from, Quat to, float t);   // normalised
Quat Slerp(Quat from, Quat to, float t);
float MoveTowards(float from, float to, float step);
Vec3 MoveTowards(Vec3 from, Vec3 to, float step);
float Repeat(float value, float length);   // into 0 <= v < length
float DeltaAngle(float from, float to);    // -180 < d <= 180

// Critically damped smoothing; `velocity` is the caller's to keep between calls.
float SmoothDamp(float from, float to, float& velocity, float smoothTime, float delta, float maxSpeed = INFINITY);
Vec3 SmoothDamp(Vec3 from, Vec3 to, Vec3& velocity, float smoothTime, float delta, float maxSpeed = INFINITY);
float SmoothDampAngle(float from, float to, float& velocity, float smoothTime, float delta, float maxSpeed = INFINITY);

Vec2 Normalized(Vec2 v);   // zero stays zero
Vec3 Normalized(Vec3 v);
float Angle(Vec3 from, Vec3 to);         // 0..180
float SignedAngle(Vec2 from, Vec2 to);   // counter-clockwise positive
bool NearlyEqual(Vec3 a, Vec3 b);        // squared distance below 1e-10

// Euler angles turn about z first, then x, then y. Read back each is 0 <= angle < 360.
Quat FromEuler(Vec3 degrees);
Vec3 ToEuler(Quat rotation);
Quat AngleAxis(float degrees, Vec3 axis);
Quat LookRotation(Vec3 forward, Vec3 up = kUp);   // a zero direction gives no rotation
Quat FromTo(Vec3 from, Vec3 to);

Mat4 Placement(Vec3 position, Quat rotation, Vec3 scale);
Mat4 Perspective(float verticalDegrees, float aspect, float nearest, float farthest);
Mat4 Orthographic(float halfHeight, float aspect, float nearest, float farthest);

// A curve through keys: cubic between them, level beyond the first and last.
struct CurveKey {
    float time = 0, value = 0, inTangent = 0, outTangent = 0;
    bool operator==(const CurveKey&) const = default;
};
class Curve {
public:
    Curve() = default;
    Curve(std::vector<CurveKey> keys);
    static Curve Line(float fromTime, float fromValue, float toTime, float toValue);

    float At(float time) const;   // 0 without keys
    std::span<const CurveKey> Keys() const { return keys; }
    bool operator==(const Curve&) const = default;

private:
    std::vector<CurveKey> keys;   // by time
};

}   // namespace engine
