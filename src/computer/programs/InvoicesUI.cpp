#include "computer/programs/InvoicesUI.h"

#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "ui/InfoPopup.h"
#include "ui/MessageDisplayerUI.h"
#include "world/day/WorldManager.h"

#include <algorithm>

namespace computer {

using namespace engine;
using business::PaymentType;
using business::RentInvoicesManager;

REGISTER_COMPONENT(RentInvoiceContentTemplate)
REGISTER_COMPONENT(InvoicesUI)

namespace {

struct Words {
    const char *name, *description;
};
Words WordsFor(PaymentType type) {
    switch (type) {
        case PaymentType::Rent:
            return {"DailyReportTable/Rent", "General3/PaymentRent_Body"};
        case PaymentType::Worker:
            return {"General7/Salary", "General3/PaymentEmployee Salaries_Body"};
        case PaymentType::Invoices:
            return {"DailyReportTable/Bill", "General3/PaymentInvoice_Body"};
        case PaymentType::None:
            break;
    }
    return {"", ""};
}

}  // namespace

void RentInvoiceContentTemplate::UpdateTemplate(const business::PaymentsData& bill) {
    const Words words = WordsFor(bill.paymentType);
    paymentName->SetText(Phrase::Entry(words.name));
    paymentDescription->SetText(Phrase::Entry(words.description));
    priceText->SetText(FormatDollars(bill.paymentPrice));
    const bool paid = bill.paymentPrice <= 0;
    payButton->Object().SetActive(!paid);
    const int daysLeft = std::max(0, bill.lastPaymentDay - world::WorldManager::Today());
    deadlineBg->SetColor(Theme::GetColor(paid ? "leaf" : daysLeft <= 2 ? "tomato.tint" : "sun.tint"));
    lastDayText->SetColor(Theme::GetColor(paid ? "white" : "ink"));
    deadlineBg->Need<ui::InfoPopup>().SetEnabled(!paid);
    if (paid) lastDayText->SetEntry("Computer/paid");
    else lastDayText->SetText(Phrase::Counted("Counts/daysLeft", daysLeft));
}

void InvoicesUI::OpenUI() {
    ui::ComputerWindowTab::OpenUI();
    if (templates.empty()) {
        payAllButton->onClick.Add(this, &InvoicesUI::PayAllInvoices);
        for (std::size_t i = 0; i < RentInvoicesManager::Instance()->paymentsDataHolder.payments.size(); ++i) {
            auto& row = Instantiate(*templatePrefab, &*templateSpawnParent).Need<RentInvoiceContentTemplate>();
            row.payButton->onClick.Add(this, [this, i] {
                RentInvoicesManager& bills = *RentInvoicesManager::Instance();
                if (bills.TryPayInvoice(bills.paymentsDataHolder.payments[i])) UpdateUI();
                else ui::MessageDisplayerUI::ShowNotEnoughMoney();
            });
            templates.emplace_back(&row);
        }
    }
    UpdateUI();
}

void InvoicesUI::UpdateUI() {
    const RentInvoicesManager& bills = *RentInvoicesManager::Instance();
    for (std::size_t i = 0; i < templates.size(); ++i)
        templates[i]->UpdateTemplate(bills.paymentsDataHolder.payments[i]);
    totalPriceText->SetText(FormatDollars(bills.GetAllInvoicesPrices()));
    payAllButton->SetInteractable(bills.GetAllInvoicesPrices() > 0);
}

int InvoicesUI::GetNotifiyCount() {
    const auto* bills = RentInvoicesManager::Instance();
    if (!bills) return 0;
    // Who has no staff has no salaries to pay, though they have their day, too.
    return static_cast<int>(std::ranges::count_if(
        bills->paymentsDataHolder.payments, [](const business::PaymentsData& bill) { return bill.paymentPrice > 0; }));
}

void InvoicesUI::PayAllInvoices() {
    if (RentInvoicesManager::Instance()->PayAllInvoices()) UpdateUI();
    else ui::MessageDisplayerUI::ShowNotEnoughMoney();
}

}  // namespace computer
