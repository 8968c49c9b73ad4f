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

    /// From its start; the one that plays goes on if it is asked for again, or turns round where it is.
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
    void Start(const std::string& clip, float direction);

    std::unique_ptr<Player> player;
    bool playing = false;

    BOOST_DESCRIBE_CLASS(ClipPlayer, (Component), (Play, PlayBackwards, Show, Stop, clips, speed, onEnd), (), ())
};

}  // namespace engine
