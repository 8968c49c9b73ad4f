#include "engine/painting/MeshPainter.h"

#include "engine/text/Font.h"

#include <cmath>
#include <utility>

namespace engine {
namespace {

constexpr float edgeOn = -0.1f;  // cosine: surfaces that turn further away lie on the back of what is painted

/// The nearest pixels of a picture, mixed.
Color Sample(const Picture& picture, Vec2 at) {
    const Vec2 p = at - 0.5f, whole = glm::floor(p), part = p - whole;
    Vec4 sum(0);
    for (int i = 0; i < 4; ++i) {
        const int x = static_cast<int>(whole.x) + i % 2, y = static_cast<int>(whole.y) + i / 2;
        if (x < 0 || y < 0 || x >= picture.width || y >= picture.height) continue;
        const float share = (i % 2 ? part.x : 1 - part.x) * (i / 2 ? part.y : 1 - part.y);
        const std::uint8_t* pixel = picture.At(x, y);
        const float opacity = static_cast<float>(pixel[3]) / 255 * share;  // clear pixels have no colour to give
        sum += Vec4(Vec3(pixel[0], pixel[1], pixel[2]) / 255.0f * opacity, opacity);
    }
    return sum.a > 0 ? Color{sum.r / sum.a, sum.g / sum.a, sum.b / sum.a, sum.a} : Color{0, 0, 0, 0};
}

}  // namespace

MeshPainter::MeshPainter(std::shared_ptr<const Mesh> mesh, std::string_view material,
                         std::shared_ptr<Image> paintedImage)
    : image(std::move(paintedImage)) {
    const Picture& picture = image->picture;
    const Vec2 size(picture.width, picture.height);
    used.resize(picture.pixels.size() / 4);
    for (const MeshPart& part : mesh->parts)
        for (std::uint32_t i = part.first; i + 2 < part.first + part.count; i += 3) {
            Triangle t;
            Vec2 uv[3];
            for (std::uint32_t c = 0; c < 3; ++c) {
                const Vertex& vertex = mesh->vertices[mesh->indices[i + c]];
                t.corners[c] = vertex.position;
                uv[c] = vertex.uv;
            }
            t.normal = Normalized(glm::cross(t.corners[1] - t.corners[0], t.corners[2] - t.corners[0]));
            if (t.normal == Vec3(0)) continue;
            const Vec2 repeat = glm::floor((uv[0] + uv[1] + uv[2]) / 3.0f);
            for (int c = 0; c < 3; ++c) t.texels[c] = (uv[c] - repeat) * size;
            t.painted = material.empty() || part.material == material;
            triangles.push_back(t);
            if (t.painted)
                ForEachTexel(t.texels, {0, 0, picture.width, picture.height}, [&](int x, int y, Vec3, bool inside) {
                    if (inside) used[static_cast<std::size_t>(y * picture.width + x)] = true;
                });
        }
}

std::optional<MeshPainter::Meeting> MeshPainter::Nearest(const Ray& ray) const {
    std::optional<Meeting> nearest;
    for (const Triangle& t : triangles) {
        const float towards = glm::dot(ray.direction, t.normal);
        if (towards >= 0) continue;  // its back
        const float distance = glm::dot(t.corners[0] - ray.origin, t.normal) / towards;
        if (distance < 0 || (nearest && distance >= nearest->distance)) continue;
        const Vec3 point = ray.At(distance), ab = t.corners[1] - t.corners[0], ac = t.corners[2] - t.corners[0];
        const Vec3 full = glm::cross(ab, ac), ap = point - t.corners[0];
        const float area = glm::dot(full, full);
        const float inB = glm::dot(glm::cross(ap, ac), full) / area, inC = glm::dot(glm::cross(ab, ap), full) / area;
        constexpr float slack = -1e-5f;  // no gap between neighbours
        if (inB < slack || inC < slack || inB + inC > 1 - slack) continue;
        const Vec2 texel = t.texels[0] + inB * (t.texels[1] - t.texels[0]) + inC * (t.texels[2] - t.texels[0]);
        nearest = {{point, t.normal, texel / Vec2(image->picture.width, image->picture.height), distance}, t.painted};
    }
    return nearest;
}

std::optional<MeshPainter::Hit> MeshPainter::Find(const Ray& ray) const {
    const auto nearest = Nearest(ray);
    return nearest && nearest->painted ? std::optional<Hit>(*nearest) : std::nullopt;
}

template <class Shade>
void MeshPainter::Cover(const Hit& hit, float reach, Shade shade) {
    Picture& picture = image->picture;
    for (const Triangle& t : triangles) {
        if (!t.painted || glm::dot(t.normal, hit.normal) < edgeOn) continue;
        const float height = glm::dot(hit.point - t.corners[0], t.normal);
        if (std::abs(height) > reach) continue;
        // Where the sphere of `reach` cuts the triangle's plane there is a disc; only the pixels in it matter.
        const Vec3 middle = hit.point - t.normal * height;
        const float radius = std::sqrt(reach * reach - height * height);
        const Vec3 ab = t.corners[1] - t.corners[0], ac = t.corners[2] - t.corners[0];
        const Vec3 alongB = glm::cross(ac, t.normal) / glm::dot(ab, glm::cross(ac, t.normal));
        const Vec3 alongC = glm::cross(t.normal, ab) / glm::dot(ac, glm::cross(t.normal, ab));
        const Vec2 toB = t.texels[1] - t.texels[0], toC = t.texels[2] - t.texels[0];
        const Vec3 acrossX = toB.x * alongB + toC.x * alongC, acrossY = toB.y * alongB + toC.y * alongC;
        const Vec2 center =
            t.texels[0] + Vec2(glm::dot(acrossX, middle - t.corners[0]), glm::dot(acrossY, middle - t.corners[0]));
        const Vec2 half = Vec2(glm::length(acrossX), glm::length(acrossY)) * radius + 1.0f;
        const auto hold = [](float v, int most) {
            return static_cast<int>(std::clamp(v, 0.0f, static_cast<float>(most)));
        };
        const Texels box{hold(center.x - half.x, picture.width), hold(center.y - half.y, picture.height),
                         hold(center.x + half.x + 1, picture.width), hold(center.y + half.y + 1, picture.height)};
        if (box.Empty()) continue;

        ForEachTexel(t.texels, box, [&](int x, int y, Vec3 shares, bool inside) {
            const auto i = static_cast<std::size_t>(y * picture.width + x);
            if (!inside && used[i]) return;  // another triangle's
            const Color color = shade(t.corners[0] * shares.x + t.corners[1] * shares.y + t.corners[2] * shares.z);
            const auto opacity = static_cast<std::uint8_t>(std::lround(Clamp01(color.a) * 255));
            if (opacity <= covered[i]) return;
            covered[i] = opacity;
            const std::uint8_t* old = &before[4 * i];
            std::uint8_t* pixel = &picture.pixels[4 * i];
            const float below = static_cast<float>(old[3]) / 255 * (1 - color.a), all = below + color.a;
            const float channels[]{color.r, color.g, color.b};
            for (int c = 0; c < 3; ++c)
                pixel[c] = static_cast<std::uint8_t>(
                    std::lround((static_cast<float>(old[c]) * below + Clamp01(channels[c]) * 255 * color.a) / all));
            pixel[3] = static_cast<std::uint8_t>(std::lround(all * 255));
            changed.Include(x, y);
            fresh.Include(x, y);
        });
    }
}

void MeshPainter::Dab(const Hit& hit, const Brush& brush) {
    const float radius = std::max(brush.size / 2, 1e-5f), hard = std::clamp(brush.hardness, 0.0f, 0.95f) * radius;
    Cover(hit, radius, [&](Vec3 point) {
        const float distance = glm::distance(point, hit.point);
        const float strength = 1 - glm::smoothstep(hard, radius, distance);
        return brush.color.WithAlpha(brush.color.a * Clamp01(brush.opacity) * strength);
    });
}

bool MeshPainter::Stroke(const Ray& ray, const Brush& brush) {
    const std::optional<Hit> hit = Find(ray);
    if (!hit) {
        last.reset();
        return false;
    }
    if (!painting) {
        EndTrial();
        Begin();
    }
    if (const std::optional<Hit> from = last ? Find(*last) : std::nullopt) {
        const float step = std::max(brush.spacing, 0.02f) * std::max(brush.size, 1e-5f);
        const int steps = std::min(static_cast<int>(glm::distance(from->point, hit->point) / step), 1000);
        for (int i = 1; i <= steps; ++i) {
            const float share = static_cast<float>(i) / static_cast<float>(steps + 1);
            const Ray between{glm::mix(last->origin, ray.origin, share),
                              Normalized(glm::mix(last->direction, ray.direction, share))};
            if (const std::optional<Hit> way = Find(between)) Dab(*way, brush);
        }
    }
    Dab(*hit, brush);
    last = ray;
    Tell();
    return true;
}

void MeshPainter::EndStroke() {
    EndTrial();
    if (painting) End();
}

bool MeshPainter::Stamp(const Ray& ray, const Picture& sticker, float width, float degrees, Vec3 viewersRight,
                        float opacity) {
    if (!Lay(ray, sticker, width, degrees, viewersRight, opacity)) return false;
    End();
    return true;
}

bool MeshPainter::TryStamp(const Ray& ray, const Picture& sticker, float width, float degrees, Vec3 viewersRight) {
    if (!Lay(ray, sticker, width, degrees, viewersRight, 1)) return false;
    painting = false;
    trying = true;
    Tell();
    return true;
}

void MeshPainter::EndTrial() {
    if (!std::exchange(trying, false) || changed.Empty()) return;
    PutBack(Copy(before, changed));
}

bool MeshPainter::Lay(const Ray& ray, const Picture& sticker, float width, float degrees, Vec3 viewersRight,
                      float opacity) {
    EndStroke();
    const std::optional<Hit> hit = Find(ray);
    if (!hit || sticker.Empty() || width <= 0) return false;
    // A wall has an above of its own, a roof only one for who looks at it. There, too, words run with an edge.
    const bool stands = std::abs(hit->normal.y) < 0.7f;
    const bool isAlong = std::abs(viewersRight.z) > std::abs(viewersRight.x);
    const Vec3 edge = isAlong ? Vec3(0, 0, viewersRight.z) : Vec3(viewersRight.x, 0, 0);
    const Vec3 level = stands ? glm::cross(hit->normal, up) : ProjectOnPlane(edge, hit->normal);
    const Vec3 aside = AngleAxis(degrees, hit->normal) * Normalized(level);
    const Vec3 upwards = glm::cross(aside, hit->normal);
    const float pixels = static_cast<float>(sticker.width) / width;  // a metre
    const Vec2 size(sticker.width, sticker.height);
    Begin();
    Cover(*hit, glm::length(size) / 2 / pixels, [&](Vec3 point) {
        const Vec3 way = (point - hit->point) * pixels;
        Color color = Sample(sticker, size * 0.5f + Vec2(glm::dot(way, aside), -glm::dot(way, upwards)));
        color.a *= Clamp01(opacity);
        return color;
    });
    return true;
}

Picture MeshPainter::Letters(std::string_view text, Color color) {
    constexpr float size = 96;  // pixels of the em square, drawn large so that it stays sharp
    const int width = static_cast<int>(Fonts::Width(text, size)) + 8;
    Picture line(std::min(width, 16384), static_cast<int>(size * 1.3f), color.WithAlpha(0));
    Painter(line).Text(text, {4, size}, {.size = size, .color = color});
    return line;
}

void MeshPainter::Fill(Color color) { Replace(Picture(image->picture.width, image->picture.height, color)); }

void MeshPainter::Replace(const Picture& picture, Color tint) {
    if (picture.Empty()) return;
    EndStroke();
    Begin();
    Picture& mine = image->picture;
    mine = picture.width == mine.width && picture.height == mine.height ? picture
                                                                        : picture.Resized(mine.width, mine.height);
    const float channels[]{tint.r, tint.g, tint.b, tint.a};
    for (std::size_t i = 0; tint != Color() && i < mine.pixels.size(); ++i)
        mine.pixels[i] =
            static_cast<std::uint8_t>(std::lround(static_cast<float>(mine.pixels[i]) * Clamp01(channels[i % 4])));
    changed = fresh = {0, 0, mine.width, mine.height};
    End();
}

// Steps

void MeshPainter::Begin() {
    painting = true;
    before = image->picture.pixels;
    covered.assign(before.size() / 4, 0);
    changed = fresh = {};
}

void MeshPainter::Tell() {
    if (!fresh.Empty()) image->Changed(fresh.left, fresh.top, fresh.Width(), fresh.Height());
    fresh = {};
}

void MeshPainter::End() {
    painting = false;
    last.reset();
    if (changed.Empty()) return;
    Tell();
    undo.push_back(Copy(before, changed));
    if (undo.size() > maxSteps) undo.pop_front();
}

MeshPainter::Step MeshPainter::Copy(const std::vector<std::uint8_t>& from, const Texels& region) const {
    Step step{region, {}, {}};
    for (int y = region.top; y < region.bottom; ++y) {
        const auto row = from.begin() + 4 * (static_cast<std::ptrdiff_t>(y) * image->picture.width + region.left);
        step.pixels.insert(step.pixels.end(), row, row + 4 * region.Width());
    }
    return step;
}

void MeshPainter::PutBack(const Step& step) {
    const Texels& region = step.region;
    const auto width = static_cast<std::ptrdiff_t>(4 * region.Width());
    for (int y = 0; y < region.Height(); ++y)
        std::copy_n(step.pixels.begin() + y * width, width, image->picture.At(region.left, region.top + y));
    image->Changed(region.left, region.top, region.Width(), region.Height());
    if (step.change) step.change();
}

bool MeshPainter::Undo() {
    EndStroke();
    if (undo.empty()) return false;
    const Step step = std::move(undo.back());
    undo.pop_back();
    PutBack(step);
    return true;
}

void MeshPainter::WhenTurnedBack(std::function<void()> change) {
    if (!undo.empty()) undo.back().change = std::move(change);
}

}  // namespace engine
