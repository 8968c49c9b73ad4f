#pragma once

#include "engine/base/math.h"
#include "engine/data/Type.h"

#include <boost/describe/enum.hpp>

#include <vector>

namespace engine {

/// What a curve does before its first and after its last key.
enum class CurveEnd { Hold, Repeat, BackAndForth };
BOOST_DESCRIBE_ENUM(CurveEnd, Hold, Repeat, BackAndForth)

/// A value that changes along a line through keys. In data a number, or a list of keys:
///
///     "damage": [[0, 1], [0.8, 0.5], [1, 0]]                            smooth, never beyond its keys
///     "hop":    [[0, 0, 4], [0.5, 1, 0], [1, 0, -4]]                    with the slope at each key
///     "wave":   { "keys": [[0, 0], [1, 1]], "straight": true, "before": "Hold", "after": "BackAndForth" }
///
/// A key with four numbers has one slope on the way in and another on the way out.
class Curve {
public:
    struct Key {
        float time, value;
        float in = 0, out = 0;  // slopes: value per time
    };

    Curve() = default;  // 0 everywhere
    Curve(float constant) : keys{{0, constant}} {}
    /// The slopes come out smooth.
    static Curve Smooth(std::vector<Vec2> points);
    static Curve Straight(std::vector<Vec2> points);
    /// In any order; of several at the same time the last one holds from there on.
    explicit Curve(std::vector<Key> keys);

    float At(float time) const;
    float operator()(float time) const { return At(time); }
    const std::vector<Key>& Keys() const { return keys; }
    float Length() const { return keys.empty() ? 0 : keys.back().time; }  // time of the last key

    CurveEnd before = CurveEnd::Hold, after = CurveEnd::Hold;

private:
    std::vector<Key> keys;
};

void ReadData(const Json& value, Curve& out, DataReader& reader);

}  // namespace engine
