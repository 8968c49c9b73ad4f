#include "shopfloor/hands/CarProductCarryController.h"

#include "collection/PlayerCollectionsManager.h"
#include "core/catalogue/CarDataSO.h"
#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"
#include "player/KeyboardUI.h"

namespace shopfloor {

using namespace engine;
using core::InputKeyType;
using ui::MobileInputListener;
using ui::MobileInputTypes;

REGISTER_COMPONENT(CarProductCarryController)

void CarProductCarryController::WhenCreated() {
    ProductCarry::WhenCreated();
    MobileInputListener::OnButtonPress.AddWhileEnabled(this, &CarProductCarryController::Touched);
    restPlace = GetTransform().LocalPosition();
}

void CarProductCarryController::AddProduct(ProductsInfoBase& product) {
    ProductCarry::AddProduct(product);
    ShowPrompts(true);
}

void CarProductCarryController::Emptied() {
    if (RotateModeActive) RotateModeActiveDisable();
    ShowPrompts(false);
}

void CarProductCarryController::ShowPrompts(bool on) {
    for (const char* prompt : {"inspectCarButton", "sendToCollectionButton"}) player::KeyboardUI::Show(prompt, on);
}

void CarProductCarryController::Touched(MobileInputTypes button) {
    if (placedProductsCount == 0) return;
    if (button == MobileInputTypes::InspectCar) RotateModeActiveDisable();
    if (button == MobileInputTypes::SendToCollection) SendToCollection();
}

void CarProductCarryController::OnUpdate() {
    const auto pressed = [](InputKeyType type) {
        return Input::WentDown(core::InputManager::Instance()->GetInputKeycodeByType(type));
    };
    const bool isFree = !core::OpenScreens::Any() || core::OpenScreens::Topmost() == this;
    if (isFree && pressed(InputKeyType::OpenSuprizeBox))
        MobileInputListener::OnButtonPress.Raise(MobileInputTypes::InspectCar);
    else if (isFree && pressed(InputKeyType::SendToCollectionButton))
        MobileInputListener::OnButtonPress.Raise(MobileInputTypes::SendToCollection);
    if (RotateModeActive) TurnCar();
}

// Holding a car up

void CarProductCarryController::RotateModeActiveDisable() {
    RotateModeActive = !RotateModeActive;
    currentRotationX = heldAt;
    currentRotationY = 0;
    (RotateModeActive ? CarInspectStarted : CarInspectEnd).Raise();
    Tweens::Stop(GetTransform());
    Tween::MoveLocal(GetTransform(), RotateModeActive ? inspectPlace : restPlace, 0.5f);
    if (RotateModeActive) core::OpenScreens::Open(this, {.cursor = {}, .back = [this] { RotateModeActiveDisable(); }});
    else core::OpenScreens::Close(this);
    if (!RotateModeActive) Arrange();
}

void CarProductCarryController::TurnCar() {
    constexpr float degreesPerPixel = 0.5f, reach = 15;
    if (Input::IsDown(Key::Mouse0)) {
        currentRotationX += Input::PointerMovement().x * degreesPerPixel;
        currentRotationY = std::clamp(currentRotationY + Input::PointerMovement().y * degreesPerPixel, -reach, reach);
    }
    Transform& car = ProductToMove()->GetTransform();
    car.SetLocalRotation(glm::slerp(car.LocalRotation(), FromEuler({currentRotationY, currentRotationX, 0}),
                                    std::min(1.0f, 3 * Time::delta)));
}

// Into the collection

void CarProductCarryController::SendToCollection() {
    ProductsInfoBase* car = ProductToMove();
    const core::CarDataSO* data = car ? car->Data().carDataSO.Get() : nullptr;
    collection::CollectionSaveDataBase* record = data ? collection::CollectionSaveData(*data) : nullptr;
    if (!record) return;
    record->AddCount(1);
    RemoveProduct(*car);
    Transform& body = car->GetTransform();
    Tweens::Stop(car->Object());
    Tween::Scale(body, 0, 0.3f).SetEase(Ease::InOutSine);
    Tween::MoveLocal(body, {0, -1, 0}, 0.3f).SetEase(Ease::InOutSine).WhenDone(car, &ProductsInfoBase::DestroyProduct);
}

}  // namespace shopfloor
