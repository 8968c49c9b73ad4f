#pragma once

#include "engine/graphics/Shapes.h"

#include <cstdint>
#include <vector>

namespace engine {

/// Solid bodies in the world, sorted so that millions of rays find what they hit. Many threads may ask at once.
class SolidTree {
public:
    void Add(const Solid& solid, const Mat4& placed);
    /// After the last Add, before the first question.
    void Sort();

    struct Hit {
        float distance = 0;  // 0 when the ray begins inside the body
        int body = -1;       // -1: nothing was hit
    };
    Hit Nearest(Vec3 origin, Vec3 direction, float farthest) const;
    bool Blocked(Vec3 origin, Vec3 direction, float farthest) const;
    /// Which way the surface of a body faces at a point on it.
    Vec3 Normal(int body, Vec3 point) const;
    const Solid& At(int body) const { return bodies[static_cast<std::size_t>(body)].solid; }

private:
    /// Four numbers that the processor handles at once; the last one isn't used.
    using Four = float __attribute__((vector_size(16)));
    static Four ToFour(Vec3 v) { return Four{v.x, v.y, v.z, 0}; }

    struct Box {
        Four min, max;
    };
    /// A ray as boxes like it.
    struct Line {
        Four origin, inverse;  // one divided by each part of the direction
        Line(Vec3 origin, Vec3 direction);
    };
    struct Placed {
        Solid solid;
        bool upright;      // it fills its bounds
        glm::mat3 toUnit;  // to a body that reaches from -1 to 1
        Vec3 center;
        Bounds bounds;
        Box box;  // the same
    };
    struct Node {
        Box box;
        std::uint32_t first;  // inner: the first of two children; leaf: the first body
        std::uint32_t count;  // 0: an inner node
    };
    static float Enter(const Box& box, const Line& line, float farthest);
    static float Enter(const Placed& body, Vec3 origin, Vec3 direction, const Line& line, float farthest);
    void Split(std::size_t node, std::size_t from, std::size_t to);

    std::vector<Placed> bodies;
    std::vector<Node> nodes;
};

}  // namespace engine
