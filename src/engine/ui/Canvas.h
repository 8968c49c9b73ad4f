#pragma once

#include "engine/graphics/Camera.h"

#include <optional>

namespace engine {

enum class CanvasPlace {
    Screen,  // over the picture of all cameras
    Camera,  // in front of one camera at a distance, so that things of the world can stand before it
    World    // where its object stands, with its middle there; it is read by who looks along the object's forward
};
BOOST_DESCRIBE_ENUM(CanvasPlace, Screen, Camera, World)

/// A sheet that elements stand on. Those of the screen are 720 units high, whatever the window's size, and as wide as
/// the window's shape makes them, but never less than 1280. A canvas below another one is part of it, and may have an
/// order of its own.
class Canvas : public Component {
public:
    CanvasPlace place = CanvasPlace::Screen;
    /// Higher ones lie in front. None: 0, or as the canvas above it in the tree.
    std::optional<int> order;
    Ref<Camera> camera;   // for Camera, and who clicks on World; none: the player's view
    float distance = 1;   // metres, for Camera
    float unit = 0.001f;  // metres of one unit, for World
    Vec2 size{640, 360};  // units, for World

    /// In units, as it is laid out.
    Vec2 Size() const;
    /// Pixels of one unit; for a canvas in the world as the camera sees it now.
    float PixelsPerUnit() const;

    /// From a pixel of the screen to units from the lower left corner. False when the line of sight misses its plane.
    bool FromScreen(Vec2 pixel, Vec2& point) const;
    Vec2 ToScreen(Vec2 point) const;
    /// Units to the world, for canvases that are not of the screen.
    Mat4 ToWorld() const;

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    Camera* Eye() const;

    BOOST_DESCRIBE_CLASS(Canvas, (Component), (place, order, camera, distance, unit, size), (), ())
};

}  // namespace engine
