#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

/// The 32 layers that sort objects for the physics, the cameras and the lights. Their names, and which of them pass
/// through each other, stand in data/layers.json:
///
///     { "names": ["Default", "Player", ...], "ignore": [["Player", "Customer"], ...] }
class Layers {
public:
    static constexpr int count = 32;

    static int Find(std::string_view name);  // -1 when there is none
    static const std::string& Name(int layer);
    /// Whether things of these layers push and touch each other.
    static bool Collide(int a, int b);
    /// All layers that `layer` collides with.
    static std::uint32_t CollisionMask(int layer);
    static void Clear();  // the next question reads the file again
};

/// A set of layers, for queries and cameras. In data: a list of names, or "All".
struct LayerMask {
    std::uint32_t bits = 0xFFFFFFFFu;

    static constexpr LayerMask All() { return {}; }
    static constexpr LayerMask None() { return {0}; }
    static constexpr LayerMask Of(int layer) { return {1u << layer}; }
    /// By names that exist; an unknown one throws.
    static LayerMask Of(std::initializer_list<std::string_view> names);
    constexpr bool Has(int layer) const { return (bits >> layer) & 1u; }
    constexpr LayerMask Without(LayerMask other) const { return {bits & ~other.bits}; }
    constexpr bool operator==(const LayerMask&) const = default;
};

/// One layer, for fields. In data: its name.
struct LayerIndex {
    int index = 0;
};

}  // namespace engine
