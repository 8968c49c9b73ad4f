#include "computer/orders/OnlineOrderController.h"

#include "core/record/PlayerDatabase.h"
#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "engine/text/Texts.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"
#include "shopfloor/areas/ProductsInfoBase.h"
#include "ui/MessageDisplayerUI.h"
#include "ui/TutorialGuide.h"
#include "world/day/WorldManager.h"

#include <algorithm>

namespace computer {

using namespace engine;
using shopfloor::ProductsInfoBase;

REGISTER_COMPONENT(OnlineOrderController)

namespace {
Ref<OnlineOrderController> instance;
constexpr int newOrdersADay = 5;
}  // namespace

OrderSaveData& OrderSaveHolder::AddNewOrderSaveData(OrderSaveData order) {
    const auto known = std::find_if(orderSaveDataList.begin(), orderSaveDataList.end(),
                                    [&](const OrderSaveData& one) { return one.OrderId == order.OrderId; });
    return known != orderSaveDataList.end() ? *known : orderSaveDataList.emplace_back(std::move(order));
}

OnlineOrderController* OnlineOrderController::Instance() { return instance; }

void OnlineOrderController::WhenCreated() {
    world::WorldManager::OnNextDayStarted.AddWhileEnabled(this, &OnlineOrderController::OnNextDayStarted);
    core::LevelManager::onGameLoaded.AddWhileEnabled(this, &OnlineOrderController::OnGameLoaded);
    if (!instance) instance = this;
}

void OnlineOrderController::EachFrame() {
    if (!activeOrder) return;
    countDownTime -= Time::delta;
    if (countDownTime <= 0) End(FailOrderAction);
}

void OnlineOrderController::OnNextDayStarted() {
    const int today = world::WorldManager::Instance()->totalDays;
    if (activeOrder && activeOrder->IsOrderDayFineshed(today)) End(FailOrderAction);
    std::list<OrderSaveData>& offers = orderSaveHolder.orderSaveDataList;
    offers.remove_if([&](const OrderSaveData& offer) { return offer.IsOrderDayFineshed(today); });
    for (int i = 0; i < newOrdersADay; ++i) {
        OrderSaveData offer;
        offer.GenerateRandomNewOrder();
        const auto saysTheSame = [&](const OrderSaveData& other) { return other.orderTextID == offer.orderTextID; };
        for (int tries = 0; tries < 10 && std::ranges::any_of(offers, saysTheSame); ++tries) {
            offer = {};
            offer.GenerateRandomNewOrder();
        }
        orderSaveHolder.AddNewOrderSaveData(std::move(offer));
    }
    NextDayAction.Raise();
}

void OnlineOrderController::LoadMembers(const SaveList& members) {
    activeOrder = nullptr;
    members.Read(orderSaveHolder);
}

// The order that is being packed

void OnlineOrderController::AcceptOrder(OrderSaveData& order) {
    if (activeOrder) return;
    activeOrder = &order;
    countDownTime = order.CountDownTime;
    AcceptOrderAction.Raise(order);
}

void OnlineOrderController::CancelOrder() {
    if (activeOrder) End(FailOrderAction);
}

void OnlineOrderController::End(Event<const OrderSaveData&>& outcome) {
    std::list<OrderSaveData>& offers = orderSaveHolder.orderSaveDataList;
    std::list<OrderSaveData> over;
    over.splice(over.begin(), offers,
                std::ranges::find_if(offers, [&](const OrderSaveData& offer) { return &offer == activeOrder; }));
    activeOrder = nullptr;
    countDownTime = 0;
    outcome.Raise(over.front());
}

OnlineOrderProductsData* OnlineOrderController::Missing(int specialId) const {
    if (!activeOrder) return nullptr;
    const auto found = std::ranges::find_if(activeOrder->productsDataList, [&](const OnlineOrderProductsData& wanted) {
        return wanted.ProductsSpecialId == specialId && !wanted.IsComplete();
    });
    return found == activeOrder->productsDataList.end() ? nullptr : &*found;
}

bool OnlineOrderController::IsRightOrder(const ProductsInfoBase& product) const { return Missing(product.SpecialId()); }

void OnlineOrderController::AddProducts(ProductsInfoBase& product) {
    OnlineOrderProductsData* wanted = Missing(product.SpecialId());
    if (!wanted) return;
    StartRoutine(MoveProductsOnlineOrderBox(&product));
    ++wanted->completedProductsCount;
    AddProductsAction.Raise(*activeOrder);
    if (!std::ranges::all_of(activeOrder->productsDataList, &OnlineOrderProductsData::IsComplete)) return;
    const Money price(activeOrder->OrderPrice);
    core::PlayerDatabase::Instance()->UpdatePocketMoneyCount(price, true);
    ui::MessageDisplayerUI::ShowMessage_Left(Texts::Get("Computer/orderPacked", {{"money", FormatMoney(price)}}));
    End(SuccessOrderAction);
    ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::OnlineOrderPacked);
}

Routine OnlineOrderController::MoveProductsOnlineOrderBox(Ref<ProductsInfoBase> product) {
    co_await Seconds(0.1f);
    if (!product) co_return;
    Tween::MoveLocal(product->GetTransform(), Vec3(0), 0.3f).SetEase(Ease::Linear);
    co_await Seconds(0.3f);
    if (product) product->DestroyProduct();
}

}  // namespace computer
