#pragma once

#include "player/Character.h"
#include "world/sound/AudioEffect.h"

namespace world {

/// Something that comes from a character: a clip, how loud, and how long after it was asked for.
struct StandardSound {
    engine::SoundClip m_Clip;
    float m_Volume = 0.65f;  // 0..1
    float m_Delay = 0;       // seconds

    BOOST_DESCRIBE_CLASS(StandardSound, (), (m_Clip, m_Volume, m_Delay), (), ())
};

/// What a character lets hear of itself; the sounds go along with it. Reach it through GetModule<AudioPlayer>(). Steps
/// belong to the ground: see SurfaceManager.
class AudioPlayer : public player::CharacterBehaviour {
public:
    void PlaySound(const StandardSound& sound);
    void PlaySounds(const std::vector<StandardSound>& sounds);
    void ClearAllQueuedSounds() { m_QueuedSounds.clear(); }  // those whose delay isn't over

    /// Swells up and goes round for `duration` seconds; 0: until it is stopped. A clip that is still going round only
    /// gets the new duration and volume.
    void LoopSound(const StandardSound& sound, float duration);
    void StopLoopingSound(const StandardSound& sound, float delay);  // begins to fade after so many seconds
    void StopAllLoopingSounds();

protected:
    void OnInitialized() override;
    void EachFrame() override;

private:
    struct QueuedSound {
        StandardSound Sound;
        double StartTime = 0;
    };
    struct LoopingSound {
        engine::SoundClip clip;
        double StopTime = 0;
        engine::Ref<AudioEffect> effect;
    };

    engine::Ref<engine::AudioSource> m_AudioSource;
    std::vector<QueuedSound> m_QueuedSounds;
    std::vector<LoopingSound> m_LoopingSounds;

    BOOST_DESCRIBE_CLASS(AudioPlayer, (player::CharacterBehaviour), (), (), ())
};

}  // namespace world
