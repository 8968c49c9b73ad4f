#include "customers/checkout/CashierWorker.h"

#include "business/Night.h"
#include "core/catalogue/WorkerData.h"
#include "customers/checkout/CashierController.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "shopfloor/areas/ProductsInfoBase.h"
#include "world/people/Person.h"

namespace customers {

using namespace engine;

REGISTER_COMPONENT(CashierWorker)

void CashierWorker::UpdateNameText(const core::WorkerData& worker) {
    workerName->SetName(worker.name.substr(0, worker.name.find(' ')));
}

void CashierWorker::WhenCreated() {
    business::Night::OnDailyReportOpen.AddWhileEnabled(this, [this] { StopAllRoutines(); });
    business::Night::OnDailyReportClose.AddWhileEnabled(this, [this] { StartRoutine(ScanItems()); });
}

void CashierWorker::WhenStarted() { StartRoutine(ScanItems()); }

Routine CashierWorker::ScanItems() {
    // A movement begins before its effect: the hand needs this long to the reader.
    constexpr float toReader = 0.6f;
    auto& person = Need<world::Person>();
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
