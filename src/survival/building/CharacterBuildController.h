#pragma once

#include "player/camera/CameraShakeHandler.h"
#include "player/characterModules.h"
#include "survival/building/StructureManager.h"

namespace survival {

/// Lets a character build outdoors: what was chosen follows the view, or joins the building that is looked at, and is
/// planned there. Parts of a building go on with the next one, single things end it.
class CharacterBuildController : public player::CharacterBehaviour, public player::IBuildingController {
public:
    engine::Event<Buildable*> onObjectChanged;  // what is shown now; null: none any more

    Buildable* CurrentPlaceable() const { return m_Placeable; }  // null while nothing is built

    /// `pattern` is the one of the catalogue.
    void StartBuilding(const Buildable& pattern);
    void EndBuilding() override;
    void SelectNextPlaceable(bool next) override;
    void RotateObject(float notches) override;
    void PlaceObject() override;

protected:
    void OnInitialized() override;
    void WhenDisabled() override { EndBuilding(); }

private:
    void SetPlaceable(const Buildable* pattern);
    void Follow();
    std::optional<Socket::Pose> FindSocket();
    void FollowView();
    bool IsPlacementAllowed() const;
    void Plan();

    float m_ViewAngleThreshold = 35;  // degrees that a socket may lie beside the view
    float m_RotationSpeed = 45;       // degrees a notch
    float m_BuildRange = 4;           // metres to where a thing is put down
    float m_SocketRange = 7;          // metres to what it may join
    engine::LayerMask m_BuildableMask, m_FreePlacementMask, m_OverlapCheckMask;  // parts, ground, what is in the way
    engine::SoundClip m_RotateSound, m_InvalidPlaceSound;
    player::ShakeSettings m_CameraShake;

    engine::Ref<Buildable> m_Placeable;
    engine::Ref<const Buildable> m_PlaceablePrefab;
    engine::Ref<StructureManager> joined;     // the building that it would be a part of
    engine::Ref<engine::Collider> m_Surface;  // what it would stand on
    float m_RotationOffset = 0;               // degrees; the next thing begins with it
    bool m_PlacementAllowed = false;
    double m_NextTimeCanPlace = 0;

    BOOST_DESCRIBE_CLASS(CharacterBuildController, (player::CharacterBehaviour), (), (),
                         (m_ViewAngleThreshold, m_RotationSpeed, m_BuildRange, m_SocketRange, m_BuildableMask,
                          m_FreePlacementMask, m_OverlapCheckMask, m_RotateSound, m_InvalidPlaceSound, m_CameraShake))
};

}  // namespace survival
