/*
 * Shows health as a bar that hides at the maximum, and stays off for a character without a health
 * module.
 */
#include "survival/body/PlayerVitalsUI.h"

#include "engine/data/describe.h"
#include "player/characterModules.h"

namespace survival {

REGISTER_COMPONENT(PlayerVitalsUI)

void PlayerVitalsUI::OnAttachment() {
    auto* health = GetModule<player::IHealthManager>();
    if (!health) return Object().SetActive(false);
    health->onHealthChanged.Add(this, &PlayerVitalsUI::ShowHealth);
    // The event comes only with a change, so the first value is fetched here.
    ShowHealth(health->Health());
}

void PlayerVitalsUI::ShowHealth(float health) {
    m_HealthBar->SetFill(health / 100);
    Object().SetActive(health < GetModule<player::IHealthManager>()->MaxHealth());
}

}  // namespace survival
