#pragma once

#include "engine/base/math.h"
#include "engine/data/Type.h"

#include <vector>

namespace engine {

/// A colour that changes along 0..1. In data one colour, colours evenly spread, or colours with their places:
///
///     "sky": "#F58B45"        "glow": ["#FFF", "#FFFFFF00"]        "heat": [[0, "#000"], [0.3, "#A00"], [1, "#FF8"]]
class Gradient {
public:
    struct Key {
        float at;  // 0..1
        Color color;
    };

    Gradient() = default;  // white
    Gradient(Color color) : keys{{0, color}} {}
    Gradient(std::vector<Key> keys);

    Color At(float share) const;

private:
    std::vector<Key> keys;
};

void ReadData(const Json& value, Gradient& out, DataReader& reader);

}  // namespace engine
