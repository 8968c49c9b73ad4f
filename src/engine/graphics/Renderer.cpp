#include "engine/graphics/Renderer.h"

#include "engine/base/log.h"
#include "engine/graphics/GraphicsSettings.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Rehearsal.h"
#include "engine/graphics/Scenery.h"
#include "engine/graphics/ScreenEffects.h"
#include "engine/graphics/Sky.h"
#include "engine/graphics/finishShader.h"
#include "engine/object/Transform.h"
#include "engine/time/Time.h"

#include <epoxy/gl.h>
#include <glm/gtc/matrix_transform.hpp>

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr float shadowDepth = 60;    // metres before and behind its middle
constexpr float shadowStep = 0.57f;  // the next map is begun when the eye is so far from its middle, of the way out
constexpr float shadowLeap = 0.8f;   // and this far it is needed at once
constexpr int shadowStrips = 8;
const Bounds wholeMap{Vec3(-1), Vec3(1)};
constexpr float doorwayTime = 0.5f;  // seconds in which the light changes between inside and outside
/// Without a graphics card, the other cores begin with the pixels of so many triangles while this one goes on with the
/// corners of the next.
constexpr std::uint32_t trianglesAtOnce = 8000;

std::vector<LiveModel*>& LiveModels() {
    static std::vector<LiveModel*> active;
    return active;
}

/// Solid things come first, then clear ones, then light that is added.
int Rank(const DrawnSurface& surface) { return surface.traits & Added ? 2 : surface.traits & Clear ? 1 : 0; }

/// Things that lie over each other are drawn from far to near.
void SortByDistance(Batch::Run& run, const std::vector<Corner>& corners, const View& view) {
    struct Triangle {
        float distance;
        std::uint32_t corner[3];
    };
    const Vec3 ahead = view.turn * forward;
    std::vector<Triangle> all(run.indices.size() / 3);
    for (std::size_t i = 0; i < all.size(); i++) {
        const std::uint32_t* c = &run.indices[i * 3];
        const Vec3 sum = corners[c[0]].position + corners[c[1]].position + corners[c[2]].position;
        all[i] = {glm::dot(sum, ahead), {c[0], c[1], c[2]}};
    }
    std::stable_sort(all.begin(), all.end(), [](const auto& a, const auto& b) { return a.distance > b.distance; });
    for (std::size_t i = 0; i < all.size(); i++) std::copy_n(all[i].corner, 3, &run.indices[i * 3]);
}

/// Leaves out triangles that turn their back to the eye.
void KeepFacing(Batch::Run& run, const std::vector<Corner>& corners, Vec3 eye) {
    constexpr float flatness = 0.001f;  // metres by which the eye may seem to be behind a triangle that it sees
    std::vector<std::uint32_t>& all = run.indices;
    std::size_t kept = 0;
    for (std::size_t i = 0; i + 2 < all.size(); i += 3) {
        const Vec3 a = corners[all[i]].position;
        const Vec3 out = glm::cross(corners[all[i + 1]].position - a, corners[all[i + 2]].position - a);
        std::copy_n(&all[i], 3, &all[kept]);
        if (glm::dot(out, eye - a) > -flatness * glm::length(out)) kept += 3;
    }
    all.resize(kept);
}

