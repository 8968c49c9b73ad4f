#include "engine/graphics/Scenery.h"

#include "engine/base/log.h"
#include "engine/data/Scenes.h"
#include "engine/graphics/Image.h"
#include "engine/object/Transform.h"
#include "engine/physics/physics.h"
#include "engine/storage/UserFiles.h"
#include "engine/time/Time.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

constexpr float indoorCell = 3, outdoorCell = 7;  // metres
constexpr float farOutdoors = 12, farFromInside = 8;
/// Small polished things mirror per pixel when the eye is nearer than this.
constexpr float closeLook = 3.5f;
/// Cars and packs show their finest version nearer than this.
constexpr float beforeTheEyes = 0.9f;
constexpr float armsLength = 0.6f;
constexpr float smallSize = 0.7f;
constexpr float smallestCaster = 0.25f;  // metres; smaller things cast no shadow of the sun
constexpr float largestSpot = 7;         // larger things have no soft spot below them
constexpr float highestSpot = 1.5f;      // nor have those that are so far above the ground
constexpr double restingTime = 0.4;      // seconds without a change before a thing is merged
/// Light is worked out anew for baked things that have stayed so long; a door is shut again before that.
constexpr double settledTime = 2.5;
constexpr int crowd = 60;  // so many new models in one frame are a new scene: merged at once
constexpr std::uint32_t cellsPerFrame = 2;

float Distance(const Bounds& bounds, Vec3 point) {
    return glm::distance(glm::clamp(point, bounds.min, bounds.max), point);
}

float Largest(Vec3 size) { return std::max({size.x, size.y, size.z}); }

/// The upright rectangle that a box fills in the picture; nothing when part of it lies behind the eye.
std::optional<Vec4> OnScreen(const View& view, const Bounds& box) {
    Vec4 rect(1e9f, 1e9f, -1e9f, -1e9f);
    for (int i = 0; i < 8; i++) {
        const Vec3 corner(i & 1 ? box.max.x : box.min.x, i & 2 ? box.max.y : box.min.y, i & 4 ? box.max.z : box.min.z);
        const Vec3 at = view.ToScreen(corner);
        if (at.z < view.nearest) return {};
        rect = {std::min(rect.x, at.x), std::min(rect.y, at.y), std::max(rect.z, at.x), std::max(rect.w, at.y)};
    }
    return rect;
}

}  // namespace

/// Where Write puts triangles.
struct Scenery::Writing {
    Batch& batch;
    std::vector<Range>* ranges = nullptr;  // notes which triangles came from the entry
    const BakedMesh* light = nullptr;
    bool far = false, live = false, caster = false;
    float distance = 0;  // from the eye, for live things
};

Scenery& Scenery::Get() {
    static Scenery& scenery = *new Scenery;
    return scenery;
}

int Scenery::Add(Model& model) {
    int place = static_cast<int>(entries.size());
    if (free.empty()) {
        entries.emplace_back();
    } else {
        place = free.back();
        free.pop_back();
    }
    Entry& entry = entries[static_cast<std::size_t>(place)];
    entry = {};
    entry.model = &model;
    entry.transform = &model.GetTransform();
    entry.changed = entry.fresh = true;
    arrived++;
    return place;
}

void Scenery::Remove(int place) {
    if (place < 0) return;
    Entry& entry = entries[static_cast<std::size_t>(place)];
    TakeOut(entry);
    if (entry.cell) std::erase(entry.cell->members, place);
    // Not now: when a whole scene goes, its light is still to be stored.
    if (entry.baked >= 0) {
        unbaked.push_back(entry.baked);
    }
    entry = {};
    free.push_back(place);
}

void Scenery::Changed(int place) { entries[static_cast<std::size_t>(place)].changed = true; }

/// Blanks its triangles in the cell, so that the rest of the cell can stay as it is for now.
void Scenery::TakeOut(Entry& entry) {
    if (!entry.merged) return;
    entry.merged = false;
    Cell& cell = *entry.cell;
    for (const Range& range : entry.ranges)
        cell.buffer.UpdateIndices(cell.runs[range.run].first + range.first, std::vector<std::uint32_t>(range.count));
    if (entry.model->castsShadow && Largest(entry.bounds.Size()) >= smallestCaster) shadowChanged = true;
    entry.ranges.clear();
    entry.isClose = false;
}

