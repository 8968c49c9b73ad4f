#pragma once

#include "engine/data/Template.h"
#include "player/Character.h"

namespace survival {

/// Puts something into the world at its own place when a thing in the hands is used, such as a flash at the muzzle.
/// That goes by itself after a while.
class WieldableObjectSpawnEffect : public engine::Component {
public:
    engine::Event<> m_OnSpawn;

    void DoEffect(player::ICharacter& character);

protected:
    void LateFrame() override;  // when the hands have their place
    /// Null when there is nowhere to take it from.
    virtual engine::SceneObject* Spawn();

    engine::Ref<player::ICharacter> m_Character;  // who asked for it last

private:
    enum class RootFollowMode { OnSpawn, Continuously };  // it stays behind, or goes along with this object
    enum class RotationMode { Local, View, Random };      // turned as this object, as the view, or anyhow

    engine::Ref<engine::Template> m_Prefab;
    float m_SpawnDelay = 0;  // seconds from the wish to the deed
    RootFollowMode m_RootFollowMode = RootFollowMode::OnSpawn;
    RotationMode m_RotationMode = RotationMode::View;
    float m_RecycleDelay = 2;  // seconds that it is there
    int m_MinPoolSize = 2, m_MaxPoolSize = 6;

    std::vector<double> m_EffectsToSpawn;  // when each is due

    BOOST_DESCRIBE_NESTED_ENUM(RootFollowMode, OnSpawn, Continuously)
    BOOST_DESCRIBE_NESTED_ENUM(RotationMode, Local, View, Random)
    BOOST_DESCRIBE_CLASS(WieldableObjectSpawnEffect, (engine::Component), (m_OnSpawn), (),
                         (m_Prefab, m_SpawnDelay, m_RootFollowMode, m_RotationMode, m_RecycleDelay, m_MinPoolSize,
                          m_MaxPoolSize))
};

/// Throws it off besides, spinning: an empty case, an empty magazine.
class WieldableRigidbodyEffect : public WieldableObjectSpawnEffect {
protected:
    engine::SceneObject* Spawn() override;

private:
    enum class VelocityAlignment { Local, View };  // it flies forward from this object, or along the view

    VelocityAlignment m_VelocityAlignment = VelocityAlignment::Local;
    float m_Speed = 2;  // metres a second
    engine::Vec3 m_VelocityJitter{0.2f};
    float m_Spin = 0.3f;  // radians a second about each axis

    BOOST_DESCRIBE_NESTED_ENUM(VelocityAlignment, Local, View)
    BOOST_DESCRIBE_CLASS(WieldableRigidbodyEffect, (WieldableObjectSpawnEffect), (), (),
                         (m_VelocityAlignment, m_Speed, m_VelocityJitter, m_Spin))
};

}  // namespace survival
