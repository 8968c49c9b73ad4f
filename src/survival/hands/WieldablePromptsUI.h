#pragma once

#include "engine/time/Routine.h"
#include "player/KeyboardUI.h"

namespace survival {

/// Says for a while which keys put down or exchange what the player has just taken into the hands.
class WieldablePromptsUI : public player::PlayerUIBehaviour {
public:
    void OnAttachment() override;

private:
    engine::Routine Explain();
    void Hide();

    std::vector<std::string> m_Prompts;  // their names
    float m_Duration = 6;                // seconds

    engine::RoutineRef explaining;

    BOOST_DESCRIBE_CLASS(WieldablePromptsUI, (player::PlayerUIBehaviour), (), (), (m_Prompts, m_Duration))
};

}  // namespace survival
