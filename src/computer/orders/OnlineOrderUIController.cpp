#include "computer/orders/OnlineOrderUIController.h"

#include "computer/orders/OnlineOrderController.h"
#include "core/catalogue/ContainerManager.h"
#include "engine/data/describe.h"

namespace computer {

using namespace engine;

REGISTER_COMPONENT(OnlineOrderProductsUIController)
REGISTER_COMPONENT(OnlineOrderSlotUIController)
REGISTER_COMPONENT(OnlineOrderDetailPanel)
REGISTER_COMPONENT(OnlineOrderUIController)

// A product

void OnlineOrderProductsUIController::UpdateProductsData(const OnlineOrderProductsData& wanted) {
    const core::ProductData& product =
        *core::ContainerManager::Instance()->baseProductsScriptableObjects->GetProductDataBySpecialId(
            wanted.ProductsSpecialId);
    productIcon->SetPicture(product.marketIcon);
    productName->SetText(product.Name());
    productCount->SetText(std::to_string(wanted.ProductsCount));
}

void OnlineOrderProductsUIController::UpdateCompleteProductsData(const OnlineOrderProductsData& wanted) {
    completeProductCount->SetText(std::to_string(wanted.completedProductsCount) + "/");
    tickIconGameObject->SetActive(wanted.IsComplete());
}

void OnlineOrderProductsUIController::ShowAll(const std::vector<Ref<OnlineOrderProductsUIController>>& rows,
                                              const OrderSaveData& order, bool showComplete) {
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const bool isWanted = i < order.productsDataList.size();
        rows[i]->Object().SetActive(isWanted);
        if (!isWanted) continue;
        rows[i]->UpdateProductsData(order.productsDataList[i]);
        if (showComplete) rows[i]->UpdateCompleteProductsData(order.productsDataList[i]);
    }
}

// An order

void OnlineOrderSlotUIController::SetOrderSlotData(OrderSaveData& order) {
    slotData.Load(order);
    avatarImage->SetPicture(slotData.avatarSprite);
    customerOrderMessageText->SetText(slotData.CustomerOrderMessage);
}

void OnlineOrderDetailPanel::UpdateOrderData(const OnlineOrderSlotDataScriptableObject& slotData) {
    const OrderSaveData& order = *slotData.OrderData;
    avatarImage->SetPicture(slotData.avatarSprite);
    customerOrderMessageText->SetText(slotData.CustomerOrderMessage);
    countDownTime->SetText(std::to_string(static_cast<int>(order.CountDownTime)));
    orderPriceText->SetText(std::to_string(order.OrderPrice));
    OnlineOrderProductsUIController::ShowAll(products, order, false);
    const OrderSaveData* active = OnlineOrderController::Instance()->ActiveOrder();
    acceptOrderButton->Object().SetActive(!active);
    cancelOrderButton->Object().SetActive(active == &order);
}

// All of them

void OnlineOrderUIController::WhenCreated() {
    onlineOrderDetailPanel->acceptOrderButton->onClick.Add(
        this, [this] { OnlineOrderController::Instance()->AcceptOrder(*clicked); });
    onlineOrderDetailPanel->cancelOrderButton->onClick.Add(this,
                                                           [] { OnlineOrderController::Instance()->CancelOrder(); });
}

void OnlineOrderUIController::WhenEnabled() {
    OnlineOrderController& orders = *OnlineOrderController::Instance();
    for (auto* event : {&orders.AcceptOrderAction, &orders.SuccessOrderAction, &orders.FailOrderAction})
        event->Add(this, [this](const OrderSaveData&) { ListOrders(); });
    for (auto* event : {&orders.NextDayAction, &orders.OrderSavesLoaded})
        event->Add(this, &OnlineOrderUIController::ListOrders);
}

void OnlineOrderUIController::WhenDisabled() {
    OnlineOrderController* orders = OnlineOrderController::Instance();
    if (!orders) return;
    for (auto* event : {&orders->AcceptOrderAction, &orders->SuccessOrderAction, &orders->FailOrderAction})
        event->RemoveAll(this);
    for (auto* event : {&orders->NextDayAction, &orders->OrderSavesLoaded}) event->RemoveAll(this);
}

void OnlineOrderUIController::OpenUI() {
    ui::ComputerWindowTab::OpenUI();
    ListOrders();
}

int OnlineOrderUIController::GetNotifiyCount() {
    const OnlineOrderController* orders = OnlineOrderController::Instance();
    return orders ? orders->WaitingCount() : 0;
}

void OnlineOrderUIController::ListOrders() {
    OnlineOrderController& orders = *OnlineOrderController::Instance();
    std::size_t count = 0;
    OnlineOrderSlotUIController* chosen = nullptr;
    for (OrderSaveData& order : orders.orderSaveHolder.orderSaveDataList) {
        if (count == slots.size()) {
            auto& slot = Instantiate(*slotPrefab, &*slotContentParent).Need<OnlineOrderSlotUIController>();
            slot.button->onClick.Add(this, [this, &slot] { ClickOrder(slot); });
            slots.emplace_back(&slot);
        }
        OnlineOrderSlotUIController& slot = *slots[count++];
        slot.Object().SetActive(true);
        slot.SetOrderSlotData(order);
        slot.acceptedOrderInfoIcon->SetActive(&order == orders.ActiveOrder());
        if (order.OrderId == clickedOrderId) chosen = &slot;
    }
    for (std::size_t i = count; i < slots.size(); ++i) slots[i]->Object().SetActive(false);
    noOrders->SetActive(count == 0);
    onlineOrderDetailPanel->Object().SetActive(count > 0);
    if (count > 0) ClickOrder(chosen ? *chosen : *slots.front());
}

void OnlineOrderUIController::ClickOrder(OnlineOrderSlotUIController& slot) {
    clicked = slot.slotData.OrderData;
    clickedOrderId = clicked->OrderId;
    for (const Ref<OnlineOrderSlotUIController>& other : slots) other->chosen->SetActive(other == &slot);
    onlineOrderDetailPanel->UpdateOrderData(slot.slotData);
}

}  // namespace computer
