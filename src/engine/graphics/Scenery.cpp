#include "engine/graphics/Scenery.h"

#include "engine/base/log.h"
#include "engine/data/Scenes.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/LiveModel.h"
#include "engine/object/Transform.h"
#include "engine/physics/physics.h"
#include "engine/storage/UserFiles.h"
#include "engine/time/Time.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

constexpr float indoorCell = 3, outdoorCell = 7, boxCell = 2;  // metres
constexpr float farOutdoors = 12, farFromInside = 8, farIndoors = 6;
/// Boxes are nearer than this to the eye when one could look into the joints between them.
constexpr float farForBoxes = 3;
constexpr float joint = 0.003f, wideJoint = 0.03f;  // metres between boxes that count as none, from near and far
/// Small polished things mirror per pixel when the eye is nearer than this.
constexpr float closeLook = 3.5f;
/// Cars and packs show their finest version nearer than this.
constexpr float beforeTheEyes = 0.9f;
constexpr float smallSize = 0.7f;
constexpr float smallestCaster = 0.25f;  // metres; smaller things cast no shadow of the sun
constexpr float largestSpot = 7;         // larger things have no soft spot below them
constexpr float highestSpot = 1.5f;      // nor have those that are so far above the ground
constexpr float thinnestSpot = 0.015f;   // nor have lines, such as those on boards with room
constexpr double restingTime = 0.4;      // seconds without a change before a thing is merged and baked
constexpr int crowd = 60;                // so many new models in one frame are a new scene: merged at once
constexpr int cellsPerFrame = 2;

constexpr float flatness = 0.001f;  // metres by which the eye may seem to be behind a triangle that it sees

/// Solid things show only their outside.
bool IsOneSided(const Batch::Run& run) { return !(run.surface.traits & (Clear | Added | Caster)); }

/// Adds the triangles that turn their front to the eye.
void PickFacing(const std::vector<std::uint32_t>& indices, const std::vector<Face>& faces, Vec3 eye,
                std::vector<std::uint32_t>& picked) {
    const std::size_t before = picked.size();
    picked.resize(before + indices.size());
    std::uint32_t* to = picked.data() + before;
    const std::uint32_t* from = indices.data();
    for (const Face& face : faces) {
        std::copy_n(from, 3, to);
        // Without a jump, as no two neighbours agree. Blank triangles have one corner only.
        to += 3 * (int(glm::dot(Vec3(face.plane), eye) + face.plane.w > 0) & int(from[0] != from[1]));
        from += 3;
    }
    picked.resize(static_cast<std::size_t>(to - picked.data()));
}

/// The same for a cell of which a part is hidden or lies beyond the picture. Triangles that cross its edge go to
/// `crossing`: in a call of their own, or all the others would be cut to the picture with them.
void PickSeen(const std::vector<std::uint32_t>& indices, const std::vector<Face>& faces, const View& view,
              const std::vector<Shade>& shades, std::vector<std::uint32_t>& picked,
              std::vector<std::uint32_t>& crossing) {
    const std::uint32_t* from = indices.data();
    for (const Face& face : faces) {
        const std::uint32_t* three = from;
        from += 3;
        if (glm::dot(Vec3(face.plane), view.eye) + face.plane.w <= 0 || three[0] == three[1]) continue;
        float least = 1e9f;
        for (const Vec4& side : view.planes) least = std::min(least, glm::dot(Vec3(side), Vec3(face.ball)) + side.w);
        if (least <= -face.ball.w) continue;
        if (std::any_of(shades.begin(), shades.end(), [&](const Shade& shade) { return shade.HoldsBall(face.ball); }))
            continue;
        std::vector<std::uint32_t>& to = least >= face.ball.w ? picked : crossing;
        to.insert(to.end(), three, three + 3);
    }
}

float Distance(const Bounds& bounds, Vec3 point) {
    return glm::distance(glm::clamp(point, bounds.min, bounds.max), point);
}

/// Whether the sun's map knows it.
bool CastsShadow(const Model& model, const Bounds& bounds) {
    return model.CastsShadow() && Largest(bounds.Size()) >= smallestCaster;
}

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

/// Whether one looks along a window from afar, as from above the town, and so sees nothing through it.
bool IsEdgeOn(const Bounds& opening, Vec3 eye) {
    const Vec3 size = opening.Size(), way = opening.Center() - eye;
    const float distance = glm::length(way);
    const int thin = size.x < size.y ? (size.x < size.z ? 0 : 2) : (size.y < size.z ? 1 : 2);
    return distance > 5 * Largest(size) && std::abs(way[thin]) < 0.1f * distance;
}

}  // namespace

