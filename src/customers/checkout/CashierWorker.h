#pragma once

#include "customers/staff/WorkerName.h"
#include "engine/time/Routine.h"

namespace core {
struct WorkerData;
}

namespace customers {

class CashierController;

/// A hired cashier: stands behind one till, scans a thing a second, and closes each sale.
class CashierWorker : public engine::Component {
public:
    void EnteredCashier(CashierController& till) { cashierBase = &till; }
    void UpdateNameText(const core::WorkerData& worker);  // the first name

protected:
    void WhenCreated() override;
    void WhenStarted() override;

private:
    engine::Routine ScanItems();

    engine::Ref<CashierController> cashierBase;
    engine::Ref<WorkerName> workerName;

    BOOST_DESCRIBE_CLASS(CashierWorker, (engine::Component), (), (), (workerName))
};

}  // namespace customers
