#pragma once

#include "computer/orders/OnlineOrderUIController.h"
#include "engine/input/InputAction.h"

namespace computer {

/// Tells in the play view how much time is left for the running order, and what it still needs while a key is held, and
/// a moment longer.
class OnlineOrderPlayerUIController : public engine::Component {
protected:
    void WhenStarted() override;
    void EachFrame() override;

private:
    void ShowOrderNotification(const OrderSaveData& order);
    void UpdateOrderPanel();

    engine::Ref<engine::SceneObject> orderNotificationPanel, activeOrderInfoPanel;
    engine::Ref<engine::InputAction> m_InteractInput;
    engine::Ref<engine::Label> countDownTimeText, ordernotificationCountDownTimeText, priceText, keyText;
    std::vector<engine::Ref<OnlineOrderProductsUIController>> products;
    int lastCountDownTime = -1;  // the seconds that are shown
    double openUntil = 0;        // real time

    BOOST_DESCRIBE_CLASS(OnlineOrderPlayerUIController, (engine::Component), (), (),
                         (orderNotificationPanel, activeOrderInfoPanel, m_InteractInput, countDownTimeText,
                          ordernotificationCountDownTimeText, priceText, keyText, products))
};

}  // namespace computer
