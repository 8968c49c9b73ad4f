#pragma once

#include "core/saves/ISaveableComponent.h"
#include "player/Interactable.h"
#include "survival/camp/FireEffects.h"

namespace survival {

/// A light that whoever uses it switches on and off.
class StandingTorch : public player::Interactable, public core::ISaveableComponent {
public:
    void EnableFire(bool on);

    void OnInteract(player::ICharacter& character) override;

    SaveList SaveMembers() override { return {m_FireEnabled}; }
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenCreated() override { EnableFire(false); }

private:
    float m_MinToggleTime = 0.5f;  // seconds
    engine::TextEntry m_EnableFireText, m_DisableFireText;
    engine::Ref<FireEffects> m_FireFX;

    bool m_FireEnabled = false;
    double m_NextToggleTime = 0;

    BOOST_DESCRIBE_CLASS(StandingTorch, (player::Interactable), (EnableFire), (),
                         (m_MinToggleTime, m_EnableFireText, m_DisableFireText, m_FireFX))
};

}  // namespace survival