/// The upright part of a picture of this size that triangles fill, in pixels.
Rect OnScreen(const Batch& batch, const View& view, Vec2 size) {
    const Mat4 toCard = view.projection * view.toCamera;
    Vec2 low(1e9f), high(-1e9f);
    const auto include = [&](Vec4 at) {
        const Vec2 pixel = (Vec2(at) / at.w * 0.5f + 0.5f) * size;
        low = glm::min(low, pixel);
        high = glm::max(high, pixel);
    };
    for (const Batch::Run& run : batch.runs)
        for (std::size_t i = 0; i < run.indices.size(); i++) {
            const std::uint32_t next = run.indices[i - i % 3 + (i + 1) % 3];
            const Vec4 from = toCard * Vec4(batch.corners[run.indices[i]].position, 1);
            const Vec4 to = toCard * Vec4(batch.corners[next].position, 1);
            if (from.w >= view.nearest) include(from);
            if ((from.w < view.nearest) != (to.w < view.nearest))  // where the edge comes before the eye
                include(glm::mix(from, to, (view.nearest - from.w) / (to.w - from.w)));
        }
    low = glm::clamp(low, Vec2(0), size);
    high = glm::clamp(high, low, size);
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace

/// What the renderer keeps on the card.
class Renderer::Card {
public:
    void DrawFrame(Int2 window);
    Picture TakePicture(const Camera& camera, Int2 size);
    Picture LastPicture(const Camera& camera, Int2 size) const;
    const Camera* LastCamera() const { return onScreen.Get(); }

private:
    void Rehearse();
    void DrawView(const Camera& camera, const View& view, const RenderTarget& into);
    Lighting Light(const Camera& camera, const View& view);
    void Gather(const View& view, const Lighting& lighting);
    /// What the sun sees round a place.
    struct ShadowMap {
        std::optional<RenderTarget> depth;
        Vec3 middle{1e9f};
        float reach = 0;  // metres from there
        Mat4 toMap{1};    // brings the world into -1..1

        void Begin(int size, Vec3 around, float metres);
        /// It has this size, and the eye hasn't gone too far.
        bool Holds(int size, Vec3 eye, float metres) const {
            return depth && depth->Width() == size && reach == metres &&
                   glm::distance(eye, middle) <= shadowLeap * metres;
        }
    };
    bool DrawShadows(Vec3 around, float reach);
    void DrawShadows(const ShadowMap& map, Bounds part) const;
    void DrawShadows(const ShadowMap& map, const std::vector<Bounds>& changes) const;
    void DrawOutlines(const View& view, const RenderTarget& into);
    void DrawGlow(const View& view, const Lighting& lighting, BatchSink& sink);
    void Finish(Int2 window, const View* view);
    void DrawScreen() const;  // a triangle over the whole target
    const Shader& FinishShader(const std::string& defines);

    SurfaceShaders surfaces;
    std::optional<Rehearsal> rehearsal;
    bool hasBegun = false;  // the first frame has enough to do
    Shader plain{plainVertex, plainFragment};
    Sky sky;
    Buffer live = Batch::MakeBuffer(), marked = Batch::MakeBuffer();
    Buffer nothing = Buffer({});  // its corners come from their numbers
    Batch liveBatch, markedBatch;
    Buffer picked = Buffer({});  // indices alone
    std::vector<std::uint32_t> pickedIndices;
    std::vector<DrawCall> calls;
    std::map<std::string, Shader> finishing;
    std::optional<Shader> soften, outline;
    std::optional<RenderTarget> world, mask, half, quarter;
    int samples = 1;
    ShadowMap shadows, nextShadows;
    int nextStrip = -1;             // of the next map, to be drawn in this frame; -1: none is needed
    bool keepsOther = false;        // the next map is the one of the place from where the eye has leapt
    std::vector<Bounds> changed;    // since the next map's first strip, or since the leap
    float insideShare = 0;          // how much of the indoor light holds for the main camera
    Ref<const Camera> mainBefore;   // which that was
    Ref<const Camera> onScreen;     // whose picture `world` holds; none when several drew it
    Ref<LightSetting> roomSetting;  // of the room where it is or was last
    bool roomHasOpenings = true;
};

namespace {

std::unique_ptr<Renderer::Card> card;

Renderer::Card* TheCard() {
    if (!Window::Get()) return nullptr;
    if (!card) card = std::make_unique<Renderer::Card>();
    return card.get();
}

}  // namespace

void LiveModel::WhenEnabled() { LiveModels().push_back(this); }
void LiveModel::WhenDisabled() { std::erase(LiveModels(), this); }

Int2 Renderer::ScreenSize() {
    const Window* window = Window::Get();
    return window ? window->Size() : GraphicsSettings::Current().resolution;
}

void Renderer::DrawFrame() {
    if (Card* mine = TheCard()) mine->DrawFrame(ScreenSize());
}

Picture Renderer::TakePicture(const Camera& camera, Int2 size) {
    if (Card* mine = TheCard()) return mine->TakePicture(camera, size);
    return {size.x, size.y};
}

const Camera* Renderer::LastCamera() {
    const Card* mine = TheCard();
    return mine ? mine->LastCamera() : nullptr;
}

Picture Renderer::LastPicture(const Camera& camera, Int2 size) {
    const Card* mine = TheCard();
    return mine ? mine->LastPicture(camera, size) : Picture();
}

Picture Renderer::Screenshot() {
    const Int2 size = ScreenSize();
    Picture picture(size.x, size.y);
    if (!Window::Get()) return picture;
    Picture rows(size.x, size.y);
    RenderTarget::UseWindow(size.x, size.y);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, rows.pixels.data());
    for (int y = 0; y < size.y; y++) std::copy_n(rows.At(0, size.y - 1 - y), std::size_t(size.x) * 4, picture.At(0, y));
    for (std::size_t i = 3; i < picture.pixels.size(); i += 4) picture.pixels[i] = 255;
    return picture;
}

