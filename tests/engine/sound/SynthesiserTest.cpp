#include "engine/sound/Synthesiser.h"

#include "support/TestWorld.h"

#include <cmath>
#include <complex>

namespace engine::synth {
namespace {

using Complex = std::complex<double>;

/// The spectrum of a power of two of samples, in place.
void Transform(Complex* values, std::size_t count) {
    if (count < 2) return;
    std::vector<Complex> odd(count / 2);
    for (std::size_t i = 0; i < count / 2; ++i) {
        odd[i] = values[2 * i + 1];
        values[i] = values[2 * i];
    }
    std::copy(odd.begin(), odd.end(), values + count / 2);
    Transform(values, count / 2);
    Transform(values + count / 2, count / 2);
    for (std::size_t i = 0; i < count / 2; ++i) {
        const Complex turned =
            std::polar(1.0, -2 * glm::pi<double>() * double(i) / double(count)) * values[count / 2 + i];
        values[count / 2 + i] = values[i] - turned;
        values[i] += turned;
    }
}

std::vector<float> ToFloat(const Pcm& pcm) {
    std::vector<float> samples;
    for (const std::int16_t sample : pcm.samples) samples.push_back(static_cast<float>(sample) / 32767);
    return samples;
}

float PeakOf(const std::vector<float>& samples) {
    float peak = 0;
    for (const float sample : samples) peak = std::max(peak, std::abs(sample));
    return 20 * std::log10(peak);
}

/// The middle of its power in Hz, and the frequency that is strongest.
std::pair<double, double> SpectrumOf(const std::vector<float>& samples) {
    std::size_t size = 1;
    while (size < samples.size()) size *= 2;
    std::vector<Complex> values(size);
    std::copy(samples.begin(), samples.end(), values.begin());
    Transform(values.data(), size);
    double power = 0, middle = 0, most = 0, strongest = 0;
    for (std::size_t i = 1; i < size / 2; ++i) {
        const double here = std::norm(values[i]),
                     hertz = static_cast<double>(i) * sampleRate / static_cast<double>(size);
        power += here;
        middle += here * hertz;
        if (here > most) {
            most = here;
            strongest = hertz;
        }
    }
    return {middle / power, strongest};
}

class SynthesiserTest : public TestWorld {};

TEST_F(SynthesiserTest, SoundsMeasureAsTheyWereMade) {
    struct Case {
        const char* name;
        float seconds, level, peak, centre;
    };
    const Case cases[]{
        {"till/scan", 0.11f, -18, -13.2f, 899},  {"ui/panel_open", 0.63f, -20, -11.3f, 663},
        {"shop/bell", 1.48f, -18, -10.5f, 1371}, {"wild/axe", 0.33f, -18, -3.3f, 310},
        {"ui/tick", 0.03f, -25, -11, 580},       {"race/engine", 1.5f, -23, -13, 386},
    };
    for (const Case& c : cases) {
        const Pcm pcm = MakeEffect(Recipes::Get(), c.name, 0);
        const std::vector<float> samples = ToFloat(pcm);
        EXPECT_NEAR(pcm.Length(), c.seconds, 0.05f * c.seconds + 0.004f) << c.name;
        EXPECT_NEAR(Loudness(samples, 1, pcm.loop), c.level, 0.4f) << c.name;
        EXPECT_NEAR(PeakOf(samples), c.peak, 1) << c.name;
        EXPECT_NEAR(SpectrumOf(samples).first, c.centre, 0.08f * c.centre) << c.name;
        if (pcm.loop) {  // the seam bends no more than the sharpest places elsewhere
            float sharpest = 0;
            for (std::size_t i = 2; i < samples.size(); ++i)
                sharpest = std::max(sharpest, std::abs(samples[i] - 2 * samples[i - 1] + samples[i - 2]));
            const float end = samples.back(), before = samples[samples.size() - 2];
            EXPECT_LT(std::abs(samples[0] - 2 * end + before), 0.7f * sharpest) << c.name;
            EXPECT_LT(std::abs(samples[1] - 2 * samples[0] + end), 0.7f * sharpest) << c.name;
        } else {
            EXPECT_EQ(pcm.samples.front(), 0) << c.name;
            EXPECT_EQ(pcm.samples.back(), 0) << c.name;
        }
        EXPECT_GE(EffectLength(Recipes::Get(), c.name), pcm.Length() - 1e-4f) << c.name;
    }
}

TEST_F(SynthesiserTest, VariantsDifferAndRepeatExactly) {
    const Pcm first = MakeEffect(Recipes::Get(), "till/coin", 0);
    EXPECT_EQ(first.samples, MakeEffect(Recipes::Get(), "till/coin", 0).samples);
    EXPECT_NE(first.samples, MakeEffect(Recipes::Get(), "till/coin", 1).samples);
}

TEST_F(SynthesiserTest, ASongHasItsLengthLevelAndKey) {
    const Pcm pcm = MakeSong(Recipes::Get(), "race");
    const std::vector<float> samples = ToFloat(pcm);
    EXPECT_TRUE(pcm.loop);
    EXPECT_EQ(pcm.channels, 1);
    EXPECT_NEAR(pcm.Length(), 96 * 60 / 154.0f, 1e-3f);
    EXPECT_NEAR(Loudness(samples, 1, true), -20, 0.3f);
    EXPECT_LT(PeakOf(samples), -1.4f);
    EXPECT_NEAR(SpectrumOf({samples.begin(), samples.begin() + 262144}).first, 460, 60);
}

/// Recipes of its own.
class RecipesTest : public TestWorld {
protected:
    void Write(const std::string& sounds, const std::string& songs = "") {
        WriteData(
            {{"sound/effects.json",
              R"({"bodies": {"bar": [[1, 1, 1]]}, "rooms": {"hall": {"mix": 0.1, "decay": 1}},
                        "families": {"ui": {"level": -20}, "card": {"level": -20}}, "sounds": {)" +
                  sounds + "}}"},
             {"sound/music.json",
              R"({"instruments": {"lute": [{"source": "string", "decay": 2}], "bar": [{"body": "bar"}]}, "patterns": {"beat": "x . x ."}, "songs": {)" +
                  songs + "}}"}});
    }
};

TEST_F(RecipesTest, NotesAreInTune) {
    Write(R"("ui/bar": {"layers": [{"body": "bar", "pitch": "A4", "decay": 4}]},
             "ui/lute": {"layers": [{"instrument": "lute", "notes": "A5 . . . . . . . . . ."}]},
             "ui/saw": {"layers": [{"source": "saw", "pitch": "A3", "hold": 1.5}]})");
    for (const auto& [name, hertz] : {std::pair("ui/bar", 440), {"ui/lute", 880}, {"ui/saw", 220}}) {
        const Pcm pcm = MakeEffect(Recipes::Get(), name, 0);
        const double strongest = SpectrumOf(ToFloat(pcm)).second;                               // may be an overtone
        EXPECT_NEAR(strongest / std::round(strongest / hertz), hertz, 0.0006 * hertz) << name;  // a cent
    }
}

TEST_F(RecipesTest, AccompanimentFollowsTheChords) {
    // A bar of C and one of F: the third word of the root's line is the fifth, then the step down to the next root.
    Write(
        "",
        R"("tune": {"tempo": 60, "channels": 1, "order": "A", "tracks": {"bass": {"instrument": "bar", "low": "C3", "grid": 1}},
                      "sections": {"A": {"chords": "C F", "parts": {"bass": "R R V N"}}}})");
    const std::vector<float> samples = ToFloat(MakeSong(Recipes::Get(), "tune"));
    const double notes[]{130.81, 130.81, 196, 164.81, 174.61, 174.61, 261.63, 261.63};  // C C G E, F F C C
    for (std::size_t beat = 0; beat < std::size(notes); ++beat) {
        const auto from = samples.begin() + static_cast<std::ptrdiff_t>(beat * sampleRate + 2400);
        EXPECT_NEAR(SpectrumOf({from, from + 32768}).second, notes[beat], 3) << beat;
    }
}

TEST_F(RecipesTest, FaultsAreRefusedWithTheirPlace) {
    struct Case {
        const char *sounds, *songs, *complaint;
    };
    const std::string song = R"("t": {"order": "A", "tracks": {"k": {"instrument": "lute"}}, "sections": {"A": )";
    const Case cases[]{
        {R"("ui/a": {"layers": [{"body": "bar", "volume": 1}]})", "", "sounds/ui/a/layers/0/volume: there is no field"},
        {R"("ui/a": {"layers": [{"body": "gong"}]})", "", "ui/a: there is no body 'gong'"},
        {R"("ui/a": {"layers": [{"instrument": "harp"}]})", "", "ui/a: there is no instrument 'harp'"},
        {R"("ui/a": {"layers": [{"instrument": "lute", "notes": "C4 F4"}]})", "", "no notes but C D E G A, here F4"},
        {R"("ui/a": {"layers": [{"source": "sine", "pitch": [[0, "C4"], [1, "B4"]]}]})", "", "no notes but C D E G A"},
        {R"("ui/a": {"layers": [{"gain": 1}]})", "", "a layer needs one of"},
        {R"("toys/a": {"layers": []})", "", "there is no family"},
        {R"("card/rare": {"trim": 2}, "card/epic": {"trim": 1})", "", "card/epic: softer than the rarity below it"},
        {"", R"({"chords": "C F", "parts": {"k": "@waltz"}}}})", "there is no pattern 'waltz'"},
        {"", R"({"chords": "C F", "parts": {"k": "C4 . . ."}}}})", ""},
        {"", R"({"chords": "C F", "parts": {"k": "C4 . ."}}}})", "t/A/k: its length doesn't divide"},
        {"", R"({"chords": "C F", "parts": {"k": "C4 . Q ."}}}})", "'Q' is no note"},
    };
    for (const Case& c : cases) {
        Write(c.sounds, *c.songs ? song + c.songs : "");
        ShowLogOnTerminal(false);
        const std::size_t before = DataReader::Problems().size();
        Recipes::Get();
        EXPECT_EQ(DataReader::Problems().size() - before, *c.complaint ? 1u : 0u) << c.complaint;
        EXPECT_EQ(Complained(*c.complaint ? c.complaint : "?"), *c.complaint != 0) << c.complaint;
    }
}

}  // namespace
}  // namespace engine::synth
