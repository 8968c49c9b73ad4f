#pragma once

#include "engine/object/object.h"

namespace customers {

/// A cash desk.
class CashierController : public engine::Component {
public:
    std::string workerScriptableObjectSpecialId;  // the hired cashier; empty when there is none

    BOOST_DESCRIBE_CLASS(CashierController, (engine::Component), (workerScriptableObjectSpecialId), (), ())
};

}  // namespace customers
