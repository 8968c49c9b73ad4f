#include "shopfloor/hands/SupriseBoxProductCarryController.h"

#include "core/input/OpenScreens.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/text/Letters.h"
#include "services/ads/AdsButton.h"
#include "shopfloor/hands/InteractProductsHandler.h"
#include "shopfloor/hands/MegaBoxProduct.h"
#include "ui/MessageDisplayerUI.h"
#include "ui/TutorialGuide.h"

namespace shopfloor {

using namespace engine;

using collection::OpenedBox;
using collection::PlayerCamChange;
using core::OpenScreens;
using core::PlayerDatabase;
using core::ProductType;
using player::KeyboardUI;
using ui::MobileInputListener;
using ui::MobileInputTypes;

REGISTER_COMPONENT(SupriseBoxProductCarryController)

void SupriseBoxProductCarryController::WhenCreated() {
    ProductCarry::WhenCreated();
    MobileInputListener::OnButtonPress.AddWhileEnabled(this, &SupriseBoxProductCarryController::Touched);
}

void SupriseBoxProductCarryController::AddProduct(ProductsInfoBase& product) {
    ProductCarry::AddProduct(product);
    ShowPrompts();
}

void SupriseBoxProductCarryController::RemoveProduct(ProductsInfoBase& product) {
    ProductCarry::RemoveProduct(product);
    ShowPrompts();
}

bool SupriseBoxProductCarryController::CanOpenAll() const {
    const PlayerDatabase* player = PlayerDatabase::Instance();
    const ProductsInfoBase* top = ProductToMove();
    return top && top->Data().productType == ProductType::CarSupriseBox && player &&
           player->level >= levelForQuickOpening;
}

bool SupriseBoxProductCarryController::MayOpenOne() const {
    return PlayerDatabase::Instance()->GetOpenableBoxCount() > 0;
}

void SupriseBoxProductCarryController::ShowPrompts() const {
    const ProductsInfoBase* top = boxOpeningStarted ? nullptr : ProductToMove();
    const bool isMega = top && top->Data().productType == ProductType::MegaSupriseBox;
    KeyboardUI::Show(Prompt(), top, isMega ? Phrase::Entry("KeyboardManagement/OpenProduct") : Phrase());
    KeyboardUI::Show("openAllBoxesButton", top && CanOpenAll());
}

void SupriseBoxProductCarryController::OnUpdate() {
    if (boxOpeningStarted || OpenScreens::Any()) return;
    KeyboardUI::Show("openAllBoxesButton", CanOpenAll());  // the level may have risen meanwhile
    if (Input::WentDown(core::InputManager::Instance()->GetInputKeycodeByType(core::InputKeyType::OpenSuprizeBox)))
        MobileInputListener::OnButtonPress.Raise(Button());
    else if (KeyboardUI::IsPressed("openAllBoxesButton")) ProgresingOpenBoxs();
}

void SupriseBoxProductCarryController::Touched(MobileInputTypes button) {
    if (button == Button() && placedProductsCount > 0 && !boxOpeningStarted) OpenBoxMethod();
}

// Opening

void SupriseBoxProductCarryController::OpenBoxMethod() {
    ui::TutorialGuide::TutorialGuideButtonOnClicked.Raise(ui::HightLighterType::OpenSupriseBox);
    if (ProductToMove()->Data().productType == ProductType::MegaSupriseBox) {
        StartRoutine(UnpackMegaBox());
    } else if (MayOpenOne()) {
        StartRoutine(OpenBoxes(false));
    } else {
        ui::MessageDisplayerUI::ShowMessage_Center(
            ToUpper(Texts::Get("MobileLocalizationTable", "NoHaveOpenableBoxCount"), Texts::Language()), true,
            ui::MessageDisplayerColorType::Red, true);
        services::AdsPopupManager::OpenSupriseBoxCountAddPopup();
    }
}

void SupriseBoxProductCarryController::ProgresingOpenBoxs() { StartRoutine(OpenBoxes(true)); }

Routine SupriseBoxProductCarryController::OpenBoxes(bool byThemselves) {
    PlayerCamChange& stage = *PlayerCamChange::Instance();
    boxOpeningStarted = true;
    isLast = false;
    ShowPrompts();
    OpenScreens::Open(this, {.hud = core::Hud::None, .back = [this] { Stop(); }});
    stage.specialBoxOpenUI->closeButton->onClick.Add(this, &SupriseBoxProductCarryController::Stop);

    Ref<OpenedBox> boxBefore;  // its cards may still fly into the collection
    const auto isOnItsWay = [this] { return !currentCarBox || currentCarBox->GetState() >= OpenedBox::State::Leaving; };
    const auto isGone = [](const Ref<OpenedBox>& one) { return !one || one->GetState() == OpenedBox::State::Gone; };
    const auto areGone = [&] { return isGone(currentCarBox) && isGone(boxBefore); };
    Ref<ProductsInfoBase> box = ProductToMove();
    stage.specialBoxOpenUI->ShowCars(box->Data().productType == ProductType::CarSupriseBox);
    stage.specialBoxOpenUI->CollectionInfoUpdate(box->Data());
    box->supriseBoxRenderer->SetEnabled(false);  // its copy flies before the picture
    stage.PrepareBoxCamera();
    box->supriseBoxRenderer->SetEnabled(true);
    co_await NextFrame{};
    for (;; box = ProductToMove()) {
        box->supriseBoxRenderer->SetEnabled(false);
        stage.OpenBoxCamera();
        const core::ProductData& data = box->Data();
        const auto& opened = data.openableSkillBoxPrefab ? data.openableSkillBoxPrefab : data.openableProductPrefab;
        boxBefore = std::exchange(currentCarBox, &Instantiate(*opened, stage.trashPoint).Need<OpenedBox>());
        currentCarBox->boxData = box->productScriptableObjects;
        currentCarBox->progressingOpenChoose = byThemselves;
        currentCarBox->OpenBox(box->GetTransform());
        SupriseBoxOpenStarted.Raise();
        co_await Until(isOnItsWay);
        if (!currentCarBox) break;  // was closed again
        ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::OpenASupriseBox);
        if (data.productType == ProductType::SkillSupriseBox)
            ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::OpenASkillBox);
        const bool mayGoOn = byThemselves || MayOpenOne();
        if (isLast || !mayGoOn || !HasAnotherLike(*box)) break;
        UseUp(*box);
    }
    const bool isUsedUp = currentCarBox;
    co_await Until(areGone);

    stage.BackBoxCamera();
    stage.specialBoxOpenUI->closeButton->onClick.RemoveAll(this);
    OpenScreens::Close(this);
    boxOpeningStarted = false;
    currentCarBox = nullptr;
    if (isUsedUp) UseUp(*box);  // when the hands have their input mode back
    else box->supriseBoxRenderer->SetEnabled(true);
    ShowPrompts();
    SupriseBoxOpenEnd.Raise(handler);
}

