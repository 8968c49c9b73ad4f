/*
 * Computes turns, steps, colours and boxes on top of glm, with care for input that has no
 * direction or no range. Normalized gives zero for very short vectors, and LookRotation tests for
 * that zero to choose another axis or no turn. Repeat brings angles and hues into a single round
 * for ToEuler, DeltaAngle and the colour conversions.
 */
#include "engine/base/math.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

namespace engine {

Quat AngleAxis(float degrees, Vec3 axis) { return glm::angleAxis(glm::radians(degrees), Normalized(axis)); }

Quat FromEuler(Vec3 degrees) {
    // The rightmost factor acts first. ToEuler takes the matrix apart in this same order, so the
    // two must change together.
    return AngleAxis(degrees.y, up) * AngleAxis(degrees.x, right) * AngleAxis(degrees.z, forward);
}

Vec3 ToEuler(Quat q) {
    const glm::mat3 m = glm::mat3_cast(glm::normalize(q));
    // With m = Ry * Rx * Rz the z column is (sin y cos x, -sin x, cos y cos x).
    const float sinX = std::clamp(-m[2].y, -1.0f, 1.0f);
    Vec3 e;
    e.x = std::asin(sinX);
    // The limit is about 89.7 degrees; beyond it cos x is too small to divide out reliably.
    if (std::abs(sinX) < 0.99999f) {
        e.y = std::atan2(m[2].x, m[2].z);
        e.z = std::atan2(m[0].y, m[1].y);
    } else {  // looking straight up or down: the turn about z and about y are the same, so y takes it all
        e.y = std::atan2(-m[0].z, m[0].x);
        e.z = 0;
    }
    e = glm::degrees(e);
    // asin gives -90..90, so an x of -10 comes out as 350.
    return {Repeat(e.x, 360), Repeat(e.y, 360), Repeat(e.z, 360)};
}

Quat LookRotation(Vec3 direction, Vec3 above) {
    const Vec3 z = Normalized(direction);
    if (z == Vec3(0)) return noTurn;
    Vec3 x = Normalized(glm::cross(above, z));
    // `above` is zero or runs along z, so another helper is needed. Straight up it is -forward and
    // straight down +forward, which keeps x pointing right in both cases.
    if (x == Vec3(0)) x = Normalized(glm::cross(std::abs(z.y) > 0.9f ? forward * -z.y : up, z));
    return glm::normalize(glm::quat_cast(glm::mat3(x, glm::cross(z, x), z)));
}

Quat FromToRotation(Vec3 from, Vec3 to) {
    const Vec3 a = Normalized(from), b = Normalized(to);
    const float d = glm::dot(a, b);
    if (d > 0.999999f) return noTurn;
    // Opposite directions have a vanishing cross product, so an axis at right angles to a is made
    // from whichever helper doesn't lie along a.
    if (d < -0.999999f) return AngleAxis(180, glm::cross(std::abs(a.x) < 0.9f ? right : up, a));
    const Vec3 c = glm::cross(a, b);
    // 1 + cos and the sine are both 2 cos(half) times what the quaternion needs, so normalizing
    // yields the half angle without trigonometry.
    return glm::normalize(Quat(1 + d, c.x, c.y, c.z));
}

float AngleBetween(Quat a, Quat b) {
    // q and -q are the same turn, hence the absolute value; the minimum keeps rounding from
    // pushing acos out of its range.
    const float d = std::min(std::abs(glm::dot(a, b)), 1.0f);
    return d > 0.999999f ? 0 : glm::degrees(2 * std::acos(d));
}

// Needs no unit vectors and stays exact near 0 and 180, where acos would not.
float AngleBetween(Vec3 a, Vec3 b) { return glm::degrees(std::atan2(glm::length(glm::cross(a, b)), glm::dot(a, b))); }

Quat RotateTowards(Quat from, Quat to, float maxDegrees) {
    const float angle = AngleBetween(from, to);
    return angle <= maxDegrees ? to : glm::slerp(from, to, maxDegrees / angle);
}

Vec3 MoveTowards(Vec3 from, Vec3 to, float maxDistance) {
    const Vec3 way = to - from;
    const float distance = glm::length(way);
    // A negative maxDistance moves away from `to`; the test for 0 then prevents a division by
    // zero.
    return distance <= maxDistance || distance == 0 ? to : from + way * (maxDistance / distance);
}

float MoveTowards(float from, float to, float maxDistance) {
    return std::abs(to - from) <= maxDistance ? to : from + std::copysign(maxDistance, to - from);
}

float DeltaAngle(float from, float to) {
    // From 350 to 10 this is 20; from 10 to 350 it is 340, which becomes -20. Exact opposites give
    // 180, not -180.
    const float d = Repeat(to - from, 360);
    return d > 180 ? d - 360 : d;
}

float Repeat(float value, float length) {
    const float r = value - std::floor(value / length) * length;
    // Rounding can lift a tiny negative value to length itself: -1e-9 with 360 gives 360, which
    // has to count as 0.
    return r < length ? std::max(r, 0.0f) : 0;
}

float Clamp01(float value) { return std::clamp(value, 0.0f, 1.0f); }
float Lerp(float from, float to, float share) { return from + (to - from) * Clamp01(share); }
float InverseLerp(float from, float to, float value) { return from == to ? 0 : Clamp01((value - from) / (to - from)); }

Vec3 Normalized(Vec3 v) {
    const float length = glm::length(v);
    return length > 1e-9f ? v / length : Vec3(0);
}

Vec3 ProjectOnPlane(Vec3 v, Vec3 normal) {
    const float square = glm::dot(normal, normal);
    // Dividing by the squared length allows a normal of any length; one near zero leaves v as it
    // is.
    return square > 1e-12f ? v - normal * (glm::dot(v, normal) / square) : v;
}

Mat4 Compose(Vec3 position, Quat rotation, Vec3 scale) {
    // Scaling the columns makes the scale act first, along the object's own axes, then the turn,
    // then the shift.
    const glm::mat3 r = glm::mat3_cast(rotation);
    return {Vec4(r[0] * scale.x, 0), Vec4(r[1] * scale.y, 0), Vec4(r[2] * scale.z, 0), Vec4(position, 1)};
}

Vec3 TransformPoint(const Mat4& m, Vec3 point) { return Vec3(m * Vec4(point, 1)); }
// The 0 drops the shift, but scale remains, so a unit direction may come out longer or shorter.
Vec3 TransformDirection(const Mat4& m, Vec3 direction) { return Vec3(m * Vec4(direction, 0)); }

bool Color::Parse(std::string_view text, Color& out) {
    if (!text.empty() && text[0] == '#') text.remove_prefix(1);
    if (text.size() != 3 && text.size() != 6 && text.size() != 8) return false;
    int digits[8];
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        if (c >= '0' && c <= '9') digits[i] = c - '0';
        else if (c >= 'a' && c <= 'f') digits[i] = c - 'a' + 10;
        else if (c >= 'A' && c <= 'F') digits[i] = c - 'A' + 10;
        else return false;
    }
    if (text.size() == 3) {
        // One digit counts as itself doubled: 8 / 15 equals 0x88 / 255.
        out = {digits[0] / 15.0f, digits[1] / 15.0f, digits[2] / 15.0f, 1};
        return true;
    }
    const auto channel = [&](int i) { return (digits[2 * i] * 16 + digits[2 * i + 1]) / 255.0f; };
    out = {channel(0), channel(1), channel(2), text.size() == 8 ? channel(3) : 1};
    return true;
}

