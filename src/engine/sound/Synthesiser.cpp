/*
 * Turns recipes of sounds and songs into finished 16-bit samples by calculation alone. An effect
 * is spread into soundings, each rendered by a Voicing and added into one mix. A song is laid out
 * in sections, whose patterns are resolved against the chords into notes of instruments, and these
 * go through the same Voicing. Both then pass through AddRoom and end in Finish, which sets the
 * loudness. Looped sounds are built as rings: what runs past the end is added at the start, and
 * filters and echoes are run in beforehand, so that the seam is not heard. Random numbers come
 * from hashes of names and indices, so the same recipe gives the same sound again.
 */
#include "engine/sound/Synthesiser.h"

#include "engine/base/math.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <sstream>
#include <stdexcept>
#include <tuple>

namespace engine::synth {
namespace {

using Samples = std::vector<float>;

constexpr int blockSize = 16;  // samples between two readings of the pitch and filter curves
constexpr float turn = 2 * pi;

// Rounds to the nearest sample, so times that were added up in floating point do not lose one by
// truncation.
int ToSamples(double seconds) { return static_cast<int>(std::lround(seconds * sampleRate)); }
// Zero is A4 at 440 Hz, and 12 semitones double it: 12 gives 880 Hz, -12 gives 220 Hz.
float ToHertz(float semitones) { return 440 * std::exp2(semitones / 12); }

/// The same random numbers on every machine and thread: a hash of the sample's number and a seed.
struct Chance {
    std::uint64_t seed = 0;

    // Derives an independent stream. The + 1 matters: Mix turns 0 into 0, so without it With(0) on
    // a fresh Chance would change nothing.
    Chance With(std::uint64_t more) const { return {Mix(seed + (more + 1) * 0x9E3779B97F4A7C15u)}; }
    Chance With(const std::string& text) const {
        Chance c = *this;
        // Letter by letter, so their order counts. The cast gives the same number whether the
        // platform's char is signed or not.
        for (const char letter : text) c = c.With(static_cast<unsigned char>(letter));
        return c;
    }
    /// -1..1
    float operator()(std::int64_t i) const {
        // Negative numbers wrap round in the cast and are as good as others; ListEvents uses a few
        // of them for draws of its own.
        const std::uint64_t h = Mix(seed + static_cast<std::uint64_t>(i) * 0x9E3779B97F4A7C15u);
        // The signed shift keeps the top 24 bits, from -2^23 to 2^23 - 1, which a float holds
        // exactly. Scaled by 2^-23 the result reaches -1 but stays just below 1.
        return static_cast<float>(static_cast<std::int64_t>(h) >> 40) * (1.0f / (1 << 23));
    }
    float Share(std::int64_t i) const { return ((*this)(i) + 1) / 2; }  // 0..1

private:
    // The finishing steps of SplitMix64. Each can be undone, so two different inputs never give
    // the same output.
    static std::uint64_t Mix(std::uint64_t z) {
        z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9u;
        z = (z ^ (z >> 27)) * 0x94D049BB133111EBu;
        return z ^ (z >> 31);
    }
};

/// State variable filter with trapezoidal steps; the band has gain 1 at its centre.
struct StateFilter {
    // The first four follow from Set; s1 and s2 are the filter's memory. Set leaves the memory
    // alone, so a filter can be retuned in the middle of a sound without a jump.
    float a1 = 1, a2 = 0, a3 = 0, k = 1, s1 = 0, s2 = 0;

    void Set(float hertz, float q) {
        // The tangent grows without bound towards half the sample rate, so the frequency is capped
        // at 0.45 of it, where g is about 6.3.
        const float g = std::tan(pi * std::min(hertz, 0.45f * sampleRate) / sampleRate);
        k = 1 / q;
        a1 = 1 / (1 + g * (g + k));
        a2 = g * a1;
        a3 = g * a2;
    }
    float operator()(FilterKind kind, float in) {
        const float v3 = in - s2, band = a1 * s1 + a2 * v3, low = s2 + a2 * s1 + a3 * v3;
        s1 = 2 * band - s1;
        s2 = 2 * low - s2;
        if (kind == FilterKind::low) return low;
        // The high part is what remains of the input once band and low are taken away, so one step
        // serves all three kinds.
        return kind == FilterKind::band ? k * band : in - k * band - low;
    }
};

/// Slow random wandering between points that are `every` samples apart; `points` above 0 closes the ring.
struct Drift {
    Chance chance;
    // Samples from one point to the next; 0 or less turns the drift off, and At then gives 0.
    double every = 0;
    int points = 0;

