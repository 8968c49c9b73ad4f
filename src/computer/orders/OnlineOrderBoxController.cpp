#include "computer/orders/OnlineOrderBoxController.h"

#include "computer/orders/OnlineOrderController.h"
#include "engine/data/describe.h"
#include "engine/physics/physics.h"
#include "engine/time/Tween.h"

namespace computer {

using namespace engine;
using shopfloor::ProductsInfoBase;

REGISTER_COMPONENT(OnlineOrderBoxArea)
REGISTER_COMPONENT(OnlineOrderBoxController)

bool OnlineOrderBoxArea::Accepts(const ProductsInfoBase& product, TextEntry& reason) {
    const OnlineOrderController& orders = *OnlineOrderController::Instance();
    if (orders.IsRightOrder(product)) return true;
    if (orders.ActiveOrder()) reason = {"Computer", "notOrdered"};  // else the last one may just be packed
    return false;
}

void OnlineOrderBoxArea::MoveProductsToPlaceableArea(ProductsInfoBase& product, bool) {
    Tweens::Stop(product.Object());
    product.GetTransform().SetParent(&GetTransform());
    OnlineOrderController::Instance()->AddProducts(product);
}

void OnlineOrderBoxController::WhenStarted() {
    OnlineOrderController* orders = OnlineOrderController::Instance();
    if (!orders) return;  // it only decorates the title
    orders->AcceptOrderAction.Add(this, [this](const OrderSaveData&) { BoxMoveOrderPos(); });
    orders->SuccessOrderAction.Add(this, [this](const OrderSaveData&) { BoxMoveStartPos(); });
    orders->FailOrderAction.Add(this, [this](const OrderSaveData&) { BoxMoveStartPos(); });
}

/// Where somebody has put a carton, or stands, it doesn't come down: then it only jumps up.
void OnlineOrderBoxController::HopTo(const Transform& place) {
    const Vec3 half{0.25f, 0.15f, 0.25f};
    const auto isInTheWay = [this](const Collider* thing) {
        return !thing->GetTransform().IsChildOf(*orderBoxGameObject);
    };
    const auto things =
        Physics::OverlapBox(place.Position() + up * 0.25f, half, place.Rotation(), {}, Triggers::Without);
    const bool isFree = std::ranges::none_of(things, isInTheWay);
    Tween::Jump(*orderBoxGameObject, isFree ? place.Position() : orderBoxGameObject->Position(), 0.6f, 1, 1)
        .SetEase(Ease::OutBack);
}

void OnlineOrderBoxController::BoxMoveOrderPos() {
    Tweens::Stop(*this);
    Tweens::Stop(*orderBoxGameObject);
    orderNotification_3D_Canvas->SetActive(true);
    HopTo(*orderPos);
}

void OnlineOrderBoxController::BoxMoveStartPos() {
    Tween::Call(*this, 0.5f, [this] {
        orderNotification_3D_Canvas->SetActive(false);
        HopTo(*startPos);
    }).InRealTime();
}

}  // namespace computer
