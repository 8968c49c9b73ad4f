#include "engine/sound/Sound.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/SoundBank.h"
#include "engine/sound/Speakers.h"
#include "engine/sound/Voices.h"

#include <algorithm>
#include <random>

namespace engine {
namespace {

/// As when a screen opens with all its panels.
bool IsJustBeginning(const std::string& sound) {
    constexpr float atOnce = 0.03f;  // seconds
    return std::any_of(Voices::All().begin(), Voices::All().end(), [&](const auto& voice) {
        return voice->sound == sound && !voice->placing.inWorld && !voice->done && voice->position < atOnce;
    });
}

void Start(const SoundClip& clip, Placing placing) {
    if (clip.Empty()) return;
    if (!placing.inWorld && IsJustBeginning(clip.name)) return;  // the same twice at once is only louder
    if (!SoundBank::Has(clip.name)) return LogError("There is no sound '", clip.name, "'");
    static std::minstd_rand chance;
    if (!clip.IsTuned()) placing.pitch = std::uniform_real_distribution(0.95f, 1.05f)(chance);
    Voices::Start(clip.name, std::move(placing));
}

const synth::Effect* FindEffect(const std::string& name) {
    const auto& sounds = synth::Recipes::Get().effects.sounds;
    const auto found = sounds.find(name);
    return found == sounds.end() ? nullptr : &found->second;
}
const synth::Song* FindSong(const std::string& name) {
    const auto& songs = synth::Recipes::Get().music.songs;
    const auto found = name.starts_with("music/") ? songs.find(name.substr(6)) : songs.end();
    return found == songs.end() ? nullptr : &found->second;
}

}  // namespace

void Sound::Play(const SoundClip& clip, float volume, const std::string& group) {
    engine::Start(clip, {.group = group, .volume = volume});
}
void Sound::PlayAt(const SoundClip& clip, Vec3 place, float volume, const std::string& group) {
    const auto& families = synth::Recipes::Get().effects.families;
    const auto found = families.find(clip.name.substr(0, clip.name.find('/')));
    const synth::Family family = found == families.end() ? synth::Family{} : found->second;
    engine::Start(clip, {.group = group,
                         .volume = volume,
                         .fullDistance = family.fullDistance,
                         .silentDistance = family.silentDistance,
                         .inWorld = true,
                         .place = place});
}

std::vector<std::string> Sound::Playing() {
    std::vector<std::string> names;
    for (const auto& voice : Voices::All())
        if (!voice->done && !voice->paused && (voice->level > 0 || voice->isNew)) names.push_back(voice->sound);
    return names;
}

std::vector<std::string> Sound::Started() { return {Voices::history.begin(), Voices::history.end()}; }

void Sound::Start() {
    if (Speakers::Open()) SoundBank::Start();
}
void Sound::RunFrame() { Voices::RunFrame(); }
void Sound::Clear() {
    Voices::Clear();
    Mixer::Clear();
}
void Sound::Stop() {
    Clear();
    Speakers::Close();
    SoundBank::Stop();
}

float SoundClip::Length() const { return SoundBank::Length(name); }
float SoundClip::Moment() const {
    const synth::Effect* effect = FindEffect(name);
    return effect ? effect->moment : 0;
}
bool SoundClip::IsTuned() const {
    const synth::Effect* effect = FindEffect(name);
    return !effect || effect->IsTuned();
}
std::string SoundClip::Title() const {
    const synth::Song* song = FindSong(name);
    return song ? song->name : name;
}
std::string SoundClip::Artist() const {
    const synth::Song* song = FindSong(name);
    return song ? song->artist : "";
}

void ReadData(const Json& value, SoundClip& out, DataReader& reader) {
    std::string name;
    ReadData(value, name, reader);
    if (!name.empty() && !SoundBank::Has(name)) return reader.Problem("there is no sound '" + name + "'");
    out.name = name;
}

}  // namespace engine
