/*
 * Turns painted stages into OpenGL draw calls. Start hooks listeners into the renderer: one drops
 * all that lies on the card when the card is forgotten, one draws the canvases of the screen, and
 * one draws the others after each camera. Both drawing listeners go through Draw, which lets the
 * stages paint into one shared list, uploads changed letters of the atlas and then draws the runs
 * in list order. The renderer is made at its first use, and anew after it was dropped.
 */
#include "engine/ui/InterfaceRenderer.h"

#include "engine/graphics/Image.h"
#include "engine/graphics/Renderer.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Stage.h"

#include <epoxy/gl.h>
#include <glm/gtc/matrix_transform.hpp>

#include <algorithm>
#include <span>

namespace engine {
namespace {

std::unique_ptr<InterfaceRenderer> renderer;

// Each kind of shape is a program of its own: one program that branches took more than twice as long.
constexpr const char* kinds[shapeKinds] = {"FLAT", "BOX", "SHADOW", "RING", "LETTER", "PICTURE", "PICTURE ROUND"};

constexpr const char* vertexProgram = R"(
layout(location = 0) in vec3 place;
layout(location = 1) in vec2 local;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec4 shape;
layout(location = 4) in vec4 fill;
layout(location = 5) in vec4 border;
uniform mat4 toCard;
out vec2 at;
out vec2 texel;
#ifdef FLAT
out vec4 color;
#else
flat out vec4 color;
#endif
flat out vec4 edgeColor;
flat out vec4 form;
void main() {
    gl_Position = toCard * vec4(place, 1);
    color = vec4(fill.rgb * fill.a, fill.a);
#if defined(BOX)
    edgeColor = vec4(border.rgb * border.a, border.a);
#endif
#if defined(BOX) || defined(SHADOW) || defined(RING) || defined(ROUND)
    at = local;
    form = shape;
#endif
#if defined(LETTER) || defined(PICTURE) || defined(SHADOW)
    texel = uv;
#endif
}
)";

// Adding or taking 0.5 makes an edge that fades over one unit of `at`. In BOX, form holds half the
// size, the radius and the border's width: with a border of 2, a place 2.5 inside is all fill and
// one 1.5 inside is all border. In SHADOW, texel is a second place held against the same shape,
// which leaves the shadow out inside of it. RING takes the distance to the nearer end where the
// arc is open, and so rounds its ends.
constexpr const char* fragmentProgram = R"(
in vec2 at;
in vec2 texel;
#ifdef FLAT
in vec4 color;
#else
flat in vec4 color;
#endif
flat in vec4 edgeColor;
flat in vec4 form;
uniform sampler2D image;
out vec4 result;

// How far a place lies outside of a rounded rectangle.
float outside(vec2 place, vec2 halfSize, float radius) {
    vec2 q = abs(place) - halfSize + radius;
    return length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - radius;
}

void main() {
#if defined(FLAT)
    result = color;
#elif defined(BOX)
    float d = outside(at, form.xy, form.z);
    result = mix(color, edgeColor, clamp(d + form.w + 0.5, 0.0, 1.0)) * clamp(0.5 - d, 0.0, 1.0);
#elif defined(SHADOW)
    float s = clamp(0.5 - outside(at, form.xy, form.z) / (1.9 * form.w), 0.0, 1.0);
    result = color * (s * s * (3.0 - 2.0 * s) * clamp(0.5 + outside(texel, form.xy, form.z), 0.0, 1.0));
#elif defined(RING)
    float d = abs(length(at) - form.x);
    float from = form.z, span = form.w - form.z;
    if (span < 6.2831 && mod(atan(at.x, at.y) - from, 6.2831853) > span)
        d = min(distance(at, vec2(sin(from), cos(from)) * form.x), distance(at, vec2(sin(form.w), cos(form.w)) * form.x));
    result = color * clamp(form.y + 0.5 - d, 0.0, 1.0);
#elif defined(LETTER)
    result = color * texture(image, texel / ATLAS).r;
#else
    vec2 air = 0.5 / vec2(textureSize(image, 0));  // or a picture that repeats would show its other edge
    vec4 seen = texture(image, clamp(texel, air, 1.0 - air));
    result = vec4(seen.rgb * seen.a, seen.a) * color;
#ifdef ROUND
    result *= clamp(0.5 - outside(at, form.xy, form.z), 0.0, 1.0);
#endif
#endif
}
)";

}  // namespace

InterfaceRenderer::InterfaceRenderer()
    : buffer({{3}, {2}, {2}, {4}, {4, VertexValue::Byte}, {4, VertexValue::Byte}}),
      letters(Atlas::side, Atlas::side, Texture::Coverage | Texture::NoMips) {
    // Eleven floats and two colours of four bytes each: 44 + 8 = 52. A new member of Corner needs
    // its place in the layout above.
    static_assert(sizeof(DrawList::Corner) == 52, "the buffer's layout has no gaps");
    std::string fragment = fragmentProgram;
    // Replaces the first ATLAS alone, so the program may name it just once.
    fragment.replace(fragment.find("ATLAS"), 5, std::to_string(Atlas::side) + ".0");
    // Draw picks the program by the number of its ShapeKind, so `kinds` has to keep the order of
    // that enum.
    for (const char* kind : kinds) shaders.emplace_back(vertexProgram, fragment, kind);
    // The new texture has no letters yet, so the whole atlas has to go up again.
    Atlas::Get().ChangeAll();
}

