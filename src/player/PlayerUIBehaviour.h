#pragma once

#include "player/Character.h"

namespace player {

/// Base of every screen that serves the player: it learns whom when the player is ready, and is asked to update once a
/// frame from then on. Look up the player's parts in OnAttachment, not earlier.
class PlayerUIBehaviour : public engine::Component {
public:
    /// None until it is attached.
    player::ICharacter* LocalPlayer() const { return localPlayer; }
    bool IsInitialized() const { return initialized; }
    void InitBehaviour(player::ICharacter& player);

    template <class T>
    T* GetModule() const {
        return localPlayer ? localPlayer->GetModule<T>() : nullptr;
    }

    virtual void OnAttachment() {}
    virtual void OnDetachment() {}
    virtual void OnInterfaceUpdate() {}

private:
    engine::Ref<player::ICharacter> localPlayer;
    bool initialized = false;

    BOOST_DESCRIBE_CLASS(PlayerUIBehaviour, (engine::Component), (), (), ())
};

/// At the root of the player's interface: attaches everything below it to the player, once they are there.
class PlayerUIBehavioursManager : public engine::Component {
public:
    void AttachToPlayer(player::ICharacter* player);
    void DetachFromPlayer(const player::ICharacter* player);
    void AddBehaviour(PlayerUIBehaviour& behaviour);
    void RemoveBehaviour(PlayerUIBehaviour& behaviour);

protected:
    void EachFrame() override;
    void WhenDisabled() override;

private:
    void Attach();

    std::vector<engine::Ref<PlayerUIBehaviour>> m_UIBehaviours;  // in tree order
    engine::Ref<player::ICharacter> m_AttachedPlayer;

    BOOST_DESCRIBE_CLASS(PlayerUIBehavioursManager, (engine::Component), (), (), ())
};

}  // namespace player
