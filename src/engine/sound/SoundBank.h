#pragma once

#include "engine/sound/Synthesiser.h"

#include <string>

namespace engine {

/// All sounds as samples, built on background threads when the program starts, what is heard first before the rest.
class SoundBank {
public:
    static void Start();
    static void Stop();

    static bool Has(const std::string& name);
    static int Variants(const std::string& name);
    /// Null while it is being built.
    static const synth::Pcm* Find(const std::string& name, int variant);
    /// In seconds; exact once it is built, before that at most a little too long.
    static float Length(const std::string& name);
    static bool IsComplete();
};

}  // namespace engine
