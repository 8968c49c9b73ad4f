#pragma once

#include "collection/opening/SpecialCarOpenUI.h"
#include "core/Singletons.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/ScreenEffects.h"

namespace collection {

/// The stage on which boxes are opened, and the eye that looks at it.
class PlayerCamChange : public core::pinnacrest::Singleton<PlayerCamChange> {
public:
    engine::Ref<engine::Camera> supriseBoxOpenCamera;
    engine::Ref<engine::Transform> trashPoint;       // where a box rests before the eyes
    engine::Ref<engine::Transform> tennisBallPoint;  // holds the places of the cards
    engine::Ref<SpecialCarOpenUI> specialBoxOpenUI;

    void PrepareBoxCamera();  // a frame before
    void OpenBoxCamera();
    void BackBoxCamera();
    /// Puts `copy` where the player sees `original` in the world.
    void PutBefore(engine::Transform& copy, const engine::Transform& original) const;
    /// The picture shivers for half a second.
    void StartCameraEffect();

private:
    engine::Ref<engine::ScreenEffects> postProcessVolume;

    BOOST_DESCRIBE_CLASS(PlayerCamChange, (engine::Component),
                         (supriseBoxOpenCamera, trashPoint, tennisBallPoint, specialBoxOpenUI), (), (postProcessVolume))
};

}  // namespace collection
