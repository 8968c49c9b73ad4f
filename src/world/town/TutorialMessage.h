#pragma once

#include "engine/ui/Label.h"

namespace world {

/// A sign in the town, read along its forward direction: its words appear when the player is near and looks its way.
class TutorialMessage : public engine::Component {
protected:
    void WhenStarted() override;
    void LateFrame() override;

private:
    struct Words {
        engine::Ref<engine::Label> label;
        engine::Color color;
    };

    float m_TransitionSpeed = 1;  // see engine::Share
    float m_MaxDistance = 6;      // metres
    std::vector<Words> texts;     // all below it

    BOOST_DESCRIBE_CLASS(TutorialMessage, (engine::Component), (), (), (m_TransitionSpeed, m_MaxDistance))
};

}  // namespace world
