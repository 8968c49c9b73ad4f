#include "world/Door.h"

#include "engine/data/describe.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "engine/time/Random.h"
#include "engine/time/Smooth.h"

namespace world {

using namespace engine;

REGISTER_COMPONENT(Door)

void Door::WhenCreated() {
    for (Leaf& leaf : leaves)
        if (leaf.m_Model) leaf.closed = leaf.m_Model->LocalRotation();
    SetInteractionText(Phrase::Entry("General/Door"));
}

// Leaves

bool Door::Leaf::IsAt(Quat turn) const { return AngleBetween(m_Model->LocalRotation(), turn) <= 0.5f; }

void Door::Leaf::SetSolid(bool solid) const {
    for (Collider* collider : m_Model->GetComponentsInChildren<Collider>(true)) collider->SetEnabled(solid);
}

bool Door::IsOpen() const { return !leaves.empty() && !leaves.front().IsAt(leaves.front().closed); }

// Using it

void Door::OnInteract(player::ICharacter& character) {
    if (needLevelForInteract && !IsLevelRequired()) return;
    if (!Time::Reached(m_NextTimeCanInteract)) return;
    Interactable::OnInteract(character);
    Start(IsLocked ? Rattle() : Swing(character.GetTransform().Forward()));
}

void Door::OpenClose(Component* openerPeople) {
    Start(Swing(openerPeople ? openerPeople->GetTransform().Forward() : GetTransform().Forward()));
}

void Door::LockDoor() {
    Shut();
    SetInteractionEnabled(false);
}

void Door::Shut() {
    moving.Stop();
    for (const Leaf& leaf : leaves) {
        leaf.m_Model->SetLocalRotation(leaf.closed);
        leaf.SetSolid(true);
    }
}

void Door::Start(Routine routine) {
    moving.Stop();
    moving = StartRoutine(std::move(routine));
    m_NextTimeCanInteract = Time::now + m_InteractionThreshold;
}

Routine Door::Swing(Vec3 direction) {
    if (leaves.empty()) co_return;
    const bool opens = !IsOpen();
    const float side = glm::dot(direction, leaves.front().m_Model->Forward()) > 0 ? 1.0f : -1.0f;
    std::vector<Quat> goals;
    for (const Leaf& leaf : leaves) {
        goals.push_back(opens ? leaf.closed * FromEuler(leaf.m_OpenRotation * side) : leaf.closed);
        leaf.SetSolid(false);  // nobody is hit by it
    }
    Sound::PlayAt(opens ? m_DoorOpen : m_DoorClose, GetTransform().Position());
    while (!leaves.front().IsAt(goals.front())) {
        for (std::size_t i = 0; i < leaves.size(); ++i)
            leaves[i].m_Model->SetLocalRotation(
                glm::slerp(leaves[i].m_Model->LocalRotation(), goals[i], Share(m_AnimationSpeed)));
        co_await NextFrame();
    }
    for (std::size_t i = 0; i < leaves.size(); ++i) {
        leaves[i].m_Model->SetLocalRotation(goals[i]);
        leaves[i].SetSolid(true);
    }
}

Routine Door::Rattle() {
    Sound::PlayAt(m_DoorLocked, GetTransform().Position());
    const double start = Time::now;
    for (float calm = 0; calm < 1; calm = static_cast<float>(Time::now - start) / m_LockedAnimationDuration) {
        for (const Leaf& leaf : leaves) {
            const float jitter = Random::Float(-1, 1) * m_LockedAnimationRange * (1 - calm);
            leaf.m_Model->SetLocalRotation(leaf.closed * AngleAxis(jitter, up));
        }
        co_await NextFrame();
    }
    for (const Leaf& leaf : leaves) leaf.m_Model->SetLocalRotation(leaf.closed);
}

core::ISaveableComponent::SaveList Door::SaveMembers() {
    std::vector<Quat> turns;
    for (const Leaf& leaf : leaves) turns.push_back(leaf.m_Model->LocalRotation());
    return {IsLocked, turns};
}

void Door::LoadMembers(const SaveList& members) {
    std::vector<Quat> turns;
    members.Read(IsLocked, turns);
    for (std::size_t i = 0; i < std::min(leaves.size(), turns.size()); ++i)
        leaves[i].m_Model->SetLocalRotation(turns[i]);
}

}  // namespace world
