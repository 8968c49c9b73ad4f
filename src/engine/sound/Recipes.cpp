#include "engine/sound/Recipes.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/data/json.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <cmath>
#include <memory>
#include <sstream>

namespace engine::synth {

float Line::At(float time) const {
    if (points.empty()) return 0;
    if (time <= points.front().time) return points.front().value;
    const auto next =
        std::upper_bound(points.begin(), points.end(), time, [](float t, const Point& p) { return t < p.time; });
    if (next == points.end()) return points.back().value;
    const Point &a = *(next - 1), &b = *next;
    return a.value + (b.value - a.value) * (time - a.time) / (b.time - a.time);
}

bool Effect::IsTuned() const {
    return std::any_of(layers.begin(), layers.end(),
                       [](const Layer& layer) { return layer.pitch.named || !layer.instrument.empty(); });
}

bool ReadNote(const std::string& text, float& semitones) {
    constexpr int above[]{0, 2, -9, -7, -5, -4, -2};  // A, B and the C to G below them
    if (text.size() < 2 || text[0] < 'A' || text[0] > 'G') return false;
    int note = above[text[0] - 'A'];
    const bool altered = text[1] == '#' || text[1] == 'b';
    if (altered) note += text[1] == '#' ? 1 : -1;
    if (text.size() != (altered ? 3u : 2u) || text.back() < '0' || text.back() > '9') return false;
    semitones = static_cast<float>(note + 12 * (text.back() - '4'));
    return true;
}

std::vector<Token> ReadTokens(const std::string& text, int& length) {
    std::vector<Token> tokens;
    std::istringstream words(text);
    length = 0;
    bool silent = true;
    for (std::string word; words >> word;) {
        if (word == "|") continue;
        if (word == ".") {
            if (!silent) ++tokens.back().steps;
        } else if (word == "-") {
            silent = true;
        } else {
            Token token;
            token.start = length;
            if (word.back() == '!' || word.back() == '?') {
                token.loudness = word.back() == '!' ? 1.35f : 0.6f;
                word.pop_back();
            }
            std::istringstream notes(word);
            for (std::string note; std::getline(notes, note, '+');) token.notes.push_back(note);
            tokens.push_back(std::move(token));
            silent = false;
        }
        ++length;
    }
    return tokens;
}

// Reading

namespace {

/// The five notes that all keys of the music share: C, D, E, G and A.
bool IsInScale(float semitones) {
    const int note = (static_cast<int>(std::lround(semitones)) % 12 + 12) % 12;
    return note == 0 || note == 3 || note == 5 || note == 7 || note == 10;
}

void ReadPoints(const Json& value, Line& out, DataReader& reader, const std::function<float(const Json&)>& read) {
    out.points.clear();
    if (!value.is_array()) return void(out.points.push_back({0, read(value)}));
    for (const Json& point : value) {
        if (!point.is_array() || point.size() != 2 || !point[0].is_number())
            return reader.Problem("expected a list of [time, value]");
        out.points.push_back({point[0].get<float>(), read(point[1])});
        if (out.points.size() > 1 && out.points[out.points.size() - 2].time > out.points.back().time)
            return reader.Problem("the times must rise");
    }
}

}  // namespace

void ReadData(const Json& value, Line& out, DataReader& reader) {
    ReadPoints(value, out, reader, [&](const Json& number) {
        float v = 0;
        ReadData(number, v, reader);
        return v;
    });
}

void ReadData(const Json& value, PitchLine& out, DataReader& reader) {
    ReadPoints(value, out, reader, [&](const Json& pitch) {
        float semitones = 0;
        if (pitch.is_number() && pitch.get<float>() > 0) return 12 * std::log2(pitch.get<float>() / 440);
        if (!pitch.is_string() || !ReadNote(pitch.get_ref<const std::string&>(), semitones))
            reader.Problem("expected Hz or a note such as \"C5\"");
        out.named = true;
        out.inScale = out.inScale && IsInScale(semitones);
        return semitones;
    });
}

void ReadData(const Json& value, Filter& out, DataReader& reader) {
    if (!value.is_array() || value.size() < 2 || value.size() > 3)
        return reader.Problem("expected [\"low\", \"band\" or \"high\", a frequency, q]");
    ReadData(value[0], out.kind, reader);
    ReadData(value[1], out.frequency, reader);
    if (value.size() == 3) ReadData(value[2], out.q, reader);
}

void ReadData(const Json& value, Modulation& out, DataReader& reader) {
    if (!value.is_array() || value.size() != 2) return reader.Problem("expected [ratio, index]");
    ReadData(value[0], out.ratio, reader);
    ReadData(value[1], out.index, reader);
}

// Checking

namespace {

class Checker {
public:
    Checker(const Recipes& r, const std::string& file) : recipes(r), reader(file) {}

