#pragma once

#include "engine/data/Template.h"
#include "engine/physics/physics.h"
#include "engine/sound/SoundClip.h"
#include "engine/time/Routine.h"
#include "player/Character.h"

namespace player {

/// How one kind of thing is thrown away.
struct ObjectDropSettings {
    engine::Vec3 PositionOffset{0, 0, 0.5f};  // metres, from the drop point and turned with it
    engine::Vec3 RotationOffset{0};           // degrees
    float RotationRandomness = 0;             // 0..1
    float DropSpeed = 0;                      // along the view
    float CharacterVelocityFactor = 0;        // share of the character's own speed that it takes along
    float DropAngularFactor = 0;
    engine::SoundClip DropAudio;
};
BOOST_DESCRIBE_STRUCT(ObjectDropSettings, (),
                      (PositionOffset, RotationOffset, RotationRandomness, DropSpeed, CharacterVelocityFactor,
                       DropAngularFactor, DropAudio))

/// Puts a thing in front of the character and throws it; lays it down at their side when something is in the way.
class ObjectDropHandler : public CharacterBehaviour {
public:
    /// `dropHeightMod` lowers the place for those who crouch.
    engine::SceneObject& DropObject(const ObjectDropSettings& settings, const engine::SceneObject& objectToDrop,
                                    float dropHeightMod = 1);

protected:
    /// For DropObject, by how the character stands now.
    float DropHeight() const;

    bool Sticks(const engine::SceneObject& thing) const;
    static engine::Routine LetThrough(engine::Ref<engine::Collider> thing, engine::Ref<engine::Collider> character);

    engine::LayerMask m_DropObstacleMask;
    engine::Ref<engine::Transform> m_DropTransform;  // the drop point
    engine::ForceMode m_DropForceMode = engine::ForceMode::Impulse;

    BOOST_DESCRIBE_CLASS(ObjectDropHandler, (CharacterBehaviour), (),
                         (m_DropObstacleMask, m_DropTransform, m_DropForceMode), ())
};

}  // namespace player
