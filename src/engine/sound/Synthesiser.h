#pragma once
// Turns recipes into sound. Everything here is pure and may run on any thread; the same recipe gives the same samples
// everywhere.

#include "engine/sound/Recipes.h"

#include <cstdint>

namespace engine::synth {

constexpr int sampleRate = 48000;

/// A finished sound.
struct Pcm {
    int channels = 1;
    bool loop = false;                  // a ring without a seam
    std::vector<std::int16_t> samples;  // left and right in turn
    float Length() const { return static_cast<float>(samples.size()) / static_cast<float>(channels * sampleRate); }
};

Pcm MakeEffect(const Recipes& recipes, const std::string& name, int variant);
Pcm MakeSong(const Recipes& recipes, const std::string& name);

/// Seconds that an effect takes at most, or a song or loop exactly, without making it.
float EffectLength(const Recipes& recipes, const std::string& name);
float SongLength(const Recipes& recipes, const std::string& name);

/// Loudness in LUFS (ITU-R BS.1770) of samples of one or two channels in turn: of the loudest 80 ms, or of the whole.
float Loudness(const std::vector<float>& samples, int channels, bool whole);

}  // namespace engine::synth
