#include "world/home/Door.h"

#include "engine/data/describe.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/CapsuleMover.h"
#include "engine/physics/physics.h"
#include "engine/sound/Sound.h"
#include "engine/time/Smooth.h"

namespace world {

using namespace engine;

REGISTER_COMPONENT(Door)

void Door::WhenCreated() {
    for (Leaf& leaf : leaves)
        if (leaf.m_Model) leaf.closed = leaf.m_Model->LocalRotation();
    SetInteractionText(m_Name);
}

void Door::WhenStarted() {
    constexpr float step = 0.3f;  // metres
    for (const Leaf& leaf : leaves)
        for (const Collider* collider : leaf.m_Model->GetComponentsInChildren<Collider>())
            doorway.Include(collider->GetBounds());
    doorway = {doorway.min - step, doorway.max + step};
}

void Door::EachFrame() {
    const bool passable = opensForPeople && !IsLocked;
    if (passable) LetPeopleThrough();
    for (const Leaf& leaf : leaves) leaf.SetInTheWay(!swings && (!passable || IsOpen()));
    LetPlayerThrough();
}

// Leaves

/// `side` is 1 or -1: it swings both ways.
Quat Door::Leaf::OpenTurn(float side) const { return closed * FromEuler(m_OpenRotation * side); }

bool Door::Leaf::IsAt(Quat turn) const { return AngleBetween(m_Model->LocalRotation(), turn) <= 0.5f; }

void Door::Leaf::Shut() const {
    m_Model->SetLocalRotation(closed);
    SetSolid(true);
}

void Door::Leaf::SetSolid(bool solid) const {
    for (Collider* collider : m_Model->GetComponentsInChildren<Collider>(true)) collider->SetEnabled(solid);
}

void Door::Leaf::SetInTheWay(bool inTheWay) const {
    if (auto* obstacle = m_Model->GetComponent<NavObstacle>()) obstacle->SetEnabled(inTheWay);
}

bool Door::IsOpen() const { return !leaves.empty() && !leaves.front().IsAt(leaves.front().closed); }

// Using it

void Door::OnInteract(player::ICharacter& character) {
    if (needLevelForInteract && !IsLevelRequired()) return;
    if (!Time::Reached(m_NextTimeCanInteract)) return;
    Interactable::OnInteract(character);
    letsPeopleThrough = false;
    Start(IsLocked ? Rattle() : Swing(character.GetTransform().Position()));
}

void Door::OpenClose(Component* openerPeople) {
    letsPeopleThrough = false;
    Start(Swing(openerPeople ? openerPeople->GetTransform().Position() : GetTransform().Position()));
}

void Door::LockDoor() {
    Shut();
    SetInteractionEnabled(false);
}

void Door::Shut() {
    moving.Stop();
    swings = false;
    for (const Leaf& leaf : leaves) leaf.Shut();
}

void Door::Start(Routine routine) {
    moving.Stop();
    moving = StartRoutine(std::move(routine));
    m_NextTimeCanInteract = Time::now + m_InteractionThreshold;
}

const NavAgent* Door::WhoWantsThrough() const {
    constexpr float sight = 1.5f, stride = 0.5f;  // metres
    for (const NavAgent* walker : NavAgent::All()) {
        if (glm::distance(walker->GetTransform().Position(), doorway.Center()) > sight + doorway.Size().y) continue;
        for (float ahead = 0; ahead <= sight; ahead += stride)
            if (doorway.Contains(walker->PlaceAhead(ahead))) return walker;
    }
    return nullptr;
}

void Door::LetPeopleThrough() {
    constexpr float patience = 1;  // seconds until it falls shut
    const bool open = IsOpen();
    if (open && !letsPeopleThrough) return;
    if (const NavAgent* walker = WhoWantsThrough()) {
        lastWanted = Time::now;
        if (open || swings) return;
        letsPeopleThrough = true;
        Start(Swing(walker->GetTransform().Position()));
    } else if (open && !swings && Time::now - lastWanted > patience &&
               !(NavAgent::player && doorway.Contains(NavAgent::player->Position()))) {
        Start(Swing(doorway.Center()));
    }
}

void Door::LetPlayerThrough() {
    CapsuleMover* player = IsOpen() && NavAgent::player ? NavAgent::player->GetComponent<CapsuleMover>() : nullptr;
    if (player == passing.Get()) return;
    for (const Leaf& leaf : leaves) {
        if (auto* handle = leaf.m_Model->GetComponent<Interactable>()) handle->givesWay = player;
        for (Collider* collider : leaf.m_Model->GetComponentsInChildren<Collider>(true)) {
            if (passing) Physics::IgnoreCollision(*passing, *collider, false);
            if (player) Physics::IgnoreCollision(*player, *collider);
        }
    }
    passing = player;
}

Routine Door::Swing(Vec3 opener) {
    if (leaves.empty()) co_return;
    const bool opens = !IsOpen();
    const Leaf& first = leaves.front();
    const Vec3 ahead =
        first.m_Model->Rotation() * glm::inverse(first.m_Model->LocalRotation()) * first.closed * forward;
    const float side = glm::dot(first.m_Model->Position() - opener, ahead) >= 0 ? 1.0f : -1.0f;
    swings = true;
    std::vector<Quat> goals;
    for (const Leaf& leaf : leaves) {
        goals.push_back(opens ? leaf.OpenTurn(side) : leaf.closed);
        leaf.SetSolid(false);  // nobody is hit by it
    }
    Sound::PlayAt(opens ? m_DoorOpen : m_DoorClose, GetTransform().Position());
    if (opens && side > 0) Sound::PlayAt(m_Bell, GetTransform().Position(), 0.6f);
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
    swings = false;
}

Routine Door::Rattle() {
    Sound::PlayAt(m_DoorLocked, GetTransform().Position());
    constexpr float jerks = 3;
    swings = false;
    const double start = Time::now;
    for (float done = 0; done < 1; done = static_cast<float>(Time::now - start) / m_LockedAnimationDuration) {
        const float turn = std::sin(done * jerks * 2 * pi) * (1 - done) * m_LockedAnimationRange;
        for (const Leaf& leaf : leaves) leaf.m_Model->SetLocalRotation(leaf.closed * AngleAxis(turn, up));
        co_await NextFrame();
    }
    for (const Leaf& leaf : leaves) leaf.Shut();
}

core::ISaveableComponent::SaveList Door::SaveMembers() {
    std::vector<Quat> turns;
    // One that people are just going through is shut when the game goes on without them.
    for (const Leaf& leaf : leaves) turns.push_back(letsPeopleThrough ? leaf.closed : leaf.m_Model->LocalRotation());
    return {IsLocked, turns};
}

void Door::LoadMembers(const SaveList& members) {
    std::vector<Quat> turns;
    members.Read(IsLocked, turns);
    for (std::size_t i = 0; i < std::min(leaves.size(), turns.size()); ++i) {
        // One that was swinging when the game was saved has arrived: ajar, it would be in everybody's way.
        const Leaf& leaf = leaves[i];
        leaf.m_Model->SetLocalRotation(std::ranges::min({leaf.closed, leaf.OpenTurn(1), leaf.OpenTurn(-1)}, {},
                                                        [&](Quat end) { return AngleBetween(end, turns[i]); }));
    }
}

}  // namespace world
