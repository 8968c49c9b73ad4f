#include "engine/graphics/Bake.h"

#include "engine/base/Pool.h"
#include "engine/base/compress.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/DataCheck.h"
#include "engine/data/DataReader.h"
#include "engine/graphics/LightRecipe.h"
#include "engine/storage/Background.h"
#include "engine/storage/UserFiles.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstring>
#include <map>
#include <mutex>
#include <numeric>
#include <optional>
#include <thread>
#include <unordered_map>
#include <unordered_set>

namespace engine {
namespace {

constexpr float surroundings = 1.5f;  // metres round a moved thing that get new light
constexpr float buriedShare = 0.72f;  // of its neighbours' light that a buried corner takes over
constexpr float sunStep = 0.4f;       // metres between the points of a triangle that are asked for sun
constexpr float narrowest = 0.02f;    // of the gaps between two things through which one may see a third
constexpr float lampEdge = 0.025f;    // light at the edge of what a lamp reaches; beyond, one more or less goes unseen
constexpr int levels = 2;             // far and near versions

std::uint64_t Mix(std::uint64_t hash, std::uint64_t value) {
    hash = (hash ^ value) * 0x9E3779B97F4A7C15ull;
    return hash ^ (hash >> 32);
}
std::uint64_t Mix(std::uint64_t hash, float value) {
    return Mix(hash, std::uint64_t(std::int64_t(std::lround(value * 2000.0f))));
}
std::uint64_t Mix(std::uint64_t hash, Vec3 v) { return Mix(Mix(Mix(hash, v.x), v.y), v.z); }

/// All that the light of a mesh depends on, apart from its surroundings.
std::uint64_t HashOf(const Mesh& mesh) {
    std::uint64_t hash = mesh.vertices.size();
    for (const Vertex& v : mesh.vertices) hash = Mix(Mix(hash, v.position), v.normal);
    for (const std::uint32_t i : mesh.indices) hash = Mix(hash, std::uint64_t(i));
    return hash;
}

std::array<std::uint8_t, 3> Stored(Vec3 light) {
    std::array<std::uint8_t, 3> out;
    for (int i = 0; i < 3; ++i)
        out[static_cast<std::size_t>(i)] =
            static_cast<std::uint8_t>(std::lround(255 * std::sqrt(Clamp01(light[i] / 4))));
    return out;
}

Vec3 Read(const std::array<std::uint8_t, 3>& stored) {
    const Vec3 root(stored[0], stored[1], stored[2]);
    return root * root * (4.0f / (255 * 255));
}

/// One mesh whose light is to be worked out.
struct Target {
    int thing = 0, level = 0;  // level 0 is the far version
    unsigned version = 0;
    std::shared_ptr<const Mesh> mesh;
    Mat4 placed{1};
    std::vector<Bounds> regions;              // only corners in these are new
    std::vector<Bounds> sunRegions;           // only triangles in these may have gained or lost the sun
    std::shared_ptr<const BakedMesh> before;  // what the others keep; none: all are new
    std::shared_ptr<const BakedMesh> light;   // the result

    std::size_t NewCorners() const {
        if (!before) return mesh->vertices.size();
        return static_cast<std::size_t>(std::ranges::count_if(mesh->vertices, [&](const Vertex& v) {
            const Vec3 place = TransformPoint(placed, v.position);
            return std::ranges::any_of(regions, [&](const Bounds& region) { return region.Contains(place); });
        }));
    }
    std::size_t corners = 0;  // that many
};

/// The light of one mesh, worked out from its surroundings.
class MeshBaker {
public:
    MeshBaker(const LightRecipe& recipe, const Target& target) : recipe(recipe), target(target), mesh(*target.mesh) {}

    /// Null when it was stopped before its end.
    std::shared_ptr<const BakedMesh> Run(const std::atomic<bool>& stop) {
        FindSpots();
        for (Spot& spot : spots) {
            if (stop) return nullptr;
            if (spot.isNew) spot.light = recipe.AtSurface(spot.position, spot.normal, target.level == 0);
        }
        auto baked = std::make_shared<BakedMesh>();
        LightBuried();
        baked->corners.resize(mesh.vertices.size());
        for (std::size_t i = 0; i < mesh.vertices.size(); ++i) {
            const Spot& spot = spots[spotOf[i]];
            baked->corners[i] =
                spot.isNew ? CornerLight{Stored(spot.light.day), Stored(spot.light.lamps)} : target.before->corners[i];
        }
        baked->triangles.resize(mesh.TriangleCount());
        for (std::size_t i = 0; i < baked->triangles.size(); ++i) baked->triangles[i] = FlagsOf(i);
        return baked;
    }

private:
    /// Corners that several triangles have at one place, facing one way, are one spot.
    struct Spot {
        Vec3 position, normal;
        bool isNew = true;
        LightRecipe::Gathered light;
    };

