#pragma once

#include "engine/data/Template.h"
#include "engine/time/Routine.h"
#include "engine/ui/Group.h"
#include "engine/ui/Label.h"
#include "player/PlayerUIBehaviour.h"

namespace screens {

/// What the player sees while asleep: the time, between the hours before and after it.
class SleepUI : public player::PlayerUIBehaviour {
public:
    void OnAttachment() override;
    void OnDetachment() override;

private:
    engine::Routine Show();
    void WriteTimes();

    engine::Ref<engine::Group> m_CanvasGroup;  // switched off while the player is up
    engine::Ref<engine::Label> m_CurrentTimeText;
    engine::Ref<engine::Element> m_BackgroundRect;  // along which the hours pass
    engine::Ref<engine::Template> m_TimeTextTemplate;
    std::vector<engine::Ref<engine::Label>> m_TimeTexts;
    int m_NumberOfTemplates = 4;  // hours to each side
    float m_CanvasLerpSpeed = 3;  // share of the way that it fades in a second, about
    engine::RoutineRef showing;

    BOOST_DESCRIBE_CLASS(SleepUI, (player::PlayerUIBehaviour), (), (),
                         (m_CanvasGroup, m_CurrentTimeText, m_BackgroundRect, m_TimeTextTemplate, m_NumberOfTemplates,
                          m_CanvasLerpSpeed))
};

}  // namespace screens
