#pragma once

#include "core/saves/ISaveableComponent.h"
#include "core/Singletons.h"

#include <algorithm>
#include <deque>

namespace collection {

/// How many of a car the player owns.
struct CollectionSaveDataBase {
    int specialID = 0;  // of the car
    int count = 0;
    bool isNew = false;         // the player hasn't looked at it yet
    bool isDiscovered = false;  // has come out of a box once

    void AddCount(int more) { count = std::max(0, count + more); }

    BOOST_DESCRIBE_CLASS(CollectionSaveDataBase, (), (specialID, count, isNew, isDiscovered), (), ())
};

/// A record stays where it is until another game begins or is loaded.
struct CollectionSaveDataHolder {
    std::deque<CollectionSaveDataBase> collectionsSaveDataList;

    CollectionSaveDataBase* GetCollectionSaveData(int specialId);  // null when there is none

    BOOST_DESCRIBE_CLASS(CollectionSaveDataHolder, (), (collectionsSaveDataList), (), ())
};

/// What the player has collected.
class PlayerCollectionsManager : public core::pinnacrest::Singleton<PlayerCollectionsManager>,
                                 public core::ISaveableComponent,
                                 public core::ISaveableManager {
public:
    CollectionSaveDataHolder carsCollectionsSaveData;

    /// Gives a record to each car of the catalogue that has none.
    void CheckData();

    SaveList SaveMembers() override { return {carsCollectionsSaveData}; }
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenCreated() override;

private:
    BOOST_DESCRIBE_CLASS(PlayerCollectionsManager, (engine::Component), (), (), ())
};

}  // namespace collection
