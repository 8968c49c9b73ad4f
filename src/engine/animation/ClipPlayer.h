#pragma once

#include "engine/animation/AnimationClip.h"
#include "engine/object/Component.h"

#include <map>

namespace engine {

/// Plays single clips by name, for lids, drawers and flaps:
///
///     "ClipPlayer": { "clips": { "Open": "box_open" } }
///
///     player->Play("Open");            // opens
///     player->PlayBackwards("Open");   // closes, from wherever the lid is
class ClipPlayer : public Component {
public:
    ClipPlayer();
    ~ClipPlayer() override;

    /// On from where it stands, or from its start when it is at its end or another clip was played.
    void Play(const std::string& clip);
    void PlayBackwards(const std::string& clip);
    /// Shows the start (0) or the end (1) of a clip, or what lies between, and stays there.
    void Show(const std::string& clip, float at);
    void Stop();
    bool IsPlaying() const { return playing; }

    std::map<std::string, Ref<AnimationClip>> clips;
    float speed = 1;
    Event<> onEnd;  // reached the end, or the start when played backwards

protected:
    void EachFrame() override;

private:
    struct Player;
    bool Choose(const std::string& clip);
    void Start(const std::string& clip, float direction);
    void Set();

    std::unique_ptr<Player> player;
    bool playing = false;

    BOOST_DESCRIBE_CLASS(ClipPlayer, (Component), (Play, PlayBackwards, Show, Stop, clips, speed, onEnd), (), ())
};

}  // namespace engine
