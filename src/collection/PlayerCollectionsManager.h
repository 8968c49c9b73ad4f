#pragma once

#include "core/Singletons.h"
#include "core/saves/ISaveableComponent.h"

#include <algorithm>
#include <deque>

namespace core {
class CarDataSO;
class ProductScriptableObjects;
}  // namespace core

namespace collection {

/// How many of a car the player owns. Change it by AddCount and RemoveCount: they keep the boards of collectors in
/// step.
struct CollectionSaveDataBase {
    int specialID = 0;  // of the car
    int count = 0;
    bool isNew = false;         // the player hasn't looked at it yet
    bool isDiscovered = false;  // has come out of a box once

    // Not saved.
    bool IsCarCollection = false;  // belongs to the player, not to a list that somebody made for themselves
    engine::Ref<core::ProductScriptableObjects> ProductScriptableObject;

    void AddCount(int more);
    void RemoveCount(int less) { AddCount(-less); }

    BOOST_DESCRIBE_CLASS(CollectionSaveDataBase, (), (specialID, count, isNew, isDiscovered), (), ())
};

/// The same for a skill card.
struct SkillCollectionSaveDataBase {
    int productSpecialID = 0;
    int count = 0;
    bool isNew = false, isDiscovered = false;

    void AddCount(int more) { count += more; }
    void RemoveCount(int removeCount) { count = std::max(0, count - removeCount); }

    BOOST_DESCRIBE_CLASS(SkillCollectionSaveDataBase, (), (productSpecialID, count, isNew, isDiscovered), (), ())
};

/// A record stays where it is until another game begins or is loaded.
struct CollectionSaveDataHolder {
    std::deque<CollectionSaveDataBase> collectionsSaveDataList;
    bool wasComplete = false;  // and the player has been told

    CollectionSaveDataBase* GetCollectionSaveData(int specialId);  // null when there is none

    BOOST_DESCRIBE_CLASS(CollectionSaveDataHolder, (), (collectionsSaveDataList, wasComplete), (), ())
};

struct SkillCollectionSaveDataHolder {
    std::deque<SkillCollectionSaveDataBase> collectionsSaveDataList;

    SkillCollectionSaveDataBase* GetCollectionSaveData(int specialId);  // null when there is none

    BOOST_DESCRIBE_CLASS(SkillCollectionSaveDataHolder, (), (collectionsSaveDataList), (), ())
};

/// What the player has collected.
class PlayerCollectionsManager : public core::pinnacrest::Singleton<PlayerCollectionsManager>,
                                 public core::ISaveableComponent,
                                 public core::ISaveableManager {
public:
    CollectionSaveDataHolder carsCollectionsSaveData;
    SkillCollectionSaveDataHolder skillsCollectionsSaveData;

    /// Gives a record to each car and skill card of the catalogue that has none.
    void CheckData();
    int GetAllCarCount() const;
    int GetSkillCardCount() const;
    /// Whether the player has every car of the series that belong to a full collection.
    bool CheckCollectionCount() const;
    float GetCarCollectionMarketValue() const;  // dollars, today

    // For the developer console; the boards of collectors don't notice.
    void AddCollectionItems(int specialId, int count);
    void AddCollectionItems_Test();  // some of everything

    SaveList SaveMembers() override { return {carsCollectionsSaveData, skillsCollectionsSaveData}; }
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenCreated() override;

private:
    std::vector<engine::Ref<core::ProductScriptableObjects>> firstSkillCards;  // for the first races of a new player

    BOOST_DESCRIBE_CLASS(PlayerCollectionsManager, (engine::Component), (AddCollectionItems, AddCollectionItems_Test),
                         (), (firstSkillCards))
};

/// The player's record of a car. Null when there is no game, and when the collection doesn't know the car.
CollectionSaveDataBase* CollectionSaveData(const core::CarDataSO& car);

}  // namespace collection
