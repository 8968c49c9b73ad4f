/*
 * Turns the elements under each outermost canvas into a flat list of spots, from back to front, by
 * which they are painted and found under the pointer. Refresh starts over when something was
 * touched or the tree has changed: Lay lets Find collect what takes part, then Place goes down
 * through it, handing on the State of the element above. Spots, clips and the fields written into
 * the elements belong together and hold until the next pass. At reads the list from its front end,
 * Paint from the back.
 */
#include "engine/ui/Stage.h"

#include "engine/base/log.h"
#include "engine/object/World.h"
#include "engine/ui/Brush.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Group.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Layout.h"

#include <algorithm>
#include <typeinfo>
#include <unordered_map>

namespace engine {
namespace {

// Raw pointers, so a canvas has to be taken out before it is destroyed.
std::vector<Canvas*> allCanvases;  // switched on, also those within others
std::vector<std::unique_ptr<Stage>> stages;
// `treeChanges` is the count of Transform at the end of the last pass; another count now means
// that the tree has changed since.
unsigned pass = 1, treeChanges = 0;

/// What a component is to the interface. Asked for every component in every frame, so it is remembered by class.
enum class Part { None, Element, Graphic, Layout, Group, Mask, Canvas };
Part PartOf(const Component& c) {
    static std::unordered_map<const std::type_info*, Part>
        known;  // by the place of its name: a hash of it takes longer
    const auto [found, isNew] = known.try_emplace(&typeid(c), Part::None);
    // The first cast that succeeds decides, so a class that were two of these would count as the
    // earlier one.
    if (isNew)
        found->second = dynamic_cast<const Element*>(&c)   ? Part::Element
                        : dynamic_cast<const Graphic*>(&c) ? Part::Graphic
                        : dynamic_cast<const Layout*>(&c)  ? Part::Layout
                        : dynamic_cast<const Group*>(&c)   ? Part::Group
                        : dynamic_cast<const Mask*>(&c)    ? Part::Mask
                        : dynamic_cast<const Canvas*>(&c)  ? Part::Canvas
                                                           : Part::None;
    return found->second;
}

bool IsOutermost(const Canvas& canvas) {
    const Transform* parent = canvas.GetTransform().Parent();
    // Asks from the parent on, so that the canvas doesn't find itself.
    return !parent || !parent->Object().GetComponentInParent<Canvas>();
}

}  // namespace

/// What an element takes over from those above it.
struct Stage::State {
    // The outermost one, also for what lies under a canvas further down.
    const Canvas* canvas;
    Mat4 toCanvas{1};
    Vec2 size{0};
    float alpha = 1;
    int order = 0, clip = -1;
    bool interactable = true, blocksPointer = true, straight = true, mirrored = false;
};

void Stage::AddCanvas(Canvas& canvas) {
    allCanvases.push_back(&canvas);
    Touch();
}

void Stage::RemoveCanvas(Canvas& canvas) {
    std::erase(allCanvases, &canvas);
    Touch();
}

const std::vector<std::unique_ptr<Stage>>& Stage::All() { return stages; }
unsigned Stage::Pass() { return pass; }

// A pass throws all stages away, so no pointer to a stage or spot may be kept across it.
void Stage::Refresh(bool all) {
    if (!all && !touched && treeChanges == Transform::TreeChanges()) return;
    ++pass;
    stages.clear();
    const auto newStage = [&](Canvas& canvas) -> Stage& {
        stages.push_back(std::make_unique<Stage>());
        stages.back()->canvases.push_back(&canvas);
        return *stages.back();
    };
    std::vector<Canvas*> onScreen;
    // The order of the places makes the stages run from back to front. The inner loop goes over a
    // copy, so that a canvas added during Lay doesn't upset it.
    for (const CanvasPlace place : {CanvasPlace::World, CanvasPlace::Camera, CanvasPlace::Screen})
        for (Canvas* canvas : std::vector<Canvas*>(allCanvases)) {
            if (canvas->place != place || !IsOutermost(*canvas)) continue;
            if (place == CanvasPlace::Screen) onScreen.push_back(canvas);
            else newStage(*canvas).Lay(*canvas);
        }
    // The canvases of the screen share one stage, so that their orders are compared with each
    // other.
    if (!onScreen.empty()) {
        Stage& screen = newStage(*onScreen.front());
        screen.canvases = onScreen;
        for (Canvas* canvas : onScreen) screen.Lay(*canvas);
    }
    // Stable, because within one order the sequence of Place has to stay: an element before what
    // is below it, its second spot after.
    for (const auto& stage : stages)
        std::stable_sort(stage->spots.begin(), stage->spots.end(),
                         [](const Spot& a, const Spot& b) { return a.order < b.order; });
    // Only now, so that what the laying out itself touches doesn't start another pass in the next
    // frame.
    touched = false;
    treeChanges = Transform::TreeChanges();
}

void Stage::Clear() {
    stages.clear();
    Touch();
}

// Fills in afresh what an element holds of its components and of the elements below it, and goes
// on to those. Of several layouts, groups or canvases on one object, the last that is enabled
// counts.
void Stage::Find(Element& element, Canvas& canvas) {
    element.canvas = &canvas;
    element.below.clear();
    element.graphics.clear();
    element.layout = nullptr;
    element.group = nullptr;
    element.ownCanvas = nullptr;
    element.masks = false;
    for (const auto& component : element.Object().Components()) {
        if (!component || !component->IsEnabled()) continue;
        switch (PartOf(*component)) {
            case Part::Graphic:
                element.graphics.push_back(static_cast<Graphic*>(component.get()));
                element.masks = element.masks || element.graphics.back()->CutsChildren();
                break;
            case Part::Layout:
                element.layout = static_cast<Layout*>(component.get());
                break;
            case Part::Group:
                element.group = static_cast<Group*>(component.get());
                break;
            case Part::Canvas:
                element.ownCanvas = static_cast<Canvas*>(component.get());
                break;
            case Part::Mask:
                element.masks = true;
                break;
            case Part::Element:
            case Part::None:
                break;
        }
    }
    for (Transform* child : std::vector<Transform*>(element.GetTransform().Children())) {
        if (!child->Object().IsActive()) continue;
        const Canvas* own = child->Object().GetComponent<Canvas>();
        // A canvas that is switched off takes everything below it along, though its object is
        // active.
        if (own && !own->IsEnabled()) continue;
        Element& below = Element::Of(child->Object());
        if (!below.IsEnabled()) continue;
        element.below.push_back(&below);
        Find(below, canvas);
    }
}

void Stage::Lay(Canvas& canvas) {
    Element& root = Element::Of(canvas.Object());
    // Has to come first: Place follows the `below` lists that are filled here.
    Find(root, canvas);
    root.Place(Vec2(0), canvas.Size());
    State state;
    state.canvas = &canvas;
    state.size = canvas.Size();
    state.mirrored = Interface::RightToLeft();
    Place(root, state);
}

void Stage::Place(Element& element, const State& above) {
    State state = above;
    const Vec2 size = element.laidSize;
    state.size = size;
    // Once an element isn't mirrored, nothing below it is either.
    state.mirrored = above.mirrored && element.mirrored;
    element.isMirrored = state.mirrored;

    Vec2 corner = element.laidCorner;
    // The same gap from the other side: 100 wide at 10 within 400 comes to lie at 400 - 10 - 100 =
    // 290.
    if (state.mirrored) corner.x = above.size.x - corner.x - size.x;
    const Transform& on = element.GetTransform();
    const bool isRoot = element.ownCanvas == above.canvas;
    if (isRoot && above.canvas->place != CanvasPlace::Screen) {
        // The transform says where the whole canvas stands.
    } else if (on.LocalRotation() == noTurn && on.LocalScale() == Vec3(1)) {
        Vec3 shift = on.LocalPosition();
        if (state.mirrored) shift.x = -shift.x;
        state.toCanvas = above.toCanvas * glm::translate(Mat4(1), shift + Vec3(corner, 0));
    } else {
        // The pivot, a share of the size, is the point about which the element turns and grows. At
        // 100 x 40 and the default 0.5 it is (50, 20), which is moved to the origin first and put
        // in its place afterwards.
        Vec2 pivot = element.pivot.value_or(Vec2(0.5f));
        Vec3 shift = on.LocalPosition();
        if (state.mirrored) {
            shift.x = -shift.x;
            pivot.x = 1 - pivot.x;
        }
        state.toCanvas = above.toCanvas *
                         Compose(shift + Vec3(corner + pivot * size, 0), on.LocalRotation(), on.LocalScale()) *
                         glm::translate(Mat4(1), Vec3(pivot * size * -1.0f, 0));
        state.straight = false;
    }
    element.toCanvas = state.toCanvas;

    if (const Canvas* own = element.ownCanvas; own && own->order) {
        // Replaces the order from above instead of adding to it.
        state.order = *own->order;
        state.clip = -1;  // a list that opens isn't cut off by what it belongs to
    }
    if (const Group* group = element.group) {
        state.alpha *= group->Alpha();
        state.interactable = state.interactable && group->interactable;
        state.blocksPointer = state.blocksPointer && group->blocksPointer;
    }
    // Leaves out the whole branch: the elements below get no spots either.
    if (state.alpha <= 0) return;
    Spot spot{&element, state.alpha, state.order, state.clip, state.interactable, state.blocksPointer, state.straight};
    spots.push_back(spot);
    if (element.masks) {
        Outline outline;
        for (const Vec2 point : {Vec2(0), Vec2(size.x, 0), size, Vec2(0, size.y)})
            outline.emplace_back(TransformPoint(state.toCanvas, Vec3(point, 0)));
        // Already cut by the outline above it, so that a single index stands for all masks on the
        // way down.
        if (state.clip >= 0) CutOutline(outline, clips[static_cast<std::size_t>(state.clip)]);
        // The spot already in the list keeps the clip from above; its second one and the elements
        // below get the new one.
        state.clip = spot.clip = static_cast<int>(clips.size());
        clips.push_back(std::move(outline));
    }
    for (Element* child : element.below) Place(*child, state);
    spot.over = true;
    if (element.masks) spots.push_back(spot);
}

// An element that isn't interactable is found as well, since it still covers what lies behind it;
// the spot tells which it is.
const Stage::Spot* Stage::At(Vec2 pixel) const {
    Vec2 point;
    if (!GetCanvas().FromScreen(pixel, point)) return nullptr;
    for (auto spot = spots.rbegin(); spot != spots.rend(); ++spot) {
        const Element& element = *spot->element;
        if (spot->over || !spot->blocksPointer ||
            std::none_of(element.graphics.begin(), element.graphics.end(),
                         [](const Graphic* g) { return g->CatchesPointer(); }))
            continue;
        if (spot->clip >= 0 && !Contains(clips[static_cast<std::size_t>(spot->clip)], point)) continue;
        // Back into the element's own units, so that a turned one is tested by its real shape.
        const Vec2 local = TransformPoint(glm::inverse(element.toCanvas), Vec3(point, 0));
        if (Rect{0, 0, element.laidSize.x, element.laidSize.y}.Contains(local)) return &*spot;
    }
    return nullptr;
}

void Stage::Paint(DrawList& list, float density) const {
    // A copy, because At goes on needing the outlines in units of the canvas. At density 2 the
    // point (10, 5) becomes (20, 10), as `toPixels` does with the elements.
    std::vector<Outline> outlines = clips;
    for (auto& outline : outlines)
        for (Vec2& point : outline) point *= density;
    const Mat4 toPixels = glm::scale(Mat4(1), Vec3(density));
    for (const Spot& spot : spots) {
        const Element& element = *spot.element;
        if (element.graphics.empty()) continue;
        Brush brush(list, toPixels * element.toCanvas, spot.alpha, element.isMirrored,
                    spot.straight && GetCanvas().place != CanvasPlace::World,
                    spot.clip >= 0 ? &outlines[static_cast<std::size_t>(spot.clip)] : nullptr);
        // The try stands inside the loop: a graphic that throws is switched off and the others are
        // still painted. Find leaves it out from the next pass on.
        for (Graphic* graphic : element.graphics) try {
                spot.over ? graphic->PaintOver(brush, element.laidSize) : graphic->Paint(brush, element.laidSize);
            } catch (const std::exception& e) {
                LogError(graphic->Object().Path(), " is no longer shown: ", e.what());
                graphic->SetEnabled(false);
            }
    }
}

}  // namespace engine
