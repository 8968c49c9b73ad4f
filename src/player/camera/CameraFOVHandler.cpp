#include "player/camera/CameraFOVHandler.h"

#include "engine/data/describe.h"
#include "engine/time/Smooth.h"
#include "player/InteractionHandler.h"
#include "player/PlayerPauseHandler.h"
#include "player/characterModules.h"

namespace player {

using namespace engine;

REGISTER_COMPONENT(CameraFOVHandler)

void CameraFOVHandler::OnInitialized() {
    if (m_VirtualCamera) m_VirtualCamera->fieldOfView = m_BaseWorldFOV;
    if (m_OverlayCamera) m_OverlayCamera->fieldOfView = m_BaseOverlayFOV;
}

bool CameraFOVHandler::IsZooming() const {
    if (!zoomInput || !zoomInput->IsPressed()) return false;
    if (const auto* pause = GetModule<PlayerPauseHandler>(); pause && pause->StopPauseHandler) return false;
    // The same key may aim what is held, or use what the player looks at.
    const auto* held = GetModule<IWieldablesController>();
    if (held && held->ActiveWieldable() && held->ActiveWieldable()->GetComponent<IAimHandler>()) return false;
    const auto* hands = GetModule<InteractionHandler>();
    const Interactable* thing = hands ? hands->Hovered() : nullptr;
    return !thing || std::none_of(thing->buttons.begin(), thing->buttons.end(), [&](const InteractButton& button) {
        return button.has && button.key == zoomInput->MainKey();
    });
}

void CameraFOVHandler::EachFrame() {
    if (!IsInitialized() || !m_VirtualCamera) return;
    float& world = m_VirtualCamera->fieldOfView;
    world = Lerp(world, m_BaseWorldFOV * worldMultiplier, Share(worldSpeed));
    if (IsZooming()) world = Lerp(world, rightMouseClickFov, Share(rightMouseClickFovSpeedValue));
    else if (m_OverlayCamera)
        m_OverlayCamera->fieldOfView =
            Lerp(m_OverlayCamera->fieldOfView, m_BaseOverlayFOV * overlayMultiplier, Share(overlaySpeed));
}

void CameraFOVHandler::SetWorldFOVModifier(float modifier, float setSpeed) {
    worldMultiplier = modifier;
    worldSpeed = setSpeed;
}

void CameraFOVHandler::ClearWorldFOVModifier(bool instantly) {
    SetWorldFOVModifier(1, std::max(worldSpeed, usualSpeed));
    if (instantly && m_VirtualCamera) m_VirtualCamera->fieldOfView = m_BaseWorldFOV;
}

void CameraFOVHandler::SetCustomOverlayFOV(float fovMultiplier, float setSpeed) {
    overlayMultiplier = fovMultiplier;
    overlaySpeed = setSpeed;
    if (setSpeed == 0 && m_OverlayCamera) m_OverlayCamera->fieldOfView = m_BaseOverlayFOV * fovMultiplier;
}

void CameraFOVHandler::ClearCustomOverlayFOV(bool instantly) { SetCustomOverlayFOV(1, instantly ? 0.0f : 30.0f); }

void CameraFOVHandler::SetBoxOpeningCamera(bool boxOpen) {
    if (m_VirtualCamera) m_VirtualCamera->SetEnabled(!boxOpen);
}

}  // namespace player
