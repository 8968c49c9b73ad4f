#pragma once

#include "survival/hands/Wieldable.h"

namespace survival {

/// Turns the rose of a compass in the hands to the north, which is the world's +z. One that is broken stands still.
class FPCompassModule : public engine::Component {
protected:
    void WhenCreated() override { m_Wieldable = GetComponentInParent<Wieldable>(true); }
    void LateFrame() override;

private:
    engine::Ref<engine::Transform> m_CompassRose;
    engine::Vec3 m_CompassRoseRotationAxis = engine::up;
    float m_RotationSpeed = 3;  // see engine::Share

    engine::Ref<Wieldable> m_Wieldable;
    float m_Angle = 0;  // degrees

    BOOST_DESCRIBE_CLASS(FPCompassModule, (engine::Component), (), (),
                         (m_CompassRose, m_CompassRoseRotationAxis, m_RotationSpeed))
};

/// Wears a thing out while it is in the hands, once a second: the battery of a torch.
class WieldableDurabilityDepleter : public engine::Component {
public:
    engine::Event<> m_OnDurabilityDepleted, m_OnDurabilityRestored;

    /// For things that can be switched off. Taking it up and putting it away do the same.
    void SetDepleting(bool on) { m_DepleteDurability = on; }

protected:
    void WhenCreated() override;
    void EachFrame() override;

private:
    float m_DurabilityPerSecond = 1;
    std::vector<world::StandardSound> m_DurabilityDepletedSound;

    engine::Ref<Wieldable> m_Wieldable;
    bool m_DepleteDurability = false;
    float sinceLast = 0;  // seconds
    bool m_DurabilityDepleted = false;

    BOOST_DESCRIBE_CLASS(WieldableDurabilityDepleter, (engine::Component),
                         (m_OnDurabilityDepleted, m_OnDurabilityRestored, SetDepleting), (),
                         (m_DurabilityPerSecond, m_DurabilityDepletedSound))
};

}  // namespace survival