    void FindSpots() {
        const glm::mat3 turned = glm::transpose(glm::inverse(glm::mat3(target.placed)));
        std::unordered_map<std::uint64_t, std::uint32_t> known;
        spotOf.reserve(mesh.vertices.size());
        for (const Vertex& v : mesh.vertices) {
            const std::uint64_t hash = Mix(Mix(1, v.position), v.normal);
            const auto [found, isFirst] = known.try_emplace(hash, static_cast<std::uint32_t>(spots.size()));
            if (isFirst) {
                Spot spot{TransformPoint(target.placed, v.position), Normalized(turned * v.normal)};
                spot.isNew = !target.before || IsIn(target.regions, {spot.position, spot.position});
                if (!spot.isNew) {
                    const CornerLight& before = target.before->corners[spotOf.size()];
                    spot.light = {Read(before.day), Read(before.lamps)};
                }
                spots.push_back(spot);
            }
            spotOf.push_back(found->second);
        }
    }

    static bool IsIn(const std::vector<Bounds>& regions, const Bounds& bounds) {
        return std::any_of(regions.begin(), regions.end(), [&](const Bounds& b) { return b.Touches(bounds); });
    }

    static bool IsBuried(const Spot& spot) { return spot.light.free < LightRecipe::fewestFree; }

    /// Without this, black stains show wherever a shelf touches a wall.
    void LightBuried() {
        std::vector<bool> known(spots.size());
        for (std::size_t i = 0; i < spots.size(); ++i) known[i] = !spots[i].isNew || !IsBuried(spots[i]);
        for (int pass = 0; pass < 4; ++pass) {
            struct Sum {
                Vec3 day{0}, lamps{0};
                float count = 0;
            };
            std::unordered_map<std::uint32_t, Sum> sums;
            for (std::size_t i = 0; i < mesh.indices.size(); ++i) {
                const std::uint32_t from = spotOf[mesh.indices[i]], to = spotOf[mesh.indices[i - i % 3 + (i + 1) % 3]];
                for (const auto& [a, b] : {std::pair(from, to), {to, from}})
                    if (known[a] && !known[b]) {
                        Sum& sum = sums[b];
                        sum.day += spots[a].light.day;
                        sum.lamps += spots[a].light.lamps;
                        ++sum.count;
                    }
            }
            if (sums.empty()) break;
            for (const auto& [spot, sum] : sums) {
                spots[spot].light.day = sum.day * (buriedShare / sum.count);
                spots[spot].light.lamps = sum.lamps * (buriedShare / sum.count);
                known[spot] = true;
            }
        }
        // A bar between two walls has all its corners in them: its light is that of its middle.
        for (std::size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
            Spot* corners[3];
            Vec3 middle{0}, normal{0};
            bool isLit = true;
            for (std::size_t k = 0; k < 3; ++k) {
                const std::uint32_t spot = spotOf[mesh.indices[i + k]];
                corners[k] = &spots[spot];
                isLit = isLit && known[spot];
                middle += corners[k]->position / 3.0f;
                normal += corners[k]->normal;
            }
            if (isLit) continue;
            const LightRecipe::Gathered light = recipe.AtSurface(middle, Normalized(normal), target.level == 0);
            if (light.free < LightRecipe::fewestFree) continue;
            for (std::size_t k = 0; k < 3; ++k) {
                const std::uint32_t spot = spotOf[mesh.indices[i + k]];
                if (known[spot]) continue;
                corners[k]->light.day = light.day;
                corners[k]->light.lamps = light.lamps;
                known[spot] = true;
            }
        }
    }

