#pragma once

#include "engine/graphics/Model.h"
#include "survival/camp/Campfire.h"
#include "survival/camp/FireEffects.h"

namespace survival {

/// Beside a Campfire: its flames, its wood, which turns to charcoal, and what lies on its grill.
class CampfireEffects : public engine::Component, public core::ISaveableComponent {
public:
    SaveList SaveMembers() override { return {m_Wood->Object().IsActive()}; }
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenCreated() override;
    void EachFrame() override;

private:
    void Start();
    void Stop();
    void AddFuel();
    void ShowCharcoal();
    void ShowBurnedAmount(float share);
    void ShowFood();

    engine::Ref<engine::Model> m_Wood;  // none before the first fire
    engine::Ref<FireEffects> m_Fire;
    std::vector<engine::Ref<engine::Model>> m_CookingPlaces;
    float m_MinFireVolume = 0.5f, m_MinLightIntensity = 0.5f;
    engine::SoundClip m_FuelAddAudio, m_FireExtinguishedAudio;
    float m_WoodBurnDuration = 60;  // seconds

    double m_LastFuelAddTime = 0;
    float burned = 0;  // as shown

    BOOST_DESCRIBE_CLASS(CampfireEffects, (engine::Component), (), (),
                         (m_Wood, m_Fire, m_CookingPlaces, m_MinFireVolume, m_MinLightIntensity, m_FuelAddAudio,
                          m_FireExtinguishedAudio, m_WoodBurnDuration))
};

}  // namespace survival
