#include "workshop/PaintWorkbenchUI.h"

#include "collection/CarLook.h"
#include "collection/PlayerCollectionsManager.h"
#include "core/catalogue/CarDataSO.h"
#include "core/catalogue/ContainerManager.h"
#include "core/record/CarPaintsSaveDataHolder.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "ui/MessageDisplayerUI.h"
#include "ui/PopupInputField.h"

namespace workshop {

using namespace engine;

REGISTER_COMPONENT(PaintWorkbenchUICar)
REGISTER_COMPONENT(PaintWorkbenchUI)

int PaintWorkbenchUICar::Owned() const {
    const collection::CollectionSaveDataBase* record = collection::CollectionSaveData(*car->productData.carDataSO);
    return record ? record->count : 0;
}

void PaintWorkbenchUICar::Refresh(bool isPicked) {
    const core::CarDataSO& data = *car->productData.carDataSO;
    const int owned = Owned();
    const bool isPainted = data.CarPaintSaveData()->carPaintSaveData.HasPaint();
    icon->SetPicture(car->productData.marketIcon);
    icon->SetAlpha(owned > 0 ? 1.0f : 0.45f);
    name->SetText(data.CarName());
    count->SetText(owned > 0 ? Text("×", owned) : "");
    picked->SetActive(isPicked);
    painted->SetActive(isPainted);
    notOwned->SetActive(owned == 0 && !isPainted);
}

void PaintWorkbenchUI::WhenCreated() { Singleton::WhenCreated(); }

void PaintWorkbenchUI::OpenUI(PaintWorkbench& bench) {
    paintWorkbench = &bench;
    parent->SetActive(true);
    if (templates.empty())
        for (const auto& car :
             core::ContainerManager::Instance()->baseProductsScriptableObjects->GetPaintableCarsList()) {
            auto& row = Instantiate(*templatePrefab, content.Get()).Need<PaintWorkbenchUICar>();
            row.car = car;
            row.button->onClick.Add(this, [this, &row] {
                Sound::Play("ui/tick");
                Select(row);
            });
            templates.emplace_back(&row);
        }
    // A bench begins with the first car that can be painted.
    PaintWorkbenchUICar* shown = nullptr;
    for (const auto& row : templates)
        if (row->car == bench.carProductSO || (!bench.carProductSO && !shown && row->Owned() > 0)) shown = row;
    if (!shown && !templates.empty()) shown = templates.front();
    if (shown) Select(*shown);
}

void PaintWorkbenchUI::CloseUI() { parent->SetActive(false); }

void PaintWorkbenchUI::ListTemplates() {
    for (const auto& row : templates) row->Refresh(row == LastPickedTemplate);
    if (LastPickedTemplate) carName->SetText(LastPickedTemplate->car->productData.Name());
}

void PaintWorkbenchUI::Select(PaintWorkbenchUICar& row) {
    LastPickedTemplate = &row;
    if (paintWorkbench->carProductSO != row.car) paintWorkbench->OnSelectedCarChanged(*row.car);
    ListTemplates();
}

bool PaintWorkbenchUI::IsOwned() const {
    if (LastPickedTemplate && LastPickedTemplate->Owned() > 0) return true;
    ui::MessageDisplayerUI::ShowMessage_Left(Texts::Get("General7", "Warning_CarNotOwned"));
    return false;
}

void PaintWorkbenchUI::PaintCar() {
    if (IsOwned()) paintWorkbench->StartCarPaint();
}

void PaintWorkbenchUI::PaintToyCarPack() {
    if (IsOwned()) paintWorkbench->StartToyCarPackPaint();
}

void PaintWorkbenchUI::ChangeName() {
    if (!IsOwned()) return;
    const core::CarDataSO& car = *LastPickedTemplate->car->productData.carDataSO;
    ui::PopupInputField::OpenPopup(Texts::Get("General", "Change Name"), car.CarName(), [this, &car](std::string name) {
        car.CarPaintSaveData()->carName = std::move(name);
        collection::CarLook::Repaint(car.specialId);
        ListTemplates();
    });
}

void PaintWorkbenchUI::Exit() { paintWorkbench->Close(); }

}  // namespace workshop
