#pragma once

#include "engine/ui/UiImage.h"
#include "player/PlayerUIBehaviour.h"

namespace survival {

/// The player's health in the top bar. It shows only while there is something to worry about.
class PlayerVitalsUI : public player::PlayerUIBehaviour {
public:
    void OnAttachment() override;

private:
    void ShowHealth(float health);

    engine::Ref<engine::UiImage> m_HealthBar;

    BOOST_DESCRIBE_CLASS(PlayerVitalsUI, (player::PlayerUIBehaviour), (), (), (m_HealthBar))
};

}  // namespace survival
