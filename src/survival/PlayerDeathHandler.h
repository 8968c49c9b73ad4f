#pragma once

#include "player/Character.h"

namespace survival {

/// What happens to the player's body when they die, and when they come back where they fell.
class PlayerDeathHandler : public player::CharacterBehaviour {
public:
    enum ItemDropType { All, None };

    ItemDropType m_ItemDropType = None;  // what falls out of the pockets

protected:
    void OnInitialized() override;
    void WhenStarted() override;

private:
    void Die();
    void DropItems();
    void ComeBack();
    engine::Routine StandUp();

    BOOST_DESCRIBE_NESTED_ENUM(ItemDropType, All, None)
    BOOST_DESCRIBE_CLASS(PlayerDeathHandler, (player::CharacterBehaviour), (m_ItemDropType), (), ())
};

}  // namespace survival
