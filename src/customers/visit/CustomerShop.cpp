#include "customers/visit/CustomerShop.h"

#include "core/GAFerrow.h"
#include "core/record/PlayerDatabase.h"
#include "customers/checkout/CashierController.h"
#include "customers/checkout/GetCashier.h"
#include "customers/visit/CustomerCommentsManager.h"
#include "customers/visit/CustomerSpawnerShop.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/graphics/Model.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"
#include "player/OutlinableFerrow.h"
#include "services/pass/ClothingPassManager.h"
#include "shopfloor/areas/PlaceableInteractInfoBase.h"
#include "shopfloor/placing/Placeable.h"
#include "shopfloor/registry/LinnetController.h"
#include "workshop/CustomizationSaveData.h"
#include "world/day/WorldManager.h"
#include "world/people/Person.h"

namespace customers {

using namespace engine;
using shopfloor::LinnetController;
using shopfloor::ProductsInfoBase;
using world::WorldManager;

REGISTER_COMPONENT(CustomerShop)

namespace {

constexpr std::size_t shownOnBelt = 4;  // the others come up as those before them are scanned

bool IsShopClosed() {
    const WorldManager* clock = WorldManager::Instance();
    return LinnetController::Instance()->marketOpenStatus == shopfloor::MarketOpenStatus::Close ||
           (clock && clock->dayStatus == WorldManager::DayStatus::DayEnd);
}

/// One who wants something that isn't there says so with this chance: less often the longer the shop exists.
float ChanceToMiss() {
    const int days = WorldManager::Today();
    return days < 10 ? 0.8f : days < 15 ? 0.25f : 0.2f;
}

/// Books a part of a sale by itself: one that fails takes none of the others along.
template <class F>
void Book(const char* what, F part) {
    try {
        part();
    } catch (const std::exception& failure) {
        LogError("A sale is booked without ", what, ": ", failure.what());
    }
}

}  // namespace

void CustomerShop::WhenCreated() {
    AIController::WhenCreated();
    person = &Need<world::Person>();
    giveCreditCard = Random::Float() < 0.5f;
}

void CustomerShop::Setup(Transform& exitPoint, CustomerSpawnerShop&) {
    ExitPoint = &exitPoint;
    if (raceTableState.JoinPlayer()) return;
    if (Random::Float() <= 0.65f && raceTableState.TrySearchRaceTableAndGo()) return;
    const auto pick = LinnetController::Instance()->GetRandomShelf_HasProduct(GetTransform());
    if (!pick.area) return GoToExit();
    GoToShelf(*pick.area, *pick.takePoint, &CustomerShop::GoToShelfComplete);
}

void CustomerShop::EachFrame() {
    AIController::EachFrame();
    if (!waitingForAwaibleWay && !LinnetGoCompleted && !GoingToExit && IsShopClosed()) GoToExit();
}

void CustomerShop::DayEnd_DestroyCustomer() { Destroy(&Object()); }

void CustomerShop::WhenDestroyed() {
    raceTableState.ClosedSign();
    LeaveQueue();
    for (const CustomerCart& line : customerCart.cart)
        for (const auto& thing : line.productInfoList)
            if (thing) thing->DestroyProduct();
}

// What comes next

void CustomerShop::UpdateMovementStatus() {
    waitingForAwaibleWay = false;
    CurrentItemTakePoint = nullptr;
    LeaveQueue();
    if (raceTableState.JoinPlayer()) return;
    const bool hasNothing = customerCart.cart.empty();
    const auto till = GetCashier(GetTransform(), getCashierInfo);
    if (hasNothing && !till.cashier) {
        if (!getCashierInfo.hasCashierInScene) CustomerCommentsManager::Report("NoCashRegister");
        else if (getCashierInfo.hasCustomerInAllCashierPoints) CustomerCommentsManager::Report("StoreFull");
        else if (getCashierInfo.showPointNotWalkableMessage) CustomerCommentsManager::Report("NotFindProduct");
        return GoToExit();
    }
    if (TrySearchModelInShelfAndMove()) return;
    if (hasNothing) return GoToExit();
    if (till.cashier) return MoveToCashier(*till.cashier, *till.point, &CustomerShop::GoToRandomShelf);
    if (!getCashierInfo.hasCashierInScene) CustomerCommentsManager::Report("NoCashRegister");
    else if (getCashierInfo.showPointNotWalkableMessage)
        CustomerCommentsManager::Report("NoWalkablePathToCashRegister");
    GoToRandomShelf();
}

Routine CustomerShop::DecideLater(float seconds) {
    co_await Seconds{seconds};
    UpdateMovementStatus();
}

void CustomerShop::WaitForAvaibleWay() {
    GoingToExit = false;
    waitingForAwaibleWay = true;
    LeaveQueue();
    stateMachine.TransitionToState(&idleState);
    StopAllRoutines();
    takeProductState.HandAnimationRemoveItemFromHand();
    StartRoutine(DecideLater(2));
}

void CustomerShop::Walk(Transform& target, shopfloor::Placeable* furniture, Then onArrival, Then onFail) {
    stateMachine.TransitionToState(walkingState.Setup(
        target, furniture, [this, onArrival] { (this->*onArrival)(); }, [this, onFail] { (this->*onFail)(); }));
}

void CustomerShop::GoToExit() {
    GoingToExit = true;
    raceTableState.ClosedSign();
    CurrentItemTakePoint = nullptr;
    if (!LinnetController::Instance()->PointWalkable(GetTransform(), *ExitPoint)) return WaitForAvaibleWay();
    Walk(*ExitPoint, nullptr, &CustomerShop::DayEnd_DestroyCustomer, &CustomerShop::WaitForAvaibleWay);
}

// Shelves

void CustomerShop::GoToShelf(shopfloor::PlaceableInteractInfoBase& area, Transform& point, Then onArrival) {
    CurrentSelectedShelf = &area;
    CurrentItemTakePoint = &point;
    Walk(point, area.itemTakePointsData.placeable, onArrival, &CustomerShop::WaitForAvaibleWay);
}

void CustomerShop::GoToShelfComplete() {
    LinnetGoCompleted = MoveShelfCompleted = true;
    Face(CurrentSelectedShelf->GetTransform().Position());
    const bool canPay = !customerCart.cart.empty() || GetCashier(GetTransform(), getCashierInfo).cashier;
    if (canPay) takeProductState.EnterState();
    else StartRoutine(DecideLater(2));
}

bool CustomerShop::TrySearchModelInShelfAndMove() {
    for (const CustomerBuyItemList& wanted : BuyModelList) {
        if (wanted.buyCount <= 0) continue;
        const auto pick =
            LinnetController::Instance()->GetShelfByModelID(wanted.productData->specialId, GetTransform());
        if (pick.area) {
            GoToShelf(*pick.area, *pick.takePoint, &CustomerShop::GoToShelfComplete);
            return true;
        }
        takeProductState.FinishEntry();
        if (Random::Float() > ChanceToMiss()) continue;
        CustomerCommentsManager::Report("NotFindProduct");
        customerSpechBubble->Say(Mood::notFound);
        if (!std::exchange(missesSomething, true)) business::LinnetReports::AddCantFindCustomerCount();
    }
    return false;
}

void CustomerShop::GoToRandomShelf() {
    LeaveQueue();
    const auto pick = LinnetController::Instance()->GetRandomShelf_HasProduct(GetTransform());
    if (!pick.area) return WaitForAvaibleWay();
    GoToShelf(*pick.area, *pick.takePoint, &CustomerShop::GoToRandomShelfComplete);
}

void CustomerShop::GoToRandomShelfComplete() {
    Face(CurrentSelectedShelf->GetTransform().Position());
    if (Random::Float() < 0.3f) customerSpechBubble->Say(Mood::praise);
    StartRoutine(DecideLater(5));
}

void CustomerShop::FindsTooExpensive(const core::ProductData& product) {
    business::LinnetReports::AddFindsProductExpensiveCustomerCount();
    customerSpechBubble->ShowMessage(
        {"<color=#D26C00>'{product}'</color> {tooExpensive}",
         {{"product", product.Name()}, {"tooExpensive", Phrase::Entry("CustomerMessages/TooExpensive")}}},
        Mood::tooDear);
}

// The basket

void CustomerShop::TakeInHand(ProductsInfoBase& thing) {
    ShowBasket(true);
    Transform& place = thing.GetTransform();
    Tweens::Stop(place);
    place.SetParent(handPoint);
    place.SetLocalPosition(Vec3(0));
    place.SetLocalRotation(noTurn);
    thing.HideOutline();
}

void CustomerShop::PutInBasket(ProductsInfoBase& thing) {
    ShowBasket(true);
    // What came first hides the rest.
    constexpr struct {
        Vec3 place, turn, flatPlace, flatTurn;  // flat things lie on their backs
    } places[] = {{{-0.066f, 0.012f, 0}, {0, 8, 3}, {-0.07f, 0.1f, 0.08f}, {-72, 8, 0}},
                  {{0.084f, 0.014f, 0}, {0, 84, -4}, {0.065f, 0.11f, 0.075f}, {-68, -10, 0}}};
    constexpr float width = 0.155f, thin = 0.06f;
    const auto count = std::size_t(metalBasket->GetTransform().ChildCount());
    Transform& transform = thing.GetTransform();
    transform.SetParent(&metalBasket->GetTransform());
    thing.Object().SetActive(count < std::size(places));
    if (count >= std::size(places)) return;
    const Vec3 size = thing.productBoxCollider ? thing.productBoxCollider->Size() : Vec3(0);
    const bool flat = size.z < thin;
    transform.SetLocalPosition(flat ? places[count].flatPlace : places[count].place);
    transform.SetLocalEulerAngles(flat ? places[count].flatTurn : places[count].turn);
    transform.SetLocalScale(Vec3(std::min(1.0f, width / std::max({size.x, size.z, 0.01f}))));
}

void CustomerShop::ShowBasket(bool on) {
    metalBasket->SetActive(on);
    person->Carry(on ? world::Person::Load::Basket : world::Person::Load::Nothing);
}

// The queue

CashierCustomerPoint* CustomerShop::QueuePoint() const {
    if (!currentCashier || queuePoint < 0) return nullptr;
    CashierCustomerPoint& point = currentCashier->customersPointHolder.customerPoints.at(std::size_t(queuePoint));
    return point.customer == this ? &point : nullptr;
}

void CustomerShop::LeaveQueue() {
    waitingInQueue.Stop();
    if (CashierCustomerPoint* point = QueuePoint()) {
        point->customer = nullptr;
        point->hasCustomer = point->hasCustomerAtPoint = false;
    }
    currentCashier = nullptr;
}

void CustomerShop::MoveToCashier(CashierController& cashier, CashierCustomerPoint& point, Then onFail) {
    currentCashier = &cashier;
    queuePoint = point.index;
    point.customer = this;
    point.hasCustomer = true;
    point.hasCustomerAtPoint = false;
    Walk(*point.pointTransform, cashier.placeable, &CustomerShop::GoToCasierCompleted, onFail);
}

void CustomerShop::GoToNextCashierPoint() {
    const Ref<CashierController> cashier = currentCashier;
    LeaveQueue();
    CashierCustomerPoint* point = cashier ? cashier->customersPointHolder.GetEmptyPoint(GetTransform()) : nullptr;
    if (point) MoveToCashier(*cashier, *point, &CustomerShop::WaitForAvaibleWay);
    else GoToRandomShelf();
}

void CustomerShop::GoToCasierCompleted() {
    CashierCustomerPoint* point = QueuePoint();
    if (!point) return WaitForAvaibleWay();
    Tween::Turn(GetTransform(), point->pointTransform->Rotation(), 0.2f);
    point->hasCustomerAtPoint = true;
    currentCashier->OnAnyCustomerEnter();
    if (queuePoint == 0) PutGoodsOnBelt();
    waitingInQueue = StartRoutine(WaitInQueue());
}

/// Closes up as soon as there is room. Now and then shifts from one foot to the other, and says something when nobody
/// works the till.
Routine CustomerShop::WaitInQueue() {
    for (;;) {
        for (const double moment = Time::now + Random::Float(10, 20); !Time::Reached(moment);) {
            co_await Seconds{0.5f};
            const CashierCustomerPoint* point = QueuePoint();
            const bool isAttended = currentCashier && (currentCashier->HasPlayer || currentCashier->HasWorker());
            if (!point || (queuePoint > 0 && !isAttended && raceTableState.IsRivalWanted()))
                co_return UpdateMovementStatus();
            const Transform& place = *point->pointTransform;
            if (navmeshAgent->HasPath()) continue;
            if (glm::distance(GetTransform().Position(), place.Position()) > 0.25f)
                navmeshAgent->SetDestination(place.Position());
            else if (AngleBetween(GetTransform().Rotation(), place.Rotation()) > 5)
                Tween::Turn(GetTransform(), place.Rotation(), 0.2f);
        }
        animator->SetInt("IdleID", Random::Int(0, 3));
        if (!currentCashier->HasPlayer && !currentCashier->HasWorker()) customerSpechBubble->Say(Mood::waiting);
    }
}

void CustomerShop::PutGoodsOnBelt() {
    CashierController& till = *currentCashier;
    for (const CustomerCart& line : customerCart.cart)
        for (const Ref<ProductsInfoBase>& thing : line.productInfoList) {
            if (!thing) continue;
            thing->bandIndex = int(productsInfoList.size());
            productsInfoList.push_back(thing);
            till.inCashierProductList.push_back(thing);
            Transform& transform = thing->GetTransform();
            transform.SetParent(till.itemDropStartPoint);
            transform.SetLocalRotation(noTurn);
            transform.SetLocalScale(Vec3(1));
            thing->SetupOutlinableFerrow();
            if (thing->productBoxCollider) thing->productBoxCollider->SetEnabled(till.HasPlayer);
            if (till.HasPlayer) thing->outlinableFerrow->ActiveOutline();
        }
    ArrangeBelt(shownOnBelt, 0);
    till.ItemsAddedCashier();
    ShowBasket(false);
}

void CustomerShop::MoveBandPosition(int scannedIndex, ProductsInfoBase& scanned) {
    std::erase(productsInfoList, &scanned);
    for (const Ref<ProductsInfoBase>& thing : productsInfoList)
        if (thing && thing->bandIndex > scannedIndex) --thing->bandIndex;
    ArrangeBelt(currentCashier->productBandPositionList.size(), 0.2f);
}

/// Side by side: what is wide takes the room of those behind it, who come up once there is some.
void CustomerShop::ArrangeBelt(std::size_t most, float seconds) {
    constexpr float gap = 0.01f;
    const auto& places = currentCashier->productBandPositionList;
    const float end = places.back()->LocalPosition().x;
    float taken = -1;  // up to here; by nothing yet
    for (const Ref<ProductsInfoBase>& thing : productsInfoList) {
        if (!thing) continue;
        const auto index = std::size_t(thing->bandIndex);
        const float half = thing->productBoxCollider ? thing->productBoxCollider->Size().x / 2 : 0;
        Vec3 place = places[std::min(index, places.size() - 1)]->LocalPosition();
        place.x = std::max(place.x, taken + half);
        taken = place.x + half + gap;
        thing->Object().SetActive(index < most && place.x <= end);
        place.x = std::min(place.x, end);
        Tween::MoveLocal(thing->GetTransform(), place, seconds);
    }
}

// Paying

void CustomerShop::GiveMoneyAnim() { OpenClose(true); }

void CustomerShop::OpenClose(bool holdOut) {
    person->Pay(holdOut);
    creditCard->SetActive(holdOut && giveCreditCard);
    moneyParent->SetActive(holdOut && !giveCreditCard);
}

void CustomerShop::TakeCartMoney() {
    if (std::exchange(completedOrder, true)) return;
    const double total = customerCart.GetTotalPrice();
    const int count = customerCart.GetTotalProductCount();
    if (auto* record = core::PlayerDatabase::Instance()) record->UpdatePocketMoneyCount(Money(total), false);
    Book("statistics", [&] {
        business::LinnetReports::AddSatisFiedCustomerCount();
        business::LinnetReports::AddTotalSalesPriceCount(Money(total));
        business::LinnetReports::AddNumberOfProductsSoldCount(count);
    });
    Book("experience",
         [&] { core::PlayerDatabase::AddNewSkillPoint(count * SKILLPOINT_COUNT_EVERT_PRODUCT, {}, true); });
    Book("the season pass", [] {
        if (auto* pass = services::ClothingPassManager::Instance()) pass->AddXp();
    });
    Book("a note", [&] { core::GAFerrow::SendEvent("ScannedProduct", count); });
    customerCart.cart.clear();
    productsInfoList.clear();
    LeaveQueue();
    OpenClose(false);
    Model& bag = shoppingBag->Need<Model>();
    bag.SetShape(workshop::CustomizationSaveData::BagInUse("goods/shopping_bag"));
    bag.GetTransform().SetLocalPosition({0, -bag.LocalBounds().max.y, 0});  // by its handles
    shoppingBag->SetActive(true);
    if (Random::Float() < 0.4f) customerSpechBubble->Say(Mood::happy);
    GoToExit();
}

}  // namespace customers
