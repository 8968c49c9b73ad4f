#include "player/Character.h"

#include "engine/data/describe.h"
#include "engine/physics/Collider.h"

namespace player {

using namespace engine;

REGISTER_COMPONENT(Character)

void Character::WhenCreated() {
    // All are known before the first is set up, so that each can look up the others.
    for (CharacterBehaviour* behaviour : Object().GetComponentsInChildren<CharacterBehaviour>(true))
        m_Behaviours.emplace_back(behaviour);
    SetupBehaviours();
}

void Character::WhenStarted() {
    SetupBehaviours();  // those that came after the creation
    IsInitialized = true;
    onInitialized.Raise();
}

void Character::SetupBehaviours() {
    for (const Ref<CharacterBehaviour> behaviour : Object().GetComponentsInChildren<CharacterBehaviour>(true))
        if (behaviour && !behaviour->IsInitialized()) behaviour->InititalizeBehaviour(*this);
}

bool Character::HasCollider(const Collider& collider) const {
    return collider.GetTransform().IsChildOf(GetTransform());
}

void CharacterBehaviour::InititalizeBehaviour(ICharacter& character) {
    m_Character = &character;
    initialized = true;
    OnInitialized();
}

ICharacter* CharacterBehaviour::GetCharacter() const {
    if (!m_Character) m_Character = GetComponentInParent<ICharacter>(true);
    return m_Character;
}

}  // namespace player
