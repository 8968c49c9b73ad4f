#pragma once

#include "engine/object/object.h"

namespace player {

/// Takes the controls for walking and turning off the touch screen while the input mode stops them.
class MobileInputHelper : public engine::Component {
protected:
    void WhenCreated() override;

private:
    void Update();

    engine::Ref<engine::SceneObject> movementInputsUI, runInputUI, rotateInputsUI;

    BOOST_DESCRIBE_CLASS(MobileInputHelper, (engine::Component), (), (), (movementInputsUI, runInputUI, rotateInputsUI))
};

}  // namespace player
