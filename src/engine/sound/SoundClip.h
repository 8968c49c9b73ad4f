#pragma once

#include "engine/data/Type.h"

#include <string>

namespace engine {

/// A sound by its name: "till/scan", or "music/title" for a tune. The recipes stand in data/sound; one that has several
/// variants sounds a little different each time. A data file that names a sound that doesn't exist is refused.
struct SoundClip {
    std::string name;

    SoundClip() = default;
    SoundClip(std::string soundName) : name(std::move(soundName)) {}
    SoundClip(const char* soundName) : name(soundName) {}

    bool Empty() const { return name.empty(); }
    bool operator==(const SoundClip&) const = default;

    float Length() const;       // seconds; 0 when there is no such sound
    float Moment() const;       // seconds from its start to its main hit: start it that much before the picture
    bool IsTuned() const;       // plays notes that fit the music: leave its pitch at 1
    std::string Title() const;  // of a tune, for a display; else the name
    std::string Artist() const;
};

void ReadData(const Json& value, SoundClip& out, DataReader& reader);

}  // namespace engine
