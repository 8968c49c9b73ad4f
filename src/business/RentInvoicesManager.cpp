#include "business/RentInvoicesManager.h"

#include "business/OfficeUpgrade.h"
#include "core/catalogue/Economy.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/data/values.h"
#include "world/day/WorldManager.h"

namespace business {

using core::Economy;
using engine::Money;

REGISTER_COMPONENT(RentInvoicesManager)

namespace {

int ShopAreaLevel() {
    const OfficeUpgrade* building = OfficeUpgrade::Instance();
    return building ? building->shopAreaLevel : 0;
}

}  // namespace

void PaymentDataHolder::CheckDatas() {
    for (const PaymentType type : engine::AllValues<PaymentType>())
        if (type != PaymentType::None && std::none_of(payments.begin(), payments.end(), [&](const PaymentsData& bill) {
                return bill.paymentType == type;
            }))
            payments.push_back({type});
}

int PaymentDataHolder::GetInvoicesCount() const {
    return static_cast<int>(std::count_if(payments.begin(), payments.end(),
                                          [](const PaymentsData& bill) { return bill.lastPaymentDay > 0; }));
}

int RentInvoicesManager::GetAllInvoicesPrices() const {
    int sum = 0;
    for (const PaymentsData& bill : paymentsDataHolder.payments) sum += bill.paymentPrice;
    return sum;
}

int RentInvoicesManager::GetRentPaymentPrice() const {
    return Economy::Get().rent + Economy::Get().rentForFloor * ShopAreaLevel();
}

int RentInvoicesManager::GetInvoicesPaymentPrice() const {
    const Economy& economy = Economy::Get();
    return static_cast<int>(economy.powerDrift.Pick() *
                            static_cast<float>(economy.power + economy.powerForFloor * ShopAreaLevel()));
}

int RentInvoicesManager::GetWorkerPaymentPrice() const {
    int sum = 0;
    AddSalaries.Raise(sum);
    return sum;
}

int RentInvoicesManager::PriceOfOneDay(PaymentType type) const {
    switch (type) {
        case PaymentType::Rent:
            return GetRentPaymentPrice();
        case PaymentType::Invoices:
            return GetInvoicesPaymentPrice();
        case PaymentType::Worker:
            return GetWorkerPaymentPrice();
        case PaymentType::None:
            break;
    }
    return 0;
}

int& RentInvoicesManager::PaidToday(PaymentType type) {
    return type == PaymentType::Rent     ? TotalPaidRentPrice_InDay
           : type == PaymentType::Worker ? TotalPaidWorkerInvoicePrice_InDay
                                         : TotalPaidInvoicesPrice_InDay;
}

bool RentInvoicesManager::TryPayInvoice(PaymentsData& bill) {
    if (!core::PlayerDatabase::Instance()->TryBuy(Money(bill.paymentPrice), true)) return false;
    PaidToday(bill.paymentType) += bill.paymentPrice;
    bill.Paid();
    OnPaymentMade.Raise();
    return true;
}

bool RentInvoicesManager::PayAllInvoices() {
    if (GetInvoicesCount() == 0 || !core::PlayerDatabase::Instance()->TryBuy(Money(GetAllInvoicesPrices()), true))
        return false;
    for (PaymentsData& bill : paymentsDataHolder.payments) {
        PaidToday(bill.paymentType) += bill.paymentPrice;
        bill.Paid();
    }
    return true;
}

bool RentInvoicesManager::IsDue(const PaymentsData& bill) const {
    // Each morning but the first writes bills. Without one in the evening, today is paid for.
    const int today = world::WorldManager::Today();
    return bill.lastPaymentDay <= today && (bill.lastPaymentDay > 0 || today == 0);
}

Money RentInvoicesManager::GetOverduePrice(PaymentType type) const {
    int due = 0;
    for (const PaymentsData& bill : paymentsDataHolder.payments)
        if (bill.paymentType == type && IsDue(bill)) due += bill.paymentPrice;
    return Money(due) * 1.5;
}

int RentInvoicesManager::PayOverdueInvoices(PaymentType type) {
    const Money charge = GetOverduePrice(type);
    for (PaymentsData& bill : paymentsDataHolder.payments) {
        if (bill.paymentType != type || !IsDue(bill)) continue;
        // The next one is due a week after tomorrow morning.
        bill.lastPaymentDay = world::WorldManager::Today() + 1 + PAYMENT_DEADLINE;
        bill.paymentPrice = PriceOfOneDay(type);
    }
    core::PlayerDatabase::Instance()->UpdatePocketMoneyCount(-charge, false);
    return static_cast<int>(charge.ToDouble());
}

void RentInvoicesManager::LoadMembers(const SaveList& members) {
    members.Read(paymentsDataHolder, TotalPaidRentPrice_InDay, TotalPaidInvoicesPrice_InDay,
                 TotalPaidWorkerInvoicePrice_InDay);
    paymentsDataHolder.CheckDatas();
}

void RentInvoicesManager::WhenCreated() {
    Singleton::WhenCreated();
    world::WorldManager::OnNextDayStarted.AddWhileEnabled(this, &RentInvoicesManager::OnNextDayStarted);
    paymentsDataHolder.CheckDatas();
}

void RentInvoicesManager::OnNextDayStarted() {
    TotalPaidRentPrice_InDay = TotalPaidInvoicesPrice_InDay = TotalPaidWorkerInvoicePrice_InDay = 0;
    for (PaymentsData& bill : paymentsDataHolder.payments) {
        bill.paymentPrice += PriceOfOneDay(bill.paymentType);
        if (bill.lastPaymentDay <= 0) bill.lastPaymentDay = world::WorldManager::Today() + PAYMENT_DEADLINE;
    }
}

}  // namespace business
