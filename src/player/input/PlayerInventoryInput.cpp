#include "player/input/PlayerInventoryInput.h"

#include "core/input/InputManager.h"
#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "player/PlayerPauseHandler.h"
#include "player/characterModules.h"

namespace player {

REGISTER_COMPONENT(PlayerInventoryInput)

void PlayerInventoryInput::EachFrame() {
    const auto* pause = GetModule<PlayerPauseHandler>();
    if (pause && pause->StopPauseHandler) return;
    auto* pockets = GetModule<IInventoryInspectManager>();
    const auto* keys = core::InputManager::Instance();
    if (!pockets || !keys || !engine::Input::WentDown(keys->GetInputKeycodeByType(core::InputKeyType::Backpack)))
        return;
    if (pockets->IsInspecting()) pockets->TryStopInspecting(false);
    else pockets->TryInspect();
}

}  // namespace player