    std::uint8_t FlagsOf(std::size_t triangle) const {
        const Spot* corners[3];
        Bounds bounds;
        bool isNew = !target.before, buried = true;
        for (std::size_t k = 0; k < 3; ++k) {
            corners[k] = &spots[spotOf[mesh.indices[triangle * 3 + k]]];
            bounds.Include(corners[k]->position);
            isNew |= corners[k]->isNew;
        }
        if (!isNew && !IsIn(target.sunRegions, bounds)) return target.before->triangles[triangle];
        const Vec3 a = corners[0]->position, b = corners[1]->position, c = corners[2]->position;
        const Vec3 normal = Normalized(corners[0]->normal + corners[1]->normal + corners[2]->normal);
        for (const Spot* corner : corners)
            buried = buried && (corner->isNew ? IsBuried(*corner) : recipe.IsBuried(corner->position, corner->normal));
        if (buried && recipe.IsCovered((a + b + c) / 3.0f, normal) && recipe.IsCovered((a + b) / 2.0f, normal) &&
            recipe.IsCovered((b + c) / 2.0f, normal) && recipe.IsCovered((c + a) / 2.0f, normal) &&
            IsCovered(a, b, c, normal))
            return BakedMesh::Hidden;

        // On something round the light ends by the corners' own normals, not along the edges of triangles.
        const Vec3 sun = Bake::SunDirection();
        if (std::ranges::all_of(corners, [&](const Spot* corner) { return glm::dot(corner->normal, sun) <= 0; }))
            return 0;
        for (const Spot* corner : corners)
            if (glm::dot(corner->normal, normal) < 0.99f && recipe.IsSunny(corner->position, corner->normal))
                return BakedMesh::Sunny;
        const float longest = std::max({glm::distance(a, b), glm::distance(b, c), glm::distance(c, a)});
        const int steps = std::clamp(static_cast<int>(std::ceil(longest / sunStep)), 1, 8);
        for (int i = 0; i <= steps; ++i)
            for (int k = 0; k <= steps - i; ++k) {
                // A little inside the corners, which often touch something.
                const float u = Lerp(0.33f, static_cast<float>(i) / static_cast<float>(steps), 0.94f),
                            v = Lerp(0.33f, static_cast<float>(k) / static_cast<float>(steps), 0.94f);
                if (recipe.IsSunny(a * (1 - u - v) + b * u + c * v, normal)) return BakedMesh::Sunny;
            }
        return 0;
    }

    /// Whether nobody can look between a triangle and what stands against it. A body that touches all corners covers it
    /// as a whole, as none bulges inwards; where there are several, each quarter is looked at.
    bool IsCovered(Vec3 a, Vec3 b, Vec3 c, Vec3 normal) const {
        const int first = recipe.Touched(a, normal), second = recipe.Touched(b, normal),
                  third = recipe.Touched(c, normal);
        if (first < 0 || second < 0 || third < 0) return false;
        if ((first == second && first == third) || glm::distance(a, b) + glm::distance(b, c) < 2 * narrowest)
            return true;
        const Vec3 ab = (a + b) / 2.0f, bc = (b + c) / 2.0f, ca = (c + a) / 2.0f;
        return IsCovered(a, ab, ca, normal) && IsCovered(ab, b, bc, normal) && IsCovered(ca, bc, c, normal) &&
               IsCovered(ab, bc, ca, normal);
    }

    const LightRecipe& recipe;
    const Target& target;
    const Mesh& mesh;
    std::vector<Spot> spots;
    std::vector<std::uint32_t> spotOf;  // by vertex
};

/// Everything that threads work on at a time.
struct Job {
    std::shared_ptr<LightRecipe> recipe;
    std::vector<std::pair<std::shared_ptr<const std::vector<Solid>>, Mat4>> standing;
    std::once_flag sorted;
    std::vector<Target> targets;
    std::atomic<std::size_t> left = 0, cornersDone = 0;
    std::size_t corners = 0;
    std::atomic<bool> stop = false;
    std::vector<Bounds> changed, relit;  // where, since the last job
    std::mutex lock;
    std::vector<const Target*> done;  // not yet fetched
    PoolWork baking;

    void Start() {
        // One piece at least: points in the air need the sorted solids, too.
        baking = PoolWork(When::Soon, std::max<std::size_t>(targets.size(), 1), [this](std::size_t i) { Run(i); });
    }
    void Run(std::size_t number) {
        std::call_once(sorted, [this] {
            for (const auto& [solids, placed] : standing)
                for (const Solid& solid : *solids)
                    if (solid.shades) recipe->solids.Add(solid, placed);
            recipe->solids.Sort();
        });
        if (number >= targets.size()) return;
        Target& target = targets[number];
        target.light = MeshBaker(*recipe, target).Run(stop);
        if (!target.light) return;
        cornersDone += target.corners;
        {
            const std::lock_guard guard(lock);
            done.push_back(&target);
        }
        --left;
    }

