/*
 * Runs the value behind hunger, thirst and energy: its start, its loss overnight, its change per
 * frame and what that does to health. Changes through Set and SetMaximum raise events, while
 * PassNight and DepleteStat write the value silently.
 */
#include "survival/body/CharacterVitalModule.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/time/Time.h"
#include "world/day/WorldManager.h"

#include <algorithm>

namespace survival {

using namespace engine;

REGISTER_COMPONENT(HungerManager)
REGISTER_COMPONENT(ThirstManager)
REGISTER_COMPONENT(EnergyManager)

void CharacterVitalModule::WhenCreated() {
    if (m_LostOverNight > 0)
        world::WorldManager::OnNextDayStarted.AddWhileEnabled(this, &CharacterVitalModule::PassNight);
    maximum = m_InitialMaxValue;
    value = std::clamp(m_InitialValue, 0.0f, maximum);
    m_HealthManager = GetComponent<player::IHealthManager>();
    if (m_HealthManager) return;
    LogError(Object().Path(), ": hunger, thirst and the like need a HealthManager on the same object");
    // DepleteStat uses the health manager without a test, so the component must not run without
    // one.
    SetEnabled(false);
}

// With a maximum of 100 and a loss of 40, 80 becomes 40 and 50 stops at 25, while 10 stays 10: the
// night never lifts a value that is already below the quarter.
void CharacterVitalModule::PassNight() { value = std::max(value - m_LostOverNight, std::min(value, maximum / 4)); }

void CharacterVitalModule::Set(float newValue, Event<float>& changed) {
    newValue = std::clamp(newValue, 0.0f, maximum);
    if (newValue == value) return;
    value = newValue;
    changed.Raise(value);
}

void CharacterVitalModule::SetMaximum(float newMaximum, Event<float>& maximumChanged, Event<float>& changed) {
    newMaximum = std::max(newMaximum, 0.0f);
    if (newMaximum == maximum) return;
    maximum = newMaximum;
    maximumChanged.Raise(maximum);
    // Clamps the value to the new maximum: lowering it from 100 to 60 with a value of 80 announces
    // the maximum 60 first, then the value 60.
    Set(value, changed);
}

bool CharacterVitalModule::IsPast(ValueThresholdType type, float threshold) const {
    return type == BiggerThan ? value > threshold : type == SmallerThan && value < threshold;
}

void CharacterVitalModule::DepleteStat() {
    const float change = Time::delta * m_DepletionSpeed;
    value = std::clamp(value + (m_DepletionType == IncreaseValue ? change : -change), 0.0f, maximum);
    if (IsPast(m_DamageThresholdType, m_DamageValueThreshold)) m_HealthManager->ReceiveDamage(Time::delta * m_Damage);
    if (IsPast(m_HealThresoldType, m_HealValueThreshold)) m_HealthManager->RestoreHealth(Time::delta * m_HealthRestore);
}

}  // namespace survival
