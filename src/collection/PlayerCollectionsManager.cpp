#include "collection/PlayerCollectionsManager.h"

#include "core/catalogue/ContainerManager.h"
#include "engine/data/describe.h"

namespace collection {

REGISTER_COMPONENT(PlayerCollectionsManager, -90)  // behind the catalogue

CollectionSaveDataBase* CollectionSaveDataHolder::GetCollectionSaveData(int specialId) {
    for (CollectionSaveDataBase& record : collectionsSaveDataList)
        if (record.specialID == specialId) return &record;
    return nullptr;
}

void PlayerCollectionsManager::CheckData() {
    const core::ContainerManager* catalogue = core::ContainerManager::Instance();
    if (!catalogue) return;
    for (const auto& car : catalogue->baseCarDataSO->allCarDataSOList)
        if (!carsCollectionsSaveData.GetCollectionSaveData(car->specialId))
            carsCollectionsSaveData.collectionsSaveDataList.push_back({car->specialId, 0, true, false});
}

void PlayerCollectionsManager::LoadMembers(const SaveList& members) {
    members.Read(carsCollectionsSaveData);
    CheckData();
}

void PlayerCollectionsManager::WhenCreated() {
    Singleton::WhenCreated();
    CheckData();
}

}  // namespace collection