/// Where it stands now, and what reaches it there.
void Scenery::Place(Entry& entry) {
    entry.version = entry.transform->Version();
    entry.layer = entry.model->Object().Layer();
    entry.bounds = entry.model->WorldBounds();
    if (entry.bounds.Empty()) entry.bounds.Include(entry.transform->Position());
    entry.room = Room::At(entry.bounds.Center());
    entry.light = LightAt(entry.bounds.Center());
    entry.isFine = !entry.model->made && Shapes::HasFinest(entry.model->Shape());
    entry.worn.clear();
    for (int slot = 0; slot < entry.model->SlotCount(); slot++) {
        Material& material = entry.model->GetMaterial(slot);
        entry.worn.emplace_back(&material, material.Version());
    }
}

void Scenery::RunFrame() {
    if (!bake || bakedScene != Scenes::Active()) {
        bakedScene = Scenes::Active();
        bake = std::make_unique<Bake>(UserFolder() / "light" / (bakedScene.empty() ? "other" : bakedScene));
        for (Entry& entry : entries) entry.baked = -1, entry.changed = true;
        unbaked.clear();
        lampChanges = bakeRooms = 0;
        isStored = false;
    }
    const bool newScene = std::exchange(arrived, 0) >= crowd;
    const bool newRooms = std::exchange(roomChanges, Room::Changes()) != Room::Changes();
    const bool newMaterials = std::exchange(materialChanges, Material::Changes()) != Material::Changes();
    const Daylight* daylight = Daylight::Current();
    const bool isNight = daylight && daylight->Evening() > 0.5f, newNight = isNight != night;
    night = isNight;

    for (std::size_t i = 0; i < entries.size(); i++) {
        Entry& entry = entries[i];
        if (!entry.model) continue;
        bool changed = entry.changed || entry.transform->Version() != entry.version;
        if (newMaterials && !changed)
            changed = std::any_of(entry.worn.begin(), entry.worn.end(),
                                  [](const auto& worn) { return !worn.first || worn.first->Version() != worn.second; });
        if (newNight && entry.merged && !changed)
            for (const auto& [material, version] : entry.worn)
                if (material && material->nightOffset != Vec2(0)) entry.cell->stale = true;
        if (!changed && !newRooms) continue;

        TakeOut(entry);
        Place(entry);
        const Model& model = *entry.model;
        const bool baked = model.baked && !model.made && !model.Shape().empty();
        if (entry.baked >= 0 && (!baked || entry.shape != model.Shape())) {
            bake->Remove(std::exchange(entry.baked, -1));
            bakeChanged = true;
        }
        if (baked && entry.baked < 0) {
            entry.shape = model.Shape();
            entry.bakedAt = entry.transform->ToWorld();
            entry.baked = bake->Add(entry.shape, entry.bakedAt);
            bakeChanged = true;
        }
        entry.restsSince = Time::realNow;
        if (newRooms || (entry.fresh && newScene)) entry.restsSince = -restingTime;  // merged at once
        entry.changed = entry.fresh = false;
    }

    // What has rested goes to its cell.
    for (std::size_t i = 0; i < entries.size(); i++) {
        Entry& entry = entries[i];
        const double rested = Time::realNow - entry.restsSince;
        if (entry.baked >= 0 && rested >= settledTime && entry.bakedAt != entry.transform->ToWorld()) {
            entry.bakedAt = entry.transform->ToWorld();
            bake->Move(entry.baked, entry.bakedAt);
            bakeChanged = true;
        }
        if (!entry.model || entry.merged || rested < restingTime) continue;
        const int place = static_cast<int>(i);
        const float size = entry.room ? indoorCell : outdoorCell;
        const Vec3 middle = entry.bounds.Center();
        const int x = static_cast<int>(std::floor(middle.x / size)), z = static_cast<int>(std::floor(middle.z / size));
        if (!entry.cell || entry.cell->room != entry.room || entry.cell->x != x || entry.cell->z != z) {
            if (entry.cell) std::erase(entry.cell->members, place);
            const auto known = std::find_if(cells.begin(), cells.end(), [&](const auto& cell) {
                return cell->room == entry.room && cell->x == x && cell->z == z;
            });
            entry.cell = known != cells.end() ? known->get() : nullptr;
            if (!entry.cell) {
                cells.push_back(std::make_unique<Cell>());
                entry.cell = cells.back().get();
                entry.cell->room = entry.room;
                entry.cell->x = x;
                entry.cell->z = z;
            }
            entry.cell->members.push_back(place);
        }
        entry.cell->stale = true;
    }
    RunBake();

    std::uint32_t merged = 0;
    for (const auto& cell : cells) {
        if (!cell->stale || (!newScene && !newRooms && merged >= cellsPerFrame)) continue;
        Merge(*cell);
        merged++;
    }
    std::erase_if(cells, [](const auto& cell) { return cell->members.empty(); });
    moving.clear();
    const Camera* camera = Camera::Main();
    bool isFirst = true;  // the finest version may have to be built: one in each frame
    for (std::size_t i = 0; i < entries.size(); i++) {
        Entry& entry = entries[i];
        if (!entry.model) continue;
        if (entry.merged && entry.isFine) {
            const float reach = entry.isClose ? beforeTheEyes * 1.1f : beforeTheEyes;
            const bool close = camera && Distance(entry.bounds, camera->GetTransform().Position()) < reach;
            if (close == entry.isClose || !close || std::exchange(isFirst, false)) ShowClose(entry, close);
        }
        if (!entry.merged || entry.isClose) moving.push_back(static_cast<int>(i));
    }
}

