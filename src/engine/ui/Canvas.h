#pragma once

#include "engine/graphics/Camera.h"
#include "engine/ui/Element.h"

#include <optional>

namespace engine {

enum class CanvasPlace {
    Screen,  // over the picture of all cameras
    Camera,  // in front of one camera at a distance, so that things of the world can stand before it
    World    // where its object stands, seen from the side that its object's back points to, as on a wall before you
};
BOOST_DESCRIBE_ENUM(CanvasPlace, Screen, Camera, World)

/// A sheet that elements stand on. Those of the screen are 720 units high, whatever the window's size, and as wide as
/// the window's shape makes them. A canvas below another one is part of it, but may have an order of its own.
class Canvas : public Component {
public:
    CanvasPlace place = CanvasPlace::Screen;
    /// Higher ones lie in front. None: 0, or as the canvas above it in the tree.
    std::optional<int> order;
    Ref<Camera> camera;   // for Camera; none: the player's view
    float distance = 1;   // metres, for Camera
    float unit = 0.001f;  // metres of one unit, for World
    Vec2 size{640, 360};  // units, for World

    /// In units, as it is laid out.
    Vec2 Size() const;
    /// The outermost canvas, which this one is part of.
    const Canvas& Root() const;
    /// Of the screen: pixels of one unit. Otherwise as it looks from the camera now.
    float PixelsPerUnit() const;

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

    BOOST_DESCRIBE_CLASS(Canvas, (Component), (), (place, order, camera, distance, unit, size), ())
};

/// Fades, switches off or lets clicks through: a whole part of the screen at once.
class Group : public Component {
public:
    float Alpha() const { return alpha; }
    void SetAlpha(float value) { alpha = value; }

    bool interactable = true;   // controls in it can be used
    bool blocksPointer = true;  // false: clicks go to what is behind

private:
    float alpha = 1;

    BOOST_DESCRIBE_CLASS(Group, (Component), (SetAlpha), (interactable, blocksPointer), (alpha))
};

/// Cuts off what is below it in the tree at the edges of its rectangle.
class Mask : public Component {
public:
    BOOST_DESCRIBE_CLASS(Mask, (Component), (), (), ())
};

}  // namespace engine