void Renderer::ForgetCard() {
    cardForgotten.Raise();
    card.reset();
    Scenery::Get().ForgetCard();
    Image::ForgetCard();
}

void Renderer::Card::DrawFrame(Int2 window) {
    Rehearse();
    PrepareForSolids();
    const GraphicsSettings& settings = GraphicsSettings::Current();
    std::optional<View> first;
    // Behind a cover the next scene gets ready.
    if (backdrop != Backdrop::Kept && !awaitsScene) Scenery::Get().RunFrame();
    report = {0, 0, awaitsScene ? 0 : Scenery::Get().BakeProgress()};
    if (backdrop == Backdrop::Live && !awaitsScene) {
        const Int2 size = glm::max(Int2(Vec2(window) * settings.renderScale), Int2(16));
        constexpr int samplesOf[] = {1, 1, 2, 4, 8};
        const int wanted = samplesOf[static_cast<int>(settings.smoothing)];
        if (!world || Int2(world->Width(), world->Height()) != size || samples != wanted) {
            mask.reset();
            world.emplace(size.x, size.y, RenderTarget::ReadableDepth, wanted);
            samples = wanted;
            onScreen = nullptr;
        }
        for (const Camera* camera : Camera::InOrder()) {
            if (camera->target) {
                DrawView(*camera, camera->GetView(), *camera->target->Target());
                continue;
            }
            const View view = camera->GetView();
            if (!first) {
                first = view;
                const Daylight* light = Daylight::Current();
                const bool leapt =
                    (!light || light->Evening() < 0.5f) && DrawShadows(view.eye, settings.shadowDistance);
                // A whole map costs as much as a view: this frame shows the last picture again.
                if (leapt && onScreen) break;
                onScreen = camera;
            } else {
                onScreen = nullptr;
            }
            DrawView(*camera, view, *world);
        }
        if (!first) world->Clear({0, 0, 0, 1});
        world->Resolve();
    }
    Window::Get()->ShowNow();
    if (backdrop == Backdrop::None || !world) {
        RenderTarget::UseWindow(window.x, window.y);
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    } else {
        Finish(window, first ? &*first : nullptr);
    }

    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
    interfaceTurn.Raise(window);
}

/// One more shader is ready before it is needed.
void Renderer::Card::Rehearse() {
    if (!std::exchange(hasBegun, true)) return;
    if (!rehearsal) rehearsal.emplace();
    if (!rehearsal->KnowsScreenShaders()) return;
    if (!outline) outline.emplace(screenVertex, outlineFragment);
    else if (!soften) soften.emplace(screenVertex, softenFragment);
    else if (!finishing.contains("SMOOTH EFFECTS")) FinishShader("SMOOTH EFFECTS");
    else rehearsal->Step(surfaces);
}

Picture Renderer::Card::TakePicture(const Camera& camera, Int2 size) {
    PrepareForSolids();
    Scenery::Get().RunFrame();
    const RenderTarget target(size.x, size.y, RenderTarget::Depth, 4);
    const View view = camera.GetView(size);
    if (camera.shadowDistance > 0)
        DrawShadows(view.eye + view.turn * forward * ((view.nearest + view.farthest) / 2), camera.shadowDistance);
    DrawView(camera, view, target);
    target.Resolve();
    Picture picture = target.Read();
    // Edges were mixed with the transparent background; here colours stand beside their opacity.
    for (std::size_t i = 0; i < picture.pixels.size(); i += 4) {
        const int alpha = picture.pixels[i + 3];
        if (alpha > 0 && alpha < 255)
            for (std::size_t c = 0; c < 3; c++)
                picture.pixels[i + c] = static_cast<std::uint8_t>(std::min(picture.pixels[i + c] * 255 / alpha, 255));
    }
    return picture;
}