    ~Job() { stop = true; }  // of what `baking` waits for
};

/// What a file keeps of one thing.
struct StoredThing {
    std::uint64_t key = 0;
    Bounds bounds;  // of what it shades with; empty when it shades nothing
    std::array<std::shared_ptr<const BakedMesh>, levels> light;
};

struct StoredLight {
    std::vector<BakeLamp> lamps;
    std::vector<Bounds> rooms;
    std::vector<StoredThing> things;
};

bool Same(Vec3 a, Vec3 b) { return Largest(glm::abs(a - b)) < 0.001f; }
bool Same(const BakeLamp& a, const BakeLamp& b) { return Same(a.position, b.position) && Same(a.color, b.color); }
bool Same(const Bounds& a, const Bounds& b) { return Same(a.min, b.min) && Same(a.max, b.max); }

Bounds ReachOf(const BakeLamp& lamp) {
    const float reach = std::sqrt(Largest(lamp.color) / lampEdge);
    return {lamp.position - reach, lamp.position + reach};
}
Bounds ReachOf(const Bounds& room) { return {room.min - 0.1f, room.max + 0.1f}; }

/// Where light changes when lamps or rooms become others: round each that is on one side only.
template <class T>
void NoteDifferences(const std::vector<T>& before, const std::vector<T>& now, std::vector<Bounds>& relit) {
    const auto missing = [&](const std::vector<T>& from, const std::vector<T>& in) {
        for (const T& one : from)
            if (std::none_of(in.begin(), in.end(), [&](const T& other) { return Same(one, other); }))
                relit.push_back(ReachOf(one));
    };
    missing(before, now);
    missing(now, before);
}

struct LatticePoint {
    LightSample light;
    int room = -1;
    bool isFree = true;
};

}  // namespace

struct Bake::Work {
    struct Thing {
        std::string shape;
        Mat4 placed{1};
        std::array<std::shared_ptr<const Mesh>, levels> meshes;
        std::shared_ptr<const std::vector<Solid>> solids;
        std::array<std::shared_ptr<const BakedMesh>, levels> light;
        Bounds bounds;
        bool stale = true;      // its own corners need new light, all of them
        bool underWay = false;  // threads are at it
        bool isLifted = false;  // moves: shades nothing
        unsigned version = 0;

        void Wear(std::string_view name) {
            shape = name;
            meshes = {Shapes::Get(name, Detail::Far), Shapes::Get(name, Detail::Near)};
            solids = Shapes::Solids(name);
        }
    };

    std::map<int, Thing> things;
    int nextThing = 0;
    std::vector<Bounds> changed;  // where things came, went or moved since the last Start
    std::vector<Bounds> relit;    // what lamps and rooms reach that came or went since then
    std::vector<BakeLamp> lamps;
    std::vector<Bounds> rooms;
    bool startAgain = false;
    std::size_t toLight = 0;
    std::unique_ptr<Job> job;
    std::shared_ptr<LightRecipe> recipe;  // of the last finished job, for single points
    std::map<std::array<int, 3>, LatticePoint> lattice;
    std::unordered_set<int> finished;
    unsigned changes = 1;

    std::filesystem::path stored, shipped;
    bool wasLoaded = false, isUnsaved = false;

    void Place(Thing& thing, const Mat4& placed) {
        thing.placed = placed;
        thing.isLifted = false;
        thing.bounds = thing.meshes[0]->GetBounds().Transformed(placed);
        thing.stale = true;
        ++thing.version;
        NoteChange(thing);
    }

    static bool Shades(const Thing& thing) {
        return std::any_of(thing.solids->begin(), thing.solids->end(), [](const Solid& s) { return s.shades; });
    }
    /// What this thing shades gets new light.
    void NoteChange(const Thing& thing) {
        if (Shades(thing)) changed.push_back(thing.bounds);
    }
    /// It goes from where it was.
    void NoteLeaving(const Thing& thing) {
        if (thing.isLifted || !Shades(thing)) return;
        changed.push_back(thing.bounds);
        Show(thing.bounds);
    }
    void Show(const Bounds& where);
    void ShowOn(int number, const Bounds& where);
    /// Where corners see enough of a thing to need new light.
    static Bounds Around(const Bounds& thing) {
        const float reach = std::max(surroundings, 0.5f * thing.Size().y);
        return {thing.min - reach, thing.max + reach};
    }
    /// Where a thing may take the sun away, down to the ground.
    static Bounds WithShadow(Bounds thing) {
        const Vec3 way = SunDirection() * (thing.Size().y / SunDirection().y);
        thing.Include(Bounds{thing.min - way, thing.max - way});
        return {thing.min - 0.1f, thing.max + 0.1f};
    }

