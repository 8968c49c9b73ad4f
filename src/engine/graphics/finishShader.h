#pragma once
// The last look at the picture of the world on its way to the window: edges are smoothed, and effects laid over it.
//
//     SMOOTH   edges are found by the brightness of four neighbours and blurred along their direction
//     EFFECTS  colour fringe, blur, saturation, vignette
//     FOCUS    blur by distance

#include <string_view>

namespace engine {

/// A rectangle over the whole target. `turn` is -1 on the way to the window, whose first row is at the bottom.
constexpr std::string_view screenVertex = R"(
uniform float turn;
out vec2 at;
void main() {
    vec2 corner = vec2(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0);
    at = vec2(corner.x, corner.y * turn) * 0.5 + 0.5;
    gl_Position = vec4(corner, 0.0, 1.0);
}
)";

constexpr std::string_view finishFragment = R"(
in vec2 at;
uniform sampler2D world;
uniform vec2 pixel;  // size of one, in shares of the picture
#ifdef EFFECTS
uniform sampler2D soft, depth;
uniform float saturation, vignette, fringe, blur, focusBlur, focus, nearest, farthest;
#endif
out vec4 result;

vec3 Seen(vec2 p) {
#ifdef SMOOTH
    ivec2 here = ivec2(p / pixel);
    float a = texelFetch(world, here + ivec2(-1, -1), 0).g;  // green nearly is brightness
    float b = texelFetch(world, here + ivec2(1, -1), 0).g;
    float c = texelFetch(world, here + ivec2(-1, 1), 0).g;
    float d = texelFetch(world, here + ivec2(1, 1), 0).g;
    vec2 along = vec2(c + d - a - b, a + c - b - d);
    along /= min(abs(along.x), abs(along.y)) + max(0.03 * (a + b + c + d), 0.008);
    along = clamp(along, vec2(-3.0), vec2(3.0)) * pixel / 3.0;
    along *= step(0.06, max(max(a, b), max(c, d)) - min(min(a, b), min(c, d)));
    return 0.5 * (texture(world, p + along).rgb + texture(world, p - along).rgb);
#else
    return texture(world, p).rgb;
#endif
}

void main() {
    vec3 c = Seen(at);
#ifdef EFFECTS
    vec2 away = at - 0.5;
    if (fringe > 0.0) {
        vec2 shift = away * dot(away, away) * 0.12 * fringe;
        c.r = texture(world, at + shift).r;
        c.b = texture(world, at - shift).b;
    }
    float softness = blur;
#ifdef FOCUS
    float z = texture(depth, at).r * 2.0 - 1.0;
    float distance = 2.0 * nearest * farthest / (farthest + nearest - z * (farthest - nearest));
    softness = max(softness, focusBlur * clamp(abs(1.0 - focus / distance) * 1.6 - 0.25, 0.0, 1.0));
#endif
    if (softness > 0.0) c = mix(c, texture(soft, at).rgb, clamp(softness * 1.5, 0.0, 1.0));
    c = mix(vec3(dot(c, vec3(0.3, 0.59, 0.11))), c, 1.0 + saturation);
    c *= 1.0 - vignette * smoothstep(0.15, 0.75, length(away * vec2(1.1, 1.0)) * 1.1);
#endif
    result = vec4(clamp(c, 0.0, 1.0), 1.0);
}
)";

/// Makes a smaller, softer copy: nine look-ups that lie between the pixels.
constexpr std::string_view softenFragment = R"(
in vec2 at;
uniform sampler2D world;
uniform vec2 pixel;
out vec4 result;
void main() {
    vec4 sum = vec4(0.0);
    for (int y = -1; y <= 1; y++)
        for (int x = -1; x <= 1; x++) sum += texture(world, at + vec2(x, y) * 1.5 * pixel) * (x == 0 && y == 0 ? 2.0 : 1.0);
    result = sum / 10.0;
}
)";

/// The line round things: where nothing of them is, but something near. `mask` holds the line's colour, and its width
/// in pixels / 16 as opacity.
constexpr std::string_view outlineFragment = R"(
in vec2 at;
uniform sampler2D mask;
uniform vec2 pixel;
uniform float widest, scale;
out vec4 result;
void main() {
    // A loop without steps costs nothing where the processor draws; leaving by discard would still run all of it.
    int steps = texture(mask, at).a > 0.0 ? 0 : 16;
    vec4 best = vec4(0.0);
    vec2 way = vec2(0.92388, 0.382683) * widest * 0.5;
    for (int i = 0; i < steps; i++) {
        if (i == 8) way = vec2(0.707107) * widest;
        vec4 there = textureLod(mask, at + way * pixel, 0.0);
        if (there.a * 16.0 * scale >= length(way) * 0.99 && there.a > best.a) best = there;
        way = vec2(way.x - way.y, way.x + way.y) * 0.707107;
    }
    if (best.a == 0.0) discard;
    result = vec4(best.rgb, 1.0);
}
)";

/// The colour of the corners and nothing else, for the mask of the outlines and the shadow map.
constexpr std::string_view plainVertex = R"(
layout(location = 0) in vec3 place;
layout(location = 2) in vec4 color;
uniform mat4 toCard;
out vec4 paint;
void main() {
    paint = color;
    gl_Position = toCard * vec4(place, 1.0);
}
)";
constexpr std::string_view plainFragment = R"(
in vec4 paint;
uniform float hidden;  // 1: marks what is covered, which gets no line
out vec4 result;
void main() { result = hidden > 0.0 ? vec4(0.0, 0.0, 0.0, 1.0 / 255.0) : paint; }
)";

}  // namespace engine
