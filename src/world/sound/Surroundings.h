#pragma once

#include "engine/sound/AudioSource.h"

#include <array>
#include <random>

namespace world {

/// What the player hears of the place without looking: the street by day or in the evening with the murmur of its
/// people, the room they are in, and over it a bird or a car from time to time. Indoors the street stays on, softly, as
/// through a window.
class Surroundings : public engine::Component {
public:
    float peopleVolume = 0;  // 0..1, of the passers-by; AmbienceController lets them come and go

protected:
    void WhenCreated() override;
    void EachFrame() override;

private:
    /// The same loop twice, the second half a round later, to the left and to the right: that makes it wide.
    struct Bed {
        std::array<engine::Ref<engine::AudioSource>, 2> sides;
        void Set(float volume, float lowPass) const;
    };
    struct PassingSound {
        engine::SoundClip clip;
        engine::Vec2 every{20, 60};  // seconds from one to the next, at least and at most
        bool onlyByDay = false;
        bool passesBy = false;  // from one side to the other
        BOOST_DESCRIBE_CLASS(PassingSound, (), (clip, every, onlyByDay, passesBy), (), ())
    };
    struct Passing {
        engine::Ref<engine::AudioSource> source;
        double nextTime = 0;
        float from = 0;  // side on which it begins: -1 left, 1 right
    };

    engine::AudioSource& AddSource(const engine::SoundClip& clip, float pan, bool loop);
    Bed MakeBed(const engine::SoundClip& clip);
    void Pass(const PassingSound& sound, Passing& passing, float volume, float lowPass);
    float Between(float least, float most) { return std::uniform_real_distribution(least, most)(dice); }

    engine::SoundClip streetByDay, streetAtNight, passersBy, indoors;
    std::vector<PassingSound> passingSounds;

    Bed day, night, people, room;
    std::vector<Passing> passing;  // one for each of the sounds
    float inside = 0;              // 0: outdoors, 1: indoors
    std::minstd_rand dice;         // its own: what one hears must not change what happens

    BOOST_DESCRIBE_CLASS(Surroundings, (engine::Component), (), (),
                         (streetByDay, streetAtNight, passersBy, indoors, passingSounds))
};

}  // namespace world
