#include "workshop/PaintWorkbench.h"

#include "collection/CarLook.h"
#include "core/catalogue/CarDataSO.h"
#include "core/record/CarPaintsSaveDataHolder.h"
#include "engine/data/describe.h"
#include "engine/graphics/Image.h"
#include "engine/time/Time.h"
#include "workshop/CustomizationManager.h"
#include "workshop/PaintWorkbenchUI.h"

namespace workshop {

using namespace engine;
using collection::CarLook;

REGISTER_COMPONENT(PaintableCar)
REGISTER_COMPONENT(PaintWorkbench)
REGISTER_COMPONENT(DesignStudio)

int PaintableCar::Id() const { return car->productData.carDataSO->specialId; }

core::CarPaintTextureSaveData& PaintableCar::Record() {
    core::CarPaint& record = *car->productData.carDataSO->CarPaintSaveData();
    return isCard ? record.carCardPaintSaveData : record.carPaintSaveData;
}

void PaintableCar::Show(core::ProductScriptableObjects& shown) {
    car = &shown;
    GetModel().SetShape(isCard ? CarLook::OnCard(Id()) : CarLook::Loose(Id()));
}

void PaintableCar::StartPaint() {
    GetModel().SetMesh(isCard ? Shapes::Get(CarLook::BareCard(Id()), Detail::Hand) : CarLook::ToPaint(Id()));
    slot = GetModel().FindSlot(isCard ? CarLook::Card(Id()) : CarLook::Body(Id()));
    SetComponents();
}

Picture PaintableCar::Kept() { return Image::Get(isCard ? CarLook::Card(Id()) : CarLook::Body(Id()))->picture; }

void PaintableCar::WhenRecordChanged() {
    constexpr int iconSize = 512;
    core::CarPaint& record = *car->productData.carDataSO->CarPaintSaveData();
    record.iconBase64 = {};
    if (record.carPaintSaveData.HasPaint())
        record.iconBase64 = core::ToSavedPicture(std::make_shared<const Picture>(CarLook::Portrait(Id(), iconSize)));
    CarLook::Repaint(Id());
}

void PaintableCar::ClosePaint() {
    UnSetComponents();
    Show(*car);
    Bench->OnPaintSceneClosed();
}

bool PaintableCar::Turn(Vec2 pixels) {
    if (isCard) return false;
    Bench->Turn(pixels);
    return true;
}

/// With the strokes that aren't kept yet.
Picture PaintableCar::TakePicture(int size) {
    return CarLook::Portrait(Id(), size, isCard ? nullptr : std::make_shared<const Picture>(Painter().Painted()));
}

// The bench

void PaintWorkbench::WhenStarted() {
    FurnitureInteract::WhenStarted();
    SetHasButton(true, first);
    SetInteractionText(Phrase::Entry("LinnetGeneralTable/Use"));
    for (const auto& painted : {carPaintable, toyCarPackPaintable}) painted->Bench = this;
}

void PaintWorkbench::OnSeated() {
    CustomizationManager::MakeRoomForTools(*seat, carPaintable->GetTransform());
    focus->SetActive(true);
    PaintWorkbenchUI::Instance()->OpenUI(*this);
}

void PaintWorkbench::OnLeft() {
    if (focus) focus->SetActive(false);
    if (PaintWorkbenchUI* screen = PaintWorkbenchUI::Instance()) screen->CloseUI();
}

void PaintWorkbench::OnSelectedCarChanged(core::ProductScriptableObjects& car) {
    carProductSO = &car;
    carPaintable->Show(car);
    toyCarPackPaintable->Show(car);
}

void PaintWorkbench::StartCarPaint() {
    Start(*carPaintable, *carPaintCamParent);
    Tilt(30);
}

void PaintWorkbench::Start(PaintableCar& painted, SceneObject& view) {
    PaintWorkbenchUI::Instance()->CloseUI();
    turntable->Object().SetActive(&painted == carPaintable);  // it would stand behind the card
    painted.StartPaint();
    CustomizationManager::Instance()->ActivePaintArea(painted, view);
}

void PaintWorkbench::OnPaintSceneClosed() {
    turntable->Object().SetActive(true);
    if (IsOpen()) PaintWorkbenchUI::Instance()->OpenUI(*this);
}

/// The turntable follows the hand and runs out.
void PaintWorkbench::Turn(Vec2 pixels) {
    if (pixels == Vec2(0)) return;
    constexpr float degreesAPixel = 0.4f;
    const float degrees = -pixels.x * degreesAPixel;
    Tilt(carPaintCamParent->GetTransform().LocalEulerAngles().x - pixels.y * degreesAPixel / 2);
    turntable->Rotate({0, degrees, 0});
    turning.Stop();
    turning = Tween::TurnBy(*turntable, {0, degrees * 6, 0}, 0.4f).SetEase(Ease::OutQuad);
}

void PaintWorkbench::Tilt(float degrees) {
    Transform& eye = carPaintCamParent->GetTransform();
    const Vec3 car = carPaintable->Need<Model>().WorldBounds().Center(), way = car - eye.Position();
    const float distance = glm::dot(way, eye.Forward()), aside = glm::dot(way, eye.Right());
    eye.SetLocalEulerAngles({std::clamp(degrees, 5.0f, 80.0f), eye.LocalEulerAngles().y, 0});
    eye.SetPosition(car - eye.Forward() * distance - eye.Right() * aside);
}

// The studio

void DesignStudio::Paint(core::ProductScriptableObjects& car, bool itsCard, std::function<void()> whenClosed) {
    comeBack = std::move(whenClosed);
    focus->SetActive(true);
    OnSelectedCarChanged(car);
    itsCard ? StartToyCarPackPaint() : StartCarPaint();
}

void DesignStudio::OnPaintSceneClosed() {
    PaintWorkbench::OnPaintSceneClosed();
    focus->SetActive(false);
    if (const auto goOn = std::exchange(comeBack, {})) goOn();
}

}  // namespace workshop
