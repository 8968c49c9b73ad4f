#include "office/cleaning/Trash.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/graphics/Model.h"
#include "engine/physics/physics.h"
#include "engine/time/Random.h"
#include "engine/time/Tween.h"
#include "office/cleaning/RycleManager.h"
#include "player/Player.h"
#include "world/day/WorldManager.h"

namespace office {

using namespace engine;

REGISTER_COMPONENT(Trash)
REGISTER_COMPONENT(TrashCreatManager)

// A piece

void Trash::SetType(TrashType type) {
    static constexpr const char* names[] = {"OfficeCleaning/jar", "OfficeCleaning/tin", "OfficeCleaning/page",
                                            "OfficeCleaning/cup"};
    trashType = type;
    Need<Model>().SetShape(Text("old_office/trash kind=", static_cast<int>(type)));
    SetDescriptionText(Phrase::Entry(names[static_cast<int>(type)]));
}

void Trash::SetSolid(bool solid) {
    Need<Collider>().SetEnabled(solid);
    Need<Rigidbody>().SetEnabled(solid);
    SetInteractionEnabled(solid);
    Object().SetLayer(Layers::Find(solid ? "Item" : "Hands"));
}

void Trash::Hold(Transform* hand) {
    SetSolid(false);
    Object().SetActive(hand);
    if (!hand) return;
    GetTransform().SetParent(hand, false);
    GetTransform().SetLocalPosition(Vec3(0));
    GetTransform().SetLocalRotation(noTurn);
}

void Trash::Fall(Vec3 place, Vec3 velocity) {
    GetTransform().SetParent(nullptr);
    GetTransform().SetLocalScale(Vec3(1));
    GetTransform().SetPosition(place);
    Object().SetActive(true);
    SetSolid(true);
    // Whoever drops it stands nearly in it, and walks over it later.
    const auto* me = player::Player::LocalPlayer();
    if (auto* body = me ? me->GetComponent<Collider>() : nullptr) Physics::IgnoreCollision(Need<Collider>(), *body);
    Need<Rigidbody>().SetVelocity(velocity);
}

void Trash::FlyInto(Vec3 mouth) {
    constexpr float seconds = 0.45f;
    isThrownAway = true;
    SetSolid(false);
    GetTransform().SetParent(nullptr);
    Object().SetActive(true);
    Tween::Scale(GetTransform(), 1, seconds / 2);
    Tween::Jump(GetTransform(), mouth, 0.3f, 1, seconds).SetEase(Ease::Linear);
    Tween::TurnBy(GetTransform(), {300, 0, 60}, seconds);
    Destroy(&Object(), seconds);
}

void Trash::OnInteract(player::ICharacter& character) {
    Interactable::OnInteract(character);
    if (auto* bins = RycleManager::Instance(); bins && InteractionEnabled()) bins->Take(*this);
}

// Where it comes from

void TrashCreatManager::WhenCreated() {
    world::WorldManager::OnNextDayStarted.AddWhileEnabled(this, &TrashCreatManager::CreatTrash);
}

const std::vector<Ref<Trash>>& TrashCreatManager::Left() {
    std::erase_if(made, [](const auto& piece) { return !piece || piece->IsThrownAway(); });
    return made;
}

Trash* TrashCreatManager::AnyLying() {
    const auto lying = std::ranges::find_if(made, [](const auto& one) { return one && one->InteractionEnabled(); });
    return lying == made.end() ? nullptr : lying->Get();
}

bool TrashCreatManager::IsFree(const Transform& point) const {
    return std::ranges::none_of(made, [&](const auto& piece) {
        return glm::distance(piece->GetTransform().Position(), point.Position()) < 0.3f;
    });
}

void TrashCreatManager::CreatTrash() {
    int kind = Random::Int(0, 4);  // one after the other, so that no bin stays without work
    for (const auto& point : points) {
        if (Left().size() >= points.size()) return;
        if (IsFree(*point)) Make(static_cast<TrashType>(kind++ % 4), *point);
    }
}

void TrashCreatManager::PutOut(const std::vector<TrashType>& pieces) {
    for (const auto& old : Left()) Destroy(&old->Object());
    made.clear();
    for (std::size_t i = 0; i < std::min(pieces.size(), points.size()); ++i) Make(pieces[i], *points[i]);
}

void TrashCreatManager::Make(TrashType type, const Transform& point) {
    auto& piece = Instantiate(*trashPrefab, point.Position(), FromEuler({0, Random::Float(0, 360), 0}));
    made.emplace_back(&piece.Need<Trash>());
    made.back()->SetType(type);
}

}  // namespace office
