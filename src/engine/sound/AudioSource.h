#pragma once

#include "engine/object/Component.h"
#include "engine/sound/SoundClip.h"

#include <memory>

namespace engine {

struct Placing;
struct Voice;

/// A place in the world, or none, that a sound comes from.
///
///     { "name": "Speaker", "AudioSource": { "clip": "music/radio_1", "group": "Speakers", "fullDistance": 3 } }
///
/// It falls silent when it is switched off or destroyed. For a short sound without a source of its own see Sound.h.
class AudioSource : public Component {
public:
    // All may change while it plays.
    SoundClip clip;
    std::string group = "Effects";  // of the mixer
    float volume = 1;               // 0..1
    float pitch = 1;                // 2 is an octave up and twice as fast
    bool loop = false;
    bool playOnStart = false;   // each time it is switched on
    bool inWorld = true;        // else the same everywhere, as music and the interface are
    float pan = 0;              // where not in the world: -1 left, 1 right
    float fullDistance = 1.5f;  // metres up to which it has its full volume; halved with each doubling from there
    float silentDistance = 25;  // metres
    float lowPass = 0;          // Hz above which it fades, as behind a wall; 0: nothing is taken away

    /// From the start, also when it is playing already.
    void Play();
    void Stop();
    void Pause();
    void Resume();
    bool IsPlaying() const;  // not while it is paused
    /// Seconds from the start of the clip. Setting it before Play has no effect.
    float Position() const;
    void SetPosition(float seconds);

    /// Adds a sound to what it plays already, with this source's place, pitch and group.
    void PlayOnce(SoundClip sound, float volumeFactor = 1);

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    friend class Voices;
    Placing Here() const;

    std::shared_ptr<Voice> voice;

    BOOST_DESCRIBE_CLASS(AudioSource, (Component),
                         (clip, group, volume, pitch, loop, playOnStart, inWorld, pan, fullDistance, silentDistance,
                          lowPass, Play, Stop, Pause, Resume),
                         (), ())
};

/// The ears. The one that was switched on last hears; without any, sounds in the world are silent.
class AudioListener : public Component {
protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    BOOST_DESCRIBE_CLASS(AudioListener, (Component), (), (), ())
};

}  // namespace engine
