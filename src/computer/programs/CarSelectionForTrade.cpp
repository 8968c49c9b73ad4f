#include "computer/programs/CarSelectionForTrade.h"

#include "computer/TabletControllerPCX.h"
#include "core/ObjectsManager.h"
#include "core/catalogue/CarDataSO.h"
#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "ui/MessageDisplayerUI.h"

#include <algorithm>

namespace computer {

using namespace engine;

REGISTER_COMPONENT(TradePanelLaunchUI)
REGISTER_COMPONENT(CarSlotTemplate)
REGISTER_COMPONENT(CarSelectionForTrade)

namespace {
void Tell(const char* entry) { ui::MessageDisplayerUI::ShowMessage_Left(Texts::Get(entry)); }
}  // namespace

void TradePanelLaunchUI::OpenUI() {
    auto& computer = *GetComponentInParent<ComputerUI>(true);
    if (!computer.isComputer) TabletControllerPCX::Instance()->Close();
    CarSelectionForTrade::Instance()->OpenUI(computer);
}

// A place

void CarSlotTemplate::WhenCreated() {
    removeButton->onClick.Add(this, [this] {
        if (!productScriptableObjects) return;
        Put(nullptr);
        onRemove.Raise();
    });
}

void CarSlotTemplate::Put(core::ProductScriptableObjects* car) {
    productScriptableObjects = car;
    if (car) icon->SetPicture(car->productData.marketIcon);
    icon->Object().SetActive(car);
}

// The table

void CarSelectionForTrade::WhenCreated() {
    for (const auto& slot : slotTemplates) slot->onRemove.Add(this, &CarSelectionForTrade::ShowChosen);
    list->onClicked.Add(this,
                        [this](collection::CollectionTemplateUI& row) { SelectButton(*row.ProductScriptableObjects); });
}

void CarSelectionForTrade::OpenUI(ComputerUI& from) {
    computer = &from;
    parent->SetActive(true);
    core::ObjectsManager::Instance()->roomMp->SetActive(true);
    core::OpenScreens::Open(this, {.hud = core::Hud::None, .back = [this] { CancelButtonClick(); }});
    list->Refresh();
    ResetSlots();
}

void CarSelectionForTrade::CancelButtonClick() {
    if (!core::OpenScreens::IsOpen(this)) return;
    parent->SetActive(false);
    core::ObjectsManager::Instance()->roomMp->SetActive(false);
    core::OpenScreens::Close(this);
    computer->isComputer ? computer->OpenMainScreen() : TabletControllerPCX::Instance()->Open();
}

void CarSelectionForTrade::ContinueButtonClicked() {
    const auto isFree = [](const auto& slot) { return !slot->productScriptableObjects; };
    if (std::ranges::any_of(slotTemplates, isFree)) return Tell("General7/You must choose 10 cars.");
    Tell("General7/nobodyToSwap");
    ResetSlots();
}

void CarSelectionForTrade::ResetSlots() {
    for (const auto& slot : slotTemplates) slot->Put(nullptr);
    ShowChosen();
}

void CarSelectionForTrade::SelectButton(core::ProductScriptableObjects& car) {
    if (car.productData.carDataSO->isPaintable) return Tell("General7/Notice_PaintableCarsNotAllowedInPvp");
    const auto slotOf = [&](const core::ProductScriptableObjects* held) {
        const auto found = std::ranges::find_if(
            slotTemplates, [&](const auto& slot) { return slot->productScriptableObjects.Get() == held; });
        return found == slotTemplates.end() ? nullptr : found->Get();
    };
    if (CarSlotTemplate* its = slotOf(&car)) its->Put(nullptr);
    else if (CarSlotTemplate* free = slotOf(nullptr)) free->Put(&car);
    ShowChosen();
}

void CarSelectionForTrade::ShowChosen() {
    std::vector<Ref<core::ProductScriptableObjects>> cars;
    for (const auto& slot : slotTemplates)
        if (slot->productScriptableObjects) cars.push_back(slot->productScriptableObjects);
    chosen->SetText(Text(cars.size(), " / ", slotTemplates.size()));
    list->PickAll(std::move(cars));
}

}  // namespace computer
