#pragma once

#include "core/ItemSelection.h"
#include "engine/data/Asset.h"
#include "engine/sound/AudioSource.h"

#include <vector>

namespace core {

/// Sounds for one occasion, of which each time one is played, a little louder or softer and higher or lower.
class AudioDataSO : public engine::Asset {
public:
    std::vector<engine::SoundClip> m_Clips;
    float m_Volume = 0.65f, m_VolumeJitter = 0.1f;  // 0..1
    float m_Pitch = 1, m_PitchJitter = 0.1f;        // 2 is an octave up

    // Without clips these do nothing.
    void Play2D(float volumeFactor = 1, SelectionType selectionMethod = SelectionType::RandomExcludeLast);
    void Play(engine::AudioSource* audioSource, float volumeFactor = 1,
              SelectionType selectionMethod = SelectionType::RandomExcludeLast);
    void PlayAtPosition(engine::Vec3 position, float volumeFactor = 1,
                        SelectionType selectionMethod = SelectionType::RandomExcludeLast);

private:
    float Loudness(float volumeFactor) const;

    int m_LastClipPlayed = -1;

    BOOST_DESCRIBE_CLASS(AudioDataSO, (engine::Asset), (m_Clips, m_Volume, m_VolumeJitter, m_Pitch, m_PitchJitter), (),
                         ())
};

}  // namespace core
