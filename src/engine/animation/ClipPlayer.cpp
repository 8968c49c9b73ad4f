#include "engine/animation/ClipPlayer.h"

#include "engine/animation/TrackTargets.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/time/Time.h"

namespace engine {

struct ClipPlayer::Player {
    explicit Player(SceneObject& object) : targets(object) {}
    TrackTargets targets;
    TrackTargets::Values values;  // as last set; what the playing clip doesn't name stays
    Ref<AnimationClip> clip;
    float time = 0, direction = 1;
    bool begun = false;
};

ClipPlayer::ClipPlayer() = default;
ClipPlayer::~ClipPlayer() = default;

bool ClipPlayer::Choose(const std::string& name) {
    const auto found = clips.find(name);
    if (found == clips.end() || !found->second) {
        LogWarning(Object().Path(), " has no clip '", name, "'");
        return false;
    }
    if (!player) player = std::make_unique<Player>(Object());
    player->targets.Prepare(*found->second);
    if (player->clip == found->second) return true;
    player->clip = found->second;
    player->time = -1;
    return true;
}

void ClipPlayer::Start(const std::string& clip, float direction) {
    if (!Choose(clip)) return;
    const float length = player->clip->length;
    const bool first = player->time < 0;
    if (first || (direction > 0 ? player->time >= length : player->time <= 0)) {
        player->time = direction > 0 ? 0 : length;
        player->begun = false;
    }
    player->direction = direction;
    playing = true;
}

void ClipPlayer::Play(const std::string& clip) { Start(clip, 1); }
void ClipPlayer::PlayBackwards(const std::string& clip) { Start(clip, -1); }
void ClipPlayer::Stop() { playing = false; }

void ClipPlayer::Show(const std::string& clip, float at) {
    if (!Choose(clip)) return;
    playing = false;
    player->time = at * player->clip->length;
    Set();
}

void ClipPlayer::Set() {
    const TrackTargets::Values& rest = player->targets.Rest();
    player->values.insert(player->values.end(), rest.begin() + static_cast<long>(player->values.size()), rest.end());
    player->targets.Apply(*player->clip, player->time, player->values);
    player->targets.Set(player->values);
}

void ClipPlayer::EachFrame() {
    if (!playing) return;
    if (!player->clip) return Stop();
    const AnimationClip& clip = *player->clip;
    // Events of the very first moment belong to the first stretch.
    const float from = player->begun ? player->time : player->time - 1e-6f * player->direction;
    player->begun = true;
    float to = player->time + Time::delta * speed * player->direction;
    const bool ends = !clip.loop && (to >= clip.length || to <= 0) && to != from;
    player->time = clip.loop ? Repeat(to, clip.length) : to = std::clamp(to, 0.0f, clip.length);
    Set();
    if (ends) playing = false;
    const Ref<ClipPlayer> alive(this);
    CallEvents(clip.events, from, to, clip.length, clip.loop, Object());
    if (ends && alive) onEnd.Raise();
}

REGISTER_COMPONENT(ClipPlayer)

}  // namespace engine