/// A mega box may lie below the boxes that came out of another one.
bool SupriseBoxProductCarryController::HasAnotherLike(const ProductsInfoBase& top) const {
    return placedProductsCount > 1 &&
           productsInfoList[productsInfoList.size() - 2]->Data().productType == top.Data().productType;
}

void SupriseBoxProductCarryController::Stop() {
    isLast = true;
    if (currentCarBox) currentCarBox->CloseBoxOpening();
}

Routine SupriseBoxProductCarryController::UnpackMegaBox() {
    const Ref<ProductsInfoBase> mega = ProductToMove();
    boxOpeningStarted = true;
    ShowPrompts();
    OpenScreens::Open(this, {.cursor = {}});
    mega->supriseBoxRenderer->SetEnabled(false);
    Transform& eye = *handler->GetTransform().Parent();
    const Ref<MegaBoxProduct> opened = &Instantiate(*mega->Data().openableProductPrefab, &eye).Need<MegaBoxProduct>();
    co_await opened->SpawnProduct(mega->Data().megaProductBoxProductBoxData);

    OpenScreens::Close(this);
    boxOpeningStarted = false;
    UseUp(*mega);
    for (const auto& box : opened->products) handler->MoveProduct(*box);
    Destroy(&opened->Object());
}

void SupriseBoxProductCarryController::UseUp(ProductsInfoBase& box) {
    RemoveProduct(box);
    box.DestroyProduct();
}

/// A box whose lid is open has given its cars away already.
SupriseBoxProductCarryController::SaveList SupriseBoxProductCarryController::SaveMembers() {
    auto ids = ProductCarry::SaveMembers().Get<std::vector<int>>(0);
    if (currentCarBox && currentCarBox->IsOpen()) ids.pop_back();
    return {ids};
}

}  // namespace shopfloor