    std::uint64_t KeyOf(const Thing& thing, std::unordered_map<const Mesh*, std::uint64_t>& meshHashes) const {
        std::uint64_t key = LightRecipe::version;
        for (const auto& mesh : thing.meshes) {
            const auto [found, isNew] = meshHashes.try_emplace(mesh.get());
            if (isNew) found->second = HashOf(*mesh);
            key = Mix(key, found->second);
        }
        for (int i = 0; i < 4; ++i) key = Mix(key, Vec3(thing.placed[i]));
        for (const Solid& s : *thing.solids) {
            key = Mix(Mix(Mix(key, s.center), s.size), Vec3(s.color.r, s.color.g, s.color.b));
            key = Mix(Mix(Mix(key, Vec3(s.turn.x, s.turn.y, s.turn.z)), s.glow), std::uint64_t(s.shades));
        }
        return key;
    }

    /// What a stored light is good for, as things, lamps and rooms are now.
    struct Match {
        std::vector<std::pair<int, const StoredThing*>> known;
        std::vector<Bounds> changed, relit;
        std::size_t missing = 0;  // corners, roughly
    };
    Match Compare(const StoredLight& kept) const;

    void Begin();
    void Collect();
    void Load();
    void Save();
};

Vec3 Bake::SunDirection() {
    static const Vec3 towards = glm::normalize(Vec3(-0.50f, 0.62f, -0.60f));
    return towards;
}

Bake::Bake(std::filesystem::path stored, std::filesystem::path shipped) : work(std::make_unique<Work>()) {
    work->stored = std::move(stored);
    work->shipped = std::move(shipped);
}

Bake::~Bake() {
    work->job.reset();
    work->Save();
}

void Bake::Store() { work->Save(); }

int Bake::Add(std::string_view shape, const Mat4& placed) {
    Work::Thing& thing = work->things[work->nextThing];
    thing.Wear(shape);
    work->Place(thing, placed);
    return work->nextThing++;
}

bool Bake::Wear(int number, std::string_view shape) {
    Work::Thing& thing = work->things.at(number);
    Work::Thing other = thing;
    other.Wear(shape);
    std::unordered_map<const Mesh*, std::uint64_t> hashes;
    if (work->KeyOf(other, hashes) != work->KeyOf(thing, hashes)) return false;
    thing = std::move(other);
    return true;
}

void Bake::Lift(int number) {
    Work::Thing& thing = work->things.at(number);
    work->NoteLeaving(thing);
    thing.isLifted = true;
}

void Bake::Move(int number, const Mat4& placed) {
    Work::Thing& thing = work->things.at(number);
    work->NoteLeaving(thing);
    work->Place(thing, placed);
}

void Bake::Remove(int number) {
    const auto found = work->things.find(number);
    if (found == work->things.end()) return;
    work->NoteLeaving(found->second);
    work->things.erase(found);
    work->finished.erase(number);
}

void Bake::SetLamps(std::vector<BakeLamp> lamps) {
    NoteDifferences(work->lamps, lamps, work->relit);
    work->lamps = std::move(lamps);
}

void Bake::SetRooms(std::vector<Bounds> rooms) {
    NoteDifferences(work->rooms, rooms, work->relit);
    work->rooms = std::move(rooms);
}

/// Triangles against something that goes were left out; until their own light is ready they get that of their
/// surroundings, or one would look through a wall.
void Bake::Work::Show(const Bounds& where) {
    for (const auto& [number, thing] : things) ShowOn(number, where);
}

void Bake::Work::ShowOn(int number, const Bounds& where) {
    Thing& thing = things.at(number);
    const Bounds region{where.min - 0.1f, where.max + 0.1f};
    if (!thing.bounds.Touches(region)) return;
    for (std::size_t level = 0; level < levels; ++level) {
        const auto& light = thing.light[level];
        if (!light || std::ranges::find(light->triangles, BakedMesh::Hidden) == light->triangles.end()) continue;
        const Mesh& mesh = *thing.meshes[level];
        auto shown = std::make_shared<BakedMesh>(*light);
        for (std::size_t i = 0; i < shown->triangles.size(); ++i) {
            if (shown->triangles[i] != BakedMesh::Hidden) continue;
            Bounds triangle;
            for (std::size_t k = 0; k < 3; ++k)
                triangle.Include(TransformPoint(thing.placed, mesh.vertices[mesh.indices[i * 3 + k]].position));
            if (!triangle.Touches(region)) continue;
            shown->triangles[i] = 0;
            constexpr std::uint8_t dim = 90;
            for (std::size_t k = 0; k < 3; ++k) {
                CornerLight& corner = shown->corners[mesh.indices[i * 3 + k]];
                for (auto* part : {&corner.day, &corner.lamps})
                    for (std::uint8_t& value : *part) value = std::max(value, dim);
            }
        }
        thing.light[level] = shown;
        finished.insert(number);
    }
}

void Bake::Start() {
    if (IsBusy()) work->startAgain = true;
    else work->Begin();
}

void Bake::Work::Begin() {
    startAgain = false;
    if (!wasLoaded) Load();
    auto next = std::make_unique<Job>();
    next->recipe = std::make_shared<LightRecipe>();
    next->recipe->lamps = lamps;
    next->recipe->rooms = rooms;
    for (auto& [number, thing] : things) {
        if (thing.isLifted) continue;
        next->standing.emplace_back(thing.solids, thing.placed);
        const bool all = thing.stale || !thing.light[0];
        std::vector<Bounds> regions, sunRegions;
        for (const Bounds& region : relit)
            if (!all && region.Touches(thing.bounds)) regions.push_back(region);
        for (const Bounds& change : changed) {
            if (all) break;
            if (Around(change).Touches(thing.bounds)) regions.push_back(Around(change));
            if (WithShadow(change).Touches(thing.bounds)) sunRegions.push_back(WithShadow(change));
        }
        if (!all && regions.empty() && sunRegions.empty()) continue;
        for (int level = 0; level < levels; ++level) {
            const auto l = static_cast<std::size_t>(level);
            if (level > 0 && thing.meshes[l] == thing.meshes[0]) continue;
            Target target{number, level, thing.version, thing.meshes[l], thing.placed, regions, sunRegions};
            if (!all) target.before = thing.light[l];
            next->corners += target.corners = target.NewCorners();
            next->targets.push_back(std::move(target));
        }
        thing.stale = false;
        thing.underWay = true;
    }
    next->changed = std::exchange(changed, {});
    next->relit = std::exchange(relit, {});
    toLight = next->corners;

    // The largest first, so that no thread is left alone with one at the end.
    std::sort(next->targets.begin(), next->targets.end(),
              [](const Target& a, const Target& b) { return a.mesh->vertices.size() > b.mesh->vertices.size(); });
    next->left = next->targets.size();
    job = std::move(next);
    job->Start();
}

/// Brings what the threads have finished to the things.
void Bake::Work::Collect() {
    if (!job) return;
    std::vector<const Target*> done;
    const bool isOver = job->left == 0;
    {
        const std::lock_guard guard(job->lock);
        done.swap(job->done);
    }
    for (const Target* target : done) {
        const auto found = things.find(target->thing);
        if (found == things.end() || found->second.version != target->version) continue;
        Thing& thing = found->second;
        thing.light[static_cast<std::size_t>(target->level)] = target->light;
        if (thing.meshes[0] == thing.meshes[1]) thing.light[1] = target->light;
        for (const Bounds& where : changed) ShowOn(target->thing, where);  // for this light nothing had gone there yet
        if (thing.light[0] && thing.light[1]) finished.insert(target->thing);
        isUnsaved = true;
    }
    if (!isOver) return;
    job->baking.Finish();
    recipe = job->recipe;
    std::erase_if(lattice, [&](const auto& point) {
        const Vec3 place(point.first[0], point.first[1], point.first[2]);
        const auto holds = [&](const Bounds& b) { return b.Contains(place); };
        return std::any_of(job->relit.begin(), job->relit.end(), holds) ||
               std::any_of(job->changed.begin(), job->changed.end(), [&](const Bounds& b) { return holds(Around(b)); });
    });
    ++changes;
    job.reset();
    for (auto& [number, thing] : things) thing.underWay = false;
    if (startAgain) Begin();
}

bool Bake::IsBusy() const {
    work->Collect();
    return work->job != nullptr;
}

float Bake::Progress() const {
    const Job* job = work->job.get();
    return job && job->corners > 0 ? static_cast<float>(job->cornersDone) / static_cast<float>(job->corners) : 1;
}

std::size_t Bake::CornersToLight() const { return work->toLight; }

void Bake::Wait() {
    while (IsBusy()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

std::vector<int> Bake::TakeFinished() {
    work->Collect();
    std::vector<int> all(work->finished.begin(), work->finished.end());
    std::sort(all.begin(), all.end());
    work->finished.clear();
    return all;
}

std::shared_ptr<const BakedMesh> Bake::Light(int number, Detail detail) const {
    const auto found = work->things.find(number);
    return found == work->things.end() ? nullptr : found->second.light[detail == Detail::Far ? 0 : 1];
}

unsigned Bake::Changes() const { return work->changes; }

LightSample Bake::At(Vec3 point) const {
    if (!work->recipe) return {Vec3(0.8f), Vec3(0.6f)};  // even light until then
    const LightRecipe& recipe = *work->recipe;
    const auto roomOf = [&](Vec3 p) {
        const auto found =
            std::find_if(recipe.rooms.begin(), recipe.rooms.end(), [&](const Bounds& b) { return b.Contains(p); });
        return found == recipe.rooms.end() ? -1 : static_cast<int>(found - recipe.rooms.begin());
    };
    const int room = roomOf(point);
    const Vec3 low = glm::floor(point), share = point - low;
    LightSample sum{Vec3(0), Vec3(0)};
    float weights = 0;
    for (int corner = 0; corner < 8; ++corner) {
        const Vec3 step(corner & 1, (corner >> 1) & 1, corner >> 2), place = low + step;
        const std::array<int, 3> key{int(place.x), int(place.y), int(place.z)};
        const auto [found, isNew] = work->lattice.try_emplace(key);
        LatticePoint& lit = found->second;
        if (isNew) {
            const LightRecipe::Gathered gathered = recipe.InTheAir(place);
            lit = {{gathered.day, gathered.lamps}, roomOf(place), gathered.free >= LightRecipe::fewestFree};
        }
        if (!lit.isFree || lit.room != room) continue;
        const Vec3 near = glm::mix(1.0f - share, share, step);
        const float weight = near.x * near.y * near.z + 1e-4f;
        sum.day += lit.light.day * weight;
        sum.lamps += lit.light.lamps * weight;
        weights += weight;
    }
    if (weights > 0) return {sum.day / weights, sum.lamps / weights};
    const LightRecipe::Gathered here = recipe.InTheAir(point);
    return {here.day, here.lamps};
}

// The stored file, compressed: a mark, lamps and rooms, then for each thing its key, its bounds and its light.

namespace {

constexpr std::uint64_t fileMark = 0x32746867696C5353ull + LightRecipe::version;

template <class T>
void Put(std::vector<std::uint8_t>& out, const T* data, std::size_t count) {
    const auto* bytes = reinterpret_cast<const std::uint8_t*>(data);
    out.insert(out.end(), bytes, bytes + count * sizeof(T));
}
template <class T>
void PutList(std::vector<std::uint8_t>& out, const std::vector<T>& all) {
    const auto count = static_cast<std::uint32_t>(all.size());
    Put(out, &count, 1);
    Put(out, all.data(), count);
}

/// Hands out the bytes of a file.
struct StoredBytes {
    std::vector<std::uint8_t> bytes;
    std::size_t at = 0;
    template <class T>
    void Get(T* data, std::size_t count) {
        if (count > (bytes.size() - at) / sizeof(T)) throw FileError("it ends too early");
        if (count > 0) std::memcpy(data, bytes.data() + at, count * sizeof(T));
        at += count * sizeof(T);
    }
    template <class T>
    std::vector<T> GetList() {
        std::uint32_t count = 0;
        Get(&count, 1);
        if (count > bytes.size()) throw FileError("it ends too early");
        std::vector<T> all(count);
        Get(all.data(), count);
        return all;
    }
};

/// None when there is no file, or one that another version of the game has written.
std::optional<StoredLight> ReadStored(const std::filesystem::path& path) {
    if (path.empty() || !std::filesystem::exists(path)) return {};
    try {
        StoredBytes file{Expand(ReadBytes(path))};
        std::uint64_t mark = 0;
        file.Get(&mark, 1);
        if (mark != fileMark) return {};
        StoredLight kept{file.GetList<BakeLamp>(), file.GetList<Bounds>(), {}};
        std::uint32_t count = 0;
        file.Get(&count, 1);
        for (; count > 0; --count) {
            StoredThing& thing = kept.things.emplace_back();
            file.Get(&thing.key, 1);
            file.Get(&thing.bounds, 1);
            for (auto& light : thing.light) {
                auto mesh = std::make_shared<BakedMesh>();
                mesh->corners = file.GetList<CornerLight>();
                mesh->triangles = file.GetList<std::uint8_t>();
                light = std::move(mesh);
            }
        }
        return kept;
    } catch (const std::exception& e) {
        LogWarning("The stored light ", path.string(), " can't be read: ", e.what());
        return {};
    }
}

const bool lightChecked = DataCheck::Register("light", [] {
    std::error_code none;
    for (const auto& file : std::filesystem::directory_iterator(DataFolder() / "light", none))
        if (const std::string name = "light/" + file.path().filename().string(); !ReadStored(file.path()))
            DataReader(name).Problem("is of another version; renew it by scale-street --bake");
});

}  // namespace

Bake::Work::Match Bake::Work::Compare(const StoredLight& kept) const {
    Match match;
    NoteDifferences(kept.lamps, lamps, match.relit);
    NoteDifferences(kept.rooms, rooms, match.relit);
    std::unordered_multimap<std::uint64_t, int> waiting;
    std::unordered_map<const Mesh*, std::uint64_t> meshHashes;
    for (const auto& [number, thing] : things) waiting.emplace(KeyOf(thing, meshHashes), number);
    for (const StoredThing& one : kept.things) {
        const auto same = waiting.find(one.key);
        bool fits = same != waiting.end();
        for (std::size_t l = 0; fits && l < levels; ++l) {
            const Mesh& mesh = *things.at(same->second).meshes[l];
            fits = one.light[l]->corners.size() == mesh.vertices.size() &&
                   one.light[l]->triangles.size() == mesh.TriangleCount();
        }
        if (fits) {
            match.known.emplace_back(same->second, &one);
            waiting.erase(same);
        } else if (!one.bounds.Empty()) {
            match.changed.push_back(one.bounds);
        }
    }
    for (const auto& [key, number] : waiting) {
        const Thing& thing = things.at(number);
        match.missing += thing.meshes[1]->vertices.size();
        if (Shades(thing)) match.changed.push_back(thing.bounds);
    }
    for (const auto& [number, one] : match.known) {
        const Thing& thing = things.at(number);
        const auto touches = [&](const Bounds& region) { return region.Touches(thing.bounds); };
        if (std::ranges::any_of(match.relit, touches) ||
            std::ranges::any_of(match.changed, [&](const Bounds& b) { return touches(Around(b)); }))
            match.missing += thing.meshes[1]->vertices.size();
    }
    return match;
}

void Bake::Work::Load() {
    wasLoaded = true;
    std::optional<StoredLight> best;
    Match match;
    for (const auto& file : {stored, shipped}) {
        std::optional<StoredLight> kept = ReadStored(file);
        if (!kept) continue;
        Match its = Compare(*kept);
        if (best && its.missing >= match.missing) continue;
        best = std::move(kept);  // its things stay where they are
        match = std::move(its);
        if (match.missing == 0) break;
    }
    if (!best) return;
    changed = std::move(match.changed);
    relit = std::move(match.relit);
    for (const auto& [number, one] : match.known) {
        Thing& thing = things.at(number);
        thing.light = one->light;
        if (thing.meshes[0] == thing.meshes[1]) thing.light[1] = thing.light[0];
        thing.stale = false;
        finished.insert(number);
    }
    for (const Bounds& where : changed) Show(where);
}

void Bake::Work::Save() {
    if (stored.empty() || !isUnsaved) return;
    std::unordered_map<const Mesh*, std::uint64_t> meshHashes;
    const auto isUpToDate = [&](const Thing& thing) {
        const auto touches = [&](const Bounds& region) { return region.Touches(thing.bounds); };
        return !thing.stale && !thing.underWay && !thing.isLifted && thing.light[0] && thing.light[1] &&
               std::ranges::none_of(relit, touches) &&
               std::ranges::none_of(changed, [&](const Bounds& b) { return touches(Around(b)); });
    };
    std::vector<std::uint8_t> out;
    std::uint32_t count = 0;
    for (const auto& [number, thing] : things) {
        if (!isUpToDate(thing)) continue;
        ++count;
        const std::uint64_t key = KeyOf(thing, meshHashes);
        const Bounds bounds = Shades(thing) ? thing.bounds : Bounds();
        Put(out, &key, 1);
        Put(out, &bounds, 1);
        for (const auto& light : thing.light) {
            PutList(out, light->corners);
            PutList(out, light->triangles);
        }
    }
    if (count == 0) return;  // it was left before anything was ready: what an earlier visit stored is worth more
    std::vector<std::uint8_t> head;
    Put(head, &fileMark, 1);
    PutList(head, lamps);
    PutList(head, rooms);
    Put(head, &count, 1);
    out.insert(out.begin(), head.begin(), head.end());
    isUnsaved = false;
    Background::Run([file = stored, bytes = std::move(out)] { WriteFile(file, Compress(bytes)); });
}

}  // namespace engine
