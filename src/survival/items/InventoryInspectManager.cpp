#include "survival/items/InventoryInspectManager.h"

#include "core/GAFerrow.h"
#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/time/Time.h"
#include "player/PlayerPauseHandler.h"

namespace survival {

using engine::Time;

REGISTER_COMPONENT(InventoryInspectManager)

bool InventoryInspectManager::TryInspect(InventoryInspectState inspectState, IExternalContainer* container) {
    auto* pause = GetModule<player::PlayerPauseHandler>();
    if (!pause || pause->StopPauseHandler || core::OpenScreens::Any() || !onInspectStarted.HasListeners() ||
        inspectState == m_InspectState || !Time::Reached(m_NextAllowedToggleTime))
        return false;
    m_InspectState = inspectState;
    m_ExternalContainer = container;
    m_NextAllowedToggleTime = Time::now + m_ToggleThreshold;
    core::OpenScreens::Open(this, {.mode = {}, .cursor = {}, .back = [this] { TryStopInspecting(true); }});
    pause->RegisterLocker(
        this, {.UnlockCursor = true, .BlurBackground = true, .BlurForeground = true, .EnableColorTweaks = true});
    onInspectStarted.Raise(inspectState);
    core::GAFerrow::SendEvent("InventoryOpen");
    return true;
}

bool InventoryInspectManager::TryStopInspecting(bool force) {
    if (!IsInspecting() || (!force && !Time::Reached(m_NextAllowedToggleTime))) return false;
    m_InspectState = InventoryInspectState::None;
    m_ExternalContainer = nullptr;
    m_NextAllowedToggleTime = Time::now + m_ToggleThreshold;
    if (auto* pause = GetModule<player::PlayerPauseHandler>()) pause->UnregisterLocker(this);
    core::OpenScreens::Close(this);
    onInspectEnded.Raise();
    return true;
}

}  // namespace survival
