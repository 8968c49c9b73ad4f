#include "customers/checkout/CashRegisterScreenUI.h"

#include "core/catalogue/ProductData.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"

#include <algorithm>

namespace customers {

using namespace engine;

REGISTER_COMPONENT(CashRegisterScreenContentTemplate)
REGISTER_COMPONENT(CashRegisterScreenUI)

void CashRegisterScreenContentTemplate::UpdateUI() {
    modelNameText->SetText(ProductData->Name());
    modelCountText->SetText("x" + std::to_string(ProductCount));
    modelPriceText->SetText(FormatMoney(ProductPrice * ProductCount));
}

void CashRegisterScreenUI::ItemScanned(const core::ProductData& product, double price) {
    auto found = std::ranges::find_if(
        cashierUiTemplates, [&](const auto& line) { return line->ProductData->specialId == product.specialId; });
    if (found == cashierUiTemplates.end()) {
        auto& line = Instantiate(*row, rows).Need<CashRegisterScreenContentTemplate>();
        line.ProductData = &product;
        line.ProductPrice = price;
        found = cashierUiTemplates.insert(found, &line);
    }
    ++(*found)->ProductCount;
    (*found)->UpdateUI();
    ScrollTo(static_cast<std::size_t>(found - cashierUiTemplates.begin()));
    UpdateUI();
}

/// As many lines as there is room for, with this one among them.
void CashRegisterScreenUI::ScrollTo(std::size_t row) {
    constexpr std::size_t room = 9;
    const std::size_t first = row < room ? 0 : row - room + 1;
    for (std::size_t i = 0; i < cashierUiTemplates.size(); ++i)
        cashierUiTemplates[i]->Object().SetActive(i >= first && i < first + room);
}

void CashRegisterScreenUI::ResetUI() {
    for (const auto& line : std::exchange(cashierUiTemplates, {})) Destroy(&line->Object());
    UpdateUI();
}

double CashRegisterScreenUI::GetTotalPrice() const {
    double total = 0;
    for (const auto& line : cashierUiTemplates) total += line->ProductPrice * line->ProductCount;
    return total;
}

void CashRegisterScreenUI::UpdateUI() {
    int count = 0;
    for (const auto& line : cashierUiTemplates) count += line->ProductCount;
    countText->SetText(std::to_string(count));
    const std::string total = count ? FormatMoney(GetTotalPrice()) : "$0";
    totalPriceText->SetText(total);
    digitalScreenBackText->SetText(total);
}

}  // namespace customers
