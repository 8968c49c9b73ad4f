#pragma once

#include "engine/animation/Motion.h"
#include "engine/graphics/LiveModel.h"

#include <array>

namespace engine {

/// A part of a figure, such as a jacket, as it is built for near (within 4 m), middle (12 m) and far. Its corners name
/// the joint that carries them.
struct FigurePart {
    static constexpr int levels = 3;
    std::array<Mesh, levels> meshes;
};

/// A body made of parts on a skeleton. Parts can be exchanged by name; the Animator beside it plays the motions. All
/// figures together are drawn by one call.
class Figure : public LiveModel {
public:
    Figure();
    ~Figure() override;

    /// What it moves by. Both may be shared by many figures.
    void SetBody(std::shared_ptr<const Skeleton> skeleton, std::shared_ptr<const Motions> motions);
    const Skeleton& Bones() const;
    const Motion* FindMotion(std::string_view name) const;

    void SetPart(const std::string& name, std::shared_ptr<const FigurePart> part);  // none takes it off
    bool HasPart(std::string_view name) const;

    /// Added to what the motions do with a joint, until changed: a glance, a blink, a turn of the head.
    JointPose& Adjust(int joint);

    /// Lets an arm stretch for a point of the world, as far as it is long. `strength` fades it in: at 0 the arm follows
    /// the motion.
    void Reach(int hand, Vec3 point, float strength);

    /// From now on `thing` follows a joint as if it were held there. It should stand below this object; where it stands
    /// in the rest pose is where it stays against the joint. An empty name lets it go.
    void Hold(Transform& thing, std::string_view joint);

    /// In the world, as posed in this frame.
    Vec3 JointPosition(int joint) const;
    Quat JointRotation(int joint) const;

    float shadowSize = 0.3f;  // metres; radius of the soft dark spot under its feet, 0 for none

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;
    void LateFrame() override;
    Bounds DrawnBounds() const override;
    void Draw(const View& view, LiveTriangles& out) override;

private:
    friend class Animator;
    struct Body;
    std::unique_ptr<Body> body;

    BOOST_DESCRIBE_CLASS(Figure, (LiveModel), (shadowSize), (), ())
};

}  // namespace engine
