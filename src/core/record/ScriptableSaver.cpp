#include "core/record/ScriptableSaver.h"

#include "core/EventManager.h"
#include "core/catalogue/ContainerManager.h"
#include "engine/data/describe.h"

namespace core {

REGISTER_COMPONENT(ScriptableSaver, -90)  // after the catalogue, before all that ask for the record

void ScriptableSaver::WhenCreated() {
    Singleton::WhenCreated();
    playerDatabase = std::make_unique<PlayerDatabase>();
    playerDatabase->startMoney = startMoney;
    playerDatabase->CheckData();
}

void ScriptableSaver::OnNextDayStarted(int totalDays) {
    playerDatabase->OnNextDayStarted();
    constexpr int daysBetweenDrifts = 3;
    if (totalDays % daysBetweenDrifts == 0) UpdateMarketPrices();
}

ScriptableSaver::SaveList ScriptableSaver::SaveMembers() { return {*playerDatabase}; }

void ScriptableSaver::LoadMembers(const SaveList& members) {
    playerDatabase = std::make_unique<PlayerDatabase>(members.Get<PlayerDatabase>(0));
    playerDatabase->CheckData();
    EventManager::OnPlayerDatabaseLoad.Raise();
}

void ScriptableSaver::AddMoney(double dollars) { playerDatabase->UpdatePocketMoneyCount(engine::Money(dollars), true); }

void ScriptableSaver::AddFerrowMoney(double value) {
    playerDatabase->UpdateFerrowMoneyCount(engine::Money(value), false);
}

void ScriptableSaver::AddSkillPoint(int value) { PlayerDatabase::AddNewSkillPoint(value); }

void ScriptableSaver::SetLevel(int level) { PlayerDatabase::SetLevel(level); }

void ScriptableSaver::UpdateMarketPrices() {
    if (const ContainerManager* catalogue = ContainerManager::Instance())
        for (const auto& product : catalogue->baseProductsScriptableObjects->allProductsDataList)
            if (product->productData.useChart && product->productData.productType != ProductType::None)
                product->productData.UpdateNewMarketValue();
}

void ScriptableSaver::SetMaxLevelMoneyAndUnlockEverything() {
    playerDatabase->level = 500;
    playerDatabase->UpdatePocketMoneyCount(engine::Money(5'000'000) - playerDatabase->money, false);
    for (ProductSaveData& product : playerDatabase->productsSaveDataHolder.productsList) product.isUnlocked = true;
    OnUnlockEverything.Raise();
}

}  // namespace core
