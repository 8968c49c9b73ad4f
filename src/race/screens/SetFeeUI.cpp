#include "race/screens/SetFeeUI.h"

#include "core/catalogue/FurnitureData.h"
#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Interface.h"
#include "shopfloor/areas/ProductPriceChangeUI.h"

namespace race {

using namespace engine;

REGISTER_COMPONENT(SetFeeUI)

void SetFeeUI::WhenCreated() {
    approveButton->onClick.Add(this, &SetFeeUI::ApproveButtonClick);
    priceInputField->onSubmit.Add(this, [this](const std::string&) { ApproveButtonClick(); });
    priceInputField->onEnd.Add(this, [this](const std::string&) { SetNewPrice(); });
}

void SetFeeUI::OpenUI(const core::FurnitureScriptableObject& table) {
    tableFurnitureSpecialId = table.furnitureData.specialId;
    const TableSaveData& fee = RaceEventsManager::Instance()->GetTableSaveData(tableFurnitureSpecialId);
    tableImage->SetPicture(table.furnitureData.marketIcon);
    priceInputField->SetQuietly(FormatMoney(fee.playPrice_PlayerEntered));
    nearbyStoresPriceTextValue->SetText(
        {FormatMoney(fee.AvaragePrice()) + "{hour}", {{"hour", Phrase::Entry("General3//hr")}}});
    parent->SetActive(true);
    priceInputField->Focus();
    priceInputField->SelectAll();
    core::OpenScreens::Open(this, {.back = [this] { ApproveButtonClick(); }});
}

void SetFeeUI::SetNewPrice() {
    RaceEventsManager* fees = RaceEventsManager::Instance();
    if (!fees) return;  // the scene ends while one types
    float& price = fees->GetTableSaveData(tableFurnitureSpecialId).playPrice_PlayerEntered;
    price = shopfloor::ReadTypedPrice(priceInputField->GetText()).value_or(price);
    priceInputField->SetQuietly(FormatMoney(price));
}

void SetFeeUI::ApproveButtonClick() {
    if (!parent->IsActive()) return;
    SetNewPrice();
    CloseUI();
}

void SetFeeUI::CloseUI() {
    if (!parent->IsActive()) return;
    Interface::SetFocus(nullptr);
    parent->SetActive(false);
    core::OpenScreens::Close(this);
}

}  // namespace race
