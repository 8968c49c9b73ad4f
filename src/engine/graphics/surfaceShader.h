/*
 * Holds the GLSL text of the surface shader: functions for reflections, then a vertex and a
 * fragment half. The vertex half turns stored colours into linear light and either finishes the
 * colour there or, under SHINY, passes paint, light and finish on, so that the fragment half can
 * call Shine per pixel. The fragment half adds the sun where the shadow map lets it through, the
 * print and the final curve. shineSource must come before a half that calls Room or Shine, as GLSL
 * wants functions declared first. Shine tests effects within a margin, 0.15 to 0.25 for flakes at
 * 0.2, so small rounding changes nothing.
 */
#pragma once
// The one shader of all surfaces in the world. Light is mixed per corner; a pixel only looks up the sun's shadow, the
// print and, on shiny things, what they mirror. Surfaces.cpp switches the parts on that a surface needs:
//
//     SUN      the sun may fall on it          PRINT    it wears a picture
//     SHINY    mirrors the room, per pixel     GLOSSY   the same per corner, for small things far away
//     CLEAR    lets through what is behind     PANE     window glass
//     LIVE     moves: its shadow is looked up per corner
//     FLAT     needs no light: particles, marks
//     LIGHTS   there are lights that move
//     HARD     shadows with hard edges         FINE     with soft ones that cost more

#include <string_view>

namespace engine {

// Shared by both halves: what a shiny thing answers. Colours are linear.
constexpr std::string_view shineSource = R"(
uniform vec3 above, horizon, below;
uniform float strip;

// The room as a polished thing mirrors it; `sharp` draws in every edge.
vec3 Room(vec3 r, float sharp) {
    float soft = mix(0.5, 0.06, sharp);
    vec3 seen = mix(below, mix(horizon, above, clamp(r.y * 1.4, 0.0, 1.0)), smoothstep(-soft, soft, r.y));
    float edge = mix(0.30, 0.05, sharp);
    float lamp = smoothstep(0.45 - edge, 0.45 + edge, r.y) * (1.0 - smoothstep(0.68 - edge, 0.68 + edge, r.y));
    return seen + strip * lamp;
}

// Polished metal stands in a world of more contrast, or it looks like white plastic.
vec3 Mirrored(vec3 r) {
    vec3 high = mix(vec3(1.0), vec3(0.30, 0.44, 0.66), clamp(r.y * 1.3, 0.0, 1.0));
    vec3 low = mix(vec3(0.06, 0.055, 0.05), vec3(0.78, 0.66, 0.55), clamp(-r.y * 1.2, 0.0, 1.0));
    return mix(low, high, smoothstep(-0.05, 0.07, r.y)) * 1.15;
}

vec3 Shine(vec3 paint, vec3 light, vec3 sunlight, vec4 finish, vec3 normal, vec3 bulged, vec3 look, vec3 toSun,
           vec3 place) {
    float coat = finish.x, metal = finish.y, sharp = finish.z, effect = finish.w;
    vec3 r = reflect(look, bulged);
    float grazing = 1.0 - clamp(-dot(look, bulged), 0.0, 1.0);
    float rim = grazing * grazing;
    rim *= rim * grazing;
    float bright = 0.25 + dot(light + sunlight, vec3(0.333));
    if (effect > 0.3 && effect < 0.5) paint = mix(paint, paint.gbr, 0.85 * grazing * grazing);
    vec3 room = Room(r, sharp);
    vec3 c = paint * (light + sunlight) * (1.0 - 0.8 * metal);
    c += bright * room * coat * (0.075 + 0.8 * rim);
    c += bright * 1.1 * paint * metal * mix(room, Mirrored(r), step(0.9, metal));
    c += 0.9 * coat * sunlight * pow(max(dot(r, toSun), 0.0), 64.0);
    if (effect > 0.15 && effect < 0.25) {  // flakes of metal in the paint, lit near the highlight
        vec3 flake = floor(place * 3300.0);
        float chance = fract(sin(dot(flake, vec3(12.9898, 78.233, 37.719))) * 43758.5453);
        c += step(0.93, chance) * paint * bright * (0.3 + 1.6 * pow(max(r.y, 0.0), 3.0));
    }
    return effect > 0.95 ? paint * 1.6 : c;
}
)";

