#include "race/screens/CarSelectionPanel.h"

#include "collection/CarLook.h"
#include "core/catalogue/CarDataSO.h"
#include "engine/data/describe.h"
#include "engine/time/Tween.h"
#include "engine/ui/PanelMotion.h"
#include "race/screens/RaceSelectionPanelController.h"

namespace race {

using namespace engine;

REGISTER_COMPONENT(CarSelectionPanel)
REGISTER_COMPONENT(CarPodium)

void CarSelectionPanel::WhenCreated() { list->onClicked.Add(this, &CarSelectionPanel::SelectButton); }

void CarSelectionPanel::OpenUI() {
    Need<PanelMotion>().Open();
    list->Pick(nullptr);
    list->Refresh();
    RaceSelectionPanelController::Instance()->PickCar(nullptr);
}

void CarSelectionPanel::CloseUI() { Need<PanelMotion>().Close(); }

void CarSelectionPanel::SelectButton(collection::CollectionTemplateUI& row) {
    core::ProductScriptableObjects* car = row.ProductScriptableObjects;
    list->Pick(list->Picked() == car ? nullptr : car);
    RaceSelectionPanelController::Instance()->PickCar(list->Picked() ? car->productData.carDataSO.Get() : nullptr);
}

void CarPodium::Show(const core::CarDataSO* car) {
    Tweens::Stop(Object());
    Tweens::Stop(model->Object());
    Object().SetActive(car);
    if (!car) return;
    model->SetShape(collection::CarLook::Loose(car->specialId));
    Tween::Scale(GetTransform(), 1, 0.4f).SetFrom(0.2f).SetEase(Ease::OutBack);
    Tween::TurnBy(model->GetTransform(), {0, 360, 0}, 20).SetEase(Ease::Linear).SetLoops(-1);
}

}  // namespace race