/// Where Write puts triangles.
struct Scenery::Writing {
    Batch& batch;
    std::vector<Range>* ranges = nullptr;  // notes which triangles came from the entry
    const BakedMesh* light = nullptr;
    bool far = false, live = false, caster = false;
    HiddenSides hidden;  // of a box; they are left out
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
        seen.emplace_back();
    } else {
        place = free.back();
        free.pop_back();
    }
    Entry& entry = entries[static_cast<std::size_t>(place)];
    entry = {};
    entry.model = &model;
    entry.transform = &model.GetTransform();
    seen[static_cast<std::size_t>(place)] = {entry.transform, 0};
    if (model.outlineWidth > 0) Outlined(place);
    arrived++;
    return place;
}

void Scenery::Remove(int place) {
    if (place < 0) return;
    Entry& entry = entries[static_cast<std::size_t>(place)];
    // The rest waits for the next frame: when a whole scene goes, nothing has to be blanked, and its light is still to
    // be stored.
    if (entry.merged) {
        entry.cell->gone.insert(entry.cell->gone.end(), entry.ranges.begin(), entry.ranges.end());
        if (CastsShadow(*entry.model, entry.bounds)) shadowChanges.push_back(entry.bounds);
    }
    if (entry.stands && entry.box) uncovered.push_back(entry.bounds);
    if (entry.stands && entry.baked >= 0) partitionsChanged = true;
    if (entry.cell) std::erase(entry.cell->members, place);
    if (entry.baked >= 0) unbaked.push_back(entry.baked);
    entry = {};
    seen[static_cast<std::size_t>(place)] = {};
    free.push_back(place);
}

void Scenery::Outlined(int place) {
    if (std::find(outlined.begin(), outlined.end(), place) == outlined.end()) outlined.push_back(place);
}

void Scenery::ShapeChanged(std::string_view name) {
    for (std::size_t i = 0; i < entries.size(); i++)
        if (entries[i].model && entries[i].model->Shape() == name) Changed(static_cast<int>(i));
}

/// It moves or has changed: nobody counts on it any more.
void Scenery::TakeOut(Entry& entry) {
    if (entry.merged && CastsShadow(*entry.model, entry.bounds)) shadowChanges.push_back(entry.bounds);
    Blank(entry);
    if (!std::exchange(entry.stands, false)) return;
    if (entry.box) uncovered.push_back(entry.bounds);
    if (entry.baked >= 0) partitionsChanged = true;
}

/// Takes its triangles out of the cell, so that the rest of it can stay as it is for now.
void Scenery::Blank(Entry& entry) {
    if (!std::exchange(entry.merged, false)) return;
    entry.cell->gone.insert(entry.cell->gone.end(), entry.ranges.begin(), entry.ranges.end());
    entry.ranges.clear();
    entry.isClose = false;
}

/// Where a box has gone, its neighbours show sides that were left out so far.
void Scenery::Uncover(const Bounds& where) {
    const Bounds around{where.min - wideJoint, where.max + wideJoint};
    for (const auto& cell : cells) {
        if (!cell->ofBoxes || !cell->bounds.Touches(around)) continue;
        for (const int place : cell->members) {
            Entry& entry = entries[static_cast<std::size_t>(place)];
            if (!entry.merged || entry.hidden.sides == 0 || !entry.bounds.Touches(around)) continue;
            Blank(entry);
            entry.restsSince = Time::realNow;
            restless.push_back(place);
        }
    }
}

/// Where it stands now, and what reaches it there.
void Scenery::Place(Entry& entry) {
    const Model& model = *entry.model;
    entry.layer = model.Object().Layer();
    entry.bounds = model.WorldBounds();
    if (entry.bounds.Empty()) entry.bounds.Include(entry.transform->Position());
    entry.room = Room::At(entry.bounds.Center());
    entry.light = LightAt(entry.bounds.Center());
    entry.isFine = !model.made && Shapes::HasFinest(model.Shape());
    entry.spot.reset();
    entry.worn.clear();
    entry.isClear = model.color.a < 1 || model.cover;
    for (int slot = 0; slot < model.SlotCount(); slot++) {
        Material& material = model.GetMaterial(slot);
        entry.worn.emplace_back(&material, material.Version());
        entry.isClear |= material.IsClear();
    }
    entry.box.reset();
    const auto mesh = model.GetMesh();
    if (!mesh || entry.isClear || model.baked || model.made || Largest(entry.bounds.Size()) > smallSize) return;
    if (const BoxForm& form = BoxForm::Of(mesh); form.isFull)
        entry.box.emplace(form.bounds, entry.transform->ToWorld());
}

