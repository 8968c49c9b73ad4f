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
    bool HasPart(const std::string& name) const;

    /// What the motions make of its joints; the Animator sets it.
    void SetPose(const Pose& pose);
    /// Added to what the motions do with a joint, until changed: a glance, a blink, a turn of the head.
    JointPose& Adjust(int joint);

    /// Lets an arm stretch for a point of the world, as far as it is long. `grip` is the place of the palm in the rest
    /// pose. `strength` fades it in: at 0 the arm follows the motion.
    void Reach(int hand, Vec3 grip, Vec3 point, float strength);

    /// Something that follows a joint as if it were held there. It must be a child of this object; its own position is
    /// meant from the joint, in the rest pose.
    struct Held {
        std::string joint;
        Ref<Transform> thing;
        bool hangs = false;  // stays upright, like a basket

        Vec3 position{0};  // as it was written
        Quat rotation{noTurn};
        bool known = false;
        BOOST_DESCRIBE_CLASS(Held, (), (joint, thing, hangs), (), ())
    };
    std::vector<Held> held;

    /// In the world, as posed in this frame.
    Vec3 PlaceOf(int joint) const { return PlaceOf(joint, Vec3(0)); }
    /// Of a point that lies `beside` the joint in the rest pose.
    Vec3 PlaceOf(int joint, Vec3 beside) const;
    Quat TurnOf(int joint) const;

    float shadowSize = 0.3f;  // metres; radius of the soft dark spot under its feet, 0 for none

protected:
    void LateFrame() override;
    Bounds DrawnBounds() const override;
    void Draw(const View& view, LiveTriangles& out) override;

private:
    struct Body;
    std::unique_ptr<Body> body;

    BOOST_DESCRIBE_CLASS(Figure, (LiveModel), (held, shadowSize), (), ())
};

}  // namespace engine