void Scenery::ShowClose(Entry& entry, bool close) {
    if (entry.isClose == close) return;
    entry.isClose = close;
    std::size_t at = 0;
    for (const Range& range : entry.ranges) {
        const Batch::Run& run = entry.cell->runs[range.run];
        const std::vector<std::uint32_t> blank(range.count);
        const auto own = std::span(entry.indices).subspan(at, range.count);
        if (!(run.surface.traits & Caster))
            entry.cell->buffer.UpdateIndices(run.first + range.first,
                                             close ? std::span<const std::uint32_t>(blank) : own);
        at += range.count;
    }
}

void Scenery::Merge(Cell& cell) {
    Batch batch;
    cell.stale = false;
    cell.bounds = {};
    cell.layers = 0;
    for (const int place : cell.members) {
        Entry& entry = entries[static_cast<std::size_t>(place)];
        if (!entry.merged && Time::realNow - entry.restsSince < restingTime) continue;
        const bool casts = entry.model->castsShadow && Largest(entry.bounds.Size()) >= smallestCaster;
        if (!entry.merged && casts) shadowChanged = true;
        entry.ranges.clear();
        for (const Detail detail : {Detail::Near, Detail::Far}) {
            const bool far = detail == Detail::Far;
            if (far && entry.model->onlyNear) continue;
            const auto light = entry.baked >= 0 ? bake->Light(entry.baked, detail) : nullptr;
            Writing to{batch, &entry.ranges, light.get(), far};
            to.caster = casts && !far;
            Write(entry, detail, to);
        }
        WriteShadow(entry, batch, &entry.ranges);
        entry.merged = true;
        entry.isClose = false;
        entry.indices.clear();
        if (entry.isFine)
            for (const Range& range : entry.ranges) {
                const auto from = batch.runs[range.run].indices.begin() + range.first;
                entry.indices.insert(entry.indices.end(), from, from + range.count);
            }
        cell.bounds.Include(entry.bounds);
        cell.layers |= 1u << entry.layer;
    }
    batch.Upload(cell.buffer, Buffer::Rarely);
    cell.runs = std::move(batch.runs);
    for (Batch::Run& run : cell.runs) run.indices = {};
}

