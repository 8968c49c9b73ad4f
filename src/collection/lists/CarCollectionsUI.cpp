#include "collection/lists/CarCollectionsUI.h"

#include "engine/data/describe.h"

namespace collection {

REGISTER_COMPONENT(CarCollectionsUI)

void CarCollectionsUI::WhenCreated() {
    list->onClicked.Add(this, [this](CollectionTemplateUI& row) {
        list->Pick(row.ProductScriptableObjects);
        row.ClearNew();
    });
}

void CarCollectionsUI::OpenUI() {
    ComputerWindowTab::OpenUI();
    list->Refresh();
}

}  // namespace collection
