/*
 * Keeps the list of playing sounds and carries each through the frame, with or without a device. A
 * new voice joins the list at level 0; `RunFrame` works out its level from volume, mixer, distance
 * and fades, mutes what exceeds the allowed number, then moves it on through a device channel or
 * by the clock. The order matters, as dropping compares fresh levels and `GoOn` acts on the
 * result. Voices are shared with whoever started them, who can still read `done` after the list
 * has let go.
 */
#include "engine/sound/Voices.h"

#include "engine/base/log.h"
#include "engine/object/Transform.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/MixerRules.h"
#include "engine/sound/SoundBank.h"
#include "engine/sound/Speakers.h"
#include "engine/time/Time.h"

#include <algorithm>
#include <cmath>
#include <random>
#include <unordered_map>

namespace engine {
namespace {

// At or below this level a voice holds no device channel, though its time goes on.
constexpr float inaudible = 0.0005f;

std::vector<std::shared_ptr<Voice>> all;  // the oldest first
std::vector<Ref<AudioListener>> listeners;
std::unordered_map<std::string, int> lastVariant;
// Not the game's own chance: what one hears must not change what happens.
std::minstd_rand chance;

/// Any variant but the one that was played last.
int PickVariant(const std::string& sound) {
    const int count = SoundBank::Variants(sound);
    if (count < 2) return 0;
    // A sound not heard yet counts as if its last variant had just played. With 3 variants that is
    // 2, and the step of 1 or 2 leads to 0 or 1. A step is at least 1 and less than the count, so
    // it can't come full circle to the same variant.
    const auto [last, isNew] = lastVariant.try_emplace(sound, count - 1);
    return last->second = (last->second + 1 + static_cast<int>(chance() % static_cast<unsigned>(count - 1))) % count;
}

// With the default distances of 1.5 and 25, a voice 3 m away has 0.5. The end fade starts at 20 m:
// at 22.5 m it is 0.5, times 1.5 / 22.5, about 0.03.
float AtDistance(float distance, const Placing& p) {
    const float full = std::max(p.fullDistance, 0.01f);
    if (distance >= p.silentDistance) return 0;
    // Halved with each doubling; the last stretch fades to nothing.
    const float end = Clamp01((p.silentDistance - distance) / (0.2f * p.silentDistance));
    return end * (distance <= full ? 1 : full / distance);
}

/// A ring that is played once begins and ends in the middle of its echo.
float Edges(const Voice& voice) {
    const synth::Pcm* pcm = SoundBank::Find(voice.sound, voice.variant);
    if (voice.placing.loop || !pcm || !pcm->loop) return 1;
    // The added 0.01 gives a ring at position 0 a little level, so that a loud enough one gets its
    // channel in the first frame. It rises within 0.15 s and fades over the last 0.8 s.
    const auto position = static_cast<float>(voice.position), left = static_cast<float>(voice.length) - position;
    return Clamp01(position / 0.15f + 0.01f) * Clamp01(left / 0.8f);
}

void Listen(Voice& voice, const Transform* ears) {
    Placing& p = voice.placing;
    float gain = std::max(p.volume, 0.0f) * voice.factor * Mixer::Factor(p.group);
    if (p.inWorld) {
        // Without a listener, sounds in the world are silent but still run on.
        const Vec3 way = ears ? ears->DirectionToLocal(p.place - ears->Position()) : Vec3(0);
        gain *= ears ? AtDistance(glm::length(way), p) : 0;
        voice.direction = way;
    } else {
        const float pan = std::clamp(p.pan, -1.0f, 1.0f);
        // Keeps the direction at length 1: a pan of 0.6 gives 0.6 to the right and 0.8 ahead. The
        // clamp before it keeps the root's argument from going negative.
        voice.direction = {pan, 0, std::sqrt(1 - pan * pan)};
    }
    // Decibels become a factor: -6 gives about 0.5, and 0 leaves the level as it is.
    voice.level = gain * std::pow(10.0f, voice.lowered / 20) * Edges(voice);
}

/// Of too many voices; a loop comes back when there is room.
void DropQuietest() {
    if (all.empty()) return;
    const auto most = static_cast<std::size_t>(MixerRules::Get().voices);
    std::vector<Voice*> heard;
    for (const auto& voice : all)
        if (!voice->done && voice->level > inaudible) heard.push_back(voice.get());
    const auto isKept = [](const Voice* v) {
        return MixerRules::Holds(MixerRules::Get().neverDropped, MixerRules::Family(v->sound));
    };
    // Kept families come first, then the louder before the quieter. Equal levels stay in order of
    // age, so the younger one goes first.
    std::stable_sort(heard.begin(), heard.end(), [&](const Voice* a, const Voice* b) {
        return isKept(a) != isKept(b) ? isKept(a) : a->level > b->level;
    });
    for (std::size_t i = most; i < heard.size() && !isKept(heard[i]); ++i) {
        // A loop only loses this frame's level. `Listen` works it out anew in the next frame, so
        // it can return at the position it has reached by then.
        if (!heard[i]->placing.loop) heard[i]->done = true;
        heard[i]->level = 0;
    }
}

/// By the time of this frame, through the speakers or unheard.
void GoOn(Voice& voice) {
    if (voice.done || voice.level <= inaudible) Speakers::End(voice);
    else if (voice.speaker < 0 && Speakers::AreOpen() && !voice.Rests())
        if (const synth::Pcm* pcm = SoundBank::Find(voice.sound, voice.variant); pcm && !pcm->samples.empty()) {
            // The length of the samples at hand replaces the one that `Start` asked for.
            voice.length = pcm->Length();
            Speakers::Begin(voice, *pcm);
        }
    if (voice.speaker >= 0) {
        if (!Speakers::Update(voice)) voice.done = true;
    } else if (!voice.Rests()) {
        // Real time, so the game's time scale has no part in it. A negative pitch counts as 0 and
        // holds the position.
        voice.position += Time::realDelta * std::max(voice.placing.pitch, 0.0f);
        if (voice.position >= voice.length - 1e-5) {
            // A loop of 2 s that has reached 2.1 goes on at 0.1. One without length ends instead,
            // as fmod by 0 gives no number.
            if (voice.placing.loop && voice.length > 0) voice.position = std::fmod(voice.position, voice.length);
            else voice.done = true;
        }
    }
    if (voice.done) Speakers::End(voice);
}

}  // namespace

// Nothing is heard before the next `RunFrame`, which gives the voice its level and perhaps a
// channel. An unknown group is only logged.
std::shared_ptr<Voice> Voices::Start(const std::string& sound, Placing placing) {
    const auto voice = std::make_shared<Voice>();
    voice->sound = sound;
    voice->variant = PickVariant(sound);
    voice->placing = std::move(placing);
    voice->length = SoundBank::Length(sound);
    const MixerRules& rules = MixerRules::Get();
    voice->neverPaused = MixerRules::Holds(rules.neverPaused, MixerRules::Family(sound));
    if (!Mixer::HasGroup(voice->placing.group))
        LogError("The mixer has no group '", voice->placing.group, "', which '", sound, "' should play in");
    // Runs before the new voice is in the list, so it lowers only the others. The amounts add up:
    // the first of three such sounds is lowered twice.
    if (MixerRules::Holds(rules.oneAtATime.sounds, sound))
        for (const auto& other : all)
            if (MixerRules::Holds(rules.oneAtATime.sounds, other->sound)) other->lowered += rules.oneAtATime.by;
    all.push_back(voice);
    history.push_back(sound);
    if (history.size() > 100) history.pop_front();
    return voice;
}

const std::vector<std::shared_ptr<Voice>>& Voices::All() { return all; }

void Voices::RunFrame() {
    Mixer::RunFrame();
    Speakers::RunFrame();
    std::erase_if(listeners, [](const auto& listener) { return !listener; });
    const Transform* ears = listeners.empty() ? nullptr : &listeners.back()->GetTransform();
    for (const auto& voice : all) {
        if (voice->followsSource) {
            // A voice that follows a source ends with it. Otherwise the placing is taken afresh
            // each frame, which is why `once` has to clear the loop again below.
            if (!voice->source) voice->done = true;
            else voice->placing = voice->source->Here();
            if (voice->once) voice->placing.loop = false;
        }
        Listen(*voice, ears);
        voice->isNew = false;
    }
    DropQuietest();
    for (const auto& voice : all) GoOn(*voice);
    std::erase_if(all, [](const auto& voice) { return voice->done; });
}

// Marks each voice as done before letting go of it, so that those who still hold one see that it
// has ended.
void Voices::Clear() {
    for (const auto& voice : all) {
        Speakers::End(*voice);
        voice->done = true;
    }
    all.clear();
    listeners.clear();
    lastVariant.clear();
    history.clear();
    allPaused = false;
}

void Voices::AddEars(AudioListener& listener) { listeners.push_back(&listener); }
// If the latest listener goes, the one added before it hears again.
void Voices::RemoveEars(AudioListener& listener) {
    std::erase_if(listeners, [&](const auto& other) { return other.Get() == &listener; });
}

}  // namespace engine
