#pragma once

#include "engine/sound/AudioSource.h"

#include <array>

namespace casino {

/// Plays the ambience of the casino to who is inside: in the trigger on this object, which fills the room.
class CasinoOpenLeaveDoor : public engine::Component {
protected:
    void WhenTriggerEntered(engine::Collider& other) override;
    void WhenTriggerLeft(engine::Collider& other) override;
    void EachFrame() override;

private:
    std::vector<engine::Ref<engine::AudioSource>> ambianceCasino;
    bool playerIn = false;
    float volume = 0;

    BOOST_DESCRIBE_CLASS(CasinoOpenLeaveDoor, (engine::Component), (), (), (ambianceCasino))
};

}  // namespace casino
