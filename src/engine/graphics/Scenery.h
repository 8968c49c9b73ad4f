#pragma once
// Inside the renderer: everything that Models show.

#include "engine/graphics/BoxSides.h"
#include "engine/graphics/Model.h"
#include "engine/graphics/Partitions.h"
#include "engine/graphics/Surfaces.h"

#include <memory>
#include <optional>
#include <vector>

namespace engine {

/// One call to the card.
struct DrawCall {
    DrawnSurface surface;
    const Buffer* buffer;
    std::uint32_t first, count;
    float distance;         // from the eye
    bool isPicked = false;  // its indices are among those that Collect picked
};

/// A triangle that rests.
struct Face {
    Vec4 plane, ball;  // in which it lies, and which holds it: middle and radius
};

/// Knows all active models. What rests is merged into the buffers of cells, a few metres each, with its light; what
/// moves or changes is taken out at once and written anew in every frame, until it has rested for a moment. Boxes have
/// smaller cells of their own, where the sides that stand against each other are left out.
class Scenery {
public:
    /// Pictures that nothing in the next scene wears, but that one soon sees on a screen: painted with those of the
    /// scene, as each of them takes longer than a frame.
    static inline std::vector<std::string> wantedSoon;

    static Scenery& Get();

    /// Tells a baker what stands in the scene now: for light that is worked out ahead, without a window.
    static void Describe(Bake& bake);

    // For Model.
    int Add(Model& model);
    void Remove(int entry);
    void Changed(int entry) { seen[static_cast<std::size_t>(entry)].version = 0; }
    void Outlined(int entry);
    void ShapeChanged(std::string_view name);

    // For the renderer, with a window.
    void RunFrame();
    /// What a camera sees: calls for what rests, triangles for what moves.
    /// Of solid things that rest, `picked` gets the indices of triangles that face the eye.
    void Collect(const View& view, const Room* inside, const std::vector<Shade>& shades, std::vector<DrawCall>& calls,
                 std::vector<std::uint32_t>& picked, Batch& moving);
    /// What furniture and walls hide from a view.
    std::vector<Shade> Shades(const View& view) const { return partitions.Shades(view); }
    /// What the sun sees in one part of a map; `toMap` brings the whole map into -1..1.
    void CollectCasters(const Mat4& toMap, const Bounds& part, std::vector<DrawCall>& calls) const;
    /// Where something that casts a shadow of the sun has come or gone since the last call.
    std::vector<Bounds> TakeShadowChanges() { return std::exchange(shadowChanges, {}); }
    /// Triangles of everything with an outline; the corners' colour is the line's, their opacity its width / 16.
    void CollectOutlined(const View& view, Batch& out);
    /// Whether a box in `room` can be seen from `inside` through windows and doors, or needs none.
    static bool SeenThrough(const View& view, const Room* inside, const Room* room, const Bounds& box);
    /// Light for things that don't stand still.
    LightSample LightAt(Vec3 point) const;
    /// How much of the baked light is ready, 0..1.
    float BakeProgress() const { return !bake ? 1 : bakeChanged ? 0 : bake->Progress(); }
    void ForgetCard();

private:
    struct Range {
        std::uint32_t run, first, count;
    };
    /// The soft dark spot on what a thing stands on.
    struct Spot {
        Vec3 place;
        Vec2 half;
        float strength, yaw;
    };
    struct Cell;
    struct Entry {
        Model* model = nullptr;  // none: this place is free
        Transform* transform = nullptr;
        int layer = 0;
        double restsSince = 0;
        Cell* cell = nullptr;  // in which it is merged, or is to be
        bool stands = false;   // it has rested, so others count on it
        bool isClear = false;  // one sees through a part of it
        bool merged = false;
        std::vector<Range> ranges;  // its triangles in the cell
        /// Before the eyes some things show their finest version, drawn anew in each frame. Meanwhile their triangles
        /// in the cell are blank; these are the indices to put back.
        bool isFine = false, isClose = false, wasClose = false;
        std::vector<std::uint32_t> indices;
        std::vector<std::pair<Ref<Material>, unsigned>> worn;
        int baked = -1;     // its number in Bake
        std::string shape;  // as it was baked, and where
        Mat4 bakedAt{1};
        /// Its shadow isn't baked where it stands now: a soft spot takes its place.
        bool isLifted = false;
        Bounds bounds;  // in the world
        std::optional<StandingBox> box;
        HiddenSides hidden;  // from afar
        const Room* room = nullptr;
        LightSample light;
        mutable std::optional<std::optional<Spot>> spot;  // once it was looked for
    };
    struct Cell {
        const Room* room;
        int x, z;
        bool ofBoxes;
        std::vector<int> members;
        std::vector<Range> gone;  // triangles of members that don't exist any more
        Buffer buffer = Batch::MakeBuffer();
        std::vector<Batch::Run> runs;
        std::vector<std::vector<Face>> faces;  // of the triangles of each run
        Bounds bounds;
        std::uint32_t layers = 0;
        bool stale = false;
    };
    struct Writing;  // where the triangles of an entry go
    static void Replace(Cell& cell, const Range& range, std::span<const std::uint32_t> by);

    struct Neighbours {
        std::vector<const StandingBox*> boxes;
        std::map<const Transform*, std::vector<StandingBox>> furniture;  // by the parent of what stands in it
        HiddenSides Hide(const Entry& entry, float widestJoint) const;
    };

    void NoteChanges(bool atOnce);
    void FindPartitions();
    void PaintPictures() const;
    void ListMoving();
    void Place(Entry& entry);
    void TakeOut(Entry& entry);
    void Blank(Entry& entry);
    void Uncover(const Bounds& where);
    void Settle(int place);
    void Merge(Cell& cell);
    Neighbours FindNeighbours(const Cell& cell) const;
    void ShowClose(Entry& entry, bool close);
    void Write(const Entry& entry, Detail detail, Writing& to) const;
    void WriteShadow(const Entry& entry, Batch& batch, std::vector<Range>* ranges) const;
    std::optional<Spot> FindSpot(const Entry& entry) const;
    static bool IsBaked(const Model& model);
    static void SetLights(Bake& bake);
    void RunBake();

    /// What is looked at in every frame, close together in memory. Version 0: something has changed.
    struct Seen {
        const Transform* transform;
        unsigned version;
    };
    std::vector<Entry> entries;
    std::vector<Seen> seen;                    // by entry
    std::vector<int> free, outlined;           // numbers of entries
    std::vector<int> restless, close, moving;  // not merged; shown in their finest version; both
    std::vector<Bounds> uncovered;             // where boxes have gone since the last frame
    std::vector<std::unique_ptr<Cell>> cells;
    std::unique_ptr<Bake> bake;
    std::string bakedScene;
    std::vector<int> unbaked;  // things of the baker whose models are gone
    bool isStored = false;     // the light of this scene, once it is ready
    Partitions partitions;
    bool bakeChanged = false, partitionsChanged = false;
    std::vector<Bounds> shadowChanges;
    unsigned materialChanges = 0, roomChanges = 0, lampChanges = 0, bakeRooms = 0, lightChanges = 0;
    int arrived = 0;  // models since the last frame
    bool night = false;
};

}  // namespace engine