InterfaceRenderer& InterfaceRenderer::Get() {
    if (!renderer) renderer.reset(new InterfaceRenderer);
    return *renderer;
}

InterfaceRenderer::Cost InterfaceRenderer::LastCost() { return renderer ? renderer->cost : Cost(); }

void InterfaceRenderer::Start() {
    static bool started = false;
    if (std::exchange(started, true)) return;
    Renderer::cardForgotten.Add([] { renderer.reset(); });
    Renderer::interfaceTurn.Add([](Int2 size) {
        for (const auto& stage : Stage::All()) {
            const Canvas& canvas = stage->GetCanvas();
            if (canvas.place != CanvasPlace::Screen) continue;
            Get().Draw(glm::ortho(0.0f, static_cast<float>(size.x), 0.0f, static_cast<float>(size.y)),
                       [&](DrawList& list) { stage->Paint(list, canvas.PixelsPerUnit()); });
            Get().cost = {Get().list.Shapes(), Get().list.Runs().size()};
        }
    });
    Renderer::cameraDrawn.Add([](const Camera& camera, const View& view) {
        struct Seen {
            const Stage* stage;
            Mat4 toWorld;
            float distance;
        };
        std::vector<Seen> seen;
        for (const auto& stage : Stage::All()) {
            const Canvas& canvas = stage->GetCanvas();
            if (canvas.place == CanvasPlace::Screen || !view.layers.Has(canvas.Object().Layer())) continue;
            // A canvas that belongs to a camera shows in that one alone, the main one if none is
            // named; one in the world shows in each that sees its layer.
            const Camera* its = canvas.camera ? canvas.camera.Get() : Camera::Main();
            if (canvas.place == CanvasPlace::Camera && its != &camera) continue;
            const Mat4 toWorld = canvas.ToWorld();
            Bounds bounds;
            bounds.Include(Vec3(0));
            bounds.Include(Vec3(canvas.Size(), 0));
            bounds = bounds.Transformed(toWorld);
            if (view.Sees(bounds)) seen.push_back({stage.get(), toWorld, glm::length(bounds.Center() - view.eye)});
        }
        if (seen.empty()) return;
        // Far ones first: depth isn't written below, so only the order lets the nearer canvas
        // cover the farther one.
        std::stable_sort(seen.begin(), seen.end(),
                         [](const Seen& a, const Seen& b) { return a.distance > b.distance; });
        const Mat4 toCard = view.projection * view.toCamera;
        Get().Draw(toCard, [&](DrawList& list) {
            for (const Seen& one : seen) {
                const float density = one.stage->GetCanvas().PixelsPerUnit();
                // Stages paint in pixels, so this scales back to canvas units first: at a density
                // of 2, pixel 200 is unit 100.
                list.StandAt(one.toWorld * glm::scale(Mat4(1), Vec3(1 / density)), toCard);
                one.stage->Paint(list, density);
            }
        });
    });
}

void InterfaceRenderer::Draw(const Mat4& toCard, const std::function<void(DrawList&)>& paint) {
    Atlas& atlas = Atlas::Get();
    // A fresh start of the atlas makes the places of letters painted before it stale. If the
    // generation goes from 3 to 4 while painting, the list is cleared and painted once more, so
    // `paint` has to bear being repeated.
    for (int generation = -1; generation != atlas.Generation();) {  // again, when the atlas was full and began anew
        generation = atlas.Generation();
        list.Clear();
        paint(list);
    }
    if (list.Runs().empty()) return;
    // Comes after the check for an empty list, so that no changes are taken without being
    // uploaded. Only the rows `from` up to `to` are sent.
    if (int from = 0, to = 0; atlas.TakeChanges(from, to))
        letters.Update(std::span(atlas.Coverage())
                           .subspan(static_cast<std::size_t>(from) * Atlas::side,
                                    static_cast<std::size_t>(to - from) * Atlas::side),
                       Atlas::side, to - from, 0, from);
    indices.clear();
    for (const DrawList::Run& run : list.Runs()) indices.insert(indices.end(), run.indices.begin(), run.indices.end());
    buffer.SetVertices(std::span(list.Corners()), Buffer::EachFrame);
    buffer.SetIndices(indices, Buffer::EachFrame);

    glEnable(GL_BLEND);
    // The shaders give colours already multiplied by their alpha, hence GL_ONE for the source.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDisable(GL_CULL_FACE);
    glDepthMask(GL_FALSE);
    // Uniforms belong to their program, so each one gets them before the runs switch between
    // programs.
    for (const Shader& shader : shaders) {
        shader.Use();
        shader.Set("toCard", toCard);
        shader.Set("image", 0);
    }
    std::size_t first = 0;
    for (const DrawList::Run& run : list.Runs()) {
        shaders[static_cast<std::size_t>(run.kind)].Use();
        if (run.kind == ShapeKind::Letter) letters.Use();
        else if (run.image) run.image->OnCard().Use();
        buffer.Draw(first, run.indices.size());
        first += run.indices.size();
    }
    // Sets fixed values rather than those found on entry; blending itself stays on.
    glDepthMask(GL_TRUE);
    glEnable(GL_CULL_FACE);
    glBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
}

}  // namespace engine
