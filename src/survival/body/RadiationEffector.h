#pragma once

#include "engine/physics/physics.h"
#include "engine/text/Texts.h"
#include "survival/body/CharacterVitalModule.h"
#include "survival/items/ItemDatabase.h"

namespace survival {

/// What a body has taken of radiation. The only need that changes with time, as its depletion says: with the values of
/// the base it kills within a minute, so give it others before a character carries it.
class RadiationManager : public CharacterVitalModule {
public:
    engine::Event<float> onRadiationChanged, onMaxRadiationChanged;

    float Radiation() const { return value; }
    float MaxRadiation() const { return maximum; }
    bool HasMaxRadiation() const { return IsFull(); }
    void SetRadiation(float to) { Set(to, onRadiationChanged); }
    void SetMaxRadiation(float to) { SetMaximum(to, onMaxRadiationChanged, onRadiationChanged); }

protected:
    void EachFrame() override;

private:
    BOOST_DESCRIBE_CLASS(RadiationManager, (CharacterVitalModule), (SetRadiation), (), ())
};

/// A place that radiates, or cleans: fully at its middle, not at all at its rim. Needs a SphereCollider as trigger.
class RadiationEffector : public engine::Component {
public:
    float RadiusMod = 1, RadiationMod = 1;

protected:
    void WhenTriggerEntered(engine::Collider& collider) override;
    void WhenTriggerStayed(engine::Collider& collider) override;

private:
    /// Of whoever the collider belongs to, unless they are protected.
    RadiationManager* BodyOf(const engine::Collider& collider) const;

    enum StatChangeType { IncreaseStat, DecreaseStat };

    StatChangeType m_StatChangeType = IncreaseStat;
    float m_RadiationStrength = 1;    // a second
    float m_RadiationRadius = 1;      // metres
    ItemReference m_ProtectedBy = 0;  // whoever wears this doesn't mind

    engine::TextEntry m_Warning;  // for those who come near

    BOOST_DESCRIBE_NESTED_ENUM(StatChangeType, IncreaseStat, DecreaseStat)
    BOOST_DESCRIBE_CLASS(RadiationEffector, (engine::Component), (RadiusMod, RadiationMod), (),
                         (m_StatChangeType, m_RadiationStrength, m_RadiationRadius, m_ProtectedBy, m_Warning))
};

}  // namespace survival