    float At(int sample) const {
        if (every <= 0) return 0;
        const double place = sample / every, first = std::floor(place);
        const auto u = static_cast<float>(place - first);
        // The weight is flat at both ends, so the curve has no corners at the points. With every =
        // 100, sample 250 lies at 2.5: u is 0.5, the weight 0.5, and the result is midway between
        // points 2 and 3.
        return glm::mix(Point(static_cast<int>(first)), Point(static_cast<int>(first) + 1), u * u * (3 - 2 * u));
    }

private:
    // The double remainder also brings negative numbers into the ring: of 4 points, -1 becomes 3.
    float Point(int i) const { return chance(points > 0 ? ((i % points) + points) % points : i); }
};

/// One sounding of a layer.
struct Strike {
    Chance chance;
    float shift = 0;    // semitones, for pitches and filters
    float note = 0;     // semitones above A4, where the layer has no pitch of its own
    // The default is so long that a layer without a note length is not damped within its own
    // length.
    float held = 1e6f;  // seconds until the note ends
    int lap = 0;        // samples of the ring that a steady layer goes round
};

/// Renders one sounding of one layer, without its gain.
class Voicing {
public:
    Voicing(const Layer& l, const Strike& s, const Effects& e) : layer(l), strike(s), effects(e) {
        const float note = layer.pitch.Empty() ? strike.note : layer.pitch.At(0);
        // keyDecay makes high notes shorter, measured from middle C. At 1, a decay of 2 s becomes
        // 1 s an octave higher; at 0 the pitch has no influence.
        decay = layer.decay * std::pow(261.63f / ToHertz(note), layer.keyDecay);
        const bool struck = !layer.body.empty() || layer.source == Source::string;
        float seconds = layer.attack + layer.hold + decay;
        // The order decides: a drawn shape beats all else, then what was struck lasts its decay,
        // then a held layer lasts the note and its decay. Otherwise attack, hold and decay add up:
        // 0.01, 0.1 and 0.5 give 0.61 s.
        if (!layer.shape.Empty()) seconds = layer.shape.End();
        else if (struck) seconds = decay;
        else if (layer.held) seconds = strike.held + decay;
        // Damping can only shorten: a note held for 0.5 s ends after 0.59 s at the latest.
        if (layer.damped) seconds = std::min(seconds, strike.held + closing);
        // A lap overrules all the lengths above. At least one sample is kept, because Scale and
        // Envelope divide by the length.
        length = strike.lap > 0 ? strike.lap : std::max(ToSamples(seconds), 1);
        // Filters of a ring start early, on the end of the lap, so that they arrive where they will end.
        first = strike.lap > 0 ? -sampleRate / 2 : 0;
        // The drift's numbers are points per second, depth in loudness and, if there is a third,
        // depth in semitones.
        if (layer.drift.size() > 1) {
            drift.chance = strike.chance.With("drift");
            drift.every = sampleRate / layer.drift[0];
            if (strike.lap > 0) {
                // A ring needs a whole number of points, or the drift would jump at the seam. A
                // lap of 1000 samples with points 300 apart gets 3 points, 333.3 apart.
                drift.points = std::max(1, static_cast<int>(std::lround(strike.lap / drift.every)));
                drift.every = static_cast<double>(strike.lap) / drift.points;
            }
        }
        driftPitch = layer.drift.size() > 2 ? layer.drift[2] : 0;
    }

    // Known from the constructor on, so that EffectLength can ask without rendering.
    float Seconds() const { return static_cast<float>(length) / sampleRate; }

    // Good for one call, since the samples are moved out. Until the lead is erased, sample i lies
    // at i - first; Shape, which comes after, counts from 0.
    Samples Render() {
        out.assign(static_cast<std::size_t>(length - first), 0);
        if (!layer.body.empty()) Body();
        else if (layer.source == Source::string) String();
        else if (layer.source == Source::noise) Noise();
        else Oscillator();
        // Sample -1 is a copy of the last one, -2 of the one before. A lap shorter than the lead
        // is simply gone round several times.
        for (int i = first; i < 0; ++i)  // the end of the lap comes before its start
            out[static_cast<std::size_t>(i - first)] =
                out[static_cast<std::size_t>(((i % length) + length) % length - first)];
        Filters();
        out.erase(out.begin(), out.begin() - first);
        // Filters take away an amount of noise that depends on their settings, so the level is
        // evened out after them, but before Shape, whose envelope must not count.
        if (layer.source == Source::noise) Scale(0.3f);
        Shape();
        return std::move(out);
    }

private:
    static constexpr float closing = 0.09f;  // seconds in which a damped note falls silent

    // In semitones above A4, from the pitch curve or the note, with shift, vibrato and drift on
    // top.
    float Pitch(int sample) const {
        const float t = static_cast<float>(sample) / sampleRate;
        float semitones = strike.shift + (layer.pitch.Empty() ? strike.note : layer.pitch.At(t));
        if (layer.vibrato[1] > 0) {
            float rate = layer.vibrato[0];
            if (strike.lap > 0) {
                const float lap = static_cast<float>(strike.lap) / sampleRate;
                // Whole swings a lap, so that the vibrato meets itself at the seam: 5.3 Hz on a
                // lap of 2 s would be 10.6 swings, becomes 11, and runs at 5.5 Hz.
                rate = std::round(rate * lap) / lap;
            }
            semitones += layer.vibrato[1] * std::sin(turn * rate * t);
        }
        return semitones + driftPitch * drift.At(sample);
    }

    // Adds up the partials that are listed for the body, each a decaying sine. The pitch is read
    // once, at the strike, so curves and vibrato do not bend it later. An unknown body leaves
    // silence.
    void Body() {
        const auto found = effects.bodies.find(layer.body);
        if (found == effects.bodies.end()) return;
        const double pitch = ToHertz(Pitch(0)) * layer.ratio;
        for (const auto& [ratio, gain, share] : found->second) {
            if (pitch * ratio > 15000) continue;
            // A two-pole resonator that was struck once.
            const double w = 2 * glm::pi<double>() * pitch * ratio / sampleRate;
            // The factor per sample that brings the partial down to a thousandth, -60 dB, after
            // decay * share seconds.
            const double r = std::pow(10, -3 / (static_cast<double>(decay) * share * sampleRate));
            // Each value follows from the two before it, which yields gain * r^n * sin(w * n)
            // without a sine per sample. The start values are those for n = 1 and n = 0. Doubles,
            // because r lies very close to 1.
            const double back1 = 2 * r * std::cos(w), back2 = -r * r;
            double y1 = gain * r * std::sin(w), y2 = 0;
            const int end = std::min(length, ToSamples(decay * share * 1.7));  // -100 dB
            for (int i = 1; i < end; ++i) {
                out[static_cast<std::size_t>(i)] += static_cast<float>(y1);
                const double y = back1 * y1 + back2 * y2;
                y2 = y1;
                y1 = y;
            }
        }
    }

