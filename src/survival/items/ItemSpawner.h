#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/physics/physics.h"
#include "engine/sound/SoundClip.h"
#include "engine/time/Routine.h"
#include "player/Interactable.h"
#include "survival/items/ItemGenerator.h"

namespace survival {

/// Throws a few things out of a box collider, one after the other. What nobody picks up in time is gone again.
class ItemSpawner : public engine::Component {
public:
    void SpawnItems();

private:
    engine::Routine Throw(std::vector<engine::Ref<engine::Template>> things);
    static engine::Routine TakeAway(engine::Ref<engine::SceneObject> thing, float delay);

    std::vector<ItemGenerator> m_ItemsToSpawn;  // their counts don't matter here
    engine::Int2 m_ItemSpawnCount{1, 1};        // from, to
    float m_SpawnDelay = 0.5f, m_ConsecutiveSpawnDelay = 0.1f, m_ItemDestroyDelay = 15;  // seconds; the last 0: never
    engine::Ref<engine::Template> m_ParticleEffects;
    engine::Vec3 m_RandomRotation{0};               // degrees to each side
    float m_PositionForce = 0, m_AngularForce = 0;  // metres a second; turns, as a share of the rotation's degrees
    engine::SoundClip m_StartSpawnAudio, m_EndSpawnAudio;

    BOOST_DESCRIBE_CLASS(ItemSpawner, (engine::Component), (SpawnItems), (),
                         (m_ItemsToSpawn, m_ItemSpawnCount, m_SpawnDelay, m_ConsecutiveSpawnDelay, m_ItemDestroyDelay,
                          m_ParticleEffects, m_RandomRotation, m_PositionForce, m_AngularForce, m_StartSpawnAudio,
                          m_EndSpawnAudio))
};

/// Puts one thing of the listed kinds into the pockets of whoever comes by.
class AddItemToInventory : public engine::Component {
public:
    void AddItemToCharacter(player::ICharacter* character);
    void AddItemToCollider(engine::Collider* collider);

private:
    std::vector<ItemCategoryReference> m_Categories;

    BOOST_DESCRIBE_CLASS(AddItemToInventory, (engine::Component), (AddItemToCharacter, AddItemToCollider), (),
                         (m_Categories))
};

/// Sees to it that each morning there are so many of the same thing again.
class MorningSupply : public engine::Component {
protected:
    void WhenCreated() override;

private:
    void Bring();

    ItemReference m_Item = 0;
    int m_Count = 1;

    BOOST_DESCRIBE_CLASS(MorningSupply, (engine::Component), (), (), (m_Item, m_Count))
};

/// Beside something usable: once used, it can't be used again for a while, also when the game is loaded meanwhile.
class RestAfterUse : public engine::Component, public core::ISaveableComponent {
public:
    void EndRest();

    SaveList SaveMembers() override { return {std::max(0.0f, static_cast<float>(restsUntil - engine::Time::now))}; }
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenStarted() override;

private:
    void Rest(float time);

    float seconds = 60;
    double restsUntil = 0;  // game time

    BOOST_DESCRIBE_CLASS(RestAfterUse, (engine::Component), (), (), (seconds))
};

}  // namespace survival
