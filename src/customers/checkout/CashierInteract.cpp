#include "customers/checkout/CashierInteract.h"

#include "customers/checkout/CashierController.h"
#include "engine/data/describe.h"
#include "shopfloor/placing/Placeable.h"
#include "shopfloor/registry/LinnetController.h"

#include <algorithm>

namespace customers {

REGISTER_COMPONENT(CashierInteract)

void CashierInteract::WhenStarted() {
    FurnitureInteract::WhenStarted();
    cashier = &Need<CashierController>();
    SetInteractionText(engine::Phrase::Entry("LinnetGeneralTable/Use"), first);
    UpdateButtons();
}

void CashierInteract::UpdateButtons() {
    if (!cashier) return;
    SetHasButton(!cashier->HasWorker(), first);
    SetHasButton(!cashier->IsAnyoneWaiting(), second);
}

bool CashierInteract::IsInUse() const {
    const auto* shop = shopfloor::LinnetController::Instance();
    const bool isOnly =
        shop && std::ranges::none_of(shop->cashierList, [&](const auto& till) { return till && till != cashier; });
    return cashier && (cashier->HasWorker() || isOnly);
}

void CashierInteract::OnHoverStart(player::ICharacter& character) {
    UpdateButtons();
    FurnitureInteract::OnHoverStart(character);
}

void CashierInteract::OnInteract(player::ICharacter& character) {
    FurnitureInteract::OnInteract(character);
    cashier->PlayerEnterCashier();
}

}  // namespace customers