    // A plucked string after Karplus and Strong: a burst of noise goes round in a delay line one
    // period long, and loses a little, mostly treble, on each round.
    void String() {
        const float pitch = ToHertz(Pitch(0)) * layer.ratio;
        // The softening filter in the loop delays low tones by about `soft` samples; without
        // taking them off the period, the string would sound flat.
        const float period = sampleRate / pitch - layer.soft;
        // One more than the period rounded up, so that line[at - 1] below exists for the first
        // sample too.
        const auto filled = static_cast<int>(std::ceil(period)) + 1;
        Samples noise(static_cast<std::size_t>(filled)), line(noise.size() + out.size());
        for (int i = 0; i < filled; ++i)
            noise[static_cast<std::size_t>(i)] = glm::mix(strike.chance(i), strike.chance(i - 1), layer.soft);
        // Subtracting the noise from a distance away weakens the harmonics that have a node at
        // that spot. A pick of 0.5 takes away nearly all of every second harmonic.
        const int picked = static_cast<int>(layer.pick * static_cast<float>(filled));
        for (int i = 0; i < filled; ++i)
            line[static_cast<std::size_t>(i)] =
                noise[static_cast<std::size_t>(i)] - noise[static_cast<std::size_t>((i + picked) % filled)];
        // The mean is removed because the loop filter lets a constant offset through, and it would
        // circle with the tone.
        double mean = 0, square = 0;
        for (int i = 0; i < filled; ++i) mean += line[static_cast<std::size_t>(i)] / filled;
        for (int i = 0; i < filled; ++i)
            square += std::pow(line[static_cast<std::size_t>(i)] -= static_cast<float>(mean), 2) / filled;
        // An even level for the burst, so that a string's loudness does not hang on its random
        // numbers.
        for (int i = 0; i < filled; ++i)
            line[static_cast<std::size_t>(i)] *= 0.35f / static_cast<float>(std::sqrt(square));

        // The loss on one round, so that -60 dB is reached after the decay. At 220 Hz and 2 s that
        // is 440 rounds, and each keeps 0.984.
        const float loss = std::pow(10.0f, -3 / (pitch * decay));
        const int whole = static_cast<int>(period);
        const float part = period - static_cast<float>(whole);
        float before = 0;
        for (std::size_t i = 0; i < out.size(); ++i) {
            // Reads back by a period that is no whole number. For 100.4, whole is 100 and filled
            // 102: the value is written at i + 102 and mixed from i + 2 and i + 1, which lie 100
            // and 101 back, in the shares 0.6 and 0.4.
            const std::size_t at = i + static_cast<std::size_t>(filled - whole);
            const float v = line[at] + part * (line[at - 1] - line[at]);
            out[i] = line[i + static_cast<std::size_t>(filled)] = loss * ((1 - layer.soft) * v + layer.soft * before);
            before = v;
        }
    }

    void Noise() {
        float y = 0;
        // A ring starts a block early on the numbers of the lap's end. After 16 steps less than
        // 0.2 % of the filter's empty start is left, so y arrives at sample 0 as it will leave the
        // last one.
        for (int i = strike.lap > 0 ? -blockSize : 0; i < length; ++i) {
            y += 0.33f * (strike.chance(i < 0 ? i + strike.lap : i) - y);
            if (i >= 0) out[static_cast<std::size_t>(i - first)] = y;
        }
    }

    void Oscillator() {
        double phase = 0, stretch = 1;
        if (strike.lap > 0) {  // whole turns a lap
            double turns = 0;
            for (int i = 0; i < length; i += blockSize)
                turns += ToHertz(Pitch(i)) * layer.ratio * std::min(blockSize, length - i) / sampleRate;
            // The turns are summed over the same blocks as the rendering below, so the correction
            // fits. With 2.3 turns the pitch is stretched by 2 / 2.3; less than half a turn still
            // becomes one.
            stretch = std::max(std::round(turns), 1.0) / turns;
        }
        // Pitch and index stand still within a block, but the phase runs on across blocks, so a
        // change of pitch bends the wave without breaking it.
        for (int i = 0; i < length; i += blockSize) {
            const double step = ToHertz(Pitch(i)) * layer.ratio * stretch / sampleRate;
            const float index = layer.fm.index.At(static_cast<float>(i) / sampleRate);
            const int end = std::min(i + blockSize, length);
            for (int n = i; n < end; ++n, phase += step)
                out[static_cast<std::size_t>(n - first)] =
                    Wave(static_cast<float>(phase - std::floor(phase)), phase, static_cast<float>(step), index);
        }
    }
    // p is the place within the turn, 0 to 1. The full phase is needed as well: with an fm ratio
    // that is not whole, the modulator would jump at each turn if it were taken from p.
    float Wave(float p, double phase, float step, float index) const {
        switch (layer.source) {
            case Source::triangle:
                // Passes 0, 1, 0 and -1 at p = 0, 0.25, 0.5 and 0.75.
                return p < 0.25f ? 4 * p : p < 0.75f ? 2 - 4 * p : 4 * p - 4;
            case Source::saw: {
                const float x = p < 0.5f ? p + 0.5f : p - 0.5f;  // starts at zero
                float edge = 0;                                  // smoothed by PolyBLEP
                // Only within one step of the jump is the edge corrected. At x = 0 it is -1 and at
                // x = 1 it is 1, so both sides meet at zero there.
                if (x < step) edge = 2 * x / step - x / step * (x / step) - 1;
                else if (x > 1 - step) edge = (x - 1) / step * ((x - 1) / step) + 2 * (x - 1) / step + 1;
                return 0.6f * (2 * x - 1 - edge);
            }
            default:
                if (layer.fm.ratio <= 0) return std::sin(turn * p);
                const double other = phase * layer.fm.ratio;
                return std::sin(turn * p + index * std::sin(turn * static_cast<float>(other - std::floor(other))));
        }
    }

    void Filters() {
        // The filters follow one another on the same samples, each with a memory of its own that
        // starts empty at `first`.
        for (const Filter& filter : layer.filter) {
            StateFilter state;
            // With a single point and no drift in pitch the setting cannot change, so the tangent
            // in Set is worked out once and not for each block.
            const bool still = filter.frequency.points.size() < 2 && driftPitch == 0;
            for (int i = first; i < length; i += blockSize) {
                if (i == first || !still)
                    state.Set(ToHertz(filter.frequency.At(static_cast<float>(i) / sampleRate) + strike.shift +
                                      driftPitch * drift.At(i)),
                              filter.q);
                const int end = std::min(i + blockSize, length);
                for (int n = i; n < end; ++n) {
                    float& sample = out[static_cast<std::size_t>(n - first)];
                    sample = state(filter.kind, sample);
                }
            }
        }
    }

