#pragma once
// Vectors, turns and colours as the whole game uses them.
//
// Metres and degrees; x right, y up, z forward, left-handed. Positive turns are clockwise seen from the positive end
// of the axis: a yaw of 90 looks from +z to +x. Only the renderer and the physics adapters know that libraries differ.

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Quat = glm::quat;  // stored x, y, z, w; the constructor takes w first
using Mat4 = glm::mat4;
using Int2 = glm::ivec2;

constexpr float pi = 3.14159265358979f;
constexpr Vec3 right{1, 0, 0};
constexpr Vec3 up{0, 1, 0};
constexpr Vec3 forward{0, 0, 1};
constexpr Quat noTurn{1, 0, 0, 0};

/// Euler angles in degrees: about z, then x, then y.
Quat FromEuler(Vec3 degrees);
/// The inverse of FromEuler; each angle in 0..360.
Vec3 ToEuler(Quat turn);
Quat AngleAxis(float degrees, Vec3 axis);
/// Turns +z towards `direction`, with `above` as near to up as possible. A zero direction gives no turn.
Quat LookRotation(Vec3 direction, Vec3 above = up);
/// The turn that brings direction `from` to `to` the shortest way.
Quat FromToRotation(Vec3 from, Vec3 to);
float AngleBetween(Quat a, Quat b);  // degrees
float AngleBetween(Vec3 a, Vec3 b);  // degrees
Quat RotateTowards(Quat from, Quat to, float maxDegrees);

Vec3 MoveTowards(Vec3 from, Vec3 to, float maxDistance);
float MoveTowards(float from, float to, float maxDistance);
/// The shortest way from one angle to another, -180..180.
float DeltaAngle(float from, float to);
float Repeat(float value, float length);  // 0 up to, but without, length
float Clamp01(float value);
float Lerp(float from, float to, float share);  // share is held in 0..1
float InverseLerp(float from, float to, float value);
/// A zero vector stays zero instead of turning into not-a-number.
Vec3 Normalized(Vec3 v);
Vec3 ProjectOnPlane(Vec3 v, Vec3 normal);
inline float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }
inline float Largest(Vec3 v) { return glm::max(glm::max(v.x, v.y), v.z); }

Mat4 Compose(Vec3 position, Quat rotation, Vec3 scale);
Vec3 TransformPoint(const Mat4& m, Vec3 point);
Vec3 TransformDirection(const Mat4& m, Vec3 direction);

/// Red, green, blue and opacity, 0..1, as a painter would write them (not linear light).
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    bool operator==(const Color&) const = default;

    /// "#RGB", "#RRGGBB" or "#RRGGBBAA", with or without '#'. False when the text is no colour.
    static bool Parse(std::string_view text, Color& out);
    static Color Hex(std::uint32_t rgb, float alpha = 1);
    std::string ToHex() const;  // "RRGGBB", or "RRGGBBAA" when not opaque
    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
};
Color Lerp(Color from, Color to, float share);
/// Hue, saturation and value, 0..1 each.
Vec3 ToHsv(Color color);
Color FromHsv(Vec3 hsv, float alpha = 1);

/// An upright box in space. The default one is empty and grows with what it includes.
struct Bounds {
    Vec3 min{1e30f}, max{-1e30f};

    bool Empty() const { return min.x > max.x; }
    Vec3 Center() const { return (min + max) * 0.5f; }
    Vec3 Size() const { return Empty() ? Vec3(0) : max - min; }
    void Include(Vec3 point);
    void Include(const Bounds& other);
    bool Contains(Vec3 point) const;
    bool Touches(const Bounds& other) const;
    /// The upright box round this one after `m`.
    Bounds Transformed(const Mat4& m) const;
};

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
    bool Contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x < x + width && p.y < y + height; }
};

struct Ray {
    Vec3 origin{0}, direction{0, 0, 1};
    Vec3 At(float distance) const { return origin + direction * distance; }
};

}  // namespace engine