void Scenery::Write(const Entry& entry, Detail detail, Writing& to) const {
    const auto mesh = entry.model->GetMesh(detail);
    if (!mesh || mesh->vertices.empty()) return;
    const BakedMesh* light = to.light && to.light->corners.size() == mesh->vertices.size() ? to.light : nullptr;
    const Mat4& placed = entry.transform->ToWorld();
    const glm::mat3 turned = glm::transpose(glm::inverse(glm::mat3(placed)));
    const bool mirrored = glm::determinant(glm::mat3(placed)) < 0;
    const Bounds own = mesh->GetBounds();
    const Vec3 middle = own.Center();
    const float length = std::max(Largest(own.Size()), 1e-4f);
    const bool small = Largest(entry.bounds.Size()) < smallSize;
    const Color tint = entry.model->color;

    auto& corners = to.batch.corners;
    const auto base = static_cast<std::uint32_t>(corners.size());
    corners.resize(corners.size() + mesh->vertices.size());
    std::vector<bool> written(mesh->vertices.size());

    for (const MeshPart& part : mesh->parts) {
        const Material& material = entry.model->Wear(part.material);
        const std::shared_ptr<Image>& image = material.GetImage();
        const Color paint{material.color.r * tint.r, material.color.g * tint.g, material.color.b * tint.b,
                          material.color.a * tint.a};
        const Vec2 offset = material.offset + (night ? material.nightOffset : Vec2(0));
        const auto write = [&](std::uint32_t index) {
            const Vertex& v = mesh->vertices[index];
            const Finish finish = material.finish.value_or(v.finish);
            Corner& corner = corners[base + index];
            written[index] = true;
            corner.position = TransformPoint(placed, v.position);
            Vec3 normal = v.normal;
            // Flat panels of small polished things reflect as if they bulged; this puts the moving shine on them.
            if (small && finish.sharp > 0.5f)
                normal +=
                    (v.position - middle) / length * Vec3(0.3f, 0.2f, 0.5f) * (finish.effect == 0.7f ? 2.5f : 1.0f);
            normal = Normalized(turned * normal);
            corner.SetNormal(normal);
            corner.SetColor({v.color.r * paint.r, v.color.g * paint.g, v.color.b * paint.b, v.color.a * paint.a});
            corner.SetFinish(finish);
            if (light) {
                std::copy(light->corners[index].day.begin(), light->corners[index].day.end(), corner.day);
                std::copy(light->corners[index].lamps.begin(), light->corners[index].lamps.end(), corner.lamps);
            } else {
                corner.SetLight(entry.light, v.shade * (0.86f + 0.14f * normal.y));
            }
            const float glow = std::max(material.glow, finish.effect > 0.95f ? 1.0f : 0.0f);  // lit by itself
            corner.day[3] = static_cast<std::uint8_t>(std::clamp(glow / 4, 0.0f, 1.0f) * 255);
            corner.lamps[3] = static_cast<std::uint8_t>(std::clamp(material.nightGlow, 0.0f, 1.0f) * 255);
            corner.uv = v.uv + offset;
        };

        std::size_t run = 0;
        unsigned runTraits = ~0u;
        for (std::uint32_t i = part.first; i + 2 < part.first + part.count; i += 3) {
            const std::uint8_t flags = light && i / 3 < light->triangles.size() ? light->triangles[i / 3] : 0;
            if (flags & BakedMesh::Hidden) continue;
            const std::uint32_t* triangle = &mesh->indices[i];
            const Vertex& first = mesh->vertices[triangle[0]];
            const Finish finish = material.finish.value_or(first.finish);
            unsigned traits = image ? unsigned(Print) : 0;
            if (finish.sharp > 0.5f) traits |= Shiny;
            if (small) traits |= Small;
            if (paint.a * first.color.a < 0.995f || material.clear) {
                traits |= Clear;
                if (finish.effect == 0.7f && !small) traits = Clear | Pane;
            }
            if (to.live) traits |= Live | Sun;
            else if (light ? flags & BakedMesh::Sunny : !entry.room) traits |= Sun;
            if (traits != runTraits) {
                runTraits = traits;
                run = to.batch.FindRun({traits, image, entry.room}, entry.layer, to.far);
                if (to.ranges)
                    to.ranges->push_back({static_cast<std::uint32_t>(run),
                                          static_cast<std::uint32_t>(to.batch.runs[run].indices.size()), 0});
            }
            for (const int n : {0, mirrored ? 2 : 1, mirrored ? 1 : 2}) {
                if (!written[triangle[n]]) write(triangle[n]);
                to.batch.runs[run].indices.push_back(base + triangle[n]);
            }
            if (to.ranges) to.ranges->back().count += 3;
        }
    }
    if (!to.caster) return;
    const std::size_t run = to.batch.FindRun({Caster, nullptr, nullptr}, entry.layer);
    auto& indices = to.batch.runs[run].indices;
    const auto first = static_cast<std::uint32_t>(indices.size());
    for (std::size_t i = 0; i + 2 < mesh->indices.size(); i += 3) {
        const std::uint32_t* triangle = &mesh->indices[i];
        if (!written[triangle[0]] || !written[triangle[1]] || !written[triangle[2]]) continue;
        if (corners[base + triangle[0]].color[3] < 250) continue;  // glass lets the sun through
        for (const int n : {0, mirrored ? 2 : 1, mirrored ? 1 : 2}) indices.push_back(base + triangle[n]);
    }
    to.ranges->push_back({static_cast<std::uint32_t>(run), first, static_cast<std::uint32_t>(indices.size()) - first});
}

