#pragma once

#include "player/Character.h"

namespace survival {

/// Makes hard landings hurt, in proportion to their speed.
class FallDamageHandler : public player::CharacterBehaviour {
protected:
    void OnInitialized() override;

private:
    void Land(float speed);

    bool m_EnableDamage = true;
    float m_MinFallSpeed = 12;    // metres a second; slower ones do nothing
    float m_FatalFallSpeed = 30;  // costs 100

    BOOST_DESCRIBE_CLASS(FallDamageHandler, (player::CharacterBehaviour), (), (),
                         (m_EnableDamage, m_MinFallSpeed, m_FatalFallSpeed))
};

}  // namespace survival
