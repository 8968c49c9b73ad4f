#pragma once

#include "engine/base/math.h"
#include "engine/graphics/gl.h"
#include "engine/ui/DrawList.h"

#include <functional>
#include <memory>

namespace engine {

/// Draws the interface, when the renderer says that it is its turn.
class InterfaceRenderer {
public:
    /// Listens to the renderer from now on.
    static void Start();

    struct Cost {
        std::size_t shapes = 0, runs = 0;
    };
    static Cost LastCost();  // of the screen, in the last frame

private:
    InterfaceRenderer();
    static InterfaceRenderer& Get();
    void Draw(const Mat4& toCard, const std::function<void(DrawList&)>& paint);

    std::vector<Shader> shaders;  // by ShapeKind
    Buffer buffer;
    Texture letters;
    DrawList list;
    std::vector<std::uint32_t> indices;
    Cost cost;
};

}  // namespace engine
