#pragma once

#include "core/Singletons.h"
#include "core/saves/ISaveableComponent.h"
#include "engine/base/Money.h"

#include <vector>

namespace business {

enum class PaymentType { None, Invoices, Rent, Worker };
BOOST_DESCRIBE_ENUM(PaymentType, None, Rent, Invoices, Worker)  // the order in which players see their bills

/// One running bill of the shop.
struct PaymentsData {
    PaymentType paymentType = PaymentType::None;
    int lastPaymentDay = 0;  // when it is due, as a number of the world clock; 0: nothing is owed
    int paymentPrice = 0;    // whole dollars

    void Paid() { lastPaymentDay = paymentPrice = 0; }

    BOOST_DESCRIBE_CLASS(PaymentsData, (), (paymentType, lastPaymentDay, paymentPrice), (), ())
};

struct PaymentDataHolder {
    std::vector<PaymentsData> payments;

    void CheckDatas();  // adds the bills that are missing
    int GetInvoicesCount() const;

    BOOST_DESCRIBE_CLASS(PaymentDataHolder, (), (payments), (), ())
};

/// The shop's rent, utility invoices and salaries. Each morning adds to them; the player pays at the computer, or the
/// end of the day on which they are due takes one and a half times as much.
class RentInvoicesManager : public core::pinnacrest::Singleton<RentInvoicesManager>, public core::ISaveableComponent {
public:
    static constexpr int PAYMENT_DEADLINE = 7;  // days

    PaymentDataHolder paymentsDataHolder;
    // Paid since this morning, for the daily report. What is neither rent nor salaries counts as invoices.
    int TotalPaidRentPrice_InDay = 0, TotalPaidInvoicesPrice_InDay = 0, TotalPaidWorkerInvoicePrice_InDay = 0;

    static inline engine::Event<> OnPaymentMade;  // of a single bill
    /// Whoever employs people adds what they cost today, in dollars.
    static inline engine::Event<int&> AddSalaries;

    /// How many have a day on which they are due.
    int GetInvoicesCount() const { return paymentsDataHolder.GetInvoicesCount(); }
    int GetAllInvoicesPrices() const;

    // What one day costs, in whole dollars. Invoices differ from call to call.
    int GetRentPaymentPrice() const;
    int GetInvoicesPaymentPrice() const;
    int GetWorkerPaymentPrice() const;

    /// False when the player can't pay; then nothing changes.
    bool TryPayInvoice(PaymentsData& bill);
    bool PayAllInvoices();  // also false when there is nothing to pay
    /// What the end of this day takes: one and a half times what is due by today.
    engine::Money GetOverduePrice(PaymentType type) const;
    /// Takes that, even if it leaves the player in debt, and gives the sum in whole dollars.
    int PayOverdueInvoices(PaymentType type);

    engine::SaveList SaveMembers() override {
        return {paymentsDataHolder, TotalPaidRentPrice_InDay, TotalPaidInvoicesPrice_InDay,
                TotalPaidWorkerInvoicePrice_InDay};
    }
    void LoadMembers(const engine::SaveList& members) override;

protected:
    void WhenCreated() override;

private:
    void OnNextDayStarted();
    int PriceOfOneDay(PaymentType type) const;
    bool IsDue(const PaymentsData& bill) const;
    int& PaidToday(PaymentType type);

    BOOST_DESCRIBE_CLASS(RentInvoicesManager, (engine::Component), (PayAllInvoices), (), ())
};

}  // namespace business
