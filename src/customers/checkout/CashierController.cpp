#include "customers/checkout/CashierController.h"

#include "business/Night.h"
#include "core/catalogue/ContainerManager.h"
#include "customers/checkout/CashRegisterScreenUI.h"
#include "customers/checkout/CashierInteract.h"
#include "customers/checkout/CashierManager.h"
#include "customers/checkout/CashierPlayer.h"
#include "customers/checkout/CashierWorker.h"
#include "customers/visit/CustomerCommentsManager.h"
#include "customers/visit/CustomerShop.h"
#include "engine/data/describe.h"
#include "engine/navigation/navigation.h"
#include "engine/time/Random.h"
#include "engine/time/Tween.h"
#include "player/Player.h"
#include "player/motion/CharacterControllerMotor.h"
#include "shopfloor/placing/Placeable.h"
#include "ui/TutorialGuide.h"
#include "workshop/CustomizationSaveData.h"

#include <algorithm>
#include <ranges>

namespace customers {

using namespace engine;
using shopfloor::ProductsInfoBase;

REGISTER_COMPONENT(CashierController)

void CashierController::WhenCreated() {
    business::Night::OnDailyReportClose.AddWhileEnabled(this, &CashierController::ResetCashier);
    placeable = GetComponent<shopfloor::Placeable>();
    cashierInteract = GetComponent<CashierInteract>();
    for (int index = 0; CashierCustomerPoint & point : customersPointHolder.customerPoints) point.index = index++;
}

void CashierController::SwitchScreens(bool on) {
    for (const Ref<SceneObject>& screen : screens) screen->SetActive(on);
}

// The queue

CashierCustomerPoint* CashierCustomerPointsHolder::GetEmptyPoint(const Transform& customerTransform) {
    for (CashierCustomerPoint& point : customerPoints) {
        if (!Navigation::CanReach(customerTransform.Position(), point.pointTransform->Position())) return nullptr;
        if (!point.hasCustomer) return &point;
    }
    return nullptr;
}

bool CashierController::HasCustomerInPoints() const {
    return std::ranges::any_of(customersPointHolder.customerPoints | std::views::drop(1),
                               [](const auto& point) { return point.hasCustomer; });
}

bool CashierController::IsAnyoneWaiting() const {
    return std::ranges::any_of(customersPointHolder.customerPoints,
                               [](const auto& point) { return point.hasCustomerAtPoint; });
}

void CashierController::OnAnyCustomerEnter() {
    if (cashierInteract) cashierInteract->UpdateButtons();
}

void CashierController::ItemsAddedCashier() {
    hasItemInCashier = true;
    const std::string bag = workshop::CustomizationSaveData::BagInUse("till/open_bag");
    shoppingBag->SetShapes(bag + " depth=0.12", "open", bag);
    shoppingBag->Object().SetActive(true);
    ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::CustomerCameToTheCashRegister);
    if (HasPlayer) ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::PlayerSitToCashRegister);
}

CustomerShop* CashierController::Served() const {
    return hasItemInCashier ? customersPointHolder.customerPoints.front().customer.Get() : nullptr;
}

// Scanning

double CashierController::PriceOf(const core::ProductData& product) const {
    for (const CustomerCart& line : Served()->customerCart.cart)
        if (line.productData && line.productData->specialId == product.specialId) return line.price;
    return 0;
}

void CashierController::OfferForScan(ProductsInfoBase& product, bool offer) {
    if (product.productBoxCollider) product.productBoxCollider->SetEnabled(offer);
    if (!product.outlinableFerrow) return;
    offer ? product.outlinableFerrow->ActiveOutline() : product.outlinableFerrow->DisableOutline();
}

void CashierController::MoveProductToShoppingBagPoint(ProductsInfoBase& product) {
    CustomerShop* customer = Served();
    if (!customer || !std::erase(inCashierProductList, Ref(&product))) return;
    OfferForScan(product, false);
    registerScreen->ItemScanned(product.Data(), PriceOf(product.Data()));
    FlyIntoBag(product);
    customer->MoveBandPosition(product.bandIndex, product);
    if (!HasPlayer || !inCashierProductList.empty()) return;
    ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::ProductsScanned);
    AskForMoney(*customer);
}

void CashierController::AskForMoney(CustomerShop& customer) {
    std::optional<CustomerMoneyType> wish;
    AskForPayment.Raise(wish);
    if (wish) customer.giveCreditCard = wish == CustomerMoneyType::CreditCard;
    customer.GiveMoneyAnim();
}

void CashierController::FlyIntoBag(ProductsInfoBase& product) {
    Transform& way = product.GetTransform();
    Tweens::Stop(way);
    Sequence()
        .Append(Tween::Jump(way, shoppingBagProductEnterPoint->Position(), 0.2f, 1, 0.35f).SetEase(Ease::Linear))
        .Join(Tween::Turn(way, shoppingBagProductEnterPoint->Rotation(), 0.35f).SetEase(Ease::Linear))
        .Join(Tween::Scale(way, 0.6f, 0.3f))
        .Append(Tween::Move(way, shoppingBag->GetTransform().Position(), 0.4f).SetEase(Ease::Linear))
        .Join(Tween::Scale(way, 0, 0.3f).SetEase(Ease::Linear))
        .WhenDone(&product, [&product] { Destroy(&product.Object()); });

    // It stays open while one thing follows the other.
    Tweens::Stop(*shoppingBag);
    const auto open = [this](float weight) {
        return Tween::Of(
            *shoppingBag, [](Morph& bag) { return bag.Weight("open"); },
            [](Morph& bag, float value) { bag.SetWeight("open", value); }, weight, 0.3f);
    };
    Sequence().Append(open(1)).Wait(0.15f).Append(open(0));
}

