#pragma once

#include "player/Character.h"

namespace player {

/// Holds the player still and shows the pointer while somebody talks with them.
class PlayerQuestManager : public CharacterBehaviour {
public:
    void DialogueStarted();
    void DialogueStopped();

protected:
    void WhenDisabled() override { DialogueStopped(); }

private:
    BOOST_DESCRIBE_CLASS(PlayerQuestManager, (CharacterBehaviour), (DialogueStarted, DialogueStopped), (), ())
};

}  // namespace player
