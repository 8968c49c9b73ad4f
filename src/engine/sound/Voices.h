#pragma once
// What sounds at the moment, whether or not there is a device to hear it with.

#include "engine/base/math.h"
#include "engine/object/Ref.h"

#include <deque>
#include <memory>
#include <string>
#include <vector>

namespace engine {

class AudioSource;
class AudioListener;

/// How and where a sound is played.
struct Placing {
    std::string group = "Effects";
    float volume = 1, pitch = 1, pan = 0, fullDistance = 1.5f, silentDistance = 25, lowPass = 0;
    bool loop = false, inWorld = false;
    Vec3 place{0};
};

/// One sound that plays.
struct Voice {
    std::string sound;
    int variant = 0;
    Placing placing;
    Ref<AudioSource> source;  // that it goes along with
    bool followsSource = false;
    float factor = 1;                 // on the source's volume
    double position = 0, length = 0;  // seconds
    bool paused = false, done = false;
    bool neverPaused = false;  // the interface is heard in a pause, too
    float level = 0;           // as it reaches the ears, before the master volume
    float lowered = 0;         // decibels
    bool once = false;         // adds to what its source plays
    Vec3 direction{0};         // from the ears, in metres: right, up, ahead
    int speaker = -1;          // the device's channel
    bool isNew = true;         // no frame has passed since it began
    bool moved = false;        // its position was set

    bool Rests() const;
};

class Voices {
public:
    /// The sound must exist.
    static std::shared_ptr<Voice> Start(const std::string& sound, Placing placing);
    static const std::vector<std::shared_ptr<Voice>>& All();
    static void RunFrame();
    static void Clear();

    static inline bool allPaused = false;
    static inline std::deque<std::string> history;  // the last hundred that began
    static void AddEars(AudioListener& listener);   // the latest hears
    static void RemoveEars(AudioListener& listener);
};

inline bool Voice::Rests() const { return paused || (Voices::allPaused && !neverPaused); }

}  // namespace engine