Picture Renderer::Card::LastPicture(const Camera& camera, Int2 size) const {
    if (!world || onScreen.Get() != &camera) return {};
    // The middle of it: a window may be wider or narrower than what is asked for.
    const Vec2 whole(world->Width(), world->Height());
    const Int2 part(Vec2(size) * std::min(whole.x / float(size.x), whole.y / float(size.y)));
    const Int2 corner = (Int2(whole) - part) / 2;
    const Picture large = world->Read(corner.x, corner.y, part.x, part.y);
    if (part.x < size.x || part.y < size.y) return large.Resized(size.x, size.y);
    Picture picture(size.x, size.y, Color());
    for (int y = 0; y < size.y; y++)
        for (int x = 0; x < size.x; x++) {
            const Int2 from = part * Int2(x, y) / size, to = part * Int2(x + 1, y + 1) / size;
            int sum[3] = {};
            for (int row = from.y; row < to.y; row++)
                for (const std::uint8_t *pixel = large.At(from.x, row), *end = pixel + 4 * (to.x - from.x);
                     pixel != end; pixel += 4)
                    for (int i = 0; i < 3; i++) sum[i] += pixel[i];
            const int count = (to.x - from.x) * (to.y - from.y);
            for (int i = 0; i < 3; i++) picture.At(x, y)[i] = std::uint8_t(sum[i] / count);
        }
    return picture;
}

/// Everything that the shaders need to know. When the player's view goes through a door, the light follows slowly; a
/// cut to another camera has its own light at once.
Lighting Renderer::Card::Light(const Camera& camera, const View& view) {
    Lighting lighting;
    lighting.inside = Room::At(view.eye);
    const Room* room = lighting.inside;
    const float goal = room ? 1 : 0;
    const bool isMain = &camera == Camera::Main();
    if (isMain) {
        if (room) {
            roomSetting = room->Setting();
            roomHasOpenings = room->HasOpenings();
        }
        const bool isCut = std::exchange(mainBefore, &camera) != &camera;
        insideShare = isCut ? goal : MoveTowards(insideShare, goal, Time::realDelta / doorwayTime);
    }
    // Another one outside isn't lit by the lamps of the player's room: the map would be dark.
    lighting.now = room && !isMain ? Daylight::Now(1, room->Setting(), room->HasOpenings())
                                   : Daylight::Now(insideShare, isMain ? roomSetting.Get() : nullptr, roomHasOpenings);
    lighting.toCard = view.projection * view.toCamera;
    lighting.toShadow = glm::translate(Mat4(1), Vec3(0.5f)) * glm::scale(Mat4(1), Vec3(0.5f)) * shadows.toMap;
    lighting.eye = view.eye;
    lighting.clearAir += view.nearest;
    lighting.brightness = std::exp2(GraphicsSettings::Current().brightness + ScreenEffects::Now().exposure);
    if (shadows.depth && lighting.now.sun != Vec3(0)) {
        lighting.shadowMap = &shadows.depth->GetTexture();
        lighting.shadowMap->Use(1);
    }

    std::vector<const MovingLight*> lights(MovingLight::All().begin(), MovingLight::All().end());
    std::sort(lights.begin(), lights.end(), [&](const MovingLight* a, const MovingLight* b) {
        return glm::distance(a->GetTransform().Position(), view.eye) <
               glm::distance(b->GetTransform().Position(), view.eye);
    });
    for (std::size_t i = 0; i < 4 && !lights.empty(); i++) {
        const MovingLight* light = i < lights.size() ? lights[i] : nullptr;
        const Color c = light ? light->GetColor() : Color();
        lighting.lightPlaces.emplace_back(light ? light->GetTransform().Position() : Vec3(0),
                                          light ? std::max(light->Range(), 0.01f) : 1);
        lighting.lightColors.push_back(Vec4(c.r * c.r, c.g * c.g, c.b * c.b, 0) * (light ? light->Strength() : 0));
        constexpr float allRound = -9;  // beyond every cosine
        const bool isBeam = light && light->Beam() > 0;
        lighting.lightBeams.emplace_back(isBeam ? light->GetTransform().Forward() : Vec3(0),
                                         isBeam ? std::cos(glm::radians(light->Beam())) : allRound);
    }
    return lighting;
}

