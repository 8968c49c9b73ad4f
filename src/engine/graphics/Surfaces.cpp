#include "engine/graphics/Surfaces.h"

#include "engine/graphics/Image.h"
#include "engine/graphics/Window.h"
#include "engine/graphics/surfaceShader.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

constexpr std::pair<unsigned, std::string_view> names[] = {
    {Sun, "SUN"},     {Print, "PRINT"}, {Shiny, "SHINY"}, {Glossy, "GLOSSY"}, {Live, "LIVE"}, {Lights, "LIGHTS"},
    {Clear, "CLEAR"}, {Pane, "PANE"},   {Flat, "FLAT"},   {Hard, "HARD"},     {Fine, "FINE"},
};

}  // namespace

std::size_t Batch::FindRun(const DrawnSurface& surface, int layer, bool far) {
    const auto found =
        std::find_if(runs.begin(), runs.end(), [&](const Run& run) { return run.Fits(surface, layer, far); });
    if (found != runs.end()) return static_cast<std::size_t>(found - runs.begin());
    runs.push_back({surface, layer, far, {}});
    return runs.size() - 1;
}

void Batch::Clear() {
    corners.clear();
    std::erase_if(runs, [](const Run& run) { return run.indices.empty(); });
    for (Run& run : runs) run.indices.clear();
}

void Batch::Upload(Buffer& buffer, Buffer::Use use) {
    std::size_t count = 0;
    for (Run& run : runs) {
        run.first = static_cast<std::uint32_t>(count);
        run.count = static_cast<std::uint32_t>(run.indices.size());
        count += run.count;
    }
    std::vector<std::uint32_t> all;
    all.reserve(count);
    for (const Run& run : runs) all.insert(all.end(), run.indices.begin(), run.indices.end());
    buffer.SetVertices(std::span<const Corner>(corners), use);
    buffer.SetIndices(all, use);
}

Buffer Batch::MakeBuffer() {
    using V = VertexValue;
    return Buffer({{3}, {4, V::SignedByte}, {4, V::Byte}, {4, V::Byte}, {4, V::Byte}, {4, V::Byte}, {2}});
}

LiveTriangles::Room BatchSink::Add(Kind kind, std::size_t corners, std::size_t indices,
                                   const std::shared_ptr<Image>& image) {
    constexpr unsigned traits[] = {Live | Sun, Clear | Flat, Clear | Flat | Added};
    const unsigned print = image ? unsigned(Print) : 0;
    const auto first = batch.corners.size();
    batch.corners.resize(first + corners);
    lastRun = batch.FindRun({traits[kind] | print, image, room}, layer);
    auto& run = batch.runs[lastRun].indices;
    run.resize(run.size() + indices);
    return {std::span(batch.corners).subspan(first), std::span(run).subspan(run.size() - indices),
            static_cast<std::uint32_t>(first)};
}

void PrepareForSolids() {
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LESS);
    glDepthMask(GL_TRUE);
    glFrontFace(GL_CCW);  // clockwise in the world, but every picture is drawn with y turned over
    glEnable(GL_CULL_FACE);
    glDisable(GL_BLEND);
    glDisable(GL_SCISSOR_TEST);
}

void DrawClear(unsigned traits, const Buffer& buffer, std::size_t first, std::size_t count) {
    if (!(traits & (Flat | Pane))) {  // of a ghost only the outside shows
        glDepthMask(GL_TRUE);
        glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
        buffer.Draw(first, count);
        glDepthMask(GL_FALSE);
        glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
        glDepthFunc(GL_LEQUAL);
    }
    buffer.Draw(first, count);
    glDepthFunc(GL_LESS);
}

void SurfaceShaders::Begin(const Lighting& newLighting, ShadowKind newShadows) {
    lighting = newLighting;
    shadows = newShadows;
    view++;
    any = false;
}

void SurfaceShaders::Use(const DrawnSurface& surface) {
    if (any && used == surface) return;
    unsigned wanted = surface.traits & ~unsigned(Added | Caster | Small);
    if (shadows == ShadowKind::None && !surface.room && !(wanted & Flat)) wanted |= Sun;  // also where shade was baked
    if (!lighting.shadowMap || (shadows == ShadowKind::None && surface.room)) wanted &= ~unsigned(Sun);
    if (!(wanted & Sun)) wanted &= ~unsigned(Hard);
    else if (shadows != ShadowKind::Soft) wanted |= Hard;
    else if (const Window* window = Window::Get(); window && !window->ProcessorDraws()) wanted |= Fine;
    if (!lighting.lightPlaces.empty() && !(wanted & Flat)) wanted |= Lights;

    auto found = made.find(wanted);
    if (found == made.end()) {
        std::string defines;
        for (const auto& [trait, name] : names)
            if (wanted & trait) defines += std::string(name) + " ";
        const std::string shine(shineSource);
        Shader shader(shine + std::string(surfaceVertex), shine + std::string(surfaceFragment), defines);
        found = made.emplace(wanted, Made{std::move(shader)}).first;
    }
    const Shader& shader = found->second.shader;
    shader.Use();
    const LightOfDay& now = lighting.now;
    if (found->second.seen != view) {
        found->second.seen = view;
        shader.Set("toCard", lighting.toCard);
        shader.Set("toShadow", lighting.toShadow);
        shader.Set("eye", lighting.eye);
        shader.Set("toSun", Bake::SunDirection());
        shader.Set("sun", now.sun);
        shader.Set("dayLight", now.day);
        shader.Set("fog", now.fog);
        shader.Set("clearAir", lighting.clearAir);
        shader.Set("night", now.night);
        shader.Set("above", now.above);
        shader.Set("horizon", now.horizon);
        shader.Set("below", now.below);
        shader.Set("strip", now.strip);
        shader.Set("picture", 0);
        shader.Set("shadowMap", 1);
        if (lighting.shadowMap) shader.Set("shadowStep", Vec2(1.0f / static_cast<float>(lighting.shadowMap->Width())));
        if (wanted & Lights) {
            shader.Set("lightPlaces", lighting.lightPlaces);
            shader.Set("lightColors", lighting.lightColors);
            shader.Set("lightBeams", lighting.lightBeams);
        }
    }
    const bool sameSide = !surface.room == !lighting.inside;
    shader.Set("exposure", now.exposure * lighting.brightness * (sameSide ? 1 : now.otherSide));
    shader.Set("lampLight", now.lamps * (surface.room ? surface.room->Lamps() : now.night));

    if (!any || used.image != surface.image)
        if (surface.image) surface.image->OnCard().Use(0);
    if (!any || (used.traits & (Clear | Added)) != (surface.traits & (Clear | Added))) {
        const bool blends = wanted & Clear;
        (blends ? glEnable : glDisable)(GL_BLEND);
        glDepthMask(!blends);
        glBlendFuncSeparate(GL_SRC_ALPHA, surface.traits & Added ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA, GL_ONE,
                            surface.traits & Added ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);
    }
    used = surface;
    any = true;
}

}  // namespace engine
