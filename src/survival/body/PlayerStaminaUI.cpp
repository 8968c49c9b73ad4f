/*
 * Shows the stamina bar for a while after each loss. UpdateBar sets only the fill and the time to
 * hide; OnInterfaceUpdate does the fading towards it.
 */
#include "survival/body/PlayerStaminaUI.h"

#include "engine/data/describe.h"
#include "engine/time/Time.h"
#include "player/characterModules.h"

namespace survival {

using engine::Time;

REGISTER_COMPONENT(PlayerStaminaUI)

void PlayerStaminaUI::OnAttachment() {
    if (auto* body = GetModule<player::IStaminaController>())
        body->onStaminaChanged.Add(this, &PlayerStaminaUI::UpdateBar);
}

void PlayerStaminaUI::UpdateBar(float stamina) {
    // Only a loss extends the time, so the bar can vanish while stamina is still recovering.
    if (stamina < m_LastStaminaValue) m_HideTime = Time::now + m_HideDuration;
    m_LastStaminaValue = stamina;
    m_StaminaBar->SetFill(stamina);
}

void PlayerStaminaUI::OnInterfaceUpdate() {
    const float target = Time::now < m_HideTime ? 1.0f : 0.0f;
    m_CanvasGroup->SetAlpha(engine::MoveTowards(m_CanvasGroup->Alpha(), target, m_AlphaLerpSpeed * Time::delta));
}

}  // namespace survival