// Squaring makes stored colours linear; `day` and `lamps` are also multiplied by 4, so a stored
// 0.5 means light of 1 and a stored 1 means 4. Air halves what is seen with every 100 units beyond
// `clearAir`. Shadow places are pushed out along the normal, or a surface would shade itself. A
// moving light fades to nothing at its range, and the 0.3 under the fraction keeps it finite close
// by. GLOSSY hands on a `sunny` of zero because Shine has already counted the sun. FLAT writes
// `opacity`, so it has to be switched on together with CLEAR.
constexpr std::string_view surfaceVertex = R"(
layout(location = 0) in vec3 place;
layout(location = 1) in vec4 normal;
layout(location = 2) in vec4 color;
layout(location = 3) in vec4 day;
layout(location = 4) in vec4 lamps;
layout(location = 5) in vec4 finish;
layout(location = 6) in vec2 uv;

uniform mat4 toCard;
uniform vec3 eye, toSun, sun, dayLight, lampLight, fog;
uniform float clearAir;
uniform float night, exposure;
uniform mat4 toShadow;
#ifdef LIVE
uniform sampler2DShadow shadowMap;
#endif
#ifdef LIGHTS
uniform vec4 lightPlaces[4];  // and range
uniform vec4 lightColors[4];
uniform vec4 lightBeams[4];  // where it shines, and the cosine at its edge
#endif

out vec3 base;
#ifdef CLEAR
out float opacity;
#endif
#if defined(SUN) && !defined(LIVE)
out vec3 sunny;
out vec3 inShadowMap;
#endif
#ifdef PRINT
out vec2 at;
out vec3 haze;
#endif
#ifdef SHINY
out vec4 paint;  // and how much of it the air leaves
out vec4 shine;
out vec3 turned;
out vec3 look;
#endif

void main() {
    gl_Position = toCard * vec4(place, 1.0);
    vec3 albedo = color.rgb * color.rgb;
#ifdef FLAT
    base = albedo;
    opacity = color.a;
#ifdef PRINT
    at = uv;
    haze = vec3(0.0);
#endif
#else
    vec3 way = place - eye;
    float distance = length(way);
    vec3 towards = way / distance;
    float left = exp2(-0.010 * max(distance - clearAir, 0.0));
    vec3 light = 4.0 * (day.rgb * day.rgb * dayLight + lamps.rgb * lamps.rgb * lampLight);
#ifdef LIGHTS
    for (int i = 0; i < 4; i++) {
        vec3 toLight = lightPlaces[i].xyz - place;
        float square = dot(toLight, toLight), reach = max(1.0 - square / (lightPlaces[i].w * lightPlaces[i].w), 0.0);
        toLight *= inversesqrt(max(square, 1e-6));
        float edge = lightBeams[i].w, beam = smoothstep(edge, mix(edge, 1.0, 0.5), -dot(toLight, lightBeams[i].xyz));
        light += lightColors[i].rgb * (beam * reach * reach * (0.25 + 0.75 * max(dot(normal.xyz, toLight), 0.0)) /
                                       (square + 0.3));
    }
#endif
    vec3 glow = 4.0 * day.a * vec3(1.0) + 1.36 * night * lamps.a * vec3(1.0, 0.66, 0.31);
#ifdef SUN
    vec3 sunlight = sun * max(dot(normal.xyz, toSun), 0.0);
#ifdef LIVE
    vec4 shaded = toShadow * vec4(place + normal.xyz * 0.05, 1.0);
    sunlight *= textureLod(shadowMap, shaded.xyz, 0.0);
#endif
#else
    vec3 sunlight = vec3(0.0);
#endif

#ifdef SHINY
    base = light + glow;
    paint = vec4(albedo, left);
    shine = finish;
    turned = normal.xyz;
    look = towards;
#if defined(SUN) && !defined(LIVE)
    sunny = sunlight;
#else
    base += sunlight;
#endif
#else
    float facing = -dot(towards, normal.xyz);
    // A rounded edge turns away within its own width: without this, all of it would gleam.
    float grazing = (1.0 - clamp(facing, 0.0, 1.0)) * smoothstep(0.0, 0.15, facing);
#ifdef GLOSSY
    vec3 lit = Shine(albedo, light + glow, sunlight, finish, normal.xyz, normal.xyz, towards, toSun, place);
#else
    grazing *= grazing;
    vec3 lit = albedo * (light + glow) + finish.x * (0.10 + 1.2 * grazing * grazing) * dot(light, vec3(0.333)) *
                                             Room(reflect(towards, normal.xyz), 0.8);
#ifdef LIVE
    lit += albedo * sunlight;
#endif
#endif
    lit *= left * exposure;
    vec3 air = fog * ((1.0 - left) * exposure);
#ifdef PRINT
    base = lit;
    haze = air;
#else
    base = lit + air;
#endif
#if defined(SUN) && !defined(LIVE)
#ifdef GLOSSY
    sunny = vec3(0.0);
#else
    sunny = albedo * sunlight * (left * exposure);
#endif
#endif
#endif
#if defined(SUN) && !defined(LIVE)
    inShadowMap = (toShadow * vec4(place + normal.xyz * 0.035, 1.0)).xyz;
#endif
#ifdef PRINT
    at = uv;
#endif
#ifdef CLEAR
    opacity = color.a;
#ifdef PANE
    float slant = 1.0 - abs(dot(towards, normal.xyz));
    slant *= slant;
    opacity = 0.05 + 0.35 * slant * slant;
#endif
#endif
#endif
}
)";

