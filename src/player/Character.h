#pragma once

#include "engine/object/object.h"

#include <typeindex>
#include <unordered_map>
#include <vector>

namespace player {

class CharacterBehaviour;

enum class CharacterFaction { Generic = 1, Player = 2, Boar = 4 };
BOOST_DESCRIBE_ENUM(CharacterFaction, Generic, Player, Boar)

/// The hub of somebody who acts. What they can do lives in behaviours on this object or below it; the hub finds them,
/// hands itself to each once, and from then on answers who does what. It does nothing per frame.
///
///     struct ILookHandler { virtual Vec2 LookAngle() const = 0; };
///     class PlayerLookHandler : public CharacterBehaviour, public ILookHandler { ... };
///     if (auto* look = character.GetModule<ILookHandler>()) ...
class Character : public engine::Component {
public:
    bool IsInitialized = false;  // from the end of the first frame's start on
    bool IsHaveRycle = false;    // read and cleared by the recycling bins
    /// Raised once. Whoever comes later tests IsInitialized.
    engine::Event<> onInitialized;

    engine::Transform* ViewTransform() const { return m_View; }
    CharacterFaction Faction() const { return m_Faction; }

    /// The behaviour that implements the interface T; of several the first in the tree. Null when there is none.
    template <class T>
    T* GetModule() const {
        const auto known = m_ModulesByType.find(typeid(T));
        if (known != m_ModulesByType.end()) return dynamic_cast<T*>(known->second.Get());
        for (const engine::Ref<engine::Component>& module : m_Behaviours)
            if (T* found = dynamic_cast<T*>(module.Get())) {
                m_ModulesByType[typeid(T)] = module;
                return found;
            }
        if (IsInitialized) m_ModulesByType[typeid(T)] = nullptr;
        return nullptr;
    }
    /// Whether the collider belongs to this character.
    bool HasCollider(const engine::Collider& collider) const;

protected:
    void WhenCreated() override;
    void WhenStarted() override;

private:
    void SetupBehaviours();

    engine::Ref<engine::Transform> m_View;
    CharacterFaction m_Faction = CharacterFaction::Generic;
    std::vector<engine::Ref<engine::Component>> m_Behaviours;  // in tree order
    mutable std::unordered_map<std::type_index, engine::Ref<engine::Component>>
        m_ModulesByType;  // those asked for; null: nobody

    BOOST_DESCRIBE_CLASS(Character, (engine::Component), (), (), (m_View, m_Faction))
};

using ICharacter = Character;

/// Base of everything that belongs to a character. Set up in OnInitialized, never earlier: there all modules can be
/// looked up, though not all of them have had their own turn yet.
class CharacterBehaviour : public engine::Component {
public:
    bool IsInitialized() const { return initialized; }
    void InititalizeBehaviour(ICharacter& character);

    /// The one this belongs to; before its set-up the nearest above.
    ICharacter* GetCharacter() const;
    template <class T>
    T* GetModule() const {
        return m_Character ? m_Character->GetModule<T>() : nullptr;
    }

protected:
    virtual void OnInitialized() {}

private:
    mutable engine::Ref<ICharacter> m_Character;
    bool initialized = false;

    BOOST_DESCRIBE_CLASS(CharacterBehaviour, (engine::Component), (), (), ())
};

}  // namespace player
