#include "engine/graphics/Sky.h"

#include "engine/graphics/Painter.h"

#include <epoxy/gl.h>

#include <cmath>
#include <random>

namespace engine {
namespace {

constexpr int width = 2048, height = 640;
constexpr float highest = 62;  // degrees above the horizon at the picture's upper edge

constexpr std::string_view vertex = R"(
layout(location = 0) in vec3 direction;
layout(location = 1) in vec2 uv;
uniform mat4 toCard;
uniform vec3 eye;
out vec2 at;
void main() {
    at = uv;
    gl_Position = (toCard * vec4(eye + direction, 1.0)).xyww;  // at the far end of everything
}
)";
constexpr std::string_view fragment = R"(
in vec2 at;
uniform sampler2D earlier, later;
uniform float share;
out vec4 result;
void main() {
#ifdef BOTH
    vec3 c = mix(texture(earlier, at).rgb, texture(later, at).rgb, share);
#else
    vec3 c = texture(earlier, at).rgb;
#endif
    result = vec4(c, 1.0);
}
)";

struct Look {
    std::uint32_t stops[5];  // from the horizon upwards
    int stars;
    std::uint32_t shade, cloud;
    float clouds;  // opacity
};
constexpr Look looks[] = {{{0xF3F6EE, 0xD9EEF6, 0xA9DAF3, 0x74BDEB, 0x4FA3E0}, 0, 0xD5E7F4, 0xFFFFFF, 1},
                          {{0xFFC48A, 0xF7A58C, 0xB589B5, 0x5E69AE, 0x2F3F82}, 110, 0xC98FB0, 0xFFC9A8, 0.5f},
                          {{0x4C4A80, 0x3A3F78, 0x272F66, 0x182050, 0x0E143C}, 320, 0x323A70, 0x454E86, 0.35f}};

/// 360 degrees wide, from 62 degrees above the horizon down to it.
Picture Paint(const Look& look) {
    const auto hex = [](std::uint32_t rgb) { return Color::Hex(rgb); };
    constexpr float heights[] = {0, 0.10f, 0.28f, 0.60f, 1};
    std::vector<Ink::Stop> stops;
    for (std::size_t i = 0; i < std::size(heights); i++) stops.emplace_back(heights[i], hex(look.stops[i]));
    Picture picture(width, height);
    Painter painter(picture);
    painter.RoundedRect({0, 0, width, height}, 0, Ink::Linear({0, height}, {0, 0}, stops));

    // The same sky for everybody, whatever the game's own chance does.
    std::mt19937 dice(7);
    const auto chance = [&](float from, float to) {
        return from + (to - from) * static_cast<float>(dice()) / 4294967295.0f;
    };
    for (int i = 0; i < look.stars; i++)
        painter.Disc({chance(0, width), chance(0, height / 2.0f)}, chance(0.6f, 1.5f),
                     Color{1, 0.97f, 0.9f, chance(0.35f, 0.9f)});

    const auto disc = [&](Vec2 center, float radius, Color color, float strength) {
        constexpr float edge = 14;
        const Color full = color.WithAlpha(strength), none = color.WithAlpha(0);
        const float solid = std::max((radius - edge) / radius, 0.0f);
        // A cloud that leaves the picture on one side comes in on the other.
        for (const float shift : {0.0f, -float(width), float(width)})
            if (center.x + shift > -radius && center.x + shift < width + radius)
                painter.Disc(center + Vec2(shift, 0), radius,
                             Ink::Radial(center + Vec2(shift, 0), radius, {{0, full}, {solid, full}, {1, none}}));
    };
    for (int cloud = 0; cloud < 20; cloud++) {
        const Vec2 middle(chance(0, width), chance(90, height - 150));
        const float size = chance(26, 52);
        const int discs = 5 + static_cast<int>(chance(0, 2.99f));
        std::vector<std::pair<Vec2, float>> puffs;
        for (int i = 0; i < discs; i++) {
            const float along = (static_cast<float>(i) + 0.5f) / static_cast<float>(discs) * 2 - 1;
            const float radius = size * (1 - 0.55f * along * along) * chance(0.8f, 1.1f);
            puffs.emplace_back(middle + Vec2(along * size * 2.3f, -radius * chance(0.1f, 0.35f)), radius);
        }
        for (const auto& [at, radius] : puffs) disc(at, radius, hex(look.shade), look.clouds);
        for (const auto& [at, radius] : puffs)
            disc(at - Vec2(0, radius * 0.2f), radius * 0.9f, hex(look.cloud), look.clouds);
    }
    return picture;
}

}  // namespace

Sky::Sky() : one(vertex, fragment), both(vertex, fragment, "BOTH"), dome({{3}, {2}}) {
    for (std::size_t i = 0; i < std::size(looks); i++)
        coming[i] = PoolWork(When::Now, 1, [&picture = pictures[i], i](std::size_t) { picture = Paint(looks[i]); });
    struct Corner {
        Vec3 direction;
        Vec2 uv;
    };
    constexpr int around = 40;
    const float heights[] = {-90, -8, 0, 14, 28, 45, highest, 90};  // degrees
    std::vector<Corner> corners;
    std::vector<std::uint32_t> indices;
    for (const float up : heights)
        for (int i = 0; i <= around; i++) {
            const float turn = static_cast<float>(i) / around;
            const float a = glm::radians(turn * 360), b = glm::radians(up);
            const float v = std::clamp(1 - up / highest, 0.5f / height, 1 - 0.5f / height);
            corners.push_back({{std::sin(a) * std::cos(b), std::sin(b), std::cos(a) * std::cos(b)}, {turn, v}});
        }
    for (std::uint32_t ring = 0; ring + 1 < std::size(heights); ring++)
        for (std::uint32_t i = 0; i < around; i++) {
            const std::uint32_t a = ring * (around + 1) + i, b = a + around + 1;
            indices.insert(indices.end(), {a, b, b + 1, a, b + 1, a + 1});
        }
    dome.SetVertices(std::span<const Corner>(corners));
    dome.SetIndices(indices);
    count = indices.size();
}

const Texture& Sky::Picture(int hour) {
    if (!painted[hour]) {
        coming[hour].Finish();
        painted[hour].emplace(pictures[hour], Texture::NoMips | Texture::Repeat);
        pictures[hour] = {};
    }
    return *painted[hour];
}

void Sky::Draw(const Lighting& lighting, float hour) {
    const int first = std::min(static_cast<int>(hour + 0.001f), 2);
    const float share = hour - static_cast<float>(first);
    const bool blends = share > 0.001f;
    const Shader& shader = blends ? both : one;
    shader.Use();
    shader.Set("toCard", lighting.toCard);
    shader.Set("eye", lighting.eye);
    shader.Set("earlier", 0);
    shader.Set("later", 2);
    shader.Set("share", share);
    if (blends) Picture(first + 1).Use(2);
    Picture(first).Use(0);
    glDisable(GL_BLEND);
    glDisable(GL_CULL_FACE);
    glDepthFunc(GL_LEQUAL);
    dome.Draw(0, count);
    glDepthFunc(GL_LESS);
    glEnable(GL_CULL_FACE);
}

}  // namespace engine