void Scenery::RunFrame() {
    if (!bake || bakedScene != Scenes::Active()) {
        bakedScene = Scenes::Active();
        const std::string file = "light/" + (bakedScene.empty() ? "other" : bakedScene);
        bake = std::make_unique<Bake>(UserFolder() / file, DataFolder() / file);
        for (Entry& entry : entries) entry.baked = -1;
        for (Seen& one : seen) one.version = 0;
        unbaked.clear();
        lampChanges = bakeRooms = lightChanges = 0;
        isStored = false;
        partitionsChanged = true;
    }
    const bool newScene = std::exchange(arrived, 0) >= crowd;
    const bool newRooms = std::exchange(roomChanges, Room::Changes()) != Room::Changes();
    if (newRooms)
        for (std::size_t i = 0; i < entries.size(); i++)
            if (entries[i].model && Room::At(entries[i].bounds.Center()) != entries[i].room) seen[i].version = 0;
    const bool atOnce = newScene || newRooms;
    NoteChanges(atOnce);

    std::sort(restless.begin(), restless.end());
    restless.erase(std::unique(restless.begin(), restless.end()), restless.end());
    for (const int place : restless) {
        const Entry& entry = entries[static_cast<std::size_t>(place)];
        if (entry.model && !entry.merged && Time::realNow - entry.restsSince >= restingTime) Settle(place);
    }
    RunBake();
    if (std::exchange(partitionsChanged, false)) FindPartitions();

    std::erase_if(cells, [](const auto& cell) { return cell->members.empty(); });
    if (atOnce) PaintPictures();
    int merged = 0;
    for (const auto& cell : cells) {
        const std::vector<Range> gone = std::exchange(cell->gone, {});
        if (cell->stale && (atOnce || merged < cellsPerFrame)) {
            Merge(*cell);
            merged++;
            continue;
        }
        for (const Range& range : gone) Replace(*cell, range, std::vector<std::uint32_t>(range.count));
    }
    ListMoving();
}

/// Takes out what has moved or changed since the last frame.
void Scenery::NoteChanges(bool atOnce) {
    const bool newMaterials = std::exchange(materialChanges, Material::Changes()) != Material::Changes();
    const Daylight* daylight = Daylight::Current();
    const bool isNight = daylight && daylight->Evening() > 0.5f, newNight = isNight != night;
    night = isNight;
    for (std::size_t i = 0; i < seen.size(); i++) {
        if (!seen[i].transform) continue;
        bool changed = seen[i].version != seen[i].transform->Version();
        if ((newMaterials || newNight) && !changed)
            for (const auto& [material, version] : entries[i].worn) {
                changed |= !material || material->Version() != version;
                if (newNight && material && material->nightOffset != Vec2(0) && entries[i].merged)
                    entries[i].cell->stale = true;
            }
        if (!changed) continue;

        seen[i].version = seen[i].transform->Version();
        Entry& entry = entries[i];
        TakeOut(entry);
        Place(entry);
        const Model& model = *entry.model;
        const bool baked = IsBaked(model);
        if (baked && entry.baked >= 0 && entry.shape != model.Shape() && bake->Wear(entry.baked, model.Shape()))
            entry.shape = model.Shape();
        if (entry.baked >= 0 && (!baked || entry.shape != model.Shape())) {
            bake->Remove(std::exchange(entry.baked, -1));
            bakeChanged = true;
        }
        if (baked && entry.baked < 0) {
            entry.shape = model.Shape();
            entry.bakedAt = entry.transform->ToWorld();
            entry.baked = bake->Add(entry.shape, entry.bakedAt);
            entry.isLifted = !atOnce;
            bakeChanged = true;
        } else if (baked && !entry.isLifted && entry.bakedAt != entry.transform->ToWorld()) {
            entry.isLifted = true;
            entry.bakedAt = Mat4(0);
            bake->Lift(entry.baked);
            bakeChanged = true;
        }
        entry.restsSince = atOnce ? -restingTime : Time::realNow;
        restless.push_back(static_cast<int>(i));
    }
    for (const Bounds& where : std::exchange(uncovered, {})) Uncover(where);
}

