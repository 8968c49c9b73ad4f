#include "engine/graphics/Light.h"

#include "engine/data/describe.h"
#include "engine/object/Transform.h"

#include <algorithm>

namespace engine {

REGISTER_ASSET(LightSetting)
REGISTER_COMPONENT(Daylight)
REGISTER_COMPONENT(Room)
REGISTER_COMPONENT(LampLight)
REGISTER_COMPONENT(MovingLight)

namespace {

/// The active components of a kind, as they were switched on.
template <class T>
std::vector<T*>& Active() {
    static std::vector<T*> active;
    return active;
}

}  // namespace

LightOfDay Blend(const LightOfDay& from, const LightOfDay& to, float share) {
    LightOfDay out = from;
    boost::mp11::mp_for_each<boost::describe::describe_members<LightOfDay, boost::describe::mod_public>>(
        [&](auto d) { out.*d.pointer = from.*d.pointer + (to.*d.pointer - from.*d.pointer) * share; });
    return out;
}

void Daylight::WhenEnabled() { Active<Daylight>().push_back(this); }
void Daylight::WhenDisabled() { std::erase(Active<Daylight>(), this); }
Daylight* Daylight::Current() { return Active<Daylight>().empty() ? nullptr : Active<Daylight>().back(); }

LightOfDay Daylight::Now(float inside, const LightSetting* ofRoom, bool hasOpenings) {
    const Daylight* current = Current();
    if (!current) return ofRoom ? LightOfDay(*ofRoom) : LightOfDay();
    const auto setting = [](const LightSetting* wanted) { return wanted ? LightOfDay(*wanted) : LightOfDay(); };
    const LightOfDay indoors = setting(ofRoom ? ofRoom : current->indoors.Get());
    const LightOfDay byDay = Blend(setting(current->outside), indoors, inside);
    if (current->evening <= 0) return byDay;
    LightOfDay dark = setting(current->atNight);
    if (current->lateAtNight) dark = Blend(dark, *current->lateAtNight, current->night);
    const Vec3 dusk = dark.day;  // is seen through the windows, too
    if (current->indoorsAtNight) dark = Blend(dark, *current->indoorsAtNight, inside);
    dark.day = dusk;
    LightOfDay now = Blend(byDay, dark, current->evening);
    // The sun turns golden and fades in the first half of dusk: moving it would cost a new shadow map in every frame.
    constexpr Vec3 golden{1.15f, 0.62f, 0.3f};
    const float sinking = Clamp01(current->evening * 2);
    now.sun = byDay.sun * glm::mix(Vec3(1), golden, sinking) * (1 - sinking * sinking);
    if (!ofRoom) return now;
    // A room with light of its own has it at any hour, but what its door and windows show is the evening.
    LightOfDay room = Blend(now, *ofRoom, inside);
    if (!hasOpenings) return room;
    room.sun = now.sun;
    room.day = now.day;
    room.fog = now.fog;
    room.night = std::max(room.night, now.night);
    return room;
}

Bounds Room::GetBounds() const {
    return Bounds{center - size * 0.5f, center + size * 0.5f}.Transformed(GetTransform().ToWorld());
}

std::vector<Bounds> Room::Openings() const {
    std::vector<Bounds> all;
    for (const Opening& o : openings)
        if (!o.closedBy || !o.closedBy->IsActive())
            all.push_back(
                Bounds{o.center - o.size * 0.5f, o.center + o.size * 0.5f}.Transformed(GetTransform().ToWorld()));
    return all;
}

const std::vector<Room*>& Room::All() { return Active<Room>(); }
Room* Room::At(Vec3 point) {
    for (Room* room : All())
        if (room->GetBounds().Contains(point)) return room;
    return nullptr;
}
void Room::WhenEnabled() {
    Active<Room>().push_back(this);
    changes++;
}
void Room::WhenDisabled() {
    std::erase(Active<Room>(), this);
    changes++;
}

const std::vector<LampLight*>& LampLight::All() { return Active<LampLight>(); }
void LampLight::WhenEnabled() {
    Active<LampLight>().push_back(this);
    changes++;
}
void LampLight::WhenDisabled() {
    std::erase(Active<LampLight>(), this);
    changes++;
}

const std::vector<MovingLight*>& MovingLight::All() { return Active<MovingLight>(); }
void MovingLight::WhenEnabled() { Active<MovingLight>().push_back(this); }
void MovingLight::WhenDisabled() { std::erase(Active<MovingLight>(), this); }

}  // namespace engine
