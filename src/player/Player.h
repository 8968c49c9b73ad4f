#pragma once

#include "player/Character.h"

namespace player {

/// The one who plays. Created from a template after a game has loaded; reach it as Player::LocalPlayer() and its parts
/// through GetModule, afresh each time.
class Player : public Character {
public:
    static Player* LocalPlayer() { return m_Player; }
    static void SetLocalPlayer(Player* player);

    static inline engine::Event<Player*> onLocalPlayerChanged;
    static inline engine::Event<> PlayerStartMethodCompleted;  // it can act from now on

protected:
    void WhenCreated() override;  // a second player gives up being one
    void WhenStarted() override;
    void WhenDestroyed() override;

private:
    static inline engine::Ref<Player> m_Player;

    BOOST_DESCRIBE_CLASS(Player, (Character), (), (), ())
};

}  // namespace player
