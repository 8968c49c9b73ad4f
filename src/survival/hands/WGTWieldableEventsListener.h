#pragma once

#include "player/WGTEventHandler.h"
#include "player/characterModules.h"

namespace survival {

/// Base of what follows a thing that can be held in the hands, such as its recoil or its sway. It stands on that thing
/// or below it, learns who holds it as soon as it is taken up, and hears its named events: "On Swing", "On Aim Start".
///
///     class Recoil : public WGTWieldableEventsListener<Recoil> {
///         void WhenCreated() override {
///             WGTWieldableEventsListener::WhenCreated();
///             OnEvents({"On Shoot"}, [this](float strength) { Kick(strength); });
///         }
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
    /// Called with the number that comes with any of these events of the thing.
    void OnEvents(const std::vector<std::string>& names, const std::function<void(float)>& react) {
        auto* events = GetComponentInParent<player::WGTEventHandler>(true);
        if (!events) return;
        for (const std::string& name : names) events->GetEvent(name).Add(this, react);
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

    /// One of the holder's modules; null while nobody holds it.
    template <class M>
    M* Module() const {
        return m_Character ? m_Character->GetModule<M>() : nullptr;
    }

private:
    static inline engine::Ref<T> m_Instance;
    engine::Ref<player::ICharacter> m_Character;
    engine::Ref<player::IWieldable> m_Wieldable;

    BOOST_DESCRIBE_CLASS(WGTWieldableEventsListener, (engine::Component), (), (), ())
};

}  // namespace survival
