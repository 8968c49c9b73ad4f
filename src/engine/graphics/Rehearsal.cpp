#include "engine/graphics/Rehearsal.h"

#include "engine/base/log.h"
#include "engine/graphics/surfaceShader.h"

#include <epoxy/gl.h>

#include <array>
#include <ctime>

namespace engine {
namespace {

/// When the renderer needs so long for what the thread has left on the disk, there is nothing on the disk.
constexpr double longStep = 0.04;  // seconds
constexpr int mostSlowSteps = 4;

/// Kinds whose programs may not have reached the disk yet.
constexpr std::size_t onTheirWay = 4;

/// What this thread has worked so far, in seconds.
double Worked() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + 1e-9 * static_cast<double>(time.tv_nsec);
}

struct Kind {
    unsigned traits;
    bool isLit;  // by moving lights
};

/// What the scenery and live models make of their surfaces, by day and by night.
std::vector<Kind> AllKinds() {
    std::vector<Kind> kinds;
    for (const bool isLit : {false, true})
        for (const unsigned sun : {unsigned(Sun), 0u}) {
            for (const unsigned live : {0u, unsigned(Live)}) {
                for (const unsigned shine : {0u, unsigned(Shiny), unsigned(Glossy)})
                    for (const unsigned print : {0u, unsigned(Print)})
                        for (const unsigned clear : {0u, unsigned(Clear)})
                            if (!live || shine != Glossy) kinds.push_back({sun | live | shine | print | clear, isLit});
                kinds.push_back({sun | live | Clear | Pane, isLit});
            }
            if (isLit || !sun) continue;
            for (const unsigned print : {0u, unsigned(Print)})
                for (const unsigned added : {0u, unsigned(Added)})
                    kinds.push_back({Clear | Flat | print | added, false});
        }
    return kinds;
}

const std::vector<Kind>& Kinds() {
    static const std::vector<Kind> kinds = AllKinds();
    return kinds;
}

}  // namespace

/// Where they are tried out: as small as can be, and of the same make as what the player sees.
class Rehearsal::Stage {
public:
    explicit Stage(bool withAllPrints) {
        prints.emplace_back(Picture(16, 16));
        if (withAllPrints)
            for (const Int2 size : {Int2(16, 16), Int2(12, 12), Int2(16, 12), Int2(12, 16)})
                prints.emplace_back(Picture(size.x, size.y), Texture::Repeat);
        const std::array<Corner, 3> corners{};
        triangle.SetVertices(std::span<const Corner>(corners));
        triangle.SetIndices(std::array<std::uint32_t, 3>{0, 1, 2});
    }

    /// One that works on the whole picture.
    void Draw(const ScreenShader& kind) const {
        if (kind.toWindow) RenderTarget::UseWindow(16, 16);
        else target.Use();
        PrepareForSolids();
        glDisable(GL_DEPTH_TEST);
        glDisable(GL_CULL_FACE);
        const Shader shader(screenVertex, kind.fragment, kind.defines);
        shader.Use();
        shader.Set("soft", 1);
        shader.Set("depth", 2);
        world.GetTexture().Use(0);
        world.GetTexture().Use(1);
        world.DepthTexture().Use(2);
        nothing.Draw(0, 3);
    }
    /// What marks a thing for its outline.
    void DrawMark() const {
        target.Use();
        PrepareForSolids();
        glDepthMask(GL_FALSE);
        glDepthFunc(GL_LEQUAL);
        const Shader shader(plainVertex, plainFragment);
        shader.Use();
        glDisable(GL_DEPTH_TEST);
        triangle.Draw(0, 3);
        glEnable(GL_DEPTH_TEST);
        triangle.Draw(0, 3);
    }

    void Draw(const Kind& kind, SurfaceShaders& shaders, ShadowKind kindOfShadows) const {
        target.Use();
        PrepareForSolids();
        Lighting lighting;
        shadows.GetTexture().Use(1);
        lighting.shadowMap = &shadows.GetTexture();
        if (kind.isLit)
            lighting.lightPlaces = lighting.lightColors = lighting.lightBeams = std::vector<Vec4>(4, Vec4(1));
        shaders.Begin(lighting, kindOfShadows);
        shaders.Use({kind.traits, nullptr, nullptr});
        for (std::size_t i = 0; i < (kind.traits & Print ? prints.size() : 1); i++) {
            prints[i].Use(0);
            if (kind.traits & Clear) DrawClear(kind.traits, triangle, 0, 3);
            else triangle.Draw(0, 3);
        }
        PrepareForSolids();
    }

private:
    // The size matters, too: powers of two have programs of their own.
    RenderTarget target{16, 16, RenderTarget::ReadableDepth}, world{24, 20, RenderTarget::ReadableDepth};
    RenderTarget shadows{16, 16, RenderTarget::ShadowMap};
    Buffer triangle = Batch::MakeBuffer(), nothing = Buffer({});
    std::vector<Texture> prints;
};

Rehearsal::Rehearsal() : ahead([this] { RunAhead(); }) {}

Rehearsal::~Rehearsal() {
    ended = true;
    ahead.join();
}

void Rehearsal::RunAhead() {
    try {
        const HiddenContext::Use use(context);
        const Stage own(true);
        SurfaceShaders shaders;
        own.DrawMark();
        for (const ScreenShader& kind : screenShaders)
            if (!ended) own.Draw(kind);
        for (; ready < Kinds().size() && !ended; ++ready) own.Draw(Kinds()[ready], shaders, shadows);
        isAheadDone = true;
    } catch (const std::exception& e) {
        LogWarning("Shaders can't be prepared: ", e.what());
    }
}

void Rehearsal::Step(SurfaceShaders& shaders) {
    shadows = GraphicsSettings::Current().shadows;
    if (next == Kinds().size() || next + (isAheadDone ? 0 : onTheirWay) >= ready) return;
    const double before = Worked();
    if (!stage) stage = std::make_unique<Stage>(false);
    stage->Draw(Kinds()[next++], shaders, shadows);
    if (Worked() - before > longStep && ++slowSteps > mostSlowSteps) next = Kinds().size();
    if (next == Kinds().size()) stage.reset();
}

}  // namespace engine
