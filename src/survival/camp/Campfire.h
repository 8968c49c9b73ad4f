#pragma once

#include "core/saves/ISaveableComponent.h"
#include "survival/items/StationUI.h"
#include "world/day/TemperatureEffector.h"

namespace survival {

/// A fire that burns as long as it gets fuel, warms whoever is near, and cooks what lies on it.
class Campfire : public player::Interactable, public IExternalContainer, public core::ISaveableComponent {
public:
    engine::Event<> onFireStarted, onFireStopped;
    engine::Event<float> onFuelAdded;  // with the seconds that it burns

    ItemContainer* Contents() override;

    bool FireActive() const { return m_FireIsActive; }
    float FireDurationRealtime() const { return m_FireDurationRealtime; }  // seconds of burning left
    float TemperatureStrength() const;                                     // 0..1; the more fuel, the hotter
    // As texts, in the time of the game: "2h 10m", "36".
    std::string Duration() const;
    std::string Heat() const;

    /// Fuel is given in seconds. Beyond a certain amount, more has no effect.
    void StartFire(float fuelDuration);
    void AddFuel(float fuelDuration);  // doesn't light it
    void StopFire();

    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenStarted() override;
    void EachFrame() override;

private:
    void SetFireActive(bool on);
    void SetDuration(float seconds);
    void Cook();
    void Describe();

    int m_CookingSpots = 3;
    float m_FuelDurationMod = 1;
    ItemPropertyReference m_CookedAmountProperty = 6, m_CookedOutputProperty = 7;
    float m_ItemCookDuration = 10;  // seconds for each piece of a stack
    engine::Ref<world::TemperatureEffector> m_TemperatureEffector;
    float m_MaxTemperatureAchieveTime = 500;  // seconds of burning left: no more than these, and it is hottest then
    float m_MaxFireRadius = 5;                // metres
    int m_MaxProximityTemperature = 50;       // degrees

    std::unique_ptr<ItemContainer> m_ItemContainer;  // made when it is first asked for
    bool m_FireIsActive = false;
    float m_FireDurationRealtime = 0;
    std::string described;  // what the description says, so that it is written only when that changes

    BOOST_DESCRIBE_CLASS(Campfire, (player::Interactable), (onFireStarted, onFireStopped, StartFire, AddFuel, StopFire),
                         (),
                         (m_CookingSpots, m_FuelDurationMod, m_CookedAmountProperty, m_CookedOutputProperty,
                          m_ItemCookDuration, m_TemperatureEffector, m_MaxTemperatureAchieveTime, m_MaxFireRadius,
                          m_MaxProximityTemperature))
};

}  // namespace survival
