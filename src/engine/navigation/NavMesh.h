#pragma once
// What stands behind navigation.h: the measured ground, in square tiles. Recast turns forms into layers of small cells
// once; from then on a tile can be made anew in well under a millisecond whenever furniture comes or goes.

#include "engine/base/math.h"
#include "engine/navigation/NavCut.h"
#include "engine/navigation/NavPath.h"
#include "engine/physics/Form.h"

#include <DetourNavMesh.h>
#include <DetourNavMeshQuery.h>
#include <DetourTileCacheBuilder.h>

#include <memory>
#include <optional>
#include <vector>

namespace engine {

class NavMesh {
public:
    struct Walker {
        float radius, height, stepHeight, slopeLimit;
    };
    NavMesh(const std::vector<Form>& solids, const Bounds& area, const Walker& walker);

    /// Makes the tiles that any of the places touches anew, with all `cuts` taken out.
    void Update(const std::vector<Bounds>& places, const std::vector<NavCut>& cuts);
    const Walker& GetWalker() const { return walker; }

    void FindPath(Vec3 from, Vec3 to, NavPath& path, bool isStranger) const;
    std::optional<Vec3> Nearest(Vec3 point, float distance) const;
    bool CanReach(Vec3 from, Vec3 to) const;
    bool IsStraight(Vec3 from, Vec3 to) const;

private:
    struct Layer {
        dtTileCacheLayerHeader header;
        std::vector<unsigned char> heights, areas, connections;
    };
    struct Spot {
        dtPolyRef poly = 0;
        Vec3 point{0};
    };
    struct FreeMesh {
        void operator()(dtNavMesh* mesh) const { dtFreeNavMesh(mesh); }
        void operator()(dtNavMeshQuery* query) const { dtFreeNavMeshQuery(query); }
    };

    template <class F>
    void ForEachTile(const Bounds& place, F f) const;
    std::vector<Layer> Measure(const std::vector<Form>& solids, int x, int z) const;
    std::pair<unsigned char*, int> Build(const Layer& layer, const std::vector<NavCut>& cuts) const;
    void Replace(const Layer& layer, std::pair<unsigned char*, int> data);
    void DropIslets();
    void FindIslands() const;
    int IslandOf(dtPolyRef poly) const;
    Spot Locate(Vec3 point, float aside, float aboveOrBelow) const;
    Spot Start(Vec3 point, const Spot& end) const;

    Walker walker;
    Bounds area;
    int columns = 0, rows = 0;
    std::vector<std::vector<Layer>> tiles;  // by column, then row
    std::unique_ptr<dtNavMesh, FreeMesh> mesh;
    std::unique_ptr<dtNavMeshQuery, FreeMesh> query;
    dtQueryFilter everything, strangers;
    // Which connected part each polygon of each tile belongs to, and the parts' square metres. Empty until asked for.
    mutable std::vector<std::vector<int>> islands;
    mutable std::vector<float> islandSizes;
};

}  // namespace engine
