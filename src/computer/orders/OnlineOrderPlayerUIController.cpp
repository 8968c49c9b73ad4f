#include "computer/orders/OnlineOrderPlayerUIController.h"

#include "computer/orders/OnlineOrderController.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"

#include <cmath>

namespace computer {

using namespace engine;

REGISTER_COMPONENT(OnlineOrderPlayerUIController)

void OnlineOrderPlayerUIController::WhenStarted() {
    OnlineOrderController* orders = OnlineOrderController::Instance();
    if (!orders) return;
    orders->AcceptOrderAction.Add(this, &OnlineOrderPlayerUIController::ShowOrderNotification);
    orders->AddProductsAction.Add(this, [this](const OrderSaveData&) { UpdateOrderPanel(); });
    orders->SuccessOrderAction.Add(this, [this](const OrderSaveData&) { orderNotificationPanel->SetActive(false); });
    orders->FailOrderAction.Add(this, [this](const OrderSaveData&) {
        orderNotificationPanel->SetActive(false);
        Sound::Play("ui/warning");
    });
    orders->NextDayAction.Add(this, [] { Sound::Play("ui/mail"); });
}

void OnlineOrderPlayerUIController::ShowOrderNotification(const OrderSaveData&) {
    keyText->SetText(m_InteractInput->KeyText());
    orderNotificationPanel->SetActive(true);
    UpdateOrderPanel();
    Sound::Play("ui/confirm");
}

void OnlineOrderPlayerUIController::UpdateOrderPanel() {
    const OrderSaveData& order = *OnlineOrderController::Instance()->ActiveOrder();
    priceText->SetText(std::to_string(order.OrderPrice));
    OnlineOrderProductsUIController::ShowAll(products, order, true);
}

void OnlineOrderPlayerUIController::EachFrame() {
    constexpr double toRead = 2.5;  // seconds, for those who only tap the key
    if (m_InteractInput->IsPressed()) openUntil = Time::realNow + toRead;
    const bool open = orderNotificationPanel->IsActive() && Time::realNow < openUntil;
    if (activeOrderInfoPanel->IsActive() != open) {
        if (open) UpdateOrderPanel();  // the language may have changed
        activeOrderInfoPanel->SetActive(open);
    }
    if (!orderNotificationPanel->IsActive()) return;
    const int seconds = static_cast<int>(std::ceil(OnlineOrderController::Instance()->CountDownTime()));
    if (seconds == std::exchange(lastCountDownTime, seconds)) return;
    for (const Ref<Label>& text : {countDownTimeText, ordernotificationCountDownTimeText})
        text->SetText(std::to_string(seconds));
}

}  // namespace computer
