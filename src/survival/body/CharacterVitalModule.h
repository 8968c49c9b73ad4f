/*
 * Gives hunger, thirst and energy one common store, value and maximum, with the rules for changing
 * it. The derived classes add only names, their own events and saving: their setters pass the
 * event to raise down to Set or SetMaximum, and their getters read the shared fields. DepleteStat
 * moves the value by one frame and then hurts or heals through the health manager found at
 * creation.
 */
#pragma once

#include "core/saves/ISaveableComponent.h"
#include "player/characterModules.h"

namespace survival {

/// Base of what a body needs: a value from 0 to a maximum, which may run down or up by itself and then hurt or heal.
/// It sits on the object that carries the health.
class CharacterVitalModule : public player::CharacterBehaviour {
protected:
    void WhenCreated() override;

    // The tolerance allows for rounding: 99.995 of 100 is full, 99.9 is not.
    bool IsFull() const { return maximum - value < 0.01f; }
    // The event comes from the caller because each need announces its own. It is raised only if
    // the clamped value differs from the old one.
    void Set(float newValue, engine::Event<float>& changed);
    void SetMaximum(float newMaximum, engine::Event<float>& maximumChanged, engine::Event<float>& changed);
    /// For those that change with time: one frame of it.
    void DepleteStat();

    // The setters keep value between 0 and maximum. Derived classes should write through them, or
    // listeners won't hear of the change.
    float value = 0, maximum = 0;
    engine::Ref<player::IHealthManager> m_HealthManager;

private:
    enum DepletionType { IncreaseValue, DecreaseValue };
    // None switches the effect off, as no value is ever past it.
    enum ValueThresholdType { BiggerThan, SmallerThan, None };
    void PassNight();
    // Both comparisons are strict: at exactly 5 the default damage doesn't begin yet.
    bool IsPast(ValueThresholdType type, float threshold) const;

    // Used at creation only; an initial value above the maximum is cut down to it.
    float m_InitialValue = 100, m_InitialMaxValue = 100;
    DepletionType m_DepletionType = DecreaseValue;
    // Give it as a positive number, since the type above supplies the sign. From 100 the default
    // reaches 5 after about 32 seconds.
    float m_DepletionSpeed = 3;  // a second
    // Where it begins to hurt and to heal, and by how much health a second.
    ValueThresholdType m_DamageThresholdType = SmallerThan, m_HealThresoldType = BiggerThan;
    // With these defaults health falls below 5, rises above 95 and is left alone in between.
    float m_DamageValueThreshold = 5, m_HealValueThreshold = 95;
    float m_Damage = 3, m_HealthRestore = 3;
    // At 0 the module doesn't listen for the next day at all.
    float m_LostOverNight = 0;  // but a quarter is always left

    BOOST_DESCRIBE_NESTED_ENUM(DepletionType, IncreaseValue, DecreaseValue)
    BOOST_DESCRIBE_NESTED_ENUM(ValueThresholdType, BiggerThan, SmallerThan, None)
    BOOST_DESCRIBE_CLASS(CharacterVitalModule, (player::CharacterBehaviour), (), (),
                         (m_InitialValue, m_InitialMaxValue, m_DepletionType, m_DepletionSpeed, m_DamageThresholdType,
                          m_DamageValueThreshold, m_Damage, m_HealThresoldType, m_HealValueThreshold, m_HealthRestore,
                          m_LostOverNight))
};

// With the base's defaults a high number means well fed: the value runs down and hurts when it is
// nearly gone.
class HungerManager : public CharacterVitalModule, public player::IHungerManager, public core::ISaveableComponent {
public:
    float Hunger() const override { return value; }
    float MaxHunger() const override { return maximum; }
    bool HasMaxHunger() const override { return IsFull(); }
    void SetHunger(float to) override { Set(to, onHungerChanged); }
    void SetMaxHunger(float to) override { SetMaximum(to, onMaxHungerChanged, onHungerChanged); }

    SaveList SaveMembers() override { return {value, maximum}; }
    // Loading writes both fields directly, without the clamping or the event of SetHunger. The
    // order must match SaveMembers.
    void LoadMembers(const SaveList& members) override { members.Read(value, maximum); }

private:
    BOOST_DESCRIBE_CLASS(HungerManager, (CharacterVitalModule), (SetHunger), (), ())
};

// Works like HungerManager, but its setters raise the thirst events, so listeners of one need
// don't hear the other.
class ThirstManager : public CharacterVitalModule, public player::IThirstManager, public core::ISaveableComponent {
public:
    float Thirst() const override { return value; }
    float MaxThirst() const override { return maximum; }
    bool HasMaxThirst() const override { return IsFull(); }
    void SetThirst(float to) override { Set(to, onThirstChanged); }
    void SetMaxThirst(float to) override { SetMaximum(to, onMaxThirstChanged, onThirstChanged); }

    SaveList SaveMembers() override { return {value, maximum}; }
    void LoadMembers(const SaveList& members) override { members.Read(value, maximum); }

private:
    BOOST_DESCRIBE_CLASS(ThirstManager, (CharacterVitalModule), (SetThirst), (), ())
};

// Shares the same store and saving, but offers no question for being full.
class EnergyManager : public CharacterVitalModule, public player::IEnergyManager, public core::ISaveableComponent {
public:
    float Energy() const override { return value; }
    float MaxEnergy() const override { return maximum; }
    void SetEnergy(float to) override { Set(to, onEnergyChanged); }
    void SetMaxEnergy(float to) override { SetMaximum(to, onMaxEnergyChanged, onEnergyChanged); }

    SaveList SaveMembers() override { return {value, maximum}; }
    void LoadMembers(const SaveList& members) override { members.Read(value, maximum); }

private:
    BOOST_DESCRIBE_CLASS(EnergyManager, (CharacterVitalModule), (SetEnergy), (), ())
};

}  // namespace survival
