/*
 * Draws a mesh into a picture on the CPU, in parallel projection. Corners are first moved into
 * picture space and lit once; triangles then blend those colours, multiply in the texture and go
 * through a depth test on a grid finer than the pixels. Colours stay linear until the samples are
 * averaged into pixels, where the root is taken and coverage becomes alpha. Materials are looked
 * up before the parallel bands start, and the bands share the sample buffers without locks because
 * they write separate rows. At start-up the drawing is also registered as an image source for
 * shapes.
 */
#include "engine/graphics/MeshPicture.h"

#include "engine/base/parallel.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Shapes.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

constexpr int fine = 3;  // samples along each side of a pixel

/// The light room that polished things mirror; `sharp` draws in every edge. x is right, y up, z towards the eye.
Vec3 RoomWithin(Vec3 r, float sharp) {
    // Half the height over which floor blends into sky: 0.7 when `sharp` is 0, 0.05 when it is 1.
    const float soft = 0.7f - 0.65f * sharp;
    const Vec3 above = glm::mix(Vec3(0.56f, 0.54f, 0.52f), Vec3(0.64f, 0.72f, 0.84f), std::max(0.0f, r.y));
    Vec3 room = glm::mix(Vec3(0.30f, 0.24f, 0.21f), above, glm::smoothstep(-soft, soft, r.y));
    if (r.y > 0.05f) {  // a long lamp overhead
        // Follows the direction up to a ceiling at height 1 and measures from the lamp's middle in
        // half-lengths, so 1 is its rim. The limit on r.y keeps the division from blowing up near
        // the horizon.
        const Vec2 at = glm::abs((Vec2(r.x, r.z) / r.y - Vec2(0.2f, 0.55f)) / Vec2(1.7f, 0.30f));
        // The larger of the two distances makes the lamp a rectangle. At `sharp` 1 it adds 2.4 and
        // fades out by 1.2; at 0.5 it adds 0.6 and fades out by 1.7.
        room += 2.4f * sharp * sharp * (1 - glm::smoothstep(1.0f, 1.2f + (1 - sharp), std::max(at.x, at.y)));
    }
    return room;
}

/// Polished metal mirrors a place of more contrast, or it looks like white plastic.
Vec3 MetalRoom(Vec3 r) {
    const Vec3 high = glm::mix(Vec3(1.0f), Vec3(0.30f, 0.44f, 0.66f), Clamp01(r.y * 1.3f));
    const Vec3 low = glm::mix(Vec3(0.06f, 0.055f, 0.05f), Vec3(0.78f, 0.66f, 0.55f), Clamp01(-r.y * 1.2f));
    // The narrow blend sets near-black ground right against a white horizon, and that line gives
    // the contrast.
    return glm::mix(low, high, glm::smoothstep(-0.05f, 0.07f, r.y));
}

/// Linear, as all colours here: the picture gets its root.
Vec3 Lit(const Vertex& vertex, Vec3 normal, Vec3 bulged) {
    const Finish& finish = vertex.finish;
    Vec3 paint(vertex.color.r, vertex.color.g, vertex.color.b);
    // Squaring stands in for the step to linear colour and matches the root taken when pixels are
    // written: 0.5 becomes 0.25 here.
    paint *= paint;
    if (finish.effect == Effect::Lit) return paint;
    const Vec3 toLight = glm::normalize(Vec3(0.45f, 1, 0.62f));
    // 0 where the surface faces the eye, 1 at the outline and beyond.
    const float grazing = 1 - Clamp01(bulged.z);
    if (finish.effect == Effect::Pearl)  // another colour at the edges
        paint = glm::mix(paint, Vec3(paint.g, paint.b, paint.r), 0.85f * grazing * grazing);
    const Vec3 ambient = glm::mix(Vec3(0.30f, 0.25f, 0.23f), Vec3(0.46f, 0.49f, 0.56f), normal.y * 0.5f + 0.5f);
    // The sun reaches a little past the side turned from it, down to a dot product of -0.25.
    // `shade` dims only the ambient part.
    const Vec3 light =
        Vec3(0.84f, 0.77f, 0.67f) * std::max(0.0f, 0.8f * glm::dot(normal, toLight) + 0.2f) + ambient * vertex.shade;
    const Vec3 mirrored = glm::reflect(Vec3(0, 0, -1), bulged);
    const Vec3 room = RoomWithin(mirrored, finish.sharp);
    // The coat mirrors 0.075 of the room head-on and rises to 0.875 at the outline. Full metal
    // keeps a fifth of the painted light and tints its mirror image with the paint.
    return paint * light * (1 - 0.8f * finish.metal) + room * finish.coat * (0.075f + 0.8f * std::pow(grazing, 5.0f)) +
           1.1f * paint * finish.metal * (finish.metal > 0.9f ? MetalRoom(mirrored) : room);
}

