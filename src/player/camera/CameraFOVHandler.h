#pragma once

#include "engine/graphics/Camera.h"
#include "engine/input/InputAction.h"
#include "player/Character.h"

namespace player {

/// How wide the player sees: a base value, closer while the zoom button is held. What is held in the hands is drawn by
/// a camera of its own, with an angle of its own.
class CameraFOVHandler : public CharacterBehaviour {
public:
    engine::VirtualCamera* VirtualCamera() const { return m_VirtualCamera; }
    engine::Camera* OverlayCamera() const { return m_OverlayCamera; }
    float BaseWorldFOV() const { return m_BaseWorldFOV; }
    float BaseOverlayFOV() const { return m_BaseOverlayFOV; }

    /// The view goes there, and comes back to there after a zoom. Degrees from top to bottom.
    void SetCustomWorldFOV(float fov) { m_BaseWorldFOV = fov; }
    /// For whoever aims or is thrown back: as wide as usual times `modifier`, until it is cleared. `setSpeed`: see
    /// engine::Share.
    void SetWorldFOVModifier(float modifier, float setSpeed);
    void ClearWorldFOVModifier(bool instantly = false);
    /// `setSpeed`: see engine::Share; 0 is at once.
    void SetCustomOverlayFOV(float fovMultiplier, float setSpeed);
    void ClearCustomOverlayFOV(bool instantly);
    /// Off while the box-opening camera has the view.
    void SetBoxOpeningCamera(bool boxOpen);

protected:
    void OnInitialized() override;
    void EachFrame() override;

private:
    static constexpr float usualSpeed = 3;
    bool IsZooming() const;

    engine::Ref<engine::InputAction> zoomInput;
    float rightMouseClickFov = 32, rightMouseClickFovSpeedValue = 12;  // while zooming
    engine::Ref<engine::VirtualCamera> m_VirtualCamera;
    engine::Ref<engine::Camera> m_OverlayCamera;  // none: the hands are drawn with the world
    float m_BaseWorldFOV = 60, m_BaseOverlayFOV = 50;
    float overlayMultiplier = 1, overlaySpeed = 30;
    float worldMultiplier = 1, worldSpeed = usualSpeed;

    BOOST_DESCRIBE_CLASS(CameraFOVHandler, (CharacterBehaviour), (SetCustomWorldFOV, SetBoxOpeningCamera), (),
                         (zoomInput, rightMouseClickFov, rightMouseClickFovSpeedValue, m_VirtualCamera, m_OverlayCamera,
                          m_BaseWorldFOV, m_BaseOverlayFOV))
};

}  // namespace player
