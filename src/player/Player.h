#pragma once

#include "player/Character.h"

namespace player {

/// The one who plays. Created from a template after a game has loaded; reach it as Player::LocalPlayer() and its parts
/// like this, afresh each time:
///
///     if (auto* hands = Player::Module<InteractionHandler>()) ...
class Player : public Character {
public:
    static Player* LocalPlayer() { return m_Player; }
    static void SetLocalPlayer(Player* player);
    /// Null when nobody plays, too.
    template <class T>
    static T* Module() {
        return m_Player ? m_Player->GetModule<T>() : nullptr;
    }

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
