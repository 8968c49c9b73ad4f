#include "player/PlayerPauseHandler.h"

#include "core/InputManager.h"
#include "engine/data/describe.h"

#include <algorithm>

namespace player {

REGISTER_COMPONENT(PlayerPauseHandler)

void PlayerPauseHandler::RegisterLocker(engine::Referable* locker, PlayerPauseParams pauseParams) {
    if (StopPauseHandler || !locker) return;
    std::erase_if(m_PauseLockers, [&](const Locker& l) { return l.owner.Get() == locker; });
    m_PauseLockers.push_back({locker, pauseParams});
    Update();
}

void PlayerPauseHandler::UnregisterLocker(const engine::Referable* locker) {
    // Also while the controls are frozen: a lock that is given back then must not hold the player for ever.
    if (std::erase_if(m_PauseLockers, [&](const Locker& l) { return l.owner.Get() == locker; }) > 0) Update();
}

void PlayerPauseHandler::RemoveAllLockers() {
    if (m_PauseLockers.empty()) return;
    m_PauseLockers.clear();
    Update();
}

void PlayerPauseHandler::EachFrame() {
    // A screen that was destroyed without giving its lock back.
    if (std::erase_if(m_PauseLockers, [](const Locker& l) { return !l.owner; }) > 0) Update();
}

void PlayerPauseHandler::Update() {
    PlayerPauseParams all;
    for (const Locker& locker : m_PauseLockers) all = all + locker.params;
    const bool changed = !(all == m_PauseParams);
    m_PauseParams = all;
    const bool active = !m_PauseLockers.empty();
    if (active != m_PauseActive) {
        m_PauseActive = active;
        if (core::InputManager* input = core::InputManager::Instance()) {
            if (active) input->StopInputPauseMenu();
            else input->ResetInputPauseMenu();
        }
        (active ? onPause : onUnpause).Raise();
    }
    if (changed) onParamsChanged.Raise();
}

}  // namespace player
