#pragma once
// Inside the renderer: what a surface needs from its shader, and triangles sorted by that.

#include "engine/graphics/GraphicsSettings.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/LiveModel.h"
#include "engine/graphics/gl.h"

#include <map>
#include <memory>
#include <vector>

namespace engine {

/// Parts of the surface shader; surfaceShader.h says what each does.
enum Trait : unsigned {
    Sun = 1,
    Print = 2,
    Shiny = 4,
    Glossy = 8,
    Live = 16,
    Lights = 32,
    Clear = 64,
    Pane = 128,     // with Clear
    Flat = 256,     // with Clear
    Added = 512,    // light that is added to what is behind it; with Clear
    Caster = 1024,  // drawn into the shadow map alone
    Hard = 2048,    // one look-up in the shadow map instead of four
    Small = 4096,   // mirrors per corner from a few metres on
    Fine = 8192     // nine look-ups in the shadow map, where a graphics card draws
};

/// Triangles that can be drawn in one call: the same parts of the shader, the same picture, the same room.
struct DrawnSurface {
    unsigned traits = 0;
    std::shared_ptr<Image> image;
    const Room* room = nullptr;  // none: outdoors

    bool operator==(const DrawnSurface&) const = default;
};

/// A heap of triangles, each kind by itself, on its way to the card.
class Batch {
public:
    struct Run {
        DrawnSurface surface;
        int layer = 0;
        bool far = false;  // of the simpler version
        std::vector<std::uint32_t> indices;
        std::uint32_t first = 0, count = 0;  // once uploaded
        bool Fits(const DrawnSurface& s, int l, bool f) const { return layer == l && far == f && surface == s; }
    };

    std::vector<Corner> corners;
    std::vector<Run> runs;

    /// The number of the run for this kind.
    std::size_t FindRun(const DrawnSurface& surface, int layer, bool far = false);
    /// Forgets the triangles, and runs that had none.
    void Clear();
    void Upload(Buffer& buffer, Buffer::Use use);
    static Buffer MakeBuffer();
};

/// Lets live models write into a batch.
class BatchSink final : public LiveTriangles {
public:
    explicit BatchSink(Batch& batch, int layer = 0) : batch(batch), layer(layer) {}
    Room Add(Kind kind, std::size_t corners, std::size_t indices, const std::shared_ptr<Image>& image) override;

    const engine::Room* room = nullptr;  // where they are
    std::size_t lastRun = 0;             // that was written to

private:
    Batch& batch;
    int layer;
};

/// The state in which solid things are drawn.
void PrepareForSolids();
/// Draws triangles that one sees through, once their shader is in use.
void DrawClear(unsigned traits, const Buffer& buffer, std::size_t first, std::size_t count);

/// Everything that the shaders need to know about a view.
struct Lighting {
    LightOfDay now;
    const Room* inside = nullptr;  // where the camera is
    Mat4 toCard{1}, toShadow{1};
    Vec3 eye{0};
    float brightness = 1;
    float clearAir = 12;                                     // metres before the haze begins
    const Texture* shadowMap = nullptr;                      // none: no sun
    std::vector<Vec4> lightPlaces, lightColors, lightBeams;  // of moving lights; none, or four of each
};

/// The shader in all its forms, each made when it is first needed.
class SurfaceShaders {
public:
    void Begin(const Lighting& lighting, ShadowKind shadows = GraphicsSettings::Current().shadows);
    /// Ready to draw: shader, picture, blending.
    void Use(const DrawnSurface& surface);

private:
    struct Made {
        Shader shader;
        unsigned seen = 0;  // the view for which its values were set last
    };
    std::map<unsigned, Made> made;
    Lighting lighting;
    ShadowKind shadows{};
    unsigned view = 0;
    DrawnSurface used;
    bool any = false;
};

}  // namespace engine
