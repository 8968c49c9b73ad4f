#pragma once

#include "core/catalogue/WorkerData.h"
#include "engine/object/Component.h"
#include "world/people/People.h"

namespace customers {

/// Dresses somebody of the staff in the colours that the player has chosen, and again whenever others are.
class WorkerUniform : public engine::Component {
protected:
    void WhenCreated() override;
    void WhenStarted() override;

private:
    void Dress();

    core::WorkerType workerType = core::WorkerType::CashierWorker;
    world::Look usual;

    BOOST_DESCRIBE_CLASS(WorkerUniform, (engine::Component), (), (), (workerType))
};

}  // namespace customers