/// What a part of a mesh wears over the paint of its corners.
struct PrintedPicture {
    std::shared_ptr<const Picture> picture;
    Vec3 tint{1};
    float opacity = 1;

    PrintedPicture(const std::string& material, const std::shared_ptr<const Picture>& paint) {
        if (material.empty()) return;
        // A given paint replaces the material altogether, so its tint and opacity stay at 1. Parts
        // without a material never get here and stay plain.
        if (paint) {
            picture = paint;
            return;
        }
        const Material& worn = Material::Get(material);  // on the main thread only
        // The pointer leads to the picture inside the image but shares ownership of the whole
        // image, which keeps it alive while drawing.
        if (const std::shared_ptr<Image>& image = worn.GetImage()) picture = {image, &image->picture};
        opacity = worn.GetColor().a;
        tint = {worn.GetColor().r, worn.GetColor().g, worn.GetColor().b};
        tint *= tint;
    }

    Vec3 At(Vec2 uv) const {
        if (!picture || picture->Empty()) return tint;
        const int width = picture->width, height = picture->height;
        // Whole repeats are dropped, so -0.25 reads at 0.75. The limit is needed because a tiny
        // negative value can round up to exactly 1, one texel past the end.
        const std::uint8_t* texel = picture->At(std::min(int((uv.x - std::floor(uv.x)) * float(width)), width - 1),
                                                std::min(int((uv.y - std::floor(uv.y)) * float(height)), height - 1));
        const Vec3 color = Vec3(texel[0], texel[1], texel[2]) / 255.0f;
        return color * color * tint;
    }
};

}  // namespace

MeshView MeshView::Of(const Mesh& mesh, Int2 size, Vec3 towards) {
    const Quat turn = glm::inverse(LookRotation(-towards));
    Bounds seen;
    for (const Vertex& v : mesh.vertices) seen.Include(turn * v.position);
    // The height is converted to the width it would need: a body 1 wide and 2 high in a 192 by 96
    // picture needs 4.
    const float widest = std::max(seen.Size().x, seen.Size().y * float(size.x) / float(size.y));
    // The middle is turned back into the mesh's own space. The margin is 6 percent, and the lower
    // limit keeps the scale finite for a mesh without extent.
    return {towards, mesh.vertices.empty() ? Vec3(0) : glm::inverse(turn) * seen.Center(),
            std::max(widest * 1.06f, 1e-4f)};
}

