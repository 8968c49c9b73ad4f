#pragma once
// Inside the renderer: the painted sky.

#include "engine/base/Pool.h"
#include "engine/graphics/Surfaces.h"

#include <optional>

namespace engine {

/// A dome with painted pictures of day, evening and night, drawn behind everything else.
class Sky {
public:
    Sky();
    /// Into the view of `lighting`, where nothing else was drawn. `hour` blends the pictures: 0 day, 1 evening, 2
    /// night.
    void Draw(const Lighting& lighting, float hour);

private:
    const Texture& Picture(int hour);

    Shader one, both;
    engine::Picture pictures[3];
    PoolWork coming[3];  // paint them meanwhile
    std::optional<Texture> painted[3];
    Buffer dome;
    std::size_t count = 0;
};

}  // namespace engine
