#include "survival/firearms/ScopeUI.h"

#include "engine/data/describe.h"
#include "engine/time/Time.h"

namespace survival {

using engine::Time;

REGISTER_COMPONENT(ScopeUI)

void ScopeUI::OnAttachment() {
    Instance = this;
    Show(-1);
}

void ScopeUI::OnDetachment() {
    if (Instance == this) Instance = nullptr;
    Show(-1);
}

void ScopeUI::Show(int index) {
    m_CurrentScopeIndex = std::min(index, static_cast<int>(m_Scopes.size()) - 1);
    for (int i = 0; i < static_cast<int>(m_Scopes.size()); ++i) m_Scopes[i]->SetActive(i == m_CurrentScopeIndex);
}

void ScopeUI::EnableScope(int index, float delay, float fadeSpeed) {
    if (!Instance) return;
    Instance->Show(std::max(index, 0));
    Instance->m_EnableTime = Time::now + delay;
    Instance->m_LerpSpeed = fadeSpeed;
}

void ScopeUI::DisableScope(float fadeSpeed) {
    if (!Instance) return;
    Instance->Show(-1);
    Instance->m_LerpSpeed = fadeSpeed;
}

void ScopeUI::OnInterfaceUpdate() {
    const bool isSeen = m_CurrentScopeIndex >= 0 && Time::Reached(m_EnableTime);
    m_CanvasGroup->SetAlpha(
        engine::MoveTowards(m_CanvasGroup->Alpha(), isSeen ? 1.0f : 0.0f, m_LerpSpeed * Time::delta));
}

}  // namespace survival
