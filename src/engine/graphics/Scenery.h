#pragma once
// Inside the renderer: everything that Models show.

#include "engine/graphics/Model.h"
#include "engine/graphics/Surfaces.h"

#include <memory>
#include <vector>

namespace engine {

/// One call to the card.
struct DrawCall {
    DrawnSurface surface;
    const Buffer* buffer;
    std::uint32_t first, count;
    float distance;  // from the eye
};

/// Knows all active models. What rests is merged into the buffers of cells, a few metres each, with its light; what
/// moves or changes is taken out at once and written anew in every frame, until it has rested for a moment.
class Scenery {
public:
    static Scenery& Get();

    // For Model.
    int Add(Model& model);
    void Remove(int entry);
    void Changed(int entry);

    // For the renderer, with a window.
    void RunFrame();
    /// What a camera sees: calls for what rests, triangles for what moves.
    void Collect(const View& view, const Room* inside, std::vector<DrawCall>& calls, Batch& moving);
    /// What the sun sees; `toMap` brings it into -1..1.
    void CollectCasters(const Mat4& toMap, std::vector<DrawCall>& calls) const;
    /// Whether something that casts a shadow of the sun has changed since the last call.
    bool TakeShadowChange() { return std::exchange(shadowChanged, false); }
    /// Triangles of everything with an outline; the corners' colour is the line's, their opacity its width / 16.
    void CollectOutlined(const View& view, Batch& out);
    /// Whether a box in `room` can be seen from `inside` through windows and doors, or needs none.
    static bool SeenThrough(const View& view, const Room* inside, const Room* room, const Bounds& box);
    /// Light for things that don't stand still.
    LightSample LightAt(Vec3 point) const;
    /// How much of the baked light is ready, 0..1.
    float BakeProgress() const { return bake ? bake->Progress() : 1; }
    void ForgetCard();

private:
    struct Range {
        std::uint32_t run, first, count;
    };
    struct Cell;
    struct Entry {
        Model* model = nullptr;  // none: this place is free
        Transform* transform = nullptr;
        unsigned version = 0;
        int layer = 0;
        bool changed = false, fresh = false;
        double restsSince = 0;
        Cell* cell = nullptr;  // in which it is merged, or is to be
        bool merged = false;
        std::vector<Range> ranges;  // its triangles in the cell
        /// Before the eyes some things show their finest version, drawn anew in each frame. Meanwhile their triangles
        /// in the cell are blank; these are the indices to put back.
        bool isFine = false, isClose = false;
        std::vector<std::uint32_t> indices;
        std::vector<std::pair<Ref<Material>, unsigned>> worn;
        int baked = -1;     // its number in Bake
        std::string shape;  // as it was baked, and where
        Mat4 bakedAt{1};
        Bounds bounds;  // in the world
        const Room* room = nullptr;
        LightSample light;
    };
    struct Cell {
        const Room* room;
        int x, z;
        std::vector<int> members;
        Buffer buffer = Batch::MakeBuffer();
        std::vector<Batch::Run> runs;  // without their indices
        Bounds bounds;
        std::uint32_t layers = 0;
        bool stale = false;
    };
    struct Writing;  // where the triangles of an entry go

    void Place(Entry& entry);
    void TakeOut(Entry& entry);
    void Merge(Cell& cell);
    void ShowClose(Entry& entry, bool close);
    void Write(const Entry& entry, Detail detail, Writing& to) const;
    void WriteShadow(const Entry& entry, Batch& batch, std::vector<Range>* ranges) const;
    void RunBake();

    std::vector<Entry> entries;
    std::vector<int> free, moving;  // numbers of entries; what moves is collected in each frame
    std::vector<std::unique_ptr<Cell>> cells;
    std::unique_ptr<Bake> bake;
    std::string bakedScene;
    std::vector<int> unbaked;  // things of the baker whose models are gone
    bool isStored = false;     // the light of this scene, once it is ready
    bool bakeChanged = false, shadowChanged = false;
    unsigned materialChanges = 0, roomChanges = 0, lampChanges = 0, bakeRooms = 0;
    int arrived = 0;  // models since the last frame
    bool night = false;
};

}  // namespace engine