/// It has rested for a moment: it goes to its cell, and its shadow is baked where it stands now.
void Scenery::Settle(int place) {
    Entry& entry = entries[static_cast<std::size_t>(place)];
    if (entry.isLifted && entry.bakedAt == Mat4(0) && !entry.model->cover) {
        entry.bakedAt = entry.transform->ToWorld();
        bake->Move(entry.baked, entry.bakedAt);
        bakeChanged = true;
    }
    const bool isBox = entry.box.has_value();
    const float size = isBox ? boxCell : entry.room ? indoorCell : outdoorCell;
    const Vec3 middle = entry.bounds.Center();
    const int x = static_cast<int>(std::floor(middle.x / size)), z = static_cast<int>(std::floor(middle.z / size));
    const auto fits = [&](const Cell& cell) {
        return cell.room == entry.room && cell.x == x && cell.z == z && cell.ofBoxes == isBox;
    };
    if (!entry.cell || !fits(*entry.cell)) {
        if (entry.cell) std::erase(entry.cell->members, place);
        auto known = std::find_if(cells.begin(), cells.end(), [&](const auto& cell) { return fits(*cell); });
        if (known == cells.end()) {
            known = cells.insert(known, std::make_unique<Cell>());
            **known = {.room = entry.room, .x = x, .z = z, .ofBoxes = isBox};
        }
        entry.cell = known->get();
        entry.cell->members.push_back(place);
    }
    if (!std::exchange(entry.stands, true) && entry.baked >= 0) partitionsChanged = true;
    entry.cell->stale = true;
}

void Scenery::FindPartitions() {
    partitions.Clear();
    for (const Entry& entry : entries)
        if (entry.stands && entry.baked >= 0 && !entry.isClear && !entry.model->onlyNear)
            partitions.Add(*Shapes::Solids(entry.shape), entry.transform->ToWorld(), entry.layer);
}

/// Of a new scene all at once, on all cores. They go to the card while a cover is up: large ones take 20 ms each, which
/// would be seen when the player first looks their way.
void Scenery::PaintPictures() const {
    std::vector<std::string> names = wantedSoon;
    for (const int place : restless)
        for (const auto& [material, version] : entries[static_cast<std::size_t>(place)].worn)
            if (material && !material->image && !material->texture.empty()) names.push_back(material->texture);
    Image::Prepare(names);
    for (const std::string& name : wantedSoon) Image::Get(name);  // also those that only this thread can paint
    for (const std::string& name : names)
        if (const auto image = Image::Known(name)) image->OnCard();
}

/// What is drawn anew in this frame: what doesn't rest, and what is shown in its finest version.
void Scenery::ListMoving() {
    const Camera* camera = Camera::Main();
    const Vec3 eye = camera ? camera->GetTransform().Position() : Vec3(1e9f);
    std::erase_if(close, [&](int place) {
        Entry& entry = entries[static_cast<std::size_t>(place)];
        if (entry.isClose && Distance(entry.bounds, eye) > beforeTheEyes * 1.1f) ShowClose(entry, false);
        return !entry.isClose;
    });
    bool mayBuild = true;  // the finest version may have to be built: one in each frame
    for (const auto& cell : cells) {
        if (cell->bounds.Empty() || Distance(cell->bounds, eye) > beforeTheEyes) continue;
        for (const int place : cell->members) {
            Entry& entry = entries[static_cast<std::size_t>(place)];
            if (!entry.merged || !entry.isFine || entry.isClose || entry.hidden.IsEnclosed() ||
                Distance(entry.bounds, eye) > beforeTheEyes)
                continue;
            if (!entry.wasClose && !std::exchange(mayBuild, false)) continue;
            entry.wasClose = true;
            ShowClose(entry, true);
            close.push_back(place);
        }
    }
    std::erase_if(restless, [&](int place) {
        const Entry& entry = entries[static_cast<std::size_t>(place)];
        return !entry.model || entry.merged;
    });
    moving = restless;
    moving.insert(moving.end(), close.begin(), close.end());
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
            Replace(*entry.cell, range, close ? std::span<const std::uint32_t>(blank) : own);
        at += range.count;
    }
}

void Scenery::Replace(Cell& cell, const Range& range, std::span<const std::uint32_t> by) {
    Batch::Run& run = cell.runs[range.run];
    cell.buffer.UpdateIndices(run.first + range.first, by);
    std::copy(by.begin(), by.end(), run.indices.begin() + range.first);
}

