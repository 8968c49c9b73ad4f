#include "engine/sound/Speakers.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/Voices.h"
#include "engine/time/Time.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <AL/efx.h>
#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <string_view>
#include <unordered_map>

namespace engine {
namespace {

constexpr int channelCount = 32;   // more than voices, so that some may fade out
constexpr float fadeTime = 0.05f;  // seconds

struct Channel {
    ALuint source = 0, filter = 0;
    const Voice* voice = nullptr;
    float fading = 0;  // seconds until it is free
    bool paused = false;
};
ALCdevice* device = nullptr;
ALCcontext* context = nullptr;
std::array<Channel, channelCount> channels;
std::unordered_map<const synth::Pcm*, ALuint> buffers;
bool filters = false;

ALuint BufferOf(const synth::Pcm& pcm) {
    ALuint& buffer = buffers[&pcm];
    if (!buffer) {
        alGenBuffers(1, &buffer);
        alBufferData(buffer, pcm.channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, pcm.samples.data(),
                     static_cast<ALsizei>(pcm.samples.size() * sizeof(std::int16_t)), synth::sampleRate);
    }
    return buffer;
}

/// The libraries below print a dozen lines where there is no device; ours says it in one. Whoever looks for a fault in
/// them sets ALSOFT_LOGLEVEL and sees them all.
ALCdevice* OpenQuietly() {
    const int usual = std::getenv("ALSOFT_LOGLEVEL") ? -1 : dup(STDERR_FILENO);
    const int nowhere = usual >= 0 ? open("/dev/null", O_WRONLY | O_CLOEXEC) : -1;
    if (nowhere >= 0) dup2(nowhere, STDERR_FILENO);
    ALCdevice* opened = alcOpenDevice(nullptr);
    if (nowhere >= 0) {
        dup2(usual, STDERR_FILENO);
        close(nowhere);
    }
    if (usual >= 0) close(usual);
    return opened;
}

void Apply(Channel& channel, const Voice& voice) {
    const ALuint source = channel.source;
    alSourcef(source, AL_GAIN, std::clamp(voice.level, 0.0f, 1.0f));
    alSourcef(source, AL_PITCH, std::clamp(voice.placing.pitch, 0.05f, 8.0f));
    alSourcei(source, AL_LOOPING, voice.placing.loop);
    // OpenAL looks along -z.
    alSource3f(source, AL_POSITION, voice.direction.x, voice.direction.y, -voice.direction.z);
    // Everything has some width: a sound from the side reaches the other ear, too, and none jumps as one walks past.
    alSourcef(source, AL_SOURCE_RADIUS,
              voice.placing.inWorld ? std::max(0.7f * glm::length(voice.direction), 0.3f) : 0);
    if (!filters) return;
    // The filter is a shelf above 5 kHz whose depth moves its bend: this depth puts the bend at the wanted frequency.
    const float bend = voice.placing.lowPass > 0 ? voice.placing.lowPass / 5376 : 1;
    alFilterf(channel.filter, AL_LOWPASS_GAINHF, std::clamp(bend * bend, 0.0f, 1.0f));
    alSourcei(source, AL_DIRECT_FILTER, bend < 1 ? static_cast<ALint>(channel.filter) : AL_FILTER_NULL);
}

}  // namespace

bool Speakers::AreOpen() { return context != nullptr; }

bool Speakers::Open() {
    if (context) return true;
    // Without it Debian 12's OpenAL stays with one device, and is silent for good once that is pulled out.
    setenv("ALSOFT_CONF", (DataFolder() / "sound/openal.conf").c_str(), 0);
    device = OpenQuietly();
    // The library's stand-in for a missing device; building sounds for it would be wasted, except when it is asked for.
    if (device && std::string_view(alcGetString(device, ALC_DEVICE_SPECIFIER)) == "No Output" &&
        !std::getenv("ALSOFT_DRIVERS")) {
        alcCloseDevice(device);
        device = nullptr;
    }
    // No single sound passes the top of the scale, but many at once may.
    constexpr ALCint limited[]{ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0};
    context = device ? alcCreateContext(device, limited) : nullptr;
    if (!context || !alcMakeContextCurrent(context)) {
        LogWarning("No sound device could be opened; the game is silent");
        Close();
        return false;
    }
    alDistanceModel(AL_NONE);  // the voices know their distance
    filters = alcIsExtensionPresent(device, "ALC_EXT_EFX");
    for (Channel& channel : channels) {
        alGenSources(1, &channel.source);
        alSourcei(channel.source, AL_SOURCE_RELATIVE, AL_TRUE);
        if (!filters) continue;
        alGenFilters(1, &channel.filter);
        alFilteri(channel.filter, AL_FILTER_TYPE, AL_FILTER_LOWPASS);
    }
    return true;
}

void Speakers::Close() {
    if (context) {
        for (Channel& channel : channels) {
            if (channel.source) alDeleteSources(1, &channel.source);
            if (channel.filter) alDeleteFilters(1, &channel.filter);
            channel = {};
        }
        for (const auto& [pcm, buffer] : buffers) alDeleteBuffers(1, &buffer);
        alcMakeContextCurrent(nullptr);
        alcDestroyContext(context);
    }
    buffers.clear();
    if (device) alcCloseDevice(device);
    context = nullptr;
    device = nullptr;
}

bool Speakers::Begin(Voice& voice, const synth::Pcm& pcm) {
    const auto free = std::find_if(channels.begin(), channels.end(),
                                   [](const Channel& c) { return c.source && !c.voice && c.fading <= 0; });
    if (free == channels.end()) return false;
    free->voice = &voice;
    free->paused = false;
    voice.speaker = static_cast<int>(free - channels.begin());
    alSourcei(free->source, AL_BUFFER, static_cast<ALint>(BufferOf(pcm)));
    Apply(*free, voice);
    if (voice.position > 0) alSourcef(free->source, AL_SEC_OFFSET, static_cast<float>(voice.position));
    voice.moved = false;
    alSourcePlay(free->source);
    return true;
}

bool Speakers::Update(Voice& voice) {
    Channel& channel = channels[static_cast<std::size_t>(voice.speaker)];
    Apply(channel, voice);
    if (voice.moved) alSourcef(channel.source, AL_SEC_OFFSET, static_cast<float>(voice.position));
    voice.moved = false;
    const bool pause = voice.Rests();
    if (pause != channel.paused) {
        channel.paused = pause;
        if (pause) alSourcePause(channel.source);
        else alSourcePlay(channel.source);
    }
    ALint state = 0;
    alGetSourcei(channel.source, AL_SOURCE_STATE, &state);
    if (state == AL_STOPPED) return false;
    ALfloat position = 0;
    alGetSourcef(channel.source, AL_SEC_OFFSET, &position);
    voice.position = position;
    return true;
}

void Speakers::End(Voice& voice) {
    if (voice.speaker < 0) return;
    Channel& channel = channels[static_cast<std::size_t>(voice.speaker)];
    alSourcef(channel.source, AL_GAIN, 0);
    channel.voice = nullptr;
    channel.fading = fadeTime;
    voice.speaker = -1;
}

void Speakers::RunFrame() {
    if (!context) return;
    alListenerf(AL_GAIN, std::clamp(Mixer::masterVolume, 0.0f, 1.0f));
    for (Channel& channel : channels) {
        if (channel.fading <= 0) continue;
        channel.fading -= Time::realDelta;
        if (channel.fading <= 0) alSourceStop(channel.source);
    }
}

}  // namespace engine
