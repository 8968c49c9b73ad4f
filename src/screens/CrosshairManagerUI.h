#pragma once

#include "player/PlayerUIBehaviour.h"

namespace screens {

/// The dot in the middle of the view, with a ring round it while something usable is aimed at; the ring fills while a
/// button has to be held. Screens that take over the view hide it.
class CrosshairManagerUI : public player::PlayerUIBehaviour {
public:
    void HideCrosshair() { shown = false; }
    void ActiveCrossHair() { shown = true; }

    void OnAttachment() override;
    void OnInterfaceUpdate() override;

protected:
    void WhenDestroyed() override;

private:
    engine::Ref<engine::SceneObject> m_Dot, m_crosshairCircle, m_Progress;
    float m_CrosshairAlpha = 0.9f, m_AlphaLerpSpeed = 5;
    bool shown = true;

    BOOST_DESCRIBE_CLASS(CrosshairManagerUI, (player::PlayerUIBehaviour), (HideCrosshair, ActiveCrossHair), (),
                         (m_Dot, m_crosshairCircle, m_Progress, m_CrosshairAlpha, m_AlphaLerpSpeed))
};

}  // namespace screens