/// Fills `calls`: first what hides most, which is what moves, then the room around the eye; within these by kind, and
/// from near to far within each. Then clear things from far to near, then light that is added.
void Renderer::Card::Gather(const View& view, const Lighting& lighting) {
    calls.clear();
    liveBatch.Clear();
    const std::vector<Shade> shades = Scenery::Get().Shades(view);
    Scenery::Get().Collect(view, lighting.inside, shades, calls, pickedIndices, liveBatch);
    picked.SetIndices(pickedIndices, Buffer::EachFrame);
    BatchSink sink(liveBatch);
    for (LiveModel* model : std::vector<LiveModel*>(LiveModels())) {
        const Bounds bounds = model->DrawnBounds();
        if (!view.layers.Has(model->Object().Layer()) || (!bounds.Empty() && !view.Sees(bounds))) continue;
        const auto hides = [&](const Shade& shade) { return !bounds.Empty() && shade.Holds(bounds); };
        if (std::any_of(shades.begin(), shades.end(), hides)) continue;
        sink.room = Room::At(bounds.Empty() ? model->GetTransform().Position() : bounds.Center());
        if (!bounds.Empty() && !Scenery::SeenThrough(view, lighting.inside, sink.room, bounds)) continue;
        try {
            model->Draw(view, sink);
        } catch (const std::exception& e) {
            LogError("Drawing ", model->Object().Path(), ": ", e.what());
        }
    }
    DrawGlow(view, lighting, sink);
    for (Batch::Run& run : liveBatch.runs) {
        if (Rank(run.surface) == 0) KeepFacing(run, liveBatch.corners, view.eye);
        if (Rank(run.surface) == 1) SortByDistance(run, liveBatch.corners, view);
    }
    liveBatch.Upload(live, Buffer::EachFrame);
    for (const Batch::Run& run : liveBatch.runs) {
        DrawCall call{run.surface, &live, run.first, run.count, 0};
        call.surface.traits &= ~unsigned(Small);
        if (run.count > 0) calls.push_back(std::move(call));
    }

    std::stable_sort(calls.begin(), calls.end(), [&](const DrawCall& a, const DrawCall& b) {
        const int first = Rank(a.surface), second = Rank(b.surface);
        if (first != second) return first < second;
        if (first == 1) return a.distance > b.distance;
        const auto key = [&](const DrawCall& c) {
            const int turn = first > 0 || c.surface.traits & Live ? 0 : c.surface.room == lighting.inside ? 1 : 2;
            return std::tuple(turn, c.surface.traits, c.surface.image.get(), c.surface.room, c.distance);
        };
        return key(a) < key(b);
    });
    report.calls += static_cast<int>(calls.size());
    for (const DrawCall& call : calls) report.triangles += static_cast<int>(call.count / 3);
}

