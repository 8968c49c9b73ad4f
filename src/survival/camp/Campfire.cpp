#include "survival/camp/Campfire.h"

#include "engine/data/describe.h"
#include "world/day/WorldManager.h"

#include <cmath>

namespace survival {

using namespace engine;

REGISTER_COMPONENT(Campfire)

void Campfire::WhenStarted() {
    Interactable::WhenStarted();
    if (m_TemperatureEffector) m_TemperatureEffector->SetRadius(m_MaxFireRadius);
    SetDuration(m_FireDurationRealtime);
}

ItemContainer* Campfire::Contents() {
    if (!m_ItemContainer)
        m_ItemContainer = std::make_unique<ItemContainer>(ContainerGenerator{
            .m_Name = "Cooking", .m_MaxWeight = 100, .m_Flag = ItemContainerFlags::External, .m_Size = m_CookingSpots});
    return m_ItemContainer.get();
}

// The fire

float Campfire::TemperatureStrength() const { return m_FireDurationRealtime / m_MaxTemperatureAchieveTime; }

void Campfire::SetFireActive(bool on) {
    if (m_FireIsActive == on) return;
    m_FireIsActive = on;
    (on ? onFireStarted : onFireStopped).Raise();
}

void Campfire::SetDuration(float seconds) {
    m_FireDurationRealtime = std::clamp(seconds, 0.0f, m_MaxTemperatureAchieveTime);
    if (m_TemperatureEffector) m_TemperatureEffector->TemperatureStrength = m_FireIsActive ? TemperatureStrength() : 0;
}

void Campfire::StartFire(float fuelDuration) {
    SetFireActive(true);
    SetDuration(m_FireDurationRealtime + m_FuelDurationMod * fuelDuration);
    Describe();
}

void Campfire::AddFuel(float fuelDuration) {
    SetDuration(m_FireDurationRealtime + m_FuelDurationMod * fuelDuration);
    onFuelAdded.Raise(fuelDuration);
}

void Campfire::StopFire() {
    SetFireActive(false);
    SetDuration(0);
    Describe();
}

void Campfire::EachFrame() {
    if (!m_FireIsActive) return;
    if (m_FireDurationRealtime <= 0) return StopFire();
    SetDuration(m_FireDurationRealtime - Time::delta);
    Cook();
    Describe();
}

void Campfire::Cook() {
    for (ItemSlot& slot : Contents()->Slots()) {
        const std::shared_ptr<Item> item = slot.GetItem();
        ItemProperty* cooked = item ? item->GetProperty(m_CookedAmountProperty) : nullptr;
        if (!cooked) continue;
        const int stack = item->CurrentStackSize();
        cooked->SetFloat(cooked->Float() + Time::delta / (m_ItemCookDuration * static_cast<float>(stack)));
        const ItemProperty* output = item->GetProperty(m_CookedOutputProperty);
        if (cooked->Float() < 1 || !output) continue;
        const ItemInfo& meal = ItemDatabase::GetItemById(output->ItemId());
        if (&meal != &ItemDatabase::NullItem) slot.SetItem(std::make_shared<Item>(meal, stack));
    }
}

// What it says

std::string Campfire::Duration() const {
    const auto* clock = world::WorldManager::Instance();
    const float scale = clock ? clock->GetDayDurationInMinutes() / (24 * 60) : 1;
    std::string text =
        world::GameTime::FromRealTime(m_FireDurationRealtime, scale).GetTimeToStringWithSuffixes(true, true, false);
    return text.empty() ? Texts::Get("General", "Minutes", {{"count", "0"}}) : text.substr(0, text.size() - 1);
}

std::string Campfire::Heat() const {
    return std::to_string(std::lrint(TemperatureStrength() * static_cast<float>(m_MaxProximityTemperature)));
}

void Campfire::Describe() {
    const std::string now = m_FireIsActive ? Duration() + Heat() : "";
    if (now == std::exchange(described, now)) return;
    SetDescriptionText(m_FireIsActive ? Phrase::Entry("Camp/fireState", {{"time", Duration()}, {"heat", Heat()}})
                                      : Phrase());
}

// Saved games

Campfire::SaveList Campfire::SaveMembers() { return {Contents()->Saved(), m_FireDurationRealtime, m_FireIsActive}; }

void Campfire::LoadMembers(const SaveList& members) {
    SaveList contents;
    float duration = 0;
    bool isActive = false;
    members.Read(contents, duration, isActive);
    m_ItemContainer = std::make_unique<ItemContainer>(contents);
    SetFireActive(isActive);
    SetDuration(duration);
    Describe();
}

}  // namespace survival
