#include "player/input/MobileInputHelper.h"

#include "core/input/InputManager.h"
#include "engine/data/describe.h"

namespace player {

REGISTER_COMPONENT(MobileInputHelper)

void MobileInputHelper::WhenEnabled() {
    if (auto* input = core::InputManager::Instance())
        input->OnPlayerInputBlockChanged.Add(this, &MobileInputHelper::Update);
}

void MobileInputHelper::WhenDisabled() {
    if (auto* input = core::InputManager::Instance()) input->OnPlayerInputBlockChanged.RemoveAll(this);
}

void MobileInputHelper::Update() {
    const core::InputManager& input = *core::InputManager::Instance();
    for (engine::SceneObject* control : {movementInputsUI.Get(), runInputUI.Get()})
        if (control) control->SetActive(!input.MobileMovementStopped);
    if (rotateInputsUI) rotateInputsUI->SetActive(!input.MobileMovementRotateStopped);
}

}  // namespace player
