#pragma once

#include "survival/characterModules.h"
#include "world/AudioPlayer.h"

namespace survival {

/// Base of everything that is held in the hands: at the root of its own template, together with what follows it, such
/// as core::WGTWieldableEventsListener. WieldablesController creates it, shows it and puts it away.
class Wieldable : public engine::Component, public IWieldable, public IWeightHandler {
public:
    player::Character* Character() const override;
    void SetWielder(player::Character* character) { m_Character = character; }
    float HolsterDuration() const { return m_Holstering.Duration; }
    float TotalWeight() const override { return m_BaseWeight; }
    /// Neither being taken up nor put away.
    bool IsReady() const;

    virtual void OnEquip();
    virtual void OnHolster(float holsterSpeed);

private:
    struct VisibilityChangeSettings {
        float Duration = 0.5f;  // seconds
        std::vector<world::StandardSound> Sounds;
        BOOST_DESCRIBE_CLASS(VisibilityChangeSettings, (), (Duration, Sounds), (), ())
    };
    void Announce(const char* event);

    float m_BaseWeight = 0;  // kilograms
    VisibilityChangeSettings m_Equipping, m_Holstering;

    engine::Ref<player::Character> m_Character;
    double LastEquipOrHolsterTime = -1000;

    BOOST_DESCRIBE_CLASS(Wieldable, (engine::Component), (), (), (m_BaseWeight, m_Equipping, m_Holstering))
};

}  // namespace survival
