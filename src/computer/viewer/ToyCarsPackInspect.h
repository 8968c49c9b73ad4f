#pragma once

#include "computer/viewer/CarInspectUI.h"
#include "core/UpdateManager.h"
#include "engine/graphics/Model.h"
#include "engine/ui/Surface.h"

namespace computer {

class ToyCarSelectable;

/// A pack of the collection close to the eyes. It turns with the pointer, and back when that lets go.
class ToyCarsPackInspect : public engine::Component {
public:
    void ShowCarInspect(ToyCarSelectable& card);
    void HideCarInspect();
    bool IsShowing() const { return toyCarPack; }

private:
    void PutBack();
    void Turn();

    engine::Ref<ToyCarSelectable> toyCarPack;  // where the pack belongs
    engine::Ref<ToyCarSelectable> returning;   // while it flies back there
    float currentRotationX = 0, currentRotationY = 0;

    engine::Ref<engine::Model> pack;
    engine::Ref<engine::Surface> shade;  // over all that lies behind
    engine::Ref<CarInspectUI> carInspectUI;
    engine::Ref<engine::SceneObject> overlay;  // hidden meanwhile
    core::UpdateManager::Token turning = 0;    // while one is shown

    BOOST_DESCRIBE_CLASS(ToyCarsPackInspect, (engine::Component), (), (), (pack, shade, carInspectUI, overlay))
};

}  // namespace computer
