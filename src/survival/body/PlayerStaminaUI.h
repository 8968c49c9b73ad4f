#pragma once

#include "engine/ui/Group.h"
#include "engine/ui/UiImage.h"
#include "player/PlayerUIBehaviour.h"

namespace survival {

/// How much breath the player has left. It appears when some was spent, and goes after a while.
class PlayerStaminaUI : public player::PlayerUIBehaviour {
public:
    void OnAttachment() override;
    void OnInterfaceUpdate() override;

private:
    void UpdateBar(float stamina);

    engine::Ref<engine::Group> m_CanvasGroup;
    engine::Ref<engine::UiImage> m_StaminaBar;
    float m_HideDuration = 3;       // seconds that it stays
    float m_AlphaLerpSpeed = 1.5f;  // how much of the way it fades in a second
    double m_HideTime = 0;
    float m_LastStaminaValue = 1;

    BOOST_DESCRIBE_CLASS(PlayerStaminaUI, (player::PlayerUIBehaviour), (), (),
                         (m_CanvasGroup, m_StaminaBar, m_HideDuration, m_AlphaLerpSpeed))
};

}  // namespace survival
