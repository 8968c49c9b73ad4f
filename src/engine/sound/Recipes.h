#pragma once
// The recipes of all sounds, as data/sound/effects.json and data/sound/music.json hold them. docs/sound.md explains
// what each word of a recipe means.

#include "engine/data/Type.h"

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>

#include <array>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace engine::synth {

/// One number, or a list of [time, value], in straight lines from one to the next.
struct Line {
    struct Point {
        float time, value;
    };
    std::vector<Point> points;

    bool Empty() const { return points.empty(); }
    float End() const { return points.empty() ? 0 : points.back().time; }
    float At(float time) const;
};
/// Likewise for frequencies, in Hz or as notes ("A4"). Held in semitones above A4, so that it moves evenly by ear.
struct PitchLine : Line {
    bool named = false;   // holds notes
    bool inScale = true;  // and of them only C D E G A
};

// The names are those of the data.
enum class Source { none, sine, triangle, saw, noise, string };
enum class FilterKind { low, band, high };
BOOST_DESCRIBE_ENUM(Source, none, sine, triangle, saw, noise, string)
BOOST_DESCRIBE_ENUM(FilterKind, low, band, high)

struct Filter {
    FilterKind kind = FilterKind::low;
    PitchLine frequency;
    float q = 0.7f;
};
struct Modulation {  // of the phase by another sine
    float ratio = 0;
    Line index;
};
struct Repeat {
    int times = 1;
    float every = 0, slow = 1, pitch = 0, gain = 1, spread = 0, scatter = 0, fade = 0;
    BOOST_DESCRIBE_CLASS(Repeat, (), (times, every, slow, pitch, gain, spread, scatter, fade), (), ())
};

struct Layer {
    Source source = Source::none;
    std::string body, instrument, notes;
    float step = 0.1f, at = 0, gain = 1, ratio = 1;
    PitchLine pitch;
    Modulation fm;
    std::array<float, 2> vibrato{};  // times a second, semitones
    std::vector<float> drift;        // times a second, share of the gain, semitones
    float attack = 0.002f, hold = 0, decay = 0.2f, keyDecay = 0;
    Line shape;
    std::vector<Filter> filter;
    float drive = 0, soft = 0.5f, pick = 0.2f;
    Repeat repeat;
    bool held = false, damped = false, steady = false;
    BOOST_DESCRIBE_CLASS(Layer, (),
                         (source, body, instrument, notes, step, at, gain, ratio, pitch, fm, vibrato, drift, attack,
                          hold, decay, keyDecay, shape, filter, drive, soft, pick, repeat, held, damped, steady),
                         (), ())
};

struct Effect {
    int variants = 1;
    float vary = 0, loop = 0, trim = 0, moment = 0;
    std::string room;
    std::vector<Layer> layers;
    bool IsTuned() const;  // plays notes
    BOOST_DESCRIBE_CLASS(Effect, (), (variants, vary, loop, trim, moment, room, layers), (), ())
};
struct Room {
    float mix = 0, size = 1, decay = 0, damp = 0;
    BOOST_DESCRIBE_CLASS(Room, (), (mix, size, decay, damp), (), ())
};
struct Family {
    float level = 0;  // LUFS
    std::string room;
    float fullDistance = 1.5f, silentDistance = 25;  // metres, of those played at a place; see AudioSource.h
    BOOST_DESCRIBE_CLASS(Family, (), (level, room, fullDistance, silentDistance), (), ())
};
struct Effects {
    std::map<std::string, std::vector<std::array<float, 3>>> bodies;  // partials: ratio, gain, share of the decay
    std::map<std::string, Room> rooms;
    std::map<std::string, Family> families;
    std::map<std::string, Effect> sounds;
    BOOST_DESCRIBE_CLASS(Effects, (), (bodies, rooms, families, sounds), (), ())
};

struct Track {
    std::string instrument, low = "C4";
    float gain = 1, pan = 0, strum = 0, grid = 0.5f;
    BOOST_DESCRIBE_CLASS(Track, (), (instrument, low, gain, pan, strum, grid), (), ())
};
struct Section {
    std::string chords;
    int bars = 0;  // 0: one for each chord
    std::map<std::string, std::string> parts;
    BOOST_DESCRIBE_CLASS(Section, (), (chords, bars, parts), (), ())
};
struct Song {
    std::string name, artist, key = "C", room, order;
    float tempo = 120, swing = 0, level = -20;
    int beats = 4, channels = 2;
    std::map<std::string, Track> tracks;
    std::map<std::string, Section> sections;
    BOOST_DESCRIBE_CLASS(Song, (),
                         (name, artist, key, room, order, tempo, swing, level, beats, channels, tracks, sections), (),
                         ())
};
struct Music {
    std::map<std::string, std::vector<Layer>> instruments;
    std::map<std::string, std::string> patterns;
    std::map<std::string, Song> songs;
    BOOST_DESCRIBE_CLASS(Music, (), (instruments, patterns, songs), (), ())
};

/// A word of a song or of an effect's notes: what begins, and for how many steps it goes on.
struct Token {
    std::vector<std::string> notes;
    int start = 0, steps = 1;
    float loudness = 1;
};
/// Reads "C5 . E5+G5! - | R?"; `length` becomes the number of steps. Silence leaves no token.
std::vector<Token> ReadTokens(const std::string& text, int& length);
/// Semitones above A4 of "C#5" or "Bb4". False when the text is no note.
bool ReadNote(const std::string& text, float& semitones);

struct Recipes {
    Effects effects;
    Music music;

    bool missing = false;  // there is no folder of them; the game is silent, and takes any name for a sound

    /// Read at the first question, and again when the data has changed. Faults go to the log and to the data check; a
    /// faulty layer stays silent. Main thread only.
    static const Recipes& Get() { return *Share(); }
    /// The same for other threads, to keep for as long as they need them.
    static std::shared_ptr<const Recipes> Share();
};

}  // namespace engine::synth