void Scenery::Merge(Cell& cell) {
    Batch batch;
    cell.stale = false;
    cell.bounds = {};
    cell.layers = 0;
    std::vector<int> resting;
    for (const int place : cell.members) {
        const Entry& entry = entries[static_cast<std::size_t>(place)];
        if (!entry.merged && Time::realNow - entry.restsSince < restingTime) continue;
        resting.push_back(place);
        cell.bounds.Include(entry.bounds);
        cell.layers |= 1u << entry.layer;
    }
    const Neighbours neighbours = cell.ofBoxes ? FindNeighbours(cell) : Neighbours();
    for (const int place : resting) {
        Entry& entry = entries[static_cast<std::size_t>(place)];
        const bool casts = CastsShadow(*entry.model, entry.bounds);
        if (!entry.merged && casts) shadowChanges.push_back(entry.bounds);
        entry.ranges.clear();
        entry.hidden = {};
        for (const Detail detail : {Detail::Near, Detail::Far}) {
            const bool far = detail == Detail::Far;
            if (far && entry.model->onlyNear && !entry.box) continue;
            if (entry.box) entry.hidden = neighbours.Hide(entry, far ? wideJoint : joint);
            const auto light = entry.baked >= 0 ? bake->Light(entry.baked, detail) : nullptr;
            Writing to{batch, &entry.ranges, light.get(), far};
            to.caster = casts && !far;
            to.hidden = entry.hidden;
            Write(entry, detail, to);
        }
        if (!entry.hidden.IsEnclosed()) WriteShadow(entry, batch, &entry.ranges);
        entry.merged = true;
        entry.isClose = false;
        entry.indices.clear();
        if (entry.isFine)
            for (const Range& range : entry.ranges) {
                const auto from = batch.runs[range.run].indices.begin() + range.first;
                entry.indices.insert(entry.indices.end(), from, from + range.count);
            }
    }
    batch.Upload(cell.buffer, Buffer::Rarely);
    cell.runs = std::move(batch.runs);
    cell.faces.assign(cell.runs.size(), {});
    for (std::size_t i = 0; i < cell.runs.size(); i++) {
        if (!IsOneSided(cell.runs[i])) continue;
        const std::vector<std::uint32_t>& indices = cell.runs[i].indices;
        cell.faces[i].reserve(indices.size() / 3);
        for (std::size_t at = 0; at + 2 < indices.size(); at += 3) {
            const Vec3 a = batch.corners[indices[at]].position, b = batch.corners[indices[at + 1]].position;
            const Vec3 normal = Normalized(glm::cross(b - a, batch.corners[indices[at + 2]].position - a));
            const Vec3 c = batch.corners[indices[at + 2]].position;
            const Vec3 middle = (glm::min(glm::min(a, b), c) + glm::max(glm::max(a, b), c)) * 0.5f;
            const float radius =
                std::max({glm::distance(middle, a), glm::distance(middle, b), glm::distance(middle, c)});
            cell.faces[i].push_back({Vec4(normal, flatness - glm::dot(normal, a)), Vec4(middle, radius)});
        }
    }
}

/// Boxes that may stand before those of a cell: each other, and the boards and walls of what they stand in.
Scenery::Neighbours Scenery::FindNeighbours(const Cell& cell) const {
    Neighbours found;
    const Bounds around{cell.bounds.min - wideJoint, cell.bounds.max + wideJoint};
    for (const auto& other : cells)
        if (other->ofBoxes && std::abs(other->x - cell.x) <= 1 && std::abs(other->z - cell.z) <= 1)
            for (const int place : other->members)
                if (const Entry& entry = entries[static_cast<std::size_t>(place)];
                    entry.stands && entry.box && entry.bounds.Touches(around))
                    found.boxes.push_back(&*entry.box);
    for (const int place : cell.members) {
        const Transform* parent = entries[static_cast<std::size_t>(place)].transform->Parent();
        const auto [boards, isNew] = found.furniture.try_emplace(parent);
        for (const Transform* one = parent; isNew && one; one = one->Parent()) {
            const Model* model = one->Object().GetComponent<Model>();
            if (!model || model->Shape().empty()) continue;
            for (const Solid& solid : *Shapes::Solids(model->Shape()))
                if (solid.shades && solid.kind == Solid::Kind::Box)
                    boards->second.emplace_back(Bounds{solid.size * -0.5f, solid.size * 0.5f},
                                                one->ToWorld() * Compose(solid.center, solid.turn, Vec3(1)));
        }
    }
    return found;
}

