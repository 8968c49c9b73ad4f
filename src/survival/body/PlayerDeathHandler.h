#pragma once

#include "player/Character.h"

namespace survival {

/// What happens to the player's body when they die, and when they come back where they fell.
class PlayerDeathHandler : public player::CharacterBehaviour {
public:
    enum ItemDropType { All, Equipped, None };

    ItemDropType m_ItemDropType = None;  // of what is in the pockets; Equipped: what is in the hands

protected:
    void OnInitialized() override;
    void WhenStarted() override;

private:
    void Die();
    void DropItems();
    void ComeBack();
    engine::Routine StandUp();

    BOOST_DESCRIBE_NESTED_ENUM(ItemDropType, All, Equipped, None)
    BOOST_DESCRIBE_CLASS(PlayerDeathHandler, (player::CharacterBehaviour), (m_ItemDropType), (), ())
};

}  // namespace survival
