#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/Element.h"
#include "engine/ui/Outline.h"

#include <memory>
#include <vector>

namespace engine {

class DrawList;

/// What is shown together: all canvases of the screen, or one in the world. Knows in each frame which elements there
/// are, where they lie and in which order. Interface.h is what others ask.
class Stage {
public:
    struct Spot {
        Element* element;
        float alpha;
        int order;  // of its canvas
        int clip;   // in `clips`; -1: none
        bool interactable, blocksPointer;
        bool straight;      // neither turned nor scaled
        bool over = false;  // comes a second time, after what is below it
    };

    /// Something was switched on or off, or moved in the tree: what was known of the elements no longer holds.
    static void Touch() { touched = true; }
    /// Lays everything out anew if something has changed; `all`: in any case.
    static void Refresh(bool all = false);
    /// From back to front: the canvases in the world, those before cameras, the screen.
    static const std::vector<std::unique_ptr<Stage>>& All();
    static void Clear();
    /// Counts how often everything was laid out.
    static unsigned Pass();

    static void AddCanvas(Canvas& canvas);
    static void RemoveCanvas(Canvas& canvas);

    const std::vector<Spot>& Spots() const { return spots; }  // from back to front
    /// The outermost canvas; of the screen's the first.
    const Canvas& GetCanvas() const { return *canvases.front(); }
    /// The foremost element that catches the pointer there, or null.
    const Spot* At(Vec2 pixel) const;
    /// With `density` pixels for each unit.
    void Paint(DrawList& list, float density) const;

private:
    struct State;
    void Lay(Canvas& canvas);
    void Place(Element& element, const State& above);
    static void Find(Element& element, Canvas& canvas);

    std::vector<Canvas*> canvases;
    std::vector<Spot> spots;
    std::vector<Outline> clips;  // in units of the canvas
    static inline bool touched = true;
};

}  // namespace engine
