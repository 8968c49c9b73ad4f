#pragma once

#include "engine/time/Routine.h"
#include "engine/ui/Button.h"
#include "engine/ui/PanelMotion.h"
#include "player/PlayerUIBehaviour.h"

namespace survival {

/// The screen of a dead player: the world goes dark, and after some seconds a button brings them back.
class DeathUI : public player::PlayerUIBehaviour {
public:
    void Respawn();

    void OnAttachment() override;

private:
    void Show();
    engine::Routine CountDown();

    float m_FadeDeathDelay = 2, m_FadeSpawnDelay = 3;  // seconds before the world disappears and comes back
    float m_ShowRespawnButtonDelay = 5;                // seconds until the button can be pressed; it shows them
    engine::Ref<engine::PanelMotion> panel;
    engine::Ref<engine::Button> m_RespawnButton;

    BOOST_DESCRIBE_CLASS(DeathUI, (player::PlayerUIBehaviour), (Respawn), (),
                         (m_FadeDeathDelay, m_FadeSpawnDelay, m_ShowRespawnButtonDelay, panel, m_RespawnButton))
};

}  // namespace survival
