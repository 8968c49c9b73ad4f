#include "engine/navigation/NavMesh.h"

#include "engine/base/log.h"
#include "engine/base/parallel.h"

#include <DetourCommon.h>
#include <DetourNavMeshBuilder.h>
#include <Recast.h>

#include <algorithm>
#include <cmath>
#include <cstring>

namespace engine {
namespace {

constexpr float cell = 0.1f, rise = 0.02f;  // metres, across and up
constexpr int tileCells = 64;               // along each side of a tile
constexpr float tileSize = tileCells * cell;
constexpr float flat = 0.05f;   // metres: lower things are walked over
constexpr float isletSize = 3;  // square metres: table tops and car roofs are no places to walk to
constexpr int longest = 512;    // polygons in a path
constexpr unsigned short walkable = 1;
constexpr unsigned char privateArea = 1;
constexpr float asLongAs = 300;  // times its length seems a private way to strangers

struct Triangles {
    std::vector<Vec3> points;
    std::vector<int> indices;
};

/// Round things become prisms.
Triangles Surface(const Form& form) {
    Triangles t;
    if (form.kind == Form::Kind::Triangle) {
        t.points = {form.Corner(0), form.Corner(1), form.Corner(2)};
        t.indices = {0, 1, 2};
        return t;
    }
    const bool box = form.kind == Form::Kind::Box;
    const int sides = box ? 4 : 12;
    const float top = box || form.kind == Form::Kind::Cylinder ? form.half.y : form.half.y + form.half.x;
    for (int i = 0; i < sides; ++i) {
        const float turn = 2 * pi * (static_cast<float>(i) + 0.5f) / static_cast<float>(sides);
        const Vec3 out = box ? Vec3(std::cos(turn) > 0 ? form.half.x : -form.half.x, 0,
                                    std::sin(turn) > 0 ? form.half.z : -form.half.z)
                             : Vec3(std::cos(turn), 0, std::sin(turn)) * form.half.x;
        for (const float y : {top, -top}) t.points.push_back(form.center + form.axes * (out + up * y));
    }
    for (int i = 0; i < sides; ++i) {
        const int a = 2 * i, b = 2 * ((i + 1) % sides);
        t.indices.insert(t.indices.end(), {a, b, a + 1, b, b + 1, a + 1});
        if (i > 1) t.indices.insert(t.indices.end(), {0, a, a - 2, 1, a - 1, a + 1});
    }
    return t;
}

dtTileCacheAlloc allocator;  // has no state, so threads may share it

struct FreeRecast {
    void operator()(rcHeightfield* field) const { rcFreeHeightField(field); }
    void operator()(rcCompactHeightfield* field) const { rcFreeCompactHeightfield(field); }
    void operator()(rcHeightfieldLayerSet* layers) const { rcFreeHeightfieldLayerSet(layers); }
    void operator()(dtTileCacheContourSet* contours) const { dtFreeTileCacheContourSet(&allocator, contours); }
    void operator()(dtTileCachePolyMesh* polygons) const { dtFreeTileCachePolyMesh(&allocator, polygons); }
};
template <class T>
using Owned = std::unique_ptr<T, FreeRecast>;

float Area(const dtMeshTile& tile, const dtPoly& poly) {
    float twice = 0;
    for (int i = 0; i < poly.vertCount; ++i) {
        const float* a = &tile.verts[poly.verts[i] * 3];
        const float* b = &tile.verts[poly.verts[(i + 1) % poly.vertCount] * 3];
        twice += a[0] * b[2] - b[0] * a[2];
    }
    return std::abs(twice) / 2;
}

bool IsInside(const dtMeshTile& tile, const dtPoly& poly, float x, float z) {
    float corners[DT_VERTS_PER_POLYGON * 3];
    for (int i = 0; i < poly.vertCount; ++i) dtVcopy(&corners[i * 3], &tile.verts[poly.verts[i] * 3]);
    const float point[3] = {x, 0, z};
    return dtPointInPolygon(point, corners, poly.vertCount);
}

}  // namespace

Bounds NavCut::Reach(float margin) const {
    const Bounds box = Form::Box(center, half, FromEuler({0, yaw, 0})).GetBounds();
    return {box.min - margin, box.max + margin};
}

NavMesh::NavMesh(const std::vector<Form>& solids, const Bounds& wholeArea, const Walker& walker)
    : walker(walker), area(wholeArea) {
    // Surfaces at whole multiples of `rise` fall into the middle of a cell, and are put back by half a cell.
    area.min.y = (std::floor(area.min.y / rise) - 0.5f) * rise;
    area.max.y += walker.height;
    columns = std::max(1, static_cast<int>(std::ceil(area.Size().x / tileSize)));
    rows = std::max(1, static_cast<int>(std::ceil(area.Size().z / tileSize)));
    tiles.resize(static_cast<std::size_t>(columns * rows));

    std::vector<std::vector<Form>> byTile(tiles.size());  // so that no tile looks at all of them
    const float border = walker.radius + 4 * cell;
    for (const Form& form : solids) {
        const Bounds bounds = form.GetBounds();
        ForEachTile({bounds.min - border, bounds.max + border},
                    [&](std::size_t tile) { byTile[tile].push_back(form); });
    }
    InParallel(tiles.size(), [&](std::size_t i) {
        tiles[i] = Measure(byTile[i], static_cast<int>(i) / rows, static_cast<int>(i) % rows);
    });

    std::size_t layers = 0;
    for (const auto& tile : tiles) layers += tile.size();
    dtNavMeshParams params{};
    dtVcopy(params.orig, &area.min.x);
    params.tileWidth = params.tileHeight = tileSize;
    const unsigned tileBits = dtMin(dtIlog2(dtNextPow2(static_cast<unsigned>(layers + 1))), 14u);
    params.maxTiles = 1 << tileBits;
    params.maxPolys = 1 << (22 - tileBits);
    mesh.reset(dtAllocNavMesh());
    query.reset(dtAllocNavMeshQuery());
    if (dtStatusFailed(mesh->init(&params)) || dtStatusFailed(query->init(mesh.get(), 4096))) {
        LogError("There is no memory for the walkable ground");
        query.reset();
        return;
    }
    everything.setIncludeFlags(walkable);
    strangers.setIncludeFlags(walkable);
    strangers.setAreaCost(privateArea, asLongAs);
    Update({area}, {});
    DropIslets();
}

template <class F>
void NavMesh::ForEachTile(const Bounds& place, F f) const {
    const Vec3 low = (place.min - area.min) / tileSize, high = (place.max - area.min) / tileSize;
    const auto last = [](float way, int count) { return std::min(static_cast<int>(std::floor(way)), count - 1); };
    for (int x = std::max(0, static_cast<int>(low.x)); x <= last(high.x, columns); ++x)
        for (int z = std::max(0, static_cast<int>(low.z)); z <= last(high.z, rows); ++z)
            f(static_cast<std::size_t>(x * rows + z));
}

std::vector<NavMesh::Layer> NavMesh::Measure(const std::vector<Form>& solids, int x, int z) const {
    std::vector<Layer> layers;
    if (solids.empty()) return layers;
    const int radius = static_cast<int>(std::ceil(walker.radius / cell - 0.01f)), border = radius + 3;
    const int height = static_cast<int>(std::ceil(walker.height / rise));
    const int step = static_cast<int>(walker.stepHeight / rise + 0.01f), size = tileCells + 2 * border;
    const float margin = static_cast<float>(border) * cell;
    const Vec3 low{area.min.x + static_cast<float>(x) * tileSize - margin, area.min.y,
                   area.min.z + static_cast<float>(z) * tileSize - margin};
    const Vec3 high{low.x + static_cast<float>(size) * cell, area.max.y, low.z + static_cast<float>(size) * cell};

    rcContext context(false);
    const Owned<rcHeightfield> field(rcAllocHeightfield());
    if (!rcCreateHeightfield(&context, *field, size, size, &low.x, &high.x, cell, rise)) return layers;
    for (const Form& form : solids) {
        Bounds b = form.GetBounds();
        if (!b.Touches({low, high})) continue;
        const Triangles surface = Surface(form);
        const int corners = static_cast<int>(surface.points.size()),
                  count = static_cast<int>(surface.indices.size() / 3);
        std::vector<unsigned char> areas(static_cast<std::size_t>(count));
        rcMarkWalkableTriangles(&context, walker.slopeLimit, &surface.points[0].x, corners, surface.indices.data(),
                                count, areas.data());
        if (form.kind == Form::Kind::Triangle) {
            rcRasterizeTriangles(&context, &surface.points[0].x, corners, surface.indices.data(), areas.data(), count,
                                 *field, step);
            continue;
        }
        // Bodies are filled, or one could walk about inside large ones: each is measured by itself, then added whole.
        const int left = std::max(0, static_cast<int>((b.min.x - low.x) / cell));
        const int right = std::min(size - 1, static_cast<int>((b.max.x - low.x) / cell));
        const int front = std::max(0, static_cast<int>((b.min.z - low.z) / cell));
        const int back = std::min(size - 1, static_cast<int>((b.max.z - low.z) / cell));
        if (left > right || front > back) continue;
        const Vec3 from{low.x + static_cast<float>(left) * cell, low.y, low.z + static_cast<float>(front) * cell};
        const Vec3 to{low.x + static_cast<float>(right + 1) * cell, high.y,
                      low.z + static_cast<float>(back + 1) * cell};
        const Owned<rcHeightfield> alone(rcAllocHeightfield());
        rcCreateHeightfield(&context, *alone, right - left + 1, back - front + 1, &from.x, &to.x, cell, rise);
        rcRasterizeTriangles(&context, &surface.points[0].x, corners, surface.indices.data(), areas.data(), count,
                             *alone, step);
        for (int cz = 0; cz < alone->height; ++cz)
            for (int cx = 0; cx < alone->width; ++cx) {
                const rcSpan* lowest = alone->spans[cx + cz * alone->width];
                const rcSpan* top = lowest;
                while (top && top->next) top = top->next;
                if (top)
                    rcAddSpan(&context, *field, left + cx, front + cz, static_cast<unsigned short>(lowest->smin),
                              static_cast<unsigned short>(top->smax), static_cast<unsigned char>(top->area), step);
            }
    }
    rcFilterLowHangingWalkableObstacles(&context, step, *field);
    rcFilterLedgeSpans(&context, height, step, *field);
    rcFilterWalkableLowHeightSpans(&context, height, *field);
    const Owned<rcCompactHeightfield> compact(rcAllocCompactHeightfield());
    const Owned<rcHeightfieldLayerSet> set(rcAllocHeightfieldLayerSet());
    if (!rcBuildCompactHeightfield(&context, height, step, *field, *compact) ||
        !rcErodeWalkableArea(&context, radius, *compact) ||
        !rcBuildHeightfieldLayers(&context, *compact, border, height, *set))
        return layers;
    for (int i = 0; i < set->nlayers; ++i) {
        const rcHeightfieldLayer& from = set->layers[i];
        Layer& layer = layers.emplace_back();
        dtTileCacheLayerHeader& header = layer.header;
        header = {};
        header.tx = x;
        header.ty = z;
        header.tlayer = i;
        dtVcopy(header.bmin, from.bmin);
        dtVcopy(header.bmax, from.bmax);
        header.width = static_cast<unsigned char>(from.width);
        header.height = static_cast<unsigned char>(from.height);
        header.minx = static_cast<unsigned char>(from.minx);
        header.maxx = static_cast<unsigned char>(from.maxx);
        header.miny = static_cast<unsigned char>(from.miny);
        header.maxy = static_cast<unsigned char>(from.maxy);
        header.hmin = static_cast<unsigned short>(from.hmin);
        header.hmax = static_cast<unsigned short>(from.hmax);
        const int cells = from.width * from.height;
        layer.heights.assign(from.heights, from.heights + cells);
        layer.areas.assign(from.areas, from.areas + cells);
        layer.connections.assign(from.cons, from.cons + cells);
    }
    return layers;
}

/// Turns the cells of a layer into polygons. Gives nothing where none can be walked on.
std::pair<unsigned char*, int> NavMesh::Build(const Layer& layer, const std::vector<NavCut>& cuts) const {
    std::vector<unsigned char> heights = layer.heights, areas = layer.areas, connections = layer.connections;
    std::vector<unsigned char> regions(areas.size());
    dtTileCacheLayerHeader header = layer.header;
    for (const NavCut& cut : cuts) {
        const Quat back = FromEuler({0, -cut.yaw, 0});
        const Bounds reach = cut.Reach(walker.radius);
        const auto first = [](float from, float low) { return std::max(0, static_cast<int>((from - low) / cell)); };
        for (int z = first(reach.min.z, header.bmin[2]); z < header.height; ++z) {
            const float groundZ = header.bmin[2] + (static_cast<float>(z) + 0.5f) * cell;
            if (groundZ > reach.max.z) break;
            for (int x = first(reach.min.x, header.bmin[0]); x < header.width; ++x) {
                const auto i = static_cast<std::size_t>(x + z * header.width);
                const Vec3 ground{header.bmin[0] + (static_cast<float>(x) + 0.5f) * cell,
                                  header.bmin[1] + static_cast<float>(heights[i]) * rise, groundZ};
                if (ground.x > reach.max.x) break;
                const Vec3 way = back * (ground - cut.center), beyond = glm::max(glm::abs(way) - cut.half, Vec3(0));
                const bool inHeight = way.y < cut.half.y - flat && way.y > -cut.half.y - walker.height;
                if (inHeight && beyond.x * beyond.x + beyond.z * beyond.z < walker.radius * walker.radius &&
                    areas[i] != DT_TILECACHE_NULL_AREA)
                    areas[i] = cut.isPrivate ? privateArea : DT_TILECACHE_NULL_AREA;
            }
        }
    }

    dtTileCacheLayer cells{};
    cells.header = &header;
    cells.heights = heights.data();
    cells.areas = areas.data();
    cells.cons = connections.data();
    cells.regs = regions.data();
    const int step = static_cast<int>(walker.stepHeight / rise + 0.01f);
    const Owned<dtTileCacheContourSet> contours(dtAllocTileCacheContourSet(&allocator));
    const Owned<dtTileCachePolyMesh> polygons(dtAllocTileCachePolyMesh(&allocator));
    if (dtStatusFailed(dtBuildTileCacheRegions(&allocator, cells, step)) ||
        dtStatusFailed(dtBuildTileCacheContours(&allocator, cells, step, 1.3f, *contours)) ||
        dtStatusFailed(dtBuildTileCachePolyMesh(&allocator, *contours, *polygons)) || polygons->npolys == 0)
        return {nullptr, 0};
    for (int i = 0; i < polygons->npolys; ++i) polygons->flags[i] = walkable;

    dtNavMeshCreateParams params{};
    params.verts = polygons->verts;
    params.vertCount = polygons->nverts;
    params.polys = polygons->polys;
    params.polyAreas = polygons->areas;
    params.polyFlags = polygons->flags;
    params.polyCount = polygons->npolys;
    params.nvp = DT_VERTS_PER_POLYGON;
    params.walkableHeight = walker.height;
    params.walkableRadius = walker.radius;
    params.walkableClimb = walker.stepHeight;
    params.tileX = header.tx;
    params.tileY = header.ty;
    params.tileLayer = header.tlayer;
    params.cs = cell;
    params.ch = rise;
    params.buildBvTree = true;
    dtVcopy(params.bmin, header.bmin);
    dtVcopy(params.bmax, header.bmax);
    std::pair<unsigned char*, int> data{nullptr, 0};
    if (!dtCreateNavMeshData(&params, &data.first, &data.second)) return {nullptr, 0};
    return data;
}

void NavMesh::Replace(const Layer& layer, std::pair<unsigned char*, int> data) {
    const dtTileCacheLayerHeader& at = layer.header;
    if (const dtTileRef old = mesh->getTileRefAt(at.tx, at.ty, at.tlayer)) mesh->removeTile(old, nullptr, nullptr);
    if (data.first && dtStatusFailed(mesh->addTile(data.first, data.second, DT_TILE_FREE_DATA, 0, nullptr)))
        dtFree(data.first);
}

void NavMesh::Update(const std::vector<Bounds>& places, const std::vector<NavCut>& cuts) {
    if (!query) return;
    std::vector<std::size_t> touched;
    for (const Bounds& place : places) ForEachTile(place, [&](std::size_t tile) { touched.push_back(tile); });
    std::sort(touched.begin(), touched.end());
    touched.erase(std::unique(touched.begin(), touched.end()), touched.end());
    std::vector<const Layer*> layers;
    for (const std::size_t tile : touched)
        for (const Layer& layer : tiles[tile]) layers.push_back(&layer);
    std::vector<std::pair<unsigned char*, int>> built(layers.size());
    const auto build = [&](std::size_t i) {
        const float* low = layers[i]->header.bmin;
        const Bounds tile{{low[0], low[1], low[2]}, {low[0] + tileSize, layers[i]->header.bmax[1], low[2] + tileSize}};
        std::vector<NavCut> near;
        for (const NavCut& cut : cuts)
            if (cut.Reach(walker.radius + walker.height).Touches(tile)) near.push_back(cut);
        built[i] = Build(*layers[i], near);
    };
    if (layers.size() > 8) InParallel(layers.size(), build);
    else
        for (std::size_t i = 0; i < layers.size(); ++i) build(i);
    for (std::size_t i = 0; i < layers.size(); ++i) Replace(*layers[i], built[i]);
    islands.clear();
}

/// Which polygons are connected with which.
void NavMesh::FindIslands() const {
    const dtNavMesh& all = *mesh;
    islands.assign(static_cast<std::size_t>(all.getMaxTiles()), {});
    islandSizes.clear();
    for (int t = 0; t < all.getMaxTiles(); ++t)
        if (const dtMeshTile* tile = all.getTile(t); tile->header)
            islands[static_cast<std::size_t>(t)].assign(static_cast<std::size_t>(tile->header->polyCount), -1);
    std::vector<dtPolyRef> open;
    for (int t = 0; t < all.getMaxTiles(); ++t) {
        const dtMeshTile* first = all.getTile(t);
        for (unsigned p = 0; p < islands[static_cast<std::size_t>(t)].size(); ++p) {
            if (islands[static_cast<std::size_t>(t)][p] >= 0) continue;
            const int island = static_cast<int>(islandSizes.size());
            islandSizes.push_back(0);
            islands[static_cast<std::size_t>(t)][p] = island;
            open.push_back(all.getPolyRefBase(first) | p);
            while (!open.empty()) {
                const dtMeshTile* tile = nullptr;
                const dtPoly* poly = nullptr;
                all.getTileAndPolyByRefUnsafe(open.back(), &tile, &poly);
                open.pop_back();
                islandSizes.back() += Area(*tile, *poly);
                for (unsigned link = poly->firstLink; link != DT_NULL_LINK; link = tile->links[link].next) {
                    const dtPolyRef next = tile->links[link].ref;
                    int& other = islands[all.decodePolyIdTile(next)][all.decodePolyIdPoly(next)];
                    if (other >= 0) continue;
                    other = island;
                    open.push_back(next);
                }
            }
        }
    }
}

int NavMesh::IslandOf(dtPolyRef poly) const {
    if (islands.empty()) FindIslands();
    return islands[mesh->decodePolyIdTile(poly)][mesh->decodePolyIdPoly(poly)];
}

/// Closes the small places that nothing leads to, for good, lest someone be sent up on a table.
void NavMesh::DropIslets() {
    bool any = false;
    for (auto& tile : tiles)
        for (Layer& layer : tile) {
            const dtMeshTile* built = mesh->getTileAt(layer.header.tx, layer.header.ty, layer.header.tlayer);
            if (!built) continue;
            for (int p = 0; p < built->header->polyCount; ++p) {
                const dtPolyRef poly = mesh->getPolyRefBase(built) | static_cast<dtPolyRef>(p);
                const int island = IslandOf(poly);
                if (islandSizes[static_cast<std::size_t>(island)] >= isletSize) continue;
                any = true;
                for (int i = 0; i < static_cast<int>(layer.areas.size()); ++i) {
                    const float x = layer.header.bmin[0] + (static_cast<float>(i % layer.header.width) + 0.5f) * cell;
                    const float z = layer.header.bmin[2] + (static_cast<float>(i / layer.header.width) + 0.5f) * cell;
                    if (IsInside(*built, built->polys[p], x, z)) layer.areas[static_cast<std::size_t>(i)] = 0;
                }
            }
        }
    if (any) Update({area}, {});
}

// Questions

NavMesh::Spot NavMesh::Locate(Vec3 point, float aside, float aboveOrBelow) const {
    Spot spot;
    if (!query) return spot;
    const Vec3 reach{aside, aboveOrBelow, aside};
    query->findNearestPoly(&point.x, &reach.x, &everything, &spot.poly, &spot.point.x);
    const Vec3 off = spot.point - point;
    // It was looked for in a square, and on every roof above that.
    if (glm::length(off * Vec3(1, 0, 1)) > aside || off.y > aboveOrBelow) spot.poly = 0;
    return spot;
}

/// One who stands in the middle of new furniture still finds the way out, if there is one on the side that leads on.
NavMesh::Spot NavMesh::Start(Vec3 point, const Spot& end) const {
    constexpr float aboveOrBelow = 1.2f, furthest = 3;
    const Spot near = Locate(point, 0.6f, aboveOrBelow);
    if (near.poly || !end.poly) return near;
    Spot out;
    float least = furthest;
    dtPolyRef around[longest];
    int count = 0;
    const Vec3 reach{furthest, aboveOrBelow, furthest};
    query->queryPolygons(&point.x, &reach.x, &everything, around, &count, longest);
    for (int i = 0; i < count; ++i) {
        Vec3 place;
        query->closestPointOnPoly(around[i], &point.x, &place.x, nullptr);
        const float away = glm::distance(place, point);
        if (away >= least || IslandOf(around[i]) != IslandOf(end.poly)) continue;
        least = away;
        out = {around[i], place};
    }
    return out.poly ? out : Locate(point, furthest, aboveOrBelow);
}

std::optional<Vec3> NavMesh::Nearest(Vec3 point, float distance) const {
    const Spot spot = Locate(point, distance, distance);
    if (!spot.poly || glm::distance(spot.point, point) > distance) return {};
    return spot.point - up * (rise / 2);
}

bool NavMesh::CanReach(Vec3 from, Vec3 to) const {
    const Spot end = Locate(to, 0.6f, 1.2f), start = Start(from, end);
    return start.poly && end.poly && IslandOf(start.poly) == IslandOf(end.poly);
}

bool NavMesh::IsStraight(Vec3 from, Vec3 to) const {
    const Spot start = Locate(from, 0.1f, 1.2f);
    if (!start.poly) return false;
    float way = 0;  // as a share of the distance; beyond 1 when nothing is hit
    Vec3 wall;
    query->raycast(start.poly, &start.point.x, &to.x, &everything, &way, &wall.x, nullptr, nullptr, 0);
    return way > 1;
}

void NavMesh::FindPath(Vec3 from, Vec3 to, NavPath& path, bool isStranger) const {
    path.corners.clear();
    path.status = NavPath::Invalid;
    const Spot end = Locate(to, 0.6f, 1.2f), start = Start(from, end);
    if (!start.poly || !end.poly) return;
    dtPolyRef polygons[longest];
    int count = 0;
    query->findPath(start.poly, end.poly, &start.point.x, &end.point.x, isStranger ? &strangers : &everything, polygons,
                    &count, longest);
    if (count == 0) return;
    path.status = polygons[count - 1] == end.poly ? NavPath::Complete : NavPath::Partial;
    Vec3 last = end.point;
    if (path.status == NavPath::Partial) query->closestPointOnPoly(polygons[count - 1], &end.point.x, &last.x, nullptr);
    Vec3 corners[longest];
    int cornerCount = 0;
    query->findStraightPath(&start.point.x, &last.x, polygons, count, &corners[0].x, nullptr, nullptr, &cornerCount,
                            longest);
    path.corners.assign(corners, corners + cornerCount);
    for (Vec3& corner : path.corners) corner.y -= rise / 2;
}

}  // namespace engine
