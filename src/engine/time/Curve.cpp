#include "engine/time/Curve.h"

#include "engine/data/describe.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

float Slope(const Curve::Key& a, const Curve::Key& b) {
    return b.time > a.time ? (b.value - a.value) / (b.time - a.time) : 0;
}

/// A time outside the keys as one within them.
float Inside(float time, float first, float last, CurveEnd end) {
    const float length = last - first;
    if (end == CurveEnd::Hold || length <= 0) return std::clamp(time, first, last);
    if (end == CurveEnd::Repeat) return first + Repeat(time - first, length);
    const float there = Repeat(time - first, 2 * length);
    return first + (there > length ? 2 * length - there : there);
}

}  // namespace

Curve::Curve(std::vector<Key> all) : keys(std::move(all)) {
    std::stable_sort(keys.begin(), keys.end(), [](const Key& a, const Key& b) { return a.time < b.time; });
}

Curve Curve::Straight(std::vector<Vec2> points) {
    Curve curve = Smooth(std::move(points));
    for (std::size_t i = 1; i < curve.keys.size(); ++i)
        curve.keys[i - 1].out = curve.keys[i].in = Slope(curve.keys[i - 1], curve.keys[i]);
    return curve;
}

Curve Curve::Smooth(std::vector<Vec2> points) {
    std::vector<Key> all;
    for (const Vec2 p : points) all.push_back({p.x, p.y});
    Curve curve(std::move(all));
    auto& k = curve.keys;
    for (std::size_t i = 0; i < k.size(); ++i) {
        const float left = i > 0 ? Slope(k[i - 1], k[i]) : Slope(k[0], k[std::min<std::size_t>(1, k.size() - 1)]);
        const float right = i + 1 < k.size() ? Slope(k[i], k[i + 1]) : left;
        // The harmonic mean keeps the curve between its keys; at a peak it lies flat.
        k[i].in = k[i].out = left * right > 0 ? 2 * left * right / (left + right) : 0;
    }
    return curve;
}

float Curve::At(float time) const {
    if (keys.empty()) return 0;
    const float first = keys.front().time, last = keys.back().time;
    if (time < first) time = Inside(time, first, last, before);
    else if (time > last) time = Inside(time, first, last, after);
    const auto next =
        std::upper_bound(keys.begin(), keys.end(), time, [](float t, const Key& k) { return t < k.time; });
    if (next == keys.end()) return keys.back().value;
    if (next == keys.begin()) return keys.front().value;
    const Key &a = *(next - 1), &b = *next;
    const float length = b.time - a.time, t = (time - a.time) / length;
    const float out = a.out * length, in = b.in * length, way = b.value - a.value;
    return a.value + t * (out + t * (3 * way - 2 * out - in + t * (out + in - 2 * way)));
}

void ReadData(const Json& value, Curve& out, DataReader& reader) {
    if (value.is_number()) return void(out = Curve(value.get<float>()));
    const bool full = value.is_object();
    const Json& list = full && value.contains("keys") ? value["keys"] : value;
    if (!list.is_array()) return reader.Problem("expected a number, a list of keys, or \"keys\" in { }");

    std::vector<Vec2> points;
    std::vector<Curve::Key> keys;
    for (const Json& key : list) {
        std::vector<float> n;
        ReadData(key, n, reader);
        if (n.size() < 2 || n.size() > 4 || (!keys.empty() && (n.size() > 2) != points.empty()))
            return reader.Problem("expected keys of a time and a value, all with one or two slopes or all without");
        if (n.size() == 2) points.push_back({n[0], n[1]});
        keys.push_back({n[0], n[1], n.size() > 2 ? n[2] : 0, n.empty() ? 0 : n.back()});
    }
    bool straight = false;
    CurveEnd before = CurveEnd::Hold, after = CurveEnd::Hold;
    const Json settings = full ? value : Json::object();
    for (const auto& [name, item] : settings.items()) {
        if (name == "straight") ReadData(item, straight, reader);
        else if (name == "before") ReadData(item, before, reader);
        else if (name == "after") ReadData(item, after, reader);
        else if (name != "keys") reader.Problem("there is no '" + name + "' in a curve");
    }
    out = points.empty() ? Curve(std::move(keys)) : straight ? Curve::Straight(points) : Curve::Smooth(points);
    out.before = before;
    out.after = after;
}

}  // namespace engine
