#pragma once

#include "customers/staff/BrainBase.h"

namespace customers {

/// What a worker has in mind: the brains beside it take turns, in their order. Each works for as long as it finds
/// something to do.
class BrainsController : public engine::Component {
protected:
    void WhenCreated() override;
    void EachFrame() override;

private:
    engine::Routine TakeTurns();

    std::vector<BrainBase*> brains;  // components of the same object
    engine::RoutineRef turns;

    BOOST_DESCRIBE_CLASS(BrainsController, (engine::Component), (), (), ())
};

}  // namespace customers