// FINE weighs nine look-ups 4 in the middle, 2 at the sides and 1 at the corners, 16 in all. The
// plain way takes two per pixel and evens them out with its neighbour through dFdx: sums of 2 on
// the even and 0 on the odd column give 1 - 0.5 and 0 + 0.5, so both end at 0.5. `haze` is added
// after the print, or the picture would tint the air. The last curve reaches about 1 at 1.6 and
// would fall again beyond about that, hence the min before it; the square root undoes the linear
// light for the screen.
constexpr std::string_view surfaceFragment = R"(
in vec3 base;
#ifdef CLEAR
in float opacity;
#endif
#if defined(SUN) && !defined(LIVE)
in vec3 sunny;
in vec3 inShadowMap;
uniform sampler2DShadow shadowMap;
uniform vec2 shadowStep;  // one texel; 0 for hard edges

float Sunshine() {
    vec2 p = inShadowMap.xy;
    float z = inShadowMap.z;
#ifdef HARD
    return texture(shadowMap, vec3(p, z));
#elif defined(FINE)
    // Weighted like a hill, so that the map's own pixels don't show along the edges.
    float lit = 0.0;
    for (int x = -1; x <= 1; x++)
        for (int y = -1; y <= 1; y++)
            lit += float((2 - abs(x)) * (2 - abs(y))) * texture(shadowMap, vec3(p + vec2(x, y) * shadowStep, z));
    return lit / 16.0;
#else
    // Two look-ups; the pixel beside this one has two others, and they share what they found.
    float odd = mod(floor(gl_FragCoord.x), 2.0);
    vec2 aside = shadowStep * mix(vec2(1.1, 0.44), vec2(-0.44, 1.1), odd);
    float lit = texture(shadowMap, vec3(p - aside, z)) + texture(shadowMap, vec3(p + aside, z));
    return clamp(0.5 * lit + (0.25 - 0.5 * odd) * dFdx(lit), 0.0, 1.0);
#endif
}
#endif
#ifdef PRINT
in vec2 at;
in vec3 haze;
uniform sampler2D picture;
#endif
#ifdef SHINY
in vec4 paint;
in vec4 shine;
in vec3 turned;
in vec3 look;
uniform vec3 toSun, fog;
uniform float exposure;
#endif
out vec4 result;

void main() {
    vec3 c = base;
    float alpha = 1.0;
#ifdef CLEAR
    alpha = opacity;
#endif
#ifdef SHINY
    vec3 sunlight = vec3(0.0);
#if defined(SUN) && !defined(LIVE)
    sunlight = sunny * Sunshine();
#endif
    vec3 own = paint.rgb;
#ifdef PRINT
    vec4 print = texture(picture, at);
    own *= print.rgb * print.rgb;
    alpha *= print.a;
#endif
    vec3 n = normalize(turned);
    c = Shine(own, base, sunlight, shine, n, n, normalize(look), toSun, vec3(0.0));
    c = (c * paint.a + fog * (1.0 - paint.a)) * exposure;
#else
#if defined(SUN) && !defined(LIVE)
    c += sunny * Sunshine();
#endif
#ifdef PRINT
    vec4 print = texture(picture, at);
    c = c * print.rgb * print.rgb + haze;
    alpha *= print.a;
#endif
#endif
#ifdef FLAT
    result = vec4(sqrt(c), alpha);
#else
    c = min(c, vec3(1.6));
    result = vec4(sqrt(c * (1.25 - 0.39 * c)), alpha);
#endif
}
)";

}  // namespace engine