    void Scale(float level) {
        double square = 0;
        for (const float sample : out) square += sample * sample;
        const double mean = std::sqrt(square / static_cast<double>(out.size()));
        // Near silence is left as it is, as the division would blow it up.
        if (mean > 1e-9)
            for (float& sample : out) sample *= level / static_cast<float>(mean);
    }

    /// Drive, drift and envelope.
    void Shape() {
        // Dividing by the tangent of full scale keeps 1 at 1, while quieter samples are lifted:
        // with a drive of 2, 0.5 becomes about 0.79.
        const float full = layer.drive > 0 ? std::tanh(layer.drive) : 1;
        float wander = 1, before = 1;
        for (int i = 0; i < length; ++i) {
            float& sample = out[static_cast<std::size_t>(i)];
            if (layer.drive > 0) sample = std::tanh(layer.drive * sample) / full;
            if (drift.every > 0) {
                // The wandering loudness is read once a block, for the block's end, and the
                // samples between go there in a straight line. The old end becomes the new
                // beginning, so there are no steps.
                if (i % blockSize == 0) {
                    before = i == 0 ? 1 + layer.drift[1] * drift.At(0) : wander;
                    wander = 1 + layer.drift[1] * drift.At(i + blockSize);
                }
                sample *= before + (wander - before) * static_cast<float>(i % blockSize) / blockSize;
            }
            // A steady layer goes round without beginning or end; an envelope would make a gap in
            // each lap.
            if (!layer.steady) sample *= Envelope(static_cast<float>(i) / sampleRate);
        }
    }

    static float Rise(float share) {  // 0 to 1, soft at both ends
        // Rise(x) and Rise(1 - x) add up to 1, and halfway the result is 0.5.
        const float s = std::sin(pi / 2 * Clamp01(share));
        return s * s;
    }
    static float Fall(float share) {
        constexpr float floor = 0.00100778f;  // e^-6.9: reached, and taken away, at the end
        // Gives 1 at a share of 0, about 0.03 at 0.5 and exactly 0 from 1 on.
        return share >= 1 ? 0 : (std::exp(-6.9f * std::max(share, 0.0f)) - floor) / (1 - floor);
    }
    // A drawn shape stands alone. Otherwise the factors for attack, end and damping are
    // multiplied, so a note that is let go during its attack starts to fall while it still rises.
    float Envelope(float t) const {
        float level = 1;
        if (!layer.shape.Empty()) return layer.shape.At(t);
        if (t < layer.attack) level = Rise(t / layer.attack);
        if (!layer.body.empty() || layer.source == Source::string) {
            const float left = 1 - t * sampleRate / static_cast<float>(length);  // falls by itself
            // Only the last eighth is faded, so that cutting the ringing off makes no click: of 2
            // s the last 0.25 s.
            if (left < 0.125f) level *= Rise(left * 8);
        } else {
            const float until = layer.held ? strike.held : layer.attack + layer.hold;
            if (t > until) level *= Fall((t - until) / decay);
        }
        // Comes on top of the fall above. At half of the closing time the level is halved, at its
        // end it is 0.
        if (layer.damped && t > strike.held) level *= Rise(1 - (t - strike.held) / closing);
        return level;
    }