void Renderer::Card::DrawView(const Camera& camera, const View& view, const RenderTarget& into) {
    into.Use();
    glDepthMask(GL_TRUE);
    glClearColor(camera.background.r, camera.background.g, camera.background.b, camera.background.a);
    if (camera.clear != ClearMode::Nothing)
        glClear(GL_DEPTH_BUFFER_BIT | (camera.clear == ClearMode::Color ? GL_COLOR_BUFFER_BIT : 0));

    const Lighting lighting = Light(camera, view);
    Gather(view, lighting);
    Window::Get()->ShowNow();
    surfaces.Begin(lighting);
    glDisable(GL_BLEND);
    const auto drawLines = [](bool on) { glPolygonMode(GL_FRONT_AND_BACK, on && asLines ? GL_LINE : GL_FILL); };
    drawLines(true);
    auto call = calls.begin();
    std::uint32_t waiting = 0;
    for (; call != calls.end() && Rank(call->surface) == 0; ++call) {
        surfaces.Use(call->surface);
        call->buffer->Draw(call->first, call->count, call->isPicked ? picked : *call->buffer);
        waiting += call->count / 3;
        if (waiting < trianglesAtOnce) continue;
        glFlush();
        waiting = 0;
    }
    drawLines(false);
    if (camera.clear == ClearMode::Sky) {
        const Daylight* daylight = Daylight::Current();
        sky.Draw(lighting, daylight ? daylight->Evening() * (1 + daylight->Night()) : 0);
    }
    surfaces.Begin(lighting);
    glDisable(GL_CULL_FACE);
    drawLines(true);
    for (; call != calls.end(); ++call) {
        surfaces.Use(call->surface);
        DrawClear(call->surface.traits, *call->buffer, call->first, call->count);
    }
    drawLines(false);
    PrepareForSolids();
    cameraDrawn.Raise(camera, view);
    PrepareForSolids();
    DrawOutlines(view, into);
}

/// The soft light round lamps: squares that face the eye, a little nearer than the lamp.
void Renderer::Card::DrawGlow(const View& view, const Lighting& lighting, BatchSink& sink) {
    for (const LampLight* lamp : LampLight::All()) {
        if (lamp->glowSize <= 0 || !view.layers.Has(lamp->Object().Layer())) continue;
        const Vec3 bulb = lamp->GetTransform().PointToWorld(lamp->bulb);
        const Room* room = Room::At(bulb);
        const float strength =
            Lerp(lamp->glowByDay, lamp->glowAtNight, lighting.now.night) * (room ? room->Lamps() : 1);
        const Bounds around{bulb - Vec3(lamp->glowSize), bulb + Vec3(lamp->glowSize)};
        if (strength <= 0 || !view.Sees(around) || !Scenery::SeenThrough(view, lighting.inside, room, around)) continue;
        sink.room = room;
        sink.AddCard(LiveTriangles::Glowing, view, bulb + Normalized(view.eye - bulb) * 0.25f, Vec2(lamp->glowSize),
                     lamp->glowColor.WithAlpha(strength));
    }
}

void Renderer::Card::ShadowMap::Begin(int size, Vec3 around, float metres) {
    if (!depth || depth->Width() != size) depth.emplace(size, size, RenderTarget::ShadowMap);
    middle = around;
    reach = metres;
    toMap = glm::orthoLH_NO(-reach, reach, -reach, reach, -shadowDepth, shadowDepth) *
            glm::inverse(Compose(middle, LookRotation(-Bake::SunDirection()), Vec3(1)));
}

/// A whole map costs as much as a frame. So after a change only that part is drawn anew, and for a player who walks on
/// the next map is drawn in strips, one a frame. True when the eye has leapt and a whole map was needed at once.
bool Renderer::Card::DrawShadows(Vec3 around, float reach) {
    const GraphicsSettings& settings = GraphicsSettings::Current();
    // Without shadows an empty map lets the sun shine everywhere outdoors.
    const int size = settings.shadows == ShadowKind::None ? 16 : settings.shadowSize;
    const std::vector<Bounds> changes = Scenery::Get().TakeShadowChanges();
    const float away = glm::distance(around, shadows.middle) / reach;
    if (!shadows.Holds(size, around, reach)) {
        // On its way to a stage and back the eye leaps twice, and the first map still holds but for what has changed.
        changed.insert(changed.end(), changes.begin(), changes.end());
        std::swap(shadows, nextShadows);
        const bool isKnown = keepsOther && shadows.Holds(size, around, reach);
        if (isKnown) {
            DrawShadows(shadows, changed);
        } else {
            shadows.Begin(size, around, reach);
            DrawShadows(shadows, wholeMap);
        }
        keepsOther = nextShadows.depth.has_value();
        changed = changes;
        nextStrip = -1;
        return !isKnown;
    }
    DrawShadows(shadows, changes);
    if (keepsOther) changed.insert(changed.end(), changes.begin(), changes.end());
    if (nextStrip < 0) {
        if (away <= shadowStep) return false;
        nextShadows.Begin(size, around, reach);
        nextStrip = 0;
        keepsOther = false;
        changed.clear();
    }
    changed.insert(changed.end(), changes.begin(), changes.end());
    constexpr float height = 2.0f / shadowStrips;
    const float low = -1 + height * static_cast<float>(nextStrip);
    DrawShadows(nextShadows, {{-1, low, -1}, {1, low + height, 1}});
    if (++nextStrip < shadowStrips) return false;
    std::swap(shadows, nextShadows);
    DrawShadows(shadows, changed);
    nextStrip = -1;
    return false;
}

