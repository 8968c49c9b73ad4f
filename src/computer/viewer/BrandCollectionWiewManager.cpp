#include "computer/viewer/BrandCollectionWiewManager.h"

#include "collection/CarLook.h"
#include "collection/PlayerCollectionsManager.h"
#include "collection/making/packPrints.h"
#include "collection/opening/StageCamera.h"
#include "computer/TabletControllerPCX.h"
#include "computer/viewer/ToyCarSelectable.h"
#include "core/catalogue/CarDataSO.h"
#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/graphics/Image.h"
#include "engine/time/Tween.h"
#include "player/KeyboardUI.h"
#include "services/ads/AdsInitializer.h"
#include "shopfloor/areas/PlaceableInteractInfoExhibit.h"
#include "ui/TutorialGuide.h"

namespace computer {

using namespace engine;
using core::OpenScreens;

REGISTER_COMPONENT(BrandCollectionWiewManager)

void BrandCollectionWiewManager::WhenCreated() {
    Singleton::WhenCreated();
    collection::PrepareSingleCards();
    shopfloor::PlaceableInteractInfoExhibit::CarWanted.Add(this, &BrandCollectionWiewManager::Open_ShelfAddCar);
    BrandCollectionWiewUI& screen = *brandCollectionWiewUI;
    screen.onChoice.Add(this, &BrandCollectionWiewManager::ListElements);
    screen.leftArrow->onClick.Add(this, [this] { MoveAListWithBElement(true); });
    screen.rightArrow->onClick.Add(this, [this] { MoveAListWithBElement(false); });
    screen.closeButton->onClick.Add(this, &BrandCollectionWiewManager::GoBack);
    screen.listButton->onClick.Add(this, [this] { LeaveFor("carList"); });
    screen.skillCardsButton->onClick.Add(this, [this] { LeaveFor("skillCards"); });
}

// Coming and going

void BrandCollectionWiewManager::Open(computer::ComputerUI* computer) {
    if (std::exchange(isActive, true)) return;
    cameFrom = computer;
    if (computer && !computer->isComputer) TabletControllerPCX::Instance()->Close();
    else if (computer) computer->OpenMainScreen();
    OpenScreens::Open(this, {.hud = core::Hud::None, .back = [this] { GoBack(); }});
    services::AdsInitializer::HideBanner();
    player::KeyboardUI::ShowAll(false);  // those of what the hands hold mean nothing here
    scrollCam->Show();
    ring->SetActive(true);
    brandCollectionWiewUI->Object().SetActive(true);
    brandCollectionWiewUI->ChooseOwnedSeries(selectedExhibitShelf ? 2 : 1);
    // The lists know nothing of a stand that waits for a car.
    for (const auto& list : {brandCollectionWiewUI->listButton, brandCollectionWiewUI->skillCardsButton})
        list->Object().SetActive(!selectedExhibitShelf);
    ListElements();
    if (collection::PlayerCollectionsManager::Instance()->CheckCollectionCount()) GarageCarActive();
    ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::OpenCollectionUI);
}

void BrandCollectionWiewManager::Open_ShelfAddCar(shopfloor::PlaceableInteractInfoExhibit& exhibit, int slot) {
    selectedExhibitShelf = &exhibit;
    exhibitShelfPointIndex = slot;
    Open();
}

void BrandCollectionWiewManager::Close() {
    if (!std::exchange(isActive, false)) return;
    selectedExhibitShelf = nullptr;
    StopAllRoutines();
    brandCollectionWiewUI->Object().SetActive(false);
    ring->SetActive(false);
    for (const auto& cars : garageCars) cars->SetActive(false);
    scrollCam->Hide();
    OpenScreens::Close(this);
    player::KeyboardUI::ShowAll(true);
    services::AdsInitializer::ShowBanner();
    if (cameFrom && !cameFrom->isComputer) TabletControllerPCX::Instance()->Open();
}

void BrandCollectionWiewManager::GarageCarActive() const {
    for (const auto& cars : garageCars) cars->SetActive(true);
}

void BrandCollectionWiewManager::GoBack() {
    if (toyCarsPackInspect->IsShowing()) toyCarsPackInspect->HideCarInspect();
    else Close();
}

void BrandCollectionWiewManager::LeaveFor(const char* program) {
    if (!cameFrom) cameFrom = TabletControllerPCX::Instance()->computerUI;
    Close();
    cameFrom->OpenProgramByName(program);
}

// The ring

void BrandCollectionWiewManager::ListElements() {
    StopAllRoutines();
    for (const auto& card : collectionPackList) Destroy(&card->Object());
    collectionPackList.clear();
    auto cars = brandCollectionWiewUI->Cars();
    if (selectedExhibitShelf)  // what is spare comes first
        std::ranges::stable_partition(cars, [](const auto& car) {
            return collection::CollectionSaveData(*car->productData.carDataSO)->count > 1;
        });
    brandCollectionWiewUI->ShowCounts(cars);
    TurnTo(0);
    StartRoutine(Hang(cars));
}

/// One a frame, so that none has to wait for all.
Routine BrandCollectionWiewManager::Hang(std::vector<Ref<core::ProductScriptableObjects>> cars) {
    auto car = cars.begin();
    filledShelves = 0;
    for (Transform* wall : shelfTransform->Children()) {
        if (car == cars.end()) break;
        ++filledShelves;
        for (Transform* place : wall->Children()) {
            if (car == cars.end()) break;
            co_await NextFrame{};
            // Painted now, as the ring turns to several cards at once.
            Image::Get(collection::CarLook::Card((*car)->productData.carDataSO->specialId));
            auto& card = Instantiate(*cardPrefab, place).Need<ToyCarSelectable>();
            card.SetCardPack(**car++);
            if (selectedExhibitShelf) card.MarkLastCopy();
            card.SetSelectable(wall->SiblingIndex() == currentShelf);
            card.onClick.Add(this, [this, &card] { Choose(card); });
            card.PlaySwing();
            collectionPackList.emplace_back(&card);
        }
    }
}

void BrandCollectionWiewManager::MoveAListWithBElement(bool left) {
    if (brandCollectionWiewUI->AnyDropDownExpanded() || filledShelves < 2) return;
    TurnTo((currentShelf + (left ? filledShelves - 1 : 1)) % filledShelves);
}

void BrandCollectionWiewManager::TurnTo(int wall) {
    const int walls = shelfTransform->ChildCount(), steps = std::abs(wall - currentShelf);
    currentShelf = wall;
    for (const auto& card : collectionPackList)
        card->SetSelectable(card->GetTransform().Parent()->Parent()->SiblingIndex() == wall);
    const float turn = 360 / float(walls), seconds = 0.2f * std::sqrt(float(std::min(steps, walls - steps)));
    Tweens::Stop(*shelfTransform);
    Tween::TurnLocal(*shelfTransform, Vec3(0, 180 + turn * float(wall), 0), std::max(seconds, 0.01f))
        .SetEase(Ease::OutSine)
        .WhenDone(this, [this] {
            for (const auto& card : collectionPackList) card->PlaySwing();
        });
}

void BrandCollectionWiewManager::Choose(ToyCarSelectable& card) {
    if (brandCollectionWiewUI->AnyDropDownExpanded() || toyCarsPackInspect->IsShowing()) return;
    if (!selectedExhibitShelf) return toyCarsPackInspect->ShowCarInspect(card);
    const core::ProductData& car = card.car->productData;
    collection::CollectionSaveData(*car.carDataSO)->RemoveCount(1);
    selectedExhibitShelf->AddProductFromCollection(car.specialId, exhibitShelfPointIndex);
    Close();
}

}  // namespace computer
