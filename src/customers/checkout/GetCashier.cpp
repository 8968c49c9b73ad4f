#include "customers/checkout/GetCashier.h"

#include "engine/time/Random.h"
#include "shopfloor/registry/LinnetController.h"

namespace customers {

using namespace engine;
using shopfloor::LinnetController;

namespace {

CashierPick FindCashier(const Transform& customer, CustomerGetCashierPointInfo& info, bool withWorker) {
    const LinnetController& shop = *LinnetController::Instance();
    info = {.hasCashierInScene = !shop.cashierList.empty()};
    bool someFree = false;
    for (const auto& till : shop.cashierList) {
        if (!till) continue;
        for (CashierCustomerPoint& place : till->customersPointHolder.customerPoints) {
            if (place.hasCustomer) continue;
            someFree = true;
            if (!place.pointWalkable || till->HasWorker() != withWorker) continue;
            if (place.pointTransform && shop.PointWalkable(customer, *place.pointTransform)) return {till, &place};
            break;  // nor can one reach the places behind it
        }
    }
    (someFree ? info.showPointNotWalkableMessage : info.hasCustomerInAllCashierPoints) = true;
    return {};
}

}  // namespace

CashierPick GetCashier(const Transform& customerTransform, CustomerGetCashierPointInfo& info) {
    auto& tills = LinnetController::Instance()->cashierList;
    std::erase_if(tills, [](const auto& till) { return !till; });
    info = {};
    if (tills.empty()) return {};
    const auto waiting = [](const auto& till) {
        const auto& queue = till->customersPointHolder.customerPoints;
        return std::count_if(queue.begin(), queue.end(), [](const auto& place) { return place.hasCustomer; });
    };
    std::stable_sort(tills.begin(), tills.end(), [&](const auto& a, const auto& b) { return waiting(a) < waiting(b); });
    const bool playerFirst = Random::Float() <= 0.2f;
    const CashierPick first = FindCashier(customerTransform, info, !playerFirst);
    return first.cashier ? first : FindCashier(customerTransform, info, playerFirst);
}

}  // namespace customers