void Renderer::Card::DrawShadows(const ShadowMap& map, const std::vector<Bounds>& changes) const {
    const auto area = [](const Bounds& part) { return part.Size().x * part.Size().y; };
    constexpr float little = 0.05f;  // of the map's 4: drawing one more part costs as much
    std::vector<Bounds> parts;       // what has changed in two corners doesn't concern all between them
    for (const Bounds& change : changes) {
        Bounds added = change.Transformed(map.toMap);
        if (!added.Touches(wholeMap)) continue;
        added = {glm::max(added.min, Vec3(-1)), glm::min(added.max, Vec3(1))};
        for (std::size_t i = 0; i < parts.size();) {
            Bounds both = parts[i];
            both.Include(added);
            if (area(both) > area(parts[i]) + area(added) + little) {
                ++i;
                continue;
            }
            added = both;
            parts.erase(parts.begin() + std::ptrdiff_t(i));
            i = 0;  // the larger one may reach others
        }
        parts.push_back(added);
    }
    for (Bounds& part : parts) {
        part.min.z = -1;
        part.max.z = 1;
        DrawShadows(map, part);
    }
}

void Renderer::Card::DrawShadows(const ShadowMap& map, Bounds part) const {
    const float half = static_cast<float>(map.depth->Width()) / 2;
    const auto pixel = [&](Vec3 at) { return (glm::clamp(Vec2(at), -1.0f, 1.0f) + 1.0f) * half; };
    const Int2 low(glm::floor(pixel(part.min))), high(glm::ceil(pixel(part.max)));
    std::vector<DrawCall> casters;
    if (GraphicsSettings::Current().shadows != ShadowKind::None)
        Scenery::Get().CollectCasters(map.toMap, part, casters);
    map.depth->Use();
    glEnable(GL_SCISSOR_TEST);
    glScissor(low.x, low.y, high.x - low.x, high.y - low.y);
    glDepthMask(GL_TRUE);
    glClear(GL_DEPTH_BUFFER_BIT);
    glDisable(GL_BLEND);
    glFrontFace(GL_CW);  // this one isn't turned over
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(1.5f, 2);
    plain.Use();
    plain.Set("toCard", map.toMap);
    for (const DrawCall& call : casters) call.buffer->Draw(call.first, call.count);
    glDisable(GL_POLYGON_OFFSET_FILL);
    glDisable(GL_SCISSOR_TEST);
    glFrontFace(GL_CCW);
}

