#include "world/sound/Surroundings.h"

#include "engine/data/describe.h"
#include "engine/graphics/Light.h"
#include "engine/time/Time.h"
#include "player/Player.h"
#include "ui/KordavelRunner.h"

#include <cmath>

namespace world {

using namespace engine;

REGISTER_COMPONENT(Surroundings)

namespace {

constexpr float width = 0.7f;              // of a bed, to both sides
constexpr float throughWindow = 0.25f;     // of the street's volume
constexpr float open = 16000, wall = 600;  // Hz that come through
constexpr float doorway = 0.5f;            // seconds to get used to another place

}  // namespace

void Surroundings::Bed::Set(float volume, float lowPass) const {
    for (const Ref<AudioSource>& side : sides) {
        side->volume = volume;
        side->lowPass = lowPass;
    }
}

AudioSource& Surroundings::AddSource(const SoundClip& clip, float pan, bool loop) {
    auto& source = World::Get().CreateInactive(clip.name, &GetTransform()).AddComponent<AudioSource>();
    source.clip = clip;
    source.group = "Beds";
    source.inWorld = false;
    source.pan = pan;
    source.loop = loop;
    source.volume = 0;
    source.Object().SetActive(true);
    return source;
}

Surroundings::Bed Surroundings::MakeBed(const SoundClip& clip) {
    const Bed bed{{&AddSource(clip, -width, true), &AddSource(clip, width, true)}};
    for (const Ref<AudioSource>& side : bed.sides) side->Play();
    bed.sides[1]->SetPosition(clip.Length() / 2);
    return bed;
}

void Surroundings::WhenCreated() {
    day = MakeBed(streetByDay);
    night = MakeBed(streetAtNight);
    people = MakeBed(passersBy);
    room = MakeBed(indoors);
    for (const PassingSound& sound : passingSounds)
        passing.push_back({&AddSource(sound.clip, 0, false), Time::now + Between(sound.every.x, sound.every.y)});
}

void Surroundings::EachFrame() {
    const player::Player* player = player::Player::LocalPlayer();
    if (!player) return;
    const bool isInside = Room::At(player->GetTransform().Position() + up);
    inside = MoveTowards(inside, isInside ? 1.0f : 0.0f, Time::delta / doorway);
    const Daylight* daylight = Daylight::Current();
    const float evening = daylight ? daylight->Evening() : 0;
    const ui::KordavelRunner* settings = ui::KordavelRunner::Instance();
    const float setting = settings ? settings->appliedSettings.ambientVolume : 1;

    const float street = setting * (1 + (throughWindow - 1) * inside);
    const float lowPass = inside > 0 ? open * std::pow(wall / open, inside) : 0;
    day.Set(street * (1 - evening), lowPass);
    night.Set(street * evening, lowPass);
    people.Set(street * peopleVolume, lowPass);
    room.Set(setting * inside, 0);
    for (std::size_t i = 0; i < passing.size(); ++i) {
        const bool sleeps = passingSounds[i].onlyByDay && evening > 0.5f;
        Pass(passingSounds[i], passing[i], sleeps ? 0 : street, lowPass);
    }
}

void Surroundings::Pass(const PassingSound& sound, Passing& now, float volume, float lowPass) {
    AudioSource& source = *now.source;
    source.volume = volume;
    source.lowPass = lowPass;
    if (source.IsPlaying() && sound.passesBy) source.pan = now.from * (1 - 2 * source.Position() / sound.clip.Length());
    if (!Time::Reached(now.nextTime)) return;
    now.nextTime = Time::now + Between(sound.every.x, sound.every.y);
    if (volume == 0) return;
    now.from = sound.passesBy ? (dice() % 2 ? 0.9f : -0.9f) : Between(-0.9f, 0.9f);
    source.pan = now.from;
    source.Play();
}

}  // namespace world