HiddenSides Scenery::Neighbours::Hide(const Entry& entry, float widestJoint) const {
    const Bounds around{entry.bounds.min - widestJoint, entry.bounds.max + widestJoint};
    std::vector<const StandingBox*> near;
    for (const StandingBox* box : boxes)
        if (box != &*entry.box && box->bounds.Touches(around)) near.push_back(box);
    for (const StandingBox& board : furniture.at(entry.transform->Parent()))
        if (board.bounds.Touches(around)) near.push_back(&board);
    return {*entry.box, near, widestJoint};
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

    const BoxForm* form = to.hidden.sides ? &BoxForm::Of(mesh) : nullptr;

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
            if (form) corner.position += form->CloseJoints(v.position, *entry.box, to.hidden);
            Vec3 normal = v.normal;
            // Flat panels of small polished things reflect as if they bulged; this puts the moving shine on them.
            if (small && finish.sharp > 0.5f)
                normal += (v.position - middle) / length * Vec3(0.3f, 0.2f, 0.5f) *
                          (finish.effect == Effect::Glass ? 2.5f : 1.0f);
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
            const float glow = std::max(material.glow, finish.effect == Effect::Lit ? 1.0f : 0.0f);
            corner.day[3] = static_cast<std::uint8_t>(std::clamp(glow / 4, 0.0f, 1.0f) * 255);
            corner.lamps[3] = static_cast<std::uint8_t>(std::clamp(material.nightGlow, 0.0f, 1.0f) * 255);
            corner.uv = v.uv + offset;
        };

        std::size_t run = 0;
        unsigned runTraits = ~0u;
        for (std::uint32_t i = part.first; i + 2 < part.first + part.count; i += 3) {
            const std::uint8_t flags = light && i / 3 < light->triangles.size() ? light->triangles[i / 3] : 0;
            if (flags & BakedMesh::Hidden || (form && form->sideOf[i / 3] & to.hidden.sides)) continue;
            const std::uint32_t* triangle = &mesh->indices[i];
            const Vertex& first = mesh->vertices[triangle[0]];
            const Finish finish = material.finish.value_or(first.finish);
            unsigned traits = image ? unsigned(Print) : 0;
            if (finish.sharp > 0.5f) traits |= Shiny;
            if (small) traits |= Small;
            if (paint.a * first.color.a < 0.995f || material.clear) {
                traits |= Clear;
                if (finish.effect == Effect::Glass && !small) traits = Clear | Pane;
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
            if (IsEdgeOn(opening, view.eye) || !view.Sees(opening)) return false;
            const std::optional<Vec4> hole = OnScreen(view, opening);
            return !hole || !there ||
                   (hole->x <= there->z && there->x <= hole->z && hole->y <= there->w && there->y <= hole->w);
        });
        if (!seen) return false;
    }
    return true;
}

/// The soft spot on the ground below it. The sun's map knows large things that rest, and the baker furniture, once it
/// has worked out the light where it stands.
void Scenery::WriteShadow(const Entry& entry, Batch& batch, std::vector<Range>* ranges) const {
    if (!entry.spot) entry.spot = FindSpot(entry);
    if (!*entry.spot) return;
    const Spot& spot = **entry.spot;
    BatchSink sink(batch, entry.layer);
    sink.room = entry.room;
    sink.AddShadow(spot.place, spot.half, spot.strength, spot.yaw);
    if (!ranges) return;
    const auto all = static_cast<std::uint32_t>(batch.runs[sink.lastRun].indices.size());
    ranges->push_back({static_cast<std::uint32_t>(sink.lastRun), all - 6, 6});
}

