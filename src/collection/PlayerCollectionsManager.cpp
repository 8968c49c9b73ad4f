#include "collection/PlayerCollectionsManager.h"

#include "collection/LdHelper.h"
#include "core/catalogue/ContainerManager.h"
#include "core/record/ProductSaveData.h"
#include "engine/data/describe.h"
#include "engine/object/World.h"
#include "engine/time/Random.h"
#include "world/day/NotificationUI.h"

namespace collection {

using core::ProductType;

REGISTER_COMPONENT(PlayerCollectionsManager, -90)  // behind the catalogue

namespace {

/// A new one when there is none yet.
auto& RecordOf(auto& holder, int id) {
    if (auto* record = holder.GetCollectionSaveData(id)) return *record;
    return holder.collectionsSaveDataList.emplace_back(id, 0, true);
}

bool IsOwned(const engine::Ref<core::ProductScriptableObjects>& car) {
    return CollectionSaveData(*car->productData.carDataSO)->count > 0;
}

/// A car that was missing has come, if only back from a stand.
void TellWhenComplete() {
    auto* notices = engine::World::Get().FindFirst<world::NotificationUI>(true);
    auto* collections = PlayerCollectionsManager::Instance();
    if (!notices || !collections || collections->carsCollectionsSaveData.wasComplete) return;
    auto& products = *core::ContainerManager::Instance()->baseProductsScriptableObjects;
    if (!std::ranges::all_of(products.GetAllCarList(), IsOwned)) return;
    collections->carsCollectionsSaveData.wasComplete = true;
    notices->AddNewNotification(engine::Phrase::Entry("Opening/complete"), "icon:car");
}

}  // namespace

void CollectionSaveDataBase::AddCount(int more) {
    const int before = std::exchange(count, std::max(0, count + more));
    if (!IsCarCollection) return;
    if (before == 0 && count > 0) TellWhenComplete();
    LdHelper* boards = LdHelper::Instance();
    if (!boards) return engine::LogError("There are no boards of collectors");
    if (!ProductScriptableObject) return engine::LogError("No product sells the car ", specialID);
    const core::ProductSaveData* prices = ProductScriptableObject->productData.productSaveData();
    if (!prices) return engine::LogError("The car ", specialID, " has no price");
    boards->lbData.AddScore(LbData::topCollectors, float(more));
    boards->lbData.AddScore(LbData::mostValuable, float(more) * prices->currentMarketPrice);
}

CollectionSaveDataBase* CollectionSaveDataHolder::GetCollectionSaveData(int specialId) {
    for (CollectionSaveDataBase& record : collectionsSaveDataList)
        if (record.specialID == specialId) return &record;
    return nullptr;
}

SkillCollectionSaveDataBase* SkillCollectionSaveDataHolder::GetCollectionSaveData(int specialId) {
    for (SkillCollectionSaveDataBase& record : collectionsSaveDataList)
        if (record.productSpecialID == specialId) return &record;
    return nullptr;
}

void PlayerCollectionsManager::CheckData() {
    const core::ContainerManager* catalogue = core::ContainerManager::Instance();
    if (!catalogue) return;
    for (const auto& product : catalogue->baseProductsScriptableObjects->allProductsDataList)
        if (product->productData.productType == ProductType::Skill)
            RecordOf(skillsCollectionsSaveData, product->productData.specialId);
    for (const auto& product : catalogue->baseProductsScriptableObjects->GetAllCarList()) {
        CollectionSaveDataBase& record = RecordOf(carsCollectionsSaveData, product->productData.carDataSO->specialId);
        record.IsCarCollection = true;
        record.ProductScriptableObject = product;
    }
}

int PlayerCollectionsManager::GetAllCarCount() const {
    int sum = 0;
    for (const CollectionSaveDataBase& record : carsCollectionsSaveData.collectionsSaveDataList) sum += record.count;
    return sum;
}

int PlayerCollectionsManager::GetSkillCardCount() const {
    int sum = 0;
    for (const auto& record : skillsCollectionsSaveData.collectionsSaveDataList) sum += record.count;
    return sum;
}

bool PlayerCollectionsManager::CheckCollectionCount() const {
    using enum core::QualityType;
    auto& products = *core::ContainerManager::Instance()->baseProductsScriptableObjects;
    return std::ranges::all_of(
        std::initializer_list{Basic, Faster, Pro, Elite, Champion, Extra, VendingMachine},
        [&](core::QualityType series) { return std::ranges::all_of(products.GetCarList(series), IsOwned); });
}

float PlayerCollectionsManager::GetCarCollectionMarketValue() const {
    float sum = 0;
    for (const CollectionSaveDataBase& record : carsCollectionsSaveData.collectionsSaveDataList) {
        if (!record.ProductScriptableObject) continue;  // the catalogue no longer has it
        const core::ProductSaveData* prices = record.ProductScriptableObject->productData.productSaveData();
        if (prices) sum += prices->currentMarketPrice * float(record.count);
    }
    return sum;
}

void PlayerCollectionsManager::AddCollectionItems(int specialId, int count) {
    for (CollectionSaveDataBase& record : carsCollectionsSaveData.collectionsSaveDataList)
        if (record.specialID == specialId) record.count = std::max(0, record.count + count);
}

void PlayerCollectionsManager::AddCollectionItems_Test() {
    for (auto& record : carsCollectionsSaveData.collectionsSaveDataList) record.count += engine::Random::Int(0, 15);
    for (auto& record : skillsCollectionsSaveData.collectionsSaveDataList) record.count += engine::Random::Int(5, 15);
}

void PlayerCollectionsManager::LoadMembers(const SaveList& members) {
    members.Read(carsCollectionsSaveData, skillsCollectionsSaveData);
    CheckData();
}

void PlayerCollectionsManager::WhenCreated() {
    Singleton::WhenCreated();
    CheckData();
    for (const auto& card : firstSkillCards)
        if (auto* record = skillsCollectionsSaveData.GetCollectionSaveData(card->productData.specialId))
            record->AddCount(1);
}

CollectionSaveDataBase* CollectionSaveData(const core::CarDataSO& car) {
    auto* collections = PlayerCollectionsManager::Instance();
    return collections ? collections->carsCollectionsSaveData.GetCollectionSaveData(car.specialId) : nullptr;
}

}  // namespace collection