Color Color::Hex(std::uint32_t rgb, float alpha) {
    return {((rgb >> 16) & 255) / 255.0f, ((rgb >> 8) & 255) / 255.0f, (rgb & 255) / 255.0f, alpha};
}

std::string Color::ToHex() const {
    const auto byte = [](float v) { return static_cast<unsigned>(std::lround(Clamp01(v) * 255)); };
    char text[9];
    // Opacity is judged after rounding: 0.999 becomes 255 and is left out.
    if (byte(a) == 255) std::snprintf(text, sizeof text, "%02X%02X%02X", byte(r), byte(g), byte(b));
    else std::snprintf(text, sizeof text, "%02X%02X%02X%02X", byte(r), byte(g), byte(b), byte(a));
    return text;
}

Color Lerp(Color from, Color to, float share) {
    return {Lerp(from.r, to.r, share), Lerp(from.g, to.g, share), Lerp(from.b, to.b, share), Lerp(from.a, to.a, share)};
}

Vec3 ToHsv(Color c) {
    const float high = std::max({c.r, c.g, c.b}), low = std::min({c.r, c.g, c.b}), range = high - low;
    if (range <= 0) return {0, 0, high};
    float hue;
    if (high == c.r) hue = (c.g - c.b) / range;
    else if (high == c.g) hue = 2 + (c.b - c.r) / range;
    else hue = 4 + (c.r - c.g) / range;
    // Red lies at 0, green at 2 and blue at 4 of six. Magenta gets -1 from the red case, which
    // Repeat turns into 5/6.
    return {Repeat(hue / 6, 1), range / high, high};
}

Color FromHsv(Vec3 hsv, float alpha) {
    const auto channel = [&](float n) {
        // With hue 1/3, k is 1 for red, 5 for green and 3 for blue; at full saturation red and
        // blue lose all of hsv.z and green loses nothing.
        const float k = Repeat(n + hsv.x * 6, 6);
        return hsv.z - hsv.z * hsv.y * std::clamp(std::min(k, 4 - k), 0.0f, 1.0f);
    };
    return {channel(5), channel(3), channel(1), alpha};
}

void Bounds::Include(Vec3 point) {
    min = glm::min(min, point);
    max = glm::max(max, point);
}

void Bounds::Include(const Bounds& other) {
    min = glm::min(min, other.min);
    max = glm::max(max, other.max);
}

bool Bounds::Contains(Vec3 p) const {
    return glm::all(glm::greaterThanEqual(p, min)) && glm::all(glm::lessThanEqual(p, max));
}

bool Bounds::Touches(const Bounds& o) const {
    return glm::all(glm::lessThanEqual(min, o.max)) && glm::all(glm::lessThanEqual(o.min, max));
}

Bounds Bounds::Transformed(const Mat4& m) const {
    // An empty box has centre and size 0, so going on would turn it into a point that no longer
    // counts as empty.
    if (Empty()) return *this;
    const Vec3 center = TransformPoint(m, Center()), half = Size() * 0.5f;
    // Absolute values add up the farthest reach of the turned half axes: a unit cube turned 45
    // degrees about y reaches 0.707 along x and z instead of 0.5.
    const Vec3 reach = glm::abs(Vec3(m[0])) * half.x + glm::abs(Vec3(m[1])) * half.y + glm::abs(Vec3(m[2])) * half.z;
    return {center - reach, center + reach};
}

}  // namespace engine
