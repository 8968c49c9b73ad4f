#pragma once

#include "engine/ui/Group.h"
#include "player/PlayerUIBehaviour.h"

namespace survival {

/// What one sees through a telescope. Without one on the screen the calls do nothing.
class ScopeUI : public player::PlayerUIBehaviour {
public:
    /// It fades in after `delay` seconds. `fadeSpeed`: how much of the way it fades in a second. An index beyond the
    /// last is the last.
    static void EnableScope(int index, float delay, float fadeSpeed);
    static void DisableScope(float fadeSpeed);
    static bool IsShown() { return Instance && Instance->m_CurrentScopeIndex >= 0; }

    void OnAttachment() override;
    void OnDetachment() override;
    void OnInterfaceUpdate() override;

private:
    void Show(int index);  // -1: none

    static inline engine::Ref<ScopeUI> Instance;
    engine::Ref<engine::Group> m_CanvasGroup;
    std::vector<engine::Ref<engine::SceneObject>> m_Scopes;
    int m_CurrentScopeIndex = -1;
    double m_EnableTime = 0;
    float m_LerpSpeed = 10;

    BOOST_DESCRIBE_CLASS(ScopeUI, (player::PlayerUIBehaviour), (), (), (m_CanvasGroup, m_Scopes))
};

}  // namespace survival
