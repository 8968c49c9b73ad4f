#pragma once

#include "engine/graphics/Camera.h"

namespace office {

/// Turns a label in the world towards whoever looks at it, but never tilts it. A canvas below it faces the other way:
/// it is read along its forward direction.
class LookAtCamera_UI : public engine::Component {
protected:
    void WhenEnabled() override { EachFrame(); }  // not first seen from behind
    void EachFrame() override;

private:
    engine::Ref<engine::Camera> targetCamera;  // none: the player's view

    BOOST_DESCRIBE_CLASS(LookAtCamera_UI, (engine::Component), (), (), (targetCamera))
};

}  // namespace office
