#include "player/CustomActionManager.h"

#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/time/Time.h"
#include "player/PlayerPauseHandler.h"

namespace player {

using engine::Time;

REGISTER_COMPONENT(CustomActionManager)

float CustomActionParams::GetProgress() const {
    return duration > 0 ? engine::Clamp01(static_cast<float>(Time::now - StartTime) / duration) : 1;
}

void CustomActionManager::StartAction(CustomActionParams actionParams) {
    if (m_ActionActive) End(false);
    m_ActionActive = true;
    m_CustomAction = std::move(actionParams);
    m_CustomAction.StartTime = Time::now;
    core::OpenScreens::Open(this, {.mode = {}, .cursor = {}, .back = [this] { TryCancelAction(); }});
    if (auto* pause = GetModule<PlayerPauseHandler>())
        pause->RegisterLocker(this, {.BlurBackground = true, .BlurForeground = true, .EnableColorTweaks = true});
    onActionStart.Raise(m_CustomAction);
}

void CustomActionManager::TryCancelAction() {
    if (m_ActionActive && m_CustomAction.canCancel) End(false);
}

void CustomActionManager::EachFrame() {
    if (m_ActionActive && Time::Reached(m_CustomAction.StartTime + m_CustomAction.duration)) End(true);
}

void CustomActionManager::WhenDisabled() {
    if (m_ActionActive) End(false);
}

void CustomActionManager::End(bool complete) {
    m_ActionActive = false;  // first: what is called may start the next one
    if (auto* pause = GetModule<PlayerPauseHandler>()) pause->UnregisterLocker(this);
    core::OpenScreens::Close(this);
    const CustomActionParams action = std::move(m_CustomAction);
    onActionEnd.Raise();
    if (const auto& callback = complete ? action.OnCompleteCallbacks : action.OnCanceledCallbacks) callback();
}

}  // namespace player
