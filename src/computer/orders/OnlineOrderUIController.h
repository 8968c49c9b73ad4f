#pragma once

#include "computer/orders/OnlineOrderSlotDataScriptableObject.h"
#include "computer/orders/OrderSaveData.h"
#include "engine/data/Template.h"
#include "engine/ui/ui.h"
#include "ui/ComputerWindowTab.h"

namespace computer {

/// One of the products that an order asks for.
class OnlineOrderProductsUIController : public engine::Component {
public:
    void UpdateProductsData(const OnlineOrderProductsData& wanted);
    void UpdateCompleteProductsData(const OnlineOrderProductsData& wanted);

    /// Fills the rows from the first on, and hides those that are left over.
    static void ShowAll(const std::vector<engine::Ref<OnlineOrderProductsUIController>>& rows,
                        const OrderSaveData& order, bool showComplete);

private:
    engine::Ref<engine::UiImage> productIcon;
    engine::Ref<engine::SceneObject> tickIconGameObject;
    engine::Ref<engine::Label> productName, productCount, completeProductCount;

    BOOST_DESCRIBE_CLASS(OnlineOrderProductsUIController, (engine::Component), (), (),
                         (productIcon, tickIconGameObject, productName, productCount, completeProductCount))
};

/// Somebody who has ordered, in the list.
class OnlineOrderSlotUIController : public engine::Component {
public:
    OnlineOrderSlotDataScriptableObject slotData;
    engine::Ref<engine::Button> button;
    engine::Ref<engine::SceneObject> chosen, acceptedOrderInfoIcon;

    void SetOrderSlotData(OrderSaveData& order);

private:
    engine::Ref<engine::UiImage> avatarImage;
    engine::Ref<engine::Label> customerOrderMessageText;

    BOOST_DESCRIBE_CLASS(OnlineOrderSlotUIController, (engine::Component), (button, chosen, acceptedOrderInfoIcon), (),
                         (avatarImage, customerOrderMessageText))
};

/// What the chosen customer wants, until when, for how much, and our answer.
class OnlineOrderDetailPanel : public engine::Component {
public:
    engine::Ref<engine::Button> acceptOrderButton, cancelOrderButton;

    void UpdateOrderData(const OnlineOrderSlotDataScriptableObject& slotData);

private:
    engine::Ref<engine::UiImage> avatarImage;
    engine::Ref<engine::Label> customerOrderMessageText, countDownTime, orderPriceText;
    std::vector<engine::Ref<OnlineOrderProductsUIController>> products;

    BOOST_DESCRIBE_CLASS(OnlineOrderDetailPanel, (engine::Component), (acceptOrderButton, cancelOrderButton), (),
                         (avatarImage, customerOrderMessageText, countDownTime, orderPriceText, products))
};

/// The program for online orders. Computer and tablet show the same ones.
class OnlineOrderUIController : public ui::ComputerWindowTab {
public:
    void OpenUI() override;
    int GetNotifiyCount() override;

protected:
    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    void ListOrders();
    void ClickOrder(OnlineOrderSlotUIController& slot);

    engine::Ref<engine::Template> slotPrefab;
    engine::Ref<engine::Transform> slotContentParent;
    engine::Ref<OnlineOrderDetailPanel> onlineOrderDetailPanel;
    engine::Ref<engine::SceneObject> noOrders;
    std::vector<engine::Ref<OnlineOrderSlotUIController>> slots;
    OrderSaveData* clicked = nullptr;  // in the list that is shown
    std::string clickedOrderId;

    BOOST_DESCRIBE_CLASS(OnlineOrderUIController, (ui::ComputerWindowTab), (), (),
                         (slotPrefab, slotContentParent, onlineOrderDetailPanel, noOrders))
};

}  // namespace computer
