#pragma once

#include "engine/object/Component.h"
#include "engine/ui/Theme.h"

#include <optional>

namespace engine {

class Canvas;
class Graphic;
class Group;
class Layout;

/// A point of a rectangle, or a stretch of it: 0, 0 is its lower left corner and 1, 1 its upper right one. In data
/// words do: "top left", "center", "bottom"; "top wide" runs along the whole upper edge, "left tall" down the left one,
/// and "all" fills it. Numbers: [x, y] or [x1, y1, x2, y2].
struct Anchor {
    Vec2 min{0.5f, 0.5f}, max{0.5f, 0.5f};
};
void ReadData(const Json& value, Anchor& out, DataReader& reader);

/// A rectangle of the interface: everything on a Canvas has one. It hangs on its parent's rectangle:
///
///     "Element": { "anchor": "top left", "position": [32, -24], "size": [336, 64] }    32 to the right, 24 down
///     "Element": { "anchor": "all", "margin": 24 }                                     fills the parent but for 24
///
/// A row, column or grid places its children itself and passes over anchor and position. Lengths are canvas units, y
/// up. An object on a canvas that has no element gets one that fills its parent, once it is shown.
///
/// The object's Transform acts on top: tweens of its place, scale and turn move the element without changing the
/// layout. In right-to-left languages everything is mirrored within its parent, positions and movements too.
class Element : public Component {
public:
    /// Where a side has no size of its own, the element is as large there as its content wants.
    static constexpr float fromContent = -1;

    Vec2 Position() const { return position; }
    void SetPosition(Vec2 value);
    /// As it is laid out, in canvas units.
    Vec2 Size() const;
    void SetSize(Vec2 value);
    void SetWidth(float value) { SetSize({value, size.y}); }
    void SetHeight(float value) { SetSize({size.x, value}); }
    /// What its text, picture or children want; `width` is what there is, or below 0 when that is open.
    Vec2 PreferredSize(float width = -1) const;
    void SetAnchor(Anchor value);
    void SetPivot(Vec2 value);
    void SetMargin(Margin value);

    /// The canvas that it stands on; null when there is none.
    Canvas* GetCanvas() const;
    /// A pixel of the screen, counted from the lower left corner, as a point within this element: 0, 0 is its own
    /// lower left corner. On a canvas in the world it is where the line of sight meets the canvas.
    Vec2 FromScreen(Vec2 pixel) const;
    /// Whether it is turned round, because the language is read from the right.
    bool IsMirrored() const { return isMirrored; }
    /// A point within this element, on the screen.
    Vec2 ToScreen(Vec2 point) const;
    Vec2 ScreenCenter() const { return ToScreen(Size() * 0.5f); }
    /// Moves it until its pivot lies on this pixel of the screen: for what is dragged, and for tips at the pointer.
    void MoveToScreen(Vec2 pixel);

    /// The element of an object; one that fills its parent is made when there is none.
    static Element& Of(SceneObject& object);

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    friend class Stage;
    friend class Layout;

    /// The size it takes when it is free to; `room` is the width there is, or below 0.
    Vec2 WantedSize(float room) const;
    float HeightFor(float width) const;
    Vec2 ContentSize(float room) const;
    void PlaceWithin(Vec2 parentSize) const;
    /// Gives it its rectangle, from the parent's lower left corner, and places what is below it.
    void Place(Vec2 corner, Vec2 size) const;

    Anchor anchor;
    /// The point of it that is placed, and about which it is scaled and turned. None: what hangs in a corner lies in
    /// that corner, and is scaled about its middle.
    std::optional<Vec2> pivot;
    Vec2 position{0};
    Vec2 size{fromContent, fromContent};  // along a stretched side of the anchor the margin counts instead
    Margin margin;                        // room to the sides that it hangs on
    float maxWidth = 0;                   // of its content, which wraps there; 0: as wide as it wants
    float grow = 0;                       // share of what is left over in a row or column
    bool ownPlace = false;                // stands where the anchor says, although its parent is a row, column or grid
    bool mirrored = true;                 // false keeps it and all below it as written, in right-to-left languages too

    // Filled in by the stage, anew in each frame.
    struct Measured {
        unsigned pass = 0;
        float room = 0;
        Vec2 size{0};
    };
    mutable Ref<Canvas> canvas;
    mutable std::vector<Element*> below;
    mutable std::vector<Graphic*> graphics;
    mutable Layout* layout = nullptr;
    mutable Group* group = nullptr;
    mutable Canvas* ownCanvas = nullptr;  // on the same object
    mutable bool masks = false;
    mutable Measured measured[2];
    mutable Vec2 laidCorner{0}, laidSize{0};
    mutable Mat4 toCanvas{1};  // from its lower left corner to the canvas's
    mutable bool isMirrored = false;

    BOOST_DESCRIBE_CLASS(Element, (Component), (SetPosition, SetSize, SetWidth, SetHeight), (),
                         (anchor, pivot, position, size, margin, maxWidth, grow, ownPlace, mirrored))
};

}  // namespace engine
