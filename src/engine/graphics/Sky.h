#pragma once
// Inside the renderer: the painted sky.

#include "engine/graphics/Surfaces.h"

#include <future>
#include <optional>

namespace engine {

/// A dome with two painted pictures, day and evening, drawn behind everything else.
class Sky {
public:
    Sky();
    /// Into the view of `lighting`, where nothing else was drawn. `evening` blends the pictures, 0..1.
    void Draw(const Lighting& lighting, float evening, Color tint);

    /// 360 degrees wide, from 62 degrees above the horizon down to it.
    static Picture Paint(bool evening);

private:
    Shader one, both;
    Texture day;
    std::future<Picture> comingNight;  // is painted meanwhile
    std::optional<Texture> night;
    Buffer dome;
    std::size_t count = 0;
};

}  // namespace engine