bool Scenery::SeenThrough(const View& view, const Room* inside, const Room* room, const Bounds& box) {
    if (room == inside) return true;
    const std::optional<Vec4> there = OnScreen(view, box);
    for (const Room* walls : {inside, room}) {
        if (!walls) continue;
        const std::vector<Bounds> openings = walls->Openings();
        const bool seen = std::any_of(openings.begin(), openings.end(), [&](const Bounds& opening) {
            if (!view.Sees(opening)) return false;
            const std::optional<Vec4> hole = OnScreen(view, opening);
            return !hole || !there ||
                   (hole->x <= there->z && there->x <= hole->z && hole->y <= there->w && there->y <= hole->w);
        });
        if (!seen) return false;
    }
    return true;
}

/// The soft spot on the ground below it. The sun's map knows large things that rest, and the baker furniture.
void Scenery::WriteShadow(const Entry& entry, Batch& batch, std::vector<Range>* ranges) const {
    const Model& model = *entry.model;
    if (!model.castsShadow || model.baked || model.color.a < 1 || model.cover) return;
    const Vec3 middle = entry.bounds.Center();
    const float half = entry.bounds.Size().y / 2;
    if (Largest(entry.bounds.Size()) > largestSpot) return;
    for (const RayHit& hit : Physics::RaycastAll({middle, -up}, half + highestSpot, {}, Triggers::Without)) {
        if (!hit.collider || hit.collider->GetTransform().IsChildOf(*entry.transform)) continue;
        const float height = std::max(hit.distance - half, 0.0f);
        const Transform& at = *entry.transform;
        const Vec3 size = model.LocalBounds().Size() * at.WorldScale();
        const Vec3 sides[] = {at.Right() * size.x, at.Up() * size.y, at.Forward() * size.z};
        const auto reach = [](Vec3 side) { return glm::length(Vec2(side.x, side.z)); };
        const Vec3 longest = *std::max_element(std::begin(sides), std::end(sides),
                                               [&](Vec3 one, Vec3 other) { return reach(one) < reach(other); });
        const float yaw = glm::degrees(std::atan2(longest.x, longest.z));
        Vec3 spot(0);
        for (const Vec3 side : sides) spot += glm::abs(FromEuler({0, -yaw, 0}) * side);
        BatchSink sink(batch, entry.layer);
        sink.room = entry.room;
        sink.AddShadow(hit.point, Vec2(spot.x, spot.z) * (0.66f + height * 0.2f), 0.55f * (1 - height / highestSpot),
                       yaw);
        if (ranges) {
            const auto all = static_cast<std::uint32_t>(batch.runs[sink.lastRun].indices.size());
            ranges->push_back({static_cast<std::uint32_t>(sink.lastRun), all - 6, 6});
        }
        return;
    }
}

void Scenery::Collect(const View& view, const Room* inside, std::vector<DrawCall>& calls, Batch& live) {
    for (const auto& cell : cells) {
        if (!(cell->layers & view.layers.bits) || cell->bounds.Empty() || !view.Sees(cell->bounds)) continue;
        if (!SeenThrough(view, inside, cell->room, cell->bounds)) continue;
        const float distance = Distance(cell->bounds, view.eye);
        const bool far = distance > (inside && !cell->room ? farFromInside : farOutdoors);
        for (const Batch::Run& run : cell->runs) {
            if (run.far != far || run.surface.traits & Caster || !view.layers.Has(run.layer) || run.count == 0)
                continue;
            DrawCall call{run.surface, &cell->buffer, run.first, run.count, distance};
            unsigned& traits = call.surface.traits;
            if (traits & Small && traits & Shiny && distance > closeLook) traits = (traits & ~Shiny) | Glossy;
            traits &= ~Small;
            calls.push_back(std::move(call));
        }
    }
    for (const int place : moving) {
        const Entry& entry = entries[static_cast<std::size_t>(place)];
        if (!view.layers.Has(entry.layer) || !view.Sees(entry.bounds)) continue;
        if (!SeenThrough(view, inside, entry.room, entry.bounds)) continue;
        const float distance = Distance(entry.bounds, view.eye);
        const bool far = distance > farOutdoors;
        if (far && entry.model->onlyNear) continue;
        const bool close = entry.isFine && distance < beforeTheEyes * 1.1f;
        const Detail detail = far ? Detail::Far : close ? Detail::Hand : Detail::Near;
        const auto light = entry.baked >= 0 ? bake->Light(entry.baked, detail) : nullptr;
        Writing to{live, nullptr, light.get(), far, true};
        Write(entry, detail, to);
        if (!far) WriteShadow(entry, live, nullptr);
    }
}

