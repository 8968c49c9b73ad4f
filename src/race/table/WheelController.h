#pragma once

#include "engine/graphics/Model.h"
#include "engine/object/object.h"
#include "engine/time/Spline.h"

namespace race {

/// Turns the wheels of a race car as it drives.
class WheelController : public engine::Component {
public:
    std::vector<engine::Ref<engine::Transform>> wheelList;
    std::vector<engine::Ref<engine::Model>> wheelMeshRenderersList;

    /// Puts the wheels of a toy car on `body`, which wears that car without them.
    void MountWheels(int carId, engine::Transform& body);
    void SetGhostMaterial(engine::Material& material);
    void SetDefaultMaterial();

protected:
    void WhenStarted() override;
    void EachFrame() override;

private:
    engine::Ref<engine::SplineFollower> splineFollower;

    BOOST_DESCRIBE_CLASS(WheelController, (engine::Component), (), (), ())
};

/// Where smoke and skid marks of a race car come from.
class CarParticleController : public engine::Component {
public:
    engine::Ref<engine::Transform> LeftWheelSmokeParticlePoint, RightSmokeParticlePoint, LeftWheelTrailPoint,
        RightWheelTrailPoint;

private:
    BOOST_DESCRIBE_CLASS(CarParticleController, (engine::Component),
                         (LeftWheelSmokeParticlePoint, RightSmokeParticlePoint, LeftWheelTrailPoint,
                          RightWheelTrailPoint),
                         (), ())
};

}  // namespace race
