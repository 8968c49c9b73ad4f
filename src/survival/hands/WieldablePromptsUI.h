#pragma once

#include "engine/time/Routine.h"
#include "screens/KeyboardUI.h"

namespace survival {

/// Says for a while which keys put down or exchange what the player has just taken into the hands.
class WieldablePromptsUI : public ui::PlayerUIBehaviour {
public:
    void OnAttachment() override;

private:
    engine::Routine Explain();
    void Hide();

    std::vector<engine::Ref<screens::KeyboardUI_Template>> m_Prompts;
    float m_Duration = 6;  // seconds

    engine::RoutineRef explaining;

    BOOST_DESCRIBE_CLASS(WieldablePromptsUI, (ui::PlayerUIBehaviour), (), (), (m_Prompts, m_Duration))
};

}  // namespace survival