void Renderer::Card::DrawOutlines(const View& view, const RenderTarget& into) {
    markedBatch.Clear();
    Scenery::Get().CollectOutlined(view, markedBatch);
    if (markedBatch.corners.empty()) return;
    const Int2 size(into.Width(), into.Height());
    const float scale = static_cast<float>(size.y) / 720;
    float widest = 0;
    for (const Corner& corner : markedBatch.corners) widest = std::max(widest, corner.color[3] / 255.0f * 16);
    // Only the picture round the marked things is worked on; the line looks as far beyond it as it is wide.
    const Rect marks = OnScreen(markedBatch, view, Vec2(size));
    const auto workOn = [&](float edge) {
        const Int2 from = glm::clamp(Int2(glm::floor(Vec2(marks.x, marks.y) - edge)), Int2(0), size);
        const Int2 to =
            glm::clamp(Int2(glm::ceil(Vec2(marks.x + marks.width, marks.y + marks.height) + edge)), Int2(0), size);
        glScissor(from.x, from.y, to.x - from.x, to.y - from.y);
    };
    markedBatch.Upload(marked, Buffer::EachFrame);
    const RenderTarget* behind = &into;
    std::optional<RenderTarget> passing;  // for pictures that are drawn once
    if (&into == (world ? &*world : nullptr)) {
        if (!mask) mask.emplace(into);
        behind = &*mask;
    } else {
        passing.emplace(into);
        behind = &*passing;
    }
    behind->Use();
    glEnable(GL_SCISSOR_TEST);
    workOn(2 * widest * scale + 2);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    glDepthMask(GL_FALSE);
    glDepthFunc(GL_LEQUAL);
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(0, -8);
    plain.Use();
    plain.Set("toCard", view.projection * view.toCamera);
    const auto mark = [&](bool hidden) {
        plain.Set("hidden", hidden ? 1.0f : 0.0f);
        for (const Batch::Run& run : markedBatch.runs) marked.Draw(run.first, run.count);
    };
    glDisable(GL_DEPTH_TEST);
    mark(true);  // all of them, so that no line runs along what stands before them
    glEnable(GL_DEPTH_TEST);
    mark(false);
    glDisable(GL_POLYGON_OFFSET_FILL);
    behind->Resolve();

    into.Use();
    workOn(widest * scale + 1);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    if (!outline) outline.emplace(screenVertex, outlineFragment);
    outline->Use();
    outline->Set("turn", 1.0f);
    outline->Set("mask", 0);
    outline->Set("pixel", 1.0f / Vec2(size));
    outline->Set("widest", widest * scale);
    outline->Set("scale", scale);
    behind->GetTexture().Use(0);
    DrawScreen();
    PrepareForSolids();
}

void Renderer::Card::DrawScreen() const { nothing.Draw(0, 3); }

const Shader& Renderer::Card::FinishShader(const std::string& defines) {
    const auto found = finishing.find(defines);
    if (found != finishing.end()) return found->second;
    return finishing.emplace(defines, Shader(screenVertex, finishFragment, defines)).first->second;
}

void Renderer::Card::Finish(Int2 window, const View* view) {
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glDisable(GL_BLEND);
    const ScreenEffects::Sum effects = ScreenEffects::Now();
    const bool blurs = effects.blur > 0 || effects.focusBlur > 0;
    if (blurs) {
        if (!soften) soften.emplace(screenVertex, softenFragment);
        soften->Use();
        soften->Set("turn", 1.0f);
        soften->Set("world", 0);
        const RenderTarget* from = &*world;
        for (std::optional<RenderTarget>* to : {&half, &quarter}) {
            const Int2 size = glm::max(Int2(from->Width(), from->Height()) / 2, Int2(1));
            if (!*to || Int2((*to)->Width(), (*to)->Height()) != size) to->emplace(size.x, size.y, RenderTarget::None);
            (*to)->Use();
            soften->Set("pixel", 1.0f / Vec2(from->Width(), from->Height()));
            from->GetTexture().Use(0);
            DrawScreen();
            from = &**to;
        }
    }
    RenderTarget::UseWindow(window.x, window.y);
    std::string defines = GraphicsSettings::Current().smoothing == Smoothing::Fast ? "SMOOTH" : "";
    const bool any = blurs || effects.saturation != 0 || effects.vignette != 0 || effects.colorFringe != 0;
    if (any) defines += " EFFECTS";
    if (effects.focusBlur > 0 && view) defines += " FOCUS";
    const Shader& shader = FinishShader(defines);
    shader.Use();
    shader.Set("turn", -1.0f);
    shader.Set("world", 0);
    shader.Set("pixel", 1.0f / Vec2(world->Width(), world->Height()));
    if (any) {
        shader.Set("soft", 1);
        shader.Set("depth", 2);
        shader.Set("saturation", effects.saturation);
        shader.Set("vignette", effects.vignette);
        shader.Set("fringe", effects.colorFringe);
        shader.Set("blur", effects.blur);
        shader.Set("focusBlur", effects.focusBlur);
        shader.Set("focus", std::max(effects.focus, 0.01f));
        shader.Set("nearest", view ? view->nearest : 0.05f);
        shader.Set("farthest", view ? view->farthest : 250.0f);
        if (blurs) quarter->GetTexture().Use(1);
        world->DepthTexture().Use(2);
    }
    world->GetTexture().Use(0);
    DrawScreen();
}

}  // namespace engine
