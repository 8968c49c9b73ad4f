/*
 * Each way of playing picks a clip, works out a loudness with some chance in it and hands both to
 * the engine. All three pass the same m_LastClipPlayed to the selection.
 */
#include "core/catalogue/AudioDataSO.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"

namespace core {

using engine::Random;
using engine::Sound;

REGISTER_ASSET(AudioDataSO)

float AudioDataSO::Loudness(float volumeFactor) const {
    // The factor scales the jitter, too: volume 0.65, jitter 0.1 and factor 0.5 give 0.275 to
    // 0.375.
    return (m_Volume + Random::Float(-m_VolumeJitter, m_VolumeJitter)) * volumeFactor;
}

void AudioDataSO::Play2D(float volumeFactor, SelectionType selectionMethod) {
    if (m_Clips.empty()) return;
    Sound::Play(ItemSelection::Select(m_Clips, m_LastClipPlayed, selectionMethod), Loudness(volumeFactor));
}

void AudioDataSO::Play(engine::AudioSource* audioSource, float volumeFactor, SelectionType selectionMethod) {
    if (!audioSource || m_Clips.empty()) return;
    const engine::SoundClip& clip = ItemSelection::Select(m_Clips, m_LastClipPlayed, selectionMethod);
    // Pitch belongs to the source and remains set on it afterwards; the other two ways do not use
    // m_Pitch.
    audioSource->pitch = m_Pitch + Random::Float(-m_PitchJitter, m_PitchJitter);
    audioSource->PlayOnce(clip, Loudness(volumeFactor));
}

void AudioDataSO::PlayAtPosition(engine::Vec3 position, float volumeFactor, SelectionType selectionMethod) {
    if (m_Clips.empty()) return;
    Sound::PlayAt(ItemSelection::Select(m_Clips, m_LastClipPlayed, selectionMethod), position, Loudness(volumeFactor));
}

}  // namespace core