void Scenery::CollectCasters(const Mat4& toMap, std::vector<DrawCall>& calls) const {
    for (const auto& cell : cells) {
        if (!cell->bounds.Transformed(toMap).Touches({Vec3(-1), Vec3(1)})) continue;
        for (const Batch::Run& run : cell->runs)
            if (run.surface.traits & Caster && run.count > 0)
                calls.push_back({run.surface, &cell->buffer, run.first, run.count, 0});
    }
}

void Scenery::CollectOutlined(const View& view, Batch& out) {
    const auto mark = [&](const Entry& entry, Color line) {
        if (!view.layers.Has(entry.layer) || !view.Sees(entry.bounds)) return;
        Batch own;
        Writing to{own};
        Write(entry, Detail::Near, to);
        const auto base = static_cast<std::uint32_t>(out.corners.size());
        for (Corner& corner : own.corners) corner.SetColor(line);
        out.corners.insert(out.corners.end(), own.corners.begin(), own.corners.end());
        auto& indices = out.runs[out.FindRun({}, 0)].indices;
        for (const Batch::Run& run : own.runs)
            for (const std::uint32_t index : run.indices) indices.push_back(base + index);
    };
    const auto isOutlined = [](const Entry& entry) { return entry.model && entry.model->outlineWidth > 0; };
    for (const Entry& entry : entries)
        if (isOutlined(entry))
            mark(entry, entry.model->outlineColor.WithAlpha(std::min(entry.model->outlineWidth / 16, 1.0f)));
    if (out.corners.empty()) return;
    // What is held before the eyes would be framed by the line of everything behind it.
    const Color noLine(0, 0, 0, 1 / 255.0f);
    for (const int place : moving) {
        const Entry& entry = entries[static_cast<std::size_t>(place)];
        if (!isOutlined(entry) && glm::distance(entry.bounds.Center(), view.eye) < armsLength) mark(entry, noLine);
    }
}

LightSample Scenery::LightAt(Vec3 point) const { return bake ? bake->At(point) : LightSample(); }

void Scenery::RunBake() {
    for (const int thing : std::exchange(unbaked, {})) {
        bake->Remove(thing);
        bakeChanged = true;
    }
    if (std::exchange(lampChanges, LampLight::Changes()) != LampLight::Changes() || bakeRooms != Room::Changes()) {
        bakeRooms = Room::Changes();
        std::vector<BakeLamp> lamps;
        for (const LampLight* lamp : LampLight::All())
            lamps.push_back({lamp->GetTransform().PointToWorld(lamp->bulb), lamp->color});
        std::vector<Bounds> rooms;
        for (const Room* room : Room::All()) rooms.push_back(room->GetBounds());
        bake->SetLamps(std::move(lamps));
        bake->SetRooms(std::move(rooms));
        bakeChanged = true;
    }
    if (bakeChanged && !bake->IsBusy()) {
        bake->Start();
        bakeChanged = false;
    }
    if (!isStored && !bake->IsBusy()) {
        isStored = true;
        bake->Store();
    }
    const std::vector<int> finished = bake->TakeFinished();
    if (finished.empty()) return;
    std::vector<bool> isNew(static_cast<std::size_t>(*std::max_element(finished.begin(), finished.end())) + 1);
    for (const int thing : finished) isNew[static_cast<std::size_t>(thing)] = true;
    Bounds changed;
    for (const Entry& entry : entries)
        if (entry.baked >= 0 && entry.baked < static_cast<int>(isNew.size()) &&
            isNew[static_cast<std::size_t>(entry.baked)])
            changed.Include(entry.bounds);
    for (Entry& entry : entries) {
        if (!entry.model || !entry.bounds.Touches(changed)) continue;
        if (entry.baked < 0) entry.light = LightAt(entry.bounds.Center());
        if (entry.cell) entry.cell->stale = true;
    }
}

void Scenery::ForgetCard() {
    for (Entry& entry : entries) {
        entry.merged = false;
        entry.cell = nullptr;
        entry.ranges.clear();
        entry.changed = true;
    }
    cells.clear();
    bake.reset();
}

}  // namespace engine
