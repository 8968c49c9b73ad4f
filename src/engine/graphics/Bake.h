#pragma once
// Light that is worked out once for each corner and then only mixed: daylight and lamplight, with one bounce.

#include "engine/graphics/Shapes.h"

#include <array>
#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

namespace engine {

/// What reaches a corner, as the vertex buffer holds it: root(light / 4) in 0..255 for red, green and blue. In the
/// shader: `light = 4 * v * v`, times the strength of day or lamps at this hour.
struct CornerLight {
    std::array<std::uint8_t, 3> day{}, lamps{};
};

/// The light of one mesh at its place.
struct BakedMesh {
    enum Flag : std::uint8_t {
        Sunny = 1,   // the sun reaches it at some point: only these need the shader with the shadow map
        Hidden = 2,  // lies inside or against something solid: needn't be drawn at all
    };
    std::vector<CornerLight> corners;     // one for each vertex of the mesh
    std::vector<std::uint8_t> triangles;  // flags, one for each triangle
};

/// Light at a point, linear, for things that walk or are carried.
struct LightSample {
    Vec3 day{1}, lamps{0};
};

struct BakeLamp {
    Vec3 position{0};
    Vec3 color{1};  // linear, times its strength: a hanging lamp has (2.3, 2.0, 1.6)
};

/// Keeps the light of everything that stands still. Tell it what stands where, let it work on its threads, and fetch
/// what is new; after the first time only what was moved and its surroundings are worked out again. Results are kept on
/// disk, so that the next start finds them. Main thread only.
///
///     Bake bake(UserFolder() / "light" / "town", DataFolder() / "light" / "town");
///     const int shelf = bake.Add("shop/shelf", transform.ToWorld());
///     bake.Start();
///     ...                                            // each frame
///     for (int thing : bake.TakeFinished()) Upload(thing, *bake.Light(thing, Detail::Near));
class Bake {
public:
    /// `stored` is the file that keeps the results; empty: they aren't kept. `shipped` came with the game; of both
    /// files the one is taken that leaves less to do.
    explicit Bake(std::filesystem::path stored = {}, std::filesystem::path shipped = {});
    ~Bake();
    Bake(const Bake&) = delete;

    /// Towards the sun, at any hour.
    static Vec3 SunDirection();

    /// A thing that stands still, by the name of its shape. The number is its own until Remove.
    int Add(std::string_view shape, const Mat4& placed);
    /// Another shape in its place, with its light. False, and nothing changes, when that one needs light of its own.
    bool Wear(int thing, std::string_view shape);
    void Move(int thing, const Mat4& placed);
    /// It is on its way to somewhere: it keeps its light, but shades nothing until Move.
    void Lift(int thing);
    void Remove(int thing);
    void SetLamps(std::vector<BakeLamp> lamps);
    /// The insides of buildings: light that enters them is thrown about, and is warmer.
    void SetRooms(std::vector<Bounds> rooms);

    /// Begins to work out what is missing since the last time. Changes made while it works wait for the next Start.
    void Start();
    bool IsBusy() const;
    float Progress() const;              // 0..1; 1 when there is nothing to do
    std::size_t CornersToLight() const;  // since Start, those that are done included
    void Wait();                         // until it is done
    /// Keeps the results on disk now; it happens by itself at the end.
    void Store();
    /// Things whose light is new since the last call.
    std::vector<int> TakeFinished();

    /// Null until it was worked out for the first time. A new result is a new object: keep the pointer while using it.
    std::shared_ptr<const BakedMesh> Light(int thing, Detail detail) const;
    /// Cheap enough for every walker in every frame.
    LightSample At(Vec3 point) const;
    /// Rises whenever At may have new answers.
    unsigned Changes() const;

private:
    struct Work;
    std::unique_ptr<Work> work;
};

}  // namespace engine