// The end of a sale

void CashierController::ClearBelt() {
    hasItemInCashier = false;
    inCashierProductList.clear();
    for (ProductsInfoBase* product : itemDropStartPoint->Object().GetComponentsInChildren<ProductsInfoBase>(true))
        Destroy(&product->Object());
    shoppingBag->Object().SetActive(false);
    registerScreen->ResetUI();
    cashierManager->CompletedCustomer();
}

void CashierController::TakeMoneyFromCustomer() {
    const Ref<CustomerShop> customer = Served();
    if (!customer) return;
    for (CashierCustomerPoint& point : customersPointHolder.customerPoints)
        if (point.customer == customer) {
            point.customer = nullptr;
            point.hasCustomer = point.hasCustomerAtPoint = false;
        }
    cashierManager->CompletedCustomer();
    customer->TakeCartMoney();
    if (Random::Float() <= 0.25f) CustomerCommentsManager::Report("PraiseForStore" + std::to_string(Random::Int(1, 8)));
    ClearBelt();
    for (CashierCustomerPoint& point : customersPointHolder.customerPoints | std::views::drop(1))
        if (point.hasCustomer && point.customer) point.customer->GoToNextCashierPoint();
    cashierInteract->UpdateButtons();
}

/// In the morning nobody of yesterday stands here any more.
void CashierController::ResetCashier() {
    if (HasPlayer) player::Player::Module<CashierPlayer>()->PlayerExitOnCashier();
    for (CashierCustomerPoint& point : customersPointHolder.customerPoints) {
        point.customer = nullptr;
        point.hasCustomer = point.hasCustomerAtPoint = false;
    }
    ClearBelt();
    cashierInteract->UpdateButtons();
}

// The player

/// Whoever stayed where they were would stand in the queue. If there is no way round the till, they do.
void CashierController::StepBehind(const player::Player& player) const {
    const auto place = Navigation::NearestPoint(workerPoint->PointToWorld({0, 0, -0.2f}), 0.5f);
    if (place && Navigation::CanReach(player.GetTransform().Position(), *place))
        player.GetModule<player::CharacterControllerMotor>()->Teleport(*place, workerPoint->Rotation());
}

/// Before a hired cashier comes: nobody stands where they will.
void CashierController::MakeRoom(const player::Player& player) const {
    constexpr float room = 0.6f, step = 0.8f;  // metres
    const Vec3 there = workerPoint->Position();
    if (glm::distance(player.GetTransform().Position(), there) > room) return;
    for (const Vec3 aside : {Vec3(0, 0, -step), Vec3(step, 0, 0), Vec3(-step, 0, 0), Vec3(0, 0, step)}) {
        const auto place = Navigation::NearestPoint(workerPoint->PointToWorld(aside), 0.5f);
        if (!place || glm::distance(*place, there) < room || !Navigation::CanReach(there, *place)) continue;
        return player.GetModule<player::CharacterControllerMotor>()->Teleport(*place, player.GetTransform().Rotation());
    }
}

void CashierController::PlayerEnterCashier() {
    const player::Player* player = player::Player::LocalPlayer();
    auto* cashier = player ? player->GetModule<CashierPlayer>() : nullptr;
    if (!cashier || HasWorker() || HasPlayer) return;
    HasPlayer = true;
    StepBehind(*player);
    cashierInteract->SetInteractionEnabled(false);
    for (const auto& product : inCashierProductList)
        if (product) OfferForScan(*product, true);
    if (IsAllScanned()) AskForMoney(*Served());
    cashier->PlayerEnteredCashier(*this);
    ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::PlayerSitToCashRegister);
}

void CashierController::PlayerExitOnCashier() {
    HasPlayer = false;
    cashierInteract->SetInteractionEnabled(true);
    for (const auto& product : inCashierProductList)
        if (product) OfferForScan(*product, false);
    if (CustomerShop* customer = Served()) customer->OpenClose(false);
    cashierManager->CompletedCustomer();
}

// Hired cashiers

void CashierController::SpawnCashierAiOnBuy(const core::WorkerData& worker) {
    if (HasPlayer) player::Player::Module<CashierPlayer>()->PlayerExitOnCashier();
    if (const auto* player = player::Player::LocalPlayer()) MakeRoom(*player);
    SpawnCashierAI(worker);
    cashierInteract->UpdateButtons();
}

void CashierController::SpawnCashierAI(const core::WorkerData& worker) {
    workerScriptableObjectSpecialId = worker.specialId;
    currentWorker = &Instantiate(*worker.workerPrefab, &GetTransform());
    currentWorker->GetTransform().SetLocalPosition(workerPoint->LocalPosition());
    currentWorker->GetTransform().SetLocalEulerAngles({0, workerPoint->LocalEulerAngles().y, 0});
    auto& cashier = currentWorker->Need<CashierWorker>();
    cashier.UpdateNameText(worker);
    cashier.EnteredCashier(*this);
}

void CashierController::DismissalWorker() {
    workerScriptableObjectSpecialId.clear();
    if (currentWorker) Destroy(currentWorker);
    cashierInteract->UpdateButtons();
}

void CashierController::LoadMembers(const SaveList& members) {
    bool hadWorker = false;
    std::string worker;
    members.Read(hadWorker, worker, cashierID);
    const core::ContainerManager* catalogue = core::ContainerManager::Instance();
    const auto* record = hadWorker && catalogue
                             ? catalogue->baseCashierWorkerData->GetWorkerScriptableObjectBySpecialId(worker)
                             : nullptr;
    if (record) SpawnCashierAI(record->workerData);
}

}  // namespace customers