std::optional<Scenery::Spot> Scenery::FindSpot(const Entry& entry) const {
    const Model& model = *entry.model;
    if (!model.castsShadow || (model.baked && !entry.isLifted) || model.color.a < 1 || model.cover) return {};
    const Vec3 middle = entry.bounds.Center();
    const float half = entry.bounds.Size().y / 2;
    const Transform& at = *entry.transform;
    const Vec3 size = model.LocalBounds().Size() * at.WorldScale();
    const float second = size.x + size.y + size.z - Largest(size) - std::min({size.x, size.y, size.z});
    if (second < thinnestSpot || Largest(entry.bounds.Size()) > largestSpot) return {};
    if (at.GetComponentInParent<LiveModel>()) return {};  // whoever carries it has a shadow
    for (const RayHit& hit : Physics::RaycastAll({middle, -up}, half + highestSpot, {}, Triggers::Without)) {
        if (!hit.collider || hit.collider->GetTransform().IsChildOf(at)) continue;
        const float height = std::max(hit.distance - half, 0.0f);
        const Vec3 sides[] = {at.Right() * size.x, at.Up() * size.y, at.Forward() * size.z};
        const auto reach = [](Vec3 side) { return glm::length(Vec2(side.x, side.z)); };
        const Vec3 longest = *std::max_element(std::begin(sides), std::end(sides),
                                               [&](Vec3 one, Vec3 other) { return reach(one) < reach(other); });
        const float yaw = glm::degrees(std::atan2(longest.x, longest.z));
        Vec3 spot(0);
        for (const Vec3 side : sides) spot += glm::abs(FromEuler({0, -yaw, 0}) * side);
        return Spot{hit.point, Vec2(spot.x, spot.z) * (0.66f + height * 0.2f),
                    (model.baked ? 0.3f : 0.55f) * (1 - height / highestSpot), yaw};
    }
    return {};
}

