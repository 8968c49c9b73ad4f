#include "collection/lists/CarCollectionsUI.h"

#include "engine/data/describe.h"
#include "ui/tutorial/TutorialController.h"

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
    ui::TutorialController::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::OpenCollectionUI);
}

}  // namespace collection
