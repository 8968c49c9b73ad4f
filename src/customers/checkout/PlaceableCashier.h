#pragma once

#include "shopfloor/placing/Placeable.h"

namespace customers {
class CashierController;
}

namespace customers {

/// A till that can be moved. Customers know it while it stands.
class PlaceableCashier : public shopfloor::Placeable {
public:
    void StartMove(bool resetLastPosition) override;
    void PlaceOperation() override;

protected:
    void WhenCreated() override;
    void WhenStarted() override;
    void WhenDisabled() override;

private:
    void OpenForCustomers(bool open);

    engine::Ref<customers::CashierController> cashierBase;

    BOOST_DESCRIBE_CLASS(PlaceableCashier, (shopfloor::Placeable), (), (), ())
};

}  // namespace customers
