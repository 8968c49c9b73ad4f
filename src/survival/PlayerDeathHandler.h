#pragma once

#include "player/Character.h"

namespace survival {

/// What happens to the player's body when they die, and when they come back where they fell.
class PlayerDeathHandler : public player::CharacterBehaviour {
protected:
    void OnInitialized() override;
    void WhenStarted() override;

private:
    void Die();
    void ComeBack();
    engine::Routine StandUp();

    BOOST_DESCRIBE_CLASS(PlayerDeathHandler, (player::CharacterBehaviour), (), (), ())
};

}  // namespace survival
