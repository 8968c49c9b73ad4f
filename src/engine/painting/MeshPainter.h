#pragma once

#include "engine/graphics/Image.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/mesh.h"
#include "engine/painting/texels.h"

#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

namespace engine {

/// Paints by hand on the picture that a mesh wears: strokes, stickers and text, wherever a ray hits it, with ten steps
/// back. Everything spreads over the surface itself, so that a stroke goes on across the seams of the picture.
///
///     auto image = Image::Make(Picture(1024, 1024, Color()));
///     model->OwnMaterial("Paint").SetImage(image);
///     MeshPainter painter(model->GetMesh(), "Paint", image);
///     painter.Stroke(ray, {.size = 0.04f, .color = red});   // each frame while the button is down
///     painter.EndStroke();
///
/// Rays and sizes are those of the mesh, in metres: a ray of the world goes through Transform::PointToLocal first. Each
/// triangle needs a place of its own in the picture; Unwrap.h makes them for meshes that have none.
class MeshPainter {
public:
    /// Of several parts of the mesh the one with this material; "" for all. What it paints on may hold a picture
    /// already.
    MeshPainter(std::shared_ptr<const Mesh> mesh, std::string_view material, std::shared_ptr<Image> image);

    struct Hit {
        Vec3 point{0}, normal{0};
        Vec2 uv{0};
        float distance = 0;
    };
    /// Where a ray meets the part; nothing when another part is before it.
    std::optional<Hit> Find(const Ray& ray) const;
    /// Whether it meets the mesh at all, on whichever part.
    bool Touches(const Ray& ray) const { return Nearest(ray).has_value(); }

    struct Brush {
        float size = 0.05f;     // across
        float hardness = 0.8f;  // 0 soft from the middle on, 1 a sharp edge
        Color color;
        float opacity = 1;     // of the whole stroke, however often it crosses itself
        float spacing = 0.2f;  // between two dabs, in shares of the size
    };
    /// Goes on from where the last call of this stroke hit. False when the ray misses; the stroke then begins anew at
    /// the next hit.
    bool Stroke(const Ray& ray, const Brush& brush);
    void EndStroke();

    /// Once, upright, then turned clockwise; on a roof upright for whoever looks, with `viewersRight` to their right.
    /// `width` is its own; the height follows.
    bool Stamp(const Ray& ray, const Picture& sticker, float width, float degrees = 0, Vec3 viewersRight = right,
               float opacity = 1);
    /// Shows what Stamp would do, until the next call that changes something or asks for what is painted.
    bool TryStamp(const Ray& ray, const Picture& sticker, float width, float degrees = 0, Vec3 viewersRight = right);
    void EndTrial();
    /// A line of text as a sticker.
    static Picture Letters(std::string_view text, Color color);
    void Fill(Color color);
    /// Starts from another picture, stretched to this one's size; its colours are multiplied by `tint`.
    void Replace(const Picture& picture, Color tint = {});

    // Steps: a stroke, a stamp, a fill.
    static constexpr std::size_t maxSteps = 10;
    bool CanUndo() const { return !undo.empty(); }
    bool Undo();
    /// For what else the last step has changed: called when it is undone.
    void WhenTurnedBack(std::function<void()> change);

    /// EncodePng() exports it.
    const Picture& Painted() {
        EndTrial();
        return image->picture;
    }

private:
    struct Triangle {
        Vec3 corners[3], normal;
        Vec2 texels[3];
        bool painted;  // of the part that is painted on
    };
    struct Step {
        Texels region;
        std::vector<std::uint8_t> pixels;
        std::function<void()> change;
    };
    struct Meeting : Hit {
        bool painted;  // of the part that is painted on
    };
    std::optional<Meeting> Nearest(const Ray& ray) const;

    void Begin();
    void End();
    void Tell();
    void Dab(const Hit& hit, const Brush& brush);
    bool Lay(const Ray& ray, const Picture& sticker, float width, float degrees, Vec3 viewersRight, float opacity);
    /// Lays what `shade` gives for each point of the surface over what was there before this step.
    template <class Shade>
    void Cover(const Hit& hit, float reach, Shade shade);
    void PutBack(const Step& step);
    Step Copy(const std::vector<std::uint8_t>& from, const Texels& region) const;

    std::shared_ptr<Image> image;
    std::vector<Triangle> triangles;
    std::vector<bool> used;  // pixels that lie in a triangle

    // The step that is being made.
    bool painting = false, trying = false;
    std::optional<Ray> last;  // of the stroke
    std::vector<std::uint8_t> before, covered;
    Texels changed, fresh;  // by this step, and since the image was told

    std::deque<Step> undo;
};

}  // namespace engine
