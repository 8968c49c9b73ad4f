#pragma once

#include "player/Character.h"
#include "player/characterModules.h"

namespace player {

/// Slows the player down by what they carry and by hunger.
class CharacterVelocityHandler : public CharacterBehaviour {
protected:
    void OnInitialized() override;
    void EachFrame() override;

private:
    void TakeWieldable(engine::Component* wieldable);
    void Update();

    // How much each counts: 0 not at all, 1 fully.
    float m_LowVitalsVelocityMod = 1, m_WieldableWeightVelocityMod = 1, m_CarriablesCountVelocityMod = 1;
    engine::Ref<IWeightHandler> weight;  // of what is in the hands
    double nextLook = 0;                 // game time

    BOOST_DESCRIBE_CLASS(CharacterVelocityHandler, (CharacterBehaviour), (), (),
                         (m_LowVitalsVelocityMod, m_WieldableWeightVelocityMod, m_CarriablesCountVelocityMod))
};

}  // namespace player
