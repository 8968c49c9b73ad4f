#include "survival/camp/CampfireEffects.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(CampfireEffects)

void CampfireEffects::WhenCreated() {
    auto& fire = Need<Campfire>();
    fire.onFireStarted.AddWhileEnabled(this, &CampfireEffects::Start);
    fire.onFireStopped.AddWhileEnabled(this, &CampfireEffects::Stop);
    fire.onFuelAdded.AddWhileEnabled(this, &CampfireEffects::AddFuel);
}

void CampfireEffects::Start() {
    m_LastFuelAddTime = Time::now;
    m_Wood->Object().SetActive(true);
    m_Wood->OwnMaterial("embers").SetGlow(0.9f);
    ShowBurnedAmount(0);
    m_Fire->Burn(true);
}

void CampfireEffects::Stop() {
    m_Fire->Burn(false);
    ShowCharcoal();
    Sound::PlayAt(m_FireExtinguishedAudio, GetTransform().Position());
}

/// A fire that burns has its wood already.
void CampfireEffects::LoadMembers(const SaveList& members) {
    bool hasWood = false;
    members.Read(hasWood);
    if (!hasWood || Need<Campfire>().FireActive()) return;
    m_Wood->Object().SetActive(true);
    ShowCharcoal();
}

void CampfireEffects::AddFuel() {
    m_LastFuelAddTime = Time::now;
    Sound::PlayAt(m_FuelAddAudio, GetTransform().Position());
}

void CampfireEffects::ShowCharcoal() {
    m_Wood->OwnMaterial("embers").SetGlow(0);
    ShowBurnedAmount(1);
}

void CampfireEffects::ShowBurnedAmount(float share) {
    burned = share;
    m_Wood->SetColor(Lerp(Color::Hex(0xFFFFFF), Color::Hex(0x6B5B57), share));
}

void CampfireEffects::EachFrame() {
    ShowFood();
    const auto& fire = Need<Campfire>();
    if (!fire.FireActive()) return;
    m_Fire->volume = std::max(fire.TemperatureStrength(), m_MinFireVolume);
    m_Fire->intensity = std::max(fire.TemperatureStrength(), m_MinLightIntensity);
    const float share = Clamp01(static_cast<float>(Time::now - m_LastFuelAddTime) / m_WoodBurnDuration);
    if (std::abs(share - burned) > 0.03f) ShowBurnedAmount(share);
}

void CampfireEffects::ShowFood() {
    const auto& slots = Need<Campfire>().Contents()->Slots();
    for (std::size_t i = 0; i < std::min(slots.size(), m_CookingPlaces.size()); ++i) {
        Model& place = *m_CookingPlaces[i];
        place.Object().SetActive(slots[i].HasItem());
        constexpr std::string_view picturesOfShapes = "shape:";
        const std::string shape =
            slots[i].HasItem() ? slots[i].GetItem()->Info().m_Icon.substr(picturesOfShapes.size()) : "";
        if (slots[i].HasItem() && place.Shape() != shape) place.SetShape(shape);
    }
}

}  // namespace survival
