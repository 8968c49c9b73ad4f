#include "player/input/PlayerBuildingInput.h"

#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/time/Time.h"
#include "player/characterModules.h"

namespace player {

REGISTER_COMPONENT(PlayerBuildingInput)

void PlayerBuildingInput::EachFrame() {
    if (engine::Time::scale == 0 || core::OpenScreens::Any()) return;
    // The press that has just taken up a box is for that one only.
    const auto pressed = [](const engine::InputAction* action) {
        return action && action->IsEnabled() && action->WasStarted();
    };
    if (auto* building = GetModule<IBuildingController>()) {
        if (pressed(m_PlaceableCycleRightInput)) building->SelectNextPlaceable(true);
        if (pressed(m_PlaceableCycleLeftInput)) building->SelectNextPlaceable(false);
        if (m_PlaceableRotateInput && m_PlaceableRotateInput->IsPressed())
            building->RotateObject(m_PlaceableRotateInput->Value2().y);
        if (pressed(m_PlaceInput)) building->PlaceObject();
        if (pressed(m_ExitBuildingModeInput)) building->EndBuilding();
    }
    constexpr double moment = 1;  // seconds: who stops building by two presses keeps all that is planned
    if (m_PreviewCancelInput && !m_PreviewCancelInput->IsEnabled()) canCancelFrom = engine::Time::now + moment;
    auto* detector = GetModule<IStructureDetector>();
    auto* materials = GetModule<IInventoryMaterialsHandler>();
    if (detector && pressed(m_PreviewCancelInput) && engine::Time::Reached(canCancelFrom))
        detector->CancelStructureInView();
    if (detector && materials && pressed(m_PlaceMaterialInput)) materials->AddMaterial(detector->StructureInView());
}

}  // namespace player
