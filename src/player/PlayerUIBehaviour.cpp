#include "player/PlayerUIBehaviour.h"

#include "engine/data/describe.h"

#include <algorithm>

namespace player {

REGISTER_COMPONENT(PlayerUIBehavioursManager)

void PlayerUIBehaviour::InitBehaviour(ICharacter& player) {
    localPlayer = &player;
    initialized = true;
}

void PlayerUIBehavioursManager::AttachToPlayer(ICharacter* player) {
    if (!player || player == m_AttachedPlayer.Get()) return;
    m_AttachedPlayer = player;
    if (player->IsInitialized) Attach();
    else player->onInitialized.Add(this, &PlayerUIBehavioursManager::Attach);
}

void PlayerUIBehavioursManager::Attach() {
    if (m_UIBehaviours.empty())
        for (PlayerUIBehaviour* behaviour : GetComponentsInChildren<PlayerUIBehaviour>(true))
            m_UIBehaviours.emplace_back(behaviour);
    for (std::size_t i = 0; i < m_UIBehaviours.size(); ++i)
        if (const auto behaviour = m_UIBehaviours[i]; behaviour && m_AttachedPlayer) {
            behaviour->InitBehaviour(*m_AttachedPlayer);
            behaviour->OnAttachment();
        }
}

void PlayerUIBehavioursManager::DetachFromPlayer(const ICharacter* player) {
    if (!player || player != m_AttachedPlayer.Get()) return;
    for (std::size_t i = 0; i < m_UIBehaviours.size(); ++i)
        if (const auto behaviour = m_UIBehaviours[i]) behaviour->OnDetachment();
}

void PlayerUIBehavioursManager::AddBehaviour(PlayerUIBehaviour& behaviour) {
    const auto known = [&](const auto& b) { return b.Get() == &behaviour; };
    if (!m_AttachedPlayer || std::any_of(m_UIBehaviours.begin(), m_UIBehaviours.end(), known)) return;
    behaviour.InitBehaviour(*m_AttachedPlayer);
    behaviour.OnAttachment();
    m_UIBehaviours.emplace_back(&behaviour);
}

void PlayerUIBehavioursManager::RemoveBehaviour(PlayerUIBehaviour& behaviour) {
    if (std::erase_if(m_UIBehaviours, [&](const auto& b) { return b.Get() == &behaviour; }) > 0)
        behaviour.OnDetachment();
}

void PlayerUIBehavioursManager::EachFrame() {
    if (!m_AttachedPlayer || !m_AttachedPlayer->IsInitialized) return;
    for (std::size_t i = 0; i < m_UIBehaviours.size(); ++i)
        if (const auto behaviour = m_UIBehaviours[i]; behaviour && behaviour->IsInitialized())
            behaviour->OnInterfaceUpdate();
}

void PlayerUIBehavioursManager::WhenDisabled() { DetachFromPlayer(m_AttachedPlayer); }

}  // namespace player
