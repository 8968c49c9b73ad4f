#pragma once

#include "player/Character.h"
#include "player/characterModules.h"

namespace survival {

/// Base of what follows a thing that can be held in the hands, such as its recoil or its sway. It stands on that thing
/// or below it, and learns who holds it as soon as it is taken up.
///
///     class Recoil : public WGTWieldableEventsListener<Recoil> {
///         void OnInitialized(player::ICharacter& character) override;
///     };
template <class T>
class WGTWieldableEventsListener : public engine::Component {
public:
    /// The one whose thing was taken up last.
    static T* Instance() { return m_Instance; }

    player::ICharacter* Character() const { return m_Character; }
    player::IWieldable* Wieldable() const { return m_Wieldable; }

protected:
    void WhenCreated() override {
        m_Wieldable = GetComponentInParent<player::IWieldable>(true);
        if (!m_Wieldable) return;
        m_Wieldable->onEquippingStarted.Add(this, [this] { OnWieldableEquipped(); });
        m_Wieldable->onHolsteringStarted.Add(this, [this](float speed) { OnWieldableHolstered(speed); });
    }
    virtual void OnWieldableEquipped() {
        m_Instance = static_cast<T*>(this);
        player::ICharacter* holder = m_Wieldable->Character();
        if (!holder || holder == m_Character) return;
        m_Character = holder;
        OnInitialized(*holder);
    }
    virtual void OnWieldableHolstered(float /*holsterSpeed*/) {}
    /// Somebody holds it who didn't before.
    virtual void OnInitialized(player::ICharacter& /*character*/) {}

private:
    static inline engine::Ref<T> m_Instance;
    engine::Ref<player::ICharacter> m_Character;
    engine::Ref<player::IWieldable> m_Wieldable;

    BOOST_DESCRIBE_CLASS(WGTWieldableEventsListener, (engine::Component), (), (), ())
};

}  // namespace survival
