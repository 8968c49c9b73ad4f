#pragma once

#include "engine/object/Component.h"
#include "engine/object/Layers.h"

namespace engine {

/// Says which part of a scene can be walked on, and by whom. One in a scene is enough; its object's place doesn't
/// matter. The ground is measured when the scene starts, from all colliders of the given layers that no Rigidbody and
/// no NavObstacle carries.
class NavGround final : public Component {
public:
    /// Measures everything anew, after walls or floors have changed.
    void Build();

private:
    void WhenStarted() override;
    void WhenDisabled() override;

    LayerMask layers;         // which colliders count
    std::string tag;          // if given, only those of objects with this tag
    Vec3 center{0}, size{0};  // metres; a size of zero takes in all of them
    float radius = 0.3f;      // of the walkers
    float height = 1.8f;      // room they need above
    float stepHeight = 0.3f;  // what they step up
    float slopeLimit = 45;    // degrees

    BOOST_DESCRIBE_CLASS(NavGround, (Component), (Build), (),
                         (layers, tag, center, size, radius, height, stepHeight, slopeLimit))
};

}  // namespace engine
