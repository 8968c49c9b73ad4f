#include "player/Player.h"

#include "engine/data/describe.h"

namespace player {

REGISTER_COMPONENT(Player)

void Player::SetLocalPlayer(Player* player) {
    if (player == m_Player.Get()) return;
    m_Player = player;
    onLocalPlayerChanged.Raise(player);
}

void Player::WhenCreated() {
    if (LocalPlayer()) {
        engine::Destroy(this);
        return;
    }
    Character::WhenCreated();
    SetLocalPlayer(this);
}

void Player::WhenStarted() {
    if (LocalPlayer() != this) return;
    Character::WhenStarted();
    PlayerStartMethodCompleted.Raise();
}

void Player::WhenDestroyed() {
    if (LocalPlayer() == this) SetLocalPlayer(nullptr);
}

}  // namespace player
