#pragma once

#include "engine/object/Component.h"
#include "engine/object/Layers.h"

#include <memory>
#include <vector>

namespace engine {

class Image;
class VirtualCamera;
struct Picture;

/// What a camera fills its picture with before it draws.
enum class ClearMode { Sky, Color, Depth, Nothing };  // Depth keeps the picture of the cameras before it
BOOST_DESCRIBE_ENUM(ClearMode, Sky, Color, Depth, Nothing)

/// How a camera sees at one moment. Places on the screen are in pixels from the lower left corner, y up.
struct View {
    View(Vec3 eye, Quat turn, float fieldOfView, float nearest, float farthest, Int2 size, LayerMask layers = {});

    Vec3 eye{0};
    Quat turn{noTurn};
    Mat4 toCamera{1};    // x right, y up, z forward
    Mat4 projection{1};  // for the card: rows from the top
    Int2 size{1280, 720};
    LayerMask layers;
    float fieldOfView = 60;
    float nearest = 0.05f, farthest = 250;
    Vec4 planes[5];  // left, right, bottom, top, near; inside is positive

    bool Sees(const Bounds& bounds) const;
    /// x and y in pixels; z is the distance along the view, below 0 for what lies behind.
    Vec3 ToScreen(Vec3 point) const;
    Ray ToRay(Vec2 pixel) const;
};

/// An eye. Several draw one after the other into the same picture, the lowest `order` first; one with a target draws
/// into that instead.
class Camera : public Component {
public:
    float fieldOfView = 60;  // degrees from top to bottom
    float nearest = 0.05f;   // metres; larger keeps distant surfaces from flickering
    float farthest = 250;
    int order = 0;
    LayerMask layers;
    ClearMode clear = ClearMode::Sky;
    Color background{0, 0, 0, 0};
    std::shared_ptr<Image> target;  // Image::MakeTarget
    /// Goes where the newest active VirtualCamera is, and takes over its field of view.
    bool followsVirtual = false;
    /// For its own pictures of wide places: metres round the middle of its range in which the sun casts shadows. 0: as
    /// the player sees them now.
    float shadowDistance = 0;

    /// The active one that draws the window first, which is the player's view. Null when there is none.
    static Camera* Main();
    /// All active ones as they draw.
    static std::vector<Camera*> InOrder();

    View GetView() const;
    View GetView(Int2 size) const;  // of a picture of that size
    /// Through a pixel counted from the lower left corner.
    Ray ScreenRay(Vec2 pixel) const { return GetView().ToRay(pixel); }
    Vec3 WorldToScreen(Vec3 point) const { return GetView().ToScreen(point); }
    /// Whether a point lies within the picture.
    bool Sees(Vec3 point) const;

    /// Draws what it sees now into a picture of its own; transparent where nothing is, with ClearMode::Color and a
    /// clear background. Without a window the picture is transparent all over.
    Picture TakePicture(int width, int height) const;

protected:
    void WhenEnabled() override;
    void LateFrame() override;
    void WhenDisabled() override;

private:
    struct Pose {
        Vec3 position{0};
        Quat rotation{noTurn};
        float fieldOfView = 60;
    };
    Pose home, from;    // local, where it stands when it follows nobody; in the world, where the last blend began
    bool away = false;  // from home
    Ref<VirtualCamera> followed;
    float blended = 1, blendTime = 0;

    BOOST_DESCRIBE_CLASS(Camera, (Component), (), (),
                         (fieldOfView, nearest, farthest, order, layers, clear, background, followsVirtual,
                          shadowDistance))
};

/// A place that a camera goes to while this is switched on: a till, a seat at the race table, a dialogue.
class VirtualCamera : public Component {
public:
    float fieldOfView = 60;
    float blendTime = 0.5f;  // seconds for the way here; 0 jumps
    /// Where several are active, the highest wins, and among equals the one switched on last.
    int priority = 0;

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

    BOOST_DESCRIBE_CLASS(VirtualCamera, (Component), (), (fieldOfView, blendTime, priority), ())
};

}  // namespace engine
