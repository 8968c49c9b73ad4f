#include "player/input/PlayerUIItemWheelInput.h"

#include "engine/data/describe.h"
#include "player/PlayerPauseHandler.h"
#include "player/characterModules.h"

namespace player {

REGISTER_COMPONENT(PlayerUIItemWheelInput)

void PlayerUIItemWheelInput::OnInterfaceUpdate() {
    auto* wheel = GetComponent<IItemWheelUI>();
    const auto* pause = GetModule<PlayerPauseHandler>();
    if (!wheel || !m_ItemWheelInput || !m_CursorDeltaInput || (pause && pause->StopPauseHandler)) return;
    if (m_ItemWheelInput->IsPressed() != wheel->IsVisible()) {
        if (m_ItemWheelInput->IsPressed()) wheel->StartInspection();
        else wheel->EndInspection();
    }
    const engine::Vec2 way = m_CursorDeltaInput->Value2();
    if (wheel->IsVisible() && way != engine::Vec2(0)) wheel->UpdateSelection(glm::normalize(way));
}

}  // namespace player
