#include "engine/sound/SoundBank.h"

#include "engine/base/Pool.h"
#include "engine/base/log.h"

#include <algorithm>
#include <atomic>
#include <memory>
#include <unordered_map>
#include <vector>

namespace engine {
namespace {

const std::string music = "music/";

struct Clip {
    std::string name;
    int variant;
    int turn;  // lower ones are built first
    synth::Pcm pcm;
    std::atomic<bool> ready = false;
};
std::vector<std::unique_ptr<Clip>> clips;
std::unordered_map<std::string, std::vector<Clip*>> byName;
PoolWork building;
std::atomic<std::size_t> built = 0;
struct AtExit {
    ~AtExit() { SoundBank::Stop(); }
} atExit;  // the program may end without having stopped the sound

/// What the player meets first: the menu, then the shop, then the rest of the day.
int Turn(const std::string& name) {
    constexpr const char* order[]{"ui/", "music/title", "step/", "shop/", "goods/", "till/", "place/", "music/radio_1"};
    for (int i = 0; i < static_cast<int>(std::size(order)); ++i)
        if (name.starts_with(order[i])) return i;
    return name.starts_with(music) ? 101 : 100;
}

void Build(const synth::Recipes& recipes, Clip& clip) {
    try {
        clip.pcm = clip.name.starts_with(music) ? synth::MakeSong(recipes, clip.name.substr(music.size()))
                                                : synth::MakeEffect(recipes, clip.name, clip.variant);
    } catch (const std::exception& e) {
        LogError("The sound '", clip.name, "' stays silent: ", e.what());
    }
    clip.ready = true;
    ++built;
}

}  // namespace

void SoundBank::Start() {
    Stop();
    const auto recipes = synth::Recipes::Share();
    const auto add = [](const std::string& name, int variant) {
        clips.push_back(std::make_unique<Clip>(name, variant, Turn(name)));
        byName[name].push_back(clips.back().get());
    };
    for (const auto& [name, effect] : recipes->effects.sounds)
        for (int variant = 0; variant < effect.variants; ++variant) add(name, variant);
    for (const auto& [name, song] : recipes->music.songs) add(music + name, 0);
    std::stable_sort(clips.begin(), clips.end(), [](const auto& a, const auto& b) { return a->turn < b->turn; });
    building = PoolWork(When::Soon, clips.size(), [recipes](std::size_t i) { Build(*recipes, *clips[i]); });
}

void SoundBank::Stop() {
    building = {};
    byName.clear();
    clips.clear();
    built = 0;
}

bool SoundBank::Has(const std::string& name) {
    const synth::Recipes& recipes = synth::Recipes::Get();
    if (recipes.missing) return true;
    return name.starts_with(music) ? recipes.music.songs.contains(name.substr(music.size()))
                                   : recipes.effects.sounds.contains(name);
}

int SoundBank::Variants(const std::string& name) {
    const auto& sounds = synth::Recipes::Get().effects.sounds;
    const auto found = sounds.find(name);
    return found == sounds.end() ? 1 : std::max(found->second.variants, 1);
}

const synth::Pcm* SoundBank::Find(const std::string& name, int variant) {
    const auto found = byName.find(name);
    if (found == byName.end() || variant >= static_cast<int>(found->second.size())) return nullptr;
    const Clip& clip = *found->second[static_cast<std::size_t>(variant)];
    return clip.ready ? &clip.pcm : nullptr;
}

float SoundBank::Length(const std::string& name) {
    if (!Has(name)) return 0;
    if (const synth::Pcm* pcm = Find(name, 0)) return pcm->Length();
    const synth::Recipes& recipes = synth::Recipes::Get();
    if (recipes.missing) return 1;
    return name.starts_with(music) ? synth::SongLength(recipes, name.substr(music.size()))
                                   : synth::EffectLength(recipes, name);
}

bool SoundBank::IsComplete() { return built == clips.size(); }

}  // namespace engine
