#include "player/input/PlayerInventoryInput.h"

#include "engine/data/describe.h"
#include "player/PlayerPauseHandler.h"
#include "player/characterModules.h"

namespace player {

REGISTER_COMPONENT(PlayerInventoryInput)

void PlayerInventoryInput::EachFrame() {
    const auto* pause = GetModule<PlayerPauseHandler>();
    if (pause && pause->StopPauseHandler) return;
    auto* pockets = GetModule<IInventoryInspectManager>();
    if (!pockets || !m_InventoryToggleInput || !m_InventoryToggleInput->WasStarted()) return;
    if (pockets->IsInspecting()) pockets->TryStopInspecting(false);
    else pockets->TryInspect();
}

}  // namespace player
