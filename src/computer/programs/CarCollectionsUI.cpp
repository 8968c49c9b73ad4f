#include "computer/programs/CarCollectionsUI.h"

#include "collection/PlayerCollectionsManager.h"
#include "computer/programs/Car3DViewManager.h"
#include "core/catalogue/CarDataSO.h"
#include "engine/data/describe.h"

namespace computer {

REGISTER_COMPONENT(CarCollectionsUI)

void CarCollectionsUI::WhenCreated() {
    list->onClicked.Add(this, [this](collection::CollectionTemplateUI& row) {
        Choose(row.ProductScriptableObjects);
        row.ClearNew();
    });
}

void CarCollectionsUI::OpenUI() {
    ComputerWindowTab::OpenUI();
    list->Refresh();
    preview->SetImage(Car3DViewManager::Instance()->car3DViewRenderTexture);
    core::ProductScriptableObjects* last = list->Picked();  // may have been raced away since
    const bool isOwned = last && collection::CollectionSaveData(*last->productData.carDataSO)->count > 0;
    Choose(isOwned ? last : list->First());
}

void CarCollectionsUI::WhenDisabled() { Car3DViewManager::OnCollectionUiCloseAction.Raise(); }

void CarCollectionsUI::Choose(core::ProductScriptableObjects* car) {
    list->Pick(car);
    preview->GetTransform().Parent()->Object().SetActive(car);  // with the card that it lies on
    chosenName->SetText(car ? car->productData.Name() : "");
    Car3DViewManager::OnSelectedCarChangedAction.Raise(car);
}

}  // namespace computer
