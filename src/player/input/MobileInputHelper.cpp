#include "player/input/MobileInputHelper.h"

#include "core/input/InputManager.h"
#include "engine/data/describe.h"

namespace player {

REGISTER_COMPONENT(MobileInputHelper)

void MobileInputHelper::WhenCreated() {
    core::InputManager::OnPlayerInputBlockChanged.AddWhileEnabled(this, &MobileInputHelper::Update);
}

void MobileInputHelper::Update() {
    const core::InputManager& input = *core::InputManager::Instance();
    for (engine::SceneObject* control : {movementInputsUI.Get(), runInputUI.Get()})
        if (control) control->SetActive(!input.MobileMovementStopped);
    if (rotateInputsUI) rotateInputsUI->SetActive(!input.MobileMovementRotateStopped);
}

}  // namespace player