    void Effects() {
        float lastLevel = -1000;
        for (const char* rarity : {"common", "uncommon", "rare", "epic", "legendary", "mythical", "special"}) {
            const auto sound = recipes.effects.sounds.find(std::string("card/") + rarity);
            if (sound == recipes.effects.sounds.end()) continue;
            if (sound->second.trim < lastLevel)
                In(sound->first, [&] { reader.Problem("softer than the rarity below it"); });
            lastLevel = sound->second.trim;
        }
        for (const auto& [name, effect] : recipes.effects.sounds)
            In(name, [&] {
                const auto family = recipes.effects.families.find(name.substr(0, name.find('/')));
                if (family == recipes.effects.families.end()) reader.Problem("there is no family of this name");
                else Known(recipes.effects.rooms, family->second.room, "room");
                Known(recipes.effects.rooms, effect.room, "room");
                if (effect.variants < 1) reader.Problem("it needs at least one variant");
                for (const synth::Layer& layer : effect.layers) Layer(layer, true);
            });
    }

    void Music() {
        for (const auto& [name, layers] : recipes.music.instruments)
            In(name, [&] {
                for (const synth::Layer& layer : layers) Layer(layer, false);
            });
        for (const auto& [name, song] : recipes.music.songs) In(name, [&] { Song(song); });
    }

private:
    template <class F>
    void In(const std::string& step, F check) {
        const DataReader::Inside inside(reader, step);
        check();
    }
    template <class Map>
    bool Known(const Map& all, const std::string& name, const char* what) {
        if (name.empty() || name == "none" || all.contains(name)) return true;
        reader.Problem("there is no " + std::string(what) + " '" + name + "'");
        return false;
    }

    void Layer(const synth::Layer& layer, bool inEffect) {
        Known(recipes.effects.bodies, layer.body, "body");
        Known(recipes.music.instruments, layer.instrument, "instrument");
        const int sources = (layer.source != Source::none) + !layer.body.empty() + !layer.instrument.empty();
        if (sources != 1) reader.Problem("a layer needs one of source, body and instrument");
        if (inEffect && !layer.pitch.inScale) reader.Problem("effects play no notes but C D E G A");
        if (layer.step <= 0 || layer.decay <= 0 || layer.attack < 0 || layer.repeat.times < 1)
            reader.Problem("a length that can't be");
        int length = 0;
        for (const Token& token : ReadTokens(layer.notes, length))
            for (const std::string& note : token.notes) {
                float semitones = 0;
                if (!ReadNote(note, semitones)) reader.Problem("'" + note + "' is no note");
                else if (!IsInScale(semitones)) reader.Problem("effects play no notes but C D E G A, here " + note);
            }
    }

    void Song(const synth::Song& song) {
        Known(recipes.effects.rooms, song.room, "room");
        for (const auto& [name, track] : song.tracks)
            In(name, [&] { Known(recipes.music.instruments, track.instrument, "instrument"); });
        std::istringstream order(song.order);
        for (std::string name; order >> name;) Known(song.sections, name, "section");
        for (const auto& [name, section] : song.sections)
            In(name, [&] {
                std::istringstream words(section.chords);
                int chords = 0;
                for (std::string word; words >> word;) chords += word != "|";
                const float beats = static_cast<float>(song.beats * (section.bars > 0 ? section.bars : chords));
                for (const auto& [part, text] : section.parts) In(part, [&] { Part(song, part, text, beats); });
            });
    }

    void Part(const synth::Song& song, const std::string& name, const std::string& text, float beats) {
        const auto track = song.tracks.find(name);
        if (track == song.tracks.end()) return reader.Problem("there is no track of this name");
        const std::string* notes = &text;
        if (text.starts_with('@')) {
            if (!Known(recipes.music.patterns, text.substr(1), "pattern")) return;
            notes = &recipes.music.patterns.at(text.substr(1));
        }
        int steps = 0;
        const auto tokens = ReadTokens(*notes, steps);
        const float times = beats / (static_cast<float>(steps) * track->second.grid);
        if (steps == 0 || std::abs(times - std::round(times)) > 1e-3f)
            reader.Problem("its length doesn't divide that of its section");
        float ignored;
        for (const Token& token : tokens)
            for (const std::string& note : token.notes)
                if (!ReadNote(note, ignored) &&
                    (note.size() != 1 || std::string("1234RVTNx").find(note) == std::string::npos))
                    reader.Problem("'" + note + "' is no note");
    }

    const Recipes& recipes;
    DataReader reader;
};

template <class T>
void ReadFile(const char* name, T& out) {
    DataReader reader(name);
    try {
        ReadData(ReadJson(DataFolder() / name), out, reader);
    } catch (const FileError& e) {
        reader.Problem(e.what());
    }
}

}  // namespace

std::shared_ptr<const Recipes> Recipes::Share() {
    static std::shared_ptr<const Recipes> loaded;
    static int version = -1;
    if (loaded && version == DataVersion()) return loaded;
    version = DataVersion();
    auto recipes = std::make_shared<Recipes>();
    if (std::filesystem::exists(DataFolder() / "sound")) {
        ReadFile("sound/effects.json", recipes->effects);
        ReadFile("sound/music.json", recipes->music);
        Checker(*recipes, "sound/effects.json").Effects();
        Checker(*recipes, "sound/music.json").Music();
    } else {
        LogWarning("There is no folder ", (DataFolder() / "sound").string(), ": the game is silent");
        recipes->missing = true;
    }
    return loaded = std::move(recipes);
}

}  // namespace engine::synth
