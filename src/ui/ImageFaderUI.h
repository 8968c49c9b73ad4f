#pragma once

#include "engine/time/Routine.h"
#include "engine/ui/Graphic.h"

namespace ui {

/// Lets something on the screen flash up and fade away. Part of the component that shows it.
struct ImageFaderUI {
    engine::Ref<engine::Graphic> m_Image;
    float m_MinAlpha = 0.4f;                          // it flashes at least this strongly
    float m_FadeInSpeed = 25, m_FadeOutSpeed = 0.3f;  // share of the way that a second covers, about
    float m_FadeOutPause = 0.5f;                      // seconds between both

    /// `owner` is the component that this is a member of. A flash that is still going on begins anew.
    void DoFadeCycle(engine::Component& owner, float targetAlpha);
    bool Fading() const { return cycle.IsRunning(); }

private:
    engine::Routine Cycle(float peak);
    engine::RoutineRef cycle;

    BOOST_DESCRIBE_CLASS(ImageFaderUI, (), (m_Image, m_MinAlpha, m_FadeInSpeed, m_FadeOutSpeed, m_FadeOutPause), (), ())
};

}  // namespace ui
