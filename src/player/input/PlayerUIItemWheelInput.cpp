#include "player/input/PlayerUIItemWheelInput.h"

#include "core/input/InputManager.h"
#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "player/PlayerPauseHandler.h"
#include "player/characterModules.h"

namespace player {

REGISTER_COMPONENT(PlayerUIItemWheelInput)

void PlayerUIItemWheelInput::OnInterfaceUpdate() {
    auto* wheel = GetComponent<IItemWheelUI>();
    const auto* pause = GetModule<PlayerPauseHandler>();
    const auto* keys = core::InputManager::Instance();
    if (!wheel || !m_CursorDeltaInput || !keys || (pause && pause->StopPauseHandler)) return;
    const engine::Key key = keys->GetInputKeycodeByType(core::InputKeyType::ItemWheel);
    if (!wheel->IsVisible() && engine::Input::WentDown(key) && !core::OpenScreens::Any()) wheel->StartInspection();
    else if (wheel->IsVisible() && !engine::Input::IsDown(key)) wheel->EndInspection();
    const engine::Vec2 way = m_CursorDeltaInput->Value2();
    if (wheel->IsVisible() && way != engine::Vec2(0)) wheel->UpdateSelection(glm::normalize(way));
}

}  // namespace player