void Scenery::Collect(const View& view, const Room* inside, const std::vector<Shade>& shades,
                      std::vector<DrawCall>& calls, std::vector<std::uint32_t>& picked, Batch& live) {
    const auto isHidden = [&](const Bounds& bounds) {
        return std::any_of(shades.begin(), shades.end(), [&](const Shade& shade) { return shade.Holds(bounds); });
    };
    std::vector<Shade> near;
    picked.clear();
    std::vector<std::uint32_t> crossing;
    for (const auto& cell : cells) {
        if (!(cell->layers & view.layers.bits) || cell->bounds.Empty() || !view.Sees(cell->bounds)) continue;
        if (isHidden(cell->bounds) || !SeenThrough(view, inside, cell->room, cell->bounds)) continue;
        const float distance = Distance(cell->bounds, view.eye);
        const bool far = distance > (cell->ofBoxes ? farForBoxes : inside && !cell->room ? farFromInside : farOutdoors);
        near.clear();
        std::copy_if(shades.begin(), shades.end(), std::back_inserter(near),
                     [&](const Shade& shade) { return shade.Touches(cell->bounds); });
        const bool whole = near.empty() && IsWithin(view.planes, cell->bounds);
        for (std::size_t number = 0; number < cell->runs.size(); number++) {
            const Batch::Run& run = cell->runs[number];
            if (run.far != far || run.surface.traits & Caster || !view.layers.Has(run.layer) || run.count == 0)
                continue;
            DrawCall call{run.surface, &cell->buffer, run.first, run.count, distance};
            unsigned& traits = call.surface.traits;
            if (traits & Small && traits & Shiny && distance > closeLook) traits = (traits & ~Shiny) | Glossy;
            traits &= ~Small;
            if (!cell->faces[number].empty()) {
                call.first = static_cast<std::uint32_t>(picked.size());
                call.isPicked = true;
                crossing.clear();
                if (whole) PickFacing(run.indices, cell->faces[number], view.eye, picked);
                else PickSeen(run.indices, cell->faces[number], view, near, picked, crossing);
                call.count = static_cast<std::uint32_t>(picked.size()) - call.first;
                if (!crossing.empty()) {
                    if (call.count > 0) calls.push_back(call);
                    call.first = static_cast<std::uint32_t>(picked.size());
                    call.count = static_cast<std::uint32_t>(crossing.size());
                    picked.insert(picked.end(), crossing.begin(), crossing.end());
                }
                if (call.count == 0) continue;
            }
            calls.push_back(std::move(call));
        }
    }
    for (const int place : moving) {
        const Entry& entry = entries[static_cast<std::size_t>(place)];
        if (!view.layers.Has(entry.layer) || !view.Sees(entry.bounds)) continue;
        if (isHidden(entry.bounds) || !SeenThrough(view, inside, entry.room, entry.bounds)) continue;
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

void Scenery::CollectCasters(const Mat4& toMap, const Bounds& part, std::vector<DrawCall>& calls) const {
    for (const auto& cell : cells) {
        if (!cell->bounds.Transformed(toMap).Touches(part)) continue;
        for (const Batch::Run& run : cell->runs)
            if (run.surface.traits & Caster && run.count > 0)
                calls.push_back({run.surface, &cell->buffer, run.first, run.count, 0});
    }
}

void Scenery::CollectOutlined(const View& view, Batch& out) {
    const auto isOutlined = [](const Entry& entry) { return entry.model && entry.model->outlineWidth > 0; };
    std::erase_if(outlined, [&](int place) { return !isOutlined(entries[static_cast<std::size_t>(place)]); });
    for (const int place : outlined) {
        const Entry& entry = entries[static_cast<std::size_t>(place)];
        if (!view.layers.Has(entry.layer) || !view.Sees(entry.bounds)) continue;
        const Color line = entry.model->outlineColor.WithAlpha(std::min(entry.model->outlineWidth / 16, 1.0f));
        const auto mesh = entry.model->GetMesh(Detail::Near);
        if (!mesh) continue;
        const Mat4& placed = entry.transform->ToWorld();
        const bool mirrored = glm::determinant(glm::mat3(placed)) < 0;
        const auto base = static_cast<std::uint32_t>(out.corners.size());
        for (const Vertex& v : mesh->vertices) {
            Corner& corner = out.corners.emplace_back();
            corner.position = TransformPoint(placed, v.position);
            corner.SetColor(line);
        }
        auto& indices = out.runs[out.FindRun({}, 0)].indices;
        for (std::size_t i = 0; i + 2 < mesh->indices.size(); i += 3)
            for (const int n : {0, mirrored ? 2 : 1, mirrored ? 1 : 2}) indices.push_back(base + mesh->indices[i + n]);
    }
}

LightSample Scenery::LightAt(Vec3 point) const { return bake ? bake->At(point) : LightSample(); }

/// Under a cover a thing is a mere phantom: it shades nothing and hides no floor.
bool Scenery::IsBaked(const Model& model) {
    return model.baked && !model.made && !model.Shape().empty() && !model.cover;
}

void Scenery::SetLights(Bake& bake) {
    std::vector<BakeLamp> lamps;
    for (const LampLight* lamp : LampLight::All())
        lamps.push_back({lamp->GetTransform().PointToWorld(lamp->bulb), lamp->color});
    std::vector<Bounds> rooms;
    for (const Room* room : Room::All()) rooms.push_back(room->GetBounds());
    bake.SetLamps(std::move(lamps));
    bake.SetRooms(std::move(rooms));
}

void Scenery::Describe(Bake& bake) {
    for (const Model* model : World::Get().FindAll<Model>())
        if (IsBaked(*model)) bake.Add(model->Shape(), model->GetTransform().ToWorld());
    SetLights(bake);
}

void Scenery::RunBake() {
    for (const int thing : std::exchange(unbaked, {})) {
        bake->Remove(thing);
        bakeChanged = true;
    }
    if (std::exchange(lampChanges, LampLight::Changes()) != LampLight::Changes() || bakeRooms != Room::Changes()) {
        bakeRooms = Room::Changes();
        SetLights(*bake);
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
    std::vector<bool> isNew;
    for (const int thing : bake->TakeFinished()) {
        isNew.resize(std::max(isNew.size(), static_cast<std::size_t>(thing) + 1));
        isNew[static_cast<std::size_t>(thing)] = true;
    }
    const bool newAir = std::exchange(lightChanges, bake->Changes()) != bake->Changes();
    if (isNew.empty() && !newAir) return;
    for (Entry& entry : entries) {
        if (!entry.model) continue;
        if (entry.baked >= 0) {
            if (entry.baked >= static_cast<int>(isNew.size()) || !isNew[static_cast<std::size_t>(entry.baked)])
                continue;
            if (entry.bakedAt == entry.transform->ToWorld()) entry.isLifted = false;
            entry.spot.reset();
        } else {
            if (!newAir) continue;
            const LightSample light = LightAt(entry.bounds.Center());
            const Vec3 change = glm::abs(light.day - entry.light.day) + glm::abs(light.lamps - entry.light.lamps);
            if (Largest(change) < 0.02f) continue;
            entry.light = light;
        }
        if (entry.cell) entry.cell->stale = true;
    }
}

void Scenery::ForgetCard() {
    for (Entry& entry : entries) {
        entry.merged = entry.stands = entry.isClose = false;
        entry.cell = nullptr;
        entry.ranges.clear();
    }
    for (Seen& one : seen) one.version = 0;
    uncovered.clear();
    partitions.Clear();
    cells.clear();
    bake.reset();
}

}  // namespace engine