    // Only references are kept, so layer, strike and effects must outlive the Voicing.
    const Layer& layer;
    const Strike& strike;
    const Effects& effects;
    float decay = 0, driftPitch = 0;
    // length counts from sample 0; first is 0, or negative where a ring has a lead before it.
    int length = 0, first = 0;
    Drift drift;
    Samples out;
};

/// Adds `sound` at `start`; on a ring what goes past its end goes on at its start.
void Add(Samples& mix, const Samples& sound, int start, float gain, bool ring) {
    if (!ring) {
        // Random spread can push a sounding before the beginning; it then starts at 0. Here the
        // mix grows as needed.
        start = std::max(start, 0);
        const std::size_t end = static_cast<std::size_t>(start) + sound.size();
        if (mix.size() < end) mix.resize(end);
        for (std::size_t i = 0; i < sound.size(); ++i) mix[static_cast<std::size_t>(start) + i] += gain * sound[i];
        return;
    }
    // A ring keeps its size and must not be empty. On a lap of 1000 a start of -3 becomes 997, and
    // a sound longer than the lap goes round more than once.
    const int lap = static_cast<int>(mix.size());
    std::size_t at = static_cast<std::size_t>(((start % lap) + lap) % lap);
    for (const float sample : sound) {
        mix[at] += gain * sample;
        if (++at == mix.size()) at = 0;
    }
}

/// One note of an instrument.
Samples MakeNote(const Recipes& recipes, const std::string& instrument, float semitones, float held, Chance chance) {
    Samples note;
    const auto found = recipes.music.instruments.find(instrument);
    // An unknown instrument gives no samples, and adding those changes nothing.
    if (found == recipes.music.instruments.end()) return note;
    std::uint64_t number = 0;
    for (const Layer& layer : found->second) {
        // Each layer gets a stream of its own, or two layers of noise would be the same noise,
        // only louder.
        const Strike strike{chance.With(number++), 0, semitones, held};
        // Voicing knows neither the layer's start nor its gain; both are applied here.
        Add(note, Voicing(layer, strike, recipes.effects).Render(), ToSamples(layer.at), layer.gain, false);
    }
    return note;
}

/// The echo of a room, added to the sound itself. `left` and `right` may be the same samples.
void AddRoom(Samples& left, Samples* right, const Room& room, bool ring) {
    // Four all-pass filters in a row thicken the sound, then eight delay lines feed back into each
    // other. At size 1 the lengths are primes, so that their echoes seldom fall together.
    constexpr int allPassLengths[]{113, 229, 353, 541};
    constexpr int lineLengths[]{1013, 1117, 1259, 1367, 1481, 1559, 1693, 1801};
    // A delay of fixed length. Now() holds the oldest value until it is overwritten, so the order
    // is read, write, Next().
    struct Ring {
        Samples samples;
        std::size_t at = 0;
        explicit Ring(int length) : samples(static_cast<std::size_t>(std::max(length, 1))) {}
        float& Now() { return samples[at]; }
        void Next() {
            if (++at == samples.size()) at = 0;
        }
    };
    std::vector<Ring> allPasses, lines;
    for (const int length : allPassLengths) allPasses.emplace_back(static_cast<int>(std::lround(length * room.size)));
    float keeps[8], lows[8]{}, values[8];
    for (int i = 0; i < 8; ++i) {
        lines.emplace_back(static_cast<int>(std::lround(lineLengths[i] * room.size)));
        const auto seconds = static_cast<float>(lines.back().samples.size()) / sampleRate;
        // What a line keeps on one pass, so that long and short lines all fall by 60 dB within the
        // room's decay. A line of 0.03 s in a room of 1.5 s keeps 10^-0.06, about 0.87.
        keeps[i] = std::pow(10.0f, -3 * seconds / room.decay);
    }

    const int lead = ToSamples(room.decay);
    // Space for the echo to die away. left grows first, and right takes over its new size.
    if (!ring) {
        left.resize(left.size() + static_cast<std::size_t>(lead));
        if (right) right->resize(left.size());
    }
    const int size = static_cast<int>(left.size());
    const Samples dryLeft = left, dryRight = right ? *right : Samples();
    for (int i = ring ? -lead : 0; i < size; ++i) {  // a ring's room starts one decay early
        const auto n = static_cast<std::size_t>(i >= 0 ? i : ((i % size) + size) % size);
        // Both channels feed the room as one; the width comes from the way the lines are read out.
        float in = right ? (dryLeft[n] + dryRight[n]) / 2 : dryLeft[n];
        for (Ring& pass : allPasses) {
            // An all-pass: it smears the sound in time but leaves each frequency as strong as it
            // was.
            const float old = pass.Now(), fresh = in + 0.6f * old;
            pass.Now() = fresh;
            in = old - 0.6f * fresh;
            pass.Next();
        }
        float sum = 0, out[2]{};
        for (int l = 0; l < 8; ++l) {
            const float old = lines[static_cast<std::size_t>(l)].Now();
            // Even lines go left and odd ones right, half of them with the sign turned, so that
            // the two sides differ.
            out[l % 2] += l % 4 < 2 ? old : -old;
            // Damping takes treble away on each round: 0 lets all of it through, values towards 1
            // make the echo darker.
            lows[l] += (1 - room.damp) * (old - lows[l]);
            values[l] = lows[l] * keeps[l];
            sum += values[l];
        }
        for (int l = 0; l < 8; ++l) {
            // Mixes all lines with one another without adding or losing energy: eight values of 1
            // have the sum 8, and each becomes 1 - 2 = -1. The decay therefore depends on keeps
            // and damp alone.
            lines[static_cast<std::size_t>(l)].Now() = values[l] - sum / 4 + in;
            lines[static_cast<std::size_t>(l)].Next();
        }
        // The lead only fills the lines with the echo of the lap before; its own output is not
        // mixed in.
        if (i < 0) continue;
        const float mix = 0.7f * room.mix;
        if (right) {
            left[n] += mix * out[0];
            (*right)[n] += mix * out[1];
        } else {
            left[n] += mix * 0.7f * (out[0] + out[1]);
        }
    }
}

float FromDecibels(float decibels) { return std::pow(10.0f, decibels / 20); }

/// Bends what would be too loud, so that nothing passes -1.5 dB.
float Bend(float sample) {
    const float size = std::abs(sample);
    // Up to 0.5 nothing changes, and the curve goes on from there with the same slope. A size of 1
    // becomes about 0.81; the limit is 0.84.
    return size <= 0.5f ? sample : std::copysign(0.5f + 0.34f * std::tanh((size - 0.5f) / 0.34f), sample);
}

// Takes interleaved channels. Loudness is measured after the lows are removed, since they would
// count as well, and the ends are faded after the gain, because the silence is judged at the final
// level.
Pcm Finish(Samples samples, int channels, float level, bool ring) {
    const auto step = static_cast<std::size_t>(channels);
    for (std::size_t c = 0; c < step; ++c) {
        // A ring only loses its mean. A filter would start from rest and so leave a different
        // value at the start than at the end, which clicks at the seam.
        if (ring) {
            double mean = 0;
            for (std::size_t i = c; i < samples.size(); i += step) mean += samples[i];
            mean /= static_cast<double>(samples.size() / step);
            for (std::size_t i = c; i < samples.size(); i += step) samples[i] -= static_cast<float>(mean);
        } else {
            StateFilter rumble;
            rumble.Set(25, 0.7f);
            for (std::size_t i = c; i < samples.size(); i += step) samples[i] = rumble(FilterKind::high, samples[i]);
        }
    }
    // Complete silence measures about -200, which gives a huge but finite gain, and zeros stay
    // zeros.
    const float gain = FromDecibels(level - Loudness(samples, channels, ring));
    for (float& sample : samples) sample = Bend(sample * gain);
    if (!ring) {
        const float silent = FromDecibels(-64);
        // Searched from the back; base() is the place just after the last audible sample, and 10
        // ms are kept beyond it. If nothing is audible, only those 10 ms stay. Only mono sounds
        // come this way, so samples are frames here.
        const auto last = std::find_if(samples.rbegin(), samples.rend(), [&](float s) { return std::abs(s) > silent; });
        const auto size =
            std::min(static_cast<std::size_t>(last.base() - samples.begin()) + sampleRate / 100, samples.size());
        samples.resize(size);
        // A fade of 40 ms, but no more than a quarter of the sound, and a rise of half a
        // millisecond. Both bring the outermost sample to exactly 0.
        const std::size_t fade = std::min<std::size_t>(sampleRate / 25, size / 4),
                          rise = std::min<std::size_t>(sampleRate / 2000, size);
        for (std::size_t i = 0; i < fade; ++i)
            samples[size - 1 - i] *= static_cast<float>(i) / static_cast<float>(fade);
        for (std::size_t i = 0; i < rise; ++i) samples[i] *= static_cast<float>(i) / static_cast<float>(rise);
    }
    Pcm pcm;
    pcm.channels = channels;
    pcm.loop = ring;
    pcm.samples.reserve(samples.size());
    // Bend has kept the size below 0.84, so the result stays within about 27524 and fits into 16
    // bits.
    for (const float sample : samples) pcm.samples.push_back(static_cast<std::int16_t>(std::lround(sample * 32767)));
    return pcm;
}

// Null when there is no such room or nothing of it would be heard, so callers can skip the work.
// The pointer leads into the recipes.
const Room* FindRoom(const Recipes& recipes, const std::string& name) {
    const auto found = recipes.effects.rooms.find(name);
    return found == recipes.effects.rooms.end() || found->second.mix <= 0 ? nullptr : &found->second;
}

}  // namespace

float Loudness(const std::vector<float>& samples, int channels, bool whole) {
    const std::size_t step = static_cast<std::size_t>(channels), frames = samples.size() / step;
    // A loop is measured as a whole, a single sound by its loudest 80 ms, so that a long quiet
    // tail does not make a short knock seem soft.
    const auto window = whole ? frames : std::min<std::size_t>(frames, sampleRate * 80 / 1000);
    // Must come before the division by the window, which is 0 here too.
    if (frames == 0) return -200;
    std::vector<double> power(frames);
    for (std::size_t c = 0; c < step; ++c) {
        // How the ear weighs: a shelf for the head, then a cut of the lows.
        double a1 = 0, a2 = 0, b1 = 0, b2 = 0;
        for (std::size_t i = 0; i < frames; ++i) {
            // These are the weighting filters of ITU-R BS.1770 with the coefficients for 48 kHz;
            // another sample rate would need other numbers.
            const double x = samples[i * step + c] + 1.69065929318241 * a1 - 0.73248077421585 * a2;
            const double head = 1.53512485958697 * x - 2.69169618940638 * a1 + 1.19839281085285 * a2;
            a2 = a1;
            a1 = x;
            const double z = head + 1.99004745483398 * b1 - 0.99007225036621 * b2;
            const double heard = z - 2 * b1 + b2;
            b2 = b1;
            b1 = z;
            power[i] += heard * heard;
        }
    }
    double sum = 0, most = 0;
    for (std::size_t i = 0; i < frames; ++i) {
        sum += power[i];
        // A running sum: each frame enters once and leaves when it falls out of the window. If the
        // window is the whole sound, nothing leaves and the last sum is the total.
        if (i >= window) sum -= power[i - window];
        most = std::max(most, sum);
    }
    // The lower bound keeps the logarithm away from 0; silence gives about -200.7.
    return static_cast<float>(-0.691 + 10 * std::log10(std::max(most / static_cast<double>(window), 1e-20)));
}

namespace {

/// One sounding of a layer, or of one of its notes, within an effect.
struct Sounding {
    Strike strike;
    // Points into the effect or its recipes, so the list must not outlive them.
    const Layer* layer;
    float at, gain;
    bool isNote;  // of the layer's instrument
};

std::vector<Sounding> ListEvents(const Effect& effect, Chance chance) {
    std::vector<Sounding> events;
    // Drawn once, so that all layers of a variant move up or down together.
    const float shift = effect.vary * chance(0);
    for (std::size_t l = 0; l < effect.layers.size(); ++l) {
        const Layer& layer = effect.layers[l];
        const Repeat& repeat = layer.repeat;
        float at = layer.at, gap = repeat.every, gain = layer.gain;
        // Gap and gain change from one repeat to the next: every 0.1 s with slow 1.5 starts at 0,
        // 0.1 and 0.25 s.
        for (int i = 0; i < repeat.times; ++i, at += gap, gap *= repeat.slow, gain *= repeat.gain) {
            // Depends only on the numbers of layer and repeat, so a layer that is added at the end
            // leaves the random draws of the others as they were.
            const Chance here = chance.With(l).With(static_cast<std::uint64_t>(i));
            Sounding event{{here, shift + repeat.pitch * static_cast<float>(i) + repeat.scatter * here(-3)}, &layer};
            // The first sounding keeps its time exactly; only the repeats are scattered, in
            // proportion to their gap.
            event.at = at + (i > 0 ? gap * repeat.spread * here(-1) : 0);
            event.gain = gain * (1 - repeat.fade * here.Share(-2));
            event.isNote = !layer.instrument.empty();
            // Without a loop the lap is 0, and the layer sounds once like any other.
            if (layer.steady) event.strike.lap = ToSamples(effect.loop);
            if (!event.isNote) {
                events.push_back(event);
                continue;
            }
            int steps = 0;
            for (const Token& token : ReadTokens(layer.notes, steps))
                for (const std::string& word : token.notes) {
                    Sounding note = event;
                    ReadNote(word, note.strike.note);
                    // MakeNote takes no shift, so the effect's shift goes into the note itself.
                    note.strike.note += event.strike.shift;
                    note.strike.chance = here.With(word);
                    // Let go slightly before the next step: two steps of 0.25 s are held for 0.48
                    // s.
                    note.strike.held = 0.96f * layer.step * static_cast<float>(token.steps);
                    note.at += layer.step * static_cast<float>(token.start);
                    note.gain *= token.loudness;
                    events.push_back(note);
                }
        }
    }
    return events;
}

const std::string& RoomOf(const Recipes& recipes, const std::string& name, const Effect& effect) {
    // The family is the part of the name before the slash, or the whole name without one. Its room
    // counts only if the effect names none.
    const auto family = recipes.effects.families.find(name.substr(0, name.find('/')));
    return effect.room.empty() && family != recipes.effects.families.end() ? family->second.room : effect.room;
}

}  // namespace

Pcm MakeEffect(const Recipes& recipes, const std::string& name, int variant) {
    // An unknown name throws std::out_of_range.
    const Effect& effect = recipes.effects.sounds.at(name);
    const bool ring = effect.loop > 0;
    // A loop has its full size from the start and Add wraps into it; otherwise the size is 0 and
    // Add lets it grow.
    Samples mix(static_cast<std::size_t>(ToSamples(effect.loop)));
    // Name and variant are the seed: the same variant sounds the same each time, another one
    // differs in its random draws.
    for (const Sounding& e : ListEvents(effect, Chance().With(name).With(static_cast<std::uint64_t>(variant)))) {
        const Samples sound =
            e.isNote ? MakeNote(recipes, e.layer->instrument, e.strike.note, e.strike.held, e.strike.chance)
                     : Voicing(*e.layer, e.strike, recipes.effects).Render();
        Add(mix, sound, ToSamples(e.at), e.gain, ring);
    }
    if (const Room* room = FindRoom(recipes, RoomOf(recipes, name, effect))) AddRoom(mix, nullptr, *room, ring);
    const auto family = recipes.effects.families.find(name.substr(0, name.find('/')));
    // The loudness comes from the family, -28 without one, and trim shifts it for the single
    // effect.
    const float level = family == recipes.effects.families.end() ? -28 : family->second.level;
    return Finish(std::move(mix), 1, level + effect.trim, ring);
}

// In seconds, without rendering anything. It follows variant 0, so others can differ by their
// scattered repeats, and Finish may cut a silent end off.
float EffectLength(const Recipes& recipes, const std::string& name) {
    const Effect& effect = recipes.effects.sounds.at(name);
    if (effect.loop > 0) return effect.loop;
    float end = 0;
    for (const Sounding& e : ListEvents(effect, Chance().With(name).With(0))) {
        if (!e.isNote) end = std::max(end, e.at + Voicing(*e.layer, e.strike, recipes.effects).Seconds());
        else if (const auto found = recipes.music.instruments.find(e.layer->instrument);
                 found != recipes.music.instruments.end())
            for (const Layer& layer : found->second)
                end = std::max(end, e.at + layer.at + Voicing(layer, e.strike, recipes.effects).Seconds());
    }
    const Room* room = FindRoom(recipes, RoomOf(recipes, name, effect));
    return end + (room ? room->decay : 0);
}

// Songs

namespace {

struct Chord {
    int root = 0;            // semitones above C, 0..11
    std::vector<int> tones;  // above the root
};

Chord ReadChord(const std::string& text) {
    constexpr int above[]{9, 11, 0, 2, 4, 5, 7};
    Chord chord;
    std::size_t at = 1;
    // A to G as semitones above C; the clamp keeps other characters from reading outside the
    // table.
    chord.root = above[std::clamp(text[0] - 'A', 0, 6)];
    // A flat adds 11 rather than taking 1 away, so the root does not go below 0: Bb is 11 + 11 =
    // 22, and modulo 12 that is 10.
    for (; at < text.size() && (text[at] == '#' || text[at] == 'b'); ++at) chord.root += text[at] == '#' ? 1 : 11;
    chord.root %= 12;
    const std::string kind = text.substr(at);
    const bool minor = kind.starts_with('m') && !kind.starts_with("maj");
    chord.tones = {0, minor ? 3 : 4, 7};
    // Must be tested first, since maj7 also ends in 7 but has the seventh a semitone higher. Am7
    // gives the tones 0, 3, 7 and 10.
    if (kind == "maj7") chord.tones.push_back(11);
    else if (kind.ends_with('7')) chord.tones.push_back(10);
    else if (kind.ends_with('6')) chord.tones.push_back(9);
    return chord;
}

/// Notes are counted in semitones above C0 here.
int LowestFrom(int low, int note) { return low + ((note - low) % 12 + 12) % 12; }

/// The pitch that a word of an accompaniment stands for.
int Resolve(char word, const Chord& chord, const Chord& next, int key, int low) {
    const int root = LowestFrom(low, chord.root);
    if (word >= '1' && word <= '4') {  // the chord's notes upwards; of four the root is left to the bass
        std::vector<int> notes;
        for (std::size_t i = chord.tones.size() > 3 ? 1 : 0; i < chord.tones.size(); ++i)
            notes.push_back(LowestFrom(low, chord.root + chord.tones[i]));
        std::sort(notes.begin(), notes.end());
        const int count = static_cast<int>(notes.size()), i = word - '1';
        // Beyond the last note it starts again an octave higher: for C major from 36 on the notes
        // are 36, 40 and 43, and '4' gives 48.
        return notes[static_cast<std::size_t>(i % count)] + 12 * (i / count);
    }
    int note = root;
    if (word == 'T') note = root + chord.tones[1];
    else if (word == 'V') note = root + 7;
    else if (word == 'N') {
        // Leads to the next chord: from a semitone below its root down to the nearest note of the
        // major scale on the key. In C, towards a G at 31, 30 is not in the scale, so it is 29. If
        // the root stays, it is the fifth.
        note = root + 7;
        if (next.root != chord.root) {
            constexpr int scale[]{0, 2, 4, 5, 7, 9, 11};
            note = LowestFrom(low, next.root) - 1;
            while (std::find(std::begin(scale), std::end(scale), (note - key + 120) % 12) == std::end(scale)) --note;
        }
    }
    // Keeps the line close to its lowest note: with low 24 and a root of 34, the fifth would be 41
    // and is put down to 29.
    return note > low + 13 ? note - 12 : note;
}

int ToNumber(const std::string& note) {
    float semitones = 0;
    ReadNote(note, semitones);
    // ReadNote counts from A4, which lies 57 semitones above C0.
    return static_cast<int>(semitones) + 57;
}

}  // namespace

namespace {

/// A section where it stands in the song.
struct Place {
    const Section* section;
    std::vector<Chord> chords;
    // Both in beats, start counted from the beginning of the song.
    int start, beats;
};

std::vector<Place> LayOut(const Song& song) {
    std::vector<Place> places;
    int beats = 0;
    std::istringstream order(song.order);
    for (std::string word; order >> word;) {
        Place place{&song.sections.at(word), {}, beats, 0};
        std::istringstream chords(place.section->chords);
        for (std::string chord; chords >> chord;)
            if (chord != "|")
                place.chords.push_back(chord == "%" && !place.chords.empty() ? place.chords.back() : ReadChord(chord));
        // MakeSong divides by the number of chords and takes the last one as its limit, so there
        // must be at least one.
        if (place.chords.empty()) throw std::invalid_argument("section '" + word + "' has no chords");
        // Without a number of bars each chord gets one: three chords at 4 beats make 12 beats.
        place.beats =
            song.beats * (place.section->bars > 0 ? place.section->bars : static_cast<int>(place.chords.size()));
        beats += place.beats;
        places.push_back(std::move(place));
    }
    return places;
}

}  // namespace

float SongLength(const Recipes& recipes, const std::string& name) {
    const Song& song = recipes.music.songs.at(name);
    const std::vector<Place> places = LayOut(song);
    return places.empty() ? 0 : static_cast<float>(places.back().start + places.back().beats) * 60 / song.tempo;
}

Pcm MakeSong(const Recipes& recipes, const std::string& name) {
    const Song& song = recipes.music.songs.at(name);
    const Chance chance = Chance().With(name);
    const double beat = 60.0 / song.tempo;  // seconds
    const std::vector<Place> places = LayOut(song);
    // Exactly as long as the song, as a ring: the tails of the last notes sound on over its
    // beginning.
    Samples left(static_cast<std::size_t>(ToSamples(SongLength(recipes, name)))),
        right(song.channels > 1 ? left.size() : 0);
    // By instrument, note and length in samples. The random stream for a note depends on
    // instrument and note only, so a stored one equals a new one.
    std::map<std::tuple<std::string, int, int>, Samples> notes;  // each is built once
    // Numbers the draws for time and loudness in the order the notes are met; an added note in an
    // early part changes the draws of those after it.
    std::int64_t count = 0;
    const int key = ReadChord(song.key).root;
    for (const Place& place : places)
        for (const auto& [trackName, text] : place.section->parts) {
            const Track& track = song.tracks.at(trackName);
            int steps = 0;
            // A text with @ in front names a shared pattern; otherwise it holds the notes itself.
            const auto tokens =
                ReadTokens(text.starts_with('@') ? recipes.music.patterns.at(text.substr(1)) : text, steps);
            const int low = ToNumber(track.low);
            const float perChord = static_cast<float>(place.beats) / static_cast<float>(place.chords.size());
            const float length = static_cast<float>(steps) * track.grid;
            // A pattern without length would never let the loop below advance.
            if (length <= 0) continue;
            for (float lap = 0; lap < static_cast<float>(place.beats); lap += length)
                for (const Token& token : tokens) {
                    const float at = lap + static_cast<float>(token.start) * track.grid;
                    // The chords share the section evenly: 8 chords in 16 beats last 2 beats each.
                    // The limit catches tokens of a last lap that runs beyond the section.
                    const auto chord = std::min(static_cast<std::size_t>(at / perChord), place.chords.size() - 1);
                    const Chord& now = place.chords[chord];
                    // Looks no further than this section: its last chord is its own successor, for
                    // which Resolve answers N with the fifth.
                    const Chord& next = chord + 1 < place.chords.size() ? place.chords[chord + 1] : now;
                    const bool offBeat = at != std::floor(at);
                    // Swing, in beats, delays what is not on a whole beat: at 120 beats a minute,
                    // 1.5 with a swing of 0.1 sounds after 0.8 s instead of 0.75 s.
                    double seconds = (place.start + at + (offBeat ? song.swing : 0)) * beat;
                    // Up to 3 ms early or late, and below up to 7 % louder or softer, so that
                    // repeats do not sound mechanical. A start before 0 wraps to the end of the
                    // ring.
                    seconds += 0.003 * chance(count++);
                    float gain = track.gain * token.loudness * (offBeat ? 0.9f : 1) * (1 + 0.07f * chance(count++));
                    const float held = 0.96f * static_cast<float>(token.steps) * track.grid * static_cast<float>(beat);
                    for (const std::string& word : token.notes) {
                        // x is the fixed note 48 whatever the chord, a single character follows
                        // the harmony, and anything longer is a note by name.
                        const int note = word == "x"        ? 48
                                         : word.size() == 1 ? Resolve(word[0], now, next, key, low)
                                                            : ToNumber(word);
                        Samples& sound = notes[{track.instrument, note, ToSamples(held)}];
                        if (sound.empty())
                            sound = MakeNote(recipes, track.instrument, static_cast<float>(note - 57), held,
                                             Chance().With(track.instrument).With(static_cast<std::uint64_t>(note)));
                        const int start = ToSamples(seconds);
                        if (right.empty()) {
                            Add(left, sound, start, gain, true);
                        } else {
                            // Turns the pan into an angle so that the total power stays the same:
                            // 0 gives each side the full gain, -1 gives 1.414 to the left and
                            // nothing to the right.
                            const float angle = (track.pan + 1) * pi / 4;
                            Add(left, sound, start, gain * 1.414f * std::cos(angle), true);
                            Add(right, sound, start, gain * 1.414f * std::sin(angle), true);
                        }
                        // The notes of one token follow each other by this many seconds, as when a
                        // hand strokes over strings.
                        seconds += track.strum;
                    }
                }
        }

    if (const Room* room = FindRoom(recipes, song.room)) AddRoom(left, right.empty() ? nullptr : &right, *room, true);
    if (!right.empty()) {
        // Finish and Pcm want the channels interleaved: left, right, left, right.
        Samples both(left.size() * 2);
        for (std::size_t i = 0; i < left.size(); ++i) {
            both[2 * i] = left[i];
            both[2 * i + 1] = right[i];
        }
        left = std::move(both);
    }
    return Finish(std::move(left), song.channels > 1 ? 2 : 1, song.level, true);
}

}  // namespace engine::synth
