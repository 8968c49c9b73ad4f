#include "survival/items/ItemSpawner.h"

#include "core/saves/SaveableObject.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Random.h"
#include "engine/time/Tween.h"
#include "player/ComesBack.h"
#include "survival/items/Inventory.h"
#include "survival/items/ItemPickup.h"
#include "ui/MessageDisplayerUI.h"
#include "world/day/WorldManager.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(ItemSpawner)
REGISTER_COMPONENT(AddItemToInventory)
REGISTER_COMPONENT(MorningSupply)
REGISTER_COMPONENT(RestAfterUse)

void ItemSpawner::SpawnItems() {
    const int wanted =
        std::clamp(Random::Int(m_ItemSpawnCount.x, m_ItemSpawnCount.y + 1), 0, static_cast<int>(m_ItemsToSpawn.size()));
    std::vector<Ref<Template>> things;
    for (int i = 0; i < wanted; ++i)
        if (const ItemInfo* item = Random::Pick(m_ItemsToSpawn).GetItemInfo(); item && item->m_Pickup)
            things.push_back(item->m_Pickup);
    StartRoutine(Throw(std::move(things)));
}

Routine ItemSpawner::Throw(std::vector<Ref<Template>> things) {
    co_await Seconds(m_SpawnDelay);
    Sound::PlayAt(m_StartSpawnAudio, GetTransform().Position());
    const auto within = [](float range) { return Random::Float(-range, range); };
    for (const auto& thing : things) {
        const Vec3 turn(within(m_RandomRotation.x), within(m_RandomRotation.y), within(m_RandomRotation.z));
        const Bounds room = Need<BoxCollider>().GetBounds();
        const Vec3 half = room.Size() / 2.0f;
        const Vec3 place = room.Center() + Vec3(within(half.x), within(half.y), within(half.z));
        SceneObject& thrown = Instantiate(*thing, place, FromEuler(turn));
        if (m_ParticleEffects) Instantiate(*m_ParticleEffects, place, FromEuler(turn));
        if (auto* body = thrown.GetComponent<Rigidbody>(); body && m_PositionForce > 0.01f) {
            Vec3 way = Random::OnSphere();
            way.y = std::abs(way.y);  // never back into what throws it
            body->SetVelocity(way * m_PositionForce);
            body->SetAngularVelocity(turn * m_AngularForce);
        }
        if (m_ItemDestroyDelay > 0.01f) {
            if (auto* saved = thrown.GetComponent<core::SaveableObject>()) saved->UnRegisterSaveable();
            StartRoutine(TakeAway(&thrown, m_ItemDestroyDelay));
        }
        co_await Seconds(m_ConsecutiveSpawnDelay);
    }
    Sound::PlayAt(m_EndSpawnAudio, GetTransform().Position());
}

Routine ItemSpawner::TakeAway(Ref<SceneObject> thing, float delay) {
    co_await Seconds(delay);
    if (thing) Destroy(thing);
}

void AddItemToInventory::AddItemToCharacter(player::ICharacter* character) {
    auto* pockets = character ? character->GetModule<Inventory>() : nullptr;
    if (!pockets || m_Categories.empty()) return;
    const ItemInfo* item = ItemDatabase::GetRandomItemFromCategory(Random::Pick(m_Categories));
    if (!item) return;
    if (pockets->AddItem(std::make_shared<Item>(*item), ItemContainerFlags::Everything) > 0)
        return ItemPickup::SayPickedUp(*item, 1, true);
    ui::MessageDisplayerUI::Refuse("Camp/backpackFull");
    if (auto* rest = GetComponent<RestAfterUse>()) rest->EndRest();
}

void AddItemToInventory::AddItemToCollider(Collider* collider) {
    if (collider) AddItemToCharacter(collider->GetComponentInParent<player::ICharacter>());
}

void MorningSupply::WhenCreated() {
    world::WorldManager::OnNextDayStarted.AddWhileEnabled(this, &MorningSupply::Bring);
}

void MorningSupply::Bring() {
    constexpr float near = 1;  // metres
    // Somebody may have built where it was.
    const LayerMask solid =
        LayerMask::All().Without(LayerMask::Of({"Item", "Carryable", "Player", "Customer", "Worker"}));
    const Vec3 here = player::ComesBack::FreePlace(GetTransform().Position(), solid);
    int missing = m_Count;
    ItemPickup* rest = nullptr;
    for (ItemPickup* thing : World::Get().FindAll<ItemPickup>())
        if (thing->GetItem() && thing->GetItem()->Id() == m_Item &&
            glm::distance(thing->GetTransform().Position(), here) < near) {
            rest = thing;
            missing -= rest->GetItem()->CurrentStackSize();
        }
    if (missing <= 0) return;
    if (rest) {
        Item& pile = *rest->GetItem();
        pile.SetCurrentStackSize(pile.CurrentStackSize() + missing);
        return rest->SetDescriptionText(pile.Describe());
    }
    const ItemInfo& info = ItemDatabase::GetItemById(m_Item);
    Instantiate(*info.m_Pickup, here, GetTransform().Rotation())
        .Need<ItemPickup>()
        .LinkWithItem(std::make_shared<Item>(info, m_Count));
}

void RestAfterUse::EndRest() {
    Tweens::Stop(*this);
    restsUntil = 0;
    Need<player::Interactable>().SetInteractionEnabled(true);
}

void RestAfterUse::Rest(float time) {
    restsUntil = Time::now + time;
    Need<player::Interactable>().SetInteractionEnabled(false);
    Tween::Call(*this, time, [this] { EndRest(); });
}

void RestAfterUse::LoadMembers(const SaveList& members) {
    float left = 0;
    members.Read(left);
    if (left > 0) Rest(left);
}

void RestAfterUse::WhenStarted() {
    Need<player::Interactable>().onInteracted[player::Interactable::first].Add(this, [this] { Rest(seconds); });
}

}  // namespace survival
