#include "player/PlayerPauseHandler.h"

#include "core/input/FerrowCursorControl.h"
#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"

#include <algorithm>

namespace player {

using core::OpenScreens;
using engine::Referable;

REGISTER_COMPONENT(PlayerPauseHandler)

void PlayerPauseHandler::WhenCreated() {
    instance = this;
    OpenScreens::freezesPlayer.Add(this, [this](bool freeze) { StopPauseHandler = freeze; });
}

void PlayerPauseHandler::RegisterLocker(Referable* locker, PlayerPauseParams pauseParams) {
    const auto isThis = [&](const Locker& one) { return one.owner.Get() == locker; };
    if (StopPauseHandler || !locker || std::any_of(m_PauseLockers.begin(), m_PauseLockers.end(), isThis)) return;
    m_PauseLockers.push_back({locker, pauseParams, OpenScreens::IsOpen(locker)});
    if (!m_PauseLockers.back().isScreen) OpenScreens::Open(locker, {.mode = {}, .cursor = {}});
    if (pauseParams.UnlockCursor) core::FerrowCursorControl::SetCursorActive(true);
    if (core::InputManager* input = core::InputManager::Instance()) input->StopInputPauseMenu();
    Update();
}

void PlayerPauseHandler::UnregisterLocker(const Referable* locker) {
    // Also while the controls are frozen: a lock that is given back then must not hold the player for ever.
    const auto found = std::find_if(m_PauseLockers.begin(), m_PauseLockers.end(),
                                    [&](const Locker& one) { return one.owner.Get() == locker; });
    if (found == m_PauseLockers.end()) return;
    const bool isScreen = found->isScreen;
    m_PauseLockers.erase(found);
    if (!isScreen) OpenScreens::Close(locker);
    Update();
}

void PlayerPauseHandler::RemoveAllLockers() {
    while (!m_PauseLockers.empty()) UnregisterLocker(m_PauseLockers.back().owner);
}

void PlayerPauseHandler::EachFrame() { UnregisterLocker(nullptr); }  // those that were destroyed with their lock

void PlayerPauseHandler::Update() {
    PlayerPauseParams all;
    for (const Locker& locker : m_PauseLockers) all = all + locker.params;
    if (!(all == m_PauseParams)) {
        m_PauseParams = all;
        onParamsChanged.Raise(all);
    }
    const bool active = !m_PauseLockers.empty();
    if (active == m_PauseActive) return;
    m_PauseActive = active;
    (active ? onPause : onUnpause).Raise();
}

}  // namespace player
