#include "customers/checkout/CashierWorker.h"

#include "core/catalogue/WorkerData.h"
#include "customers/Person.h"
#include "customers/checkout/CashierController.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "screens/DailyReportUI.h"
#include "shopfloor/areas/ProductsInfoBase.h"

namespace customers {

using namespace engine;

REGISTER_COMPONENT(CashierWorker)

void CashierWorker::UpdateNameText(const core::WorkerData& worker) {
    workerName->SetName(worker.name.substr(0, worker.name.find(' ')));
}

void CashierWorker::WhenEnabled() {
    screens::DailyReportUI::OnDailyReportOpen.Add(this, [this] { StopAllRoutines(); });
    screens::DailyReportUI::OnDailyReportClose.Add(this, [this] { StartRoutine(ScanItems()); });
}
void CashierWorker::WhenDisabled() {
    screens::DailyReportUI::OnDailyReportOpen.RemoveAll(this);
    screens::DailyReportUI::OnDailyReportClose.RemoveAll(this);
}
void CashierWorker::WhenStarted() { StartRoutine(ScanItems()); }

Routine CashierWorker::ScanItems() {
    // A movement begins before its effect: the hand needs this long to the reader.
    constexpr float toReader = 0.6f;
    auto& person = Need<Person>();
    const auto somethingToDo = [this] { return cashierBase && cashierBase->Served(); };
    for (;;) {
        co_await Until(somethingToDo);
        while (!cashierBase->inCashierProductList.empty()) {
            co_await Seconds(1 - toReader);
            person.Scan();
            co_await Seconds(toReader);
            if (cashierBase->inCashierProductList.empty()) break;
            Sound::PlayAt("till/scan", GetTransform().Position());
            cashierBase->MoveProductToShoppingBagPoint(*cashierBase->inCashierProductList.front());
        }
        co_await Seconds(1);
        person.PressButton();
        co_await Seconds(1);
        if (!cashierBase->IsAllScanned()) continue;
        Sound::PlayAt("till/sale", GetTransform().Position());
        cashierBase->TakeMoneyFromCustomer();
    }
}

}  // namespace customers
