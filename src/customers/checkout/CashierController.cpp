#include "customers/checkout/CashierController.h"

#include "engine/data/describe.h"
#include "engine/navigation/navigation.h"
#include "player/Interactable.h"
#include "shopfloor/build/Placeable.h"

#include <algorithm>
#include <ranges>

namespace customers {

using namespace engine;

REGISTER_COMPONENT(CashierController)

CashierCustomerPoint* CashierCustomerPointsHolder::GetEmptyPoint(const Transform& customerTransform) {
    for (CashierCustomerPoint& point : customerPoints) {
        if (!Navigation::CanReach(customerTransform.Position(), point.pointTransform->Position())) return nullptr;
        if (!point.hasCustomer) return &point;
    }
    return nullptr;
}

void CashierController::WhenCreated() {
    placeable = GetComponent<shopfloor::Placeable>();
    cashierInteract = GetComponent<player::Interactable>();
    for (int index = 0; CashierCustomerPoint & point : customersPointHolder.customerPoints) point.index = index++;
}

// The queue

bool CashierController::HasCustomerInPoints() const {
    return std::ranges::any_of(customersPointHolder.customerPoints | std::views::drop(1),
                               [](const auto& point) { return point.hasCustomer; });
}

/// It isn't taken away under people's noses.
void CashierController::OnAnyCustomerEnter() {
    if (cashierInteract) cashierInteract->SetHasButton(false, player::Interactable::second);
}

void CashierController::ItemsAddedCashier() { hasItemInCashier = true; }

}  // namespace customers
