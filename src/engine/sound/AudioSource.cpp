/*
 * Plays a clip through a voice that the source shares with Voices. Play starts that main voice,
 * and Stop, Pause and SetPosition steer it by setting its fields. PlayOnce starts further voices
 * that the source keeps no pointer to; they are found again through their link back when it is
 * switched off. At load time a data check looks for wrong groups and for sounds placed in the
 * world by mistake.
 */
#include "engine/sound/AudioSource.h"

#include "engine/base/log.h"
#include "engine/data/DataCheck.h"
#include "engine/data/DataReader.h"
#include "engine/data/describe.h"
#include "engine/object/Transform.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/MixerRules.h"
#include "engine/sound/SoundBank.h"
#include "engine/sound/Voices.h"

#include <algorithm>

namespace engine {
namespace {

/// What should be heard everywhere and stands at a place instead is silent elsewhere, and nobody notices.
const bool sourcesChecked = DataCheck::RegisterObjects([](const SceneObject& root, DataReader& reader) {
    for (const AudioSource* source : root.GetComponentsInChildren<AudioSource>(true)) {
        const std::string &clip = source->clip.name, &group = source->group;
        const auto problem = [&](const std::string& text) { reader.Problem(source->Object().Path() + ": " + text); };
        if (!Mixer::HasGroup(group)) problem("the mixer has no group '" + group + "'");
        // "Effects" is the default group, so this catches music whose group was never set.
        if (clip.starts_with("music/") && group == "Effects") problem("'" + clip + "' needs a group for music");
        // inWorld is true by default, so a clip such as "ui/click" is reported until its data says
        // false.
        if (source->inWorld && (clip.starts_with("ui/") || MixerRules::Holds(MixerRules::Get().everywhere, group)))
            problem("'" + clip + "' is heard from one place only; \"inWorld\": false is missing");
    }
});

}  // namespace

void AudioSource::Play() {
    // Comes before the checks: a Play that then fails, or has an empty clip, still ends the old
    // sound.
    Stop();
    if (clip.Empty()) return;
    if (!IsActiveAndEnabled())
        return LogWarning(Object().Path(), " is switched off and doesn't play '", clip.name, "'");
    if (!SoundBank::Has(clip.name)) return LogError(Object().Path(), ": there is no sound '", clip.name, "'");
    voice = Voices::Start(clip.name, Here());
    voice->source = this;
    voice->followsSource = true;
}

void AudioSource::Stop() {
    // Letting go of the pointer doesn't end the sound, as Voices has its own hold on it; the flag
    // does.
    if (voice) voice->done = true;
    voice.reset();
}

void AudioSource::Pause() {
    if (voice) voice->paused = true;
}
void AudioSource::Resume() {
    if (voice) voice->paused = false;
}

// The pointer stays after the clip has run out, so done must be asked as well.
bool AudioSource::IsPlaying() const { return voice && !voice->done && !voice->paused; }
float AudioSource::Position() const { return voice && !voice->done ? static_cast<float>(voice->position) : 0; }

void AudioSource::SetPosition(float seconds) {
    if (!voice) return;
    // Limited by the length of the sound being played, since clip may have been changed after
    // Play. In a clip of 4 seconds, 10 becomes 4.
    voice->position = std::clamp(seconds, 0.0f, SoundBank::Length(voice->sound));
    voice->moved = true;
}

void AudioSource::PlayOnce(SoundClip sound, float volumeFactor) {
    if (sound.Empty()) return;
    if (!IsActiveAndEnabled())
        return LogWarning(Object().Path(), " is switched off and doesn't play '", sound.name, "'");
    if (!SoundBank::Has(sound.name)) return LogError(Object().Path(), ": there is no sound '", sound.name, "'");
    Placing placing = Here();
    // Stop doesn't reach these voices, so a looping one would go on until the source is switched
    // off.
    placing.loop = false;
    const auto once = Voices::Start(sound.name, std::move(placing));
    once->source = this;
    once->followsSource = once->once = true;
    once->factor = volumeFactor;
}

void AudioSource::WhenEnabled() {
    if (playOnStart) Play();
}

void AudioSource::WhenDisabled() {
    Stop();
    // Stop ended the main voice; this ends those from PlayOnce. They are only marked, so the list
    // doesn't change while it is walked through.
    for (const auto& other : Voices::All())
        if (other->source.Get() == this) other->done = true;
}

Placing AudioSource::Here() const {
    // Filled by position: the order must be that of Placing, and two swapped floats would still
    // compile.
    return {group, volume, pitch, pan, fullDistance, silentDistance, lowPass, loop, inWorld, GetTransform().Position()};
}

void AudioListener::WhenEnabled() { Voices::AddEars(*this); }
void AudioListener::WhenDisabled() { Voices::RemoveEars(*this); }

REGISTER_COMPONENT(AudioSource)
REGISTER_COMPONENT(AudioListener)

}  // namespace engine
