/*
 * Works out how loud each group of sounds is. Factor adds up decibels from the rules file, the
 * player's settings, the state of the mix and the rules by which groups step back for others, then
 * turns the sum into a factor for the amplitude. Blend starts a change of state, and RunFrame
 * moves that change and the stepping back along in real time. The rules are read when first needed
 * and again when the data version changes.
 */
#include "engine/sound/Mixer.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/DataCheck.h"
#include "engine/data/describe.h"
#include "engine/data/json.h"
#include "engine/sound/MixerRules.h"
#include "engine/sound/Recipes.h"
#include "engine/sound/Voices.h"
#include "engine/time/Time.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <cmath>
#include <memory>

namespace engine {
namespace {

using Levels = std::map<std::string, float>;

std::unique_ptr<const MixerRules> rules;
// Differs from the data's version when the rules are stale, and Get then reads them anew.
int rulesVersion = -1;  // of the data
Levels settings;        // of the player
Levels from, to;        // the state that the mix leaves, and the one it goes to
float blended = 1;      // share of the way
float blendTime = 0;
// Matched to stepBack by index and sized in RunFrame; until that has run, no group steps back.
std::vector<float> steppedBack;  // 0..1, by each rule of stepBack

float Find(const Levels& levels, const std::string& group) {
    // A group that isn't listed counts as 0 decibels, which changes nothing in a sum.
    const auto found = levels.find(group);
    return found == levels.end() ? 0 : found->second;
}
float StateOf(const std::string& group) { return Lerp(Find(from, group), Find(to, group), blended); }

const bool mixerChecked = DataCheck::Register("sound", [] { MixerRules::Get(); });  // which reads the recipes too

}  // namespace

// The reference holds until a call finds a newer data version, as the old rules are then
// destroyed. Don't keep it beyond the frame.
const MixerRules& MixerRules::Get() {
    if (!rules || rulesVersion != DataVersion()) {
        // Noted before reading, so a file that fails is reported once and not tried again on each
        // call until the data changes.
        rulesVersion = DataVersion();
        auto read = std::make_unique<MixerRules>();
        DataReader reader("sound/mixer.json");
        try {
            // Without recipes the rules aren't read and no group is known, which is why HasGroup
            // then accepts any name.
            if (!synth::Recipes::Get().missing) ReadData(ReadJson(DataFolder() / "sound/mixer.json"), *read, reader);
        } catch (const FileError& e) {
            reader.Problem(e.what());
        }
        const auto check = [&](const std::string& place, const std::string& group) {
            const DataReader::Inside inside(reader, place);
            if (!read->groups.contains(group)) reader.Problem("there is no group '" + group + "'");
        };
        for (const auto& [state, levels] : read->states)
            for (const auto& [group, level] : levels) check("states/" + state, group);
        for (const MixerRules::StepBack& rule : read->stepBack) {
            for (const std::string& group : rule.groups) check("stepBack", group);
            // A rule may leave forGroup empty and go by its list of sounds alone.
            if (!rule.forGroup.empty()) check("stepBack", rule.forGroup);
        }
        for (const std::string& group : read->everywhere) check("everywhere", group);
        rules = std::move(read);
    }
    return *rules;
}

bool Mixer::HasGroup(const std::string& group) {
    return MixerRules::Get().groups.contains(group) || synth::Recipes::Get().missing;
}

void Mixer::SetVolume(const std::string& group, float decibels) {
    if (!HasGroup(group)) return LogError("The mixer has no group '", group, "'");
    settings[group] = decibels;
}
float Mixer::Volume(const std::string& group) { return Find(settings, group); }

void Mixer::Blend(const std::string& state, float seconds) {
    const auto& states = MixerRules::Get().states;
    const auto found = states.find(state);
    if (found == states.end()) return LogError("The mixer has no state '", state, "'");
    Levels now;
    // The mix as it is at this moment becomes the start, so a blend broken off halfway from 0 to
    // -20 goes on from -10 without a jump. It is gathered apart because StateOf still reads from,
    // to and blended.
    for (const auto& [group, level] : MixerRules::Get().groups) now[group] = StateOf(group);
    from = std::move(now);
    to = found->second;
    // Without a time the new state holds at once, and RunFrame never divides by a blendTime of
    // zero.
    blended = seconds > 0 ? 0 : 1;
    blendTime = seconds;
}

void Mixer::PauseAll(bool pause) { Voices::allPaused = pause; }
bool Mixer::IsPaused() { return Voices::allPaused; }

float Mixer::Factor(const std::string& group) {
    const MixerRules& r = MixerRules::Get();
    // Adding decibels multiplies the factors: -20 and -20 make -40, a factor of 0.1 * 0.1 = 0.01.
    float level = Find(r.groups, group) + Find(settings, group) + StateOf(group);
    // A rule counts by its share: with a `by` of -12 and a share of 0.5 it adds -6.
    for (std::size_t i = 0; i < steppedBack.size(); ++i)
        if (steppedBack[i] > 0 && MixerRules::Holds(r.stepBack[i].groups, group))
            level += r.stepBack[i].by * steppedBack[i];
    // -20 gives 0.1. From -80 down it is a true zero and not the 0.0001 of the formula.
    // masterVolume isn't part of this.
    return level <= -80 ? 0 : std::pow(10.0f, level / 20);
}

void Mixer::RunFrame() {
    // A blend of 2 seconds gains 0.25 in a frame of 0.5. The limit makes it end at exactly 1,
    // which stops it.
    if (blended < 1) blended = std::min(blended + Time::realDelta / blendTime, 1.0f);
    const std::vector<MixerRules::StepBack>& rules = MixerRules::Get().stepBack;
    steppedBack.resize(rules.size());
    for (std::size_t i = 0; i < rules.size(); ++i) {
        // Goes by the voice's own volume, not by the mixer's: a group that the player has turned
        // down still makes others step back.
        const bool makesRoom = std::ranges::any_of(Voices::All(), [&rule = rules[i]](const auto& voice) {
            return !voice->done && !voice->paused && voice->placing.volume > 0 &&
                   (voice->placing.group == rule.forGroup || MixerRules::Holds(rule.sounds, voice->sound));
        });
        // `fall` is the time to step back, `rise` the time to return. The lower limit avoids
        // dividing by zero, and a time of 0 becomes a jump within a frame of ordinary length.
        const float time = std::max(makesRoom ? rules[i].fall : rules[i].rise, 1e-3f);
        steppedBack[i] = MoveTowards(steppedBack[i], makesRoom ? 1.0f : 0.0f, Time::realDelta / time);
    }
}

// The rules stay, as they depend on the data alone. blendTime needs no reset, being read only
// while blended is below 1.
void Mixer::Clear() {
    settings.clear();
    from.clear();
    to.clear();
    blended = 1;
    steppedBack.clear();
    masterVolume = 1;
}

}  // namespace engine
