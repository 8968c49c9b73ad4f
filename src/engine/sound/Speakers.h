#pragma once

#include "engine/sound/Synthesiser.h"

namespace engine {

struct Voice;

/// The sound device. Every method is harmless while none is open.
class Speakers {
public:
    static bool Open();
    static void Close();
    static bool AreOpen();

    /// Gives the voice one of the device's channels; false when all are taken.
    static bool Begin(Voice& voice, const synth::Pcm& pcm);
    /// Passes on how it sounds now, and takes over how far it has come. False when it has ended.
    static bool Update(Voice& voice);
    /// Lets go of its channel, without a click.
    static void End(Voice& voice);
    static void RunFrame();
};

}  // namespace engine