Picture DrawMesh(const Mesh& mesh, Int2 size, const MeshView& view, std::shared_ptr<const Picture> paint) {
    Picture picture(size.x, size.y);
    const int width = size.x * fine, height = size.y * fine;
    const float scale = float(width) / view.width;
    // To the picture's right, up, and towards the eye.
    const Quat turn = glm::inverse(LookRotation(-view.towards));
    // Flips depth so that larger values are nearer the eye, as the depth test expects.
    const Vec3 toEye(1, 1, -1);
    const float length = std::max({mesh.GetBounds().Size().x, mesh.GetBounds().Size().y, 1e-4f});

    std::vector<Vec3> places, colors;
    for (const Vertex& v : mesh.vertices) {
        const Vec3 place = turn * (v.position - view.middle) * toEye, normal = turn * v.normal * toEye;
        // Rows count downwards, hence the minus. Depth stays unscaled, as it is only compared.
        places.push_back({float(width) / 2 + place.x * scale, float(height) / 2 - place.y * scale, place.z});
        // Flat panels mirror as if they bulged.
        colors.push_back(Lit(v, normal, glm::normalize(normal + place / length * Vec3(0.3f, 0.2f, 0.5f))));
    }

    std::vector<float> depths(std::size_t(width) * height, -1e30f);
    std::vector<Vec3> samples(depths.size());
    std::vector<float> covers(depths.size());
    // Draws the triangle whose first index is at `i`, touching only sample rows from `top` up to
    // but not including `bottom`.
    const auto draw = [&](std::size_t i, const PrintedPicture& print, int top, int bottom) {
        const std::uint32_t* corner = &mesh.indices[i];
        const Vec3 a = places[corner[0]], b = places[corner[1]], c = places[corner[2]];
        const Vec3 colorA = colors[corner[0]], colorB = colors[corner[1]], colorC = colors[corner[2]];
        const Vertex &vertexA = mesh.vertices[corner[0]], &vertexB = mesh.vertices[corner[1]],
                     &vertexC = mesh.vertices[corner[2]];
        // The first corner's alpha holds for the whole triangle; the sorting into clear and solid
        // below uses the same product and must stay in step.
        const float opacity = print.opacity * vertexA.color.a;
        // Twice the signed area; dropping zero also protects the divisions by it.
        const float area = (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
        if (area <= 0) return;  // turned away
        const int x0 = std::max(0, int(std::min({a.x, b.x, c.x}))),
                  x1 = std::min(width - 1, int(std::max({a.x, b.x, c.x})));
        const int y0 = std::max(top, int(std::min({a.y, b.y, c.y}))),
                  y1 = std::min(bottom - 1, int(std::max({a.y, b.y, c.y})));
        // The shares of the corners change evenly along a row.
        const Vec3 step = Vec3(b.y - c.y, c.y - a.y, a.y - b.y) / area;
        for (int y = y0; y <= y1; y++) {
            const Vec2 p(float(x0) + 0.5f, float(y) + 0.5f);
            Vec3 share(((b.x - p.x) * (c.y - p.y) - (b.y - p.y) * (c.x - p.x)) / area,
                       ((c.x - p.x) * (a.y - p.y) - (c.y - p.y) * (a.x - p.x)) / area, 0);
            share.z = 1 - share.x - share.y;
            // The step sits in the loop header so that samples skipped by `continue` still advance
            // the shares.
            for (int x = x0; x <= x1; x++, share += step) {
                if (share.x < 0 || share.y < 0 || share.z < 0) continue;
                const std::size_t at = std::size_t(y) * width + x;
                const float depth = a.z * share.x + b.z * share.y + c.z * share.z;
                if (depth <= depths[at]) continue;
                const Vec3 color = (colorA * share.x + colorB * share.y + colorC * share.z) *
                                   print.At(vertexA.uv * share.x + vertexB.uv * share.y + vertexC.uv * share.z);
                // The first colour on a sample is taken whole, not mixed with black; its opacity
                // goes into the cover instead. Two layers of 0.5 give a cover of 0.75.
                samples[at] = glm::mix(covers[at] > 0 ? samples[at] : color, color, opacity);
                covers[at] = 1 - (1 - covers[at]) * (1 - opacity);
                // Clear triangles leave the depth alone, so they are hidden by solid ones but not
                // by each other.
                if (opacity == 1) depths[at] = depth;
            }
        }
    };
    // Must be filled completely before the triangle lists point into it, since growing would move
    // the elements.
    std::vector<PrintedPicture> prints;
    for (const MeshPart& part : mesh.parts) prints.emplace_back(part.material, paint);
    std::vector<std::pair<std::uint32_t, const PrintedPicture*>> triangles, clear;  // the clear ones lie over the others
    for (std::size_t p = 0; p < prints.size(); p++)
        for (std::uint32_t i = mesh.parts[p].first; i + 2 < mesh.parts[p].first + mesh.parts[p].count; i += 3)
            (prints[p].opacity * mesh.vertices[mesh.indices[i]].color.a < 1 ? clear : triangles)
                .emplace_back(i, &prints[p]);
    triangles.insert(triangles.end(), clear.begin(), clear.end());
    constexpr int bands = 8;  // one below the other, several at once
    InParallel(bands, [&](std::size_t band) {
        // Neighbouring bands meet without gap or overlap: of 100 rows the first takes 0 to 11, the
        // last 87 to 99.
        const int from = size.y * int(band) / bands, to = size.y * int(band + 1) / bands;
        for (const auto& [i, print] : triangles) draw(i, *print, from * fine, to * fine);
        for (int y = from; y < to; y++)
            for (int x = 0; x < size.x; x++) {
                Vec3 sum(0);
                float covered = 0;
                for (int i = 0; i < fine * fine; i++) {
                    const std::size_t at = std::size_t(y * fine + i / fine) * width + x * fine + i % fine;
                    if (covers[at] == 0) continue;
                    // The root is taken per sample, after clamping, so one very bright sample
                    // cannot outweigh its neighbours at an edge.
                    sum += glm::sqrt(glm::clamp(samples[at], 0.0f, 1.0f)) * covers[at];
                    covered += covers[at];
                }
                if (covered == 0) continue;
                std::uint8_t* pixel = picture.At(x, y);
                // Dividing by the cover keeps edge colours from darkening. With three of nine
                // samples solid, the colour is their mean and alpha is 85.
                for (int i = 0; i < 3; i++) pixel[i] = std::uint8_t(sum[i] / covered * 255 + 0.5f);
                pixel[3] = std::uint8_t(covered * 255 / float(fine * fine) + 0.5f);
            }
    });
    return picture;
}

namespace {

// The variable exists only so that its initializer registers the source during static
// initialization.
[[maybe_unused]] const bool shapesAdded = [] {
    Image::AddSource("shape:", [](std::string_view name) {
        constexpr Int2 size(192, 192);
        const auto mesh = Shapes::Get(name);
        // Both calls get the same size, so the framing fits the picture. The eye stands in front,
        // somewhat to the right and above.
        return DrawMesh(*mesh, size, MeshView::Of(*mesh, size, {0.55f, 0.42f, 1}));
    });
    return true;
}();

}  // namespace
}  // namespace engine
