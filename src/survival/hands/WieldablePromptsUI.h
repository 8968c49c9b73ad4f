#pragma once

#include "engine/time/Routine.h"
#include "player/KeyboardUI.h"

namespace survival {

/// Says for a while which keys put down or exchange what the player has just taken into the hands.
class WieldablePromptsUI : public player::PlayerUIBehaviour {
public:
    /// Other prompts of the camp leave it their room meanwhile.
    static bool Explains() { return explains; }

    void OnAttachment() override;
    void OnDetachment() override { Hide(); }

protected:
    void WhenEnabled() override { Begin(); }  // a screen lay over it meanwhile
    void WhenDisabled() override { Hide(); }

private:
    struct Prompt {
        std::string name;
        std::string component;  // shown only for things that have one of this type; empty: for all
        BOOST_DESCRIBE_CLASS(Prompt, (), (name, component), (), ())
    };
    void Begin();
    engine::Routine Explain();
    void Hide();

    std::vector<Prompt> m_Prompts;
    float m_Duration = 6;  // seconds

    static inline bool explains = false;
    engine::Ref<engine::Component> held;  // until it has been explained
    engine::RoutineRef explaining;

    BOOST_DESCRIBE_CLASS(WieldablePromptsUI, (player::PlayerUIBehaviour), (), (), (m_Prompts, m_Duration))
};

}  // namespace survival
